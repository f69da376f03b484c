#pragma once

#include "engine/base/Maths.h"

namespace orvanta {

class Transform;

struct MinMax {
    float min = 0, max = 0;
};

class MathUtil {
public:
    // A heading from 0 to 359: whole degrees from a to b about the axis n.
    static int32_t AngleBetween(const Vector3& a, const Vector3& b, const Vector3& n);
    static int32_t AngleBetweenForwardUp(const Vector3& a); // +z is 0, +x is 90
    static int32_t AngleBetweenForwardUpWithOrigin(const Vector3& a, const Vector3& origin);

    static Vector3 RayPlaneIntersection(const Vector3& rayOrigin, const Vector3& rayDirection,
                                        const Vector3& plainPosition, const Vector3& plainNormal);
    static Vector3 ForwardGroundIntersection(const Transform& transform);
    // With a sphere about (0, 0, 0): none, one or two points.
    static std::vector<Vector3> LineSphereIntersections(const Vector3& linePoint0, const Vector3& linePoint1,
                                                        float sphereRadius);

    // On the circle, not inside it.
    static Vector2 RandomPointInRadius(float radius, float randomValue = std::numeric_limits<float>::max());
    static bool IsPointInBox(const Vector3& p, const Vector3& q, float size);
    static bool Vector3RoundEqual(const Vector3& p, const Vector3& q);
    static float RoundMod(float x, float y); // how far x is moved to reach the nearest multiple of y
    static int32_t roundToNumberFloor(float number, int32_t base_number);
    // Within a millionth of the larger one, or next to nothing.
    static bool Approximately(float a, float b);
    static std::string GenerateId();
    template <class T> static bool Swap(T& x, T& y) {
        std::swap(x, y);
        return true;
    }
};

} // namespace orvanta
