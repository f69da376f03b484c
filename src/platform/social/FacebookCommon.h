#pragma once

#include "platform/social/ISocialPlatformAdapter.h"

namespace orvanta {

// Facebook, for the platforms where its own package runs.
class FacebookCommon {
public:
    explicit FacebookCommon(SocialNetwork& package) : _package(package) {}

    Task<SocialCallbackResult> CheckFacebookInitialized(Ref<User> user); // finds an earlier login again
    Task<SocialCallbackResult> LoginToFacebook(Ref<User> user);
    void Disconnect(User& user);
    bool IsLoggedIn() const { return _package.IsLoggedIn(); }
    void OnApplicationPause(bool pause);
    void SetUpAppEvents(std::string_view pushToken); // what the network may count

private:
    Task<std::string> FbApiGetUserNameAsync(); // "" without an answer
    Task<Ref<Dictionary>> FbApiAsync(std::string query, std::string method, Ref<Dictionary> formData);
    void UpdateUserDataFromFacebookData(User& user, const std::string& facebookName);
    static void OnHideGame(bool isGameShown);

    SocialNetwork& _package;
};

} // namespace orvanta
