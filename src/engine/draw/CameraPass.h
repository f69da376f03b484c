// One picture of one camera, from `Rendering` to `Rendered`.
#pragma once

#include "engine/draw/Camera.h"
#include "engine/draw/DrawCall.h"
#include "engine/draw/PictureData.h"

namespace orvanta {

class CameraPass {
public:
    explicit CameraPass(Camera& camera) : _camera(camera) {}
    void Run();

    static CameraPass* Current(); // the innermost that runs
    void DrawNow(const Mesh& mesh, const Matrix4& placement, const Material& material);

private:
    Camera& _camera;
};

} // namespace orvanta
