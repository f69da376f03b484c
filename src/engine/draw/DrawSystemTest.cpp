/*
 * Holds the helpers that the fixtures in DrawTest.h declare, and the tests of whole frames. The
 * plain tests start no device and check what components and sources are told. The pixel tests
 * start one off screen before they run, draw bodies in front of a camera, read single pixels back
 * and stop the device at the end. Their pixel positions reckon with about 62 pixels to a unit at
 * the camera's usual distance of 10.
 */
#include "engine/draw/DrawTest.h"

#include "engine/draw/Camera.h"
#include "engine/draw/DrawWorld.h"
#include "engine/draw/Lighting.h"
#include "engine/draw/Lines.h"
#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "engine/draw/particles/Particles.h"
#include "engine/draw/shaders/Shader.h"
#include "engine/draw/shaders/ShaderCode.h"
#include "engine/scene/Screen.h"
#include "engine/scene/Transform.h"

#include <GLES3/gl3.h>
#include <SDL2/SDL.h>

namespace orvanta {

// Both settings are shared by the whole program and would otherwise carry over into the next test.
DrawTest::~DrawTest() {
    RenderSettings::Current().Skybox = {};
    RenderTexture::SetActive({});
}

Camera& DrawTest::MakeCamera(const Vector3& place) {
    SceneObject& object = SceneObject::Create("Camera");
    object.GetTransform().SetPosition(place);
    Camera& camera = object.AddComponent<Camera>();
    // Clearing to plain black gives pixels that no body covers a known colour.
    camera.SetClearMode(CameraClear::Color);
    camera.SetBackgroundColor({0, 0, 0, 1});
    return camera;
}

// The corners go round from the lower left, and both triangles follow that direction, so the whole
// quad faces the same way. MirroredBodiesShowTheSameSide relies on its back staying unseen.
Handle<Mesh> DrawTest::MakeQuad(float size) {
    const float half = size / 2;
    const Handle<Mesh> mesh = Mesh::Make("Quad");
    mesh->SetPositions(
        std::array<Vector3, 4>{{{-half, -half, 0}, {-half, half, 0}, {half, half, 0}, {half, -half, 0}}});
    mesh->SetUv(0, std::array<Vector2, 4>{{{0, 0}, {0, 1}, {1, 1}, {1, 0}}});
    mesh->SetTriangles(std::array{0, 1, 2, 2, 3, 0});
    return mesh;
}

Handle<Shader> DrawTest::MakeShader(std::string_view declarations, std::string_view name) {
    Shader& shader = NewObject<Shader>();
    shader.SetName(name);
    // The fragment part reads _Color, so declarations passed in place of the default must contain
    // it too.
    const std::string text = std::string(declarations) + R"(
level 0
vertex
void main() { gl_Position = ClipPosition(WorldPosition()); }
fragment
void main() { result = _Color; }
)";
    shader.Use(ShaderCode::Read(text, name, {}));
    return &shader;
}

// Makes a new shader with each look. Tests whose materials should share one make the shader
// themselves.
Handle<Material> DrawTest::MakeLook(const Color& color) {
    const Handle<Material> look = Material::Make(MakeShader());
    look->SetMainColor(color);
    return look;
}

MeshRenderer& DrawTest::MakeBody(Handle<Mesh> mesh, Handle<Material> look, const Vector3& place) {
    SceneObject& object = SceneObject::Create("Body");
    object.GetTransform().SetPosition(place);
    object.AddComponent<MeshFilter>().SetMesh(mesh);
    MeshRenderer& body = object.AddComponent<MeshRenderer>();
    body.SetSharedMaterial(look);
    return body;
}

