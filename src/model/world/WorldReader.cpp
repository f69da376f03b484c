/*
 * Answers questions about a world by walking its nested tables, and builds or changes what replays
 * and the laboratory need. The two coordinate getters differ in their key alone and share one
 * reader, which treats a missing list as empty but a broken cell as an error. The replay part
 * works on a clone, so the world passed in keeps its army. The laboratory check leaves the
 * decision to a Lua function and runs a command when that agrees.
 */
#include "model/world/WorldReader.h"

#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Error.h"
#include "model/modifiers/ModifierValues.h"
#include "model/world/WorldHelper.h"
#include "scripting/lua/LuaHelper.h"
#include "sync/commands/ProductionActions.h"

namespace orvanta {

std::vector<Int2> WorldReader::GetMapClosedCoords(const Dictionary& world, int32_t mapOffset) {
    return GetCoordsFromCommandCenter(world, "closed_coords", mapOffset);
}

std::vector<Int2> WorldReader::GetMapDeployCoords(const Dictionary& world, int32_t mapOffset) {
    return GetCoordsFromCommandCenter(world, "deploy_coords", mapOffset);
}

std::vector<Int2> WorldReader::GetCoordsFromCommandCenter(const Dictionary& world, std::string_view key,
                                                          int32_t mapOffset) {
    std::vector<Int2> coords;
    const Value* list = FindPath(&world, {"map", "1", key});
    const List* cells = list != nullptr ? list->AsListOf(ValueKind::Dictionary) : nullptr;
    // The cells are dereferenced as dictionaries below, so a list that isn't wholly made of them
    // has to end here.
    if (cells == nullptr) return coords;
    const auto axis = [&](const Value& cell, std::string_view name) {
        // A cell must have both numbers, whole ones: x 45 with an offset of 40 gives 5, and a text
        // or a missing x raises instead of placing the cell at 0.
        const auto number = rules::Required(*cell.AsDictionary(), name).AsInt();
        if (!number) throw ConversionError("A cell of " + std::string(key) + " has no whole numbers");
        return *number - mapOffset;
    };
    for (const Value& cell : *cells) coords.emplace_back(axis(cell, "x"), axis(cell, "y"));
    return coords;
}

std::string WorldReader::GetLandSkinId(const Dictionary& world) {
    const Value* skins = FindPath(&world, {"user", "asteroid_skin"});
    const Dictionary* table = skins != nullptr ? skins->AsDictionary() : nullptr;
    // The id is the key itself, not its value; with several skins the first in the table's order
    // counts.
    return table != nullptr && table->Count() > 0 ? table->begin()->first : std::string();
}

Ref<Dictionary> WorldHelper::CreateAttackerWorldForDemoReplay(const Ref<Dictionary>& originalWorld,
                                                              const Ref<Dictionary>& deployedUnits) {
    const auto army = New<Dictionary>();
    for (const auto& [unit, records] : *deployedUnits) {
        const List* list = records.AsList();
        // An army holds counts where the deployment holds records: a unit with three records
        // becomes a count of 3, and one whose value is no list a count of 0.
        army->Set(unit, rules::Record({{"count", list != nullptr ? list->Count() : 0}}));
    }
    const Ref<Dictionary> attacker = DictionaryUtils::Clone(originalWorld.get());
    attacker->Set("army", army);
    return attacker;
}

namespace {
struct ShouldAddUnitsResult {
    bool Result = false;
};
BOOST_DESCRIBE_STRUCT(ShouldAddUnitsResult, (), (Result))
} // namespace

void WorldHelper::CheckLaboratoryUnits() {
    const auto answer = StaticDependenciesHolder::LuaHelper->CallFunction<ShouldAddUnitsResult>(
        "zo.shouldAddUnitsToUpgradeSection", {});
    // Without an answer from Lua nothing is added.
    if (answer && answer->Result) New<AddUnitsToUpgrade>()->RealRun();
}

} // namespace orvanta
