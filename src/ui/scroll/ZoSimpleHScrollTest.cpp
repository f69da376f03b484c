/*
 * Runs the carousel through whole UI frames and checks where it comes to rest, which entry it
 * reports and how many widgets it makes. The fixture builds a carousel with its content, its
 * prefab and the job manager that glides need; each test sets its options, calls Init and then
 * scrolls, turns the wheel or drags. Without EdgeRoom, 20 items of 100 units travel 1900 units, so
 * one item is 1/19 of the way.
 */
#include "ui/scroll/ZoSimpleHScroll.h"

#include "core/tasks/Job.h"
#include "engine/ui/UiTest.h"
#include "engine/ui/input/PointerData.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {
namespace {

// The name carries the index, so a test can tell which entry a reused widget shows.
class CarouselTestData final : public RefCounted, public IScrollItemData {
public:
    explicit CarouselTestData(int32_t number) : number(number) {}
    std::string Name() const override { return "Item " + std::to_string(number); }
    int32_t number;
};

class ZoSimpleHScrollTest : public UiTest { // items of 100 units in a window of 300
protected:
    ZoSimpleHScrollTest() {
        SceneObject::Create("Jobs").AddComponent<JobManager>();
        JobManager::instance();
        scroll = &Make<ZoSimpleHScroll>("Carousel", nullptr, {}, {300, 100});
        scroll->SetScrolls(Axis::Vertical, false);
        auto& content = Make<RectTransform>("Content", &scroll->GetTransform(), {}, {300, 100});
        // The content is anchored and pivoted at its left end, as the carousel counts item places
        // from there.
        content.SetAnchorMin({0, 0.5f});
        content.SetAnchorMax({0, 0.5f});
        content.SetPivot({0, 0.5f});
        scroll->SetContent(&content);
        scroll->ItemsContainer = &content;
        // The prefab has no parent within the carousel, so Widgets() doesn't count it.
        scroll->Prefab = &Make<UIScrollItem>("Item", nullptr, {5000, 0});
        scroll->OnUpdateItemEvent.Add([this](int32_t index, ZoSimpleHScroll::ScrollData& entry) {
            ++filled;
            entry.Item->RefreshBase(New<CarouselTestData>(index));
        });
        scroll->OnSnappedToEvent.Add([this](int32_t index, ZoSimpleHScroll::ScrollData&) { snapped = index; });
    }
    void Frames(int32_t count) {
        for (int32_t i = 0; i < count; ++i) UiFrame();
    }
    int32_t Widgets() const {
        return int32_t(scroll->GetSceneObject().GetComponentsBelow<UIScrollItem>(Search::WithInactive).size());
    }

