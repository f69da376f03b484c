/*
 * Checks tick values against known dates, the stops at both ends of the range, Unix time before
 * 1970, local time across a change of offset, and the short text of several languages. Only the
 * local time test replaces the global time source, and it puts the default back at its end.
 */
#include "engine/base/DateTime.h"
#include "engine/base/Error.h"
#include "engine/base/tasks/Time.h"

namespace orvanta {
namespace {

using Kind = DateTime::Kind;

TEST(DateTime, TicksAndCalendarAgree) {
    struct Case {
        int64_t ticks;
        int32_t year, month, day, hour, minute, second;
    };
    // The first tick, the start of Unix time, a leap day in a century year, and the last whole
    // second, 9,999,999 ticks below the end.
    for (const Case& c :
         {Case{0, 1, 1, 1, 0, 0, 0}, Case{621355968000000000, 1970, 1, 1, 0, 0, 0},
          Case{630873792000000000, 2000, 2, 29, 0, 0, 0}, Case{3155378975990000000, 9999, 12, 31, 23, 59, 59}}) {
        DateTime time(c.year, c.month, c.day, c.hour, c.minute, c.second, Kind::Utc);
        EXPECT_EQ(time.Ticks(), c.ticks) << c.year;
        EXPECT_EQ(time.Year(), c.year);
        EXPECT_EQ(time.Month(), c.month);
        EXPECT_EQ(time.Day(), c.day);
        EXPECT_EQ(time.Second(), c.second);
    }
    EXPECT_THROW(DateTime(2023, 2, 29, 0, 0, 0, Kind::Utc), ArgumentError);
    EXPECT_THROW(DateTime(2023, 2, 28, 24, 0, 0, Kind::Utc), ArgumentError);
    EXPECT_EQ(DateTime(0) + TimeSpan(-1), DateTime(0));
    // The span saturates at the largest int64_t, and the sum then overflows and stops at the last
    // tick.
    EXPECT_EQ((DateTime(9999, 12, 31, 0, 0, 0, Kind::Utc) + TimeSpan::FromSeconds(1e30)).Year(), 9999);
}

TEST(DateTime, UnixTimeIsTruncatedTowardZero) {
    EXPECT_EQ(DateTime::FromUnixSeconds(1766059495).ToText(), "2025-12-18 12:04:55");
    // One and a half seconds before 1970: -1.5 is cut to -1, not rounded down to -2.
    DateTime before(DateTime::FromUnixSeconds(0).Ticks() - 15'000'000);
    EXPECT_EQ(before.UnixSeconds(), -1);
    EXPECT_EQ(before.UnixMilliseconds(), -1500);
}

struct EastOfGreenwich : TimeSource { // two hours, three from July on
    double Seconds() override { return 0; }
    DateTime Utc() override { return DateTime(2026, 7, 1, 22, 30, 0, Kind::Utc); }
    TimeSpan LocalOffset(const DateTime& utc) override {
        // Decides by the UTC month, so the change falls at midnight UTC, when local clocks go from
        // 02:00 to 03:00.
        return TimeSpan::FromSeconds(utc.Month() >= 7 ? 10800 : 7200);
    }
};

TEST(DateTime, LocalTimeFollowsTheSource) {
    EastOfGreenwich source;
    Time::SetSource(&source);
    DateTime local = DateTime::LocalNow();
    EXPECT_EQ(local.ToText("dd.MM.yy HH:mm:ss.fff zzz"), "02.07.26 01:30:00.000 +03:00");
    EXPECT_EQ(local.ToUtc(), DateTime::UtcNow());
    EXPECT_EQ(DateTime(2026, 7, 1, 1, 30, 0, Kind::Local).ToUtc().ToText(), "2026-06-30 23:30:00")
        << "the last hour of the old offset";
    // source lives on this test's stack, so it must be taken out before the test returns.
    Time::SetSource(nullptr);
}

TEST(DateTime, ShortTextSuitsTheLanguage) {
    DateTime time(2026, 3, 9, 15, 4, 0, Kind::Local);
    EXPECT_EQ(time.ToShortText("en"), "3/9/2026 3:04 PM");
    // The region after the dash is dropped before the lookup.
    EXPECT_EQ(time.ToShortText("ru-RU"), "09.03.2026 15:04");
    EXPECT_EQ(time.ToShortText("fr"), "09/03/2026 15:04");
    EXPECT_EQ(time.ToShortText("xx"), "2026-03-09 15:04");
}

} // namespace
} // namespace orvanta
