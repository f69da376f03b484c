#include "ui/controls/UIResourceSprite.h"

#include "core/tasks/Job.h"
#include "engine/ui/UiTest.h"
#include "engine/ui/input/PointerData.h"

namespace orvanta {
namespace {

class SwipeTestPages final : public Component, public ISwipeHandler {
public:
    void SwipeHandler(float direction) override { swipes.push_back(direction); }
    std::vector<float> swipes;
};
const Registered<SwipeTestPages> registered;

class SmallPartsTest : public UiTest {
protected:
    SmallPartsTest() {
        SceneObject::Create("jobs").AddComponent<JobManager>();
        JobManager::instance();
    }
};

} // namespace

TEST_F(SmallPartsTest, ButtonsSlideOutOfTheirStrip) {
    auto& strip = Make<UINestedButtons>("Strip", nullptr, {}, {200, 50});
    strip.content = &Make<RectTransform>("Content", &strip.GetTransform(), {}, {200, 50});
    auto& button = Make<Image>("Button", strip.content.Get(), {-50, 0}, {100, 50});
    button.SetType(ImageType::Filled);
    strip.nestedButtons.emplace_back(&button.Rectangle());
    strip.positionCurveX = AnimationCurve({{0, 0}, {0.2f, -100}});
    strip.OnEnter();
    UiFrame(0.1f);
    EXPECT_GT(button.FillAmount(), 0);
    EXPECT_LT(button.FillAmount(), 1);
    for (int32_t i = 0; i < 3; ++i) UiFrame(0.1f);
    EXPECT_FLOAT_EQ(strip.content->AnchoredPosition().x, -100);
    // The button stands outside.
    EXPECT_EQ(button.FillAmount(), 1);
    strip.Locked = true;
    strip.OnExit();
    UiFrame(0.1f);
    EXPECT_FLOAT_EQ(strip.content->AnchoredPosition().x, -100);
}

TEST_F(SmallPartsTest, QuickDragsAreSwipes) {
    auto& pages = Make<SwipeTestPages>("Pages");
    auto& area = Make<SwipeController>("Area", &pages.GetTransform());
    PointerData data;
    for (const float rate : {10.0f, 60.0f, 120.0f}) {
        UiFrame(1 / rate);
        for (const float way : {-60.0f, 40.0f, 51.0f}) {
            data.Delta = Vector2{way, 0} * std::min(1.0f, 60 / rate);
            area.OnDrag(&data);
        }
        EXPECT_EQ(std::exchange(pages.swipes, {}), (std::vector<float>{1, -1})) << rate;
    }
}

TEST_F(SmallPartsTest, ColorsGoByTheNextLevelThatHasThem) {
    auto& colors = NewObject<SquadWarBubbleColorParams>();
    EXPECT_FALSE(colors.GetCColorParams(3));
    for (const int32_t level : {10, 1, 5}) colors.CCLevelColorParamsList.push_back({level, {}, {}});
    colors.OnAfterDeserialize();
    for (const auto& [asked, level] : {std::pair{0, 1}, {3, 5}, {5, 5}, {12, 10}})
        EXPECT_EQ(colors.GetCColorParams(asked)->CCLevel, level);
}

} // namespace orvanta
