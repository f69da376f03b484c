/*
 * Checks that RefreshItem gives back a stored widget, makes one for an index past the end, and
 * returns null when the template lacks the type.
 */
#include "ui/profile/UIUserProfileItemWidget.h"

#include "engine/ui/UiTest.h"

namespace orvanta {
namespace {

class ShipTestWidget final : public UIScrollItem {};
class HeroTestWidget final : public UIScrollItem {};
// Both types are registered, but only the ship is put on the prefab, which lets the hero type
// stand for a widget that the template lacks.
const Registered<ShipTestWidget> ship;
const Registered<HeroTestWidget> hero;

struct ShipTestData final : public RefCounted, public IScrollItemData {
    std::string Name() const override { return "ship"; }
};

class UIUserProfileItemWidgetTest : public UiTest {};

} // namespace

TEST_F(UIUserProfileItemWidgetTest, AGridKeepsItsWidgets) {
    auto& grid = Make<GridLayoutGroup>("Grid");
    SceneObject& prefab = Make<ShipTestWidget>("Ship", nullptr, {5000, 0}).GetSceneObject();
    const auto data = New<ShipTestData>();
    std::vector<ShipTestWidget*> widgets;
    // The pool is captured by reference, so each call sees what was pushed before it.
    const auto refresh = [&](size_t index) {
        return UIUserProfileItemWidget::RefreshItem<ShipTestWidget>(grid, prefab, index, widgets, data);
    };
    widgets.push_back(refresh(0));
    EXPECT_EQ(refresh(0), widgets[0]);
    EXPECT_EQ(grid.GetTransform().ChildCount(), 1);
    EXPECT_NE(refresh(1), widgets[0]);
    // The second widget was parented to the grid though the test never stored it.
    EXPECT_EQ(grid.GetTransform().ChildCount(), 2);
    // The profile has none.
    EXPECT_FALSE(UIUserProfileItemWidget::RefreshItem<HeroTestWidget>(grid, prefab, 0, {}, data));
    EXPECT_EQ(grid.GetTransform().ChildCount(), 2);
}

} // namespace orvanta
