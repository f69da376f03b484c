/*
 * Answers the engine's requests for sprite atlases and finds interface sprites in the atlases
 * loaded so far. A request for a loaded tag is served at once. Otherwise it is stored, and
 * LoadSpriteAtlas either loads that atlas alone or, if it belongs to the prewarmed set, leaves it
 * to PrewarmAssets, which loads the set and then serves the stored requests. Sprite lookups start
 * no atlas load; they use what is there. Construct must come before the first request, since the
 * logger and the catalogue wait are used without a test.
 */
#include "assets/bundles/SpriteAtlasManager.h"

#include "assets/resources/ResourcesQuality.h"
#include "core/log/zoLog.h"
#include "engine/base/Log.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"

namespace orvanta {

namespace {
const std::string ATLAS_KEY_PREFIX = "atlas/";
const std::string PREWARM_ATLAS_LABEL = "atlas";
} // namespace

SpriteAtlasManager::~SpriteAtlasManager() = default;

void SpriteAtlasManager::Construct(LoggerOf<SpriteAtlasManager>& logger, ResourcesQuality& resourcesQuality) {
    _logger = &logger;
    _resourcesQuality = &resourcesQuality;
}

void SpriteAtlasManager::OnEnable() {
    SpriteAtlas::Requested.Add(this, &SpriteAtlasManager::AtlasRequested);
}

void SpriteAtlasManager::OnDisable() {
    SpriteAtlas::Requested.Remove(this, &SpriteAtlasManager::AtlasRequested);
}

void SpriteAtlasManager::AtlasRequested(const std::string& tag, const SpriteAtlas::Binder& action) {
    if (const auto* loaded = atlases.Find(tag)) return action(*loaded);
    atlasRequested.Add(tag, action);
    LoadSpriteAtlas(tag, action).Forget();
}

void SpriteAtlasManager::ReportMissing(std::string_view place, std::string_view tag) const {
    _logger->Write(LogLevel::Error, nullptr, "SpriteAtlasManager.{0}: atlas {1} not found", place, tag);
}

// The request must already be in atlasRequested, because for a prewarmed tag this returns without
// calling action. For the tag "icons" the key looked for among the prewarmed ones is
// "atlas/icons".
Task<> SpriteAtlasManager::LoadSpriteAtlas(std::string tag, SpriteAtlas::Binder action) {
    const std::string key = ATLAS_KEY_PREFIX + tag;
    if (!co_await _resourcesQuality->WaitLoadCatalog()) co_return ReportMissing("LoadSpriteAtlas", tag);
    const std::vector<std::string> prewarmed = co_await GetPrewarmAtlases();
    // The prewarmed atlas comes with all others.
    if (std::find(prewarmed.begin(), prewarmed.end(), key) != prewarmed.end()) co_return;

    // The tag is listed while its own load runs, so that PrewarmAssets does not report it as
    // missing. A failed load is caught below so that the release and the erase still happen.
    downloadAtlases.push_back(tag);
    AssetLoad<AssetLocations> locations = AssetCatalogue::Locations(key);
    Handle<SpriteAtlas> atlas;
    try {
        const AssetLocations found = co_await locations.Wait();
        if (!found.empty()) {
            _loads.push_back(AssetCatalogue::Load<SpriteAtlas>(*found.front()));
            atlas = co_await _loads.back().Wait();
        }
    } catch (const std::exception&) { // the catalogue has reported it
    }
    locations.Release();
    if (const auto place = std::find(downloadAtlases.begin(), downloadAtlases.end(), tag);
        place != downloadAtlases.end()) {
        downloadAtlases.erase(place);
    }
    if (!atlas) co_return ReportMissing("LoadSpriteAtlas", tag);
    atlases.Set(tag, atlas);
    action(atlas);
}

// Keeps the catalogue's answer, even an empty one, for later calls. If the wait throws, nothing is
// kept and the next call asks again.
Task<std::vector<std::string>> SpriteAtlasManager::GetPrewarmAtlases() {
    if (prewarmAtlases) co_return *prewarmAtlases;
    AssetLoad<AssetLocations> locations = AssetCatalogue::Locations(PREWARM_ATLAS_LABEL);
    std::vector<std::string> keys;
    for (const Ref<AssetLocation>& location : co_await locations.Wait()) keys.push_back(location->PrimaryKey);
    locations.Release();
    prewarmAtlases = keys;
    co_return keys;
}

std::vector<std::string> SpriteAtlasManager::GetDownloadAssets() {
    return {PREWARM_ATLAS_LABEL};
}

Task<std::vector<std::string>> SpriteAtlasManager::GetPrewarmAssets() {
    return GetPrewarmAtlases();
}

Task<> SpriteAtlasManager::PrewarmAssets(Ref<PrewarmProgress> progress, CancellationToken cancellationToken) {
    Ref self(this);
    const std::vector<std::string> keys = co_await GetPrewarmAtlases();
    if (!keys.empty()) {
        // Each atlas can be used as soon as it arrives. The new load takes its place in _prewarm
        // before the old one is released, so atlases held by both stay loaded throughout.
        auto load = AssetCatalogue::LoadAll<SpriteAtlas>(keys, [self, progress](SpriteAtlas& atlas) {
            self->atlases.Set(atlas.Tag(), Handle<SpriteAtlas>(&atlas));
            if (progress) progress->ProgressIncrement(ATLAS_KEY_PREFIX + atlas.Tag());
        });
        (void)co_await load.Wait(cancellationToken).Quietly();
        // The former pass had the same ones.
        std::exchange(_prewarm, load).Release();
    }
    // A copy is walked, since a binder may lead to new requests. A tag that is still loading on
    // its own is passed over without an error, because LoadSpriteAtlas will serve it.
    for (const auto& [tag, action] : OrderedMap<std::string, SpriteAtlas::Binder>(atlasRequested)) {
        if (const auto* loaded = atlases.Find(tag)) {
            action(*loaded);
        } else if (std::find(downloadAtlases.begin(), downloadAtlases.end(), tag) == downloadAtlases.end()) {
            ReportMissing("Initialize", tag);
        }
    }
}

Task<> SpriteAtlasManager::PrewarmAssetsForget() {
    return {};
}

// The first atlas in order that has the sprite wins, and the find is remembered. Misses are not,
// so the sprite can still be found once a further atlas has loaded.
Handle<Sprite> SpriteAtlasManager::GetSpriteFromAtlases(const std::string& spriteId) {
    if (const auto cached = _cache.find(spriteId); cached != _cache.end()) return cached->second;
    for (const auto& [tag, atlas] : atlases) {
        Sprite* found = atlas ? atlas->FindSprite(spriteId) : nullptr;
        if (found) return _cache[spriteId] = Handle<Sprite>(found);
    }
    return {};
}

Handle<Sprite> SpriteAtlasManager::GetSpriteFromAtlases(const std::string& imageId, const IconMapping* iconMapping) {
    if (imageId.empty()) {
        _logger->Write(LogLevel::Warning, nullptr, "string.IsNullOrEmpty({0})", "imageId");
        return {};
    }
    const std::string id = GetIconIdWithMapping(imageId, iconMapping);
    Handle<Sprite> sprite = GetSpriteFromAtlases(id);
    if (!sprite) sprite = FindFallbackSprite(id);
    if (!sprite) _logger->Write(LogLevel::Error, nullptr, "Sprite с id {0} не найден", id);
    return sprite;
}

// A fallback sprite does not count here, so SetupImage can succeed for an id for which this
// returns false.
bool SpriteAtlasManager::HasSpriteInAtlases(const std::string& imageId, const IconMapping* iconMapping) {
    return static_cast<bool>(GetSpriteFromAtlases(GetIconIdWithMapping(imageId, iconMapping)));
}

// With "gold" mapped to "coin" and "gem" mapped to empty text, "gold" becomes "coin", while "gem"
// and unlisted ids stay as they are. The result is not mapped a second time.
std::string SpriteAtlasManager::GetIconIdWithMapping(const std::string& imageId, const IconMapping* iconMapping) {
    if (!iconMapping) return imageId;
    const auto found = iconMapping->find(imageId);
    return found == iconMapping->end() || found->second.empty() ? imageId : found->second;
}

bool SpriteAtlasManager::SetupImage(const std::string& imageId, Image* target, bool resizeTargetByNativeSize,
                                    bool applyCustomPivot, const IconMapping* iconMapping) {
    if (!target) {
        _logger->Write(LogLevel::Warning, "target is null");
        return false;
    }
    const Handle<Sprite> sprite = GetSpriteFromAtlases(imageId, iconMapping);
    if (!sprite) return false;
    // ApplyCustomPivot reads the sprite from the target, so the sprite has to be set first.
    target->SetSprite(sprite);
    if (resizeTargetByNativeSize) target->SetNativeSize();
    if (applyCustomPivot) ApplyCustomPivot(*target);
    return true;
}

// Turns a pivot in pixels into a share of the sprite's size: (32, 16) on a sprite of 64 by 64
// gives (0.5, 0.25). The target must have a sprite.
void SpriteAtlasManager::ApplyCustomPivot(Image& target) {
    const SpriteSettings& sprite = target.GetSprite()->Settings();
    target.Rectangle().SetPivot({sprite.Pivot.x / sprite.Pixels.width, sprite.Pivot.y / sprite.Pixels.height});
}

Handle<Sprite> SpriteAtlasManager::FindFallbackSprite(std::string_view imageId) {
    return Resources::Load<Sprite>("Art/FallbackSprites/" + std::string(imageId));
}

bool SpriteAtlasManager::IsItAtlasSprite(const Handle<Sprite>& sprite) const {
    return sprite && std::any_of(atlases.begin(), atlases.end(), [&sprite](const auto& entry) {
               return entry.second && entry.second->CanBind(*sprite);
           });
}

static const Registered<SpriteAtlasManager> registered;

} // namespace orvanta
