#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class VipSubscriptionItem : public RefCounted {
public:
    std::string VipSprite;
};

class StoreSubscriptionsHelper { // benefits of the VIP subscription
public:
    int32_t GetExtraBuildersFree() const;
    int32_t GetExtraBuildersUsed() const;
    const Dictionary* GetActiveSubscriptionConfig() const;
    int32_t GetExtraBuildersAvailable() const;
    Ref<VipSubscriptionItem> GetVipSubscriptionItem(int32_t code); // It may give none.
};

} // namespace orvanta
