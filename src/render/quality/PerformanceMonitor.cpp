/*
 * Turns averaged frame rates into a status from 0 (High) to 2 (Low) and carries it from one run to
 * the next in the player's prefs. UpdateStatus takes a reading and moves the status by one level
 * at most, except on low-memory devices, which go straight to Low. Changes go through
 * SetCurrentStatus, which raises StatusChanged, while loading the saved status does not. Construct
 * has to come before UpdateStatus and the loading, since both use the pointers it sets.
 */
#include "render/quality/PerformanceMonitor.h"

#include "app/root/AppGlobalState.h"
#include "app/root/AppViews.h"
#include "config/Feature.h"
#include "config/Names.h"
#include "engine/base/Container.h"
#include "engine/base/Log.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Fields.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "render/quality/DeviceFeatures.h"
#include "render/quality/FpsCounter.h"
#include "sync/queue/SyncQueue.h"
#include "views/base/BuilderMapView.h"
#include "views/battle/BattleMapView.h"

namespace orvanta {

static const Registered<PerformanceMonitor> registered;
constexpr std::string_view statusKey = GlobalConstants::PlayerKeys::LAST_PERFORMANCE_STATUS_KEY;

PerformanceMonitor::PerformanceMonitor() = default;
PerformanceMonitor::~PerformanceMonitor() = default;

void PerformanceMonitor::Construct(AppViews& appViews, SyncQueue& syncQueue, PlayerPrefsManager& playerPrefsManager,
                                   LoggerOf<PerformanceMonitor>& logger) {
    _appViews = &appViews;
    _syncQueue = &syncQueue;
    _playerPrefsManager = &playerPrefsManager;
    _logger = &logger;
    // While a sync is in progress, the handler's flag makes UpdateStatus ignore its readings.
    AppGlobalState::SyncIsInProgressChanged.Add(this, &PerformanceMonitor::OnSyncInProgress);
}

// ---- The status

void PerformanceMonitor::OnStatusChanged() {
    if (Feature::TestServer())
        _logger->Write(LogLevel::Information, Format("LOD Changed. Current Performance Status: {0}", _currentStatus));
    StatusChanged();
}

void PerformanceMonitor::SetCurrentStatus(int32_t status) {
    // The new value is stored before the comparison, so listeners of StatusChanged already read
    // it. Setting the same status again raises nothing.
    if (std::exchange(_currentStatus, status) != status) OnStatusChanged();
}

bool PerformanceMonitor::IsMapSettled() const {
    const MapView* view = _appViews->CityMapView();
    // The battle map counts only when there is no city map. With neither, the map is not settled
    // and the status stays.
    if (!view) view = _appViews->BattleMapView();
    return view && view->Initialized &&
           _syncQueue->ServerTime() - view->SceneLoadedTime() >= MIN_TIME_SCENE_ACTIVE_TO_START_UPDATING_PERFORMANCE;
}

void PerformanceMonitor::UpdateStatus(float averageFps) {
    if (!ChangeStatusInUpdateStatus || _waitsForWorld || !IsMapSettled()) return;
    if (DeviceFeatures::IsLowMemoryDevice) {
        if (_currentStatus == PerformanceStatus::Low) return;
        SetCurrentStatus(PerformanceStatus::Low);
    } else if (averageFps > FPS_TO_DECREASE_STATUS_LEVEL && _currentStatus > PerformanceStatus::High) {
        // Ten fast readings only raise the counter and return; the eleventh makes it 11 > 10 and
        // moves, say, status 2 to 1.
        if (++_highPerfCounter <= PERF_DECREASE_COUNTER) return;
        SetCurrentStatus(_currentStatus - 1);
        _logger->Write(LogLevel::Debug, Format("Performance status decreased to {0}", _currentStatus));
    } else if (averageFps < FPS_TO_INCREASE_STATUS_LEVEL && _currentStatus < PerformanceStatus::Low) {
        SetCurrentStatus(_currentStatus + 1);
        _logger->Write(LogLevel::Debug, Format("Performance status increased to {0}", _currentStatus));
    }
    // Reached after a step, and also by a reading from 18 to 29, which changes no status but
    // breaks the row of fast ones.
    _highPerfCounter = 0;
}

bool PerformanceMonitor::DisableRTT() {
    // A rate of 0 does not count as slow.
    return FpsCounter::FPS() > 0 && FpsCounter::FPS() < FPS_TO_STOP_RTT_IN_SHOP;
}

// ---- From run to run

void PerformanceMonitor::LoadLastPerformanceStatus() {
    const std::optional<int32_t> saved = _playerPrefsManager->GetIntValue(statusKey);
    if (!saved) return;
    _currentStatus = std::clamp(*saved, 0, 2); // It indexes tables of three.
    _logger->Write(LogLevel::Information, Format("LoadLastPerformanceStatus -> _currentStatus: {0}", _currentStatus));
}

void PerformanceMonitor::SaveLastPerformanceStatus() const {
    // A pause or quit can arrive before Construct has set the pointer.
    if (_playerPrefsManager) _playerPrefsManager->SetInt(statusKey, _currentStatus);
}

void PerformanceMonitor::OnApplicationPause(bool paused) {
    if (_logger) _logger->Write(LogLevel::Debug, Format("OnApplicationPause: {0}", paused));
    if (paused) SaveLastPerformanceStatus();
}

} // namespace orvanta
