#pragma once

namespace orvanta {

class StoreSubscriptionsHelper { // benefits of the VIP subscription
public:
    int32_t GetExtraBuildersFree() const;
    int32_t GetExtraBuildersUsed() const;
    const Dictionary* GetActiveSubscriptionConfig() const;
};

} // namespace orvanta
