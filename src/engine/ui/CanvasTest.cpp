/*
 * Checks what canvases mesh, merge, hide and draw. Most tests build meshes without a device: they
 * change something, run UiFrame and then look at draw counts or at graphics that record each
 * meshing and each report of being seen. The last fixture renders off screen and compares the
 * colours of single pixels.
 */
#include "engine/ui/UiTest.h"

#include "engine/draw/DrawTest.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/Sprite.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/CanvasTree.h"
#include "engine/ui/Mask.h"
#include "engine/ui/MeshEffect.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/RectMask.h"

#include <SDL.h>

namespace orvanta {

namespace {

class CountedGraphic : public MaskableGraphic { // how often it was meshed, and what it was told of being seen
public:
    int32_t Meshed = 0;
    // One sign for each report, oldest first: "+-" means that it came into view and left again.
    std::string Seen;
    void OnSeenByCamera(bool seen) override { Seen += seen ? '+' : '-'; }

protected:
    void BuildMesh(MeshBuilder& mesh) override {
        ++Meshed;
        MaskableGraphic::BuildMesh(mesh);
    }
};
class LongGraphic : public CountedGraphic { // It reaches to the right of its rectangle, as letters do.
public:
    float Reach = 0;

protected:
    void BuildMesh(MeshBuilder& mesh) override {
        CountedGraphic::BuildMesh(mesh);
        const Rect own = Rectangle().LocalRect();
        // The second quad starts at the left edge too and is Reach wide: for a rectangle from -50
        // to 50, a Reach of 400 ends at 350.
        mesh.AddQuad({own.x + own.width, own.y, Reach, own.height}, {}, {});
    }
};
class FlipEffect : public MeshEffect {
public:
    void ModifyMesh(MeshBuilder& mesh) override {
        std::vector<UiVertex> stream;
        // The stream has three vertices for each triangle, so a quad of four comes back as six.
        mesh.ReadTriangles(stream);
        for (UiVertex& vertex : stream) vertex.Uv1.x = 1;
        mesh.WriteTriangles(stream);
    }
};
const Registered<CountedGraphic> registeredGraphic;
const Registered<LongGraphic> registeredLongGraphic;
const Registered<FlipEffect> registeredEffect;

std::string Rects(const MeshBuilder& mesh) { // of each quad: "x,y wxh"
    std::string text;
    // Four vertices make a quad; the first and third are opposite corners, which give its place
    // and size.
    for (int32_t i = 0; i + 3 < mesh.VertexCount(); i += 4) {
        const Vector3 low = mesh.GetVertex(i).Position, high = mesh.GetVertex(i + 2).Position;
        text += Format("{0}{1},{2} {3}x{4}", i ? " | " : "", Maths::RoundToInt(low.x), Maths::RoundToInt(low.y),
                       Maths::RoundToInt(high.x - low.x), Maths::RoundToInt(high.y - low.y));
    }
    return text;
}

} // namespace

class CanvasTest : public UiTest {
protected:
    // The flag is static, so the destructor has to put it back for other tests.
    CanvasTest() { Canvas::MeshesWithoutDevice = true; }
    ~CanvasTest() override { Canvas::MeshesWithoutDevice = false; }
};

TEST_F(CanvasTest, OnlyWhatChangedIsMeshedAnew) {
    auto& panel = Make<RectTransform>("Panel");
    auto& group = panel.GetSceneObject().AddComponent<CanvasGroup>();
    auto& changing = Make<CountedGraphic>("Changing", &panel);
    auto& still = Make<CountedGraphic>("Still", &panel, {20, 0});
    UiFrame();
    EXPECT_EQ(changing.Meshed, 1);
    // Two changes before one frame cost one meshing, not two.
    changing.SetColor({1, 0, 0, 1});
    changing.SetColor({1, 1, 0, 1});
    UiFrame();
    EXPECT_EQ(changing.Meshed, 2);
    changing.SetColor({1, 1, 0, 1}); // equal values mark nothing
    // Moving a parent, group alpha, renderer alpha and a colour fade all have to show without a
    // new mesh.
    panel.SetAnchoredPosition({50, 0});
    group.SetAlpha(0.5f);
    changing.SetRendererAlpha(0.5f);
    still.CrossFadeColor({0, 0, 0, 1}, 0.1f, true, true);
    // The fade takes 0.1, so it needs several frames to arrive at the colour checked below.
    for (int32_t i = 0; i < 10; ++i) UiFrame();
    EXPECT_EQ(changing.Meshed, 2);
    EXPECT_EQ(still.Meshed, 1);
    EXPECT_EQ(still.DrawnTint(), (Color{0, 0, 0, 1}));
}

TEST_F(CanvasTest, NeighboursOfOneLookAreOneDraw) {
    for (int32_t i = 0; i < 20; ++i) Make<Image>("Plate", nullptr, {float(i), 0});
    UiFrame();
    EXPECT_EQ(canvas->Tree().DrawCount(), 1);
    // It has a batch of its own, in its place among the others.
    auto& inner = Make<Canvas>("Inner");
    Make<Image>("Inside", &inner.GetTransform());
    Make<Image>("Last");
    UiFrame();
    // The plates, the inner canvas and the last image. The last one looks like the plates but
    // cannot join them, because the inner canvas lies between.
    EXPECT_EQ(canvas->Tree().DrawCount(), 3);
    EXPECT_EQ(inner.Tree().DrawCount(), 1);
    EXPECT_EQ(&inner.Root(), canvas);
    inner.SetEnabled(false); // with all that it holds
    UiFrame();
    // With nothing between them any more, the last image joins the plates.
    EXPECT_EQ(canvas->Tree().DrawCount(), 1);
}

TEST_F(CanvasTest, WhatAMaskHidesIsNeitherMeshedNorSeen) {
    auto& window = Make<Image>("Window");
    window.GetSceneObject().AddComponent<RectMask>();
    auto& row = Make<CountedGraphic>("Row", &window.GetTransform(), {0, 500}, {50, 20});
    UiFrame();
    EXPECT_EQ(row.Meshed, 0);
    // No "-" either: what was never seen is not reported as gone.
    EXPECT_EQ(row.Seen, "");
    row.Rectangle().SetAnchoredPosition({0, 0});
    UiFrame();
    EXPECT_EQ(row.Meshed, 1);
    EXPECT_EQ(row.Seen, "+");
    row.Rectangle().SetAnchoredPosition({0, 500});
    UiFrame();
    // Without the mask the row is still out of view at 500, as the canvas ends 320 above its
    // centre, so no report follows.
    row.SetMaskable(false);
    UiFrame();
    // The row moved above the mask, and beyond the screen as well.
    EXPECT_EQ(row.Seen, "+-");
    // 200 is inside the canvas, and the mask that would hide the row no longer applies to it.
    row.Rectangle().SetAnchoredPosition({0, 200});
    UiFrame();
    EXPECT_EQ(row.Seen, "+-+");
    row.GetSceneObject().SetActive(false);
    UiFrame();
    EXPECT_EQ(row.Seen, "+-+-");
    row.GetSceneObject().SetActive(true);
    UiFrame();
    row.Rectangle().SetParent(nullptr, false); // active still, and on no canvas
    UiFrame();
    // Two more pairs: one "+" for being active again, then "-" for leaving the canvas.
    EXPECT_EQ(row.Seen, "+-+-+-");
    row.Rectangle().SetParent(&window.Rectangle(), false);
    UiFrame();
    canvas->SetEnabled(false);
    UiFrame();
    // Coming back below the window gave "+", and switching off the whole canvas gives "-".
    EXPECT_EQ(row.Seen, "+-+-+-+-");
}

TEST_F(CanvasTest, ALongTextMovesToItsEndWithoutVanishing) {
    auto& window = Make<Image>("Window", nullptr, {}, {100, 20});
    window.GetSceneObject().AddComponent<RectMask>();
    auto& label = Make<LongGraphic>("Label", &window.GetTransform(), {}, {100, 20});
    UiFrame();
    label.Reach = 400;
    label.SetVerticesDirty();
    // The label's rectangle now spans -450 to -350, outside the window's -50 to 50, but its new
    // quad runs on to -50. The old mesh cannot tell that, so the label has to be meshed to find
    // out.
    label.Rectangle().SetAnchoredPosition({-400, 0});
    UiFrame();
    label.SetVerticesDirty();
    // The quad now spans -440 to -40, so ten units of it lie in the window.
    label.Rectangle().SetAnchoredPosition({-390, 0});
    UiFrame();
    EXPECT_EQ(label.Meshed, 3);
    EXPECT_EQ(label.Seen, "+");
    // From -650 to -250 nothing reaches the window any more.
    label.Rectangle().SetAnchoredPosition({-600, 0});
    UiFrame();
    EXPECT_EQ(label.Seen, "+-");
}

TEST_F(CanvasTest, CanvasesInTheWorldShowWhatTheirCameraSees) {
    // The sheet stands at the origin, with scale 1.
    SceneObject& sheet = SceneObject::Create("Bubbles");
    auto& bubbles = sheet.AddComponent<Canvas>();
    bubbles.SetSpace(CanvasSpace::World);
    bubbles.SetWorldCamera(camera);
    auto& bubble = Make<CountedGraphic>("Bubble", &bubbles.GetTransform(), {1000, 0}, {50, 50});
    UiFrame();
    EXPECT_EQ(bubble.Meshed, 0);
    // Only the camera moves; the canvas and its bubble stay where they are.
    camera->GetTransform().SetPosition({1000, 0, -100});
    UiFrame();
    EXPECT_EQ(bubble.Seen, "+");
    EXPECT_EQ(bubble.Rectangle().Position(), (Vector3{1000, 0, 0}));
    EXPECT_TRUE(bubble.Rectangle().Contains(Pixel({20, 0})));
    camera->GetTransform().SetPosition({0, 0, -100});
    UiFrame();
    EXPECT_EQ(bubble.Seen, "+-");
    // Going out of view and coming back needs no new mesh.
    EXPECT_EQ(bubble.Meshed, 1);
    // It would lie beside the view on the canvas's own plane.
    bubble.GetTransform().SetLocalPosition({300, 0, 900});
    UiFrame();
    EXPECT_EQ(bubble.Seen, "+-+");
}

TEST_F(CanvasTest, APictureOfTheInterfaceLeavesItsLayoutAlone) {
    auto& full = Make<Image>("Full");
    // Anchors in opposite corners and no size of its own make the image as large as the canvas, so
    // its rectangle shows the canvas size.
    full.Rectangle().SetAnchorMin({0, 0});
    full.Rectangle().SetAnchorMax({1, 1});
    full.Rectangle().SetSizeDelta({});
    // The target is square and the screen is not, so a canvas sized by the target would show in
    // the check below. ScreenSize asks Screen and the camera's viewport instead.
    const Handle<RenderTexture> small = RenderTexture::Make({64, 64, 24});
    camera->SetTarget(small);
    camera->Render(); // what a modal form blurs and lies over
    EXPECT_EQ(full.Rectangle().LocalRect(), (Rect{-480, -320, 960, 640}));
    camera->SetTarget({});
    UiFrame();
    EXPECT_EQ(full.Rectangle().LocalRect(), (Rect{-480, -320, 960, 640}));
}

TEST_F(CanvasTest, EffectsEditTheMesh) {
    auto& graphic = Make<CountedGraphic>("Graphic");
    auto& effect = graphic.GetSceneObject().AddComponent<FlipEffect>();
    UiFrame();
    // Two triangles of three vertices, as FlipEffect wrote them; without the effect the quad keeps
    // its four.
    EXPECT_EQ(graphic.BuiltLayers()[0].Mesh.VertexCount(), 6);
    effect.SetEnabled(false);
    UiFrame();
    EXPECT_EQ(graphic.BuiltLayers()[0].Mesh.VertexCount(), 4);
}

TEST_F(CanvasTest, ImagesCutTheirSprites) {
    struct Case {
        const char* Name;
        ImageType Type;
        Vector2 Size;
        float Fill;
        const char* Rects; // the sprite has 20 x 20 pixels and a border of 5
    };
    // A fill of 0.25 leaves 10 of 40 units from the left, and NaN leaves nothing. Slicing 40 x 20
    // keeps corners of 5 and stretches the middle to 30 x 10. A size of 6 cannot hold two borders
    // of 5, so each shrinks to 3 and the middle parts vanish, leaving four quads.
    const Case cases[] = {
        {"simple", ImageType::Simple, {40, 40}, 1, "-20,-20 40x40"},
        {"filled", ImageType::Filled, {40, 40}, 0.25f, "-20,-20 10x40"},
        {"empty", ImageType::Filled, {40, 40}, std::nanf(""), ""},
        {"sliced",
         ImageType::Sliced,
         {40, 20},
         1,
         "-20,-10 5x5 | -15,-10 30x5 | 15,-10 5x5 | -20,-5 5x10 | -15,-5 30x10 | 15,-5 5x10 | -20,5 5x5 | -15,5 30x5 | "
         "15,5 5x5"},
        {"smaller than its border", ImageType::Sliced, {6, 6}, 1, "-3,-3 3x3 | 0,-3 3x3 | -3,0 3x3 | 0,0 3x3"},
    };
    const Handle<Sprite> sprite =
        Sprite::Make(Texture2D::Make(20, 20), {.Pixels = {0, 0, 20, 20}, .Border = {5, 5, 5, 5}});
    for (const Case& one : cases) {
        auto& image = Make<Image>(one.Name, nullptr, {}, one.Size);
        image.SetSprite(sprite);
        image.SetType(one.Type);
        image.SetFillAmount(one.Fill);
        // No frame has run since the image was set up, so asking for the layers has to build them.
        EXPECT_EQ(Rects(image.BuiltLayers()[0].Mesh), one.Rects) << one.Name;
        image.SetNativeSize();
        EXPECT_EQ(image.Rectangle().LocalRect().width, 20) << one.Name;
    }
}

TEST_F(CanvasTest, ALostPictureIsNotDrawn) {
    auto& picture = Make<RawImage>("Picture");
    const Handle<Texture2D> texture = Texture2D::Make(8, 8);
    picture.SetTexture(texture);
    UiFrame();
    EXPECT_EQ(canvas->Tree().DrawCount(), 1);
    DestroyObject(texture);
    UiFrame();
    // A handle to a destroyed texture reads as empty.
    EXPECT_FALSE(picture.GetTexture());
    // Without a texture it shows its plain colour.
    picture.SetTexture({});
    EXPECT_EQ(picture.BuiltLayers()[0].Mesh.VertexCount(), 4);
}

// Off screen, with software rendering.
class CanvasPixelTest : public PixelTest {};

TEST_F(CanvasPixelTest, MasksGroupsAndOrderShowOnTheScreen) {
    Camera& camera = MakeCamera({0, 0, -100});
    camera.SetOrthographic(true);
    // Half the screen's height as orthographic size makes one canvas unit one pixel, so the
    // offsets given to `at` are canvas units.
    camera.SetOrthographicSize(float(Screen::Height()) / 2);
    SceneObject& sheet = SceneObject::Create("Canvas");
    sheet.AddComponent<Canvas>().SetWorldCamera(&camera);
    const auto add = [](Transform& parent, Vector2 place, Vector2 size, const Color& color) -> Image& {
        SceneObject& object = SceneObject::Create("Plate", &parent);
        auto& image = object.AddComponent<Image>();
        image.Rectangle().SetSizeDelta(size);
        image.Rectangle().SetAnchoredPosition(place);
        image.SetColor(color);
        return image;
    };
    const auto at = [](int32_t x, int32_t y) { return PixelAt(Screen::Width() / 2 + x, Screen::Height() / 2 + y); };
    Transform& root = sheet.GetTransform();
    // The mask spans -250 to -150. It cuts what lies below it without showing its own red.
    add(root, {-200, 0}, {100, 100}, {1, 0, 0, 1}).GetSceneObject().AddComponent<Mask>().SetShowGraphic(false);
    // Placed relative to the mask, this spans -200 to -100, of which -200 to -150 remains.
    add(root.Child(0), {50, 0}, {100, 100}, {0, 1, 0, 1});
    add(root, {0, 0}, {100, 100}, {0, 0, 1, 1}).GetSceneObject().AddComponent<RectMask>();
    // Spans 0 to 100, and the rectangle mask leaves 0 to 50. Child(1) is the second plate added to
    // the root, so the order of these calls matters.
    add(root.Child(1), {50, 0}, {100, 100}, {0, 1, 0, 1}).GetSceneObject().AddComponent<CanvasGroup>().SetAlpha(0.5f);
    DrawFrame();
    // The mask's own picture is hidden.
    ExpectColor(at(-230, 0), {0, 0, 0, 255});
    ExpectColor(at(-170, 0), {0, 255, 0, 255});
    ExpectColor(at(-130, 0), {0, 0, 0, 255}); // cut by its shape
    ExpectColor(at(-30, 0), {0, 0, 255, 255});
    // Green at half alpha over blue: about half of 255 in each of the two channels.
    ExpectColor(at(30, 0), {0, 128, 128, 255});
    ExpectColor(at(70, 0), {0, 0, 0, 255}); // cut by its rectangle
}

} // namespace orvanta
