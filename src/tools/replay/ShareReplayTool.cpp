/*
 * Shares one battle replay, either to the squad's chat or through a link outside the game.
 * AddAllForms opens a single message form: its apply button leads to ShareOutside and its optional
 * button to ShareToSquad, each started without being awaited and both held behind the one
 * _isSharing flag. A success either way ends in Shared, which counts it, calls the caller back and
 * closes the tool. The squad way is also limited by a waiting time whose start is kept in the
 * stored preferences.
 */
#include "tools/replay/ShareReplayTool.h"

#include "app/managers/MessagesManager.h"
#include "app/root/AppGlobalState.h"
#include "config/ConfigConstants.h"
#include "config/GlobalConstants.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/ShareStrings.h"
#include "config/texts/SquadErrorCodes.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "model/world/LibModel.h"
#include "net/hub/HalvexGameChat.h"
#include "platform/account/UserInfo.h"
#include "platform/links/GameShorter.h"
#include "platform/links/SharingHelpers.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "platform/social/Social.h"
#include "sync/commands/RaidActions.h"
#include "sync/queue/SyncQueue.h"
#include "tools/chain/ToolForms.h"
#include "tools/dialogs/MessageBoxTool.h"
#include "ui/dialogs/UIFormMessageBox.h"
#include "ui/dialogs/UIFormMessageInputYesNo.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/text/InputProxy.h"
#include "ui/widgets/ButtonsSetup.h"
#include "views/battle/BattleMapView.h"
#include "views/map/MapView.h"

