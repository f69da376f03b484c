/*
 * Declares the plain value types of the engine's mathematics and the free functions on them; Maths
 * itself groups the scalar helpers. The simple operators are constexpr and defined here, while
 * whatever needs a root, an angle or a tolerance is only declared. Rotations are unit quaternions
 * that combine from right to left, as matrices do, and angles go in and out in degrees. The types
 * hold floats without invariants of their own, so a caller may fill in values that a function then
 * has to handle.
 */
#pragma once

namespace orvanta {

// Vectors compare by tolerance, rotations as turns: see SameBits for the exact comparison.
struct Vector2 {
    float x = 0, y = 0;
};
struct Vector3 {
    float x = 0, y = 0, z = 0;
};
struct Vector4 {
    float x = 0, y = 0, z = 0, w = 0;
};
struct Quaternion {
    // The default is the identity, which functions return as {} when a rotation cannot be told.
    float x = 0, y = 0, z = 0, w = 1;
};
struct Color { // may pass 1
    float r = 0, g = 0, b = 0, a = 1;
};
// One byte for each channel, opaque by default, and compared exactly, unlike Color. ToColor32
// makes one from a Color.
struct Color32 {
    uint8_t r = 0, g = 0, b = 0, a = 255;
    bool operator==(const Color32&) const = default;
};
struct Rect {
    float x = 0, y = 0, width = 0, height = 0;
    // Exact, member by member, without the tolerance of the vectors.
    bool operator==(const Rect&) const = default;
};
struct Bounds {
    Vector3 center, extents;
};
struct Ray {
    // The direction need not have unit length, but Meet counts its distance in lengths of it.
    Vector3 origin, direction;
};
// Holds the points p with Dot(p, normal) + distance = 0. A floor at height 3 with the normal {0,
// 1, 0} therefore has a distance of -3.
struct Plane {
    Vector3 normal;
    float distance = 0;
};
struct Matrix4 { // columns
    // The cell of a row and column is m[column * 4 + row], so a position sits in m[12] to m[14].
    // The default is the identity, which Inverse relies on for its failure answer.
    float m[16] = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};
};

class Maths {
public:
    static constexpr float Pi = 3.14159265f;
    static constexpr float ToRadians = Pi / 180;
    static constexpr float ToDegrees = 180 / Pi;

    // The one way from float to int: infinite, NaN and out-of-range values give the smallest integer.
    static int32_t ToInt(double value); // truncates
    // Differs from ToInt below zero: -0.2 gives -1 here and 0 there.
    static int32_t FloorToInt(double value);
    static int32_t RoundToInt(double value); // halves to even
    // Truncates like ToInt, with the smallest 64-bit integer for what does not fit.
    static int64_t ToLong(double value);

    // NaN gives 0.
    static float Clamp01(float value);
    static float Lerp(float a, float b, float t);   // t clamped, as in every Lerp and Slerp here
    static float Repeat(float value, float length); // into [0, length)
    // Returns exactly to once it is within maxStep.
    static float MoveTowards(float from, float to, float maxStep);
    // The caller keeps velocity from one call to the next, starting at 0, and passes the same
    // variable again; a fresh one each frame would lose the momentum. A delta of 0 or less changes
    // nothing.
    static float SmoothDamp(float from, float to, float& velocity, float smoothTime, float delta);
    // The tolerance is about a millionth of the larger value, so next to 0 almost nothing but 0 is
    // near.
    static bool Nearly(float a, float b);
    static float Noise(float x, float y); // smooth, about 0 to 1, a pure function of its arguments
};

