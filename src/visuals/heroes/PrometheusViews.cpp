/*
 * Turns the state of a hero into what is seen and heard: a flame, a rocket barrage, a range
 * circle, an area effect or a healing ring. AfterInstantiateImpl prepares a view for one life,
 * state and animation changes drive it, and OnReleaseImpl puts it back so that the next life
 * starts clean. Delayed and frame-by-frame work hangs on cancellation tokens. Where a later run
 * must replace an earlier one, both go through the same RunSlot, whose Restart ends the old run
 * and gives the token for the new one. Callbacks that come late therefore test their handles, or
 * rely on such a token, before they touch a part.
 */
#include "battle/ai/BattleStates.h"
#include "battle/ai/GameObjectState.h"
#include "battle/combat/AttackerBattleMapObject.h"
#include "battle/combat/BattleMapObject.h"
#include "battle/objects/MapObject.h"
#include "battle/perks/Perk.h"
#include "battle/units/Unit.h"
#include "config/ConfigQueryHelpers.h"
#include "config/GlobalConstants.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/motion/AnimationCurve.h"
#include "engine/motion/Spline.h"
#include "engine/world/Collider.h"
#include "visuals/audio/LoopSoundHelper.h"
#include "visuals/controllers/AnimatorViewController_OV_Wex.h"
#include "visuals/controllers/EffectsControllerWithAnimator.h"
#include "visuals/controllers/HeroViewControllerBase.h"
#include "visuals/controllers/Switch.h"
#include "visuals/controllers/ViewSteps.h"
#include "visuals/destruction/TolvanePhisxExplosionParts.h"
#include "visuals/effects/VfxInstantiateHelper.h"
#include "visuals/effects/VfxInstantiatePropertiesHolder.h"
#include "visuals/heroes/HeroPrometheusViewControllerBase.h"
#include "visuals/heroes/HeroPrometheusWithRocketLauncherViewController.h"
#include "visuals/perks/AoeBaseVc.h"
#include "visuals/perks/AoeWithTimeoutProgressCreatorVcBase.h"
#include "visuals/projectiles/RotateTransformToTargetHelper.h"
#include "visuals/projectiles/TolvaneBulletViewController.h"

