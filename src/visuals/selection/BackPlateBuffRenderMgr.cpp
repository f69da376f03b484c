#include "visuals/selection/BackPlateBuffRenderMgr.h"

#include "assets/prewarm/IPrewarmLoader.h"
#include "assets/prewarm/PrewarmProgress.h"
#include "assets/resources/DownloadableCatalogAsset.h"
#include "battle/objects/MapObject.h"
#include "config/ConfigQueryHelpers.h"
#include "core/settings/PlatformHelper.h"
#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"
#include "engine/scene/DataAsset.h"
#include "engine/scene/Resources.h"
#include "engine/scene/assets/AssetCatalogue.h"
#include "render/managers/UniqueMaterialGroupObject.h"
#include "visuals/controllers/ViewSteps.h"

namespace orvanta {

BackPlateBuffRenderMgr::BackPlateBuffRenderMgr(ConfigQueryHelpers& configQueryHelpers)
    : _configQueryHelpers(configQueryHelpers)
    , _holder(Resources::Load<BackPlateBuffDescHolder>(BACKPLATE_BUFF_DESC_HOLDER_NAME)) {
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

// One buff fills both slots, so only the first that a building has can show.
const MaterialAndMeshPair* BackPlateBuffRenderMgr::PairOf(const MapObject& mapObject) const {
    std::vector<std::string> names;
    for (const int32_t module : mapObject.Modules())
        if (const Dictionary* card = _configQueryHelpers.GetConfigCardByCode(module);
            card && card->Find("backplate_buff_name"))
            names.push_back((*card)["backplate_buff_name"].ToText());
    std::erase(names, "");
    if (names.size() > 1) zoLog::Error("Попытка установить больше бафов, чем слотов");
    if (names.empty() || !_holder) return nullptr;
    const auto& categories = _holder->BackplateCategoryList;
    const auto category =
        std::ranges::find(categories, Format("{0}x{0}", mapObject.Height()), &BackplateBuffCategory::CategoryName);
    if (category == categories.end()) return nullptr;
    const auto group = std::ranges::find(category->BackplateBuffGroupList, names[0], &BackplateBuffGroup::Name);
    return group == category->BackplateBuffGroupList.end() ? nullptr : &group->Default;
}

void BackPlateBuffRenderMgr::ValidateBackplateBuff(MapObject& mapObject) {
    if (PlatformHelper::IsReplayChecker) return;
    const MaterialAndMeshPair* pair = PairOf(mapObject);
    if (const auto shown = _plates.find(&mapObject); shown != _plates.end() && shown->second == pair) return;
    UnRegisterBackplateBuff(mapObject);
    if (!pair || pair->MaterialRef.Key().empty() || pair->MeshRef.Key().empty()) return;
    Ref<UniqueMaterialGroupObject>& group = _uniqueMaterialGroupObjectMap[pair->MaterialRef.Key()];
    if (!group) group = New<UniqueMaterialGroupObject>(_guidToUniqueMaterialMap.at(pair->MaterialRef.Key()));
    group->AddPlate(&mapObject, mapObject.GetFixedPosition(), _guidToUniqueMeshMap.at(pair->MeshRef.Key()),
                    /*isDoubled=*/true);
    _plates[&mapObject] = pair;
}

void BackPlateBuffRenderMgr::UnRegisterBackplateBuff(MapObject& mapObject) {
    const auto plate = _plates.extract(&mapObject);
    if (!plate) return;
    const auto group = _uniqueMaterialGroupObjectMap.find(plate.mapped()->MaterialRef.Key());
    group->second->RemovePlate(&mapObject);
    if (group->second->IsEmpty()) _uniqueMaterialGroupObjectMap.extract(group).mapped()->Dispose();
}

std::vector<std::pair<std::string, Quaternion>>
BackPlateBuffRenderMgr::TryGetBackPlateBuffPrefabNameAndRotation(MapObject* mapObject) {
    std::vector<std::pair<std::string, Quaternion>> slots;
    const MaterialAndMeshPair* pair = mapObject ? PairOf(*mapObject) : nullptr;
    for (size_t slot = 0; pair && !pair->PrefabCode.empty() && slot < SLOT_COUNT; ++slot)
        slots.emplace_back(pair->PrefabCode, SlotRotation(slot));
    return slots;
}

void BackPlateBuffRenderMgr::ClearAll() {
    _plates.clear();
    for (const auto& [material, group] : std::exchange(_uniqueMaterialGroupObjectMap, {})) group->Dispose();
}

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

Task<> BackPlateBuffRenderMgr::PrewarmAssets(Ref<PrewarmProgress> progress, CancellationToken cancellationToken) {
    std::vector<Ref<DownloadableCatalogAssetBase>> all;
    for (const auto& [key, material] : _guidToUniqueMaterialMap) all.push_back(material);
    for (const auto& [key, mesh] : _guidToUniqueMeshMap) all.push_back(mesh);
    return LoadAssetsFromDownloadableCatalogAssetList(std::move(all), cancellationToken, progress);
}

static const AllRegistered<BackPlateBuffDescHolder> registered;

} // namespace orvanta
