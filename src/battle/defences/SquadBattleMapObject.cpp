/*
 * Runs a building that sends out its defenders one at a time, or fires itself when it runs as a
 * cannon. SetDefenders claims and orders the units; on each attack GetDefender takes out the first
 * that suits the target, and Attack puts it into a waiting state at the deploy position. Changes
 * to the squad are announced by a signal. Range and attack speed also depend on which of the two
 * roles is active.
 */
#include "battle/defences/SquadBattleMapObject.h"

#include "app/signals/SquadSignals.h"
#include "battle/ai/BattleStates.h"
#include "battle/ai/BuildingStates.h"
#include "battle/units/UnitTargeted.h"
#include "config/ClassIds.h"
#include "config/GlobalConstants.h"
#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/ClassInfo.h"
#include "engine/base/ListSort.h"

namespace orvanta {

static const Registered<SquadBattleMapObject> registeredSquadBattleMapObject;
static const Registered<PirateCommandCenter> registeredPirateCommandCenter;

SquadBattleMapObject::SquadBattleMapObject() = default;
SquadBattleMapObject::~SquadBattleMapObject() = default;

bool SquadBattleMapObject::IsSquadCannon() const {
    // The property is looked up once and then remembered.
    if (!_isCannon) _isCannon = DictionaryUtils::GetBoolOrDefault(Properties(), "IsCannon", false);
    return *_isCannon;
}

void SquadBattleMapObject::SetDefenders(const Groups& defenders) {
    _defenders.clear();
    if (defenders.empty()) return;
    for (const auto& [code, group] : defenders) {
        for (const Ref<MapObject>& object : group) {
            auto* defender = As<UnitTargeted>(object.get());
            if (!defender) continue;
            // A unit with squad -1 belongs to nobody yet and is claimed here. Units of another
            // squad are passed over.
            if (defender->SquadId == -1) defender->SquadId = ObjectId();
            if (defender->SquadId == ObjectId()) _defenders.emplace_back(defender);
        }
    }
    // They are in order already, but this sort exchanges equals in a long list, and the server's does too.
    ListSort(_defenders, [](const Ref<UnitTargeted>& a, const Ref<UnitTargeted>& b) { return a->Code() - b->Code(); });
    // The indices follow the sorted order, so they can be given only after the sort.
    for (int32_t index = 0; const Ref<UnitTargeted>& defender : _defenders) defender->UnitIndex = index++;
    _hasDefendersOnStart = HasDefenders();
    InitializeAttackSpeed();
}

Ref<UnitTargeted> SquadBattleMapObject::GetDefender() {
    const Unit* enemy = AsUnit(Target());
    const auto fitting = std::ranges::find_if(_defenders, [&](const Ref<UnitTargeted>& defender) {
        // Without a target that is a unit, a healer is sought. Otherwise a flying enemy needs a
        // defender that can attack air targets, and for one on the ground the first in the list
        // will do.
        if (!enemy) return defender->ClassId() == GlobalConstants::UnitCLassIds::Healer;
        return !enemy->IsFlying() || defender->CanAttackAirTargets();
    });
    if (fitting == _defenders.end()) return nullptr;
    // The reference is taken before the erase, which invalidates the iterator and gives up the
    // list's own hold on the unit.
    Ref<UnitTargeted> defender = *fitting;
    _defenders.erase(fitting);
    StaticDependenciesHolder::Signals->Fire(OnSquadUnitsChangedSignal());
    return defender;
}

void SquadBattleMapObject::UpdateDeployPosition() {
    // The initialised flag is copied along, so a position computed too early is computed again on
    // the next attack.
    _deployPosition = {Position().x, Position().y + RowsToEdge(*this), Position().Inited};
}

void SquadBattleMapObject::Attack(int64_t time) {
    if (RunningAsCannon()) return AttackerBattleMapObject::Attack(time);
    DelayAttackBegin();
    if (!HasLiveTarget()) return ResetTargetAndCoord();
    if (!HasDefenders()) return SetState(New<FreezeState>(*this));
    const Ref<UnitTargeted> defender = GetDefender();
    // If no defender suits the target, it is struck off the list. This must come before the reset,
    // after which Target no longer names it.
    if (!defender) RemoveTarget(*Target());
    ResetTargetAndCoord();
    if (!defender) return;
    if (!_deployPosition.Inited) UpdateDeployPosition();
    defender->SetState(New<DeployWaitingState>(*defender, time, _deployPosition));
}

void SquadBattleMapObject::CheckDistanceAndSetTargetForHealer(MapObject& obj, int64_t time) {
    if (RunningAsCannon() || !CheckDistanceToPosition(obj.Position().ToVector2())) return;
    AddOnce(Targets, obj);
    // A tower busy in another state just remembers the object among its targets.
    if (ObjStateIs<SearchingForTargetState>()) SetTargetAndActivationState(obj, time);
}

int32_t SquadBattleMapObject::AttackSpeed() const {
    // A negative value means that the speed has not been read yet.
    if (_attackSpeed < 0) InitializeAttackSpeed();
    return _attackSpeed;
}

void SquadBattleMapObject::InitializeAttackSpeed() const {
    _attackSpeed = GetBuffedProperty(RunningAsCannon() ? "CannonAttackSpeed" : "AttackSpeed");
}

int32_t SquadBattleMapObject::GetAttackRangePow2() const {
    if (RunningAsCannon() || AttackRangeSquadUnits() == 0) return AttackerBattleMapObject::GetAttackRangePow2();
    // The squad's range is squared and raised by one: a range of 5 gives 26.
    return AttackRangeSquadUnits() * AttackRangeSquadUnits() + 1;
}

int32_t SquadBattleMapObject::GetMinAttackRangePow2() const {
    return RunningAsCannon() ? AttackerBattleMapObject::GetMinAttackRangePow2() : 0;
}

void SquadBattleMapObject::AfterInstantiate() {
    AttackerBattleMapObject::AfterInstantiate();
    ForceAnimation = false;
    ForcedAnimationName.clear();
    StaticDependenciesHolder::Signals->Fire(OnSquadUnitsChangedSignal());
}

void PirateCommandCenter::SetDefenders(const Groups& defenders) {
    // Without the squad class the defenders are ignored.
    if (HasClass(ObjectClasses::Squad)) SquadBattleMapObject::SetDefenders(defenders);
}

void PirateCommandCenter::UpdateDeployPosition() {
    // Defenders come out on the opposite side from those of a common squad building, towards
    // smaller y.
    _deployPosition = {Position().x, Position().y - RowsToEdge(*this), Position().Inited};
}

} // namespace orvanta
