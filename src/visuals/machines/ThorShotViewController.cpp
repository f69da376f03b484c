/*
 * Drives a unit's two-gun beam attack frame by frame. DoFire loads both ray effects on first use
 * and restarts a clock. OnFrame advances that clock once both sides exist and picks the phase:
 * aim, sweep or swing back. TryChangeAttackState does the one-time work of a phase change, while
 * OneSideShotEffect moves a single gun with its ray and mark. Each mark is taken out of its effect
 * and hung under the root, so ClearVfx has to put it back before it clears the effects.
 */
#include "battle/combat/AttackerBattleMapObject.h"
#include "battle/combat/BattleMapObject.h"
#include "battle/objects/MapObject.h"
#include "core/scene/ShaderPropertyIDHolder.h"
#include "core/scene/TransformHelper.h"
#include "engine/draw/Lines.h"
#include "engine/draw/particles/Particles.h"
#include "visuals/controllers/EffectPropHolders.h"
#include "visuals/controllers/EffectsControllerWithAnimator.h"
#include "visuals/controllers/Switch.h"
#include "visuals/controllers/Tint.h"
#include "visuals/controllers/UnitViewControllerBase.h"
#include "visuals/controllers/ViewSteps.h"
#include "visuals/effects/VfxInstantiateHelper.h"
#include "visuals/units/ISummonUnitDeploy.h"

namespace orvanta {

class OneSideShotEffect { // It moves one gun, its ray, and the burning mark at the ray's end.
public:
    static constexpr std::string_view RAY_TRANSFORM_NAME = "ray", TARGET_BLINK_TRANSFORM_NAME = "target_blink",
                                      TARGET_FIRE_TRANSFORM_NAME = "target_fire";

    // The effect must contain the ray and the mark, since both lookups are used unchecked. They
    // are found before the body moves the mark under the root, in whose space TargetMove then
    // places it.
    OneSideShotEffect(const ThorShotPropHolder& propHolder, Transform& vfx, Transform& gun, Transform& root,
                      bool isLeft)
        : m_isLeft(isLeft)
        , m_propHolder(propHolder)
        , m_gunTransform(&gun)
        , m_vfxObj(&vfx)
        , m_rayLineRender(vfx.FindBelow(RAY_TRANSFORM_NAME)->GetComponent<LineRenderer>())
        , m_targetTransform(vfx.FindBelow(TARGET_BLINK_TRANSFORM_NAME)) {
        TransformHelper::LinkAndResetTransform(&root, m_targetTransform.Get());
        // The aiming phase can begin before this side exists, so its start rotation is taken here
        // too; otherwise the first turn would blend from an unset rotation.
        SaveCurrentRotationOfGun();
        SetRayVisibility(false);
        SetTargetVisibility(false);
        SetTargetPSEmmit(false);
    }
    void ReleaseVfx() const {
        if (m_vfxObj) TransformHelper::LinkAndResetTransform(m_vfxObj.Get(), m_targetTransform.Get());
    }

    void SetRayVisibility(bool visible) const { m_rayLineRender->GetSceneObject().SetActive(visible); }
    void SetTargetVisibility(bool visible) const { Switch(m_targetTransform, visible); }
    void SetTargetPSEmmit(bool emits) const {
        for (Transform* part : {m_targetTransform.Get(), m_targetTransform->FindChild(TARGET_FIRE_TRANSFORM_NAME)})
            SetEmission(part ? part->GetComponent<ParticleSystem>() : nullptr, emits);
    }
    void SaveCurrentRotationOfGun() { m_startGunRotation = m_gunTransform->LocalRotation(); }

