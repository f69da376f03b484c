/*
 * Drives a ship that holds a ray on its target for as long as it attacks. Entering or leaving an
 * attack turns the body, starts or ends the step that stretches the ray each frame, and picks the
 * look of ray and core. The overheat level changes that look, the sound and the speed of the
 * rotor. The ray may arrive after an attack has begun, so the methods test for it, and its arrival
 * applies the look due by then. Destruction puts out the ray, sets the pieces loose and hands the
 * rotor to a curve of its own.
 */
#include "visuals/machines/PrismaticShipViewController.h"

#include "battle/ai/BattleStates.h"
#include "battle/ai/GameObjectState.h"
#include "battle/combat/BattleMapObject.h"
#include "battle/objects/MapObject.h"
#include "battle/units/OverheatLevel.h"
#include "battle/units/Unit.h"
#include "engine/motion/AnimationCurve.h"
#include "engine/motion/Animator.h"
#include "visuals/animation/ParticlesPositions.h"
#include "visuals/animation/Rotators.h"
#include "visuals/controllers/AnimatorViewController_OV_Wex.h"
#include "visuals/controllers/EffectsControllerWithAnimator.h"
#include "visuals/controllers/UnitViewControllerBase.h"
#include "visuals/controllers/ViewSteps.h"
#include "visuals/destruction/TolvanePhisxExplosionParts.h"
#include "visuals/effects/VfxInstantiateHelper.h"
#include "visuals/machines/PrismaticRaySound.h"
#include "visuals/projectiles/RotateTransformToTargetHelper.h"

