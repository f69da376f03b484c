// How objects leave a map: by death, by the end of a battle, and with the map itself.
#include "views/map/MapView.h"

#include "app/root/App.h"
#include "app/root/AppGlobalState.h"
#include "app/signals/EconomySignals.h"
#include "app/signals/ScreenSignals.h"
#include "assets/resources/ResourcesManager.h"
#include "battle/ai/BattleStates.h"
#include "battle/ai/BuildingStates.h"
#include "battle/asteroids/Asteroid.h"
#include "battle/buildings/FactoryBuilderMapObject.h"
#include "battle/buildings/FactoryResearchCenter.h"
#include "battle/buildings/HeroplaceBuilderMapObject.h"
#include "battle/buildings/MilitaryBaseBuilderMapObject.h"
#include "battle/buildings/UnitsLabBuilderMapObject.h"
#include "battle/buildings/scenery/ChristmasTree.h"
#include "battle/defences/WallMapObject.h"
#include "battle/heroes/HeroplaceBattleMapObject.h"
#include "battle/heroes/ResourceObjectPair.h"
#include "battle/paths/UnitPath.h"
#include "battle/results/ModulesHelper.h"
#include "battle/units/Unit.h"
#include "config/ClassIds.h"
#include "core/services/StaticDependenciesHolder.h"
#include "render/managers/BackPlateRenderMgr.h"
#include "render/managers/DamageAndBuffHighlightMgr.h"
#include "render/managers/FreezeGameObjectRenderMgr.h"
#include "render/managers/PlateRenderMgr.h"
#include "render/managers/TrashPsRenderMgr.h"
#include "render/managers/UnitDeathEffectMgr.h"
#include "render/managers/walls/WallRenderMgr.h"
#include "render/pools/EffectInstantiateQueue.h"
#include "render/pools/ObjectsPool.h"
#include "render/quality/PerformanceMonitor.h"
#include "tools/chain/Tools.h"
#include "tools/chat/FullScreenChatTool.h"
#include "views/base/BuildingCollisionMgr.h"
#include "views/map/MapLists.h"
#include "visuals/army/AllFactoriesUnitsViewController.h"
#include "visuals/army/AllFactoriesWorkAndFillStateViewController.h"
#include "visuals/bubbles/ProgressBblMgr.h"
#include "visuals/camera/CameraDragControl.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/camera/TouchControl.h"
#include "visuals/camera/UICamera.h"
#include "visuals/effects/AutoDisableObject.h"
#include "visuals/projectiles/ProjectileVCBase.h"
#include "visuals/selection/BackPlateBuffRenderMgr.h"
#include "visuals/selection/BoostGameObjectRenderMgr.h"
#include "visuals/selection/MapObjectSelectionHelper.h"