constexpr Vector2 operator+(const Vector2& a, const Vector2& b) {
    return {a.x + b.x, a.y + b.y};
}
constexpr Vector2 operator-(const Vector2& a, const Vector2& b) {
    return {a.x - b.x, a.y - b.y};
}
// Multiplies component by component; Dot is the scalar product. Vector3 has Scaled for this
// instead of an operator.
constexpr Vector2 operator*(const Vector2& a, const Vector2& b) {
    return {a.x * b.x, a.y * b.y};
}
// Nothing guards against a 0 in b, which gives an infinity or NaN in that component.
constexpr Vector2 operator/(const Vector2& a, const Vector2& b) {
    return {a.x / b.x, a.y / b.y};
}
constexpr Vector2 operator*(const Vector2& v, float factor) {
    return {v.x * factor, v.y * factor};
}
constexpr Vector2 operator*(float factor, const Vector2& v) {
    return v * factor;
}
constexpr Vector2 operator/(const Vector2& v, float divisor) {
    return {v.x / divisor, v.y / divisor};
}
constexpr Vector2 operator-(const Vector2& v) {
    return {-v.x, -v.y};
}
// The compound forms go through the plain ones, so a change to those reaches both.
constexpr Vector2& operator+=(Vector2& a, const Vector2& b) {
    return a = a + b;
}
constexpr Vector2& operator-=(Vector2& a, const Vector2& b) {
    return a = a - b;
}
constexpr Vector2& operator*=(Vector2& v, float factor) {
    return v = v * factor;
}
constexpr Vector2& operator/=(Vector2& v, float divisor) {
    return v = v / divisor;
}
bool operator==(const Vector2& a, const Vector2& b);

constexpr Vector3 operator+(const Vector3& a, const Vector3& b) {
    return {a.x + b.x, a.y + b.y, a.z + b.z};
}
constexpr Vector3 operator-(const Vector3& a, const Vector3& b) {
    return {a.x - b.x, a.y - b.y, a.z - b.z};
}
constexpr Vector3 operator*(const Vector3& v, float factor) {
    return {v.x * factor, v.y * factor, v.z * factor};
}
constexpr Vector3 operator*(float factor, const Vector3& v) {
    return v * factor;
}
constexpr Vector3 operator/(const Vector3& v, float divisor) {
    return {v.x / divisor, v.y / divisor, v.z / divisor};
}
constexpr Vector3 operator-(const Vector3& v) {
    return {-v.x, -v.y, -v.z};
}
constexpr Vector3& operator+=(Vector3& a, const Vector3& b) {
    return a = a + b;
}
constexpr Vector3& operator-=(Vector3& a, const Vector3& b) {
    return a = a - b;
}
constexpr Vector3& operator*=(Vector3& v, float factor) {
    return v = v * factor;
}
constexpr Vector3& operator/=(Vector3& v, float divisor) {
    return v = v / divisor;
}
bool operator==(const Vector3& a, const Vector3& b);
// A named function, so that a * b between two Vector3 does not compile and cannot be mistaken for
// Dot or Cross.
constexpr Vector3 Scaled(const Vector3& a, const Vector3& b) {
    return {a.x * b.x, a.y * b.y, a.z * b.z};
}

constexpr Vector4 operator+(const Vector4& a, const Vector4& b) {
    return {a.x + b.x, a.y + b.y, a.z + b.z, a.w + b.w};
}
constexpr Vector4 operator-(const Vector4& a, const Vector4& b) {
    return {a.x - b.x, a.y - b.y, a.z - b.z, a.w - b.w};
}
constexpr Vector4 operator*(const Vector4& v, float factor) {
    return {v.x * factor, v.y * factor, v.z * factor, v.w * factor};
}
constexpr Vector4 operator/(const Vector4& v, float divisor) {
    return {v.x / divisor, v.y / divisor, v.z / divisor, v.w / divisor};
}
bool operator==(const Vector4& a, const Vector4& b);

// Alpha takes part in all the colour arithmetic, and nothing is clamped before ToColor32.
constexpr Color operator+(const Color& a, const Color& b) {
    return {a.r + b.r, a.g + b.g, a.b + b.b, a.a + b.a};
}
constexpr Color operator-(const Color& a, const Color& b) {
    return {a.r - b.r, a.g - b.g, a.b - b.b, a.a - b.a};
}
constexpr Color operator*(const Color& a, const Color& b) {
    return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a};
}
// Fades alpha along with the rest: half of an opaque white is {0.5, 0.5, 0.5, 0.5}.
constexpr Color operator*(const Color& c, float factor) {
    return {c.r * factor, c.g * factor, c.b * factor, c.a * factor};
}
bool operator==(const Color& a, const Color& b);

