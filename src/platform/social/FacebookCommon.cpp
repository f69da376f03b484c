/*
 * Drives Facebook's own package and copies what it learns into the User. The start and the login
 * both end in UpdateUserDataFromFacebookData, which joins the current access token with a name
 * asked from the Graph API. Failures of the login come back as ErrorString, and an empty result
 * means success. The package must be initialized before the other calls are of use, so the methods
 * called from outside the login flow check that first.
 */
#include "platform/social/FacebookCommon.h"

#include "core/log/LogSecrets.h"
#include "core/log/zoLog.h"
#include "engine/base/tasks/Time.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Strings.h"

namespace orvanta {

static constexpr std::string_view category = "FacebookCommon";

Task<SocialCallbackResult> FacebookCommon::CheckFacebookInitialized(Ref<User> user) {
    // A repeated call only reports the app as active; the user's data stays as it is.
    if (_package.IsInitialized()) {
        _package.ActivateApp();
        co_return {};
    }
    // The copy in the callback shares its state with this one, which turns the package's callback
    // into something to await.
    const CompletionSource<> started;
    _package.Initialize([started] { started.TrySetResult(); }, &FacebookCommon::OnHideGame);
    co_await started.Awaited();
    // The callback says only that the attempt has ended, so success is asked for separately.
    if (!_package.IsInitialized()) {
        zoLog::Error(category, "[CheckFacebookInitialized] Failed to Initialize the Facebook SDK");
        co_return {.ErrorString = "Failed to Initialize the Facebook SDK"};
    }
    _package.ActivateApp();
    // No earlier login is a normal start and not an error.
    if (!_package.IsLoggedIn()) {
        zoLog::Info(category, "[CheckFacebookInitialized] Facebook is not logged in");
        co_return {};
    }
    // A failed name query raises out of this method, whereas LoginToFacebook turns it into an
    // ErrorString.
    UpdateUserDataFromFacebookData(*user, co_await FbApiGetUserNameAsync());
    co_return {};
}

Task<SocialCallbackResult> FacebookCommon::LoginToFacebook(Ref<User> user) {
    zoLog::Info("LoginToFacebook", "Starting facebook login");
    try {
        co_await _package.LogInWithReadPermissions({"public_profile", "email"});
        // A cancelled login does not raise; it shows only in the missing login afterwards.
        if (!_package.IsLoggedIn()) {
            zoLog::Info(category, "User cancelled login");
            co_return {.ErrorString = "User cancelled login"};
        }
        UpdateUserDataFromFacebookData(*user, co_await FbApiGetUserNameAsync());
        _package.ActivateApp();
    } catch (const std::exception& error) {
        zoLog::Error(category, error.what());
        co_return {.ErrorString = error.what()};
    }
    co_return {};
}

void FacebookCommon::Disconnect(User& user) {
    _package.LogOut();
    user.Facebook->Reset();
}

// Logs the failure and raises it again, so the caller still decides what it means.
Task<Ref<Dictionary>> FacebookCommon::FbApiAsync(std::string query, std::string method, Ref<Dictionary> formData) {
    try {
        co_return co_await _package.GraphCall(std::move(query), std::move(method), std::move(formData));
    } catch (const std::exception& error) {
        zoLog::Error(category, error.what());
        throw;
    }
}

Task<std::string> FacebookCommon::FbApiGetUserNameAsync() {
    const Ref<Dictionary> answer = co_await FbApiAsync("me?fields=name", "GET", nullptr);
    co_return answer ? (*answer)["name"].ToText() : "";
}

// Without a token nothing is changed. An empty name keeps the one already known, while the id is
// replaced each time.
void FacebookCommon::UpdateUserDataFromFacebookData(User& user, const std::string& facebookName) {
    const std::optional<SocialAccessToken> token = _package.CurrentAccessToken();
    if (!token)
        return zoLog::Warn(category, "[UpdateUserDataFromFacebookData] Trying to set facebook data with empty token. "
                                     "Doing nothing.");
    user.Facebook->UserId = token->UserId;
    if (!facebookName.empty()) user.Facebook->Name = facebookName;
    // The id goes through LogSecrets, so the log does not get it as it stands.
    zoLog::Info(category, Format("Facebook successfully initialized with {0}. Permissions: {1}",
                                 LogSecrets::Hinted(token->UserId), Strings::Join(",", token->Permissions)));
}

void FacebookCommon::OnHideGame(bool isGameShown) { // The whole game stands still below Facebook's window.
    zoLog::Info(category, isGameShown ? "Facebook shows the game" : "Facebook hides the game");
    Time::SetScale(isGameShown ? 1 : 0);
}

void FacebookCommon::OnApplicationPause(bool pause) {
    // Only the return to the game counts. If the package is not ready by then, it is initialized
    // first and activated from the callback, so this object must live until that call.
    if (pause) return;
    if (_package.IsInitialized()) return _package.ActivateApp();
    _package.Initialize([this] { _package.ActivateApp(); }, {});
}

void FacebookCommon::SetUpAppEvents(std::string_view pushToken) {
    if (!_package.IsInitialized()) return zoLog::Warn(category, "Facebook was not initialized!");
    _package.CollectEvents();
    try {
        // A push token that is refused costs only a warning, and the rest of the setup goes on.
        if (!pushToken.empty()) _package.SetPushToken(pushToken);
    } catch (const std::exception& error) {
        zoLog::Warn(category, error.what());
    }
    zoLog::Info(category,
                Format("Implicit purchase logging: {0}", _package.LogsPurchasesByItself() ? "True" : "False"));
}

} // namespace orvanta
