/*
 * Shows buffs on the back plates of map objects by putting meshes into groups that share a
 * material. ValidateBackplateBuff reads the buff names from an object's modules and passes them to
 * that object's PlateBuffsHelper, which changes just the slots that differ. The manager then looks
 * up the mesh and material, and adds the slot to the group for that material. Slots must leave
 * their group before they are destroyed, and empty groups are disposed of after each round of
 * changes. The assets named by the holder are also offered for prewarming.
 */
#include "visuals/selection/BackPlateBuffRenderMgr.h"

#include "assets/prewarm/IPrewarmLoader.h"
#include "assets/prewarm/PrewarmProgress.h"
#include "assets/resources/DownloadableCatalogAsset.h"
#include "battle/objects/MapObject.h"
#include "config/ConfigQueryHelpers.h"
#include "core/collections/DictionaryUtils.h"
#include "core/settings/PlatformHelper.h"
#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"
#include "engine/scene/DataAsset.h"
#include "engine/scene/Resources.h"
#include "engine/scene/assets/AssetCatalogue.h"
#include "render/managers/UniqueMaterialGroupObject.h"
#include "visuals/controllers/ViewSteps.h"

namespace orvanta {

// The look

const MaterialAndMeshPair* BackPlateBuffDescHolder::GetMaterialAndMeshPairByArguments(std::string_view categoryName,
                                                                                      std::string_view visualName,
                                                                                      DESTROY_STATE_ENUM state) const {
    const auto category = std::ranges::find(BackplateCategoryList, categoryName, &BackplateBuffCategory::CategoryName);
    if (categoryName.empty() || category == BackplateCategoryList.end()) return nullptr;
    const auto& groups = category->BackplateBuffGroupList;
    const auto group = std::ranges::find(groups, visualName, &BackplateBuffGroup::Name);
    if (group == groups.end()) return nullptr;
    // Each state other than DEFAULT takes the destroyed look. The pointer leads into the holder's
    // own lists, so it is good only while they stay unchanged.
    return state == DESTROY_STATE_ENUM::DEFAULT ? &group->Default : &group->Destroyed;
}

// A plate

void BackplateBuffSlot::ApplyBuff(std::string name, Ref<DownloadableCatalogAsset<Mesh>> mesh,
                                  Ref<UniqueMaterialGroupObject> group) {
    Name = std::move(name);
    _materialGroupObject = std::move(group);
    _materialGroupObject->AddPlate(this, Matrix, std::move(mesh));
}

void BackplateBuffSlot::ClearBuff() {
    Name.clear();
    // Empties the field as it leaves the group, so a second call does nothing.
    if (_materialGroupObject) std::exchange(_materialGroupObject, nullptr)->RemovePlate(this);
}

// Both slots stand at the same position and differ in rotation alone. Their matrices are fixed
// here and do not follow the object.
PlateBuffsHelper::PlateBuffsHelper(std::string categoryName, const Vector3& position)
    : _categoryName(std::move(categoryName))
    , _slots{BackplateBuffSlot(Placement(position, SlotRotation(0), {1, 1, 1})),
             BackplateBuffSlot(Placement(position, SlotRotation(1), {1, 1, 1}))} {}

// Brings the slots in line with the names by index. If the slots hold "a" and "b" and the names
// are "a" and "c", slot 0 is left alone and slot 1 is cleared and filled again. Names beyond the
// last slot are logged and ignored, and slots without a name are emptied.
void PlateBuffsHelper::ValidateBuffs(const std::vector<std::string>& visualNames, BackPlateBuffRenderMgr& manager) {
    if (visualNames.size() > SLOT_COUNT) zoLog::Error("Попытка установить больше бафов, чем слотов");
    if (!manager.Holder()) return;
    for (size_t i = 0; i < SLOT_COUNT; ++i) {
        const std::string name = i < visualNames.size() ? visualNames[i] : "";
        if (_slots[i].Name == name) continue;
        _slots[i].ClearBuff();
        // If no look is found, the slot stays clear with an empty name, so the next call tries
        // again.
        if (const MaterialAndMeshPair* look =
                manager.Holder()->GetMaterialAndMeshPairByArguments(_categoryName, name, _destroyedState))
            manager.ApplyBuff(_slots[i], name, *look);
    }
    // Waits until all slots are done, so a group that loses one plate and gains another in the
    // same call is kept.
    manager.DisposeEmptyGroups();
}

void PlateBuffsHelper::RemoveAllBuffFromSlots() {
    for (BackplateBuffSlot& slot : _slots) slot.ClearBuff();
}

void PlateBuffsHelper::OnChangeDestroyState(DESTROY_STATE_ENUM state, BackPlateBuffRenderMgr& manager) {
    // The names are collected first because clearing wipes them. Clearing is needed because
    // ValidateBuffs skips a slot whose name is unchanged, and the old look would stay.
    std::vector<std::string> names;
    for (const BackplateBuffSlot& slot : _slots)
        if (!slot.Name.empty()) names.push_back(slot.Name);
    RemoveAllBuffFromSlots();
    _destroyedState = state;
    ValidateBuffs(names, manager);
}

// All plates

BackPlateBuffRenderMgr::BackPlateBuffRenderMgr(ConfigQueryHelpers& configQueryHelpers)
    : _configQueryHelpers(configQueryHelpers)
    , _holder(Resources::Load<BackPlateBuffDescHolder>(BACKPLATE_BUFF_DESC_HOLDER_NAME)) {
    // Makes one shared download per key, however many looks use it. Empty keys are left out, and
    // ApplyBuff then finds nothing for them.
    const auto add = []<class T>(Downloads<T>& all, const AssetReference<T>& asset) {
        if (!asset.Key().empty() && !all.contains(asset.Key()))
            all[asset.Key()] = New<DownloadableCatalogAsset<T>>(asset, CleanupType::AUTO);
    };
    if (!_holder) return;
    for (const BackplateBuffCategory& category : _holder->BackplateCategoryList)
        for (const BackplateBuffGroup& group : category.BackplateBuffGroupList)
            for (const MaterialAndMeshPair* pair : {&group.Default, &group.Destroyed}) {
                add(_guidToUniqueMaterialMap, pair->MaterialRef);
                add(_guidToUniqueMeshMap, pair->MeshRef);
            }
}

BackPlateBuffRenderMgr::~BackPlateBuffRenderMgr() = default;

// Each name comes twice, because one buff fills both slots.
std::vector<std::string> BackPlateBuffRenderMgr::GetModuleBackplateBuffsNames(const MapObject& mapObject) const {
    std::vector<std::string> names;
    for (const int32_t module : mapObject.Modules()) {
        const std::string name =
            DictionaryUtils::GetStringOrEmpty(_configQueryHelpers.GetConfigCardByCode(module), "backplate_buff_name");
        if (!name.empty()) names.insert(names.end(), PlateBuffsHelper::SLOT_COUNT, name);
    }
    return names;
}

std::string BackPlateBuffRenderMgr::GetCategoryNameFromMapObject(const MapObject& mapObject) {
    // The height gives both numbers: a height of 2 yields "2x2", whatever the width. An object
    // without a size gets an empty name, for which no look is found.
    return mapObject.Height() < 1 || mapObject.Width() < 1 ? "" : Format("{0}x{0}", mapObject.Height());
}

void BackPlateBuffRenderMgr::ValidateBackplateBuff(MapObject& mapObject) {
    if (PlatformHelper::IsReplayChecker) return;
    const std::vector<std::string> names = GetModuleBackplateBuffsNames(mapObject);
    if (names.empty()) return UnRegisterBackplateBuff(mapObject);
    // The helper is built on the first call and reused later, so its category and position stay as
    // they were then. The map is keyed by the object's address, so an object should be
    // unregistered before it is destroyed.
    _mapObjectToPlateBuffsHelperMap
        .try_emplace(&mapObject, GetCategoryNameFromMapObject(mapObject), mapObject.GetFixedPosition())
        .first->second.ValidateBuffs(names, *this);
}

void BackPlateBuffRenderMgr::ApplyBuff(BackplateBuffSlot& slot, const std::string& visualName,
                                       const MaterialAndMeshPair& look) {
    const auto material = _guidToUniqueMaterialMap.find(look.MaterialRef.Key());
    const auto mesh = _guidToUniqueMeshMap.find(look.MeshRef.Key());
    // Checked before the group map is touched, because operator[] below would otherwise leave a
    // null group behind, which DisposeEmptyGroups would dereference.
    if (material == _guidToUniqueMaterialMap.end() || mesh == _guidToUniqueMeshMap.end()) return;
    Ref<UniqueMaterialGroupObject>& group = _uniqueMaterialGroupObjectMap[material->first];
    // The first plate with this material creates the group; later ones join it.
    if (!group) group = New<UniqueMaterialGroupObject>(material->second, "BackPlateBuff");
    slot.ApplyBuff(visualName, mesh->second, group);
}

void BackPlateBuffRenderMgr::DisposeEmptyGroups() {
    // Disposes of a group before its entry is erased. Callers clear their slots first, since a
    // group counts as empty only once its plates have left.
    std::erase_if(_uniqueMaterialGroupObjectMap, [](const auto& entry) {
        const bool isEmpty = entry.second->IsEmpty();
        if (isEmpty) entry.second->Dispose();
        return isEmpty;
    });
}

void BackPlateBuffRenderMgr::UnRegisterBackplateBuff(MapObject& mapObject) {
    const auto plate = _mapObjectToPlateBuffsHelperMap.find(&mapObject);
    if (plate == _mapObjectToPlateBuffsHelperMap.end()) return;
    // The slots live inside the entry, so they must leave their groups before it is erased.
    plate->second.RemoveAllBuffFromSlots();
    _mapObjectToPlateBuffsHelperMap.erase(plate);
    DisposeEmptyGroups();
}

// Describes the plates as prefab names with rotations and touches no slots or groups. It uses the
// DEFAULT look even for a destroyed object. Slots without a look or prefab are left out, so the
// result may be shorter than the slot count, but each entry keeps the rotation of its own slot.
std::vector<std::pair<std::string, Quaternion>>
BackPlateBuffRenderMgr::TryGetBackPlateBuffPrefabNameAndRotation(MapObject* mapObject) {
    std::vector<std::pair<std::string, Quaternion>> slots;
    if (!mapObject || !_holder) return slots;
    const std::vector<std::string> names = GetModuleBackplateBuffsNames(*mapObject);
    for (size_t i = 0; i < std::min(names.size(), PlateBuffsHelper::SLOT_COUNT); ++i) {
        const MaterialAndMeshPair* look = _holder->GetMaterialAndMeshPairByArguments(
            GetCategoryNameFromMapObject(*mapObject), names[i], DESTROY_STATE_ENUM::DEFAULT);
        if (look && !look->PrefabCode.empty()) slots.emplace_back(look->PrefabCode, PlateBuffsHelper::SlotRotation(i));
    }
    return slots;
}

void BackPlateBuffRenderMgr::ClearAll() {
    // Same order as for a single object: plates leave their groups, then the helpers go, then the
    // empty groups.
    for (auto& [mapObject, plate] : _mapObjectToPlateBuffsHelperMap) plate.RemoveAllBuffFromSlots();
    _mapObjectToPlateBuffsHelperMap.clear();
    DisposeEmptyGroups();
}

// Lists the keys of materials and meshes that still report a need for prewarming.
std::vector<std::string> BackPlateBuffRenderMgr::GetDownloadAssets() {
    std::vector<std::string> keys;
    for (const auto& [key, material] : _guidToUniqueMaterialMap)
        if (material->NeedPrewarm()) keys.push_back(key);
    for (const auto& [key, mesh] : _guidToUniqueMeshMap)
        if (mesh->NeedPrewarm()) keys.push_back(key);
    return keys;
}

Task<std::vector<std::string>> BackPlateBuffRenderMgr::GetPrewarmAssets() {
    co_return GetDownloadAssets();
}

// Hands over all materials and meshes, not just those listed by GetDownloadAssets. It is no
// coroutine itself but returns the loader's task, and the list holds its own references to the
// assets.
Task<> BackPlateBuffRenderMgr::PrewarmAssets(Ref<PrewarmProgress> progress, CancellationToken cancellationToken) {
    std::vector<Ref<DownloadableCatalogAssetBase>> all;
    for (const auto& [key, material] : _guidToUniqueMaterialMap) all.push_back(material);
    for (const auto& [key, mesh] : _guidToUniqueMeshMap) all.push_back(mesh);
    return LoadAssetsFromDownloadableCatalogAssetList(std::move(all), cancellationToken, progress);
}

static const AllRegistered<BackPlateBuffDescHolder> registered;

} // namespace orvanta
