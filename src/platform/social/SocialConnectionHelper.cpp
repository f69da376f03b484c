/*
 * Finds out whether the player lacks a Facebook or game service account, offers to connect it, and
 * runs the login. CheckConnection stores the kind of account and whether an offer is due, and
 * ShowConnectionDialogIfNeeded works from both, so the check has to come first. The forms end in
 * ShowForm, which hands them to the map's active tool one frame later. Logins run as forgotten
 * tasks, so their callers get no result back.
 */
#include "platform/social/SocialConnectionHelper.h"

#include "app/root/AppViews.h"
#include "core/log/zoLog.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/Container.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Format.h"
#include "localisation/LocaleManager.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "platform/social/SocialHelpers.h"
#include "platform/social/SocialStatusEndpoint.h"
#include "tools/notifications/FormNotifications.h"
#include "views/map/MapView.h"

namespace orvanta {

SocialConnectionHelper::SocialConnectionHelper(Lazy<Social>& social, Lazy<SocialHelpers>& socialHelpers,
                                               Lazy<AppViews>& appViews, PlayerPrefsManager& playerPrefsManager,
                                               LocaleManager& localeManager)
    : _social(social)
    , _socialHelpers(socialHelpers)
    , _appViews(appViews)
    , _playerPrefsManager(playerPrefsManager)
    , _localeManager(localeManager) {}

// ---- Offers

bool SocialConnectionHelper::CheckConnection(SocialType type) {
    // Kept for later: the dialog picks its form by it, and ConnectGameService recognises an invite
    // by it.
    _type = type;
    const Ref<User> user = _social.Get().GetUser();
    // Steam and Mail.ru count as connected here, so no game service is offered there. In the same
    // way, a player without Facebook passes the check where Facebook is not available.
    if (type == SocialType::gc || type == SocialType::gc_invite)
        _connectionNeeded =
            !user->HasGameCenterOrGooglePlayGameServices() && !PlatformHelper::IsSteam() && !PlatformHelper::IsMailRu();
    else
        _connectionNeeded = !user->HasFacebook() && _localeManager.FacebookAvailable();
    return !_connectionNeeded;
}

void SocialConnectionHelper::ShowConnectionDialogIfNeeded() {
    // Reading the flag also clears it, so one check leads to at most one offer, and a second call
    // returns here until CheckConnection asks for another.
    if (!std::exchange(_connectionNeeded, false)) return;
    if (_type == SocialType::fb) return ShowFbLoginForm();
    if (_type == SocialType::gc) return OfferGameService();
    if (_type == SocialType::gc_invite) return ShowGpInviteForm();
    ShowFbInviteForm();
}

void SocialConnectionHelper::OfferGameService() {
    if (PlatformHelper::IPhonePlayer()) return ShowGameCenterForm();
    if (PlatformHelper::IsAmazon()) return ShowGameCircleForm();
    // On RuStore no form appears, though the pending offer is already used up.
    if (!PlatformHelper::IsRuStore()) ShowGpLoginForm();
}

void SocialConnectionHelper::ShowFbInviteForm() {
    SetFbShowed();
    CreateSocialConnectionTool(SocialConnectFormType::FBInvite);
}

void SocialConnectionHelper::ShowGPFailedForm() {
    zoLog::Warn(this, "ShowGPFailedForm");
    CreateSocialConnectionTool(SocialConnectFormType::GPFailed);
}

void SocialConnectionHelper::ShowGCFailedForm() {
    zoLog::Warn(this, "ShowGCFailedForm");
    CreateSocialConnectionTool(SocialConnectFormType::GCFailed);
}

Task<> SocialConnectionHelper::ShowForm(SocialConnectFormType formType) {
    // The view is looked up after the wait, because the screen may change during that frame.
    // Without a map view or an active tool the form is dropped, not kept for later.
    co_await Frame::Next({});
    MapView* view = _appViews.Get().GetCurrentMapView();
    if (const Ref<ToolBase> tool = view ? view->ActiveTool() : nullptr)
        tool->SetLastNotification(New<SocialConnectionFormNotification>(formType));
}

void SocialConnectionHelper::SetFbShowed() {
    _playerPrefsManager.SetInt("FBShowed", 1);
}

void SocialConnectionHelper::SetGpShowed() {
    _playerPrefsManager.SetInt("GPShowed", 1);
}

// ---- Facebook

void SocialConnectionHelper::ConnectToFacebookWithoutDialog() {
    zoLog::Debug(this, "ConnectToFacebookWithoutDialog");
    SocialStatusPrefs::DropChosenAccountFlag();
    if (_social.Get().GetUser()->HasFacebook()) return zoLog::Warn(this, "User already has facebook");
    InitializeFacebook();
}

void SocialConnectionHelper::InitializeFacebook() {
    ConnectFacebook(_socialHelpers.Get().LoginToFacebookAndSendSocialStatus()).Forget();
}

// Takes the login as a task, so that the login with a social status and the plain one after a
// change of permissions share the handling of the result.
Task<> SocialConnectionHelper::ConnectFacebook(Social::Answer login) {
    const SocialCallbackResult result = co_await login;
    if (result.IsError())
        zoLog::Debug(this, Format("Error connecting to facebook: {0}", "True"));
    else
        zoLog::Info(this, "Facebook successfully initialized");
}

void SocialConnectionHelper::GiveFbPermissions() {
    _playerPrefsManager.SetInt("fb_permissions", 1);
    LogInAgainWithPermissions().Forget();
}

void SocialConnectionHelper::DenyFbPermissions() {
    _playerPrefsManager.SetInt("fb_permissions", 0);
}

Task<> SocialConnectionHelper::LogInAgainWithPermissions() {
    // The new login follows whatever the disconnect answers; its error text is only logged.
    const SocialCallbackResult result = co_await _social.Get().DisconnectFacebook();
    zoLog::Info(this, Format("Disconnected from facebook {0}", result.ErrorString));
    co_await ConnectFacebook(_social.Get().LoginToFacebook());
}

// ---- Game services

void SocialConnectionHelper::ConnectToGCWithoutDialog() {
    zoLog::Debug(this, "ConnectToGCWithoutDialog called");
    SocialStatusPrefs::DropChosenAccountFlag();
    if (!_social.Get().GetUser()->HasGameCenterOrGooglePlayGameServices()) InitializeGC();
}

void SocialConnectionHelper::InitializeGC() {
    zoLog::Debug(this, "Initializing GC");
    // Set before the login starts, so that even a failure that comes at once finds it.
    _connecting = true;
    ConnectGameService().Forget();
}

Task<> SocialConnectionHelper::ConnectGameService() {
    const bool isGoogle = PlatformHelper::IsAndroidAndNotAmazon();
    SocialHelpers& helpers = _socialHelpers.Get();
    const SocialCallbackResult result = co_await (isGoogle ? helpers.LoginToGooglePlayServicesAndSendSocialStatus()
                                                           : helpers.LoginToGameCenterAndSendSocialStatus());
    // Reset may have cleared the flag while the login was running; a failure then stays silent.
    // Clearing it here ends this attempt.
    const bool wasConnecting = std::exchange(_connecting, false);
    if (result.IsError()) {
        if (wasConnecting) {
            if (isGoogle)
                ShowGPFailedForm();
            else
                ShowGCFailedForm();
        }
        co_return;
    }
    zoLog::Info(this, "Successfully connected to GameCenter");
    // An invite to the game service is marked only after a successful login, while the Facebook
    // invite is marked as soon as its form is requested.
    if (_type == SocialType::gc_invite) SetGpShowed();
}

} // namespace orvanta
