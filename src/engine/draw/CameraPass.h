// One picture of one camera, from `Rendering` to `Rendered`.
#pragma once

#include "engine/draw/Camera.h"
#include "engine/draw/DrawCall.h"
#include "engine/draw/PictureData.h"
#include "engine/draw/shaders/ShaderPrelude.h"

namespace orvanta {

class Light;

class CameraPass {
public:
    explicit CameraPass(Camera& camera);
    ~CameraPass();
    CameraPass(const CameraPass&) = delete;
    void Run();
    // What lies over everything, in pixels: the sources are asked without a camera.
    static void DrawOverlays(TargetPicture& screen);

    static CameraPass* Current(); // the innermost that runs
    void DrawNow(const Mesh& mesh, const Matrix4& placement, const Material& material);

private:
    struct Room { // lists that keep their memory from frame to frame; a pass inside another one has its own
        std::vector<Renderer*> Visible;
        std::vector<const DrawCall*> Opaque, Transparent;
        DrawList Calls, ShadowCalls;
        std::vector<LightBlock> LightsByLayer;
    };
    static Room& RoomAt(int32_t depth);

    void Cull();
    void Collect();
    void Sort();
    bool CanPaint() const;
    void Paint();
    void PaintAll(std::span<const DrawCall* const> calls);
    void PaintSky();
    void PrepareLights();
    void PaintShadows();
    Matrix4 ShadowBox(const Light& light, float nearest, float farthest, int32_t pixels) const;
    void FillFrame();

    Camera& _camera;
    CameraPass* _outer;
    Room& _room;
    TargetPicture* _target = nullptr;
    Rect _pixels;
    std::array<Plane, 6> _frustum;
    FrameBlock _frame;
    const Light* _shadowLight = nullptr;
};

} // namespace orvanta
