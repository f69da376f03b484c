#pragma once

#include "core/collections/IScrollItemData.h"

namespace orvanta {

enum class GrowthFundRewardType : int32_t { none = 0, spice, statue_booster, dark_matter };
BOOST_DESCRIBE_ENUM(GrowthFundRewardType, none, spice, statue_booster, dark_matter)

struct GrowthFundReward {
    GrowthFundRewardType Type = GrowthFundRewardType::none;
    int32_t Value = 0;
};

class GrowthFundItemData : public RefCounted, public IScrollItemData { // One step: a level of the player pays it.
public:
    std::string Name() const override { return {}; }
    int32_t Id = 0, LevelRequired = 0;
    int32_t ExpRequiredPrevious = 0, ExpRequired = 0; // of the levels of the step before and of this one
    std::vector<GrowthFundReward> Rewards;

    // As the world stands now
    bool IsClaimed() const;
    bool IsLevelRequired() const;
    bool IsNextToReward() const;
    bool IsUnrewarded() const; // its level is reached, and it has not been claimed
};

class GrowthFundData : public RefCounted, public IScrollItemData {
public:
    std::string Name() const override { return {}; }
    std::vector<Ref<GrowthFundItemData>> Items;
};

} // namespace orvanta
