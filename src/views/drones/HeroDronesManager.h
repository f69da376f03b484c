#pragma once

#include "engine/base/OrderedMap.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

class ApplyChangesSignal;
class ChangeValue;
class DroneFactoryViewController;
class DroneHolder;
class DronesLaboratoryBuilderMapObject;
class MapObject;
class SceneObject;
class Unit;

// Lets the hero drones of a base fly: each around the hero that the world links it to, or else around the laboratory.
// All of this is only to be seen. Each map view makes one with `New`.
class HeroDronesManager : public RefCounted {
public:
    HeroDronesManager();
    ~HeroDronesManager() override;

    void SetDronesLaboratory(DronesLaboratoryBuilderMapObject& laboratory);
    void Init(); // from now on it follows the changes of the world
    void Release();

    Task<> AddDrone(Ref<Unit> drone);    // one that was there before
    Task<> DeployDrone(Ref<Unit> drone); // a new one, which first flies out of the laboratory
    Task<> LinkToHero(int32_t droneClassId, Ref<MapObject> hero);
    Task<> LinkToLaboratory(int32_t droneClassId);
    static Ref<DroneHolder> GetDroneHolder(SceneObject* droneView, const CancellationToken& token);

private:
    struct WaitingDrone {
        Handle<Unit> Drone;
        bool IsNew = false;
    };

    void DronesLaboratoryGOChanged();
    CancellationToken Lifetime();
    void AddDroneInternal(Unit& drone, MapObject* hero);
    void DeployDroneInternal(Unit& drone);
    Ref<DroneHolder> TakeOver(Unit& drone);
    void StartMotion(const Ref<DroneHolder>& holder);
    void SetHeroTarget(int32_t droneClassId, MapObject* hero);
    void SetLaboratoryTarget(int32_t droneClassId);
    static MapObject* GetLinkedHero(int32_t droneClassId);
    static MapObject* FindHero(int32_t heroId);
    void OnApplyChangesSignal(const ApplyChangesSignal& signal);
    static bool IsDroneHeroLinkChanged(const ChangeValue& change, int32_t& heroClassId);
    void RelinkDrone(int32_t droneClassId, int32_t connectedHero);
    Task<Ref<DroneHolder>> InterruptFlight(int32_t droneClassId);
    void ResumeFlight(const Ref<DroneHolder>& holder);
    static void StopLevitationCts(DroneHolder& holder);
    static void StopDronesFlyCts(DroneHolder& holder);
    void ClearAllDroneObjects();

    Handle<MapObject> _dronesLaboratory;
    Handle<DroneFactoryViewController> _droneFactoryViewController;
    CancellationSource _lifetimeCts = CancellationSource::Create();
    OrderedMap<int32_t, Ref<DroneHolder>> _droneDict; // by class id
    std::vector<WaitingDrone> _waitingForLaboratory;  // they came before the laboratory had its view
};

} // namespace orvanta