namespace orvanta {

// The helper is made only when there is a TargetingLocator, so the flame methods test the optional
// before they use it. It gets the target through a callback, and so asks for the target of the
// moment, not for the one known at creation.
void HeroPrometheusViewControllerBase::AfterInstantiateImpl(RefCounted* parentLogicObject) {
    HeroViewControllerBase::AfterInstantiateImpl(parentLogicObject);
    TurnToRest(TargetingLocator);
    if (TargetingLocator)
        _rotateToTargetBodyHelper.emplace(TargetingLocator, Owned(this, [this] { return Target(); }),
                                          PRE_ATTACK_TARGETING_TIME, TO_DEFAULT_ROTATE_TIME, OFFSET, AimingCurve);
}

// Ends the flame at once, with no off clip and no wait, unlike StopFlamethrowerAttack. The reset
// of _flameSound also matters for the next life: OnStateChangedImpl reads it as "the flame burns".
void HeroPrometheusViewControllerBase::OnReleaseImpl() {
    _flameSound.reset();
    ClearVfx(_flamethrowerVfxHolder);
    _rotateToTargetBodyHelper.reset();
    TurnToRest(TargetingLocator);
    HeroViewControllerBase::OnReleaseImpl();
}

// _flameSound doubles as the flag of a burning flame, and work is done only when it differs from
// the attack state. Entering an attack gives true against false and starts the flame; a change
// from one attack state to another gives true against true and leaves it burning; leaving gives
// false against true and stops it.
void HeroPrometheusViewControllerBase::OnStateChangedImpl(GameObjectState* state) {
    const Unit* hero = AsUnit(ParentLogicObj());
    if (!hero || hero->IsGeneralAttackState() == _flameSound.has_value()) return;
    if (_flameSound)
        StopFlamethrowerAttack();
    else
        StartFlamethrowerAttack();
}

// The order is start, loop, end, as StartFlamethrowerAttack unpacks it. A model with other sounds
// overrides this method alone.
std::array<std::string, 3> HeroPrometheusViewControllerBase::FlameSounds() const {
    return {PrometheusFlamethrowerStartSound, PrometheusAttackSound, PrometheusFlamethrowerEndSound};
}

// A flame that is still going out is lit again.
void HeroPrometheusViewControllerBase::StartFlamethrowerAttack() {
    if (_rotateToTargetBodyHelper) _rotateToTargetBodyHelper->StartRotateToTargetTask(LifetimeToken()).Forget();
    const auto [start, loop, end] = FlameSounds();
    _flameSound.emplace(start, loop, end, GetTransform(), /*isForUI=*/false).PlayLoopSound();
    _flameSound->PlayStartSound();
    // The restart ends a removal that StopFlamethrowerAttack may have left waiting. Without it,
    // that removal would take away the effect of the new flame.
    const CancellationToken token = _flame.Restart({LifetimeToken()});
    // An effect that is still held needs only its on clip. Otherwise a new one is made, and the
    // clip has to wait for the callback.
    if (_flamethrowerVfxHolder) return PlayStateOf(_flamethrowerVfxHolder, FLAMETHROWER_ON_ANIMATION_INDEX);
    HoldVfx(FlamethrowerVfx, token, _flamethrowerVfxHolder, Owned(this, [this](Handle<SceneObject>) {
                // A new effect is first put into its off state without a transition, so that the
                // on clip starts from an unlit flame.
                PlayStateOf(_flamethrowerVfxHolder, FLAMETHROWER_OFF_ANIMATION_INDEX, /*instantly=*/true);
                PlayStateOf(_flamethrowerVfxHolder, FLAMETHROWER_ON_ANIMATION_INDEX);
            }));
}

// Needs a value in _flameSound, which is used here without a test; OnStateChangedImpl calls this
// only when there is one.
void HeroPrometheusViewControllerBase::StopFlamethrowerAttack() {
    if (_rotateToTargetBodyHelper) _rotateToTargetBodyHelper->StartRotateBackTask(LifetimeToken()).Forget();
    _flameSound->StopLoopSound();
    _flameSound.reset();
    const float dying =
        PlayAndMeasure(PartOf<AnimatorViewController_OV_Wex>(_flamethrowerVfxHolder), FLAMETHROWER_OFF_ANIMATION_INDEX);
    // The effect stays until its off clip has run. The wait uses the same slot as the start, so
    // whichever of start and stop came last decides what happens to the effect.
    After(dying, _flame.Restart({LifetimeToken()}), Owned(this, [this] { ClearVfx(_flamethrowerVfxHolder); }));
}

// A cast plays its clip out of turn and skips the choice the base would make from the state. Other
// states go to the base, and a null parent changes nothing.
void HeroPrometheusViewControllerBase::OnAnimationChangeImpl(MapObject* parent) {
    if (!parent) return;
    if (parent->ObjStateIs<PerkCastingState>())
        PlayOutOfTurn(*this, ABILITY_ANIMATION_INDEX);
    else
        HeroViewControllerBase::OnAnimationChangeImpl(parent);
}

// Only MOVE is replaced, and only while the unit is above a wall. With no unit, or in another
// state, the index of the base stands.
int32_t HeroPrometheusViewControllerBase::GetAnimationIndexByState(STANDART_ANIMATION_STATE_ENUM state) {
    const Unit* hero = AsUnit(ParentLogicObj());
    return state == STANDART_ANIMATION_STATE_ENUM::MOVE && hero && hero->IsAboveWall()
               ? ABOVE_WALL_ANIMATION_INDEX
               : HeroViewControllerBase::GetAnimationIndexByState(state);
}

// The oldest model has one sound for its flame, and no clip for its cast. The rules start no barrage on it.
class HeroPrometheusViewController : public HeroPrometheusViewControllerBase {
public:
    // The casting state stops here, because the base would answer it with ABILITY_ANIMATION_INDEX.
    // The clip that is running goes on instead.
    void OnAnimationChangeImpl(MapObject* parent) override {
        if (parent && !parent->ObjStateIs<PerkCastingState>())
            HeroPrometheusViewControllerBase::OnAnimationChangeImpl(parent);
    }

private:
    std::array<std::string, 3> FlameSounds() const override { return {"", "hero_Prometheus_attack", ""}; }

