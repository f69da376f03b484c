#pragma once

#include "platform/ads/RewardedVideoManager.h"

namespace orvanta {

class GenericRewardedVideoManager : public RewardedVideoManager { // of the game: it has music and sounds
public:
    using RewardedVideoManager::RewardedVideoManager;

protected:
    void MuteAllSounds() override;
    void UnMuteAllSounds() override; // as loud as the player has set them
};

} // namespace orvanta
