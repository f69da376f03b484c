/*
 * Checks single behaviours of the scroll list, such as the reuse of widgets, jumps, glides,
 * refreshes, shared pools and clicks. The fixture builds a list 200 high with a template row 40
 * high and no spacing, so rows lie 40 apart and five of them fill the view. Refresh hands over the
 * data and runs frames until ScrollPopulated has fired; Shown then reads back the numbers that the
 * widgets took from their data.
 */
#include "ui/scroll/UIScrollList.h"

#include "core/tasks/Job.h"
#include "engine/ui/UiTest.h"

namespace orvanta {
namespace {

class ListTestData final : public RefCounted, public IScrollItemData {
public:
    explicit ListTestData(int32_t number) : number(number) {}
    std::string Name() const override { return "Row " + std::to_string(number); }
    int32_t number;
};

class BadTestData final : public RefCounted, public IScrollItemData {
    std::string Name() const override { return ""; }
};

class ListTestRow final : public UIScrollItem {
public:
    ListTestRow() { FixedSize = true; }
    void Refresh(const Ref<IScrollItemData>& data) override {
        UIScrollItem::Refresh(data);
        // The cast to a reference throws std::bad_cast for data of another class, which the test
        // of a failing row relies on.
        shown = dynamic_cast<const ListTestData&>(*data).number;
    }
    void Clicked(UIScrollItem* item) { clicked = item; }
    int32_t shown = -1;
    UIScrollItem* clicked = nullptr;
    // Describing Clicked lets the handler be found by its name as text, which is how the click
    // test asks for it.
    BOOST_DESCRIBE_CLASS(ListTestRow, (UIScrollItem), (Clicked), (), ())
};
const Registered<ListTestRow> registered;

class UIScrollListTest : public UiTest {
protected:
    UIScrollListTest() {
        SceneObject::Create("jobs").AddComponent<JobManager>();
        JobManager::instance();
        row = &Make<ListTestRow>("Row", nullptr, {2000, 0}, {200, 40});
        list = &Make<UIScrollList>("List");
        list->MakeDefaultParts();
        list->Rectangle().SetSizeDelta({200, 200});
        list->ui_layout->spacing = 0;
        list->scrollItemWidget = row;
        list->ScrollPopulated.Add([this](UIScrollList&) { isPopulated = true; });
    }
    ~UIScrollListTest() override { SharedScrollItemsPool::Clear(); }
    static ScrollItems Rows(int32_t count, int32_t from = 0) {
        ScrollItems rows;
        for (int32_t i = 0; i < count; ++i) rows.push_back(New<ListTestData>(from + i));
        return rows;
    }
    void Refresh(ScrollItems rows) { // it fills up over some frames
        // Must come before the call, or the flag left by an earlier refresh would end the wait at
        // once.
        isPopulated = false;
        list->Refresh(std::move(rows));
        for (int32_t i = 0; i < 100 && !isPopulated; ++i) UiFrame();
        EXPECT_TRUE(isPopulated);
    }
    std::vector<int32_t> Shown() const {
        std::vector<int32_t> shown;
        for (UIScrollItem* widget : list->GetAllScrollWidgets())
            shown.push_back(dynamic_cast<ListTestRow&>(*widget).shown);
        return shown;
    }
    void ExpectInOrder() const { // one after the other, and each where its neighbour ends
        const std::vector<UIScrollItem*> widgets = list->GetAllScrollWidgets();
        for (size_t i = 1; i < widgets.size(); ++i) {
            EXPECT_EQ(widgets[i]->index, widgets[i - 1]->index + 1);
            // Holds for data numbered without gaps, as Rows makes them.
            EXPECT_EQ(dynamic_cast<ListTestRow&>(*widgets[i]).shown, Shown()[i - 1] + 1);
            EXPECT_EQ(widgets[i]->Rectangle().AnchoredPosition().y,
                      widgets[i - 1]->Rectangle().AnchoredPosition().y - 40);
        }
    }
    ListTestRow* row = nullptr;
    UIScrollList* list = nullptr;
    bool isPopulated = false;
};

} // namespace

TEST_F(UIScrollListTest, RowsGrowWithTheirList) {
    Refresh(Rows(20));
    list->Rectangle().SetSizeDelta({300, 200});
    UiFrame();
    for (const UIScrollItem* widget : list->GetAllScrollWidgets())
        EXPECT_EQ(widget->Rectangle().LocalRect().width, 300);
}

TEST_F(UIScrollListTest, ThousandsOfRowsHaveAHandfulOfWidgets) {
    Refresh(Rows(10000));
    // Five rows of 40 fill the view of 200, so a limit of eight leaves three to spare, whatever
    // the 10,000 behind them.
    EXPECT_LE(Shown().size(), 8u);
    EXPECT_EQ(Shown().front(), 0);
    // A finger pulls the list up.
    for (int32_t i = 0; i < 60; ++i) {
        list->scrollRect->Content()->SetAnchoredPosition(list->scrollRect->Content()->AnchoredPosition() +
                                                         Vector2{0, 35});
        UiFrame();
        ExpectInOrder();
    }
    EXPECT_GT(Shown().front(), 0);
    EXPECT_LE(Shown().size(), 8u);
    // In the sum below, a row at the top of the view gives 0 and one that starts 40 under it gives
    // -40, so a gap of more than one row before the first visible one fails.
    const Vector2 place = list->GetVisibleWidgets().front()->Rectangle().AnchoredPosition();
    EXPECT_GE(place.y + list->scrollRect->Content()->AnchoredPosition().y, -40);
}

TEST_F(UIScrollListTest, AJumpKeepsTheRowsInAListThatStandsAside) {
    list->Rectangle().SetAnchoredPosition({-200, 30});
    list->visibilityRect = &list->Rectangle();
    Refresh(Rows(20));
    list->JumpTo(0);
    EXPECT_EQ(list->scrollRect->Content()->AnchoredPosition(), Vector2());
}

TEST_F(UIScrollListTest, ARefreshKeepsTheFirstRowThatIsStillThere) {
    ScrollItems rows = Rows(100);
    Refresh(rows);
    list->JumpTo(50);
    const int32_t first = list->GetDataIndex(list->GetFirstVisibleWidget(list->GetAllScrollWidgets()));
    EXPECT_EQ(first, 50);
    rows.erase(rows.begin(), rows.begin() + 10);
    const int32_t lower = list->ItemsData()->bounds.lower;
    Refresh(rows);
    EXPECT_LE(list->ItemsData()->bounds.lower, lower);
    // With ten rows gone from the front, the number shown is ten above the index: number 50 now
    // stands at index 40.
    EXPECT_EQ(Shown().front(), list->GetAllScrollWidgets().front()->index + 10);
    ExpectInOrder();

    // An empty list must report that it is populated too, as the helper waits for that.
    Refresh({});
    EXPECT_TRUE(Shown().empty());
    EXPECT_TRUE(list->ContentSizeLessThenScrollSize());
}

TEST_F(UIScrollListTest, WhatWasClearedBeforeItWasSeenStaysAway) {
    // The data arrives while the list is inactive and is cleared again, so activating the list
    // must not bring the five rows back.
    list->GetSceneObject().SetActive(false);
    list->Refresh(Rows(5));
    list->Clear();
    list->GetSceneObject().SetActive(true);
    for (int32_t i = 0; i < 3; ++i) UiFrame();
    EXPECT_TRUE(Shown().empty());
}

TEST_F(UIScrollListTest, ItGlidesToARowAndTellsWhenItIsThere) {
    int32_t arrived = 0;
    list->ScrollToCompleted.Add([&](UIScrollList&) { ++arrived; });
    Refresh(Rows(100));
    list->ScrollTo("Row 20", true);
    for (int32_t i = 0; i < 600 && arrived == 0; ++i) UiFrame();
    EXPECT_EQ(arrived, 1);
    const std::vector<int32_t> seen = list->GetVisibleItemsIndices();
    EXPECT_NE(std::ranges::find(seen, 20), seen.end());
    // Row 20 starts 20 * 40 = 800 below the top of the content, so the content has to stand at 800
    // for the sum to be 0.
    const RectTransform& row = list->GetWidgetAccordingData(list->ItemsData()->Items()[20].get())->Rectangle();
    // The row stands at the edge.
    EXPECT_NEAR(row.AnchoredPosition().y + list->scrollRect->Content()->AnchoredPosition().y, 0, 1);
    // The instant way reports the arrival within the call, with no frame in between.
    list->ScrollTo(90, false);
    EXPECT_EQ(arrived, 2);
    list->ScrollTo("no such row", true);
    list->Lock();
    // Taken after the call with the unknown name, so what is tested is that the locked list
    // ignores the step.
    const Vector2 place = list->scrollRect->Content()->AnchoredPosition();
    list->StepUp();
    UiFrame();
    EXPECT_EQ(list->scrollRect->Content()->AnchoredPosition(), place);
}

TEST_F(UIScrollListTest, WithoutAPoolEveryRowHasAWidgetAndShortListsStartAtTheTop) {
    list->usePool = false;
    Refresh(Rows(30));
    EXPECT_EQ(Shown().size(), 30u);
    // Three rows take 120 of the view's 200, so there is nothing to scroll and the content must be
    // back at its start.
    Refresh(Rows(3, 100));
    EXPECT_EQ(Shown(), (std::vector<int32_t>{100, 101, 102}));
    EXPECT_EQ(list->scrollRect->Content()->AnchoredPosition(), Vector2{});
}

TEST_F(UIScrollListTest, HiddenListsLendTheirRows) {
    row->useSharedPool = true;
    Refresh(Rows(100));
    // Kept to compare addresses later: the other list must be given these same widgets and not new
    // ones.
    const std::vector<UIScrollItem*> former = list->GetAllScrollWidgets();
    auto& other = Make<UIScrollList>("Other");
    other.MakeDefaultParts();
    other.scrollItemWidget = row;
    list->GetSceneObject().SetActive(false);
    EXPECT_TRUE(Shown().empty());
    other.Refresh(Rows(100));
    EXPECT_EQ(other.GetAllScrollWidgets().front(), former.front());
    EXPECT_TRUE(former.front()->fromPool);

    // The rows of the other list end with it.
    DestroyObject(&other.GetSceneObject());
    UiFrame();
    list->GetSceneObject().SetActive(true);
    Refresh(Rows(100));
    EXPECT_EQ(Shown().front(), 0);
}

TEST_F(UIScrollListTest, ARowThatFailsCostsNoOther) {
    ScrollItems rows = Rows(20);
    // Row 2 throws in ListTestRow::Refresh; the rows after it must still be filled, hence the look
    // at index 3.
    rows[2] = New<BadTestData>();
    Refresh(rows);
    EXPECT_GE(list->GetAllScrollWidgets().size(), 6u);
    EXPECT_EQ(Shown()[3], 3);
}

TEST_F(UIScrollListTest, AClickIsPassedOnToWhoeverAsksForIt) {
    Refresh(Rows(3));
    UIScrollItem* first = list->GetAllScrollWidgets().front();
    // Without a handler name the click must not reach Clicked.
    first->OnPointerClick(nullptr);
    EXPECT_EQ(dynamic_cast<ListTestRow*>(first)->clicked, nullptr);
    first->OnPointerClickHandlerName = "Clicked";
    first->OnPointerClick(nullptr);
    EXPECT_EQ(dynamic_cast<ListTestRow*>(first)->clicked, first);
}

} // namespace orvanta
