/*
 * Carries changes of the model's world over to the objects on the home map. AddObject makes new
 * objects and UpdateObject applies the changed keys to an existing one, where code comes before
 * state and state before the rest. Both act on the single object at once, but leave work that
 * concerns several objects in shared lists and flags. AfterSecondPass reads these, so it has to
 * run after the adds and updates; it starts the buildsites and refreshes factories, heights and
 * reinforcement.
 */
#include "views/base/WorldChangesApplier.h"

#include "app/signals/BaseSignals.h"
#include "battle/ai/BuildingStates.h"
#include "battle/buildings/CommandCenterBuilderMapObject.h"
#include "battle/buildings/DronesLaboratoryBuilderMapObject.h"
#include "battle/buildings/FactoryBuilderMapObject.h"
#include "battle/buildings/FactoryResearchCenter.h"
#include "battle/buildings/IncubatorMapObject.h"
#include "battle/buildings/MilitaryBaseBuilderMapObject.h"
#include "battle/buildings/ShipBuilderMapObject.h"
#include "battle/buildings/SpaceportStorageBuilderMapObject.h"
#include "battle/buildings/UnitsLabBuilderMapObject.h"
#include "battle/buildings/scenery/Statue.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/SignalBus.h"
#include "features/army/AllStatues.h"
#include "model/world/LibModel.h"
#include "platform/statistics/StatSender.h"
#include "tools/hud/MainBuilderTool.h"
#include "views/map/MapLists.h"
#include "visuals/camera/TargetWatcher.h"

