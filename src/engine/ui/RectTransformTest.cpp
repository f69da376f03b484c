/*
 * Checks that anchors, pivot, size, offsets, local place and world place of a rectangle agree
 * after a write to one of them, and that size changes are reported at the right moment. The tests
 * build small trees with Make, write through the setters and compare against positions worked out
 * by hand. Most comparisons allow a small tolerance; exact ones are used where a stored value must
 * not drift. The later tests add what depends on the surroundings: scales of zero, a plain
 * transform that is replaced, hearers that write or throw, and the screen's resolution.
 */
#include "engine/ui/UiTest.h"

#include "engine/ui/layout/LayoutElement.h"

namespace orvanta {

namespace {

// Counts the size reports that reach it and can react to them from inside the report, which lets a
// test write sizes or throw at that moment.
class SizeHearer : public UiBehaviour {
public:
    int32_t Heard = 0;
    std::function<void()> Answer;

protected:
    void OnRectChanged() override {
        // Counted before the answer runs, so a report whose answer throws or causes a nested
        // report is still included.
        ++Heard;
        if (Answer) Answer();
    }
};
const Registered<SizeHearer> registeredHearer;

// The tolerance of 0.001 units absorbs float rounding; the name of the case is printed because
// several cases share these checks.
void ExpectPoint(Vector2 actual, Vector2 expected, std::string_view what) {
    EXPECT_NEAR(actual.x, expected.x, 0.001f) << what;
    EXPECT_NEAR(actual.y, expected.y, 0.001f) << what;
}

} // namespace

class RectTransformTest : public UiTest {};

TEST_F(RectTransformTest, PlacesFollowFromAnchorsPivotAndSize) {
    struct Case {
        const char* Name;
        Vector2 AnchorMin, AnchorMax, Pivot, SizeDelta, Anchored;
        Vector2 Local, Size, OffsetMin, OffsetMax; // in a parent of 200 x 100 whose pivot is its middle
    };
    // In "top left" the anchor lies at (-100, 50) from the parent's middle, so an anchored
    // position of (4, -6) gives the local place (-96, 44). In "wide strip" the area is 200 wide
    // and the pivot's share is 0.25, so the reference is x = -100 + 50 = -50.
    const Case cases[] = {
        {"middle", {.5f, .5f}, {.5f, .5f}, {.5f, .5f}, {40, 20}, {10, 5}, {10, 5}, {40, 20}, {-10, -5}, {30, 15}},
        {"stretched", {0, 0}, {1, 1}, {.5f, .5f}, {-20, -10}, {0, 0}, {0, 0}, {180, 90}, {10, 5}, {-10, -5}},
        {"top left", {0, 1}, {0, 1}, {0, 1}, {50, 30}, {4, -6}, {-96, 44}, {50, 30}, {4, -36}, {54, -6}},
        {"wide strip", {0, 0}, {1, 0}, {.25f, 0}, {0, 20}, {0, 0}, {-50, -50}, {200, 20}, {0, 0}, {0, 20}},
    };
    auto& parent = Make<RectTransform>("Parent", nullptr, {}, {200, 100});
    for (const Case& one : cases) {
        auto& child = Make<RectTransform>(one.Name, &parent);
        child.SetAnchorMin(one.AnchorMin);
        child.SetAnchorMax(one.AnchorMax);
        child.SetPivot(one.Pivot);
        child.SetSizeDelta(one.SizeDelta);
        child.SetAnchoredPosition(one.Anchored);
        const Rect rect = child.LocalRect();
        ExpectPoint({child.LocalPosition().x, child.LocalPosition().y}, one.Local, one.Name);
        ExpectPoint({rect.width, rect.height}, one.Size, one.Name);
        ExpectPoint(child.OffsetMin(), one.OffsetMin, one.Name);
        ExpectPoint(child.OffsetMax(), one.OffsetMax, one.Name);
        // The offsets say the same, and so does the place in the world.
        auto& other = Make<RectTransform>("Other", &parent);
        other.SetAnchorMin(one.AnchorMin);
        other.SetAnchorMax(one.AnchorMax);
        other.SetPivot(one.Pivot);
        other.SetOffsetMin(one.OffsetMin);
        other.SetOffsetMax(one.OffsetMax);
        ExpectPoint(other.AnchoredPosition(), one.Anchored, one.Name);
        // Moves it away first, so that the world position written next has to bring the anchored
        // position back rather than find it already right.
        other.SetAnchoredPosition({77, 77});
        other.SetPosition(child.Position());
        ExpectPoint(other.AnchoredPosition(), one.Anchored, one.Name);
    }
}

// Compares with EXPECT_EQ on purpose. Anchored values must be kept as written; working them out
// again from the local position after the parent's resize would bring in rounding errors.
TEST_F(RectTransformTest, WhatIsWrittenReadsBackExactly) {
    auto& parent = Make<RectTransform>("Parent", nullptr, {0.1f, 0.7f}, {333.3f, 77.7f});
    auto& child = Make<RectTransform>("Child", &parent);
    child.SetAnchorMin({0.3f, 0.1f});
    child.SetAnchoredPosition({10.1f, 20.3f});
    child.SetLocalScale({2, 2, 0});
    parent.SetSizeDelta({100.7f, 33.1f});
    EXPECT_EQ(child.AnchoredPosition().x, 10.1f);
    EXPECT_EQ(child.AnchoredPosition().y, 20.3f);
}

TEST_F(RectTransformTest, ANewParentKeepsTheLayoutOrTheWorldPlace) {
    auto& left = Make<RectTransform>("Left", nullptr, {-100, 0}, {100, 100});
    auto& right = Make<RectTransform>("Right", nullptr, {100, 50}, {200, 200});
    auto& child = Make<RectTransform>("Child", &left, {10, 0}, {0, 0});
    child.SetAnchorMin({0, 0});
    child.SetAnchorMax({1, 1});
    child.SetParent(&right, false);
    ExpectPoint(child.AnchoredPosition(), {10, 0}, "local values stay");
    EXPECT_EQ(child.LocalRect().width, 200);
    // Under Right the child stands at x = 100 + 10 = 110, y = 50. Kept there under Left, whose
    // place is (-100, 0), it needs an anchored position of (210, 50).
    const Vector3 world = child.Position();
    child.SetParent(&left, true);
    EXPECT_EQ(child.Position(), world);
    ExpectPoint(child.AnchoredPosition(), {210, 50}, "the anchored position follows");
}

TEST_F(RectTransformTest, CornersAndConversionsSurviveAScaleOfZero) {
    auto& star = Make<RectTransform>("Star", nullptr, {100, 0}, {40, 20});
    auto& inner = Make<RectTransform>("Inner", &star, {}, {10, 10});
    std::array<Vector3, 4> corners;
    star.GetWorldCorners(corners);
    ExpectPoint({corners[0].x, corners[0].y}, {80, -10}, "bottom left");
    ExpectPoint({corners[2].x, corners[2].y}, {120, 10}, "top right");
    EXPECT_TRUE(star.Contains(Pixel({110, 5})));
    EXPECT_FALSE(star.Contains(Pixel({110, 15})));
    // Some curves write this, and it changes nothing that is seen.
    star.SetLocalScale({1, 1, 0});
    Vector2 local;
    EXPECT_TRUE(star.ScreenToLocal(Pixel({110, 5}), nullptr, local));
    ExpectPoint(local, {10, 5}, "depth scale 0");
    // With no width left, a screen point has no single local counterpart, so the conversion must
    // return false instead of dividing by zero.
    star.SetLocalScale({0, 1, 1});
    EXPECT_FALSE(star.ScreenToLocal(Pixel({100, 0}), nullptr, local));
    EXPECT_FALSE(inner.Contains(Pixel({100, 0})));
    // Placing a child below a parent of scale 0 cannot be solved for x either; the result only has
    // to stay finite, as a NaN would outlive the scale.
    inner.SetPosition({130, 0, 0});
    EXPECT_TRUE(std::isfinite(inner.AnchoredPosition().x));
    star.SetLocalScale({1, 1, 1});
    EXPECT_TRUE(star.Contains(Pixel({100, 0})));
}

TEST_F(RectTransformTest, AddToTurnsAPlainTransformAndKeepsItsPlace) {
    SceneObject& object = SceneObject::Create("Plain", &canvas->GetTransform());
    // Taken before the transform is replaced, to prove that older handles and the children's
    // parent links lead to the new rectangle.
    const Handle<Transform> before(&object.GetTransform());
    object.GetTransform().SetLocalPosition({12, 34, 5});
    SceneObject& below = SceneObject::Create("Below", &object.GetTransform());
    // Adding a UI component is what turns the plain transform into a rectangle here; nothing calls
    // AddTo directly.
    object.AddComponent<LayoutElement>();
    RectTransform* rectangle = RectTransform::Of(&object.GetTransform());
    ASSERT_NE(rectangle, nullptr);
    EXPECT_EQ(before.Get(), rectangle);
    EXPECT_EQ(below.GetTransform().Parent(), rectangle);
    ExpectPoint(rectangle->AnchoredPosition(), {12, 34}, "place");
    EXPECT_EQ(rectangle->LocalPosition().z, 5);
    EXPECT_EQ(rectangle->LocalRect(), (Rect{-50, -50, 100, 100}));
}

TEST_F(RectTransformTest, ReportsComeInsideTheCallAndOnlyForANewSize) {
    auto& parent = Make<RectTransform>("Parent");
    auto& hearer = Make<SizeHearer>("Hearer", &parent);
    hearer.Rectangle().SetAnchorMin({0, 0});
    hearer.Rectangle().SetAnchorMax({1, 1});
    // Changing the anchors may already have caused reports, so counting starts afresh.
    hearer.Heard = 0;
    parent.SetSizeDelta({150, 100});
    EXPECT_EQ(hearer.Heard, 1);
    parent.SetAnchoredPosition({5, 5});
    // Neither a move nor a growth of 0.0005 units counts as a new size.
    parent.SetSizeDelta({150.0005f, 100});
    EXPECT_EQ(hearer.Heard, 1);
    // A hearer may write sizes itself, its own included.
    hearer.Answer = [&] { hearer.Rectangle().SetSizeDelta({-10, 0}); };
    parent.SetSizeDelta({200, 100});
    // One report came before. The parent's width of 200 brings the second, and the hearer's own
    // write, 200 - 10 = 190, the third. The answer to that one writes the same value again, which
    // changes nothing and ends the chain.
    EXPECT_EQ(hearer.Heard, 3);
    EXPECT_EQ(hearer.Rectangle().LocalRect().width, 190);
    hearer.Answer = [] { throw Error("broken"); };
    parent.SetSizeDelta({300, 100});
    // The exception is logged once and does not leave SetSizeDelta.
    ASSERT_EQ(log.Lines.size(), 1u);
}

TEST_F(RectTransformTest, CanvasesFollowTheScreen) {
    struct Case {
        int32_t Width, Height;
        Vector2 Size;
    };
    auto& full = Make<RectTransform>("Full");
    full.SetAnchorMin({0, 0});
    full.SetAnchorMax({1, 1});
    full.SetSizeDelta({});
    // The sizes fit a scale that is the smaller of width / 960 and height / 640. For 2400 x 1080
    // that is min(2.5, 1.6875), which gives 1422.222 x 640; for 1024 x 768 the width decides and
    // the height grows to 720.
    for (const Case& one :
         {Case{2400, 1080, {1422.222f, 640}}, Case{1024, 768, {960, 720}}, Case{960, 640, {960, 640}}}) {
        Screen::SetResolution(one.Width, one.Height, false);
        UiFrame();
        ExpectPoint({full.LocalRect().width, full.LocalRect().height}, one.Size, "canvas units");
        std::array<Vector3, 4> corners;
        full.GetWorldCorners(corners);
        const Vector3 topRight = camera->WorldToScreen(corners[2]);
        ExpectPoint({topRight.x, topRight.y}, {float(one.Width), float(one.Height)}, "fills the screen");
    }
}

} // namespace orvanta
