#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "features/zerg/ZergBaseCommonFactory.h"
#include "visuals/army/FactoryAddress.h"

namespace orvanta {

class Collider;
class EffectsControllerBase;
class MapObjectWrapper;
class ResourcesChangedSignal;
class UpgradeObjectViewControllerBase;
struct RaycastHit;

// What is seen of one building of the zerg base: its model, its highlight, and the scaffold that hides its upgrade.
class ZergBaseObjectHelper : public RefCounted {
public:
    enum class SelectionStateEnum : int32_t { NONE = 0, SELECTED = 1 };
    using Holder = ZergBaseCommonFactory::Holder;

    struct Place { // where every model of the building stands
        ZergBaseObjectType ObjectType{};
        ZergBaseObjectPlaceType PlaceType{};
        Vector3 Position;
        Quaternion Rotation;
    };

    ZergBaseObjectHelper(Ref<MapObjectWrapper> wrapperObj, Holder model, Place place);
    ~ZergBaseObjectHelper() override;
    virtual void OnVisualObjectInstantiated(); // after the constructor, and for every new model
    void Dispose();

    SceneObject* GameObj() const;
    MapObjectWrapper& WrapperObj() const { return *_wrapperObj; }
    EffectsControllerBase* VC() const;
    SelectionStateEnum SelectionState() const { return _selectionState; }

    Task<> OnUpdateLogicObj(CancellationToken token); // after its map object has changed
    void CheckUpgradeStateAfterBaseLoaded(CancellationToken token) { ShowUpgrade(/*withAnimation=*/false, token); }
    virtual void CheckBoost() {}
    void SetSelectionState(SelectionStateEnum state);
    bool CheckObjectByRaycastHit(const RaycastHit& hit) const;
    void TrySetUpgradeState(UpgradeStateEnum state, bool withAnimation, CancellationToken token);

protected:
    virtual void DisposeImpl() {}
    virtual Task<> OnLvlChangedImpl(CancellationToken token);
    void ShowBoost();
    void HideBoost();

    const Ref<MapObjectWrapper> _wrapperObj;

private:
    void ShowUpgrade(bool withAnimation, CancellationToken token);
    void UpdateColliders();
    void ClearVisualObject();
    Task<> CreateUpgradeGameObj(bool withAnimation, CancellationToken token);
    Task<> PlayEndUpgradeAnimationAndClear(CancellationToken token);
    void ClearUpgradeGameObj();
    UpgradeObjectViewControllerBase* UpgradeObjVC() const;

    const Place _place;
    int32_t _currentLvl;
    Holder _gameObjHolder, _upgradeGameObjHolder;
    std::vector<Handle<Collider>> _colliders;
    SelectionStateEnum _selectionState = SelectionStateEnum::NONE;
    UpgradeStateEnum _upgradeState = UpgradeStateEnum::NONE;
    RunSlot _upgradeRun; // of the scaffold that comes, or goes
};

// A part of a factory, which the army that walks around it must know.
class ZergBaseFactoryObjectHelper : public ZergBaseObjectHelper {
public:
    ZergBaseFactoryObjectHelper(Ref<MapObjectWrapper> wrapperObj, Holder model, Place place, FactoryAddress address);
    void OnVisualObjectInstantiated() override;
    void CheckBoost() override;

protected:
    void DisposeImpl() override;

private:
    void FireFactoryPart(FactoryVisualPartExistStateType partExistState);

    const FactoryAddress _factoryAddress;
};

class ZergBaseIncubatorObjectHelper : public ZergBaseObjectHelper { // One model grows with its levels, and fills.
public:
    ZergBaseIncubatorObjectHelper(Ref<MapObjectWrapper> wrapperObj, Holder model, Place place);
    void OnVisualObjectInstantiated() override;
    void CheckBoost() override { ShowBoost(); }

protected:
    void DisposeImpl() override;
    Task<> OnLvlChangedImpl(CancellationToken token) override;

private:
    void OnSignalReceived(const ResourcesChangedSignal& signal);
};

} // namespace orvanta
