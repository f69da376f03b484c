/*
 * Declares the one class that turns a folder and a code, or a path, into a template. Some lookups
 * answer within the call, others are tasks to await, and the two meet: in ResourcesRoadTest, once
 * LoadAssetRoutine has been awaited for a path, FindTemplateForUnit returns the same handle at
 * once. Around them stand calls that measure and download catalogue assets, prewarm them by label,
 * and free memory. The services are held as references, so they must outlive the manager.
 * AllowAsync and AsyncInProgress are static, so one pair serves the whole program.
 */
#pragma once

#include "assets/prewarm/PrewarmProgress.h"
#include "assets/prewarm/ResourcesToPrewarmConnector.h"
#include "assets/resources/DownloadProgress.h"
#include "assets/resources/ResourceDownloadHandle.h"

namespace orvanta {

// A name is enough where this header uses these classes only by reference or inside a handle or
// Lazy. A source file that calls into one of them has to include its header.
class ConfigLoader;
class AppLoadingProfiler;
class AppViews;
class MessagesManager;
class ObjectRendererConfig;
class Preloader;
class PrewarmProfiler;
class ResourcesQuality;
class SignalBus;
class StatSender;
class ZoAudioManager;

// Finds and loads the templates that everything is made from, and the assets around them: from the asset catalogue, or
// from what ships with the program. A template that is missing or failed is "none", explained in the log; nothing here
// raises for it.
class ResourcesManager {
public:
    using Template = Handle<SceneObject>;
    using Strings = std::vector<std::string>;

    // Each name ends with a slash, so a code can be joined on directly: "Units/" and "101" make
    // "Units/101", the key that the test catalogue uses. "Forms/" is also the beginning of
    // "Forms/Items/", so a comparison by prefix has to try the longer name first.
    static constexpr std::string_view MapobjectsFolderName = "MapObjects/", UnitsFolderName = "Units/",
                                      EffectsFolderName = "Effects/", BulletsFolderName = "Bullets/",
                                      IconsFolderName = "Icons/", ObstaclesFolderName = "Obstacles/",
                                      OtherFolderName = "Other/", PreviewFolderName = "Preview/",
                                      FormsUnloadFolderName = "FormsThatCanBeUnload/", FormsFolderName = "Forms/",
                                      FormsItemsFolderName = "Forms/Items/", CustomAssetsFolderName = "AssetsCustom/",
                                      DecorFolderName = "Decor/", ShadowFolderName = "Shadows/",
                                      ShopItemsFolderName = "ShopItems/", BasicEffectsFolderName = "BasicEffects/",
                                      MapobjectsPropFolderName = "MapObjectsProp/", CutscenesFoldername = "Cutscenes/",
                                      AsteroidsFolderName = "Asteroids/", TutorialFolderName = "Tutorial/",
                                      LandsFolderName = "Lands/", SoundsAddressName = "Sounds/", SoundsPath = "Sounds/";
    static constexpr std::string_view PathMappingSection = "prefab_paths_mapping";
    // 512000 is 500 times 1024. It has the type of the sizes that the download calls below return,
    // so the two compare without a conversion.
    static constexpr int64_t CatalogDisplayDownloadThreshold = 512000; // bytes; smaller downloads go unseen
    static constexpr int32_t RetryCountMax = 2;
    static constexpr float TimeoutSec = 10;

    // The Lazy parameters stand for services that are reached through Get() at the time of use,
    // not through the reference itself.
    ResourcesManager(LoggerOf<ResourcesManager>& logger, ConfigLoader& configLoader, StatSender& statSender,
                     Lazy<MessagesManager>& messagesManager, SignalBus& signalBus, Lazy<ZoAudioManager>& zoAudioManager,
                     AppLoadingProfiler& loadingProfiler, PrewarmProfiler& prewarmProfiler, Lazy<Preloader>& preloader);
    ~ResourcesManager();