    BOOST_DESCRIBE_CLASS(HeroPrometheusViewController, (HeroPrometheusViewControllerBase), (), (), ())
};

// ---- The barrage

// The rules go on at once after the cast, but its clip must run until the last rocket has left.
void HeroPrometheusWithRocketLauncherViewController::OnAnimationChangeImpl(MapObject* parent) {
    // The queue works as a lock: while a rocket waits in it, animation changes are dropped.
    // OnLaunchSingleRocket calls this again after each rocket, so the state reached meanwhile is
    // caught up with once the queue is empty. A destroyed hero loses his rockets first, so that
    // his change is not held back.
    if (parent && parent->IsDestroyed()) _rocketTargetsAndHitTimeQueue.clear();
    if (_rocketTargetsAndHitTimeQueue.empty()) HeroPrometheusViewControllerBase::OnAnimationChangeImpl(parent);
}

// A rocket left in the queue would block the animations of the next life. The heads get their size
// back because each launched rocket has shrunk its tube to nothing.
void HeroPrometheusWithRocketLauncherViewController::OnReleaseImpl() {
    _rocketTargetsAndHitTimeQueue.clear();
    for (const Handle<Transform>& head : RocketHeads) SetScale(head, Uniform(1));
    HeroPrometheusViewControllerBase::OnReleaseImpl();
}

// Only the time of the first impact is tested against the clock. An empty list passes: the clip
// plays, and with nothing queued the next animation change is free to replace it.
void HeroPrometheusWithRocketLauncherViewController::OnStartSpecialAbilityRocketLaunch(
    const std::vector<Impact>& impacts) {
    if (!impacts.empty() && impacts.front().second < GameObjectState::Now()) return; // The cast lies in the past.
    PlayOutOfTurn(*this, ABILITY_ANIMATION_INDEX);
    // What has no tube is not kept: no event would ever take it.
    _rocketTargetsAndHitTimeQueue.assign(impacts.begin(),
                                         impacts.begin() + std::min(impacts.size(), RocketHeads.size()));
    // The markers come one by one: the first after no delay, the third after two intervals. The
    // loop runs over the impacts and not over the queue, so with 4 tubes and 6 impacts there are 4
    // rockets but 6 markers. Each place is read now, so a marker shows where its target stood at
    // the cast, even if the target has moved on.
    for (size_t i = 0; RocketMarkerVfxPropHolder && i < impacts.size(); ++i)
        After(float(i) * MARKER_SHOW_INTERVAL_DELAY, LifetimeToken(),
              Owned(this, [this, place = impacts[i].first->DamagePosition()] {
                  MakeVfxAt(RocketMarkerVfxPropHolder, place, {}, LifetimeToken());
                  PlaySoundAt(Prometheus_marker_target_lock_Sound, place);
              }));
}

// Targets are taken in the order of the queue; rocketIndex chooses only the tube. The entry is
// removed before the checks, so a lost target or a late rocket still brings the end of the
// animation lock nearer.
void HeroPrometheusWithRocketLauncherViewController::OnLaunchSingleRocket(size_t rocketIndex) {
    if (_rocketTargetsAndHitTimeQueue.empty()) return;
    const auto [target, hitTime] = _rocketTargetsAndHitTimeQueue.front();
    _rocketTargetsAndHitTimeQueue.pop_front();
    // While rockets remain this is dropped by the lock, and after the last one it plays the clip
    // for the current state. If the hero is destroyed it also clears the queue, which does no harm
    // here, since target and hitTime are copies.
    OnAnimationChangeImpl(ParentLogicObj());
    if (!target || target->IsDestroyed()) return;
    if (hitTime < GameObjectState::Now()) // A battle that lags behind its clock comes here too: it is no error.
        return zoLog::Warn(this, "WARN!!! мы запускаем ракету уже после того, как она поразила цель логически. Надо "
                                 "откалибровать анимацию под тайминги конфига (или тайминги конфига поменяли).");
    // Times are in milliseconds and the flight in seconds: a hit at 5000 with the clock at 4200
    // leaves 800, so the rocket flies 0.8 s and lands when the rules count the hit. With no tube
    // for the index, no rocket flies.
    if (const Handle<Transform> tube = EntryOf(RocketHeads, rocketIndex))
        StartLaunchSingleRocketToTargetTask(tube, target.Lock(), float(hitTime - GameObjectState::Now()) / 1000)
            .Forget();
}

// The arguments are taken by value because the task goes on after its caller has returned. The Ref
// keeps the target at hand over the waits, so it can still be asked whether it was destroyed.
Task<> HeroPrometheusWithRocketLauncherViewController::StartLaunchSingleRocketToTargetTask(Handle<Transform> tube,
                                                                                           Ref<BattleMapObject> target,
                                                                                           float seconds) {
    const CancellationToken token = LifetimeToken();
    MakeVfx(RocketShotVfxPropHolder, tube, &GetSceneObject(), token);
    if (!RocketProjectileVfxPropHolder) co_return;
    Ref<VfxHolder> model = co_await RocketProjectileVfxPropHolder->CreateVfxWithHolderAsync(tube.Get(), token);
    // Making the model takes time, and the target may be gone by then. The model is dropped in
    // that case, and the tube still shows its rocket.
    if (!model || target->IsDestroyed()) co_return ClearVfx(model);
    // The rocket in the tube vanishes only now that its flying copy exists. The tube stays at zero
    // size until OnReleaseImpl.
    SetScale(tube, {});
    const Handle<TolvaneBulletViewController> rocket = PartOf<TolvaneBulletViewController>(model);
    if (!rocket) {
        ClearVfx(model);
        co_return zoLog::Error("Не сетапнут контроллер TolvaneBulletViewController на снаряд");
    }
    rocket->InitWithStartPosition(target->DamagePosition());
    // The target is asked for its place at every step, so the rocket follows one that moves. The
    // handle is tested each time because the model can disappear during the flight. The capture by
    // reference holds because this coroutine waits for the ramp to end.
    co_await Ramp(seconds, token, [&](float share) {
        if (rocket) rocket->UpdateMoveBullet(target->DamagePosition(), share);
    });
    if (rocket) rocket->OnDamage();
}

// Behaves just as its base, but is a type of its own in the registration list at the end.
class HeroPrometheusBomberViewController : public HeroPrometheusWithRocketLauncherViewController {
    BOOST_DESCRIBE_CLASS(HeroPrometheusBomberViewController, (HeroPrometheusWithRocketLauncherViewController), (), (),
                         ())
};

// ---- The pulse and the cloud

constexpr float MapUnitsInCell = GlobalConstants::CellSizeUnit;

class HeroPrometheusRangeRadiusHelper { // A hidden circle is switched off when its last clip has run.
public:
    static constexpr int32_t DISABLE_ANIMATION_INDEX = 0, ENABLE_ANIMATION_INDEX = 1;

    HeroPrometheusRangeRadiusHelper(Switcher animatorVC, CancellationToken parentLifetimeToken)
        : _animatorVC(animatorVC)
        , _parentLifetimeToken(parentLifetimeToken) {}

