/*
 * Measures the frame rate in windows of half a second and passes it on to the overlay, the
 * performance monitor and the statistics. OnFrame collects frames and EndWindow publishes their
 * mean in the static _fps, which the routines and AverageFpsRecorder then read. Construct has to
 * come before Init, which takes the canvas from it and starts the three routines. While a blur
 * screen or preloader covers the game, frames don't count.
 */
#include "render/quality/FpsCounter.h"

#include "app/managers/BlurScreenManager.h"
#include "config/Names.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "debug/console/DebugTool.h"
#include "engine/base/ClassInfo.h"
#include "engine/base/Maths.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Time.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Application.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Resources.h"
#include "engine/ui/text/Text.h"
#include "model/rules/LibProcessor.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "platform/statistics/StatSender.h"
#include "render/quality/DeviceFeatures.h"
#include "render/quality/PerformanceMonitor.h"
#include "ui/controls/Graph.h"
#include "ui/forms/UICanvas.h"
#include "ui/forms/UICanvases.h"
#include "visuals/camera/GameCamera.h"

namespace orvanta {

static const Registered<FpsCounter> registered;
static const Registered<Statistics> registeredOverlay;
static constexpr std::string_view EnabledKey = GlobalConstants::PlayerKeys::FPS_COUNTER_KEY;

void Statistics::SetInfo(std::string_view text) {
    // A text that comes while the overlay is hidden is dropped, not kept for later.
    if (info && IsActiveAndEnabled()) {
        info->SetText(text);
    }
}

void Statistics::SetFps(float fps) {
    fpsGraph->AddPoint(fps);
}

void Statistics::SetMinFps(float fps) {
    minFpsGraph->AddPoint(fps);
}

void Statistics::SetMEM(float mem) {
    memGraph->AddPoint(mem);
}

void Statistics::ShowGraphs(bool show) {
    DisableLogicalGroup("graph");
    if (show) {
        EnableLogicalGroup("graph");
    }
}

static bool IsScreenFree() {
    return StaticDependenciesHolder::BlurScreenManager->IsBlurScreenOrPreloaderNotActive();
}

bool FpsCounter::FPSEnabled() {
    // A missing key reads as 0, so the overlay stays hidden until someone turns it on.
    return StaticDependenciesHolder::StoredPrefsManager->GetInt(EnabledKey, 0) != 0;
}

// The overlay is optional: without its prefab or a canvas the measuring still runs, and later uses
// check _statistics first. A second call would start a second set of routines.
void FpsCounter::Init() {
    const Statistics* overlay = Resources::Load<Statistics>("Statistics");
    const UICanvas* canvas = _canvases != nullptr ? _canvases->TopCanvas() : nullptr;
    if (overlay != nullptr && canvas != nullptr) {
        _statistics = SceneObject::Instantiate(*overlay, canvas->GetTransform());
        _statistics->GetSceneObject().SetActive(FPSEnabled());
    }
    DebugTool::OnFpsInfoClicked.Add(this, &FpsCounter::FPSCheckBoxClicked);
    for (Routine (FpsCounter::*routine)() :
         {&FpsCounter::FpsRoutine, &FpsCounter::MemoryRoutine, &FpsCounter::StatRoutine}) {
        GetRoutines().Start((this->*routine)());
    }
    _timeLeft = UPDATE_INTERVAL;
    // OnFrame ignores frames until this is set.
    _initialized = true;
}

void FpsCounter::FPSCheckBoxClicked(Value value) {
    const bool enabled = value.ToBool();
    if (_statistics) {
        _statistics->GetSceneObject().SetActive(enabled);
    }
    // The choice is stored even when there is no overlay, so the next Init finds it.
    StaticDependenciesHolder::StoredPrefsManager->SetInt(EnabledKey, enabled ? 1 : 0);
}

// Shows the overlay for now without touching the stored preference.
void FpsCounter::ShowGraph() {
    if (_statistics) {
        _statistics->GetSceneObject().SetActive(true);
        _statistics->ShowGraphs(true);
    }
}

void FpsCounter::Add(float seconds) {
    _totalTime += static_cast<double>(seconds);
    ++_timeCalls;
}

void FpsCounter::AddCounter(int32_t count) {
    _totalCount += count;
    ++_countCalls;
}

void FpsCounter::OnFrame() {
    // A cover only halts the window. What was summed before it stays and is carried on afterwards.
    if (!_initialized || !IsScreenFree()) {
        return;
    }
    // Unscaled time keeps a changed game speed from altering the measured rate.
    _timeLeft -= Time::UnscaledDelta();
    const float rate = 1 / Time::UnscaledDelta();
    // This leads to a mean of the rates, not to frames divided by time. Frames of 0.125 and 0.5
    // seconds have the rates 8 and 2, which gives 5, while two frames in 0.625 seconds would be
    // 3.2.
    _sum += rate;
    ++_frames;
    _lowest = std::min(_lowest, rate);
    if (_timeLeft <= 0) {
        EndWindow();
    }
}

// OnFrame calls this right after counting a frame, so _frames is at least 1 in the division. Time
// beyond the half second isn't carried into the next window.
void FpsCounter::EndWindow() {
    _fps = _sum / static_cast<float>(_frames);
    if (_statistics) {
        _statistics->SetFps(_fps);
        _statistics->SetMinFps(_lowest);
        _statistics->SetMEM(
            _memoryManagement != nullptr ? static_cast<float>(_memoryManagement->CurrentStat().GetMemoryMb()) : 0);
    }
    _sum = 0;
    _frames = 0;
    _timeLeft = UPDATE_INTERVAL;
    // Starting from the largest float lets the first frame of the next window set the lowest rate.
    _lowest = std::numeric_limits<float>::max();
}

// Means over two seconds, from which the performance monitor raises or lowers the load.
Routine FpsCounter::FpsRoutine() {
    float start = Time::Now(), sum = 0;
    int32_t count = 0;
    for (;;) {
        // A cover noticed here throws away the span so far, so the monitor isn't judged by samples
        // from before it.
        while (!IsScreenFree()) {
            start = Time::Now();
            sum = 0;
            count = 0;
            co_yield Step();
        }
        co_yield Step::Seconds(UPDATE_INTERVAL, TimeKind::Real);
        sum += _fps;
        ++count;
        const Camera* camera = StaticDependenciesHolder::GameCamera->MainCamera();
        // Without an enabled main camera the clock starts again, so the check below fails and the
        // monitor isn't told. The samples still go on adding up.
        if (camera == nullptr || !camera->Enabled()) {
            start = Time::Now();
        }
        if (Time::Now() - start > AVERAGE_FPS_INTERVAL) {
            start = Time::Now();
            StaticDependenciesHolder::PerformanceMonitor->UpdateStatus(sum / static_cast<float>(count));
            sum = 0;
            count = 0;
        }
    }
}

// Waits for a free screen only once, then goes on through later covers. _memoryStat points into
// MemoryManagement and is no copy, so that object has to outlive its readers.
Routine FpsCounter::MemoryRoutine() {
    while (!IsScreenFree()) {
        co_yield Step();
    }
    for (;;) {
        if (_memoryManagement != nullptr) {
            _memoryStat = &_memoryManagement->CurrentStat();
        } else {
            zoLog::Error(this, "_memoryManagement is null!");
        }
        co_yield Step::Seconds(1, TimeKind::Real);
    }
}

Routine FpsCounter::StatRoutine() {
    while (Application::IsPlaying()) {
        if (!IsScreenFree()) {
            co_yield Step();
            continue;
        }
        // Read anew before each wait: once the device becomes known, the pause grows from 30 to
        // 120 seconds, but a wait already begun keeps its length.
        const bool known = DeviceFeatures::type == DeviceType::known;
        co_yield Step::Seconds(known ? sendTimeForKnownDevice : sendTimeForUnknownDevice, TimeKind::Game);
        SendReport();
    }
}

void FpsCounter::SendReport() {
    if (_memoryManagement == nullptr) {
        return;
    }
    constexpr int64_t megabyte = 1'048'576;
    const MemoryManagement::Stat& memory = _memoryManagement->CurrentStat();
    StatSender& sender = *StaticDependenciesHolder::StatSender;
    LibProcessor& processor = *StaticDependenciesHolder::LibProcessor;
    sender.SendMem(memory.GetMemoryMb());
    // The rate goes out in thousandths as a whole number: 60 is sent as 60000.
    sender.SendFPS(StaticDependenciesHolder::PerformanceMonitor->CurrentStatus(), Maths::ToInt(_fps * 1000),
                   processor.current_view_cc_level(), processor.level(),
                   memory.Engine.TotalAllocatedMemoryLong.Average() / megabyte,
                   memory.Engine.ManagedHeapSizeLong.Average() / megabyte);
}

void AverageFpsRecorder::Start() {
    // A fresh state for each run keeps an earlier recording from writing into this one. The last
    // window's rate stands in as the average until the first frame is added.
    _state = std::make_shared<State>();
    _state->average = FpsCounter::FPS();
    Record(_state, _recording.Restart()).Forget();
}

// The state is kept, so the mean can still be read after stopping.
void AverageFpsRecorder::Stop() {
    _recording.Cancel();
}

// Static, with shared ownership of the state, so that a recording still waiting for its frame
// never touches a recorder that is gone.
Task<> AverageFpsRecorder::Record(std::shared_ptr<State> state, CancellationToken token) {
    while (!token.IsCancelled()) {
        // A rate of 0 means that no window is full yet, and it would pull the mean down.
        if (const float fps = FpsCounter::FPS(); !Maths::Nearly(fps, 0)) {
            state->sum += fps;
            state->average = state->sum / static_cast<float>(++state->count);
        }
        co_await Frame::Next(token).Quietly();
    }
}

} // namespace orvanta
