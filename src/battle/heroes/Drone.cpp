/*
 * Decides which object a roaming drone goes to and how it gets there. ReadyToRoam chooses
 * WorkingWithObject, and GetRallyPosition turns it into a cell, teleporting drones that are not
 * bots where walking will not do. Bots with consumers to serve go between storages and consumers
 * with a pooled model of the resource on their hook; the others draw an object at random. The
 * choice, the rally cell, the teleport and the turning all work through WorkingWithObject, so a
 * change to it in one step shows in those after it.
 */
#include "battle/heroes/Drone.h"

#include "battle/ai/BaseSceneStates.h"
#include "battle/ai/BattleStates.h"
#include "battle/ai/BuildingStates.h"
#include "battle/buildings/AuroraBuilderMapObject.h"
#include "battle/buildings/FactoryBuilderMapObject.h"
#include "battle/buildings/FactoryResearchCenter.h"
#include "battle/buildings/MilitaryBaseBuilderMapObject.h"
#include "battle/buildings/ShipBuilderMapObject.h"
#include "battle/buildings/UnitsLabBuilderMapObject.h"
#include "battle/paths/MapGeometry.h"
#include "config/GlobalConstants.h"
#include "engine/base/ClassInfo.h"
#include "engine/scene/Transform.h"
#include "render/pools/ObjectPrefabType.h"
#include "render/pools/ObjectsPool.h"
#include "views/battle/IDeployEffectUserHelper.h"

