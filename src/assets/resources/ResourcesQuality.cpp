/*
 * Picks the high or the low variant of the assets, remembers the choice in the preferences and
 * loads the catalogue that belongs to it. The postfix of the current variant becomes part of the
 * catalogue's file name, so a quality has to be set before LoadCatalog to count for that load.
 * LoadCatalog builds the address, lets CdnDnsFallback find a host that works, and loads while the
 * first screen shows progress. The outcome goes into _catalogLoaded, which WaitLoadCatalog hands
 * to whoever waits.
 */
#include "assets/resources/ResourcesQuality.h"

#include "app/signals/AppSignals.h"
#include "assets/resources/CdnDnsFallback.h"
#include "core/settings/BuildSettingsAsset.h"
#include "core/settings/PlatformHelper.h"
#include "core/settings/StartSettings.h"
#include "engine/base/Container.h"
#include "engine/base/Enums.h"
#include "engine/base/Log.h"
#include "engine/base/SignalBus.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Strings.h"
#include "engine/scene/Application.h"
#include "engine/scene/Files.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "render/quality/MemoryManagement.h"
#include "ui/loading/UIFormFirstScreen.h"

namespace orvanta {

namespace {
constexpr std::string_view qualityKey = "ASSET_DOWNLOADER_SETTINGS_QUALITY";
constexpr int64_t memoryOfGoodDevices = 4096; // megabytes; more than these
} // namespace

bool ResourcesLowQuality::IsSoundsOn() const {
    return !(PlatformHelper::IsWebGl && Application::IsMobile());
}

// The memory size is read once, here, so the default quality stays the same for the life of this
// object.
ResourcesQuality::ResourcesQuality(LoggerOf<ResourcesQuality>& logger, PlayerPrefsManager& playerPrefsManager,
                                   SignalBus& signalBus, BuildSettingsAsset& buildSettings,
                                   CdnDnsFallback& cdnDnsFallback, Lazy<UIFormFirstScreen>& firstScreen,
                                   MemoryManagement& memoryManagement)
    : _logger(logger)
    , _playerPrefsManager(playerPrefsManager)
    , _signalBus(signalBus)
    , _buildSettings(buildSettings)
    , _cdnDnsFallback(cdnDnsFallback)
    , _firstScreen(firstScreen)
    , MemorySize(memoryManagement.GetSystemMemorySize()) {}

ResourcesQuality::~ResourcesQuality() = default;

// The first call creates the variant and so also fires ResourcesQualityChangedSignal. The
// reference is good only until the next SetCurrentQuality, which replaces the object behind it.
const IResourcesQuality& ResourcesQuality::Current() {
    if (!currentQuality) SetCurrentQuality(GetQuality());
    return *currentQuality;
}

// Exactly 4096 megabytes still gives LOW; 4097 gives HIGH.
EAssetDownloaderSettingsQuality ResourcesQuality::GetDefaultQuality() const {
    return MemorySize > memoryOfGoodDevices ? EAssetDownloaderSettingsQuality::HIGH
                                            : EAssetDownloaderSettingsQuality::LOW;
}

EAssetDownloaderSettingsQuality ResourcesQuality::GetQuality() {
    const std::optional<int32_t> stored = _playerPrefsManager.GetIntValue(qualityKey);
    if (!stored) return GetDefaultQuality();
    const auto quality = static_cast<EAssetDownloaderSettingsQuality>(*stored);
    if (IsDefined(quality)) return quality;
    _logger.Write(LogLevel::Warning, nullptr, "Unknown enum variable for quality: {0}. Returning default value.",
                  *stored);
    return GetDefaultQuality();
}

void ResourcesQuality::SetCurrentQuality(EAssetDownloaderSettingsQuality quality) {
    // AUTO is resolved first, so the variant and the signal carry a real quality: with 2048
    // megabytes, AUTO becomes LOW in both. Nothing is saved here; SetQuality does that.
    if (quality == EAssetDownloaderSettingsQuality::AUTO) quality = GetDefaultQuality();
    if (quality == EAssetDownloaderSettingsQuality::LOW) {
        currentQuality = std::make_unique<ResourcesLowQuality>();
    } else {
        currentQuality = std::make_unique<ResourcesHighQuality>();
    }
    ResourcesQualityChangedSignal signal;
    signal.Quality = quality;
    _signalBus.Fire(signal);
}

void ResourcesQuality::SetQuality(EAssetDownloaderSettingsQuality quality) {
    // The current variant reports HIGH or LOW, so AUTO does not match it and goes on to be applied
    // and saved as AUTO.
    if (currentQuality && currentQuality->GetQuality() == quality) return;
    _logger.Write(LogLevel::Information, nullptr, "Setting quality to {0}", NameOf(quality));
    SetCurrentQuality(quality);
    _playerPrefsManager.SetInt(qualityKey, static_cast<int32_t>(quality));
    _playerPrefsManager.Save();
}

std::string ResourcesQuality::CatalogAddress() { // "": the built-in catalogue alone serves
    std::string base = StartSettings::Text("assets_url", _buildSettings.catalogueRemoteLoadPath);
    if (base.empty()) return "";
    if (!base.starts_with("http")) base.insert(0, "https://");
    if (PlatformHelper::IsWebGl) base += Application::IsMobile() ? "/mobile" : "/desktop";
    // Version 7 with the low variant gives "catalog_7_low.json".
    const std::string file = Format("catalog_{0}{1}.json", _buildSettings.versionNumber, Current().GetCatalogPostfix());
    if (_buildSettings.localCatalogue) {
        const std::string local = AssetCatalogue::RuntimePath() + "/" + file;
        if (Files::Exists(local)) return local;
        _logger.Write(LogLevel::Information, "Local catalog not found. Path: " + local);
    }
    return base + "/" + file;
}

Task<> ResourcesQuality::LoadCatalog() {
    // A second caller starts no load of its own. It waits for the try that runs now; the outcome
    // of all tries comes from WaitLoadCatalog.
    if (_loadCatalogTask.IsPending()) {
        _logger.Write(LogLevel::Debug, "LoadCatalog => Catalog already loading, waiting ...");
        (void)co_await _loadCatalogTask.Quietly();
        co_return;
    }
    _logger.Write(LogLevel::Debug, nullptr, "LoadCatalog => quality {0}", NameOf(Current().GetQuality()));
    _firstScreen.Get().SetLoading(true);
    // Who waits already, waits for this load.
    if (!_catalogLoaded.Awaited().IsPending()) _catalogLoaded = {};
    bool isLoaded = false;
    // Without it the whole session would lack what is downloaded.
    for (int32_t triesLeft = 2; !isLoaded && triesLeft >= 0; --triesLeft) {
        // triesLeft runs through 2, 1 and 0, so there are at most three tries. A failure is logged
        // and not passed on to the caller: a warning for the first two, an error for the last.
        try {
            _loadCatalogTask = LoadCatalogFrom(CatalogAddress());
            co_await _loadCatalogTask;
            isLoaded = true;
            _logger.Write(LogLevel::Debug, "LoadCatalog => done");
        } catch (const std::exception&) {
            _logger.Write(triesLeft > 0 ? LogLevel::Warning : LogLevel::Error, "LoadCatalog => failed",
                          std::current_exception());
        }
    }
    // Nobody waits for ever.
    _catalogLoaded.TrySetResult(isLoaded);
}

Task<> ResourcesQuality::LoadCatalogFrom(std::string address) {
    // An empty address ends normally, so LoadCatalog counts it as loaded and those who wait get
    // true.
    if (address.empty()) co_return;
    std::vector<std::string> hosts = Strings::Split(StartSettings::Text("assets_hosts"), ' ');
    // A single empty piece means that the start settings name no hosts; the list from the build
    // settings then applies.
    if (hosts.size() == 1 && hosts[0].empty()) hosts = _buildSettings.baseCatalogueDnsWithAlternate;
    const CatalogResolutionResult found = co_await _cdnDnsFallback.ResolveWorkingCatalogUrl(address, hosts);
    // Set before the catalogue is loaded, so that addresses in it that name a dead host lead to
    // the working one.
    if (found.Success) _cdnDnsFallback.InstallCatalogUrlRewrite(found.WorkingCdnBase, hosts);
    AssetLoad<bool> load = AssetCatalogue::LoadCatalogue(found.FinalCatalogUrl);
    // Runs beside the load with its own AssetLoad. It has to start before the wait below, or there
    // would be no progress left to show.
    UpdateCatalogDownloadStatus(load).Forget();
    co_await load.Wait();
    load.Release();
}

Task<> ResourcesQuality::UpdateCatalogDownloadStatus(AssetLoad<bool> load) {
    // The server tells the size.
    while (!load.IsDone() && load.GetDownloadStatus().TotalBytes == 0) co_await Frame::Next();
    // A load can finish before its size is known; the progress bar then never appears.
    if (load.IsDone()) co_return;
    _firstScreen.Get().SetProgress(true);
    while (!load.IsDone()) {
        co_await Frame::Next();
        _firstScreen.Get().UpdateProgress(load.GetDownloadStatus().Percent());
    }
}

Task<bool> ResourcesQuality::WaitLoadCatalog() {
    return _catalogLoaded.Awaited();
}

static const RegisteredService<ResourcesQuality> service;

} // namespace orvanta
