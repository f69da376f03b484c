#pragma once
#include "engine/base/Fwd.h"

namespace orvanta {

class TimeSpan { // signed 64-bit count of 100 ns
public:
    explicit constexpr TimeSpan(int64_t ticks = 0) : _ticks(ticks) {}
    static TimeSpan FromSeconds(double seconds);
    constexpr int64_t Ticks() const { return _ticks; }
    double TotalSeconds() const { return static_cast<double>(_ticks) / 1e7; }
    double TotalMilliseconds() const { return static_cast<double>(_ticks) / 1e4; }
    auto operator<=>(const TimeSpan&) const = default;

private:
    int64_t _ticks;
};

// 100 ns since 0001-01-01, up to year 9999; ticks 0 is "not set". Sums stop at both ends.
class DateTime {
public:
    enum class Kind : uint8_t { Unspecified, Utc, Local };

    explicit DateTime(int64_t ticks = 0, Kind kind = Kind::Unspecified);
    DateTime(int32_t year, int32_t month, int32_t day, int32_t hour, int32_t minute, int32_t second, Kind kind);
    static DateTime UtcNow();
    static DateTime LocalNow();
    static DateTime FromUnixSeconds(int64_t seconds);

    int64_t UnixSeconds() const; // of its reading as it stands, truncated toward zero
    int64_t UnixMilliseconds() const;
    int64_t Ticks() const { return _ticks; }
    Kind GetKind() const { return _kind; }
    DateTime ToLocal() const; // an unspecified one counts as UTC here, and as local time in ToUtc
    DateTime ToUtc() const;
    int32_t Year() const;
    int32_t Month() const;
    int32_t Day() const;
    int32_t Hour() const;
    int32_t Minute() const;
    int32_t Second() const;
    int32_t Millisecond() const;

    DateTime operator+(TimeSpan span) const;
    TimeSpan operator-(const DateTime& other) const { return TimeSpan(_ticks - other._ticks); }
    std::strong_ordering operator<=>(const DateTime& other) const { return _ticks <=> other._ticks; }
    bool operator==(const DateTime& other) const { return _ticks == other._ticks; }

    std::string ToText() const;                               // "2026-12-18 12:04:55", for logs
    std::string ToText(std::string_view pattern) const;       // yyyy yy MM dd HH mm ss fff ffffff zzz
    std::string ToShortText(std::string_view language) const; // day and minute, as that language writes it

private:
    int64_t _ticks;
    Kind _kind;
};

struct DateTimeOffset {
    DateTime ClockTime;
    int32_t OffsetMinutes = 0;
};

} // namespace orvanta
