/*
 * Joins three services behind the one social interface: most calls are passed straight on, and the
 * source file holds those that also change the user record or the saved login. Facebook and Game
 * Center are asked directly whether the player is logged in, while for Apple the user record
 * itself is the answer. That record is therefore right only after Initialize or a login has filled
 * it.
 */
#pragma once

#include "platform/social/FacebookCommon.h"

namespace orvanta {

class PlayerPrefsManager;

class SocialPlatformAdapterIos : public ISocialPlatformAdapter { // Game Center, Sign in with Apple and Facebook
public:
    SocialPlatformAdapterIos(SocialNetwork& facebook, GameServices& gameCenter, DeviceSignIn& signInWithApple,
                             ProtectedStore& protectedStore, PlayerPrefsManager& playerPrefsManager);

    Answer Initialize() override;
    Answer LoginToFacebook() override { return _facebook.LoginToFacebook(_user); }
    Answer DisconnectFacebook() override;
    Task<bool> IsFacebookLoggedIn() override { return Task<bool>::Done(_facebook.IsLoggedIn()); }
    Answer LoginToGameCenter() override;
    // An app cannot sign the player out of Game Center, which belongs to the device's settings, so
    // this answers with a failure and changes nothing.
    Answer DisconnectGameCenter() override { return Failure("Not supported"); }
    Task<bool> IsGameCenterLoggedIn() override { return Task<bool>::Done(_gameCenter.IsAuthenticated()); }
    Answer LoginToSignInWithApple() override;
    Answer DisconnectSignInWithApple() override { return Failure("Not supported"); }
    // Looks at the user record and not at the device, so it turns true once a login or the check
    // at startup has written the Apple account.
    Task<bool> IsSignInWithAppleLoggedIn() override { return Task<bool>::Done(_user->SignInWithApple->Initialized()); }
    bool IsSignInWithAppleAvailable() const { return _signInWithApple.IsSupported(); }

    Achievements LoadGameCenterAchievements() override { return _gameCenter.LoadAchievements(); }
    Task<bool> ReportGameCenterAchievement(std::string id, double progress) override;
    Task<bool> ReportGameCenterLeaderboardScore(std::string id, int64_t score) override;
    // Nobody waits for the window to close; the task is let go.
    void ShowGameCenterAchievementsGui() override { _gameCenter.ShowAchievements().Forget(); }
    void ShowGameLeaderboardsGui() override { _gameCenter.ShowLeaderboards(); }
    void OnApplicationPause(bool pause) override { _facebook.OnApplicationPause(pause); }

private:
    void UpdateUserDataFromGameCenterData();
    void InitializeSignInWithApple();
    Task<> StartSignInWithAppleUpdateLoop(); // The answers of that package arrive only from here.
    Task<> SignInWithAppleCheckOnStart();
    void UpdateUserDataFromSignInWithAppleData(std::string swaId, std::string swaDisplayName, std::string swaInfo);

    // Of the last login, for the next start
    void SaveSignInWithApple() const;
    std::string SignInWithAppleSavedId() const;
    std::string SignInWithAppleSavedDisplayName() const;
    std::string SignInWithAppleSavedInfo() const; // the whole answer: a secret

    // Held by value and built around the network passed to the constructor. The four members below
    // are references, so their objects must outlive the adapter and its update loop.
    FacebookCommon _facebook;
    GameServices& _gameCenter;
    DeviceSignIn& _signInWithApple;
    ProtectedStore& _protectedStore;
    PlayerPrefsManager& _playerPrefsManager;
};

} // namespace orvanta
