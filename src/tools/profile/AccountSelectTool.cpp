/*
 * Offers the player his other accounts in a modal window and carries out his choice. A choice
 * passes from ChangeAccountHandler to ChangeTo, which sets the preferred id and reports the
 * change, and then leaves through CloseFormHandler, just as the close button does. _idChanged
 * carries the outcome between them: it tells the closing step whether the app has to be restarted.
 */
#include "tools/profile/AccountSelectTool.h"

#include "app/signals/SyncSignals.h"
#include "core/log/LogSecrets.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "model/world/LibModel.h"
#include "platform/AnalyticsEvents.h"
#include "platform/account/UserInfo.h"
#include "platform/links/GameDeepLinkProcessorHelpers.h"
#include "platform/social/SocialStatusEndpoint.h"
#include "tools/chain/ToolForms.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/profile/UIFormAccountSelect.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/camera/TouchControl.h"

namespace orvanta {

AccountSelectTool::AccountSelectTool(MapView* view, std::vector<Ref<UserData>> otherAccounts,
                                     GameDeepLinkProcessorHelpers& gameDeepLinkProcessorHelpers,
                                     AnalyticsEvents& analyticsEvents)
    : ToolBase(view)
    , _otherAccounts(std::move(otherAccounts))
    , _gameDeepLinkProcessorHelpers(gameDeepLinkProcessorHelpers)
    , _analyticsEvents(analyticsEvents) {}

AccountSelectTool::~AccountSelectTool() = default;

// This is a plain function that returns the base class's task, so both locks are lifted at the
// call itself, before the window is set up.
Task<> AccountSelectTool::SetupTool(CancellationToken token) {
    Holder::GameCamera->UnlockCamera();
    TouchControl::UnlockTouchControlAndGUI();
    return ToolBase::SetupTool(std::move(token));
}

void AccountSelectTool::AddAllForms() {
    ShowFormModal<UIFormAccountSelect>([this](UIFormAccountSelect& form) { SetupForm(form); });
}

void AccountSelectTool::SetupForm(UIFormAccountSelect& form) {
    Subscribe(form.CloseEvent, &AccountSelectTool::CloseFormHandler);
    Subscribe(form.ChangeAccountEvent, &AccountSelectTool::ChangeAccountHandler);
    // With no other accounts the scroll is left as it is; otherwise it gets its own copy of the
    // list.
    if (!_otherAccounts.empty()) form.RefreshScroll({_otherAccounts.begin(), _otherAccounts.end()});
    form.ShowOrHideCloseButton(Holder::LibModel->TutorialCompleted());
}

void AccountSelectTool::ChangeAccountHandler(const UIEventArgs& args) {
    UserData* account = nullptr;
    // When the arguments hold no account, the id stays as it was, yet the choice still counts as
    // made and the window closes.
    if (UIEventArgsWithObj::GetParamT(args, account)) ChangeTo(*account);
    SocialStatusPrefs::SetAccountIsChosen();
    CloseFormHandler();
}

void AccountSelectTool::ChangeTo(const UserData& account) {
    zoLog::Debug(this, "ChangeAccountHandler -> _gameDeepLinkPoller.SetNewPreferedIdDeferred -> data.uid: " +
                           LogSecrets::Hinted(account.uid));
    _gameDeepLinkProcessorHelpers.SetNewPreferredIdDeferred(account.uid);
    _idChanged = true;
    // The old level and id come from UserInfo, the new ones from the chosen account. The window
    // does not wait for the report.
    _analyticsEvents
        .SendUserAccountChanged(Holder::UserInfo->level, account.level, Holder::UserInfo->uniqueIdentifier(),
                                account.uid, account.IdsToString())
        .Forget();
}

// Closing without a choice during the tutorial restarts the app and drops the saved actions. With
// a choice, or after the tutorial, the window just closes.
void AccountSelectTool::CloseFormHandler() {
    Destroy(false);
    if (!_idChanged && !Holder::LibModel->TutorialCompleted())
        Holder::Signals->Fire(RestartAppSignal{.DropSavedActions = true});
}

} // namespace orvanta
