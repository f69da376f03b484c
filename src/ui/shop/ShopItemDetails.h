#pragma once

#include "model/world/CostValueType.h"

namespace orvanta {

class ShopInventoryBase : public RefCounted { // This is what a daily offer or a pack gives.
public:
    bool IsDarkMatter() const;
};

class ShopItemDetails : public RefCounted { // This is one offer of the shop.
public:
    int32_t ItemCode = 0;
    Ref<CostValueType> ItemCost;
    Ref<ShopInventoryBase> DailyOfferInventory;
    std::string DailyOfferKey; // It is empty unless this is a daily offer.
    int32_t ResourceAmount = 0;
    ResourceType resourceType{};
    int32_t PlusPercentsAmount = 0;
};

} // namespace orvanta
