#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

struct SocialCallbackResult {
    std::string ErrorString, SuccessString, OptionalData;
    bool IsError() const { return !ErrorString.empty(); }
};

class SocialAccountData : public RefCounted {
public:
    std::string UserId, Name;
};

class User : public RefCounted { // the player's accounts; none where he has none
public:
    Ref<SocialAccountData> Facebook, GameCenter, GooglePlayServices, SignInWithApple, Steam;
};

class Social {
public:
    Task<SocialCallbackResult> Initialize();
    Task<SocialCallbackResult> LoginToFacebook();
    Ref<User> GetUser() const;
    void SetUpFacebookEvents(std::string_view pushToken); // what the service may count
    Task<bool> IsGooglePlayServicesLoggedIn();
    void ShowAchievementsGuiPlatformDependant();                // the platform's own screen
    void IncrementEvent(std::string_view eventId, uint32_t by); // of the platform's events service
};

} // namespace orvanta
