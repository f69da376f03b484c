/*
 * Takes the textures out of a downloaded bundle and puts them to use in the running game.
 * process_asset loads them all and then goes one of two ways: in atlas mode the first texture is
 * shown by the atlases of the given names, otherwise each texture goes to the materials that the
 * holder links to its name. Those materials are followed by the copies that
 * GameObjectMaterialSwitchMgr has made. A bundle, holder or texture list that is missing makes the
 * result false, while a texture or atlas name without a match is only logged.
 */
#include "assets/bundles/AssetDownloaderMaterialManager.h"

#include "core/log/zoLog.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Format.h"
#include "engine/draw/shaders/Shader.h"
#include "engine/scene/Fields.h"
#include "render/managers/GameObjectMaterialSwitchMgr.h"

namespace orvanta {

namespace {

constexpr const char* tag = "AssetDownloaderMaterialManager";

// Gives one texture to each material in turn. An empty handle costs a warning and does not stop
// the rest.
void SetTextureToMaterialArray(const AssetDownloadMetadata& metadata, const std::vector<Handle<Material>>& materials,
                               Texture2D& texture, const std::string& slot) {
    for (const Handle<Material>& material : materials) {
        if (!material) {
            zoLog::Warn(tag, "A material is missing for the texture " + texture.Name());
        } else if (metadata.CustomMaterialSetupHandler) {
            // The handler takes the place of SetTexture altogether. When it returns false the
            // error is logged and the material is left as the handler left it, with no second try
            // through the slot.
            if (metadata.CustomMaterialSetupHandler(*material, texture)) continue;
            zoLog::Error(tag, Format("Apply texture error -> CustomMaterialSetupHandler: internal error! Texture: {0}",
                                     texture.Name()));
        } else {
            material->SetTexture(Shader::PropertyId(SerializableMaterials::ShaderSlotNameWithEmptyCheck(slot)),
                                 &texture);
        }
    }
}

} // namespace

// An empty slot means the main texture: "" gives "_MainTex", while any other name comes back
// unchanged. Setting a texture and searching for copies both go through here, so they agree on the
// slot.
std::string SerializableMaterials::ShaderSlotNameWithEmptyCheck(std::string_view slot) {
    return slot.empty() ? "_MainTex" : std::string(slot);
}

AssetsDownloadMaterialHolder::~AssetsDownloadMaterialHolder() = default;

AssetsDownloadMaterialHolder* AssetsDownloadMaterialHolder::Instance() {
    return Resources::Load<AssetsDownloadMaterialHolder>("Other/AssetsDownloadMaterialHolder");
}

// Files a material under the name of its main texture. A null material, or one without a main
// texture, is ignored, and adding the same one twice keeps one entry. A new entry has an empty
// slot name, which stands for the main slot and so fits the texture it was filed by.
void AssetsDownloadMaterialHolder::AddMaterial(const Handle<Material>& m) {
    const Handle<Texture> texture = m ? m->MainTexture() : Handle<Texture>();
    if (!texture) return;
    auto& materials = TexturesToMaterialsLinker[texture->Name()].materials;
    if (std::ranges::count(materials, m) == 0) materials.push_back(m);
}

std::shared_ptr<AssetDownloaderMaterialManager> AssetDownloaderMaterialManager::Create() {
    return std::make_shared<AssetDownloaderMaterialManager>();
}

std::shared_ptr<AssetDownloaderMaterialManager>
AssetDownloaderMaterialManager::CreateForAtlas(std::vector<std::string> names) {
    const auto made = Create();
    made->_is_atlas = true;
    made->_materialOrAtlasNameToUpdate = std::move(names);
    return made;
}

// Logs the missing bundle as well as testing for it, so callers need no message of their own.
static bool IsThere(const Handle<Bundle>& bundle, const AssetDownloadMetadata& metadata) {
    if (!bundle) zoLog::Error(tag, Format("Error processing bundle {0} - bundle is null", metadata.bundle_name));
    return static_cast<bool>(bundle);
}

// The metadata and the bundle are taken by value, so the coroutine holds its own references while
// it is suspended. An empty result may mean no bundle, no such asset or a failed load;
// should_contain_asset only decides whether a missing asset is logged as an error.
Task<Handle<Texture2D>> AssetDownloaderMaterialManager::GetTexture(Ref<AssetDownloadMetadata> metadata,
                                                                   Handle<Bundle> bundle, std::string texture_name,
                                                                   bool should_contain_asset) {
    Handle<Texture2D> texture;
    if (IsThere(bundle, *metadata)) {
        if (bundle->Contains(texture_name)) {
            texture = co_await bundle->LoadAsync<Texture2D>(texture_name);
        } else if (should_contain_asset) {
            zoLog::Error(tag, Format("Error processing bundle {0} - bundle does't contain asset {1}",
                                     metadata->bundle_name, texture_name));
        }
    }
    // Reached on the failing paths too, so the caller waits for the next frame whatever the
    // outcome.
    co_await Frame::Next();
    co_return texture;
}

Task<std::vector<Handle<Texture2D>>> AssetDownloaderMaterialManager::GetTextures(Ref<AssetDownloadMetadata> metadata,
                                                                                 Handle<Bundle> bundle) {
    std::vector<Handle<Texture2D>> textures;
    if (IsThere(bundle, *metadata)) {
        // LoadAll gives plain pointers; they are put into handles because the list is kept across
        // the wait below.
        for (Texture2D* texture : bundle->LoadAll<Texture2D>()) textures.emplace_back(texture);
    }
    co_await Frame::Next();
    co_return textures;
}

Task<bool> AssetDownloaderMaterialManager::process_asset(Ref<AssetDownloadMetadata> metadata, Handle<Bundle> bundle,
                                                         CancellationToken token) {
    // Returns before GetTextures, so an empty bundle is answered without its error message and
    // without waiting for a frame.
    if (!bundle) co_return false;
    const std::vector<Handle<Texture2D>> textures = co_await GetTextures(metadata, bundle).With(token);
    // Looked up after the wait, so that this plain pointer is not held while the coroutine is
    // suspended.
    AssetsDownloadMaterialHolder* holder = AssetsDownloadMaterialHolder::Instance();
    if (!holder) {
        zoLog::Error(tag, "Holder not found");
        co_return false;
    }
    if (textures.empty()) {
        zoLog::Error(tag, "Bundle '" + metadata->bundle_name + "' has no texures !!!");
        co_return false;
    }
    if (_is_atlas) {
        // Only the first texture counts here, and the result is true even if no atlas has a
        // matching name.
        UpdateAtlases(*holder, *textures.front());
        co_return true;
    }
    for (const Handle<Texture2D>& texture : textures) {
        // Listeners are told before any material changes, and also for a texture that turns out to
        // have no materials linked to it.
        BeforeMaterialTextureChanged(*texture);
        ApplayTexture(*metadata, *holder, *texture);
    }
    co_return true;
}

void AssetDownloaderMaterialManager::UpdateAtlases(AssetsDownloadMaterialHolder& holder, Texture2D& picture) const {
    bool isFound = false;
    for (const std::string& name : _materialOrAtlasNameToUpdate) {
        // Empty entries in the holder's list are passed over, since they have no name to compare.
        const auto atlas = std::ranges::find_if(
            holder.atlas_textures, [&](const Handle<Texture2D>& one) { return one && one->Name() == name; });
        if (atlas == holder.atlas_textures.end()) continue;
        zoLog::Info(tag, "Applying atlas material " + name);
        (*atlas)->ShowPictureOf(&picture);
        isFound = true;
    }
    // One match is enough to stay silent: with the names "Nowhere" and "Icons" and an atlas
    // "Icons" nothing is reported. When none match, the message gives just the first name.
    if (!isFound) {
        zoLog::Error(tag, Format("Error applying atlas texture  {0} - atlas not found",
                                 _materialOrAtlasNameToUpdate.empty() ? "" : _materialOrAtlasNameToUpdate.front()));
    }
}

void AssetDownloaderMaterialManager::ApplayTexture(const AssetDownloadMetadata& metadata,
                                                   AssetsDownloadMaterialHolder& matHolder, Texture2D& texureToSet) {
    // The link is by name alone, so the downloaded texture must be called exactly like the one it
    // replaces.
    const SerializableMaterials* found = matHolder.TexturesToMaterialsLinker.Find(texureToSet.Name());
    if (!found) {
        return zoLog::Error(
            tag, Format("Apply texture error: not found linker in holder for texture: {0}", texureToSet.Name()));
    }
    const SerializableMaterials& users = *found;
    SetTextureToMaterialArray(metadata, users.materials, texureToSet, users.shaderSlotName);
    // The linked materials are already done at this point; without the manager there are no copies
    // to look for.
    if (!GameObjectMaterialSwitchMgr::IsReady()) return;
    // The copies are searched by slot as well as by name, so an empty slot name has to be replaced
    // by the real one before the search.
    const auto copies = GameObjectMaterialSwitchMgr::instance().GetAllCreatedMaterialsWithTextureNameOnSlot(
        texureToSet.Name(), SerializableMaterials::ShaderSlotNameWithEmptyCheck(users.shaderSlotName));
    SetTextureToMaterialArray(metadata, copies, texureToSet, users.shaderSlotName);
}

static const Registered<AssetsDownloadMaterialHolder> registered;

} // namespace orvanta