    void SetShowHideState(bool in_isEnable, bool in_instantly) {
        // A switch-off still waiting from an earlier hide must go first, or it would turn off a
        // circle that has just been shown again.
        _autoTurnOffCts.Cancel();
        if (!_animatorVC) return;
        // Showing turns the object on before its clip is asked for. An instant hide turns it off
        // with no clip. A slow hide leaves it on here, since the clip must still be seen, and
        // turns it off after the measured time.
        if (in_isEnable || in_instantly) _animatorVC->GetSceneObject().SetActive(in_isEnable);
        if (in_isEnable) return PlayState(_animatorVC, ENABLE_ANIMATION_INDEX, in_instantly);
        if (!in_instantly) StartTurnOffWithDelayTask(PlayAndMeasure(_animatorVC, DISABLE_ANIMATION_INDEX));
    }

private:
    void StartTurnOffWithDelayTask(float seconds) {
        // The callback holds the handle of the circle and not the helper, because OnReleaseImpl
        // may drop the helper before the time is up.
        After(seconds, _autoTurnOffCts.Restart({_parentLifetimeToken}), [circle = _animatorVC] {
            if (circle) circle->GetSceneObject().SetActive(false);
        });
    }

    Switcher _animatorVC;
    CancellationToken _parentLifetimeToken;
    RunSlot _autoTurnOffCts;
};

// In a battle a circle shows how far his ability will reach, until he casts it.
class HeroPrometheusWithAoeAbilityBase : public HeroPrometheusViewControllerBase {
public:
    Handle<AoeRangeArrayDesc> AoeDesc;
    VfxSettings AoeRangeVfxDesc;
    Handle<Transform> AoeRangeVfxLinkTr;

    // The circle is for attackers in a battle whose three settings are present. In all other cases
    // _rangeRadiusHelper stays empty and hiding does nothing. The test for the hero also comes
    // before GetAoeRange, which in the classes below reads the parent as a unit without a test.
    void AfterInstantiateImpl(RefCounted* parentLogicObject) override {
        HeroPrometheusViewControllerBase::AfterInstantiateImpl(parentLogicObject);
        const Unit* hero = AsUnit(ParentLogicObj());
        if (hero && !hero->IsDefender() && IsInBattle(*this) && AoeDesc && AoeRangeVfxDesc && AoeRangeVfxLinkTr)
            ShowCircle(GetAoeRange());
    }
    void OnDestroyImpl() override {
        HeroPrometheusViewControllerBase::OnDestroyImpl();
        HideAbilityRange_fromAnimator();
    }
    void OnReleaseImpl() override {
        HeroPrometheusViewControllerBase::OnReleaseImpl();
        _rangeRadiusHelper.reset();
    }
    // May be called before the circle exists, or when there is none: the helper appears only in
    // the callback of ShowCircle.
    void HideAbilityRange_fromAnimator() {
        if (_rangeRadiusHelper) _rangeRadiusHelper->SetShowHideState(/*in_isEnable=*/false, /*in_instantly=*/false);
    }

protected:
    virtual float GetAoeRange() const = 0; // cells
    // Looks up in two steps: the perk of the hero names the unit made by the cast, and the key is
    // read from that unit. If perk 10 has unit_code_on_cast 20, the value comes from unit 20. A
    // missing value is -1. The parent must be a unit.
    int32_t CastUnitValue(std::string_view key) const {
        const auto read = [](int32_t code, std::string_view name) {
            return DictionaryUtils::GetIntOrDefault(
                StaticDependenciesHolder::ConfigQueryHelpers->GetConfigAllUnitsByCode(code), name, -1);
        };
        return read(read(AsUnit(ParentLogicObj())->PerkCode(), "unit_code_on_cast"), key);
    }

private:
    // Circles are drawn for certain ranges only, and the suffix picks the drawing. The rest is
    // done by scale: a range of 6 on a circle drawn for 4 gives 1.5 along the ground, while the
    // height stays 1. If no drawing is found, no circle appears.
    void ShowCircle(float range) {
        std::string suffix;
        float drawnRange = 0;
        if (!AoeDesc->TryFindReferenceRange(range, suffix, drawnRange)) return;
        VfxInstantiateProperties circle = VfxOn(AoeRangeVfxDesc->Desc, AoeRangeVfxLinkTr, *this);
        circle.Name += suffix;
        circle.Offset = {{0, 0.1f, 0}};
        MakeVfx(circle, LifetimeToken(), Owned(this, [this, scale = range / drawnRange](Handle<SceneObject> made) {
                    // The size is set before the circle is shown, so it is not seen in its drawn
                    // size first.
                    made->GetTransform().SetLocalScale({scale, 1, scale});
                    _rangeRadiusHelper.emplace(made->GetComponent<AnimatorViewController_OV_Wex>(), LifetimeToken());
                    _rangeRadiusHelper->SetShowHideState(/*in_isEnable=*/true, /*in_instantly=*/true);
                }));
    }

    std::optional<HeroPrometheusRangeRadiusHelper> _rangeRadiusHelper;

