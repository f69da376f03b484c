/*
 * Converts between a count of 100 ns ticks, calendar parts, local time and text. The constructors
 * and Sum hold the ticks between 0 and lastTick, and the calendar and clock getters rely on that:
 * their divisions never meet a negative number. The current time and the local offset come from
 * TimeSource::Current(), so replacing the source changes both. The text functions build on the
 * getters, one pattern field at a time.
 */
#include "engine/base/DateTime.h"

#include "engine/base/Error.h"
#include "engine/base/tasks/Time.h"

namespace orvanta {
namespace {

constexpr int64_t perSecond = 10'000'000;
constexpr int64_t perDay = 86'400 * perSecond;
// Days from 0001-01-01 to 1970-01-01, the shift between this class's day count and that of
// std::chrono.
constexpr int64_t daysToUnix = 719'162;
constexpr int64_t unixStart = daysToUnix * perDay;
constexpr int64_t lastTick = 3'652'059 * perDay - 1; // of year 9999

// Adds and stops at both ends of the range. When the addition itself overflows, the wrapped sum is
// useless, so the sign of more tells which end was passed; otherwise the clamp does it: 0 plus -1
// gives 0.
int64_t Sum(int64_t ticks, int64_t more) {
    int64_t sum;
    if (__builtin_add_overflow(ticks, more, &sum)) sum = more < 0 ? 0 : lastTick;
    return std::clamp<int64_t>(sum, 0, lastTick);
}

std::chrono::year_month_day Calendar(int64_t ticks) {
    return std::chrono::sys_days(std::chrono::days(ticks / perDay - daysToUnix));
}

std::string Offset(const DateTime& time) {
    int64_t minutes = 0;
    // The subtraction ignores the kinds, so local reading minus UTC reading is the offset: 01:30
    // against 22:30 the day before gives 180 minutes, "+03:00". An unspecified time counts as
    // local here.
    if (time.GetKind() != DateTime::Kind::Utc) minutes = (time - time.ToUtc()).Ticks() / (60 * perSecond);
    char text[16];
    // The sign is written apart from the absolute values; -90 minutes would otherwise put a minus
    // into both fields.
    std::snprintf(text, sizeof(text), "%c%02d:%02d", minutes < 0 ? '-' : '+', static_cast<int>(std::abs(minutes) / 60),
                  static_cast<int>(std::abs(minutes) % 60));
    return text;
}

// Pads with zeros on the left but never cuts: 7 in width 2 is "07", 2026 in width 3 stays "2026".
std::string Digits(int64_t number, size_t width) {
    std::string text = std::to_string(number);
    return text.size() < width ? std::string(width - text.size(), '0') + text : text;
}

struct ShortForm {
    // Two-letter codes with a space between them; ToShortText searches this as plain text, so
    // longer codes would break the match.
    std::string_view languages;
    std::string_view pattern; // "h" and "tt": twelve hours
};
constexpr ShortForm shortForms[] = {
    {"en", "M/d/yyyy h:mm tt"},
    {"ru uk be tr de pl cs sk fi nb no da et lv ro bg kk az", "dd.MM.yyyy HH:mm"},
    {"fr es it pt vi id ms el he ar fa th", "dd/MM/yyyy HH:mm"},
    {"nl", "dd-MM-yyyy HH:mm"},
    {"ja zh", "yyyy/MM/dd HH:mm"},
};

} // namespace

TimeSpan TimeSpan::FromSeconds(double seconds) {
    double ticks = std::nearbyint(seconds * 1e7);
    if (std::isnan(ticks)) return TimeSpan();
    // Casting a double outside the int64_t range is undefined, so the limits lie a little below
    // the true ends, and larger values, infinity too, become the extreme span.
    if (ticks >= 9.2e18) return TimeSpan(std::numeric_limits<int64_t>::max());
    if (ticks <= -9.2e18) return TimeSpan(std::numeric_limits<int64_t>::min());
    return TimeSpan(static_cast<int64_t>(ticks));
}

DateTime::DateTime(int64_t ticks, Kind kind) : _ticks(std::clamp<int64_t>(ticks, 0, lastTick)), _kind(kind) {}

DateTime::DateTime(int32_t year, int32_t month, int32_t day, int32_t hour, int32_t minute, int32_t second, Kind kind)
    : _kind(kind) {
    using namespace std::chrono;
    year_month_day date{std::chrono::year(year), std::chrono::month(month), std::chrono::day(day)};
    // ok() knows the month lengths and leap years, but std::chrono accepts years beyond 1 to 9999,
    // so these are checked apart. The error names "day" whichever part of the date is wrong.
    if (year < 1 || year > 9999 || month < 1 || day < 1 || !date.ok())
        throw ArgumentError("day", "There is no such day");
    if (hour < 0 || hour > 23 || minute < 0 || minute > 59 || second < 0 || second > 59)
        throw ArgumentError("hour", "There is no such time of day");
    // Negative before 1970 until the shift is added: 2000-02-29 is 11016 + 719162 = 730178.
    int64_t days = sys_days(date).time_since_epoch().count() + daysToUnix;
    _ticks = days * perDay + (hour * 3600LL + minute * 60 + second) * perSecond;
}

DateTime DateTime::UtcNow() {
    return DateTime(TimeSource::Current().Utc().Ticks(), Kind::Utc);
}
DateTime DateTime::LocalNow() {
    return UtcNow().ToLocal();
}

DateTime DateTime::FromUnixSeconds(int64_t seconds) {
    // Clamped before the multiplication, which could overflow for large input.
    seconds = std::clamp(seconds, -unixStart / perSecond, (lastTick - unixStart) / perSecond);
    return DateTime(unixStart + seconds * perSecond, Kind::Utc);
}

int64_t DateTime::UnixSeconds() const {
    return (_ticks - unixStart) / perSecond;
}
int64_t DateTime::UnixMilliseconds() const {
    return (_ticks - unixStart) / 10'000;
}

DateTime DateTime::ToLocal() const {
    if (_kind == Kind::Local) return *this;
    DateTime utc(_ticks, Kind::Utc);
    return DateTime(Sum(_ticks, TimeSource::Current().LocalOffset(utc).Ticks()), Kind::Local);
}

DateTime DateTime::ToUtc() const {
    if (_kind == Kind::Utc) return *this;
    TimeSource& source = TimeSource::Current();
    // The offset belongs to the time sought; near a change of the clocks the first guess may take the other one.
    DateTime guess(Sum(_ticks, -source.LocalOffset(DateTime(_ticks, Kind::Utc)).Ticks()), Kind::Utc);
    // Local 01:30 on July 1, with +2 h until midnight UTC and +3 h after: the first guess takes 3
    // h and lands on June 30, 22:30; there the offset is 2 h, which gives the right 23:30.
    return DateTime(Sum(_ticks, -source.LocalOffset(guess).Ticks()), Kind::Utc);
}

int32_t DateTime::Year() const {
    return static_cast<int32_t>(Calendar(_ticks).year());
}
int32_t DateTime::Month() const {
    return static_cast<int32_t>(static_cast<unsigned>(Calendar(_ticks).month()));
}
int32_t DateTime::Day() const {
    return static_cast<int32_t>(static_cast<unsigned>(Calendar(_ticks).day()));
}
int32_t DateTime::Hour() const {
    return static_cast<int32_t>(_ticks % perDay / (3600 * perSecond));
}
int32_t DateTime::Minute() const {
    // Works without removing the days first, since each day is a whole number of minutes from tick
    // 0.
    return static_cast<int32_t>(_ticks / (60 * perSecond) % 60);
}
int32_t DateTime::Second() const {
    return static_cast<int32_t>(_ticks / perSecond % 60);
}
int32_t DateTime::Millisecond() const {
    return static_cast<int32_t>(_ticks / 10'000 % 1000);
}

DateTime DateTime::operator+(TimeSpan span) const {
    return DateTime(Sum(_ticks, span.Ticks()), _kind);
}

std::string DateTime::ToText() const {
    return ToText("yyyy-MM-dd HH:mm:ss");
}

// Takes each run of one repeated character as a field whose length is the width. Other characters
// are copied; there is no quoting, so a field letter inside plain words is replaced too.
std::string DateTime::ToText(std::string_view pattern) const {
    std::string text;
    for (size_t at = 0; at < pattern.size();) {
        size_t end = pattern.find_first_not_of(pattern[at], at);
        size_t width = (end == std::string_view::npos ? pattern.size() : end) - at;
        switch (pattern[at]) {
        case 'y':
            text += width > 2 ? Digits(Year(), width) : Digits(Year() % 100, width);
            break;
        case 'M':
            text += Digits(Month(), width);
            break;
        case 'd':
            text += Digits(Day(), width);
            break;
        case 'H':
            text += Digits(Hour(), width);
            break;
        case 'h':
            // Maps 0 to 12 and 13 to 1: (0 + 11) % 12 + 1 = 12, (13 + 11) % 12 + 1 = 1.
            text += Digits((Hour() + 11) % 12 + 1, width);
            break;
        case 'm':
            text += Digits(Minute(), width);
            break;
        case 's':
            text += Digits(Second(), width);
            break;
        case 'f':
            // Pads to all seven digits before cutting, so leading zeros survive; the fraction is
            // cut, not rounded.
            text += Digits(_ticks % perSecond, 7).substr(0, width);
            break;
        case 't':
            text += Hour() < 12 ? "AM" : "PM";
            break;
        case 'z':
            text += Offset(*this);
            break;
        default:
            text += pattern.substr(at, width);
        }
        at += width;
    }
    return text;
}

std::string DateTime::ToShortText(std::string_view language) const {
    language = language.substr(0, language.find_first_of("-_"));
    // A shorter text, even an empty one, would be found inside the first list that contains it.
    // Codes in capitals match none and get the year-first form.
    if (language.size() == 2) {
        for (const ShortForm& form : shortForms) {
            if (form.languages.find(language) != std::string_view::npos) return ToText(form.pattern);
        }
    }
    return ToText("yyyy-MM-dd HH:mm");
}

} // namespace orvanta
