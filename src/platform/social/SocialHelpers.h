#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

class SocialHelpers {
public:
    Task<> SendSocialStatusAndDoAction();
    Task<> ReportAllLeaderboards();
    Task<> LoginToGameCenterIfNeeded();
    Task<bool> JoinCommunity();
    Task<bool> AddToFavorite();
    Task<> ReportAchievement(int32_t questID);
};

} // namespace orvanta
