/*
 * Arithmetic on integer pairs: making them from floats, blending, random picks around a centre,
 * conversion to vectors, and lengths. Add, Sub and setAsDistance change the object in place, while
 * the conversions leave it alone. Both random overloads draw from one shared generator, so a call
 * to either moves the sequence on for the other.
 */
#include "core/values/Int2.h"

#include "engine/base/Random.h"
#include "engine/base/text/Format.h"

namespace orvanta {

Int2 Int2::CreateFromFloat(float a, float b, bool specialRound) {
    // Flooring goes towards minus infinity: -0.2 becomes -1 with specialRound and 0 without; 1.7
    // becomes 1 or 2.
    return specialRound ? Int2(Maths::FloorToInt(a), Maths::FloorToInt(b))
                        : Int2(Maths::RoundToInt(a), Maths::RoundToInt(b));
}

Int2 Int2::Lerp(const Int2& a, const Int2& b, float t) {
    // t is not limited here: from 0 to 10 a t of 2 gives 20. ClampedLerp is the one that stays
    // between the ends.
    const auto along = [t](int32_t from, int32_t to) { return from + Maths::ToInt(t * static_cast<float>(to - from)); };
    return {along(a.x, b.x), along(a.y, b.y)};
}

Int2 Int2::ClampedLerp(const Int2& a, const Int2& b, float t) {
    return Lerp(a, b, Maths::Clamp01(t));
}

static SeededRandom& RndObj() {
    static SeededRandom random;
    return random;
}

Int2 Int2::GetRandomPosOnRange(const Int2& centerPos, int32_t range) {
    const int32_t x = RndObj().Next(centerPos.x - range, centerPos.x + range);
    return {x, RndObj().Next(centerPos.y - range, centerPos.y + range)};
}

Int2 Int2::GetRandomPosOnRange(const Int2& centerPos, int32_t minRange, int32_t maxRange) {
    // Distance and side are drawn anew for each axis, so both axes keep at least minRange from the
    // centre: with a minRange of 2 an offset of (4, 0) cannot come up.
    const auto away = [&] {
        const int32_t distance = RndObj().Next(minRange, maxRange);
        return RndObj().Next(0, 2) == 1 ? -distance : distance;
    };
    const int32_t x = centerPos.x + away();
    return {x, centerPos.y + away()};
}

Vector3 Int2::ToVector3_XZ() const {
    // The half moves the point from the cell's corner to its middle: (2, 3) gives (2.5, 0, 3.5).
    return {static_cast<float>(x) + 0.5f, 0, static_cast<float>(y) + 0.5f};
}

Vector3 Int2::ToVector3_XZ_Exact() const {
    // The smallest positive float: it makes a coordinate of 0 just greater than zero, while any
    // other whole number swallows it in rounding.
    constexpr float hair = std::numeric_limits<float>::denorm_min();
    return {static_cast<float>(x) + hair, 0, static_cast<float>(y) + hair};
}

Vector2 Int2::ToVector2() const {
    return {static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.5f};
}

Vector3 Int2::GetVectorDivideBy(float divisor) const {
    return {static_cast<float>(x) / divisor, 0, static_cast<float>(y) / divisor};
}

std::string Int2::ToString() const {
    return Format("({0}, {1}) Inited: {2}", x, y, Inited);
}

void Int2::Add(const Int2& b) {
    x += b.x;
    y += b.y;
}

void Int2::Sub(const Int2& b) {
    x -= b.x;
    y -= b.y;
}

void Int2::setAsDistance(const Int2& p, const Int2& q) {
    x = p.x - q.x;
    y = p.y - q.y;
}

float Int2::GetMagnitude() const {
    return std::sqrt(static_cast<float>(GetMagnitudeSqr()));
}

int32_t Int2::GetMagnitude5PercentageError() const {
    const int32_t a = std::abs(x), b = std::abs(y);
    // An estimate in whole numbers without a root: (3, 4) gives (492 + 153) / 128, which is 5
    // after the division drops the rest.
    return (123 * std::max(a, b) + 51 * std::min(a, b)) / 128;
}

int32_t Int2::GetDistanceSquared(const Int2& other) const {
    // A point that is not Inited counts as farthest away, so a search for the nearest passes over
    // it.
    return Inited && other.Inited ? (*this - other).GetMagnitudeSqr() : INT32_MAX;
}

int32_t Int2::GetHashCode() const {
    const int32_t sum = x + y;
    // The order of the coordinates matters: (1, 2) gives 5 and (2, 1) gives 4. Different points
    // can still share a number, as (0, 0) and (1, 0) both give 0, so equality has to be tested
    // separately.
    return y + sum * (sum - 1) / 2;
}

} // namespace orvanta