namespace orvanta {

using namespace GlobalConstants;

constexpr std::string_view SharedTimeKey = GlobalConstants::REPLAY_SHARED_TIMESTAMP_KEY;

ShareReplayTool::ShareReplayTool(MapView* view, ShareReplayParams replayParams, Callback<void()> sharedCallback)
    : ToolBase(view)
    , _replayParams(std::move(replayParams))
    , _sharedCallback(std::move(sharedCallback)) {}

// The tutorial comes first and overrules the rest. Outside a squad the player needs a linked
// account: Facebook on any platform, or Game Center or Google Play Games except on an iPhone. So a
// player there with Game Center alone and no squad gets false.
bool ShareReplayTool::IsShareReplayEnabled() {
    if (!Holder::LibModel->TutorialCompleted()) return false;
    if (Holder::LibModel->IsInSquad()) return true;
    const Ref<User> user = Holder::Social->GetUser();
    return user &&
           (user->HasFacebook() || (user->HasGameCenterOrGooglePlayGameServices() && !PlatformHelper::IPhonePlayer()));
}

// With share_any_squad set, it does not matter who fought. Otherwise the player's own name has to
// be the attacker's or the defender's.
bool ShareReplayTool::IsOurReplay() const {
    const std::string& name = Holder::UserInfo->userName();
    return _replayParams.share_any_squad || name == _replayParams.attacker_name || name == _replayParams.defender_name;
}

// The seconds left of the wait; zero or less means that sharing is allowed. When 600 seconds have
// passed the result is 1800 + 1 - 600 = 1201. At exactly 1800 it is still 1, so the wait ends at
// 1801. With no time stored, the default 0 makes the whole server time count as passed.
int32_t ShareReplayTool::SecondsToWait() {
    const int32_t passed = Holder::SyncQueue->ServerTimeSec() - Holder::StoredPrefsManager->GetInt(SharedTimeKey, 0);
    return TimeToShareAgainInSeconds + 1 - passed;
}

bool ShareReplayTool::CanShareReplayToSquad() const {
    return Holder::LibModel->IsInSquad() && IsOurReplay() && SecondsToWait() <= 0;
}

void ShareReplayTool::AddAllForms() {
    ShowFormModal<UIFormMessageInputYesNo>([this](UIFormMessageInputYesNo& form) {
        form.SetupFormWithTextAboveInputBox(
            {.TitleText = ShareStrings::ReplayShareDialogTitle,
             .ApplyButtonText = DialogStrings::Ok,
             .PromptText = ShareStrings::ReplaySharePrompt,
             .MaxMessageSymbolsCount = ConfigConstants::squad_message_from_commander_max_length,
             .GenerateApplyCallbackEvenIfMessageIsEmpty = true,
             .ShowApplyButton = !PlatformHelper::IsWebGl},
            ShareStrings::ReplayShareToSquadCustomMessageLabel);
        // The last argument is true when a share to the squad would be refused. It is worked out
        // once, as the form is set up, so ShareToSquadHandler has to test the same conditions
        // again on the click.
        form.ShowOptionalButton(ShareStrings::ReplayShareSquadBtn, !CanShareReplayToSquad());
        Subscribe(form.OnApplyCallback, &ShareReplayTool::NativeShareEventHandler);
        Subscribe(form.OnOptionalCallback, &ShareReplayTool::ShareToSquadHandler);
        Subscribe(form.OnCancelCallback, &ShareReplayTool::Close);
    });
}

// A pause, a cancel and a finished share can each lead here, so the guard makes a repeated call do
// nothing. When the tool lies over a battle view in the Replay state, that replay is resumed
// before the tool goes; in another state the view is left as it is.
void ShareReplayTool::Destroy(bool stopAllJobs) {
    if (IsDestroying()) return;
    auto* battle = dynamic_cast<BattleMapView*>(View());
    if (battle && Holder::AppGlobalState->AppState == AppState::Replay) battle->ResumeReplay();
    ToolBase::Destroy(stopAllJobs);
}

void ShareReplayTool::Refuse(std::string title, std::string message) {
    const auto tell = [=](UIFormMessageBox& form) { form.SetMessage(ButtonsSetup::Yes, title, message); };
    AddMessageBoxTool({.Modal = true, .SetUp = tell}).Forget();
}

// Goes through the conditions of CanShareReplayToSquad one by one, so that each has its own
// answer. The first two refusals open a message box and do not close this tool, while an
// unfinished wait is told in a passing message and does close it.
void ShareReplayTool::ShareToSquadHandler() {
    if (!Holder::LibModel->IsInSquad())
        return Refuse(SquadErrorCodes::YouAreNotInSquad, SquadErrorCodes::CannotShareReplayToSquad);
    if (!IsOurReplay()) return Refuse(ShareStrings::CannotShareThisReplay, ShareStrings::YouCanShareOnlyYourReplays);
    if (const int32_t wait = SecondsToWait(); wait > 0) {
        ShowMessage(FormatOrAsIs(DialogStrings::WaitShareReplay.Text(),
                                 FormUtility::FormatSeconds(wait, /*returnThree=*/false, /*shortTimeNames=*/true)));
        return Close();
    }
    // The exchange returns the old value, so a second click while a share is under way starts
    // nothing.
    if (!std::exchange(_isSharing, true)) ShareToSquad().Forget();
}

Task<> ShareReplayTool::ShareToSquad() {
    const ShareReplayParams& replay = _replayParams;
    const auto* form = GetForm<UIFormMessageInputYesNo>();
    const bool hasOwnWords = form && form->input->Message() != form->input->Prompt();
    // A text equal to the prompt counts as no words of the player's own, and so does a missing
    // form. The words are copied here, before the await, so nothing after it depends on the form
    // still being there.
    const std::string words = hasOwnWords ? form->ControlMessageMaxSymbolsCount(form->input->Message()) : "";
    const auto sent =
        co_await Holder::HalvexGameChat->SendReplayToSquadRoom({.Attacker = replay.attacker_name,
                                                                .Defender = replay.defender_name,
                                                                .AttackerUserParams = replay.attacker_user_params,
                                                                .DefenderUserParams = replay.defender_user_params,
                                                                .ReplayIdent = replay.replay_ident,
                                                                .AttackerName = replay.attacker_name,
                                                                .AttackerSquad = replay.opponent_squad,
                                                                .AttackerSquadBadge = replay.opponent_squad_badge,
                                                                .Stars = replay.stars,
                                                                .TrophyCount = replay.fame_count,
                                                                .IsAttack = replay.is_attack,
                                                                .DamagePercent = replay.damage_percent,
                                                                .IsSquadWarReplay = replay.squad_war_replay});
    // Cleared before the result is looked at, so that after a network error the player can try
    // again from the same form.
    _isSharing = false;
    if (sent.IsError()) co_return ShowMessage(DialogStrings::NetworkError);
    // The words follow as a message of their own, once the replay has been accepted. Nobody waits
    // for it, so its failure does not undo the share.
    if (!words.empty()) Holder::HalvexGameChat->SendMessageToSquadRoom(words, {}, {}).Forget();
    ShowMessage(DialogStrings::ReplaySharedToSquad);
    // The wait is counted from here, after a success only; a failed send does not use up the
    // player's turn.
    Holder::StoredPrefsManager->SetInt(SharedTimeKey, Holder::SyncQueue->ServerTimeSec());
    Shared();
}

// The form calls back even when the message is empty, and the prompt's text is then sent instead.
void ShareReplayTool::NativeShareEventHandler(const UIEventArgs& args) {
    std::string message;
    UIEventArgsWithObj::GetParamString(args, message);
    if (!std::exchange(_isSharing, true))
        ShareOutside(message.empty() ? std::string(ShareStrings::ReplaySharePrompt) : message).Forget();
}

// Unlike ShareToSquad, this does not clear _isSharing, since both of its endings close the tool:
// success through Shared, failure after the error message.
Task<> ShareReplayTool::ShareOutside(std::string message) {
    GameShorterParams params("share_replay");
    params.ReplayIdent = _replayParams.replay_ident;
    params.DontAddAfNameParam = true;
    Holder::MessagesManager->ShowSpinner();
    bool isShared = false;
    try {
        const Ref<GameShorter> link = Holder::GameShorterFactory.Create(params);
        co_await link->Request();
        co_await Holder::SharingHelpers->ShareReplay(_replayParams, link->CurrentUrl(), std::move(message));
        // Reached only when both the link request and the sharing itself have gone through; an
        // exception from either leaves it false.
        isShared = true;
    } catch (const std::exception&) {
        zoLog::Error("ShareReplayTool", "The replay was not shared", std::current_exception());
    }
    // Kept after the try block, so the spinner is hidden on failure as well as on success.
    Holder::MessagesManager->HideSpinner();
    if (isShared) co_return Shared();
    ShowMessage(DialogStrings::NetworkError);
    Close();
}

// The common end of both ways. Close comes last because the lines before it still use the tool's
// own members.
void ShareReplayTool::Shared() {
    New<IncReplaySharingCountAction>(_replayParams.replay_ident)->RealRun();
    _sharedCallback();
    Close();
}

Ref<ShareReplayTool> ShareReplayTool::Create(MapView* view, ShareReplayParams replay, Callback<void()> shared) {
    return FactorySlot<ShareReplayTool>().Create(view, std::move(replay), std::move(shared));
}

} // namespace orvanta
