#pragma once

#include "battle/ai/AIAction.h"
#include "engine/base/Event.h"

namespace orvanta {

class GameObjectState;
class MapObject;

struct Msg {
    Ref<GameObjectState> NewState;
};

// What a map object is doing. A state plans the object's next action, and plans again when the queue has woken it. Each
// change makes a new state, which takes effect in MapObject::SetState.
//
// Any call to the object may replace this state, or take the object off the map: whoever calls Enter, Leave or Update
// keeps both alive meanwhile.
class GameObjectState : public RefCounted {
public:
    explicit GameObjectState(MapObject& obj) : _obj(obj) {}
    ~GameObjectState() override;

    inline static Event<const std::string&> PlaySoundEvent;
    static int64_t Now(); // milliseconds: the server's in battles and replays, else game time

    virtual bool FinishLastAction() const { return false; }  // the planned action happens even after death
    virtual bool DoNotCallInBattle() const { return false; } // its entries are dropped once a battle has begun
    virtual bool CanBeInterrupted() const { return true; }
    virtual bool CanForceInterrupt() const { return false; }
    virtual bool ClearExternalActions() const { return false; }

    virtual std::string_view SoundPostfixOnEnter() const { return {}; }
    virtual std::string_view SoundPostfixOnLeave() const { return {}; }
    virtual std::string GetSoundNameOnEnter() const;
    virtual std::string GetSoundNameOnLeave() const;
    virtual void PlaySoundOnUpdate();
    virtual void PlaySoundOnEnter();
    void PlaySoundOnLeave();
    void PlaySound(const std::string& name);

    virtual void Enter(bool dontRaiseEvent);
    virtual void CheckPathOnEnterIfNeeded() {}
    virtual void Leave();
    virtual void Update();
    virtual void ApplyEffectsAndSound();
    virtual void Message(const Msg& msg);
    virtual void UpdateAction() = 0; // sets the object's NextAction, or leaves none

    void SetAction();   // plans anew, and enqueues the plan
    void ResetAction(); // the next plan counts from when this one would have happened
    void CheckPaths();
    std::string ToString() const; // the name of its class

protected:
    bool IsCurrent() const;
    // Makes the object's next action, to be filled further.
    AIAction& Plan(int64_t at, const Vector3& destination, AIAction::Method action, int64_t period);

    MapObject& _obj;
};

// A state that plans nothing and ignores wake-ups. It is there for the object's looks, and for who asks.
class PassiveState : public GameObjectState {
public:
    using GameObjectState::GameObjectState;
    void Update() override {}
    void UpdateAction() override {}
};

// A state that plans nothing, but carries out what others have planned for the object.
class UnplannedState : public GameObjectState {
public:
    using GameObjectState::GameObjectState;
    void UpdateAction() override {}
};

} // namespace orvanta