    BOOST_DESCRIBE_CLASS(HeroPrometheusWithAoeAbilityBase, (HeroPrometheusViewControllerBase),
                         (AoeDesc, AoeRangeVfxDesc, AoeRangeVfxLinkTr, HideAbilityRange_fromAnimator), (), ())
};

class HeroPrometheusEmpViewController : public HeroPrometheusWithAoeAbilityBase {
public:
    void MakeExplosion_fromAnimation() {}

private:
    // The larger radius counts, in map units before the division and in cells after it. A missing
    // one is -1 and so loses to one that is set: -1 and 300 give 300.
    float GetAoeRange() const override {
        return float(std::max(CastUnitValue("SplashRadius"), CastUnitValue("SplashRadiusMapSensing"))) / MapUnitsInCell;
    }

    BOOST_DESCRIBE_CLASS(HeroPrometheusEmpViewController, (HeroPrometheusWithAoeAbilityBase),
                         (MakeExplosion_fromAnimation), (), ())
};

class HeroPrometheusGasViewController : public HeroPrometheusWithAoeAbilityBase {
public:
    VfxSettings GasAttackAoeSelfVfxDesc;
    Handle<Transform> GasAttackSelfLinkTr;

    // Keeps no hold on the effect, unlike the range circle; its token is that of the current life.
    void MakeGasAttack_fromAnimation() {
        MakeVfx(GasAttackAoeSelfVfxDesc, GasAttackSelfLinkTr, &GetSceneObject(), LifetimeToken());
    }

private:
    float GetAoeRange() const override { return float(CastUnitValue("SplashRadius")) / MapUnitsInCell; }

    BOOST_DESCRIBE_CLASS(HeroPrometheusGasViewController, (HeroPrometheusWithAoeAbilityBase),
                         (GasAttackAoeSelfVfxDesc, GasAttackSelfLinkTr, MakeGasAttack_fromAnimation), (), ())
};

class HeroPrometheusAoeAbilityWithTimeoutProgressCreatorVc_Emp : public AoeWithTimeoutProgressCreatorVcBase {
    // Reads the buffed values of the pulse itself, while the circle on the hero uses plain config
    // values, so the two ranges can differ. The longer of the two times counts and is turned from
    // milliseconds into seconds: 1500 and 4000 give 4 s. A parent of another type yields empty
    // parameters.
    AoeParamsStruct GetAoeParams() override {
        const auto* pulse = As<AttackerBattleMapObject>(ParentObject());
        if (!pulse) return {};
        return {.activeTimelenght =
                    float(std::max(pulse->GetBuffedProperty("FreezeTime"), pulse->GetBuffedProperty("stun_time"))) /
                    1000,
                .range = float(std::max(pulse->BuffedSplashRadiusForRender(),
                                        pulse->GetBuffedProperty("SplashRadiusMapSensing"))) /
                         MapUnitsInCell};
    }

    BOOST_DESCRIBE_CLASS(HeroPrometheusAoeAbilityWithTimeoutProgressCreatorVc_Emp,
                         (AoeWithTimeoutProgressCreatorVcBase), (), (), ())
};

class HeroPrometheusAoeAbilityWithTimeoutProgressCreatorVc_Gas : public AoeWithTimeoutProgressCreatorVcBase {
protected:
    // The work time already comes in seconds, so only the radius is converted. The method is
    // protected because the class below calls it from its own version.
    AoeParamsStruct GetAoeParams() override {
        const auto* cloud = As<Perk>(ParentObject());
        if (!cloud) return {};
        return {.activeTimelenght = cloud->PerkWorkTimeInSec_ForRender(),
                .range = float(cloud->BuffedSplashRadiusForRender()) / MapUnitsInCell};
    }

    BOOST_DESCRIBE_CLASS(HeroPrometheusAoeAbilityWithTimeoutProgressCreatorVc_Gas,
                         (AoeWithTimeoutProgressCreatorVcBase), (), (), ())
};

// The bomb of the Shadow is such a cloud, which stays two seconds longer.
class KratosShadowBombWithTimeoutProgressCreatorVc : public HeroPrometheusAoeAbilityWithTimeoutProgressCreatorVc_Gas {
    AoeParamsStruct GetAoeParams() override {
        AoeParamsStruct area = HeroPrometheusAoeAbilityWithTimeoutProgressCreatorVc_Gas::GetAoeParams();
        // The parent is tested again so that the empty parameters of a wrong parent stay empty and
        // do not become an area of two seconds. For a perk, 8 s become 10 s.
        if (As<Perk>(ParentObject())) area.activeTimelenght += 2;
        return area;
    }

