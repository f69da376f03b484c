/*
 * Fills the shared user record from Facebook, Game Center and Sign in with Apple, and keeps the
 * last Apple login for the next start. Initialize restores what it can without a login; the login
 * methods write the same fields later. An Apple login goes first into the user record and from
 * there to storage, and at the next start it comes back only if the device still calls the saved
 * id authorized. Answers of the Apple package depend on a loop that runs once per frame, so that
 * loop has to be started before anything waits for them.
 */
#include "platform/social/SocialPlatformAdapterIos.h"

#include "core/log/LogSecrets.h"
#include "core/log/zoLog.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Format.h"
#include "platform/prefs/PlayerPrefsManager.h"

namespace orvanta {

// The id and the display name are kept in the player preferences, the third value in the protected
// store. Changing a key would make the logins already saved under it unreachable.
static constexpr std::string_view SwaIdKey = "swa_key", SwaDisplayNameKey = "swa_display_name",
                                  SwaInfoKey = "swa_info_key";

SocialPlatformAdapterIos::SocialPlatformAdapterIos(SocialNetwork& facebook, GameServices& gameCenter,
                                                   DeviceSignIn& signInWithApple, ProtectedStore& protectedStore,
                                                   PlayerPrefsManager& playerPrefsManager)
    : _facebook(facebook)
    , _gameCenter(gameCenter)
    , _signInWithApple(signInWithApple)
    , _protectedStore(protectedStore)
    , _playerPrefsManager(playerPrefsManager) {}

// A network that fails here is only logged and the answer carries no error, so the game starts
// even when no account could be restored.
SocialPlatformAdapterIos::Answer SocialPlatformAdapterIos::Initialize() {
    zoLog::Info(this, "[InitializeAsync] Initializing adapter");
    const SocialCallbackResult facebook = co_await _facebook.CheckFacebookInitialized(_user);
    if (facebook.IsError())
        zoLog::Error(this, "[InitializeAsync] Facebook initialization error: " + facebook.ErrorString);
    if (_gameCenter.IsAuthenticated())
        UpdateUserDataFromGameCenterData();
    else
        zoLog::Debug(this, "GameCenter not authenticated");
    if (IsSignInWithAppleAvailable()) {
        zoLog::Info(this, "[InitializeAsync] Checking SignInWithApple credential state");
        // This comes before the check below, which waits for an answer that only the update loop
        // can deliver.
        InitializeSignInWithApple();
        // Without a saved id there was no earlier login to verify, so the device is not asked.
        if (!SignInWithAppleSavedId().empty()) co_await SignInWithAppleCheckOnStart();
    }
    zoLog::Info(this, "[InitializeAsync] User after initialization: " + _user->ToLog());
    co_return {};
}

SocialPlatformAdapterIos::Answer SocialPlatformAdapterIos::DisconnectFacebook() {
    _facebook.Disconnect(*_user);
    return Success();
}

// ---- Game Center

SocialPlatformAdapterIos::Answer SocialPlatformAdapterIos::LoginToGameCenter() {
    const GameSignInResult result = co_await _gameCenter.Authenticate(/*mayPrompt=*/true);
    if (result.Status != GameSignInStatus::Success) {
        zoLog::Warn(this, "Error authenticating to GameCenter: " + result.Error);
        // An empty error text would read as success to the caller, so a failure without a text is
        // given one.
        co_return {.ErrorString = result.Error.empty() ? "Failed" : result.Error};
    }
    UpdateUserDataFromGameCenterData();
    co_return {};
}

// Both callers make sure first that Game Center is authenticated, since the id and name are copied
// as they are, with no check for empty ones.
void SocialPlatformAdapterIos::UpdateUserDataFromGameCenterData() {
    _user->GameCenter->UserId = _gameCenter.UserId();
    _user->GameCenter->Name = _gameCenter.UserName();
}

Task<bool> SocialPlatformAdapterIos::ReportGameCenterAchievement(std::string id, double progress) {
    return _gameCenter.ReportProgress(std::move(id), progress);
}

Task<bool> SocialPlatformAdapterIos::ReportGameCenterLeaderboardScore(std::string id, int64_t score) {
    return _gameCenter.ReportScore(std::move(id), score);
}

// ---- Sign in with Apple

static std::string NameOfError(DeviceSignInError error) {
    // None has no case and would give "Unknown"; the login therefore compares with None before it
    // asks for a name.
    switch (error) {
    case DeviceSignInError::Canceled:
        return "Canceled";
    case DeviceSignInError::InvalidResponse:
        return "InvalidResponse";
    case DeviceSignInError::NotHandled:
        return "NotHandled";
    case DeviceSignInError::Failed:
        return "Failed";
    default:
        return "Unknown";
    }
}

void SocialPlatformAdapterIos::InitializeSignInWithApple() {
    zoLog::Info(this, "Initializing SignInWithApple");
    // The loop never returns, so it is let go instead of awaited; waiting for it would keep
    // Initialize from finishing. Call this once per adapter, as each call starts another loop.
    StartSignInWithAppleUpdateLoop().Forget();
}

Task<> SocialPlatformAdapterIos::StartSignInWithAppleUpdateLoop() {
    while (true) {
        _signInWithApple.Update();
        // Hands control back until the next frame; without it the loop would never let the rest of
        // the program run.
        co_await Frame::Next();
    }
}

Task<> SocialPlatformAdapterIos::SignInWithAppleCheckOnStart() {
    zoLog::Info(this, "[SignInWithAppleCheckOnStart] Checking SignInWithApple credentials state");
    try {
        // The answer holds either an error or a state, so the error is ruled out before the state
        // is taken with std::get, which throws when the other one is held.
        const auto answer = co_await _signInWithApple.CredentialState(SignInWithAppleSavedId());
        if (const auto* error = std::get_if<DeviceSignInError>(&answer))
            co_return zoLog::Warn(this, Format("Error getting state: {0}", NameOfError(*error)));
        // Indexed by the number of the state, so the order must follow the enum: a state with the
        // value 1 is logged as "Authorized". A new state needs a name here too.
        static constexpr std::array names{"Revoked", "Authorized", "NotFound", "Transferred"};
        const DeviceCredentialState state = std::get<DeviceCredentialState>(answer);
        zoLog::Info(this, Format("[InitializeAsync] Received swa credential state: {0}", names[size_t(state)]));
        // With another state the user record is left alone and the saved values stay in place, so
        // the same id is checked again at the next start.
        if (state == DeviceCredentialState::Authorized)
            UpdateUserDataFromSignInWithAppleData(SignInWithAppleSavedId(), SignInWithAppleSavedDisplayName(),
                                                  SignInWithAppleSavedInfo());
        else
            zoLog::Warn(this, Format("[InitializeAsync] Invalid credentialState: {0}", names[size_t(state)]));
    } catch (const std::exception& error) {
        // Ending the exception here lets Initialize go on and report success.
        zoLog::Error(this, Format("[InitializeAsync] Unknown error occured: {0}", error.what()));
    }
}

void SocialPlatformAdapterIos::UpdateUserDataFromSignInWithAppleData(std::string swaId, std::string swaDisplayName,
                                                                     std::string swaInfo) {
    _user->SignInWithApple->UserId = std::move(swaId);
    _user->SignInWithApple->Name = std::move(swaDisplayName);
    _user->SignInWithApple->SwaInfo = std::move(swaInfo);
}

// Reads from the user record, not from arguments, so the record must be updated before this is
// called.
void SocialPlatformAdapterIos::SaveSignInWithApple() const {
    _playerPrefsManager.SetString(SwaIdKey, _user->SignInWithApple->UserId);
    _playerPrefsManager.SetString(SwaDisplayNameKey, _user->SignInWithApple->Name);
    _playerPrefsManager.Save();
    _protectedStore.Write(SwaInfoKey, _user->SignInWithApple->SwaInfo);
}

std::string SocialPlatformAdapterIos::SignInWithAppleSavedId() const {
    return _playerPrefsManager.GetString(SwaIdKey);
}

std::string SocialPlatformAdapterIos::SignInWithAppleSavedDisplayName() const {
    return _playerPrefsManager.GetString(SwaDisplayNameKey);
}

std::string SocialPlatformAdapterIos::SignInWithAppleSavedInfo() const {
    // The protected store wins whenever it has an entry; the preferences are looked at only when
    // it has none.
    if (const std::optional<std::string> kept = _protectedStore.Read(SwaInfoKey)) return *kept;
    const std::string old = _playerPrefsManager.GetString(SwaInfoKey); // Earlier versions kept it in the open.
    if (old.empty()) return old;
    // Written to the new place before it is deleted from the old one, so a stop in between leaves
    // two copies rather than none. The next call then finds the value in the protected store and
    // returns at the first line.
    _protectedStore.Write(SwaInfoKey, old);
    _playerPrefsManager.DeleteKey(SwaInfoKey);
    _playerPrefsManager.Save();
    return old;
}

SocialPlatformAdapterIos::Answer SocialPlatformAdapterIos::LoginToSignInWithApple() {
    if (!IsSignInWithAppleAvailable()) co_return {.ErrorString = "Not available on this ios version"};
    try {
        const DeviceSignInAnswer answer = co_await _signInWithApple.LogIn();
        // Nothing has been changed by this point, so a cancelled login leaves both the user record
        // and the saved login as they were.
        if (answer.Error != DeviceSignInError::None)
            co_return {.ErrorString = Format("[LoginToSignInWithApple] Error during apple login: {0}!",
                                             NameOfError(answer.Error))};
        zoLog::Info(this, "Sign in with Apple success, userId: " + LogSecrets::Hinted(answer.UserId));
        // The nickname is optional, and a missing one becomes an empty display name.
        UpdateUserDataFromSignInWithAppleData(answer.UserId, answer.Nickname.value_or(""), answer.Payload);
        SaveSignInWithApple();
    } catch (const std::exception& error) {
        co_return {.ErrorString = error.what()};
    }
    co_return {};
}

} // namespace orvanta
