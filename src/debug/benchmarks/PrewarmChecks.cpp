/*
 * Loads made-up worlds into the running application while the prewarm profiler records, and hands
 * back what it recorded. Run switches the recording on, awaits one of the checks listed in All and
 * takes the data. The building and hero checks make a list of worlds and show them one after
 * another; the unit check at home shows a single world, and the one in battle plays a changed
 * benchmark replay. The records and their switch belong to the one shared profiler, so two checks
 * must not overlap.
 */
#include "debug/benchmarks/PrewarmChecks.h"

#include "app/root/App.h"
#include "app/root/AppGlobalState.h"
#include "app/root/AppViews.h"
#include "assets/resources/ResourceDownloadHandle.h"
#include "config/ConfigLoader.h"
#include "config/ConfigQueryHelpers.h"
#include "core/services/StaticDependenciesHolder.h"
#include "debug/benchmarks/Benchmark.h"
#include "debug/benchmarks/SyntheticWorlds.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Strings.h"
#include "model/world/LibModel.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/SyncData.h"
#include "sync/records/SystemResponse.h"
#include "views/base/BuilderMapView.h"
#include "views/battle/BattleMapView.h"

namespace orvanta {

using Holder = StaticDependenciesHolder;

// Dereferences the holder's services at each call, so the config and the player's own world must
// be there before a check begins.
static SyntheticWorlds Source() {
    return {*Holder::ConfigLoader, *Holder::ConfigQueryHelpers, *Holder::LibModel->our_world};
}

// The application shows the world as if the server had just sent it, once as a base and once as an opponent's.
static Task<> Load(Ref<Dictionary> world, AppState state, CancellationToken token) {
    ResourceDownloadHandle::Clear();
    App::ResetObjectsPool = true;
    SyncData& response = *Holder::AppGlobalState->LastResponse;
    const bool isHome = state == AppState::Builder;
    (isHome ? response.world : response.opponent) = std::move(world);
    const AppViews& views = *Holder::AppViews;
    // The old view stays up until the new one replaces it. Without this handle to compare with,
    // the wait below would end at once on the map already shown.
    const Handle<MapView> before = views.GetCurrentMapView();
    Holder::App->ReReceiveLastResponse(/*lastNeedWorld=*/false, /*lastOpponent=*/false);
    co_await Frame::Until(
        [&views, before, isHome] {
            const Handle<MapView> shown = views.GetCurrentMapView();
            // At home any new view will do; for an opponent's world the battle view must be there
            // as well.
            return shown && shown != before && (isHome || views.BattleMapView());
        },
        token);
}

// Takes the worlds by value, so that the coroutine owns them across its waits, whatever the caller
// does with its own list.
static Task<> CheckWorlds(SyntheticWorlds::Worlds worlds, AppState state, CancellationToken token) {
    for (const Ref<Dictionary>& world : worlds) {
        co_await Load(world, state, token);
        // What the world requests during these three seconds of game time is recorded too. A
        // cancelled delay leaves the loop, and Run still returns the findings so far.
        co_await Frame::Delay(3, TimeKind::Game, token);
    }
}

static Task<> CheckBuildings(AppState state, CancellationToken token) {
    const SyntheticWorlds source = Source();
    std::vector<int32_t> codes;
    // Keys that are no number, and the code 0, are left out: "12" gives 12, while "abc" and "0"
    // add nothing.
    for (const auto& [key, item] : source.Section("items", "Failed to load buildings config"))
        if (const int32_t code = Strings::ParseInt(key).value_or(0)) codes.push_back(code);
    SyntheticWorlds::Worlds worlds;
    for (const Ref<Dictionary>& map : source.GetMapsWithBuildings(codes)) {
        // Each map goes into a world of its own, because the whole list is built before the first
        // world is shown.
        worlds.push_back(source.GetWorldCopy());
        worlds.back()->Remove("heroes");
        worlds.back()->Set("map", map);
        worlds.back()->Set("preview", true);
    }
    co_await CheckWorlds(std::move(worlds), state, token);
}

static Task<> CheckHeroes(AppState state, CancellationToken token) {
    co_await CheckWorlds(Source().CreateWorldsForAllHeroes(), state, token);
}

// A Check is a plain function pointer that takes only a token, so the state is fixed by small
// functions like this one. They pass on the inner task and need no coroutine of their own.
static Task<> CheckBuildingsInBattle(CancellationToken token) {
    return CheckBuildings(AppState::Battle, std::move(token));
}
static Task<> CheckBuildingsInBuilder(CancellationToken token) {
    return CheckBuildings(AppState::Builder, std::move(token));
}
static Task<> CheckHeroesInBattle(CancellationToken token) {
    return CheckHeroes(AppState::Battle, std::move(token));
}
static Task<> CheckHeroesInBuilder(CancellationToken token) {
    return CheckHeroes(AppState::Builder, std::move(token));
}

static Task<> CheckUnitsInBuilder(CancellationToken token) {
    const SyntheticWorlds source = Source();
    const Ref<Dictionary> army = source.GetArmy(), world = source.GetWorldCopy(), factories = New<Dictionary>();
    world->Remove("heroes");
    world->Set("army", army);
    // The dictionary passed in here is the one stored as factory_units below, so the map and its
    // factories' units come from the same call.
    world->Set("map", source.GetMapWithFactories(*army, *factories));
    world->Set("factory_units", factories);
    world->Set("preview", false);
    co_await Load(world, AppState::Builder, token);
}

// The first battle of the benchmark, with one of every unit.
static Task<> CheckUnitsInBattle(CancellationToken token) {
    const std::vector<Ref<SyncData>> replays = Benchmark::LoadReplaysData("Tests/benchmark");
    // A null first entry is refused along with an empty list, as the lines below dereference it.
    if (replays.empty() || !replays.front()) throw InvalidOperationError("Failed to get replace");
    const Ref<SyncData> response = replays.front();
    // Length, session, camera path and units are replaced; all else in the response stays as
    // recorded.
    response->system->replay_length = 36000;
    response->system->session_id = "new_session";
    response->camera_waypoints = New<Dictionary>();
    response->deployed_units = Source().GetDeployUnits();
    App::ResetObjectsPool = true;
    const Handle<BattleMapView> battle = co_await Holder::App->LoadViewForSimulateBattle(response, {});
    // Without a view there is no battle to wait for, and Run returns what the loading alone
    // recorded.
    if (!battle) co_return;
    co_await battle->PrepareFirstTool(token); // The replay begins with it.
    // The handle is tested on every pass, since the view can be gone before its battle has ended;
    // that ends the wait as well.
    co_await Frame::Until([battle] { return !battle || battle->BattleEnded(); }, token);
}

const std::array<std::pair<std::string_view, PrewarmChecks::Check>, 6> PrewarmChecks::All{
    {{"buildings in battle", &CheckBuildingsInBattle},
     {"buildings at home", &CheckBuildingsInBuilder},
     {"heroes in battle", &CheckHeroesInBattle},
     {"heroes at home", &CheckHeroesInBuilder},
     {"units at home", &CheckUnitsInBuilder},
     {"units in battle", &CheckUnitsInBattle}}};

Task<PrewarmChecks::Findings> PrewarmChecks::Run(Check check, CancellationToken token) {
    PrewarmProfiler& profiler = *Holder::PrewarmProfiler;
    // A check that threw leaves its records in Data, and they must not mix with the new ones.
    profiler.Data.clear();
    profiler.FillsData = true;
    Holder::SyncQueue->Set__DebugPause(true); // No command of these worlds may reach the server.
    try {
        // A cancelled check counts as a short one: its findings up to then are returned. Other
        // errors reach the handler below.
        co_await check(token).Quietly();
    } catch (...) {
        // The flag has to go off on this way out too, or the profiler would keep filling Data
        // during normal play.
        profiler.FillsData = false;
        throw;
    }
    profiler.FillsData = false;
    co_return std::exchange(profiler.Data, {});
}

} // namespace orvanta
