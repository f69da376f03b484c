#pragma once

#include "assets/bundles/AssetsDownloadManager.h"
#include "engine/base/Event.h"
#include "engine/base/OrderedMap.h"
#include "engine/draw/Material.h"
#include "engine/draw/Texture.h"
#include "engine/scene/DataAsset.h"

namespace orvanta {

// Materials that show one texture.
struct SerializableMaterials {
    std::string shaderSlotName; // "": the main one
    std::vector<Handle<Material>> materials;

    static std::string ShaderSlotNameWithEmptyCheck(std::string_view slot);
    BOOST_DESCRIBE_CLASS(SerializableMaterials, (), (shaderSlotName, materials), (), ())
};

class AssetsDownloadMaterialHolder : public DataAsset { // which materials a downloaded texture goes to
public:
    ~AssetsDownloadMaterialHolder() override;
    static AssetsDownloadMaterialHolder* Instance(); // or none

    std::vector<Handle<Texture2D>> atlas_textures;
    OrderedMap<std::string, SerializableMaterials> TexturesToMaterialsLinker; // by the texture's name

    void AddMaterial(const Handle<Material>& m);

private:
    BOOST_DESCRIBE_CLASS(AssetsDownloadMaterialHolder, (), (atlas_textures, TexturesToMaterialsLinker), (), ())
};

// Puts the textures of a downloaded bundle into the game's materials: each in place of the one of its name, or, in
// atlas mode, the first one in place of whole atlases.
class AssetDownloaderMaterialManager : public IAssetDownloadProcessor {
public:
    static std::shared_ptr<AssetDownloaderMaterialManager> Create();
    static std::shared_ptr<AssetDownloaderMaterialManager> CreateForAtlas(std::vector<std::string> names);

    inline static Event<Texture2D&> BeforeMaterialTextureChanged;

    Task<bool> process_asset(Ref<AssetDownloadMetadata> metadata, Handle<Bundle> bundle,
                             CancellationToken token) override;
    static Task<Handle<Texture2D>> GetTexture(Ref<AssetDownloadMetadata> metadata, Handle<Bundle> bundle,
                                              std::string texture_name, bool should_contain_asset);
    static Task<std::vector<Handle<Texture2D>>> GetTextures(Ref<AssetDownloadMetadata> metadata, Handle<Bundle> bundle);
    static void ApplayTexture(const AssetDownloadMetadata& metadata, AssetsDownloadMaterialHolder& matHolder,
                              Texture2D& texureToSet);

private:
    void UpdateAtlases(AssetsDownloadMaterialHolder& holder, Texture2D& picture) const;

    std::vector<std::string> _materialOrAtlasNameToUpdate;
    bool _is_atlas = false;
};

} // namespace orvanta
