/*
 * Declares the manager that turns map objects into plates grouped by material. Setup fills the
 * category maps and the two download lists; registering reads them and fills the group map and the
 * object map, which have to change together. The prewarm methods work on the download lists alone,
 * so the assets can be fetched before a single plate is registered.
 */
#pragma once

#include "assets/prewarm/IPrewarmLoader.h"
#include "core/values/Int2.h"
#include "engine/base/OrderedMap.h"
#include "engine/draw/Fwd.h"

namespace orvanta {

class BackPlateBuffRenderMgr;
class BackPlateDescHolder;
class GameCameraSwitchCameraSignal;
class MapObject;
class UniqueMaterialGroupObject;
struct BackplateCategory;
struct BackplateDesc;
struct BackplateGroup;
// The fixed underlying type lets these enums be passed by value here without their full
// definitions.
enum class BACKPLATE_STATE_ENUM : int32_t;
enum class BACKPLATE_TYPE_ENUM : int32_t;
template <class T> class DownloadableCatalogAsset;

// Draws the plates under all buildings as one mesh for each material. The land tells what they look like.
class BackPlateRenderMgr : public IPrewarmLoader {
public:
    enum class MaterialQualityEnum : int32_t { Default = 0, Low = 1 };
    BOOST_DESCRIBE_NESTED_ENUM(MaterialQualityEnum, Default, Low)

    BackPlateRenderMgr(Lazy<BackPlateBuffRenderMgr>& backplateBuffRender, SignalBus& signalBus);
    ~BackPlateRenderMgr() override;
    void Dispose();

    void Setup(BackPlateDescHolder& holder); // again for each land, and after CleanupUnusedAssets
    void RegisterBackplate(const MapObject& mapObject, BACKPLATE_TYPE_ENUM type, BACKPLATE_STATE_ENUM state);
    void RegisterBackplateWithPos(const MapObject& mapObject, Int2 targetPos, BACKPLATE_TYPE_ENUM type,
                                  BACKPLATE_STATE_ENUM state);
    void UnRegisterBackplate(MapObject& mapObject); // and its buff plates
    void ClearAll();
    void CleanupUnusedAssets();
    std::string GetPlatformPrefabName(const MapObject& mapObject, BACKPLATE_TYPE_ENUM type) const; // "" for none
    bool LoadedAllBackplates() const;

    bool DisablePlateRegistrationDebug = true; // reads backwards: true lets plates register
    bool IsActive() const { return _isActive; }
    void SetIsActive(bool value);
    MaterialQualityEnum MaterialQuality() const { return _materialQualityEnum; }
    void SetMaterialQuality(MaterialQualityEnum quality) { _materialQualityEnum = quality; } // of later plates
    void SetupShadows(bool shadowAvalible);
    void OnGameCameraSwitchCamera(const GameCameraSwitchCameraSignal& signal);

    std::vector<std::string> GetDownloadAssets() override;
    Task<std::vector<std::string>> GetPrewarmAssets() override;
    Task<> PrewarmAssets(Ref<PrewarmProgress> progress, CancellationToken cancellationToken) override;
    Task<> PrewarmAssetsForget() override { return Task<>::Done(); }

private:
    template <class T> using Downloads = OrderedMap<std::string, Ref<DownloadableCatalogAsset<T>>>;
    void ReadCustomPlateMap(std::string_view text);
    void RegisterDownloadableAssets(const BackplateDesc& desc);
    const BackplateGroup* GetMapObjectBackplateGroup(const MapObject& mapObject, BACKPLATE_TYPE_ENUM type) const;
    UniqueMaterialGroupObject* GroupOf(const std::string& materialKey);
    void RemovePlate(const MapObject& mapObject);

    // Only references are kept for these two, so both have to outlive the manager; its destructor
    // still uses the bus.
    Lazy<BackPlateBuffRenderMgr>& _backplateBuffRender;
    SignalBus& _signalBus;
    bool _isActive = true, _shadowReceive = true;
    MaterialQualityEnum _materialQualityEnum = MaterialQualityEnum::Default;
    Ref<BackPlateDescHolder> _holder; // the next two point into it
    // Keyed by object code or class id, which share one set of keys; the code is tried first.
    std::unordered_map<int32_t, const BackplateCategory*> _customPlateCategoryMap;
    // std::less<> allows lookups by other string types without building a std::string.
    std::map<std::string, const BackplateCategory*, std::less<>> _plateCategoryMap;
    Downloads<Mesh> _guidToDownloadableMeshMap;
    Downloads<Material> _guidToDownloadableMaterialMap;
    // Holds no empty group between calls: RemovePlate disposes and erases a group with its last
    // plate.
    std::map<std::string, Ref<UniqueMaterialGroupObject>> _guidToUniqueMaterialGroupMap;
    // The pointers serve only as keys here, but an object has to be unregistered before it is
    // destroyed, or its plate and record stay behind.
    std::unordered_map<const MapObject*, std::string> _registeredMapObjectsMap; // gives the key of its group
};

} // namespace orvanta
