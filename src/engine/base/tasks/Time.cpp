/*
 * Keeps the one clock behind all times of the engine. Time::Advance reads the current source once
 * per frame and derives the frame's values from it; the getters return these stored values, while
 * the real time is read anew from the source. Changing the source starts the times again at zero.
 * ManualTime puts itself in as the source and moves the clock by hand, then advances it and runs
 * the frame phases in order.
 */
#include "engine/base/tasks/Time.h"

#include <cstdlib>
#include <ctime>

#include "engine/base/tasks/Frame.h"

namespace orvanta {
namespace {

class Device : public TimeSource {
public:
    double Seconds() override {
        timespec now{};
        // The usual steady clock stands while the device sleeps.
        clock_gettime(CLOCK_BOOTTIME, &now);
        return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
    }
    DateTime Utc() override {
        timespec now{};
        clock_gettime(CLOCK_REALTIME, &now);
        // TimeSpan counts in units of 100 nanoseconds: half a second is 500,000,000 ns and becomes
        // 5,000,000.
        return DateTime::FromUnixSeconds(now.tv_sec + _ahead) + TimeSpan(now.tv_nsec / 100);
    }
    TimeSpan LocalOffset(const DateTime& utc) override {
        time_t seconds = utc.UnixSeconds();
        tm local{};
        // localtime_r need not look at the time zone again by itself.
        tzset(); // He may have travelled.
        if (!localtime_r(&seconds, &local)) return TimeSpan();
        // An offset of one hour, 3600 seconds, gives 36,000,000,000 units, which is too much for
        // 32 bits.
        return TimeSpan(local.tm_gmtoff * 10'000'000LL);
    }

private:
    static int64_t SecondsAhead() { // Journeys begin at the same hour of the week, whatever the date.
        const char* ahead = std::getenv("ORVANTA_SECONDS_AHEAD");
        return ahead ? std::atoll(ahead) : 0;
    }

    // Read once, so that the shift stays the same for the life of the device. It moves the date
    // alone, not Seconds.
    const int64_t _ahead = SecondsAhead();
};

constexpr float fixedDelta = 0.02f;
constexpr float longestStep = 1 / 3.f; // a frame after a pause must not expire everything that is under way

// The source, the start and the frame number are atomic because other threads may ask for them.
// The other fields are plain and belong to the thread that calls Advance.
struct Clock {
    std::atomic<TimeSource*> source;
    std::atomic<double> start;
    std::atomic<int32_t> frame = 0;
    float scale = 1;

    double frameStart = 0; // unscaled time of the present frame
    double game = 0;
    float unscaledDelta = 0;
    float delta = 0;
    int64_t fixedSteps = 0;
    int32_t stepsNow = 0;
    // A ring of the latest steps, already limited but not yet scaled.
    std::array<float, 10> lastSteps{};
    int32_t steps = 0;
    float smoothDelta = 0;