    // Paths
    static std::string GetTemplatePath(std::string_view folder, std::string_view code,
                                       std::string_view assetVersion = {}, std::string_view postfix = {});
    // The one path helper that needs an instance, because the substitutes come from the
    // configuration. The others are static and work without a manager.
    std::string MapPath(const std::string& path) const; // the configuration's substitute, or the path itself
    // The result is a view, so it has to point at text that outlives the call, as the folder
    // constants above do.
    static std::string_view GetFolderByType(ObjectPrefabType type);
    static ObjectPrefabType GetTypeByFolder(std::string_view folder);
    static std::string GetFormPath(std::string_view name);
    static std::string GetFormItemsPath(std::string_view name);

    // Lookups that answer in this frame
    Template GetTemplate(std::string_view folder, std::string_view code, std::string_view assetVersion,
                         std::string_view postfix, bool useMap);
    Template GetTemplate(const std::string& path, const std::string& defaultPath);
    Template FindTemplateForPath(const std::string& path, bool useMap);
    // useMap may be left out here and is then true. GetTemplate with a folder and
    // FindTemplateForPath have no default, so their callers must decide.
    Template FindTemplateForEffect(std::string_view code, std::string_view assetVersion, bool useMap = true);
    Template FindTemplateForBasicEffect(std::string_view code, bool useMap = true);
    // The code is a number here, while the other lookups take text.
    Template FindTemplateForMapObjectAttackProp(int32_t code, std::string_view assetVersion);
    Template FindTemplateForBullet(std::string_view code, std::string_view assetVersion, bool useMap = true);
    Template FindTemplateForObject(std::string_view code, std::string_view assetVersion);
    // With code "101" and an empty version this finds what was loaded as "Units/101". For "998",
    // which the test catalogue does not list, the answer is none, even after a load of it was
    // tried.
    Template FindTemplateForUnit(std::string_view code, std::string_view assetVersion);
    Template FindTemplateForIcon(std::string_view code, std::string_view assetVersion);
    Template FindTemplateForAsteroid(std::string_view code);
    Template FindTemplateForOtherObj(std::string_view code, std::string_view assetVersion, bool useMap = true);
    Template FindTemplateForPreviewObj(std::string_view code, std::string_view assetVersion);
    Template FindTemplateForObstacleObj(std::string_view code, std::string_view assetVersion);
    Template FindTemplateForDecorObj(std::string_view code, std::string_view assetVersion);
    Template FindTemplateForShopItemObj(std::string_view code, std::string_view assetVersion);
    Template FindTemplateForShadow(std::string_view name);
    Template FindTemplateForForm(std::string_view name);
    Template FindTemplateForFormItem(std::string_view name);
    Handle<ObjectRendererConfig> GetRendererConfig(std::string_view objName);

    // Loads
    Task<Template> FindTemplateForFormAsync(std::string name, CancellationToken cancellation);
    // A task can still be running when the caller's arguments are gone, so the loads that return
    // one take their text by value. A reference or a view could dangle after the first suspension.
    Task<Template> FindTemplateForFormItemAsync(std::string name, CancellationToken cancellation);
    // The result is a handle on the download and not the template itself. The private steps
    // AnswerLater, WaitForCatalog and DownloadRoutine share the same kind of handle.
    Ref<ResourceDownloadHandle> DownloadSyncOrAsync(const std::string& path, const std::string& defaultPath);
    bool CheckExistResource(std::string_view path);
    // defaultPath stands in when path yields nothing: the test asks for "Units/999" with the
    // default "Units/101" and gets the template of unit 101. With an empty default, a missing path
    // ends as none.
    Task<Template> LoadAssetRoutine(std::string path, std::string defaultPath, CancellationToken cancellation = {},
                                    Ref<PrewarmProgress> progress = nullptr);
    // Being static, this cannot reach the queue or the running request. The handle comes by
    // mutable reference, so it must exist before the call.
    static Template LoadFromResources(const std::string& path, const std::string& defaultPath,
                                      ResourceDownloadHandle& handle);
    // The five parameters are the fields of CatalogRequest in the same order; a new one has to be
    // added in both places.
    Task<Template> CatalogLoadAsset(std::string requestedAddress, std::string realAddress, std::string label,
                                    Ref<PrewarmProgress> progress, CancellationToken cancellation);
    void CatalogSubscribeToEvents();
    // Both texts are passed by reference, so a listener that needs them after its call must copy
    // them.
    Event<const std::string&, const std::string&> DownloadPathEvent; // requested path, path used

