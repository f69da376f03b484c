/*
 * Shows the window with the rankings of players, squads and friends, the tournament and the TV
 * sheet, and carries out what the player does with a row. SetupFormTop subscribes to the form and
 * then selects a sheet; the form's change event leads to CurrentSheetHandler, which starts the
 * loading for that sheet. The loaders wait under the tool's token, drop a cancelled answer and
 * build the rows from the response TopHelper keeps. _sheet holds the sheet asked for or clicked
 * last, and _data holds requests that are used up once, such as a player to scroll to.
 */
#include "tools/leaderboards/TopTool.h"

#include "app/managers/BlurScreenManager.h"
#include "app/managers/MessagesManager.h"
#include "config/Names.h"
#include "config/texts/FormFriendsStrings.h"
#include "config/texts/LoadingTextStrings.h"
#include "config/texts/SquadErrorCodes.h"
#include "core/services/StaticDependenciesHolder.h"
#include "features/chat/ChatMuteHelper.h"
#include "features/leaderboards/TopHelper.h"
#include "features/replay/TvHelper.h"
#include "features/rewards/NickNameHelper.h"
#include "features/squad/SquadDataLoaderHelper.h"
#include "features/squadevents/SquadEventHelper.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "platform/social/SocialConnectionHelper.h"
#include "sync/commands/RaidActions.h"
#include "sync/commands/SquadActions.h"
#include "tools/chain/CommandOn.h"
#include "tools/chain/ToolForms.h"
#include "tools/hud/MainBuilderTool.h"
#include "tools/profile/UserProfileTool.h"
#include "tools/replay/TvSheet.h"
#include "tools/squad/SquadInfoTool.h"
#include "ui/replay/UIOrvantaTVWidget.h"
#include "views/map/MapView.h"

