#include "core/scene/RenderedToTextureObject.h"
#include "engine/draw/DrawTest.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Transform.h"

namespace orvanta {
namespace {

class ObjectPictures : public PixelTest {};

TEST_F(ObjectPictures, ShowTheObjectAloneAndLeaveItAsItWas) {
    MeshRenderer& body = MakeBody(MakeQuad(8), MakeLook({1, 0, 0, 1}), {50, 20, 0});
    // The body would fill the picture, were it not left out.
    MakeBody(MakeQuad(100), MakeLook({0, 1, 0, 1}), {50, 20, 0});
    body.GetSceneObject().SetLayer(3);

    RenderedToTextureObject picture;
    picture.SetRTT_POT_Type(RTT_POT_RENDER_TYPE::POT_TEXTURE_OBJECT_PERFECT_PIXEL);
    // The body has 8 x 5 units, and the picture 8 x 8.
    body.GetTransform().SetLocalScale({1, 0.625f, 1});
    picture.RenderSceneObjectToTexture(body.GetSceneObject());
    ASSERT_TRUE(picture.GetRTT());
    EXPECT_EQ(picture.GetRTT()->Width(), 8);
    EXPECT_EQ(picture.GetRTT()->Height(), 8);
    ExpectColor(PixelAt(picture.GetRTT(), 4, 4), {255, 0, 0, 255});
    EXPECT_EQ(PixelAt(picture.GetRTT(), 4, 0).a, 0);
    EXPECT_EQ(body.GetSceneObject().Layer(), 3);
}

} // namespace
} // namespace orvanta
