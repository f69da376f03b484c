#pragma once

#include "engine/base/Event.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

class SocialUserData;

class SocialHelpers {
public:
    Task<> SendSocialStatusAndDoAction();
    Task<> ReportAllLeaderboards();
    Task<> LoginToGameCenterIfNeeded();
    Task<bool> JoinCommunity();
    Task<bool> AddToFavorite();
    Task<> ReportAchievement(int32_t questID);
    inline static Event<const std::vector<Ref<SocialUserData>>&> SocialStatusAccountListReceivedEvent;
};

} // namespace orvanta
