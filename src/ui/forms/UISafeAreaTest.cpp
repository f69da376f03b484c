/*
 * Sets safe areas by hand and checks the anchors, the canvas's reference resolution and the
 * offsets of the elements that ignore the safe area. Apply feeds an area through the debug switch,
 * so no device with a notch is needed. The last test looks through the real templates for
 * backdrops that would not be stretched.
 */
#include "ui/forms/UISafeArea.h"

#include "engine/scene/Resources.h"
#include "engine/scene/assets/AssetStore.h"
#include "engine/ui/UiTest.h"
#include "ui/controls/RectTransformExtensions.h"

namespace orvanta {
namespace {

class UISafeAreaTest : public UiTest {
protected:
    // The debug switch and area are static and would otherwise carry over into the next test.
    ~UISafeAreaTest() override { UISafeArea::SwitchDebugSafeArea(false); }
    void Apply(const Rect& pixels) {
        UISafeArea::DebugSafeAreaIsOn = true;
        UISafeArea::DebugSafeArea = pixels;
        area->Refresh();
    }
    // Only an expanded item is to be stretched; the other shows that the rest is left alone.
    UISafeAreaIgnore& MakeIgnore(bool isExpanded) {
        auto& item = Make<UISafeAreaIgnore>("Shadow", &area->GetTransform());
        if (isExpanded) RectTransformExtensions::Expand(item.Rectangle());
        return item;
    }
    Vector2 Reference() const { return canvas->GetComponent<CanvasScaler>()->ReferenceResolution(); }
    UISafeArea* area = &Make<UISafeArea>("Safe");
};

} // namespace

TEST_F(UISafeAreaTest, TheLayoutFitsAndShadowsStillCoverTheScreen) { // on a screen of 960 x 640
    UISafeAreaIgnore &shadow = MakeIgnore(true), &badge = MakeIgnore(false);
    Apply({160, 0, 800, 640});
    EXPECT_FLOAT_EQ(area->Rectangle().AnchorMin().x, 1 / 6.0f);
    // 160 of 960 pixels are lost on the left: 960 / 800 = 1.2, the reference width becomes 960 *
    // 1.2 = 1152, and the shadow reaches 160 * 1.2 = 192 units out.
    EXPECT_FLOAT_EQ(area->ReferenceResolutionXScale, 1.2f);
    EXPECT_FLOAT_EQ(Reference().x, 1152);
    EXPECT_FLOAT_EQ(Reference().y, 640);
    EXPECT_NEAR(shadow.Rectangle().OffsetMin().x, -192, 0.01f);
    EXPECT_NEAR(shadow.Rectangle().OffsetMax().x, 0, 0.01f);
    EXPECT_EQ(badge.Rectangle().SizeDelta(), (Vector2{100, 100}));
    // The element is moved again, though its edges lie elsewhere by now.
    Apply({0, 0, 960, 540});
    EXPECT_EQ(area->ReferenceResolutionXScale, 1);
    // Now 100 pixels are lost at the top, so the height is the one that scales, by 640 / 540, and
    // the shadow reaches about 118.5 units up.
    EXPECT_NEAR(shadow.Rectangle().OffsetMax().y, 100 * 640 / 540.0f, 0.01f);

    area->ApplySafeAreaIgnore(true);
    EXPECT_EQ(area->Rectangle().AnchorMax(), (Vector2{1, 1}));
    EXPECT_EQ(Reference(), (Vector2{960, 640}));
}

TEST_F(UISafeAreaTest, EightAreasToTryFollowTheScreen) {
    UISafeArea::SwitchDebugSafeArea(true);
    const Rect first = UISafeArea::DebugSafeArea;
    // Eight more steps through eight areas lead back to the first.
    for (int32_t i = 0; i < 8; ++i) UISafeArea::SwitchDebugSafeArea(true);
    EXPECT_EQ(UISafeArea::DebugSafeArea, first);
    Screen::SetResolution(1060, 640, false);
    area->Refresh();
    // In each of the eight areas the width is the screen's less a fixed amount and x is fixed, so
    // this holds whichever came first.
    EXPECT_EQ(UISafeArea::DebugSafeArea.width, first.width + 100);
    EXPECT_EQ(UISafeArea::DebugSafeArea.x, first.x);
}

// Only what fills its parent exactly is stretched over a notch.
TEST_F(UISafeAreaTest, BackdropsOfAllTemplatesCoverTheWholeScreen) {
    int32_t checked = 0;
    for (const std::string& path : AssetStore::Paths()) {
        if (AssetStore::Files(path)->front().Path.find("/templates/") == std::string::npos) continue;
        const auto* top = Resources::Load<SceneObject>(path);
        if (!top) continue;
        for (const UISafeAreaIgnore* backdrop : top->GetComponentsBelow<UISafeAreaIgnore>(Search::WithInactive)) {
            EXPECT_TRUE(RectTransformExtensions::IsExpanded(backdrop->Rectangle()))
                << backdrop->GetSceneObject().Path();
            ++checked;
        }
    }
    // Guards against a search that finds no backdrop and so proves nothing.
    EXPECT_GT(checked, 0);
}

} // namespace orvanta
