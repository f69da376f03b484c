/*
 * Holds a reward's kind and amounts, its cost and its lock as plain values; Name is empty, so it
 * can't tell one row from another.
 */
#pragma once

#include "core/collections/IScrollItemData.h"
#include "model/world/PassRewardType.h"
#include "model/world/ResourceType.h"

namespace orvanta {

class EmbassyRewardData : public RefCounted, public IScrollItemData { // one row of the embassy's list
public:
    int32_t Code = 0;
    PassRewardType RewardType{};
    int32_t Value = 0, ItemsCount = 0;
    ResourceType CostType{};
    int32_t CostAmount = 0;
    bool Locked = false;
    std::string LockedReason;
    std::string Name() const override { return {}; }
};

} // namespace orvanta
