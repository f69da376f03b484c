/*
 * Checks how the shop page picks, fills, reuses and orders its tiles. The fixture gives the page
 * one template and a plain section as layout; the tests then add data through the public templates
 * and look at the children of that section. A page subclass opens up the protected calls and swaps
 * the class for minerals.
 */
#include "ui/shop/UIShopDeckItemWidget.h"

#include "engine/ui/UiTest.h"

namespace orvanta {
namespace {

class PackTestWidget final : public UIScrollItem {};
class DearPackTestWidget final : public UIScrollItem {};
const Registered<PackTestWidget> pack;
const Registered<DearPackTestWidget> dearPack;

struct PackTestData final : public RefCounted, public IScrollItemData {
    std::string Name() const override { return "pack"; }
    std::string ItemName = "box_1";
    Ref<RefCounted> VipSubscription;
};

struct OfferTestViewModel final : public RefCounted, public IScrollItemData {
    std::string Name() const override { return ""; }
    void SetModel(const Ref<RefCounted>& subscription) { model = subscription; }
    Ref<RefCounted> model;
};

class ShopTestPage final : public UIShopDeckItemWidget { // its minerals have a class of their own
public:
    using UIShopDeckItemWidget::ReturnWidgets;
    using UIShopDeckItemWidget::SetPrefab;

private:
    std::string_view WidgetClassOf(SupplySectionItems section, std::string_view asked) const override {
        return section == SupplySectionItems::minerals ? "DearPackTestWidget" : asked;
    }
};

class UIShopDeckItemWidgetTest : public UiTest {
protected:
    UIShopDeckItemWidgetTest() {
        page->SetPrefab(Make<PackTestWidget>("Pack", nullptr, {5000, 0}));
        // One section serves as the layout for three kinds, so Child(index) counts their tiles
        // together.
        page->deduvaLayout = page->mineralsLayout = page->StoreSubscriptionsLayout = section;
    }
    template <class T = UIScrollItem> T* Child(int32_t index) const {
        return section->Child(index).GetSceneObject().GetComponent<T>();
    }
    ShopTestPage* page = &Make<ShopTestPage>("Page");
    RectTransform* section = &Make<RectTransform>("Section");
    Ref<PackTestData> data = New<PackTestData>();
};

} // namespace

TEST_F(UIShopDeckItemWidgetTest, WidgetsOfEachClassAreUsedAgain) {
    page->AddDeduva<PackTestWidget>(data);
    page->AddContainerWidget<PackTestWidget>(data, *section);
    ASSERT_EQ(section->ChildCount(), 2);
    UIScrollItem* first = Child(0);
    EXPECT_EQ(first->ScrollItemData, data);
    EXPECT_EQ(Child(1)->GetSceneObject().Name(), "box_1");

    // The tiles go back as child 0, then child 1, so the next request takes child 0 from the front
    // of the queue.
    page->ReturnWidgets();
    EXPECT_FALSE(first->GetSceneObject().ActiveSelf());
    // It is the widget that has been idle longest.
    EXPECT_EQ(&page->GetWidget<PackTestWidget>(), first);
    EXPECT_TRUE(first->GetSceneObject().ActiveSelf());
}

TEST_F(UIShopDeckItemWidgetTest, APageMayHaveAClassOfItsOwn) {
    // There is no template for it yet.
    EXPECT_THROW(page->AddMinerals<PackTestWidget>(data), InvalidOperationError);
    // The failed call threw before a tile was made, so the one added next is child 0. Its class
    // comes from WidgetClassOf, although PackTestWidget is asked for.
    page->SetPrefab(Make<DearPackTestWidget>("Dear", nullptr, {5000, 0}));
    page->AddMinerals<PackTestWidget>(data);
    EXPECT_TRUE(Child<DearPackTestWidget>(0));
}

TEST_F(UIShopDeckItemWidgetTest, OnlyRealSubscriptionsAreOffered) {
    page->AddStoreSubscription<PackTestWidget, OfferTestViewModel>(data);
    EXPECT_EQ(section->ChildCount(), 0);
    // Any non-null object will do, as AddStoreSubscription tests only for null before it wraps the
    // value.
    data->VipSubscription = New<PackTestData>();
    page->AddStoreSubscription<PackTestWidget, OfferTestViewModel>(data);
    EXPECT_EQ(dynamic_cast<OfferTestViewModel&>(*Child(0)->ScrollItemData).model, data->VipSubscription);
}

TEST_F(UIShopDeckItemWidgetTest, TilesStandInTheOrderOfTheirData) {
    const std::array packs = {New<PackTestData>(), New<PackTestData>(), New<PackTestData>()};
    for (const size_t count : {3, 1, 3}) { // Widgets that rested meanwhile come back in another order.
        // Round one makes tiles A, B, C. Round two reuses A and leaves B and C idle; A then
        // returns behind them, so round three takes B, C, A for packs 0, 1, 2. If tiles kept their
        // old places, the children would stand as A, B, C and show packs 2, 0, 1.
        page->ReturnWidgets();
        for (size_t i = 0; i < count; ++i) page->AddDeduva<PackTestWidget>(packs[i]);
    }
    for (int32_t i = 0; i < 3; ++i) EXPECT_EQ(Child(i)->ScrollItemData, packs[size_t(i)]) << i;
}

} // namespace orvanta
