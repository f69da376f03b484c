/*
 * Reports when squad members come online or go offline and builds two tables for the reward
 * screens. Signals from the squad room are passed on as OnUserOnlineStateChangedEvent; going
 * offline also writes the member's last activity into our squad's record. Each table method walks
 * its configuration, collects text cells per column in a ColumnValues, notes the row that fits the
 * player, and lets ToColumns turn the cells into InfoColumnData. Rows line up across columns only
 * by their position, so each accepted row must add a cell to each column.
 */
#include "features/squad/SquadHelper.h"

#include "app/signals/SquadRoomSignals.h"
#include "config/ConfigLoader.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "config/texts/FormSquadControlConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "engine/base/SignalBus.h"
#include "engine/base/text/Format.h"
#include "features/campaign/InvasionCampaignHelper.h"
#include "model/world/LibModel.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/SquadInfo.h"
#include "ui/infolines/InfoColumnData.h"

namespace orvanta {

void SquadHelper::Initialize() {
    _signalBus.Subscribe<UserOnlineInSquadRoomSignal>(this, &SquadHelper::OnUserOnline);
    _signalBus.Subscribe<UserOfflineInSquadGroupSignal>(this, &SquadHelper::OnUserOffline);
}

void SquadHelper::OnUserOnline(const UserOnlineInSquadRoomSignal& signal) {
    OnUserOnlineStateChangedEvent(signal.Response.Name.ToString());
}

void SquadHelper::OnUserOffline(const UserOfflineInSquadGroupSignal& signal) {
    const std::string name = signal.Response.Name.ToString();
    SetSquadMemberNewLastActivity(name);
    // Comes after the new time is stored, so listeners that look up the member already find it.
    OnUserOnlineStateChangedEvent(name);
}

void SquadHelper::SetSquadMemberNewLastActivity(std::string_view uid) {
    const LibModel& model = *StaticDependenciesHolder::LibModel;
    const auto squad = model.IsInSquad() ? model.OurSquadInfo() : nullptr;
    if (!squad) {
        return;
    }
    const auto member = std::ranges::find_if(squad->members, [uid](const Ref<SquadMember>& candidate) {
        return candidate->name == uid || candidate->uid == uid;
    });
    // An unknown player changes nothing. The time stored is one second before the server's, so at
    // 1000 it is 999 and already past.
    if (member != squad->members.end()) {
        (*member)->last_activity = StaticDependenciesHolder::SyncQueue->ServerTimeSec() - 1;
    }
}

// A missing key still gives a cell, which keeps the columns equally long. With the format "{0}%" a
// value of 15 becomes "15%" and a missing one "0%".
void SquadHelper::AddValueToColumn(ColumnValues& columnValues, const Dictionary& values, const std::string& key,
                                   std::string_view formatStr) {
    const Value* found = values.Find(key);
    const std::string value = found != nullptr ? found->ToText() : "0";
    AddValueToColumnByKey(columnValues, formatStr.empty() ? value : Format(formatStr, value), key);
}

void SquadHelper::AddValueToColumnByKey(ColumnValues& columnValues, std::string value, const std::string& key) {
    columnValues[key].push_back(std::move(value));
}

std::string SquadHelper::GetLocalizedColumnNameValue(const std::string& key) {
    using Texts = GlobalConstants::FormSquadControlConstants;
    if (key == "code") return Texts::Level;
    if (key == "level") return Texts::InfoCcLevel; // The other table's levels are the trophy's.
    if (key == "minerals") return Texts::MineralsLabel;
    if (key == "uranium") return Texts::UraniumLabel;
    if (key == "invasion_squad_reward_coef") return Texts::PartTrophyByCcLabel;
    // A key without a text comes back unchanged and is then shown raw as the header.
    return key;
}

TextAnchor SquadHelper::GetTextAlignment(std::string_view key) {
    const bool centred = key == "code" || key == "level" || key == "invasion_squad_reward_coef";
    return centred ? TextAnchor::MiddleCenter : TextAnchor::MiddleRight;
}

// Every column has its header in the first cell, so the number of a row is its place in the list.
static SquadHelper::Columns ToColumns(const SquadHelper::ColumnValues& columnValues, int32_t selected,
                                      const SquadHelper::SetCellSize& setCellSize) {
    SquadHelper::Columns columns;
    for (const auto& [key, cells] : columnValues) {
        auto column = New<InfoColumnData>();
        column->SelectedCellIndex = selected;
        column->Alignment = SquadHelper::GetTextAlignment(key);
        column->Values = cells;
        if (std::ranges::find(cells, key) == cells.end()) {
            column->Values.insert(column->Values.begin(), SquadHelper::GetLocalizedColumnNameValue(key));
        }
        // Runs last, so the callback sees the finished column and can change what was set above.
        if (setCellSize) {
            setCellSize(key, *column);
        }
        columns.push_back(std::move(column));
    }
    return columns;
}

// Called right after a row is added, the count equals that row's index in the finished column:
// with three rows in, the header takes 0 and the third row is 3.
static int32_t RowCount(const SquadHelper::ColumnValues& columnValues, std::string_view key) {
    const auto* cells = columnValues.Find(key);
    return cells != nullptr ? static_cast<int32_t>(cells->size()) : 0;
}

SquadHelper::Columns SquadHelper::GetTrophyPartByCcColumnsData(const SetCellSize& customSetCellSizeCallback) const {
    const auto* codes = StaticDependenciesHolder::ConfigLoader->ClassToCode.Find(ObjectClasses::CommandCenter);
    if (codes == nullptr) {
        return {};
    }
    const int32_t ownLevel = StaticDependenciesHolder::LibModel->GetCommandCenterLevel();
    int32_t selected = -1;
    ColumnValues cells;
    for (const std::string& code : *codes) {
        const Dictionary* item = StaticDependenciesHolder::ConfigQueryHelpers->GetConfigItemByCode(code);
        const List* classes = item != nullptr ? (*item)["classes"].AsList() : nullptr;
        const bool isPirates =
            classes != nullptr &&
            std::any_of(classes->begin(), classes->end(), [](const Value& name) { return name.ToText() == "pirates"; });
        const int32_t level = item != nullptr ? (*item)["level"].ToInt() : 0;
        // Skipped before a cell is added, so both columns stay in step. A player below the minimum
        // level finds no row, and selected stays -1.
        if (item == nullptr || isPirates || level < MIN_CC_LEVEL_FOR_SQUAD) {
            continue;
        }
        AddValueToColumn(cells, *item, "level", "");
        AddValueToColumn(cells, *item, "invasion_squad_reward_coef", "{0}%");
        // The first item with the player's level wins; later ones of that level are listed but do
        // not move the selection.
        if (selected == -1 && level == ownLevel) {
            selected = RowCount(cells, "level");
        }
    }
    const SetCellSize standard = [](const std::string& key, InfoColumnData& column) {
        column.CellSize =
            Vector2{key == "level" ? InfoColumnData::DEFAULT_CELL_WIDTH : INVASION_SQUAD_REWARD_COEF_COLUMN_WIDTH,
                    InfoColumnData::DEFAULT_CELL_HEIGHT};
    };
    // A given callback replaces the standard sizes altogether, so it has to set the sizes itself.
    Columns columns = ToColumns(cells, selected, customSetCellSizeCallback ? customSetCellSizeCallback : standard);
    // Done after the callback, so its own choice of ToDigitNumber does not last.
    for (const Ref<InfoColumnData>& column : columns) {
        column->ToDigitNumber = false;
    }
    return columns;
}

SquadHelper::Columns SquadHelper::GetLevelsAndRewardColumnsData() const {
    const Value rewards = StaticDependenciesHolder::ConfigLoader->Value({"invasion_squad_rewards"});
    if (rewards.AsDictionary() == nullptr) {
        return {};
    }
    const auto progress = InvasionCampaignHelper::GetSquadRewardProgress();
    const int32_t reached = progress ? progress->Level : -1;
    int32_t selected = -1;
    ColumnValues cells;
    for (const auto& [key, element] : *rewards.AsDictionary()) {
        const Dictionary* reward = element.AsDictionary();
        if (reward == nullptr) {
            continue;
        }
        for (const char* column : {"code", "minerals", "uranium"}) {
            AddValueToColumn(cells, *reward, column, "");
        }
        // Codes are compared as numbers. If level 2 is reached and its reward is the second row,
        // two cells are in by now and selected is 2.
        if (selected == -1 && (*reward)["code"].ToInt() == reached) {
            selected = RowCount(cells, "code");
        }
    }
    // No callback, so the cells keep the size that InfoColumnData gives them.
    return ToColumns(cells, selected, {});
}

static const RegisteredService<SquadHelper> service;

} // namespace orvanta
