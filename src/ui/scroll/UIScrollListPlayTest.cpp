/*
 * Plays random user and data actions on a scroll list and compares what it shows with a plain
 * vector of numbers, in a vertical and a horizontal run. DoAnything changes that vector, drags,
 * scrolls or refreshes; after it, frames run and Check walks the widgets from the lower bound up,
 * adding up lengths computed from the data. The helpers use ASSERT, which leaves just the function
 * it stands in, so the loops also ask HasFatalFailure.
 */
#include "ui/scroll/UIScrollList.h"

#include "core/tasks/Job.h"
#include "engine/ui/UiTest.h"

namespace orvanta {
namespace {

constexpr float ViewLength = 200;

class Number final : public RefCounted, public IScrollItemData {
public:
    explicit Number(int32_t value) : value(value) {}
    std::string Name() const override { return {}; }
    // Values 0 to 4 give 20, 50, 80, 35 and 65, after which the pattern repeats. Successive values
    // thus differ in length, and five of them take 250.
    float Length() const { return 20.0f + float(value * 7 % 5) * 15; }
    const int32_t value;
};

class NumberRow final : public UIScrollItem { // its length depends on what it shows
public:
    NumberRow() { FixedSize = true; }
    void Refresh(const Ref<IScrollItemData>& data) override {
        UIScrollItem::Refresh(data);
        const auto& number = dynamic_cast<const Number&>(*data);
        shown = number.value;
        Rectangle().SetSize(along, number.Length());
    }
    // Shared by the class because the list makes its own rows from the template; the fixture sets
    // it before the first row exists.
    static inline Axis along = Axis::Vertical;
    int32_t shown = -1;
};
const Registered<NumberRow> registered;

// A list beside the plain numbers that it should show. Places are measured from the start of its view.
class UIScrollListPlayTest : public UiTest, public testing::WithParamInterface<Axis> {
protected:
    UIScrollListPlayTest() {
        SceneObject::Create("jobs").AddComponent<JobManager>();
        JobManager::instance();
        NumberRow::along = GetParam();
        list = &Make<UIScrollList>("List");
        list->MakeDefaultParts();
        list->Rectangle().SetSizeDelta({ViewLength, ViewLength});
        list->ui_layout->spacing = 0;
        if (!IsVertical()) {
            list->ui_layout->type = UILayout::LayoutType::horizontal;
            list->scrollRect->SetScrolls(Axis::Horizontal, true);
            list->scrollRect->SetScrolls(Axis::Vertical, false);
            Content().SetAnchorMin({0, 0});
            Content().SetAnchorMax({0, 1});
        }
        auto& row = Make<NumberRow>("Row", nullptr, {2000, 0}, {ViewLength, ViewLength});
        // The image lets fingers meet the row.
        row.GetSceneObject().AddComponent<Image>();
        list->scrollItemWidget = &row;
    }
    ~UIScrollListPlayTest() override { SharedScrollItemsPool::Clear(); }

    static bool IsVertical() { return GetParam() == Axis::Vertical; }
    RectTransform& Content() const { return *list->scrollRect->Content(); }
    const Number& NumberOf(int32_t row) const { return dynamic_cast<const Number&>(*rows[size_t(row)]); }
    // Vertical coordinates grow upwards, so the sum is negated: a row at -300 in content moved up
    // by 250 starts 50 below the top of the view.
    float PlaceOf(const UIScrollItem& row) const {
        const Vector2 place = row.Rectangle().AnchoredPosition() + Content().AnchoredPosition();
        return IsVertical() ? -place.y : place.x;
    }
    // Gives 0 to count - 1. A count of zero would divide by zero, which is why callers that pass
    // the bare row count look at it first.
    int32_t UpTo(int32_t count) { return int32_t(random() % uint32_t(count)); }
    void Add(int32_t count) {
        while (count-- > 0) rows.push_back(New<Number>(next++));
    }

