/*
 * Checks the two ways of reusing small widgets. SubWidgetsPool hands out copies of a template and
 * takes them back, while RefreshSubWidget relies on a list that the caller keeps. Two empty widget
 * classes stand for different kinds.
 */
#include "ui/SubWidgets.h"

#include "engine/ui/UiTest.h"

namespace orvanta {
namespace {

class OfferTestWidget final : public UIScrollItem {};
class SupplyTestWidget final : public UIScrollItem {};
const Registered<OfferTestWidget> offer;
const Registered<SupplyTestWidget> supply;

class OfferTestData final : public RefCounted, public IScrollItemData {
public:
    std::string Name() const override { return "offer"; }
};

class SubWidgetsTest : public UiTest {};

TEST_F(SubWidgetsTest, WidgetsOfEachKindAreUsedAgain) {
    SubWidgetsPool pool;
    pool.SetPrefab<OfferTestWidget>(&Make<OfferTestWidget>("Offer", nullptr, {5000, 0}));
    auto& section = Make<RectTransform>("Section");
    const auto data = New<OfferTestData>();
    OfferTestWidget& first = pool.Add<OfferTestWidget>(data, section);
    OfferTestWidget& second = pool.Add<OfferTestWidget>(data, section);
    EXPECT_NE(&first, &second);
    EXPECT_EQ(second.GetTransform().SiblingIndex(), 1);
    EXPECT_EQ(first.ScrollItemData, data);
    pool.ReturnAll();
    EXPECT_FALSE(first.GetSceneObject().ActiveSelf());
    // Both widgets were returned in the order they were taken, and the pool gives from the front,
    // so the first comes back.
    EXPECT_EQ(&pool.GetWidget<OfferTestWidget>(), &first); // the one that has been idle longest
    EXPECT_EQ(pool.VisibleWidgets().size(), 1u);
    // No template was set for this kind, and no idle one exists.
    EXPECT_THROW(pool.GetWidget<SupplyTestWidget>(), InvalidOperationError);
}

TEST_F(SubWidgetsTest, AGridKeepsItsWidgets) {
    auto& grid = Make<RectTransform>("Grid");
    SceneObject& prefab = Make<OfferTestWidget>("Offer", nullptr, {5000, 0}).GetSceneObject();
    const auto data = New<OfferTestData>();
    std::vector<OfferTestWidget*> widgets;
    // The lambda captures the vector by reference, so each call sees the widgets stored so far.
    const auto refresh = [&](size_t index) {
        return RefreshSubWidget<OfferTestWidget>(grid, prefab, index, widgets, data);
    };
    widgets.push_back(refresh(0));
    // Index 0 is stored by now, so the same widget is refreshed and the grid does not grow.
    EXPECT_EQ(refresh(0), widgets[0]);
    EXPECT_EQ(grid.ChildCount(), 1);
    // Index 1 lies past the end of the list, so a second widget is made.
    EXPECT_NE(refresh(1), widgets[0]);
    EXPECT_EQ(grid.ChildCount(), 2);
    EXPECT_FALSE(RefreshSubWidget<SupplyTestWidget>(grid, prefab, 0, {}, data)); // the template has no such widget
    EXPECT_EQ(grid.ChildCount(), 2);
}

} // namespace
} // namespace orvanta
