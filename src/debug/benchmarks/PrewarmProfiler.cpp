/*
 * Gathers two kinds of records: a history of prewarm runs with their times and load counts, and,
 * while FillsData is set, one entry per asset address that joins its prewarming with the game's
 * later requests. HasError then judges an entry by its flags.
 */
#include "debug/benchmarks/PrewarmProfiler.h"

#include "engine/base/Container.h"
#include "engine/base/tasks/Time.h"

namespace orvanta {

void PrewarmProfiler::RecordPrewarmStart(orvanta::MapState mapState) {
    // A start during a run replaces the unfinished record, which then never reaches the history.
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

void PrewarmProfiler::RecordPrewarm(std::string_view address, std::string_view label, double milliseconds, bool found) {
    if (!FillsData) return;
    PrewarmData& asset = Data[std::string(address)];
    asset.Label = label;
    // Keeps the slowest load: 12 ms followed by 3 ms stays 12.
    asset.PrewarmDuration = std::max(asset.PrewarmDuration, milliseconds);
    asset.PrewarmSuccess = found;
    // One load within a run is enough; a later one outside it doesn't make the asset late.
    asset.PrewarmedDuringPrewarm |= _record.has_value();
}

void PrewarmProfiler::RecordPrefabRequest(std::string_view path, bool found) {
    if (!FillsData) return;
    PrewarmData& asset = Data[std::string(path)];
    asset.Requested = true;
    asset.RequestSuccess |= found;
}

bool PrewarmProfiler::PrewarmData::HasError(Error error) const {
    switch (error) {
    case Error::None:
        // As a filter, None lets every asset through.
        return true;
    case Error::Unused:
        return !Requested;
    case Error::NotFound:
        return Requested && !RequestSuccess;
    case Error::LatePrewarm:
        return PrewarmSuccess && !PrewarmedDuringPrewarm;
    }
    return false;
}

static const RegisteredService<PrewarmProfiler> service;

} // namespace orvanta
