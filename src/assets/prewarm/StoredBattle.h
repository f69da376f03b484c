#pragma once

#include "engine/base/Ref.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

class App;
class AppViews;
class BattleMapView;
class ResourcesManager;

// A battle from a file that ships with the program, fought in place of the home base. Nobody outside notices: the
// server's clock and the statistics stand still until this goes.
class StoredBattle : public RefCounted {
public:
    static constexpr int32_t ReplayLength = 10000000; // seconds: it ends when the run does

    StoredBattle(App& app, AppViews& appViews, ResourcesManager& resourcesManager)
        : _app(app)
        , _appViews(appViews)
        , _resourcesManager(resourcesManager) {}
    ~StoredBattle() override;

    Task<> WaitForCitySceneLoaded(CancellationToken token); // and for all known assets, when the debug console says so
    Task<Handle<BattleMapView>> Open(std::string worldTextPath, CancellationToken token); // none: no such battle
    void ReturnHome();
    static void SetQuiet(bool isQuiet); // the server's clock and the statistics stand still, or go on

private:
    App& _app;
    AppViews& _appViews;
    ResourcesManager& _resourcesManager;
};

} // namespace orvanta
