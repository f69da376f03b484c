/*
 * Moves one shop form between the main categories, the sections of a category and a page of goods.
 * SetupFormShop builds the catalogue and wires the form's events; clicks then run through Open to
 * ShowCategory, which redraws the form or hands it to a child for buildings, supplies or shields.
 * What Back and a refresh do depends on _mainCategories, _subcategoriesClicked and _shopCategory.
 * The catalogue is held here and in the child, so it is taken back from a supplies page before
 * that page goes.
 */
#include "tools/shop/ShopTool.h"

#include "app/root/AppViews.h"
#include "app/signals/EconomySignals.h"
#include "core/services/StaticDependenciesHolder.h"
#include "features/quests/UnlockersHelper.h"
#include "features/skins/LandSkinsHelper.h"
#include "localisation/LocaleManager.h"
#include "model/world/LibModel.h"
#include "model/world/ResourceType.h"
#include "model/world/ShopCategory.h"
#include "tools/chain/ToolBase.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "tools/shop/ShopBuildingTool.h"
#include "tools/shop/ShopShieldTool.h"
#include "tools/shop/ShopTreasureTool.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/forms/UIFormProxy.h"
#include "ui/scroll/UIDeck.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/shop/ShopItemDetails.h"
#include "ui/shop/UIFormShop.h"
#include "views/base/BuilderMapView.h"
#include "views/base/HomeMapView.h"
#include "views/map/MapView.h"