// One for the whole run, and never given back: the driver would be unloaded with it, and with the driver the only
// traces of what it keeps to its end, which leak checks then take for lost.
static SDL_Window* TestWindow() {
    // Runs once, and a failure is kept as well: with no window, Start leaves the device off, and
    // later pixel tests are skipped without another try.
    static SDL_Window* window = [] {
        // The hint has to be set before the video part starts, as SDL picks its driver there.
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
        if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return static_cast<SDL_Window*>(nullptr);
        return SDL_CreateWindow("test", 0, 0, Screen::Width(), Screen::Height(), DrawSystem::WindowFlags());
    }();
    return window;
}

bool StartTestDevice() {
    DrawSystem::Start(TestWindow());
    return DrawSystem::IsDeviceOn();
}

void PixelTest::SetUp() {
    // Skipping here leaves out the body of the test, but TearDown still runs. That is why it asks
    // whether the device is on.
    if (!StartTestDevice()) GTEST_SKIP() << "no OpenGL ES 3 on this machine: " << SDL_GetError();
}

void PixelTest::TearDown() {
    // The base part goes first, while the device is still on, so the check below also catches
    // OpenGL errors it causes. glGetError needs a context, hence the check comes before Stop.
    DrawTest::TearDown();
    if (DrawSystem::IsDeviceOn()) EXPECT_EQ(glGetError(), GLenum(GL_NO_ERROR));
    DrawSystem::Stop();
}

// Copies one pixel into a texture of 1 by 1 and ends that texture again, as one test may read many
// pixels.
Color32 PixelTest::PixelAt(int32_t x, int32_t y) {
    const Handle<Texture2D> read = Texture2D::Make(1, 1);
    read->ReadPixels({static_cast<float>(x), static_cast<float>(y), 1, 1}, 0, 0);
    const Color32 pixel = ToColor32(read->Pixel(0, 0));
    DestroyObject(read);
    return pixel;
}

Color32 PixelTest::PixelAt(Handle<RenderTexture> target, int32_t x, int32_t y) {
    // ReadPixels takes the active target. The former one is put back so that later reads without a
    // target go where they went before.
    const Handle<RenderTexture> former = RenderTexture::Active();
    RenderTexture::SetActive(target);
    const Color32 pixel = PixelAt(x, y);
    RenderTexture::SetActive(former);
    return pixel;
}

// Compares red, green and blue but not alpha. With a tolerance of 6, 249 still passes for 255 and
// 248 does not.
void ExpectColor(const Color32& actual, const Color32& expected, int tolerance) {
    const bool isNear = std::abs(actual.r - expected.r) <= tolerance && std::abs(actual.g - expected.g) <= tolerance &&
                        std::abs(actual.b - expected.b) <= tolerance;
    // Printed as int, because a channel of one byte would come out as a character.
    EXPECT_TRUE(isNear) << "got (" << int(actual.r) << ", " << int(actual.g) << ", " << int(actual.b) << "), not ("
                        << int(expected.r) << ", " << int(expected.g) << ", " << int(expected.b) << ")";
}

