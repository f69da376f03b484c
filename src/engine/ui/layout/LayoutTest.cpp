/*
 * Checks layout from outside: each test builds a small tree and compares the sizes, places or log
 * lines that come out, often as one string of places. RebuildNow shows the result in the same
 * call, whereas tests with UiFrame cover marking, which waits for the frame. The cases go from
 * lines and grids over fitters and priorities to parts that follow a screen's width, and end with
 * a layout that never settles.
 */
#include "engine/ui/UiTest.h"

#include "engine/ui/layout/AspectFitter.h"
#include "engine/ui/layout/ContentFitter.h"
#include "engine/ui/layout/GridLayoutGroup.h"
#include "engine/ui/layout/LayoutElement.h"
#include "engine/ui/layout/LineLayoutGroup.h"
#include "engine/ui/layout/Magnifier.h"
#include "engine/ui/layout/Widener.h"
#include "engine/ui/text/Text.h"

namespace orvanta {

namespace {

// Sizes another element in answer to its own size, for ever.
class RestlessElement : public UiBehaviour {
protected:
    // Growing by one changes the rectangle again, so each answer leads to the next and the rounds
    // do not run out of work.
    void OnRectChanged() override {
        Rectangle().SetSizeDelta(Rectangle().SizeDelta() + Vector2{1, 0});
        Layout::MarkForRebuild(Rectangle());
    }
};
const Registered<RestlessElement> registeredRestless;

} // namespace

class LayoutTest : public UiTest {
protected:
    LayoutElement& AddElement(Transform& parent, Vector2 preferred, Vector2 least = {-1, -1}, float flexible = -1) {
        auto& element = Make<LayoutElement>("Element " + std::to_string(parent.ChildCount()), &parent);
        element.SetPreferredWidth(preferred.x);
        element.SetPreferredHeight(preferred.y);
        element.SetMinWidth(least.x);
        element.SetMinHeight(least.y);
        element.SetFlexibleWidth(flexible);
        return element;
    }
    // "x,y wxh" of each child, from the parent's top left
    static std::string Places(const Transform& parent) {
        std::string places;
        const Rect outer = RectTransform::Of(&parent)->LocalRect();
        for (int32_t i = 0; i < parent.ChildCount(); ++i) {
            // Inactive children are listed too, and each child needs a RectTransform.
            const RectTransform& child = *RectTransform::Of(&parent.Child(i));
            const Rect rect = child.LocalRect();
            // The rect is relative to the pivot, so position plus rect.x is the left edge; scale
            // is not taken into account.
            const float x = child.LocalPosition().x + rect.x - outer.x;
            // Heights count upward, so the child's top is taken from the parent's top to get a
            // distance downward.
            const float y = outer.y + outer.height - child.LocalPosition().y - rect.y - rect.height;
            places += Format("{0}{1},{2} {3}x{4}", i ? " | " : "", Maths::RoundToInt(x), Maths::RoundToInt(y),
                             Maths::RoundToInt(rect.width), Maths::RoundToInt(rect.height));
        }
        return places;
    }
};

TEST_F(LayoutTest, LinesShareTheRoom) {
    struct Case {
        const char* Name;
        float Width;
        TextAnchor Alignment;
        bool Expands;
        float Flexible; // of the second element
        const char* Places;
    };
    // Padding and spacing leave 280 of 300. With 150 preferred, 130 are over: alignment shifts by
    // them, one flexible element takes them all (100 + 130 = 230), or each expanded one gets 65
    // (115 and 165). At a width of 120 only 100 are left; the minimums take 50, and the other 50
    // cover half of the 100 up to the preferred sizes, giving 30 + 10 = 40 and 20 + 40 = 60.
    const Case cases[] = {
        {"preferred", 300, TextAnchor::UpperLeft, false, -1, "5,5 50x20 | 65,5 100x40"},
        {"right, lower", 300, TextAnchor::LowerRight, false, -1, "135,75 50x20 | 195,55 100x40"},
        {"one takes the rest", 300, TextAnchor::UpperLeft, false, 1, "5,5 50x20 | 65,5 230x40"},
        {"all alike", 300, TextAnchor::UpperLeft, true, -1, "5,5 115x20 | 130,5 165x40"},
        {"down to the minimum", 120, TextAnchor::UpperLeft, false, -1, "5,5 40x20 | 55,5 60x40"},
    };
    for (const Case& one : cases) {
        auto& line = Make<HorizontalLayoutGroup>("Line", nullptr, {}, {one.Width, 100});
        line.SetPadding({5, 5, 5, 5});
        line.SetSpacing(10);
        line.SetChildAlignment(one.Alignment);
        line.SetExpandsChildren(Axis::Horizontal, one.Expands);
        AddElement(line.GetTransform(), {50, 20}, {30, -1});
        AddElement(line.GetTransform(), {100, 40}, {20, -1}, one.Flexible);
        Layout::RebuildNow(line.Rectangle());
        EXPECT_EQ(Places(line.GetTransform()), one.Places) << one.Name;
        // Padding 10, spacing 10 and 50 + 100, whatever the actual width, flexibility or
        // alignment.
        EXPECT_EQ(Layout::PreferredSize(line.Rectangle(), Axis::Horizontal), 170) << one.Name;
    }
}

TEST_F(LayoutTest, GridsWrapByCountOrByRoom) {
    struct Case {
        GridConstraint Constraint;
        int32_t Count;
        Axis Start;
        const char* Places; // of five cells of 20 x 10 in 75 x 100
        bool CentersLastLine = false;
    };
    // Flexible finds (75 + 5) / 25, so three columns. In the centred cases two of three cells move
    // by 12.5 and one of two by 7.5; halves are rounded to the even number, so 12.5 reads 12, 37.5
    // reads 38 and 7.5 reads 8.
    const Case cases[] = {
        {GridConstraint::Flexible, 1, Axis::Horizontal,
         "0,0 20x10 | 25,0 20x10 | 50,0 20x10 | 0,15 20x10 | 25,15 20x10"},
        {GridConstraint::FixedColumnCount, 2, Axis::Horizontal,
         "0,0 20x10 | 25,0 20x10 | 0,15 20x10 | 25,15 20x10 | 0,30 20x10"},
        {GridConstraint::FixedRowCount, 2, Axis::Vertical,
         "0,0 20x10 | 0,15 20x10 | 25,0 20x10 | 25,15 20x10 | 50,0 20x10"},
        {GridConstraint::FixedColumnCount, 3, Axis::Horizontal,
         "0,0 20x10 | 25,0 20x10 | 50,0 20x10 | 12,15 20x10 | 38,15 20x10", /*CentersLastLine=*/true},
        {GridConstraint::FixedRowCount, 2, Axis::Vertical,
         "0,0 20x10 | 0,15 20x10 | 25,0 20x10 | 25,15 20x10 | 50,8 20x10", /*CentersLastLine=*/true},
    };
    for (const Case& one : cases) {
        auto& grid = Make<GridLayoutGroup>("Grid", nullptr, {}, {75, 100});
        grid.SetCellSize({20, 10});
        grid.SetSpacing({5, 5});
        grid.SetConstraint(one.Constraint);
        grid.SetConstraintCount(one.Count);
        grid.SetStartAxis(one.Start);
        grid.SetCentersLastLine(one.CentersLastLine);
        for (int32_t i = 0; i < 5; ++i) Make<RectTransform>("Cell", &grid.GetTransform());
        Layout::RebuildNow(grid.Rectangle());
        EXPECT_EQ(Places(grid.GetTransform()), one.Places);
    }
}

TEST_F(LayoutTest, ChangesAreLaidOutOnceBeforeDrawing) {
    auto& column = Make<VerticalLayoutGroup>("Column", nullptr, {}, {100, 10});
    column.GetSceneObject().AddComponent<ContentFitter>().SetFit(Axis::Vertical, FitMode::PreferredSize);
    auto& first = AddElement(column.GetTransform(), {50, 20});
    auto& second = AddElement(column.GetTransform(), {50, 30});
    UiFrame();
    EXPECT_EQ(Places(column.GetTransform()), "0,0 50x20 | 0,20 50x30");
    EXPECT_EQ(column.Rectangle().LocalRect().height, 50);
    second.SetPreferredHeight(40);
    // Still the old height: the setter only marks.
    EXPECT_EQ(column.Rectangle().LocalRect().height, 50);
    UiFrame();
    EXPECT_EQ(column.Rectangle().LocalRect().height, 60);
    // The inactive child no longer counts, which leaves the 40 of the second.
    first.GetSceneObject().SetActive(false);
    second.Rectangle().SetSiblingIndex(0);
    UiFrame();
    EXPECT_EQ(column.Rectangle().LocalRect().height, 40);
    column.SetEnabled(false); // its children stay where they are
    second.SetPreferredHeight(90);
    UiFrame();
    EXPECT_EQ(second.Rectangle().LocalRect().height, 40);
}

TEST_F(LayoutTest, ABubbleFitsItsTextInTheSameCall) {
    auto& bubble = Make<VerticalLayoutGroup>("Bubble", nullptr, {}, {200, 10});
    // Left and right 10, top and bottom 5, so the bubble adds 10 to the height of its text.
    bubble.SetPadding({10, 10, 5, 5});
    bubble.GetSceneObject().AddComponent<ContentFitter>().SetFit(Axis::Vertical, FitMode::PreferredSize);
    auto& text = Make<Text>("Text", &bubble.GetTransform());
    text.SetFontSize(20);
    for (const char* said :
         {"One line", "A much longer text that needs several lines to be told in a bubble this wide"}) {
        text.SetText(said);
        // One call must do: the width is placed before the text's height is measured.
        Layout::RebuildNow(bubble.Rectangle());
        EXPECT_NEAR(bubble.Rectangle().LocalRect().height, text.RenderedHeight() + 10, 0.01f);
        EXPECT_NEAR(text.Rectangle().LocalRect().height, text.RenderedHeight(), 0.01f);
    }
    EXPECT_GE(text.LineCount(), 4);
}

TEST_F(LayoutTest, TheHighestPriorityThatSaysSomethingCounts) {
    auto& image = Make<Image>("Plate");
    auto& element = image.GetSceneObject().AddComponent<LayoutElement>();
    // An element with nothing set adds nothing, so the answer is 0.
    EXPECT_EQ(Layout::PreferredSize(image.Rectangle(), Axis::Horizontal), 0);
    element.SetPreferredWidth(70);
    auto& other = image.GetSceneObject().AddComponent<LayoutElement>();
    other.SetPreferredWidth(80);
    // Equal priorities, so the larger one counts.
    EXPECT_EQ(Layout::PreferredSize(image.Rectangle(), Axis::Horizontal), 80);
    other.SetEnabled(false);
    EXPECT_EQ(Layout::PreferredSize(image.Rectangle(), Axis::Horizontal), 70);
}

TEST_F(LayoutTest, AspectFittersFollowTheirParent) {
    auto& frame = Make<RectTransform>("Frame", nullptr, {}, {200, 100});
    auto& fitter = Make<AspectFitter>("Picture", &frame);
    fitter.SetAspectRatio(1);
    fitter.SetMode(AspectMode::FitInParent);
    UiFrame();
    // The height decides: 100 wide in 200 leaves 50 on each side.
    EXPECT_EQ(Places(frame), "50,0 100x100");
    fitter.SetMode(AspectMode::EnvelopeParent);
    frame.SetSizeDelta({300, 100});
    UiFrame();
    // Now the width decides: 300 high over 100 stands out by 100 above and below.
    EXPECT_EQ(Places(frame), "0,-100 300x300");
}

TEST_F(LayoutTest, OnAWideScreenMagnifiersShowWhatTheyHoldLarger) {
    auto& screen = Make<RectTransform>("Screen", nullptr, {}, {1138, 640});
    auto& layer = Make<Magnifier>("Layer", &screen);
    auto& corner = Make<RectTransform>("Corner", &layer.Rectangle(), {}, {100, 100});
    corner.SetAnchorMin({0, 0});
    corner.SetAnchorMax({0, 0});
    // With pivot and anchors at 0, Position is the lower left corner itself.
    corner.SetPivot({0, 0});
    corner.SetAnchoredPosition({0, 0});
    // Returns the scale and checks on the way that the corner is still half the width and half of
    // 640 off the centre.
    const auto scaleAt = [&](float width) {
        screen.SetSizeDelta({width, 640});
        UiFrame();
        const Vector3 place = corner.Position() - screen.Position(); // It stays in the corner of the screen.
        EXPECT_NEAR(place.x, -width / 2, 0.01f);
        EXPECT_NEAR(place.y, -320, 0.01f);
        return layer.Rectangle().LocalScale().x;
    };
    EXPECT_FLOAT_EQ(scaleAt(960), 1);
    EXPECT_FLOAT_EQ(scaleAt(1385), 1.1f);
    layer.SetLower(8);
    UiFrame();
    EXPECT_NEAR(corner.Position().y - screen.Position().y, -328, 0.01f);
    // The check inside expects -320 again, so at this width the 8 have no effect.
    EXPECT_FLOAT_EQ(scaleAt(960), 1);
}

TEST_F(LayoutTest, PanelsGrowWithAWideScreen) {
    auto& screen = Make<RectTransform>("Screen", nullptr, {}, {1138, 640});
    auto& panel = Make<Widener>("Panel", &screen);
    panel.SetLeast(944);
    panel.SetMost(1200);
    const auto widthAt = [&](float width) {
        screen.SetSizeDelta({width, 640});
        UiFrame();
        return Maths::RoundToInt(panel.Rectangle().LocalRect().width);
    };
    EXPECT_EQ(widthAt(960), 944);
    // 100 more than 1138 gives 944 + 100; at 2000 the limit of 1200 holds.
    EXPECT_EQ(widthAt(1238), 1044);
    EXPECT_EQ(widthAt(2000), 1200);
    // Back from the widest, the panel shrinks to its least width again.
    EXPECT_EQ(widthAt(1138), 944);
}

TEST_F(LayoutTest, WhatNeverRestsWaitsForTheNextFrame) {
    auto& restless = Make<RestlessElement>("Restless");
    restless.GetSceneObject().AddComponent<VerticalLayoutGroup>();
    restless.Rectangle().SetSizeDelta({200, 100});
    UiFrame();
    UiFrame();
    // Two restless frames, one line: the flag in FinishAll lasts for the whole run, so no earlier
    // test in the process may have set it off.
    ASSERT_EQ(log.Lines.size(), 1u);
    EXPECT_NE(log.Lines[0].find("Restless"), std::string::npos);
}

} // namespace orvanta
