#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

enum class AppState : int32_t;
enum class MapState : int32_t;

class PrewarmProfiler { // what was prewarmed, and what the game then asked for
public:
    struct PrewarmRecord {
        orvanta::MapState MapState{};
        float StartTime = 0, EndTime = 0; // real seconds since the start
        int32_t Count = 0;                // loads begun meanwhile
    };
    std::vector<PrewarmRecord> PrewarmHistory; // the oldest first

    enum class Error : int32_t { None = 0, Unused = 1, NotFound = 2, LatePrewarm = 3 };
    struct PrewarmData {            // of one asset
        double PrewarmDuration = 0; // milliseconds
        bool PrewarmedDuringPrewarm = false, Requested = false, RequestSuccess = false, PrewarmSuccess = false;
        std::string Label;
        bool HasError(Error error) const;
    };
    using Findings = std::map<std::string, PrewarmData, std::less<>>; // by address
    Findings Data;
    bool FillsData = false; // for the checks of the debug menu alone

    void RecordPrewarmStart(MapState mapState);
    void RecordPrewarmEnd();
    void RecordPrefabPrewarmStart(std::string_view address, std::string_view label);
    void RecordPrewarm(std::string_view address, std::string_view label, double milliseconds, bool found);
    void RecordPrefabRequest(std::string_view path, bool found);

    // Each loads worlds that hold everything of one kind, and tells what the game prewarmed and requested meanwhile.
    // The last of these worlds stays on screen, and the game sends no more commands until its next start.
    Task<Findings> CheckBuildingsInBattle(CancellationToken token);
    Task<Findings> CheckBuildingsInBuilder(CancellationToken token);
    Task<Findings> CheckHeroesInBattle(CancellationToken token);
    Task<Findings> CheckHeroesInBuilder(CancellationToken token);
    Task<Findings> CheckUnitsInBattle(CancellationToken token);
    Task<Findings> CheckUnitsInBuilder(CancellationToken token);

private:
    Task<Findings> CheckBuildings(AppState appState, CancellationToken token);
    Task<Findings> CheckHeroes(AppState appState, CancellationToken token);
    Task<Findings> CheckWorlds(std::vector<Ref<Dictionary>> worlds, AppState appState, CancellationToken token);
    std::optional<PrewarmRecord> _record; // the run that goes on
};

} // namespace orvanta
