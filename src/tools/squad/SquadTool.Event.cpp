// The squad's event and what the squad wins together in an invasion.
#include "tools/squad/SquadTool.h"
#include "config/Names.h"
#include "config/texts/FormSquadControlConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/tasks/Frame.h"
#include "features/campaign/InvasionCampaignHelper.h"
#include "features/squad/SquadHelper.h"
#include "features/squadevents/SquadTasksHelper.h"
#include "localisation/L10N.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "sync/records/SquadEvent.h"
#include "tools/chain/ToolForms.h"
#include "tools/hud/MainBuilderTool.h"
#include "tools/squadevents/SquadTasksLogTool.h"
#include "tools/squadevents/SquadTasksRankTool.h"
#include "tools/squadevents/SquadTasksTool.h"
#include "tools/story/CursorMarkerTool.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/infolines/InfoTableData.h"
#include "ui/squad/SquadPlates.h"
#include "ui/squad/UIFormSquadTrophy.h"
#include "ui/squadevents/UITrophyFundInfoWidget.h"
#include "views/map/MapView.h"

namespace orvanta {

using Tool = SquadTool;
using Texts = GlobalConstants::FormSquadControlConstants;

// ---- The plate

void SquadTool::SubscribeToEventPlate(ControlForm& form) {
    Subscribe(form.ActiveTaskShowInfoEvent, &Tool::OpenTasks);
    Subscribe(form.SquadEventGroupInfoClickedEvent, [this](RectTransform* beside) {
        _chatActions.ShowText(*this, *GetForm<ControlForm>(), Texts::EventInfoPopupText, beside, /*fromAbove=*/true);
    });
    // An event that is over still has its plate, so the click is answered with a message. The
    // empty name opens the tasks without choosing a member.
    Subscribe(form.SquadEventGroupTasksClickedEvent, [this](bool isActive) {
        if (isActive)
            OpenTasks("");
        else
            ShowMessage(Texts::EventTimeEnded.Text());
    });
    Subscribe(form.SquadEventGroupRankClickedEvent,
              [this](const UIEventArgs&) { AddChildTool(SquadTasksRankTool::Create(View())).Forget(); });
    Subscribe(form.SquadEventGroupLogClickedEvent,
              [this](const UIEventArgs&) { AddChildTool(SquadTasksLogTool::Create(View())).Forget(); });
    Subscribe(form.SquadEventProgressInfoButtonClickedEvent, &Tool::OpenTrophy);
    // The countdown on the plate reports the end of the event, so the window changes over without
    // being reopened.
    Subscribe(form.EventPlate->EventTimeLeftCounterTimeBecameInThePast, &Tool::SquadEventEnded);
}

void SquadTool::SquadEventEnded() {
    // Tasks, ranks and log open as child tools and would go on showing an event that has ended.
    RemoveChildTool(false);
    SetupEventPlate();
    GetUIForm<ControlForm>(&ControlForm::UpdateScrollSquadMembers);
}

void SquadTool::RefreshSquadEventTasksCounter() {
    const Ref<MainBuilderTool> root = As<MainBuilderTool>(View()->ActiveTool());
    // The count is kept by the main builder tool; where another tool is active, the counter shows
    // 0.
    const int32_t completed = root ? root->GetSquadTasksCompleted() : 0;
    GetUIForm<ControlForm>([&](ControlForm& form) { form.EventPlate->SetupSquadEventTasksCounter(completed); });
}

void SquadTool::SetupEventPlate() {
    GetUIForm<ControlForm>([](ControlForm& form) {
        const std::string& player = Holder::UserInfo->userName();
        // -1 for both means there is no ranking yet. In a table of 8 squads where ours has rank 3,
        // the plate gets 3 and 8; if ours is not listed, it gets 0 and 8.
        int32_t place = -1, total = -1;
        if (const auto table = SquadEventTournamentDataTable::GetSquadEventTournamentData(); !table.empty()) {
            total = static_cast<int32_t>(table.size());
            const auto ours =
                std::ranges::find_if(table, [](const auto& row) { return row->id == Holder::LibModel->squadId; });
            place = ours == table.end() ? 0 : (*ours)->Rank;
        }
        form.EventPlate->SetupEventPlate(place, total, SquadTasksHelper::GetEventTill(player),
                                         SquadTasksHelper::GetEventSquadId(player));
    });
    // The request buttons are brought up to date along with the plate, as this method also runs
    // when the event ends.
    ControlRequestsButtonsTypeVisibility();
}

void SquadTool::OpenTasks(std::string member) {
    // The tasks belong to the squad the player had in the event. If that no longer holds, an error
    // text is shown instead of the tool.
    if (!SquadTasksHelper::SquadEventIsValid(Holder::UserInfo->userName()))
        return ShowMessage(
            GlobalConstants::ActionsErrorsCodes::GetLocalizedValue(GlobalConstants::ActionsErrorsCodes::WrongSquad));
    AddChildTool(SquadTasksTool::Create(View(), std::move(member))).Forget();
}

// ---- The trophy fund, over the squad's window

void SquadTool::OpenTrophy() {
    ShowFormModal<UIFormSquadTrophy>(std::bind_front(&Tool::SetupFormSquadTrophy, this));
}

// The trophy form lies over the squad's window, so going back closes it first. A second step back
// finds it closed and then closes the window itself.
void SquadTool::BackHandler() {
    UIFormProxy* trophy = GetFormProxy<UIFormSquadTrophy>();
    if (!trophy || trophy->IsClosed()) return CloseSquadHandler();
    trophy->Close().Forget();
}

void SquadTool::SetupFormSquadTrophy(UIFormSquadTrophy& form) {
    // Closes just this form; the tool and the squad's window below stay open.
    Subscribe(form.OnCloseEvent, [this](const UIEventArgs&) { GetFormProxy<UIFormSquadTrophy>()->Close().Forget(); });
    Subscribe(form.CurrentSheetChangedEvent, &Tool::RefreshTopPlayers);
    Subscribe(form.InfoClickedEvent,
              [this](const UIEventArgs&) { GetUIForm<UIFormSquadTrophy>(&UIFormSquadTrophy::ShowInfoPopup); });
    const auto levels =
        InfoTableData::Of(_squadHelper.GetLevelsAndRewardColumnsData(), Texts::SubtitleLevelsAndReward.Text());
    const auto roomForHeaders = [](const std::string& key, InfoColumnData& column) {
        // The level column is 150 wide and the others 96, which leaves room for its header.
        column.CellSize = Vector2{key == "level" ? 150.f : 96.f, 30};
    };
    const auto shares = InfoTableData::Of(_squadHelper.GetTrophyPartByCcColumnsData(roomForHeaders),
                                          L10N::GetLocalizedL10NInfo("squad_trophy_share"));
    form.TrophyFunsInfo->Refresh(levels.get(), shares.get());
    // Comes after the subscriptions, so the handler for a changed sheet is in place.
    // RefreshTopPlayers does nothing for this sheet and fills the other one when the player turns
    // to it.
    form.SetCurrentSheet(UIFormSquadTrophy::SheetType::TrophyFunds);
}

void SquadTool::RefreshTopPlayers() {
    auto* form = GetForm<UIFormSquadTrophy>();
    // The handler runs for each change of sheet, but the list is built for the top players alone.
    if (!form || form->CurrentSheet() != UIFormSquadTrophy::SheetType::TopPlayers) return;
    std::vector<Ref<TopPlayersItem>> players;
    for (const auto& [name, stars] : InvasionCampaignHelper::GetCampaignTop()) {
        const auto player = New<TopPlayersItem>();
        player->PlayerName = name;
        player->Stars = stars;
        players.push_back(player);
        // The rank is the size of the list after the player was added, so the first gets 1 and the
        // second 2. It follows the order of GetCampaignTop, and players with equal stars still get
        // different ranks.
        player->Rank = static_cast<int32_t>(players.size());
    }
    form->UpdateTopPlayersData(std::move(players));
}

// ---- The arrow, which shows a player how to ask for fragments

Task<> SquadTool::CheckHighlights() {
    constexpr float delay = 1, duration = 5;
    // A new call cancels the run before it, so two arrows do not take turns clearing each other.
    const CancellationToken token = _arrow.Restart({ToolCancellationToken()});
    // The pause lets the window settle before the arrow points into it. Unscaled time keeps it the
    // same length when the game's time is slowed or stopped.
    if (co_await Frame::Delay(delay, TimeKind::Unscaled, token).Quietly()) co_return;
    // The form is fetched after the pause, since it may have been closed meanwhile.
    const ControlForm* form = GetForm<ControlForm>();
    if (!form) co_return;
    const auto arrow = New<ArrowData>();
    arrow->Type = ArrowDataType::FORMS_DATA_KEY;
    arrow->UITarget = &form->RequestButtons->CardsRequestSmallButton->rectTransform();
    arrow->Direction = CursorMarkerDirection::North;
    // A marker left from another hint would otherwise stay beside the new one.
    CursorMarkerTool::Clear();
    View()->HighlightData(arrow);
    CursorMarkerTool::Instance().Check();
    // The result is ignored on purpose: whether the time has run out or the run was cancelled, the
    // arrow is cleared.
    co_await Frame::Delay(duration, TimeKind::Unscaled, token).Quietly();
    CursorMarkerTool::Clear();
}

} // namespace orvanta