    // A caller that can wait sets AllowAsync around one lookup. AsyncInProgress then says that nothing came because a
    // load is under way.
    static inline bool AllowAsync = false, AsyncInProgress = false;

    // Downloads
    Task<> CatalogDownloadAssetsAsync(Strings labelsOrAssets, CancellationToken cancellation, bool showSpinner,
                                      Ref<DownloadProgress> downloadProgress = nullptr);
    // Counts only what still has to be fetched. In the test, label "101" leads to a bundle of size
    // 100: the answer is 100 at first and 0 once the bundle is downloaded.
    Task<int64_t> GetDownloadSizeCatalogAssetsAsync(Strings labelsOrAssets);
    // For a caller that already holds locations, for example from FilterLocations, and so has no
    // keys to look up.
    Task<int64_t> GetDownloadSizeCatalogAssetsAsync(AssetLocations locations);
    // Both start at 0, so a value that nobody filled in reads as nothing to fetch.
    struct Sizes {
        int64_t ToDownload = 0, Total = 0;
    };
    Task<Sizes> GetDownloadSizeAndAllSizeCatalogAssetsAsync(Strings labelsOrAssets);
    AssetLoad<bool> CatalogDownloadDependencies() const; // the one that the spinner shows, or an unset one
    void Download(std::string_view url, int32_t bundleVersion);
    void Download(Ref<ResourceDownloadHandle> handle);
    static bool IsVersionCachedSafe(std::string_view key, const BundleVersion& version);
    static bool IsVersionCachedSafe(std::string_view key, int32_t version);

    // Prewarm
    Task<> CatalogPrewarmLabelsAsync(Strings labels, MapState mapState, CancellationToken cancellation,
                                     bool showDownloadSpinner = true);
    // Labels in the catalogue are text, such as "101"; this variant takes them as numbers.
    Task<> CatalogPrewarmLabelsIntAsync(std::vector<int32_t> labels, MapState mapState, CancellationToken cancellation,
                                        bool showDownloadSpinner = true);
    Task<> PrewarmLabels(Strings labels, MapState mapState, Ref<PrewarmProgress> progress,
                         CancellationToken cancellation);
    Task<> PrewarmAssets(Strings addresses, CancellationToken cancellation, Ref<DownloadProgress> downloadProgress,
                         Ref<PrewarmProgress> prewarmProgress);
    // The answer may be empty, so test it before use. In the test, unit 201 has no recording for
    // its class, and prewarming it together with 102 still completes.
    std::optional<PrewarmMappings> GetPrewarmData(const std::string& label, MapState mapState);
    // A label that the catalogue does not know adds nothing and raises nothing: "no such label"
    // and "101" together give just "Units/101".
    Task<Strings> AddressesOf(Strings labels, MapState mapState) const; // of what prewarming them loads
    // Takes the list by value and returns a list, so the caller's own stays as it was unless it is
    // moved in.
    AssetLocations FilterLocations(AssetLocations locations, MapState mapState) const;
    std::vector<CatalogLocationData> FilterLocationsWithMapState(const AssetLocations& locations,
                                                                 MapState mapState) const;
    // Test servers write down what a battle had to load because nobody prewarmed it.
    static void SetStatsForNotPrewarmedObjects(std::string_view requestedAddress, std::string_view realAddress,
                                               std::string_view label);
    static void SetStatsForNotPrewarmedAudio(std::string_view clipName);
    static void LogNotPrewarmedObjects();

