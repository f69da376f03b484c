/*
 * Wakes map objects through one shared queue. EnqueueAction files a planned action, and Run takes
 * out what is due, calls Update on its object and lets whatever that plans join the same queue.
 * Run can stop halfway when the frame budget refuses, leaving the rest queued for the next call.
 * Apart from the queue, the SetTargets methods hand attackers the addresses of the map's tables,
 * which must therefore outlive both this object and the attackers.
 */
#include "battle/ai/AI.h"

#include "app/root/AppViews.h"
#include "battle/ai/BaseSceneStates.h"
#include "battle/ai/BuildingStates.h"
#include "battle/combat/AttackerBattleMapObject.h"
#include "core/services/StaticDependenciesHolder.h"
#include "render/pools/FrameBudgetManager.h"
#include "views/battle/BattleMapView.h"

namespace orvanta {
namespace {

// It outlives the program: a game that quits leaves its map as it is.
Ref<AI>& Current() {
    static auto* current = new Ref<AI>;
    return *current;
}

// Without views or a battle map the answer is false, so actions barred from battle still run
// there.
bool BattleBegan() {
    const AppViews* views = StaticDependenciesHolder::AppViews.Get();
    return views && views->BattleMapView() && views->BattleMapView()->BattleBegan();
}

} // namespace

// Gives -1, 0 or 1. The number decides only between equal time and sort id, where the entry queued
// first wins.
int32_t AI::EntryComparer::operator()(const Entry& a, const Entry& b) const {
    const int32_t order = ObjectActionTimePairComparer::Compare(a.action, b.action);
    return order != 0 ? order : a.number < b.number ? -1 : a.number > b.number;
}

AI::AI(SortedUnits& units, ObjectsById& buildings, SortedUnits& squadUnits, SortedUnits& defenders,
       MapObjectList& attackerHeroes, MapObjectList& defenderHeroes)
    : _units(units)
    , _squadUnits(squadUnits)
    , _defenders(defenders)
    , _buildings(buildings)
    , _attackerHeroes(attackerHeroes)
    , _defenderHeroes(defenderHeroes)
    , _actionsQueue(std::make_unique<PriorityQueueB<Entry, EntryComparer>>()) {}

AI::~AI() = default;

AI* AI::Instance() {
    return Current().get();
}

Ref<AI> AI::GetInstance(SortedUnits& units, ObjectsById& buildings, SortedUnits& squadUnits, SortedUnits& defenders,
                        MapObjectList& attackerHeroes, MapObjectList& defenderHeroes) {
    if (!Current()) Current() = New<AI>(units, buildings, squadUnits, defenders, attackerHeroes, defenderHeroes);
    return Current();
}

void AI::Reset() {
    // The view of the former queue may still hold it.
    if (const Ref<AI> former = std::exchange(Current(), nullptr)) former->ClearQueue();
}

// The action must name an object, which is dereferenced here. The entry's own reference keeps it
// alive until it is popped.
void AI::EnqueueAction(const ObjectActionTimePair& action) {
    _actionsQueue->Push({action, action.Obj, ++_enqueued});
    action.Obj->ActionPlanned = true;
}

// The limit is inclusive, and the count is tested first because an empty queue has no entry 0.
bool AI::IsDue(int64_t limit) {
    return _actionsQueue->Count() > 0 && (*_actionsQueue)[0].action.At <= limit;
}

bool AI::Run(int64_t limitTime) {
    if (_actionsQueue->Count() == 0) return true;
    // An Update may call Reset and drop the shared reference while this loop still runs.
    const Ref self(this);
    // The limit is fixed once. An object that plans every 100 from 1000 can be woken at 1000, 1100
    // and 1200 in one call with a limit of 1250.
    for (const int64_t limit = std::min(limitTime, GameObjectState::Now()); IsDue(limit);) {
        const BudgetType budget = (*_actionsQueue)[0].keep->BugdetCode();
        // Asked before Pop, so a refused entry stays at the head.
        if (!FrameBudgetManager::AskForBudget(budget, {}, /*maxSkip=*/3)) return false;
        const auto [action, obj, number] = _actionsQueue->Pop();
        if (action.DoNotCallInBattle && BattleBegan()) continue;
        // Cleared before Update, which may plan again and set it anew.
        obj->ActionPlanned = false;
        obj->Update(action.At, /*checkAt=*/true);
        FrameBudgetManager::BudgetUsed(budget, {});
        LastPerformedActionTime = action.At;
    }
    return true;
}

void AI::AddTimeToAllActions(int64_t add) {
    std::vector<Entry>& entries = _actionsQueue->GetInnerList();
    for (auto& [action, obj, number] : entries) {
        // The time in the queue and the one in the object's own plan move together.
        if (!obj->NextAction || !obj->ObjStateIs<BuilderSceneStoppedState, TurretIdleState>()) continue;
        obj->NextAction->At = action.At += add;
    }
    // Only some entries moved: with 15 added, an idle one at 10 goes to 25 and must now follow a
    // walking one at 20.
    std::ranges::stable_sort(entries, [](const Entry& a, const Entry& b) { return EntryComparer()(a, b) < 0; });
}

void AI::ClearQueue() {
    _actionsQueue->Clear();
}

void AI::SetTargets() {
    for (const auto& [id, building] : _buildings) {
        if (auto* attacker = As<AttackerBattleMapObject>(building.get())) {
            attacker->UnitsTargets = &_units;
            attacker->SquadUnitsTargets = &_squadUnits;
            attacker->AttackerHeroes = &_attackerHeroes;
            attacker->DefenderHeroes = &_defenderHeroes;
        }
        // Every building gets the defenders, whether it attacks or not.
        building->SetDefenders(_defenders);
    }
    for (const SortedUnits* units : {&_units, &_squadUnits, &_defenders}) SetTargetsForUnits(*units);
    SetTargetsForUnitsList(_attackerHeroes);
    SetTargetsForUnitsList(_defenderHeroes);
}

void AI::SetTargetForOneUnit(MapObject* unit) {
    auto* attacker = As<AttackerBattleMapObject>(unit);
    if (!attacker) return;
    attacker->UnitsTargets = &_units;
    attacker->SquadUnitsTargets = &_squadUnits;
    attacker->DefendersUnitsTargets = &_defenders;
    attacker->BuildingsTargets = &_buildings;
    attacker->AttackerHeroes = &_attackerHeroes;
    attacker->DefenderHeroes = &_defenderHeroes;
}

void AI::SetTargetsForUnits(const SortedUnits& units) {
    for (const auto& [code, list] : units) SetTargetsForUnitsList(list);
}

void AI::SetTargetsForUnitsList(const MapObjectList& units) {
    for (const Ref<MapObject>& unit : units) SetTargetForOneUnit(unit.get());
}

} // namespace orvanta
