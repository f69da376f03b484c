// The triangles of single shapes: box, slab, plate, tube, lathe, dome, ball, rock and sheet.
#pragma once

#include "engine/draw/shapes/ShapeBook.h"

namespace orvanta {

struct ShapeCorner { // three to a triangle
    Vector3 Place, Normal;
    ShapePaint Paint;
    Vector2 Uv;
    int32_t Joint = -1;     // among the points of its model; -1: it does not move
    int32_t Piece = 0;      // all that comes of one line has the same
    bool IsTelling = false; // a plain model keeps it before larger things
};

class Solids {
public:
    // Plain ones have no bevels and fewer sides. There is at least one paint.
    static std::vector<ShapeCorner> Make(const ShapeLine& line, std::span<const ShapePaint> paints, int32_t seed,
                                         bool isPlain);
    static void Place(std::span<ShapeCorner> corners, const Matrix4& placement);
    static float Chance(int32_t a, int32_t b, int32_t c); // 0 to 1, the same on every machine
};

} // namespace orvanta
