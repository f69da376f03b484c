/*
 * Pins down cell arithmetic, angle and intersection geometry, time-text parsing and calendar
 * splitting with small worked cases. The cell tests separate equality, which needs both cells to
 * be real, from the key comparison that tables use. Random placement is checked by its bounds over
 * many draws, while the other tests feed in fixed inputs. The tests share no state, so they may
 * run in any order.
 */
#include "core/values/Int2.h"
#include "core/values/DateTimeUtils.h"
#include "core/values/MathUtil.h"
#include "engine/base/OrderedMap.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

TEST(Int2, RoundsAndMeasuresAsBattlesDo) {
    EXPECT_EQ(Int2::CreateFromFloat(2.5f, -2.5f, false), Int2(2, -2));
    EXPECT_EQ(Int2::CreateFromFloat(2.5f, -2.5f, true), Int2(2, -3));
    EXPECT_EQ(Int2(3, 4) / 2.0f, Int2(1, 2));
    EXPECT_EQ(Int2(3, 4) * 0.5f, Int2(1, 2));
    // The exact point is (2.5, 7.5), and halves going to the even neighbour make it (2, 8), so
    // interpolation does not take the floor as the division above does.
    EXPECT_EQ(Int2::Lerp({0, 10}, {10, 0}, 0.25f), Int2(2, 8));
    EXPECT_EQ(Int2::ClampedLerp({0, 0}, {10, 10}, 7), Int2(10, 10));
    EXPECT_EQ(Int2(3, 4).GetMagnitude(), 5.0f);
    EXPECT_EQ(Int2(3, 4).GetMagnitude5PercentageError(), 5);
    EXPECT_EQ(Int2(-10, 0).GetMagnitude5PercentageError(), 9);
    EXPECT_EQ(Int2(1, 1).GetDistanceSquared(Int2()), INT32_MAX);
    EXPECT_EQ(Int2(1, 1).GetDistanceSquared({4, 5}), 25);
    EXPECT_EQ(Int2(1, 2, false).ToString(), "(1, 2) Inited: False");
}

TEST(Int2, IsAKeyByItsPlaceAlone) {
    EXPECT_FALSE(Int2() == Int2());
    EXPECT_TRUE(Int2::Equals(Int2(), Int2(0, 0)));
    EXPECT_EQ(Int2(0, 0).GetHashCode(), 0);
    // Different cells may share a hash, so a table must still compare coordinates on a collision.
    EXPECT_EQ(Int2(1, 0).GetHashCode(), 0);
    EXPECT_EQ(Int2(0, 1).GetHashCode(), 1);
    EXPECT_EQ(Int2(2, 3).GetHashCode(), 13);
    OrderedMap<Int2, int32_t> cells;
    cells.Set(Int2(2, 3, false), 1);
    EXPECT_EQ(cells.Get(Int2(2, 3), 0), 1);
}

TEST(Int2, RandomPlacesKeepTheirDistance) {
    for (int32_t i = 0; i < 200; ++i) {
        // The range holds for each axis separately and its upper end is excluded: with 3 and 6 the
        // offsets have sizes 3 to 5.
        const Int2 offset = Int2::GetRandomPosOnRange({10, 20}, 3, 6) - Int2(10, 20);
        EXPECT_GE(std::min(std::abs(offset.x), std::abs(offset.y)), 3);
        EXPECT_LE(std::max(std::abs(offset.x), std::abs(offset.y)), 5);
    }
}

TEST(MathUtil, HeadingsGoClockwiseFromNorth) {
    struct Case {
        Vector3 direction;
        int32_t heading;
    };
    for (const auto& [direction, heading] :
         {Case{{0, 0, 1}, 0}, Case{{1, 0, 0}, 90}, Case{{0, 0, -1}, 180}, Case{{-1, 0, 0}, 270}, Case{{0, 0, 0}, 0},
          Case{{1, 0, 1}, 45}, Case{{-1, 0, 1}, 315}}) {
        // One degree of slack, because the heading is floored and an angle a hair below 90 would
        // give 89.
        EXPECT_NEAR(MathUtil::AngleBetweenForwardUp(direction), heading, 1);
    }
}

