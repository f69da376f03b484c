/*
 * Converts between DateTime, Unix time and text, and splits a timestamp into calendar parts. Parse
 * reads the fixed part of the text with one sscanf and then works through what is left: a fraction
 * first, then the zone. The Core class hands its conversions to timestamps on to the outer class,
 * and differs in giving local time on the way back.
 */
#include "core/values/DateTimeUtils.h"

#include "core/services/StaticDependenciesHolder.h"
#include "localisation/LocaleManager.h"

namespace orvanta {

int32_t DateTimeUtils::ConvertToTimestamp(const DateTime& value) {
    return static_cast<int32_t>(value.UnixSeconds());
}

int64_t DateTimeUtils::ConvertToMillisecondsFromEpoch(const DateTime& value) {
    return value.UnixMilliseconds();
}

std::optional<DateTime> DateTimeUtils::Parse(std::string_view text) {
    // sscanf needs a terminating zero, which a string_view does not promise.
    const std::string owned(text);
    int year = 0, month = 0, day = 0, hour = 0, minute = 0, second = 0, end = 0;
    // The T or space is matched but not stored, and %n is not counted either, so a complete match
    // returns 6. end then holds the offset at which the fraction or zone begins.
    const int fields = std::sscanf(owned.c_str(), "%4d-%2d-%2d%*1[T ]%2d:%2d:%2d%n", &year, &month, &day, &hour,
                                   &minute, &second, &end);
    const std::chrono::year_month_day date(std::chrono::year(year), std::chrono::month(static_cast<unsigned>(month)),
                                           std::chrono::day(static_cast<unsigned>(day)));
    // The lower bound matters because %2d also accepts a sign, as in "-5".
    const auto isWithin = [](int value, int limit) { return value >= 0 && value < limit; };
    if (fields != 6 || year < 1 || !date.ok() || !isWithin(hour, 24) || !isWithin(minute, 60) ||
        !isWithin(second, 60)) {
        return std::nullopt;
    }
    std::string_view rest = std::string_view(owned).substr(static_cast<size_t>(end));
    TimeSpan more(0);
    if (rest.starts_with('.')) {
        // When digits run to the end of the text the search gives npos, which min turns into the
        // length.
        const size_t digits = std::min(rest.find_first_not_of("0123456789", 1), rest.size());
        more = TimeSpan::FromSeconds(std::strtod(std::string(rest.substr(0, digits)).c_str(), nullptr));
        rest.remove_prefix(digits);
    }
    // The fraction is already cut off here, so anything left in rest must be a zone and the
    // reading is marked UTC; with nothing left its kind stays unspecified.
    const DateTime clock = DateTime(year, month, day, hour, minute, second,
                                    rest.empty() ? DateTime::Kind::Unspecified : DateTime::Kind::Utc) +
                           more;
    if (rest.empty() || rest == "Z") return clock;
    int hours = 0, minutes = 0;
    if (std::sscanf(std::string(rest).c_str(), "%3d:%2d", &hours, &minutes) != 2) return std::nullopt;
    // A zone ahead of UTC is subtracted: "+05:30" gives 330 minutes and moves the clock back 19800
    // seconds. The minutes take their sign from the text and not from hours, since "-00:30" is
    // read as hours 0 and still has to add 1800 seconds.
    return clock + TimeSpan::FromSeconds(-60.0 * (hours * 60 + (rest[0] == '-' ? -minutes : minutes)));
}

int32_t DateTimeUtils::GetCurrentUNIXTimestamp() {
    return ConvertToTimestamp(DateTime::UtcNow());
}

DateTime DateTimeUtils::DateTimeFromUNIXTimestamp(int32_t timestamp) {
    return DateTime::FromUnixSeconds(timestamp);
}

std::string DateTimeUtils::UtcToLocalShortString(const DateTime& utc) {
    const auto& locales = StaticDependenciesHolder::LocaleManager;
    // Rebuilt from the ticks so that ToLocal starts from UTC whatever kind the caller's value
    // carries.
    const DateTime local = DateTime(utc.Ticks(), DateTime::Kind::Utc).ToLocal();
    return local.ToShortText(locales ? locales->CurrentLocale() : "en");
}

DateTimeUtils::DateFromTimestamp DateTimeUtils::DateFromTimestamp::calcDate(int32_t timestamp) {
    using namespace std::chrono;
    // Unsigned reading carries on past the signed limit: -2147483648 counts as 2147483648, which
    // is 19 January 2038, 03:14:08. As a worked case, 90061 gives 01:01:01 on 2 January 1970, with
    // dayOfWeek 5.
    const uint32_t count = static_cast<uint32_t>(timestamp);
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
    parts.dayOfWeek = weekday{day}.c_encoding();
    return parts;
}

namespace Core {

int32_t DateTimeUtils::ConvertToTimestamp(const DateTime& value) {
    // The outer namespace must be spelled out: inside Core the plain class name means this class,
    // and the method would call itself.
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
