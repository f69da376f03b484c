#pragma once

#include "assets/SimulateBase.h"
#include "engine/base/Event.h"
#include "engine/scene/Component.h"

namespace orvanta {

class App;
class AppViews;
class ResourcesManager;
class SyncData;

// Development: opens a stored battle, lets the simulation show its entities there and, in prewarm mode, writes the
// lists of what they needed. One run each; whoever made it destroys it after CompletedEvent, or earlier to break it
// off.
class SimulateBattleManager : public Component {
public:
    ~SimulateBattleManager() override;
    inline static bool Enabled = false; // a run goes on: battles do not end by themselves, objects show no bubbles
    Event<> CompletedEvent;

    void Construct(App& app, AppViews& appViews, ResourcesManager& resourcesManager, ConfigLoader& configLoader,
                   ConfigQueryHelpers& configQueryHelpers, SimulateBattleHelper& helper,
                   PrewarmAssetCollector& assetCollector, AppGlobalState& appGlobalState);
    void StartSimulate(SimulateType type, const SimulateOptions& simulateOptions);

    void OnStart() override { Enabled = true; }
    void OnRemoved() override;

private:
    static void SetQuiet(bool quiet);                         // the server's clock and statistics do not notice the run
    static Ref<SyncData> StoredBattle(std::string_view path); // none: missing or unreadable
    Task<> Run(SimulateOptions options, CancellationToken token);

    App* _app = nullptr;
    AppViews* _appViews = nullptr;
    ResourcesManager* _resourcesManager = nullptr;
    std::optional<SimulateServices> _services;
    std::unique_ptr<SimulateBase> _simulate;
};

} // namespace orvanta
