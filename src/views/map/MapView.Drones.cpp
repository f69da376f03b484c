// The workers of a base: drones that build, bots that carry resources, and the buffs that depend on where things stand.
#include "views/map/MapView.h"

#include "app/root/AppGlobalState.h"
#include "assets/prewarm/PrewarmDataHolder.h"
#include "assets/resources/ResourcesManager.h"
#include "battle/ai/BaseSceneStates.h"
#include "battle/ai/BuildingStates.h"
#include "battle/buildings/HeroplaceBuilderMapObject.h"
#include "battle/heroes/Drone.h"
#include "config/ClassIds.h"
#include "config/Names.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "features/shop/StoreSubscriptionsHelper.h"
#include "model/world/LibModel.h"
#include "render/managers/PlateRenderMgr.h"
#include "render/quality/PerformanceMonitor.h"
#include "tools/chain/ToolForms.h"
#include "tools/dialogs/BuyForSpiceTool.h"
#include "tools/hud/MainBuilderTool.h"
#include "views/map/MapLists.h"
#include "views/map/MapObjectFactory.h"
#include "views/map/UnitViews.h"

namespace orvanta {
namespace {

using Ids = GlobalConstants::ObjectsClassIds;
using Kind = MapObjectType;

// The same codes serve as labels in PrewarmDrones and as unit codes in CreateDrone, so what is
// loaded ahead matches what is made.
constexpr int32_t BuilderDroneCode = 1, BotCode = 15;
constexpr int32_t MostBuilders = 50; // far more than anybody can have; a larger number would stop the game

void HurryToWork(Drone& drone) {
    drone.SetState(New<HurryUpState>(drone, drone.GetRallyPosition()));
}

// Gives null when no drone fits, so callers have to test the result.
Drone* FirstDrone(const MapObjectList& drones, auto fits) {
    return As<Drone>(FirstOf(drones, [&](MapObject& obj) { return As<Drone>(&obj) && fits(*As<Drone>(&obj)); }));
}

} // namespace

// ---- How many

int32_t MapView::BuildersLimit() const {
    StoreSubscriptionsHelper& subscriptions = *StaticDependenciesHolder::StoreSubscriptionsHelper;
    // Adds the extra builders, free and in use, to the limit in the user's data: 1 free, 1 used
    // and a limit of 2 make 4. The model's current world is read, hence the wrapper below.
    return subscriptions.GetExtraBuildersFree() + subscriptions.GetExtraBuildersUsed() +
           _libModel->Get(WorldSections::User, "limits", "builders");
}

// On a visit the count comes from the visited world; in other states the given world is ignored
// for the model's own.
int32_t MapView::BuildersLimitOf(const World& world) const {
    int32_t limit = 0;
    _libModel->ExecuteOnWorld(_appGlobalState->AppState == AppState::Visit ? world : _libModel->world,
                              [&] { limit = BuildersLimit(); });
    return limit;
}

int32_t MapView::BusyBuilders() const {
    // The resource "builders" holds the idle ones, so the limit less that number is at work. With
    // a limit of 3, 1 idle and 1 extra builder in use, the result is 3.
    return StaticDependenciesHolder::StoreSubscriptionsHelper->GetExtraBuildersUsed() +
           _libModel->Get(WorldSections::User, "limits", "builders") -
           _libModel->Get(WorldSections::User, "resources", "builders");
}

int32_t MapView::BuildingsUnderConstructionRequireBuilder() const {
    int32_t count = 0;
    for (const auto& [id, obj] : MapObjectsGeneral) {
        // The comparison turns the item's value into 0 or 1, so a building counts once however
        // large the value is.
        if (obj->ObjStateIs<BuildingProcessState>()) count += obj->ItemInt("need_builder") != 0;
        // Of the objects in a working state, just obstacles and heroplaces occupy a builder.
        if (obj->ObjStateIs<WorkingProcessState>())
            count += IsOneOf(obj->GetObjectType(), Kind::Obstacle, Kind::Heroplace);
    }
    return count;
}

int32_t MapView::GetBotsCount() const {
    const int32_t limit = _performanceMonitor->MaxBots();
    // The device's limit and the level of the command center both cap the bots: a limit of 6 at
    // level 4 gives 4. Without a command center the device's limit stands alone.
    return CommandCenter ? std::min(limit, CommandCenter->GetLevel()) : limit;
}

// ---- Their coming and going

Task<> MapView::PrewarmDrones(World world) {
    // The same conditions as in SetupDrones, so nothing is loaded for drones that will not be
    // made. An empty task is returned when there is nothing to wait for.
    if (!_appGlobalState->BuilderOrVisit()) return {};
    std::vector<std::string> labels;
    if (BuildersLimitOf(world) > 0) labels.push_back(std::to_string(BuilderDroneCode));
    if (GetBotsCount() > 0) labels.push_back(std::to_string(BotCode));
    if (labels.empty()) return {};
    return _resourcesManager->CatalogPrewarmLabelsAsync(labels, MapState::Both, CancellationToken);
}

void MapView::SetupDrones(const World& world) {
    if (!_appGlobalState->BuilderOrVisit()) return;
    // A reference to the member itself: each site taken is gone from the list. Sites are handed
    // out from the back, and drones beyond the number of sites start idle. With 4 drones and 3
    // sites, one roams.
    MapObjectList& sites = workDroneTargetObjectsOnSceneStart;
    for (int32_t left = std::min(BuildersLimitOf(world), MostBuilders); left > 0; --left) {
        // The reference keeps the site alive after pop_back has dropped it from the list.
        const Ref<MapObject> site = sites.empty() ? nullptr : sites.back();
        if (site) sites.pop_back();
        CreateAndInstantiateDrone(site.get(), /*bot=*/false);
    }
    for (int32_t left = GetBotsCount(); left > 0; --left) CreateAndInstantiateDrone(nullptr, /*bot=*/true);
}

Ref<Drone> MapView::CreateDrone(bool bot) {
    const int32_t code = bot ? BotCode : BuilderDroneCode;
    Ref<Drone> drone = As<Drone>(_mapObjectFactory->CreateUnit(code));
    if (!drone) {
        zoLog::Error(this, Format("CreateDrone -> CreateUnit -> null, code: {0}, bot: {1}", code, bot));
        return nullptr;
    }
    if (!CommandCenter)
        zoLog::Warn(this, Format("CreateDrone -> CommandCenter == null, code: {0}, bot: {1}", code, bot));
    MapObjectList& fellows = bot ? Bots : Drones;
    // Taken before the drone joins the list, so the first gets index 0. Builders and bots are
    // numbered separately.
    drone->UnitIndex = static_cast<int32_t>(fellows.size());
    // The drone holds a pointer to the list and not a copy, so targets filed later are visible to
    // it too.
    drone->MapObjects = &DronesTargets;
    drone->Bot = bot;
    drone->CommandCenter = CommandCenter;
    fellows.emplace_back(drone);
    // ClearDrones removes both links and must name the same handlers.
    drone->LeavingCurrentPosition.Add(this, &MapView::UnitWentAway);
    drone->MovingToPosition.Add(this, &MapView::UnitGoingIn);
    return drone;
}

void MapView::CreateAndInstantiateDrone(MapObject* target, bool bot) {
    const Ref<Drone> drone = CreateDrone(bot);
    if (!drone) return zoLog::Error(this, "CreateAndInstantiateDrone -> CreateDrone -> null");
    if (bot) {
        drone->UraniumStorages = &UraniumStorages;
        drone->MineralStorages = &MineralStorages;
        drone->GoldOreStorages = &GoldOreStorages;
        drone->ResourceConsumingObjects = &_resourceConsumingObjects;
    }
    // Has to be set before InstantiateDrone, which picks the working or the idle state by it.
    drone->Busy = target != nullptr;
    if (target)
        drone->WorkingWithObject = target;
    else
        drone->SetRandomObject();
    InstantiateDrone(*drone);
    drone->RotateDrone();
    _allAttackerUnits.emplace_back(drone);
}

void MapView::InstantiateDrone(Drone& drone) {
    // The view may arrive after this method has returned. In that case the callback aligns the
    // model with the drone's position; otherwise the last line here does.
    UnitViews::Show(drone, drone.GetRallyPosition(), CancellationToken, [&drone](bool late) {
        if (late) drone.SyncModelPositionWithPositionOnce();
    });
    if (drone.Busy)
        drone.SetState(New<DroneIsInWorkingState>(drone));
    else
        drone.SetState(New<BuilderSceneStoppedState>(drone));
    if (!UnitViews::ComeLater()) drone.SyncModelPositionWithPositionOnce();
}

void MapView::ClearDrones(const MapObjectList& drones) {
    for (const Ref<MapObject>& obj : drones) {
        if (Drone* drone = As<Drone>(obj.get())) {
            // Unlinked first, so that clearing the drone does not call back into the map.
            drone->LeavingCurrentPosition.Remove(this, &MapView::UnitWentAway);
            drone->MovingToPosition.Remove(this, &MapView::UnitGoingIn);
        }
        obj->Clear();
        obj->ReleaseGameObject(/*immediate=*/true);
        RemoveFrom(*obj, _allAttackerUnits);
    }
}

void MapView::ClearDronesAndBots() {
    // The member lists are emptied before the clearing begins, while the temporary keeps every
    // drone alive until the loop is done.
    ClearDrones(std::exchange(Drones, {}));
    ClearDrones(std::exchange(Bots, {}));
}

// ---- Their work

Drone* MapView::FindBusyDrone(const MapObject& obj) const {
    // Idle drones also have an object that they roam around, so Busy must be checked along with
    // it.
    return FirstDrone(Drones, [&](const Drone& drone) { return drone.Busy && drone.WorkingWithObject == &obj; });
}

void MapView::BusyDrone(MapObject& obj) {
    if (obj.ClassId() == Ids::Ship) return;
    // Work outside the walkable area gets no drone, except at a units lab. The construction itself
    // is not affected by this method.
    if (obj.ClassId() != Ids::UnitsLab && !IsInWalkableArea(obj.Position().x, obj.Position().y)) return;
    Drone* drone = FirstDrone(Drones, [](const Drone& one) { return !one.Busy; });
    if (!drone) return;
    drone->Busy = true;
    // The object comes first, because HurryToWork asks for the rally position right away.
    drone->SetObject(&obj);
    HurryToWork(*drone);
}

void MapView::FreeDrone(MapObject& obj) {
    if (Drone* drone = FindBusyDrone(obj)) {
        // Asked while the drone still holds its old object; the new object then gives the place to
        // teleport to.
        if (drone->AlwaysTeleportToAndFromThisWorkingObject()) {
            drone->SetRandomObject();
            drone->Teleport(drone->GetRallyPosition());
        }
        drone->Busy = false;
        drone->ReadyToRoam(GameObjectState::Now());
        auto* home = RootToolAs<MainBuilderTool>();
        // An open offer to buy a builder's time learns that one has become free.
        if (const Ref<BuyForSpiceTool> offer = home ? home->FindToolInHierarchy<BuyForSpiceTool>() : nullptr)
            offer->BuilderIsFree(obj);
    }
    // Runs even when no drone was working on the object.
    TryToCallZav();
}

void MapView::MoveDrone(MapObject& obj) {
    if (Drone* drone = FindBusyDrone(obj)) HurryToWork(*drone);
}

void MapView::ResetDrone(MapObject& obj, MapObject& worker) {
    Drone* drone = As<Drone>(&worker);
    // Busy is not asked here, unlike in MoveDrone, so an idle drone or a bot that is heading for
    // the object is sent on its way again too.
    if (drone && drone->WorkingWithObject == &obj) HurryToWork(*drone);
}

void MapView::TryResetDrones(MapObject& obj) {
    for (const Ref<MapObject>& drone : Drones) ResetDrone(obj, *drone);
}

void MapView::CheckIfDroneOrBotTarget(MapObject& obj) {
    TryResetDrones(obj);
    for (const Ref<MapObject>& bot : Bots) ResetDrone(obj, *bot);
}

// Fills the list that each drone reads through its pointer. The exclusions differ from those for
// heroes: a drones laboratory is left out there but remains a target here.
void MapView::AddDronesTargets(MapObject& obj) {
    if (obj.IsZergBuilding() || obj.IsSpecialEventBuilding()) return;
    if (IsOneOf(obj.GetObjectType(), Kind::Bomb, Kind::Obstacle, Kind::Decor, Kind::Statue)) return;
    if (IsOneOf(obj.ClassId(), Ids::FactoryResearchCenter, Ids::Factory, Ids::UnitsLab, Ids::Aurora, Ids::MilitaryBase,
                Ids::Ship, Ids::BrokenShip)) {
        return;
    }
    DronesTargets.emplace_back(&obj);
}

// ---- What bots carry resources to

void MapView::AddIfObjConsumeResource(MapObject& obj) {
    if (!obj.CanBeAddedToConumeResourceObj()) return;
    const ResourceType resource = obj.GetConsumingResource();
    // An object that consumes nothing at present loses its entry, so the call also serves to take
    // it off the list.
    if (resource == ResourceType::none) return RemoveResourceConsumingObj(obj);
    _resourceConsumingObjects.push_back({.Obj = &obj, .Resource = resource});
}

void MapView::RemoveResourceConsumingObj(MapObject& obj) {
    // Removes every pair of the object, not just the first.
    std::erase_if(_resourceConsumingObjects, [&](const ResourceObjectPair& pair) { return pair.Obj == &obj; });
}

void MapView::RemoveObjectFromConsumingListAndFreeDrone(MapObject& obj) {
    RemoveResourceConsumingObj(obj);
    FreeDrone(obj);
}

void MapView::RemoveFromConsumingObjectsAndFreeDrone(int32_t objId) {
    // An id without an object on the map is ignored.
    if (MapObject* obj = FindObjectById(objId)) RemoveObjectFromConsumingListAndFreeDrone(*obj);
}

// ---- Buffs by place

void MapView::RefreshDroneBaysBuffs() {
    for (const Ref<MapObject>& bay : DroneBays) RefreshDroneBayBuff(*bay);
}

void MapView::RefreshDroneBayBuff(MapObject& droneBay, int32_t lowBorder, int32_t highBorder) {
    // The old buffs go first, so that objects no longer in range lose theirs and the others do not
    // get them twice.
    droneBay.RemoveBuffsDivenToOtherObjects(/*time=*/0);
    droneBay.AddBuffsToOtherObjects(MapObjectsByPosition, lowBorder, highBorder, MapOffset, /*time=*/0);
}

void MapView::RefreshVodedAura(MapObject* obj) {
    if (!VodedHeroplace) return;
    // Another object gets just its own share of the aura updated. Null, or the heroplace itself,
    // falls through to the full rebuild.
    if (obj && obj != VodedHeroplace.get()) {
        return VodedHeroplace->UpdateAuraDmgIncreaseForObj(*obj, VodedHeroplace->GetAuraRadiusSqr());
    }
    // All plates are cleared before the aura is set up again, so none stays under an object that
    // has left its range.
    IncreaseDamagePlateRenderMgr::instance().ClearAll();
    VodedHeroplace->SetupAuraForBuildings();
}

} // namespace orvanta
