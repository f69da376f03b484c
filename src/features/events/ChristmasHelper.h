#pragma once

#include "core/collections/IScrollItemData.h"
#include "engine/base/Ref.h"
#include "model/world/PassRewardType.h"

namespace orvanta {

// One level of the holiday tree: what it costs to decorate the tree so far, and the gift for that.
class SpecialEventItemData : public RefCounted, public IScrollItemData {
public:
    enum class States : int32_t { None = 0, Normal, Claimed, Locked };

    std::string Name() const override { return "reward_" + std::to_string(Id); }
    int32_t Id = 0; // from 1 on; gifts are claimed in this order
    int32_t Code = 0, BuildCost = 0, ResourcesHave = 0;
    PassRewardType RewardType = PassRewardType::none;
    int32_t RewardCount = 0;
    float Progress = 0; // 0 to 1
    int32_t MaxAvailableRewardId = 0, MaxClaimedRewardId = 0;

    States GetState() const;
    std::string ClaimError() const; // "" when its gift is the next one to claim
    bool CanClaim() const { return ClaimError().empty(); }
};

class ChristmasHelper { // the holiday tree, as its screen shows it
public:
    static std::vector<Ref<SpecialEventItemData>> GetSantaTreeItemsData();
    // `have` goes to the levels above the tree's own one, each after the one before is covered.
    static void RefreshProgress(const std::vector<Ref<SpecialEventItemData>>& levels, int32_t treeCode,
                                int32_t claimedCode, int32_t have);
    static int32_t GetNewEventsCount(); // gifts that can be claimed
};

} // namespace orvanta
