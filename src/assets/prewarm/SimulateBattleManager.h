#pragma once

#include "assets/prewarm/SimulateBase.h"
#include "engine/base/Event.h"
#include "engine/scene/Component.h"

namespace orvanta {

class App;
class AppViews;
class ResourcesManager;
class StoredBattle;

// Development: opens a stored battle, lets the simulation show its entities there and, in prewarm mode, writes the
// lists of what they needed. One run each; whoever made it destroys it after CompletedEvent, or earlier to break it
// off.
class SimulateBattleManager : public Component {
public:
    enum class ETypeSimulate : int32_t {
        Units = 0,
        Heroes = 1,
        CardsHeroes = 2,
        Building = 3,
        BuildingBuilder = 4,
        ShipBuilding = 5,
        FactoryBuilder = 6,
        ObstacleBuilder = 7,
        StatueBuilding = 8
    };

    SimulateBattleManager();
    ~SimulateBattleManager() override;
    inline static bool Enabled = false; // a run goes on: battles do not end by themselves, objects show no bubbles
    Event<> CompletedEvent;

    void Construct(App& app, AppViews& appViews, ResourcesManager& resourcesManager, ConfigLoader& configLoader,
                   ConfigQueryHelpers& configQueryHelpers, SimulateBattleHelper& simulateBattleHelper,
                   AssetCollector& assetCollector, AppGlobalState& appGlobalState);
    // Units, ships and their cards want options of their own kind; with others there is nothing to show.
    void StartSimulate(ETypeSimulate type, const Ref<SimulateBase::SimulateOptions>& simulateOptions);
    static std::unique_ptr<SimulateBase> CreateSimulate(ETypeSimulate type, const SimulateServices& services,
                                                        const SimulateBase::SimulateOptions& options);

    void OnStart() override { Enabled = true; }
    void OnRemoved() override;

private:
    Task<> Run(CancellationToken token);
    void SimulateBattleEnded();

    AppViews* _appViews = nullptr;
    std::optional<SimulateServices> _services;
    Ref<StoredBattle> _battle;
    std::unique_ptr<SimulateBase> _simulate;
    bool _isPrewarmMode = false;
};

} // namespace orvanta
