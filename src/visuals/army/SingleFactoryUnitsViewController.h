#pragma once

#include "engine/base/OrderedMap.h"
#include "engine/base/tasks/Task.h"
#include "engine/scene/SceneObject.h"
#include "visuals/army/UnitLifeControllerFactory.h"

namespace orvanta {

class FactoryViewController;
class LibModel;
class SpaceportPlaceDesc;
class UnitOnFactoryVisualHelper;

class FactoryUnitCounts { // the units of one factory, and the changes that are still to be shown
public:
    // By class. The second are still to come through the gate.
    OrderedMap<int32_t, int32_t> LogicUnitsMap, LogicUnitsWaitingCreateAnimationMap;

    void SetArmy(std::vector<SingleClassUnitsCountStruct> army); // It replaces all that is pending.
    void Change(const SingleClassUnitsCountStruct& units) { _singleUnitSignalList.push_back(units); }
    void ProcessAllUnitSignals();
    std::optional<int32_t> TakeNextWaiting(); // From now on it counts as standing.

private:
    void Remove(int32_t classId, int32_t count);

    std::optional<std::vector<SingleClassUnitsCountStruct>> _allArmySignal;
    std::vector<SingleClassUnitsCountStruct> _singleUnitSignalList;
};

// Keeps the models on one factory's spaceport in step with its units. New ones come through the gate, one at a time.
class SingleFactoryUnitsViewController : public RefCounted {
public:
    static constexpr int32_t WaitAfterOpenGateAnimationCompliteInMS = 4000,
                             WaitAfterCloseGateAnimationCompliteInMS = 2000, WaitBetweenUnitsInMS = 700;

    SingleFactoryUnitsViewController(LibModel& libModel, FactoryLocationType locationType);
    ~SingleFactoryUnitsViewController() override;

    void OnSendFullArmySignal(std::vector<SingleClassUnitsCountStruct> army);
    void OnAddUnitsSignal(const SingleClassUnitsCountStruct& units);
    void OnRemoveUnitsSignal(const SingleClassUnitsCountStruct& units); // Its count is below 0.
    void OnFactoryVisualPartChangeSignal(FactoryVisualPartType partType, FactoryVisualPartExistStateType existState,
                                         const Handle<SceneObject>& part);
    void OnFactoryAnimationEventSignal(FactoryAnimationEventType animationEvent);
    void Dispose();

private:
    using Models = std::vector<Ref<UnitOnFactoryVisualHelper>>;

    void SetFactoryVC(const Handle<SceneObject>& factory);
    void UpdateSpaceportPlaceDesc(const Handle<SceneObject>& spaceport);
    Transform* GetUnitCreateTr(AreaGroupType areaGroupType) const;
    void StartOpenGateAnimation(AreaGroupType areaGroupType);
    void StartCloseGateAnimation();

    void Process();
    bool IsAllPartsForUnitCreateAnimationExist() const;
    void SyncLogicUnitsWithVisualUnitsOnSpaceport();
    Ref<UnitOnFactoryVisualHelper> AddModel(int32_t classId);
    void StartUnitsCreateAnimationTaskIfNeed();
    Task<> CloseGate(CancellationToken token);
    void StopUnitsCreateAnimationTask();
    Task<> UnitsCreateAnimationTask(CancellationToken token);

    LibModel& _libModel;
    FactoryLocationType _locationType;
    std::map<FactoryVisualPartType, FactoryVisualPartExistStateType> _visualPartExistStateMap;
    FactoryUnitCounts _counts;
    std::map<int32_t, Models> _unitsByClassMap;
    Ref<SpaceportPlaceDesc> _spaceportPlaceDesc;
    Handle<FactoryViewController> _factoryVcWptr;
    RunSlot _unitsCreateAnimationTaskCts;
    bool _waitOpenGateAnimationCompliteSignal = false, _waitCloseGateAnimationCompliteSignal = false;
};

} // namespace orvanta
