/*
 * Tallies battle damage and works out the losses for the results. Each hit is added through
 * AddDamageStats to tables split by side and then by code, and ClearDamageStats empties all four
 * together. UpdateHeroesDamage rebuilds the hit points missing from the heroes who are out of the
 * battle, under the ids they are known by. GetLostUnitsInfo joins the deployed and lost counters
 * with the config into rows, heroes first, and asks CellOfZerg for a map cell where a row needs
 * one.
 */
#include "views/battle/BattleMapView.h"

#include "battle/heroes/VodedHeroplaceBattleMapObject.h"
#include "battle/results/SpentUnits.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/text/Strings.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"
#include "sync/records/DeployedUnits.h"
#include "ui/forms/UIHelper.h"

namespace orvanta {

// Only the replay checker adds up damage by code.

void BattleMapView::AddDamageDoneStats(int32_t attackerCode, int32_t damage, bool attacker, bool isUnit) {
    // A unit's hit enters both tables, so the units' figures are a part of the overall ones and
    // must not be added to them.
    AddDamageStats(DamageByCodes, attackerCode, damage, attacker);
    if (isUnit) AddDamageStats(UnitsDamageByCodes, attackerCode, damage, attacker);
}

void BattleMapView::AddDamageReceivedStats(int32_t code, int32_t damage, bool attacker, bool isUnit) {
    AddDamageStats(DamageReceivedByCodes, code, damage, attacker);
    if (isUnit) AddDamageStats(UnitsDamageReceivedByCodes, code, damage, attacker);
}

void BattleMapView::AddDamageStats(DamageTable& data, int32_t code, int32_t damage, bool attacker) {
    // The side is the outer key, so the same code on both sides keeps two sums: hits of 30 and 20
    // by an attacking code 7 add 50 to data[true][7].
    if (PlatformHelper::IsReplayChecker) data[attacker][code] += damage;
}

void BattleMapView::ClearDamageStats() {
    for (DamageTable* table :
         {&DamageByCodes, &DamageReceivedByCodes, &UnitsDamageByCodes, &UnitsDamageReceivedByCodes})
        table->Clear();
}

// Heroes

void BattleMapView::UpdateHeroesDamage() {
    // The attackers' list also holds heroes who retreated alive, so partial losses count there. A
    // defender counts only with less than 1 HP left.
    SaveHeroesDamage(_destroyedAndRetreatedAttackerHeroes, AttackerHeroesDamage, /*onlyFullHPLost=*/false);
    SaveHeroesDamage(_destroyedDefenderHeroes, DefenderHeroesDamage, /*onlyFullHPLost=*/true);
}

void BattleMapView::SaveHeroesDamage(const MapObjectList& heroes, Counts& heroesDamage, bool onlyFullHPLost) {
    // Each call starts afresh, so repeated updates don't pile up. With HPMax 1000 and HP 400 an
    // attacker gets 600 and a defender no entry; with HP 0 both get 1000.
    heroesDamage.Clear();
    for (const Ref<MapObject>& hero : heroes) {
        if (hero->ObjectId() == 0) continue; // A copy that a hero has called has no place where it could heal.
        const int32_t lost = hero->HPMax() - hero->HP();
        if (lost <= 0 || (onlyFullHPLost && hero->HP() >= 1)) continue;
        // Such a hero is entered under HeroId instead of the building's own object id. If the cast
        // fails, nothing is entered.
        if (hero->ClassId() != GlobalConstants::ObjectsClassIds::VodedHero)
            heroesDamage.Set(hero->ObjectId(), lost);
        else if (const auto place = As<VodedHeroplaceBattleMapObject>(hero)) // he defends as a building
            heroesDamage.Set(place->HeroId, lost);
    }
}

// The result screen

MapView::ListOf<DeployedUnits> BattleMapView::GetLostUnitsInfo() const {
    // The type needs its namespace here, because the member DeployedUnits hides it.
    ListOf<orvanta::DeployedUnits> heroes, others;
    // Matches by class, not by unit code. A hero who retreated with HP left is in the list but has
    // not fallen.
    const auto hasFallen = [&](int32_t hero) {
        return std::ranges::any_of(_destroyedAndRetreatedAttackerHeroes, [&](const Ref<MapObject>& gone) {
            return gone->ClassId() == hero && gone->HP() <= 0;
        });
    };
    for (const auto& [code, count] : DeployedUnits) {
        if (count == 0 || _libProcessor->IsHeroPerkByCode(IntKey(code))) continue;
        const Dictionary* config = _configQueryHelpers->GetConfigAllUnitsByCode(code);
        const int32_t classId = DictionaryUtils::GetIntOrDefault(config, "class_id", 0);
        const bool isHero = _libProcessor->IsHeroByCode(IntKey(code));
        const bool isZerg = std::ranges::count(DictionaryUtils::GetListOrEmpty(config, "classes"), "ruzoz") > 0;
        // UnitsLost is 1 for a zerg whatever its count, 1 or 0 for a hero, and otherwise the
        // larger of two counters, not their sum: 3 and 5 give 5.
        const orvanta::DeployedUnits::DeployedUnitArgs row{
            .UnitClass = classId,
            .UnitCode = code,
            .UnitsCount = count,
            .UnitLevel = DictionaryUtils::GetIntOrDefault(config, "level", 0),
            .UnitsLost = isZerg   ? 1
                         : isHero ? hasFallen(classId)
                                  : std::max(LostUnits.Get(code, 0), SpentUnits(code)),
            .IsHero = isHero,
            .IsZerg = isZerg,
            .CellId = isZerg ? CellOfZerg(classId) : 0};
        (isHero ? heroes : others).push_back(New<orvanta::DeployedUnits>(row));
    }
    heroes = UIHelper::GetSortedHeroes(std::move(heroes), [](const auto& hero) { return hero->UnitClass; });
    heroes.insert(heroes.end(), others.begin(), others.end());
    return heroes;
}

// Scans the cells and takes the first one that holds the class. A result of 0 means either no
// match or a key that is not a number.
int32_t BattleMapView::CellOfZerg(int32_t classId) const {
    for (const std::string& cell : _libModel->GetKeys(WorldSections::ZergCells)) {
        if (_libModel->Get(WorldSections::ZergCells, cell, "unit_class") == classId)
            return Strings::ParseInt(cell).value_or(0);
    }
    return 0;
}

} // namespace orvanta
