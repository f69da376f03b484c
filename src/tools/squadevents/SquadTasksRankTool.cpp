/*
 * Runs three windows: the ranking of a squad event, a table of what its points bring, and the
 * rewards for the first place. The ranking asks for the tournament table when its form opens,
 * shows the rewards as loading, and fills in rewards and ranking once LibModel reports the data.
 * The other two open from it as child tools and fill their forms once, without waiting for a
 * refresh. The points table reads the same tournament data to mark the row that our squad has
 * reached.
 */
#include "tools/squadevents/SquadTasksRankTool.h"

#include "battle/objects/MapObject.h"
#include "config/ConfigLoader.h"
#include "config/ConfigQueryHelpers.h"
#include "config/texts/FormSquadControlConstants.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "features/squad/SquadHelper.h"
#include "features/squadevents/SquadEventHelper.h"
#include "features/squadevents/SquadTasksHelper.h"
#include "localisation/L10N.h"
#include "model/world/LibModel.h"
#include "model/world/PassRewardData.h"
#include "tools/boxes/PackInfoTool.h"
#include "tools/chain/ToolForms.h"
#include "tools/hud/MainBuilderTool.h"
#include "tools/squad/SquadInfoTool.h"
#include "ui/events/UIPassRewardItem.h"
#include "ui/infolines/InfoTableData.h"
#include "ui/squadevents/UIFormSquadEventRewardInfo.h"
#include "ui/squadevents/UIFormSquadTasksRank.h"
#include "ui/squadevents/UITrophyFundInfoWidget.h"
#include "views/map/MapView.h"

