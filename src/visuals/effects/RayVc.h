/*
 * Declares a beam's settings, its scene component and the worker that controls it. The settings
 * say which attack events show and pulse the ray and when it stops following. The worker reads
 * them through the component and turns its owner's calls into state changes and aiming. Between
 * Dispose and the next Init the component ignores state changes, pulses and aiming, so one ray
 * object can pass from owner to owner.
 */
#pragma once

#include "engine/scene/DataAsset.h"
#include "visuals/audio/LoopSoundHelper.h"
#include "visuals/effects/VfxInstantiatePropertiesHolder.h"
#include "visuals/projectiles/TargetPositionProvider.h"

namespace orvanta {

class AnimatorViewController_OV_Wex;
class AttackerBattleMapObject;

// The effects of one moment at both ends of the ray: the first is made at the ray's own transform,
// the second at HitTr.
struct RayAdditionalVfxGroup {
    Handle<VfxInstantiatePropertiesHolder> RootSideVfxPropHolder, HitSideVfxPropHolder;
};
BOOST_DESCRIBE_STRUCT(RayAdditionalVfxGroup, (), (RootSideVfxPropHolder, HitSideVfxPropHolder))

class RayVcPropertiesHolder : public DataAsset { // when a ray shows, pulses and stops following its target
public:
    // ON_START_ATTACK shows the ray as soon as an attack starts. With the other two it appears at
    // its first pulse, since MakePulse also changes the state to Work.
    enum class CallWorkEventModeType : int32_t { NONE = 0, ON_START_ATTACK, WAIT_FIRST_PULSE };
    enum class CallPulseEventModeType : int32_t {
        NEVER = 0,
        ON_START,
        ON_START_WITH_OFFSET,
        ON_CULMINATION,
        ON_CULMINATION_WITH_OFFSET
    };
    // After a pulse or a hide the ray follows for AutoStopTargetingDelayInMS more, then stays as
    // it points. With NEVER it follows until the target is taken away or the worker ends.
    enum class AutoStopTargetingModeType : int32_t { NEVER = 0, AFTER_PULSE, AFTER_HIDE };
    BOOST_DESCRIBE_NESTED_ENUM(CallWorkEventModeType, NONE, ON_START_ATTACK, WAIT_FIRST_PULSE)
    BOOST_DESCRIBE_NESTED_ENUM(CallPulseEventModeType, NEVER, ON_START, ON_START_WITH_OFFSET, ON_CULMINATION,
                               ON_CULMINATION_WITH_OFFSET)
    BOOST_DESCRIBE_NESTED_ENUM(AutoStopTargetingModeType, NEVER, AFTER_PULSE, AFTER_HIDE)

    ~RayVcPropertiesHolder() override;

    CallWorkEventModeType CallWorkEventMode{};
    CallPulseEventModeType CallPulseEventMode{};
    bool UseWorkAnimation = false, UsePulseAnimation = false;
    AutoStopTargetingModeType AutoStopTargetingMode = AutoStopTargetingModeType::AFTER_HIDE;
    // The pulse offset counts from the attack's start or from the attacker's next action,
    // depending on the pulse mode. In the second case it may be negative: -200 pulses 200 ms
    // before the action.
    int32_t PulseAnimationOffsetInMS = 0, AutoStopTargetingDelayInMS = 500;
    std::string SoundName_Pulse, SoundName_Start, SoundName_Loop, SoundName_End;
    RayAdditionalVfxGroup OnStartWorkVfxGroup, OnPulseWorkVfxGroup, OnEndWorkVfxGroup;

