#pragma once

#include "platform/ads/RewardedVideoManager.h"

namespace orvanta {

class GenericRewardedVideoManager : public RewardedVideoManager {
public:
    using RewardedVideoManager::RewardedVideoManager;

protected:
    void MuteAllSounds() override;
    // They become as loud as the player has set them.
    void UnMuteAllSounds() override;
};

} // namespace orvanta
