#pragma once

#include "engine/base/Ref.h"
#include "model/world/Label.h"
#include "ui/widgets/SimpleItemViewModel.h"

namespace orvanta {

class ActiveStoreSubscriptionChangedSignal;
class ShopItemDetails;
class SignalBus;

struct SubscriptionSprites {
    std::string Back, ItemsBack, Vip;
    BOOST_DESCRIBE_CLASS(SubscriptionSprites, (), (Back, ItemsBack, Vip), (), ())
};

struct SubscriptionInfo {
    std::optional<Label> Title, Text, Button;
    BOOST_DESCRIBE_CLASS(SubscriptionInfo, (), (Title, Text, Button), (), ())
};

struct SubscriptionTexts {
    std::optional<Label> Name, CostCounter, TimeLeftCounter, DaysCounter, ProfitCounter, ClubLabel, ToKnowMoreLabel,
        UnavailableLabel;
    SubscriptionInfo Info;
    BOOST_DESCRIBE_CLASS(SubscriptionTexts, (),
                         (Name, Info, CostCounter, TimeLeftCounter, DaysCounter, ProfitCounter, ClubLabel,
                          ToKnowMoreLabel, UnavailableLabel),
                         (), ())
};

class VipSubscriptionItem : public RefCounted { // The scripts say what a subscription gives, and how long it runs.
public:
    int32_t Code = 0, ActiveTill = 0, Length = 0; // ActiveTill: 0 when it does not run
    SubscriptionSprites Sprites;
    SubscriptionTexts Texts;
    bool ShowItemsBackGlow = false, Interactable = false;
    float Alpha = 1;
    std::vector<SimpleItemModel> Items;
    BOOST_DESCRIBE_CLASS(VipSubscriptionItem, (),
                         (Code, Sprites, Texts, ShowItemsBackGlow, ActiveTill, Length, Interactable, Alpha, Items), (),
                         ())
};

// Reads what the VIP subscription grants, and tells the player when it begins, grows or ends. The server writes it.
class StoreSubscriptionsHelper {
public:
    void Construct(SignalBus& signalBus);

    int32_t GetSubscriptionCodeFromModel() const; // it may have expired
    const Dictionary* GetActiveSubscriptionConfig() const;
    const Dictionary* GetFirstStoreSubscribtionConfig(std::string_view propertyFilter) const;
    const Dictionary* GeRandomStoreSubscribtionConfig(std::string_view propertyFilter) const;
    // Makes the shop's item when there is none yet.
    Ref<ShopItemDetails> RefreshShopItemDetailsForStoreSubscriptionByConfig(const Dictionary* config,
                                                                            Ref<ShopItemDetails> details);
    int32_t GetExtraBuildersAvailable() const;
    int32_t GetExtraBuildersFree() const;
    int32_t GetExtraBuildersUsed() const;
    int32_t GetTimeBoostBonus() const;
    int32_t GetLootBonus() const;
    Ref<VipSubscriptionItem> GetVipSubscriptionItem(int32_t code); // or none
    std::optional<Label> GetBuySubscriptionError(int32_t code);

private:
    void ActiveStoreSubscriptionChangedHandler(const ActiveStoreSubscriptionChangedSignal& signal);
};

} // namespace orvanta
