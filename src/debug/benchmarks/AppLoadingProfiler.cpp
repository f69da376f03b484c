/*
 * Measures how long the program's loading takes, split into named states, and gathers pool
 * requests, instantiation times and prewarm times beside them. StartRecord opens the recording,
 * each RecordStateStart closes the state before it and opens the next, and EndRecord closes the
 * last one. Outside that span the Record methods do nothing. The report methods turn what was
 * gathered into text, and Result needs the end time that EndRecord sets.
 */
#include "debug/benchmarks/AppLoadingProfiler.h"

#include "config/Feature.h"
#include "engine/base/Container.h"
#include "engine/base/Log.h"
#include "engine/base/text/Format.h"
#include "render/pools/ObjectsPool.h"
#include "render/quality/MemoryManagement.h"

namespace orvanta {

namespace {

float Seconds(TimeSpan span) {
    return static_cast<float>(span.TotalMilliseconds()) / 1000;
}

struct Row {
    std::string Code;
    size_t Count;
    double Duration;
};

// The sort is stable, so rows of equal duration keep the order in which they were added.
void SortByDuration(std::vector<Row>& rows) {
    std::stable_sort(rows.begin(), rows.end(), [](const Row& a, const Row& b) { return a.Duration > b.Duration; });
}

// Drops the fraction, so 12.9 gives 12. NaN and infinity are caught first, since casting them to
// an integer is undefined in C++.
int32_t Whole(double value) {
    return std::isfinite(value) ? static_cast<int32_t>(value) : std::numeric_limits<int32_t>::min();
}

} // namespace

std::string PoolStat::Result() const {
    // Leaving here on an empty sum also keeps share from dividing by zero. With 1 loaded, 1
    // instantiated and 2 reused objects the shares are 25%, 25% and 50%.
    if (Sum() == 0) return "";
    const auto share = [this](int32_t count) { return static_cast<float>(count) * 100 / static_cast<float>(Sum()); };
    return Format("POOL: {0} total / {1:0.##}% loaded / {2:0.##}% instantiate / {3:0.##}% reuse", Sum(),
                  share(LoadPoolRequests), share(InstantiatePoolRequests), share(ReusePoolRequests));
}

void PoolStat::AddRequest(ObjectSource source) {
    switch (source) {
    case ObjectSource::Reuse:
        ++ReusePoolRequests;
        break;
    case ObjectSource::Loaded:
        ++LoadPoolRequests;
        break;
    case ObjectSource::Instantiated:
        ++InstantiatePoolRequests;
        break;
    }
}

void AppLoadingProfiler::OnObjectRequested(const std::string&, const std::string&, ObjectPrefabType,
                                           ObjectSource source) {
    _poolStat.AddRequest(source);
}

// Falls back to the managed heap's size when the total reads 0. The integer division drops part
// megabytes: 1572864 bytes give 1.
int64_t AppLoadingProfiler::MemoryUsage() {
    const int64_t allocated = ProfilerData::GetTotalAllocatedMemoryLong();
    return (allocated != 0 ? allocated : ProfilerData::GetManagedHeapSizeLong()) / 1048576;
}

void AppLoadingProfiler::StartRecord() {
    // Neither flag is reset, so a second call does nothing, even after EndRecord, and the handler
    // is added once.
    if (std::exchange(_started, true)) return;
    _startTime = DateTime::LocalNow();
    ObjectsPool::instance().RequestObjectEvent.Add(this, &AppLoadingProfiler::OnObjectRequested);
}

void AppLoadingProfiler::RecordStateStart(std::string_view state) {
    if (!IsRecording()) return;
    FillCurrentState();
    // The new state's time and memory stay blank until FillCurrentState sets them at its end.
    _states.push_back({std::string(state), DateTime(), 0});
}

void AppLoadingProfiler::FillCurrentState() {
    if (_states.empty()) return;
    _states.back().Memory = static_cast<float>(MemoryUsage());
    _states.back().Time = DateTime::LocalNow();
}

void AppLoadingProfiler::RecordObjectIntatiation(int32_t code, double durationMs) {
    // A code keeps all its durations, while RecordPrefabPrewarm keeps just the latest one for an
    // address.
    if (IsRecording()) _objectInstancingData[code].push_back(durationMs);
}

void AppLoadingProfiler::RecordPrefabPrewarm(const std::string& address, double durationMs) {
    if (IsRecording()) _prefabPrewarmTime[address] = durationMs;
}

void AppLoadingProfiler::EndRecord() {
    if (!IsRecording()) return;
    FillCurrentState();
    _ended = true;
    // Result, logged below, subtracts the start from this time, so it has to be set first.
    _endTime = DateTime::LocalNow();
    ObjectsPool::instance().RequestObjectEvent.Remove(this, &AppLoadingProfiler::OnObjectRequested);
    if (!Feature::TestServer()) return;
    _logger.Write(LogLevel::Debug, nullptr, "Loading stats: \n{0}", Result());
    _logger.Write(LogLevel::Debug, nullptr, "Prewarm stats: \n{0}", PrewarmStats());
}

std::string AppLoadingProfiler::Result() const {
    const float total = Seconds(_endTime - _startTime);
    std::string text =
        Format("<b>Game loading stats:</b> \nTotal loading time: <color=yellow>{0:0.##} sec</color>", total);
    text += Format("\nTotal loading memory: <color=yellow>{0:0.##} Mb</color>\n{1}",
                   _states.empty() ? 0.0f : _states.back().Memory, _poolStat.Result());
    // Time and memory are stored as they stood at each state's end, and these two turn them into
    // differences. If states end 2 and 5 seconds after the start and the total is 5, the rows show
    // 2 sec (40%) and 3 sec (60%). Both begin at 0, so the first row also holds the time before
    // the first state began, and all the memory in use at its end.
    float before = 0, memoryBefore = 0;
    for (size_t i = 0; i < _states.size(); ++i) {
        const float end = Seconds(_states[i].Time - _startTime);
        const float duration = end - std::exchange(before, end);
        const float memory = _states[i].Memory - std::exchange(memoryBefore, _states[i].Memory);
        text += Format("\n{0}. {1:0.##} sec ({2:0.##}%) <color=yellow>{3:0.##} Mb</color> | {4}",
                       static_cast<int32_t>(i + 1), duration, duration * 100 / total, memory, _states[i].State);
    }
    return text;
}

std::string AppLoadingProfiler::InstantiationStats() const {
    std::vector<Row> rows;
    double total = 0;
    for (const auto& [code, durations] : _objectInstancingData) {
        rows.push_back(
            {std::to_string(code), durations.size(), std::accumulate(durations.begin(), durations.end(), 0.0)});
        // Sums the exact values, so the total can exceed the printed rows: two rows of 1.6 ms
        // print 1 each, and the total prints 3.
        total += rows.back().Duration;
    }
    std::string text = Format("Total instantiation duration: {0} ms\n", Whole(total));
    SortByDuration(rows);
    for (size_t i = 0; i < rows.size(); ++i) {
        text += Format("{0}. Code: {1} | Time: {2} ms | Count: {3}\n", static_cast<int32_t>(i + 1), rows[i].Code,
                       Whole(rows[i].Duration), static_cast<int32_t>(rows[i].Count));
    }
    return text;
}

std::string AppLoadingProfiler::PrewarmStats() const {
    std::vector<Row> rows;
    for (const auto& [address, duration] : _prefabPrewarmTime) rows.push_back({address, 1, duration});
    SortByDuration(rows);
    std::string text = "<b>Prewarm time</b>\n";
    for (size_t i = 0; i < rows.size(); ++i) {
        text += Format("{0}. {1} | {2} ms\n", static_cast<int32_t>(i + 1), rows[i].Code, Whole(rows[i].Duration));
    }
    return text;
}

static const RegisteredService<AppLoadingProfiler> service;

} // namespace orvanta
