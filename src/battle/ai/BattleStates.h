#pragma once
// The states in which towers, units, heroes and bullets fight. Each plans from the object's LastActionAt or from a time
// that it was given, never from the frame's clock, and none draws a random number: that makes a battle repeatable.

#include "battle/ai/GameObjectState.h"
#include "battle/objects/MapObjectType.h"

namespace orvanta {

class AttackerBattleMapObject;
class Bullet;
class Unit;
class UnitTargeted;

class CombatState : public GameObjectState { // what the states of the fight share
public:
    using GameObjectState::GameObjectState;

protected:
    // An action where the object stands, `length` after its last one. A unit faces `rotateTo` meanwhile.
    AIAction& PlanInPlace(int64_t length, AIAction::Method action, int64_t period, const Vector3& rotateTo);
    Vector3 StandingPoint();
    Vector3 RotateToTarget() const; // zero for all but units
    bool AttackDelayIsPending() const;
    void PlanAttackDelay(AttackerBattleMapObject& attacker, const Vector3& rotateTo);
    void ShowDamageEffectOnEnter();
    void EnterActivation();
};

class ActivationState : public CombatState { // the wind-up before the first attack on a target
public:
    explicit ActivationState(MapObject& obj, std::optional<int64_t> at = {}) : CombatState(obj), _at(at) {}
    std::string_view SoundPostfixOnEnter() const override { return "activation"; }
    void Enter(bool dontRaiseEvent) override;
    void Leave() override;
    void UpdateAction() override;

private:
    bool PrepareTargeted(UnitTargeted& unit); // false: it went into another state
    std::optional<int64_t> _at;
};

class AttackState : public CombatState {
public:
    using CombatState::CombatState;
    bool FinishLastAction() const override { return true; }
    std::string_view SoundPostfixOnEnter() const override { return "shot"; }
    void Enter(bool dontRaiseEvent) override;
    void Leave() override;
    void ApplyEffectsAndSound() override;
    void UpdateAction() override;

private:
    void RetargetBuilding(AttackerBattleMapObject& attacker);
    void PlanAttack(AttackerBattleMapObject& attacker);
    void LookForAnotherTarget(AttackerBattleMapObject& attacker);

    MapObjectType _type = MapObjectType::Closed;
    Handle<MapObject> _previousTarget;
    Vector3 _lastRotateTo;
};

class SearchingForTargetState : public UnplannedState {
public:
    using UnplannedState::UnplannedState;
};

class MovingState : public CombatState { // step by step along the unit's path
public:
    using CombatState::CombatState;
    void CheckPathOnEnterIfNeeded() override { CheckPaths(); }
    void Leave() override;
    void UpdateAction() override;

private:
    void PlanStep(Unit& unit);
};

class DefendHealingBaseState : public CombatState { // stands next to its target
public:
    using CombatState::CombatState;
    bool FinishLastAction() const override { return true; }
    void Enter(bool dontRaiseEvent) override;
    void UpdateAction() override {}
};

class DefendState : public DefendHealingBaseState {
public:
    using DefendHealingBaseState::DefendHealingBaseState;
    std::string_view SoundPostfixOnEnter() const override { return "shot"; }
    void Enter(bool dontRaiseEvent) override;
    void Leave() override;
    void ApplyEffectsAndSound() override;
    void UpdateAction() override;

private:
    void EndAttacks(UnitTargeted& defender);
    Vector3 _lastRotateTo;
};

class HealingState : public DefendHealingBaseState {
public:
    using DefendHealingBaseState::DefendHealingBaseState;
    std::string_view SoundPostfixOnEnter() const override { return "repair"; }
    void Leave() override;
    void UpdateAction() override;
    void OnTargetForceReset() { SetRegistered(false); }

private:
    void SetRegistered(bool registered); // among the healers of the target
    bool _healerRegistered = false;
    Handle<MapObject> _patient; // counts this healer, even when the target has changed since
};

class SwitchingState : public CombatState { // changes its weapon
public:
    using CombatState::CombatState;
    void Enter(bool dontRaiseEvent) override;
    void Leave() override;
    void ApplyEffectsAndSound() override;
    void UpdateAction() override;

private:
    Vector3 _lastRotateTo;
};

class DisruptedState : public GameObjectState { // thrown along a given path
public:
    DisruptedState(MapObject& obj, const std::vector<AtCoordPair>& coords, const Vector3& attackerPosition,
                   bool canMove, const Vector3& rotateTo);
    bool CanMove() const { return _canMove; }
    bool CanBeInterrupted() const override { return _canBeInterrupted; }
    bool ClearExternalActions() const override { return true; }
    void CheckPathOnEnterIfNeeded() override { CheckPaths(); }
    void Leave() override;
    void ApplyEffectsAndSound() override {}
    void UpdateAction() override;

private:
    void PlanStep(Unit& unit);

