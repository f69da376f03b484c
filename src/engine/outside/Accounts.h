// Who the player is elsewhere: social network, game services, device account.
#pragma once

#include "engine/base/Callback.h"
#include "engine/base/Value.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

struct SocialAccessToken {
    std::string Text, UserId;
    std::vector<std::string> Permissions;
};

class SocialNetwork { // the social network SDK of phones and the web
public:
    virtual ~SocialNetwork() = default;
    virtual bool IsInitialized() const = 0;
    virtual void Initialize(Callback<void()> done, Callback<void(bool)> hideGame) = 0; // true: the game shows
    virtual void ActivateApp() = 0;
    virtual bool IsLoggedIn() const = 0;
    virtual Task<> LogInWithReadPermissions(std::vector<std::string> permissions) = 0; // ends when its window closes
    virtual void LogOut() = 0;
    virtual Task<Ref<Dictionary>> GraphCall(std::string query, std::string verb, Ref<Dictionary> formData) = 0;
    virtual std::optional<SocialAccessToken> CurrentAccessToken() const = 0;
    virtual void SendAppRequest(std::string_view message) = 0; // Its window asks the player to whom.
    virtual void LogAppEvent(std::string_view name, std::optional<float> value, Ref<Dictionary> parameters) = 0;
    virtual void CollectEvents() = 0; // with the advertiser's tracking and id, and what it notices by itself
    virtual void SetPushToken(std::string_view token) = 0;
    virtual bool LogsPurchasesByItself() const = 0;
};

enum class GameSignInStatus : int32_t {
    Success,
    UiSignInRequired,
    DeveloperError,
    NetworkError,
    InternalError,
    Canceled,
    AlreadyInProgress,
    Failed,
    NotAuthenticated
};
struct GameSignInResult {
    GameSignInStatus Status;
    std::string Error;
};
struct AchievementRecord {
    std::string Id;
    double PercentCompleted = 0;
    bool Completed = false;
};

class GameServices { // Google Play Games and Game Center: one instance each
public:
    virtual ~GameServices() = default;
    virtual void Activate(bool debugLog) = 0;
    virtual Task<GameSignInResult> Authenticate(bool mayPrompt) = 0;
    virtual bool IsAuthenticated() const = 0;
    virtual std::string UserId() const = 0;
    virtual std::string UserName() const = 0;
    virtual void SignOut() = 0;
    virtual Task<std::vector<AchievementRecord>> LoadAchievements() = 0;
    virtual Task<bool> ReportProgress(std::string achievementId, double percent) = 0;
    virtual Task<bool> ReportScore(std::string leaderboardId, int64_t score) = 0;
    virtual void IncrementEvent(std::string_view eventId, uint32_t by) = 0;
    virtual Task<std::string> ShowAchievements() = 0; // the screen's status when it closes
    virtual void ShowLeaderboards() = 0;
};

enum class DeviceCredentialState : int32_t { Revoked = 0, Authorized = 1, NotFound = 2, Transferred = 3 };
enum class DeviceSignInError : int32_t {
    None = 0,
    Unknown = 1000,
    Canceled = 1001,
    InvalidResponse = 1002,
    NotHandled = 1003,
    Failed = 1004
};
struct DeviceSignInAnswer {
    DeviceSignInError Error = DeviceSignInError::None;
    std::string UserId;
    std::optional<std::string> Nickname;
    std::string Payload; // the whole answer as received: a secret
};

class DeviceSignIn { // Sign in with Apple
public:
    virtual ~DeviceSignIn() = default;
    virtual bool IsSupported() const = 0;
    virtual Task<DeviceSignInAnswer> LogIn() = 0; // asks for full name and e-mail
    virtual Task<std::variant<DeviceCredentialState, DeviceSignInError>> CredentialState(std::string userId) = 0;
    virtual void Update() = 0; // each frame: answers arrive only from here
};

class ProtectedStore { // the system's key store
public:
    virtual ~ProtectedStore() = default;
    virtual std::optional<std::string> Read(std::string_view key) const = 0;
    virtual void Write(std::string_view key, std::string_view value) = 0;
};

} // namespace orvanta