    void TargetMove(float in_value, float in_distance) { // Both sides sweep at once, in opposite ways.
        // This runs from 1 to -1 on the left side and from -1 to 1 on the right. At in_value 0.25
        // it is 0.5 and -0.5, and at 0.5 both marks are in the middle.
        const float side = m_isLeft ? -1 : 1, across = side * (2 * in_value - 1);
        // The sign subtracts depth in the first half of either sweep and adds it in the second, so
        // with positive settings both marks start nearer than the target and end beyond it.
        const float depth = (across < 0 ? -side : side) * m_propHolder.TargetPatternDimension.y *
                            m_propHolder.TargetMoveCurveY.Evaluate(std::abs(across));
        m_targetTransform->SetLocalPosition(
            {m_propHolder.TargetPatternDimension.x * across, 0.5f, in_distance + depth});
        m_gunTransform->LookAt(m_targetTransform->Position());
        // Once the ray faces the mark, its far point needs only a length on its own z axis.
        m_rayLineRender->GetTransform().LookAt(m_targetTransform->Position());
        m_rayLenght = Length(m_targetTransform->Position() - m_rayLineRender->GetTransform().Position());
        m_rayLineRender->SetPoint(1, {0, 0, m_rayLenght});
    }
    void RayScale(float in_float) const {
        m_rayLineRender->SetStartWidth(in_float * 0.3f);
        m_rayLineRender->SetEndWidth(in_float * 0.5f);
    }
    void MoveTexture(const Vector2& offset) const {
        // The texture scale grows with the ray: a length of 4 and a shape scale of 0.5 give 2. The
        // length is the one TargetMove stored last, so TargetMove has to come first in a frame.
        SetOnRenderer(m_rayLineRender, ShaderPropertyIDHolder::MainTextureUV(),
                      Vector4{m_rayLenght * m_propHolder.OutlineShapeScale, m_rayLenght * m_propHolder.InlineShapeScale,
                              offset.x, offset.y});
    }
    // Before the shot the gun turns to where its sweep begins, and afterwards to the side.
    void MoveGunTransformByState(bool in_isBeforeShotMove, float in_distance, float in_value) {
        // TargetMove turns the gun fully onto the mark. That rotation is read as the goal and then
        // overwritten by the blend, so these steps can't be reordered.
        if (in_isBeforeShotMove) TargetMove(0, in_distance);
        const Quaternion aim = in_isBeforeShotMove ? m_gunTransform->LocalRotation() : FromEuler({0, 270, 0});
        // The blend starts from the rotation saved at the phase change, not from the current one,
        // so the turn depends on in_value and not on the number of frames.
        m_gunTransform->SetLocalRotation(Lerp(m_startGunRotation, aim, in_value));
    }

private:
    bool m_isLeft;
    // This is a reference, so the controller's PropHolder has to outlive the side.
    const ThorShotPropHolder& m_propHolder;
    Handle<Transform> m_gunTransform, m_vfxObj;
    Handle<LineRenderer> m_rayLineRender;
    Handle<Transform> m_targetTransform;
    Quaternion m_startGunRotation; // when the phase began
    float m_rayLenght = 0;
};

// In each attack the guns take aim, their rays sweep across the target in opposite ways, and they swing back.
class ThorShotViewController : public UnitViewControllerBase {
public:
    static constexpr float StartFireDelay = 0.5f, AfterShotTimeLenght = 0.5f;
    enum class ATTACK_STATE : int32_t { NONE = 0, PREPARE_SHOT, SHOT, AFTER_SHOT };

    Handle<ThorShotPropHolder> PropHolder;
    VfxSettings ThorShotVfxPropHolder;
    Handle<Transform> ShotTransformLeft, ShotTransformRight, GunTransformL, GunTransformR, RootTransform;

    void OnCreate() override {
        _saveGunRotationL = GunTransformL->LocalRotation();
        _saveGunRotationR = GunTransformR->LocalRotation();
    }
    void OnDisable() override { Reset(); }
    void OnFrame() override {
        // The clock stands still until both effects are there, so a slow load delays the first
        // attack instead of skipping its phases.
        if (m_currentAttackState == ATTACK_STATE::NONE || !AreSidesReady()) return;
        // With _attackSpeed 2.5 the sweep lasts from 0.5 to 2 s, and at 1.25 s its share is 0.75 /
        // 1.5 = 0.5. With a cycle of 1 s shotEnd equals StartFireDelay, so the sweep branch is not
        // entered and its division never meets a zero length.
        const float now = m_currentAnimationTime += Time::Delta(), shotEnd = _attackSpeed - AfterShotTimeLenght;
        if (now < StartFireDelay) {
            TryChangeAttackState(ATTACK_STATE::PREPARE_SHOT);
            MoveGuns(/*isBeforeShot=*/true, now / StartFireDelay);
        } else if (now < shotEnd) {
            TryChangeAttackState(ATTACK_STATE::SHOT);
            Sweep((now - StartFireDelay) / (shotEnd - StartFireDelay));
        } else if (now < _attackSpeed) {
            TryChangeAttackState(ATTACK_STATE::AFTER_SHOT);
            MoveGuns(/*isBeforeShot=*/false, (now - shotEnd) / AfterShotTimeLenght);
        } else {
            TryChangeAttackState(ATTACK_STATE::NONE);
        }
    }
    void StartAttackRepeatableEffectsImpl() override { DoFire(); }
    void StopAttackRepeatableEffectsImpl() override { Reset(); }
    void OnTargetChangeImpl(AttackerBattleMapObject* attacker) override {
        // Without an attacker or a target object the last distance stays in use; before the first
        // measurement it is 3.
        if (attacker && Target() && Target()->GameObject())
            m_distanceToTarget = Length(Target()->GameObject()->GetTransform().Position() - RootTransform->Position());
    }
    void OnReleaseImpl() override {
        ClearVfx();
        UnitViewControllerBase::OnReleaseImpl();
    }
    void OnDestroyImpl() override {
        ClearVfx();
        UnitViewControllerBase::OnDestroyImpl();
    }

