/*
 * Shows squad headquarters: a core glow while units are inside, and a rocket launcher for those
 * that fight as a cannon. Signals start and stop the glow and open the launcher, and each attack
 * picks the next slot and times a launch. A launch hides the rocket in its slot and makes a
 * separate rocket, which flies on its own and no longer depends on the building. Cancellation
 * slots guard the glow, the idle show, each slot's return and each flight, so a new run replaces
 * the old one.
 */
#include "app/signals/BattleSignals.h"
#include "app/signals/SquadSignals.h"
#include "battle/buildings/SquadBuilderMapObject.h"
#include "battle/combat/BattleMapObject.h"
#include "battle/defences/SquadBattleMapObject.h"
#include "engine/draw/Renderer.h"
#include "engine/motion/AnimationCurve.h"
#include "engine/motion/Spline.h"
#include "engine/scene/DataAsset.h"
#include "visuals/controllers/BuildingViewController.h"
#include "visuals/controllers/ViewSteps.h"
#include "visuals/effects/VfxInstantiateHelper.h"

namespace orvanta {

class SquadHeadquartersVcBase : public BuildingViewController { // A core glows while it holds units.
public:
    VfxSettings TeleportCoreVfxDesc;
    Handle<Transform> TeleportCoreVfxLinkTr;

    void SubscribeToSignalsImpl() override {
        if (_signalBus)
            _signalBus->Subscribe<OnSquadUnitsChangedSignal>(this, &SquadHeadquartersVcBase::OnUnitsChanged);
    }
    void UnsubscribeFromSignalsImpl() override {
        if (_signalBus)
            _signalBus->TryUnsubscribe<OnSquadUnitsChangedSignal>(this, &SquadHeadquartersVcBase::OnUnitsChanged);
    }
    void OnReleaseImpl() override {
        ClearTeleportCoreVfx();
        BuildingViewController::OnReleaseImpl();
    }

private:
    // The signal is only a prompt: whether units are inside is asked of the logic object each
    // time.
    void OnUnitsChanged() {
        if (!ParentObject()) return;
        // The parent is of one kind at home and of another in battle, so each cast is tested
        // before its own question is asked.
        const auto* atHome = As<SquadBuilderMapObject>(ParentObject());
        const auto* inBattle = As<SquadBattleMapObject>(ParentObject());
        if (!(atHome && atHome->HasUnitsInside()) && !(inBattle && inBattle->HasDefenders()))
            return ClearTeleportCoreVfx();
        // A slot that is still running means the glow has been asked for already, so a further
        // signal does not make a second one.
        if (_teleportCoreVfxLoadTaskCts.IsRunning() || !TeleportCoreVfxDesc) return;
        HoldVfx(VfxOn(TeleportCoreVfxDesc->Desc, TeleportCoreVfxLinkTr, *this),
                _teleportCoreVfxLoadTaskCts.Restart({LifetimeToken()}), _teleportCoreVfxHolder);
    }
    void ClearTeleportCoreVfx() {
        // Cancelled first, or a load under way could fill the holder after it was cleared.
        _teleportCoreVfxLoadTaskCts.Cancel();
        ClearVfx(_teleportCoreVfxHolder);
    }

    RunSlot _teleportCoreVfxLoadTaskCts;
    Ref<VfxHolder> _teleportCoreVfxHolder;

    BOOST_DESCRIBE_CLASS(SquadHeadquartersVcBase, (BuildingViewController),
                         (TeleportCoreVfxDesc, TeleportCoreVfxLinkTr), (), ())
};

class SquadHeadquartersRocketVcPropHolder : public DataAsset { // Pairs are least and most; curves run from 0 to 1.
public:
    // The speed is distance per second and the start-up time is in seconds; both give the duration
    // at a speed factor of 1.
    float RocketReferenceSpeed = 4, RocketStartUpTimelenght = 0;
    AnimationCurve RocketFlySamplingCurve, RocketStartUpOffsetCurve, RocketStartUpRotateCurve;
    // The first range holds the ground distances at which the least and the most bend apply; the
    // second holds the start and end heights of the rise.
    Vector2 ReferenceTargetPointTangentRange, RocketStartUpOffsetRange;
    Vector3 MinDistanceTargetPointTangent, MaxDistanceTargetPointTangent;
    Vector2 MinDistanceTargetPointTangentSideOffsetRange, MaxDistanceTargetPointTangentSideOffsetRange;

