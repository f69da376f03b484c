#pragma once

#include "platform/ads/RewardedVideoManager.h"

namespace orvanta {

class GenericRewardedVideoManager : public RewardedVideoManager {}; // rewarded videos of all networks

} // namespace orvanta
