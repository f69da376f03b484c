/*
 * Declares the shop page that sorts tiles into sections, and a newer variant of it. The public Add
 * templates pair a section with its layout and pass the name of T to the private Add, where
 * WidgetClassOf may put another class in its place before a tile is taken from the pool. Variants
 * change the outcome by overriding the protected hooks, while the pooling stays in the base class.
 * Tiles stay in use until ReturnWidgets is called, so a refill has to call it first or the new
 * tiles are added behind the old ones.
 */
#pragma once

#include "engine/base/TypeName.h"
#include "engine/ui/RectTransform.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class ShopItemDetails;
struct ShopDeckItem;
class VipSubscriptionWidgetViewModel;

enum class SupplySectionItems : int32_t {
    store_subscriptions = 0,
    special_offers = 1,
    subscriptions = 2,
    rubin = 3,
    containers = 4,
    deduva = 5,
    minerals = 6,
    uranium = 7,
    gold_ore = 8,
    inapp_daily_offers = 9,
    for_resources_daily_offers = 10,
    pass_tokens = 11,
    asteroid_skins = 12
};
// The list repeats the enumerators by hand; one left out here still works as a value but is absent
// from the described names.
BOOST_DESCRIBE_ENUM(SupplySectionItems, store_subscriptions, special_offers, subscriptions, rubin, containers, deduva,
                    minerals, uranium, gold_ore, inapp_daily_offers, for_resources_daily_offers, pass_tokens,
                    asteroid_skins)

struct ConstraintCountToCellSize {
    int32_t ConstraintCount = 0;
    Vector2 CellSize;
    BOOST_DESCRIBE_CLASS(ConstraintCountToCellSize, (), (ConstraintCount, CellSize), (), ())
};

// The supply page of the shop: sections of smaller widgets, which are copied from a template for each class and used
// again after a refresh.
class UIShopDeckItemWidget : public UIScrollItem {
public:
    ~UIShopDeckItemWidget() override;

    // The Add methods dereference the layout of their section, so it must be assigned before the
    // first tile is added there.
    Handle<RectTransform> PassTokenLayout, AsteroidSkinsLayout, specialOfferLayout, StoreSubscriptionsLayout,
        deduvaLayout, mineralsLayout, uraniumLayout, goldOreLayout, rubinLayout, containersLayout,
        inappDailyOffersLayout, forResourcesDailyOffersLayout, ScrollToDeduvaSectionMarker;
    std::vector<Handle<UIScrollItem>> Prefabs; // one for each class of tile
    std::vector<ConstraintCountToCellSize> ItemsInRowData;
    inline static Event<> FragmentsInfoButtonClickEvent;

    void Init();
    void Refresh(const Ref<IScrollItemData>& data) override;
    void FragmentsInfoButtonClicked() { FragmentsInfoButtonClickEvent(); }

    // Skips WidgetClassOf and sets neither data nor parent. The cast throws std::bad_cast if the
    // template stored under T's name makes a widget that is not a T.
    template <class T> T& GetWidget() { return dynamic_cast<T&>(GetWidget(TypeName<T>())); } // shown, and in use

