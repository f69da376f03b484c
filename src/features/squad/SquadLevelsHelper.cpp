/*
 * Turns the configured squad levels into rows for a list, into progress numbers and into better
 * versions of the units a squad sends. A row keeps the code of its level rather than the entry, so
 * GetDescription looks the entry up again through EntryOf. The entries handed out as pointers
 * belong to the config, and callers must not free them.
 */
#include "features/squad/SquadLevelsHelper.h"

#include "config/ConfigQueryHelpers.h"
#include "config/texts/DialogStrings.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "localisation/L10N.h"
#include "model/world/LibModel.h"
#include "sync/records/SquadInfo.h"

namespace orvanta {

static int32_t Number(const Dictionary* entry, std::string_view key) {
    return DictionaryUtils::GetIntOrDefault(entry, key, 0);
}

static const Dictionary* EntryOf(int32_t code) {
    const Dictionary* levels = Holder::ConfigQueryHelpers->GetConfigSquadLevels();
    return levels ? (*levels)[std::to_string(code)].AsDictionary() : nullptr;
}

// Lists just the buffs whose value differs from the previous level's: with 5 before and 8 now the
// line shows 8, while an equal value is left out. An entry without previous_lvl_code is compared
// with itself, so its description comes out empty.
std::string SquadLevelPerkData::GetDescription() const {
    const Dictionary* entry = EntryOf(Code);
    const List* keys = entry ? (*entry)["all_buffs_keys"].AsList() : nullptr;
    if (!keys) return {};
    const Dictionary* before = EntryOf(DictionaryUtils::GetIntOrDefault(entry, "previous_lvl_code", Code));
    std::string lines;
    for (const Value& key : *keys) {
        const int32_t value = Number(entry, key.ToText());
        if (value == Number(before, key.ToText())) continue;
        if (!lines.empty()) lines += '\n';
        lines += L10N::Format(key.ToText(), {std::to_string(value)});
    }
    return lines;
}

int32_t SquadLevelPerkData::CurrentExp() const {
    const Ref<SquadBasicInfo> squad = Holder::LibModel->OurSquadBasicInfo();
    return squad && Holder::LibModel->IsInSquad() ? squad->exp : 0;
}

// Rows keep the config's own order, as nothing here sorts them. A missing squad or config gives an
// empty list.
std::vector<Ref<SquadLevelPerkData>> SquadLevelsHelper::GetSquadLevelsData(const SquadInfo* squad) {
    std::vector<Ref<SquadLevelPerkData>> rows;
    const Dictionary* levels = Holder::ConfigQueryHelpers->GetConfigSquadLevels();
    if (!squad || !levels) return rows;
    for (const auto& [key, value] : *levels) {
        const Dictionary* entry = value.AsDictionary();
        const int32_t level = Number(entry, "level");
        if (!entry || level < 2) continue;
        const auto row = New<SquadLevelPerkData>();
        row->Code = Number(entry, "code");
        row->Level = level;
        row->NextExp = Number(entry, "exp_required");
        row->Completed = squad->lvl >= level;
        if (level == 2) row->HeaderText = GlobalConstants::DialogStrings::RiseSquadLevelText;
        rows.push_back(row);
    }
    return rows;
}

const Dictionary* SquadLevelsHelper::GetSquadLevelConfig(int32_t level) {
    const Dictionary* levels = Holder::ConfigQueryHelpers->GetConfigSquadLevels();
    if (!levels) return nullptr;
    for (const auto& [key, value] : *levels)
        if (value.AsDictionary() && Number(value.AsDictionary(), "level") == level) return value.AsDictionary();
    return nullptr;
}

// At the top level there is no next entry, so that level's own exp_required serves as the goal.
SquadLevelsHelper::SquadExp SquadLevelsHelper::GetSquadExpCountForNextLevel(const SquadInfo& squad) {
    const Dictionary* next = GetSquadLevelConfig(squad.lvl + 1);
    return {squad.exp, Number(next ? next : GetSquadLevelConfig(squad.lvl), "exp_required")};
}

// Follows UpgradeTo from unit to unit, at most sent_units_lvl_increase times. With an increase of
// 2, a chain 10, 11, 12 turns 10 into 12, and a chain that ends at 11 gives 11. Without a config
// for the unit or the squad level the code comes back unchanged.
int32_t SquadLevelsHelper::GetArrivingUnit(int32_t code, const Dictionary* squadLevel) {
    const ConfigQueryHelpers& configs = *Holder::ConfigQueryHelpers;
    const Dictionary* unit = configs.GetConfigUnitByCode(code);
    if (!unit || !squadLevel) return code;
    for (int32_t step = Number(squadLevel, "sent_units_lvl_increase"); step > 0; --step) {
        const int32_t next = Number(unit, "UpgradeTo");
        const Dictionary* better = next != 0 ? configs.GetConfigUnitByCode(next) : nullptr;
        if (!better) break;
        unit = better;
    }
    return DictionaryUtils::GetIntOrDefault(unit, "code", code);
}

} // namespace orvanta
