/*
 * Checks paging by calling the drag handlers directly and reading the page reported through
 * EndDragItem. The fixture sets up four pages side by side, and Swipe plays one whole drag, with a
 * frame passing before the release. The tests cover swipes with and without locks, an animated
 * page change and forbidden drags.
 */
#include "ui/scroll/ZoScrollRectBase.h"

#include "engine/ui/UiTest.h"
#include "engine/ui/input/PointerData.h"
#include "engine/ui/layout/GridLayoutGroup.h"

namespace orvanta {
namespace {

class ZoScrollRectBaseTest : public UiTest { // four pages of 100 units in a window of one
protected:
    ZoScrollRectBaseTest() {
        scroll = &Make<ZoScrollRectBase>("Pages");
        scroll->SetScrolls(Axis::Vertical, false);
        auto& content = Make<RectTransform>("Content", &scroll->GetTransform());
        content.SetAnchorMin({0, 0.5f});
        content.SetAnchorMax({0, 0.5f});
        content.SetPivot({0, 0.5f});
        scroll->SetContent(&content);
        scroll->SetWhole(Make<GridLayoutGroup>("Grid"), 4);
        // Has to follow SetWhole, which writes a size of its own to the content.
        content.SetSizeDelta({400, 100});
        scroll->EndDragItem = [this](int32_t page) { settledOn = page; };
        UiFrame();
    }
    // The last step alone sets the speed and so decides whether the release counts as a swipe; way
    // only sets the pointer's position.
    void Swipe(float way, float lastStep) {
        auto pointer = New<PointerData>();
        scroll->OnBeginDrag(pointer.get());
        pointer->Position = {way, 0};
        pointer->Delta = {lastStep, 0};
        scroll->OnDrag(pointer.get());
        UiFrame();
        scroll->OnEndDrag(pointer.get());
    }
    ZoScrollRectBase* scroll = nullptr;
    int32_t settledOn = -1;
};

TEST_F(ZoScrollRectBaseTest, ASwipeTurnsThePageAndSkipsLockedOnes) {
    // A step of 30 is above the critical speed of 20 in frames shorter than 0.05 s. Moving left
    // turns to the next page.
    Swipe(-30, -30);
    EXPECT_EQ(settledOn, 1);
    scroll->SetLocks({false, false, true, false});
    Swipe(-30, -30);
    EXPECT_EQ(settledOn, 3);
    scroll->SetLocks({true, true, true, false});
    // Every page below 3 is locked, so the search finds nothing and the page stays.
    Swipe(30, 30);
    EXPECT_EQ(settledOn, 3);
}

TEST_F(ZoScrollRectBaseTest, APageIsReachedAndToldOnce) {
    int32_t finished = 0;
    scroll->SetPage(2, true, [&] { ++finished; });
    // Goes on long after the arrival, so a second call of the callback would show.
    for (int32_t i = 0; i < 100; ++i) UiFrame();
    EXPECT_NEAR(scroll->NormalizedPosition().x, 2.0f / 3, 1e-3f);
    EXPECT_EQ(finished, 1);
}

TEST_F(ZoScrollRectBaseTest, DragsCanBeForbidden) {
    int32_t drags = 0;
    scroll->Drag = [&](PointerData*) { ++drags; };
    scroll->DragDisableForce = true;
    Swipe(-30, -30);
    EXPECT_EQ(drags, 0);
    EXPECT_EQ(settledOn, -1);
    scroll->DragDisableForce = false;
    Swipe(-30, -30);
    EXPECT_EQ(drags, 1);
}

} // namespace
} // namespace orvanta
