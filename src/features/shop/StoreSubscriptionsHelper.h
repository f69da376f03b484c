#pragma once

#include "engine/base/Ref.h"
#include "model/world/Label.h"

namespace orvanta {

class ActiveStoreSubscriptionChangedSignal;
class SignalBus;

struct SubscriptionSprites {
    std::string Back, ItemsBack, Vip;
    BOOST_DESCRIBE_CLASS(SubscriptionSprites, (), (Back, ItemsBack, Vip), (), ())
};

class VipSubscriptionItem : public RefCounted { // The scripts say how a subscription looks, and how long it runs.
public:
    int32_t Code = 0, ActiveTill = 0, Length = 0;
    SubscriptionSprites Sprites;
    BOOST_DESCRIBE_CLASS(VipSubscriptionItem, (), (Code, Sprites, ActiveTill, Length), (), ())
};

// It reads what the VIP subscription grants, and tells the player when it begins, grows or ends. The server writes it.
class StoreSubscriptionsHelper {
public:
    void Construct(SignalBus& signalBus);

    int32_t GetSubscriptionCodeFromModel() const; // It may have expired.
    const Dictionary* GetActiveSubscriptionConfig() const;
    const Dictionary* GetFirstStoreSubscribtionConfig(std::string_view propertyFilter) const;
    int32_t GetExtraBuildersAvailable() const;
    int32_t GetExtraBuildersFree() const;
    int32_t GetExtraBuildersUsed() const;
    int32_t GetTimeBoostBonus() const;
    int32_t GetLootBonus() const;
    Ref<VipSubscriptionItem> GetVipSubscriptionItem(int32_t code); // It may give none.
    std::optional<Label> GetBuySubscriptionError(int32_t code);

private:
    void ActiveStoreSubscriptionChangedHandler(const ActiveStoreSubscriptionChangedSignal& signal);
};

} // namespace orvanta
