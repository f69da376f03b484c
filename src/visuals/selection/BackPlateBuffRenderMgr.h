/*
 * Shows module buffs as plates under buildings. A settings asset gives the mesh and material of a
 * plate by category, buff name and destroy state. The manager keeps one helper per building, and
 * each helper owns two slots that it fills from a list of buff names. The manager's ApplyBuff
 * takes a slot and a look, and the slot holds the group that draws it, which other buildings can
 * share. A change of destroy state comes without names, as the names kept in the slots are enough
 * to find the other look.
 */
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

// Declared ahead because PlateBuffsHelper takes the manager by reference, while the manager
// further down holds PlateBuffsHelper by value.
class BackPlateBuffRenderMgr;
class ConfigQueryHelpers;
class MapObject;

struct MaterialAndMeshPair {
    AssetReference<Mesh> MeshRef;
    AssetReference<Material> MaterialRef;
    std::string PrefabCode; // It stands in while the building flies.

    // The described names are also the keys in the JSON settings, so a renamed member needs the
    // same change there.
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

// The state picks between the Default and the Destroyed look of a BackplateBuffGroup.
enum class DESTROY_STATE_ENUM : int32_t { DEFAULT = 0, DESTROYED };

class BackPlateBuffDescHolder : public DataAsset {
public:
    std::vector<BackplateBuffCategory> BackplateCategoryList;

    const MaterialAndMeshPair* GetMaterialAndMeshPairByArguments(std::string_view categoryName,
                                                                 std::string_view visualName,
                                                                 DESTROY_STATE_ENUM state) const;

    BOOST_DESCRIBE_CLASS(BackPlateBuffDescHolder, (DataAsset), (BackplateCategoryList), (), ())
};

class BackplateBuffSlot { // one drawn part of a plate
public:
    explicit BackplateBuffSlot(const Matrix4& matrix) : Matrix(matrix) {}

    void ApplyBuff(std::string name, Ref<DownloadableCatalogAsset<Mesh>> mesh, Ref<UniqueMaterialGroupObject> group);
    void ClearBuff();

    // Fixed for the life of the slot, so a plate can't follow a building that moves: another place
    // needs a new helper.
    const Matrix4 Matrix;
    std::string Name; // of the buff that it shows

private:
    Ref<UniqueMaterialGroupObject> _materialGroupObject; // draws it
};

class PlateBuffsHelper { // the plate of one building: two slots, the second turned half round
public:
    static constexpr size_t SLOT_COUNT = 2;
    // Slot 0 gets 0 degrees about the y axis and slot 1 gets 180. A third slot would get 360 and
    // lie exactly on slot 0, so a larger SLOT_COUNT needs another step.
    static Quaternion SlotRotation(size_t slot_index) { return FromEuler({0, float(slot_index) * 180, 0}); }

    PlateBuffsHelper(std::string categoryName, const Vector3& position);
    PlateBuffsHelper(const PlateBuffsHelper&) = delete; // Groups know its slots by their address.

    void ValidateBuffs(const std::vector<std::string>& visualNames, BackPlateBuffRenderMgr& manager);
    void RemoveAllBuffFromSlots();
    void OnChangeDestroyState(DESTROY_STATE_ENUM state, BackPlateBuffRenderMgr& manager);

private:
    std::string _categoryName;
    std::array<BackplateBuffSlot, SLOT_COUNT> _slots;
    DESTROY_STATE_ENUM _destroyedState = DESTROY_STATE_ENUM::DEFAULT;
};

// Some modules show as a plate under their building. All slots of one material, of all buildings, are one mesh.
class BackPlateBuffRenderMgr : public IPrewarmLoader {
public:
    static constexpr std::string_view BACKPLATE_BUFF_DESC_HOLDER_NAME = "Other/BackPlateBuffDescHolder";

    explicit BackPlateBuffRenderMgr(ConfigQueryHelpers& configQueryHelpers);
    ~BackPlateBuffRenderMgr() override;

    void ValidateBackplateBuff(MapObject& mapObject); // makes its plate match its modules
    void UnRegisterBackplateBuff(MapObject& mapObject);
    std::vector<std::pair<std::string, Quaternion>> TryGetBackPlateBuffPrefabNameAndRotation(MapObject* mapObject);
    void ClearAll();

    // May be null when the settings asset isn't there, so check it before use.
    const BackPlateBuffDescHolder* Holder() const { return _holder.get(); }
    void ApplyBuff(BackplateBuffSlot& slot, const std::string& visualName, const MaterialAndMeshPair& look);
    void DisposeEmptyGroups();

    std::vector<std::string> GetDownloadAssets() override;
    Task<std::vector<std::string>> GetPrewarmAssets() override;
    Task<> PrewarmAssets(Ref<PrewarmProgress> progress, CancellationToken cancellationToken) override;
    Task<> PrewarmAssetsForget() override { return Task<>::Done(); }

private:
    template <class T> using Downloads = std::map<std::string, Ref<DownloadableCatalogAsset<T>>>;

    std::vector<std::string> GetModuleBackplateBuffsNames(const MapObject& mapObject) const;
    static std::string GetCategoryNameFromMapObject(const MapObject& mapObject);

    ConfigQueryHelpers& _configQueryHelpers;
    Ref<BackPlateBuffDescHolder> _holder;
    Downloads<Mesh> _guidToUniqueMeshMap;
    Downloads<Material> _guidToUniqueMaterialMap;
    std::map<std::string, Ref<UniqueMaterialGroupObject>> _uniqueMaterialGroupObjectMap;
    // A std::map never moves its entries when others come or go, so the slot addresses that the
    // groups know stay good until the building's own entry is erased. The helper can't be copied,
    // so an entry has to be built in place.
    std::map<const MapObject*, PlateBuffsHelper> _mapObjectToPlateBuffsHelperMap;
};

} // namespace orvanta