namespace orvanta {

namespace {

constexpr float CameraSpeed = 1.5f;

bool NeedsBuilder(const MapObject& obj) {
    return obj.ItemInt("need_builder") != 0;
}

void TurnCameraTo(const MapObject& obj, bool persistent) {
    // The second map coordinate becomes the depth: an object at 12, 30 gives the point 12, 0, 30.
    const Vector3 point{static_cast<float>(obj.Position().x), 0, static_cast<float>(obj.Position().y)};
    StaticDependenciesHolder::TargetWatcher->SetTarget(point, /*shouldStart=*/true, persistent, CameraSpeed);
}

} // namespace

// New objects

void WorldChangesApplier::AddObject(int32_t id, const Ref<Dictionary>& keys) {
    // The last id does not go down: with 40 known, a new object 37 leaves it at 40.
    _view.SetLastObjectId(std::max(id, _view.LastObjectId()));
    const Ref<MapObject> obj = _view.AddMapObjectWithoutInstantiate(keys, id);
    if (!obj) return;
    _view.AddToSpecialHeightCoords(*obj);
    NoteNewObject(*obj);
    // Objects that need no builder, and walls and hero places in any case, are just instantiated
    // later. The others get a buildsite or, if they skip it, start from their work state.
    if (!NeedsBuilder(*obj) || obj->IsWall() || obj->IsHeroplace()) {
        _toInstantiate.push_back(obj);
    } else {
        if (obj->ShouldSkipDeployingBuildsite()) {
            obj->SetupView(/*buildingProcessPrefab=*/false, /*preview=*/false, _view.CancellationToken).Forget();
            _workSet.push_back(obj);
        } else {
            AddToBuildingSet(*obj);
            _deploysBuildsites = true;
        }
        if (!As<ShipBuilderMapObject>(obj)) _view.BusyDrone(*obj);
    }
    _view.UpdateAfterNewBuilding(*obj);
}

void WorldChangesApplier::NoteNewObject(MapObject& obj) {
    const bool isTutorialOver = _view._libModel->TutorialCompleted();
    if (As<FactoryBuilderMapObject>(&obj)) {
        TurnCameraTo(obj, /*persistent=*/!isTutorialOver);
        _factoriesChanged = true;
    } else if (auto* ship = As<ShipBuilderMapObject>(&obj)) {
        ship->ResetCanBeActivated();
        _reinforcementChanged = true;
    } else if (As<IncubatorMapObject>(&obj)) {
        _reinforcementChanged = true;
    } else if (As<MilitaryBaseBuilderMapObject>(&obj)) {
        _factoriesChanged = true;
    } else if (As<UnitsLabBuilderMapObject>(&obj)) {
        if (isTutorialOver) TurnCameraTo(obj, /*persistent=*/false);
        _labAdded = true;
    } else if (As<DronesLaboratoryBuilderMapObject>(&obj)) {
        TurnCameraTo(obj, /*persistent=*/false); // It stands far from where the player has bought it.
    } else if (As<Statue>(&obj)) {
        AllStatues::Reset();
    } else if (auto* storage = As<SpaceportStorageBuilderMapObject>(&obj)) {
        storage->ReadyToHarvest = true;
        storage->CheckHarvest(/*forceHarvest=*/false, /*checkFirstRun=*/true);
        _view.UpdateAsteroids(_view.CancellationToken).Forget();
    }
}

// Objects that are on the map

void WorldChangesApplier::UpdateObject(MapObject& obj, int32_t id, Dictionary& keys) {
    MapView::MainChangesFlags flags = _view.GetChangesFlags(keys, id);
    // A changed cannon also concerns objects whose own code and state are unchanged, so those are
    // refreshed here.
    if (!flags.StateChanged && !flags.CodeChanged && _cannonChanged) obj.OnStateChanged();
    // ChangeCode may raise StateChanged and rewrite the state key, so it comes before the state is
    // looked at. False from either call means that the object is going away and the other keys no
    // longer matter.
    if (flags.CodeChanged && !ChangeCode(obj, id, keys, flags)) return;
    if (flags.StateChanged && !ChangeState(obj, id, keys["state"].ToInt())) return;
    if (flags.PositionChanged) _view.UpdatesAfterPositionChanged(id, flags);
    if (flags.AtChanged) {
        obj.SetAt(keys["at"].ToInt());
        obj.UpdateBubbles();
        if (obj.GetObjectType() == MapObjectType::Statue) obj.CheckBoost(/*fade=*/true);
    }
    if (flags.StoppedChanged) obj.SetObjStateBasedOnState();
}

bool WorldChangesApplier::ChangeCode(MapObject& obj, int32_t id, Dictionary& keys, MapView::MainChangesFlags& flags) {
    // It is treated as an upgrade that has just been finished.
    if (_isInstant) {
        if (obj.IsHeroplace())
            obj.SetObjState(New<WorkingProcessState>(obj));
        else
            obj.SetObjState(New<BuildingProcessState>(obj));
        // The object now counts as being built, and its present state number is written into the
        // caller's keys. ChangeState then sees BuildingProcessState as the previous state and can
        // take the path to FinishBuilding; for a hero place, WorkingProcessState leads to the end
        // of the upgrade in the same way.
        keys.Set("state", obj.State());
        flags.StateChanged = true;
    }
    // Kept because SetCode overwrites it and the removal below needs it. A new code of 0 means
    // that the object is removed.
    const int32_t oldCode = obj.Code();
    obj.SetCode(keys["code"].ToInt());
    if (obj.Code() == 0) {
        _view.UpdatesForRemovingObject(_resources, id, oldCode, _specialResourceDelta);
        return false;
    }
    _deploysBuildsites = _view.UpdateObjectAfterCodeChange(*_buildingSet, id, flags);
    return true;
}

bool WorldChangesApplier::ChangeState(MapObject& obj, int32_t id, int32_t state) {
    obj.SetState(state);
    obj.SetUpgradeBubble();
    // The old state object stays in place until SetObjStateBasedOnState below, so the two can be
    // compared. Going from BuildingProcessState to another state finishes the work; going from
    // another state to BuildingProcessState starts it.
    const Ref<GameObjectState> previous = obj.ObjState(), next = obj.GetObjStateBasedOnState(/*realState=*/false);
    bool hasGrown = false;
    if (obj.GetObjectType() == MapObjectType::Obstacle) {
        _view.UpdateObstacleAfterStateChanged(id, previous.get(), next.get());
    } else if (obj.IsHeroplace()) {
        hasGrown = ChangeHeroplaceState(obj, previous.get(), next.get());
    } else if (As<BuildingCancelState>(next)) {
        // Tested before the finish, as a cancelled building can also come from
        // BuildingProcessState. CancelBuilding sets the new state itself, so the rest is skipped.
        CancelBuilding(obj);
        return false;
    } else if (As<BuildingProcessState>(previous)) {
        FinishBuilding(obj);
        hasGrown = true;
    } else if (As<BuildingProcessState>(next)) {
        StartBuilding(obj);
    }
    obj.SetObjStateBasedOnState();
    if (hasGrown) obj.UpdateHpBuff();
    obj.CheckBoost(/*fade=*/true);
    if (As<ShipBuilderMapObject>(&obj) || As<IncubatorMapObject>(&obj)) _reinforcementChanged = true;
    _view.AddIfObjConsumeResource(obj);
    _view.CheckAsteroidStateChanged(&obj);
    return true;
}

// It tells whether the upgrade of the hero has ended.
bool WorldChangesApplier::ChangeHeroplaceState(MapObject& obj, GameObjectState* previous, GameObjectState* next) {
    // A change from working to working counts as a beginning, so begins and ends are never both
    // true.
    const bool begins = As<WorkingProcessState>(next), ends = !begins && As<WorkingProcessState>(previous);
    if (begins && NeedsBuilder(obj)) {
        _view.BusyDrone(obj);
        DeployBuildsiteForUpgrade(obj);
    }
    if (begins) obj.UnregisterBoost(/*fade=*/true);
    if (ends) _view.RemoveFromConsumingObjectsAndFreeDrone(obj.ObjectId());
    _view.RefreshVodedAura(&obj);
    return ends;
}

void WorldChangesApplier::CancelBuilding(MapObject& obj) {
    // The set takes a reference before UpdateRemoveObject runs, so the object is still there when
    // its id is read.
    AddToBuildingSet(obj);
    obj.SetObjStateBasedOnState();
    _view.UpdateRemoveObject(obj);
    _view.RemoveFromConsumingObjectsAndFreeDrone(obj.ObjectId());
    if (MainBuilderTool* tool = BaseTool()) tool->IncrementShopCounter();
}

void WorldChangesApplier::StartBuilding(MapObject& obj) {
    if (NeedsBuilder(obj)) {
        _view.BusyDrone(obj);
        DeployBuildsiteForUpgrade(obj);
    }
    if (_view.CommandCenter == &obj) StaticDependenciesHolder::StatSender->Townhall(obj.GetLevel());
    if (As<FactoryResearchCenter>(&obj)) {
        // The factory of a research centre gets a buildsite along with it, and AfterSecondPass
        // refreshes its state too.
        _upgradedFactory = _view.FindFactoryForResearchCenterId(obj.ObjectId());
        if (_upgradedFactory) DeployBuildsiteForUpgrade(*_upgradedFactory);
    }
    obj.UnregisterBoost(/*fade=*/true);
}

void WorldChangesApplier::FinishBuilding(MapObject& obj) {
    const bool isMilitaryBase = obj.GetObjectType() == MapObjectType::MilitaryBase;
    _view.RemoveFromConsumingObjectsAndFreeDrone(obj.ObjectId());
    HomeMapView::ObjectCallback onRebuilt;
    // The callback holds a reference to this applier, because the rebuilding is not awaited and
    // may end after AfterSecondPass. TakeUpgradedFactory therefore does its own refresh.
    if (!isMilitaryBase) onRebuilt = [self = Ref(this)](MapObject* factory) { self->TakeUpgradedFactory(factory); };
    _view.UpdateObjAfterUpgrade(obj.ObjectId(), _buildingSet, onRebuilt, /*checkModuleOverridePrefabCode=*/true)
        .Forget();
    AddToBuildingSet(obj);
    if (As<FactoryBuilderMapObject>(&obj)) { // While it was first built it did not count.
        AddOnce(_view.Factories, obj);
        _factoriesChanged = _factoryFinished = true;
    }
    if (isMilitaryBase) {
        _view.UpdateMilitaryBasesBubbles();
        _view.UpdateMilitaryBaseUnitsCoords(&obj);
        // A military base passes no callback, so its factory is looked up here and AfterSecondPass
        // refreshes it.
        _upgradedFactory = _view.FindFactoryForSpaceportId(obj.ObjectId());
        _view.AddAdditionalWalkableCoordsToSpecialMap();
        _heightsChanged = true;
    }
    const bool isCenter = _view.CommandCenter == &obj;
    if (isCenter || As<FactoryResearchCenter>(&obj) || As<UnitsLabBuilderMapObject>(&obj)) {
        // The cannon is checked just when the command centre itself was finished and upgrades have
        // changed.
        const HomeMapView::Notices notices = _view.SeeNewItems(/*checkCcCannon=*/isCenter && _upgradesChanged);
        _view.newObjects.insert(_view.newObjects.end(), notices.begin(), notices.end());
        if (As<CommandCenterBuilderMapObject>(&obj)) _view.ControlShouldReCreateMapObjectAfterUpgrade(obj, _toReCreate);
    }
    _view._signalBus->Fire(UpgradeFinishedSignal{&obj});
    _syncPositions = true;
}

void WorldChangesApplier::TakeUpgradedFactory(MapObject* factory) {
    _upgradedFactory = factory;
    if (!factory) return;
    factory->OnStateChanged();
    _view.UpdateFactoriesLights();
}

void WorldChangesApplier::DeployBuildsiteForUpgrade(MapObject& obj) {
    AddToBuildingSet(obj);
    // In AfterSecondPass _isUpgrade applies to the whole building set, not just to this object.
    _isUpgrade = _deploysBuildsites = true;
}

void WorldChangesApplier::AddToBuildingSet(MapObject& obj) {
    // Compares the pointers, so an object that several steps add is in the set once and its
    // buildsite starts once.
    if (std::ranges::count(*_buildingSet, &obj, &Ref<MapObject>::get) == 0) _buildingSet->emplace_back(&obj);
}

void WorldChangesApplier::AfterSecondPass() {
    // A copy, because the set itself was also given to UpdateObjAfterUpgrade, and a change to it
    // would break the loops.
    const MapObjectList buildingSet = *_buildingSet;
    for (const Ref<MapObject>& obj : _toInstantiate) _view.InstantiateAndRotate(obj, _view.DestroyToken()).Forget();
    if (_deploysBuildsites) {
        for (const Ref<MapObject>& obj : buildingSet) obj->StartBuildingFromDeployingState(_isUpgrade);
    }
    for (const Ref<MapObject>& obj : _workSet) obj->StartBuildindFromWorkState();
    if (_syncPositions) {
        for (const Ref<MapObject>& obj : buildingSet) obj->SyncModelPositionWithPosition();
    }
    if (_factoriesChanged || _labAdded) {
        // The heights are filled after the walkable coords have been added. A finished military
        // base has added its own already, so _heightsChanged asks for the filling alone.
        _view.SetResearchCenterAndMilitaryBaseToFactories();
        _view.AddAdditionalWalkableCoordsToSpecialMap();
    }
    if (_factoriesChanged || _labAdded || _heightsChanged) _view.FillSpecialHeightCoords();
    if (_upgradedFactory) _upgradedFactory->OnStateChanged();
    if (_factoriesChanged || _upgradedFactory) _view.UpdateFactoriesLights();
    if (_factoryFinished) _view.OnResourcesChanged(); // The army has more room.
    if (_reinforcementChanged) _view.UpdateReinforceIndicatorAndButton();
    if (!_newHeroId.empty()) _view.StartHeroAppearingJob(_newHeroId);
    if (_levelChanged) _view.AnnounceLevel(_changes);
}

} // namespace orvanta
