// The triangles of single shapes: box, slab, plate, tube, lathe, dome, ball, rock and sheet.
#pragma once

#include "engine/draw/shapes/ShapeBook.h"

namespace orvanta {

struct ShapeCorner {
    Vector3 Place, Normal;
    ShapePaint Paint;
    Vector2 Uv;
    // Counts among the points of its model, and is -1 when the corner does not move.
    int32_t Joint = -1;
    // All that comes of one line has the same number.
    int32_t Piece = 0;
    // A plain model keeps it before larger things.
    bool IsTelling = false;
};

class Solids {
public:
    // Plain ones have no bevels and fewer sides. There is at least one paint.
    static std::vector<ShapeCorner> Make(const ShapeLine& line, std::span<const ShapePaint> paints, int32_t seed,
                                         bool isPlain);
    static void Place(std::span<ShapeCorner> corners, const Matrix4& placement);
    // Gives 0 to 1, the same on every machine.
    static float Chance(int32_t a, int32_t b, int32_t c);
};

} // namespace orvanta
