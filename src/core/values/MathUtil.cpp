/*
 * Works out headings, ray and sphere hits, rounding and identifiers from plain arguments, keeping
 * no state between calls. The heading methods build on one another: the variant with an origin
 * subtracts it, the forward one fixes +z and the up axis, and the general one turns an unsigned
 * angle into 0 to 359. A vector of zero length counts as an angle of zero.
 */
#include "core/values/MathUtil.h"

#include "engine/base/DateTime.h"
#include "engine/base/Guid.h"
#include "engine/base/Random.h"
#include "engine/scene/Transform.h"

namespace orvanta {

static float UnsignedAngle(const Vector3& a, const Vector3& b) {
    const float lengths = std::sqrt(Dot(a, a) * Dot(b, b));
    if (lengths < 1e-15f) {
        return 0;
    }
    // Rounding can push the quotient just past 1, where acos would give NaN.
    const double cosine = std::clamp(Dot(a, b) / lengths, -1.0f, 1.0f);
    return static_cast<float>(std::acos(cosine)) * 57.29578f;
}

int32_t MathUtil::AngleBetween(const Vector3& a, const Vector3& b, const Vector3& n) {
    float angle = UnsignedAngle(a, b);
    // The cross product along n tells the side: from +z to -x about +y it is negative, so 90
    // becomes -90 and then 270.
    if (Dot(n, Cross(a, b)) < 0) {
        angle = -angle;
    }
    if (angle < 0) {
        angle += 360;
    }
    const int32_t whole = std::clamp(Maths::FloorToInt(angle), 0, 360);
    return whole == 360 ? 0 : whole;
}

int32_t MathUtil::AngleBetweenForwardUp(const Vector3& a) {
    return AngleBetween({0, 0, 1}, a, {0, 1, 0});
}

int32_t MathUtil::AngleBetweenForwardUpWithOrigin(const Vector3& a, const Vector3& origin) {
    return AngleBetweenForwardUp(a - origin);
}

Vector3 MathUtil::RayPlaneIntersection(const Vector3& rayOrigin, const Vector3& rayDirection,
                                       const Vector3& plainPosition, const Vector3& plainNormal) {
    const Vector3 direction = Normalized(rayDirection), normal = Normalized(plainNormal);
    const float along = Dot(plainPosition - rayOrigin, normal) / Dot(direction, normal);
    // A ray parallel to the plane divides by zero, and the infinity or NaN then falls back to the
    // origin.
    return std::isfinite(along) ? rayOrigin + direction * along : rayOrigin;
}

Vector3 MathUtil::ForwardGroundIntersection(const Transform& transform) {
    return RayPlaneIntersection(transform.Position(), transform.Forward(), {0, 0, 0}, {0, 1, 0});
}

std::vector<Vector3> MathUtil::LineSphereIntersections(const Vector3& linePoint0, const Vector3& linePoint1,
                                                       float sphereRadius) {
    const Vector3 way = linePoint1 - linePoint0;
    const float a = Dot(way, way), b = 2 * Dot(linePoint0, way);
    const float c = Dot(linePoint0, linePoint0) - sphereRadius * sphereRadius;
    const float discriminant = b * b - 4 * a * c;
    // t is not limited to 0 to 1, so hits beyond the two given points count too.
    const auto point = [&](float t) { return linePoint1 * t + linePoint0 * (1 - t); };
    if (discriminant < 0) {
        return {};
    }
    const float root = std::sqrt(discriminant);
    const Vector3 first = point((-b - root) / (2 * a));
    return discriminant == 0 ? std::vector{first} : std::vector{point((root - b) / (2 * a)), first};
}

Vector2 MathUtil::RandomPointInRadius(float radius, float randomValue) {
    // The largest float stands for no value given; otherwise the value is a share of a full turn,
    // so 0.25 points along +y.
    const float turn = randomValue == std::numeric_limits<float>::max() ? Random::Unit() : randomValue;
    const float angle = turn * 6.2831855f;
    return {std::cos(angle) * radius, std::sin(angle) * radius};
}

bool MathUtil::IsPointInBox(const Vector3& p, const Vector3& q, float size) {
    return std::abs(p.x - q.x) < size && std::abs(p.y - q.y) < size && std::abs(p.z - q.z) < size;
}

bool MathUtil::Vector3RoundEqual(const Vector3& p, const Vector3& q) {
    return Maths::RoundToInt(p.x) == Maths::RoundToInt(q.x) && Maths::RoundToInt(p.y) == Maths::RoundToInt(q.y) &&
           Maths::RoundToInt(p.z) == Maths::RoundToInt(q.z);
}

float MathUtil::RoundMod(float x, float y) {
    float rest = std::fmod(std::abs(x), y);
    // For 8 and 5 the rest 3 is nearer to 5 than to 0, so it becomes -2 and the result is 2. On a
    // tie it stays, which moves x towards zero.
    if (std::abs(rest) > std::abs(rest - y)) {
        rest -= y;
    }
    return x > 0 ? -rest : rest;
}

int32_t MathUtil::roundToNumberFloor(float number, int32_t base_number) {
    return base_number * Maths::FloorToInt(number / static_cast<float>(base_number));
}

bool MathUtil::Approximately(float a, float b) {
    // The tiny second term lets two zeros pass the strict comparison below.
    const float near =
        std::max(1e-6f * std::max(std::abs(a), std::abs(b)), 8 * std::numeric_limits<float>::denorm_min());
    return std::abs(a - b) < near;
}

std::string MathUtil::GenerateId() {
    uint64_t product = 1;
    for (const uint8_t byte : Guid::Create().Bytes()) {
        // Adding 1 keeps a zero byte from wiping out the product, which wraps at 64 bits.
        product *= byte + 1u;
    }
    const uint64_t id = product - static_cast<uint64_t>(DateTime::LocalNow().Ticks());
    char digits[16];
    return {digits, std::to_chars(digits, digits + sizeof digits, id, 16).ptr};
}

} // namespace orvanta