TEST(MathUtil, MeetsPlanesAndSpheres) {
    EXPECT_EQ(MathUtil::RayPlaneIntersection({1, 5, 2}, {0, -2, 0}, {0, 1, 0}, {0, 1, 0}), (Vector3{1, 1, 2}));
    EXPECT_EQ(MathUtil::RayPlaneIntersection({1, 5, 2}, {1, 0, 0}, {0, 0, 0}, {0, 1, 0}), (Vector3{1, 5, 2}));
    const auto points = MathUtil::LineSphereIntersections({-2, 0, 0}, {2, 0, 0}, 1);
    ASSERT_EQ(points.size(), 2u);
    // The point nearer to the line's second end comes first: t is 0.75 here and 0.25 for the
    // other.
    EXPECT_EQ(points[0], (Vector3{1, 0, 0}));
    EXPECT_EQ(points[1], (Vector3{-1, 0, 0}));
    EXPECT_TRUE(MathUtil::LineSphereIntersections({-2, 3, 0}, {2, 3, 0}, 1).empty());
}

TEST(MathUtil, RoundsToMultiples) {
    EXPECT_EQ(MathUtil::RoundMod(7, 5), -2);
    EXPECT_EQ(MathUtil::RoundMod(8, 5), 2);
    EXPECT_EQ(MathUtil::RoundMod(-8, 5), -2);
    EXPECT_EQ(MathUtil::RoundMod(0, 5), 0);
    EXPECT_EQ(MathUtil::roundToNumberFloor(-7, 5), -10);
}

TEST(DateTimeUtils, ParsesWhatMachinesWrite) {
    const std::pair<const char*, const char*> cases[] = {
        {"2024-05-31T08:15:00Z", "2024-05-31 08:15:00"},
        {"2024-05-31 08:15:07.25", "2024-05-31 08:15:07"},
        {"2024-05-31T01:15:00+02:30", "2024-05-30 22:45:00"},
        {"2024-05-31T23:15:00-01:30", "2024-06-01 00:45:00"},
    };
    // The offset is taken away to reach UTC: 01:15 at +02:30 is 22:45 of the day before. Fractions
    // of a second are dropped.
    for (const auto& [text, expected] : cases) {
        const auto parsed = DateTimeUtils::Parse(text);
        ASSERT_TRUE(parsed) << text;
        EXPECT_EQ(parsed->ToText(), expected);
    }
    for (const char* text : {"", "2024", "2024-02-30T08:15:00Z", "2024-05-31T25:15:00Z", "2024-05-31T08:15:00 or so"}) {
        EXPECT_FALSE(DateTimeUtils::Parse(text)) << text;
    }
}

TEST(DateTimeUtils, BreaksServerTimesIntoCalendarParts) {
    struct Case {
        int32_t timestamp;
        std::vector<uint32_t> parts; // year, month, day, hour, minute, second, days in month, weekday
    };
    // The last case shows that a negative timestamp is read as unsigned, so -1 is 4294967295
    // seconds and lands in 2106. Weekdays count from Sunday as 0.
    for (const auto& [timestamp, parts] :
         {Case{0, {1970, 1, 1, 0, 0, 0, 31, 4}}, Case{951782400, {2000, 2, 29, 0, 0, 0, 29, 2}},
          Case{1704067199, {2023, 12, 31, 23, 59, 59, 31, 0}}, Case{-1, {2106, 2, 7, 6, 28, 15, 28, 0}}}) {
        const auto date = DateTimeUtils::DateFromTimestamp::calcDate(timestamp);
        EXPECT_EQ((std::vector{date.year, date.month, date.days, date.hours, date.minutes, date.seconds,
                               date.days_in_month, date.dayOfWeek}),
                  parts);
    }
    EXPECT_EQ(DateTimeUtils::ConvertToTimestamp(DateTimeUtils::DateTimeFromUNIXTimestamp(1704067199)), 1704067199);
}

} // namespace
} // namespace orvanta
