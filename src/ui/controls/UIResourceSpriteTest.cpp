/*
 * Tests the button strip, the swipe controller and the colour list. The first two are driven
 * through simulated frames, with touches fed in for the swipes, while the colour list is called
 * directly. The fixture sets up the job manager that the strip's slide runs on.
 */
#include "ui/controls/UIResourceSprite.h"

#include "core/tasks/Job.h"
#include "engine/ui/UiTest.h"

namespace orvanta {
namespace {

// Notes the directions told to it. Repeats in a row fold into one, since a single long drag may be
// told as several swipes, but a change of direction would show up as an extra entry.
class SwipeTestPages final : public Component, public ISwipeHandler {
public:
    void SwipeHandler(float direction) override { // While a page turns, no further swipe counts.
        if (swipes.empty() || swipes.back() != direction) swipes.push_back(direction);
    }
    std::vector<float> swipes;
};
const Registered<SwipeTestPages> registered;

class SmallPartsTest : public UiTest {
protected:
    SmallPartsTest() {
        // The strip starts its slide as a job, so the manager is made before any test body runs.
        SceneObject::Create("jobs").AddComponent<JobManager>();
        JobManager::instance();
    }
};

} // namespace

TEST_F(SmallPartsTest, ButtonsSlideOutOfTheirStrip) {
    auto& strip = Make<UINestedButtons>("Strip", nullptr, {}, {200, 50});
    strip.content = &Make<RectTransform>("Content", &strip.GetTransform(), {}, {200, 50});
    // The button's left edge begins on the strip's left edge, so its fill is the content's shift
    // divided by 100: a shift of -100 gives 1.
    auto& button = Make<Image>("Button", strip.content.Get(), {-50, 0}, {100, 50});
    button.SetType(ImageType::Filled);
    strip.nestedButtons.emplace_back(&button.Rectangle());
    strip.positionCurveX = AnimationCurve({{0, 0}, {0.2f, -100}});
    strip.OnEnter();
    UiFrame(0.1f);
    EXPECT_GT(button.FillAmount(), 0);
    EXPECT_LT(button.FillAmount(), 1);
    // Together 0.4 s, twice the length of the curve, which shows that the slide stops at its end.
    for (int32_t i = 0; i < 3; ++i) UiFrame(0.1f);
    EXPECT_FLOAT_EQ(strip.content->AnchoredPosition().x, -100);
    // The button stands outside.
    EXPECT_EQ(button.FillAmount(), 1);
    strip.Locked = true;
    strip.OnExit();
    UiFrame(0.1f);
    EXPECT_FLOAT_EQ(strip.content->AnchoredPosition().x, -100);
}

// The same finger before a slow, a usual and a fast screen, wherever in a frame it comes
TEST_F(SmallPartsTest, QuickDragsAreSwipes) {
    auto& pages = Make<SwipeTestPages>("Pages");
    // The controller sits on a child of the handler's object, so the swipe has to be passed
    // upwards.
    Make<Image>("Area", &pages.GetTransform(), {}, {800, 600}).GetSceneObject().AddComponent<SwipeController>();
    // At the default threshold a swipe takes 1500 pixels per second. 320 in 0.15 s is about 2133,
    // while 320 in 0.3 s is only about 1067. The last drag is fast enough but goes further up than
    // sideways.
    const struct {
        float Seconds;
        Vector2 Way;
        std::vector<float> Told;
    } drags[] = {{0.15f, {-320, 0}, {1}}, {0.15f, {320, 60}, {-1}}, {0.3f, {320, 0}, {}}, {0.15f, {320, 400}, {}}};
    for (const auto& [seconds, way, told] : drags)
        for (const float rate : {10.0f, 60.0f, 144.0f})
            for (const float began : {0.2f, 0.5f, 0.9f}) { // of a frame
                // Steps of one millisecond. "now" counts from the last frame and "past" from the
                // touch, which starts below zero: at 10 frames per second and 0.2 of a frame, the
                // touch comes 20 ms in and the first frame 80 ms later.
                for (float now = 0, past = -began / rate; past < seconds + 0.5f; now += 0.001f, past += 0.001f) {
                    const Vector2 place = Pixel(way * (std::clamp(past / seconds, 0.0f, 1.0f) - 0.5f));
                    if (past >= 0 && past < 0.001f) InputFeed::TouchDown(0, place);
                    if (past >= 0.001f && past < seconds) InputFeed::TouchMove(0, place);
                    if (past >= seconds && past < seconds + 0.001f) InputFeed::TouchUp(0, place);
                    if (now >= 1 / rate) UiFrame(std::exchange(now, 0.0f));
                }
                // The exchange empties the list for the next combination.
                EXPECT_EQ(std::exchange(pages.swipes, {}), told) << way.y << " in " << seconds << " at " << rate;
            }
}

TEST_F(SmallPartsTest, ColorsGoByTheNextLevelThatHasThem) {
    auto& colors = NewObject<SquadWarBubbleColorParams>();
    EXPECT_FALSE(colors.GetCColorParams(3));
    // Added out of order, so the lookups below depend on the sorting in OnAfterDeserialize.
    for (const int32_t level : {10, 1, 5}) colors.CCLevelColorParamsList.push_back({level, {}, {}});
    colors.OnAfterDeserialize();
    for (const auto& [asked, level] : {std::pair{0, 1}, {3, 5}, {5, 5}, {12, 10}})
        EXPECT_EQ(colors.GetCColorParams(asked)->CCLevel, level);
}

} // namespace orvanta
