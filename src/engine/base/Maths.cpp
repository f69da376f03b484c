/*
 * Does the arithmetic behind the engine's numbers, vectors, rotations, matrices and colours.
 * Helpers in the unnamed namespace carry steps such as the range check for integers, the spring
 * step and the noise gradient, and the public functions build on them and on each other. Nothing
 * here keeps state: a spring's velocity lives with the caller and goes in and out by reference.
 * Degenerate input such as a zero vector or a singular matrix gets a fixed answer, such as zero or
 * the identity.
 */
#include "engine/base/Maths.h"

namespace orvanta {

namespace {

// About 1e-5 squared, so the comparisons need no square root.
constexpr float equalSquaredDistance = 9.9999994e-11f;
constexpr float sameTurn = 0.999999f; // a dot product above it: no difference that anybody could see

// Casting a double that does not fit is undefined behaviour, so the range is checked first. Both
// limits are powers of two and exact as doubles; the upper one is already too large. NaN fails
// both comparisons and lands on the smallest integer too.
template <class Int> Int Whole(double value) {
    constexpr double limit = std::is_same_v<Int, int32_t> ? 2147483648.0 : 9223372036854775808.0;
    return value >= -limit && value < limit ? static_cast<Int>(value) : std::numeric_limits<Int>::min();
}

float Dot(const Quaternion& a, const Quaternion& b) {
    return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;
}

Quaternion Normalized(const Quaternion& q) {
    float length = std::sqrt(Dot(q, q));
    // Written as a negation so that a NaN length also gives the identity.
    if (!(length > 0)) return {};
    return {q.x / length, q.y / length, q.z / length, q.w / length};
}

// Rows of a rotation matrix to a quaternion, from the largest of its four parts: the others may be near 0.
Quaternion FromAxes(const Vector3& right, const Vector3& up, const Vector3& forward) {
    // The trace is 4w² - 1, so a positive one means that w is above a half, and s becomes 4w. For
    // the identity the trace is 3, s is 4 and w is 1.
    float trace = right.x + up.y + forward.z;
    if (trace > 0) {
        float s = std::sqrt(trace + 1) * 2;
        return {(up.z - forward.y) / s, (forward.x - right.z) / s, (right.y - up.x) / s, s / 4};
    }
    // Here s is four times x; the two cases below do the same for y and z. A half turn about x has
    // a trace of -1 and comes here with s = 4.
    if (right.x >= up.y && right.x >= forward.z) {
        float s = std::sqrt(1 + right.x - up.y - forward.z) * 2;
        return {s / 4, (right.y + up.x) / s, (forward.x + right.z) / s, (up.z - forward.y) / s};
    }
    if (up.y >= forward.z) {
        float s = std::sqrt(1 + up.y - right.x - forward.z) * 2;
        return {(right.y + up.x) / s, s / 4, (up.z + forward.y) / s, (forward.x - right.z) / s};
    }
    float s = std::sqrt(1 + forward.z - right.x - up.y) * 2;
    return {(forward.x + right.z) / s, (up.z + forward.y) / s, s / 4, (right.y - up.x) / s};
}

// Expects a unit vector. The x axis serves unless v leans towards it, then the y axis does, so the
// cross product keeps a length of about 0.7 or more.
Vector3 AnyNormalTo(const Vector3& v) {
    return Normalized(std::abs(v.x) < 0.7f ? Cross(v, {1, 0, 0}) : Cross(v, {0, 1, 0}));
}

float InTurn(float degrees) {
    float turned = Maths::Repeat(degrees, 360);
    // Rounding must not show as a whole turn.
    return turned > 359.9999f ? 0 : turned;
}

// One corner's slope times the way to it, from a hash of the corner: no table, no state.
float Slope(int32_t cornerX, int32_t cornerY, float x, float y) {
    // Unsigned on purpose: the products wrap, where signed ones would overflow.
    uint32_t hash = static_cast<uint32_t>(cornerX) * 0x9E3779B1u ^ static_cast<uint32_t>(cornerY) * 0x85EBCA77u;
    hash = (hash ^ hash >> 15) * 0x2C1B3C6Du;
    hash = (hash ^ hash >> 12) * 0x297A2D39u;
    // The low 16 bits choose one of 65536 directions around the circle.
    float angle = static_cast<float>((hash ^ hash >> 15) & 0xFFFF) * (2 * Maths::Pi / 65536);
    return std::cos(angle) * x + std::sin(angle) * y;
}

// Runs from 0 to 1 with its first and second derivatives 0 at both ends, so that neighbouring
// noise cells join without a crease.
float Ease(float t) {
    return t * t * t * (t * (t * 6 - 15) + 10);
}

// The step of a critically damped spring. Vectors use it for each axis.
float Damped(float from, float to, float& velocity, float smoothTime, float delta) {
    if (delta <= 0) return from;
    // The lower bound keeps a smoothTime of 0 from dividing by zero.
    float omega = 2 / std::max(0.0001f, smoothTime);
    float x = omega * delta;
    float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
    float way = from - to;
    float push = (velocity + omega * way) * delta;
    // The push above needs the old velocity, so the update comes after it. From 0 to 10 at rest,
    // with a smoothTime of 0.3 and a delta of 1/60, the push is -1.11, the new velocity about 6.63
    // and the new place about 0.06.
    velocity = (velocity - omega * push) * decay;
    return to + (way + push) * decay;
}

} // namespace

int32_t Maths::ToInt(double value) {
    // Rounding comes before the range check here and in the functions below: 2147483647.9
    // truncates to a value that fits, but rounds to one that does not.
    return Whole<int32_t>(std::trunc(value));
}
int32_t Maths::FloorToInt(double value) {
    return Whole<int32_t>(std::floor(value));
}
int32_t Maths::RoundToInt(double value) {
    return Whole<int32_t>(std::nearbyint(value));
}
int64_t Maths::ToLong(double value) {
    return Whole<int64_t>(std::trunc(value));
}

float Maths::Clamp01(float value) {
    // NaN is not above 0 and becomes 0, so a Lerp with a NaN t stays at its start.
    return value > 0 ? std::min(value, 1.0f) : 0;
}
float Maths::Lerp(float a, float b, float t) {
    return a + (b - a) * Clamp01(t);
}

float Maths::Repeat(float value, float length) {
    // The floor makes negative values wrap upwards: -30 in 360 is -30 + 1 * 360 = 330.
    float rest = value - std::floor(value / length) * length;
    // Rounding can lift a tiny negative value to length itself, which would break the half-open
    // range. The test also turns NaN, and a length of 0, into 0.
    return rest >= 0 && rest < length ? rest : 0;
}

float Maths::MoveTowards(float from, float to, float maxStep) {
    // Within reach the target itself is returned, so callers can wait for exact arrival.
    return std::abs(to - from) <= maxStep ? to : from + std::copysign(maxStep, to - from);
}

float Maths::SmoothDamp(float from, float to, float& velocity, float smoothTime, float delta) {
    float next = Damped(from, to, velocity, smoothTime, delta);
    // On the way up the step has passed when next is above to, on the way down when it is not.
    // Without passed time the start comes back and velocity stays untouched.
    if (delta <= 0 || (to > from) != (next > to)) return next;
    // A spring may swing past its end, but this one stops there.
    velocity = 0;
    return to;
}

bool Maths::Nearly(float a, float b) {
    constexpr float smallest = std::numeric_limits<float>::denorm_min();
    // The tolerance is relative to the larger value, so 0 and 1e-7 are not near. The tiny second
    // bound is there for 0 and 0, where a relative one would be 0 and the strict comparison would
    // fail.
    return std::abs(a - b) < std::max(1e-6f * std::max(std::abs(a), std::abs(b)), 8 * smallest);
}

float Maths::Noise(float x, float y) {
    float floorX = std::floor(x), floorY = std::floor(y);
    int32_t left = ToInt(floorX), bottom = ToInt(floorY);
    // From here x and y are the place within the cell, from 0 up to 1. Each corner's slope is then
    // measured from that corner, hence the x - 1 and y - 1.
    x -= floorX, y -= floorY;
    float low = std::lerp(Slope(left, bottom, x, y), Slope(left + 1, bottom, x - 1, y), Ease(x));
    float high = std::lerp(Slope(left, bottom + 1, x, y - 1), Slope(left + 1, bottom + 1, x - 1, y - 1), Ease(x));
    // Four unit slopes blend to at most about 0.707 either way, so this factor makes it 0.5 and
    // the sum runs from about 0 to 1. On a corner the result is exactly 0.5.
    return 0.5f + std::lerp(low, high, Ease(y)) * 0.70710678f;
}

float Dot(const Vector2& a, const Vector2& b) {
    return a.x * b.x + a.y * b.y;
}
float Length(const Vector2& v) {
    return std::sqrt(Dot(v, v));
}
Vector2 Normalized(const Vector2& v) {
    float length = Length(v);
    return length > 1e-5f ? v / length : Vector2{};
}
Vector2 Lerp(const Vector2& a, const Vector2& b, float t) {
    return a + (b - a) * Maths::Clamp01(t);
}
bool operator==(const Vector2& a, const Vector2& b) {
    // Being near does not carry over: a may equal b and b equal c while a and c differ.
    return Dot(a - b, a - b) < equalSquaredDistance;
}

float Dot(const Vector3& a, const Vector3& b) {
    return a.x * b.x + a.y * b.y + a.z * b.z;
}
float Length(const Vector3& v) {
    return std::sqrt(Dot(v, v));
}
Vector3 Cross(const Vector3& a, const Vector3& b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
Vector3 Normalized(const Vector3& v) {
    float length = Length(v);
    return length > 1e-5f ? v / length : Vector3{};
}
float Angle(const Vector3& a, const Vector3& b) {
    float lengths = std::sqrt(Dot(a, a) * Dot(b, b));
    if (lengths < 1e-15f) return 0;
    // Rounding can push the cosine just past 1, where acos would give NaN.
    return std::acos(std::clamp(Dot(a, b) / lengths, -1.0f, 1.0f)) * Maths::ToDegrees;
}
Vector3 Lerp(const Vector3& a, const Vector3& b, float t) {
    return a + (b - a) * Maths::Clamp01(t);
}
Vector3 MoveTowards(const Vector3& from, const Vector3& to, float maxStep) {
    float way = Length(to - from);
    // The test for 0 keeps a negative maxStep from dividing nothing by nothing.
    return way <= maxStep || way == 0 ? to : from + (to - from) / way * maxStep;
}

Vector3 SmoothDamp(const Vector3& from, const Vector3& to, Vector3& velocity, float smoothTime, float delta) {
    if (delta <= 0) return from;
    Vector3 next{Damped(from.x, to.x, velocity.x, smoothTime, delta),
                 Damped(from.y, to.y, velocity.y, smoothTime, delta),
                 Damped(from.z, to.z, velocity.z, smoothTime, delta)};
    // A positive product means that the step went past the plane through the target, across the
    // way there. The axes are damped one by one, so the check has to look at the whole vector.
    if (Dot(to - from, next - to) <= 0) return next;
    velocity = {};
    return to;
}

bool operator==(const Vector3& a, const Vector3& b) {
    return Dot(a - b, a - b) < equalSquaredDistance;
}
bool operator==(const Vector4& a, const Vector4& b) {
    Vector4 way = a - b;
    return way.x * way.x + way.y * way.y + way.z * way.z + way.w * way.w < equalSquaredDistance;
}
bool operator==(const Color& a, const Color& b) {
    return Vector4{a.r, a.g, a.b, a.a} == Vector4{b.r, b.g, b.b, b.a};
}
bool SameBits(const Vector3& a, const Vector3& b) {
    // Compares bytes: 0 and -0 differ, while a NaN equals one with the same bits.
    return std::memcmp(&a, &b, sizeof a) == 0;
}
bool SameBits(const Quaternion& a, const Quaternion& b) {
    return std::memcmp(&a, &b, sizeof a) == 0;
}

Quaternion operator*(const Quaternion& a, const Quaternion& b) {
    return {a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y, a.w * b.y + a.y * b.w + a.z * b.x - a.x * b.z,
            a.w * b.z + a.z * b.w + a.x * b.y - a.y * b.x, a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z};
}

Vector3 operator*(const Quaternion& q, const Vector3& v) {
    // Turns v without building a matrix, by v + 2w(axis x v) + 2 axis x (axis x v). This holds
    // only for a unit quaternion.
    Vector3 axis{q.x, q.y, q.z};
    Vector3 twice = Cross(axis, v) * 2;
    return v + twice * q.w + Cross(axis, twice);
}

bool operator==(const Quaternion& a, const Quaternion& b) {
    // For unit quaternions this is the cosine of half the turn between them, so the limit lies
    // near 0.16 degrees. The sign counts, unlike in Angle.
    return Dot(a, b) > sameTurn;
}

Quaternion FromEuler(const Vector3& degrees) {
    // A quaternion holds the sine and cosine of half its angle.
    Vector3 half = degrees * (Maths::ToRadians / 2);
    Quaternion x{std::sin(half.x), 0, 0, std::cos(half.x)};
    Quaternion y{0, std::sin(half.y), 0, std::cos(half.y)};
    Quaternion z{0, 0, std::sin(half.z), std::cos(half.z)};
    return y * x * z;
}

Vector3 ToEuler(const Quaternion& turn) {
    Quaternion q = Normalized(turn);
    // The sine of the turn about x, which the order y * x * z leaves alone in this term.
    float sine = 2 * (q.w * q.x - q.y * q.z);
    Vector3 radians;
    // Straight up or down, only one of the two other turns can be told.
    if (std::abs(sine) > 0.99999f) {
        // The whole remaining turn goes to y and z becomes 0: {90, 45, 20} comes back as {90, 25,
        // 0}, the same rotation.
        radians = {std::copysign(Maths::Pi / 2, sine), 2 * std::atan2(q.y, q.w), 0};
    } else {
        radians = {std::asin(sine), std::atan2(2 * (q.w * q.y + q.x * q.z), 1 - 2 * (q.x * q.x + q.y * q.y)),
                   std::atan2(2 * (q.w * q.z + q.x * q.y), 1 - 2 * (q.x * q.x + q.z * q.z))};
    }
    Vector3 degrees = radians * Maths::ToDegrees;
    return {InTurn(degrees.x), InTurn(degrees.y), InTurn(degrees.z)};
}

Quaternion AngleAxis(float degrees, const Vector3& axis) {
    Vector3 unit = Normalized(axis);
    if (Dot(unit, unit) == 0) return {};
    float half = degrees * (Maths::ToRadians / 2);
    Vector3 part = unit * std::sin(half);
    return {part.x, part.y, part.z, std::cos(half)};
}

void ToAngleAxis(const Quaternion& turn, float& degrees, Vector3& axis) {
    Quaternion q = Normalized(turn);
    // Goes up to 360 degrees, since a negative w gives more than 180.
    degrees = 2 * std::acos(std::clamp(q.w, -1.0f, 1.0f)) * Maths::ToDegrees;
    axis = Normalized(Vector3{q.x, q.y, q.z});
    // Without a turn there is no axis, but callers still get one of length 1.
    if (Dot(axis, axis) == 0) axis = {1, 0, 0};
}

Quaternion LookRotation(const Vector3& forward, const Vector3& up) {
    Vector3 z = Normalized(forward);
    if (Dot(z, z) == 0) return {};
    // Only the part of up across the view matters. The true up is rebuilt below from z and x, so
    // forward is met exactly and up as nearly as possible.
    Vector3 x = Normalized(Cross(up, z));
    // The direction may be that of `up`.
    if (Dot(x, x) == 0) return FromTo({0, 0, 1}, z);
    return FromAxes(x, Cross(z, x), z);
}

Quaternion FromTo(const Vector3& from, const Vector3& to) {
    Vector3 a = Normalized(from), b = Normalized(to);
    if (Dot(a, a) == 0 || Dot(b, b) == 0) return {};
    float cosine = Dot(a, b);
    // For opposite directions both the cross product and 1 + cosine vanish. A half turn, with w =
    // 0, about any normal does the job.
    if (cosine < -0.999999f) {
        Vector3 axis = AnyNormalTo(a);
        return {axis.x, axis.y, axis.z, 0};
    }
    Vector3 axis = Cross(a, b);
    // The cross product and 1 + cosine are in the ratio of the sine and cosine of half the angle,
    // so no trigonometry is needed. From x to y this is {0, 0, 1, 1}, normalized to a quarter turn
    // about z.
    return Normalized(Quaternion{axis.x, axis.y, axis.z, 1 + cosine});
}

Quaternion Inverse(const Quaternion& q) {
    float squared = Dot(q, q);
    if (!(squared > 0)) return {};
    // Dividing by the squared length makes this right for quaternions that are not of unit length.
    return {-q.x / squared, -q.y / squared, -q.z / squared, q.w / squared};
}

float Angle(const Quaternion& a, const Quaternion& b) {
    // q and -q are the same rotation, so the sign is dropped and the result stays within 180
    // degrees.
    float cosine = std::min(std::abs(Dot(a, b)), 1.0f);
    return cosine > sameTurn ? 0 : 2 * std::acos(cosine) * Maths::ToDegrees;
}

Quaternion Lerp(const Quaternion& a, const Quaternion& b, float t) {
    t = Maths::Clamp01(t);
    // Flipping b when the product is negative makes the blend take the short way.
    float side = Dot(a, b) < 0 ? -t : t;
    return Normalized(Quaternion{a.x * (1 - t) + b.x * side, a.y * (1 - t) + b.y * side, a.z * (1 - t) + b.z * side,
                                 a.w * (1 - t) + b.w * side});
}

Quaternion Slerp(const Quaternion& a, const Quaternion& b, float t) {
    return SlerpUnclamped(a, b, Maths::Clamp01(t));
}

Quaternion SlerpUnclamped(const Quaternion& a, const Quaternion& b, float t) {
    float cosine = Dot(a, b);
    // The turn takes the short way.
    float side = cosine < 0 ? -1 : 1;
    float angle = std::acos(std::min(std::abs(cosine), 1.0f));
    float first = 1 - t, second = t;
    // For smaller angles both sines near 0 and their ratio loses its digits; the plain weights 1 -
    // t and t are close enough there.
    if (angle > 0.001f) {
        first = std::sin(first * angle) / std::sin(angle);
        second = std::sin(second * angle) / std::sin(angle);
    }
    second *= side;
    return Normalized(Quaternion{a.x * first + b.x * second, a.y * first + b.y * second, a.z * first + b.z * second,
                                 a.w * first + b.w * second});
}

float Meet(const Ray& ray, const Plane& plane) {
    float approach = Dot(ray.direction, plane.normal);
    if (std::abs(approach) < 1e-6f) return 0;
    // Solves Dot(origin + s * direction, normal) + distance = 0 for s, which counts in lengths of
    // direction. An origin on the plane also gives 0, the answer for a parallel ray.
    return -(Dot(ray.origin, plane.normal) + plane.distance) / approach;
}

Matrix4 Placement(const Vector3& position, const Quaternion& rotation, const Vector3& scale) {
    Vector3 x = rotation * Vector3{scale.x, 0, 0};
    Vector3 y = rotation * Vector3{0, scale.y, 0};
    Vector3 z = rotation * Vector3{0, 0, scale.z};
    // Each group of four is a column: the three turned and scaled axes, then the position in m[12]
    // to m[14].
    return {{x.x, x.y, x.z, 0, y.x, y.y, y.z, 0, z.x, z.y, z.z, 0, position.x, position.y, position.z, 1}};
}

Matrix4 operator*(const Matrix4& a, const Matrix4& b) {
    Matrix4 product;
    for (int column = 0; column < 16; column += 4) {
        for (int row = 0; row < 4; ++row) {
            float sum = 0;
            for (int i = 0; i < 4; ++i) sum += a.m[i * 4 + row] * b.m[column + i];
            product.m[column + row] = sum;
        }
    }
    return product;
}

Vector3 TransformPoint(const Matrix4& matrix, const Vector3& point) {
    return TransformDirection(matrix, point) + Vector3{matrix.m[12], matrix.m[13], matrix.m[14]};
}

Vector3 TransformDirection(const Matrix4& matrix, const Vector3& v) {
    const float* m = matrix.m;
    return {m[0] * v.x + m[4] * v.y + m[8] * v.z, m[1] * v.x + m[5] * v.y + m[9] * v.z,
            m[2] * v.x + m[6] * v.y + m[10] * v.z};
}

Matrix4 Inverse(const Matrix4& matrix) {
    // Gauss and Jordan with the largest pivot, in double: a view matrix mixes lengths of 0.01 and 1000.
    double rows[4][8] = {};
    for (int row = 0; row < 4; ++row) {
        for (int column = 0; column < 4; ++column) rows[row][column] = matrix.m[column * 4 + row];
        // The right half starts as the identity and holds the inverse once the left half has
        // become the identity.
        rows[row][4 + row] = 1;
    }
    for (int step = 0; step < 4; ++step) {
        int best = step;
        for (int row = step; row < 4; ++row) {
            if (std::abs(rows[row][step]) > std::abs(rows[best][step])) best = row;
        }
        // No usable pivot means no inverse; the negation catches NaN as well.
        if (!(std::abs(rows[best][step]) > 1e-30)) return {};
        std::swap(rows[step], rows[best]);
        // Copied first, because the loop below overwrites the pivot cell.
        double pivot = rows[step][step];
        for (double& cell : rows[step]) cell /= pivot;
        for (int row = 0; row < 4; ++row) {
            double factor = rows[row][step];
            if (row == step || factor == 0) continue;
            for (int column = 0; column < 8; ++column) rows[row][column] -= factor * rows[step][column];
        }
    }
    Matrix4 inverse;
    // Back to column order: i % 4 is the row and i / 4 the column of the right half.
    for (int i = 0; i < 16; ++i) inverse.m[i] = static_cast<float>(rows[i % 4][4 + i / 4]);
    return inverse;
}

Color Lerp(const Color& a, const Color& b, float t) {
    return a + (b - a) * Maths::Clamp01(t);
}

Color32 ToColor32(const Color& color) {
    auto part = [](float value) { return static_cast<uint8_t>(std::nearbyint(Maths::Clamp01(value) * 255)); };
    return {part(color.r), part(color.g), part(color.b), part(color.a)};
}

void ToHsv(const Color& color, float& hue, float& saturation, float& value) {
    value = std::max({color.r, color.g, color.b});
    float span = value - std::min({color.r, color.g, color.b});
    saturation = value > 0 ? span / value : 0;
    hue = 0;
    if (span <= 0) return;
    // Hue counts in sixths of the circle, with red at 0, green at 2 and blue at 4. A red that
    // leans to blue is negative: {0.9, 0, 0.4} gives -0.44, and Repeat takes it to about 0.93.
    if (value == color.r)
        hue = (color.g - color.b) / span;
    else if (value == color.g)
        hue = 2 + (color.b - color.r) / span;
    else
        hue = 4 + (color.r - color.g) / span;
    hue = Maths::Repeat(hue / 6, 1);
}

Color FromHsv(float hue, float saturation, float value) {
    float sector = Maths::Repeat(hue, 1) * 6;
    auto part = [&](float centre) {
        // The distance is 0 on its own colour, and 3 opposite.
        float away = std::abs(Maths::Repeat(sector - centre + 3, 6) - 3);
        // A channel is full up to 1 away from its centre and lowest from 2 on. At hue 0.5 the
        // sector is 3: red is 3 away and falls to value * (1 - saturation), green and blue are 1
        // away and stay at value.
        return value * (1 - saturation * Maths::Clamp01(away - 1));
    };
    return {part(0), part(2), part(4), 1};
}

} // namespace orvanta
