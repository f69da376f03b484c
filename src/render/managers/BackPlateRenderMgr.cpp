/*
 * Keeps the ground plates of map objects, gathered into one group per material key. Setup reads a
 * description into lookup tables and lists its meshes and materials as downloads; registering an
 * object then picks a category, a group of looks and a variant, and hands the plate to the group
 * of its material. Groups are made for the first plate and disposed with the last. Setup has to
 * run first, because both the looks and the downloads come from it. Visibility and shadow settings
 * are also stored, so groups made later start with them.
 */
#include "render/managers/BackPlateRenderMgr.h"

#include "app/signals/ScreenSignals.h"
#include "battle/objects/MapObject.h"
#include "core/log/zoLog.h"
#include "engine/base/Container.h"
#include "engine/base/SignalBus.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Strings.h"
#include "engine/scene/TextAsset.h"
#include "render/managers/BackPlateDescHolder.h"
#include "render/managers/UniqueMaterialGroupObject.h"
#include "visuals/camera/CameraMode.h"
#include "visuals/selection/BackPlateBuffRenderMgr.h"

namespace orvanta {

BackPlateRenderMgr::BackPlateRenderMgr(Lazy<BackPlateBuffRenderMgr>& backplateBuffRender, SignalBus& signalBus)
    : _backplateBuffRender(backplateBuffRender)
    , _signalBus(signalBus) {
    _signalBus.Subscribe(this, &BackPlateRenderMgr::OnGameCameraSwitchCamera);
}

BackPlateRenderMgr::~BackPlateRenderMgr() {
    Dispose();
    ClearAll();
}

void BackPlateRenderMgr::Dispose() {
    _signalBus.TryUnsubscribe(this, &BackPlateRenderMgr::OnGameCameraSwitchCamera);
}

// The description

void BackPlateRenderMgr::Setup(BackPlateDescHolder& holder) {
    // The category maps hold bare pointers into the holder, so the reference taken here keeps them
    // valid until the next Setup replaces it.
    _holder = &holder;
    _plateCategoryMap.clear();
    for (const BackplateCategory& category : holder.BackplateCategoryList) {
        // On a repeated name the first category stays in the map, but the assets of the second are
        // still registered below.
        if (!_plateCategoryMap.emplace(category.CategoryName, &category).second)
            zoLog::Error("Категория плашек с таким именем: " + category.CategoryName + " уже существует");
        for (const BackplateGroup& group : category.BackplateGroupList) {
            RegisterDownloadableAssets(group.Default);
            RegisterDownloadableAssets(group.Destroyed);
            for (const BackplateDesc& desc : group.DefaultAdditionalVariants) RegisterDownloadableAssets(desc);
            for (const BackplateDesc& desc : group.DestroyedAdditionalVariants) RegisterDownloadableAssets(desc);
        }
    }
    // Has to follow the loop, because each line of the text names a category that must already be
    // in _plateCategoryMap.
    ReadCustomPlateMap(holder.CustomPlateMap ? holder.CustomPlateMap->Text() : "");
}

void BackPlateRenderMgr::ReadCustomPlateMap(std::string_view text) {
    _customPlateCategoryMap.clear();
    for (const std::string& line : Strings::Split(Strings::Replace(text, "\r", "\n"), '\n')) {
        // The slash counts as a space, so "1204/3x3" and "1204 3x3" both give code 1204 the
        // category 3x3. Words after the second are ignored.
        const std::vector<std::string> words = Strings::Split(Strings::Replace(line, "/", " "), ' ');
        const std::optional<int32_t> code = words.size() >= 2 ? Strings::ParseInt(words[0]) : std::nullopt;
        const auto category = code ? _plateCategoryMap.find(words[1]) : _plateCategoryMap.end();
        if (category != _plateCategoryMap.end() && !_customPlateCategoryMap.emplace(*code, category->second).second)
            zoLog::Error(this, Format("The map of plates names {0} twice", *code));
    }
}

// Tells whether the reference has a valid key, not whether something was added: a key already in
// the list also gives true, and its one download is shared by the looks that name it.
template <class T> static bool AddDownload(auto& downloads, const AssetReference<T>& reference) {
    if (!reference.KeyIsValid()) return false;
    if (!downloads.Contains(reference.Key()))
        downloads.Add(reference.Key(), New<DownloadableCatalogAsset<T>>(reference, CleanupType::MANUAL));
    return true;
}

void BackPlateRenderMgr::RegisterDownloadableAssets(const BackplateDesc& desc) {
    AddDownload(_guidToDownloadableMaterialMap, desc.MaterialRef);
    AddDownload(_guidToDownloadableMaterialMap, desc.LowQualityMaterialRef);
    // Only a mesh key that is filled in but invalid is logged; invalid material keys pass
    // silently.
    if (!desc.MeshRef.Key().empty() && !AddDownload(_guidToDownloadableMeshMap, desc.MeshRef))
        zoLog::Error(this, "Backplate bug: meshRefInvalid.");
}

// Tries the custom map by object code, then by class id, then the category named after the size.
// The result points into the holder; null means the object gets no plate.
const BackplateGroup* BackPlateRenderMgr::GetMapObjectBackplateGroup(const MapObject& mapObject,
                                                                     BACKPLATE_TYPE_ENUM type) const {
    if (mapObject.NoBackPlate()) return nullptr;
    const auto find = [](const auto& categories, const auto& key) {
        const auto found = categories.find(key);
        return found != categories.end() ? found->second : nullptr;
    };
    const BackplateCategory* category = find(_customPlateCategoryMap, mapObject.Code());
    if (!category) category = find(_customPlateCategoryMap, mapObject.ClassId());
    if (!category && mapObject.Height() >= 1 && mapObject.Width() >= 1)
        category = find(_plateCategoryMap, Format("{0}x{0}", mapObject.Height()));
    if (!category) return nullptr;
    // The wanted type comes first and BASE is the fallback, so a category that lacks the type can
    // still give its base plate.
    for (const BACKPLATE_TYPE_ENUM wanted : {type, BACKPLATE_TYPE_ENUM::BASE}) {
        const auto group = std::ranges::find(category->BackplateGroupList, wanted, &BackplateGroup::Type);
        if (group != category->BackplateGroupList.end()) return &*group;
    }
    return nullptr;
}

std::string BackPlateRenderMgr::GetPlatformPrefabName(const MapObject& mapObject, BACKPLATE_TYPE_ENUM type) const {
    const BackplateGroup* group = GetMapObjectBackplateGroup(mapObject, type);
    return group ? group->PlatformPrefabName : "";
}

// Plates come and go

static const BackplateDesc& PickVariant(const BackplateGroup& group, BACKPLATE_STATE_ENUM state, int32_t objectId) {
    const bool isDestroyed = state == BACKPLATE_STATE_ENUM::DESTROYED;
    const auto& variants = isDestroyed ? group.DestroyedAdditionalVariants : group.DefaultAdditionalVariants;
    const auto count = static_cast<int32_t>(variants.size());
    // The object id decides, so an object gets the same look each time it registers in the same
    // state. With three additional variants, id 7 gives 7 % 4 = 3 and so variants[2], while id 8
    // gives 0 and so the plain look.
    const int32_t pick = count >= 2 ? objectId % (count + 1) : 0;
    return pick >= 1 ? variants[pick - 1] : isDestroyed ? group.Destroyed : group.Default;
}

void BackPlateRenderMgr::RegisterBackplate(const MapObject& mapObject, BACKPLATE_TYPE_ENUM type,
                                           BACKPLATE_STATE_ENUM state) {
    if (DisablePlateRegistrationDebug) RegisterBackplateWithPos(mapObject, mapObject.Position(), type, state);
}

void BackPlateRenderMgr::RegisterBackplateWithPos(const MapObject& mapObject, Int2 targetPos, BACKPLATE_TYPE_ENUM type,
                                                  BACKPLATE_STATE_ENUM state) {
    // The old plate goes first, so a repeated call moves or restyles it instead of adding a
    // second. If the new look can't be resolved below, the object is left without a plate.
    RemovePlate(mapObject);
    const BackplateGroup* looks = GetMapObjectBackplateGroup(mapObject, type);
    if (!looks) return;
    const BackplateDesc& desc = PickVariant(*looks, state, mapObject.ObjectId());
    const bool isLow = _materialQualityEnum == MaterialQualityEnum::Low && desc.LowQualityMaterialRef.KeyIsValid();
    const std::string& material = (isLow ? desc.LowQualityMaterialRef : desc.MaterialRef).Key();
    const auto* mesh = _guidToDownloadableMeshMap.Find(desc.MeshRef.Key());
    // The mesh is checked before GroupOf, which could otherwise create a group that stays empty
    // and that RemovePlate would never reach.
    UniqueMaterialGroupObject* group = mesh ? GroupOf(material) : nullptr;
    if (!group) return;
    const Vector3 place = MapObject::GetFixedPosition(targetPos, mapObject.Width(), mapObject.Height());
    group->AddPlate(&mapObject, Placement(place, {}, {1, 1, 1}), *mesh);
    // RemovePlate finds the group through this key, so it has to be the material actually used,
    // even if the quality setting changes later.
    _registeredMapObjectsMap[&mapObject] = material;
}

UniqueMaterialGroupObject* BackPlateRenderMgr::GroupOf(const std::string& materialKey) {
    const auto* material = _guidToDownloadableMaterialMap.Find(materialKey);
    if (!material) return nullptr;
    Ref<UniqueMaterialGroupObject>& group = _guidToUniqueMaterialGroupMap[materialKey];
    if (!group) {
        group = New<UniqueMaterialGroupObject>(*material);
        // SetIsActive and SetupShadows reach only groups that exist, so a new one takes over the
        // stored values here.
        group->SetActive(_isActive);
        group->SetReceiveShadowEnable(_shadowReceive);
    }
    return group.get();
}

void BackPlateRenderMgr::UnRegisterBackplate(MapObject& mapObject) {
    if (mapObject.MayHaveBuffPlates()) _backplateBuffRender.Get().UnRegisterBackplateBuff(mapObject);
    RemovePlate(mapObject);
}

void BackPlateRenderMgr::RemovePlate(const MapObject& mapObject) {
    // Extracting drops the record but keeps its material key readable; an unregistered object
    // gives an empty node.
    const auto registration = _registeredMapObjectsMap.extract(&mapObject);
    if (!registration) return;
    const auto group = _guidToUniqueMaterialGroupMap.find(registration.mapped());
    // The group is taken to exist: a record is written only after GroupOf returned one, and a
    // group goes only when empty or in ClearAll, which drops the records too.
    group->second->RemovePlate(&mapObject);
    if (!group->second->IsEmpty()) return;
    group->second->Dispose();
    _guidToUniqueMaterialGroupMap.erase(group);
}

void BackPlateRenderMgr::ClearAll() {
    for (const auto& [key, group] : std::exchange(_guidToUniqueMaterialGroupMap, {})) group->Dispose();
    _registeredMapObjectsMap.clear();
}

void BackPlateRenderMgr::CleanupUnusedAssets() {
    const auto cleanUp = [this](auto& downloads, std::string_view name) {
        // Takes all entries out and puts back those whose ManualCleanup returned false. Once the
        // lists are empty, no plate can register until Setup fills them again.
        for (const auto& [key, download] : std::exchange(downloads, {})) {
            if (!download->ManualCleanup()) downloads.Add(key, download);
        }
        if (downloads.Count() > 0) zoLog::Warn(this, Format("Possible memory leak -> {0} noy fully cleaned up", name));
    };
    cleanUp(_guidToDownloadableMeshMap, "_guidToDownloadableMeshMap");
    cleanUp(_guidToDownloadableMaterialMap, "_guidToDownloadableMaterialMap");
}

// All groups at once

bool BackPlateRenderMgr::LoadedAllBackplates() const {
    // Also true when there are no groups at all. Downloads that no plate uses yet don't count.
    return std::ranges::all_of(_guidToUniqueMaterialGroupMap,
                               [](const auto& entry) { return entry.second->IsLoaded(); });
}

void BackPlateRenderMgr::SetIsActive(bool value) {
    _isActive = value;
    for (const auto& [key, group] : _guidToUniqueMaterialGroupMap) group->SetActive(value);
}

void BackPlateRenderMgr::SetupShadows(bool shadowAvalible) {
    _shadowReceive = shadowAvalible;
    for (const auto& [key, group] : _guidToUniqueMaterialGroupMap) group->SetReceiveShadowEnable(shadowAvalible);
}

void BackPlateRenderMgr::OnGameCameraSwitchCamera(const GameCameraSwitchCameraSignal& signal) {
    SetIsActive(signal.GameCameraSwitchCameraType == CameraMode::Normal);
}

// Loading ahead

std::vector<std::string> BackPlateRenderMgr::GetDownloadAssets() {
    std::vector<std::string> keys;
    const auto addMissing = [&keys](const auto& downloads) {
        for (const auto& [key, download] : downloads) {
            if (download->NeedPrewarm()) keys.push_back(key);
        }
    };
    addMissing(_guidToDownloadableMeshMap);
    addMissing(_guidToDownloadableMaterialMap);
    return keys;
}

Task<std::vector<std::string>> BackPlateRenderMgr::GetPrewarmAssets() {
    co_return GetDownloadAssets();
}

static std::vector<Ref<DownloadableCatalogAssetBase>> AllOf(const auto& downloads) {
    std::vector<Ref<DownloadableCatalogAssetBase>> all;
    for (const auto& [key, download] : downloads) all.push_back(download);
    return all;
}

Task<> BackPlateRenderMgr::PrewarmAssets(Ref<PrewarmProgress> progress, CancellationToken cancellationToken) {
    // AllOf copies the references, so the maps may change during the wait. The material list is
    // built only after the meshes are done.
    co_await LoadAssetsFromDownloadableCatalogAssetList(AllOf(_guidToDownloadableMeshMap), cancellationToken, progress);
    co_await LoadAssetsFromDownloadableCatalogAssetList(AllOf(_guidToDownloadableMaterialMap), cancellationToken,
                                                        progress);
}

} // namespace orvanta
