/*
 * Runs the tournament side of the rankings window: its tabs, the registration, the two rankings
 * and the arrow that points at the register button. Signals and loaded squad data lead to
 * SetupSquadTournamentLayouts, which redraws the sheet without its ranking. The rankings of squads
 * and players arrive in one answer, and the form's current sheet decides which is drawn. _sheet is
 * the sheet asked for or clicked last, while CurrentSheet tells what the form shows. Registration
 * goes from a question box to a command and then to an immediate send.
 */
#include "tools/leaderboards/TopTool.h"
#include "app/managers/MessagesManager.h"
#include "app/signals/SquadSignals.h"
#include "battle/objects/MapObject.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormTopConstants.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/ui/RectTransform.h"
#include "features/leaderboards/TopHelper.h"
#include "features/squad/SquadDataLoaderHelper.h"
#include "features/squadevents/SquadEventHelper.h"
#include "localisation/L10N.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "sync/commands/SquadActions.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/SquadInfo.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "tools/dialogs/MessageBoxTool.h"
#include "tools/squad/HallOfFameTool.h"
#include "tools/squadevents/TournamentFAQTool.h"
#include "tools/story/CursorMarkerTool.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/dialogs/UIFormMessageBox.h"
#include "ui/widgets/ButtonsSetup.h"
#include "views/base/BuilderMapView.h"

