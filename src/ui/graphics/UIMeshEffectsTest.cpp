/*
 * Checks the mesh effects on real images, and the gliding of a progress circle. An effect is added
 * to an image and its result read through Built, whose rebuild also moves an animated effect on by
 * the current frame time. Plain squares serve as models, so the expected numbers can be worked out
 * by hand.
 */
#include "engine/ui/UiTest.h"
#include "ui/controls/UIProgressWidgetBase.h"
#include "ui/graphics/UIButtonLineMeshEffect.h"
#include "ui/graphics/UICutByMeshMeshEffect.h"
#include "ui/graphics/UIRotationMeshEffect.h"
#include "ui/graphics/UISymmetryMeshEffect.h"

namespace orvanta {
namespace {

class UIMeshEffectsTest : public UiTest {
protected:
    template <class T> T& AddTo(Image& image) {
        T& effect = image.GetSceneObject().AddComponent<T>();
        return effect;
    }
    static std::span<const UiVertex> Built(Image& image) {
        image.SetAllDirty();
        return image.BuiltLayers().front().Mesh.Vertices();
    }
    // This sets the step that the next Built uses up. A second Built without a new Move would take
    // the same step again, so animated results are built once and kept.
    void Move(float seconds) {
        time.Move(seconds);
        Time::Advance();
    }
    // The model has neither colours nor coordinates, so the effects must take these from the
    // graphic and its sprite.
    static Handle<Mesh> Square(float left, float right) {
        const Handle<Mesh> mesh = Mesh::Make();
        mesh->SetPositions(std::array<Vector3, 4>{{{left, -1, 0}, {left, 1, 0}, {right, 1, 0}, {right, -1, 0}}});
        mesh->SetTriangles(std::array{0, 1, 2, 2, 3, 0});
        return mesh;
    }
};

TEST_F(UIMeshEffectsTest, ABandSweepsFromTheLeftEdgeToTheRight) {
    Image& image = Make<Image>("Light", nullptr, {}, {200, 50});
    auto& band = AddTo<UIButtonLineMeshEffect>(image);
    band.Alpha = 90;
    Move(0);
    for (const UiVertex& vertex : Built(image)) EXPECT_NEAR(vertex.Position.x, -100, 1e-3f);
    Move(Maths::Pi / 4);
    const auto middle = Built(image);
    EXPECT_NEAR(middle[0].Position.x, -50, 0.01f);
    EXPECT_NEAR(middle[2].Position.x, 50, 0.01f);
    EXPECT_EQ(middle[0].Tint.a, 90);
    // This stops just short of a quarter turn, where the sweep would start again on the left. The
    // corner then stands at about 99.8, within the tolerance.
    Move(Maths::Pi / 4 - 0.001f);
    EXPECT_NEAR(Built(image)[0].Position.x, 100, 0.3f);
}

TEST_F(UIMeshEffectsTest, ASpinIsClockwiseAndStartsAgain) {
    Image& image = Make<Image>("Wheel");
    auto& spin = AddTo<UIRotationMeshEffect>(image);
    spin.RotationSpeed = 90;
    spin.RotationTimeRange = {0, 360};
    Move(1);
    // The bottom left corner went to the top left.
    const Vector3 corner = Built(image)[0].Position;
    EXPECT_NEAR(corner.x, -50, 1e-3f);
    EXPECT_NEAR(corner.y, 50, 1e-3f);
    // 100 + 4 * 90 = 460 is past 360, so the angle starts again at 0.
    Move(4);
    EXPECT_EQ(spin.ProcessCurrentTime(100), 0);
}

TEST_F(UIMeshEffectsTest, AModelFitsItsWidget) {
    Image& image = Make<Image>("Model", nullptr, {}, {200, 100});
    auto& effect = AddTo<UIMeshToCanvasMeshEffect>(image);
    effect.ReferenceMesh = Square(-1, 1);
    effect.ScaleType = MeshScaleType::USE_WIDGET_RECT;
    image.SetColor({1, 0, 0, 1});
    // The model reaches 1 each way, so half the widget, 100 by 50, is the scale. With the aspect
    // kept, both axes take the smaller 50.
    EXPECT_EQ(Built(image)[0].Position.x, -100);
    EXPECT_EQ(Built(image)[0].Position.y, -50);
    effect.SaveAspectRatio = true;
    // One vertex for each of the six indices replaces the image's own quad.
    EXPECT_EQ(Built(image).size(), 6u);
    EXPECT_EQ(Built(image)[0].Position.x, -50);
    EXPECT_EQ(Built(image)[0].Tint, (Color32{255, 0, 0, 255}));
}

TEST_F(UIMeshEffectsTest, SegmentsShowTheirPartOfTheSprite) {
    Image& image = Make<Image>("Card");
    // The horizontal coordinate runs from 0.5 to 1.
    image.SetSprite(Sprite::Make(Texture2D::Make(64, 64), {.Pixels = {32, 0, 32, 64}}));
    auto& cut = AddTo<UICutByMeshMeshEffect>(image);
    cut.FrameMesh = Square(-1, 1);
    cut.SegmentArray = {Square(-1, 0), Square(0, 1)};
    // No segment is chosen yet, so the image's own quad must be gone too.
    EXPECT_TRUE(Built(image).empty());
    cut.UsedSegmentSet = {1};
    const auto right = Built(image);
    ASSERT_EQ(right.size(), 6u);
    // The segment starts in the middle of the frame, and half way from 0.5 to 1 is 0.75.
    EXPECT_NEAR(right[0].Uv0.x, 0.75f, 1e-5f);
    EXPECT_NEAR(right[2].Uv0.x, 1, 1e-5f);
    EXPECT_EQ(right[0].Uv0.y, 0);
}

TEST_F(UIMeshEffectsTest, AQuarterBecomesAWhole) {
    Image& image = Make<Image>("Quarter", nullptr, {}, {100, 100});
    // With the pivot in the corner the image runs from 0 to 100, so mirroring at the origin adds
    // new area instead of covering the old. Two doublings turn 6 vertices into 24.
    image.Rectangle().SetPivot({0, 0});
    AddTo<UISymmetryMeshEffect>(image);
    const auto whole = Built(image);
    ASSERT_EQ(whole.size(), 24u);
    const auto x = [](const UiVertex& vertex) { return vertex.Position.x; };
    EXPECT_EQ(std::ranges::min(whole, {}, x).Position.x, -100);
    EXPECT_EQ(std::ranges::max(whole, {}, x).Position.x, 100);
}

TEST_F(UIMeshEffectsTest, ProgressGlidesAndEndsExactly) {
    auto& circle = Make<UIProgressWidgetCircle>("Progress");
    circle.ProgressImage = &Make<Image>("Fill");
    circle.MaxValue = 0.75f;
    UiFrame();
    circle.SetValueSmooth(0.8f);
    for (int32_t i = 0; i < 2; ++i) UiFrame(0.25f);
    EXPECT_NEAR(circle.CurrentValue, 0.65f, 1e-4f);
    for (int32_t i = 0; i < 2; ++i) UiFrame(0.26f);
    // After 1.02 seconds the glide is over and must have landed on the target itself, hence the
    // exact comparison.
    EXPECT_EQ(circle.CurrentValue, 0.8f);
    circle.SetValueSmooth(0);
    // If the glide to 0 went on, the next frame would pull the value away from 1.
    circle.SetValue(1); // ends the move
    UiFrame(0.5f);
    EXPECT_EQ(circle.CurrentValue, 1);
    // The image is filled by the value times MaxValue, 1 * 0.75.
    EXPECT_EQ(circle.ProgressImage->FillAmount(), 0.75f);
}

} // namespace
} // namespace orvanta
