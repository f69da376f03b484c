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

// Sounds like a building site, whatever the building.
class BuildsiteState : public PassiveState {
public:
    using PassiveState::PassiveState;
    std::string_view SoundPostfixOnEnter() const override { return "building_start"; }
    std::string_view SoundPostfixOnLeave() const override { return "building_complete"; }
    std::string GetSoundNameOnEnter() const override;
    std::string GetSoundNameOnLeave() const override;
};

// The building is under construction.
class BuildingProcessState : public BuildsiteState {
public:
    using BuildsiteState::BuildsiteState;
};

class BrokenState : public BuildsiteState {
public:
    using BuildsiteState::BuildsiteState;
    std::string_view SoundPostfixOnEnter() const override;
    std::string_view SoundPostfixOnLeave() const override;
};

// The object has stopped acting.
class FreezeState : public PassiveState {
public:
    using PassiveState::PassiveState;
    bool CanForceInterrupt() const override { return true; }
    bool ClearExternalActions() const override { return true; }
};

// The building pauses for a random time, so that buildings do not move in step.
class WaitForNormalState : public GameObjectState {
public:
    using GameObjectState::GameObjectState;
    static constexpr int32_t MIN_STOPPED_TIME = 100, MAX_STOPPED_TIME = 1000;
    bool DoNotCallInBattle() const override { return true; }
    void UpdateAction() override;

private:
    bool _actionPlanned = false;
};

// The turret looks around now and then.
class TurretIdleState : public GameObjectState {
public:
    using GameObjectState::GameObjectState;
    bool DoNotCallInBattle() const override { return true; }
    void Leave() override;
    void UpdateAction() override;

private:
    static constexpr int64_t _minTimeBetweenRotates = 5000, _maxTimeBetweenRotates = 15000;
    bool _firstTime = true;
};

// An armed trap counts down.
class TriggeredState : public GameObjectState {
public:
    using GameObjectState::GameObjectState;
    std::string_view SoundPostfixOnEnter() const override { return "triggered"; }
    void Enter(bool dontRaiseEvent) override;
    void Leave() override;
    void UpdateAction() override;
};

// The building is switched off until a time.
class DeactivatedState : public GameObjectState {
public:
    static constexpr int64_t FREEZED_FOREVER = std::numeric_limits<int64_t>::min();
    DeactivatedState(MapObject& obj, int64_t at, int64_t period);
    int64_t At() const { return _at; }
    void Enter(bool dontRaiseEvent) override;
    void Leave() override;
    void UpdateAction() override;

private:
    int64_t _at, _period;
    Ref<GameObjectState> _previousState;
};

} // namespace orvanta
