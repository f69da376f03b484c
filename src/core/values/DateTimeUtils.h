#pragma once

#include "engine/base/DateTime.h"

namespace orvanta {

class DateTimeUtils {
public:
    static int32_t ConvertToTimestamp(const DateTime& value); // its reading as it stands, whatever its kind
    static int64_t ConvertToMillisecondsFromEpoch(const DateTime& value);
    static int32_t GetCurrentUNIXTimestamp();
    static std::optional<DateTime> Parse(std::string_view text); // 2024-05-31T08:15:00.5Z; UTC when it names a zone
    static DateTime DateTimeFromUNIXTimestamp(int32_t timestamp);
    // The reading counts as UTC; written as players of the current language write day and minute.
    static std::string UtcToLocalShortString(const DateTime& utc);

    // The calendar parts of a server time, without time zones.
    struct DateFromTimestamp {
        uint32_t seconds = 0, minutes = 0, hours = 0;
        uint32_t days_in_month = 0;
        uint32_t days = 0;  // of the month, from 1
        uint32_t month = 0; // from 1
        uint32_t year = 0;
        uint32_t dayOfWeek = 0; // 0 is Sunday

        static DateFromTimestamp calcDate(int32_t timestamp); // read without a sign: lasts until 2106
    };
};

namespace Core {

class DateTimeUtils {
public:
    static int32_t ConvertToTimestamp(const DateTime& value);
    static int32_t GetCurrentUNIXTimestamp();
    static DateTime ConvertFromTimestamp(int32_t unixTimeStamp); // in local time
};

} // namespace Core
} // namespace orvanta