    BOOST_DESCRIBE_CLASS(SquadHeadquartersRocketVcPropHolder, (DataAsset),
                         (RocketReferenceSpeed, RocketStartUpTimelenght, RocketFlySamplingCurve,
                          RocketStartUpOffsetCurve, RocketStartUpRotateCurve, ReferenceTargetPointTangentRange,
                          RocketStartUpOffsetRange, MinDistanceTargetPointTangent, MaxDistanceTargetPointTangent,
                          MinDistanceTargetPointTangentSideOffsetRange, MaxDistanceTargetPointTangentSideOffsetRange),
                         (), ())
};

class SquadHeadquartersRocketVC : public Component { // It rises, tips over, and follows a curve to its target.
public:
    static constexpr int32_t StartUpAnimationIndex = 0, StartFlyToTargetAnimationIndex = 1,
                             OnFlyCompliteAnimationIndex = 2;

    Handle<SquadHeadquartersRocketVcPropHolder> Holder;
    // Only this group moves during the flight. The component's own transform stays at the launch
    // place and gives the space in which the spline is laid.
    Handle<Transform> RocketGroupTr;
    Handle<Spline> RocketFlySpline;
    Switcher AnimatorVc;
    std::vector<Handle<Renderer>> HideOnDamageList;
    VfxSettings DamageVfxDescHolder;

    void OnDisable() override { _animationTaskCts.Cancel(); }
    void PlaySound(const std::string& in_soundName) { PlaySoundAt(in_soundName, GetTransform().Position()); }
    // The target must exist at the call, since its position is read at once as the first known
    // point.
    void StartRocketToTargetTr(Handle<Transform> in_targetTr, float in_speedMul, CancellationToken in_token) {
        StartRocket(in_targetTr, in_targetTr->Position(), in_speedMul, in_token).Forget();
    }
    // An empty transform makes the flight keep to the given point.
    void StartRocketToWorldPos(const Vector3& in_targetPos, float in_speedMul, CancellationToken in_token) {
        StartRocket({}, in_targetPos, in_speedMul, in_token).Forget();
    }

private:
    // It follows the transform while there is one, and otherwise keeps to the last point that it knew.
    Task<> StartRocket(Handle<Transform> targetTr, Vector3 targetWorldPos, float speedMul, CancellationToken parent) {
        // Ends a flight still under way on this rocket, and ties the new one to the caller's token
        // and to the object's own destruction.
        const CancellationToken token = _animationTaskCts.Restart({parent, DestroyToken()});
        _targetTr = targetTr;
        _targetWorldPos = targetWorldPos;
        // A former flight may have hidden these at its end.
        EnableRenderers(HideOnDamageList, true);
        // The turn is cleared first because the target is measured in local space; an old rotation
        // would distort the heading.
        GetTransform().SetLocalRotation({});
        GetTransform().SetLocalRotation(HeadingTo(GetTransform().ToLocalPoint(TargetPoint())));
        PlayState(AnimatorVc, StartUpAnimationIndex, /*instantly=*/true);
        // Both phases are divided by speedMul, which must be above zero: a factor of 2 halves the
        // rise and the flight.
        co_await Ramp(Holder->RocketStartUpTimelenght / speedMul, token,
                      Owned(this, [this](float share) { Rise(share); }));

        const Vector3 top{0, Holder->RocketStartUpOffsetRange.y, 0};
        // Sets the top of the rise outright, so the flight starts there whatever value the offset
        // curve ended on.
        RocketGroupTr->SetLocalPosition(top);
        PlayState(AnimatorVc, StartFlyToTargetAnimationIndex, /*instantly=*/true);
        // The spline has to begin where the rise ended, or the rocket would jump.
        RocketFlySpline->Nodes().at(0).Position = top;
        // The side is drawn once and kept for the whole flight; a new draw each frame would make
        // the path shake.
        const float side = Random::Range(-1.0f, 1.0f), way = Length(RocketGroupTr->Position() - TargetPoint());
        // The time comes from the straight distance at the start: 20 units at a speed of 4 take 5
        // seconds. A target that moves later changes the path but not the time.
        co_await Ramp(way / Holder->RocketReferenceSpeed / speedMul, token,
                      Owned(this, [this, side](float share) { Fly(share, side); }));

        PlayState(AnimatorVc, OnFlyCompliteAnimationIndex);
        if (DamageVfxDescHolder) co_await DamageVfxDescHolder->CreateVfxAsync(RocketGroupTr.Get(), token);
        // A flight cancelled while the damage effect loads must not hide the renderers, as a newer
        // one may have just shown them.
        if (!token.IsCancelled()) EnableRenderers(HideOnDamageList, false);
    }
    static Quaternion HeadingTo(const Vector3& point) {
        // A heading about the vertical axis, in degrees, with z as forward: a point at x = 1, z =
        // 0 gives 90.
        return FromEuler({0, std::atan2(point.x, point.z) * Maths::ToDegrees, 0});
    }
    // Each read while the transform exists also stores its position, which becomes the last known
    // point once it is gone.
    Vector3 TargetPoint() { return _targetTr ? _targetWorldPos = _targetTr->Position() : _targetWorldPos; }
    void Rise(float share) {
        const Vector2 lift = Holder->RocketStartUpOffsetRange;
        RocketGroupTr->SetLocalPosition(
            {0, Maths::Lerp(lift.x, lift.y, Holder->RocketStartUpOffsetCurve.Evaluate(share)), 0});
        RocketGroupTr->SetLocalRotation(
            AngleAxis((1 - Holder->RocketStartUpRotateCurve.Evaluate(share)) * 90, {-1, 0, 0}));
    }
    void Fly(float share, float side) {
        // Comes before the sampling, so the path already ends at the target's place in this frame.
        UpdateTargetPoint(side);
        // The sampling curve maps even time to a place on the spline, and so sets where the rocket
        // speeds up or slows down.
        const SplineSample now = RocketFlySpline->Sample(Holder->RocketFlySamplingCurve.Evaluate(share));
        RocketGroupTr->SetLocalPosition(now.Location);
        RocketGroupTr->SetLocalRotation(now.Rotation);
    }
    void UpdateTargetPoint(float side) { // The way bends aside, the more so the longer it is.
        const Vector3 end = GetTransform().ToLocalPoint(TargetPoint());
        const auto [near, far] = Holder->ReferenceTargetPointTangentRange;
        // Measured along the ground: with near 10 and far 30, a distance of 20 gives 0.5. Equal
        // ends give 0 instead of a division by zero.
        const float farness = near == far ? 0 : (Length(AtHeight(end, 0)) - near) / (far - near);
        const Vector2 swing = Lerp(Holder->MinDistanceTargetPointTangentSideOffsetRange,
                                   Holder->MaxDistanceTargetPointTangentSideOffsetRange, farness);
        Vector3 tangent = Lerp(Holder->MinDistanceTargetPointTangent, Holder->MaxDistanceTargetPointTangent, farness);
        // The size of side picks the amount and its sign the direction. With a swing of 1 to 3, a
        // side of -0.5 gives lerp(1, 3, 0.5) = 2, so x is lowered by 2.
        tangent.x += Maths::Lerp(swing.x, swing.y, std::abs(side)) * (side > 0 ? 1.0f : -1.0f);
        SplineNode& node = RocketFlySpline->Nodes().at(1);
        node.Position = end;
        // A point and not a vector: the tangent is turned to the heading of the target and then
        // added to the end position.
        node.Direction = end + HeadingTo(end) * tangent;
    }

