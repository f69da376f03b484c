/*
 * Converts between DateTime and Unix time and splits a timestamp into calendar parts. The outer
 * class works in UTC except for its short display text, while the class in Core forwards to it for
 * timestamps but returns local time when converting back.
 */
#include "core/DateTimeUtils.h"

#include "app/StaticDependenciesHolder.h"
#include "localisation/LocaleManager.h"

namespace orvanta {

int32_t DateTimeUtils::ConvertToTimestamp(const DateTime& value) {
    // An int32_t count of seconds reaches 2147483647, which is 03:14:07 UTC on 19 January 2038.
    return static_cast<int32_t>(value.UnixSeconds());
}

int64_t DateTimeUtils::ConvertToMillisecondsFromEpoch(const DateTime& value) {
    return value.UnixMilliseconds();
}

int32_t DateTimeUtils::GetCurrentUNIXTimestamp() {
    return ConvertToTimestamp(DateTime::UtcNow());
}

DateTime DateTimeUtils::DateTimeFromUNIXTimestamp(int32_t timestamp) {
    return DateTime::FromUnixSeconds(timestamp);
}

std::string DateTimeUtils::UtcToLocalShortString(const DateTime& utc) {
    const auto& locales = StaticDependenciesHolder::LocaleManager;
    // Rebuilt from the ticks with the UTC kind, so the value is converted as UTC whatever kind the
    // argument carried.
    const DateTime local = DateTime(utc.Ticks(), DateTime::Kind::Utc).ToLocal();
    return local.ToShortText(locales ? locales->CurrentLocale() : "en");
}

DateTimeUtils::DateFromTimestamp DateTimeUtils::DateFromTimestamp::calcDate(int32_t timestamp) {
    using namespace std::chrono;
    // Read as unsigned, so -1 becomes 4294967295, a date in 2106 and not one before 1970.
    const uint32_t count = static_cast<uint32_t>(timestamp);
    // Whole days since 1 January 1970: 90061 / 86400 is 1, so the date is 2 January 1970 and the
    // rest is 01:01:01.
    const sys_days day{std::chrono::days{count / 86400}};
    const year_month_day date{day};
    DateFromTimestamp parts;
    parts.seconds = count % 60;
    parts.minutes = count / 60 % 60;
    parts.hours = count / 3600 % 24;
    parts.days_in_month = static_cast<unsigned>((date.year() / date.month() / last).day());
    parts.days = static_cast<unsigned>(date.day());
    parts.month = static_cast<unsigned>(date.month());
    parts.year = static_cast<uint32_t>(static_cast<int>(date.year()));
    // Counts from Sunday as 0 to Saturday as 6.
    parts.dayOfWeek = weekday{day}.c_encoding();
    return parts;
}

namespace Core {

int32_t DateTimeUtils::ConvertToTimestamp(const DateTime& value) {
    // The outer namespace is needed: inside Core the bare class name would mean this class, and
    // the call would recurse.
    return orvanta::DateTimeUtils::ConvertToTimestamp(value);
}

int32_t DateTimeUtils::GetCurrentUNIXTimestamp() {
    return orvanta::DateTimeUtils::GetCurrentUNIXTimestamp();
}

DateTime DateTimeUtils::ConvertFromTimestamp(int32_t unixTimeStamp) {
    return DateTime::FromUnixSeconds(unixTimeStamp).ToLocal();
}

} // namespace Core
} // namespace orvanta
