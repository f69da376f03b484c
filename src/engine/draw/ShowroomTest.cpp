// A scene with everything that this folder draws. The test saves a picture of it; to walk around it in a window:
//     build/tests --gtest_also_run_disabled_tests --gtest_filter=ShowroomWindowTest.*
#include "engine/base/tasks/Time.h"
#include "engine/base/text/Json.h"
#include "engine/draw/Camera.h"
#include "engine/draw/DrawTest.h"
#include "engine/draw/Lighting.h"
#include "engine/draw/Lines.h"
#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/Texture.h"
#include "engine/draw/particles/Particles.h"
#include "engine/draw/shaders/Shader.h"
#include "engine/draw/shapes/Shapes.h"
#include "engine/scene/Application.h"
#include "engine/scene/Files.h"
#include "engine/scene/QualitySettings.h"
#include "engine/scene/Screen.h"
#include "engine/scene/Transform.h"

namespace orvanta {

namespace {

class Orbit final : public Component {
public:
    void OnFrame() override {
        // At 3 radians a second one round takes about 2.1 seconds. The height swings at a third of
        // that speed, so the path closes after three rounds.
        const float turn = Time::Now() * 3;
        GetTransform().SetPosition({3 + std::cos(turn) * 1.5f, 3 + std::sin(turn / 3), -2 + std::sin(turn) * 1.5f});
    }
};

// Asks `colorAt` for the colour at the middle of each texel: with size 64, x runs from 0.5 / 64 to
// 63.5 / 64, so 0 and 1 themselves do not occur. The picture is square, and i counts through it
// row by row.
Handle<Texture2D> Paint(int32_t size, TextureFormat format, auto colorAt) { // of x and y from 0 to 1
    const Handle<Texture2D> picture = Texture2D::Make(size, size, format, true);
    for (int32_t i = 0; i < size * size; ++i)
        picture->SetPixel(i % size, i / size, colorAt((i % size + 0.5f) / size, (i / size + 0.5f) / size));
    picture->Apply();
    return picture;
}

// Builds the scene in its constructor and enters itself as a draw source as the last step, when
// the pane that Collect hands out is ready. Its destructor takes the source out again, so it must
// stay alive while frames are drawn.
class Showroom final : public DrawSource {
public:
    explicit Showroom(Camera& camera) {
        camera.GetTransform().SetPosition({0, 7, -12});
        camera.GetTransform().SetEuler({28, 0, 0});
        camera.SetClearMode(CameraClear::Skybox);
        // The factor goes from 0 to 1 between the heights 0.45 and 0.7, so the change of colour
        // fills a quarter of the picture's height.
        const Handle<Texture2D> evening = Paint(64, TextureFormat::Rgb24, [](float, float height) {
            return Lerp(Color{0.9f, 0.6f, 0.45f, 1}, Color{0.15f, 0.25f, 0.55f, 1}, (height - 0.45f) * 4);
        });
        evening->SetWrap(TextureWrap::Clamp);
        RenderSettings::Current().Skybox = Look("Plain/Sky", {1, 1, 1, 1}, evening);
        Light& sun = SceneObject::Create("Sun").AddComponent<Light>();
        sun.GetTransform().SetEuler({45, 40, 0});
        sun.SetIntensity(0.8f);
        sun.SetCastsShadows(true);
        AddBodies();
        AddEffects();
        DrawSystem::AddSource(*this);
    }
    ~Showroom() override { DrawSystem::RemoveSource(*this); }

    // A pane between two others, the way the interface hands its meshes over.
    void Prepare(Camera&) override {}
    // Order 2 puts this pane between the two that AddBodies gives 1 and 3, so renderers and
    // sources have to be sorted together for the right picture.
    void Collect(const Camera* camera, DrawList& into) override {
        if (camera)
            into.Add({.Geometry = _pane,
                      .Placement = Placement({-3.1f, 3.5f, -1.2f}, {}, {1, 1, 1}),
                      .Look = _paneLook,
                      .SortingOrder = 2});
    }

private:
    static Handle<Material> Look(std::string_view shader, const Color& color, Handle<Texture> picture = {}) {
        const Handle<Material> look = Material::Make(Shader::Find(shader));
        look->SetMainColor(color);
        if (picture) look->SetMainTexture(picture);
        return look;
    }

    static MeshRenderer& Add(std::string_view shape, Handle<Material> look, const Vector3& place,
                             const Vector3& turn = {}) {
        SceneObject& object = SceneObject::Create("Body");
        object.GetTransform().SetPositionAndRotation(place, FromEuler(turn));
        const Handle<Mesh> mesh = Mesh::Make();
        Shapes::Build(shape, "Body", *mesh);
        object.AddComponent<MeshFilter>().SetMesh(mesh);
        MeshRenderer& body = object.AddComponent<MeshRenderer>();
        body.SetSharedMaterial(look);
        return body;
    }

