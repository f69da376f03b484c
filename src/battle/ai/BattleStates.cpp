// The states in which an object comes, moves, waits and goes. Those of the attack stand in BattleStates.Attack.cpp.
#include "battle/ai/BattleStates.h"

#include "battle/projectiles/Bullet.h"
#include "battle/units/UnitTargeted.h"

namespace orvanta {
namespace {

// Both PlanStep methods call this before they ask for a destination, so the offset is up to date
// when positions are read with it.
void BeginStep(Unit& unit) {
    unit.UnitCheckMovementRotation();
    unit.UpdatePositionOffset(/*deploy=*/false);
}

// Must run while the step is only planned: Position() is then still the cell being left.
void TellGates(Unit& unit, const Int2& next) {
    unit.OnLeavingPosition(unit.Position());
    unit.OnMovingToPosition(next);
}

void ForgetNextPoint(MapObject& obj) {
    if (auto* targeted = As<UnitTargeted>(&obj)) targeted->ResetNextPoint();
}

// The list must not be empty, which both callers check first. The pair is copied because
// pop_front() destroys the element that front() refers to.
AtCoordPair TakeFirst(std::deque<AtCoordPair>& coords) {
    const AtCoordPair first = coords.front();
    coords.pop_front();
    return first;
}

} // namespace

// ---- Moving

void MovingState::Leave() {
    ForgetNextPoint(_obj);
    GameObjectState::Leave();
}

// A targeted unit walks until CanMoveBattle() fails, then winds up its attack. Others check for
// defenders first, and search for a target only when they can walk no further.
void MovingState::UpdateAction() {
    Unit* unit = AsUnit(&_obj);
    if (!unit) return;
    if (As<UnitTargeted>(unit)) {
        if (unit->CanMoveBattle()) return PlanStep(*unit);
        return EnterActivation();
    }
    if (unit->CheckDefendersAndAttackIfPossible()) return;
    if (unit->CanMoveBattle()) return PlanStep(*unit);

    unit->SearchForTarget();
    // Without a target nothing is planned, but the unit's time still advances by one step, say
    // from 10000 to 10500 with a period of 500. A target found with no activation time is attacked
    // without the wind-up.
    if (!unit->Target())
        unit->LastActionAt += unit->GetMovePeriod(/*visual=*/false);
    else if (unit->ActivationTime() == 0)
        unit->SetState(New<AttackState>(*unit));
    else
        EnterActivation();
}

void MovingState::PlanStep(Unit& unit) {
    BeginStep(unit);
    if (unit.IsDefender()) TellGates(unit, unit.NextPoint());
    // Counted from the last action, so late wake-ups do not add up: from 12000 with a period of
    // 400 the steps fall at 12400 and 12800, even if the first ran at 12430.
    const int64_t period = unit.GetMovePeriod(/*visual=*/false), at = unit.LastActionAt + period;
    Plan(at, unit.GetNextPositionWithOffset(), {&unit, &Unit::MoveToNextPoint}, period);
    unit.OnObjectStateActionPlanned(at);
}

DisruptedState::DisruptedState(MapObject& obj, const std::vector<AtCoordPair>& coords, const Vector3& attackerPosition,
                               bool canMove, const Vector3& rotateTo)
    : GameObjectState(obj)
    , _coords(coords.begin(), coords.end())
    , _attackerPosition(attackerPosition)
    , _canBeInterrupted(coords.empty()) // without a step nothing would ever free the unit
    , _canMove(canMove)
    , _rotateTo(rotateTo) {}

void DisruptedState::Leave() {
    ForgetNextPoint(_obj);
    GameObjectState::Leave();
}

void DisruptedState::UpdateAction() {
    Unit* unit = AsUnit(&_obj);
    if (!unit) return;
    if (!_coords.empty()) return PlanStep(*unit);
    // The flag makes CheckPaths() fetch a new path for a deployed unit in battle, unless it is a
    // UnitTargeted. This comes before the next state is chosen.
    unit->NeedNewPath = true;
    CheckPaths();
    unit->SetStateAfterDeployed();
}

void DisruptedState::PlanStep(Unit& unit) {
    const AtCoordPair step = TakeFirst(_coords);
    // True once the last point is taken, while that step is still pending: three points give
    // false, false, true.
    _canBeInterrupted = _coords.empty();
    BeginStep(unit);
    if (unit.IsDefender()) TellGates(unit, step.Coord);
    unit.ExternalNextPoint = step.Coord;

    const Vector3 destination = unit.GetNextPositionWithOffsetGeneral(step.Coord);
    const Vector3 way = destination - unit.GetPositionWithOffset();
    AIAction& action = Plan(step.At, destination, {&unit, &Unit::MoveToNextExternalPoint}, step.Period);
    // The squared length is compared: a way shorter than about 0.00001 gives no direction, so the
    // facing must be set, as for a unit that cannot move.
    action.UseRotateTo = !_canMove || Dot(way, way) < 9.9999994e-11f;
    if (action.UseRotateTo) {
        // One unit beyond the destination, directly away from the attacker: an attacker at (0, 0,
        // 0) and a destination at (3, 0, 4) give (3.6, 0, 4.8).
        action.RotateTo = _canMove ? destination + Normalized(destination - _attackerPosition) : _rotateTo;
    }
}

BulletState::BulletState(Bullet& bullet, const std::vector<AtCoordPair>& coords, bool useRotateTo,
                         const Vector3& rotateTo)
    : FinalState(bullet)
    , _coords(coords.begin(), coords.end())
    , _useRotateTo(useRotateTo)
    , _rotateTo(rotateTo)
    , _bullet(bullet) {}

void BulletState::UpdateAction() {
    // Each call uses up one point. After the last one, LastActionAt holds that point's time,
    // because Update() sets it before planning again.
    if (_coords.empty()) return _bullet.BulletNoMoves(_bullet.LastActionAt);
    const AtCoordPair step = TakeFirst(_coords);
    AIAction& action = Plan(step.At, step.Coord.ToVector3_XZ(), {&_bullet, &Bullet::BulletAttack}, step.Period);
    action.UseRotateTo = _useRotateTo;
    action.RotateTo = _rotateTo;
    _bullet.OnObjectStateActionPlanned(step.At);
    _bullet.BulletAttackActionPlanned(step.At);
}

// ---- Going

std::string DeadState::GetSoundNameOnEnter() const {
    const bool hasOwnSound = _obj.GetObjectType() == MapObjectType::Unit || _obj.IsWall();
    return hasOwnSound ? GameObjectState::GetSoundNameOnEnter() : Format("{0}.{1}", "buildings", "explosion");
}

void DeadState::Enter(bool dontRaiseEvent) {
    const Ref self(this);
    // Set before the base Enter(), whose SetAction() would otherwise enqueue the kept shot a
    // second time.
    _obj.IgnoreAIInStateMachine = true;
    GameObjectState::Enter(dontRaiseEvent);
    if (auto* fighter = As<BattleMapObject>(&_obj)) fighter->OnEnterDeadState();
}

void DeadState::Update() {
    const Ref self(this);
    GameObjectState::Update();
    // A shot still waiting for its time stays in NextAction and keeps the flag. Once nothing is
    // pending, the flag is cleared and UpdateAction() plans no more.
    if (!_obj.NextAction) _obj.SetFinishLastAction(false);
}

// The shot keeps its time, so the entry that was queued for it before the death still fires it.
void DeadState::UpdateAction() {
    if (!_obj.FinishLastAction() || !_obj.LastAction || !As<AttackerBattleMapObject>(&_obj)) return;
    // The exchange empties LastAction, so the shot is handed over once. The speed flag is then set
    // on a copy, not on the original record.
    _obj.NextAction = New<AIAction>(*std::exchange(_obj.LastAction, nullptr));
    _obj.NextAction->KeepLastAnimationSpeed = true;
}

void SelfDestroyState::Enter(bool dontRaiseEvent) {
    const Ref self(this);
    GameObjectState::Enter(dontRaiseEvent);
    if (auto* fighter = As<BattleMapObject>(&_obj)) fighter->OnEnterSelfDestroyState();
}

void ReadyToRetreatState::UpdateAction() {
    Unit* unit = AsUnit(&_obj);
    // Plans once: SetAction() runs again after an action, and must not add a second retreat.
    if (!unit || std::exchange(_actionPlanned, true)) return;
    unit->SetRetreatTime(_retreatTime);
    const SceneObject* view = unit->GameObject();
    const Vector3 place = view ? view->GetTransform().Position() : unit->Position().ToVector3_XZ();
    AIAction& action = Plan(_retreatTime, place, {unit, &Unit::Retreat}, 0);
    action.KeepLastAnimationSpeed = action.CheckAnimations = action.UseRotateTo = true;
    action.RotateTo = place;
}

// ---- Waiting

void DeployWaitingState::UpdateAction() {
    Unit* unit = AsUnit(&_obj);
    if (!unit || unit->IsDeployed() || std::exchange(_deployScheduled, true)) return;
    // The unit takes its cell as soon as the state plans; only DeployWithCheck waits for
    // _deployTime.
    unit->SetPosition(_deployPosition);
    unit->SetDeployIndex(_deployPosition);
    Plan(_deployTime, unit->GetDestinationWithPointHeight(_deployPosition, _deployPosition.ToVector3_XZ()),
         {unit, &Unit::DeployWithCheck}, 0);
}

PerkCastingState::PerkCastingState(Unit& unit) : GameObjectState(unit), _unit(unit) {}

void PerkCastingState::UpdateAction() {
    // A negative duration counts as 0, so the cast never ends before LastActionAt.
    const int32_t period = std::max(_unit.PerkCastDurationMs(), 0);
    Plan(_unit.LastActionAt + period, _unit.GetPositionWithOffset(), {&_unit, &Unit::SetStateAfterCasting}, period);
}

UnitCastingState::UnitCastingState(Unit& unit, int32_t castingPeriod)
    : GameObjectState(unit)
    , _unit(&unit)
    , _castingPeriod(castingPeriod) {}

void UnitCastingState::Leave() {
    GameObjectState::Leave();
    _unit = nullptr;
}

void UnitCastingState::UpdateAction() {
    if (!_unit) return;
    Plan(_unit->LastActionAt + _castingPeriod, _unit->GetPositionWithOffset(), {_unit, &Unit::SetStateAfterCasting},
         _castingPeriod);
}

WaitWithTicksState::WaitWithTicksState(MapObject& obj, int32_t milliSecondsTicksPeriod, AIAction::Method tickCallback,
                                       bool useRotateTo)
    : GameObjectState(obj)
    , MilliSecondsTicksPeriod(milliSecondsTicksPeriod)
    , _tickCallback(tickCallback ? std::move(tickCallback)
                                 : AIAction::Method(&obj, &MapObject::OnWaitWithTicksStateTick))
    , _useRotateTo(useRotateTo)
    , _action(New<AIAction>(0, Vector3(), nullptr, 0)) {}

void WaitWithTicksState::Leave() {
    // The base Leave() is not called, so LastActionAt stays at the last tick that ran: with ticks
    // at 5000 and 6000, a state left at 5300 hands on 5000.
    _obj.NextAction = nullptr;
    // A closure may hold the object.
    _tickCallback = _action->Action = nullptr;
}

void WaitWithTicksState::UpdateAction() {
    if (_obj.IsDestroyed()) return;
    Unit* unit = _useRotateTo ? AsUnit(&_obj) : nullptr;
    // The one record is refilled for each tick. Update() has copied its time before the callback
    // runs, so overwriting it here is harmless to that call.
    _action->SetParams(_obj.LastActionAt + MilliSecondsTicksPeriod, _obj.Position().ToVector3_XZ(), _tickCallback,
                       MilliSecondsTicksPeriod, /*keepLastAnimationSpeed=*/false, /*checkAnimations=*/false,
                       _useRotateTo, unit ? unit->GetRotateTo() : Vector3());
    _obj.NextAction = _action;
}

} // namespace orvanta
