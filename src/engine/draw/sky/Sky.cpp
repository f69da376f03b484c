/*
 * Supplies the light that reaches a scene from all around, along with the cube mesh for the sky.
 * FillAmbient reads the current render settings and writes three ambient colors into the frame
 * block; in Skybox mode they come from MeanColors, which calls FindMeanColors only when the sky
 * material or its revision has changed. Reflection chooses its texture from the same settings. The
 * mesh and the mean colors are static, so all callers share them.
 */
#include "engine/draw/sky/Sky.h"

#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/PictureData.h"
#include "engine/draw/Texture.h"
#include "engine/draw/shaders/Shader.h"

namespace orvanta {

const Mesh& Sky::Cube() {
    static const Ref<Mesh> cube = [] {
        Ref<Mesh> made = New<Mesh>();
        std::vector<Vector3> corners;
        // Bits 0, 1 and 2 of the index choose the sign of x, y and z, so corner 5 is (1, -1, 1).
        // The triangles below depend on this numbering.
        for (int i = 0; i < 8; ++i)
            corners.push_back({i & 1 ? 1.0f : -1.0f, i & 2 ? 1.0f : -1.0f, i & 4 ? 1.0f : -1.0f});
        made->SetPositions(corners);
        made->SetTriangles(std::array{0, 2, 1, 1, 2, 3, 4, 5, 6, 5, 7, 6, 0, 1, 4, 1, 5, 4,
                                      2, 6, 3, 3, 6, 7, 0, 4, 2, 2, 4, 6, 1, 3, 5, 3, 7, 5});
        return made;
    }();
    return *cube;
}

static Handle<Texture> SkyCube(const Material& sky) {
    static const int32_t cube = Shader::PropertyId("_Tex");
    return sky.GetTexture(cube);
}

// Averages 16 by 16 samples whatever the size of the picture. Each is taken at the centre of its
// cell, so none lies on the edge of the band: from 0.67 to 1 the rows run from about 0.68 to 0.99.
static Color MeanOf(Texture2D& picture, float fromRow, float toRow) {
    Color sum{0, 0, 0, 0};
    constexpr int Steps = 16;
    for (int y = 0; y < Steps; ++y)
        for (int x = 0; x < Steps; ++x)
            sum = sum + picture.SampleBilinear((x + 0.5f) / Steps, Maths::Lerp(fromRow, toRow, (y + 0.5f) / Steps));
    return sum * (1.0f / (Steps * Steps));
}

Sky::Colors Sky::FindMeanColors(const Material& sky) {
    const Color tint = sky.MainColor();
    const auto* cube = dynamic_cast<const Cubemap*>(SkyCube(sky).Get());
    // A cubemap counts only while the keyword is on; otherwise the main texture decides.
    if (cube && sky.IsKeywordOn("SKY_CUBE_ON")) {
        const auto& sides = static_cast<const StoredPicture&>(*cube->Shown());
        const Color around =
            (sides.MeanOfSide(0) + sides.MeanOfSide(1) + sides.MeanOfSide(4) + sides.MeanOfSide(5)) * 0.25f;
        return {sides.MeanOfSide(2) * tint, around * tint, sides.MeanOfSide(3) * tint};
    }
    auto* picture = dynamic_cast<Texture2D*>(sky.MainTexture().Get());
    // Without pixels to read, the tint alone stands for all three directions.
    if (!picture || !picture->IsReadable()) return {tint, tint, tint};
    return {MeanOf(*picture, 0.67f, 1) * tint, MeanOf(*picture, 0.33f, 0.67f) * tint,
            MeanOf(*picture, 0, 0.33f) * tint};
}

const Sky::Colors& Sky::MeanColors() {
    static Colors colors;
    static const Material* known = nullptr;
    static uint32_t revision = 0;
    const Material* sky = RenderSettings::Current().Skybox.Get();
    // The same material may have changed in place, so its revision is compared as well as its
    // address.
    if (known == sky && (!sky || revision == sky->Revision())) return colors;
    known = sky;
    revision = sky ? sky->Revision() : 0;
    constexpr Color Dim{0.2f, 0.2f, 0.2f, 1};
    colors = sky ? FindMeanColors(*sky) : Colors{Dim, Dim, Dim};
    return colors;
}

void Sky::FillAmbient(FrameBlock& frame) {
    const RenderSettings& settings = RenderSettings::Current();
    Colors colors{settings.AmbientColor, settings.AmbientColor, settings.AmbientColor};
    if (settings.Ambient == AmbientMode::Skybox) colors = MeanColors();
    if (settings.Ambient == AmbientMode::Trilight)
        colors = {settings.SkyColor, settings.EquatorColor, settings.GroundColor};
    auto toVector = [&settings](const Color& color) {
        return Vector4{color.r, color.g, color.b, 0} * settings.AmbientIntensity;
    };
    frame.AmbientSky = toVector(colors.Above);
    frame.AmbientEquator = toVector(colors.Around);
    frame.AmbientGround = toVector(colors.Below);
}

// Custom mode returns its cubemap even when that is null, without turning to the skybox.
const Texture* Sky::Reflection() {
    const RenderSettings& settings = RenderSettings::Current();
    if (settings.Reflection == ReflectionMode::Custom) return settings.ReflectionCubemap.Get();
    return settings.Skybox ? SkyCube(*settings.Skybox).Get() : nullptr;
}

} // namespace orvanta