    void AddBodies() {
        const Handle<Texture2D> checks = Paint(64, TextureFormat::Rgb24, [](float x, float y) {
            const bool isDark = (int(x * 8) + int(y * 8)) % 2 == 1;
            return isDark ? Color{0.35f, 0.3f, 0.28f, 1} : Color{0.75f, 0.7f, 0.62f, 1};
        });
        const std::string_view lit = "ZOVR/HalfLambert/Main";
        Add("sheet 24 24", Look(lit, {1, 1, 1, 1}, checks), {}).SharedMaterial()->SetMainTextureScale({6, 6});
        Add("box 2 2 2", Look(lit, {1, 0.5f, 0.4f, 1}, checks), {-4, 0, 0}, {0, 30, 0});
        Add("occlusion 0\nball 24 1.2", Look(lit, {0.5f, 0.8f, 1, 1}), {-1, 1.2f, 1});
        Add("color Roof #FF4D33\ntube 24 .8 2 at 0 -1 0\ntube 24 1.1 1.2 Roof taper 0 at 0 1 0",
            Look(lit, {0.9f, 0.9f, 0.8f, 1}), {2, 1, 0});
        Add("occlusion 0\nlathe 24 .8 -.2 1.2 -.2 1.2 .2 .8 .2 .8 -.2 open", Look(lit, {1, 0.85f, 0.3f, 1}),
            {4.6f, 1.5f, 1}, {60, 20, 0});
        const std::string_view pane = "occlusion 0\nsheet 1 1 turn -90 0 0";
        // The panes come nearer to the camera with rising order: z is -1 at 1, -1.2 at 2 and -1.4
        // at 3.
        Add(pane, Look("Plain/Transparent", {0.9f, 0.2f, 0.2f, 0.8f}), {-3.5f, 3.2f, -1}).SetSortingOrder(1);
        Add(pane, Look("Plain/Transparent", {0.2f, 0.3f, 0.9f, 0.8f}), {-2.7f, 3.8f, -1.4f}).SetSortingOrder(3);
        _pane = Mesh::Make();
        Shapes::Build(pane, "Pane", *_pane);
        _paneLook = Look("Plain/Transparent", {0.2f, 0.9f, 0.3f, 0.8f});
    }

    static void AddEffects() {
        const Handle<Texture2D> spark = Paint(32, TextureFormat::Rgba32, [](float x, float y) {
            // A round spot: 1 in the middle, 0.5 halfway to the edge, and 0 in the corners, where
            // the difference would be negative.
            const float light = std::max(1 - Length(Vector2{x * 2 - 1, y * 2 - 1}), 0.0f);
            return Color{light, light, light, light};
        });
        ParticleSystem& fire = SceneObject::Create("Fire").AddComponent<ParticleSystem>();
        fire.GetTransform().SetPositionAndRotation({0, 0, -3}, FromEuler({-90, 0, 0}));
        fire.Main().StartLifetime = 1.2f;
        fire.Main().StartSpeed = 2;
        fire.Main().StartSize = 0.7f;
        fire.Main().StartColor = Color{1, 0.4f, 0.1f, 0.5f};
        fire.Emission().RateOverTime = 40;
        fire.Shape().Angle = 12;
        fire.Shape().Radius = 0.3f;
        // Three seconds are longer than the lifetime of 1.2, so the first frame already shows the
        // full fire of about 40 * 1.2 = 48 particles.
        fire.Simulate(3);
        const Handle<Material> glow = Look("ZOVR/Particles/ParticlesCommon", {1, 1, 1, 1}, spark);
        fire.GetComponent<ParticleRenderer>()->SetSharedMaterial(glow);

        LineRenderer& line = SceneObject::Create("Line").AddComponent<LineRenderer>();
        line.SetPoints(std::array<Vector3, 4>{{{-6, 0.3f, -4}, {-4, 1.5f, -4}, {-2, 0.3f, -4}, {-1, 1, -4}}});
        line.SetStartWidth(0.3f);
        line.SetEndWidth(0.05f);
        line.SetSharedMaterial(Look("Plain/Transparent", {0.3f, 1, 0.5f, 1}));
        TrailRenderer& trail = SceneObject::Create("Trail").AddComponent<TrailRenderer>();
        // A trail of 1.5 seconds covers some 4.5 of the 6.3 radians in a round, so it does not
        // catch its own end.
        trail.SetTime(1.5f);
        trail.SetStartWidth(0.4f);
        trail.SetEndWidth(0);
        trail.SetSharedMaterial(Look("Plain/Transparent", {1, 1, 0.4f, 0.8f}));
        trail.GetSceneObject().AddComponent<Orbit>();
    }

