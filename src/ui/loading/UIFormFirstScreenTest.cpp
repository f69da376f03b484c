/*
 * Draws the first screen's prefab alone for one frame and checks that something bright is seen.
 */
#include "ui/loading/UIFormFirstScreen.h"

#include "engine/draw/DrawTest.h"
#include "engine/scene/Resources.h"
#include "engine/scene/Screen.h"

namespace orvanta {
namespace {

class UIFormFirstScreenTest : public PixelTest {};

TEST_F(UIFormFirstScreenTest, ItsTitleShowsBeforeAnythingElseExists) {
    SceneObject::Instantiate(*Resources::Load<UIFormFirstScreen>("Forms/UIFormFirstScreen"));
    DrawFrame();
    int32_t bright = 0;
    // Looks at every second pixel both ways, a quarter of them all, so 200 hits stand for about
    // 800 bright pixels.
    for (int32_t x = 0; x < Screen::Width(); x += 2)
        for (int32_t y = 0; y < Screen::Height(); y += 2) bright += PixelAt(x, y).r > 128;
    EXPECT_GT(bright, 200);
}

} // namespace
} // namespace orvanta