    void Check() const {
        const std::vector<UIScrollItem*> widgets = list->GetAllScrollWidgets();
        ASSERT_EQ(widgets.empty(), rows.empty());
        // No widget was left lying there.
        ASSERT_EQ(Content().ChildCount(), int32_t(widgets.size()));
        ASSERT_LE(widgets.size(), 16u);
        if (rows.empty()) return;
        const UIScrollList::LinearBounds bounds = list->ItemsData()->bounds;
        int32_t row = bounds.lower;
        float place = PlaceOf(*widgets.front());
        if (row > 0) ASSERT_LT(place, 0.1f) << "a gap before the first row";
        for (const UIScrollItem* widget : widgets) {
            ASSERT_EQ(widget->index, row);
            ASSERT_EQ(dynamic_cast<const NumberRow&>(*widget).shown, NumberOf(row).value);
            ASSERT_NEAR(PlaceOf(*widget), place, 0.1f);
            place += NumberOf(row++).Length();
        }
        ASSERT_EQ(row - 1, bounds.upper);
        if (row < int32_t(rows.size())) ASSERT_GT(place, ViewLength - 0.1f) << "a gap behind the last row";
    }
    void Refresh() {
        list->Refresh(rows);
        Check();
    }

    // The finger starts near the edge that it will move away from, so there is room for the whole
    // drag: with way 20, nine steps take it from 95 to -85, still inside a view that reaches 100
    // to either side.
    void Drag(int32_t steps, int32_t way) {
        Vector2 finger = (IsVertical() ? Vector2{0, 95} : Vector2{-95, 0}) * (way < 0 ? -1.0f : 1.0f);
        Press(finger);
        for (int32_t step = 0; step < steps && !HasFatalFailure(); ++step) {
            finger += IsVertical() ? Vector2{0, float(-way)} : Vector2{float(way), 0};
            Follow(finger, float(way));
            // The list is refreshed under the finger.
            if (step == 4 && UpTo(4) == 0) Refresh();
        }
        Release(finger);
    }
    void Follow(Vector2 finger, float way) { // away from the ends, rows stay with a finger that is not too quick
        const std::vector<UIScrollItem*> seen = list->GetVisibleWidgets();
        // The data is remembered and not the widget, since a widget may show another row after the
        // move.
        const Ref<IScrollItemData> middle = seen[seen.size() / 2]->ScrollItemData;
        const float place = PlaceOf(*seen[seen.size() / 2]);
        const bool wasDragging = list->Dragging();
        MoveTo(finger);
        Check();
        const auto [lower, upper] = list->ItemsData()->bounds;
        const UIScrollItem* row = list->GetWidgetAccordingData(middle.get());
        // The step that begins the drag is exempt, as are quick moves and lists whose first or
        // last row is bound, where the content may be held back.
        if (row && wasDragging && std::abs(way) <= 20 && lower > 0 && upper + 1 < int32_t(rows.size()))
            ASSERT_NEAR(PlaceOf(*row), place + way, 0.1f);
    }

    void DoAnything() {
        const auto count = int32_t(rows.size());
        switch (UpTo(8)) {
        case 0:
            if (count > 0) Drag(9, UpTo(41) - 20);
            return;
        case 1:
            if (count > 0) Drag(2, UpTo(181) - 90);
            return;
        case 2:
            rows.insert(rows.begin() + UpTo(count + 1), New<Number>(next++));
            return Refresh();
        case 3:
            if (count > 0) rows.erase(rows.begin() + UpTo(count));
            return Refresh();
        case 4:
        case 5:
            // The index may equal count, one past the last row, so a target that does not exist is
            // tried as well.
            return list->ScrollTo(UpTo(count + 1), UpTo(2) == 0);
        case 6:
            return list->scrollRect->OnScroll({0, float(UpTo(3) - 1)});
        case 7:
            // One time in twenty the rows are replaced by 0 to 299 new ones; the comma keeps both
            // calls under the if. Otherwise the same rows are refreshed again.
            if (UpTo(20) == 0) rows.clear(), Add(UpTo(300));
            return Refresh();
        }
    }

    UIScrollList* list = nullptr;
    ScrollItems rows;
    int32_t next = 0;
    // The fixed seed makes each run repeat the same sequence of actions.
    std::mt19937 random{20};
};

} // namespace

TEST_P(UIScrollListPlayTest, EachRowInViewShowsItsOwnDataAtItsOwnPlace) {
    Add(200);
    Refresh();
    for (int32_t round = 0; round < 400 && !HasFatalFailure(); ++round) {
        DoAnything();
        for (int32_t frame = UpTo(30); frame >= 0 && !HasFatalFailure(); --frame) {
            UiFrame();
            Check();
        }
    }
}
INSTANTIATE_TEST_SUITE_P(Both, UIScrollListPlayTest, testing::Values(Axis::Vertical, Axis::Horizontal));

} // namespace orvanta
