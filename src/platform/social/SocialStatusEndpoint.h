#pragma once

#include "core/collections/IScrollItemData.h"
#include "engine/base/tasks/Task.h"
#include "platform/social/User.h"

namespace orvanta {

class RequestHelper;
class UserInfo;
enum class Platforms : int32_t;

class UserData : public RefCounted, public IScrollItemData { // a game account that belongs to the same person
public:
    std::string uid, name, gc_id, fb_id, swa_id, swa_info; // the last one is a secret
    int32_t fame = 0, level = 0, social_platform = 0;
    bool force = false;     // the server asks the client to play on as this one
    bool fake_name = false; // he has not chosen his name

    std::string Name() const override { return {}; }
    std::string IdsToString() const; // for statistics. Neither this text nor the next has the secret.
    std::string ToString() const;

    BOOST_DESCRIBE_CLASS(UserData, (),
                         (uid, name, gc_id, fb_id, swa_id, swa_info, fame, level, social_platform, force, fake_name),
                         (), ())
};

// What the player has no account for has no value.
struct SendSocialStatusRequest {
    std::string platform; // by its name
    std::optional<std::string> gc_id, fb_id, ios_adv_id, android_adv_id;
    std::string device_id, uid;
    std::optional<std::string> swa_id, swa_info; // the last one is a secret

    std::string ToString() const; // for the log, without the secret
    BOOST_DESCRIBE_CLASS(SendSocialStatusRequest, (),
                         (platform, gc_id, fb_id, ios_adv_id, android_adv_id, device_id, uid, swa_id, swa_info), (), ())
};

class SendSocialStatusResponse : public RefCounted {
public:
    std::string action; // "true": the ids belong to this account; "list": they belong to these "users"
    std::vector<Ref<UserData>> users;
    std::string ToString() const;
    BOOST_DESCRIBE_CLASS(SendSocialStatusResponse, (), (action, users), (), ())
};

struct SocialStatusAnswer {
    SendSocialStatusRequest Request;
    Ref<SendSocialStatusResponse> Response; // none without an answer
};

class SocialStatusEndpoint { // tells the game server with which accounts the player is signed in
public:
    SocialStatusEndpoint(Lazy<RequestHelper>& requestHelper, UserInfo& userInfo)
        : _requestHelper(requestHelper)
        , _userInfo(userInfo) {}

    Task<SocialStatusAnswer> SendSocialStatus(Ref<User> socialUser);
    static bool CanSendSocialStatus(const User& socialUser);

private:
    SendSocialStatusRequest RequestOf(const User& socialUser) const;

    Lazy<RequestHelper>& _requestHelper;
    UserInfo& _userInfo;
};

class SocialStatusPrefs { // whether the player has already chosen between his accounts on this device
public:
    static bool IsAccountChosen();
    static void SetAccountIsChosen();
    static void DropChosenAccountFlag();
};

} // namespace orvanta
