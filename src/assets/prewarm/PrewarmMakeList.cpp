/*
 * Shows units or buildings in a stored battle while the collector counts what they ask for, then
 * writes the lists to a JSON file. Construct must come first, as it makes the collector, the
 * services and the battle; OnStart attaches the collector, and a StartPrewarm method picks the
 * simulation and the file. Run opens the battle and ShowIn drives the simulation in it, again in a
 * new battle if the first ends too early. SimulateBattleEnded saves the lists and goes home.
 */
#include "assets/prewarm/PrewarmMakeList.h"

#include "assets/prewarm/SimulateBuilding.h"
#include "assets/prewarm/SimulateUnit.h"
#include "assets/prewarm/StoredBattle.h"
#include "engine/base/tasks/Frame.h"
#include "engine/scene/Fields.h"
#include "render/pools/ObjectsPool.h"
#include "views/battle/BattleMapView.h"

namespace orvanta {

using EUnitType = SimulateUnit::EUnitType;

PrewarmMakeList::PrewarmMakeList() = default;
PrewarmMakeList::~PrewarmMakeList() = default;

void PrewarmMakeList::Construct(App& app, AppViews& appViews, ResourcesManager& resourcesManager,
                                ConfigLoader& configLoader, ConfigQueryHelpers& configQueryHelpers,
                                SimulateBattleHelper& simulateBattleHelper, AppGlobalState& appGlobalState) {
    // Made before the services, which hold a reference to it.
    _collector = std::make_unique<AssetCollector>(resourcesManager, PrewarmListForm::WithCount);
    _services.emplace(
        SimulateServices{configLoader, configQueryHelpers, simulateBattleHelper, *_collector, appGlobalState});
    _battle = New<StoredBattle>(app, appViews, resourcesManager);
}

void PrewarmMakeList::OnStart() {
    Prewarm = true;
    _collector->Subcribe();
}

void PrewarmMakeList::OnRemoved() {
    UnSubscribe();
    _battle = nullptr;
}

void PrewarmMakeList::UnSubscribe() {
    Prewarm = false;
    if (_collector) _collector->UnSubscribe();
}

// What there is to do

template <class Simulation, class Subject> void PrewarmMakeList::Start(const Subject& subject, std::string filename) {
    // The simulation comes first because it supplies the black list, which has to be set before
    // Run lets anything be requested.
    _simulate = std::make_unique<Simulation>(*_services, subject);
    _filename = std::move(filename);
    _collector->SetBlackListTemplates(_simulate->BlackList());
    Run(DestroyToken()).Forget();
}

static SimulateUnit::SimulateOptionsForUnits All(EUnitType type) {
    SimulateUnit::SimulateOptionsForUnits options;
    options.UnitType = type;
    options.PrewarmMode = true;
    options.AfterShip = options.AfterPerk = 10;
    return options;
}

void PrewarmMakeList::StartPrewarmUnits() {
    Start<SimulateUnit>(All(EUnitType::Unit), "prewarm_units.json");
}

// Shares its file with StartPrewarmUnits. Unless DebugTool::UnionWithExistPrewarmDataFile is set,
// a save replaces what is there with the records of this object's collector.
void PrewarmMakeList::StartPrewarmPerkUnits() {
    Start<SimulateUnit>(All(EUnitType::Perk), "prewarm_units.json");
}

void PrewarmMakeList::StartPrewarmHeroes() {
    Start<SimulateUnit>(All(EUnitType::Hero), "prewarm_heroes.json");
}

void PrewarmMakeList::StartPrewarmCardsHeroes() {
    Start<SimulateUnit>(All(EUnitType::CardHero), "prewarm_cards_heroes.json");
}

void PrewarmMakeList::StartPrewarmBuilding() {
    Start<SimulateBuilding>(_services->Helper.GetAllBuildingForBattle(), "prewarm_building.json");
}

// Takes the same buildings as StartPrewarmBuilding but another simulation, and writes to the same
// file.
void PrewarmMakeList::StartPrewarmBuildingBuilder() {
    Start<SimulateBuilderBuilding>(_services->Helper.GetAllBuildingForBattle(), "prewarm_building.json");
}

void PrewarmMakeList::StartPrewarmFactoryBuildingBuilder() {
    Start<SimulateBuilderBuilding>(_services->Helper.GetFactoryBuilding(), "prewarm_building.json");
}

void PrewarmMakeList::StartPrewarmObstacleBuildingBuilder() {
    Start<SimulateBuilderBuilding>(_services->Helper.GetObstacleBuilding(), "prewarm_building.json");
}

void PrewarmMakeList::StartPrewarmShipBuilding() {
    Start<SimulateShipBuilding>(SimulateShipBuilding::SimulateOptionsForShip(), "prewarm_ship_building.json");
}

// The run

Task<> PrewarmMakeList::Run(CancellationToken token) {
    co_await _battle->WaitForCitySceneLoaded(token);
    // Stands before the loop, so reopening a battle does not reset the pool again.
    ObjectsPool::instance().reset(true);
    for (bool isOver = false; !isOver;) {
        // What the battle itself needs is nobody's.
        _collector->SetPrewarmEntity("", "", 0);
        const Handle<BattleMapView> view = co_await _battle->Open(std::string(_simulate->WorldTextPath()), token);
        // Without a view the run ends here: no file is written and CompletedEvent is not raised.
        if (!view) co_return;
        isOver = co_await ShowIn(view, token);
        // The battle ended before the simulation did. Emptying the record of the entity on show
        // keeps the counts of the broken attempt from being added to those of the next one.
        if (!isOver) _collector->InitPrewarmEntity(_simulate->CurrentEntity(), true);
    }
    SimulateBattleEnded();
}

Task<bool> PrewarmMakeList::ShowIn(Handle<BattleMapView> battle, CancellationToken token) {
    // Linked to token, so the simulation stops with the owner, but can also be cancelled alone
    // when its battle is over.
    const CancellationSource whileItLasts = CancellationSource::Create({token});
    const Task<> run = _simulate->Run(battle->Simulation(), whileItLasts.Token());
    while (run.IsPending() && battle && battle->BattleIsRunning()) co_await Frame::Next(token);
    // Asked of the task and not of the battle: a simulation that finished in the same frame as the
    // battle counts as done.
    if (run.IsPending()) {
        // Cancelling is not enough; the wait below lets the simulation wind up before Run opens
        // another battle for the same object.
        whileItLasts.Cancel();
        (void)co_await run.Quietly();
        co_return false;
    }
    // The task is over by now, so this does not wait, but passes on an exception that it ended
    // with.
    co_await run;
    co_return true;
}

void PrewarmMakeList::SimulateBattleEnded() {
    // The lists are saved first, and the collector is detached before the way home, so that what
    // home loads is not recorded. A failed save is logged and does not keep the rest from running.
    _collector->TrySaveToFile(_filename);
    UnSubscribe();
    _battle->ReturnHome();
    CompletedEvent();
}

static const Registered<PrewarmMakeList> registered;

} // namespace orvanta