namespace orvanta {
namespace {

using Ids = GlobalConstants::ObjectsClassIds;
using Kind = MapObjectType;

// Takes objects off a map on three occasions. A death strips the object from the tables, then
// either lets StartDying play it out, with the object waiting in DestroyingObjects, or releases it
// at once. The end of a battle freezes defenders, army and buildings in that order and can send
// the army back unit by unit. The teardown first stops jobs and subscriptions, then clears
// managers and lists, and only then destroys the objects, since the tables that hold them must
// stay filled until then.
void Freeze(MapObject& obj, bool doNotRaiseEvent = false) {
    obj.SetState(New<FreezeState>(obj), doNotRaiseEvent);
}

bool IsFrozen(const MapObject& obj) {
    return obj.ObjStateIs<FreezeState>();
}

bool NeedsClearing(MapObject& obj) { // in the first tutorial the fallen stay where they are
    const auto* fighter = As<BattleMapObject>(&obj);
    return !fighter || fighter->NeedClearAfterDeath();
}

// Undoes the subscription from AddPathMap; the map for forced targets has none to undo.
void LeavePathMap(Unit& unit) {
    if (UnitPath* path = UnitPath::GetPath(unit.Code())) path->PathChanged.Remove(&unit, &Unit::PathChangedHandler);
}

template <class Manager> void ClearIfItExists() {
    if (Manager::Initialized) Manager::instance().ClearAll();
}

template <class... Managers> void ClearThoseThatExist() {
    (ClearIfItExists<Managers>(), ...);
}

template <class... Lists> void ClearEach(Lists&... lists) {
    (lists.clear(), ...);
}

} // namespace

// ---- Death

void MapView::UnitDestroyedHandler(MapObject& obj, int64_t) {
    const Ref<Unit> unit = AsUnit(&obj);
    if (!unit) return;
    WatchUnit(*unit, /*watch=*/false);
    RemoveFrom(obj, DefenderHeroes, AttackerHeroes, _allAttackerUnits, _allDefenderUnits);
    if (unit->DefenderHero) AddOnce(_destroyedDefenderHeroes, obj);
    if (unit->AttackerHero) AddOnce(_destroyedAndRetreatedAttackerHeroes, obj);
    LeavePathMap(*unit);
    RemoveFromUnitTables(*unit, unit->IsDefender());

    // Without a scene object there is nothing to play out. When StartDying returns true its
    // routine does the rest, and the lines below must not run.
    if (!obj.GameObject()) return obj.ClearDestroy();
    if (StartDying(obj)) return;
    obj.ClearDestroy();
    obj.Clear();
    obj.ReleaseGameObject(/*immediate=*/true);
}

void MapView::MapObjectDestroyedHandler(MapObject& obj, int64_t) {
    ProcessDestroyObject(&obj);
}

void MapView::ProcessDestroyObject(MapObject* obj) {
    if (!obj) return;
    // The tables below may hold the last references; without this one the object could vanish
    // halfway through.
    const Ref keep(obj);
    if (UnitPath* twoPoints = UnitPath::GetPath(UnitPath::TwoPointsCode)) twoPoints->SetDirty(true);
    obj->KillTimer();
    obj->UnregisterBoost(/*fade=*/false);
    WatchObject(*obj, /*watch=*/false);
    RemoveFromObjectTables(*obj);
    const auto* heroplace = As<HeroplaceBattleMapObject>(obj);
    if (heroplace && heroplace->IsVoded() && heroplace->IsDefendState()) AddOnce(_destroyedDefenderHeroes, *obj);
    obj->Clear();

    const bool inBattle = _appGlobalState->BattleOrReplay();
    if (inBattle) CreateDestroyedGrid(*obj);
    if (!obj->GameObject()) {
        obj->ClearDestroy();
    } else {
        obj->UpdateSubscriptionToLODEvents(/*unsubscribe=*/true);
        if (!inBattle || !StartDying(*obj)) {
            obj->ClearDestroy();
            obj->ReleaseGameObject(/*immediate=*/true);
        }
    }
    // The cell is emptied last, and an object with a Parent leaves it alone.
    if (!obj->Parent) EmptyMapCell(*obj, /*destroyed=*/true);
}

void MapView::RemoveFromObjectTables(MapObject& obj) {
    MapObjects.erase(obj.ObjectId());
    MapObjectsGeneral.Remove(obj.ObjectId());
    RemoveFrom(obj, Collectors, DronesTargets, HeroTargets, Freezables);
    if (auto* wall = As<WallMapObject>(&obj)) {
        RemoveFrom(obj, Walls);
        AdjustWall(wall, /*in_wallPrefubIsChange=*/false);
        wall->MoveYCompletedCallback.Remove(&MapView::UpdateWallRegistration);
    }
    RemoveFrom(obj, Bombs, Factories, Turrets, DroneBays, Heroplaces, Statues, MineralStorages, UraniumStorages,
               GoldOreStorages, SpaceportStorages, MilitaryBases, _squads);
    RemoveResourceConsumingObj(obj);
    if (VodedHeroplace.get() == &obj) VodedHeroplace = nullptr;
    if (ChristmasTreeMapObject.get() == &obj) ChristmasTreeMapObject = nullptr; // The event has taken it away.
    for (Ref<MapObject>* single : {&CommandCenter, &TechLab, &Laboratory}) {
        if (*single == &obj) *single = nullptr;
    }

    const Kind kind = obj.GetObjectType();
    // The objects matched here are spared the lists by type; the rest leave the list of their
    // kind. All but walls leave the list for Any as well, provided a list for their kind exists.
    if (obj.IsZergBuilding() || obj.IsSpecialEventBuilding() ||
        IsOneOf(obj.ClassId(), Ids::Factory, Ids::UnitsLab, Ids::Aurora) ||
        IsOneOf(kind, Kind::MilitaryBase, Kind::Bomb, Kind::Obstacle, Kind::Decor, Kind::FactoryResearch,
                Kind::Statue)) {
        return;
    }
    MapObjectList *ofKind = MapObjectsByType.Find(kind), *all = MapObjectsByType.Find(Kind::Any);
    if (ofKind) RemoveFrom(obj, *ofKind);
    if (ofKind && all && kind != Kind::Wall) RemoveFrom(obj, *all);
}

void MapView::CreateDestroyedGrid(MapObject& obj) {
    const std::string key = std::to_string(obj.ClassId());
    SceneObject* ruin =
        ObjectsPool::instance().request_obj_instance(key, "1", obj.GetFixedPosition(), {}, ObjectPrefabType::Destroyed);
    // The ruin is stored under its class id, because ClearAllUniqueDestroyedGrids must hand it
    // back to the pool with the same key. If the pool has none, the object shows its damaged
    // layer.
    if (ruin)
        _uniqueDestroyedGrids[key].emplace_back(ruin);
    else
        obj.ShowDamagedBacklayer();
}

void MapView::ClearAllUniqueDestroyedGrids() {
    for (const auto& [key, ruins] : _uniqueDestroyedGrids) {
        for (const Handle<SceneObject>& ruin : ruins) {
            if (ruin) ObjectsPool::instance().disable_obj(ruin.Get(), key, "1", ObjectPrefabType::Destroyed);
        }
    }
    _uniqueDestroyedGrids.Clear();
}

// Returns false when nothing is left to play, and the caller then has to release the object
// itself. On true the object belongs to DestroyingObjects until ClearDestroyingObject takes it
// out.
bool MapView::StartDying(MapObject& obj) {
    float seconds = 0;
    const bool waits = obj.HasWaitAfterDeathTime(seconds);
    // FinishLastAction is asked last, and only if neither a waiting time nor an animation already
    // decides. True from it means that the action still runs.
    if (!waits && !obj.IsAnimationPlaying() && !obj.FinishLastAction()) return false;
    if (!AsUnit(&obj) && obj.ReleaseEvenBeforeFinishLastAction()) obj.ReleaseGameObject(/*immediate=*/true);
    DestroyingObjects.emplace_back(&obj);
    // A waiting time goes first: with 2 seconds given, the object is cleared after 2 seconds of
    // game time, whatever its animation does.
    GetRoutines().Start(waits ? ClearObjectAfterDeathRoutine(&obj, seconds)
                              : FinishAnimationAndLastActionRoutine(&obj));
    return true;
}

Routine MapView::FinishAnimationAndLastActionRoutine(Ref<MapObject> obj) {
    // The stop flag ends the playing early, but the clearing below still takes place.
    while (!_stopCoroutineNow && (obj->IsAnimationPlaying() || obj->FinishLastAction())) {
        obj->RenderModel();
        co_yield Step();
    }
    // An object that needs no clearing stays in DestroyingObjects; the teardown takes it.
    if (NeedsClearing(*obj)) ClearDestroyingObject(*obj);
}

Routine MapView::ClearObjectAfterDeathRoutine(Ref<MapObject> obj, float seconds) {
    co_yield Step::Seconds(seconds, TimeKind::Game);
    if (NeedsClearing(*obj)) ClearDestroyingObject(*obj);
}

void MapView::ClearDestroyingObject(MapObject& obj) {
    const Ref keep(&obj);
    obj.ClearDestroy();
    obj.ReleaseGameObject(/*immediate=*/false);
    RemoveFrom(obj, DestroyingObjects);
    // A dying unit has not been cleared yet, because UnitDestroyedHandler returned before its
    // Clear. Other objects were cleared in ProcessDestroyObject.
    if (AsUnit(&obj)) obj.Clear();
}

// ---- The end of a battle

void MapView::FreezeAllObjects(bool skipFrames) {
    // A freeze still running is replaced. Without skipFrames the routine never yields and no unit
    // is sent back.
    RunInstead(_freezeJob, FreezeRoutine(skipFrames));
}

void MapView::FreezeDefenders() {
    for (const Ref<MapObject>& unit : ObjectsOf(DefendersSquadUnitsGeneral)) Freeze(*unit);
    // A copy is walked, since a change of state raises an event that may alter the list.
    for (const Ref<MapObject>& hero : MapObjectList(DefenderHeroes)) Freeze(*hero);
}

bool MapView::UnitIsInValidDeployedState(const MapObject& unit) {
    // Units that wait, or wait for deployment, count as not deployed, and so does one without a
    // state. FreezeRoutine leaves them out.
    return unit.ObjState() && !unit.ObjStateIs<WaitingState, DeployWaitingState>();
}

// Freezes the defenders, then the army, then the buildings. With skipFrames the work is spread
// over frames, so the lists are copied first and each unit is checked again when its turn comes.
Routine MapView::FreezeRoutine(bool skipFrames) {
    if (skipFrames) co_yield Step();
    FreezeDefenders();
    if (skipFrames) co_yield Step();

    MapObjectList army = ObjectsOf(UnitsGeneral);
    std::ranges::copy(ObjectsOf(SquadUnitsGeneral), std::back_inserter(army));
    std::ranges::copy(AttackerHeroes, std::back_inserter(army));
    int32_t frozen = 0;
    for (const Ref<MapObject>& unit : army) {
        // The unit may have fallen meanwhile.
        if (!UnitIsInValidDeployedState(*unit) || unit->IsDestroyed()) continue;
        Freeze(*unit);
        _returnedUnits.push_back(unit);
        // The counter runs on through the buildings. With FREEZE_SKIP_FRAMES at 10, say, the
        // routine pauses after the 10th, 20th and 30th unit.
        if (skipFrames && ++frozen % FREEZE_SKIP_FRAMES == 0) co_yield Step();
    }
    // The way back starts only now, when the whole army is frozen and _returnedUnits is complete.
    if (skipFrames) RunInstead(_returningUnitsJob, ReturningUnitsRoutine());

    const MapObjectList buildings = ObjectsOf(MapObjectsGeneral);
    for (const Ref<MapObject>& building : buildings) {
        if (IsFrozen(*building)) continue;
        if (skipFrames && ++frozen % FREEZE_SKIP_FRAMES == 0) co_yield Step();
        Freeze(*building);
    }
}

// One unit leaves in each PERIOD of real time. The deadline is set before the work, so the time
// spent on clearing counts towards it.
Routine MapView::ReturningUnitsRoutine() {
    while (!_returnedUnits.empty()) {
        const Deadline next(PERIOD, TimeKind::Real);
        const Ref<MapObject> unit = _returnedUnits.front();
        _returnedUnits.erase(_returnedUnits.begin());
        if (unit->GetObjectType() == Kind::Unit) unit->PlayRetreatEffect(/*timeToLive=*/0);
        ClearUnit(*unit);
        while (!next.IsReached()) co_yield Step();
    }
}

// ---- Clearing

void MapView::FreezeAndDestroyMapObject(MapObject& obj) {
    // The event is held back here, unlike in ClearUnits, where freezing raises it. An object
    // already frozen is not given a second state.
    if (!IsFrozen(obj)) Freeze(obj, /*doNotRaiseEvent=*/true);
    obj.KillTimer();
    obj.Clear();
    WatchObject(obj, /*watch=*/false);
    obj.ReleaseGameObject(/*immediate=*/true);
}

// Cuts the ties that could still reach the unit: events, the deploy callback, its yard's list and
// the path map. The scene object goes last.
void MapView::ClearUnit(MapObject& obj) {
    const Ref keep(&obj);
    obj.Clear();
    obj.SetDestroyed();
    if (Unit* unit = AsUnit(&obj)) {
        WatchUnit(*unit, /*watch=*/false);
        unit->OnCheckDeploy = nullptr;
        if (auto* yard = As<MilitaryBaseBuilderMapObject>(unit->UnitMilitaryBase())) RemoveFrom(obj, yard->Units);
        LeavePathMap(*unit);
    }
    obj.ReleaseGameObject(/*immediate=*/true);
}

void MapView::ClearUnits(const MapObjectList& units) {
    // ClearUnit can take the unit out of a yard's list, which may be the very list passed in,
    // hence the copy.
    for (const Ref<MapObject>& unit : MapObjectList(units)) {
        if (!IsFrozen(*unit)) Freeze(*unit);
        ClearUnit(*unit);
    }
}

void MapView::ClearUnits(SortedUnits& units) {
    ClearUnits(ObjectsOf(units));
    units.clear();
}

void MapView::ClearUnits(UnitTable& units) {
    ClearUnits(ObjectsOf(units));
    units.Clear();
}

// The heroes go in two steps: the objects first, then their entries among the attackers. The
// exchange leaves the given list empty while its old content is walked.
void MapView::ClearHeroes(MapObjectList& heroes) {
    ClearUnits(heroes);
    for (const Ref<MapObject>& hero : std::exchange(heroes, {})) RemoveFrom(*hero, _allAttackerUnits);
}

// ---- The teardown. A program that quits leaves everything as it is.

void MapView::DestroyTool() {
    if (_appGlobalState->Quitting) return;
    ToolsRoot->ChangeRootTool(nullptr, {}).Forget();
    // The member is empty before Destroy runs, so nothing that Destroy sets off can reach the chat
    // through it.
    if (ChatTool) std::exchange(ChatTool, nullptr)->Destroy(/*stopAllJobs=*/false);
}

void MapView::DestroyPrefabsAndObjects() {
    if (_appGlobalState->Quitting) return;
    // Jobs must stop before the tables are emptied, or one of them could work on objects that are
    // half gone.
    StopWork();
    MapObjectsByType.Clear();
    MapObjectsByPosition.Fill(nullptr);
    MapObjectsByCoordsOutsideMap.Clear();
    _unavailableCells.Clear();
    if (_allFactoriesUnitsVc) std::exchange(_allFactoriesUnitsVc, nullptr)->Dispose();
    if (_allFactoriesWorkAndFillStateVc) std::exchange(_allFactoriesWorkAndFillStateVc, nullptr)->Dispose();
    // This needs the list of walls, so it comes before the clearing.
    for (const Ref<WallMapObject>& wall : Walls) wall->MoveYCompletedCallback.Remove(&MapView::UpdateWallRegistration);
    ClearEach(Collectors, Freezables, Walls);
    ClearRenderManagers();
    if (ModulesHelper) std::exchange(ModulesHelper, nullptr)->Dispose();
    // MapObjectsGeneral and the unit tables stay filled here, because ClearObjectsAndUnits finds
    // through them what to destroy.
    ClearObjectLists();
    ClearObjectsAndUnits();

    ClearAllUniqueDestroyedGrids();
    ReleaseMapBorder();
    ProjectileVcCleanupManager::ReleaseAll();
    AutoDisableObject::DisableAll();
    ResourcesManager::LogNotPrewarmedObjects();
}

void MapView::StopWork() {
    _cancellationTokenSource.Cancel();
    _cancellationTokenSource.Dispose();
    _signalBus->TryUnsubscribe<SpecialEventStateChangedSignal>(this, &MapView::OnSpecialEventStateChangedSignal);
    _signalBus->TryUnsubscribe(this, &MapView::OnGameCameraSwitchCameraSignalHandler);
    if (EffectInstantiateQueue::isInstantinated()) EffectInstantiateQueue::instance().Reset();
    ClearEach(_allAttackerUnits, _allDefenderUnits, workDroneTargetObjectsOnSceneStart, _returnedUnits);
    if (CameraDragControl* drag = _gameCamera->DragControl())
        drag->OnAnyTouchCallback.Remove(this, &MapView::TouchHandler);
    MapObjectSelectionHelper::Instance().Clear();
    UnsubscribeUnitPathsSubscribtions();
    ObjectsPool::instance().stop_all_jobs();
    JobHelper::kill_job(std::exchange(_returningUnitsJob, nullptr));
    JobHelper::kill_job(std::exchange(_freezeJob, nullptr));
    BoostGameObjectRenderMgr::instance().ClearAll();
    FreezeGameObjectRenderMgr::instance().ClearAll();
    _performanceMonitor->StatusChanged.Remove(this, &MapView::PerformanceStatusChangedHandler);

    ResetHighlightClassAndAction();
    StopWatcher();
    if (TouchControl::isInstantinated()) TouchControl::instance()->Unlock();
    StaticDependenciesHolder::UICamera->SetGuiLocked(false);
    _app->AllUnitsCallback.Remove(this, &MapView::ShowAllUnits);
    // The callback is off by now, so it cannot switch the display back on after this.
    ShowAllUnits(false);
    UnsubscribeFromRules();
    KillAddUnitsJob();
    KillHeroAppearingJob();
    ClearDronesAndBots();
}

void MapView::ClearRenderManagers() {
    _wallRenderMgr->ClearAll();
    _backPlateRenderMgr->ClearAll();
    _backPlateRenderMgr->CleanupUnusedAssets();
    ClearThoseThatExist<SelectRepairPlateRenderMgr, IncreaseDamagePlateRenderMgr>();
    _backPlateBuffRender->ClearAll();
    _buildingCollisionMgr->ClearAll();
    ClearThoseThatExist<UnitDeathEffectMgr, ProgressBblMgr, DamageAndBuffHighlightMgr, TrashPsRenderMgr>();
}

void MapView::ClearObjectLists() {
    // The yards are emptied while the lists still lead to them.
    for (const Ref<MapObject>& obj : MilitaryBases) {
        if (auto* yard = As<MilitaryBaseBuilderMapObject>(obj.get())) yard->Units.clear();
    }
    for (const auto& yard : ZergMilitaryBases) yard->Units.clear();
    ClearEach(Bombs, Factories, ResearchCenters, DroneBays, Heroplaces, Statues, Turrets, DronesTargets, HeroTargets,
              MineralStorages, UraniumStorages, GoldOreStorages, SpaceportStorages, _resourceConsumingObjects,
              MilitaryBases, ZergMilitaryBases, UnitsLabs, _squads);
    ModulesMapObjects.Clear();
    CommandCenter = TechLab = Laboratory = nullptr;
    VodedHeroplace = nullptr;
    _ourAsteroid = nullptr;
}

void MapView::ClearObjectsAndUnits() {
    // Objects are destroyed first and the tables emptied afterwards; the other way round there
    // would be no way left to find them.
    for (const Ref<MapObject>& obj : ObjectsOf(MapObjectsGeneral)) FreezeAndDestroyMapObject(*obj);
    MapObjectsGeneral.Clear();
    MapObjects.clear();
    for (MapObjectList* list : {&Asteroids, &ZergObjects}) {
        for (const Ref<MapObject>& obj : MapObjectList(*list)) FreezeAndDestroyMapObject(*obj);
        list->clear();
    }
    ClearEach(ZergFactories, ZergFactoryResearchCenters, ZergUnitsLabs);

    ClearUnits(Units);
    ClearUnits(UnitsGeneral);
    ClearUnits(SquadUnits);
    ClearUnits(SquadUnitsGeneral);
    ClearUnits(DefendersSquadUnits);
    ClearUnits(DefendersSquadUnitsGeneral);
    ClearEach(_destroyedDefenderHeroes, _destroyedAndRetreatedAttackerHeroes);
    // The heroes go before the dying. The loop at the end comes to a stop because
    // ClearDestroyingObject removes the front object each time; it does not ask NeedsClearing, so
    // the fallen who were left lying go too.
    ClearHeroes(DefenderHeroes);
    ClearHeroes(AttackerHeroes);
    while (!DestroyingObjects.empty()) ClearDestroyingObject(*DestroyingObjects.front());
}

} // namespace orvanta
