/*
 * Declares the base for controllers that move a unit's model about, and the answers its processes
 * give. Init must run first, since it supplies the movement values, the agent and the lifetime
 * that the rest depends on. A caller gets a token from RecreateActiveProcess and hands it to the
 * processes it awaits.
 */
#pragma once

#include "visuals/army/UnitLifeControllerFactory.h"
#include "visuals/controllers/EffectsControllerWithAnimator.h"

namespace orvanta {

class NavAgent;

// Lets a unit's model walk, turn and idle without a map object. One process runs at a time; derived classes compose
// them. A process that answers CanceledByToken may have outlived its controller, so its caller ends at once.
class UnitLifeControllerBase : public Component {
public:
    enum class MoveToPointProcessCompliteState : int32_t {
        DestinationReached = 0,
        // It stood almost still near the goal for too long, and its path was cleared.
        StopOverDestinationByVelocity,
        DestinationRequestFalse,
        CanceledByToken
    };
    // CanceledByOtherReason means that the model lacks the animation; the token was not cancelled.
    enum class ProcessCompliteState : int32_t { Done = 0, CanceledByToken, CanceledByOtherReason };

    // Also the base for deciding whether a way is long enough for the walking animation.
    static constexpr float StoppingDistance = 0.5f;
    static constexpr Vector2 SpecialIdleStartDelayRange{5, 10};

    ~UnitLifeControllerBase() override;
    void OnRemoved() override { StopAllTasks(); }

    virtual void Init(const UnitNavMeshDesc& desc, FactoryLocationType locationType);
    virtual void Release();

    bool IsAlive() const { return !_lifetimeToken.IsCancelled() && _lifetime.IsRunning(); }
    // Like IsFlying, this needs Init to have run, as the description is null until then.
    float Radius() const { return _desc->Radius; }
    bool IsFlying() const { return _desc->AreaGroupType == AreaGroupType::Flying; }
    EffectsControllerWithAnimator* VC() const { return _vc.Get(); }
    // Ends the whole lifetime, while StopProcessTask ends just the current process and lets
    // another follow.
    void StopAllTasks() { _lifetime.Cancel(); }
    void StopProcessTask() { _activeProcess.Cancel(); }
    // The token depends on both the lifetime and the caller's parent.
    CancellationToken RecreateActiveProcess(CancellationToken parent = {}) {
        return _activeProcess.Restart({_lifetimeToken, parent});
    }
    void SetNavMeshAgentEnableState(bool isEnable);
    void SetAgentAvoidancePriority(int32_t avoidancePriority);
    void RestoreStartAgentAvoidancePriority() { SetAgentAvoidancePriority(_agentStartAvoidancePriority); }

    Task<> IdleProcess(bool firstAnimationPlayInstantly, CancellationToken token);
    Task<MoveToPointProcessCompliteState> MoveToPointProcess(Vector3 position, CancellationToken token);
    Task<ProcessCompliteState> RotateToPointProcess(Vector3 position, CancellationToken token);
    Task<ProcessCompliteState> PlayStandartAnimationProcess(STANDART_ANIMATION_STATE_ENUM state, bool instantly,
                                                            CancellationToken token);
    bool CheckIsCodirectional(const Vector3& position, float& rotationAmplitude) const; // 1 is a half turn
    void PlayAnimationByIndex(int32_t animationIndex, bool instantly);

protected:
    bool PlayStandartAnimation(STANDART_ANIMATION_STATE_ENUM state, bool instantly); // false: the model has none

    Handle<NavAgent> _agent;
    CancellationToken _lifetimeToken;

private:
    Handle<EffectsControllerWithAnimator> _vc;
    // Not owned; points to the entry passed to Init.
    const UnitNavMeshDesc* _desc = nullptr;
    int32_t _agentStartAvoidancePriority = 0;
    RunSlot _lifetime, _activeProcess;

    BOOST_DESCRIBE_CLASS(UnitLifeControllerBase, (Component), (), (), ())
};

} // namespace orvanta
