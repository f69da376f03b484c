#pragma once

#include "core/tasks/OneByOne.h"
#include "engine/base/tasks/Cancellation.h"
#include "engine/world/Physics.h"
#include "features/zerg/EvolutionWidgetData.h"
#include "features/zerg/GeneticLabItem.h"
#include "features/zerg/ZergBaseObjectHelper.h"

namespace orvanta {

class ConstractionDroneGroupHelper;
class ItemToFeedZerg;
class MapObject;
class MapView;
class Scene;
class ZergCellData;
class ZergObjectOnChangeUpgradeSignal;
struct InfoSetupData;
struct Ray;

// The zerg base is a scene that is loaded beside the home base: its buildings, its drones, and what a tap selects. This
// service also tells what the genetic lab and the evolution chamber offer.
class RuzozBaseHelper {
public:
    using MapObjectWrapper = orvanta::MapObjectWrapper;
    using ZergBaseObjectPlaceType = orvanta::ZergBaseObjectPlaceType;
    static constexpr std::string_view ZergBaseScenePath = "Scenes/Game/ZergBase", LocatorRootTrName = "LocatorRootTr",
                                      DronSpawnPointsRootTrName = "DronSpawnPointsRootTr",
                                      DronWorkPointsRootTrName = "DronWorkPointsRootTr",
                                      DronePrefabPathName = "Units/15.1";
    static constexpr int32_t DroneCount = 5;

    RuzozBaseHelper();
    ~RuzozBaseHelper();

    // ---- The scene (RuzozBaseHelper.cpp)

    Task<> LoadRuzozBaseAsync(CancellationToken token);
    Task<> UnloadRuzozBaseAsync();
    static void EnterZiggurat();

    ZergBaseObjectHelper* GetZergBaseObjectHelper(const MapObject& mapObject) const;
    ZergBaseObjectHelper* GetZergBaseObjectHelper(ZergBaseObjectType type) const;
    ZergBaseObjectHelper* GetZergBaseObjectHelper(ZergBaseObjectPlaceType place) const;
    SceneObject* GetGameObject(const MapObject& mapObject) const; // the model of a zerg building

    // ---- Taps (RuzozBaseHelper.Touch.cpp)

    void OnTouchDownHandler(const Ray& ray, float distance);
    void DeselectObjects();

    // ---- What the genetic lab and the evolution chamber offer (RuzozBaseHelper.Data.cpp). Nothing is kept.

    static std::string GetGeneticLabLevelItemIconId(GeneticLabLevelItems item);
    static std::string GetGeneticLabLevelItemName(GeneticLabLevelItems item);
    static std::string GetGeneticLabLevelItemDescription(GeneticLabLevelItems item);
    static std::string GetGeneticLabLevelRequiredText(int32_t level);
    std::vector<GeneticLabItem> GetGeneticLabItems(int32_t geneticLabLevel) const;
    GeneticLabUpgradeItemsInfo GetGeneticLabUpgradeItemsInfo(int32_t geneticLabLevel) const;
    std::vector<GeneticLabUnlockedItem> GetUnlockedItemsForGeneticLabUpgrade(int32_t nextLevel) const;

    static const Dictionary* GetZergUnitConfigMaxAvailableForEvolutionChamber(int32_t unitClassId,
                                                                              int32_t chamberLevel);
    std::vector<EvolutionWidgetData> GetEvolutionChamberInfoItemsData(const InfoSetupData& setup) const;
    // With the first flag the locks are those of the unit's own level, else those of its next one.
    std::vector<EvolutionWidgetData> GetEvolutionItemsData(bool checkLockedAtThisUnitLevel,
                                                           bool fullLockedReason) const;
    struct ZergLevels { // what unlocks a zerg
        int32_t GeneticLab = 0, EvolutionChamber = 0, UnitExp = 0;
    };
    ZergLevels ReachedLevels() const;
    // The wanted level of a zerg is locked for these reasons; none: it is open.
    static std::vector<std::string> WhyZergUnitIsLocked(const Dictionary* wantedLevel, const ZergLevels& reached);
    static std::string GetFullWhyIsLockedReason(const std::vector<std::string>& reasons);

    int32_t GetZergClassIdInTheCell(int32_t cellId) const;
    std::vector<Ref<ZergCellData>> GetRuzozPlacesScrollData() const;
    std::vector<Ref<ItemToFeedZerg>> GetItemsToFeedRuzoz(MapView* view) const;

private:
    struct Building;

    Task<> Load(CancellationToken token);
    Task<> Unload();
    Task<> InitRuzozBaseAsync(CancellationToken token);
    Task<> CreateLogicBuildingsAsync(CancellationToken token);
    Task<> CreateDecorAsync(CancellationToken token);
    Task<> Create(Building building, CancellationToken token);
    Task<> CreateFactoryGroup(int32_t index, CancellationToken token);
    void ClearAllObjects();
    void Listen(bool listen);
    void OnMapObjectStateChangedHandler(MapObject& mapObject);
    void OnSelectedChangedEventHandler(MapObject& mapObject);

    // ---- Drones (RuzozBaseHelper.Drones.cpp)

    Task<> CreateWorkerDronesAsync(CancellationToken token);
    Task<> CreateConstructionDronesForBaseEnvAsync(CancellationToken token);
    void OnChangeUpgradeSignalResivedHandler(const ZergObjectOnChangeUpgradeSignal& signal);
    Task<> RegistryUpgradeDroneWorkPlace(DroneWorkPlaceType workPlace, int32_t level, CancellationToken token);
    void UnregistryUpgradeDroneWorkPlace(DroneWorkPlaceType workPlace);
    void ClearWorkerDrones();
    void ClearConstructionDrones();

    OneByOne _changes;
    Handle<Scene> _scene;
    std::vector<Ref<ZergBaseObjectHelper>> _createdObjects;
    RunSlot _lifetime; // of the base, once it is complete
    CancellationToken _lifetimeToken;
    std::array<RaycastHit, 5> _raycastHitBuffer;
    std::map<DroneWorkPlaceType, Ref<ConstractionDroneGroupHelper>> _constactionDroneGroupMap;
    std::vector<ZergBaseCommonFactory::Holder> _drones;
};

} // namespace orvanta
