// What drawing needs of placements and boxes beyond base's Maths.h.
#pragma once

#include "engine/base/Maths.h"

namespace orvanta {

class Matrices {
public:
    static Vector3 Column(const Matrix4& a, int column) {
        return {a.m[column * 4], a.m[column * 4 + 1], a.m[column * 4 + 2]};
    }
    static Matrix4 FromAxes(const Vector3& x, const Vector3& y, const Vector3& z, const Vector3& origin) {
        return {{x.x, x.y, x.z, 0, y.x, y.y, y.z, 0, z.x, z.y, z.z, 0, origin.x, origin.y, origin.z, 1}};
    }
    static bool Mirrors(const Matrix4& a) { return Dot(Column(a, 0), Cross(Column(a, 1), Column(a, 2))) < 0; }

    // Turns normals: the inverse transposed, times the determinant's size. Needs no inverse, so scale 0 does no harm.
    static Matrix4 ForNormals(const Matrix4& a) {
        const Vector3 x = Column(a, 0), y = Column(a, 1), z = Column(a, 2);
        const float sign = Mirrors(a) ? -1.0f : 1.0f;
        return FromAxes(Cross(y, z) * sign, Cross(z, x) * sign, Cross(x, y) * sign, {});
    }

    // The smallest box around the moved one.
    static Bounds Box(const Matrix4& a, const Bounds& box) {
        const Vector3 e = box.extents;
        return {TransformPoint(a, box.center),
                {std::abs(a.m[0]) * e.x + std::abs(a.m[4]) * e.y + std::abs(a.m[8]) * e.z,
                 std::abs(a.m[1]) * e.x + std::abs(a.m[5]) * e.y + std::abs(a.m[9]) * e.z,
                 std::abs(a.m[2]) * e.x + std::abs(a.m[6]) * e.y + std::abs(a.m[10]) * e.z}};
    }
};

// Grows around points and boxes.
class BoxBuilder {
public:
    void Add(const Vector3& point) {
        _low = {std::min(_low.x, point.x), std::min(_low.y, point.y), std::min(_low.z, point.z)};
        _high = {std::max(_high.x, point.x), std::max(_high.y, point.y), std::max(_high.z, point.z)};
    }
    void Add(const Bounds& box) {
        Add(box.center - box.extents);
        Add(box.center + box.extents);
    }
    bool IsEmpty() const { return _high.x < _low.x; }
    Bounds Result() const { // a point at the origin when nothing was added
        return IsEmpty() ? Bounds{} : Bounds{(_low + _high) * 0.5f, (_high - _low) * 0.5f};
    }

private:
    Vector3 _low{INFINITY, INFINITY, INFINITY}, _high{-INFINITY, -INFINITY, -INFINITY};
};

} // namespace orvanta