    BOOST_DESCRIBE_CLASS(RayVcPropertiesHolder, (DataAsset),
                         (CallWorkEventMode, CallPulseEventMode, UseWorkAnimation, UsePulseAnimation,
                          AutoStopTargetingMode, PulseAnimationOffsetInMS, AutoStopTargetingDelayInMS, SoundName_Pulse,
                          SoundName_Start, SoundName_Loop, SoundName_End, OnStartWorkVfxGroup, OnPulseWorkVfxGroup,
                          OnEndWorkVfxGroup),
                         (), ())
};

class RayVc : public Component, public IVfxInstantiateUser { // a beam from a weapon to its target
public:
    enum class RayState : int32_t { Hidden = 0, Work = 1 };
    static constexpr int32_t ANIMATION_INDEX_HIDDEN = 0, ANIMATION_INDEX_WORK = 1, ANIMATION_INDEX_PULSE = 2;

    ~RayVc() override;
    // Disabling the object does not pass through ChangeRayState, so the loop sound has to be
    // stopped here as well.
    void OnDisable() override { StopAttackLoopSound(); }
    std::vector<Ref<VfxHolder>>& LinkedVfxList() override { return _linkedVfxList; }
    void ClearAllLinkedVfxImpl() override { VfxInstantiateHelper::ClearAllLinkedVfx(*this); }

    Handle<Transform> RayTr, HitTr; // The first is one unit long, along z.
    Handle<AnimatorViewController_OV_Wex> AnimatorVC;
    Handle<RayVcPropertiesHolder> PropHolder;

    void Init(CancellationToken ownerToken);
    // The worker's Settings and MakePulseAnimation rely on this check before they read PropHolder.
    bool IsValid() const { return _isInit && PropHolder; }
    void ChangeRayState(RayState newState);
    void MakePulseAnimation();
    void UpdateToTarget(const Vector3& worldPosition);
    void StopAttackLoopSound() { _loopSound.reset(); }
    void Dispose();

private:
    void MakeRayAdditionalVfx(const RayAdditionalVfxGroup& group);
    void PlaySound(const std::string& name);

    bool _isInit = false;
    CancellationToken _ownerCancellationToken;
    // Init sets this back without the end sound and end effects that ChangeRayState would play.
    RayState _currentRayState = RayState::Hidden;
    std::optional<LoopSoundHelper> _loopSound;
    // AfterInstantiate adds the linked effects whose VfxUser is this ray's object; Dispose gives
    // them back.
    std::vector<Ref<VfxHolder>> _linkedVfxList;

    BOOST_DESCRIBE_CLASS(RayVc, (Component), (RayTr, HitTr, AnimatorVC, PropHolder), (), ())
};

// How a view drives one ray at its attacker's target. Until the ray has loaded, only the target is noted.
class RayVcWorkerWithBattleMapObjectTarget {
public:
    RayVcWorkerWithBattleMapObjectTarget(const VfxInstantiateProperties& desc, AttackerBattleMapObject* parent,
                                         CancellationToken ownerToken);
    // The loading callback and the running tasks hold this pointer, so a worker must stay at one
    // address; deleting the copy also rules out a move.
    RayVcWorkerWithBattleMapObjectTarget(const RayVcWorkerWithBattleMapObjectTarget&) = delete;
    ~RayVcWorkerWithBattleMapObjectTarget();

    void OnChangeTarget(BattleMapObject* target);
    void OnStartRepeatAttack();
    void OnCulmination();
    void MakePulse();
    void StopWorkAndHide();
    void Dispose();

private:
    const RayVcPropertiesHolder* Settings() const; // none while there is no valid ray
    Task<> TargetingTask();
    Task<> WaitStartPulseTask(int64_t milliseconds);
    Task<> WaitToStopTargetingTask(int32_t milliseconds);

    // The tokens of the three task slots are made from the token of _life, so cancelling _life
    // stops them all, while each can still be cancelled alone.
    RunSlot _life, _waitStartPulseTask, _targetingTask, _waitToStopTargetingTask;
    CancellationToken _ownerCancellationToken, _lifeToken;
    Handle<AttackerBattleMapObject> _parentWPtr;
    Handle<RayVc> _rayVc;
    // Set only while there is a target; TargetingTask logs an error and ends without it.
    std::optional<TargetPositionProvider> _targetPositionProvider;
};

} // namespace orvanta
