/*
 * Declares the tiles for subscriptions: two looks of a VIP one, and one for daily spice. They are
 * filled by Refresh() and keep the offer for later calls. Clicks on the VIP tiles leave through
 * static events that carry the tile, so a listener reads the offer from it.
 */
#pragma once

#include "ui/shop/UISupplyItemWidget.h"

namespace orvanta {

class UIStoreSubscriptionWidget : public UIScrollItem { // a VIP subscription; the one that runs glows
public:
    ~UIStoreSubscriptionWidget() override;

    // One event for all tiles of this class and its child; the argument tells which was clicked.
    inline static Event<UIStoreSubscriptionWidget&> OnSubscriptionButtonClickedEvent;

    Handle<Image> Icon;
    std::string DefaultIconId;
    Handle<ZO_Btn> CardButton, SubscribeButton;
    Handle<ZoText> Bonuses, Total, TotalLabel, OldPrice, SubscribeText;
    Handle<SceneObject> OldPriceGroup, Glow;

    const Ref<ShopItemDetails>& Data() const { return _data; }
    void Refresh(const Ref<IScrollItemData>& data) override;
    // Does nothing here, so it can be called without knowing which of the two looks a tile has.
    virtual void SetActivityInfoButton(bool active) {}
    void OnSubscriptionButtonClicked() { OnSubscriptionButtonClickedEvent(*this); }

protected:
    // Called from Refresh() when _data is set. A child overrides this to change the lines and
    // keeps the rest.
    virtual std::string GetBonusesTextLines() const;
    std::string BonusLines(std::string_view mask) const; // "{0}" is where the words of a line go.

    // Empty until Refresh() gets an offer, and again after it gets none.
    Ref<ShopItemDetails> _data;

private:
    void SetupIcon();

    BOOST_DESCRIBE_CLASS(UIStoreSubscriptionWidget, (UIScrollItem),
                         (Icon, DefaultIconId, CardButton, SubscribeButton, Bonuses, Total, TotalLabel, OldPrice,
                          SubscribeText, OldPriceGroup, Glow, OnSubscriptionButtonClicked),
                         (), ())
};

class UIStoreSubscriptionWidgetNew : public UIStoreSubscriptionWidget {
public:
    // Apart from the click that subscribes: this one asks for information.
    inline static Event<UIStoreSubscriptionWidgetNew&> OnSubscriptionInfo;

    Handle<ZoText> ClubText, Title;
    Handle<SceneObject> InfoButton;

    void Refresh(const Ref<IScrollItemData>& data) override;
    void SetActivityInfoButton(bool active) override;
    void OnInfo() { OnSubscriptionInfo(*this); }

protected:
    std::string GetBonusesTextLines() const override;
    BOOST_DESCRIBE_CLASS(UIStoreSubscriptionWidgetNew, (UIStoreSubscriptionWidget),
                         (ClubText, Title, InfoButton, OnInfo), (), ())
};

class UISubscriptionItemWidget : public ShopTileBase { // It gives so much spice a day, for some days.
public:
    ~UISubscriptionItemWidget() override;

    // These texts and PriceButton must be set, since Refresh() uses them without a check.
    Handle<ZoText> Description, Price, DaysLeft, Total;
    Handle<SceneObject> PriceButton;
    Handle<Image> Icon;

    void Refresh(const Ref<IScrollItemData>& data) override;
    // Needs an offer in _data; Refresh() calls it last, after checking that.
    void UpdateIcon();
    BOOST_DESCRIBE_CLASS(UISubscriptionItemWidget, (ShopTileBase),
                         (Description, Price, DaysLeft, Total, PriceButton, Icon), (), ())
};

} // namespace orvanta
