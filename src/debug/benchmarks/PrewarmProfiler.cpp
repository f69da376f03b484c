#include "debug/benchmarks/PrewarmProfiler.h"

#include "engine/base/Container.h"
#include "engine/base/tasks/Time.h"

namespace orvanta {

void PrewarmProfiler::RecordPrewarmStart(orvanta::MapState mapState) {
    _record = PrewarmRecord{mapState, Time::Real(), 0, 0};
}

void PrewarmProfiler::RecordPrewarmEnd() {
    if (!_record) return;
    _record->EndTime = Time::Real();
    PrewarmHistory.push_back(*_record);
    _record.reset();
}

void PrewarmProfiler::RecordPrefabPrewarmStart(std::string_view, std::string_view) {
    if (_record) ++_record->Count;
}

static const RegisteredService<PrewarmProfiler> service;

} // namespace orvanta
