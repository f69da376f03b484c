/*
 * Lays the goods of the supply page out in their sections and puts the sections in the configured
 * order. Refresh() gives back the earlier tiles, splits the containers into ordinary ones and two
 * kinds of daily offer, and fills the layouts one by one. Showing or hiding a section goes through
 * the parent of its layout. The order is applied last, because the dividers depend on which
 * sections are active. The newer deck has its own deduva tiles and its own list of sections.
 */
#include "ui/shop/UIShopDeckItemWidget.h"

#include "config/ConfigConstants.h"
#include "core/collections/IScrollItemData.h"
#include "engine/scene/Transform.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/layout/GridLayoutGroup.h"
#include "ui/scroll/UIScrollItem.h"
#include "ui/shop/ShopItemDetails.h"
#include "ui/shop/SubscriptionTiles.h"
#include "ui/shop/UIContainerItemWidget.h"
#include "ui/shop/UIDeduvaItemWidget.h"
#include "ui/shop/UIFormShop.h"
#include "ui/shop/UIRubinWidget.h"
#include "ui/shop/UIShopPassGiftWidget.h"
#include "ui/shop/UISpecialOffersItemWidget.h"
#include "ui/shop/UISupplyItemWidget.h"
#include "ui/shop/VipSubscriptionWidget.h"
#include "ui/skins/AsteroidSkinViews.h"

namespace orvanta {

void UIShopDeckItemWidget::Init() {
    // The exchange lets the first call through and turns later ones away, so the prefabs are set
    // once per widget.
    if (std::exchange(_inited, true)) return;
    for (const Handle<UIScrollItem>& prefab : Prefabs) SetPrefab(*prefab);
}

// Switches the parent, so that whatever stands beside the layout in the section goes with it. A
// layout that is not bound is skipped.
static void ShowSection(const Handle<RectTransform>& layout, bool shown) {
    if (layout) layout->Parent()->GetSceneObject().SetActive(shown);
}

void UIShopDeckItemWidget::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    const auto goods = As<ShopDeckItem>(data);
    // Data of another type leaves the tiles as they are, since nothing has been given back yet.
    if (!goods) return;
    Init();
    // Must precede the filling, or the new tiles would be added to those of the last refresh.
    ReturnWidgets();
    ShopItemList containers, forMoney, forResources;
    // A container that is no daily offer goes to the ordinary section. A daily offer goes to the
    // money section if it is an in-app one, and otherwise to the section for resources.
    for (const Ref<ShopItemDetails>& item : goods->containers)
        (!item->IsDailyOffer() ? containers : item->IsDailyOfferInapp() ? forMoney : forResources).push_back(item);
    // Offers with equal keys keep the order in which they came. The other two lists are not
    // sorted.
    std::ranges::stable_sort(forMoney, {}, &ShopItemDetails::DailyOfferKey);

    ShowSection(AsteroidSkinsLayout, goods->HasAsteroidSkins);
    if (goods->HasAsteroidSkins) AddAsteroidSkinsOffer<UIAsteroidSkinsShopWidget>(goods);
    FillForMoney(*goods);
    Fill<UISupplyItemWidget>(SupplySectionItems::minerals, goods->minerals, *mineralsLayout);
    Fill<UISupplyItemWidget>(SupplySectionItems::uranium, goods->uranium, *uraniumLayout);
    Fill<UISupplyItemWidget>(SupplySectionItems::gold_ore, goods->gold_ore, *goldOreLayout);
    Fill<UIContainerItemWidget>(SupplySectionItems::containers, containers, *containersLayout);
    Fill<UIContainerItemWidget>(SupplySectionItems::containers, forMoney, *inappDailyOffersLayout);
    Fill<UIContainerItemWidget>(SupplySectionItems::containers, forResources, *forResourcesDailyOffersLayout);
    SetColumns(*inappDailyOffersLayout, forMoney.size());
    SetColumns(*forResourcesDailyOffersLayout, forResources.size());
    SortSections();
}