    // Each shows the data in the next widget of its section: of class T, unless this page has one of its own for it.
    template <class T> void AddPassTokensOffers(const Ref<IScrollItemData>& data) {
        Add<T>(SupplySectionItems::pass_tokens, data, *PassTokenLayout);
    }
    template <class T> void AddAsteroidSkinsOffer(const Ref<IScrollItemData>& data) {
        Add<T>(SupplySectionItems::asteroid_skins, data, *AsteroidSkinsLayout);
    }
    template <class T> void AddSpecialOffers(const Ref<IScrollItemData>& data) {
        Add<T>(SupplySectionItems::special_offers, data, *specialOfferLayout);
    }
    template <class T> void AddSubscription(const Ref<IScrollItemData>& data) { // among the packs of spice
        Add<T>(SupplySectionItems::subscriptions, data, *deduvaLayout);
    }
    // Shares deduvaLayout with AddSubscription. A new tile becomes the last sibling, so the order
    // of the calls decides which kind stands first.
    template <class T> void AddDeduva(const Ref<IScrollItemData>& data) {
        Add<T>(SupplySectionItems::deduva, data, *deduvaLayout);
    }
    template <class T> void AddMinerals(const Ref<IScrollItemData>& data) {
        Add<T>(SupplySectionItems::minerals, data, *mineralsLayout);
    }
    template <class T> void AddUranium(const Ref<IScrollItemData>& data) {
        Add<T>(SupplySectionItems::uranium, data, *uraniumLayout);
    }
    template <class T> void AddGoldOre(const Ref<IScrollItemData>& data) {
        Add<T>(SupplySectionItems::gold_ore, data, *goldOreLayout);
    }
    template <class T> void AddRubinWidget(const Ref<IScrollItemData>& data) {
        Add<T>(SupplySectionItems::rubin, data, *rubinLayout);
    }
    // `details` is a ShopItemDetails.
    template <class T> void AddContainerWidget(const auto& details, RectTransform& parent) {
        // The name is set on whichever widget Add took, so a reused tile loses the name of its
        // former item.
        Add<T>(SupplySectionItems::containers, details, parent).SetName(details->ItemName);
    }
    template <class T, class Offer = VipSubscriptionWidgetViewModel> void AddStoreSubscription(const auto& details) {
        if (!details->VipSubscription) return;
        // The tile gets a new Offer around the subscription instead of the details themselves.
        // Offer therefore needs SetModel and must be usable as IScrollItemData; any type that
        // meets both can replace the default.
        const auto offer = New<Offer>();
        offer->SetModel(details->VipSubscription);
        Add<T>(SupplySectionItems::store_subscriptions, offer, *StoreSubscriptionsLayout).SetName(details->ItemName);
    }

protected:
    virtual std::vector<std::string> GetSortingSections() const;
    virtual void InitializeSubscriptionWidgets(const ShopDeckItem& goods);
    virtual void AddDeduvas(const ShopDeckItem& goods);
    // Maps the class asked for to the one this page uses. The result is a view, so an override
    // must return a literal, the given view or other text that outlives the call.
    virtual std::string_view WidgetClassOf(SupplySectionItems section, std::string_view asked) const { return asked; }
    void SetPrefab(UIScrollItem& prefab); // for widgets of its class
    void ReturnWidgets();                 // all that are in use

private:
    template <class T>
    void Fill(SupplySectionItems section, const std::vector<Ref<ShopItemDetails>>& items, RectTransform& layout);
    void FillForMoney(const ShopDeckItem& goods);
    void SetColumns(RectTransform& layout, size_t count) const;
    void SortSections();
    UIScrollItem& GetWidget(std::string_view className);
    UIScrollItem& Add(SupplySectionItems section, std::string_view className, const Ref<IScrollItemData>& data,
                      RectTransform& layout);
    template <class T>
    UIScrollItem& Add(SupplySectionItems section, const Ref<IScrollItemData>& data, RectTransform& layout) {
        // TypeName<T>() has to give the same text as ClassInfo's name for the class, as templates
        // are stored under the latter.
        return Add(section, TypeName<T>(), data, layout);
    }

    bool _inited = false;
    std::map<std::string, Handle<UIScrollItem>, std::less<>> _prefabs;
    // Idle tiles by class, taken from the front and returned at the back. GetWidget and
    // ReturnWidgets move a tile between here and _visibleWidgets, so that one tile is not lent
    // twice.
    std::map<std::string, std::deque<Handle<UIScrollItem>>, std::less<>> _pool;
    std::vector<Handle<UIScrollItem>> _visibleWidgets; // in the order they were taken
    BOOST_DESCRIBE_CLASS(UIShopDeckItemWidget, (UIScrollItem),
                         (PassTokenLayout, AsteroidSkinsLayout, specialOfferLayout, StoreSubscriptionsLayout,
                          deduvaLayout, mineralsLayout, uraniumLayout, goldOreLayout, rubinLayout, containersLayout,
                          inappDailyOffersLayout, forResourcesDailyOffersLayout, ScrollToDeduvaSectionMarker, Prefabs,
                          ItemsInRowData, FragmentsInfoButtonClicked),
                         (), ())
};

class UIShopDeckItemWidgetNew : public UIShopDeckItemWidget { // the same page with the widgets of the newer shop
public:
    ~UIShopDeckItemWidgetNew() override;

    Handle<RectTransform> ScrollToVipClubSectionMarker, ScrollToSpecialOfferSectionMarker, ScrollToRubinSectionMarker,
        ScrollToDailyOfferMarker;

protected:
    std::vector<std::string> GetSortingSections() const override;
    void InitializeSubscriptionWidgets(const ShopDeckItem&) override {} // The newer shop has none.
    void AddDeduvas(const ShopDeckItem& goods) override;
    // Because of this override, AddMinerals<T> on this page yields UISupplyItemWidgetNew whatever
    // T is, so that class needs a template.
    std::string_view WidgetClassOf(SupplySectionItems section, std::string_view asked) const override;
    BOOST_DESCRIBE_CLASS(UIShopDeckItemWidgetNew, (UIShopDeckItemWidget),
                         (ScrollToVipClubSectionMarker, ScrollToSpecialOfferSectionMarker, ScrollToRubinSectionMarker,
                          ScrollToDailyOfferMarker),
                         (), ())
};

} // namespace orvanta
