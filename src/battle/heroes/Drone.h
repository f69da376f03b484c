#pragma once

#include "battle/heroes/ResourceObjectPair.h"
#include "battle/units/Unit.h"

namespace orvanta {

// The workers of a base fly to what is being built, and roam when they are free. Bots carry resources from the storages
// to the buildings that use them.
class Drone : public Unit {
public:
    ~Drone() override;
    MapObjectType GetObjectType() const override { return MapObjectType::Drone; }

    void SetObject(MapObject* obj);
    void SetRandomObject();
    void ReadyToRoam(int64_t time) override;
    Int2 GetRallyPosition() override;
    Int2 GetRallyPositionForDroneInternal(Int2 rallyPosition);
    bool AlwaysTeleportToAndFromThisWorkingObject() const;
    void Teleport(Int2 rallyPosition);
    void RotateDrone();
    void UpdatePositionOffset(bool deploy) override;

    bool HasConsumingObjects() const { return ResourceConsumingObjects && !ResourceConsumingObjects->empty(); }
    std::vector<ResourceObjectPair> GetConsumers(ResourceType res) const;
    void SelectStorageOrConsumingObject();
    void SelectRandomConsumingObject(ResourceType res);
    void SelectRandomStorage();
    void RequestCarryingResource(ResourceType res);
    void ReturnCarryingResource();

    void OnStateChanged() override;
    void EnableCurrentStateEffects() override;
    void DisableCurrentStateEffects() override;
    void Clear() override;

    bool Busy = false, Bot = false;
    Handle<MapObject> WorkingWithObject, CommandCenter;
    // The map view keeps these lists.
    const Objects *MapObjects = nullptr, *UraniumStorages = nullptr, *MineralStorages = nullptr,
                  *GoldOreStorages = nullptr;
    const std::vector<ResourceObjectPair>* ResourceConsumingObjects = nullptr;

private:
    const Objects* StoragesOf(ResourceType res) const;
    bool IsAtStorage() const;
    Int2 RandomBorderCell(const MapObject& object) const;

    std::string _carryingResourceCode;
    Handle<SceneObject> _carryingResource;
};

class HeroDrone : public Unit {}; // The manager of the heroes' drones flies it.

} // namespace orvanta
