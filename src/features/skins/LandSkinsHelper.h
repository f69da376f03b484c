#pragma once

#include "engine/base/tasks/Task.h"
#include "engine/scene/Fwd.h"

namespace orvanta {

class App;
class AsteroidSkinWidgetModel;
class AsteroidSkinsData;
class BackPlateDescHolder;
class BackPlateRenderMgr;
class ChangeAsteroidDemoInfoModel;
class Changes;
class ConfigQueryHelpers;
class ITimer;
class LibModel;
class LuaHelper;
class SyncQueue;

class AsteroidSkinPrefabData : public RefCounted { // how a land looks
public:
    std::string Path, Environment; // names of its assets
    BOOST_DESCRIBE_CLASS(AsteroidSkinPrefabData, (), (Path, Environment), (), ())
};

// The lands that a base can stand on: which the player has or tries out, and the one that is in the scene.
class LandSkinsHelper {
public:
    static constexpr std::string_view DEFAULT_PREFAB_LAND_NAME = "default_base", DEFAULT_LAND_SKIN_ID = "default";
    static constexpr float TIME_FOR_CANCEL_BUTTON_WAITING = 5;
    inline static bool SkinsSaleShowed = false; // Until the shop has shown it, a sale counts as news.

    LandSkinsHelper(Lazy<App>& app, Lazy<BackPlateRenderMgr>& backPlates, Lazy<BackPlateDescHolder>& defaultBackPlates,
                    LuaHelper& lua, SyncQueue& syncQueue, ConfigQueryHelpers& config, LibModel& libModel,
                    SignalBus& signals, LoggerOf<LandSkinsHelper>& logger);
    ~LandSkinsHelper();

    Ref<AsteroidSkinsData> GetAsteroidSkinsData();
    Ref<AsteroidSkinWidgetModel> GetAsteroidSkinData(std::string_view skinId);
    Ref<ChangeAsteroidDemoInfoModel> GetDemoInfoModel(std::string_view skinId);
    Ref<AsteroidSkinPrefabData> GetAsteroidSkinPrefabPath(std::string_view skinId); // none: the scripts don't know it
    std::string GetAsteroidSkinName(std::string_view skinId) const;
    bool HasSkinsSale();
    bool AsteroidActionIsAvailable() const; // The command center offers a choice of lands.

    // Each of these gives nothing, or false, when no trial runs.
    std::optional<int32_t> GetDemoExpireAt(const Dictionary* world) const;
    bool DemoExpired(const Dictionary* world) const;
    std::optional<std::string> GetDemoSkinId(const Dictionary* world) const;
    Ref<ITimer> GetDemoTimer(const Dictionary* world) const;

    Task<> SetupLandSkin(std::string landName, std::string enviropment, CancellationToken token);
    Task<> DownloadAndSetupLand(std::string landName, std::string environmentName, CancellationToken token);
    Task<> SetupLand(Handle<SceneObject> land, std::string environmentName, CancellationToken token);

private:
    Task<Handle<SceneObject>> Download(std::string landName, CancellationToken token);
    Task<> ShowCancelButtonInSeconds(float delay, CancellationToken token);
    void PreloaderToolOnCancelButtonClickEvent();
    void StopDownload();
    void ModelChangedCallbackHandler(const Changes& changes);

    Lazy<App>& _app;
    Lazy<BackPlateRenderMgr>& _backPlates;
    Lazy<BackPlateDescHolder>& _defaultBackPlates;
    LuaHelper& _lua;
    SyncQueue& _syncQueue;
    ConfigQueryHelpers& _config;
    LibModel& _libModel;
    SignalBus& _signals;
    LoggerOf<LandSkinsHelper>& _logger;
    CancellationSource _cts; // of the download that the cancel button would stop
};

} // namespace orvanta
