// One mesh to draw with one material, as the cameras' lists hold it.
#pragma once

#include "engine/draw/DrawSystem.h"

namespace orvanta {

struct DrawCall {
    const Mesh* Geometry = nullptr;
    const Material* Look = nullptr;
    std::array<const PropertyBlock*, 3> Values{}; // the first that has a value wins
    Matrix4 Placement;
    Vector4 ProbeColor;
    Vector3 Middle; // in the world, with the radius around all of it
    float Radius = 0;
    float Distance = 0;
    int32_t SubMesh = 0, FirstBone = -1, BoneCount = 0; // in the list's bones
    int32_t Layer = 0, SortingOrder = 0, Queue = 0, Turn = 0;
    uint8_t StencilTest = 0, StencilWrite = 0;
    bool ReceivesShadows = false, Reflects = false;
};

} // namespace orvanta
