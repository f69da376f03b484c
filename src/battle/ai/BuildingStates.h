/*
 * Sorts the conduct of buildings by how much a state plans for itself. Passive states ignore
 * wake-ups, and unplanned ones only carry out actions set by others. The last four classes plan an
 * action of their own, which the base class enqueues and runs. The two with random pauses keep
 * their entries out of battles.
 */
#pragma once
// The states of buildings, turrets, traps and asteroids. Those in which a turret fights stand in BattleStates.h.

#include "battle/ai/GameObjectState.h"

namespace orvanta {

class NormalState : public PassiveState {
public:
    using PassiveState::PassiveState;
    static constexpr int32_t STATE_ID = 2;
};

class WorkingProcessState : public PassiveState {
public:
    using PassiveState::PassiveState;
    static constexpr int32_t STATE_ID = 3;
};

class BuildingCancelState : public PassiveState {
public:
    using PassiveState::PassiveState;
};

class FullState : public PassiveState {
public:
    using PassiveState::PassiveState;
};

// Its Update() still runs, so an action that others give the object is carried out.
class CapturedResourceAsteroidState : public UnplannedState {
public:
    using UnplannedState::UnplannedState;
    static constexpr int32_t STATE_ID = 8;
};

class PiratesAsteroidState : public UnplannedState {
public:
    using UnplannedState::UnplannedState;
    static constexpr int32_t STATE_ID = 9;
};

class BuildsiteState : public PassiveState { // sounds like a building site, whatever the building
public:
    using PassiveState::PassiveState;
    std::string_view SoundPostfixOnEnter() const override { return "building_start"; }
    std::string_view SoundPostfixOnLeave() const override { return "building_complete"; }
    std::string GetSoundNameOnEnter() const override;
    std::string GetSoundNameOnLeave() const override;
};

class BuildingProcessState : public BuildsiteState { // under construction
public:
    using BuildsiteState::BuildsiteState;
};

// The object itself can silence either sound.
class BrokenState : public BuildsiteState {
public:
    using BuildsiteState::BuildsiteState;
    std::string_view SoundPostfixOnEnter() const override;
    std::string_view SoundPostfixOnLeave() const override;
};

class FreezeState : public PassiveState { // the object has stopped acting
public:
    using PassiveState::PassiveState;
    bool CanForceInterrupt() const override { return true; }
    // Entering the state empties the object's queue of external actions.
    bool ClearExternalActions() const override { return true; }
};

class WaitForNormalState : public GameObjectState { // a random pause, so that buildings do not move in step
public:
    using GameObjectState::GameObjectState;
    // Milliseconds, as they are added to Now().
    static constexpr int32_t MIN_STOPPED_TIME = 100, MAX_STOPPED_TIME = 1000;
    // The pause is random and counts from the clock, which would make a battle unrepeatable.
    bool DoNotCallInBattle() const override { return true; }
    void UpdateAction() override;

private:
    // Set by the first plan and never reset, so another pause needs a new state.
    bool _actionPlanned = false;
};

class TurretIdleState : public GameObjectState { // looks around now and then
public:
    using GameObjectState::GameObjectState;
    bool DoNotCallInBattle() const override { return true; }
    void Leave() override;
    void UpdateAction() override;

private:
    // Milliseconds: 5 to 15 seconds between turns.
    static constexpr int64_t _minTimeBetweenRotates = 5000, _maxTimeBetweenRotates = 15000;
    // Lets the first turn come without a pause, if the turret allows it.
    bool _firstTime = true;
};

class TriggeredState : public GameObjectState { // an armed trap counts down
public:
    using GameObjectState::GameObjectState;
    std::string_view SoundPostfixOnEnter() const override { return "triggered"; }
    void Enter(bool dontRaiseEvent) override;
    void Leave() override;
    void UpdateAction() override;
};

class DeactivatedState : public GameObjectState { // switched off until a time
public:
    // A marker, not a time: compare At() with it before calculating, as subtracting from the
    // smallest value overflows.
    static constexpr int64_t FREEZED_FOREVER = std::numeric_limits<int64_t>::min();
    DeactivatedState(MapObject& obj, int64_t at, int64_t period);
    int64_t At() const { return _at; }
    void Enter(bool dontRaiseEvent) override;
    void Leave() override;
    void UpdateAction() override;

private:
    // _at is the absolute end. _period is only passed on to the action and does not shift that
    // end.
    int64_t _at, _period;
    // Held by reference count, so its type can still be asked after the object has left it.
    Ref<GameObjectState> _previousState;
};

} // namespace orvanta
