/*
 * Declares the component that serves atlas requests, sprite lookups and prewarming. The three meet
 * in atlases: requests and prewarming fill it, and lookups only read it. A request that cannot be
 * served yet is noted in atlasRequested for the prewarm pass.
 */
#pragma once

#include "assets/prewarm/IPrewarmLoader.h"
#include "engine/base/OrderedMap.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"
#include "engine/scene/assets/AssetCatalogue.h"

namespace orvanta {

class Image;
class ResourcesQuality;

using IconMapping = std::unordered_map<std::string, std::string>;

// The sprites of the interface, by name.
class SpriteAtlasManager : public Component, public IPrewarmLoader {
public:
    ~SpriteAtlasManager() override;
    void Construct(LoggerOf<SpriteAtlasManager>& logger, ResourcesQuality& resourcesQuality);

    void OnEnable() override;
    void OnDisable() override;
    void AtlasRequested(const std::string& tag, const SpriteAtlas::Binder& action);
    Handle<Sprite> GetSpriteFromAtlases(const std::string& spriteId); // none: no atlas has it
    Handle<Sprite> GetSpriteFromAtlases(const std::string& imageId, const IconMapping* iconMapping); // or a fallback
    bool HasSpriteInAtlases(const std::string& imageId, const IconMapping* iconMapping);
    static std::string GetIconIdWithMapping(const std::string& imageId, const IconMapping* iconMapping);
    bool SetupImage(const std::string& imageId, Image* target, bool resizeTargetByNativeSize = false,
                    bool applyCustomPivot = false, const IconMapping* iconMapping = nullptr);
    static void ApplyCustomPivot(Image& target);
    static Handle<Sprite> FindFallbackSprite(std::string_view imageId);
    bool IsItAtlasSprite(const Handle<Sprite>& sprite) const;

    std::vector<std::string> GetDownloadAssets() override;
    Task<std::vector<std::string>> GetPrewarmAssets() override;
    Task<> PrewarmAssets(Ref<PrewarmProgress> progress, CancellationToken cancellationToken) override;
    Task<> PrewarmAssetsForget() override;

private:
    Task<> LoadSpriteAtlas(std::string tag, SpriteAtlas::Binder action);
    Task<std::vector<std::string>> GetPrewarmAtlases();
    void ReportMissing(std::string_view place, std::string_view tag) const;

    // Neither this nor the next is owned; Construct sets both, and they must outlive their use
    // here.
    LoggerOf<SpriteAtlasManager>* _logger = nullptr;
    ResourcesQuality* _resourcesQuality = nullptr;
    // Holds only sprites found in an atlas, by the id that was looked up; fallback sprites are not
    // stored.
    std::unordered_map<std::string, Handle<Sprite>> _cache;
    OrderedMap<std::string, Handle<SpriteAtlas>> atlases;
    // Entries stay after they are served, so each prewarm pass calls their binders again.
    OrderedMap<std::string, SpriteAtlas::Binder> atlasRequested;
    // Unset means that the catalogue has not answered yet; an empty list is an answer.
    std::optional<std::vector<std::string>> prewarmAtlases;
    // Tags that LoadSpriteAtlas is loading on its own at the moment.
    std::vector<std::string> downloadAtlases;
    // What keeps the atlases loaded.
    std::vector<AssetLoad<Handle<SpriteAtlas>>> _loads;
    // Holds the atlases of the latest prewarm pass.
    AssetLoad<std::vector<Handle<SpriteAtlas>>> _prewarm;
};

} // namespace orvanta
