#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Routine.h"
#include "engine/scene/Component.h"
#include "render/quality/MemoryManagement.h"
#include "ui/forms/UIBase.h"

namespace orvanta {

class Graph;
class Text;
class UICanvases;

class Statistics : public UIBase { // the overlay of the frame-rate counter
public:
    Handle<Text> info;
    Handle<Graph> fpsGraph, memGraph, minFpsGraph;
    void SetInfo(std::string_view text);
    void SetFps(float fps);
    void SetMinFps(float fps);
    void SetMEM(float mem); // megabytes
    void ShowGraphs(bool show);
    BOOST_DESCRIBE_CLASS(Statistics, (UIBase), (info, fpsGraph, memGraph, minFpsGraph), (), ())
};

// Measures frame rate and memory all the time: for the performance monitor, for the overlay, and for the statistics.
class FpsCounter : public Component {
public:
    static constexpr float UPDATE_INTERVAL = 0.5f, AVERAGE_FPS_INTERVAL = 2, LOG_INTERVAL_SEC = 1;
    static constexpr float sendTimeForKnownDevice = 120, sendTimeForUnknownDevice = 30;

    void Construct(MemoryManagement& memoryManagement, UICanvases& canvases) {
        _memoryManagement = &memoryManagement;
        _canvases = &canvases;
    }
    void Init(); // once, at start-up

    static float FPS() { return _fps; } // of the last window; 0 before the first is full
    static const MemoryManagement::Stat* MemoryStat() { return _memoryStat; }
    static inline bool ENABLE_LOG = false;
    static bool FPSEnabled();
    void FPSCheckBoxClicked(Value value);
    void ShowGraph();

    static void Add(float seconds);        // path finding tells how long it took
    static void AddCounter(int32_t count); // and how much it did
    void OnFrame() override;

private:
    void EndWindow();
    Routine FpsRoutine();
    Routine MemoryRoutine();
    Routine StatRoutine();
    void SendReport();

    static inline float _fps = 0;
    static inline const MemoryManagement::Stat* _memoryStat = nullptr;
    static inline double _totalTime = 0;
    static inline int64_t _timeCalls = 0, _totalCount = 0, _countCalls = 0;

    MemoryManagement* _memoryManagement = nullptr;
    UICanvases* _canvases = nullptr;
    Handle<Statistics> _statistics;
    bool _initialized = false;
    float _timeLeft = UPDATE_INTERVAL, _sum = 0, _lowest = std::numeric_limits<float>::max();
    int32_t _frames = 0;
};

class AverageFpsRecorder { // the mean over any span; every frame counts once
public:
    ~AverageFpsRecorder() { Stop(); }
    void Start();
    void Stop();
    float AverageFps() const { return _state->average.value_or(FpsCounter::FPS()); }

private:
    struct State {
        int32_t count = 0;
        float sum = 0;
        std::optional<float> average;
    };
    static Task<> Record(std::shared_ptr<State> state, CancellationToken token);

    std::shared_ptr<State> _state = std::make_shared<State>();
    RunSlot _recording;
};

} // namespace orvanta
