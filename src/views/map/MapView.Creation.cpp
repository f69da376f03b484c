// How a world becomes a map: its land, its objects one after the other, and the tables that each is filed in.
#include "views/map/MapView.h"

#include "app/root/App.h"
#include "app/root/AppGlobalState.h"
#include "app/signals/EconomySignals.h"
#include "app/signals/ScreenSignals.h"
#include "assets/prewarm/PrewarmManager.h"
#include "battle/ai/BuildingStates.h"
#include "battle/asteroids/Asteroid.h"
#include "battle/buildings/AuroraBuilderMapObject.h"
#include "battle/buildings/CommandCenterBuilderMapObject.h"
#include "battle/buildings/DronBayBuilderMapObject.h"
#include "battle/buildings/DronesLaboratoryBuilderMapObject.h"
#include "battle/buildings/EvolutionChamberBuilderMapObject.h"
#include "battle/buildings/FactoryBuilderMapObject.h"
#include "battle/buildings/FactoryResearchCenter.h"
#include "battle/buildings/GeneticLabBuilderMapObject.h"
#include "battle/buildings/HeroplaceBuilderMapObject.h"
#include "battle/buildings/IncubatorMapObject.h"
#include "battle/buildings/LaboratoryBuilderMapObject.h"
#include "battle/buildings/MilitaryBaseBuilderMapObject.h"
#include "battle/buildings/ShipBuilderMapObject.h"
#include "battle/buildings/SpaceportStorageBuilderMapObject.h"
#include "battle/buildings/StorageBuilderMapObject.h"
#include "battle/buildings/TechLabBuilderMapObject.h"
#include "battle/buildings/UnitsLabBuilderMapObject.h"
#include "battle/buildings/scenery/ChristmasTree.h"
#include "battle/defences/CCWithCannonBattleMapObject.h"
#include "battle/defences/DronBayBattleMapObject.h"
#include "battle/defences/ResourceBattleMapObject.h"
#include "battle/defences/SentryCannon.h"
#include "battle/defences/SquadBattleMapObject.h"
#include "battle/defences/WallMapObject.h"
#include "battle/defences/ZergQueenCC.h"
#include "battle/objects/ObjectStates.h"
#include "battle/paths/UnitPath.h"
#include "battle/results/ModulesHelper.h"
#include "config/ClassIds.h"
#include "config/ConfigConstants.h"
#include "config/Feature.h"
#include "config/GlobalConstants.h"
#include "config/Names.h"
#include "core/log/zoLog.h"
#include "debug/benchmarks/AppLoadingProfiler.h"
#include "features/army/AllUnits.h"
#include "features/squadevents/SquadEventHelper.h"
#include "model/modifiers/LibModifiers.h"
#include "model/rules/LibProcessor.h"
#include "model/rules/SyncQueueChecker.h"
#include "model/world/LibModel.h"
#include "render/managers/BackPlateRenderMgr.h"
#include "render/pools/MasterAudioHelper.h"
#include "render/quality/PerformanceMonitor.h"
#include "render/quality/QualityManager.h"
#include "scripting/lua/MapObjectCachedValueSource.h"
#include "tools/story/CursorMarkerTool.h"
#include "views/base/LandSkin.h"
#include "views/drones/HeroDronesManager.h"
#include "views/map/LoadingFrames.h"
#include "views/map/MapLists.h"
#include "views/map/MapObjectFactory.h"
#include "visuals/army/AllFactoriesUnitsViewController.h"
#include "visuals/army/AllFactoriesWorkAndFillStateViewController.h"
#include "visuals/camera/CameraDragControl.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/camera/TouchControl.h"
#include "visuals/land/ISetupSceneLightingHelper.h"
#include "visuals/selection/BackPlateBuffRenderMgr.h"