    BOOST_DESCRIBE_CLASS(KratosShadowBombWithTimeoutProgressCreatorVc,
                         (HeroPrometheusAoeAbilityWithTimeoutProgressCreatorVc_Gas), (), (), ())
};

// ---- The healing ring

static void Trail(Handle<Transform> part, Handle<Transform> leader, Vector3 offset, float smoothTime, float rotateSpeed,
                  CancellationToken token) {
    // The velocity and the last place must survive from frame to frame, and shared pointers let
    // every copy of the step use the same ones. The smoothing goes on from its own last place and
    // not from where the part is found. The part must exist at the call, since its position is
    // read at once.
    const auto step = [=, velocity = std::make_shared<Vector3>(), last = std::make_shared<Vector3>(part->Position())] {
        // Either part may be gone by a later frame; that frame is then skipped.
        if (!part || !leader) return;
        *last = SmoothDamp(*last, leader->ToWorldPoint(offset), *velocity, smoothTime, Time::Delta());
        // The turn covers a share of what is left: a speed of 10 in a frame of 0.02 s closes 0.2
        // of the remaining angle, so it slows down near the end.
        part->SetPositionAndRotation(*last, Slerp(part->Rotation(), leader->Rotation(), rotateSpeed * Time::Delta()));
    };
    // The late phase lets the leader finish its moves of this frame first, otherwise the part
    // would follow an old place.
    EachFrame(token, step, FramePhase::AfterUpdate);
}

class SmoothMoveTest : public Component { // A part leaves its parent, and follows it softly. Both are seen, or neither.
public:
    Handle<Transform> Tr;
    float SmoothTime = 0.3f, RotateSpeed = 10;

    // Parent and offset must be read before the part is detached, since afterwards the part has no
    // parent and its local position is its place in the world.
    void OnStart() override {
        _leader = Tr->Parent();
        _offset = Tr->LocalPosition();
        Tr->SetParent(nullptr, /*keepWorld=*/true);
        Follow();
    }
    // Before OnStart there is no leader yet, and OnStart begins the first run itself.
    void OnEnable() override {
        if (_leader) Follow();
    }
    // A detached part is no longer hidden with its old parent, so it is switched off by hand.
    void OnDisable() override {
        _trail.Cancel();
        if (_leader) Switch(Tr, false);
    }
    // For the same reason the part does not go away with its old parent, and is destroyed here.
    void OnRemoved() override {
        if (_leader && Tr) DestroyObject(&Tr->GetSceneObject());
    }

private:
    void Follow() {
        const CancellationToken token = _trail.Restart({DestroyToken()});
        After(0.001f, token, Owned(this, [this, token] { // By then the leader stands in its place.
                  Switch(Tr, true);
                  // The part is set on its place before the trail begins. Trail starts from where
                  // the part stands, so without this it would glide in from where it was left when
                  // hidden.
                  Tr->SetPositionAndRotation(_leader->ToWorldPoint(_offset), _leader->Rotation());
                  Trail(Tr, _leader, _offset, SmoothTime, RotateSpeed, token);
              }));
    }

    Handle<Transform> _leader;
    Vector3 _offset;
    RunSlot _trail;

    BOOST_DESCRIBE_CLASS(SmoothMoveTest, (Component), (Tr, SmoothTime, RotateSpeed), (), ())
};

// A ring trails him. Once in a life it takes off, spins over his aura, and bursts when the ability ends.
class HeroPrometheusWithHealViewController : public HeroPrometheusViewControllerBase {
public:
    static constexpr float CIRCLE_TAKEOFF_ANIMATION_TIME = 1.5f, CIRCLE_TURN = 1080;
    static constexpr std::string_view ABILITY_START_SOUND_NAME = "hero_Prometheus_Healer_ability_start";

    Handle<AoeVfxVC> AbilityAoeController;
    Handle<Transform> CircleLinkTr, CircleTr, SkinRotationTr, AirAoePartTr;
    Handle<Spline> CirclePathSpline;
    AnimationCurve HorseshoePositionSpeedCurve, HorseshoeRotationSpeedCurve;
    Handle<Collider> UnitCollider;
    float CircleFlyUpAnimationTimelenght = 2.28f, CircleSoftLinkPositionSmoothTime = 0.3f,
          CircleSoftLinkRotateSpeed = 10, CircleIdleRotationSpeed = 20;
    VfxSettings CircleCorePumpingVfxDesc, AoeGroundShockwaveVfxDesc, CircleIncenerationVfxDesc;

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override {
        HeroPrometheusViewControllerBase::AfterInstantiateImpl(parentLogicObject);
        _abilityState = AbilityStateEnum::WAIT_TO_START;
        if (UnitCollider) UnitCollider->SetEnabled(false);
        Switch(CircleTr, true);
        MeasureCircleOffset();
        // Must come before the ring is moved, because Restore returns to exactly what is read
        // here. OnReleaseImpl empties the list, so each life fills it anew.
        for (Transform* part :
             {CircleTr.Get(), AirAoePartTr.Get(), CirclePathSpline ? &CirclePathSpline->GetTransform() : nullptr})
            if (part) _restoreHelpers.emplace_back(*part);
        const Unit* hero = AsUnit(ParentLogicObj());
        const bool hasAura = hero && IsInBattle(*this) && !hero->DefenderHero;
        if (AbilityAoeController) AbilityAoeController->GetSceneObject().SetActive(hasAura);
        if (AbilityAoeController && hasAura) AbilityAoeController->PlayIdleAnimation();
        if (_circleOffsetFromLinkObj) StartCircleSoftLinkTask(*_circleOffsetFromLinkObj);
    }
    // The state moves one way: on leads from WAIT_TO_START to ACTIVE_NOW, off from ACTIVE_NOW to
    // DONE. A second on, or an off before the first on, changes nothing here. The base is told in
    // every case.
    void SetAbilityState(bool abilityEnable, SetAbilityStateSource source) override {
        HeroPrometheusViewControllerBase::SetAbilityState(abilityEnable, source);
        if (GuiNow() || source == SetAbilityStateSource::ON_RELEASE) return;
        if (abilityEnable && _abilityState == AbilityStateEnum::WAIT_TO_START)
            PlayStartAndLoopAbilityAnimationTask();
        else if (!abilityEnable && _abilityState == AbilityStateEnum::ACTIVE_NOW)
            PlayEndAbilityAnimationTask();
    }
    // A hero who falls before or during his ability still has his ring, so it bursts now. In DONE
    // it has already burst.
    void OnDestroyImpl() override {
        if (_abilityState != AbilityStateEnum::DONE) StartCircleFallTask();
        HeroPrometheusViewControllerBase::OnDestroyImpl();
    }
    void OnReleaseImpl() override {
        _abilityState = AbilityStateEnum::DONE; // Else the next life would begin with the end of this ability.
        // The motions stop before the parts are restored, or a running step could move them again.
        StopAllCircleAnimationTasks();
        for (const TransformRestoreHelper& part : std::exchange(_restoreHelpers, {})) part.Restore();
        Switch(CircleTr, true);
        if (AbilityAoeController) AbilityAoeController->Dispose();
        HeroPrometheusViewControllerBase::OnReleaseImpl();
    }

private:
    enum class AbilityStateEnum : int32_t { WAIT_TO_START = 0, ACTIVE_NOW, DONE }; // once in a life

