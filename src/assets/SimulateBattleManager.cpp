/*
 * Runs one simulation inside a stored battle. Construct must come first; StartSimulate then makes
 * the simulation and starts Run, which goes on by itself. Run waits for the city map, loads the
 * stored battle, silences the clock and statistics, lets the simulation show its entities, saves
 * the lists in prewarm mode and restores what it changed. OnRemoved restores the shared switches
 * when the component goes before Run has done so.
 */
#include "assets/SimulateBattleManager.h"

#include "app/App.h"
#include "app/AppViews.h"
#include "assets/PrewarmAssetCollector.h"
#include "assets/PrewarmDataHolder.h"
#include "assets/ResourcesManager.h"
#include "core/zoLog.h"
#include "debug/DebugTool.h"
#include "engine/base/Frame.h"
#include "engine/base/Json.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Resources.h"
#include "engine/scene/TextAsset.h"
#include "platform/StatSenderTransport.h"
#include "sync/ServerClock.h"
#include "sync/SyncData.h"
#include "sync/SystemResponse.h"
#include "views/BattleMapView.h"

namespace orvanta {

// Roughly 115 days, far more than a simulation takes, so the replay length does not cut it short.
constexpr int32_t longBattle = 10000000; // seconds

SimulateBattleManager::~SimulateBattleManager() = default;

void SimulateBattleManager::Construct(App& app, AppViews& appViews, ResourcesManager& resourcesManager,
                                      ConfigLoader& configLoader, ConfigQueryHelpers& configQueryHelpers,
                                      SimulateBattleHelper& helper, PrewarmAssetCollector& assetCollector,
                                      AppGlobalState& appGlobalState) {
    _app = &app;
    _appViews = &appViews;
    _resourcesManager = &resourcesManager;
    // SimulateServices consists of references, so it cannot be default-constructed or assigned;
    // the optional stays empty until it is built here in place.
    _services.emplace(SimulateServices{configLoader, configQueryHelpers, helper, assetCollector, appGlobalState});
}

void SimulateBattleManager::StartSimulate(SimulateType type, const SimulateOptions& simulateOptions) {
    _simulate = SimulateBase::Create(type, *_services, simulateOptions);
    // The token belongs to this component, so destroying it cancels the waits of a run nobody
    // awaits. Without a simulation no run starts and CompletedEvent is not raised.
    if (_simulate) Run(simulateOptions, DestroyToken()).Forget();
}

void SimulateBattleManager::OnRemoved() {
    SetQuiet(false);
    // Empty if the component is removed before Construct. After a finished run UnSubscribe has
    // been called already and does nothing.
    if (_services) _services->Collector.UnSubscribe();
    Enabled = false;
}

void SimulateBattleManager::SetQuiet(bool quiet) {
    // Both switches are static and affect the whole program, so each run that turns them on must
    // see them turned off.
    ServerClock::DontUpdateServerTimeTESTONLY = quiet;
    StatSenderTransport::DisableStats = quiet;
}

Ref<SyncData> SimulateBattleManager::StoredBattle(std::string_view path) {
    const TextAsset* text = Resources::Load<TextAsset>(path);
    Value tree;
    if (!text || !Json::TryRead(text->Text(), tree)) {
        zoLog::Error("SimulateBattleManager", "There is no stored battle " + std::string(path));
        return nullptr;
    }
    return SyncData::FromValue(tree);
}

Task<> SimulateBattleManager::Run(SimulateOptions options, CancellationToken token) {
    // Keeps the component alive across the awaits below, since a coroutine member does not hold
    // its own object.
    Ref self(this);
    PrewarmAssetCollector& collector = _services->Collector;
    if (DebugTool::PrewarmBeforePrewarm) {
        ResourcesManager::Strings labels;
        if (const auto* lists = Resources::Load<PrewarmDataHolder>("PrewarmDataHolder"))
            for (const PrewarmUnit& unit : lists->Units) labels.push_back(unit.Name);
        co_await _resourcesManager->CatalogPrewarmLabelsAsync(labels, MapState::Both, {});
    }
    App::ResetObjectsPool = true;
    do co_await Frame::Next(token);
    while (!_appViews->CityMapView());

    const Ref<SyncData> response = StoredBattle(_simulate->WorldTextPath());
    if (!response || !response->system) co_return;
    response->system->replay_length = longBattle;
    response->system->session_id = "new_session";
    response->camera_waypoints = New<Dictionary>();
    // Comes after the checks of the stored battle, so a missing one leaves no switch to reset.
    SetQuiet(true);
    if (options.PrewarmMode) {
        collector.SetBlackListTemplates(_simulate->BlackList());
        // Subscribed before the view loads, so that paths resolved during loading are known when
        // an entity later requests them.
        collector.Subcribe();
    }
    const Handle<BattleMapView> battle = co_await _app->LoadViewForSimulateBattle(response, {});
    // A vanished view also ends the wait; otherwise it would go on for a battle that can no longer
    // begin.
    co_await Frame::Until([battle] { return !battle || battle->BattleBegan(); }, token);
    if (!battle) co_return;
    co_await _simulate->Run(battle->Simulation(), token);

    try {
        if (options.PrewarmMode) collector.SaveToFile(_simulate->Filename());
    } catch (const std::exception&) {
        // A failed save is only logged, so that the clean-up below and CompletedEvent still
        // happen.
        zoLog::Error("SimulateBattleManager", "The lists are not written", std::current_exception());
    }
    collector.UnSubscribe();
    SetQuiet(false);
    _app->SendNeedWorldRequest(false, false).Forget();
    _appViews->DisableViews();
    // Raised last, because a listener may destroy this component in response, and by now
    // everything has been restored.
    CompletedEvent();
}

static const Registered<SimulateBattleManager> registered;

} // namespace orvanta
