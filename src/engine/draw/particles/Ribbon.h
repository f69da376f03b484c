// Builds strips of triangles that face a camera, for lines and trails.
#pragma once

#include "engine/base/Maths.h"
#include "engine/draw/Fwd.h"

namespace orvanta {

struct RibbonPoint {
    Vector3 Place; // in the world
    float Width;
    float U; // along the picture
};

class Ribbon {
public:
    static void Build(Mesh& into, std::span<const RibbonPoint> points, const Camera& camera);
    static std::vector<RibbonPoint>& Room(); // keeps its memory from one ribbon to the next
};

} // namespace orvanta