    void Begin(TimeSource& from) {
        source = &from;
        start = from.Seconds();
        frameStart = game = 0;
        unscaledDelta = delta = smoothDelta = 0;
        // With steps at zero the old entries of lastSteps need no clearing: Advance reads only as
        // many as it has written since.
        fixedSteps = stepsNow = steps = 0;
        scale = 1;
    }
};

TimeSource& TheDevice() {
    // Logs carry times until the very end.
    static TimeSource& device = *new Device;
    return device;
}

Clock& TheClock() {
    static Clock& clock = *[] {
        auto* made = new Clock;
        made->Begin(TheDevice());
        return made;
    }();
    return clock;
}

// Makes the clock while the program loads, so that real time counts from there and not from the
// first question.
[[maybe_unused]] const Clock& startsWithTheProgram = TheClock();

} // namespace

TimeSource::~TimeSource() = default;
TimeSource& TimeSource::Current() {
    return *TheClock().source;
}

float Time::Now() {
    return static_cast<float>(TheClock().game);
}
float Time::Delta() {
    return TheClock().delta;
}
float Time::SmoothDelta() {
    return TheClock().smoothDelta;
}
float Time::UnscaledNow() {
    return static_cast<float>(TheClock().frameStart);
}
float Time::UnscaledDelta() {
    return TheClock().unscaledDelta;
}
float Time::FixedNow() {
    // Multiplied from the whole count, so no rounding error builds up from step to step.
    return static_cast<float>(static_cast<double>(TheClock().fixedSteps) * fixedDelta);
}
float Time::FixedDelta() {
    return fixedDelta;
}
int32_t Time::FixedSteps() {
    return TheClock().stepsNow;
}
float Time::Real() {
    return static_cast<float>(RealExact());
}
int32_t Time::FrameNumber() {
    return TheClock().frame;
}
float Time::Scale() {
    return TheClock().scale;
}

double Time::RealExact() {
    Clock& clock = TheClock();
    return clock.source.load()->Seconds() - clock.start;
}

double Time::Exact(TimeKind kind) {
    if (kind == TimeKind::Game) return TheClock().game;
    // Real moves on within a frame, so a Deadline of that kind can be reached between two phases.
    return kind == TimeKind::Unscaled ? TheClock().frameStart : RealExact();
}

void Time::SetScale(float scale) {
    // std::clamp would let NaN through, and the game time would never recover from it.
    if (!std::isnan(scale)) TheClock().scale = std::clamp(scale, 0.f, 16.f);
}

void Time::Advance() {
    Clock& clock = TheClock();
    double now = RealExact();
    // Callers divide by it.
    clock.unscaledDelta = std::max(static_cast<float>(now - clock.frameStart), 1e-6f);
    // Takes the true reading without the minimum above, so frames of no length do not push the
    // unscaled time ahead of the clock.
    clock.frameStart = now;

    float step = std::min(clock.unscaledDelta, longestStep);
    // The limit comes before the scale: at scale 2 a long pause moves the game by 2/3 of a second.
    clock.delta = step * clock.scale;
    clock.game += clock.delta;
    clock.lastSteps[clock.steps++ % clock.lastSteps.size()] = step;
    // Until ten frames have run, the average covers only those there are.
    auto known = std::min<size_t>(clock.steps, clock.lastSteps.size());
    float sum = std::accumulate(clock.lastSteps.begin(), clock.lastSteps.begin() + known, 0.f);
    clock.smoothDelta = sum / static_cast<float>(known) * clock.scale;

    // Game time is a sum of rounded steps. Without the small addition, 0.3 / 0.02 could come out
    // just under 15 and lose a step to truncation.
    auto fixedSteps = static_cast<int64_t>(clock.game / fixedDelta + 1e-6);
    // The steps due now are the difference of two totals, such as 15 - 5 = 10, so remainders carry
    // over to later frames.
    clock.stepsNow = static_cast<int32_t>(fixedSteps - clock.fixedSteps);
    clock.fixedSteps = fixedSteps;
    ++clock.frame;
}

void Time::SetSource(TimeSource* source) {
    TheClock().Begin(source ? *source : TheDevice());
}

ManualTime::ManualTime() : _utc(2026, 1, 1, 12, 0, 0, DateTime::Kind::Utc) {
    Time::SetSource(this);
}
ManualTime::~ManualTime() {
    // What waits is destroyed while this source can still answer. The clock holds a plain pointer
    // to it, so the device must take over before the object goes.
    Frame::Shutdown();
    Time::SetSource(nullptr);
}

void ManualTime::Move(float seconds) {
    // A separate read and write: other threads may read the clock, but only one may move it.
    _seconds = _seconds + seconds;
}

void ManualTime::RunFrame(float seconds) {
    Move(seconds);
    Time::Advance();
    for (FramePhase phase : {FramePhase::Update, FramePhase::AfterUpdate, FramePhase::LateUpdate,
                             FramePhase::AfterLateUpdate, FramePhase::EndOfFrame})
        Frame::Run(phase);
}

void ManualTime::SetUtc(const DateTime& utc) {
    _utc = utc;
    // Utc runs on from here: set at second 5 and read at second 8, it is three seconds later.
    _utcSetAt = _seconds;
}

double ManualTime::Seconds() {
    return _seconds;
}
DateTime ManualTime::Utc() {
    return _utc + TimeSpan::FromSeconds(_seconds - _utcSetAt);
}
TimeSpan ManualTime::LocalOffset(const DateTime& utc) {
    return TimeSpan();
}

} // namespace orvanta
