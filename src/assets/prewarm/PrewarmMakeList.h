#pragma once

#include "assets/prewarm/AssetCollector.h"
#include "assets/prewarm/SimulateBase.h"
#include "engine/scene/Component.h"

namespace orvanta {

class App;
class AppViews;
class BattleMapView;
class ResourcesManager;
class StoredBattle;

// Development: writes the prewarm lists of one kind of entity, with counts. The debug console makes one, starts it once
// and destroys it after CompletedEvent. A battle that ends too early is begun anew with the entity that was shown.
class PrewarmMakeList : public Component {
public:
    PrewarmMakeList();
    ~PrewarmMakeList() override;
    inline static bool Prewarm = false; // one is at work: battles do not end by themselves, objects show no bubbles
    Event<> CompletedEvent;

    void Construct(App& app, AppViews& appViews, ResourcesManager& resourcesManager, ConfigLoader& configLoader,
                   ConfigQueryHelpers& configQueryHelpers, SimulateBattleHelper& simulateBattleHelper,
                   AppGlobalState& appGlobalState);
    void OnStart() override;
    void OnRemoved() override;

    void StartPrewarmUnits();
    void StartPrewarmPerkUnits();
    void StartPrewarmHeroes();
    void StartPrewarmCardsHeroes();
    void StartPrewarmBuilding();
    void StartPrewarmBuildingBuilder();
    void StartPrewarmFactoryBuildingBuilder();
    void StartPrewarmObstacleBuildingBuilder();
    void StartPrewarmShipBuilding();

private:
    template <class Simulation, class Subject> void Start(const Subject& subject, std::string filename);
    Task<> Run(CancellationToken token);
    Task<bool> ShowIn(Handle<BattleMapView> battle, CancellationToken token); // false: the battle has ended too early
    void SimulateBattleEnded();
    void UnSubscribe();

    std::unique_ptr<AssetCollector> _collector;
    std::optional<SimulateServices> _services;
    Ref<StoredBattle> _battle;
    std::unique_ptr<SimulateBase> _simulate;
    std::string _filename;
};

} // namespace orvanta