namespace {

// The middle of a screen of 1280 by 720; the pixel positions below hold for that size.
const int32_t MiddleX = 640, MiddleY = 360;

using DrawSystemTest = DrawTest;

// Counts what it is told about visibility, and may end its own object.
class Watcher final : public Component {
public:
    void OnSeenByCamera(bool seen) override {
        // Noted before the object is ended, so that the call is on record in either case.
        Told.push_back(seen);
        if (EndsItself) DestroyObject(&GetSceneObject());
    }
    std::vector<bool> Told;
    bool EndsItself = false;
};

TEST_F(DrawSystemTest, ComingIntoViewAndLeavingItIsToldOnce) {
    MakeCamera();
    // Has bounds but no vertices, and the body gets no material: visibility is decided by the
    // bounds, without anything to draw.
    const Handle<Mesh> empty = Mesh::Make();
    empty->SetLocalBounds({{}, {1, 1, 1}});
    MeshRenderer& body = MakeBody(empty, {});
    SpriteRenderer& sprite = SceneObject::Create("Sprite").AddComponent<SpriteRenderer>();
    const std::array<Renderer*, 2> renderers{&body, &sprite};
    for (Renderer* renderer : renderers) renderer->GetSceneObject().AddComponent<Watcher>();
    DrawFrame();
    // The second frame in the same place must not tell the watchers again.
    DrawFrame();
    for (Renderer* renderer : renderers) {
        EXPECT_TRUE(renderer->IsVisible());
        // The camera stands at z = -10 and looks towards greater z, so -50 is behind it.
        renderer->GetTransform().SetPosition({0, 0, -50});
    }
    DrawFrame();
    DrawFrame();
    for (Renderer* renderer : renderers) {
        EXPECT_FALSE(renderer->IsVisible());
        EXPECT_EQ(renderer->GetComponent<Watcher>()->Told, (std::vector<bool>{true, false}));
    }
}

TEST_F(DrawSystemTest, SwitchingOffTellsButDestroyingDoesNot) {
    MakeCamera();
    MeshRenderer& off = MakeBody(MakeQuad(), {});
    MeshRenderer& gone = MakeBody(MakeQuad(), {});
    // Held by Ref, because the list of the destroyed watcher is still read at the end.
    const Ref<Watcher> offWatcher(&off.GetSceneObject().AddComponent<Watcher>());
    const Ref<Watcher> goneWatcher(&gone.GetSceneObject().AddComponent<Watcher>());
    DrawFrame();
    off.SetEnabled(false);
    DestroyObject(&gone.GetSceneObject());
    DrawFrame();
    EXPECT_EQ(offWatcher->Told, (std::vector<bool>{true, false}));
    EXPECT_EQ(goneWatcher->Told, (std::vector<bool>{true}));
}

TEST_F(DrawSystemTest, AHandlerMayEndItsOwnObject) {
    MakeCamera();
    const Handle<SceneObject> object(&MakeBody(MakeQuad(), {}).GetSceneObject());
    object->AddComponent<Watcher>().EndsItself = true;
    // A second body, so that the frame has another renderer to deal with besides the one that ends
    // itself.
    MakeBody(MakeQuad(), {});
    DrawFrame();
    DrawFrame();
    EXPECT_FALSE(object);
}

// The camera made first has the greater depth and must still run second. Each camera prepares the
// source and then collects from it; the last round, without a camera, collects without preparing.
TEST_F(DrawSystemTest, CamerasRunByDepthAndSourcesAreAskedByEach) {
    struct Source final : DrawSource {
        void Prepare(Camera& camera) override { Calls.push_back("prepare " + camera.Name()); }
        void Collect(const Camera* camera, DrawList&) override {
            Calls.push_back("collect " + (camera ? camera->Name() : std::string("over all")));
        }
        std::vector<std::string> Calls;
    } source;
    DrawSystem::AddSource(source);
    Camera& late = MakeCamera();
    late.GetSceneObject().SetName("late");
    late.SetDepth(5);
    MakeCamera().GetSceneObject().SetName("early");
    DrawFrame();
    // The source lives in this test's scope, so it has to be taken off before the test ends. The
    // frame after it must add no calls.
    DrawSystem::RemoveSource(source);
    DrawFrame();
    EXPECT_EQ(source.Calls, (std::vector<std::string>{"prepare early", "collect early", "prepare late", "collect late",
                                                      "collect over all"}));
}

using DrawPixelTest = PixelTest;

TEST_F(DrawPixelTest, OneBlockChangedBetweenTwoRenderersLeavesTwoColours) {
    MakeCamera();
    const Handle<Material> white = MakeLook({1, 1, 1, 1});
    MeshRenderer& left = MakeBody(MakeQuad(), white, {-3, 0, 0});
    MeshRenderer& right = MakeBody(MakeQuad(), white, {3, 0, 0});
    // Three units to the side are about 187 pixels at this distance.
    const int32_t color = Shader::PropertyId("_Color"), leftX = MiddleX - 187, rightX = MiddleX + 187;
    PropertyBlock block;
    block.SetColor(color, {1, 0, 0, 1});
    left.SetPropertyBlock(&block);
    // The same block is changed after the left body got it. The left one must stay red, so a
    // renderer may not depend on the block's later values.
    block.SetColor(color, {0, 0, 1, 1});
    right.SetPropertyBlock(&block);
    DrawFrame();
    ExpectColor(PixelAt(leftX, MiddleY), {255, 0, 0, 255});
    ExpectColor(PixelAt(rightX, MiddleY), {0, 0, 255, 255});
    left.SetPropertyBlock(nullptr);
    DrawFrame();
    ExpectColor(PixelAt(leftX, MiddleY), {255, 255, 255, 255});
    // The left quad ends at x = -2 and the right one starts at x = 2, so the middle shows the
    // background.
    ExpectColor(PixelAt(MiddleX, MiddleY), {0, 0, 0, 255});
}

TEST_F(DrawPixelTest, AByHandRenderShowsWhatWasMadeALineEarlierAndLeavesTheScreenAlone) {
    const Handle<RenderTexture> target = RenderTexture::Make({64, 64, 24});
    MeshRenderer& model = MakeBody(MakeQuad(20), MakeLook({0, 1, 0, 1}));
    model.GetSceneObject().SetLayer(9);
    Camera& camera = MakeCamera();
    // The mask has one bit per layer: bit 9 lets this camera see the model's layer and no other.
    camera.SetCullingMask(1 << 9);
    camera.SetTarget(target);
    camera.Render();
    // Camera and model are gone before the next frame. What is read from the target must therefore
    // come from the render by hand, and the screen, with no camera left, is black.
    DestroyObject(&camera.GetSceneObject());
    DestroyObject(&model.GetSceneObject());
    DrawFrame();
    ExpectColor(PixelAt(target, 32, 32), {0, 255, 0, 255});
    ExpectColor(PixelAt(MiddleX, MiddleY), {0, 0, 0, 255});
}

// OpenGL ES 3 promises no more than 4 samples. A request for 8 must still give a target that can
// be drawn into and read.
TEST_F(DrawPixelTest, TargetsMayHaveMoreSamplesThanTheDevice) {
    const Handle<RenderTexture> target =
        RenderTexture::Make({.Width = 64, .Height = 64, .DepthBits = 24, .Samples = 8});
    MakeBody(MakeQuad(20), MakeLook({0, 1, 0, 1}));
    Camera& camera = MakeCamera();
    camera.SetTarget(target);
    camera.Render();
    ExpectColor(PixelAt(target, 32, 32), {0, 255, 0, 255});
}

TEST_F(DrawPixelTest, OnlyTheShareOfTheViewportIsDrawn) {
    Camera& camera = MakeCamera();
    camera.SetBackgroundColor({1, 1, 0, 1});
    // A quarter from the bottom and half as high: rows 180 to 540 of 720. Row 10 lies outside and
    // keeps the black that the frame starts with.
    camera.SetViewport({0, 0.25f, 1, 0.5f});
    DrawFrame();
    ExpectColor(PixelAt(MiddleX, MiddleY), {255, 255, 0, 255});
    ExpectColor(PixelAt(MiddleX, 10), {0, 0, 0, 255});
    camera.SetTarget(RenderTexture::Make({8, 8}));
    DestroyObject(camera.Target());
    DrawFrame();
    // The target has ended by now, and the camera must not turn to the screen.
    DrawFrame();
    ExpectColor(PixelAt(MiddleX, MiddleY), {0, 0, 0, 255});
}

TEST_F(DrawPixelTest, MirroredBodiesShowTheSameSide) {
    MakeCamera();
    MeshRenderer& body = MakeBody(MakeQuad(), MakeLook({1, 0, 0, 1}));
    // A negative scale turns the winding of the triangles round, and the front must be shown all
    // the same.
    body.GetTransform().SetLocalScale({-1, 1, 1});
    DrawFrame();
    ExpectColor(PixelAt(MiddleX, MiddleY), {255, 0, 0, 255});
    // Still mirrored, but now turned away from the camera: the back is not drawn, so the
    // background shows.
    body.GetTransform().SetLocalEuler({0, 180, 0});
    DrawFrame();
    ExpectColor(PixelAt(MiddleX, MiddleY), {0, 0, 0, 255});
}

// A new material may get the address of one that has ended. Whatever is remembered by address
// alone would then show the former colour.
TEST_F(DrawPixelTest, AMaterialInTheMemoryOfAFormerOneHasItsOwnColour) {
    MakeCamera();
    const Handle<Shader> shader = MakeShader();
    MeshRenderer& body = MakeBody(MakeQuad(), nullptr);
    for (const Color& color : {Color{1, 0, 0, 1}, Color{0, 1, 0, 1}, Color{0, 0, 1, 1}}) {
        const Handle<Material> look = Material::Make(shader);
        look->SetMainColor(color);
        body.SetSharedMaterial(look);
        DrawFrame();
        ExpectColor(PixelAt(MiddleX, MiddleY), ToColor32(color));
        // The body lets go of the material before it is destroyed, and the frame after that runs
        // without it, before the next round makes another.
        body.SetSharedMaterial(nullptr);
        DestroyObject(look);
        DrawFrame();
    }
}

// Adds one item of the interface between two layers of meshes.
struct ItemSource final : DrawSource {
    void Prepare(Camera&) override {}
    void Collect(const Camera* camera, DrawList& into) override {
        // The round without a camera counts in pixels, and these placements are in the world.
        if (camera)
            for (const DrawItem& item : Items) into.Add(item);
    }
    std::vector<DrawItem> Items;
};

// The meshes' shader asks for queue 2000, while the item is raised to Transparent at least. The
// sorting orders 1, 2 and 3 must decide nevertheless.
TEST_F(DrawPixelTest, ItemsStandBetweenTransparentMeshesByOrder) {
    MakeCamera();
    const Handle<Shader> shader = MakeShader("queue 2000\ncolor _Color 1 1 1 1");
    auto look = [&](const Color& color) {
        const Handle<Material> made = Material::Make(shader);
        made->SetMainColor(color);
        return made;
    };
    MakeBody(MakeQuad(4), look({1, 0, 0, 1})).SetSortingOrder(1);
    MakeBody(MakeQuad(1), look({0, 0, 1, 1})).SetSortingOrder(3);
    ItemSource source;
    source.Items.push_back({.Geometry = MakeQuad(2), .Look = look({0, 1, 0, 1}), .SortingOrder = 2});
    DrawSystem::AddSource(source);
    DrawFrame();
    DrawSystem::RemoveSource(source);
    // The quads reach about 31, 62 and 125 pixels from the middle. So blue covers the middle,
    // green shows at 47 and red at 94.
    ExpectColor(PixelAt(MiddleX, MiddleY), {0, 0, 255, 255});
    ExpectColor(PixelAt(MiddleX + 47, MiddleY), {0, 255, 0, 255});
    ExpectColor(PixelAt(MiddleX + 94, MiddleY), {255, 0, 0, 255});
}

TEST_F(DrawPixelTest, PictureMasksCutWhatTheyHold) {
    MakeCamera();
    const Handle<Material> red = MakeLook({1, 0, 0, 1}), green = MakeLook({0, 1, 0, 1}), blue = MakeLook({0, 0, 1, 1});
    Matrix4 left, right;
    // Element 12 is the shift along x, so the masks stand one unit to the left and to the right.
    left.m[12] = -1;
    right.m[12] = 1;
    ItemSource source;
    // Two masks, each followed by a large quad that it holds. Both use level 1, yet blue must not
    // show in the first mask. Order and distance are equal, so the items are drawn as they were
    // added.
    source.Items = {{.Geometry = MakeQuad(1), .Placement = left, .Look = red, .StencilWrite = 1},
                    {.Geometry = MakeQuad(8), .Look = green, .StencilTest = 1},
                    {.Geometry = MakeQuad(1), .Placement = right, .Look = red, .StencilWrite = 1},
                    {.Geometry = MakeQuad(8), .Look = blue, .StencilTest = 1}};
    DrawSystem::AddSource(source);
    DrawFrame();
    DrawSystem::RemoveSource(source);
    // The masks reach from about 31 to 94 pixels on either side, so 62 is the middle of each, and
    // the middle of the screen lies in neither.
    ExpectColor(PixelAt(MiddleX - 62, MiddleY), {0, 255, 0, 255});
    ExpectColor(PixelAt(MiddleX + 62, MiddleY), {0, 0, 255, 255});
    ExpectColor(PixelAt(MiddleX, MiddleY), {0, 0, 0, 255});
}

TEST_F(DrawPixelTest, ALostDeviceBringsMeshesAndPicturesBack) {
    MakeCamera();
    const Handle<Texture2D> red = Texture2D::Make(1, 1);
    red->SetPixel(0, 0, {1, 0, 0, 1});
    const Handle<Material> look = Material::Make(Shader::Find("ZOVR/Unlit/Main"));
    look->SetMainTexture(red);
    MakeBody(MakeQuad(), look);
    const Handle<RenderTexture> target = RenderTexture::Make({32, 32});
    EXPECT_TRUE(target->Create());
    // At least the 4096 bytes of the target: 32 by 32 pixels of 4 bytes. The texture and other
    // things may add to that.
    EXPECT_GE(DrawSystem::MemoryInUse(), 32 * 32 * 4);
    DrawFrame();
    DrawSystem::LoseDevice();
    EXPECT_FALSE(target->IsCreated());
    // Mesh and texture have to come back by themselves in this frame, since the test sets neither
    // again. The render target does not: it stays gone until Create is called.
    DrawFrame();
    ExpectColor(PixelAt(MiddleX, MiddleY), {255, 0, 0, 255});
    EXPECT_FALSE(target->IsCreated());
    EXPECT_TRUE(target->Create());
    EXPECT_TRUE(target->IsCreated());
    const int64_t before = DrawSystem::MemoryInUse();
    target->Release();
    // Releasing must give back exactly the bytes of this target.
    EXPECT_EQ(DrawSystem::MemoryInUse(), before - 32 * 32 * 4);
}

TEST_F(DrawPixelTest, TheFinishedFrameCanBeSavedUpright) {
    Camera& camera = MakeCamera();
    camera.SetBackgroundColor({0, 0, 1, 1});
    // Covers y from 1 to 5, about 62 to 312 pixels above the middle. In a picture saved upside
    // down, the two colours checked below would change places.
    MakeBody(MakeQuad(4), MakeLook({1, 0, 0, 1}), {0, 3, 0}); // above the middle
    DrawFrame();
    const Handle<Texture2D> shot = Texture2D::Make(Screen::Width(), Screen::Height(), TextureFormat::Rgb24);
    shot->ReadPixels({0, 0, static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())}, 0, 0);
    // Starts as 1 by 1, so the height checked below must come from the loaded picture.
    const Handle<Texture2D> loaded = Texture2D::Make(1, 1);
    ASSERT_TRUE(loaded->LoadImage(shot->EncodeToJpeg(90)));
    EXPECT_EQ(loaded->Height(), Screen::Height());
    // JPEG does not keep colours exactly, hence the wider tolerance.
    ExpectColor(ToColor32(loaded->Pixel(MiddleX, MiddleY + 187)), {255, 0, 0, 255}, 16);
    ExpectColor(ToColor32(loaded->Pixel(MiddleX, MiddleY - 187)), {0, 0, 255, 255}, 16);
}

} // namespace

} // namespace orvanta
