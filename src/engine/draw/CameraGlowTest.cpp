/*
 * Checks on painted pixels that only the lamp shines past its edges once a CameraGlow is there,
 * and that material settings can dim the lamp and recolour the wall. At renders anew on each call,
 * so a change to the material or the camera shows in the next reading.
 */
#include "engine/draw/CameraGlow.h"

#include "engine/draw/Camera.h"
#include "engine/draw/DrawTest.h"
#include "engine/draw/Lighting.h"
#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/Texture.h"
#include "engine/draw/shaders/Shader.h"
#include "engine/draw/shapes/Shapes.h"

namespace orvanta {
namespace {

// A white wall in a blinding sun stands to the left of a lamp.
class PaintAndGlowTest : public PixelTest {
protected:
    void SetUp() override {
        PixelTest::SetUp();
        // A skip in the base set-up ends only that method, so this one has to leave by itself.
        if (IsSkipped()) return;
        const Handle<Mesh> mesh = Mesh::Make();
        Shapes::Build("color Lamp #FF0000 glow\nocclusion 0\nbox 2 2 1 at -3 -1 0\nbox 2 2 1 Lamp at 3 -1 0", "",
                      *mesh);
        look = Resources::Load<Material>("Models/Own")->Copy();
        MakeBody(mesh, look);
        SceneObject::Create("Sun").AddComponent<Light>().SetIntensity(9);
        target = RenderTexture::Make({180, 180, 24});
        camera = &MakeCamera();
        camera->SetOrthographic(true);
        // A half height of 6 on 180 pixels makes 15 pixels per unit, the factor used in At: x = 3
        // is read at column 135.
        camera->SetOrthographicSize(6);
        camera->SetClearMode(CameraClear::Color);
        camera->SetBackgroundColor({0, 0, 0, 1});
        camera->SetTarget(target);
    }
    Color32 At(float x) {
        camera->Render();
        return PixelAt(target, int32_t(90 + x * 15), 90);
    }

    Handle<Material> look;
    Handle<RenderTexture> target;
    Camera* camera = nullptr;
};

// The spot beside the lamp is black until the component is added, while the one beside the wall
// stays black even then.
TEST_F(PaintAndGlowTest, OnlyLampsShineOverTheirEdges) {
    ExpectColor(At(1.8f), {0, 0, 0, 255});
    camera->GetSceneObject().AddComponent<CameraGlow>();
    EXPECT_GT(At(1.8f).r, 60);
    EXPECT_GT(At(-3).r, 230);
    ExpectColor(At(-1.8f), {0, 0, 0, 255});
}

TEST_F(PaintAndGlowTest, TheGameCanDimLampsAndHighlightTheBody) {
    look->SetFloat(Shader::PropertyId("_FillLevel"), 0);
    EXPECT_LT(At(3).r, 100);
    look->SetColor(Shader::PropertyId("_HighlightColor"), {0, 0, 1, 1});
    EXPECT_GT(At(-3).r, 230);
    // Without this keyword the highlight colour leaves the wall's red above 230.
    look->EnableKeyword("_HIGHLIGHT_LERP");
    ExpectColor(At(-3), {0, 0, 255, 255});
}

} // namespace
} // namespace orvanta
