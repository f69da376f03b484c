/*
 * Runs FillAmbient in four ambient modes with a sky of two colors, then darkens the material to
 * see that the kept colors are replaced.
 */
#include "engine/draw/sky/Sky.h"

#include "engine/draw/DrawTest.h"
#include "engine/draw/Material.h"
#include "engine/draw/Texture.h"

namespace orvanta {

namespace {

using SkyTest = DrawTest;

TEST_F(SkyTest, SurroundingsFollowTheirMode) {
    const Handle<Texture2D> picture = Texture2D::Make(2, 9);
    // Pixels 0 to 5 fill the three lowest of nine rows with red; the rest are blue.
    for (int32_t i = 0; i < 18; ++i) picture->SetPixel(i % 2, i / 2, i < 6 ? Color{1, 0, 0, 1} : Color{0, 0, 1, 1});
    // Repeating would blend red from the bottom row into the topmost samples, and the sky would
    // not be pure blue.
    picture->SetWrap(TextureWrap::Clamp);
    const Handle<Material> sky = Material::Make(MakeShader("texture _MainTex white\ncolor _Color 1 1 1 1"));
    sky->SetMainTexture(picture);
    RenderSettings& settings = RenderSettings::Current();
    // The settings are shared, so they are put back at the end.
    const RenderSettings former = settings;
    settings.Skybox = sky;
    settings.AmbientColor = {0, 1, 0, 1};
    settings.SkyColor = {0.2f, 0.4f, 0.6f, 1};
    settings.AmbientIntensity = 0.5f;
    const struct {
        AmbientMode Mode;
        Vector4 Above;
    } cases[] = {{AmbientMode::Skybox, {0, 0, 0.5f, 0}},
                 {AmbientMode::Trilight, {0.1f, 0.2f, 0.3f, 0}},
                 {AmbientMode::Flat, {0, 0.5f, 0, 0}},
                 {AmbientMode::Custom, {0, 0.5f, 0, 0}}};
    for (const auto& one : cases) {
        settings.Ambient = one.Mode;
        FrameBlock frame;
        Sky::FillAmbient(frame);
        EXPECT_EQ(frame.AmbientSky, one.Above) << int(one.Mode);
        // Slightly under 0.5, because the highest samples of this band blend with the first blue
        // row.
        if (one.Mode == AmbientMode::Skybox) EXPECT_GT(frame.AmbientGround.x, 0.45f);
    }
    sky->SetMainColor({0, 0, 0, 1});
    settings.Ambient = AmbientMode::Skybox;
    FrameBlock frame;
    Sky::FillAmbient(frame);
    EXPECT_EQ(frame.AmbientSky, Vector4()) << "found anew when the material changes";
    settings = former;
}

} // namespace

} // namespace orvanta
