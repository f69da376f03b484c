/*
 * Repairs a world in place so that later readers find tables where they expect them. Lists and
 * empty values go first, from the top level and then from the sections; after that, unit and
 * building levels are checked against the config. What is dropped or corrected is logged by
 * section and key.
 */
#include "model/world/WorldMender.h"

#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "core/log/zoLog.h"

namespace orvanta {
namespace {

void TellOf(std::string_view section, std::string_view key) {
    zoLog::Error("WorldMender", std::string(section).append("/").append(key) + " of the world does not fit");
}

// Some servers write an empty table as a list.
void DropLists(Dictionary& table, std::string_view name) {
    // Keys are gathered first and removed afterwards, so the table does not change while it is
    // being walked.
    std::vector<std::string> odd;
    for (const auto& [key, value] : table) {
        if (value.IsNone() || value.AsList()) odd.push_back(key);
    }
    for (const std::string& key : odd) {
        table.Remove(key);
        TellOf(name, key);
    }
}

int32_t BestOnMap(const Dictionary& world, const ConfigQueryHelpers& config, std::string_view classId) {
    int32_t best = 0;
    const Dictionary* map = world[WorldSections::Map].AsDictionary();
    if (!map) return best;
    for (const auto& [id, object] : *map) {
        const Dictionary* record = object.AsDictionary();
        const int32_t code = record ? (*record)["code"].AsInt().value_or(0) : 0;
        // Only a code above the best so far is looked up. With codes 101, 103 and 102 of one
        // class, 102 is skipped and 103 is returned; 0 means that nothing fits.
        const Dictionary* item = code > best ? config.GetConfigItemByCode(code) : nullptr;
        if (item && (*item)["class_id"].ToText() == classId) best = code;
    }
    return best;
}

void MendLevels(const Dictionary& world, Dictionary& levels, const ConfigQueryHelpers& config) {
    std::vector<std::string> odd;
    for (const auto& [classId, code] : levels) {
        // A level is odd if it is no integer or if the config knows no unit or building by that
        // code.
        if (!code.AsInt() || !config.GetConfigUnitsOrBuildingsByCode(IntKey(*code.AsInt()))) odd.push_back(classId);
    }
    for (const std::string& classId : odd) {
        TellOf(WorldSections::Upgrades, classId);
        // The highest code of that class on the map takes its place; with none there, the entry is
        // removed.
        if (const int32_t best = BestOnMap(world, config, classId))
            levels.Set(classId, best);
        else
            levels.Remove(classId);
    }
}

} // namespace

void CompleteTutorial(Dictionary& world) {
    Dictionary* user = world[WorldSections::User].AsDictionary();
    if (!user) return;
    if (!(*user)["tutor"].AsDictionary()) user->Set("tutor", New<Dictionary>());
    Dictionary& tutor = *(*user)["tutor"].AsDictionary();
    // Any completed value other than 0 is kept as it is.
    if (tutor["completed"].AsInt().value_or(0) == 0) tutor.Set("completed", 1);
}

void MendWorld(Dictionary& world, const ConfigQueryHelpers& config) {
    DropLists(world, "");
    for (const auto& [name, section] : world) {
        // What players have online is one record, and most of its fields are none.
        Dictionary* objects = name == WorldSections::Online ? nullptr : section.AsDictionary();
        if (objects) DropLists(*objects, name);
    }
    // Looked up only after the cleaning, so an upgrades entry that came as a list is already gone
    // and there is nothing to mend.
    const Value* levels = FindPath(&world, {WorldSections::User, WorldSections::Upgrades});
    if (levels && levels->AsDictionary()) MendLevels(world, *levels->AsDictionary(), config);
}

} // namespace orvanta
