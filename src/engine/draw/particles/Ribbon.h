// Builds strips of triangles that face a camera, for lines and trails.
#pragma once

#include "engine/base/Maths.h"
#include "engine/draw/Fwd.h"

namespace orvanta {

struct RibbonPoint {
    // Lies in the world.
    Vector3 Place;
    float Width;
    float U;
};

class Ribbon {
public:
    static void Build(Mesh& into, std::span<const RibbonPoint> points, const Camera& camera);
    // It keeps its memory from one ribbon to the next.
    static std::vector<RibbonPoint>& Room();
};

} // namespace orvanta
