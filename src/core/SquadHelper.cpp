/*
 * Keeps squad members' online state current and builds the columns of two squad tables. Signals
 * from the bus lead to OnUserOnline and OnUserOffline, which raise one shared event with the
 * member's name. The tables are built alike: config entries become rows in a Table, the row of the
 * player's own level or progress is remembered as the selected one, and Finish turns the collected
 * cells into columns with headers. Initialize must run before signals can reach the handlers.
 */
#include "core/SquadHelper.h"

#include "app/SquadRoomSignals.h"
#include "app/StaticDependenciesHolder.h"
#include "config/ConfigLoader.h"
#include "config/ConfigQueryHelpers.h"
#include "config/texts/FormSquadControlConstants.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/SignalBus.h"
#include "features/InvasionCampaignHelper.h"
#include "model/LibModel.h"
#include "sync/SquadInfo.h"
#include "sync/SyncQueue.h"
#include "ui/InfoColumnData.h"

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
    // Stamped before the event, so listeners that read the member already see the new time.
    SetSquadMemberNewLastActivity(name);
    OnUserOnlineStateChangedEvent(name);
}

void SquadHelper::SetSquadMemberNewLastActivity(std::string_view uid) {
    const LibModel& model = *StaticDependenciesHolder::LibModel;
    const auto squad = model.IsInSquad() ? model.OurSquadInfo() : nullptr;
    if (!squad) {
        return;
    }
    const auto member = std::ranges::find_if(squad->members, [uid](const Ref<SquadMember>& candidate) {
        // The offline handler passes a name, though a uid is matched as well; the first member
        // that fits is taken.
        return candidate->name == uid || candidate->uid == uid;
    });
    // Set one second behind the server's clock, so the time already lies in the past. An unknown
    // member changes nothing.
    if (member != squad->members.end()) {
        (*member)->last_activity = StaticDependenciesHolder::SyncQueue->ServerTimeSec() - 1;
    }
}

namespace {

// Cells of a row are tied together by position alone, so a caller has to add the same keys for
// each row or the columns drift apart.
class Table { // columns in the order in which their first value comes
public:
    void Add(const std::string& key, const Dictionary& values, std::string_view suffix = "") {
        const Value* value = values.Find(key);
        // A missing value still fills its cell, as "0" or "0%", which keeps the columns equally
        // long.
        _columns[key].push_back((value != nullptr ? value->ToText() : "0") + std::string(suffix));
    }
    // The header is not counted: after the third row this gives 3, the index that row has once
    // Finish puts the header at 0.
    int32_t Rows() const { return _columns.Count() > 0 ? static_cast<int32_t>(_columns.begin()->second.size()) : 0; }

    // Every column has its header in the first cell, so a row's number is its place in the list.
    SquadHelper::Columns Finish(int32_t selected, const SquadHelper::SetCellSize& setCellSize) const {
        SquadHelper::Columns result;
        for (const auto& [key, cells] : _columns) {
            auto column = New<InfoColumnData>();
            column->SelectedCellIndex = selected;
            column->Alignment = AlignmentOf(key);
            column->Values = cells;
            // A cell equal to the key counts as a header already in place, so no second one is put
            // in.
            if (std::ranges::find(cells, key) == cells.end()) {
                column->Values.insert(column->Values.begin(), HeaderOf(key));
            }
            // Called last, so the callback can also change the alignment and values set above.
            if (setCellSize) {
                setCellSize(key, *column);
            }
            result.push_back(std::move(column));
        }
        return result;
    }

private:
    static std::string HeaderOf(const std::string& key) {
        using Texts = GlobalConstants::FormSquadControlConstants;
        if (key == "code" || key == "level") return Texts::Level;
        if (key == "minerals") return Texts::MineralsLabel;
        if (key == "uranium") return Texts::UraniumLabel;
        if (key == "invasion_squad_reward_coef") return Texts::PartTrophyByCcLabel;
        return key;
    }
    static TextAnchor AlignmentOf(const std::string& key) {
        const bool centred = key == "code" || key == "level" || key == "invasion_squad_reward_coef";
        return centred ? TextAnchor::MiddleCenter : TextAnchor::MiddleRight;
    }

    OrderedMap<std::string, std::vector<std::string>> _columns;
};

} // namespace

SquadHelper::Columns SquadHelper::GetTrophyPartByCcColumnsData(const SetCellSize& customSetCellSizeCallback) const {
    const auto* codes = StaticDependenciesHolder::ConfigLoader->ClassToCode.Find("command_center");
    if (codes == nullptr) {
        return {};
    }
    const int32_t ownLevel = StaticDependenciesHolder::LibModel->GetCommandCenterLevel();
    int32_t selected = -1;
    Table table;
    for (const std::string& code : *codes) {
        const Dictionary* item = StaticDependenciesHolder::ConfigQueryHelpers->GetConfigItemByCode(code);
        const List* classes = item != nullptr ? (*item)["classes"].AsList() : nullptr;
        const bool isPirates =
            classes != nullptr &&
            std::any_of(classes->begin(), classes->end(), [](const Value& name) { return name.ToText() == "pirates"; });
        const int32_t level = item != nullptr ? (*item)["level"].ToInt() : 0;
        // Skipped codes take no row. If levels 5, 6 and 7 remain and the player has 6, selected
        // becomes 2; with a level below the minimum it stays -1.
        if (item == nullptr || isPirates || level < MIN_CC_LEVEL_FOR_SQUAD) {
            continue;
        }
        table.Add("level", *item);
        table.Add("invasion_squad_reward_coef", *item, "%");
        if (selected == -1 && level == ownLevel) {
            selected = table.Rows();
        }
    }
    const SetCellSize standard = [](const std::string& key, InfoColumnData& column) {
        column.ToDigitNumber = false;
        column.CellSize =
            Vector2{key == "level" ? InfoColumnData::DEFAULT_CELL_WIDTH : INVASION_SQUAD_REWARD_COEF_COLUMN_WIDTH,
                    InfoColumnData::DEFAULT_CELL_HEIGHT};
    };
    return table.Finish(selected, [&](const std::string& key, InfoColumnData& column) {
        // The standard size comes first, so the caller's callback may override just the columns it
        // cares about.
        standard(key, column);
        if (customSetCellSizeCallback) {
            customSetCellSizeCallback(key, column);
        }
    });
}

SquadHelper::Columns SquadHelper::GetLevelsAndRewardColumnsData() const {
    const Value rewards = StaticDependenciesHolder::ConfigLoader->Value({"invasion_squad_rewards"});
    if (rewards.AsDictionary() == nullptr) {
        return {};
    }
    const auto progress = InvasionCampaignHelper::GetSquadRewardProgress();
    // Without progress -1 is compared with the codes, so rows with ordinary levels stay unmarked.
    const int32_t reached = progress ? progress->Level : -1;
    int32_t selected = -1;
    Table table;
    for (const auto& [key, element] : *rewards.AsDictionary()) {
        const Dictionary* reward = element.AsDictionary();
        if (reward == nullptr) {
            continue;
        }
        for (const char* column : {"code", "minerals", "uranium"}) {
            table.Add(column, *reward);
        }
        if (selected == -1 && (*reward)["code"].ToInt() == reached) {
            selected = table.Rows();
        }
    }
    return table.Finish(selected, {});
}

} // namespace orvanta