    // Memory
    void CleanupMemory(bool catalogClear);
    void CatalogClearDependencyCache(); // the first call restarts the game, the next one clears
    void CleanupMemoryIfNeed() {}
    int64_t TotalUsedMemory() const { return GetAndroidUsedMemory(); }
    static int64_t GetAndroidUsedMemory();

private:
    // The values count up from 0 in this order, from AssetRequest at 0 to LoadLocationsAsyncFailed
    // at 13. An entry put in the middle shifts all that follow it.
    enum class LogType : int32_t {
        AssetRequest,
        AssetAddress,
        AssetFound,
        NewRequest,
        AlreadyHasRequest,
        WaitingForCatalog,
        DoneForCatalog,
        LoadAssetAsyncFailed,
        AssetPath,
        AssetFoundStatus,
        LoadLocationsAsync,
        LoadLocationsAsyncNotFound,
        LoadLocationsAsyncNotFoundWithPath,
        LoadLocationsAsyncFailed
    };
    // What stays the same from one try of a catalogue load to the next; the number of the try
    // travels beside it into CatalogLoadAssetInternalAsync. It owns its strings, so a suspended
    // task can keep it.
    struct CatalogRequest {
        std::string requestedAddress, realAddress, label;
        Ref<PrewarmProgress> progress;
        CancellationToken cancellation;
    };
    // The arguments are views in a temporary list. They are good only while the call runs, so
    // nothing may hold on to them afterwards.
    void LogCatalog(LogType type, std::initializer_list<std::string_view> arguments) const;
    bool AnswerLater(const Ref<ResourceDownloadHandle>& handle, const std::string& path);
    static Task<AssetLocations> FindLocations(Strings keys); // none: no such key
    Task<Template> LoadAt(std::string realPath, std::string path, Ref<PrewarmProgress> progress,
                          CancellationToken cancellation);
    Task<Template> CatalogLoadAssetInternalAsync(CatalogRequest request, int32_t retryNumber);
    // Takes its own Ref, so the handle stays alive through the wait. TakeFromCatalog ends within
    // its call and can do with a plain reference.
    Task<> WaitForCatalog(Ref<ResourceDownloadHandle> handle, CatalogRequest request);
    Template TakeFromCatalog(ResourceDownloadHandle& handle, const CatalogRequest& request);
    // An exception_ptr keeps the error alive after the catch block that took it has ended, so it
    // can be passed on from there.
    void ResourceManagerExceptionHandler(std::string_view operation, std::exception_ptr error);
    Task<> ShowDownloadsStatus(AssetLoad<bool> operation);
    Task<> UpdateDownloadsStatus();
    Task<> DownloadRoutine(Ref<ResourceDownloadHandle> handle);
    Task<> PrewarmLabel(std::string label, MapState mapState, Ref<PrewarmProgress> progress,
                        CancellationToken cancellation);
    Task<> PrewarmOneAsset(std::string address, Ref<PrewarmProgress> progress, CancellationToken cancellation);
    Task<> UnloadUnusedAssets();
    void MeasureMemory(const std::function<void()>& measure);

    LoggerOf<ResourcesManager>& _logger;
    ConfigLoader& _configLoader;
    StatSender& _statSender;
    Lazy<MessagesManager>& _messagesManager;
    SignalBus& _signalBus;
    Lazy<ZoAudioManager>& _zoAudioManager;
    AppLoadingProfiler& _loadingProfiler;
    PrewarmProfiler& _prewarmProfiler;
    Lazy<Preloader>& _preloader;
    // Held by value, unlike the services above, which is why its header is included and not just
    // its name declared.
    ResourcesToPrewarmConnector _prewarmConnector;
    int64_t _memoryUsed = 0;
    int32_t _memoryFreed = 0;
    bool _catalogClearCache = false;
    std::vector<AssetLoad<bool>> _queueCatalogDownloadDependencies;
    Task<Template> _currentTaskRequest; // the load that runs now while loads go one by one
};

} // namespace orvanta
