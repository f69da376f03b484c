#pragma once

#include "engine/base/Event.h"
#include "engine/scene/Component.h"

namespace orvanta {

class AppViews;
class PlayerPrefsManager;
class SyncQueue;
template <class T> class LoggerOf;

struct PerformanceStatus {
    static constexpr int32_t High = 0, Medium = 1, Low = 2;
};

// Turns the frame rate into one of three statuses. All that may be cheaper on slow devices reads its limits here.
class PerformanceMonitor : public Component {
public:
    static constexpr int32_t HIGH_PERFORMANCE_ANIMATIONS = std::numeric_limits<int32_t>::max(),
                             MEDIUM_PERFORMANCE_ANIMATIONS = 5, LOW_PERFORMANCE_ANIMATIONS = 2;
    static constexpr int32_t FPS_TO_INCREASE_STATUS_LEVEL = 18, FPS_TO_DECREASE_STATUS_LEVEL = 29;
    static constexpr float FPS_TO_STOP_RTT_IN_SHOP = 19;
    static constexpr int32_t PERF_DECREASE_COUNTER = 10;
    static constexpr int64_t MIN_TIME_SCENE_ACTIVE_TO_START_UPDATING_PERFORMANCE = 10000; // ms
    static constexpr std::array<int32_t, 3> BOTS_LIMIT{10, 2, 1}, FX_IN_FRAME_LIMIT{5, 3, 1}, FX_DEFAULT_TTL{10, 5, 1},
        ANIMATIONS_ALLOWED{HIGH_PERFORMANCE_ANIMATIONS, MEDIUM_PERFORMANCE_ANIMATIONS, LOW_PERFORMANCE_ANIMATIONS};
    static constexpr std::array<float, 3> FRAME_DEFAULT_BUDGET{25, 15, 10}; // ms

    PerformanceMonitor();
    ~PerformanceMonitor() override;
    void Construct(AppViews& appViews, SyncQueue& syncQueue, PlayerPrefsManager& playerPrefsManager,
                   LoggerOf<PerformanceMonitor>& logger);
    void OnApplicationPause(bool paused) override;
    void OnApplicationQuit() override { SaveLastPerformanceStatus(); }

    int32_t CurrentStatus() const { return _currentStatus; } // higher is a lighter load
    void SetCurrentStatus(int32_t status);
    Event<> StatusChanged;
    int32_t MaxBots() const { return BOTS_LIMIT[Index()]; }
    int32_t FxInFrameLimit() const { return FX_IN_FRAME_LIMIT[Index()]; }
    int32_t FxDefaultTtl() const { return FX_DEFAULT_TTL[Index()]; } // frames
    float FrameDefaultBudget() const { return FRAME_DEFAULT_BUDGET[Index()]; }
    int32_t AnimationsAllowedForCurrentPerformance() const { return ANIMATIONS_ALLOWED[Index()]; }

    bool ChangeStatusInUpdateStatus = true; // false: somebody holds it
    // One slow reading is a step down, eleven fast ones in a row a step up.
    void UpdateStatus(float averageFps);
    void LoadLastPerformanceStatus();
    void SaveLastPerformanceStatus() const;
    static bool DisableRTT(); // too slow for turning models in the interface

private:
    size_t Index() const { return size_t(std::clamp(_currentStatus, PerformanceStatus::High, PerformanceStatus::Low)); }
    bool IsMapSettled() const;
    void OnSyncInProgress(bool inProgress) { _waitsForWorld = inProgress; }
    void OnStatusChanged();

    AppViews* _appViews = nullptr;
    SyncQueue* _syncQueue = nullptr;
    PlayerPrefsManager* _playerPrefsManager = nullptr;
    LoggerOf<PerformanceMonitor>* _logger = nullptr;
    int32_t _currentStatus = PerformanceStatus::High;
    int32_t _highPerfCounter = 0; // fast readings in a row
    bool _waitsForWorld = false;
    BOOST_DESCRIBE_CLASS(PerformanceMonitor, (), (), (), ())
};

} // namespace orvanta