namespace orvanta {

void PrismaticShipViewController::AfterInstantiateImpl(RefCounted* parentLogicObject) {
    UnitViewControllerBase::AfterInstantiateImpl(parentLogicObject);
    _isAttackNow = _wasAttackAnimation = false;
    _currentOverheatLevel = OverheatLevel::no_over_heat;
    _destroyRotationTime.reset();
    _rotateToTargetBodyHelper.emplace(TargetingLocator, Owned(this, [this] { return Target(); }),
                                      ROTATE_TO_TARGET_TIMELENGHT, ROTATE_BACK_TIMELENGHT, std::nullopt, AimingCurve);
    // Has to exist before the ray is held: once there is a ray, ApplyRayAndCoreVisualState uses
    // this helper without a test.
    _raySoundHelper.emplace(BOILER_RAY_SOUND, GetTransform(), LifetimeToken());
    if (PhisXParts) PhisXParts->OnInstantiate();
    HoldVfx(KeptVfx("PrismaticRayVfx", AttackRayTransform, *this), LifetimeToken(), _prismaticRayObjHolder,
            Owned(this, [this](Handle<SceneObject> made) {
                if (auto* ray = made->GetComponent<PrismaticRayHelperVC>())
                    UseUnscaledTime(ray->coreGroupAVC, GuiNow());
                // An attack that began before the ray was there found nothing to light, so its
                // look is made up for here.
                if (_isAttackNow)
                    ApplayAttackRayAndCoreVisualState();
                else
                    ApplyRayAndCoreVisualState(RayAndCoreVisualStateEnum::CoreOnly);
            }));
}

void PrismaticShipViewController::OnGUISetupImpl(MapObject* logicMapObject) {
    UnitViewControllerBase::OnGUISetupImpl(logicMapObject);
    if (auto* ray = PartOf<PrismaticRayHelperVC>(_prismaticRayObjHolder)) UseUnscaledTime(ray->coreGroupAVC, true);
}

void PrismaticShipViewController::OnReleaseImpl() {
    // The ray goes before the sound helper, so a later change of look finds no ray and returns
    // before it needs the sound.
    ClearVfx(_prismaticRayObjHolder);
    _rotateToTargetBodyHelper.reset();
    TurnToRest(TargetingLocator);
    if (PhisXParts) PhisXParts->OnRelease();
    _raySoundHelper.reset();
    UnitViewControllerBase::OnReleaseImpl();
}

void PrismaticShipViewController::OnDestroyImpl() {
    // Having a value at all, even 0, is what moves OnFrame to the destruction curve. It also stops
    // OnFrame from writing the engine scale, so the zero scale set below lasts.
    _destroyRotationTime = 0;
    for (const auto& engine : {EngineLeft, EngineRight}) SetScale(engine, {});
    if (_rotateToTargetBodyHelper) _rotateToTargetBodyHelper->StopRotateCts();
    // Ends FollowTarget, which would otherwise go on aiming the ray.
    _rayAttack.Cancel();
    ApplyRayAndCoreVisualState(RayAndCoreVisualStateEnum::AllHiden);
    if (PhisXParts) PhisXParts->StartSimulate(TolvanePhisxExplosionParts::ApplayHandTuneForcesEnum::YES);
    if (PhisXParts && ExplosionCustomForces)
        PhisXParts->AddCustomHandTuneForces(ExplosionCustomForces.Get(), &AnimatorVC->GetTransform());
    MakeVfx(DestroyVfx, LifetimeToken());
    if (ParticlesPositionsController) ParticlesPositionsController->Emit(1);
    UnitViewControllerBase::OnDestroyImpl();
}

void PrismaticShipViewController::OnStateChangedImpl(GameObjectState* state) {
    const Unit* ship = AsUnit(ParentLogicObj());
    // Only a real change of attack state gets past this line; steps within one attack return here.
    if (!ship || std::exchange(_isAttackNow, ship->IsGeneralAttackState()) == ship->IsGeneralAttackState()) return;
    // Restarted in both directions: on leaving an attack the new token goes unused, but the old
    // follow step ends.
    const CancellationToken token = _rayAttack.Restart({LifetimeToken()});
    if (!_isAttackNow) {
        _rotateToTargetBodyHelper->StartRotateBackTask(LifetimeToken()).Forget();
        // A dead ship loses its glowing core too; otherwise only the ray goes out.
        return ApplyRayAndCoreVisualState(As<DeadState>(state) ? RayAndCoreVisualStateEnum::AllHiden
                                                               : RayAndCoreVisualStateEnum::CoreOnly);
    }
    _rotateToTargetBodyHelper->StartRotateToTargetTask(LifetimeToken()).Forget();
    // Runs after the late update, so the ray is laid from where the ship's parts ended up in this
    // frame.
    EachFrame(token, Owned(this, [this] { FollowTarget(); }), FramePhase::AfterLateUpdate);
    ApplayAttackRayAndCoreVisualState();
}

void PrismaticShipViewController::FollowTarget() const {
    const auto* ray = PartOf<PrismaticRayHelperVC>(_prismaticRayObjHolder);
    if (!ray || !Target()) return;
    const Vector3 way = Target()->DamagePosition() - ray->RayRootGroup->Position();
    ray->RayRootGroup->SetRotation(LookRotation(way));
    // Only the scale group is stretched: with a default length of 10 and a target 25 units away
    // its z scale is 2.5, while the impact group is set at 25 along the ray.
    ray->RayScaleGroup->SetLocalScale({1, 1, Length(way) / ray->DefaultRayLenght});
    ray->RayImpactGroup->SetLocalPosition({0, 0, Length(way)});
}

// The steps of one attack do not begin its clip anew.
void PrismaticShipViewController::OnAnimationChangeImpl(MapObject* parent) {
    if (!parent) return;
    const bool attacks = parent->IsGeneralAttackState();
    // Passes on each change except attack to attack. The exchange comes first, so the flag is
    // updated in every case.
    if (!std::exchange(_wasAttackAnimation, attacks) || !attacks) UnitViewControllerBase::OnAnimationChangeImpl(parent);
}

// Choosing a clip also sets the look. States not named here leave ray and core as they are, and
// all attack states share one clip.
int32_t PrismaticShipViewController::GetAnimationIndexByState(STANDART_ANIMATION_STATE_ENUM state) {
    using enum STANDART_ANIMATION_STATE_ENUM;
    if (state == IDLE || state == MOVE) ApplyRayAndCoreVisualState(RayAndCoreVisualStateEnum::CoreOnly);
    if (state == CREATE_FROM_FACTORY || state == FEAR) ApplyRayAndCoreVisualState(RayAndCoreVisualStateEnum::AllHiden);
    return IsAttack(state) ? PRISMATIC_SHIP_ANIMATION_INDEX_ATTACK_FADE_IN
                           : UnitViewControllerBase::GetAnimationIndexByState(state);
}

void PrismaticShipViewController::SetVisualPowerEffectTargetValue(OverheatLevel level) {
    // Outside an attack the level is only stored; the next attack starts with the look that
    // belongs to it.
    if (std::exchange(_currentOverheatLevel, level) != level && _isAttackNow) ApplayAttackRayAndCoreVisualState();
}

void PrismaticShipViewController::ApplayAttackRayAndCoreVisualState() {
    // Adds the level to the first ray state, so the ray states must follow CoreWithRay in the same
    // order as the levels.
    ApplyRayAndCoreVisualState(
        RayAndCoreVisualStateEnum(int32_t(RayAndCoreVisualStateEnum::CoreWithRay) + int32_t(_currentOverheatLevel)));
}

void PrismaticShipViewController::ApplyRayAndCoreVisualState(RayAndCoreVisualStateEnum state) {
    using enum RayAndCoreVisualStateEnum;
    const auto* ray = PartOf<PrismaticRayHelperVC>(_prismaticRayObjHolder);
    if (!ray) return;
    // Relies on the order of the enum: states below CoreWithRay have no ray, and those above it
    // are hot.
    const bool burns = state >= CoreWithRay, isHot = state > CoreWithRay;
    const int32_t look = isHot ? 2 : state == AllHiden ? 0 : 1;
    PlayState(ray->coreGroupAVC, look);
    PlayState(ray->rayGroupAVC, burns ? look : 0);
    if (burns)
        _raySoundHelper->Play(isHot ? OverheatLevel::overheat1 : OverheatLevel::no_over_heat);
    else
        _raySoundHelper->Stop();
    ray->rayGroupAVC->GetSceneObject().SetActive(burns);
}

void PrismaticShipViewController::OnFrame() {
    static const int32_t CURVE_ENGINE_SCALE_PROP_ID = Animator::Id("CurveEngineScale"),
                         CURVE_ROTATOR_PROP_ID = Animator::Id("CurveRotator");
    // Heat speeds up the rotor: level 0 keeps the animator's value, level 2 triples it.
    float turns = AnimatorFloat(*this, CURVE_ROTATOR_PROP_ID) * (1 + float(_currentOverheatLevel));
    if (_destroyRotationTime) {
        // Clamped, so that after DESTROY_ROTATOR_TIME seconds the rotor keeps the value at the end
        // of the curve.
        _destroyRotationTime = Maths::Clamp01(*_destroyRotationTime + Time::Delta() / DESTROY_ROTATOR_TIME);
        turns = DestroyRotatorCurve.Evaluate(*_destroyRotationTime);
    } else {
        for (const auto& engine : {EngineLeft, EngineRight})
            SetScale(engine, {1, 1, AnimatorFloat(*this, CURVE_ENGINE_SCALE_PROP_ID)});
    }
    if (RotatorLocator) RotatorLocator->AngleSpeed = turns * ROTATOR_ANGLE_SPEED;
}

static const AllRegistered<PrismaticRayHelperVC, PrismaticShipViewController> registered;

} // namespace orvanta