    // A call during an attack cuts it short: the state change hides the rays and saves the guns'
    // present rotation, and aiming starts over from there.
    void DoFire() {
        TryInitShot();
        TryChangeAttackState(ATTACK_STATE::PREPARE_SHOT);
        m_currentAnimationTime = 0;
    }
    // This hides the rays and marks but keeps the effects loaded and the guns as they point.
    // ClearVfx is what lets the effects go and restores the guns.
    void Reset() {
        TryChangeAttackState(ATTACK_STATE::NONE);
        m_currentAnimationTime = 0;
    }

private:
    virtual float DefaultAtackTime() const { return 2.5f; }
    virtual void OnAttackState() {}

    void SetAtackSpeed() {
        const auto* unit = As<AttackerBattleMapObject>(ParentObject());
        // The unit's times are milliseconds, so 1500 and 700 give 2.2 s. A cycle under 1 s could
        // not hold the two fixed half-second phases, so the default replaces it.
        const float cycle = unit ? float(unit->AttackSpeed() + unit->AttackDelay()) * 0.001f : 0;
        _attackSpeed = cycle >= 1 ? cycle : DefaultAtackTime();
    }
    void TryInitShot() {
        SetAtackSpeed();
        // The cycle is read again for each attack, but the effects are requested only once until
        // ClearVfx cancels the slot.
        if (_shotEffectCts.IsRunning()) return;
        const CancellationToken token = _shotEffectCts.Restart({LifetimeToken()});
        HoldVfx(VfxOn(ThorShotVfxPropHolder->Desc, ShotTransformLeft, *this), token, _thorShotLeftVfxHolder,
                Owned(this, [this](Handle<SceneObject> made) {
                    m_shotEffectSideL.emplace(*PropHolder, made->GetTransform(), *GunTransformL, *RootTransform,
                                              /*isLeft=*/true);
                }));
        HoldVfx(VfxOn(ThorShotVfxPropHolder->Desc, ShotTransformRight, *this), token, _thorShotRightVfxHolder,
                Owned(this, [this](Handle<SceneObject> made) {
                    m_shotEffectSideR.emplace(*PropHolder, made->GetTransform(), *GunTransformR, *RootTransform,
                                              /*isLeft=*/false);
                }));
    }
    bool AreSidesReady() const { return m_shotEffectSideL && m_shotEffectSideR; }
    void TryChangeAttackState(ATTACK_STATE state) {
        // OnFrame asks for its phase every frame, and only a real change goes on. The state is
        // stored even while the sides are missing, so DoFire can ask for aiming before the effects
        // exist.
        if (std::exchange(m_currentAttackState, state) == state) return;
        const bool fires = state == ATTACK_STATE::SHOT;
        if (fires) OnAttackState();
        if (!AreSidesReady()) return;
        for (OneSideShotEffect* side : {&*m_shotEffectSideL, &*m_shotEffectSideR}) {
            // The new phase turns the gun from where the previous one left it, so this has to
            // happen before the phase first moves it.
            side->SaveCurrentRotationOfGun();
            side->SetRayVisibility(fires);
            side->SetTargetVisibility(fires || state == ATTACK_STATE::AFTER_SHOT); // The marks burn out.
            side->SetTargetPSEmmit(fires);
        }
    }
    void MoveGuns(bool isBeforeShot, float share) {
        m_shotEffectSideL->MoveGunTransformByState(isBeforeShot, m_distanceToTarget, share);
        m_shotEffectSideR->MoveGunTransformByState(isBeforeShot, m_distanceToTarget, share);
    }
    void Sweep(float share) {
        // The offsets are not reset between attacks, so the pattern goes on from where it stopped.
        m_rayUVOffset = {WrapAboveOne(m_rayUVOffset.x + Time::Delta() * PropHolder->OutlineShapeMoveSpeed),
                         WrapAboveOne(m_rayUVOffset.y + Time::Delta() * PropHolder->InlineShapeMoveSpeed)};
        for (OneSideShotEffect* side : {&*m_shotEffectSideL, &*m_shotEffectSideR}) {
            side->TargetMove(share, m_distanceToTarget);
            side->RayScale(PropHolder->RayScaleWhileFireCurve.Evaluate(share));
            side->MoveTexture(m_rayUVOffset);
        }
    }
    void ClearVfx() {
        // Cancelling comes first, so that a load still under way does not build a side after the
        // cleanup.
        _shotEffectCts.Cancel();
        for (std::optional<OneSideShotEffect>* side : {&m_shotEffectSideL, &m_shotEffectSideR}) {
            if (*side) (*side)->ReleaseVfx();
            side->reset();
        }
        orvanta::ClearVfx(_thorShotLeftVfxHolder);
        orvanta::ClearVfx(_thorShotRightVfxHolder);
        GunTransformL->SetLocalRotation(_saveGunRotationL);
        GunTransformR->SetLocalRotation(_saveGunRotationR);
    }

