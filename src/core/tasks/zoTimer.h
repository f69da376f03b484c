#pragma once

#include "core/services/MonoSingleton.h"
#include "engine/base/Callback.h"
#include "engine/base/tasks/Routine.h"

namespace orvanta {

// A frame clock on real time, and callbacks that run later. They run as jobs: nobody can call them back, and before the
// start-up has made the job runner none of them runs.
class zoTimer : public MonoSingleton<zoTimer> {
public:
    static constexpr float MaxDelta = 0.33333334f;

    static float DeltaTime() { return instance()->_deltaTime; }
    static float SmoothDeltaTime() { return instance()->_smoothDeltaTime; }

    static Routine Wait(float seconds);
    static void Wait(float seconds, Callback<void()> cb);
    static Routine WaitRoutine(float seconds, Callback<void()> cb);
    static void WaitEndOfFrame(Callback<void()> cb);
    static Routine WaitEndOfFrameRoutine(Callback<void()> cb);
    static void WaitForNextFrame(Callback<void()> cb);
    static Routine WaitForNextFrameRoutine(Callback<void()> cb);
    static void SkipFrames(Callback<void()> cb, int32_t framesCountToSkip); // 0: inside this call
    static Routine SkipFramesRoutine(Callback<void()> cb, int32_t framesCountToSkip);

    void OnEnable() override {} // unlike its base: once gone, it stays gone
    void OnStart() override;
    void OnFrame() override;

private:
    float _deltaTime = 0, _lastTime = 0, _smoothDeltaTime = 0;
};

// A wait of real time that others can ask whether it is over.
class WaitForSecondsUnscaled {
public:
    explicit WaitForSecondsUnscaled(float in_waitTime);
    bool keepWaiting() const;

private:
    float m_waitTillTime;
};

} // namespace orvanta
