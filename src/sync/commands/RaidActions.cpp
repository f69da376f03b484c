/*
 * Fills the parameters of the battle commands whose content goes beyond plain constructor
 * arguments. Saved preferences, the world model and feature switches are read while the command is
 * being built, so it keeps the state of that moment. A scan is either a revenge for one replay or
 * a search by pvp value, never both at once.
 */
#include "sync/commands/RaidActions.h"

#include "config/Feature.h"
#include "core/collections/FixedSizeQueue.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/values/Int2.h"
#include "model/world/CostValueType.h"
#include "model/world/LibModel.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "render/quality/DeviceFeatures.h"

namespace orvanta {

ScanAction::ScanAction(int32_t pvp, const std::optional<RevengeT>& revenge, int32_t check_shield, bool hijack_mode) {
    // A revenge finds its opponent by the replay, so pvp is ignored and no list of recent
    // opponents is sent.
    if (revenge) {
        AddParameter("revenge", revenge->replay_id);
        AddParameter("replay_day", revenge->replay_day);
    } else {
        AddParameter("pvp", pvp);
        const auto last = New<List>(ValueKind::Text);
        // Without a stored list the parameter still goes out, as an empty list.
        if (const auto& uids = Holder::LibModel->LastOppenentsIDs)
            for (const std::string& uid : *uids) last->Add(uid);
        AddParameter("last_opponents_ids", last);
    }
    const auto lacksSpiceTill = Holder::StoredPrefsManager->GetIntValue(NEED_DEDUVA_TILL_KEY);
    // With 500 stored, At 499 gives true and At 500 gives false; nothing stored gives false before
    // the value is read.
    AddParameter("need_deduva", lacksSpiceTill && At < *lacksSpiceTill);
    AddParameter("need_deduva_count", NotEnoughSpiceErrorsCount());
    if (hijack_mode) AddParameter("hijack_scan", true);
    SetCheckShield(check_shield);
    SetUseOnlineScan(DeviceFeatures::UseOnlineScan);
}

Ref<CostValueType> ScanAction::ScanCost() const {
    return New<CostValueType>(Written("scan_cost"), ResourceType::minerals);
}

VisitAction::VisitAction(std::string_view visit_uid, std::string_view visit_name, bool is_bot, bool visit_squadbase,
                         int32_t visit_squad_id)
    : GlobalCommand({{"visit_uid", visit_uid},
                     {"visit_name", visit_name},
                     {"is_bot", is_bot},
                     {"visit_squadbase", visit_squadbase}}) {
    // The squad id counts only for a squad base; otherwise it is dropped, even if the caller
    // passed one.
    if (visit_squadbase) AddParameter("visit_squad_id", visit_squad_id);
}

// The opponent is taken from the world model here, so build this while the model still describes
// the battle just fought.
ReturnFromBattleAction::ReturnFromBattleAction(bool pve)
    : GlobalCommand({{"need_world", 1},
                     {"opponent_uid", Holder::LibModel->OpponentUid},
                     {"is_bot", Holder::LibModel->OpponentIsBot},
                     {"is_squad_war", Holder::LibModel->IsSquadWarOpponent},
                     {"is_pve", pve}}) {}

CollectGravesAction::CollectGravesAction(const OrderedMap<std::string, std::vector<Int2>>& graves) {
    const auto all = New<Dictionary>();
    for (const auto& [key, cells] : graves) {
        const auto list = New<List>();
        // Cells (1,2) and (3,4) under one key become a list of two x/y dictionaries in the same
        // order; a key without cells keeps an empty list.
        for (const Int2& cell : cells) {
            const auto place = New<Dictionary>();
            place->Set("x", cell.x);
            place->Set("y", cell.y);
            list->Add(place);
        }
        all->Set(key, list);
    }
    AddParameter("graves", all);
}

ClearModeAciton::ClearModeAciton() {
    // The world is asked for only while the feature switch is off.
    if (!Feature::TutorialLessRequests()) AddParameter("need_world", 1);
}

} // namespace orvanta
