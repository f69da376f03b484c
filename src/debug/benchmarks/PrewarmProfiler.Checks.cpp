/*
 * Runs the profiler's own checks: each shows worlds or a battle while a Recording is alive, and
 * returns the data gathered meanwhile. The checks of buildings, heroes and units at home end up in
 * CheckWorlds, which loads one world after another through a MapLoadHelper. The units in battle go
 * another way, with a benchmark replay changed to deploy them. All of them share the profiler's
 * Data and FillsData, so only one may run at a time.
 */
#include "debug/benchmarks/PrewarmProfiler.h"

#include "app/root/App.h"
#include "app/root/AppGlobalState.h"
#include "config/ConfigLoader.h"
#include "config/ConfigQueryHelpers.h"
#include "core/services/StaticDependenciesHolder.h"
#include "debug/benchmarks/BattleEndAwaiter.h"
#include "debug/benchmarks/Benchmark.h"
#include "debug/benchmarks/MapLoadHelper.h"
#include "debug/benchmarks/SyntheticWorlds.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Strings.h"
#include "engine/scene/Resources.h"
#include "engine/scene/TextAsset.h"
#include "model/world/LibModel.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/SyncData.h"
#include "sync/records/SystemResponse.h"

namespace orvanta {

using Findings = PrewarmProfiler::Findings;

namespace {

// Ties FillsData to a scope, so that it goes off on a normal end, a cancelled wait and an
// exception alike. The pause of the command queue is not lifted with it.
class Recording { // of what is prewarmed and requested, while it lives
public:
    explicit Recording(PrewarmProfiler& profiler) : _profiler(profiler) {
        _profiler.Data.clear();
        _profiler.FillsData = true;
        Holder::SyncQueue->Set__DebugPause(true); // No command of these worlds may reach the server.
    }
    ~Recording() { _profiler.FillsData = false; }
    // Moves the findings out and leaves Data empty. Call it while the object lives, after the last
    // wait whose requests should count.
    Findings Take() { return std::exchange(_profiler.Data, {}); }

private:
    PrewarmProfiler& _profiler;
};

SyntheticWorlds Source() {
    return {*Holder::ConfigLoader, *Holder::ConfigQueryHelpers, *Holder::LibModel->our_world};
}

SyntheticWorlds::Worlds WorldsWithBuildings() {
    const SyntheticWorlds source = Source();
    std::vector<int32_t> codes;
    // Only keys that read as a number other than 0 count as building codes: "12" gives 12, "abc"
    // and "0" give none.
    for (const auto& [key, item] : source.Section("items", "Failed to load buildings config"))
        if (const int32_t code = Strings::ParseInt(key).value_or(0)) codes.push_back(code);
    SyntheticWorlds::Worlds worlds;
    for (const Ref<Dictionary>& map : source.GetMapsWithBuildings(codes)) {
        // The list is complete before any world is loaded, so each map needs a world of its own.
        worlds.push_back(source.GetWorldCopy());
        worlds.back()->Remove("heroes");
        worlds.back()->Set("map", map);
        worlds.back()->Set("preview", true);
    }
    return worlds;
}

Ref<SyncData> FirstBattleOfBenchmark() {
    const TextAsset* text = Resources::Load<TextAsset>("Tests/benchmark");
    if (!text) throw InvalidOperationError("Failed to load Tests/benchmark");
    // No value means that the text could not be read; a text that was read but holds no battle is
    // caught two lines below.
    const std::optional<std::vector<Ref<SyncData>>> replays = Benchmark::ReadReplays(text->Text());
    if (!replays) throw InvalidOperationError("Failed to deserialize Tests/benchmark");
    if (replays->empty() || !replays->front()) throw InvalidOperationError("Failed to get replace");
    return replays->front();
}

} // namespace

// Owns its list of worlds for as long as the coroutine runs, so callers may pass temporaries. With
// an empty list the findings are empty too, unless the game records something in the meantime.
Task<Findings> PrewarmProfiler::CheckWorlds(std::vector<Ref<Dictionary>> worlds, AppState appState,
                                            CancellationToken token) {
    // Declared before the helper and so destroyed after it: recording goes on until the helper has
    // taken its handlers off.
    Recording recording(*this);
    MapLoadHelper loadHelper(*Holder::AppGlobalState);
    for (const Ref<Dictionary>& world : worlds) {
        co_await loadHelper.Load(world, appState, token);
        // Load swallows a cancellation itself, so this delay is what ends the loop. The break
        // leads to Take, and the worlds shown so far still give their findings.
        if (co_await Frame::Delay(3, TimeKind::Game, token).Quietly()) break;
    }
    co_return recording.Take();
}

// No coroutine: the worlds are built during the call, and a missing buildings config throws here
// at the caller, before there is a task or a recording. CheckHeroes works the same way.
Task<Findings> PrewarmProfiler::CheckBuildings(AppState appState, CancellationToken token) {
    return CheckWorlds(WorldsWithBuildings(), appState, std::move(token));
}

Task<Findings> PrewarmProfiler::CheckHeroes(AppState appState, CancellationToken token) {
    return CheckWorlds(Source().CreateWorldsForAllHeroes(), appState, std::move(token));
}

Task<Findings> PrewarmProfiler::CheckBuildingsInBattle(CancellationToken token) {
    return CheckBuildings(AppState::Battle, std::move(token));
}

Task<Findings> PrewarmProfiler::CheckBuildingsInBuilder(CancellationToken token) {
    return CheckBuildings(AppState::Builder, std::move(token));
}

Task<Findings> PrewarmProfiler::CheckHeroesInBattle(CancellationToken token) {
    return CheckHeroes(AppState::Battle, std::move(token));
}

Task<Findings> PrewarmProfiler::CheckHeroesInBuilder(CancellationToken token) {
    return CheckHeroes(AppState::Builder, std::move(token));
}

Task<Findings> PrewarmProfiler::CheckUnitsInBuilder(CancellationToken token) {
    const SyntheticWorlds source = Source();
    const Ref<Dictionary> army = source.GetArmy(), world = source.GetWorldCopy(), factories = New<Dictionary>();
    world->Remove("heroes");
    world->Set("army", army);
    // The map's maker gets the same dictionary that is stored as factory_units below, so the map
    // and the units of its factories belong together.
    world->Set("map", source.GetMapWithFactories(*army, *factories));
    world->Set("factory_units", factories);
    world->Set("preview", false);
    // One world is a list of one, so it also gets the three seconds of game time that CheckWorlds
    // grants after loading.
    return CheckWorlds({world}, AppState::Builder, std::move(token));
}

// The first battle of the benchmark, with one of every unit.
Task<Findings> PrewarmProfiler::CheckUnitsInBattle(CancellationToken token) {
    // Read before the recording starts, so a benchmark that can't be loaded throws while the
    // profiler and the command queue are still untouched.
    const Ref<SyncData> response = FirstBattleOfBenchmark();
    response->system->replay_length = 36000;
    response->system->session_id = "new_session";
    response->camera_waypoints = New<Dictionary>();
    response->deployed_units = Source().GetDeployUnits();
    Recording recording(*this);
    App::ResetObjectsPool = true;
    BattleEndAwaiter battle;
    co_await battle.SimulateBattle(response, std::move(token));
    co_return recording.Take();
}

} // namespace orvanta
