/*
 * Turns the damage and costs of a replayed battle into two independent reports. CollectObjectsStat
 * gathers one record for each pair of code and side in _objects, adds the values common to the
 * whole battle and returns the records as dictionaries. ProcessAllUnitsCommonStats sums damage by
 * unit code in a local map and sends it straight to analytics. Both read the tallies left by the
 * battle, so they belong after its end.
 */
#include "views/replay/ReplayCheckStatistics.h"

#include "battle/defences/TowerWithLimitedShots.h"
#include "battle/results/IntermediateBattleResults.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "engine/base/text/Strings.h"
#include "model/world/LibModel.h"
#include "platform/AnalyticsEvents.h"
#include "scripting/lua/MapObjectCachedValueSource.h"
#include "scripting/lua/MapObjectValueRequest.h"
#include "scripting/lua/MapObjectValueSource.h"
#include "views/battle/BattleMapView.h"

namespace orvanta {

// The view is passed as a pointer but dereferenced at once, so it must not be null.
ReplayCheckStatistics::ReplayCheckStatistics(const BattleMapView* view, LibModel& libModel,
                                             ConfigQueryHelpers& configQueryHelpers, AnalyticsEvents& analyticsEvents,
                                             MapObjectValueSource& valueSource)
    : _view(*view)
    , _libModel(libModel)
    , _configQueryHelpers(configQueryHelpers)
    , _analyticsEvents(analyticsEvents)
    , _valueSource(valueSource) {}

// Clearing first keeps a second call from adding the costs twice. Towers and damaged objects go
// before the damage by codes, because they name a production resource and only the first caller
// for a record can set it.
std::vector<Ref<Dictionary>> ReplayCheckStatistics::CollectObjectsStat() {
    _objects.clear();
    AddShotsOfTowers();
    for (const auto& [id, damage] : _view.DamageReceived) AddDamagedObject(id, damage);
    AddDamageByCodes();
    std::vector<Ref<Dictionary>> records;
    for (auto& [key, stat] : _objects) {
        AddCommonValues(stat);
        records.emplace_back(WriteField(stat).AsDictionary());
    }
    return records;
}

// Code and side together form the key, so the same code used by attacker and defender gets two
// records. For a key that exists already, try_emplace leaves the record as it is and the resource
// given here is ignored. An unknown resource name becomes none.
ReplayCheckStatistics::ReplayObjStat& ReplayCheckStatistics::StatOf(int32_t code, bool attacker,
                                                                    std::string_view resource) {
    const ReplayObjStat first{.code = code,
                              .attacker = attacker,
                              .production_resource = EnumNamed<ResourceType>(resource).value_or(ResourceType::none)};
    return _objects.try_emplace(Format("{0}.{1}", code, attacker), first).first->second;
}

void ReplayCheckStatistics::AddShotsOfTowers() {
    for (const Ref<TowerWithLimitedShots>& tower : _view.TowersWithLimitedShots) {
        if (tower->AttacksCounter == 0) continue;
        // Towers of one code share a record, so costs add up: 3 attacks and 2 attacks at a cost of
        // 20 make 100.
        StatOf(tower->Code(), /*attacker=*/false, tower->ItemText("reload_res")).production_cost +=
            tower->AttacksCounter * tower->ItemInt("attack_cost");
    }
}

void ReplayCheckStatistics::AddDamagedObject(const std::string& id, int32_t damage) {
    const int32_t code = _libModel.GetFromOpponentWorldNoDry(WorldSections::Map, id, "code");
    const Dictionary* item = _configQueryHelpers.GetConfigItemByCode(code);
    const std::vector<std::string> classes = DictionaryUtils::GetListOrEmpty(item, "classes");
    const auto is = [&](std::string_view name) { return std::ranges::count(classes, name) > 0; };
    // A bomb is charged its full rearm cost for each entry in the damage list, whatever the damage
    // was. Two bombs of one code with a cost of 50 add 100.
    if (is("bomb_new")) {
        StatOf(code, /*attacker=*/false, DictionaryUtils::GetStringOrEmpty(item, "BuildResource")).production_cost +=
            DictionaryUtils::GetIntOrDefault(item, "RearmCost", 0);
        return;
    }
    // Other classes get no record here, but may still get one from AddDamageByCodes.
    if (!is("collector") && !is("storage") && !is("command_center")) return;
    ReplayObjStat& stat = StatOf(code, /*attacker=*/false);
    const int32_t objectId = Strings::ParseInt(id).value_or(0);
    MapObjectValueRequest request;
    request.ConfigSection = ConfigSections::items;
    request.IsOpponent = true;
    request.Code = code;
    const int32_t hitpoints = _valueSource.GetIntValue("Hitpoints", request, 0);
    // The record exists by now, so without intermediate results the building is still listed, just
    // with no loot filled in.
    if (!_view.IntermediateBattleResults) return;
    // The loot is asked for by the hitpoints that remain: 1000 with 300 damage leaves 700. Damage
    // beyond the total, such as 1300, is held at 0.
    const auto loot = _view.IntermediateBattleResults->GetResourcesLootForBuilding(
        objectId, std::clamp(hitpoints - damage, 0, hitpoints));
    stat.resources_lost_minerals = loot[0];
    stat.resources_lost_uranium = loot[1];
    stat.resources_lost_gold_ore = loot[2];
}

// These tallies are static in BattleMapView and kept by side. A side without entries yields an
// empty list and adds nothing.
void ReplayCheckStatistics::AddDamageByCodes() {
    for (const bool attacker : {false, true}) {
        for (const auto& [code, damage] : BattleMapView::DamageByCodes.Get(attacker, {}))
            StatOf(code, attacker).damage_made = damage;
        for (const auto& [code, damage] : BattleMapView::DamageReceivedByCodes.Get(attacker, {}))
            StatOf(code, attacker).damage_got = damage;
    }
}

// These values are the same for every record of a battle. The stars come from the replay's data,
// not from the view that has just fought it again.
void ReplayCheckStatistics::AddCommonValues(ReplayObjStat& stat) const {
    stat.replay_id = _libModel.ReplayId;
    stat.attacker_uid = _libModel.ReplayAttackerUid;
    stat.defender_uid = _libModel.ReplayDefenderUid;
    stat.attacker_fame = _libModel.ReplayAttackerFameBeforeBattle;
    stat.defender_fame = _libModel.GetFromOpponentWorldNoDry(WorldSections::User, "stats", "fame");
    stat.attacker_level = DictionaryUtils::GetIntOrDefault(_libModel.ReplayAttackerStats.get(), "level", 0);
    stat.defender_level = _libModel.GetFromOpponentWorldNoDry(WorldSections::User, "stats", "level");
    stat.attacker_cc_level = _libModel.ReplayAttackerCCLevel;
    // The upgrade entry holds an item code rather than a level, so a second lookup in the config
    // is needed.
    stat.defender_cc_level = LevelOfItem(_libModel.GetFromOpponentWorldNoDry(WorldSections::User, "upgrades", "40100"));
    stat.stars = _libModel.ReplayEarnedStars;
}

int32_t ReplayCheckStatistics::LevelOfItem(int32_t code) const {
    return DictionaryUtils::GetIntOrDefault(_configQueryHelpers.GetConfigItemByCode(code), "level", 0);
}

void ReplayCheckStatistics::ProcessAllUnitsCommonStats() {
    // One record serves both sides.
    OrderedMap<int32_t, UnitStat> units;
    // Defenders come second, so a code that dealt damage on both sides ends up marked as a
    // defender. Its damage is summed over both: 100 from the attacker and 40 from the defender
    // give 140.
    for (const bool attacker : {true, false}) {
        for (const auto& [code, damage] : BattleMapView::UnitsDamageByCodes.Get(attacker, {})) {
            units[code].Attacker = attacker;
            units[code].DamageDone += damage;
        }
        for (const auto& [code, damage] : BattleMapView::UnitsDamageReceivedByCodes.Get(attacker, {})) {
            units.Add(code, {.Attacker = attacker});
            units[code].DamageReceived += damage;
        }
    }
    // If the view has no command center, the level is found through the code stored for object 1
    // on the opponent's map.
    const int32_t ccLevel = _view.CommandCenter
                                ? _view.CommandCenter->GetLevel()
                                : LevelOfItem(_libModel.GetFromOpponentWorldNoDry(WorldSections::Map, "1", "code"));
    // The pay group is read from our own world, unlike the level above, which belongs to the
    // opponent's base.
    const int32_t payGroup = _libModel.GetFromOurWorldNoDry(WorldSections::User, "marketing", "pay_group");
    for (const auto& [code, unit] : units) {
        const Dictionary* config = _configQueryHelpers.GetConfigAllUnitsByCode(code);
        // Each unit code is sent as its own event, and nobody waits for the result.
        _analyticsEvents
            .SendUnitsStats(code, DictionaryUtils::GetIntOrDefault(config, "class_id", 0),
                            DictionaryUtils::GetIntOrDefault(config, "level", 0), unit.DamageDone, unit.DamageReceived,
                            unit.Attacker, ccLevel, payGroup)
            .Forget();
    }
}

} // namespace orvanta
