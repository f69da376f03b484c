#pragma once

#include "engine/base/DateTime.h"

namespace orvanta {

class DateTimeUtils {
public:
    // Takes the reading as it stands, whatever its kind.
    static int32_t ConvertToTimestamp(const DateTime& value);
    static int64_t ConvertToMillisecondsFromEpoch(const DateTime& value);
    static int32_t GetCurrentUNIXTimestamp();
    // Reads texts like 2024-05-31T08:15:00.5Z; the time is UTC when it names a zone.
    static std::optional<DateTime> Parse(std::string_view text);
    static DateTime DateTimeFromUNIXTimestamp(int32_t timestamp);
    // The reading counts as UTC; written as players of the current language write day and minute.
    static std::string UtcToLocalShortString(const DateTime& utc);

    // The calendar parts of a server time, without time zones.
    struct DateFromTimestamp {
        uint32_t seconds = 0, minutes = 0, hours = 0;
        uint32_t days_in_month = 0;
        // The day of the month counts from 1.
        uint32_t days = 0;
        // The month counts from 1.
        uint32_t month = 0;
        uint32_t year = 0;
        // Sunday is 0.
        uint32_t dayOfWeek = 0;

        // The timestamp is read without a sign, and so lasts until 2106.
        static DateFromTimestamp calcDate(int32_t timestamp);
    };
};

namespace Core {

class DateTimeUtils {
public:
    static int32_t ConvertToTimestamp(const DateTime& value);
    static int32_t GetCurrentUNIXTimestamp();
    // Gives local time.
    static DateTime ConvertFromTimestamp(int32_t unixTimeStamp);
};

} // namespace Core
} // namespace orvanta
