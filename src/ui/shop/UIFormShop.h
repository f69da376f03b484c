/*
 * Declares the data for the shop's supply deck and the window that shows it. A ShopDeckItem
 * gathers the goods of the sections in a single scroll item, so the deck's widget gets them
 * together in one refresh. Clicks come into the window as handler methods, and the inline ones
 * pass them on as UIAction events for whoever has subscribed. The private handlers for rubin goods
 * have the same parameters as the static events of those tiles.
 */
#pragma once

#include "ui/forms/UIForm.h"
#include "ui/hud/UIResourcesInfoPanel.h"
#include "ui/shop/ShopItemDetails.h"

namespace orvanta {

// The names are enough, since these types appear here only inside handles and as references. An
// inline method that called into one of them would need its header.
class UIContainerItemWidget;
class UIDeck;
class UIPopupWidget;
class UIRubinItemWidget;
class UIScrollList;
class UIShopDeckItemWidget;
class ZoText;

struct ShopPassTokensData : RefCounted, IScrollItemData {
    Ref<ShopItemDetails> UnlimitedItem, LimitedItem;
    std::string Name() const override { return {}; }
    bool IsValid() const; // A season runs, and the player has a port.
};

struct ShopDeckItem : RefCounted, IScrollItemData { // the supplies by their sections
    ShopItemList specialOffers, storeSubscriptions, subscriptions, deduvas, minerals, uranium, gold_ore, rubin,
        containers;
    // Made together with the deck item, so that FillForMoney() can ask IsValid() without a null
    // check. Code that replaces it must keep it non-null.
    Ref<ShopPassTokensData> passTokensData = New<ShopPassTokensData>();
    // Decides both whether the skins section is shown and whether its offer tile is added.
    bool HasAsteroidSkins = false;
    std::string AsteroidSkinPromoTimer;
    std::string Name() const override { return "ShopDeckItem"; }
};

// The shop's window shows the tiles of the categories, or the cards of one. With a deck, it shows the supplies in that.
class UIFormShop : public UIForm {
public:
    UIFormShop();
    ~UIFormShop() override;
    inline static bool usePool = true; // off: each card has a widget of its own

    UIAction<> CloseFormEvent, OpenShopCategoryEvent, AsteroidCategoryClickEvent, ItemClickEvent,
        SubcategoryItemClickEvent, BackClickEvent, OnScrollWasDragged;
    UIAction<> ContainerClickEvent, ContainerInfoEvent, FragmentsInfoButtonClickEvent, AsteroidSkinsOfferClickEvent,
        SpecialOffersEvent, RubinContainerInfoEvent, InventoryDescriptionEvent;

    Handle<ZoText> shopTitle, SupplyRedCornerText;
    std::vector<Handle<SceneObject>> categories; // Each is named like its category, and refers to its badge.
    Handle<SceneObject> SupplyRedCornerIcon, asteroidSaleMark, scrollButtons, BackButton;
    Handle<UIResourcesWidgetContainer> resourcesInfoPanel;
    Handle<UIScrollList> scroll;
    Handle<UIDeck> deck;
    Handle<UIShopDeckItemWidget> ShopDeckWidgetOld, ShopDeckWidgetNew;
    Handle<UIPopupWidget> InfoPopup;

    OrderedMap<ShopCategory, int32_t> AvailableItemsPerCategory, UnlockerCounters;
    Ref<ShopDeckItem> DeckData;
    ShopItemList SupplyItems;

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnRemoved() override;

    void InitMainCategories();
    void InitSubCategories();
    void CheckBackButton(bool showBackButton);
    void SetupShopDeckWidget(bool isNewShop);
    void Refresh(ShopCategory shopCategory, const ShopCatalogue& shopItems);
    void UpdateResources() { resourcesInfoPanel->Panel().Refresh(); }
    void SelectResourceButton(ResourcesButtons button) { resourcesInfoPanel->Panel().Select(button); }
    void SetButtonCounterActivity(ResourcesButtons button, bool active);
    void ControlResourcesInfoPanelButtonsActivity(const ShopItemList& supplyItems);

    void Close() { InvokeUIAction(CloseFormEvent); }
    void OpenShopCategory(const Value& tile);
    void OpenAsteroidCategory() { InvokeUIAction(AsteroidCategoryClickEvent); }
    void ItemClick(const Value& item);
    void SubcategoryItemClick(const Value& item);
    void SpecialOffersClick(const Value& tile);
    void BackButtonClick();
    void OnScrollButtonPressed() { InvokeUIAction(OnScrollWasDragged); }

private:
    void ShowPage(bool main);
    void OnContainerClick(UIContainerItemWidget& tile);
    void OnContainerInfo(UIContainerItemWidget& tile);
    // Takes the tile itself, as RubinContainerInfoEvent does, so the container's code can be read
    // from it.
    void OnRubinContainerInfo(UIRubinItemWidget& tile);
    // Takes a bare code, because that is what InventoryDescriptionEvent carries.
    void OnInventoryDescription(int32_t code);
    void OnAsteroidSkinsOffer() { InvokeUIAction(AsteroidSkinsOfferClickEvent); }
    void OnFragmentsInfo() { InvokeUIAction(FragmentsInfoButtonClickEvent); }
    void RefreshDeck(const ShopItemList& items, bool reset);
    void OnScrollPopulated(UIScrollList&);
    void OnScrollMoved(UIScrollList&);
    void OnResourceButtonClicked(ResourcesButtons button);
    void UpdateDarkMatterCounter();

    // A new form counts the main categories as open, and Supply as the current category.
    bool mainCategoriesOpened = true, _showBackButton = true;
    ShopCategory currentCategory = ShopCategory::Supply;

    // Boost.Describe makes the listed members available by name, so a field or handler renamed
    // above must be renamed here too. The two empty lists are for protected and private members,
    // which stay out of the description.
    BOOST_DESCRIBE_CLASS(UIFormShop, (UIForm),
                         (shopTitle, SupplyRedCornerText, categories, SupplyRedCornerIcon, asteroidSaleMark,
                          scrollButtons, BackButton, resourcesInfoPanel, scroll, deck, ShopDeckWidgetOld,
                          ShopDeckWidgetNew, InfoPopup, Close, OpenShopCategory, OpenAsteroidCategory, ItemClick,
                          SubcategoryItemClick, SpecialOffersClick, BackButtonClick, OnScrollButtonPressed),
                         (), ())
};

} // namespace orvanta
