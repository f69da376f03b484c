// What lines of shapes come to: triangles, the joints that move them, and named places.
#pragma once

#include "engine/draw/shapes/Solids.h"

namespace orvanta {

struct ShapePoint {
    // The name is unique, so the second "Leg" is "Leg2".
    std::string Name;
    Vector3 Place;
    // Names the joint that it hangs on, which is always an earlier point. There is none at -1.
    int32_t Parent = -1;
    bool IsJoint = false;
};

struct ShapeModel {
    // Parts and colours are those of the first book that has them. FormatError names the line that makes no sense.
    static ShapeModel Make(std::span<const ShapeLine> lines, std::span<const ShapeBook* const> books);
    Bounds Box() const;

    std::vector<ShapeCorner> Corners;
    std::vector<ShapePoint> Points;
    // There is no occlusion at 0.
    float OcclusionReach = 0.8f;
    bool HasGround = true, IsPlain = false;
};

} // namespace orvanta
