/*
 * Checks that a panel with an OverlayPart grows to the screen edge named by its side, while its
 * other edges stay put. The fixture builds a fresh panel for each case and lets some frames run;
 * the test then compares the size and the lower left world corner.
 */
#include "ui/controls/OverlayPart.h"

#include "engine/base/SignalBus.h"
#include "engine/ui/UiTest.h"
#include "visuals/camera/UICamera.h"

namespace orvanta {
namespace {

class OverlayPartTest : public UiTest {
protected:
    // A panel from the middle of the screen to nine tenths of it, as wide as it is high.
    RectTransform& MakePanel(OverlayPart::Side side, Vector2 pivot) {
        SceneObject& eye = SceneObject::Create("eye");
        eye.SetActive(false);
        auto& uiCamera = eye.AddComponent<UICamera>();
        uiCamera.CameraComponent = camera;
        SceneObject& object = SceneObject::Create("Panel");
        // The object stays inactive until the part has its camera, signals and side, so it is
        // switched on fully set up.
        object.SetActive(false);
        object.GetTransform().SetParent(&canvas->GetTransform(), false);
        RectTransform& panel = RectTransform::AddTo(object);
        panel.SetPivot(pivot);
        panel.SetSizeDelta(Vector2{0.4f, 0.4f} * Vector2{960, 640});
        panel.SetAnchoredPosition(pivot * panel.SizeDelta());
        auto& part = object.AddComponent<OverlayPart>();
        part.Construct(uiCamera, signals);
        part.side = side;
        object.SetActive(true);
        // The part stretches in a task, so frames have to pass before the size is measured.
        for (int32_t i = 0; i < 3; ++i) UiFrame();
        return panel;
    }
    SignalBus signals;
};

} // namespace

TEST_F(OverlayPartTest, ItReachesToItsEdgeOfTheScreen) {
    struct Case {
        OverlayPart::Side side;
        Vector2 pivot, size;
    };
    // The panel spans 0.5 to 0.9 of a 960 by 640 screen, so it starts as 384 by 256. Reaching
    // right gives 0.5 * 960 = 480, reaching left 480 + 384 = 864, and reaching the bottom 320 +
    // 256 = 576.
    for (const Case& one :
         {Case{OverlayPart::Side::none, {0, 0}, {384, 256}}, Case{OverlayPart::Side::right, {0, 0}, {480, 256}},
          Case{OverlayPart::Side::top, {0, 0}, {384, 320}}, Case{OverlayPart::Side::left, {0, 0}, {864, 256}},
          Case{OverlayPart::Side::bottom, {0, 0}, {384, 576}}}) {
        const RectTransform& panel = MakePanel(one.side, one.pivot);
        EXPECT_NEAR(panel.SizeDelta().x, one.size.x, 0.1f) << int32_t(one.side);
        EXPECT_NEAR(panel.SizeDelta().y, one.size.y, 0.1f) << int32_t(one.side);
        std::array<Vector3, 4> corners;
        panel.GetWorldCorners(corners);
        const bool left = one.side == OverlayPart::Side::left, bottom = one.side == OverlayPart::Side::bottom;
        EXPECT_NEAR(corners[0].x, left ? -480 : 0, 0.1f);
        EXPECT_NEAR(corners[0].y, bottom ? -320 : 0, 0.1f);
    }
}

} // namespace orvanta
