#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class SyncData;

class BenchmarkManager {
public:
    void StartBenchmark(bool withExitGame);
    void ControlBenchmarkCompletedEvent();
    void RememberBenchmarkPerfSettings(const Ref<SyncData>& response);
    bool _isBenchmarkNow = false;
};

} // namespace orvanta
