/*
 * Checks the mathematics by worked values, by round trips such as angles to a rotation and back,
 * and by properties such as never passing a target. Vectors, rotations and colours under EXPECT_EQ
 * go through their tolerant operators; where exact bits matter, SameBits is used. The last test
 * covers the random numbers, whose shared generator it seeds itself so that it can replay a
 * sequence.
 */
#include "engine/base/Maths.h"
#include "engine/base/Random.h"

namespace orvanta {

// The answer for every double that does not fit an int32_t.
constexpr int32_t smallest = std::numeric_limits<int32_t>::min();

TEST(Maths, FloatsBecomeIntsOneWay) {
    // The halves show the rounding to even: 2.5 goes to 2 but 3.5 to 4. 2147483647.9 still fits
    // when cut off, yet rounds up to 2147483648 and no longer does.
    struct {
        double value;
        int32_t truncated, floored, rounded;
    } cases[] = {{2.5, 2, 2, 2},
                 {3.5, 3, 3, 4},
                 {-2.5, -2, -3, -2},
                 {-0.2, 0, -1, 0},
                 {2147483647.9, 2147483647, 2147483647, smallest},
                 {3e9, smallest, smallest, smallest},
                 {INFINITY, smallest, smallest, smallest},
                 {NAN, smallest, smallest, smallest}};
    for (const auto& [value, truncated, floored, rounded] : cases) {
        EXPECT_EQ(Maths::ToInt(value), truncated) << value;
        EXPECT_EQ(Maths::FloorToInt(value), floored) << value;
        EXPECT_EQ(Maths::RoundToInt(value), rounded) << value;
    }
    // 1e19 is beyond the 64-bit range of about 9.2e18, while -3e9 would be too much only for 32
    // bits.
    EXPECT_EQ(Maths::ToLong(1e19), std::numeric_limits<int64_t>::min());
    EXPECT_EQ(Maths::ToLong(-3e9), -3'000'000'000);
}

TEST(Maths, SmoothDampArrivesWithoutPassing) {
    float velocity = 0, place = 0;
    // No time has passed, so the start comes back and velocity is still 0 for the loop below.
    EXPECT_EQ(Maths::SmoothDamp(3, 9, velocity, 0.3f, 0), 3);
    float farthest = 0;
    // 120 frames are two seconds, more than six times the smoothTime, enough to come within 0.01.
    for (int frame = 0; frame < 120; ++frame) {
        place = Maths::SmoothDamp(place, 10, velocity, 0.3f, 1 / 60.0f);
        farthest = std::max(farthest, place);
    }
    EXPECT_NEAR(place, 10, 0.01f);
    EXPECT_LE(farthest, 10);
}

TEST(Maths, SmallHelpers) {
    EXPECT_EQ(Maths::Repeat(-30, 360), 330);
    EXPECT_EQ(Maths::Repeat(360, 360), 0);
    // A t of 7 is clamped to 1.
    EXPECT_EQ(Maths::Lerp(2, 4, 7), 4);
    EXPECT_EQ(Maths::MoveTowards(1, -5, 2), -1);
    EXPECT_EQ(Maths::MoveTowards(1, 2, 5), 2);
    // The two differ by about 1.2e-7, under the tolerance of 1e-6; the next pair differs by 1e-5,
    // above it.
    EXPECT_TRUE(Maths::Nearly(1, 1.0000001f));
    EXPECT_FALSE(Maths::Nearly(1, 1.00001f));
}

TEST(Maths, NoiseIsSmoothAndPure) {
    // The extremes start swapped so that the samples replace them.
    float low = 1, high = 0, step = 0;
    // The slanted path crosses cell borders in both axes and on both sides of 0, where a wrong
    // floor would show as a jump.
    for (float x = -20; x < 20; x += 0.01f) {
        float here = Maths::Noise(x, x * 0.7f + 3);
        EXPECT_EQ(here, Maths::Noise(x, x * 0.7f + 3));
        step = std::max(step, std::abs(here - Maths::Noise(x + 0.001f, x * 0.7f + 3)));
        low = std::min(low, here), high = std::max(high, here);
    }
    EXPECT_LT(step, 0.005f);
    EXPECT_GT(low, -0.05f);
    EXPECT_LT(high, 1.05f);
    // A constant would pass every check above, so the range must also be wide.
    EXPECT_GT(high - low, 0.5f);
}

TEST(Geometry, TurnsFollowTheHouseAxes) {
    Vector3 forward{0, 0, 1};
    // The turn leads from z to x.
    EXPECT_EQ(AngleAxis(90, {0, 1, 0}) * forward, (Vector3{1, 0, 0}));
    // z first, then x, then y.
    EXPECT_EQ(FromEuler({30, 40, 50}), AngleAxis(40, {0, 1, 0}) * AngleAxis(30, {1, 0, 0}) * AngleAxis(50, {0, 0, 1}));
    // Covers angles above 180, and with {90, 45, 0} the pole, where ToEuler takes its other
    // branch.
    for (Vector3 degrees : {Vector3{10, 350, 20}, Vector3{300, 100, 180}, Vector3{90, 45, 0}, Vector3{0, 0, 0}}) {
        Vector3 back = ToEuler(FromEuler(degrees));
        // Compared as rotations, since different angles can describe the same one.
        EXPECT_EQ(FromEuler(back), FromEuler(degrees)) << degrees.x;
        EXPECT_TRUE(back.x >= 0 && back.x < 360 && back.y >= 0 && back.y < 360 && back.z >= 0 && back.z < 360);
    }
    float degrees = 0;
    Vector3 axis;
    // The axis has length 2 on purpose: it must come back with length 1 and leave the angle alone.
    ToAngleAxis(AngleAxis(70, {0, 2, 0}), degrees, axis);
    EXPECT_NEAR(degrees, 70, 0.001f);
    EXPECT_EQ(axis, (Vector3{0, 1, 0}));
}

TEST(Geometry, LooksAreNeverBroken) {
    // SameBits, because == would also accept something merely close to the identity.
    EXPECT_TRUE(SameBits(LookRotation({0, 0, 0}), Quaternion()));
    EXPECT_TRUE(SameBits(FromTo({0, 0, 0}, {1, 0, 0}), Quaternion()));
    // Opposite directions leave the cross product at 0 and need the half turn.
    EXPECT_EQ(FromTo({1, 0, 0}, {-1, 0, 0}) * Vector3({1, 0, 0}), (Vector3{-1, 0, 0}));
    // {0, 5, 0} is parallel to the default up and takes the way through FromTo.
    for (Vector3 way : {Vector3{1, 2, 3}, Vector3{-3, 0.5f, -1}, Vector3{0, 5, 0}, Vector3{0, 0, -1}}) {
        Vector3 seen = LookRotation(way) * Vector3{0, 0, 1};
        EXPECT_LT(Length(seen - Normalized(way)), 1e-5f) << way.x;
    }
    EXPECT_EQ(LookRotation({1, 0, 1}) * Vector3({0, 1, 0}), (Vector3{0, 1, 0}));
}

TEST(Geometry, BetweenTurnsTheShortWay) {
    // They are 30 degrees apart across 0, so halfway is 5. The long way would give 185.
    Quaternion a = AngleAxis(350, {0, 1, 0}), b = AngleAxis(20, {0, 1, 0});
    for (auto between : {Slerp(a, b, 0.5f), Lerp(a, b, 0.5f)}) EXPECT_NEAR(ToEuler(between).y, 5, 0.01f);
    EXPECT_NEAR(ToEuler(SlerpUnclamped(a, b, 2)).y, 50, 0.01f);
    EXPECT_NEAR(Angle(a, b), 30, 0.01f);
    // 0.05 degrees is below what Angle tells apart, so the result is exactly 0.
    EXPECT_EQ(Angle(a, AngleAxis(350.05f, {0, 1, 0})), 0);
    EXPECT_EQ(Inverse(a) * a, Quaternion());
}

TEST(Geometry, VectorsCompareByTolerance) {
    // The tolerance is a distance of about 1e-5: 5e-6 is within it, 2e-5 is not.
    EXPECT_EQ((Vector3{1, 2, 3}), (Vector3{1, 2, 3.000005f}));
    EXPECT_FALSE((Vector3{1, 2, 3}) == (Vector3{1, 2, 3.00002f}));
    EXPECT_FALSE(SameBits(Vector3{1, 2, 3}, Vector3{1, 2, 3.000005f}));
    // A length of 9e-6 is under the limit of 1e-5 and gives the zero vector.
    EXPECT_TRUE(SameBits(Normalized(Vector3{9e-6f, 0, 0}), Vector3{}));
    EXPECT_NEAR(Angle(Vector3{0, 0, 2}, Vector3{3, 0, 0}), 90, 1e-4f);
}

TEST(Geometry, RaysMeetPlanes) {
    Plane ground{{0, 1, 0}, 0};
    EXPECT_FLOAT_EQ(Meet({{0, 5, 0}, {0, -1, 0}}, ground), 5);
    // The plane lies behind the ray, hence the negative distance.
    EXPECT_FLOAT_EQ(Meet({{0, 5, 0}, {0, 1, 0}}, ground), -5);
    EXPECT_EQ(Meet({{0, 5, 0}, {1, 0, 0}}, ground), 0);
}

TEST(Geometry, MatricesPlaceAndReturn) {
    Matrix4 placed = Placement({1, 2, 3}, AngleAxis(90, {0, 1, 0}), {2, 2, 2});
    // {0, 0, 1} is scaled to {0, 0, 2}, turned to {2, 0, 0} and moved by {1, 2, 3}. The direction
    // below skips the move.
    EXPECT_EQ(TransformPoint(placed, {0, 0, 1}), (Vector3{3, 2, 3}));
    EXPECT_EQ(TransformDirection(placed, {0, 0, 1}), (Vector3{2, 0, 0}));
    Vector3 back = TransformPoint(Inverse(placed) * placed, {7, 8, 9});
    EXPECT_LT(Length(back - Vector3{7, 8, 9}), 1e-5f);
}

TEST(Colour, GoesToBytesAndHues) {
    // 2 and -1 are clamped; 0.5 * 255 is 127.5, which goes to the even 128.
    EXPECT_EQ(ToColor32({2, -1, 0.5f, 1}), (Color32{255, 0, 128, 255}));
    for (Color color :
         {Color{1, 0.5f, 0.25f}, Color{0.1f, 0.2f, 0.9f}, Color{0.3f, 0.3f, 0.3f}, Color{0.9f, 0, 0.4f}}) {
        float hue, saturation, value;
        ToHsv(color, hue, saturation, value);
        EXPECT_TRUE(hue >= 0 && hue < 1);
        EXPECT_EQ(FromHsv(hue, saturation, value), color);
    }
}

TEST(Random, KeepsItsRangesAndSeeds) {
    Random::Seed(7);
    std::array<int32_t, 3> first{Random::Range(0, 1000), Random::Range(0, 1000), Random::Range(0, 1000)};
    Random::Seed(7);
    for (int32_t number : first) EXPECT_EQ(Random::Range(0, 1000), number);
    EXPECT_EQ(Random::Range(5, 5), 5);
    // An empty or reversed range gives its first argument.
    EXPECT_EQ(Random::Range(5, 2), 5);
    std::set<int32_t> seen;
    for (int i = 0; i < 1000; ++i) {
        // The upper end is excluded, so the set must end up with just -1, 0 and 1. A thousand
        // draws make a missing one practically impossible.
        seen.insert(Random::Range(-1, 2));
        EXPECT_LE(Length(Random::InsideUnitSphere()), 1.0001f);
        EXPECT_LE(Length(Random::InsideUnitCircle()), 1.0001f);
        EXPECT_NEAR(Length(Random::OnUnitSphere()), 1, 1e-4f);
    }
    EXPECT_EQ(seen, (std::set<int32_t>{-1, 0, 1}));
    SeededRandom wide(1);
    // The width of this range does not fit an int32_t, so a signed difference would overflow. Two
    // draws that differ show that the range has not collapsed.
    EXPECT_NE(wide.Next(std::numeric_limits<int32_t>::min(), std::numeric_limits<int32_t>::max()),
              wide.Next(std::numeric_limits<int32_t>::min(), std::numeric_limits<int32_t>::max()));
}

} // namespace orvanta
