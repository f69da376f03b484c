#pragma once

#include "core/collections/IScrollItemData.h"
#include "engine/base/Ref.h"

namespace orvanta {

class SyncData;

class BenchmarkManager {
public:
    void StartBenchmark(bool withExitGame);
    void ControlBenchmarkCompletedEvent();
    void ReportToBenchmarkWasPausedOrSpeedChanged();
    void RememberBenchmarkPerfSettings(const Ref<SyncData>& response);
    bool _isBenchmarkNow = false;
    std::vector<Ref<IScrollItemData>> BenchmarkResults; // They are the rows of the last run.
    void DestroyBenchmarkData();
};

} // namespace orvanta