namespace orvanta {
namespace {

using Ids = GlobalConstants::ObjectsClassIds;
using Kind = MapObjectType;

// The fold asks for each class in turn and stops at the first cast that succeeds, so an object of
// a derived class passes as well.
template <class... Classes> bool IsA(const MapObject& obj) {
    return (dynamic_cast<const Classes*>(&obj) || ...);
}

// Both answer whether the object is of the class that the place is for.
template <class T> bool File(MapObject& obj, Ref<T>& single) {
    T* found = As<T>(&obj);
    // A later match replaces an earlier one, while an object of another class leaves the place
    // untouched. The result lets callers chain several calls with || and stop at the first place
    // that fits.
    if (found) single = found;
    return found != nullptr;
}

// The list form appends without looking for duplicates, so an object must be filed once.
template <class T> bool File(MapObject& obj, std::vector<Ref<T>>& list) {
    T* found = As<T>(&obj);
    if (found) list.emplace_back(found);
    return found != nullptr;
}

} // namespace

// When no land is found for the world, the name stays empty and the download is still asked for
// with that empty name.
Task<> MapView::SetupLand(World world, Token token) {
    zoLog::Info(this, "SetupLandSkin");
    const Ref<AsteroidSkinPrefabData> land = GetLandSkinHelper()->GetLandData(world);
    _loadingProfiler->RecordStateStart("Loading land prefab");
    const std::string landName = land ? land->Path : "";
    // The environment that the view names itself goes first; the one from the land data fills in
    // when the view names none.
    std::string environment = Environment();
    if (environment.empty() && land) environment = land->Environment;
    co_await _container->Get<LandSkinsHelper>().DownloadAndSetupLand(landName, environment, token);
}

// Objects come from one world and units from the other. The steps build on each other: objects
// fill the tables, then walls, drones, defenders and units read them, and buffs come last. Between
// the heavy steps the method waits through frames.Next, and a true answer there ends the whole
// setup at that point.
Task<> MapView::InitBuildingsAndUnits(World mapObjectsWorld, World unitsWorld, MapState mapState, Token token) {
    zoLog::Info(this, "InitMapObjects");
    _valueSource->ClearCache();
    _loadingProfiler->RecordStateStart("Create map objects");
    LeftOuterBorder = ConfigConstants::left_outer_border;
    _allFactoriesUnitsVc = _container->Make<AllFactoriesUnitsViewController>();
    _allFactoriesWorkAndFillStateVc = _container->Make<AllFactoriesWorkAndFillStateViewController>();
    _performanceMonitor->LoadLastPerformanceStatus();
    // Every cell starts out closed before the first object is created.
    _map.Fill(Kind::Closed);
    AllUnits::UpdateAllUnits();

    const float began = Time::Real();
    // The quiet await is followed by a look at the token, so that a cancelled load does not go on
    // to steps that need the finished tables.
    co_await CreateMapObjects(mapObjectsWorld, mapState, token).Quietly();
    if (token.IsCancelled()) co_return;
    co_await Frame::Until({&*_backPlateRenderMgr, &BackPlateRenderMgr::LoadedAllBackplates}, token).Quietly();
    if (token.IsCancelled()) co_return;
    // The time covers the creation of the objects and also the wait for the last backplate.
    App::InstantiateViewObjectsTime = Time::Real() - began;

    LoadingFrames frames;
    SetResearchCenterAndMilitaryBaseToFactories();
    SendFullArmyOnMainBaseSignal();
    UpdateFactoriesLights();
    if (co_await frames.Next(token)) co_return;
    BuildFullMap();
    co_await PrewarmDrones(mapObjectsWorld).Quietly();
    if (token.IsCancelled()) co_return;
    // This has to follow CreateMapObjects: the drones take their building sites, their storages
    // and the command center from what was filed there, and the number of bots depends on the
    // level of that command center.
    SetupDrones(mapObjectsWorld);
    if (co_await frames.Next(token)) co_return;
    AdjustRowOfWalls(Walls);
    if (co_await frames.Next(token)) co_return;
    CreateDefendersUnits(mapObjectsWorld);
    // Only the player's own base follows changes of units, modifiers and quests.
    // UnsubscribeFromRules takes back the last two of these links.
    if (_appGlobalState->AppState == AppState::Builder) {
        _app->AllUnitsCallback.Add(this, &MapView::ShowAllUnits);
        _libModifiers->Callback.Add(this, &MapView::OnModifiersCallback);
        _libProcessor->QuestStartedCallback.Add(this, &MapView::OnQuestStarted);
    }
    if (co_await frames.Next(token)) co_return;
    CreateUnits(unitsWorld);
    if (!_appGlobalState->BattleOrReplay()) UpdateMilitaryBasesVisibility();
    if (co_await frames.Next(token)) co_return;
    FillUnavailableMesh();
    if (co_await frames.Next(token)) co_return;
    // Storages and collectors get their prefabs refreshed at home and on a visit; a battle skips
    // this.
    if (_appGlobalState->BuilderOrVisit()) {
        UpdateStoragesPrefabs();
        if (co_await frames.Next(token)) co_return;
        co_await UpdateCollectorsPrefabs(token);
    }
    if (co_await frames.Next(token)) co_return;
    // Buffs and auras depend on which objects stand where, so they are worked out once all objects
    // are in place.
    UpdateBoostableBuildings();
    RefreshDroneBaysBuffs();
    // Handing over the heroplace itself asks for a complete rebuild of its aura. Without such a
    // heroplace the call returns at once.
    RefreshVodedAura(VodedHeroplace.get());
    // Linked at the end, so a change of performance during loading does not reach the handler in
    // the middle of the setup.
    _performanceMonitor->StatusChanged.Add(this, &MapView::PerformanceStatusChangedHandler);
    PrewarmWallsConfigs();
}

// Counterpart of the links that InitBuildingsAndUnits makes in the Builder state; the methods
// named here must stay the same as there.
void MapView::UnsubscribeFromRules() {
    _libModifiers->Callback.Remove(this, &MapView::OnModifiersCallback);
    _libProcessor->QuestStartedCallback.Remove(this, &MapView::OnQuestStarted);
}

// Walks the entries of the world's map and sends each through AddMapObject, then
// FinishCreatedObject, spreading the work over frames. Modules are updated after the loop, when
// the objects they may refer to are filed.
Task<> MapView::CreateMapObjects(World world, MapState, Token token) {
    // The path map is created before the objects, and its wave depth is raised to the largest
    // integer so that the depth does not cut a search short.
    UnitPath::CreateAStarPathMap(UnitPath::TwoPointsCode, Ground(MapOffset, MapOffset + MapSize))->MaxWaveDepth =
        std::numeric_limits<int32_t>::max();
    const Dictionary* map = world ? (*world)["map"].AsDictionary() : nullptr;
    // A missing world, or one without a map section, ends here with no objects and no update of
    // modules.
    if (!map) co_return;

    // The entries are copied because the world may change meanwhile.
    const Ref<Dictionary> entries = map->Copy();
    float batchBegan = Time::Real();
    for (const auto& [key, data] : *entries) {
        const std::optional<int32_t> id = Strings::ParseInt(key);
        if (!id) zoLog::Error(this, Format("The id of a map object is no number: {0}", key));
        // A key that is no number has been logged by now; an entry that is no dictionary is passed
        // over silently. Neither stops the rest from loading.
        if (!id || !data.AsDictionary()) continue;
        // Keeps the highest id met so far, also for entries that are turned down later. Starting
        // from 0, the ids 3, 17 and 9 leave 17.
        _objectId = std::max(_objectId, *id);
        const Ref<MapObject> obj = co_await AddMapObject(data.AsDictionary(), *id, /*shouldInstantiate=*/true, token);
        // AddMapObject returns null both for a rejected object and after cancelling, so the token
        // is what tells a skip from a stop.
        if (token.IsCancelled()) co_return;
        if (!obj) continue;
        FinishCreatedObject(*obj, world);
        // Objects are made in one frame until the time budget is passed. With a budget of 10 ms
        // and 4 ms per object, the checks see 4, 8 and 12, so the loop yields after the third
        // object and the clock starts again. Entries that gave no object do not reach this check.
        if (Time::Real() - batchBegan <= GlobalConstants::InstantiateMaxTime()) continue;
        if (co_await Frame::Next(token).Quietly()) co_return;
        batchBegan = Time::Real();
    }
    // Made at the first load and reused by later ones.
    if (!ModulesHelper) ModulesHelper = _container->Make<orvanta::ModulesHelper>(this);
    co_await ModulesHelper->UpdateModules(world, token);
}

// Applies what needs the finished object: its skin, and the work that it was in the middle of.
void MapView::FinishCreatedObject(MapObject& obj, const World& world) {
    // The lookups run against the world being loaded, which need not be the one that the model
    // holds at other times.
    _libModel->ExecuteOnWorld(world, [&] {
        // The skin is found in two steps: the map entry names a card, and the card names the code.
        // If object 12 has skin 340 and card 340 has code 7, the object gets SetSkinCode(340, 7).
        // A code of 0 leaves its look alone.
        const int32_t skinClass = _libModel->Get(WorldSections::Map, IntKey(obj.ObjectId()), "skin");
        const int32_t skinCode = _libModel->Get(WorldSections::Cards, IntKey(skinClass), "code");
        if (skinCode > 0) obj.SetSkinCode(skinClass, skinCode, /*raiseSkinChanged=*/true);
    });
    // The call is handed the list of sites from which SetupDrones later picks the first jobs of
    // the drones.
    if (obj.ShouldStartBuilding(_appGlobalState->BattleOrReplay(), &workDroneTargetObjectsOnSceneStart)) {
        obj.StartBuildindFromWorkState();
    }
}

// The object is filed in the tables first, then gets its view, and AddMapObjectAfter completes it.
// A cancel between these steps returns null although the object is already filed, so null does not
// mean that the tables are unchanged.
Task<Ref<MapObject>> MapView::AddMapObject(Ref<Dictionary> objData, int32_t objId, bool shouldInstantiate,
                                           Token token) {
    const Ref<MapObject> obj = AddMapObjectBefore(objData, objId);
    if (!obj) co_return nullptr;
    // The battle makes the view of the squad's cannon later.
    if (shouldInstantiate && !obj->IsSquadCannonInBattleOrReplay()) {
        const double began = Time::RealExact();
        co_await SetupMapObjectView(obj);
        if (Feature::TestServer()) {
            // The clock counts in seconds, and the factor of 1000 records milliseconds.
            _loadingProfiler->RecordObjectIntatiation(obj->Code(), (Time::RealExact() - began) * 1000);
        }
    }
    if (token.IsCancelled()) co_return nullptr;
    co_await CustomPrewarmMapObject(obj).Quietly();
    if (token.IsCancelled()) co_return nullptr;
    AddMapObjectAfter(obj.get());
    co_return obj;
}

// Modules have no id in the world's map, so they take one from a counter of their own. The table
// then leads from that id to the card of the module.
Task<Ref<MapObject>> MapView::AddModuleMapObject(Ref<Dictionary> objData, bool shouldInstantiate, int32_t moduleCardId,
                                                 Token token) {
    // The counter moves on before the object is made, so a rejected module uses up its number too.
    const int32_t id = ++_lastTempObjectId;
    const Ref<MapObject> obj = co_await AddMapObject(objData, id, shouldInstantiate, token);
    if (obj) ModulesMapObjects.Set(obj->ObjectId(), moduleCardId);
    co_return obj;
}

// The same path as AddMapObject without view, prewarm or waiting. A rejected object passes through
// as null, which AddMapObjectAfter accepts.
Ref<MapObject> MapView::AddMapObjectWithoutInstantiate(const Ref<Dictionary>& objData, int32_t objId) {
    Ref<MapObject> obj = AddMapObjectBefore(objData, objId);
    AddMapObjectAfter(obj.get());
    return obj;
}

// Two filters come before any filing: one on the raw data, which spares the creation, and one on
// the object itself. A rejected object is therefore in no table and has no handlers linked.
Ref<MapObject> MapView::AddMapObjectBefore(const Ref<Dictionary>& objData, int32_t objId) {
    if (SkipMapObjectCreate(*objData, objId)) return nullptr;
    Ref<MapObject> obj = _mapObjectFactory->CreateBuilding(objData, objId);
    if (!obj || !BelongsOnMap(*obj)) return nullptr;
    FileInMainTables(*obj);
    FileByKind(*obj);
    FileByGroup(*obj);
    FileAsTarget(*obj);
    WatchObject(*obj, /*watch=*/true);
    return obj;
}

// Decides by place, app state and object state whether a created object may stay. Each early
// return stands for one reason to leave it out.
bool MapView::BelongsOnMap(MapObject& obj) const {
    constexpr int32_t farthest =
        10'000; // cells; whoever set out for a place beyond would never plan his way to its end
    // Both ends are included and negative cells count alike: 10,000 and -10,000 pass, 10,001 does
    // not.
    const auto isNear = [](int32_t coord) { return coord >= -farthest && coord <= farthest; };
    if (!isNear(obj.Position().x) || !isNear(obj.Position().y)) {
        zoLog::Error(this, Format("The object {0} stands too far away", obj.ObjectId()));
        return false;
    }
    const AppState state = _appGlobalState->AppState;
    if (_appGlobalState->BattleOrReplay() && obj.DoNotCreateInBattle()) return false;
    // Visitors see no traps, and attackers meet none that is not armed.
    if (state == AppState::Visit && obj.State() == ObjectStates::Normal && IsA<SentryCannon>(obj)) return false;
    if (obj.GetObjectType() == Kind::Bomb) {
        // The Builder state keeps bombs in any condition, a visit shows none, and the other states
        // keep those that are neither being built nor broken.
        const bool unarmed = IsOneOf(obj.State(), ObjectStates::Building, ObjectStates::Broken);
        if (state == AppState::Visit || (state != AppState::Builder && unarmed)) return false;
    }
    if (obj.SkipInBattle()) return false;
    const Asteroid* asteroid = As<Asteroid>(&obj);
    // The level is that of the command center filed so far. An asteroid that is created before it,
    // or on a map without one, is judged with no level at all.
    return !asteroid || asteroid->IsAvailableByAvailabilityPeriodAndCcLevel(
                            CommandCenter ? std::optional(CommandCenter->GetLevel()) : std::nullopt);
}

// Each object goes to exactly one of three homes. Zerg buildings and asteroids stay out of
// MapObjects and MapObjectsGeneral, so code that walks those two tables does not meet them.
void MapView::FileInMainTables(MapObject& obj) {
    if (obj.IsZergBuilding()) {
        // The chain stops at the first place that fits, and its result is not needed: the building
        // joins ZergObjects below even when no special place matched.
        File(obj, GeneticLabZergBuilding) || File(obj, EvolutionChamber) || File(obj, Incubator) ||
            File(obj, ZergFactories) || File(obj, ZergFactoryResearchCenters) || File(obj, ZergMilitaryBases) ||
            File(obj, ZergUnitsLabs);
        ZergObjects.emplace_back(&obj);
    } else if (Asteroid* asteroid = As<Asteroid>(&obj)) {
        Asteroids.emplace_back(asteroid);
        if (asteroid->IsPlayerAsteroid()) _ourAsteroid = asteroid;
    } else {
        MapObjects[obj.ObjectId()] = &obj;
        MapObjectsGeneral.Set(obj.ObjectId(), &obj);
    }
}

// The first branch that fits wins, so the order matters. A storage with a collect action, for
// example, lands in Collectors and not in the storage lists further down.
void MapView::FileByKind(MapObject& obj) {
    if (obj.IsSpecialEventBuilding()) {
        File(obj, ChristmasTreeMapObject);
    } else if (obj.CanHaveCollectAction() || IsA<MineBattleMapObject>(obj)) {
        Collectors.emplace_back(&obj);
        if (IsA<SpaceportStorageBuilderMapObject>(obj)) SpaceportStorages.emplace_back(&obj);
    } else if (IsA<CommandCenterBattleMapObject, CommandCenterBuilderMapObject, PirateCommandCenter,
                   CCWithCannonBattleMapObject, ZergQueenCC>(obj)) {
        // One place serves all these classes, and the last one filed holds it. Drones, bots and
        // asteroids read it later.
        CommandCenter = &obj;
    } else if (IsA<TechLabBuilderMapObject>(obj)) {
        TechLab = &obj;
    } else if (IsA<LaboratoryBuilderMapObject>(obj)) {
        Laboratory = &obj;
    } else if (File(obj, DronesLaboratory)) {
        // File has just set the field in the condition, so it can be dereferenced here.
        _heroDronesManager->SetDronesLaboratory(*DronesLaboratory);
    } else if (IsA<StorageBuilderMapObject, StorageBattleMapObject>(obj)) {
        // The list depends on the resource named in the item's data; a storage of any other
        // resource joins none of the three.
        const std::string resource = obj.ItemText("Resource");
        if (resource == "minerals") MineralStorages.emplace_back(&obj);
        if (resource == "uranium") UraniumStorages.emplace_back(&obj);
        if (resource == "gold_ore") GoldOreStorages.emplace_back(&obj);
    } else if (IsA<DronBayBuilderMapObject, DronBayBattleMapObject>(obj)) {
        DroneBays.emplace_back(&obj);
    } else {
        File(obj, Ship) || File(obj, Aurora);
    }
}

// Unlike FileByKind, this may file an object several times: a squad object of the Military kind
// joins both _squads and Turrets.
void MapView::FileByGroup(MapObject& obj) {
    const Kind kind = obj.GetObjectType();
    if (obj.HasClass(ObjectClasses::Squad)) {
        _squads.emplace_back(&obj);
    } else if (kind == Kind::Statue) {
        Statues.emplace_back(&obj);
    } else if (kind == Kind::Heroplace) {
        Heroplaces.emplace_back(&obj);
        if (obj.IsVoded()) VodedHeroplace = As<HeroplaceBuilderMapObject>(&obj);
    } else if (obj.ClassId() == Ids::FactoryResearchCenter) {
        ResearchCenters.emplace_back(&obj);
    }
    // The callback is linked when the object really is of the class that Walls holds; the && skips
    // it otherwise.
    if (kind == Kind::Wall && File(obj, Walls)) obj.MoveYCompletedCallback.Add(&MapView::UpdateWallRegistration);
    if (kind == Kind::Bomb) Bombs.emplace_back(&obj);
    if (kind == Kind::Military) Turrets.emplace_back(&obj);
    // Zerg bases and labs have lists of their own, filled in FileInMainTables, and must not mix
    // with the player's.
    if (obj.IsZergBuilding()) return;
    if (kind == Kind::MilitaryBase)
        MilitaryBases.emplace_back(&obj);
    else if (obj.ClassId() == Ids::UnitsLab)
        UnitsLabs.emplace_back(&obj);
}

// Sorts the object into the lists of what can be frozen, visited by drones, targeted by heroes and
// looked up by type. Each list has its own exclusions: a factory, for instance, is freezable but
// is neither a hero target nor filed by type.
void MapView::FileAsTarget(MapObject& obj) {
    if (obj.IsZergBuilding() || obj.IsSpecialEventBuilding() || IsA<Asteroid>(obj)) return;
    const Kind kind = obj.GetObjectType();
    const bool isScenery = IsOneOf(kind, Kind::Bomb, Kind::Obstacle, Kind::Decor, Kind::Statue);
    const bool isOutOfReach = IsOneOf(obj.ClassId(), Ids::Factory, Ids::UnitsLab, Ids::Aurora, Ids::Ship,
                                      Ids::BrokenShip, Ids::DronesLaboratory);
    if (kind != Kind::Wall) {
        // Scenery other than bombs passes this test, so obstacles can be frozen although they are
        // no targets.
        if (!obj.HasClass(ObjectClasses::Squad) && !IsOneOf(kind, Kind::MilitaryBase, Kind::Bomb, Kind::Heroplace)) {
            Freezables.emplace_back(&obj);
        }
        AddDronesTargets(obj);
        if (!isScenery && !isOutOfReach && kind != Kind::Heroplace &&
            !IsOneOf(obj.ClassId(), Ids::FactoryResearchCenter, Ids::MilitaryBase, Ids::BrokenMilitaryBase)) {
            HeroTargets.emplace_back(&obj);
        }
    }
    if (isScenery || isOutOfReach || IsOneOf(kind, Kind::MilitaryBase, Kind::FactoryResearch)) return;
    // The battle files a hidden cannon when it comes out.
    if (_appGlobalState->BattleOrReplay() && IsA<SentryCannon>(obj) && obj.RealStateIsNormal()) return;
    AddToMapOjectsByType(obj, kind);
    // Most targets are filed twice, under their own kind and under Any. A wall is filed under Wall
    // alone, so a lookup by Any does not return walls.
    if (kind != Kind::Wall) AddToMapOjectsByType(obj, Kind::Any);
}

// Linking and unlinking share one list of events, so a new event added here is removed again as
// well.
void MapView::WatchObject(MapObject& obj, bool watch) {
    const auto link = [&](auto& event, auto method) {
        if (watch)
            event.Add(this, method);
        else
            event.Remove(this, method);
    };
    link(obj.ModulesChanged, &MapView::MapObjectModulesChanged);
    link(obj.Destroyed, &MapView::MapObjectDestroyedHandler);
    link(obj.DestinationYChanged, &MapView::MapObjectDestinationYChangedHandler);
}

// Second half of filing, for which the object needs its state. Null is accepted, because a
// rejected object is passed on by AddMapObjectWithoutInstantiate.
void MapView::AddMapObjectAfter(MapObject* obj) {
    if (!obj) return;
    // The state must be set first, since the check for a first construction below reads it.
    obj->SetObjStateBasedOnState();
    AddIfObjConsumeResource(*obj);
    if (obj->IsZergBuilding() || (!IsA<FactoryBuilderMapObject>(*obj) && obj->ClassId() != Ids::Factory)) return;
    // A factory still being built at level 1 can do no work yet and stays out of Factories; one
    // that is being raised from level 3 stays in.
    const bool isFirstConstruction = obj->ObjStateIs<BuildingProcessState>() && obj->GetLevel() < 2;
    if (!isFirstConstruction) Factories.emplace_back(obj);
}

// The view has to know at once whether it shows a site at work, either through building or through
// a factory's running research.
Task<> MapView::SetupMapObjectView(Ref<MapObject> obj) {
    // Follows two links: from the factory to its research, and from there to the state of that
    // research.
    const bool isResearching = IsA<FactoryBuilderMapObject>(*obj) &&
                               LinkOf(LinkOf(obj->ObjectId(), "research_id"), "state") == ObjectStates::Building;
    // The state is computed here instead of read from the object, because AddMapObjectAfter sets
    // it after the view has been made.
    const bool isBuilding = As<BuildingProcessState>(obj->GetObjStateBasedOnState(/*realState=*/false)) != nullptr;
    const Task<> setup = obj->SetupView(isBuilding || isResearching, /*preview=*/false, CancellationToken);
    // The wait ends with the view's own token. The caller's token is checked by AddMapObject on
    // return.
    co_await setup.With(CancellationToken).Quietly();
}

void MapView::MapObjectModulesChanged(MapObject& obj) {
    if (!_appGlobalState->CheckMode) _backPlateBuffRender->ValidateBackplateBuff(obj);
}

// Turns the loaded map into a running one: camera and sound first, then the remaining setup, and
// at the end the listeners and touches.
Task<> MapView::OnViewInitialized(Token token) {
    zoLog::Info(this, "OnViewInitialized");
    App::LoadingCompleteTime = Time::Real();
    _gameCamera->GetSceneObject().SetActive(true);
    MasterAudioHelper::EnableSounds();
    _gameCamera->UnlockCamera();
    if (token.IsCancelled()) co_return;

    // Frames run from here on, also while the rest waits.
    Initialized = true;
    co_await AfterViewInited().Quietly();
    if (token.IsCancelled()) co_return;
    SendActions(/*notifyNow=*/true);
    ViewInitialized();
    // Listeners hear of the view after AfterViewInited is through and the first actions are sent.
    ViewInitializedEvent(*this);
    if (CameraDragControl* drag = _gameCamera->DragControl())
        drag->OnAnyTouchCallback.Add(this, &MapView::TouchHandler);
    // Not awaited, so further assets load in the background while the map is already in use.
    _prewarmManager->LoadForget().Forget();
}

Task<> MapView::AfterViewInited() {
    zoLog::Info(this, "AfterViewInited");
    _container->Get<QualityManager>().LoadPhysicsSavedVak();
    CheckShadows();
    co_await ISetupSceneLightingHelper::ApplyEntrySceneLighting(CancellationToken).Quietly();
    if (CancellationToken.IsCancelled()) co_return;

    // The existence is asked first, so that instance() is called just when there is a touch
    // control.
    if (TouchControl::isInstantinated()) TouchControl::instance()->SetLastTouchTime(Time::Real());
    _container->Get<SyncQueueChecker>().ResetMissingDialog();
    if (!_libModel->TutorialCompleted()) CursorMarkerTool::Instance().Check();
    if (_appGlobalState->AppState == AppState::Builder) LoadSquadWarEvents();
    _squadEventHelper->CreateHallOfFameArtifactObject(CancellationToken).Forget();
    // Subscribed after the cancel check above, so a view that is closed while the lighting loads
    // adds no subscriptions.
    _signalBus->Subscribe<SpecialEventStateChangedSignal>(this, &MapView::OnSpecialEventStateChangedSignal);
    _signalBus->Subscribe(this, &MapView::OnGameCameraSwitchCameraSignalHandler);
}

// Calls that overlap share one run: the second waits for the first to finish and does not start
// the lighting again.
Task<> MapView::ApplyEntrySceneLighting(Token token) {
    if (const Task<> running = _applyEntrySceneLightingTask; running.IsPending()) {
        // The lambda holds its own copy of the task, so it keeps watching the same run even if the
        // field is given a new one.
        co_await Frame::Until([running] { return !running.IsPending(); }, token).Quietly();
        co_return;
    }
    _applyEntrySceneLightingTask = ISetupSceneLightingHelper::ApplyEntrySceneLighting(token);
    co_await _applyEntrySceneLightingTask;
}

} // namespace orvanta