    ZoSimpleHScroll* scroll = nullptr;
    int32_t filled = 0, snapped = -1;
};

TEST_F(ZoSimpleHScrollTest, AFewWidgetsServeALongList) {
    scroll->Init(5000);
    EXPECT_EQ(snapped, 0);
    int32_t ended = 0;
    for (const int32_t index : {2500, 4999, 17}) {
        scroll->ScrollTo(index, true, [&] { ++ended; });
        EXPECT_EQ(scroll->CurrentIndex(), index);
        auto* shown = scroll->GetCurrentIndexScrollItem();
        ASSERT_TRUE(shown);
        EXPECT_EQ(shown->ScrollItemData->Name(), "Item " + std::to_string(index));
        EXPECT_EQ(shown->GetTransform().LocalScale().x, 1.5f);
    }
    EXPECT_EQ(ended, 3);
    // Six items on each side of the current one are within 600 units, which makes 13, however far
    // the jumps go.
    EXPECT_LE(Widgets(), 14);
    // There is no such item.
    scroll->ScrollTo(5000, true);
    EXPECT_EQ(scroll->CurrentIndex(), 17);
}

TEST_F(ZoSimpleHScrollTest, ItGlidesToAnItemAndTellsOnce) {
    scroll->SnapToNearest = true;
    scroll->Init(20);
    int32_t ended = 0;
    scroll->ScrollTo(
        5, false, [&] { ++ended; }, 0.2f);
    // The glide takes 0.2 s, so after three frames it is under way but hasn't told its end.
    Frames(3);
    EXPECT_GT(scroll->NormalizedPosition().x, 0);
    EXPECT_EQ(ended, 0);
    Frames(60);
    EXPECT_EQ(ended, 1);
    EXPECT_EQ(snapped, 5);
    EXPECT_TRUE(scroll->SnapToNearest);
    EXPECT_NEAR(scroll->NormalizedPosition().x, 5.0f / 19, 1e-3f);
    scroll->ScrollTo("Item 7", true);
    // Another wish comes on the way.
    scroll->ScrollTo(3, false);
    // The second scroll cuts off the first, which must hand back SnapToNearest before the second
    // saves it; otherwise the flag would stay false.
    Frames(100);
    EXPECT_TRUE(scroll->SnapToNearest);
    EXPECT_EQ(scroll->CurrentIndex(), 3);
}

TEST_F(ZoSimpleHScrollTest, EachNotchMovesItByAnItem) {
    scroll->MaxScale = 1; // All are equally large.
    // The first item rests at the left edge, so the row has 20 - 3 = 17 steps instead of 19.
    scroll->EdgeRoom = 0;
    const auto turn = [&](float notches, int32_t times, float rate) {
        const auto wheel = New<PointerData>();
        wheel->WheelDelta = {0, notches};
        for (int32_t i = 0; i < times; ++i) {
            scroll->OnWheel(wheel.get());
            UiFrame(1 / rate);
        }
    };
    for (const float rate : {15.0f, 60.0f, 144.0f}) {
        scroll->Init(20);
        const auto items = [&] { return scroll->NormalizedPosition().x * 17; }; // Three of them fill the window.
        turn(1, 1, rate);
        // About 0.2 s of a glide of 0.5 s. The easing is fast at first, so at 60 frames a second
        // roughly two thirds of the item is done.
        for (int32_t i = 0; i < int32_t(rate / 5); ++i) UiFrame(1 / rate);
        EXPECT_GT(items(), 0.5f) << rate;
        EXPECT_LT(items(), 0.95f) << rate << ": it takes half a second";
        // The first glide is still running. The five notches count from its goal, 1 + 5 = 6, and
        // not from where the row happens to be.
        turn(1, 5, rate);
        Frames(40);
        EXPECT_NEAR(items(), 6, 0.01f) << rate;
        // Eight quarters make two whole notches, so it goes back from 6 to 4.
        turn(-0.25f, 8, rate); // a touchpad
        Frames(40);
        EXPECT_NEAR(items(), 4, 0.01f) << rate;
        // Thirty notches from 4 would go far beyond 17. The surplus must not be kept, so that a
        // single notch back leads to 16.
        turn(1, 30, rate);
        turn(-1, 1, rate);
        Frames(40);
        EXPECT_NEAR(items(), 16, 0.01f) << rate;
    }
}

TEST_F(ZoSimpleHScrollTest, LetGoItSettlesOnTheNearestItem) {
    scroll->SnapToNearest = true;
    scroll->Init(20);
    auto pointer = New<PointerData>();
    scroll->OnBeginDrag(pointer.get());
    // 330 units are 3.3 items, so item 3 is the nearest.
    pointer->Position = {-330, 0};
    scroll->OnDrag(pointer.get());
    scroll->StopMovement();
    // The velocity is multiplied by this when the drag ends, so no momentum can carry the row on
    // to another item.
    scroll->Speed = 0;
    scroll->OnEndDrag(pointer.get());
    Frames(60);
    EXPECT_EQ(snapped, 3);
    EXPECT_NEAR(scroll->NormalizedPosition().x, 3.0f / 19, 1e-3f);
}

TEST_F(ZoSimpleHScrollTest, ScaledNeighboursTouch) {
    scroll->ControlPositionsByScale = true;
    scroll->Init(10);
    scroll->ScrollTo(4, true);
    const auto edge = [&](int32_t index, float side) {
        const RectTransform& item = scroll->DataList()[index]->Item->Rectangle();
        // Half an item is 50 units before scaling. Next to the current item the middles are 125
        // apart, 75 for its own half and 50 for its neighbour's.
        return item.LocalPosition().x + side * 50 * item.LocalScale().x;
    };
    for (int32_t i = 2; i < 6; ++i) EXPECT_NEAR(edge(i, 1), edge(i + 1, -1), 0.01f) << i;
}

TEST_F(ZoSimpleHScrollTest, ASingleItemStandsInTheMiddle) {
    scroll->ControlPositionsByScale = true;
    scroll->Init(1);
    Frames(5);
    // One item leaves no way to scroll, so the shares would divide by 0; it must count as centred
    // and get the full scale.
    EXPECT_EQ(scroll->DataList()[0]->Normalize, 0);
    EXPECT_EQ(scroll->GetCurrentIndexScrollItem()->GetTransform().LocalScale().x, 1.5f);
    // The current index is 0 here too, but an empty list has no such entry, so the getter gives
    // null.
    scroll->Init(0);
    Frames(2);
    EXPECT_FALSE(scroll->GetCurrentIndexScrollItem());
}

} // namespace
} // namespace orvanta
