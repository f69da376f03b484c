#pragma once
// The idle life of units, heroes and drones on a base. Nobody replays it, so it plans from the present time, by chance.

#include "battle/ai/GameObjectState.h"

namespace orvanta {

class Unit;

// The object plays a few idle animations, then it roams.
class BuilderSceneStoppedState : public GameObjectState {
public:
    using GameObjectState::GameObjectState;
    static constexpr int32_t MIN_ANIMATIONS = 3, MAX_ANIMATIONS = 7;
    bool DoNotCallInBattle() const override { return true; }
    void Leave() override;
    void UpdateAction() override;

private:
    // Returns the length of the animation.
    int64_t StartIdleAnimation();

    int32_t _actionsToPlan = 1, _actionsPlanned = 0;
    bool _atLeastOneActionPlanned = false;
};

class WalkingState : public GameObjectState {
public:
    using GameObjectState::GameObjectState;

protected:
    // Returns false when the path has ended, or the object is no unit.
    bool PlanStep();
};

class RoamingState : public WalkingState {
public:
    using WalkingState::WalkingState;
    void Leave() override;
    void UpdateAction() override;
};

// Walks at double speed.
class HurryUpState : public WalkingState {
public:
    HurryUpState(MapObject& obj, const Int2& rallyPoint) : WalkingState(obj), _rallyPoint(rallyPoint) {}
    void Enter(bool dontRaiseEvent) override;
    void Leave() override;
    void UpdateAction() override;

private:
    Ref<GameObjectState> StateOnArrival() const;
    Int2 _rallyPoint;
};

class DroneIsInWorkingState : public PassiveState {
public:
    using PassiveState::PassiveState;
    void Enter(bool dontRaiseEvent) override;
};

// A hero recovers at its place.
class RegenState : public PassiveState {
public:
    using PassiveState::PassiveState;
};

} // namespace orvanta
