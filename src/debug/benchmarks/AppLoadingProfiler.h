#pragma once

#include "engine/base/DateTime.h"
#include "engine/base/OrderedMap.h"

namespace orvanta {

enum class ObjectPrefabType : int32_t;
enum class ObjectSource : int32_t;

struct PoolStat { // requests to the object pool, by where the object came from
    int32_t LoadPoolRequests = 0, InstantiatePoolRequests = 0, ReusePoolRequests = 0;
    int32_t Sum() const { return LoadPoolRequests + InstantiatePoolRequests + ReusePoolRequests; }
    std::string Result() const; // "" without any request
    void AddRequest(ObjectSource source);
};

// Times the program's start, step by step, until the first map is ready. Once in a run.
class AppLoadingProfiler {
public:
    explicit AppLoadingProfiler(LoggerOf<AppLoadingProfiler>& logger) : _logger(logger) {}

    void StartRecord();
    void RecordStateStart(std::string_view state); // and the end of the step before
    void RecordObjectIntatiation(int32_t code, double durationMs);
    void RecordPrefabPrewarm(const std::string& address, double durationMs);
    void EndRecord();

    std::string Result() const;
    std::string InstantiationStats() const;
    std::string PrewarmStats() const;
    static int64_t MemoryUsage(); // megabytes

private:
    struct AppStartStateData {
        std::string State;
        DateTime Time; // of its end
        float Memory = 0;
    };
    bool IsRecording() const { return _started && !_ended; }
    void FillCurrentState();
    void OnObjectRequested(const std::string& code, const std::string& assetVersion, ObjectPrefabType type,
                           ObjectSource source);

    LoggerOf<AppLoadingProfiler>& _logger;
    std::vector<AppStartStateData> _states;
    PoolStat _poolStat;
    OrderedMap<int32_t, std::vector<double>> _objectInstancingData;
    OrderedMap<std::string, double> _prefabPrewarmTime;
    DateTime _startTime, _endTime;
    bool _started = false, _ended = false;
};

} // namespace orvanta