float Dot(const Vector2& a, const Vector2& b);
float Length(const Vector2& v);
Vector2 Normalized(const Vector2& v);
Vector2 Lerp(const Vector2& a, const Vector2& b, float t);

float Dot(const Vector3& a, const Vector3& b);
// Cross(x, y) is z. Swapping the arguments flips the sign, which LookRotation depends on.
Vector3 Cross(const Vector3& a, const Vector3& b);
float Length(const Vector3& v);
Vector3 Normalized(const Vector3& v);            // the zero vector up to a length of 1e-5
// From 0 to 180, and 0 when either vector is zero.
float Angle(const Vector3& a, const Vector3& b); // degrees
Vector3 Lerp(const Vector3& a, const Vector3& b, float t);
Vector3 MoveTowards(const Vector3& from, const Vector3& to, float maxStep);
Vector3 SmoothDamp(const Vector3& from, const Vector3& to, Vector3& velocity, float smoothTime, float delta);
bool SameBits(const Vector3& a, const Vector3& b);
bool SameBits(const Quaternion& a, const Quaternion& b);

// x right, y up, z forward; a positive turn about y goes from z to x.
Quaternion operator*(const Quaternion& a, const Quaternion& b); // b first, then a
// Expects a unit quaternion; another length would distort the vector.
Vector3 operator*(const Quaternion& q, const Vector3& v);
bool operator==(const Quaternion& a, const Quaternion& b);
Quaternion FromEuler(const Vector3& degrees); // applied z, then x, then y
Vector3 ToEuler(const Quaternion& q);         // each axis in [0, 360)
// The axis may have any length; one too short to normalize gives the identity.
Quaternion AngleAxis(float degrees, const Vector3& axis);
void ToAngleAxis(const Quaternion& q, float& degrees, Vector3& axis);
// up only settles the roll. When it is parallel to forward, the shortest turn from z is taken; a
// zero forward gives the identity.
Quaternion LookRotation(const Vector3& forward, const Vector3& up = {0, 1, 0});
// The shortest turn that takes one direction to the other; lengths do not matter.
Quaternion FromTo(const Vector3& from, const Vector3& to);
Quaternion Inverse(const Quaternion& q);
// Degrees from 0 to 180, and 0 for turns too close to tell apart.
float Angle(const Quaternion& a, const Quaternion& b);
// Cheaper than Slerp but not at an even pace. Both take the short way round.
Quaternion Lerp(const Quaternion& a, const Quaternion& b, float t);
Quaternion Slerp(const Quaternion& a, const Quaternion& b, float t);
// A t outside 0 to 1 turns on past the ends: from 350 to 20 degrees, a t of 2 reaches 50.
Quaternion SlerpUnclamped(const Quaternion& a, const Quaternion& b, float t);
float Meet(const Ray& ray, const Plane& plane); // distance along the ray, may be negative; 0 when parallel

// Scales first, then turns, then moves.
Matrix4 Placement(const Vector3& position, const Quaternion& rotation, const Vector3& scale);
Matrix4 operator*(const Matrix4& a, const Matrix4& b);                       // b first, then a
Vector3 TransformPoint(const Matrix4& matrix, const Vector3& point);         // of a placement, no perspective
Vector3 TransformDirection(const Matrix4& matrix, const Vector3& direction); // turned and scaled, not moved
Matrix4 Inverse(const Matrix4& matrix);                                      // identity when there is none

Color Lerp(const Color& a, const Color& b, float t);
Color32 ToColor32(const Color& color);                                       // x 255, halves to even, clamped
void ToHsv(const Color& color, float& hue, float& saturation, float& value); // hue in [0, 1)
// Inverts ToHsv for colours with an alpha of 1, which is what it always returns. Hue wraps, so
// 1.25 is 0.25.
Color FromHsv(float hue, float saturation, float value);                     // no clamping

} // namespace orvanta