    class TransformRestoreHelper { // It remembers how a part stood when it was made.
    public:
        explicit TransformRestoreHelper(Transform& self)
            : _selfTr(&self)
            , _inParentTr(self.Parent())
            , _inStartOffset(self.LocalPosition())
            , _inStartRotation(self.LocalRotation()) {}
        void Restore() const {
            // The parent comes first, since the stored position and rotation are relative to it.
            _selfTr->SetParent(_inParentTr.Get(), /*keepWorld=*/false);
            _selfTr->SetLocalPosition(_inStartOffset);
            _selfTr->SetLocalRotation(_inStartRotation);
        }

    private:
        Handle<Transform> _selfTr, _inParentTr;
        Vector3 _inStartOffset;
        Quaternion _inStartRotation;
    };

    void MeasureCircleOffset() { // The model looks straight ahead meanwhile.
        // An offset already measured is kept. It is taken with SkinRotationTr unturned, so it does
        // not depend on where the model happens to face.
        if (!CircleLinkTr || !CircleTr || !SkinRotationTr || _circleOffsetFromLinkObj) return;
        const Quaternion rotation = SkinRotationTr->Rotation();
        SkinRotationTr->SetRotation({});
        _circleOffsetFromLinkObj = CircleLinkTr->ToLocalPoint(CircleTr->Position());
        SkinRotationTr->SetRotation(rotation);
    }
    void StopAllCircleAnimationTasks() { _circleMotionCts.Cancel(); }
    void StartCircleSoftLinkTask(const Vector3& offset) {
        const CancellationToken token = _circleMotionCts.Restart({LifetimeToken()});
        After(0.001f, token, Owned(this, [this, token, offset] { // By then the model stands in its place.
                  Trail(CircleTr, CircleLinkTr, offset, CircleSoftLinkPositionSmoothTime, CircleSoftLinkRotateSpeed,
                        token);
              }));
    }
    // The restart ends the soft trail, which would otherwise pull the ring back during its flight.
    // All steps below share the new token, so the fall ends them together. If the path or a part
    // is missing, the ring does not fly, but the sound and the aura still start.
    void PlayStartAndLoopAbilityAnimationTask() {
        _abilityState = AbilityStateEnum::ACTIVE_NOW;
        const CancellationToken token = _circleMotionCts.Restart({LifetimeToken()});
        MakeVfx(CircleCorePumpingVfxDesc, CircleTr, &GetSceneObject(), token);
        PlaySoundMasterAudio(ABILITY_START_SOUND_NAME);
        SyncAoeAirPosToCirclePosTask(token);
        StartAoeAnimationWithDelay(token);
        if (CircleTr && CirclePathSpline && SkinRotationTr) FlyUpAnimationTask(token).Forget();
    }
    void SyncAoeAirPosToCirclePosTask(CancellationToken token) {
        if (AirAoePartTr && CircleTr)
            EachFrame(token, Owned(this, [this] { AirAoePartTr->SetPosition(CircleTr->Position()); }));
    }
    void StartAoeAnimationWithDelay(CancellationToken token) {
        if (!AbilityAoeController) return;
        // With the default flight of 2.28 s the shield opens at 1.5 s, while the ring is still
        // rising. A fall before that cancels the shield, as it restarts the slot.
        After(CIRCLE_TAKEOFF_ANIMATION_TIME, token, Owned(this, [this, token] {
                  AbilityAoeController->StartAbilityShieldAnimation(GuiNow());
                  MakeVfx(AoeGroundShockwaveVfxDesc, &AbilityAoeController->GetTransform(), nullptr, token);
              }));
    }
    Task<> FlyUpAnimationTask(CancellationToken token) {
        Spline& path = *CirclePathSpline;
        // The path is turned to the facing of the model before the ring joins it. Only then is the
        // local position of the ring a point of the path, and the first node is moved there so
        // that the flight starts without a jump.
        path.GetTransform().SetRotation(SkinRotationTr->Rotation());
        CircleTr->SetParent(&path.GetTransform(), /*keepWorld=*/true);
        path.SetNodePosition(0, CircleTr->LocalPosition());
        const Quaternion start = CircleTr->LocalRotation();
        // The curve gives a share of the path, stretched over the gaps between nodes: with 5
        // nodes, 0.5 becomes 2, the third node. The clamp keeps a curve that overshoots from
        // leaving the path.
        co_await Ramp(CircleFlyUpAnimationTimelenght, token, [&](float share) {
            CircleTr->SetLocalPosition(path.Sample(Maths::Clamp01(HorseshoePositionSpeedCurve.Evaluate(share)) *
                                                   float(path.Nodes().size() - 1))
                                           .Location);
            // Two turns are joined: a spin about the vertical axis, where a curve value of 0.5
            // means 540 degrees, and a change from the starting rotation to none, complete at
            // share 1.
            CircleTr->SetLocalRotation(AngleAxis(HorseshoeRotationSpeedCurve.Evaluate(share) * CIRCLE_TURN, {0, 1, 0}) *
                                       SlerpUnclamped(start, {}, share));
        });
        EachFrame(token, Owned(this, [this] {
                      // The speed is in full turns per second: 20 gives 7200 degrees, or 72 in a
                      // frame of 0.01 s. It runs until the token is cancelled.
                      CircleTr->Rotate({0, 1, 0}, Time::Delta() * CircleIdleRotationSpeed * 360);
                  }));
    }
    void PlayEndAbilityAnimationTask() {
        if (AbilityAoeController) AbilityAoeController->StopAbilityShieldAnimation();
        StartCircleFallTask();
    }
    // Reached from the end of the ability and from the death of the hero. DONE is set first, so a
    // death after the ability does not burst the ring twice. The collider, off since the start of
    // the life, is turned on here.
    void StartCircleFallTask() {
        _abilityState = AbilityStateEnum::DONE;
        if (UnitCollider) UnitCollider->SetEnabled(true);
        if (AbilityAoeController && AbilityAoeController->IsActiveAndEnabled())
            AbilityAoeController->PlayOnDeathAnimation();
        // The restart stops the trail or the flight, so the burst appears where the ring is now.
        // The ring is hidden only in the callback, once the burst exists, so there is no moment
        // with neither.
        MakeVfx(CircleIncenerationVfxDesc, CircleTr, nullptr, _circleMotionCts.Restart({LifetimeToken()}),
                Owned(this, [this](Handle<SceneObject> burst) {
                    Switch(CircleTr, false);
                    auto* pieces = burst->GetComponent<TolvanePhisxExplosionParts>();
                    if (!pieces) return;
                    pieces->OnInstantiate();
                    pieces->StartSimulate(TolvanePhisxExplosionParts::ApplayHandTuneForcesEnum::YES);
                }));
    }