    std::deque<AtCoordPair> _coords;
    Vector3 _attackerPosition;
    bool _canBeInterrupted = false, _canMove;
    Vector3 _rotateTo;
};

class FinalState : public GameObjectState { // only another forcing state can follow
public:
    using GameObjectState::GameObjectState;
    bool CanBeInterrupted() const override { return false; }
    bool CanForceInterrupt() const override { return true; }
    bool ClearExternalActions() const override { return true; }
};

class DeadState : public FinalState { // a shot that was on its way still lands
public:
    using FinalState::FinalState;
    std::string_view SoundPostfixOnEnter() const override { return "death"; }
    std::string GetSoundNameOnEnter() const override;
    void Enter(bool dontRaiseEvent) override;
    void Update() override;
    void ApplyEffectsAndSound() override {}
    void UpdateAction() override;
};

class SelfDestroyState : public FinalState {
public:
    using FinalState::FinalState;
    bool ClearExternalActions() const override { return false; }
    std::string_view SoundPostfixOnEnter() const override { return "self_destroy"; }
    void Enter(bool dontRaiseEvent) override;
    void Update() override {}
    void Message(const Msg&) override {}
    void UpdateAction() override {}
};

class ReadyToRetreatState : public FinalState {
public:
    ReadyToRetreatState(MapObject& obj, int64_t retreatTime) : FinalState(obj), _retreatTime(retreatTime) {}
    void UpdateAction() override;

private:
    int64_t _retreatTime;
    bool _actionPlanned = false;
};

class BulletState : public FinalState { // flies along given points
public:
    BulletState(Bullet& bullet, const std::vector<AtCoordPair>& coords, bool useRotateTo, const Vector3& rotateTo);
    void ApplyEffectsAndSound() override {}
    void UpdateAction() override;

private:
    std::deque<AtCoordPair> _coords;
    bool _useRotateTo;
    Vector3 _rotateTo;
    Bullet& _bullet;
};

class DeployWaitingState : public GameObjectState {
public:
    DeployWaitingState(MapObject& obj, int64_t deployTime, const Int2& deployPosition)
        : GameObjectState(obj)
        , _deployTime(deployTime)
        , _deployPosition(deployPosition) {}
    void UpdateAction() override;

private:
    int64_t _deployTime;
    Int2 _deployPosition;
    bool _deployScheduled = false;
};

class WaitingState : public UnplannedState { // not deployed yet
public:
    using UnplannedState::UnplannedState;
};

class DefenderHeroWaitingState : public UnplannedState {
public:
    using UnplannedState::UnplannedState;
};

class PerkCastingState : public GameObjectState {
public:
    explicit PerkCastingState(Unit& unit);
    void UpdateAction() override;

private:
    Unit& _unit;
};

class UnitCastingState : public GameObjectState {
public:
    UnitCastingState(Unit& unit, int32_t castingPeriod);
    void Leave() override;
    void UpdateAction() override;

private:
    Unit* _unit; // none once it was left
    int32_t _castingPeriod;
};

class WaitWithTicksState : public GameObjectState {
public:
    // Without a callback the object's own OnWaitWithTicksStateTick is called.
    WaitWithTicksState(MapObject& obj, int32_t milliSecondsTicksPeriod, AIAction::Method tickCallback = {},
                       bool useRotateTo = false);
    int32_t MilliSecondsTicksPeriod;
    void Leave() override;
    void UpdateAction() override;

private:
    AIAction::Method _tickCallback;
    bool _useRotateTo;
    Ref<AIAction> _action; // the same record for every tick
};

} // namespace orvanta
