#pragma once

#include "engine/base/Maths.h"

namespace orvanta {

// A map cell. x goes along the world's x axis, y along its z axis. The default one stands for "no cell".
struct Int2 {
    int32_t x = 0, y = 0;
    bool Inited = false;

    constexpr Int2() = default;
    constexpr Int2(int32_t a, int32_t b, bool inited = true) : x(a), y(b), Inited(inited) {}

    // specialRound takes the floor, otherwise halves go to the even neighbour.
    static Int2 CreateFromFloat(float a, float b, bool specialRound);
    static Int2 Lerp(const Int2& a, const Int2& b, float t);
    static Int2 ClampedLerp(const Int2& a, const Int2& b, float t);
    static int32_t Dot(const Int2& a, const Int2& b) { return a.x * b.x + a.y * b.y; }

    // Never the same twice: for looks, not for battles.
    static Int2 GetRandomPosOnRange(const Int2& centerPos, int32_t range);
    static Int2 GetRandomPosOnRange(const Int2& centerPos, int32_t minRange, int32_t maxRange);

    Vector3 ToVector3_XZ() const;       // the middle of the cell
    Vector3 ToVector3_XZ_Exact() const; // its corner, a hair inside
    Vector2 ToVector2() const;
    Vector3 GetVectorDivideBy(float divisor) const;
    std::string ToString() const;

    void Add(const Int2& b);
    void Sub(const Int2& b);
    void setAsDistance(const Int2& p, const Int2& q);

    int32_t GetMagnitudeSqr() const { return x * x + y * y; }
    float GetMagnitude() const;
    int32_t GetMagnitude5PercentageError() const;
    int32_t GetDistanceSquared(const Int2& other) const; // the largest number when either is no cell

    // Two things are called equal: == wants real cells, tables and this one compare the coordinates alone.
    static bool Equals(const Int2& a, const Int2& b) { return a.x == b.x && a.y == b.y; }
    bool operator==(const Int2& b) const { return Inited && b.Inited && Equals(*this, b); }
    int32_t GetHashCode() const;

    friend Int2 operator+(const Int2& a, const Int2& b) { return {a.x + b.x, a.y + b.y}; }
    friend Int2 operator-(const Int2& a, const Int2& b) { return {a.x - b.x, a.y - b.y}; }
    friend Int2 operator*(const Int2& a, int32_t n) { return {a.x * n, a.y * n}; }
    friend Int2 operator*(const Int2& a, float f) { return CreateFromFloat(a.x * f, a.y * f, true); }
    friend Int2 operator/(const Int2& a, float f) { return CreateFromFloat(a.x / f, a.y / f, true); }
};

// What tables with cells as keys ask.
inline bool SameKey(const Int2& a, const Int2& b) {
    return Int2::Equals(a, b);
}
inline size_t HashKey(const Int2& cell) {
    return static_cast<size_t>(static_cast<uint32_t>(cell.GetHashCode()));
}

} // namespace orvanta