void UIShopDeckItemWidget::FillForMoney(const ShopDeckItem& goods) {
    // The layout is part of the test, so no pass tile is added to a deck that has no section for
    // it.
    const bool hasPass = PassTokenLayout && goods.passTokensData->IsValid();
    if (hasPass) AddPassTokensOffers<UIShopPassGiftWidget>(goods.passTokensData);
    ShowSection(PassTokenLayout, hasPass);
    Fill<UISpecialOffersItemWidget>(SupplySectionItems::special_offers, goods.specialOffers, *specialOfferLayout);
    Fill<UIRubinWidget>(SupplySectionItems::rubin, goods.rubin, *rubinLayout);
    for (const Ref<ShopItemDetails>& item : goods.storeSubscriptions)
        AddStoreSubscription<UIVipSubscriptionMvvmWidget>(item);
    ShowSection(StoreSubscriptionsLayout, !goods.storeSubscriptions.empty());
    InitializeSubscriptionWidgets(goods);
    AddDeduvas(goods);
    // Goes by the goods themselves, not by the number of tiles made from them, which grouping can
    // change.
    ShowSection(deduvaLayout, !goods.deduvas.empty());
}

void UIShopDeckItemWidget::InitializeSubscriptionWidgets(const ShopDeckItem& goods) {
    for (const Ref<ShopItemDetails>& item : goods.subscriptions) AddSubscription<UISubscriptionItemWidget>(item);
}

void UIShopDeckItemWidget::AddDeduvas(const ShopDeckItem& goods) {
    for (const Ref<ShopItemDetails>& item : goods.deduvas) AddDeduva<UIDeduvaItemWidget>(item);
}

void UIShopDeckItemWidgetNew::AddDeduvas(const ShopDeckItem& goods) {
    // One tile is added for each group that Group() returns, not one for each item.
    for (const Ref<DeduvasData>& tile : UIDeduvaItemWidgetNew::Group(goods.deduvas))
        AddDeduva<UIDeduvaItemWidgetNew>(tile);
}

// T picks the widget for the section's tiles. The body is in this source file, so calls from
// another one would find no definition to instantiate. An empty list hides the section.
template <class T>
void UIShopDeckItemWidget::Fill(SupplySectionItems section, const ShopItemList& items, RectTransform& layout) {
    layout.Parent()->GetSceneObject().SetActive(!items.empty());
    for (const Ref<ShopItemDetails>& item : items) {
        UIScrollItem& tile = Add<T>(section, item, layout);
        // An item without a name leaves the tile with the name it already has.
        if (!item->ItemName.empty()) tile.SetName(item->ItemName);
    }
}

void UIShopDeckItemWidget::SetColumns(RectTransform& layout, size_t count) const {
    GridLayoutGroup& grid = *layout.GetComponent<GridLayoutGroup>();
    grid.SetConstraint(GridConstraint::FixedColumnCount);
    // Three columns are the rule, and four are used from four items up when three would leave the
    // last row short: 2, 3 and 6 items give 3 columns, while 4, 5 and 7 give 4.
    grid.SetConstraintCount(count >= 3 && count % 3 != 0 ? 4 : 3);
    const auto row =
        std::ranges::find(ItemsInRowData, grid.ConstraintCount(), &ConstraintCountToCellSize::ConstraintCount);
    // A column count that has no entry in the table leaves the cell size unchanged.
    if (row != ItemsInRowData.end()) grid.SetCellSize(row->CellSize);
}

// Each section is a child that bears its name, and may be followed by one that is named "NAME_divider".
void UIShopDeckItemWidget::SortSections() {
    const std::vector<std::string> names = GetSortingSections();
    int32_t place = 0;
    for (const std::string& name : names) {
        // A configured name must be both a known section and a child of this widget. Others are
        // skipped and use up no place.
        Transform* section = EnumNamed<SupplySectionItems>(name) ? GetTransform().FindChild(name) : nullptr;
        if (!section) continue;
        section->SetSiblingIndex(place++);
        Transform* divider = GetTransform().FindChild(name + "_divider");
        if (!divider) continue;
        // The divider takes the place right after its section: if the first two sections both have
        // one, they get 0 and 2, and their dividers 1 and 3.
        divider->SetSiblingIndex(place++);
        // A divider is hidden along with its section, and also after the last configured name,
        // where nothing follows to be divided.
        divider->GetSceneObject().SetActive(section->GetSceneObject().ActiveSelf() && name != names.back());
    }
}

std::vector<std::string> UIShopDeckItemWidget::GetSortingSections() const {
    return ConfigConstants::shop_supply_sections;
}

std::vector<std::string> UIShopDeckItemWidgetNew::GetSortingSections() const {
    return ConfigConstants::shop_supply_sections_new_shop;
}

} // namespace orvanta