    Handle<Mesh> _pane;
    Handle<Material> _paneLook;
};

using ShowroomTest = PixelTest;

// The 30 frames of 0.04 seconds give the trail 1.2 seconds to grow before the last frame is drawn
// and read back. The picture is compared with nothing: the test passes when nothing was logged.
TEST_F(ShowroomTest, EverythingIsSeenAndSavedAsAPicture) {
    const Showroom showroom(MakeCamera());
    for (int32_t i = 0; i < 30; ++i) {
        Frame(0.04f);
        DrawSystem::StepParticles();
    }
    DrawFrame(0.04f);
    const int32_t width = Screen::Width(), height = Screen::Height();
    const Handle<Texture2D> shot = Texture2D::Make(width, height, TextureFormat::Rgb24);
    shot->ReadPixels({0, 0, static_cast<float>(width), static_cast<float>(height)}, 0, 0);
    const std::string path = testing::TempDir() + "orvanta-showroom.jpg";
    Files::Write(path, shot->EncodeToJpeg(92));
    RecordProperty("picture", path);
    // The message is only built on failure, so Lines[0] is not read from an empty list.
    EXPECT_TRUE(log.Lines.empty()) << log.Lines[0];
}

TEST_F(ShowroomTest, ShadowsFollowTheirSettingsInAnyOrder) {
    Camera& camera = MakeCamera();
    const Showroom showroom(camera);
    // This place lies behind the box, seen from the sun.
    const Vector3 place = camera.WorldToScreen({-2.4f, 0, 1.8f});
    auto light = [&] {
        DrawFrame();
        const Color32 pixel = PixelAt(static_cast<int32_t>(place.x), static_cast<int32_t>(place.y));
        return pixel.r + pixel.g + pixel.b;
    };
    using Quality = QualitySettings;
    // These settings hold for the whole program and would change later tests if they were not put
    // back; a failed EXPECT_LT does not leave the loop, so the last line is still reached.
    const auto former =
        std::tuple(Quality::Shadows, Quality::ShadowCascades, Quality::ShadowResolution, Quality::ShadowProjection);
    Quality::Shadows = ShadowMode::Disabled;
    const int32_t bright = light();
    // The number of maps falls and rises again, so that maps left from an earlier setting would
    // show; 0 stands for one map.
    for (const int32_t cascades : {4, 0, 2})
        for (const int32_t projection : {0, 1})
            for (const ShadowMode mode : {ShadowMode::HardAndSoft, ShadowMode::HardOnly}) {
                Quality::ShadowCascades = cascades;
                Quality::ShadowProjection = projection;
                // This runs through 0, 1, 0, 1, 2 and 3, so all four sizes from 512 to 4096 occur.
                Quality::ShadowResolution = (cascades + projection) % 4;
                Quality::Shadows = mode;
                EXPECT_LT(light(), bright * 0.8f) << cascades << " maps, projection " << projection;
            }
    std::tie(Quality::Shadows, Quality::ShadowCascades, Quality::ShadowResolution, Quality::ShadowProjection) = former;
}

TEST_F(ShowroomTest, TheShadowDistanceCountsFromWhereTheAirEnds) {
    Camera& camera = MakeCamera();
    const Showroom showroom(camera);
    const Vector3 shaded{-2.4f, 0, 1.8f};
    camera.GetTransform().SetEuler({60, 0, 0});
    // The camera looks at the shaded place from 30 farther away than the shadow distance. Counted
    // from the camera, the shadows would end before they reach it, so the place is dark just when
    // ShadowStart moves their beginning.
    camera.GetTransform().SetPosition(shaded -
                                      camera.GetTransform().Forward() * (QualitySettings::ShadowDistance + 30));
    camera.SetFieldOfView(5);
    const auto light = [&](ShadowMode mode) {
        // The mode is put back after each frame, so the two calls in the comparison may run in
        // either order.
        const ShadowMode former = std::exchange(QualitySettings::Shadows, mode);
        DrawFrame();
        QualitySettings::Shadows = former;
        const Vector3 place = camera.WorldToScreen(shaded);
        return PixelAt(static_cast<int32_t>(place.x), static_cast<int32_t>(place.y)).r;
    };
    EXPECT_LT(light(ShadowMode::HardOnly), light(ShadowMode::Disabled) * 0.8f);
}

// The prefix DISABLED_ keeps this out of normal runs, which would wait for the window to be
// closed. The showroom is destroyed before the application, as it was made after it.
TEST(ShowroomWindowTest, DISABLED_RunsUntilItIsClosed) {
    Application application({});
    SceneObject& eye = SceneObject::Create("Camera");
    const Showroom showroom(eye.AddComponent<Camera>());
    EXPECT_EQ(application.Run(""), 0);
}

} // namespace

} // namespace orvanta
