#pragma once

#include "engine/base/Value.h"
#include "model/world/PassRewardData.h"

namespace orvanta {

class OrvantaPassHelper {
public:
    static RewardIcon GetIconId(PassRewardType rewardType, int32_t value, bool embassy = false);
    static inline Ref<Dictionary> TokenAcceptedDelayedActionData; // runs when the season begins
    static Dictionary* GetPassConfig(int32_t ccLevel, bool golden, int32_t seasonId);
};

} // namespace orvanta
