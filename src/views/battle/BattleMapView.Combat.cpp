/*
 * Passes on what happens to units and buildings, and keeps the lists and counters of the fight in
 * step with it. A unit that moves, attacks or comes out of hiding goes through
 * CheckTargetForTurrets, which tells healers, bombs, turrets, squads and heroes in a fixed order.
 * A unit that hides, leaves or dies is taken out of the target lists again. Damage to buildings is
 * turned into damage records and loot, and their destruction can wake the hidden defences.
 * Handlers carry the time of the event with them instead of reading the clock.
 */
#include "views/battle/BattleMapView.h"

#include "battle/ai/BattleStates.h"
#include "battle/combat/Hit.h"
#include "battle/defences/BombBattleMapObject.h"
#include "battle/defences/CCWithCannonBattleMapObject.h"
#include "battle/defences/Devastator.h"
#include "battle/defences/SentryCannon.h"
#include "battle/defences/SquadBattleMapObject.h"
#include "battle/heroes/HeroDefender.h"
#include "battle/heroes/HeroplaceBattleMapObject.h"
#include "battle/paths/UnitPath.h"
#include "battle/perks/FocusPerk.h"
#include "battle/results/IntermediateBattleResults.h"
#include "battle/units/Healer.h"
#include "battle/units/kinds/Medic.h"
#include "core/services/StaticDependenciesHolder.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "ui/forms/UIScreenshoter.h"
#include "views/map/MapLists.h"
#include "visuals/audio/BattleMusicController.h"

