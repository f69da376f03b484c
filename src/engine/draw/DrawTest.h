// For the tests of this folder: an empty world, frames by hand, and a device where one can be had.
#pragma once

#include "engine/draw/DrawSystem.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/SceneTest.h"

#include <gtest/gtest.h>

namespace orvanta {

class DrawTest : public SceneTest {
protected:
    ~DrawTest() override;

    void DrawFrame(float seconds = 0.1f) { Frame(seconds, /*isDrawing=*/true); }
    Camera& MakeCamera(const Vector3& place = {0, 0, -10});
    MeshRenderer& MakeBody(Handle<Mesh> mesh, Handle<Material> look, const Vector3& place = {});
    static Handle<Mesh> MakeQuad(float size = 2); // around the origin, seen along z
    static Handle<Shader> MakeShader(std::string_view declarations = "color _Color 1 1 1 1",
                                     std::string_view name = {});
    static Handle<Material> MakeLook(const Color& color); // shows just that
};

bool StartTestDevice(); // software rendering, off screen; false: the machine has none. DrawSystem::Stop ends it

// With such a device, and skipped without.
class PixelTest : public DrawTest {
protected:
    void SetUp() override;
    void TearDown() override;
    static Color32 PixelAt(int32_t x, int32_t y); // of the finished frame, from the bottom left
    static Color32 PixelAt(Handle<RenderTexture> target, int32_t x, int32_t y);
};

// Fails with both colours when a channel is off by more than the tolerance.
void ExpectColor(const Color32& actual, const Color32& expected, int tolerance = 6);

} // namespace orvanta