    AbilityStateEnum _abilityState = AbilityStateEnum::WAIT_TO_START;
    std::optional<Vector3> _circleOffsetFromLinkObj; // the same in all lives of the model
    std::vector<TransformRestoreHelper> _restoreHelpers;
    RunSlot _circleMotionCts; // The ring trails, flies or falls.

    BOOST_DESCRIBE_CLASS(HeroPrometheusWithHealViewController, (HeroPrometheusViewControllerBase),
                         (AbilityAoeController, CircleLinkTr, CircleTr, SkinRotationTr, AirAoePartTr, CirclePathSpline,
                          HorseshoePositionSpeedCurve, HorseshoeRotationSpeedCurve, UnitCollider,
                          CircleFlyUpAnimationTimelenght, CircleSoftLinkPositionSmoothTime, CircleSoftLinkRotateSpeed,
                          CircleIdleRotationSpeed, CircleCorePumpingVfxDesc, AoeGroundShockwaveVfxDesc,
                          CircleIncenerationVfxDesc),
                         (), ())
};

// Built when the program loads, it registers the listed types. A new view class has to be added to
// this list to be registered with them.
static const AllRegistered<
    HeroPrometheusViewControllerBase, HeroPrometheusWithRocketLauncherViewController, HeroPrometheusViewController,
    HeroPrometheusBomberViewController, HeroPrometheusWithAoeAbilityBase, HeroPrometheusEmpViewController,
    HeroPrometheusGasViewController, HeroPrometheusAoeAbilityWithTimeoutProgressCreatorVc_Emp,
    HeroPrometheusAoeAbilityWithTimeoutProgressCreatorVc_Gas, KratosShadowBombWithTimeoutProgressCreatorVc,
    SmoothMoveTest, HeroPrometheusWithHealViewController>
    registered;

} // namespace orvanta
