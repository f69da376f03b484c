/*
 * Gives a cannon model its lifetime calls, and offers four small interfaces that the model's
 * component may also implement. CCWithCannonModuleVC looks each interface up on the loaded model
 * and leaves out the call when it is missing, so a module takes on only what it can show.
 * AfterInstantiate comes once the model has arrived, and Dispose comes before the model is let go.
 */
#pragma once

#include "battle/objects/MapObject.h"
#include "engine/base/tasks/Cancellation.h"
#include "engine/scene/Component.h"

namespace orvanta {

class AnimatorViewController_OV_Wex;
class GameObjectState;

// A module hears from its command center what these say, as far as it has them.

class ICCModuleWithActivateStateVC {
public:
    virtual ~ICCModuleWithActivateStateVC() = default;
    virtual void SetActivationState(bool isActive, bool instantly) = 0;
};

class ICCModuleWithAttackOnTargetsVC {
public:
    virtual ~ICCModuleWithAttackOnTargetsVC() = default;
    virtual void MakeShotsToTargets(const std::vector<Ref<MapObject>>& targets) = 0;
};

class ICCModuleWithDropDownBombVC {
public:
    virtual ~ICCModuleWithDropDownBombVC() = default;
    virtual void MakeDropDownBomb(bool isActive) = 0;
};

class ICCModuleWithOnChangeStateReactionVC {
public:
    virtual ~ICCModuleWithOnChangeStateReactionVC() = default;
    virtual void OnStateChangedImpl(GameObjectState* state) = 0;
};

class CCModuleBaseVC : public Component { // It stands on the model of the cannon that a command center carries.
public:
    static constexpr int32_t CANNON_ANIM_STATE_INDEX_DEACTIVATE = 0, CANNON_ANIM_STATE_INDEX_ACTIVATE = 1;
    static constexpr int32_t CANNON_IDLE_ANIM_INDEX_0 = 2, CANNON_IDLE_ANIM_INDEX_1 = 3;

    Vector2 PlaySpecialAnimationAfterTime{7, 10};

    // CCWithCannonModuleVC calls this before its first SetActivationState(false, true), so
    // whatever that call needs must be ready when this returns.
    virtual void AfterInstantiate(MapObject* parentLogicObj, CancellationToken lifetimeToken);
    virtual void Dispose();

protected:
    Handle<AnimatorViewController_OV_Wex> AnimatorVC() const;
    void ShowActivation(bool isActive, bool instantly) const;
    void StartSpecialIdleAnimationTask();
    void StopSpecialIdleAnimationTask() { _idleAnimation.Cancel(); }

    Handle<MapObject> _parentLogicObjWPtr;
    CancellationToken _lifetimeToken;

private:
    // The idle animation has a slot of its own, so StopSpecialIdleAnimationTask can end it without
    // cancelling _moduleLifetime.
    RunSlot _moduleLifetime, _idleAnimation;

    BOOST_DESCRIBE_CLASS(CCModuleBaseVC, (Component), (PlaySpecialAnimationAfterTime), (), ())
};

} // namespace orvanta