namespace orvanta {

using namespace GlobalConstants;
using Texts = FormTopConstants;
using enum SquadTournamentData::EventStates;

// ---- The sheet

void TopTool::SetupTournament(UIFormTop& form) {
    using Args = const UIEventArgs&;
    SquadEventHelper& events = *Holder::SquadEventHelper;
    // Has to run before _sheet is tested, because it may change it. A window asked for with
    // TopSquads during an active tournament leaves this call with Tournament, and the next line
    // then tells the helper.
    ControlTournamentTabButtonsActivity(form);
    // A window that opens on this sheet gets no tab click, so the helper is told here; later
    // visits reach it through the click handler below.
    if (_sheet == Sheet::Tournament) events.OnSwitchedToTournamentTab();
    Subscribe(form.TournamentButtonClickedCallback, [this, &events](Args) {
        _sheet = Sheet::Tournament;
        events.OnSwitchedToTournamentTab();
    });
    Remember(form.TournamentTopPlayersButtonClickedCallback, Sheet::TournamentTopPlayers);
    Subscribe(form.SquadEventRegisterEvent, &TopTool::SquadsTournamentRegisterEventHandler);
    Subscribe(form.SquadEventInfoEvent, [this](Args) {
        AddChildTool(TournamentFAQTool::Create(View(), TournamentFAQTool::Tabs::Rules)).Forget();
    });
    Subscribe(form.AllTournamentRewardsEvent, [this](Args) {
        AddChildTool(TournamentFAQTool::Create(View(), TournamentFAQTool::Tabs::Rewards)).Forget();
    });
    Subscribe(form.OpenHallOfFameFormEvent, [this](Args) { AddChildTool(HallOfFameTool::Create(View())).Forget(); });
    Subscribe(form.TournamentStateTimeBecameInThePastEvent, &TopTool::OnTournamentStateTimeBecameInThePastEventHandler);
    // The handle may have lost its button; Get then gives null, which PointToUITargetByArrow takes
    // as a reason to remove the arrow.
    Subscribe(form.TournamentRegistrationButtonSetActiveEvent,
              [this](const Handle<ZO_Btn>& button) { PointToUITargetByArrow(button.Get()); });
}

// While squads compete the window opens with them.
void TopTool::ControlTournamentTabButtonsActivity(UIFormTop& form) {
    const bool isActive = Holder::SquadEventHelper->TopTournamentSheetIsActive();
    // Only TopSquads is replaced. A caller who asked for TopPlayers or TopFriends still gets that
    // sheet.
    if (isActive && _sheet == Sheet::TopSquads) _sheet = Sheet::Tournament;
    form.SetTournamentTabButtonActive(isActive);
    // The players' ranking depends on the state of the event and not on isActive, so the two tabs
    // can differ.
    form.SetTournamentTopPlayersTabButtonActive(SquadEventHelper::CurrentTournamentEventStateStartedOrFinished());
}

// One list serves both directions: listen tells whether the handlers are attached or taken off, so
// a pair added here needs no second entry elsewhere.
void TopTool::ListenToTournament(bool listen) {
    const Wiring<TopTool> wire(this, listen);
    SignalBus& bus = *Holder::Signals;
    wire.Signal<SquadsTournamentsChangedSignal>(bus, &TopTool::SetupSquadTournamentLayouts);
    wire.Signal<GotTournamentRegistrationResultSignal>(bus, &TopTool::SetupSquadTournamentLayouts);
    wire.Signal<SquadsTournamentNotificationsChangedSignal>(bus, &TopTool::SetupSquadTournamentLayouts);
    wire(SquadDataLoaderHelper::Instance().SquadDataLoadingComplete, &TopTool::SetupSquadTournamentLayouts);
    // Only a BuilderMapView has this timer. On another view the cast gives null and the progress
    // is not driven from here.
    if (BuilderMapView* base = dynamic_cast<BuilderMapView*>(View()))
        wire(base->BuilderTimer, &TopTool::RefreshTournamentSheetTimerProgress);
}

// Having no squad info, or not being among its members, gives false, so a player whose squad is
// not known yet is treated as an ordinary member.
bool TopTool::IsCommander() {
    const Ref<SquadInfo> squad = Holder::LibModel->OurSquadInfo();
    const Ref<SquadMember> us = squad ? squad->GetSquadMember(Holder::UserInfo->userName()) : nullptr;
    return us && static_cast<SquadMemberRole>(us->type) == SquadMemberRole::commander;
}

void TopTool::SetupSquadTournamentLayouts() {
    UIFormTop* form = GetForm<UIFormTop>();
    if (!form) return;
    SquadEventHelper& events = *Holder::SquadEventHelper;
    const bool isOpen = form->CurrentSheet() == Sheet::Tournament;
    const auto data = events.GetCurrentOrPreviousSquadTournamentData({RegistrationAvailable, Started, Finished});
    // With another sheet open the form gets null instead of the data, yet the call goes on to the
    // notifications, which matter on the other sheets too.
    form->RefreshTournamentSheetWithoutTop(isOpen ? data : nullptr, IsCommander());
    SetNotifications(*form);
}

void TopTool::SetNotifications(UIFormTop& form) {
    const SquadEventHelper& events = *Holder::SquadEventHelper;
    form.SetNotificationForRegistrationButton(events.ShowTournamentRegisterButtonNotification());
    // The mark is there to draw the player to the tab, so it goes out while the tab is open.
    form.SetNotificationForTournamentTab(form.CurrentSheet() != Sheet::Tournament &&
                                         events.ShowTournamentTabButtonNotification());
}

// Called by the builder timer, so it refreshes just the progress and leaves the data and rankings
// alone.
void TopTool::RefreshTournamentSheetTimerProgress() {
    GetUIForm<UIFormTop>([](UIFormTop& form) { form.RefreshTournamentSheetProgressForSquadTourney(); });
}

void TopTool::OnTournamentStateTimeBecameInThePastEventHandler() {
    // The sheet is redrawn whatever follows. New rankings are fetched only if the player is on the
    // tournament sheet and the event has started or finished; when registration opens, for
    // instance, the handler stops at the next line.
    SetupSquadTournamentLayouts();
    if (_sheet != Sheet::Tournament || !SquadEventHelper::CurrentTournamentEventStateStartedOrFinished()) return;
    // Forced, because the event has just changed state; a plain change of sheet passes false.
    LoadTournamentTops(/*force=*/true).Forget();
    GetUIForm<UIFormTop>([](UIFormTop& form) { form.SetTournamentTopPlayersTabButtonActive(true); });
}

// ---- The rankings

TopHelper::RequestParams TopTool::TournamentTopsRequest(bool force) {
    // RegistrationAvailable is left out here, unlike for the sheet: a ranking belongs to a
    // tournament that has begun.
    const auto data = Holder::SquadEventHelper->GetCurrentOrPreviousSquadTournamentData({Started, Finished});
    return {.tournamentId = data->Id,
            .squad_id = Holder::LibModel->squadId,
            .uid = Holder::UserInfo->uniqueIdentifier(),
            .force = force};
}

Task<> TopTool::LoadTournamentTops(bool force) {
    const auto loaded = co_await Holder::TopHelper->GetTournamentTops(TournamentTopsRequest(force))
                            .With(ToolCancellationToken())
                            .Quietly();
    // The awaited result serves only to detect cancellation; the rows are read from TopHelper's
    // TournamentTops.
    if (!loaded.Cancelled) GetUIForm<UIFormTop>([this](UIFormTop& form) { FillTournamentTops(form); });
}

// Puts a separator wherever the place does not rise by exactly one, so the rows must come in order
// of place. Places 1, 2, 3, 50, 51 become 1, 2, 3, separator, 50, 51. Walking from the end keeps
// the indexes still to be visited valid after an insert, and a separator is not compared itself.
// With no rows or a single one the loop does not run.
template <class Row, class Place> static void PartWhereSomeAreLeftOut(std::vector<Ref<Row>>& rows, Place placeOf) {
    for (size_t i = rows.size(); i-- > 1;) {
        if (placeOf(*rows[i]) == placeOf(*rows[i - 1]) + 1) continue;
        const auto gap = New<Row>();
        gap->IsSeparator = true;
        rows.insert(rows.begin() + static_cast<ptrdiff_t>(i), gap);
    }
}

void TopTool::FillTournamentTops(UIFormTop& form) {
    const auto& tops = Holder::TopHelper->TournamentTops;
    // An error counts as a refusal only if it carries a message code, since that code is what the
    // player gets to read.
    const bool isRefused = tops && tops->error && !tops->error->message_code.empty();
    if (isRefused) ShowMessage(L10N::GetLocalizedOrInputValue(tops->error->message_code), MessageDetailsType::Critical);
    // A refusal or a missing answer becomes empty data, so the form is still updated and does not
    // keep rows from an earlier answer.
    const tops::TournamentTopsData data = tops && tops->data && !isRefused ? *tops->data : tops::TournamentTopsData();
    form.UpdateTournamentTopGeneratedAt(data);
    // The form's own sheet decides, as the player may have changed tabs during the wait. Anything
    // but Tournament goes to the players' list.
    if (form.CurrentSheet() == Sheet::Tournament) return FillTournamentTopSquads(form, data);
    FillTournamentTopPlayersForm(form, data);
}

void TopTool::FillTournamentTopSquads(UIFormTop& form, const tops::TournamentTopsData& data) {
    std::vector<Ref<SquadInfo>> rows;
    for (const tops::TournamentSquadInfo& squad : data.squads) {
        const auto row = New<SquadInfo>();
        row->id = squad.squad_id;
        row->name = squad.name;
        row->badge = squad.badge;
        row->lvl = squad.lvl;
        row->members_count = squad.members_count;
        row->tournament_score = squad.score;
        row->place = squad.place;
        row->old_place = squad.old_place;
        rows.push_back(row);
    }
    PartWhereSomeAreLeftOut(rows, [](const SquadInfo& row) { return row.place; });
    form.UpdateTournamentSquadInfoData(rows);
}

void TopTool::FillTournamentTopPlayersForm(UIFormTop& form, const tops::TournamentTopsData& data) {
    std::vector<Ref<TopPlayersItem>> rows;
    for (const tops::TournamentPlayerInfo& player : data.users) {
        const auto row = New<TopPlayersItem>();
        row->PlayerName = player.name;
        row->Rank = player.place;
        row->Level = player.lvl;
        // In this list the Fame fields carry tournament scores.
        row->Fame = player.score;
        row->OldFame = player.old_score;
        row->OldPosition = player.old_place;
        // Positive means the player has climbed: from place 7 to 4 gives 3, from 2 to 5 gives -3.
        // An old place of 0 counts as no earlier place and gives 0, where the subtraction would
        // report a fall.
        row->PositionChange = player.old_place == 0 ? 0 : player.old_place - player.place;
        row->SocialNickname = player.sn;
        row->SocialAvatarUrl = player.pic;
        row->SquadId = player.squad_id;
        row->UserParams = New<UserParams>();
        row->UserParams->hasGoldenPass = player.HasGoldenPass;
        const auto squad = std::ranges::find(data.squads, player.squad_id, &tops::TournamentSquadInfo::squad_id);
        // A player's squad may be absent from the ranked squads; the row then keeps its SquadId
        // but gets no badge, name or level.
        if (squad != data.squads.end()) {
            row->Badge = squad->badge;
            row->CorpName = squad->name;
            row->SquadLevel = squad->lvl;
        }
        rows.push_back(row);
    }
    // Separators go in before the rows are numbered, because Index and mine must count them. With
    // places 1, 2, 3, 50 and the player at 50, the separator takes index 3 and mine becomes 4.
    PartWhereSomeAreLeftOut(rows, [](const TopPlayersItem& row) { return row.Rank; });
    // Stays -1 if the player is not in the list.
    int32_t mine = -1;
    for (int32_t index = 0; index < std::ssize(rows); ++index) {
        rows[index]->Index = index;
        if (mine < 0 && rows[index]->PlayerName == Holder::UserInfo->userName()) mine = index;
    }
    form.UpdateTournamentTopPlayersData(rows, mine);
}

void TopTool::NotInTopSquadsMessage() {
    std::string text = DialogStrings::YourSquadIsNotInTop;
    const auto data = Holder::SquadEventHelper->GetCurrentOrPreviousSquadTournamentData({Started, Finished});
    // The squad's absence gets its own text only on the tournament sheet. Of the two, the
    // present-tense one needs a current tournament in the Started state; a finished or previous
    // one gets the text about the past.
    if (_sheet == Sheet::Tournament && data->SquadState == SquadTournamentData::SquadStates::DontParticipates)
        text = !data->PreviousTournament && data->EventState == Started ? Texts::SquadEventDontParticipatesMessage
                                                                        : Texts::SquadEventDontParticipatesMessagePast;
    ShowMessage(text, MessageDetailsType::Critical);
}

// ---- Registering

void TopTool::SquadsTournamentRegisterEventHandler() {
    // Runs before the squad check, so a click by a player without a squad counts as well.
    Holder::SquadEventHelper->OnRegisterButtonClicked();
    if (!Holder::LibModel->OurSquadInfo())
        return ShowMessage(DialogStrings::NotInSquadText, MessageDetailsType::Critical);
    const bool mayDecide = IsCommander();
    // Takes mayDecide by copy, because the box calls this after the handler has returned.
    const auto ask = [mayDecide](UIFormMessageBox& form) {
        form.SetMessage(mayDecide ? ButtonsSetup::YesNoClose : ButtonsSetup::YesClose, Texts::SquadEventRegisterTitle,
                        mayDecide ? std::string(Texts::SquadEventRegisterMessage)
                                  : std::string(Texts::SquadEventRegisterNotCommanderMessage));
        form.SetupYesButtonText(mayDecide ? std::string(Texts::SquadEventRegisterDialogButton)
                                          : std::string(DialogStrings::Ok));
    };
    MessageBoxOptions question{.Modal = true, .SetUp = ask};
    // For anyone but the commander the button just says Ok and gets no action, so RegisterSquad is
    // reached only through a commander's yes.
    if (mayDecide) question.Yes = Owned(this, [this](const UIEventArgs&) { RegisterSquad(); });
    AddMessageBoxTool(std::move(question)).Forget();
}

void TopTool::RegisterSquad() {
    const MapObject* squad = View()->FindSquad();
    if (!squad) return zoLog::Error(this, "SquadEventRegisterEventHandler -> View.FindSquad() == null");
    const auto registration = New<RegisterSquadInTournament>(squad->Code(), squad->ObjectId());
    // A refused command ends here, before the state changes, so the sheet goes on offering
    // registration.
    if (!ExecuteAction(registration, /*showMessage=*/true)) return;
    // Set before the redraw at the end, which then shows the registration under way. The two calls
    // between push the command out now instead of leaving it to wait in the queue.
    Holder::SquadEventHelper->SetRegistrationProcessState();
    Holder::LibProcessor->ProcessRequests(true);
    Holder::SyncQueue->SendAllRequestsImmediately();
    SetupSquadTournamentLayouts();
}

// ---- The arrow, which leads a player to the register button once

void TopTool::PointToUITargetByArrow(ZO_Btn* target) {
    // This test stands before the flag is spent: a button that is still hidden does not use up the
    // one showing of the arrow. It also takes down a running arrow when its button disappears.
    if (!target || !target->GetSceneObject().ActiveInHierarchy()) return StopPointToUITargetByArrow();
    // exchange clears the flag, so a later activation of the button stops here and leaves a
    // running arrow alone.
    if (!std::exchange(_data.PointArrowToRegistrationButton, false)) return;
    const auto arrow = New<ArrowData>();
    arrow->UITarget = &target->rectTransform();
    arrow->Type = ArrowDataType::FORMS_DATA_KEY;
    arrow->Direction = CursorMarkerDirection::North;
    CursorMarkerTool::Clear(); // Nobody else waits for a tap on it.
    View()->HighlightData(arrow);
    CursorMarkerTool::Instance().Check();
    // _arrow keeps hold of this wait so that StopPointToUITargetByArrow can cancel it.
    HideUITargetArrow(_arrow.Restart({ToolCancellationToken()})).Forget();
}

Task<> TopTool::HideUITargetArrow(CancellationToken token) {
    // In whole seconds of server time, and the comparison below is strict: with a start at 1000
    // and a duration of 5, the arrow goes when the clock reads 1006.
    const int32_t at = Holder::SyncQueue->ServerTimeSec() + _data.PointArrowToRegistrationButtonTime;
    // Quietly gives true if the wait was cancelled. The marker is then left alone, because whoever
    // cancelled sees to it: StopPointToUITargetByArrow clears it itself.
    if (!co_await Frame::Until([at] { return at < Holder::SyncQueue->ServerTimeSec(); }, token).Quietly())
        CursorMarkerTool::Clear();
}

void TopTool::StopPointToUITargetByArrow() {
    // Clear is static and would also remove a marker set by another tool, so it is called only
    // while this tool's own arrow is running.
    if (!_arrow.IsRunning()) return;
    _arrow.Cancel();
    CursorMarkerTool::Clear();
}

} // namespace orvanta
