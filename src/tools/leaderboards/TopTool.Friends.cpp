/*
 * Fills the friends sheet of the rankings window, hands out invitation rewards and sends
 * invitations. Opening the sheet redraws the reward counter at once, then waits for the friends
 * list, turns it into rows and sorts them. An invitation goes through the web portal's own dialog
 * where there is one, and otherwise as a shared link. The coroutines are started without being
 * awaited and may finish after the player has moved on, so they check for that before they touch
 * the form. _canShowInvite carries the portal's answer to the counter, and _shortUrlRequested
 * keeps link requests from overlapping.
 */
#include "tools/leaderboards/TopTool.h"
#include "app/managers/MessagesManager.h"
#include "config/Names.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/ShareStrings.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/text/Format.h"
#include "engine/outside/Accounts.h"
#include "features/leaderboards/TopHelper.h"
#include "features/quests/TasksHelper.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "platform/account/ZoIdWebGLLib.h"
#include "platform/friends/FriendsManager.h"
#include "platform/links/GameShorter.h"
#include "platform/links/SharingHelpers.h"
#include "platform/statistics/AnalyticsHelpers.h"
#include "sync/commands/QuestActions.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "tools/hud/MainBuilderTool.h"
#include "tools/quests/QuestDetails.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/Shown.h"
#include "ui/rewards/UIInviteRewardWidget.h"
#include "views/map/MapView.h"

