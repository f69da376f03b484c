#pragma once

#include "engine/base/Event.h"
#include "engine/base/tasks/Task.h"
#include "platform/social/ISocialPlatformAdapter.h"

namespace orvanta {

class ConfigQueryHelpers;
class GameDeepLinkProcessorHelpers;
class LibModel;
class SignalBus;
class Social;
class SocialStatusEndpoint;
class UserData;
class UserInfo;
class ZoIdWebGLLib;
class ZoIdWebGLLibHelper;
enum class ZoIdSocial : int32_t;

// What the game does with the player's accounts: it tells the server of them, and the game services of his success.
class SocialHelpers {
public:
    using Answer = ISocialPlatformAdapter::Answer;

    SocialHelpers(Lazy<Social>& social, Lazy<SocialStatusEndpoint>& socialStatusEndpoint,
                  Lazy<ConfigQueryHelpers>& configQueryHelpers, Lazy<LibModel>& libModel, Lazy<UserInfo>& userInfo,
                  Lazy<GameDeepLinkProcessorHelpers>& deepLinks, Lazy<ZoIdWebGLLib>& zoIdWebGLLib,
                  Lazy<ZoIdWebGLLibHelper>& zoIdWebGLLibHelper, SignalBus& signalBus);

    // The server knows several accounts of this person: he may choose.
    inline static Event<const std::vector<Ref<UserData>>&> SocialStatusAccountListReceivedEvent;

    Answer LoginToFacebookAndSendSocialStatus();
    Answer LoginToGameCenterAndSendSocialStatus();
    Answer LoginToGooglePlayServicesAndSendSocialStatus();
    Answer LoginToSignInWithAppleAndSendSocialStatus();
    Answer LoginToGameCenterIfNeeded(); // on an iPhone without one
    Task<> SendSocialStatusAndDoAction();

    // These two never fail.
    Task<> ReportAllLeaderboards();
    Task<> ReportAchievement(int32_t questID);
    std::optional<int32_t> ConvertLeaderboardNameToScore(std::string_view boardName) const;

    std::string GameDependantPrioritizedName() const; // of the player's accounts; "" when he has none
    ZoIdSocial GetZoIdSocial() const;                 // the portal around the web build
    Task<bool> JoinCommunity();
    Task<bool> AddToFavorite();

private:
    Answer SendAfter(Answer login);
    Task<> ReportQuest(int32_t questID);

    Lazy<Social>& _social;
    Lazy<SocialStatusEndpoint>& _socialStatusEndpoint;
    Lazy<ConfigQueryHelpers>& _configQueryHelpers;
    Lazy<LibModel>& _libModel;
    Lazy<UserInfo>& _userInfo;
    Lazy<GameDeepLinkProcessorHelpers>& _gameDeepLinkProcessorHelpers;
    Lazy<ZoIdWebGLLib>& _zoIdWebGLLib;
    Lazy<ZoIdWebGLLibHelper>& _zoIdWebGLLibHelper;
    SignalBus& _signalBus;
};

} // namespace orvanta
