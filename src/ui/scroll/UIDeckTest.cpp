/*
 * Checks the deck's steps, its scrolls to named parts, its lock and the visibility of its buttons.
 * The fixture builds a page as template, lets Refresh copy it into the deck, and runs frames by
 * hand. Places are read as the distance that the page has moved up, from 0 to 500 - 200 = 300.
 */
#include "ui/scroll/UIDeck.h"

#include "core/settings/PlatformHelper.h"
#include "core/tasks/Job.h"
#include "engine/ui/UiTest.h"
#include "engine/ui/input/PointerData.h"
#include "ui/scroll/UIManagedScrollRect.h"

namespace orvanta {
namespace {

class UIDeckTest : public UiTest { // a view of 200 over a page of 500 with three marks
protected:
    UIDeckTest() {
        // The deck's scrolls and its button check run as jobs, which need a manager in the scene.
        SceneObject::Create("jobs").AddComponent<JobManager>();
        JobManager::instance();
        // A platform on which the scroll buttons may show. The value is static, so the destructor
        // sets it back for other tests.
        PlatformHelper::debugPlatform = Platforms::steam;
        auto& page = Make<UIScrollItem>("Page", nullptr, {}, {200, 500});
        for (const auto& [name, place] : {std::pair{"Top", 0}, {"Middle", -250}, {"End", -480}})
            PutAtTop(Make<RectTransform>(name, &page.GetTransform(), {}, {200, 20}), float(place));
        PutAtTop(page.Rectangle(), 0);
        page.GetSceneObject().SetActive(false);
        SceneObject& object = Make<RectTransform>("Deck", nullptr, {}, {200, 200}).GetSceneObject();
        object.AddComponent<UIManagedScrollRect>();
        deck = &object.AddComponent<UIDeck>();
        deck->itemTemplate = &page;
        deck->Refresh(nullptr, true, true);
    }
    ~UIDeckTest() override { PlatformHelper::debugPlatform = Platforms::unknown; }
    // With anchors and pivot at the top centre, the place is that of the upper edge below the
    // parent's upper edge: -250 lies 250 down.
    static void PutAtTop(RectTransform& rectangle, float place) {
        rectangle.SetAnchorMin({0.5f, 1});
        rectangle.SetAnchorMax({0.5f, 1});
        rectangle.SetPivot({0.5f, 1});
        rectangle.SetAnchoredPosition({0, place});
    }
    float Place() const { return deck->GetWidgetPositionOnScroll(); } // how far the page has moved up
    void Run(float seconds) {
        // Frames count as 0.02 s, so 0.3 s makes 15 of them.
        for (int32_t i = Maths::RoundToInt(seconds / 0.02f); i > 0; --i) UiFrame();
    }
    UIDeck* deck = nullptr;
};

} // namespace

TEST_F(UIDeckTest, StepsEndWithThePage) {
    int32_t clicks = 0;
    deck->scrollButtonClicked = [&] { ++clicks; };
    deck->StepUp();
    Run(0.3f);
    EXPECT_NEAR(Place(), 0, 0.01f);
    // A step of 100 at speed 500 takes 0.2 s, so each has ended before the next. Five of them ask
    // for 500, but the page has only 300 to give.
    for (int32_t i = 0; i < 5; ++i) {
        deck->StepDown();
        Run(0.3f);
    }
    EXPECT_GT(Place(), 290);
    EXPECT_LE(Place(), 300.01f);
    // One step up, which had nowhere to go, and five down: a step counts even if nothing moves.
    EXPECT_EQ(clicks, 6);
    // The first call takes the page 50 back; the second asks for 1000 and gets only what is left
    // to the end.
    deck->CustomStep(50, {0, -1}, false);
    deck->CustomStep(1000, {0, 1}, false);
    EXPECT_NEAR(Place(), 300, 0.01f);
}

TEST_F(UIDeckTest, ANamedPartComesToTheMiddleAsFarAsThePageReaches) {
    std::vector<std::string> reached;
    const UIDeck::Completed completed = [&](RectTransform* part) {
        reached.push_back(part ? part->GetSceneObject().Name() : "none");
    };
    deck->ScrollTo("Middle", completed, true);
    // The mark at 250 and half its height come to the view's middle.
    EXPECT_NEAR(Place(), 160, 0.01f);
    // The middle of this mark lies at 490, which would need a place of 390; the page ends at 300.
    // The remaining 140 take 0.28 s, so after 0.1 s it is still on its way.
    deck->ScrollTo("End", completed, false);
    Run(0.1f);
    EXPECT_GT(Place(), 160);
    EXPECT_LT(Place(), 300);
    Run(0.5f);
    EXPECT_NEAR(Place(), 300, 0.01f);
    // Now upper edges are matched, so the mark at 250 needs a place of 250 and the page moves back
    // down by 50.
    deck->scrollingToDeckCenter = false;
    deck->ScrollTo("Middle", completed, true);
    EXPECT_NEAR(Place(), 250, 0.01f);
    // An unknown name leaves the page where it is and reports a null part.
    deck->ScrollTo("Nowhere", completed, true);
    EXPECT_EQ(reached, (std::vector<std::string>{"Middle", "End", "Middle", "none"}));
}

TEST_F(UIDeckTest, TheWheelMovesThePageUnlessItIsLocked) {
    PointerData wheel;
    wheel.WheelDelta = {0, -1};
    auto& view = *deck->GetComponent<UIManagedScrollRect>();
    deck->Lock();
    view.OnWheel(&wheel);
    EXPECT_EQ(Place(), 0);
    deck->Unlock();
    view.OnWheel(&wheel);
    EXPECT_GT(Place(), 0);

    const float before = Place(); // A row that lies on the page and shows all it has.
    auto& row = Make<RectTransform>("Row", &deck->Widget()->GetTransform(), {}, {200, 50}).GetSceneObject();
    // Only the row's own scroll rect gets the wheel here, yet the page must move: the row has
    // nothing to scroll and passes it on.
    row.AddComponent<UIManagedScrollRect>().OnWheel(&wheel);
    EXPECT_GT(Place(), before);
}

TEST_F(UIDeckTest, ButtonsShowWhereThereIsMoreToSeeAndNoFingers) {
    SceneObject& button = SceneObject::Create("Down");
    deck->scrollButtonsObjects.emplace_back(&button);
    const auto isShown = [&] {
        deck->Refresh(nullptr, false, false);
        // The job sets the buttons a step after the refresh, so the result is read only after two
        // frames.
        UiFrame();
        UiFrame();
        return button.ActiveSelf();
    };
    EXPECT_TRUE(isShown());
    PlatformHelper::debugPlatform = Platforms::android;
    EXPECT_FALSE(isShown());
    PlatformHelper::debugPlatform = Platforms::steam;
    // A page of 100 fits into the view of 200, so the buttons go even on a platform that has them.
    deck->Widget()->Rectangle().SetSize(Axis::Vertical, 100);
    EXPECT_FALSE(isShown());
}

} // namespace orvanta
