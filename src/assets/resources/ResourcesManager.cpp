// Paths and lookups. What loads from the catalogue stands in ResourcesManager.Catalogue.cpp, downloads in
// ResourcesManager.Downloads.cpp, prewarm in ResourcesManager.Prewarm.cpp.
#include "assets/resources/ResourcesManager.h"

#include "app/signals/SyncSignals.h"
#include "config/ConfigLoader.h"
#include "config/GlobalConstants.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "debug/benchmarks/PrewarmProfiler.h"
#include "engine/base/Container.h"
#include "engine/base/Log.h"
#include "engine/base/SignalBus.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Format.h"
#include "engine/outside/NativeBridge.h"
#include "platform/statistics/StatSender.h"
#include "render/pools/FrameBudgetManager.h"
#include "render/pools/ObjectRendererConfig.h"
#include "render/pools/ObjectsPool.h"
#include "ui/scroll/SharedScrollItemsPool.h"
#include "ui/text/MobileKeyboard.h"

namespace orvanta {

namespace {

// Takes the place of the caller's code in FindTemplateForObject and FindTemplateForUnit while
// their test switches are on.
constexpr std::string_view testCode = "7777777";

// Ties a prefab type to its folder for look-ups in both directions. Several types can share a
// folder, so one of them is marked for the way back: EffectsFolderName stands in five rows, and
// only Effect is the answer for it.
struct FolderOfType {
    ObjectPrefabType Type;
    std::string_view Folder;
    bool IsReverse; // a look-up by the folder gives this kind
};

using enum ObjectPrefabType;
// Both look-ups take the first row that fits, so a type belongs in one row and a folder in one row
// marked true. A new row needs a larger array size too.
constexpr std::array<FolderOfType, 14> folders{{
    {Effect, ResourcesManager::EffectsFolderName, true},
    {Bullet, ResourcesManager::BulletsFolderName, true},
    {DestroyEffect, ResourcesManager::EffectsFolderName, false},
    {SelfDestroyEffect, ResourcesManager::EffectsFolderName, false},
    {DamageEffect, ResourcesManager::EffectsFolderName, false},
    {MapObject, ResourcesManager::MapobjectsFolderName, true},
    {Asteroid, ResourcesManager::AsteroidsFolderName, true},
    {Obstacle, ResourcesManager::ObstaclesFolderName, true},
    {Decor, ResourcesManager::DecorFolderName, true},
    {Unit, ResourcesManager::UnitsFolderName, true},
    {Destroyed, ResourcesManager::EffectsFolderName, false},
    {Backlayer, ResourcesManager::OtherFolderName, true},
    {BasicEffect, ResourcesManager::BasicEffectsFolderName, true},
    {Tutorial, ResourcesManager::TutorialFolderName, true},
}};

} // namespace

// The Lazy services are fetched with Get() at the moment of use, not here, so building this
// manager doesn't ask for them.
ResourcesManager::ResourcesManager(LoggerOf<ResourcesManager>& logger, ConfigLoader& configLoader,
                                   StatSender& statSender, Lazy<MessagesManager>& messagesManager, SignalBus& signalBus,
                                   Lazy<ZoAudioManager>& zoAudioManager, AppLoadingProfiler& loadingProfiler,
                                   PrewarmProfiler& prewarmProfiler, Lazy<Preloader>& preloader)
    : _logger(logger)
    , _configLoader(configLoader)
    , _statSender(statSender)
    , _messagesManager(messagesManager)
    , _signalBus(signalBus)
    , _zoAudioManager(zoAudioManager)
    , _loadingProfiler(loadingProfiler)
    , _prewarmProfiler(prewarmProfiler)
    , _preloader(preloader) {}

// The handler is bound to this object, so it must leave LoadFailed before the object is gone, or a
// later failure would call into a destroyed manager.
ResourcesManager::~ResourcesManager() {
    AssetCatalogue::LoadFailed.Remove(this, &ResourcesManager::ResourceManagerExceptionHandler);
}

// Joins the parts with dots; the folder must bring its own trailing slash, since none is added.
// Folder "Units/" and code "12" give "Units/12", version "3" makes it "Units/12.3", and postfix
// "shop_item" makes it "Units/12.3.shop_item".
std::string ResourcesManager::GetTemplatePath(std::string_view folder, std::string_view code,
                                              std::string_view assetVersion, std::string_view postfix) {
    std::string path(folder);
    path += code;
    if (assetVersion.empty() && postfix.empty()) return path;
    // Also reached with an empty version when there is a postfix, and the dot is written all the
    // same: code "12" with postfix "attack_prop" ends in "12..attack_prop".
    path += '.';
    path += assetVersion;
    if (!postfix.empty()) {
        path += '.';
        path += postfix;
    }
    return path;
}

// The path comes back unchanged until the config is loaded, or when it has no alternate_path
// there. The same path can therefore map differently before and after the config is loaded.
std::string ResourcesManager::MapPath(const std::string& path) const {
    if (!_configLoader.ConfigLoaded()) return path;
    const Dictionary* mapping = _configLoader.Section({PathMappingSection, path});
    const Value* alternate = mapping ? mapping->Find("alternate_path") : nullptr;
    return alternate ? alternate->ToText() : path;
}

// A type without a row gives an empty folder name, so a path built on it would begin with the
// code.
std::string_view ResourcesManager::GetFolderByType(ObjectPrefabType type) {
    const auto* found =
        std::find_if(folders.begin(), folders.end(), [type](const auto& row) { return row.Type == type; });
    return found == folders.end() ? "" : found->Folder;
}

// An unknown folder gives Effect, the same answer as the effects folder itself, so the result
// can't show whether a folder is known.
ObjectPrefabType ResourcesManager::GetTypeByFolder(std::string_view folder) {
    const auto* found = std::find_if(folders.begin(), folders.end(),
                                     [folder](const auto& row) { return row.IsReverse && row.Folder == folder; });
    return found == folders.end() ? Effect : found->Type;
}

std::string ResourcesManager::GetFormPath(std::string_view name) {
    return GetTemplatePath(FormsFolderName, name);
}

std::string ResourcesManager::GetFormItemsPath(std::string_view name) {
    return GetTemplatePath(FormsItemsFolderName, name);
}

ResourcesManager::Template ResourcesManager::GetTemplate(std::string_view folder, std::string_view code,
                                                         std::string_view assetVersion, std::string_view postfix,
                                                         bool useMap) {
    const double start = Time::RealExact();
    const std::string path = GetTemplatePath(folder, code, assetVersion, postfix);
    const Template found = GetTemplate(path, useMap ? MapPath(path) : path);
    FrameBudgetManager::BudgetUsedInMS(BudgetType::Resource, path,
                                       static_cast<float>((Time::RealExact() - start) * 1000));
    return found;
}

// FromCache decides which object is handed out, the requested one or its replacement. The result
// can be empty, which the profiler is told, so callers must check it before use.
ResourcesManager::Template ResourcesManager::GetTemplate(const std::string& path, const std::string& defaultPath) {
    const Ref<ResourceDownloadHandle> handle = DownloadSyncOrAsync(path, defaultPath);
    const Template found = handle->FromCache ? handle->RequestedObject : handle->ReplacementObject;
    _prewarmProfiler.RecordPrefabRequest(path, static_cast<bool>(found));
    return found;
}

ResourcesManager::Template ResourcesManager::FindTemplateForPath(const std::string& path, bool useMap) {
    return GetTemplate(path, useMap ? MapPath(path) : path);
}

ResourcesManager::Template ResourcesManager::FindTemplateForEffect(std::string_view code, std::string_view assetVersion,
                                                                   bool useMap) {
    return GetTemplate(EffectsFolderName, code, assetVersion, "", useMap);
}

ResourcesManager::Template ResourcesManager::FindTemplateForBasicEffect(std::string_view code, bool useMap) {
    return GetTemplate(BasicEffectsFolderName, code, "", "", useMap);
}

ResourcesManager::Template ResourcesManager::FindTemplateForMapObjectAttackProp(int32_t code,
                                                                                std::string_view assetVersion) {
    return GetTemplate(MapobjectsPropFolderName, IntKey(code), assetVersion, "attack_prop", true);
}

ResourcesManager::Template ResourcesManager::FindTemplateForBullet(std::string_view code, std::string_view assetVersion,
                                                                   bool useMap) {
    return GetTemplate(BulletsFolderName, code, assetVersion, "", useMap);
}

// With the test switch on, the code is replaced, while the folder and the version stay as they
// are. Units have a switch of their own.
ResourcesManager::Template ResourcesManager::FindTemplateForObject(std::string_view code,
                                                                   std::string_view assetVersion) {
    return GetTemplate(MapobjectsFolderName, GlobalConstants::UseTestBuildingsPrefabs ? testCode : code, assetVersion,
                       "", true);
}

ResourcesManager::Template ResourcesManager::FindTemplateForUnit(std::string_view code, std::string_view assetVersion) {
    return GetTemplate(UnitsFolderName, GlobalConstants::UseTestUnitsPrefabs ? testCode : code, assetVersion, "", true);
}

ResourcesManager::Template ResourcesManager::FindTemplateForIcon(std::string_view code, std::string_view assetVersion) {
    return GetTemplate(IconsFolderName, code, assetVersion, "", true);
}

ResourcesManager::Template ResourcesManager::FindTemplateForAsteroid(std::string_view code) {
    return GetTemplate(AsteroidsFolderName, code, "", "", true);
}

ResourcesManager::Template ResourcesManager::FindTemplateForOtherObj(std::string_view code,
                                                                     std::string_view assetVersion, bool useMap) {
    return GetTemplate(OtherFolderName, code, assetVersion, "", useMap);
}

ResourcesManager::Template ResourcesManager::FindTemplateForPreviewObj(std::string_view code,
                                                                       std::string_view assetVersion) {
    return GetTemplate(PreviewFolderName, code, assetVersion, "", true);
}

ResourcesManager::Template ResourcesManager::FindTemplateForObstacleObj(std::string_view code,
                                                                        std::string_view assetVersion) {
    return GetTemplate(ObstaclesFolderName, code, assetVersion, "", true);
}

ResourcesManager::Template ResourcesManager::FindTemplateForDecorObj(std::string_view code,
                                                                     std::string_view assetVersion) {
    return GetTemplate(DecorFolderName, code, assetVersion, "", true);
}

// The postfix is always there, so an empty version leaves two dots in a row in the path.
ResourcesManager::Template ResourcesManager::FindTemplateForShopItemObj(std::string_view code,
                                                                        std::string_view assetVersion) {
    return GetTemplate(ShopItemsFolderName, code, assetVersion, "shop_item", true);
}

ResourcesManager::Template ResourcesManager::FindTemplateForShadow(std::string_view name) {
    return FindTemplateForPath(GetTemplatePath(ShadowFolderName, name), true);
}

// Both arguments are the same path because forms aren't run through MapPath; an alternate_path in
// the config isn't looked up here.
ResourcesManager::Template ResourcesManager::FindTemplateForForm(std::string_view name) {
    return GetTemplate(GetFormPath(name), GetFormPath(name));
}

ResourcesManager::Template ResourcesManager::FindTemplateForFormItem(std::string_view name) {
    return GetTemplate(GetFormItemsPath(name), GetFormItemsPath(name));
}

Task<ResourcesManager::Template> ResourcesManager::FindTemplateForFormAsync(std::string name,
                                                                            CancellationToken cancellation) {
    return LoadAssetRoutine(GetFormPath(name), "", std::move(cancellation));
}

Task<ResourcesManager::Template> ResourcesManager::FindTemplateForFormItemAsync(std::string name,
                                                                                CancellationToken cancellation) {
    return LoadAssetRoutine(GetFormItemsPath(name), "", std::move(cancellation));
}

Handle<ObjectRendererConfig> ResourcesManager::GetRendererConfig(std::string_view objName) {
    return Resources::Load<ObjectRendererConfig>("RendererConfigs/" + std::string(objName));
}

// Memory

void ResourcesManager::MeasureMemory(const std::function<void()>& measure) {
    // Off Android the callback isn't run at all, so work put inside it, such as the unload in
    // UnloadUnusedAssets, happens on Android only.
    if (!PlatformHelper::IsAnyAndroid()) return;
    try {
        measure();
    } catch (const std::exception&) {
        _logger.Write(LogLevel::Error, "Process can throw SystemException: Can't find current process",
                      std::current_exception());
    }
}

// The order matters: memory in use is read first, so that what the emptied pools give back counts
// as freed. The unloading is started but not awaited, so it can go on after this method has
// returned.
void ResourcesManager::CleanupMemory(bool catalogClear) {
    _logger.Write(LogLevel::Information, "CleanupMemory");
    MeasureMemory([this] {
        _memoryFreed = 0;
        _memoryUsed = GetAndroidUsedMemory();
    });
    ObjectsPool::instance().reset(catalogClear);
    SharedScrollItemsPool::Clear();
    UnloadUnusedAssets().Forget();
}

// Sums the freed memory in two steps around a one-frame wait, from the start values set by
// CleanupMemory. With 500 in use before the pools were emptied, 420 now and 300 after the unload,
// _memoryFreed becomes 80 and _memoryUsed 420, and the figure sent is 80 + 420 - 300 = 200.
Task<> ResourcesManager::UnloadUnusedAssets() {
    _logger.Write(LogLevel::Information, "Unloading unused assets");
    MeasureMemory([this] {
        const int64_t used = GetAndroidUsedMemory();
        // A negative difference is kept, so memory that grew in the meantime lowers the sum.
        _memoryFreed += static_cast<int32_t>(_memoryUsed - used);
        _memoryUsed = used;
    });
    co_await Frame::Next();
    if (!PlatformHelper::IsAnyAndroid()) co_return _statSender.SendMemoryFreed(0);
    MeasureMemory([this] {
        Resources::UnloadUnused();
        _statSender.SendMemoryFreed(static_cast<int32_t>(_memoryFreed + _memoryUsed - GetAndroidUsedMemory()));
    });
}

// Works in two calls. One that finds _catalogClearCache false sets it to true, frees memory and
// fires the restart signal; the next finds it true, sets it back to false and clears the cache.
void ResourcesManager::CatalogClearDependencyCache() {
    _logger.Write(LogLevel::Information, "The downloaded assets are to be removed");
    // exchange returns the old value and stores its opposite, so the flag is flipped before the
    // signal is fired, and code that answers the signal can already make the second call.
    if (!std::exchange(_catalogClearCache, !_catalogClearCache)) {
        CleanupMemory(false);
        RestartAppSignal signal;
        signal.DropSavedActions = false;
        _signalBus.Fire(signal);
        return;
    }
    _logger.Write(LogLevel::Information, "Removing the downloaded assets");
    // The cache is cleared label by label, so AllLabels decides what is removed.
    for (const std::string& label : _prewarmConnector.AllLabels) AssetCatalogue::ClearDependencyCache(label);
}

// A std::exception is logged and answered with 0, so it doesn't reach the callers, and 0 stands
// for a failed reading.
int64_t ResourcesManager::GetAndroidUsedMemory() {
    try {
        NativeBridge* bridge = AndroidKeyboard::bridge;
        // Thrown to reach the handler below, so a null bridge is logged and answered like a failed
        // call.
        if (!bridge) throw InvalidOperationError("there is no native bridge");
        const Value activity = bridge->CurrentActivity();
        return bridge->Class("ZoMemoryHelper")->Call("getUsedMemoryBytes", {&activity, 1}).ToLong();
    } catch (const std::exception&) {
        zoLog::Error(Format("Error calling ZoMemoryHelper: {0}", ErrorText(std::current_exception())));
        return 0;
    }
}

static const RegisteredService<ResourcesManager> service;

} // namespace orvanta