namespace orvanta {

using namespace GlobalConstants;

// The three services are kept as references, so they have to outlive the tool.
TopTool::TopTool(MapView* view, Sheet sheet, Data data, ZoIdWebGLLib& webPortal, AnalyticsHelpers& analytics,
                 SocialNetwork& facebook)
    : ToolBase(view)
    , _webPortal(webPortal)
    , _analytics(analytics)
    , _facebook(facebook)
    , _sheet(sheet)
    , _data(std::move(data)) {}

// Defined here, where TvSheet is a complete type, as the unique_ptr in _tv needs that to delete
// it.
TopTool::~TopTool() = default;

// The factory adds the portal, analytics and social network that the constructor needs, so callers
// name just the view and the sheet.
Ref<TopTool> TopTool::Create(MapView* view, Sheet sheet) {
    return Holder::TopToolFactory.Create(view, sheet, Data());
}

Ref<TopTool> TopTool::GetTool(MapView* view, const Value& data) {
    // Without a value the window starts at TopSquads, which SetupTournament may still turn into
    // Tournament. A number is cast as it is, so it must be a value of Sheet.
    return Create(view, data.IsNone() ? Sheet::TopSquads : static_cast<Sheet>(data.ToInt()));
}

// The cast drops the fraction, because the arrow is timed in whole server seconds: 2.9 becomes 2.
Ref<TopTool> TopTool::CreateForTournamentRegistration(MapView* view, float arrowSeconds) {
    return Holder::TopToolFactory.Create(
        view, Sheet::Tournament,
        Data{.PointArrowToRegistrationButton = true,
             .PointArrowToRegistrationButtonTime = static_cast<int32_t>(arrowSeconds)});
}

// ---- The window

void TopTool::Initialize() {
    ListenToTournament(true);
    ListenToFriends(true);
}

void TopTool::UnsubscribeToEvents() {
    // Mirrors Initialize: whatever is wired there has to be released here.
    ListenToTournament(false);
    ListenToFriends(false);
    // The arrow is drawn by another tool and would otherwise stay on the screen after this window
    // has gone.
    StopPointToUITargetByArrow();
}

Task<> TopTool::SetupTool(CancellationToken token) {
    co_await ToolBase::SetupTool(std::move(token));
    const Handle<UIFormTop> form = co_await SetupUIFormAsync<UIFormTop>();
    // Setup counts as done only after the opening animation. The form may be missing, or the tool
    // already closing, once the wait above ends, so both are checked.
    if (form && !IsDestroying()) co_await form->WaitOpenAnimation(ToolCancellationToken());
}

void TopTool::AddAllForms() {
    ShowFormModal<UIFormTop>([this](UIFormTop& form) { SetupFormTop(form); });
    // Not awaited; SetupSquadTournamentLayouts runs when the loader reports completion, through
    // the wiring in ListenToTournament.
    SquadDataLoaderHelper::Instance().GetSquadInfo(/*force=*/false, /*squadWarId=*/{});
}

// Only records the choice. The loading follows from the form's own change event.
void TopTool::Remember(const UIAction<>& clicked, Sheet sheet) {
    Subscribe(clicked, [this, sheet](const UIEventArgs&) { _sheet = sheet; });
}

void TopTool::SetupFormTop(UIFormTop& form) {
    using Name = const std::string&;
    Subscribe(form.OnCloseEvent, [this](const UIEventArgs&) { Destroy(false); });
    Subscribe(form.CurrentSheetChangedEvent, &TopTool::CurrentSheetHandler);
    Remember(form.TopPlayersButtonClickedCallback, Sheet::TopPlayers);
    Remember(form.TopSquadsButtonClickedCallback, Sheet::TopSquads);
    Subscribe(form.OnVisitEvent, [this](Name name) { OnVisit(name); });
    Subscribe(form.OnProfileEvent, [this](Name name) { AddProfileTool(name, "", /*showViewSquadButton=*/true); });
    Subscribe(form.OnAttackEvent, [this](Name name) { OnAttack(name); });
    Subscribe(form.OnViewSquadEvent, [this](std::optional<int32_t> squadId) { ViewSquadHandler(squadId); });
    Subscribe(form.LeaderBoardEvent, &TopTool::LeaderBoardHandler);
    Subscribe(form.InviteToSquadEvent, [this](Name name) { InviteToSquadHandler(name); });
    Subscribe(form.NotInSquadMessageEvent, [this](const UIEventArgs&) {
        ShowMessage(SquadErrorCodes::YouAreNotInSquad, MessageDetailsType::Critical);
    });
    Subscribe(form.NotInTopSquadsMessageEvent, &TopTool::NotInTopSquadsMessage);
    Subscribe(form.TopPlayerScrollPopulatedEvent, [this](const UIEventArgs&) {
        // exchange empties the name, so the list jumps to the player the first time it is filled
        // and stays where the player left it afterwards.
        const std::string player = std::exchange(_data.PlayerToScroll, "");
        if (!player.empty()) GetForm<UIFormTop>()->ScrollToPlayer(player);
    });
    Subscribe(form.OrvantaTVEvent, [this](const UIEventArgs&) {
        Holder::TVHelper->SaveTimestamp();
        _sheet = Sheet::OrvantaTV;
    });
    _tv = std::make_unique<TvSheet>(*this, *form.OrvantaTVWidget);
    SetupFriends(form);
    SetupTournament(form);
    // Comes last on purpose. The change handler must be subscribed and _tv created, since the
    // first sheet may be the TV one, and SetupTournament may just have replaced _sheet.
    form.SetCurrentSheet(_sheet);
}

void TopTool::CurrentSheetHandler() {
    const UIFormTop* form = GetForm<UIFormTop>();
    if (!form) return;
    if (form->CurrentSheet() == Sheet::TopPlayers) LoadTopUsers().Forget();
    if (form->CurrentSheet() == Sheet::TopSquads) {
        // The two loads run side by side, and each updates its own part of the form when it is
        // done.
        LoadTopSquads().Forget();
        LoadSquadCompetition().Forget();
    }
    if (form->CurrentSheet() == Sheet::TopFriends) FillFriendsTop();
    if (form->CurrentSheet() == Sheet::Tournament || form->CurrentSheet() == Sheet::TournamentTopPlayers)
        LoadTournamentTops(/*force=*/false).Forget();
    if (form->CurrentSheet() == Sheet::OrvantaTV) _tv->Open();
    // Runs for the other sheets too: it clears the tournament part and updates the marks on the
    // tabs.
    SetupSquadTournamentLayouts();
}

// ---- Players and squads

Task<> TopTool::LoadTopUsers() {
    const auto loaded = co_await Holder::TopHelper->GetTopUsers().With(ToolCancellationToken()).Quietly();
    // The form is looked up again after the wait and not held across it, as it may have been
    // closed.
    if (!loaded.Cancelled) GetUIForm<UIFormTop>([this](UIFormTop& form) { RefreshTopUsers(form); });
}

Task<> TopTool::LoadTopSquads() {
    const auto loaded = co_await Holder::TopHelper->GetSquadsTop().With(ToolCancellationToken()).Quietly();
    if (!loaded.Cancelled) GetUIForm<UIFormTop>([this](UIFormTop& form) { RefreshTopSquads(form); });
}

Task<> TopTool::LoadSquadCompetition() {
    const auto loaded = co_await Holder::TopHelper->GetSquadsChallengeInfo().With(ToolCancellationToken()).Quietly();
    if (loaded.Cancelled) co_return;
    GetUIForm<UIFormTop>([](UIFormTop& form) { form.ShowSquadCompetition(Holder::TopHelper->SquadChallengeResponse); });
}

void TopTool::RefreshTopUsers(UIFormTop& form) {
    const auto& top = Holder::TopHelper->TopUsersResponse;
    std::vector<Ref<TopUserViewModelBase>> rows;
    form.MyIndex = -1;
    const auto add = [&](TopUserInfo info) {
        // Taken before the push, so the size is the index this row will get. The first match wins
        // if the player is in both lists. With three top users, the gap and the player second in
        // the other list, MyIndex is 3 + 1 + 1 = 5.
        if (info.IsItMe && form.MyIndex < 0) form.MyIndex = static_cast<int32_t>(rows.size());
        rows.push_back(New<TopUserViewModelBase>());
        rows.back()->SetModel(std::move(info));
    };
    const auto addUser = [&](const Halvex::TopUser& user) {
        TopUserInfo info{.User = user};
        info.IsItMe = user.Name == Holder::UserInfo->userName();
        info.UserParams = New<UserParams>();
        // For the player's own row the local state counts, not the response, which may be older.
        info.UserParams->hasGoldenPass = info.IsItMe ? Holder::NickNameHelper->GoldNickName() : user.HasGoldenPass;
        // Without a squad id or a list of squads, info.Squad keeps its default.
        if (user.SquadId && top->TopUsersSquads) {
            const auto squad = top->TopUsersSquads->Find(*user.SquadId);
            if (squad) info.Squad = *squad;
        }
        add(std::move(info));
    };
    // An empty top list leaves out EpsilonUsers as well, and the form is refreshed with no rows.
    if (top && top->TopUsers && !top->TopUsers->empty()) {
        for (const Halvex::TopUser& user : *top->TopUsers) addUser(user);
        if (top->EpsilonUsers && !top->EpsilonUsers->empty()) {
            // The empty entry makes a gap.
            add({});
            for (const Halvex::TopUser& user : *top->EpsilonUsers) addUser(user);
        }
    }
    form.RefreshTopPlayers(rows);
}

void TopTool::RefreshTopSquads(UIFormTop& form) {
    const auto& top = Holder::TopHelper->TopSquadsResponse;
    std::vector<Ref<TopSquadViewModelBase>> rows;
    // Both branches give a vector by value, which lives until the loop ends. A missing response
    // and a missing list alike give no rows, so the form is still refreshed.
    for (const Halvex::TopSquad& squad :
         top ? top->TopSquads.value_or(std::vector<Halvex::TopSquad>()) : std::vector<Halvex::TopSquad>()) {
        rows.push_back(New<TopSquadViewModelBase>());
        rows.back()->SetModel({squad, squad.SquadId == Holder::LibModel->squadId});
    }
    form.RefreshSquadInfo(rows);
}

// ---- What can be done with a row

void TopTool::OnVisit(const std::string& name) {
    Visit("", name, /*isBot=*/false, /*squadwarBase=*/false, /*squad_id=*/-1);
}

void TopTool::OnAttack(const std::string& name) {
    const auto scan = New<ScanAction>(/*pvp=*/1, std::nullopt, /*check_shield=*/1, /*hijack_mode=*/false);
    // The opponent has to be set before the command runs.
    scan->SetForceOpponentNAME(name);
    // A refused scan leaves the window open with its message; the loading screen and the closing
    // belong to an accepted one.
    if (!ExecuteAction(scan, /*showMessage=*/true)) return;
    Holder::BlurScreenManager->SetBlurScreen(LoadingTextStrings::Loading, /*showButton=*/true, /*isScan=*/false);
    Destroy(false);
}

void TopTool::LeaderBoardHandler() {
    SocialConnectionHelper& connection = *Holder::SocialConnectionHelper;
    // The leaderboard opens only with a connection, while the dialog call is made either way and
    // decides for itself.
    if (connection.CheckConnection(SocialType::gc)) Holder::Social->ShowLeaderboardsGuiPlatformDependant();
    connection.ShowConnectionDialogIfNeeded();
}

void TopTool::ViewSquadHandler(std::optional<int32_t> squadId) {
    if (!squadId) return;
    // Closes a child tool opened earlier, such as a profile, before the squad window takes its
    // place. This happens even if the login check below then stops the rest.
    RemoveChildTool(false);
    const Ref<MainBuilderTool> root = As<MainBuilderTool>(View()->ActiveTool());
    if (!root || !root->OpenLoginCheck()) return;
    SquadInfoTool::Options shown{.SquadId = *squadId, .TournamentMode = _sheet == Sheet::Tournament};
    if (shown.TournamentMode) {
        const auto data = Holder::SquadEventHelper->GetCurrentOrPreviousSquadTournamentData(
            {SquadTournamentData::EventStates::Started, SquadTournamentData::EventStates::Finished});
        // The id is set for a finished tournament only; for a running one TournamentId stays
        // unset.
        if (data->EventState == SquadTournamentData::EventStates::Finished) shown.TournamentId = data->Id;
    }
    AddChildTool(SquadInfoTool::Create(View(), std::move(shown))).Forget();
}

void TopTool::InviteToSquadHandler(const std::string& name) {
    const MapObject* squad = View()->FindSquad();
    if (!squad || !Holder::LibModel->IsInSquad())
        return ShowMessage(ActionsErrorsCodes::GetLocalizedValue(ActionsErrorsCodes::NotInSquad),
                           MessageDetailsType::Critical);
    // A player already invited gets no second command, but the same message is shown.
    if (!InviteToSquadHelper::IsInvited(name)) {
        const auto invitation = New<SquadInviteFriend>(squad->Code(), squad->State(), squad->ObjectId(), name);
        if (!ExecuteAction(invitation, /*showMessage=*/true)) return;
        // Recorded only after the command was accepted, so a refused invitation can be sent again.
        InviteToSquadHelper::SendInvitation(name);
    }
    ShowMessage(FormFriendsStrings::InvitationHasBeenSent);
}

} // namespace orvanta