namespace orvanta {

void TopTool::SetupFriends(UIFormTop& form) {
    Remember(form.TopFriendsButtonClickedCallback, Sheet::TopFriends);
    Subscribe(form.InviteFriendEvent, [this](const UIEventArgs&) { InviteFriends().Forget(); });
    Subscribe(form.FacebookClickEvent, [this](const UIEventArgs&) {
        _facebook.SendAppRequest(GlobalConstants::ShareStrings::FBShareDescription.Text());
    });
    SetShown(form.FacebookButton, _facebook.IsLoggedIn());
    UpdateInviteAchievements();
    // Not awaited: the window opens without the answer, and the counter is drawn again once it
    // comes.
    FindOutWhoMayInvite().Forget();
}

// The web portal may have no invitations.
Task<> TopTool::FindOutWhoMayInvite() {
    // Quietly turns a cancellation into a flag instead of an exception. A window closed in the
    // meantime therefore leaves on the next line, before _canShowInvite is written.
    const auto answer = co_await _analytics.CanShowInviteFriendsButton().With(ToolCancellationToken()).Quietly();
    if (answer.Cancelled) co_return;
    _canShowInvite = answer.Value;
    UpdateInviteRewardCounter();
}

void TopTool::UpdateInviteRewardCounter() {
    GetUIForm<UIFormTop>([this](UIFormTop& form) {
        form.UpdateInviteRewardCounter(Holder::LibModel->GetFromOurWorldNoDry(WorldSections::User, "friends", "total"),
                                       _canShowInvite);
    });
}

// Initialize calls this with true and UnsubscribeToEvents with false, and the wire calls run both
// times. ClaimEvent belongs to the widget's class rather than to one form, which is why it is
// hooked up here and not in SetupFriends.
void TopTool::ListenToFriends(bool listen) {
    const Wiring wire(this, listen);
    if (listen) HearOnTop(this, UIInviteRewardWidget::ClaimEvent, &TopTool::ClaimInviteAchievementHandler);
    wire(Holder::LibProcessor->QuestStartedCallback, &TopTool::UpdateInviteAchievements);
    wire(Holder::LibProcessor->QuestFinishedCallback, &TopTool::UpdateInviteAchievements);
}

void TopTool::FillFriendsTop() {
    // Uses the numbers already in the model, so the counter need not wait for the friends list.
    UpdateInviteRewardCounter();
    BindFriendsAndRefreshScroll().Forget();
}

// The player may have left the sheet, or the window, before the server answers.
Task<> TopTool::BindFriendsAndRefreshScroll() {
    const CancellationToken token = ToolCancellationToken();
    // The awaited value is true on failure, not on success.
    const bool hasFailed = co_await Holder::FriendsManager->BindFriendsWithTimeout(token);
    if (token.IsCancelled()) co_return;
    GetUIForm<UIFormTop>([&](UIFormTop& form) {
        // Asks the form for the sheet on show, so a late answer does not fill a list the player
        // has left.
        if (form.CurrentSheet() != Sheet::TopFriends) return;
        if (hasFailed) return form.ShowFriendsAreMissing();
        // The player's own name has to go before UniqueFriends is read, or it would be listed
        // among the friends.
        Holder::FriendsManager->RemoveFriendByName(Holder::UserInfo->userName());
        RefreshFormByBindedFriends(form, Holder::FriendsManager->UniqueFriends());
    });
}

void TopTool::RefreshFormByBindedFriends(UIFormTop& form, const std::vector<Ref<Friend>>& friends) {
    UpdateInviteRewardCounter();
    form.UpdateTopFriendsScrollData(ConvertFriendsToTopPlayerItemDataType(friends));
}

std::vector<Ref<TopPlayersItem>>
TopTool::ConvertFriendsToTopPlayerItemDataType(const std::vector<Ref<Friend>>& friends) {
    std::vector<Ref<TopPlayersItem>> rows;
    for (const Ref<Friend>& known : friends) {
        const auto row = New<TopPlayersItem>();
        row->PlayerName = known->Name;
        row->SocialName = known->SocialName;
        row->SocialAvatarUrl = known->PicURL;
        row->UserParams = known->UserParams;
        row->Fame = known->Fame;
        row->OldFame = known->OldFame;
        row->Level = known->Level;
        row->SquadId = known->SquadId;
        row->SquadLevel = known->SquadLvl;
        row->Badge = known->SquadBadge;
        row->CorpName = known->SquadName;
        row->ShowBadgetName = false;
        // The button needs all four conditions. In a Kakao build, with the player in a squad, a
        // friend with SquadId 0 gets it, while one with SquadId 7 does not, being in a squad
        // already.
        row->InviteToSquadButtonIsActive = PlatformHelper::IsKakaoBuild && known->SquadId == 0 &&
                                           Holder::LibModel->IsInSquad() && known->Name != Holder::UserInfo->userName();
        rows.push_back(row);
    }
    // Orders the rows in place, so it has to follow the loop; its result is not used.
    Holder::TopHelper->SortTopPlayersItemsByFameAndGetMyIndex(rows, /*startRank=*/0);
    return rows;
}

// ---- Invitations

void TopTool::UpdateInviteAchievements() {
    const Ref<MainBuilderTool> root = As<MainBuilderTool>(View()->ActiveTool());
    UIFormTop* form = GetForm<UIFormTop>();
    // Quest events can come while another tool is active or the form is not there; then there is
    // nothing to refresh.
    if (!root || !form) return;
    // The quests are set up anew before the next line reads them, so a reward just claimed shows
    // in the redrawn list.
    Holder::TasksHelper->InitTasks(/*force=*/true, TasksHelper::FilterTypes::None);
    form->RefreshInviteAchievements(root->GetInviteFriendsQuests());
}

void TopTool::ClaimInviteAchievementHandler(const Ref<QuestDetails>& quest) {
    // The test of Rewarded comes first, so no command is run for a quest already paid out. A
    // refused command leaves Rewarded as it was, and the player can try again.
    if (quest->Rewarded || !New<GetQuestRewardAction>(quest->Id)->ExecuteAction()) return;
    quest->Rewarded = true; // A second tap comes too late.
    View()->SendActions(/*notifyNow=*/true);
    UpdateInviteAchievements();
}

Task<> TopTool::InviteFriends() {
    if (!co_await TryInviteFriendsBySocial()) co_await ShareInviteUrl();
}

// True means the portal's invitation call has finished. A different platform, a missing capability
// or an exception gives false, which sends InviteFriends on to the link.
Task<bool> TopTool::TryInviteFriendsBySocial() {
    if (!PlatformHelper::IsZoIdWebGlPlatform()) co_return false;
    try {
        const ZoIdSdkAdapterInfoDto info = co_await _webPortal.SdkGetInfo();
        const auto& offered = info.Social.Capabilities;
        // Being on the portal is not enough: it lists what it offers, and without FriendsInvite
        // the call below is not tried.
        if (std::ranges::count(offered, EZoIdSdkAdapterInfoSocialCapability::FriendsInvite) == 0) co_return false;
        co_await _webPortal.SdkInviteFriends({std::string(GlobalConstants::ShareStrings::FBShareDescription), {}});
        co_return true;
    } catch (const std::exception& failure) {
        zoLog::Warn(this, Format("ZoIdWebGLLib.SdkInviteFriends(...) failed: {0}", failure.what()));
        co_return false;
    }
}

Task<> TopTool::ShareInviteUrl() {
    // exchange sets the flag and returns its former value. The first tap gets false and goes on; a
    // second tap during the request gets true and leaves, before it can show another spinner.
    if (std::exchange(_shortUrlRequested, true)) co_return;
    Holder::MessagesManager->ShowSpinner();
    bool isShared = false;
    try {
        const Ref<GameShorter> link = Holder::GameShorterFactory.Create(GameShorterParams("top_friends"));
        co_await link->Request();
        co_await Holder::SharingHelpers->ShareIngame(link->CurrentUrl());
        isShared = true;
    } catch (const std::exception&) {
        zoLog::Error(this, "The invitation was not shared", std::current_exception());
    }
    // Placed after the try block so that success and a caught failure both hide the spinner and
    // free the flag for the next tap.
    Holder::MessagesManager->HideSpinner();
    _shortUrlRequested = false;
    // The waits above do not take the tool's token, so the window may be closing by now; then the
    // failure stays in the log without a message.
    if (!isShared && !IsDestroying()) ShowMessage(GlobalConstants::DialogStrings::NetworkError);
}

} // namespace orvanta