    Handle<Transform> _targetTr;
    Vector3 _targetWorldPos;
    RunSlot _animationTaskCts;

    BOOST_DESCRIBE_CLASS(SquadHeadquartersRocketVC, (Component),
                         (Holder, RocketGroupTr, RocketFlySpline, AnimatorVc, HideOnDamageList, DamageVfxDescHolder,
                          PlaySound),
                         (), ())
};

class HideAndShownRocketAnimationHelper { // A rocket has left its slot, and the next one rises there after a while.
public:
    // Takes the present local position as the place of rest, so it must be made while the rocket
    // sits in its slot.
    explicit HideAndShownRocketAnimationHelper(Handle<Transform> tr)
        : _tr(tr)
        , _startLocalOffset(tr->LocalPosition()) {}

    void Restore() {
        // Cancelled before the rocket is put back, so that a running rise cannot move it again.
        _animationTokenSrc.Cancel();
        SetPlace(_tr, _startLocalOffset);
    }
    void PlayHideAndShowAnimation(float hideOffset, float delay, float showTime, CancellationToken lifetime) {
        // Ends an earlier hiding of the same rocket, whose delayed rise would otherwise work
        // against this one.
        Restore();
        const Vector3 hidden = _startLocalOffset + Vector3{0, hideOffset, 0};
        SetPlace(_tr, hidden);
        const CancellationToken token = _animationTokenSrc.Restart({lifetime});
        // The callback holds copies and not the helper itself, and the one token covers both the
        // wait and the rise after it.
        After(delay, token, [=, tr = _tr, rest = _startLocalOffset] {
            Ramp(showTime, token, [=](float share) { SetPlace(tr, Lerp(hidden, rest, share)); }).Forget();
        });
    }

private:
    Handle<Transform> _tr;
    Vector3 _startLocalOffset;
    RunSlot _animationTokenSrc;
};

// Without units it fights as a cannon: its rockets leave their slots in turn, and land one interval after the attack.
class SquadHeadquartersWithRocketLauncherVc : public SquadHeadquartersVcBase {
public:
    static constexpr int32_t ROCKET_LAUNCHER_TO_CLOSE_ANIAMTION_INDEX = 0, ROCKET_LAUNCHER_TO_OPEN_ANIAMTION_INDEX = 1,
                             ROCKET_LAUNCHER_ATTACK_ANIAMTION_INDEX = 2;
    static constexpr float ROCKET_LAUNCHER_WAIT_BEFORE_CLOSE_TIMELENGHT = 3, ROCKET_HIDE_OFFSET = -0.15f;
    // Seconds: a slot is empty for 4, and its rocket is back in place 6 after the launch.
    static constexpr float ROCKET_SHOW_ANIMATION_DELAY = 4, ROCKET_SHOW_ANIMATION_TIMELENGHT = 2;
    static constexpr std::string_view ACTIVATION_SOUND_NAME = "HQ9_activation";