namespace orvanta {

static const Registered<Drone> registeredDrone;
static const Registered<HeroDrone> registeredHeroDrone;

namespace {

// These stand off the land, where no drone can fly.
bool IsReachedByTeleport(MapObject* object) {
    return As<FactoryResearchCenter>(object) || As<UnitsLabBuilderMapObject>(object) ||
           As<MilitaryBaseBuilderMapObject>(object) || As<AuroraBuilderMapObject>(object) ||
           As<ShipBuilderMapObject>(object);
}

} // namespace

Drone::~Drone() = default;

void Drone::SetObject(MapObject* obj) {
    // A null object leaves the present task and the Busy flag as they were.
    if (!obj) return;
    Busy = true;
    WorkingWithObject = obj;
}

void Drone::SetRandomObject() {
    WorkingWithObject = {};
    if (!MapObjects) return;
    const auto isClosed = [&](const Ref<MapObject>& object) {
        return Bot && object->ObjStateIs<BuildingProcessState>();
    };
    Objects choice = *MapObjects;
    // Works on a copy, so the shared list keeps its objects. For a bot, buildings in process count
    // as closed. With a command center they stay in the draw, and a closed pick is replaced by the
    // center; without one there is no replacement, so they are taken out beforehand.
    if (!CommandCenter) std::erase_if(choice, isClosed);
    if (choice.empty()) return;
    const Ref<MapObject>& picked = AnyOf(choice);
    WorkingWithObject = isClosed(picked) ? CommandCenter.Get() : picked.get();
}

void Drone::ReadyToRoam(int64_t time) {
    if (Bot) {
        // Only one load can be held, and the selection below may request a new one, so the old one
        // goes back first.
        ReturnCarryingResource();
        SelectStorageOrConsumingObject();
    } else {
        SetRandomObject();
    }
    if (WorkingWithObject) return Unit::ReadyToRoam(time);
    // With nothing to go to, the drone stops instead of roaming.
    SetState(New<BuilderSceneStoppedState>(*this));
}

Int2 Drone::GetRallyPosition() {
    if (!WorkingWithObject) SetRandomObject();
    // Tested a second time because the random choice can also come back empty.
    if (!WorkingWithObject) return {};
    if (As<ShipBuilderMapObject>(WorkingWithObject.Get()))
        return GetRallyPositionForDroneInternal(ShipBuilderMapObject::BuilderPosition);
    auto* factory = As<FactoryBuilderMapObject>(WorkingWithObject.Get());
    const bool centerIsBuilt = WorkingWithObject == CommandCenter && CommandCenter->ObjStateIs<BuildingProcessState>();
    // A bot at an ordinary building gets any cell on its border. Factories, a command center in
    // process and the objects reached by teleport go on to their own rally position.
    if (Bot && !factory && !centerIsBuilt && !AlwaysTeleportToAndFromThisWorkingObject())
        return RandomBorderCell(*WorkingWithObject);
    // The swap must come before the teleport tests below, because they look at WorkingWithObject.
    if (factory && factory->ResearchCenter()) WorkingWithObject = factory->ResearchCenter();
    const bool withinBorders = Bot || !AlwaysTeleportToAndFromThisWorkingObject();
    return GetRallyPositionForDroneInternal(
        WorkingWithObject->UpdateRallyPosition(WorkingWithObject->Position(), withinBorders));
}

Int2 Drone::RandomBorderCell(const MapObject& object) const {
    Int2 left, right;
    object.GetRect(object.Position(), left, right, /*strict=*/true);
    const bool alongX = Random::Range(0, 2) != 0;
    const Int2 corner = Random::Range(0, 2) == 0 ? left : right;
    // One coordinate is fixed by the corner and the other is drawn along that side. With left (2,
    // 3) and right (5, 7), the right corner and alongX give y = 7 and an x drawn from 2 towards 5.
    return alongX ? Int2(Random::Range(left.x, right.x), corner.y) : Int2(corner.x, Random::Range(left.y, right.y));
}

Int2 Drone::GetRallyPositionForDroneInternal(Int2 rallyPosition) {
    // Bots leave here, so the teleports below are for the other drones.
    if (Bot) return rallyPosition;
    if (AlwaysTeleportToAndFromThisWorkingObject()) {
        rallyPosition = WorkingWithObject->UpdateRallyPositionForDrone(rallyPosition);
        // A drone already on its cell is not teleported, which would play the effect again for no
        // move.
        if (rallyPosition != Position()) Teleport(rallyPosition);
    } else if (Position().Inited && !MapGeometry::IsInWalkableArea(Position().x, Position().y)) {
        // Fetches back a drone that stands off the walkable area, as it may after a teleport. One
        // whose position is not yet set is left out by the Inited test.
        Teleport(rallyPosition);
    }
    return rallyPosition;
}

bool Drone::AlwaysTeleportToAndFromThisWorkingObject() const {
    return IsReachedByTeleport(WorkingWithObject.Get());
}

void Drone::Teleport(Int2 rallyPosition) {
    CancellationToken token;
    // Without a token the whole teleport is dropped, the move included.
    if (!CheckGameObjectCtsExists(token)) return;
    // Idle ones do so all day long: they are seen, not heard.
    IDeployEffectUserHelper::DeployVfxDesc effect = IDeployEffectUserHelper::GetDefaultDeployVfxDesc();
    effect.soundName.clear();
    IDeployEffectUserHelper::MakeDeployVFX(rallyPosition.ToVector3_XZ(), effect, token);
    SetPosition(rallyPosition);
    // The model must be brought to the new cell before the drone turns, so that it faces its
    // object from there.
    SyncModelPositionWithPositionOnce();
    RotateDrone();
}

void Drone::RotateDrone() {
    if (WorkingWithObject) RotateModelWithTargetCheck(WorkingWithObject->GetFixedPosition());
}

void Drone::UpdatePositionOffset(bool deploy) {
    // On deployment the offset is set in any case; later it is left alone while physics is on.
    if (!Bot && (deploy || !PhysicsIsOn())) _positionOffset = PlaceByNumber(GlobalConstants::PositionsWithinCellDrones);
}

// A bot flies from a storage to a consumer of its resource, and on to a storage that some consumer needs.

const AttackerBattleMapObject::Objects* Drone::StoragesOf(ResourceType res) const {
    if (res == ResourceType::uranium) return UraniumStorages;
    // For a resource outside these three the answer is null, and callers take that as nothing to
    // fetch or carry.
    return res == ResourceType::minerals ? MineralStorages : res == ResourceType::gold_ore ? GoldOreStorages : nullptr;
}

bool Drone::IsAtStorage() const {
    return std::ranges::any_of(
        std::array{UraniumStorages, MineralStorages, GoldOreStorages}, [&](const Objects* storages) {
            // A list may be unset, so the pointer is tested before the search.
            return storages && std::ranges::count(*storages, WorkingWithObject.Get(), &Ref<MapObject>::get) > 0;
        });
}

std::vector<ResourceObjectPair> Drone::GetConsumers(ResourceType res) const {
    std::vector<ResourceObjectPair> consumers;
    if (ResourceConsumingObjects) consumers = *ResourceConsumingObjects;
    std::erase_if(consumers, [&](const ResourceObjectPair& pair) { return pair.Resource != res; });
    return consumers;
}

void Drone::SelectStorageOrConsumingObject() {
    if (!HasConsumingObjects()) return SetRandomObject();
    // From anywhere but a storage, a consumer included, the next stop is a storage. That is what
    // makes the trips alternate.
    if (!IsAtStorage()) return SelectRandomStorage();
    const ResourceType stored = WorkingWithObject->GetStoringResource();
    if (GetConsumers(stored).empty()) return SelectRandomStorage();
    // The load is taken while the storage is still the current object; the next call replaces it
    // with the consumer.
    RequestCarryingResource(stored);
    SelectRandomConsumingObject(stored);
}

void Drone::SelectRandomConsumingObject(ResourceType res) {
    if (const auto consumers = GetConsumers(res); !consumers.empty()) {
        WorkingWithObject = AnyOf(consumers).Obj.get();
        return;
    }
    // With no consumer left for this resource the load goes back, and the drone picks a random
    // object.
    ReturnCarryingResource();
    SetRandomObject();
}

void Drone::SelectRandomStorage() {
    // The resource comes from a drawn consumer entry, so one that three entries ask for has three
    // chances to be picked.
    const Objects* storages = HasConsumingObjects() ? StoragesOf(AnyOf(*ResourceConsumingObjects).Resource) : nullptr;
    if (!storages || storages->empty()) return SetRandomObject();
    WorkingWithObject = AnyOf(*storages).get();
}

void Drone::RequestCarryingResource(ResourceType res) {
    const Transforms hooks = ShotPoints();
    // Without a storage list for the resource or a first hook on the model, the drone flies on
    // with no load.
    if (!StoragesOf(res) || hooks.empty() || !hooks.front()) return;
    // The test above lets through uranium, minerals and gold ore alone, so the last case stands
    // for minerals.
    _carryingResourceCode = res == ResourceType::uranium    ? GlobalConstants::UraniumForBotPrefabCode
                            : res == ResourceType::gold_ore ? GlobalConstants::GoldOreForBotPrefabCode
                                                            : GlobalConstants::MineralForBotPrefabCode;
    _carryingResource =
        ObjectsPool::instance().request_obj_instance(_carryingResourceCode, "1", {}, {}, ObjectPrefabType::Bubble);
    if (!_carryingResource) return;
    Transform& load = _carryingResource->GetTransform();
    // The world place is not kept, so the offset and rotation below count from the hook.
    load.SetParent(hooks.front().Get(), /*keepWorld=*/false);
    load.SetLocalPosition({0, 0.2f, 0.1f});
    load.SetLocalRotation({});
}

void Drone::ReturnCarryingResource() {
    // Makes a repeated call do nothing, so callers need not know whether a load is held.
    if (!_carryingResource) return;
    _carryingResource->GetTransform().SetLocalPosition({});
    // The pool gets the object back under the code it was requested with, so the code is cleared
    // only after this call.
    ObjectsPool::instance().disable_obj(_carryingResource.Get(), _carryingResourceCode, "1", ObjectPrefabType::Bubble);
    _carryingResourceCode.clear();
    _carryingResource = {};
}

void Drone::OnStateChanged() {
    // A load is kept through roaming and hurrying up; any other state gives it back before the
    // base class handles the change.
    if (Bot && !ObjStateIs<RoamingState, HurryUpState>()) ReturnCarryingResource();
    Unit::OnStateChanged();
}

void Drone::EnableCurrentStateEffects() {
    if (ObjStateIs<DeadState>()) return ApplyDestroyEffect().Forget();
    // A bot with consumers to serve shows no working effects while it works or stands.
    const bool carries = Bot && HasConsumingObjects();
    if (!carries && ObjStateIs<DroneIsInWorkingState, BuilderSceneStoppedState>())
        EnableArrayOfTransforms(AttackTransformsContinuous());
}

void Drone::DisableCurrentStateEffects() {
    // Turned off without asking about consumers, so effects switched on earlier also end if the
    // consumers have changed since.
    if (ObjStateIs<DroneIsInWorkingState, BuilderSceneStoppedState>())
        DisableArrayOfTransforms(AttackTransformsContinuous());
}

void Drone::Clear() {
    // The load belongs to the pool, so it is handed back before the unit itself is cleared.
    ReturnCarryingResource();
    Unit::Clear();
}

} // namespace orvanta
