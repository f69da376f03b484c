#pragma once

#include "assets/prewarm/IPrewarmLoader.h"
#include "assets/prewarm/PrewarmProgress.h"
#include "assets/resources/DownloadableCatalogAsset.h"
#include "engine/base/tasks/Cancellation.h"
#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"
#include "engine/scene/DataAsset.h"
#include "engine/scene/assets/AssetCatalogue.h"
#include "render/managers/UniqueMaterialGroupObject.h"

namespace orvanta {

class ConfigQueryHelpers;
class MapObject;

struct MaterialAndMeshPair {
    AssetReference<Mesh> MeshRef;
    AssetReference<Material> MaterialRef;
    std::string PrefabCode; // It stands in while the building flies.

    BOOST_DESCRIBE_CLASS(MaterialAndMeshPair, (), (MeshRef, MaterialRef, PrefabCode), (), ())
};

struct BackplateBuffGroup {
    std::string Name; // Modules name it as their "backplate_buff_name".
    MaterialAndMeshPair Default, Destroyed;

    BOOST_DESCRIBE_CLASS(BackplateBuffGroup, (), (Name, Default, Destroyed), (), ())
};

struct BackplateBuffCategory {
    std::string CategoryName; // "3x3" is for all objects of height 3.
    std::vector<BackplateBuffGroup> BackplateBuffGroupList;

    BOOST_DESCRIBE_CLASS(BackplateBuffCategory, (), (CategoryName, BackplateBuffGroupList), (), ())
};

class BackPlateBuffDescHolder : public DataAsset {
public:
    std::vector<BackplateBuffCategory> BackplateCategoryList;

    BOOST_DESCRIBE_CLASS(BackPlateBuffDescHolder, (DataAsset), (BackplateCategoryList), (), ())
};

// Some modules show as a plate under their building: two slots, the second turned half round. All slots of one
// material are one mesh.
class BackPlateBuffRenderMgr : public IPrewarmLoader {
public:
    static constexpr std::string_view BACKPLATE_BUFF_DESC_HOLDER_NAME = "Other/BackPlateBuffDescHolder";
    static constexpr size_t SLOT_COUNT = 2;

    explicit BackPlateBuffRenderMgr(ConfigQueryHelpers& configQueryHelpers);
    ~BackPlateBuffRenderMgr() override;

    void ValidateBackplateBuff(MapObject& mapObject); // makes its plates match its modules
    void UnRegisterBackplateBuff(MapObject& mapObject);
    std::vector<std::pair<std::string, Quaternion>> TryGetBackPlateBuffPrefabNameAndRotation(MapObject* mapObject);
    void ClearAll();

    std::vector<std::string> GetDownloadAssets() override;
    Task<std::vector<std::string>> GetPrewarmAssets() override;
    Task<> PrewarmAssets(Ref<PrewarmProgress> progress, CancellationToken cancellationToken) override;
    Task<> PrewarmAssetsForget() override { return Task<>::Done(); }

private:
    template <class T> using Downloads = std::map<std::string, Ref<DownloadableCatalogAsset<T>>>;

    static Quaternion SlotRotation(size_t slot) { return FromEuler({0, float(slot) * 180, 0}); }
    const MaterialAndMeshPair* PairOf(const MapObject& mapObject) const;

    ConfigQueryHelpers& _configQueryHelpers;
    Ref<BackPlateBuffDescHolder> _holder;
    Downloads<Mesh> _guidToUniqueMeshMap;
    Downloads<Material> _guidToUniqueMaterialMap;
    std::map<std::string, Ref<UniqueMaterialGroupObject>> _uniqueMaterialGroupObjectMap;
    std::unordered_map<const MapObject*, const MaterialAndMeshPair*> _plates;
};

} // namespace orvanta