namespace orvanta {

namespace {

// Compared with TotalDamage, so exactly half is not enough.
constexpr int32_t PercentThatWakesDefences = 51;
constexpr int64_t RetreatEffectTime = 2000;

bool IsPerk(const MapObject& obj) {
    return obj.GetObjectType() == MapObjectType::Perk;
}

bool HealsDefenders(MapObject& unit) {
    return As<HealerDefender>(&unit) || As<MedicDefender>(&unit);
}

bool HoldsResources(MapObject& building) {
    return IsOneOf(building.GetObjectType(), MapObjectType::Resource, MapObjectType::CommandCenter) ||
           As<CCWithCannonBattleMapObject>(&building);
}

// A defender that is asked may act at once, and so change the list that it stands in. Such loops count by hand.
template <class T> void ForEachIn(const std::vector<Ref<T>>& list, auto visit) {
    // The extra reference keeps the object alive during the visit even if it is erased from the
    // list. The size is read anew on each turn, so the loop neither runs past a list that shrank
    // nor misses what was appended.
    for (size_t i = 0; i < list.size(); ++i) visit(*Ref<T>(list[i]));
}

template <class Kind> void ForEachOfKind(const MapObjectList& list, auto visit) {
    ForEachIn(list, [&](MapObject& obj) {
        if (auto* one = As<Kind>(&obj)) visit(*one);
    });
}

// Deals damage equal to the remaining HP instead of removing units, so a death goes through the
// usual damage path. Returns false if nobody was alive.
bool Kill(const MapObjectList& units) {
    bool anyWasAlive = false;
    ForEachOfKind<BattleMapObject>(units, [&](BattleMapObject& unit) {
        if (unit.IsDestroyed()) return;
        anyWasAlive = true;
        unit.ReceiveDamage(
            {.Damage = unit.HP(), .Time = 1, .AttackerCode = 1, .Attacker = true, .DamageCenterPos = {1, 1, 1}});
    });
    return anyWasAlive;
}

} // namespace

// Who gets to know of a unit, and in which order. Each of them judges by itself whether it is in reach.

MapView::ListOf<AttackerBattleMapObject>& BattleMapView::TurretsAgainst(const MapObject& unit) {
    // The unit decides which list is asked, and the same choice must hold when it is taken out
    // again, or a turret would keep it as a target.
    return unit.IsFlying() ? _airTurrets : _groundTurrets;
}

void BattleMapView::CheckTargetForTurrets(MapObject* obj, int64_t time) {
    Unit* unit = AsUnit(obj);
    if (!unit) return;
    // A defender is no target for the defences. Only the healers on its own side care where it is.
    if (unit->IsDefender()) return SetHealersTarget(_defenderHealers, *unit, time);
    // Healers and bombs come before the CanBeTarget test, so a unit that turrets can't aim at is
    // still healed and still sets off bombs.
    SetHealersTarget(_healers, *unit, time);
    CheckTargetForBombs(*unit, time);
    if (!unit->CanBeTarget()) return;
    ForEachIn(TurretsAgainst(*unit),
              [&](AttackerBattleMapObject& turret) { turret.CheckDistanceAndSetTargetForTurret(*unit, time); });
    CheckTargetForSquad(*unit, time);
    CheckTargetForSquadDefenders(*unit, time);
    CheckTargetForDefenderHeroes(*unit, time);
}

void BattleMapView::SetHealersTarget(const ListOf<UnitTargeted>& healers, MapObject& target, int64_t time) {
    ForEachIn(healers, [&](UnitTargeted& healer) {
        // Healers still waiting for their deploy must not pick a target yet.
        if (healer.IsDeployed()) healer.SetTarget(target, time);
    });
}

void BattleMapView::CheckTargetForBombs(Unit& unit, int64_t time) {
    const Vector2 point = unit.Position().ToVector2();
    ForEachIn(_bombs, [&](BombBattleMapObject& bomb) {
        if (bomb.TryTrigger(unit, point, time)) BombTriggered(bomb);
    });
}

// The reverse of CheckTargetForBombs: one bomb looks at the attackers, for when the bomb and not a
// unit has changed. A bomb in another state has nothing left to look for.
void BattleMapView::CheckBombForTarget(BombBattleMapObject& bomb, int64_t time) {
    if (!bomb.ObjStateIs<SearchingForTargetState>()) return;
    ForEachIn(_allAttackerUnits, [&](Unit& unit) {
        if (bomb.TryTrigger(unit, unit.Position().ToVector2(), time)) BombTriggered(bomb);
    });
}

void BattleMapView::CheckTargetForSquad(Unit& unit, int64_t time) {
    ForEachOfKind<SquadBattleMapObject>(
        _squads, [&](SquadBattleMapObject& squad) { squad.CheckDistanceAndSetTargetForTurret(unit, time); });
}

void BattleMapView::CheckTargetForSquadDefenders(Unit& unit, int64_t time) {
    for (const auto& [code, defenders] : DefendersSquadUnits) {
        ForEachOfKind<UnitTargeted>(defenders, [&](UnitTargeted& defender) {
            // Healers among the defenders are left out, since an attacker is nothing for them to
            // heal. They get their targets through _defenderHealers.
            if (defender.IsDeployed() && !HealsDefenders(defender)) defender.SetTarget(unit, time);
        });
    }
}

void BattleMapView::CheckTargetForDefenderHeroes(Unit& unit, int64_t time) {
    ForEachOfKind<HeroDefender>(DefenderHeroes, [&](HeroDefender& hero) {
        if (hero.IsDeployed()) hero.SetTarget(unit, time);
    });
}

// Bombs are left out because hiding uses this too, and a unit that hides doesn't escape a bomb
// that already has it as a target. Turrets are asked through RemoveTarget, while for the others
// the entry is simply erased.
void BattleMapView::RemoveFromAllTargetsExceptBombs(MapObject& target) {
    const auto forget = [&](AttackerBattleMapObject& defender) { std::erase(defender.Targets, &target); };
    ForEachIn(TurretsAgainst(target), [&](AttackerBattleMapObject& turret) { turret.RemoveTarget(target); });
    ForEachOfKind<UnitTargeted>(DefenderHeroes, forget);
    for (const auto& [code, defenders] : DefendersSquadUnitsGeneral) ForEachOfKind<UnitTargeted>(defenders, forget);
    ForEachOfKind<SquadBattleMapObject>(_squads, forget);
}

// Called when a unit has retreated or died, as the raw pointer in Targets must not outlive it.
void BattleMapView::RemoveFromBombsTargets(MapObject& target) {
    for (const Ref<BombBattleMapObject>& bomb : _bombs) std::erase(bomb->Targets, &target);
}

// What units do

void BattleMapView::UnitMovedHandler(MapObject& unit) {
    if (IsPerk(unit)) return;
    // The time of the unit's own action is passed on, not the current time, so the defences answer
    // to the moment when it moved.
    CheckTargetForTurrets(&unit, unit.LastActionAt);
    StaticDependenciesHolder::BattleMusicController->UnitMoved();
}

void BattleMapView::UnitAttackHandler(MapObject& unit) {
    // Defenders are left out here, because their attack gives the attacker's defences nothing new
    // to aim at.
    if (!IsPerk(unit) && AsUnit(&unit) && !AsUnit(&unit)->IsDefender()) CheckTargetForTurrets(&unit, unit.LastActionAt);
}

void BattleMapView::UnitUnhideHandler(MapObject& unit, int64_t time) {
    if (!IsPerk(unit)) CheckTargetForTurrets(&unit, time);
}

void BattleMapView::UnitHideHandler(MapObject& unit, int64_t /*time*/) {
    if (!IsPerk(unit)) RemoveFromAllTargetsExceptBombs(unit);
}

void BattleMapView::UnitAttackedHandler(MapObject& obj, int32_t /*value*/, int64_t time) {
    Unit* unit = AsUnit(&obj);
    // A unit without a next action is ignored, for the healers as well as for the list of heroes.
    if (!unit || !unit->NextAction) return;
    AddToAttackedHeroes(*unit);
    // Each side's healers are told of their own wounded only.
    SetHealersTarget(unit->IsDefender() ? _defenderHealers : _healers, obj, time);
}

void BattleMapView::DefenderAttackedHandler(MapObject& unit, int32_t /*value*/, int64_t time) {
    if (!unit.IsDestroyed()) SetHealersTarget(_defenderHealers, unit, time);
}

void BattleMapView::AddToAttackedHeroes(Unit& unit) {
    // A hero that was merely hit goes into this list as well. It may come here again when it dies,
    // and AddOnce keeps it from standing there twice.
    if (unit.AttackerHero) AddOnce(_destroyedAndRetreatedAttackerHeroes, unit);
}

// How they leave

void BattleMapView::UnitRetreatedHandler(MapObject& obj) {
    // The base handler may drop the last reference, and obj is still needed after it.
    const Ref keep(&obj);
    if (obj.GetObjectType() == MapObjectType::Unit && UIScreenshoter::ScreenshotCounter == 0)
        obj.PlayRetreatEffect(RetreatEffectTime);
    RemoveFrom(obj, _healers);
    --_aliveUnits;
    const Unit* unit = AsUnit(&obj);
    // Perks and units with DeployIgnore are not part of this count, so their leaving must not
    // lower it.
    if (!IsPerk(obj) && !(unit && unit->DeployIgnore)) SetCurrentDeployedUnits(_currentDeployedUnits - 1);
    MapView::UnitRetreatedHandler(obj);
    ForEachIn(TurretsAgainst(obj), [&](AttackerBattleMapObject& turret) { turret.RemoveTarget(obj); });
    RemoveFromBombsTargets(obj);
}

void BattleMapView::UnitDestroyedHandler(MapObject& obj, int64_t time) {
    // Held as a reference, because the base handler below may let go of the unit while the rest
    // still works with it.
    const Ref<Unit> unit = AsUnit(&obj);
    if (!unit) return;
    StaticDependenciesHolder::BattleMusicController->UnitDestroyed(unit->Code());
    Unit::CheckSeeresSphereDestroyed(*unit);
    MapView::UnitDestroyedHandler(obj, time);
    unit->ControlPerkUsed.Remove(this, &BattleMapView::ControlPerkUsedHandler);
    // What follows is for defenders. Attackers have their own bookkeeping in AttackerDestroyed.
    if (!unit->IsDefender()) return AttackerDestroyed(*unit, time);
    if (HealsDefenders(*unit)) RemoveFrom(obj, _defenderHealers);
    if (unit->DefenderSquadUnit) ++DefendersLost[unit->Code()];
}

void BattleMapView::AttackerDestroyed(Unit& unit, int64_t time) {
    AddToAttackedHeroes(unit);
    // These were not added to _aliveUnits when they joined. Taking them off would make the count
    // too low, and CheckUnits, which compares it with the size of a group, could take a mixed army
    // for healers only.
    const bool wasNeverCounted =
        unit.IsHeroPerk() || As<FocusPerk>(&unit) || (IsPerk(unit) && _libModel->CampaignDefence);
    if (!wasNeverCounted) --_aliveUnits;
    if (!IsPerk(unit) && !unit.DeployIgnore) SetCurrentDeployedUnits(_currentDeployedUnits - 1);
    if (!IsPerk(unit) && unit.ShouldAddToLostUnits()) AddToLostUnits(unit);
    // Leaving _unitsForRetreat matters during a retreat, as the list then holds just those who got
    // away for StatsAfterDoRetreat.
    RemoveFrom(unit, _unitsForRetreat, _healers);
    RemoveFromAllTargetsExceptBombs(unit);
    RemoveFromBombsTargets(unit);
    if (unit.AttackerHero && !unit.SummonedByHero) HeroDestroyed(unit);
    // Comes last, when the unit is gone from the target lists, so a turret that looks for its next
    // target can't find the fallen one there.
    CheckTurretsOnUnitDestroyed(unit, time);
}

void BattleMapView::CheckTurretsOnUnitDestroyed(Unit& destroyedUnit, int64_t time) {
    ForEachIn(TurretsAgainst(destroyedUnit),
              [&](AttackerBattleMapObject& turret) { turret.CheckTurretOnUnitDestroyed(destroyedUnit, time); });
}

void BattleMapView::AddToLostUnits(MapObject& obj) {
    ++LostUnits[obj.Code()];
    LostUnitChanged(obj.Code());
}

// Undoes the subscription made in ProcessCreateUnit for units that are cleared away without being
// destroyed.
void BattleMapView::ClearUnit(MapObject& unit) {
    MapView::ClearUnit(unit);
    unit.ControlPerkUsed.Remove(this, &BattleMapView::ControlPerkUsedHandler);
}

bool BattleMapView::KillAllUnits() {
    return Kill(ObjectsOf(UnitsGeneral));
}

bool BattleMapView::KillAllDefenderUnits() {
    return Kill(ObjectsOf(DefendersSquadUnitsGeneral));
}

// Buildings

void BattleMapView::OnBuildingAttackedHandler(MapObject& building, int32_t /*dmg*/, int64_t time) {
    SetHealersTarget(_defenderHealers, building, time);
    ForEachOfKind<SquadBattleMapObject>(
        _squads, [&](SquadBattleMapObject& squad) { squad.CheckDistanceAndSetTargetForHealer(building, time); });
    // A building at full HP has lost nothing, so there is neither damage nor loot to record.
    if (!HoldsResources(building) || building.HP() >= building.HPMax()) return;
    if (!_libModel->TutorialCompleted() || _libModel->CampaignDefence) return;
    // The total damage is set, not added up: a building with 1000 HP stands at 360 when 640 are
    // left and at 500 when 500 are left. Reporting the same state twice changes nothing.
    DamageReceived.Set(std::to_string(building.ObjectId()), building.HPMax() - building.HP());
    CountLootOf(building, /*show=*/true);
    BattleInfoDirty = true;
}

void BattleMapView::CountLootOf(MapObject& building, bool show) {
    if (!IntermediateBattleResults) return;
    const IntermediateBattleResultsBase::Loot stores{_userInfo->mineralsLimit, _userInfo->uraniumLimit,
                                                     _userInfo->goldOreLimit};
    // The loot of this hit is the difference between two totals. If KeptIn gives 400 before the
    // update and 650 after it, 250 is shown on the building.
    const auto before = IntermediateBattleResults->KeptIn(stores);
    IntermediateBattleResults->UpdateResourcesForBuildingForDamage(building.ObjectId(), building.HP());
    auto taken = IntermediateBattleResults->KeptIn(stores);
    std::ranges::transform(taken, before, taken.begin(), std::minus());
    if (show) building.UpdateResLost(taken);
}

void BattleMapView::MapObjectDestroyedHandler(MapObject& obj, int64_t time) {
    const Ref keep(&obj);
    StaticDependenciesHolder::BattleMusicController->BuildingDestroyed();
    // Done before the base handler, so that whatever reacts to the destruction no longer finds the
    // object among the working defences.
    ForgetDefenceObject(obj);
    MapView::MapObjectDestroyedHandler(obj, time);
    // A hero standing exactly on its destroyed place has its model brought to its position once.
    if (As<HeroplaceBattleMapObject>(&obj)) {
        const auto standsThere = [&](const MapObject& hero) { return hero.Position() == obj.Position(); };
        if (Unit* hero = AsUnit(FirstOf(DefenderHeroes, standsThere))) hero->SyncModelPositionWithPositionOnce();
    }
    obj.Attacked.Remove(this, &BattleMapView::OnBuildingAttackedHandler);
    // Walls and bombs are recorded too, but the return below keeps them out of the loot, the
    // percentage and the count of buildings.
    RecordFullDamage(obj);
    if (IsOneOf(obj.GetObjectType(), MapObjectType::Wall, MapObjectType::Bomb) || IsStaged()) return;

    CountLootOf(obj, /*show=*/!_libModel->CampaignDefence && HoldsResources(obj));
    BattleInfoDirty = true;
    if (!_crystalChecked) {
        _lastBuildingDestroyedPos = obj.GetFixedPosition();
        _lastBuildingDestroyedHeight = obj.Height();
    }
    // The damage and the loot must be recorded before this, and TotalDamage is read after it, so
    // the threshold test below works with updated results.
    UpdateBattleResults(/*forceUpdate=*/false);
    ++_destroyedBuildingsCount;
    if (TotalDamage >= PercentThatWakesDefences) WakeHiddenDefences(time);
}

void BattleMapView::ForgetDefenceObject(MapObject& obj) {
    // Bombs stand in a list of their own and in none of the turret lists.
    if (As<BombBattleMapObject>(&obj)) return RemoveFrom(obj, _bombs);
    auto* turret = As<AttackerBattleMapObject>(&obj);
    if (!turret) return;
    turret->ObjectTriggered.Remove(this, &BattleMapView::OnBuildingTriggered);
    // A turret may stand in several of these lists at once, so it is taken out of each.
    RemoveFrom(obj, _airTurrets, _groundTurrets, _sentryCannons, _devastators);
    if (const auto* ofClass = _buildingsByClass.Find(obj.ClassId())) RemoveFrom(obj, **ofClass);
}

void BattleMapView::RecordFullDamage(const MapObject& obj) {
    // Modules are reported under their own id in a separate table. Setting HPMax replaces the
    // partial damage recorded earlier.
    if (const int32_t* module = ModulesMapObjects.Find(obj.ObjectId()))
        ModuleDamageReceived.Set(*module, obj.HPMax());
    else
        DamageReceived.Set(std::to_string(obj.ObjectId()), obj.HPMax());
}

void BattleMapView::BombTriggered(BombBattleMapObject& bomb) {
    // A bomb that goes off is used up and counts as fully damaged, though nobody attacked it.
    RecordFullDamage(bomb);
}

// Runs again with each further building destroyed above the threshold, so whatever is already
// awake has to be skipped.
void BattleMapView::WakeHiddenDefences(int64_t time) {
    ForEachIn(_sentryCannons, [&](SentryCannon& cannon) {
        if (!cannon.Triggered()) cannon.SetTriggered(time);
    });
    const auto center = As<CCWithCannonBattleMapObject>(CommandCenter);
    if (center && !center->IsDestroyed() && !center->Activated()) center->ActivateTower(time);
}

// A hidden cannon has come out. From now on units can find it, and must walk around it.
void BattleMapView::OnBuildingTriggered(MapObject& obj) {
    AddToMapOjectsByType(obj, obj.GetObjectType());
    // The object is listed twice, under its own type and under -1, so that lookups by either key
    // find it.
    AddToMapOjectsByType(obj, MapObjectType{-1});
    RebuildMapObjectAdded(obj);
    for (const auto& [code, path] : UnitPath::Paths()) path->AddMapObject(obj);
}

} // namespace orvanta
