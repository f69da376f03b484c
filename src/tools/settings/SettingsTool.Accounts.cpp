/*
 * Handles the accounts of the player in the settings: connecting, disconnecting and deletion.
 * Whatever an account reports, the widgets are refreshed from the current user and not from the
 * report itself. Deletion passes two gates, a typed word and then a question, before the action is
 * executed and sent.
 */
#include "tools/settings/SettingsTool.h"
#include "app/managers/BrowserManager.h"
#include "config/ConfigConstants.h"
#include "config/GlobalConstants.h"
#include "config/texts/FormReinforceConfirmationConstants.h"
#include "config/texts/FormSettingsConstants.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "localisation/LocaleManager.h"
#include "model/world/LibModel.h"
#include "platform/social/Social.h"
#include "platform/social/SocialHelpers.h"
#include "sync/commands/RaidActions.h"
#include "sync/queue/SyncQueue.h"
#include "tools/chain/ToolForms.h"
#include "tools/dialogs/MessageBoxTool.h"
#include "tools/dialogs/MessageInputYesNoTool.h"
#include "tools/settings/AccountSwitch.h"
#include "ui/dialogs/AddMessageInputToolHelper.h"
#include "ui/dialogs/UIFormMessageInputYesNo.h"
#include "views/map/MapView.h"

