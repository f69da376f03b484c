#pragma once

#include "engine/scene/assets/AssetCatalogue.h"
#include "render/quality/DeviceFeatures.h"

namespace orvanta {

class BuildSettingsAsset;
class CdnDnsFallback;
class MemoryManagement;
class PlayerPrefsManager;
class SignalBus;
class UIFormFirstScreen;

class IResourcesQuality {
public:
    virtual ~IResourcesQuality() = default;
    virtual EAssetDownloaderSettingsQuality GetQuality() const = 0;
    virtual std::string_view GetCatalogPostfix() const = 0;
    virtual bool IsSoundsOn() const = 0;
};

class ResourcesHighQuality : public IResourcesQuality {
public:
    static constexpr std::string_view CATALOG_POSTFIX = "_hi";
    EAssetDownloaderSettingsQuality GetQuality() const override { return EAssetDownloaderSettingsQuality::HIGH; }
    std::string_view GetCatalogPostfix() const override { return CATALOG_POSTFIX; }
    bool IsSoundsOn() const override { return true; }
};

class ResourcesLowQuality : public IResourcesQuality {
public:
    static constexpr std::string_view CATALOG_POSTFIX = "_low";
    EAssetDownloaderSettingsQuality GetQuality() const override { return EAssetDownloaderSettingsQuality::LOW; }
    std::string_view GetCatalogPostfix() const override { return CATALOG_POSTFIX; }
    bool IsSoundsOn() const override; // off in browsers on phones
};

// Which of the two variants of all assets this device uses, and the asset catalogue that belongs to it.
class ResourcesQuality {
public:
    ResourcesQuality(LoggerOf<ResourcesQuality>& logger, PlayerPrefsManager& playerPrefsManager, SignalBus& signalBus,
                     BuildSettingsAsset& buildSettings, CdnDnsFallback& cdnDnsFallback,
                     Lazy<UIFormFirstScreen>& firstScreen, MemoryManagement& memoryManagement);
    ~ResourcesQuality();

    const IResourcesQuality& Current();
    EAssetDownloaderSettingsQuality GetQuality(); // the player's choice, or the default
    EAssetDownloaderSettingsQuality GetDefaultQuality() const;
    void SetQuality(EAssetDownloaderSettingsQuality quality); // its catalogue is loaded at the next start

    Task<> LoadCatalog();
    Task<bool> WaitLoadCatalog(); // false: it could not be loaded

private:
    void SetCurrentQuality(EAssetDownloaderSettingsQuality quality);
    std::string CatalogAddress();
    Task<> LoadCatalogFrom(std::string address);
    Task<> UpdateCatalogDownloadStatus(AssetLoad<bool> load);

    LoggerOf<ResourcesQuality>& _logger;
    PlayerPrefsManager& _playerPrefsManager;
    SignalBus& _signalBus;
    BuildSettingsAsset& _buildSettings;
    CdnDnsFallback& _cdnDnsFallback;
    Lazy<UIFormFirstScreen>& _firstScreen;
    int64_t MemorySize; // megabytes, of the graphics card too
    std::unique_ptr<IResourcesQuality> currentQuality;
    Task<> _loadCatalogTask;
    CompletionSource<bool> _catalogLoaded;
};

} // namespace orvanta
