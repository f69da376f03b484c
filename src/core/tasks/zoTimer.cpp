/*
 * Callbacks wait here by becoming routines: each void method hands a matching routine to Job,
 * which yields first and calls back afterwards. Apart from that, OnStart and OnFrame keep a frame
 * delta on real time, with _lastTime carrying the previous reading from one frame to the next.
 * WaitForSecondsUnscaled instead fixes its end when it is made and leaves the asking to its owner.
 */
#include "core/tasks/zoTimer.h"

#include "core/tasks/Job.h"
#include "engine/base/tasks/Time.h"
#include "engine/scene/Application.h"

namespace orvanta {

Routine zoTimer::Wait(float seconds) {
    // The test comes before the first step, so a wait of zero or less ends without yielding.
    for (const float start = Time::Real(); seconds > Time::Real() - start;) {
        co_yield Step();
    }
}

void zoTimer::Wait(float seconds, Callback<void()> cb) {
    Job::make(WaitRoutine(seconds, std::move(cb)));
}

Routine zoTimer::WaitRoutine(float seconds, Callback<void()> cb) {
    co_yield Step::Seconds(seconds, TimeKind::Real);
    cb();
}

void zoTimer::WaitEndOfFrame(Callback<void()> cb) {
    Job::make(WaitEndOfFrameRoutine(std::move(cb)));
}

Routine zoTimer::WaitEndOfFrameRoutine(Callback<void()> cb) {
    co_yield Step::EndOfFrame();
    cb();
}

void zoTimer::WaitForNextFrame(Callback<void()> cb) {
    Job::make(WaitForNextFrameRoutine(std::move(cb)));
}

Routine zoTimer::WaitForNextFrameRoutine(Callback<void()> cb) {
    return SkipFramesRoutine(std::move(cb), 1);
}

void zoTimer::SkipFrames(Callback<void()> cb, int32_t framesCountToSkip) {
    Job::make(SkipFramesRoutine(std::move(cb), framesCountToSkip));
}

Routine zoTimer::SkipFramesRoutine(Callback<void()> cb, int32_t framesCountToSkip) {
    for (int32_t i = 0; i < framesCountToSkip; ++i) {
        co_yield Step();
    }
    cb();
}

void zoTimer::OnStart() {
    _lastTime = Time::Real();
    _deltaTime = _smoothDeltaTime = 0;
}

void zoTimer::OnFrame() {
    // _lastTime stays as it was meanwhile, so the first playing frame measures the whole gap; the
    // clamp below turns 10 seconds into MaxDelta.
    if (!Application::IsPlaying()) {
        _deltaTime = _smoothDeltaTime = 0;
        return;
    }
    _deltaTime = std::clamp(Time::Real() - _lastTime, 0.0f, MaxDelta);
    _lastTime = Time::Real();
    _smoothDeltaTime += _deltaTime - _smoothDeltaTime;
}

WaitForSecondsUnscaled::WaitForSecondsUnscaled(float in_waitTime) : m_waitTillTime(Time::Real() + in_waitTime) {}

bool WaitForSecondsUnscaled::keepWaiting() const {
    return Time::Real() < m_waitTillTime;
}

} // namespace orvanta