namespace orvanta {

using Tool = SquadTasksRankTool;
using Form = UIFormSquadTasksRank;
using Texts = GlobalConstants::FormSquadControlConstants;

// ---- The ranking

Ref<Tool> SquadTasksRankTool::Create(MapView* view) {
    return FactorySlot<Tool>().Create(view);
}

void SquadTasksRankTool::Listen(bool listen) {
    Event<>& refreshed = Holder::LibModel->SquadEventTournamentDataRefreshed;
    // Taken out first in either case, so that repeated calls with true leave one registration and
    // not several.
    refreshed.Remove(this, &Tool::DataRefreshed);
    if (listen) refreshed.Add(this, &Tool::DataRefreshed);
}

void SquadTasksRankTool::AddAllForms() {
    ShowFormModal<Form>([this](Form& form) {
        Subscribe(form.CloseEvent, [this](const UIEventArgs&) { Destroy(/*stopAllJobs=*/false); });
        Subscribe(form.OnViewSquadEvent, &Tool::ViewSquad);
        Subscribe(form.RewardInfoClickedEvent,
                  [this](const UIEventArgs&) { AddChildTool(SquadEventRewardInfoTool::Create(View())).Forget(); });
        Subscribe(form.FirstPlaceConatinerInfoClickedEvent, [this](const UIEventArgs&) {
            AddChildTool(FactorySlot<SquadEventFirstPlaceRewardInfoTool>().Create(View())).Forget();
        });
        const MapObject* squad = View()->FindSquad();
        if (!squad) return Destroy(/*stopAllJobs=*/false);
        // Comes before the request: the other way round, an answer that came at once would be
        // overwritten by the loading state.
        ShowRewards(form, /*loading=*/true);
        SquadTasksHelper::LoadSquadTournamentTable(squad->Code(), squad->ObjectId());
    });
}

void SquadTasksRankTool::DataRefreshed() {
    Form* form = GetForm<Form>();
    if (!form || !Holder::LibModel->SquadEventTournamentData()) return; // It is cleared before it is asked for.
    ShowRewards(*form, /*loading=*/false);
    form->RefreshRankScroll(SquadEventTournamentDataTable::GetSquadEventTournamentData());
}

void SquadTasksRankTool::ShowRewards(Form& form, bool loading) {
    // While loading, data still held by the model is passed over, so an earlier result is not
    // shown as the present one.
    const Ref<SquadEventTournamentData> data = loading ? nullptr : Holder::LibModel->SquadEventTournamentData();
    const Ref<EventReward> reward = data ? data->reward : nullptr;
    const Form::State state = data ? Form::State(data->reward_state) : std::nullopt;
    // The last argument depends on the data and not on the reward. Data that came without a reward
    // is therefore shown as loaded but empty, not as still loading.
    form.SetupYourCurrentReward(reward ? reward->current : nullptr, state, !data);
    form.SetupNextReward(reward ? reward->next : nullptr, state, !data);
}

void SquadTasksRankTool::ViewSquad(Ref<SquadEventTournamentDataTable> squad) {
    // The open child goes first, and only then is the active tool looked at. The squad's info
    // opens only if that is a MainBuilderTool; otherwise the click does no more than close the
    // child.
    RemoveChildTool(/*stopAllJobs=*/false);
    if (dynamic_cast<MainBuilderTool*>(View()->ActiveTool().get()))
        AddChildTool(SquadInfoTool::Create(View(), squad->id)).Forget();
}

// ---- What there is to win

Ref<SquadEventRewardInfoTool> SquadEventRewardInfoTool::Create(MapView* view) {
    return FactorySlot<SquadEventRewardInfoTool>().Create(view);
}

static constexpr float columnSpacing = 20;

static SquadHelper::Columns GetColumnsData() { // The last row that our squad has reached is marked.
    const Value rewards = Holder::ConfigLoader->Value({"squad_tasks_rewards"});
    if (!rewards.AsDictionary()) return {};
    const Ref<SquadEventTournamentData>& data = Holder::LibModel->SquadEventTournamentData();
    // Without a current reward this is -1, below the 0 that a row without points counts as, so no
    // row gets marked.
    const int32_t reached = data && data->reward && data->reward->current ? data->reward->current->points : -1;
    SquadHelper::Columns columns;
    struct Shown {
        std::string Key;
        float Width;
        std::string_view Title;
    };
    // Each pass builds one whole column, so this order is the order of the columns. Key is also
    // the field read from each config row, and a missing field shows as 0.
    for (const auto& [key, width, title] : {Shown{"points", 70, Texts::Points.Text()},
                                            {"minerals", 90, Texts::MineralsLabel.Text()},
                                            {"uranium", 90, Texts::UraniumLabel.Text()},
                                            {"gold_ore", 70, Texts::GoldOreLabel.Text()}}) {
        auto column = New<InfoColumnData>();
        column->CellSize = Vector2{width, 30};
        column->Alignment = TextAnchor::MiddleRight;
        column->Values.emplace_back(title);
        for (const auto& [number, entry] : *rewards.AsDictionary()) {
            const Dictionary* row = entry.AsDictionary();
            if (!row) continue;
            // Compares points in each column, so the mark falls on the same row across the table.
            // Later matches overwrite earlier ones: with rows at 0, 100 and 300 points and 150
            // reached, the index becomes 1, then 2, and stays 2. The title fills cell 0, hence the
            // count from 1. The rows must come in rising order for the mark to be on the highest
            // one reached.
            if (DictionaryUtils::GetIntOrDefault(row, "points", 0) <= reached)
                column->SelectedCellIndex = static_cast<int32_t>(column->Values.size());
            column->Values.push_back(std::to_string(DictionaryUtils::GetIntOrDefault(row, key, 0)));
        }
        columns.push_back(column);
    }
    return columns;
}

void SquadEventRewardInfoTool::AddAllForms() {
    ShowFormModal<UIFormSquadEventRewardInfo>([this](UIFormSquadEventRewardInfo& form) {
        Subscribe(form.OnCloseEvent, [this](const UIEventArgs&) { Destroy(/*stopAllJobs=*/false); });
        const auto setSize = [](const std::string& key, InfoColumnData& column) {
            column.CellSize = Vector2{key == "level" ? 150.f : 100.f, 30};
        };
        const auto points =
            InfoTableData::Of(GetColumnsData(), Texts::SubtitleSquadEventPointsReward.Text(), columnSpacing);
        const auto parts = InfoTableData::Of(_squadHelper.GetTrophyPartByCcColumnsData(setSize),
                                             Texts::SubtitlePartTrophyByCc.Text(), columnSpacing);
        // Refresh takes plain pointers; the two local Refs keep the tables alive during the call.
        form.SquadEventTrophyFunsInfo->Refresh(points.get(), parts.get());
    });
}

// ---- The first place

void SquadEventFirstPlaceRewardInfoTool::Initialize() {
    // The event belongs to the item class and not to one item, so a single subscription serves all
    // the reward items. It also outlives this tool, which is why UnsubscribeToEvents has to take
    // the handler out again.
    UISquadEventRewardItem::OnInfoEvent.Add(this, &SquadEventFirstPlaceRewardInfoTool::ExplainReward);
}

void SquadEventFirstPlaceRewardInfoTool::UnsubscribeToEvents() {
    UISquadEventRewardItem::OnInfoEvent.Remove(this, &SquadEventFirstPlaceRewardInfoTool::ExplainReward);
}

void SquadEventFirstPlaceRewardInfoTool::AddAllForms() {
    ShowFormModal<UIFormSquadEventFirstPlaceRewardInfo>([this](UIFormSquadEventFirstPlaceRewardInfo& form) {
        Subscribe(form.OnCloseClickedEvent, [this](const UIEventArgs&) { Destroy(/*stopAllJobs=*/false); });
        form.SetupForm(SquadEventHelper::GetSquadEventFirstPlaceRewardItems());
    });
}

void SquadEventFirstPlaceRewardInfoTool::ExplainReward(UISquadEventRewardItem& item) {
    const Ref<PassRewardDataItem> reward = item.Data();
    if (!reward) return;
    // A chest has contents to show, so it opens a child tool of its own. Other rewards need only a
    // text, which the form shows at the item that was clicked.
    if (reward->type == PassRewardType::cards_chest)
        return AddChildTool(
                   PackInfoTool::Create(View(), {.OpenMode = PackOpenModeType::InfoFragments,
                                                 .PackCode = reward->Id(),
                                                 .InfoText = L10N::GetLocalizedL10NInfo("cf_rest_points_label")}))
            .Forget();
    if (auto* form = GetForm<UIFormSquadEventFirstPlaceRewardInfo>())
        form->Explain(reward->GetDescriptionText(RarityType{}), item.PopupTarget());
}

} // namespace orvanta