    Switcher RocketLauncherVC;
    // The least and the most seconds between two idle shows.
    Vector2 PlaySpecialAnimationAfterTime;
    std::vector<Handle<Transform>> RocketTrList;
    VfxSettings RocketVfxHolder;
    Handle<SquadHeadquartersRocketVcPropHolder> RocketPropHolder;

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override {
        SquadHeadquartersVcBase::AfterInstantiateImpl(parentLogicObject);
        // One before the first slot, so the first attack of each life uses slot 0.
        _currentLaunchRocketSlotIndex = -1;
        // The idle show belongs to the building at home; in battle the launcher is opened by the
        // start signal.
        if (As<SquadBuilderMapObject>(parentLogicObject) && RocketLauncherVC)
            PlaySpecialIdleAnimationTask(_rocketLauncherIdleAnimationCts.Restart({LifetimeToken()})).Forget();
    }
    void SubscribeToSignalsImpl() override {
        SquadHeadquartersVcBase::SubscribeToSignalsImpl();
        if (_signalBus)
            _signalBus->Subscribe<OnBattleStartedSignal>(this, &SquadHeadquartersWithRocketLauncherVc::OnBattleStarted);
    }
    void UnsubscribeFromSignalsImpl() override {
        SquadHeadquartersVcBase::UnsubscribeFromSignalsImpl();
        if (_signalBus)
            _signalBus->TryUnsubscribe<OnBattleStartedSignal>(this,
                                                              &SquadHeadquartersWithRocketLauncherVc::OnBattleStarted);
    }
    void OnReleaseImpl() override {
        SquadHeadquartersVcBase::OnReleaseImpl();
        _rocketLauncherIdleAnimationCts.Cancel();
        // Puts each rocket that is hidden or still rising back in its slot, so a reused view
        // starts with a full launcher.
        RestoreAllRocketOnLauncher();
    }
    // Works backwards from the moment of impact. It estimates the flight time and waits for what
    // is left of the attack interval; if the flight is too long for that, the rocket is sped up
    // instead.
    void StartAttackRepeatableEffectsImpl() override {
        if (!Cannon() || RocketTrList.empty() || !RocketPropHolder) return;
        // Slots are taken in a ring: with three rockets the order is 0, 1, 2, 0.
        const int32_t slot = _currentLaunchRocketSlotIndex =
            (_currentLaunchRocketSlotIndex + 1) % int32_t(RocketTrList.size());
        // AttackSpeed is taken as milliseconds: 2000 gives 2 seconds. The floor of 1 keeps the
        // interval above zero for the division below.
        const float interval = std::max(float(Cannon()->AttackSpeed()), 1.0f) / 1000;
        // Without a target the way counts as one second. The estimate reads RocketPropHolder,
        // while the rocket flies by its own Holder, so the impact is on time only if the two
        // agree.
        const float way = Target() ? Length(RocketTrList[slot]->Position() - Target()->DamagePosition()) /
                                         RocketPropHolder->RocketReferenceSpeed
                                   : 1;
        const float flight = way + RocketPropHolder->RocketStartUpTimelenght;
        // With an interval of 5 and a flight of 3 seconds, it waits 2 and flies at normal speed.
        // With an interval of 2, the remainder is -1 and the factor is 3 / 2 = 1.5, which brings
        // the flight down to 2 seconds.
        After(interval - flight, LifetimeToken(),
              Owned(this, [this, slot, speedMul = std::max(flight / interval, 1.0f)] {
                  MakeRocketLaunchAttack(slot, speedMul);
              }));
    }

private:
    // Null at home, and also in battle when the squad does not run as a cannon; the attack and the
    // opening both depend on it.
    const SquadBattleMapObject* Cannon() const {
        const auto* squad = As<SquadBattleMapObject>(ParentObject());
        return squad && squad->RunningAsCannon() ? squad : nullptr;
    }
    void OnBattleStarted() {
        if (!Cannon()) return;
        PlayState(RocketLauncherVC, ROCKET_LAUNCHER_TO_OPEN_ANIAMTION_INDEX);
        PlaySoundMasterAudio(ACTIVATION_SOUND_NAME, /*asGUI=*/false);
    }
    // Opens and closes the launcher again and again until its token is cancelled.
    Task<> PlaySpecialIdleAnimationTask(CancellationToken token) {
        // The step to the next frame keeps the loop from spinning within one frame should all its
        // waits be zero.
        for (;; co_await Frame::Next(token)) {
            co_await WaitSeconds(RandomIn(PlaySpecialAnimationAfterTime), token);
            const float opening = PlayAndMeasure(RocketLauncherVC, ROCKET_LAUNCHER_TO_OPEN_ANIAMTION_INDEX);
            // An opening of 1.5 seconds gives a wait of 4.5 before the launcher closes.
            co_await WaitSeconds(opening + ROCKET_LAUNCHER_WAIT_BEFORE_CLOSE_TIMELENGHT, token);
            co_await WaitSeconds(PlayAndMeasure(RocketLauncherVC, ROCKET_LAUNCHER_TO_CLOSE_ANIAMTION_INDEX), token);
        }
    }
    void MakeRocketLaunchAttack(int32_t slot, float speedMul) {
        // The launch was delayed, so the target may have gone or been destroyed since the attack
        // began.
        if (!Target() || Target()->IsDestroyed()) return;
        PlayState(RocketLauncherVC, ROCKET_LAUNCHER_ATTACK_ANIAMTION_INDEX);
        PlayHideAndShownRocketOnLauncherAnimation(slot);
        // The lifetime of the building covers only the making of the rocket; the flight gets a
        // token of its own below.
        MakeVfx(RocketVfxHolder, RocketTrList[slot], nullptr, LifetimeToken(),
                Owned(this, [this, speedMul](Handle<SceneObject> made) {
                    auto* rocket = made->GetComponent<SquadHeadquartersRocketVC>();
                    // Asked again, because the target can also vanish while the rocket is being
                    // loaded.
                    if (!rocket || !Target()) return;
                    const CancellationToken endless; // The rocket outlives its launcher.
                    // A damage point can move and is followed; without one the rocket goes to the
                    // position read now.
                    if (const Handle<Transform> point = Target()->DamagePoint())
                        rocket->StartRocketToTargetTr(point, speedMul, endless);
                    else
                        rocket->StartRocketToWorldPos(Target()->DamagePosition(), speedMul, endless);
                }));
    }
    void PlayHideAndShownRocketOnLauncherAnimation(int32_t slot) {
        // One helper is kept for each slot. A new one made while the rocket is still hidden would
        // take the sunken place for its place of rest.
        _rocketHideAndShownAnimationHelperMap.try_emplace(slot, RocketTrList[slot])
            .first->second.PlayHideAndShowAnimation(ROCKET_HIDE_OFFSET, ROCKET_SHOW_ANIMATION_DELAY,
                                                    ROCKET_SHOW_ANIMATION_TIMELENGHT, LifetimeToken());
    }
    void RestoreAllRocketOnLauncher() {
        for (auto& [slot, helper] : _rocketHideAndShownAnimationHelperMap) helper.Restore();
        // The next launch makes new helpers, which measure the places of rest again.
        _rocketHideAndShownAnimationHelperMap.clear();
    }

    RunSlot _rocketLauncherIdleAnimationCts;
    int32_t _currentLaunchRocketSlotIndex = -1;
    std::map<int32_t, HideAndShownRocketAnimationHelper> _rocketHideAndShownAnimationHelperMap;

    BOOST_DESCRIBE_CLASS(SquadHeadquartersWithRocketLauncherVc, (SquadHeadquartersVcBase),
                         (RocketLauncherVC, PlaySpecialAnimationAfterTime, RocketTrList, RocketVfxHolder,
                          RocketPropHolder),
                         (), ())
};

static const AllRegistered<SquadHeadquartersVcBase, SquadHeadquartersRocketVcPropHolder, SquadHeadquartersRocketVC,
                           SquadHeadquartersWithRocketLauncherVc>
    registered;

} // namespace orvanta