namespace orvanta {

Ref<ShopTool> ShopTool::Create(MapView* view, bool mainCategories) {
    return FactorySlot<ShopTool>().Create(view, mainCategories);
}

ShopTool::ShopTool(MapView* view, bool mainCategories) : ToolBase(view), _mainCategories(mainCategories) {
    CameraCallbacksHere = true;
}

void ShopTool::Listen(bool listen) {
    const Wiring wire(this, listen);
    wire(UIResourcesInfoPanelExtended::OnButtonClicked, &ShopTool::ResourceInfoPanelClickHandler);
    wire.Signal<UnlockersActivityChangedSignal>(*Holder::Signals, &ShopTool::FullyRefreshFormShop);
}

void ShopTool::AddAllForms() {
    ShowFormModal<UIFormShop>([this](UIFormShop& form) { SetupFormShop(form); });
}

// The old catalogue is emptied before it is filled again. UpdateFormShop has to come after this,
// since it counts drones from ShopItems.
void ShopTool::InitShop() {
    ClearShopItems();
    InitShopForm();
    CheckNewShopBuildingsCount();
    CheckUnlockerCounters();
}

void ShopTool::SetupFormShop(UIFormShop& form) {
    InitShop();
    if (const ShopItemList* supplies = ShopItems.Find(ShopCategory::Supply))
        form.ControlResourcesInfoPanelButtonsActivity(*supplies);
    Subscribe(form.CloseFormEvent, &ShopTool::CloseHandler);
    Subscribe(form.OpenShopCategoryEvent, &ShopTool::OpenCategoryHandler);
    Subscribe(form.BackClickEvent, &ShopTool::OnCategoryBackClicked);
    Subscribe(form.SubcategoryItemClickEvent, &ShopTool::OnSubcategoryClicked);
    Subscribe(form.AsteroidCategoryClickEvent, &ShopTool::OnAsteroidCategoryClicked);
    if (_mainCategories) LandSkinsHelper::SkinsSaleShowed = true;
    UpdateFormShop();
}

// The number at the shop's button leaves them out.
static int32_t DronesToBuild(const ShopCatalogue& items) {
    const ShopItemList* drones = items.Find(ShopCategory::Drones);
    int32_t count = 0;
    // Without a drones category the loop runs over an empty temporary list, and the result is 0.
    for (const Ref<ShopItemDetails>& item : drones ? *drones : ShopItemList())
        count += std::max(item->MaxBuildingsCurrentLevel - item->BuildingsCount, 0);
    return count;
}

void ShopTool::UpdateFormShop() {
    SetupUIForm<UIFormShop>([this](UIFormShop& form) {
        // Inside a category the main tiles and their counters are left alone.
        if (!_mainCategories) return form.InitSubCategories();
        form.scroll->Clear();
        form.AvailableItemsPerCategory = _numberOfAvailableBuildingsPerCategory;
        // Has to follow the copy above, which would otherwise overwrite the drones' number.
        form.AvailableItemsPerCategory.Set(ShopCategory::Drones, DronesToBuild(ShopItems));
        form.UnlockerCounters = _numberOfUnlockerCounters;
        form.InitMainCategories();
    });
}

void ShopTool::FullyRefreshFormShop() {
    InitShop();
    CheckSubcategories(); // They are in order again.
    // The child of an opened section holds just that section's items, and the full catalogue would
    // turn its page into the whole category.
    if (ChildTool() && !_subcategoriesClicked) ChildTool()->ShopItems = ShopItems;
    UpdateFormShop();
    if (View()) View()->ResourcesChanged(); // The page draws itself anew.
}

// Does nothing when there is no root or no shop is open below it.
void ShopTool::RefreshOpenShop(ToolBase* root) {
    if (ShopTool* shop = root ? root->FindToolInHierarchy<ShopTool>() : nullptr) shop->FullyRefreshFormShop();
}

// ---- One category

void ShopTool::OpenCategory(ShopCategory category, int32_t scrollToRecomendedObjClassId, ResourceType scrollToResource,
                            const ShopItemPredicate& scrollToItemPredicate) {
    Open({.Category = category,
          .ShowBackButton = false,
          .ScrollToRecommendedObjClassId = scrollToRecomendedObjClassId,
          .ScrollToResource = scrollToResource,
          .ScrollToItemPredicate = scrollToItemPredicate});
}

void ShopTool::Open(OpenCategoryParams wish) {
    // Cleared first, so that a later UpdateFormShop does not draw the main categories over the
    // page.
    _mainCategories = false;
    SetupUIForm<UIFormShop>([this, wish = std::move(wish)](UIFormShop& form) { ShowCategory(form, wish); });
}

// The page of supplies renews the catalogue with every purchase.
void ShopTool::TakeCatalogueOfPage() {
    // Must run while the page is still the child. With another child, or none, the catalogue here
    // stays as it is.
    if (const auto supplies = As<ShopTreasureTool>(ChildTool())) ShopItems = supplies->ShopItems;
}

// Resets the form, then picks one of four ways: redraw an open supplies or shield page, show
// section tiles, start a page of buildings, or start a new supplies or shield page.
void ShopTool::ShowCategory(UIFormShop& form, const OpenCategoryParams& wish) {
    TakeCatalogueOfPage();
    form.scroll->Clear();
    form.CheckBackButton(wish.ShowBackButton);
    form.InitSubCategories();
    // CheckSubcategories looks up the sections by this category, so it is set before that call.
    _shopCategory = wish.Category;
    // Back now leads to the main categories again, until a section is clicked.
    _subcategoriesClicked = false;
    const bool needsTiles = CheckSubcategories();
    if (_shopCategory == ShopCategory::None) return;

    const bool supplies = _shopCategory == ShopCategory::Supply;
    // Supplies and shields keep a page that is already open, with its subscriptions, and just
    // redraw it. Pages of buildings are replaced, since their category is fixed.
    if (supplies ? bool(As<ShopTreasureTool>(ChildTool()))
                 : _shopCategory == ShopCategory::Shield && As<ShopShieldTool>(ChildTool())) {
        form.Refresh(_shopCategory, ShopItems);
        if (supplies) form.deck->CustomStep(std::numeric_limits<float>::max(), {0, -1}, /*withAnimation=*/true);
        return;
    }
    RemoveChildTool(false);
    if (!supplies && _shopCategory != ShopCategory::Shield) {
        // Tiles are drawn by this tool without a child; a page of buildings starts when one of
        // them is clicked.
        if (needsTiles) return ShowSubcategories(form);
        return ShowBuildings(ShopItems, wish.ScrollToRecommendedObjClassId);
    }

    const Ref<UIFormProxy> proxy(GetFormProxy<UIFormShop>());
    Ref<ToolBase> page;
    if (supplies)
        page = ShopTreasureTool::Create(
            View(), {ShopItems, proxy, wish.ScrollToResource, wish.ClickedResourceButton, wish.ScrollToItemPredicate});
    else
        page = ShopShieldTool::Create(View(), ShopItems, proxy);
    if (page)
        AddChildTool(page).Forget();
    else
        form.Refresh(_shopCategory, ShopItems);
}

void ShopTool::ShowBuildings(ShopCatalogue items, int32_t recommendedClassId) {
    AddChildTool(ShopBuildingTool::Create(
                     {View(), _shopCategory, std::move(items), GetFormProxy<UIFormShop>(), recommendedClassId}))
        .Forget();
}

static std::string_view LanguageOfFlag(int32_t code) {
    static constexpr std::string_view languages[] = {"",   "en",   "en", "ja", "ko", "en",   "fr", "es",
                                                     "de", "it",   "en", "zh", "ru", "ptbr", "",   "",
                                                     "",   "ptbr", "ru", "zh", "",   "hi",   "fa", "tr"};
    // Code 95203 gives index 3 and so "ja". A code below the first flag turns into a huge unsigned
    // index, which the range check catches, and flags past the end of the table have no language.
    const size_t index = size_t(code - ShopTool::FLAGS_ITEMS_BEGIN_CODE);
    return index < std::size(languages) ? languages[index] : "";
}

// Flags come last, and those of the player's language first among them.
static void SortShopItemsByLocale(ShopItemList& items) {
    const std::string language = Holder::LocaleManager->GetCurrentLocaleNotSafe();
    std::ranges::stable_sort(items, {}, [&](const Ref<ShopItemDetails>& item) {
        const bool isFlag =
            item->ItemCode >= ShopTool::FLAGS_ITEMS_BEGIN_CODE && item->ItemCode <= ShopTool::FLAGS_ITEMS_END_CODE;
        // False sorts before true. For a player with "de", an ordinary item with SortId 40 gives
        // (false, false, 40), the flag 95208 with SortId 9 gives (true, false, 9) and the flag
        // 95206 with SortId 2 gives (true, true, 2), so they come in that order.
        return std::tuple(isFlag, isFlag && LanguageOfFlag(item->ItemCode) != language, item->SortId);
    });
}

// Groups the current category's items by section and tells whether there is more than one, in
// which case tiles are needed. Without such a category, or before the tutorial is completed, it
// returns false and leaves the earlier sections in place.
bool ShopTool::CheckSubcategories() {
    ShopItemList* items = ShopItems.Find(_shopCategory);
    if (!items || !Holder::LibModel->TutorialCompleted()) return false;
    _subcategories.Clear();
    SortShopItems(); // Sections come in the order of their first items, wherever the flags go.
    for (const Ref<ShopItemDetails>& item : *items)
        if (!item->Subcategory.empty()) _subcategories[item->Subcategory].push_back(item);
    for (auto& [name, section] : _subcategories) SortShopItemsByLocale(section);
    SortShopItemsByLocale(*items);
    return _subcategories.Count() > 1;
}

// Draws one tile for each section from a temporary catalogue, so ShopItems keeps the real goods.
void ShopTool::ShowSubcategories(UIFormShop& form) {
    const ActiveUnlockersResult active = Holder::UnlockersHelper->GetActiveUnlockers();
    ShopCatalogue page;
    ShopItemList& tiles = page[_shopCategory];
    for (const auto& [name, items] : _subcategories) {
        const auto tile = New<ShopItemDetails>();
        tile->ItemCode = ShopItemDetails::SubcategoryCode;
        tile->OpenedShopCategory = _shopCategory;
        tile->Subcategory = name;
        for (const Ref<ShopItemDetails>& item : items) {
            // A missing unlocker code and a code of 0 are treated alike: the item has no unlocker.
            if (item->UnlockerCode.value_or(0) == 0) continue;
            item->ShowUnlockerIndicator = !item->IsLocked() && active.Has(*item->UnlockerCode);
            item->UnlockersCount = 1;
            // The flag adds 0 or 1, so a section where two of three items show their indicator
            // gets the number 2.
            tile->UnlockersCount += item->ShowUnlockerIndicator;
        }
        tile->ShowUnlockerIndicator = tile->UnlockersCount > 0;
        // Skins go to the front whatever their place: sections A, sub_skins, B come out as
        // sub_skins, A, B.
        tiles.insert(name == "sub_skins" ? tiles.begin() : tiles.end(), tile);
    }
    form.Refresh(_shopCategory, page);
    // Set again after the drawing, because OpenCategory asks for no back button but tiles have
    // one.
    form.CheckBackButton(true);
}

// ---- What the player does

void ShopTool::OpenCategoryHandler(const UIEventArgs& args) {
    ShopCategory category{};
    // An event without a category becomes None, for which ShowCategory clears the form and stops.
    Open({.Category = UIEventArgsWithObj::GetParamEnum(args, category) ? category : ShopCategory::None});
}

void ShopTool::OnSubcategoryClicked(const UIEventArgs& args) {
    ShopItemDetails* tile = nullptr;
    if (!UIEventArgsWithObj::GetParamT(args, tile)) return;
    // Makes Back return to the tiles, and keeps a full refresh from replacing the section's items.
    _subcategoriesClicked = true;
    ShopCatalogue page;
    // The section is copied, since the next CheckSubcategories clears the map.
    page[_shopCategory] = _subcategories[tile->Subcategory];
    ShowBuildings(std::move(page), -1);
}

// Goes back one level at a time: from an opened section to the tiles of its category, and from
// there to the main categories.
void ShopTool::OnCategoryBackClicked() {
    if (_subcategoriesClicked) return OpenCategory(_shopCategory);
    _mainCategories = true;
    // The renewed catalogue lives in the child, so it is fetched before the child is removed.
    TakeCatalogueOfPage();
    RemoveChildTool(false);
    UpdateFormShop();
}

void ShopTool::ResourceInfoPanelClickHandler(ResourcesButtons button) {
    // An open supplies page hears the same event and scrolls by itself, so opening it again here
    // would handle the click twice.
    if (!FindToolInHierarchy<ShopTreasureTool>())
        Open({.Category = ShopCategory::Supply, .ClickedResourceButton = button});
}

void ShopTool::OnAsteroidCategoryClicked() {
    if (BuilderMapView* city = Holder::AppViews->CityMapView()) city->EnterChangeAsteroidMode().Forget();
}

void ShopTool::CloseHandler() {
    // Taken before Destroy and held by a Ref, because the notification is shown after the tool has
    // gone. It is null when the view is not a home map.
    const Ref<HomeMapView> home(dynamic_cast<HomeMapView*>(View()));
    Destroy(false);
    if (home) home->ShowModulesNotification();
}

} // namespace orvanta
