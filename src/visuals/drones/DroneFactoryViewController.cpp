/*
 * Keeps a list of flying drones, one for a class id, and moves them around the laboratory or a
 * hero. New drones pass through TakeOver, which refuses doubles, and then through Start, which
 * runs two tasks: a levitation that lasts as long as the drone, and a flight that Fly replaces at
 * each change of target. Removal cancels both tasks before the drone is released.
 */
#include "visuals/drones/DroneFactoryViewController.h"

#include "battle/units/Unit.h"
#include "engine/motion/AnimationCurve.h"
#include "render/pools/ObjectPrefabType.h"
#include "render/pools/ObjectsPool.h"
#include "views/drones/DroneFlight.h"
#include "views/drones/DroneHolder.h"
#include "views/drones/HeroDronesManager.h"
#include "visuals/controllers/EffectsControllerBase.h"
#include "visuals/controllers/ViewSteps.h"

namespace orvanta {

DroneFactoryViewController::DroneFactoryViewController() = default;
DroneFactoryViewController::~DroneFactoryViewController() = default;

// Lets the searches below compare just the class id of an entry.
constexpr auto ClassOf = &std::pair<int32_t, Ref<DroneHolder>>::first;

// Gives null when the controller's lifetime is over, when the class already has a drone, or when
// no holder can be had for the model. Otherwise the drone is in the list and circles the
// laboratory until a caller sets another target.
Ref<DroneHolder> DroneFactoryViewController::TakeOver(int32_t classId, SceneObject* model) {
    if (LifetimeToken().IsCancelled() || std::ranges::count(_droneDict, classId, ClassOf) > 0) return nullptr;
    const Ref<DroneHolder> drone = HeroDronesManager::GetDroneHolder(model, LifetimeToken());
    if (!drone) return nullptr;
    drone->SetTargetCenter(DroneLink::ToLaboratory(&GetTransform()));
    return _droneDict.emplace_back(classId, drone).second;
}

void DroneFactoryViewController::AddDrone(const Unit& unit, Transform* linkedHeroTransform) {
    const Ref<DroneHolder> drone = TakeOver(unit.ClassId(), unit.GameObject());
    if (!drone) return;
    // Replaces the laboratory that TakeOver has set. With a hero the drone starts at the hero's
    // position, without one at DeployFlyTr, which must be set.
    drone->SetTargetCenter(DroneLink::ToHero(linkedHeroTransform));
    drone->DroneState = linkedHeroTransform ? DroneState_ENUM::Relink : DroneState_ENUM::FLY;
    drone->flyCurrentPos = linkedHeroTransform ? linkedHeroTransform->Position() : DeployFlyTr->Position();
    drone->AnimatorTr->SetLocalPosition(drone->flyCurrentPos);
    Start(drone);
}

void DroneFactoryViewController::AddDrone(int32_t classId) {
    const std::string name = std::to_string(classId);
    // Class 12 loads the model "12.1", while the pool's holder is made with the name "12".
    MakeVfx({.Name = name + ".1", .Type = ObjectPrefabType::Unit, .UseAutoDisable = false}, LifetimeToken(),
            Owned(this, [=, this](Handle<SceneObject> model) {
                // The holder is made before TakeOver is asked. The same class may have been added
                // while the model was loading, and the refused model is then cleared through it.
                ObjectsPool::CreatedObjectHolder made(name, model.Get(), ObjectPrefabType::Unit,
                                                      /*in_forceDelete=*/true);
                const Ref<DroneHolder> drone = TakeOver(classId, model.Get());
                if (!drone) return made.Clear();
                drone->ObjectHolder = std::move(made);
                Deploy(drone);
            }));
}

void DroneFactoryViewController::DeployDrone(const Unit& unit) {
    if (const Ref<DroneHolder> drone = TakeOver(unit.ClassId(), unit.GameObject())) Deploy(drone);
}

void DroneFactoryViewController::Deploy(const Ref<DroneHolder>& drone) {
    drone->flyTo = DeployFlyTr->Position();
    // The flight begins above or below the laboratory at the height of its goal, so it is level.
    // From (4, 0, 7) to a goal at height 3 it starts at (4, 3, 7).
    drone->flyFrom = AtHeight(GetTransform().Position(), drone->flyTo.y);
    Start(drone);
}

void DroneFactoryViewController::Start(const Ref<DroneHolder>& drone) {
    // Levitation has a token of its own, so a new flight does not interrupt it.
    DroneFlight::LevitationAnimationTask(drone, {FlySpeedCurve, RotationSpeedCurve}, drone->LevitationCts.Token())
        .Forget();
    Fly(drone);
}

void DroneFactoryViewController::Fly(const Ref<DroneHolder>& drone) {
    // The old flight is cancelled first, or two tasks would move the same drone.
    drone->FlyCts.Cancel();
    drone->FlyCts = CancellationSource::Create({LifetimeToken()});
    DroneFlight::DronesFlyTask(drone, {FlySpeedCurve, RotationSpeedCurve}, drone->FlyCts.Token()).Forget();
}

void DroneFactoryViewController::Relink(int32_t classId, const DroneLink& link) {
    const auto found = std::ranges::find(_droneDict, classId, ClassOf);
    if (found == _droneDict.end()) return;
    // State and target are set before Fly, so that the new flight starts with them. An unknown
    // class is ignored.
    found->second->DroneState = DroneState_ENUM::Relink;
    found->second->SetTargetCenter(link);
    Fly(found->second);
}

void DroneFactoryViewController::LinkToHero(int32_t classId, Transform* heroTransform) {
    Relink(classId, DroneLink::ToHero(heroTransform));
}

void DroneFactoryViewController::LinkToLaboratory(int32_t classId) {
    Relink(classId, DroneLink::ToLaboratory(&GetTransform()));
}

void DroneFactoryViewController::RelinkAllDrones() {
    SceneObject* hero = SceneObject::Find("9201.1(Clone)");
    if (!hero) return;
    // Relinking changes the drones but not the list, so the loop stays valid. The flag is shared
    // by all drones: the first call sends them to the hero, the second back. If no hero is found,
    // it does not flip.
    for (const auto& [classId, drone] : _droneDict) {
        if (_relinkTriger)
            LinkToLaboratory(classId);
        else
            LinkToHero(classId, &hero->GetTransform());
    }
    _relinkTriger = !_relinkTriger;
}

void DroneFactoryViewController::RemoveLastDrone() {
    if (_droneDict.empty()) return;
    // This copy keeps the drone alive after pop_back, until its tasks are cancelled and it is
    // released.
    const Ref<DroneHolder> drone = _droneDict.back().second;
    _droneDict.pop_back();
    drone->FlyCts.Cancel();
    drone->LevitationCts.Cancel();
    drone->Release();
}

void DroneFactoryViewController::Release() {
    while (!_droneDict.empty()) RemoveLastDrone();
}

static const AllRegistered<DroneFactoryViewController> registered;

} // namespace orvanta
