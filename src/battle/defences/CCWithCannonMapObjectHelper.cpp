/*
 * Answers questions about a command center's cannon by a chain of lookups: object id to cannon
 * code, code to config item, item to field. The helper keeps no state, so each call reads the
 * world data again. Some methods take the code as it is, others replace 0 with the building's
 * first cannon, and the two can differ for a building without one.
 */
#include "battle/defences/CCWithCannonMapObjectHelper.h"

#include "app/root/AppGlobalState.h"
#include "battle/objects/MapObject.h"
#include "config/ConfigQueryHelpers.h"
#include "config/GlobalConstants.h"
#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Format.h"
#include "model/world/ConfigSearchHelper.h"
#include "model/world/LibModel.h"

namespace orvanta {

namespace {

Dictionary* Item(int32_t code) {
    return StaticDependenciesHolder::ConfigQueryHelpers->GetConfigItemByCode(code);
}

int32_t ValueOf(int32_t code, std::string_view key, int32_t defaultValue = 0) {
    return DictionaryUtils::GetIntOrDefault(Item(code), key, defaultValue);
}

} // namespace

int32_t CCWithCannonMapObjectHelper::GetCannonCode(int32_t objectId) {
    const IntKey id(objectId);
    // In battle or replay the id belongs to the opponent's map, otherwise to our own or the
    // visited one. The same id can mean another building in another world.
    if (StaticDependenciesHolder::AppGlobalState->BattleOrReplay())
        return StaticDependenciesHolder::LibModel->GetFromOpponentWorldNoDry(WorldSections::Map, id, "cc_cannon");
    return StaticDependenciesHolder::LibModel->GetOurOrVisitValue(WorldSections::Map, id, "cc_cannon");
}

int32_t CCWithCannonMapObjectHelper::CannonCode(const MapObject& mapObject) {
    return GetCannonCode(mapObject.ObjectId());
}

int32_t CCWithCannonMapObjectHelper::CannonCodeOrDefault(const MapObject& mapObject) {
    const int32_t code = CannonCode(mapObject);
    return code != 0 ? code : mapObject.GetBuffedProperty("first_cc_cannon_code");
}

// Serves callers that have an id and a config but no MapObject. The fallback is read straight from
// the config, not through GetBuffedProperty.
int32_t CCWithCannonMapObjectHelper::CannonCodeOrDefault(int32_t objectId, const Dictionary* config) {
    const int32_t code = GetCannonCode(objectId);
    return code != 0 ? code : DictionaryUtils::GetIntOrDefault(config, "first_cc_cannon_code", 0);
}

int32_t CCWithCannonMapObjectHelper::GetCannonPerkCode(int32_t objectId) {
    return ValueOf(GetCannonCode(objectId), "PerkItemCode");
}

int32_t CCWithCannonMapObjectHelper::GetCannonLevel(int32_t objectId) {
    return ValueOf(GetCannonCode(objectId), "level");
}

// Unlike the overload by id, this one falls back to the first cannon. in_defaultLvl applies when
// the chosen item yields no level.
int32_t CCWithCannonMapObjectHelper::GetCannonLevel(const MapObject& in_mapObject, int32_t in_defaultLvl) {
    return ValueOf(CannonCodeOrDefault(in_mapObject), "level", in_defaultLvl);
}

int32_t CCWithCannonMapObjectHelper::GetCannonPerkBecomeAvailable(int32_t objectId) {
    // Levels 1, 2, 3 with perk codes 0, 0, 7 give 3. If no level has a perk, the last level in the
    // list is returned, and an empty list gives 0 before back() could be called on it.
    const auto levels = ConfigSearchHelper::BuildingLevels(
        ConfigSearchHelper::GetBuildingConfigChain("UpgradeFrom", Item(GetCannonCode(objectId))));
    const auto read = [](const Dictionary* level, auto key) { return DictionaryUtils::GetIntOrDefault(level, key, 0); };
    const auto first = std::ranges::find_if(levels, [&](auto* level) { return read(level, "PerkItemCode") != 0; });
    return levels.empty() ? 0 : read(first != levels.end() ? *first : levels.back(), "level");
}

int32_t CCWithCannonMapObjectHelper::GetCannonUpgradeTime(const MapObject& in_mapObject) {
    // The time is stored on the item that is built, so it comes from the next level and not from
    // the current one. With no next level it is 0.
    const int32_t next = ValueOf(CannonCodeOrDefault(in_mapObject), "UpgradeTo");
    return next != 0 ? ValueOf(next, "BuildTime") : 0;
}

void CCWithCannonMapObjectHelper::AddPrewarmLabels(const MapObject& mapObject, std::vector<std::string>& labels) {
    const auto add = [&](const std::string& label) {
        // Labels that the caller already put in the list count as well, so nothing is added twice.
        if (std::ranges::find(labels, label) == labels.end()) labels.push_back(label);
    };
    const int32_t code = CannonCode(mapObject);
    if (code == 0) return;
    add(std::to_string(code));
    if (const int32_t classId = ValueOf(code, "class_id")) add(Format(GlobalConstants::CommonFormat, classId));
}

} // namespace orvanta
