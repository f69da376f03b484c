/*
 * Tests scrolling through whole frames: fingers and the wheel are fed in as pixels, a frame is
 * run, and the content's anchored position, the velocity or the clicks are read. MakeList builds
 * the window and content that the tests share, with the content's y growing from 0 as the list
 * scrolls down. A pooled list, a repeating button and a nested list stand for the ways in which
 * derived classes and hearers work with ScrollRect.
 */
#include "engine/ui/ScrollRect.h"

#include "engine/ui/Button.h"
#include "engine/ui/RectMask.h"
#include "engine/ui/UiTest.h"
#include "engine/ui/input/PointerData.h"

namespace orvanta {

namespace {

// Ten rows of 40 make 400 units. The window of 300 can touch nine rows at once, so the pool covers
// it at any offset.
constexpr float RowHeight = 40;

// Ten rows serve a thousand: those that leave at one end come back at the other.
class TestPooledList : public ScrollRect {
public:
    static constexpr int32_t RowCount = 1000;
    // Rows are placed before Recycle is connected, so the first report finds a full pool in order.
    void Fill(std::vector<Button*> rows) {
        Rows = std::move(rows);
        for (size_t i = 0; i < Rows.size(); ++i) Place(*Rows[i], First + int32_t(i));
        PositionChanged.Add(this, &TestPooledList::Recycle);
    }
    void Recycle(Vector2) {
        ++Reports;
        // Moves the pool until at most one row height is hidden above First. With 130 units hidden
        // and First at 0, the rest goes 130, 90, 50, 10 and First ends at 3. Scrolled back to 110,
        // the rest is -10, so First becomes 2. The bounds hold First between 0 and 990.
        const float hidden = Content()->AnchoredPosition().y;
        while (hidden - Shift() > RowHeight && First + int32_t(Rows.size()) < RowCount) Turn(1);
        while (hidden - Shift() < 0 && First > 0) Turn(-1);
    }
    // How far the top of row First lies below the top of the content.
    float Shift() const { return float(First) * RowHeight; }
    std::vector<Button*> Rows; // from the top
    std::vector<int32_t> Shown;
    int32_t First = 0, Reports = 0;

private:
    // First must change before Place, because the new number is worked out from it: going from 0
    // to 1 with ten rows, the old front row becomes number 10. The other nine rows stay where they
    // are.
    void Turn(int32_t way) {
        First += way;
        if (way > 0) {
            std::rotate(Rows.begin(), Rows.begin() + 1, Rows.end());
            Place(*Rows.back(), First + int32_t(Rows.size()) - 1);
        } else {
            std::rotate(Rows.begin(), Rows.end() - 1, Rows.end());
            Place(*Rows.front(), First);
        }
    }
    // The number becomes the object's name, which the tests read back, and fixes the place: row 3
    // starts 120 units below the content's top.
    void Place(Button& row, int32_t number) {
        row.GetSceneObject().SetName(std::to_string(number));
        row.Rectangle().SetInsetAndSize(Edge::Top, float(number) * RowHeight, RowHeight);
    }
};
const Registered<TestPooledList> registeredList;

} // namespace

class ScrollRectTest : public UiTest {
protected:
    // A window of 200 x 300 over content of the given height, both at their upper end.
    template <class T> T& MakeList(float height, Transform* parent = nullptr) {
        auto& window = Make<Image>("List", parent, {}, {200, 300});
        window.GetSceneObject().AddComponent<RectMask>();
        auto& list = window.GetSceneObject().AddComponent<T>();
        auto& content = Make<RectTransform>("Content", &window.GetTransform(), {}, {0, height});
        // Anchored along the whole upper edge, so a width delta of 0 means the window's full 200
        // units. With the pivot at the top too, an anchored y of 0 lays both upper ends together.
        content.SetAnchorMin({0, 1});
        content.SetAnchorMax({1, 1});
        content.SetPivot({0.5f, 1});
        content.SetAnchoredPosition({0, 0});
        list.SetContent(&content);
        list.SetScrolls(Axis::Horizontal, false);
        return list;
    }
    void Rest(float seconds) {
        for (float t = 0; t < seconds; t += 0.02f) UiFrame();
    }
};

// 900 units in a window of 300 leave 600 to scroll, and 1 is the upper end. So 0.5 stands for y =
// 300, and 1.2 for y = -120: values outside 0 to 1 are kept, not clamped.
TEST_F(ScrollRectTest, PositionsReadBackAtOnce) {
    auto& list = MakeList<ScrollRect>(900);
    EXPECT_EQ(list.NormalizedPosition().y, 1);
    for (const float value : {0.0f, 0.5f, 1.2f, -0.2f}) {
        list.SetNormalizedPosition(Axis::Vertical, value);
        EXPECT_NEAR(list.NormalizedPosition().y, value, 1e-5f);
    }
    // The content is shorter than the window, and rests on its pivot's side.
    list.Content()->SetSizeDelta({0, 100});
    list.SetNormalizedPosition({0, 0});
    EXPECT_EQ(list.NormalizedPosition().y, 0);
    EXPECT_EQ(list.Content()->AnchoredPosition().y, 0);
}

TEST_F(ScrollRectTest, ContentFollowsTheFingerStretchesAndSpringsBack) {
    auto& list = MakeList<ScrollRect>(900);
    Press({0, 0});
    MoveTo({0, 10}); // here the drag begins
    MoveTo({0, 60});
    // The finger is at 60 but the drag began at 10, so the content has moved 50.
    EXPECT_NEAR(list.Content()->AnchoredPosition().y, 50, 0.01f);
    MoveTo({0, -100}); // beyond the upper end
    // Past the upper end y is negative. The finger is 110 units below the start of the drag, and
    // the content must follow by clearly less.
    const float stretched = -list.Content()->AnchoredPosition().y;
    EXPECT_GT(stretched, 20);
    EXPECT_LT(stretched, 100);
    Release({0, -100});
    Rest(0.3f);
    EXPECT_NEAR(list.Content()->AnchoredPosition().y, 0, 0.5f);
    Rest(0.3f);
    // Exactly 0, not merely small: the spring has to come to an end.
    EXPECT_EQ(list.Velocity().y, 0);
}

TEST_F(ScrollRectTest, AFlingRunsOutAndAPressStopsIt) {
    auto& list = MakeList<ScrollRect>(20000);
    Press({0, -100});
    // Ten units in each frame of 0.02 seconds make 500 units a second, which the measured speed
    // approaches from below.
    for (int32_t i = 1; i <= 10; ++i) MoveTo({0, -100 + 10.0f * float(i)});
    Release({0, 0});
    const float speed = list.Velocity().y;
    EXPECT_GT(speed, 300); // on its way to 500 units a second
    EXPECT_LE(speed, 501);
    Rest(1);
    // A fling keeps an eighth of its speed after each second.
    EXPECT_NEAR(list.Velocity().y, speed / 8, speed * 0.02f);
    // Shifting the content must not end a fling, or a list that rearranges its rows while moving
    // would stop.
    list.ShiftContent({0, 100});
    EXPECT_GT(list.Velocity().y, 0);
    Press({0, 0});
    EXPECT_EQ(list.Velocity().y, 0);
    Release({0, 0});
}

TEST_F(ScrollRectTest, AListOfAThousandRowsComesToRest) {
    auto& list = MakeList<TestPooledList>(TestPooledList::RowCount * RowHeight);
    std::vector<Button*> rows;
    int32_t clicks = 0;
    for (int32_t i = 0; i < 10; ++i) {
        auto& row =
            Make<Image>("Row", list.Content().Get(), {}, {200, RowHeight}).GetSceneObject().AddComponent<Button>();
        row.OnClick.Add([&clicks] { ++clicks; });
        rows.push_back(&row);
    }
    list.Fill(rows);
    UiFrame();
    // The small addition makes up for rounding: 39.97 / 40 is 0.99925, which still counts as row
    // 1.
    const auto topRow = [&] { return Maths::FloorToInt(list.Content()->AnchoredPosition().y / RowHeight + 0.001f); };
    // The names must run on without a gap from First, and First may lie at most two rows above the
    // top visible one.
    const auto expectInOrder = [&] {
        for (size_t i = 0; i < list.Rows.size(); ++i)
            EXPECT_EQ(list.Rows[i]->Name(), std::to_string(list.First + int32_t(i)));
        EXPECT_LE(list.First, topRow());
        EXPECT_GE(list.First + 10, topRow() + 8);
    };
    Press({0, -100});
    for (int32_t i = 1; i <= 12; ++i) {
        MoveTo({0, -100 + 20.0f * float(i)});
        expectInOrder();
    }
    Release({0, 140});
    EXPECT_EQ(clicks, 0); // a press that became a drag
    Rest(6);
    const int32_t reports = list.Reports;
    // Recycle leaves at most one row height above First, so a top row beyond 10 means that First
    // is at least 10 and all ten buttons have been reused.
    EXPECT_GT(topRow(), 10);
    expectInOrder();
    Rest(0.2f);
    // What its hearers shift is no movement.
    EXPECT_EQ(list.Reports, reports);
    Tap({0, 0});
    EXPECT_EQ(clicks, 1);

    InputFeed::MouseMove(Pixel({0, 0}));
    InputFeed::Wheel({0, -2});
    // Read before the frame, since the wheel turn is only fed in so far and takes effect in
    // UiFrame.
    const float before = list.Content()->AnchoredPosition().y;
    UiFrame();
    EXPECT_NEAR(list.Content()->AnchoredPosition().y - before, 2 * list.WheelStep(), 0.01f);
    // The lower end is y = 40000 - 300 = 39700, so the top row is 992. First stops at 990 because
    // row 999 is already in the pool.
    list.SetNormalizedPosition(Axis::Vertical, 0);
    UiFrame();
    EXPECT_EQ(list.Rows.back()->Name(), "999");
    expectInOrder();
}

TEST_F(ScrollRectTest, ASecondFingerIsIgnoredAndALostListHarmless) {
    auto& list = MakeList<ScrollRect>(900);
    Press({0, 0}, 0);
    MoveTo({0, 10}, 0);
    MoveTo({0, 40}, 0);
    Press({50, 0}, 1);
    MoveTo({50, 100}, 1);
    EXPECT_NEAR(list.Content()->AnchoredPosition().y, 30, 0.01f);
    // The hearer destroys the list in the middle of its own report. The moves and the release that
    // follow must pass without a line in the log.
    list.PositionChanged.Add([&list](Vector2) { DestroyObject(&list.GetSceneObject()); });
    MoveTo({0, 60}, 0);
    MoveTo({0, 90}, 0);
    Release({0, 90}, 0);
    EXPECT_TRUE(log.Lines.empty());
}

TEST_F(ScrollRectTest, AHeldButtonGoesOnClickingUntilTheFingerLeaves) {
    struct Repeating : Button { // sends the record of its press again and again
        // A counted reference keeps the record alive between frames, for as long as the button
        // repeats it.
        Ref<PointerData> Held;
        void OnPointerDown(PointerData* data) override { Held = data; }
        void OnPointerUp(PointerData*) override { Held = nullptr; }
        void OnPointerExit(PointerData*) override { Held = nullptr; }
        void OnFrame() override {
            if (Held) OnPointerClick(Held.get());
        }
    };
    auto& list = MakeList<ScrollRect>(900);
    // 300 above the middle of the 900 high content, which puts the button at the centre of the
    // window.
    auto& button =
        Make<Image>("Buy", list.Content().Get(), {0, 300}, {60, 40}).GetSceneObject().AddComponent<Repeating>();
    int32_t clicks = 0;
    button.OnClick.Add([&clicks] { ++clicks; });
    const Vector3 place = button.Rectangle().Position();
    Press({place.x, place.y});
    UiFrame();
    UiFrame();
    // One click in the frame of the press and one in each of the two after it: input is handled
    // before OnFrame.
    EXPECT_EQ(clicks, 3);
    // The button reaches 30 units to each side, so 60 is outside. The exit clears Held before that
    // frame's OnFrame could click again.
    MoveTo({place.x + 60, place.y}); // now it is a drag of the list
    UiFrame();
    Release({place.x + 60, place.y});
    EXPECT_EQ(clicks, 3);
}

TEST_F(ScrollRectTest, ANestedListMayHandAGestureToTheOuterOne) {
    struct Inner : ScrollRect {
        ScrollRect* Outer = nullptr;
        bool IsHanding = false;
        // The direction is chosen once, from the way since the press, and kept until the end, so
        // one list gets the whole sequence of begin, drag and end. For (-20, 3) it is 20 against 3
        // and goes to the outer list; a tie stays here.
        void OnBeginDrag(PointerData* data) override {
            const Vector2 way = data->Position - data->PressPosition;
            IsHanding = std::abs(way.x) > std::abs(way.y);
            if (IsHanding)
                Outer->OnBeginDrag(data);
            else
                ScrollRect::OnBeginDrag(data);
        }
        void OnDrag(PointerData* data) override {
            if (IsHanding)
                Outer->OnDrag(data);
            else
                ScrollRect::OnDrag(data);
        }
        void OnEndDrag(PointerData* data) override {
            if (IsHanding)
                Outer->OnEndDrag(data);
            else
                ScrollRect::OnEndDrag(data);
        }
    };
    auto& outer = MakeList<ScrollRect>(300);
    outer.SetScrolls(Axis::Horizontal, true);
    outer.SetScrolls(Axis::Vertical, false);
    // The content spans the window's 200 units plus 400, so it is 600 wide and can move sideways.
    outer.Content()->SetSizeDelta({400, 300});
    auto& inner = MakeList<Inner>(900, outer.Content().Get());
    inner.Outer = &outer;
    const float across = outer.Content()->AnchoredPosition().x;
    Press({0, 0});
    MoveTo({-20, 3});
    MoveTo({-60, 5});
    // The finger ends 60 units from the press but only about 50 count: the drag is measured from
    // roughly 10 units out, although the first move already reached 20.
    EXPECT_NEAR(outer.Content()->AnchoredPosition().x - across, -50, 0.2f); // from where the drag began
    EXPECT_EQ(inner.Content()->AnchoredPosition().y, 0);
    Release({-60, 5});
}

} // namespace orvanta
