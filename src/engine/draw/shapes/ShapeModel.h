// What lines of shapes come to: triangles, the joints that move them, and named places.
#pragma once

#include "engine/draw/shapes/Solids.h"

namespace orvanta {

struct ShapePoint {
    std::string Name; // unique: the second "Leg" is "Leg2"
    Vector3 Place;
    int32_t Parent = -1; // the joint that it hangs on, always an earlier point; -1: none
    bool IsJoint = false;
};

struct ShapeModel {
    // Parts and colours are those of the first book that has them. FormatError names the line that makes no sense.
    static ShapeModel Make(std::span<const ShapeLine> lines, std::span<const ShapeBook* const> books);
    Bounds Box() const;

    std::vector<ShapeCorner> Corners;
    std::vector<ShapePoint> Points;
    float OcclusionReach = 0.8f; // 0: none
    bool HasGround = true, IsPlain = false;
};

} // namespace orvanta
