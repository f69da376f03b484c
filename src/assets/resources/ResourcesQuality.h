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
    // Sounds are off in browsers on phones.
    bool IsSoundsOn() const override;
};

// Which of the two variants of all assets this device uses, and the asset catalogue that belongs to it.
class ResourcesQuality {
public:
    ResourcesQuality(LoggerOf<ResourcesQuality>& logger, PlayerPrefsManager& playerPrefsManager, SignalBus& signalBus,
                     BuildSettingsAsset& buildSettings, CdnDnsFallback& cdnDnsFallback,
                     Lazy<UIFormFirstScreen>& firstScreen, MemoryManagement& memoryManagement);
    ~ResourcesQuality();

    const IResourcesQuality& Current();
    // Gives the player's choice, or the default.
    EAssetDownloaderSettingsQuality GetQuality();
    EAssetDownloaderSettingsQuality GetDefaultQuality() const;
    // The catalogue of the new quality is loaded at the next start.
    void SetQuality(EAssetDownloaderSettingsQuality quality);

    Task<> LoadCatalog();
    // Returns false when the catalogue could not be loaded.
    Task<bool> WaitLoadCatalog();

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
    // Megabytes, with those of the graphics card.
    int64_t MemorySize;
    std::unique_ptr<IResourcesQuality> currentQuality;
    Task<> _loadCatalogTask;
    CompletionSource<bool> _catalogLoaded;
};

} // namespace orvanta
