#pragma once
#include "engine/base/DateTime.h"

namespace orvanta {

enum class TimeKind : uint8_t { Game, Unscaled, Real }; // follows the time scale / frame time / the clock itself

class Time {
public:
    static float Now(); // game time in seconds, constant within a frame
    static float Delta();
    static float SmoothDelta();
    static float UnscaledNow();
    static float UnscaledDelta();
    static float FixedNow(); // grows in whole physics steps
    static float FixedDelta();
    static int32_t FixedSteps(); // how many of them this frame has
    static float Real();         // seconds since the start, read anew at every call; any thread
    static double RealExact();
    static int32_t FrameNumber(); // any thread
    static float Scale();
    static void SetScale(float scale);         // 0 to 16, from the next frame on
    static void Advance();                     // Application: the frame's times from the clock
    static void SetSource(TimeSource* source); // none: the device. All times start anew, only frames count on

    static double Exact(TimeKind kind); // for waits: a float of seconds is too coarse after a few hours
};

class TimeSource { // the device, or a test
public:
    virtual ~TimeSource();
    virtual double Seconds() = 0; // counts on while the device sleeps; any thread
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
    void Move(float seconds);     // the clock alone
    void RunFrame(float seconds); // the clock, Time::Advance and all phases
    void SetUtc(const DateTime& utc);

    double Seconds() override;
    DateTime Utc() override;
    TimeSpan LocalOffset(const DateTime& utc) override; // none

private:
    std::atomic<double> _seconds = 0;
    double _utcSetAt = 0;
    DateTime _utc;
};

struct Deadline { // reached when a clock has moved on by some seconds
    Deadline(float seconds, TimeKind time) : time(time), at(Time::Exact(time) + seconds) {}
    bool IsReached() const { return Time::Exact(time) >= at - 1e-6; } // sums of frames miss the mark by a hair

    TimeKind time;
    double at;
};

} // namespace orvanta
