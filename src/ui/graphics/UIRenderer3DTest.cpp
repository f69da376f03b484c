/*
 * Checks the views by the pixels and angles they produce. The fixture makes one render camera for
 * all views of a test, so the tests also cover that models sharing a camera stay out of each
 * other's pictures. A model is set, frames are drawn, and the middle of the view's texture or the
 * model's angle is compared.
 */
#include "ui/graphics/UIRenderer3D.h"

#include "engine/base/Maths.h"
#include "engine/draw/DrawTest.h"
#include "engine/scene/Resources.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/input/PointerData.h"
#include "engine/ui/layout/Magnifier.h"
#include "ui/graphics/UIRenderer3DConfig.h"
#include "visuals/camera/RenderCamera.h"

namespace orvanta {
namespace {

class UIRenderer3DTest : public PixelTest {
protected:
    UIRenderer3DTest() { camera = SceneObject::Instantiate(*Resources::Load<RenderCamera>("Render Camera")); }
    UIDraggableRenderer3D& MakeView() {
        SceneObject& object = SceneObject::Create("View");
        RectTransform::AddTo(object).SetSizeDelta({64, 64});
        // The image has to be there before the view, whose OnCreate looks for it and gives it the
        // texture.
        object.AddComponent<RawImage>();
        auto& view = object.AddComponent<UIDraggableRenderer3D>();
        view.Construct(*camera);
        return view;
    }
    SceneObject& MakeModel(const Color& color) {
        SceneObject& model = MakeBody(MakeQuad(40), MakeLook(color)).GetSceneObject();
        auto& config = model.AddComponent<UIRenderer3DConfig>();
        // Straight in front and without turning, so the quad covers the middle pixel in its plain
        // colour.
        config.cameraPosition = {0, 0, -10};
        config.rotate = false;
        return model;
    }
    static Color32 Middle(const UIRenderer3D& view) {
        const auto texture = As<RenderTexture>(view.GetSceneObject().GetComponent<RawImage>()->GetTexture().Get());
        return PixelAt(texture, texture->Width() / 2, texture->Height() / 2);
    }
    RenderCamera* camera;
};

} // namespace

TEST_F(UIRenderer3DTest, EachViewShowsItsOwnModelAlone) {
    UIRenderer3D &left = MakeView(), &right = MakeView();
    SceneObject &red = MakeModel({1, 0, 0, 1}), &green = MakeModel({0, 1, 0, 1});
    left.SetObjectToRender(&red);
    right.SetObjectToRender(&green);
    DrawFrame();
    ExpectColor(Middle(left), {255, 0, 0, 255});
    ExpectColor(Middle(right), {0, 255, 0, 255});
    // Nobody else sees the model.
    EXPECT_FALSE(red.GetComponent<MeshRenderer>()->Enabled());

    // The handle becomes empty when the model is destroyed, which a plain reference could not
    // tell.
    const Handle<SceneObject> former(&red);
    left.SetObjectToRender(&MakeModel({0, 0, 1, 1}));
    // With this off, setting no model gives the green one back instead of ending it.
    right.AutoDestroyObject = false;
    right.SetObjectToRender(nullptr);
    DrawFrame();
    ExpectColor(Middle(left), {0, 0, 255, 255});
    EXPECT_FALSE(former);
    // The model was given back.
    EXPECT_FALSE(green.ActiveSelf());
    EXPECT_TRUE(green.GetComponent<MeshRenderer>()->Enabled());
}

TEST_F(UIRenderer3DTest, AMagnifiedPictureHasAsManyMorePixels) {
    UIRenderer3D& view = MakeView();
    const Handle<Texture> picture = view.GetSceneObject().GetComponent<RawImage>()->GetTexture();
    const int32_t before = picture->Width();
    auto& magnifier = SceneObject::Create("Magnifier").AddComponent<Magnifier>();
    // The view already has its texture here, so the larger scale has to be noticed later, while
    // frames are drawn.
    view.GetTransform().SetParent(&magnifier.GetTransform(), false);
    magnifier.GetTransform().SetLocalScale({1.5f, 1.5f, 1});
    view.SetObjectToRender(&MakeModel({0, 1, 0, 1}));
    for (int32_t i = 0; i < 2; ++i) DrawFrame();
    // The handle was taken before the change: the same texture has been resized, not replaced.
    EXPECT_EQ(picture->Width(), Maths::RoundToInt(before * 1.5f));
    ExpectColor(Middle(view), {0, 255, 0, 255});
}

TEST_F(UIRenderer3DTest, AFingerTurnsAModelThatTurnsByItself) {
    UIDraggableRenderer3D& view = MakeView();
    SceneObject& model = MakeModel({1, 1, 1, 1});
    model.GetComponent<UIRenderer3DConfig>()->rotate = true;
    view.SetObjectToRender(&model);
    const auto turned = [&] { return ToEuler(model.GetTransform().Rotation()).y; };
    for (int32_t i = 0; i < 10; ++i) DrawFrame();
    // Ten frames make about one second, so each turns the model by about 2 degrees. The tolerance
    // allows for one frame more or less.
    EXPECT_NEAR(turned(), 20, 2.1f); // degrees a second

    const Ref<PointerData> finger = New<PointerData>();
    const float before = turned();
    view.OnBeginDrag(finger.get());
    finger->Delta = {-30, 0};
    view.OnDrag(finger.get());
    DrawFrame();
    // The drag alone gives 30 degrees. The narrow tolerance shows that the frame drawn meanwhile
    // added no turning of its own.
    EXPECT_NEAR(turned(), before + 30, 0.1f);
    view.OnEndDrag(finger.get());
    DrawFrame();
    // One frame after the release adds about 2 degrees to the 30, so more than 31 proves that the
    // model turns by itself again.
    EXPECT_GT(turned(), before + 31);
}

} // namespace orvanta