    Quaternion _saveGunRotationL, _saveGunRotationR;
    Vector2 m_rayUVOffset;
    ATTACK_STATE m_currentAttackState = ATTACK_STATE::NONE;
    float m_currentAnimationTime = 0, m_distanceToTarget = 3, _attackSpeed = 0;
    std::optional<OneSideShotEffect> m_shotEffectSideL, m_shotEffectSideR;
    Ref<VfxHolder> _thorShotLeftVfxHolder, _thorShotRightVfxHolder;
    RunSlot _shotEffectCts; // from the first attack of each life

    BOOST_DESCRIBE_CLASS(ThorShotViewController, (UnitViewControllerBase),
                         (PropHolder, ThorShotVfxPropHolder, ShotTransformLeft, ShotTransformRight, GunTransformL,
                          GunTransformR, RootTransform, DoFire),
                         (), ())
};

class SS9ViewController : public ThorShotViewController, public ISummonUnitDeploy { // Its antenna calls raptors.
public:
    static constexpr std::string_view SOUND_ATTACK = "unit_SS9_attack", SOUND_DEATH_1 = "unit_SS9_death_1",
                                      SOUND_DEATH_2 = "unit_SS9_death_2", SOUND_INFO = "unit_SS9_info",
                                      SOUND_CALL_RAPTOR = "unit_SS9_call_RaptorV2";
    static constexpr int32_t DEATH_ANIMATION_INDEX_1 = 6, DEATH_ANIMATION_INDEX_2 = 7;

    Handle<Transform> AntennaSignalTr;
    VfxSettings AntennaSignalVfxPropHolder;

    void OnGUISetupImpl(MapObject* logicMapObject) override {
        ThorShotViewController::OnGUISetupImpl(logicMapObject);
        PlaySoundMasterAudio(SOUND_INFO);
    }
    int32_t GetAnimationIndexByState(STANDART_ANIMATION_STATE_ENUM state) override {
        // Asking for the index has a side effect: each call that yields 6 or 7 also plays a death
        // sound.
        const int32_t index = ThorShotViewController::GetAnimationIndexByState(state);
        if (index == DEATH_ANIMATION_INDEX_1 || index == DEATH_ANIMATION_INDEX_2)
            PlaySoundMasterAudio(index == DEATH_ANIMATION_INDEX_1 ? SOUND_DEATH_1 : SOUND_DEATH_2);
        return index;
    }
    void PlayVfxEffectOnSummonUnitDeploy() override {
        MakeVfx(AntennaSignalVfxPropHolder, AntennaSignalTr, &GetSceneObject(), LifetimeToken());
        PlaySoundMasterAudio(SOUND_CALL_RAPTOR);
    }

private:
    // When this default applies, the sweep lasts 1 s, from 0.5 to 1.5 s.
    float DefaultAtackTime() const override { return 2; }
    // The base calls this on entering the shot phase, so the sound starts with the rays and not
    // with the aiming.
    void OnAttackState() override { PlaySoundMasterAudio(SOUND_ATTACK); }

    BOOST_DESCRIBE_CLASS(SS9ViewController, (ThorShotViewController), (AntennaSignalTr, AntennaSignalVfxPropHolder), (),
                         ())
};

static const AllRegistered<ThorShotViewController, SS9ViewController> registered;

} // namespace orvanta