namespace orvanta {

using Texts = GlobalConstants::FormSettingsConstants;

// ---- What the accounts tell

void SettingsTool::FacebookFailedHandler(const SocialCallbackResult& result) {
    // A failure refreshes the widgets just as a success does, so they show what is connected now
    // and not what was attempted.
    zoLog::Warn(this, "[SettingsTool] Facebook connection failed" + result.ErrorString);
    UpdateSocialState();
}

void SettingsTool::FacebookInitializedHandler() {
    zoLog::Debug(this, "[SettingsTool] Facebook initialized");
    UpdateSocialState();
}

void SettingsTool::GoogleFailedHandler(const SocialCallbackResult& result) {
    zoLog::Warn(this, "[SettingsTool] Google connection failed " + result.ErrorString);
    UpdateSocialState();
}

void SettingsTool::GoogleInitializedHandler() {
    zoLog::Debug(this, "[SettingsTool] Google Initialized");
    UpdateSocialState();
}

void SettingsTool::SwaFailedHandler(const SocialCallbackResult& result) {
    zoLog::Warn(this, "[SettingsTool] Swa connection failed: " + result.ErrorString);
    UpdateSocialState();
}

void SettingsTool::SwaInitializedHandler() {
    zoLog::Debug(this, "[SettingsTool] Swa Initialized");
    UpdateSocialState();
}

void SettingsTool::UpdateSocialState() {
    // An account may report while there is no view model, and then there is nothing to refresh.
    if (!_viewModel) return;
    _viewModel->UpdateWidgets();
    const Ref<User> user = Holder::Social->GetUser();
    // The Facebook state is updated only where the locale manager says that Facebook is available;
    // the Google state has no such condition.
    if (Holder::LocaleManager->FacebookAvailable()) _viewModel->UpdateFBState(user->HasFacebook());
    _viewModel->UpdateGoogleState(user->HasGameCenterOrGooglePlayGameServices());
}

// ---- Connecting and disconnecting

void SettingsTool::FacebookClickHandler() {
    // AccountSwitch does the switching, and its task tells whether Disconnected has anything left
    // to do.
    Disconnected(AccountSwitch::Facebook(*this)).Forget();
}

void SettingsTool::GooglePlusClickHandler() {
    Disconnected(AccountSwitch::Google(*this)).Forget();
}

// The common end of both clicks. The task is taken by value, so it lives in the coroutine for the
// whole wait, after the click handler has returned.
Task<> SettingsTool::Disconnected(Task<bool> disconnect) {
    // On false the widgets and the Facebook credentials are left as they are.
    if (!co_await disconnect) co_return;
    zoLog::Debug(this, "[Disconnected]");
    UpdateSocialState();
    AccountSwitch::AskForFacebookCredentialsAnew();
}

Task<> SettingsTool::SignInWithApple() {
    zoLog::Warn(this, "Before SignInWithAppleEventHandler");
    co_await Holder::SocialHelpers->LoginToSignInWithAppleAndSendSocialStatus();
    _viewModel->UpdateSignInWithAppleButton();
}

void SettingsTool::OnZoIdClickEvent() {
    const std::string& address = Holder::LibModel->ZoIdUrl;
    // The address comes from the model and may be empty; then the error is logged and no browser
    // is opened.
    if (address.empty())
        return zoLog::Error(this, "SettingsTool -> OnZoIdClickEvent -> string.IsNullOrEmpty(_libModel.ZoIdUrl)");
    Holder::BrowserManager->OpenURL(address, /*webView=*/false);
}

// ---- Deleting the account: the player types a word, and answers a question.

void SettingsTool::OnDeleteAccountClickEventHandler() {
    const auto ask = [](UIFormMessageInputYesNo& form) {
        UIFormMessageInputYesNo::Setup setup;
        setup.TitleText = Texts::AccountDeleteButtonText;
        setup.ApplyButtonText = Texts::AccountDeleteInputFormButtonText;
        setup.CancelButtonText = GlobalConstants::FormReinforceConfirmationConstants::CancelText;
        setup.ErrorMode = true;
        setup.ApplyButtonColor = ColorsValues::Red;
        setup.InputFieldSize = GlobalConstants::DeleteAccountInputFieldSize;
        // An empty input must reach CheckDeletionWord too, so that the player is told the word is
        // wrong.
        setup.GenerateApplyCallbackEvenIfMessageIsEmpty = true;
        // The text above names the word to type. It comes from the same constant that
        // CheckDeletionWord compares with, so changing the constant changes both. The upper text
        // names the player whose account is meant.
        form.SetupFormWithTextAboveAndUpperInputBox(
            setup,
            FormatOrAsIs(Texts::AccountDeleteInputFormAboveText.Text(),
                         ConfigConstants::delete_account_confirmation_word),
            FormatOrAsIs(Texts::AccountDeleteInputFormUpperText.Text(), PlayerNameOrNone()));
    };
    // The handler calls a method of this tool and is therefore bound to it by Owned.
    _addMessageInputToolHelper.AddMessageInputTool(
        *this, {.SetUp = ask, .Apply = Owned(this, [this](const std::string& typed) { CheckDeletionWord(typed); })});
}

void SettingsTool::CheckDeletionWord(const std::string& typed) {
    const std::string& word = ConfigConstants::delete_account_confirmation_word;
    // The comparison is exact, so letter case and spaces count. If the word were DELETE, then
    // "delete" would be refused with a message and nothing would be deleted.
    if (typed == word) return DeleteAccountConfirmationDialog();
    ShowMessage(Texts::AccountDeleteWrongControlText);
    zoLog::Warn(this,
                Format("Delete account confirmation word not matched, word: {0}, confirmation_word: {1}", typed, word));
}

void SettingsTool::DeleteAccountConfirmationDialog() {
    // The right word deletes nothing yet. DeleteAccount is only handed over here as the handler of
    // one more question.
    AskBeforeLoss(*this, Texts::AccountDeleteMessageBoxTitle, Texts::AccountDeleteMessageBoxText,
                  {this, &SettingsTool::DeleteAccount});
}

void SettingsTool::DeleteAccount() {
    // If the action can't be executed, nothing is sent and the settings stay open.
    if (!ExecuteAction(New<DestroyYourselfAction>(), /*showMessage=*/true)) return;
    // The order matters: the view hands over its actions first, and then the queue is told to send
    // without delay. Flushed earlier, the queue could go out without the deletion. The tool is
    // destroyed only after both.
    View()->SendActions(/*notifyNow=*/true);
    Holder::SyncQueue->SendAllRequestsImmediately();
    Destroy(false);
}

} // namespace orvanta
