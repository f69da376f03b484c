/*
 * Declares the tool at the root of the shop, which shows categories and sections itself and adds a
 * child tool for a page of goods. Other code opens a category through OpenCategory, or calls
 * RefreshOpenShop when goods or prices change; both end in redrawing the same form.
 */
#pragma once

#include "tools/chain/ToolBase.h"
#include "ui/shop/UIFormShop.h"

namespace orvanta {

// Shows the shop's categories, and hands the form to a child for each page.
class ShopTool : public ToolBase {
public:
    // Both ends belong to the range: the sort by language treats 95200 and 95300 as flags too.
    static constexpr int32_t FLAGS_ITEMS_BEGIN_CODE = 95200, FLAGS_ITEMS_END_CODE = 95300;

    static Ref<ShopTool> Create(MapView* view, bool mainCategories);
    ShopTool(MapView* view, bool mainCategories);

    void OpenCategory(ShopCategory category, int32_t scrollToRecomendedObjClassId = -1,
                      ResourceType scrollToResource = {}, const ShopItemPredicate& scrollToItemPredicate = {});
    void FullyRefreshFormShop();
    static void RefreshOpenShop(ToolBase* root); // What it sells, or for which price, has changed.

protected:
    void AddAllForms() override;

private:
    // Holds one request to open a category. Callers name just the fields they need, so the
    // defaults mean a back button and no scrolling.
    struct OpenCategoryParams {
        ShopCategory Category = ShopCategory::None;
        bool ShowBackButton = true;
        int32_t ScrollToRecommendedObjClassId = -1;
        ResourceType ScrollToResource{};
        ResourcesButtons ClickedResourceButton = ResourcesButtons::None;
        ShopItemPredicate ScrollToItemPredicate;
    };

    void Listen(bool listen) override;
    void InitShop();
    void SetupFormShop(UIFormShop& form);
    void UpdateFormShop();
    void Open(OpenCategoryParams wish);
    void TakeCatalogueOfPage();
    void ShowCategory(UIFormShop& form, const OpenCategoryParams& wish);
    void ShowBuildings(ShopCatalogue items, int32_t recommendedClassId);
    bool CheckSubcategories();
    void ShowSubcategories(UIFormShop& form);

    void OpenCategoryHandler(const UIEventArgs& args);
    void OnSubcategoryClicked(const UIEventArgs& args);
    void OnCategoryBackClicked();
    void ResourceInfoPanelClickHandler(ResourcesButtons button);
    void OnAsteroidCategoryClicked();
    void CloseHandler();

    // The second flag is true while a section's goods are open, and decides where Back leads.
    bool _mainCategories, _subcategoriesClicked = false;
    // Holds the current category's items by section, and is rebuilt by CheckSubcategories.
    OrderedMap<std::string, ShopItemList> _subcategories;
    ShopCategory _shopCategory = ShopCategory::None;
};

} // namespace orvanta
