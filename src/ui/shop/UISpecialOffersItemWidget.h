#pragma once

#include "ui/shop/UISupplyItemWidget.h"

namespace orvanta {

// A pack of spice, or of spice for some days, with resources on top. Its faces are "resources" and "subscription"; a
// group named after a resource shows that too.
class UISpecialOffersItemWidget : public ShopTileBase {
public:
    static constexpr int32_t SPECIAL_OFFERS_CC_LEVEL = 4;

    ~UISpecialOffersItemWidget() override;

    Handle<ZoText> Counter, SubscriptionItemDescription, SubscriptionItemCounter, SubscriptionDescription,
        SubscriptionCounter, OldPrice, NewPrice, PercentOff, Time, Minerals, Uranium, GoldOre;
    std::string ItemTitle, ItemDescription; // what its info button tells

    void Refresh(const Ref<IScrollItemData>& data) override;
    void InfoButtonClick();
    static std::string GetOldPrice(const std::string& price, int32_t bonusPercent); // "$4.99" becomes "$9.98"

private:
    void ShowExtra(const SpecialOfferItem& extra);
    void ShowTime();

    BOOST_DESCRIBE_CLASS(UISpecialOffersItemWidget, (ShopTileBase),
                         (Counter, SubscriptionItemDescription, SubscriptionItemCounter, SubscriptionDescription,
                          SubscriptionCounter, OldPrice, NewPrice, PercentOff, Time, Minerals, Uranium, GoldOre,
                          InfoButtonClick),
                         (), ())
};

class UISpecialOffersItemWidgetNew : public UISpecialOffersItemWidget {
    BOOST_DESCRIBE_CLASS(UISpecialOffersItemWidgetNew, (UISpecialOffersItemWidget), (), (), ())
};

} // namespace orvanta
