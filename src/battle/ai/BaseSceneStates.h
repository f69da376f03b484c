#pragma once
// The idle life of units, heroes and drones on a base. Nobody replays it, so it plans from the present time, by chance.

#include "battle/ai/GameObjectState.h"

namespace orvanta {

class Unit;

class BuilderSceneStoppedState : public GameObjectState { // a few idle animations, then it roams
public:
    using GameObjectState::GameObjectState;
    static constexpr int32_t MIN_ANIMATIONS = 3, MAX_ANIMATIONS = 7;
    bool DoNotCallInBattle() const override { return true; }
    void Leave() override;
    void UpdateAction() override;

private:
    int64_t StartIdleAnimation(); // its length

    int32_t _actionsToPlan = 1, _actionsPlanned = 0;
    bool _atLeastOneActionPlanned = false;
};

class WalkingState : public GameObjectState {
public:
    using GameObjectState::GameObjectState;

protected:
    bool PlanStep(); // false: the path has ended, or the object is no unit
};

class RoamingState : public WalkingState {
public:
    using WalkingState::WalkingState;
    void Leave() override;
    void UpdateAction() override;
};

class HurryUpState : public WalkingState { // at double speed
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

class RegenState : public PassiveState { // a hero recovers at its place
public:
    using PassiveState::PassiveState;
};

} // namespace orvanta
