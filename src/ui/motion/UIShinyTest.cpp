/*
 * Renders a dark grey picture with the shine on it and reads pixels back, to check that the band
 * starts outside, crosses the middle and leaves both ends dark at that moment.
 */
#include "ui/motion/UIShiny.h"

#include "engine/base/tasks/Time.h"
#include "engine/draw/DrawTest.h"
#include "engine/scene/Screen.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"

namespace orvanta {

class UIShinyTest : public PixelTest {};

TEST_F(UIShinyTest, TheBandIsInTheMiddleHalfWay) {
    Camera& camera = MakeCamera({0, 0, -100});
    camera.SetOrthographic(true);
    // Half the screen's height as the orthographic size makes one world unit one pixel.
    camera.SetOrthographicSize(float(Screen::Height()) / 2);
    SceneObject& sheet = SceneObject::Create("Canvas");
    sheet.AddComponent<Canvas>().SetWorldCamera(&camera);
    auto& image = SceneObject::Create("Picture", &sheet.GetTransform()).AddComponent<Image>();
    image.Rectangle().SetSizeDelta({400, 100});
    image.SetColor({0.2f, 0.2f, 0.2f, 1});
    auto& shine = image.GetSceneObject().AddComponent<UIShiny>();
    shine.Play();
    DrawFrame();
    // Takes x in pixels from the middle of the screen. The grey of 0.2 reads as 0.2 * 255 = 51.
    const auto lightAt = [](int32_t x) { return int32_t(PixelAt(Screen::Width() / 2 + x, Screen::Height() / 2).r); };
    // The light comes from outside.
    for (const int32_t x : {-180, 0, 180}) EXPECT_NEAR(lightAt(x), 51, 6) << x;
    while (lightAt(0) < 200 && shine.IsPlaying()) DrawFrame();
    // The loop also ends when the sweep does, so a band that never arrives fails here instead of
    // hanging.
    EXPECT_GE(lightAt(0), 200);
    EXPECT_NEAR(lightAt(-180), 51, 6);
    EXPECT_NEAR(lightAt(180), 51, 6);
}

} // namespace orvanta
