/*
 * Drives one simulation from the choice of its class to the saved lists. Construct must come
 * first, since StartSimulate dereferences the services and Run the battle. StartSimulate creates
 * the simulation, prepares the collector and launches Run without waiting for it; Run opens the
 * stored battle, awaits the simulation and passes on to SimulateBattleEnded. The normal end and
 * OnRemoved both unsubscribe the collector.
 */
#include "assets/prewarm/SimulateBattleManager.h"

#include "app/root/App.h"
#include "app/root/AppViews.h"
#include "assets/prewarm/AssetCollector.h"
#include "assets/prewarm/SimulateBuilding.h"
#include "assets/prewarm/SimulateUnit.h"
#include "assets/prewarm/StoredBattle.h"
#include "core/log/zoLog.h"
#include "engine/scene/Fields.h"
#include "views/battle/BattleMapView.h"

namespace orvanta {

SimulateBattleManager::SimulateBattleManager() = default;
SimulateBattleManager::~SimulateBattleManager() = default;

void SimulateBattleManager::Construct(App& app, AppViews& appViews, ResourcesManager& resourcesManager,
                                      ConfigLoader& configLoader, ConfigQueryHelpers& configQueryHelpers,
                                      SimulateBattleHelper& simulateBattleHelper, AssetCollector& assetCollector,
                                      AppGlobalState& appGlobalState) {
    _appViews = &appViews;
    _services.emplace(
        SimulateServices{configLoader, configQueryHelpers, simulateBattleHelper, assetCollector, appGlobalState});
    _battle = New<StoredBattle>(app, appViews, resourcesManager);
}

std::unique_ptr<SimulateBase> SimulateBattleManager::CreateSimulate(ETypeSimulate type,
                                                                    const SimulateServices& services,
                                                                    const SimulateBase::SimulateOptions& options) {
    using enum ETypeSimulate;
    // The casts give null when the options are of another kind, and the cases below then return
    // null instead of reading fields that are not there. The type itself is not handed on: Units,
    // Heroes and CardsHeroes build the same class, which has only the options to tell them apart.
    const auto* forUnits = dynamic_cast<const SimulateUnit::SimulateOptionsForUnits*>(&options);
    const auto* forShip = dynamic_cast<const SimulateShipBuilding::SimulateOptionsForShip*>(&options);
    switch (type) {
    case Units:
    case Heroes:
    case CardsHeroes:
        return forUnits ? std::make_unique<SimulateUnit>(services, *forUnits) : nullptr;
    case Building:
        return std::make_unique<SimulateBuilding>(services, options);
    case BuildingBuilder:
        return std::make_unique<SimulateBuilderBuilding>(services, options);
    case ShipBuilding:
        return forShip ? std::make_unique<SimulateShipBuilding>(services, *forShip) : nullptr;
    case FactoryBuilder:
        return std::make_unique<SimulateBuilderFactory>(services, options);
    case ObstacleBuilder:
        return std::make_unique<SimulateBuilderObstacle>(services, options);
    case StatueBuilding:
        return std::make_unique<SimulateStatueBuilding>(services, options);
    }
    return nullptr;
}

void SimulateBattleManager::StartSimulate(ETypeSimulate type,
                                          const Ref<SimulateBase::SimulateOptions>& simulateOptions) {
    _simulate = CreateSimulate(type, *_services, *simulateOptions);
    if (!_simulate) return;
    _isPrewarmMode = simulateOptions->PrewarmMode;
    // The black list is set before subscribing, so it already holds for the first asset collected.
    // A benchmark never subscribes.
    _services->Collector.SetBlackListTemplates(_simulate->BlackList());
    if (_isPrewarmMode) _services->Collector.Subcribe();
    Run(DestroyToken()).Forget();
}

void SimulateBattleManager::OnRemoved() {
    // Needed for a run that is broken off, which never reaches SimulateBattleEnded. The services
    // are empty if the component goes before Construct.
    if (_services) _services->Collector.UnSubscribe();
    _battle = nullptr;
    Enabled = false;
}

Task<> SimulateBattleManager::Run(CancellationToken token) {
    co_await _battle->WaitForCitySceneLoaded(token);
    // Raised before Open, so that the flag is already set while the battle is being opened.
    App::ResetObjectsPool = true;
    const Handle<BattleMapView> view = co_await _battle->Open(std::string(_simulate->WorldTextPath()), token);
    if (!view) co_return;
    co_await _simulate->Run(view->Simulation(), token);
    SimulateBattleEnded();
}

void SimulateBattleManager::SimulateBattleEnded() {
    AssetCollector& collector = _services->Collector;
    // Saving comes before unsubscribing and before the battle is left, while the collected lists
    // are still those of this run.
    if (_isPrewarmMode) collector.TrySaveToFile(_simulate->Filename());
    collector.UnSubscribe();
    _battle->ReturnHome();
    _appViews->DisableViews();
    // Stays last: a listener may destroy this component, so no member may be touched afterwards,
    // here or in Run.
    CompletedEvent();
}

static const Registered<SimulateBattleManager> registered;

} // namespace orvanta
