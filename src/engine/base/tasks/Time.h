#pragma once
#include "engine/base/DateTime.h"

namespace orvanta {

// These follow the time scale, the frame time, and the clock itself.
enum class TimeKind : uint8_t { Game, Unscaled, Real };

class Time {
public:
    // Gives game time in seconds, constant within a frame.
    static float Now();
    static float Delta();
    static float SmoothDelta();
    static float UnscaledNow();
    static float UnscaledDelta();
    // Grows in whole physics steps.
    static float FixedNow();
    static float FixedDelta();
    static int32_t FixedSteps();
    // Gives seconds since the start, read anew at every call. Any thread may ask.
    static float Real();
    static double RealExact();
    // Any thread may ask.
    static int32_t FrameNumber();
    static float Scale();
    // Takes 0 to 16, and holds from the next frame on.
    static void SetScale(float scale);
    // Application sets the frame's times from the clock with this.
    static void Advance();
    // None stands for the device. All times start anew, and only frames count on.
    static void SetSource(TimeSource* source);

    // Serves waits, as a float of seconds is too coarse after a few hours.
    static double Exact(TimeKind kind);
};

class TimeSource {
public:
    virtual ~TimeSource();
    // Counts on while the device sleeps. Any thread may ask.
    virtual double Seconds() = 0;
    virtual DateTime Utc() = 0;
    virtual TimeSpan LocalOffset(const DateTime& utc) = 0;

    static TimeSource& Current();
};

// For tests: sets itself as the source while it lives. What still waits at its end is destroyed, so that no coroutine
// of one test wakes up in the next.
class ManualTime : public TimeSource {
public:
    ManualTime();
    ~ManualTime() override;
    ManualTime(const ManualTime&) = delete;
    void Move(float seconds);
    void RunFrame(float seconds);
    void SetUtc(const DateTime& utc);

    double Seconds() override;
    DateTime Utc() override;
    TimeSpan LocalOffset(const DateTime& utc) override;

private:
    std::atomic<double> _seconds = 0;
    double _utcSetAt = 0;
    DateTime _utc;
};

// Is reached when a clock has moved on by some seconds.
struct Deadline {
    Deadline(float seconds, TimeKind time) : time(time), at(Time::Exact(time) + seconds) {}
    // Sums of frames miss the mark by a hair.
    bool IsReached() const { return Time::Exact(time) >= at - 1e-6; }

    TimeKind time;
    double at;
};

} // namespace orvanta
