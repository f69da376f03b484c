/*
 * Keeps the whole state of one map and declares the steps that build, run, change and tear it
 * down. A derived view supplies Init and the other pure virtual functions and may override the
 * empty hooks. The same object can stand in several tables at once, by id, type, cell and kind, so
 * adding or removing one means keeping them in step. Services come through the container, which is
 * null until Construct has run. Longer work is held as tasks, which take a cancellation token, or
 * as jobs, which the destructor kills.
 */
#pragma once

#include "battle/paths/MapGeometry.h"
#include "battle/paths/MapTables.h"
#include "core/collections/Grid.h"
#include "engine/base/Event.h"
#include "engine/base/Value.h"
#include "engine/base/tasks/Task.h"
#include "engine/scene/Component.h"
#include "net/Fwd.h"
#include "views/map/LateService.h"
#include "views/map/MapViewFwd.h"

namespace orvanta {

// None is zero, so a value-initialized result reads as None.
enum class PrepareFirstToolResult : int32_t { None = 0, RestoredByHierarchy = 1, Success = 2, Cancelled = 3 };

// Only the first value is written out and the rest count up from it: asteroids is 1, ruzoz_base is
// 5, change_asteroid is 7. A mode put in the middle would shift the number of each one after it,
// so a new one belongs at the end.
enum class BuilderMode : int32_t {
    builder = 0,
    asteroids,
    base_edit,
    squad_war,
    ruzoz_asteroids,
    ruzoz_base,
    ruzoz_ziggurat,
    change_asteroid
};
// Reflection knows just the names listed here. A mode added to the enum but not to this list still
// compiles, yet code that walks the described values or turns them into text would not find it.
BOOST_DESCRIBE_ENUM(BuilderMode, builder, asteroids, base_edit, squad_war, ruzoz_asteroids, ruzoz_base, ruzoz_ziggurat,
                    change_asteroid)

// One map in a scene: its objects, the tables that find them, its cells, and the steps of its frame. README.md tells
// its life; each group of functions below names the file that holds it.
class MapView : public Component, public MapGeometry {
public:
    using Token = orvanta::CancellationToken; // the type: in a view that name means the view's own token
    using World = Ref<Dictionary>;
    // Lists of different element types are unrelated types, even when one element derives from the
    // other. Passing one as the other takes a new vector, as the RegisterTimers template shows.
    template <class T> using ListOf = std::vector<Ref<T>>;

    MapView();
    ~MapView() override;
    void Construct(Container& container); // a derived class with a Construct of its own describes its base
    void OnRemoved() override;            // an override calls it

    static constexpr int32_t MAX_LEVEL_CHECK_TO_CALL_ZAV = 4, MAX_LEVEL_BEGINNERS_HELP = 999, MAX_STAGES = 10;
    // One event for the whole program, unlike ViewInitialized below, which belongs to a single
    // view. It outlives each view, so a listener has to unsubscribe by itself, and it learns from
    // the argument which view is meant.
    inline static Event<MapView&> ViewInitializedEvent;
    inline static bool CheckGPConnection = false; // the tutorial was skipped: the games service is still to be offered

    // These belong to this view and carry no data, so a handler reads what it needs from the view.
    // ResourcesChanged and ResearchCompleted are raised by the On... functions, after their signal
    // or hint has been dealt with.
    Event<> ViewInitialized, ResourcesChanged, StatsChanged, ResearchCompleted, EvolutionChamberResearchCompleted;
    Event<> HighlightTimerIsUp, ShopUpdatingCompleted, SquadWarStateChangedCallback, SquadwarEventsCountChanged;
    // The map is passed by reference, so a handler that needs it after the call has to copy it.
    Event<const OrderedMap<std::string, int32_t>&> FragmentsReceived;
    Event<int32_t> UnitDeployedNotIgnoreCallback; // its code
    Event<const std::string&> UnitCreatedCallback, OnlineUpdatedForUid;
    Event<const Halvex::SquadWarBattleResponse&> SquadWarBattleCallback;

    // Starts as builder, so another kind of map has to set it. RefreshEvolutionChamberHint, for
    // one, does nothing unless it is ruzoz_base.
    BuilderMode Mode = BuilderMode::builder;
    // SquadDeployed shuts CanDeploySquad, even while units are left in the squad's tables.
    bool Initialized = false, Disposed = false, SquadDeployed = false;
    Token CancellationToken; // ends with the teardown, or with the component
    // The member hides the class of the same name inside this class, hence the qualified type here
    // and in OnRemoved, which compares this AI with the shared instance.
    Ref<orvanta::AI> AI;     // derived views make it before the objects
    Ref<ObjectsCleanHelperBase> ObjectsCleanHelper;
    Ref<orvanta::ModulesHelper> ModulesHelper;
    Ref<FullScreenChatTool> ChatTool;
    // Members are initialized in the order of their declaration, and _container stands further
    // down. This service and the next are therefore set up before the pointer has a value, and
    // neither may be used while the view is being constructed.
    LateService<Tools> ToolsRoot{_container};
    LateService<orvanta::WorldCardsHelper> WorldCardsHelper{_container};

    // The objects. Asteroids and zerg buildings stand in their own lists alone.
    ObjectsById MapObjects;
    // The finders in MapView.cpp walk this table, so an object present in MapObjects alone would
    // not be found by id, class or code. Its order decides which object is the first when several
    // share a class or code.
    ObjectTable MapObjectsGeneral; // the same, in the order of their coming
    // Filled through AddToMapOjectsByType, which appends. SortMapObjectsByType has to run again
    // after additions if the lists are to follow the AI's order.
    ObjectsByType MapObjectsByType;
    // The constructor makes it MapSize by MapSize, the same shape as _map, so one grid index
    // serves both.
    Grid<Ref<MapObject>> MapObjectsByPosition; // by grid index
    OrderedMap<Int2, Ref<MapObject>> MapObjectsByCoordsOutsideMap;
    OrderedMap<int32_t, int32_t> ModulesMapObjects; // object id: the card that has put it there
    // InitLastMapId counts the ids of Asteroids but not those of ZergObjects. GetObjOrAsteroidById
    // looks through both, asteroids first.
    MapObjectList Asteroids, ZergObjects, DestroyingObjects;
    MapObjectList DronesTargets, HeroTargets, Freezables;
    // These lists group objects by kind and hold references of their own. An object that leaves
    // the map has to leave them too, or code that walks a list would still come upon it.
    MapObjectList Heroplaces, Statues, Bombs, Turrets, DroneBays;
    MapObjectList Factories, ResearchCenters, UnitsLabs, MilitaryBases;
    MapObjectList Collectors, SpaceportStorages, MineralStorages, UraniumStorages, GoldOreStorages;
    // This list and the four below keep the exact class, so their users need no cast.
    ListOf<WallMapObject> Walls;
    ListOf<FactoryZergBaseBuilderMapObject> ZergFactories;
    ListOf<FactoryResearchCenterZergBase> ZergFactoryResearchCenters;
    ListOf<MilitaryBaseZergBaseBuilderMapObject> ZergMilitaryBases;
    ListOf<UnitsLabZergBaseBuilderMapObject> ZergUnitsLabs;
    // Read access for everyone; changes stay with this class and those derived from it, through
    // _squads.
    const MapObjectList& Squads() const { return _squads; }

    // Each is none while the map has no such object.
    Ref<MapObject> CommandCenter, TechLab, Laboratory, PreviewObject;
    Ref<HeroplaceBuilderMapObject> VodedHeroplace;
    Ref<ChristmasTree> ChristmasTreeMapObject;
    Ref<GeneticLabBuilderMapObject> GeneticLabZergBuilding;
    // Held by its exact class, so the hint can be refreshed directly. Laboratory is held as a
    // plain MapObject and has to be converted first, which gives none for an object of another
    // class.
    Ref<EvolutionChamberBuilderMapObject> EvolutionChamber;
    Ref<IncubatorMapObject> Incubator;
    Ref<ShipBuilderMapObject> Ship;
    Ref<AuroraBuilderMapObject> Aurora;
    Ref<DronesLaboratoryBuilderMapObject> DronesLaboratory;
    // Null while there is none. The view keeps the object, so the pointer is for immediate use and
    // not for storing.
    Asteroid* OurAsteroid() const { return _ourAsteroid.get(); }

    // The units, by code. The two tables of a pair always change together.
    SortedUnits Units, SquadUnits, DefendersSquadUnits;
    // HasSquadArmy counts SquadUnitsGeneral alone. A squad unit entered in SquadUnits but not here
    // would leave the view saying that it has no squad army. TestUnits has no partner table.
    UnitTable UnitsGeneral, SquadUnitsGeneral, DefendersSquadUnitsGeneral, TestUnits;
    MapObjectList AttackerHeroes, DefenderHeroes, Drones, Bots;

    // What each kind of map does in its own way
    virtual Task<> Init() = 0;
    virtual Task<PrepareFirstToolResult> PrepareFirstTool(Token token) = 0;
    virtual std::shared_ptr<IPrewarmLoader> GetPrewarmLoader() = 0; // a new one
    virtual Ref<ILandSkinHelper> GetLandSkinHelper() = 0;
    virtual Task<> CreateObjectsCleanHelper(Token token) = 0;
    // This hook and the empty ones after it do nothing in the base, so a derived view overrides
    // just those that matter to its kind of map.
    virtual void ProcessWorldBeforeInit() {}
    virtual void StartReplayManually() {}
    virtual void TouchHandler() {}
    virtual void CheckStarBonus() {}
    virtual void UpdateOrvantaPassBubble() {}
    virtual void StartAsteroidCampaignIfNeeded(int32_t objectId, int32_t code, int32_t state) {}
    // The empty string stands for no replacement, so the land keeps its own lighting.
    virtual std::string Environment() const { return {}; } // a lighting in place of the land's
    void UpdateIslandSkin() {}

    // The timers take the place of all of their class. Only the home base keeps timers.
    virtual void RegisterTimers(std::type_index kind, const ListOf<ITimer>& timers) {}
    // Takes the static type T as the class of the timers and passes them to the virtual overload.
    // An empty list still names its class, which by the rule above clears the timers of that
    // class. A derived view that overrides the virtual overload hides this template for calls made
    // through its own type, unless it adds a using declaration.
    template <class T> void RegisterTimers(const ListOf<T>& timers) {
        // The pair of iterators builds a new vector and converts each Ref<T> to Ref<ITimer>, so T
        // must derive from ITimer. The key is typeid(T) and not the dynamic class of each timer: a
        // list of a base class is filed under that base.
        RegisterTimers(typeid(T), {timers.begin(), timers.end()});
    }

    // MapView.cpp: small questions, and news of the world
    static std::optional<Token> CurrentMapViewCancellationToken();
    static bool TryGetMapViewCancellationToken(Token& token);
    static bool TryGetMapViewCancellationToken(const std::optional<Token>& parent, Token& token);
    // Zero until the first frame has been reached.
    int64_t SceneLoadedTime() const { return _sceneLoadedTime; } // ms of the server's clock, at its first frame
    Ref<ToolBase> ActiveTool() const;                            // the root tool, or none
    bool InReplayTutorial();
    int32_t LastObjectId() const { return _objectId; } // the highest one seen
    // Takes the number as given, even one lower than the present. A caller that makes ids from it
    // has to see that it does not fall back to one in use.
    void SetLastObjectId(int32_t id) { _objectId = id; }
    // The same number as LastObjectId. Reading it does not move it on, so two calls in a row give
    // the same id.
    int32_t GetBuildingId() const { return _objectId; }
    void InitLastMapId();
    MapObject* FindObjectById(int32_t id) const;
    MapObject* FindFirstObjectByClass(int32_t classId) const;
    MapObject* FindFirstObjectByCode(int32_t code, bool includeAsteroids) const;
    MapObject* GetObjOrAsteroidById(int32_t objId) const; // zerg buildings too
    MapObject* GetAsteroidByCode(int32_t code) const;
    void AddToMapOjectsByType(MapObject& obj, MapObjectType type);
    void SortMapObjectsByType();
    // The default is the kind whose value is zero, since {} value-initializes an enum.
    void ShowMessage(std::string_view text, MessageDetailsType kind = {});
    void ClearAllMessages();
    void OnSpecialEventStateChangedSignal();
    void OnResourcesChanged();
    void OnOrvantaPassChanged();
    void OnZoCoinsReceived(int32_t count);
    void OnDeduvaReceived(int32_t count);
    void OnStatsChanged() { StatsChanged(); }
    void OnResearchComplete(MapObject* laboratory);
    void RefreshLaboratoryHint();
    void OnEvolutionChamberResearchComplete(MapObject* sender);
    void RefreshEvolutionChamberHint();
    // An override replaces the check of the cursor marker, so one that still wants it has to call
    // this version.
    virtual void OnQuestStarted(int32_t id);

    // MapView.Creation.cpp. Init calls SetupLand, makes the AI, then InitBuildingsAndUnits and OnViewInitialized.
    Task<> SetupLand(World world, Token token);
    // The worlds are passed as counted references by value, so they stay alive while the task is
    // waiting, even if the caller has let go of them.
    Task<> InitBuildingsAndUnits(World mapObjectsWorld, World unitsWorld, MapState mapState, Token token);
    Task<> OnViewInitialized(Token token);
    // The virtual step for a derived view: OnViewInitialized itself cannot be overridden.
    virtual Task<> AfterViewInited();
    Task<> ApplyEntrySceneLighting(Token token);
    Task<Ref<MapObject>> AddMapObject(Ref<Dictionary> objData, int32_t objId, bool shouldInstantiate, Token token);
    // No object id is passed, unlike for AddMapObject: the id is taken above _lastTempObjectId,
    // and ModulesMapObjects remembers the card.
    Task<Ref<MapObject>> AddModuleMapObject(Ref<Dictionary> objData, bool shouldInstantiate, int32_t moduleCardId,
                                            Token token);
    // Gives the object itself and not a task, so a caller that cannot wait can use it. The view of
    // the object is then still to be made.
    Ref<MapObject> AddMapObjectWithoutInstantiate(const Ref<Dictionary>& objData, int32_t objId);
    Ref<MapObject> AddMapObjectBefore(const Ref<Dictionary>& objData, int32_t objId);
    void AddMapObjectAfter(MapObject* obj);
    Task<> SetupMapObjectView(Ref<MapObject> obj);
    // The base leaves nothing out. A derived view answers true for objects that its map should not
    // create.
    virtual bool SkipMapObjectCreate(const Dictionary& objData, int32_t objId) { return false; }
    virtual Task<> CustomPrewarmMapObject(Ref<MapObject> obj) { return {}; }
    void MapObjectModulesChanged(MapObject& obj);

    // MapView.Frame.cpp: the steps of a frame, which derived views take in their own order
    void IncrementServerTime();
    // The result tells whether the AI has caught up. On false the caller has to run it again
    // before it treats the work up to limitTime as done.
    bool AIRun(int64_t limitTime); // false: something that is due has not run
    void RenderModels(bool battle);
    void UpdatePhysics(bool limitSpeed);
    void SendActions(bool notifyNow);
    bool DontRenderModels() const; // the zerg maps hide the base

    // MapView.Cells.cpp: the grid, where units may land, and the preview of a new building
    virtual bool PositionIsInsideMap(const Int2& position) const;
    // Asks about a map cell. Grid indices, as in _closedCells, are another measure and must not be
    // passed here.
    bool IsPositionWalkable(const Int2& pos) const;
    MapObject* FindObjectForPosition(const Int2& position) const;
    MapObjectList FindObjectsForRect(const Int2& topLeftCorner, const Int2& bottomRightCorner) const;
    Int2 GetBuildingPosition(Int2 startPosition, int32_t width, int32_t height, bool returnFirstInsideMap) const;
    static Ref<Dictionary> GetMapSectionWithOnlyMapObjectForDebug(int32_t mapObjectCode);
    void BuildFullMap();
    void RebuildMapObjectAdded(MapObject& obj);
    void EmptyMapCell(MapObject& obj, bool destroyed);
    void FillUnavailableCells();
    // Does the whole of FillUnavailableCells, so calling both one after the other does the same
    // work twice.
    void FillUnavailableMesh() { FillUnavailableCells(); }
    // One function serves both directions: remove says whether the object's claim on the cells is
    // taken away or added. The result lists the changed cells, in the form that the border is
    // rebuilt from.
    std::vector<ChangeCell> FillUnavailableCellsForObject(int32_t objId, int32_t width, int32_t height,
                                                          const Int2& position, bool remove, bool updateMesh);
    void UpdateUnavalableCells(MapObject& obj, int32_t objId, int32_t width, int32_t height,
                               const Int2& currentPosition, const Int2& previousPosition, bool remove,
                               bool resetMeshTimer, MapObjectType type);
    // The numbers have to stay equal to those of the border's builder: HIDDEN 0, SHOW 1, PULSE 2,
    // FADEOUT 3. Reordering them here alone would show the wrong state.
    enum class VISUAL_STATE : int32_t { HIDDEN = 0, SHOW, PULSE, FADEOUT }; // those of the border's builder
    void InitMapBorder();
    void SetMapBorderState(VISUAL_STATE in_state);
    void ReleaseMapBorder();
    // The position is taken by non-const reference and may come back changed. A caller that still
    // needs the cell it asked about has to keep a copy.
    bool CheckPositionDeployAvailability(Int2& position, bool resetMesh);
    Int2 GetFixedPos(int32_t x, int32_t y); // the nearest cell where units may land
    void ShowDeployZone();
    Task<> BeginPreview(Ref<Dictionary> config, Token cancellationToken);
    void ReleaseCtsPreview();
    // PreviewObject is none while nothing is being previewed, so ClearObject can be handed null
    // from here and has to accept it.
    void EndPreview() { ClearObject(PreviewObject.get()); }
    void ClearObject(MapObject* obj);

    // MapView.Paths.cpp
    static OrderedMap<Int2, Vector3>& SpecialHeightCoords();
    void AddPathMap(Unit& unit);
    void RecreateHeroPathMap(Unit* hero);
    void BuildAllPaths();
    void SetPathMapsDirty();
    void UnsubscribeUnitPathsSubscribtions();
    void FillSpecialHeightCoords();
    void AddToSpecialHeightCoords(MapObject& obj);
    void AddAdditionalWalkableCoordsToSpecialMap() {} // no map has such a second layer
    // The result is empty for any two cells, which a caller has to read as no path and not as
    // having arrived.
    std::vector<Int2> GetPathOnSpecialMap(const Int2& from, const Int2& to) const { return {}; }

    // MapView.Units.cpp
    void CreateUnits(const World& world);
    void AddArmy(const Dictionary& world);
    void AddUnitsFromSection(const Dictionary& section, bool squadArmy);
    void CreateDefendersUnits(const World& world);
    // The result has to be tested before use. An override that builds its own units must keep to
    // the same rule, since callers of the base function count on it.
    virtual Ref<Unit> AddUnit(const UnitParams& params); // none when there is no such unit
    virtual Ref<Unit> CreateUnitLogic(const UnitParams& params);
    virtual void ProcessCreateUnit(Unit& unit);
    static std::string GetDefenderType(int32_t unitCode);
    void UnitDeployed(MapObject& unit);
    virtual void UnitDeployedNotIgnore(MapObject& unit);
    virtual void UnitRetreatedHandler(MapObject& unit);
    // This and the empty handlers below are for maps that react to a battle; the base ignores the
    // news.
    virtual void UnitMovedHandler(MapObject& unit) {}
    virtual void UnitAttackHandler(MapObject& unit) {}
    virtual void UnitUnhideHandler(MapObject& unit, int64_t time) {}
    virtual void UnitHideHandler(MapObject& unit, int64_t time) {}
    virtual void UnitAttackedHandler(MapObject& unit, int32_t value, int64_t time) {}
    virtual void DefenderAttackedHandler(MapObject& unit, int32_t value, int64_t time) {}
    virtual void PerkDeployedHandler(MapObject& perk) {}
    void UnitWentAway(MapObject& unit, Int2 cell);
    void UnitGoingIn(MapObject& unit, Int2 cell);
    // The factory comes as a counted reference by value, because the routine is stepped over many
    // frames and has to keep the object alive between them.
    Routine AddUnitRoutine(float delay, float endDelay, int32_t unitCode, int32_t index, Ref<MapObject> factory);
    void KillAddUnitsJob();
    void RemoveUnit(int32_t unitCode, int32_t factoryId);
    void OnUnitCreated(const std::string& unitCode) { UnitCreatedCallback(unitCode); }
    bool HasSquadArmy() const { return SquadUnitsGeneral.Count() > 0; }
    // Both conditions are needed: a squad with units but already deployed gives false, and so does
    // one not yet deployed whose table is empty.
    bool CanDeploySquad() const { return !SquadDeployed && HasSquadArmy(); }
    MapObject* FindSquad() const; // the squad building
    bool HasSquadMapObject() const;
    void ShowAllUnits(bool show); // for development: one of every kind beside the map
    static void TestAnimation(Unit& unit);

    // MapView.Heroes.cpp
    void AddHeroes(const World& world, bool defender);
    Ref<Unit> AddHero(const Dictionary& heroData, bool defender, std::string_view heroId, int32_t skinClass,
                      int32_t skinCode);
    std::string GetHeroDefenderType(int32_t heroCode) const;
    void UpdateHero(Unit& hero, const ChangeValue& change);
    // The id is taken by value, so the job owns its text and does not depend on a string of the
    // caller that may be gone before the hero appears.
    void StartHeroAppearingJob(std::string newHeroId);
    void KillHeroAppearingJob();

    // MapView.Drones.cpp
    Task<> PrewarmDrones(World world);
    void SetupDrones(const World& world);
    int32_t GetBotsCount() const;
    void CreateAndInstantiateDrone(MapObject* target, bool bot);
    Ref<Drone> CreateDrone(bool bot);
    void InstantiateDrone(Drone& drone);
    void BusyDrone(MapObject& obj);
    void FreeDrone(MapObject& obj);
    void MoveDrone(MapObject& obj);
    void CheckIfDroneOrBotTarget(MapObject& obj);
    void TryResetDrones(MapObject& obj);
    void ResetDrone(MapObject& obj, MapObject& drone);
    void RemoveFromConsumingObjectsAndFreeDrone(int32_t objId);
    void RemoveObjectFromConsumingListAndFreeDrone(MapObject& obj);
    void AddIfObjConsumeResource(MapObject& obj);
    void RemoveResourceConsumingObj(MapObject& obj);
    void AddDronesTargets(MapObject& obj);
    void RefreshDroneBaysBuffs();
    // Default arguments are evaluated at each call, so leaving them out uses the borders in force
    // at that moment. In a walk over many bays, passing them in saves asking again for each one.
    void RefreshDroneBayBuff(MapObject& droneBay, int32_t lowBorder = GetLowBorder(),
                             int32_t highBorder = GetHighBorder());
    void RefreshVodedAura(MapObject* obj); // none: for all buildings
    void ClearDrones(const MapObjectList& drones);
    void ClearDronesAndBots();
    int32_t BuildersLimit() const;
    int32_t BusyBuilders() const;
    int32_t BuildingsUnderConstructionRequireBuilder() const;

    // MapView.Changes.cpp: how the map follows the world
    struct MainChangesFlags {
        // A number that no coordinate takes, so that 0 and negative positions can still be told
        // from no change at all.
        static constexpr int32_t Unchanged = std::numeric_limits<int32_t>::min();
        // Each axis stands alone. For an object that moves from (5, 3) to (7, 3), where only x is
        // among the changed keys, NewX is 7 and NewY stays Unchanged, so the old y has to be used
        // and not this value.
        int32_t NewX = Unchanged, NewY = Unchanged;
        bool PositionChanged = false, StateChanged = false, AtChanged = false, CodeChanged = false;
        bool StoppedChanged = false;
    };
    MainChangesFlags GetChangesFlags(const Dictionary& changedKeys, int32_t objId) const; // the keys of that object
    // The list belongs to the caller and can grow here, so it has to be handled after the changes
    // have been gone through.
    bool UpdateObjectAfterCodeChange(MapObjectList& waitingForBuilder, int32_t objId, const MainChangesFlags& flags);
    Task<> InstantiateObjectAfterCodeChange(Ref<MapObject> obj, bool stateChanged, bool isWall);
    void UpdateObstacleAfterStateChanged(int32_t objId, GameObjectState* previousState, GameObjectState* newState);
    // Takes the ids by reference, in the form ReCreateMapObjects accepts. Gathering first and
    // recreating afterwards keeps the tables still while they are being walked.
    void ControlShouldReCreateMapObjectAfterUpgrade(MapObject& obj, std::vector<int32_t>& ids);
    void ReCreateMapObjects(const std::vector<int32_t>& ids);
    Task<> ReCreateMapObject(int32_t objId);
    void UpdatesAfterPositionChanged(int32_t objId, const MainChangesFlags& flags);
    Task<> InstantiateAndRotate(Ref<MapObject> obj, Token token);
    void UpdatesForUnitsChanges(int32_t factoryId, const ChangeValue& change);
    int32_t UpdateUnitsAfterUpgrade(const Changes& changes, const ChangeValue& change); // the new code
    void OnModifiersCallback();
    void UpdateBoostableBuildings();
    // Without an argument the world is a null reference and not an empty dictionary, so it has to
    // be tested before it is read.
    void RefreshBuffs(const World& world = {});
    void ResetAfterSkinChanged();
    void SetHeroSkinOverride(int32_t heroId, int32_t skinCode);
    void SetShipSkinOverride(int32_t shipId, int32_t skinCode);
    void ClearCardsOverride();

    // MapView.Removal.cpp: how objects leave the map, and the teardown
    virtual void UnitDestroyedHandler(MapObject& unit, int64_t time);
    virtual void MapObjectDestroyedHandler(MapObject& obj, int64_t time);
    void ProcessDestroyObject(MapObject* obj);
    void CreateDestroyedGrid(MapObject& obj);
    void ClearDestroyingObject(MapObject& obj);
    void FreezeAllObjects(bool skipFrames);
    void FreezeDefenders();
    static bool UnitIsInValidDeployedState(const MapObject& unit);
    void FreezeAndDestroyMapObject(MapObject& obj);
    // Clearing does not touch the unit tables. A unit left in one of them would still be found
    // there afterwards.
    virtual void ClearUnit(MapObject& unit); // the caller takes it out of the tables
    // The list is const and comes back with its entries, so emptying it is left to the caller. The
    // two overloads below take their tables by plain reference and can change them.
    void ClearUnits(const MapObjectList& units);
    void ClearUnits(SortedUnits& units);
    void ClearUnits(UnitTable& units);
    void ClearHeroes(MapObjectList& heroes);
    void ClearAllUniqueDestroyedGrids();
    // Raises a flag and stops nothing by itself: a routine ends when it next looks at it. To end a
    // job at once it has to be killed, as the destructor does.
    void SetStopAllCoroutines() { _stopCoroutineNow = true; }
    void DestroyTool();
    void DestroyPrefabsAndObjects();

    // MapView.Factories.cpp: a factory works with a research centre, a military base and a units lab
    void SetResearchCenterAndMilitaryBaseToFactories();
    void SetupFactory(FactoryBuilderMapObject* factory, int32_t factoryIndex, bool useOverridenPosition);
    // The flag zergs chooses between the two sides' buildings, which stand in separate lists. Null
    // when the factory has no such partner.
    MapObject* FindResearchCenterForFactoryId(int32_t factoryId, bool zergs) const;
    MilitaryBaseBuilderMapObject* FindMilitaryBaseForFactoryId(int32_t factoryId, bool zergs) const;
    UnitsLabBuilderMapObject* FindUnitsLabForFactoryId(int32_t factoryId, bool zergs) const;
    MapObject* FindFactoryById(int32_t factoryId) const;
    MapObject* FindFactoryForResearchCenterId(int32_t researchId) const;
    MapObject* FindFactoryForSpaceportId(int32_t spaceportId) const;
    MapObject* FindFactoryForUnitsLabId(int32_t unitsLabId, bool zergs) const;
    MapObject* FindResearchCenterWithMinX(bool freeOnly) const;
    MapObject* FindMilitaryBaseWithMinX() const;
    MapObject* FindFactoryWithMinXWithoutUnitsLab() const;
    MapObject* GetTutorialFactoryId() const;
    FactoryZergBaseBuilderMapObject* GetZergFactory(int32_t index) const;
    MilitaryBaseZergBaseBuilderMapObject* GetZergMilitaryBase(int32_t index) const;
    FactoryResearchCenterZergBase* GetZergFactoryResearchCenter(int32_t index) const;
    UnitsLabZergBaseBuilderMapObject* GetZergUnitsLab(int32_t index) const;
    void SendFullArmyOnMainBaseSignal();
    void SendFullArmyOnZergBaseSignal();
    void SendEmptyArmyOnMainBaseSignal();
    void SendEmptyArmyOnZergBaseSignal();
    void SendEmptyArmyOnMainAndZergBaseSiznal();
    void ZergBaseUnitsChanges(const ChangeValue& change);
    std::vector<ZergData> GetRuzoz(bool skipIfNotEnoughLarva) const;
    void AssignToUnitsWithNoBase(MapObject& militaryBase);
    void UpdateFactoriesLights();
    void UpdateReinforceIndicatorAndButton();
    void UpdateMilitaryBaseUnitsCoords(MapObject* mapObject);

    // MapView.Walls.cpp
    void AdjustWall(WallMapObject* obj, bool in_wallPrefubIsChange);
    void AdjustRowOfWalls(const ListOf<WallMapObject>& walls);
    void UpdateWallVisual(WallMapObject* obj, bool in_updateNeighbourWals);
    static void UpdateWallRegistration(MapObject& obj, bool in_wallPrefubIsChange);
    virtual void MapObjectDestinationYChangedHandler(MapObject& obj);
    ListOf<WallMapObject> GetRowOfWalls(WallMapObject* selectedWall) const; // that wall last; empty without one
    Int2 SuggestNewWallPosition(const Int2& pos2Int) const;
    Int2 CheckAndSetPositionAround(const Int2& newPos) const;
    Int2 GetNextWallPosition(const Int2& currentPosition, const Int2& lastPosition) const;
    MapObject* GetWallAroundWithLowerLevel(MapObject& selectedObject) const;
    virtual void PrewarmWallsConfigs();

    // MapView.Highlight.cpp: the arrow that shows what to do next
    int32_t HighlightClassId = -1;
    std::string HighlightAction, HighlightMessage, HighlightTitle;
    Ref<MapObject> TargetMapObj;
    Handle<SceneObject> TargetObj;
    Ref<ArrowData> HelpArrowData;
    // Grouped by kind of arrow. While there is something here it is shown first, so clearing
    // HelpArrowData alone does not take the arrow away.
    std::map<ArrowDataType, ListOf<ArrowData>> RecommendedArrowData; // shown in preference to HelpArrowData
    void SetHighlightClassAndAction(int32_t highlightClass, std::string highlightAction);
    void ResetHighlightClassAndAction();
    void ResetHighlightObject();
    void SetHighlightObj(SceneObject* obj, MapObject* mapObjectToHighlight);
    void SetupHighlight(int32_t arrowClassId, std::string arrowAction, bool moveToObj,
                        Ref<Dictionary> arrowFormsWidgetsNames, bool maxLevel, int32_t objCode);
    void SetHighlightFormsWidgets(Ref<Dictionary> highlightFormsWidgets);
    void ResetHighglightFormsAndWidgets();
    void ClearArrowData();
    void HighlightData(Ref<ArrowData> arrowData);
    void HighlightWidget(RectTransform* targetWidget);
    Ref<ArrowData> GetTargetObjectArrowData() const;
    void Highlight(RectTransform* targetWidget, bool doNotSearchObj);
    bool HelpTimerIsUp();
    bool HighlightClassAndActionIsActive() const;
    void SearchObjectToHighlight(int32_t classId, std::string_view action, bool force, bool searchMaxLevel,
                                 int32_t objCode, bool anyState);
    void MoveCameraToBuilding();

    // MapView.Notices.cpp: news for the player, bubbles, counters, fill levels
    std::vector<OpenObjectSetupData> newObjects; // presented once no window is open
    void CheckNewObjects();
    // The word class in the parameter introduces INotification on the spot, so the header needs no
    // declaration of it elsewhere.
    Ref<class INotification> GetNewLevelNotification(std::vector<OpenObjectSetupData>& newItems);
    OpenObjectSetupData GetLevelFormOpenObjectEffectUpData() const;
    void TryShowNewZergUnit(bool zergUnitExpChanged, bool upgradesChanged, int32_t objId, int32_t zergUnitExpChange);
    void AddZergUnitToNewObjectsList(int32_t classId, int32_t code);
    void UpdateMilitaryBasesBubbles();
    void UpdateBrokenMilitaryBasesBubbles();
    void UpdateTechLabBubbles();
    void UpdateUnitsLabAndAurora();
    void SetCrystalBubble(MapObject& removingObj, const StatueItemData* statue);
    void UpdateMainGUIButtons();
    void RefreshSocialAchievements();
    void TryToCallZav();
    Task<> UpdateShopCounters(Token cancellationToken);
    virtual void UpdateStoragesPrefabs();
    int32_t GetCapacity(MapObject& obj) const;
    Task<> UpdateCollectorsPrefabs(Token cancellationToken);
    void CheckHarvesters();
    void CheckHarvestersFlight(Asteroid& asteroid);
    static bool ResourceChanged(const ChangeValue& change);
    Task<> CheckCanShowRateMe();

    // MapView.Camera.cpp: the camera, and what depends on the device's speed
    Task<> FocusCommandCenter(bool smooth);
    Task<> FocusCommandCenterAsync(Token cancellationToken);
    int32_t GetFlyByPercent() const;
    void MoveCameraToMilitaryBase();
    void MoveCameraToZergMilitaryBase();
    void MoveCameraToObj(MapObject* obj, bool persistent);
    void StopWatcher();
    void OnGameCameraSwitchCameraSignalHandler(const GameCameraSwitchCameraSignal& signal);
    virtual void PerformanceStatusChangedHandler();
    void CheckShadows();
    void CheckShadowToAllViewObjects();
    void UpdateMilitaryBasesVisibility();
    void SetBackplateQualityAndResetBackplateMgr_Debug(int32_t inQualityEnum);

    // MapView.Asteroids.cpp: what is new on the asteroid map, its port, and the objects of the zerg campaign
    bool ShowGalacticPort = false; // when the asteroid map opens next
    Handle<SceneObject> GalacticPortObject;
    Handle<orvanta::RuzozCampaignObjectsController> RuzozCampaignObjectsController;
    static std::string GetAsteroidsDataKey();
    std::string GetAsteroidStateData(MapObject& asteroid) const;
    std::string GetAsteroidsData() const;
    void SaveAsteroidsData();
    std::vector<int32_t> GetNewAsteroidsEventsIds() const;
    int32_t GetAsteroidNewEventsCount() const;
    // The caller has to check for an empty result before taking an element: an asteroid that was
    // never saved has no state to compare with.
    std::vector<std::string> GetAsteroidPreviousState(std::string_view id) const; // id, state, flag; or empty
    void CheckAsteroidStateChanged(MapObject* changedObj);
    void SetGalacticPortRefreshedNotSeen();
    static bool GalacticPortRefreshedNotSeen();
    void ResetGalacticPortRefreshedNotSeen();
    void UpdateNewEventsOnGlobalMapCounter();
    static bool GalacticPortShouldBeShownAsNewItem(const Dictionary* ccConfig);
    bool ShouldCreateGalacticPortObject() const;
    // The callback may be left out and is then empty, so it has to be tested before it is called.
    Task<> CreateGalacticPortObject(Callback<void()> completed = {});
    void DestroyGalacticPortObject();
    SceneObject* PlateObjImpl() const; // of the port's cargo ship
    void ShowGPConnect();
    Task<> CreateRuzozCampaignObjectsController();
    void CreateRuzozCampaignObjectsControllerTest();
    void DestroyRuzozCampaignObjectsController();

    // MapView.Squad.cpp
    void OnlineUpdated(const OnlineUpdatedSignal& signal);
    void OnOnlineChangedForUid(const std::string& uid);
    void TransferFragmentsFromOnlineWithCheck();
    void TransferSpecialEventResourceFromOnlineWithCheck();
    virtual void SquadWarStateChanged(const OnSquadWarStateChangedSignal& signal);
    virtual void SquadWarBattle(const Halvex::SquadWarBattleResponse& data);
    // The difference is never below zero: 7 in total with 4 known gives 3, while 2 in total with 5
    // known gives 0 and not -3.
    int32_t GetNewSquadWarEvents() const { return std::max(0, _totalSquadwarEvents - _knownSquadwarEvents); }
    void SaveNewTotalSquadwarEvents();
    void LoadSquadWarEvents();

    // MapView.Ship.cpp
    Routine ShipMovingRoutine(Ref<MapObject> ship, bool instantiate, bool slowing);
    // The base gives a default vector for the start, the destination and the turn. A map on which
    // the ship moves has to override them together, or the way would lead to or from that default.
    virtual Vector3 GetShipStartPosition() const { return {}; }
    virtual Vector3 GetShipDestinationPosition() const { return {}; }
    virtual Vector3 GetShipDestinationEulerToRotation() const { return {}; }
    virtual void SetShipInitialRotation(MapObject& ship) {}
    virtual void SetupVuzovaveController(MapObject& ship) {}
    void CheckShipUnlocked(const std::vector<OpenObjectSetupData>& newItems);
    void UpdateShipTexture();
    void UpdateBrokenShipHint();

protected:
    // Null when there is no root tool and also when it is of another class, so one test covers
    // both. ActiveTool gives a temporary reference that ends with this call; after it the pointer
    // is good as long as ToolsRoot keeps that tool.
    template <class T> T* RootToolAs() const { return dynamic_cast<T*>(ActiveTool().get()); }
    Vector3 CommandCenterPoint() const; // where the camera starts
    void UnsubscribeFromRules();
    // What stands beside the objects and goes with the view. One that comes too late is handed back, and gives none.
    Task<Handle<SceneObject>> RequestScenery(std::string code, Vector3 position, ObjectPrefabType type);
    // Static, so it can hand back an object that arrives after its view has gone.
    static void ReturnScenery(SceneObject* object, std::string_view code, ObjectPrefabType type);

    // Null until Construct has run. The services below are declared after it and are all set up
    // with it.
    Container* _container = nullptr;
    LateService<SignalBus> _signalBus{_container};
    LateService<App> _app{_container};
    LateService<AppGlobalState> _appGlobalState{_container};
    LateService<AppStateHelpers> _appStateHelpers{_container};
    LateService<RestartAppManager> _restartAppManager{_container};
    LateService<LibModel> _libModel{_container};
    LateService<LibModifiers> _libModifiers{_container};
    LateService<LibProcessor> _libProcessor{_container};
    LateService<ConfigQueryHelpers> _configQueryHelpers{_container};
    LateService<SyncQueue> _syncQueue{_container};
    LateService<UserInfo> _userInfo{_container};
    LateService<BattleActionFactory> _battleActionFactory{_container};
    LateService<MapObjectFactory> _mapObjectFactory{_container};
    LateService<MapObjectCachedValueSource> _valueSource{_container};
    LateService<UnitsInBattleConfigsHelper> _unitsInBattleConfigsHelper{_container};
    LateService<ResourcesManager> _resourcesManager{_container};
    LateService<PrewarmManager> _prewarmManager{_container};
    LateService<GameCamera> _gameCamera{_container};
    LateService<CameraModeChangeHelper> _cameraModeChangeHelper{_container};
    LateService<FlyBy> _flyBy{_container};
    LateService<BackPlateRenderMgr> _backPlateRenderMgr{_container};
    LateService<BackPlateBuffRenderMgr> _backPlateBuffRender{_container};
    LateService<WallRenderMgr> _wallRenderMgr{_container};
    LateService<BuildingCollisionMgr> _buildingCollisionMgr{_container};
    LateService<GraphicSettingsMgr> _graphicSettingsMgr{_container};
    LateService<PerformanceMonitor> _performanceMonitor{_container};
    LateService<BenchmarkManager> _benchmarkManager{_container};
    LateService<AppLoadingProfiler> _loadingProfiler{_container};
    LateService<PrewarmProfiler> _prewarmProfiler{_container};
    LateService<RuzozHelper> _ruzozHelper{_container};
    LateService<RuzozBaseHelper> _ruzozBaseHelper{_container};
    LateService<RuzozZigguratHelper> _ruzozZigguratHelper{_container};
    LateService<TasksHelper> _tasksHelper{_container};
    LateService<SquadEventHelper> _squadEventHelper{_container};
    LateService<SquadWarHelper> _squadWarHelper{_container};
    LateService<AskForReviewSupport> _askForReviewSupport{_container};
    LateService<PrivacyPolicyHelper> _privacyPolicyHelper{_container};
    LateService<StatSenderTransport> _statSenderTransport{_container};
    LateService<AnalyticsHelpers> _analyticsHelpers{_container};

    int64_t _sceneLoadedTime = 0;
    int32_t _objectId = 1, _totalUnits = 0;
    // Each cell starts as Closed, so a cell that nothing has opened counts as closed.
    Grid<MapObjectType> _map;                     // the kind of each cell, by grid index
    // The two lists hold different measures, so a cell from one must not be looked up in the other
    // without converting it.
    std::vector<Int2> _closedCells, _deployCells; // of a battle: grid indices, map cells
    std::vector<Int2> _freeCellsForObstacles;
    // Has to follow _freeCellsForObstacles: a cell missing here but present there has been taken
    // by an object.
    SlotMap<Int2, bool> _freeCellsForObstaclesHash;    // those of them that no object has taken
    ListOf<Unit> _allAttackerUnits, _allDefenderUnits; // in each, units push each other apart
    MapObjectList _destroyedAndRetreatedAttackerHeroes, _destroyedDefenderHeroes, _squads;
    Ref<Job> _shipMovingJob;
    Ref<HeroDronesManager> _heroDronesManager;

private:
    // Whole seconds of the server's clock, to be compared with server times. The float periods on
    // the next line are scene time, and the two must not be mixed.
    static constexpr int64_t INTERVAL_FOR_OBJ = 7, INTERVAL_FOR_DRONES = 5;               // server seconds
    static constexpr float HERO_APPEAR_DELAY = 1, PERIOD = 0.1f, HIGHLIGHT_INTERVAL = 60; // seconds
    static constexpr int32_t FREEZE_SKIP_FRAMES = 10, _deployDistance = 3;

    Task<> CreateMapObjects(World world, MapState mapState, Token token);
    void FinishCreatedObject(MapObject& obj, const World& world);
    bool BelongsOnMap(MapObject& obj) const;
    void FileInMainTables(MapObject& obj);
    void FileByKind(MapObject& obj);
    void FileByGroup(MapObject& obj);
    void FileAsTarget(MapObject& obj);
    // The borders are passed in, so the caller decides which part of the map a path may use.
    PathGround Ground(int32_t lowBorder, int32_t highBorder);

    void RemoveSurplusDrones();
    void RenderFreezables(bool battle, int64_t now);
    bool TakesCells(MapObject& obj) const;
    bool IsBlocked(const Int2& cell) const;
    void TryInitMapBorderBuilder(int32_t in_horizontalOffset, int32_t in_verticalOffset);
    void ChangeCellsAndRebuildBorder(std::vector<ChangeCell> in_removeCell, const std::vector<ChangeCell>& in_addCell);

    void WatchUnit(Unit& unit, bool watch);
    void RemoveFromUnitTables(Unit& unit, bool defender);
    bool ArmyLacks(int32_t unitCode) const;
    WallMapObject* GateFor(MapObject& unit, const Int2& cell) const;
    void PlaceDefenderHero(Unit& hero, MapObject* heroplace);
    Routine HeroAppearingRoutine(std::string newHeroId);
    Routine ReturningUnitsRoutine();
    int32_t BuildersLimitOf(const World& world) const;
    Drone* FindBusyDrone(const MapObject& obj) const;

    void WatchObject(MapObject& obj, bool watch);
    void RemoveFromObjectTables(MapObject& obj);
    // The result must be looked at: on false there is no death to play, and waiting for one would
    // keep the object for nothing.
    bool StartDying(MapObject& obj); // false: nothing is left to be shown
    Routine FinishAnimationAndLastActionRoutine(Ref<MapObject> obj);
    Routine ClearObjectAfterDeathRoutine(Ref<MapObject> obj, float seconds);
    Routine FreezeRoutine(bool skipFrames);
    void StopWork();
    void ClearRenderManagers();
    void ClearObjectLists();
    void ClearObjectsAndUnits();

    void SendArmyFromFactories(FactoryLocationType locationType);
    void SendEmptyArmyFromFactories(FactoryLocationType locationType);
    ListOf<FactoryBuilderMapObject> FactoriesAt(FactoryLocationType locationType) const;
    int32_t LinkOf(int32_t objId, std::string_view link) const;
    bool MayBeHighlighted(MapObject& obj, bool force, bool anyState, bool zerg) const;
    Task<> UpdateShopRoutine(Token cancellationToken);
    Task<> CreateGalacticPortObjectImpl();
    Task<> CreateRuzozCampaignObjectsControllerInternal();

    // Cancelling this ends CancellationToken for everybody who took it, including those who came
    // through the static functions and linked it with a token of their own.
    CancellationSource _cancellationTokenSource;
    // Separate from the view's own source, so that a preview can be dropped while the rest of the
    // view's work goes on.
    RunSlot _ctsPreview;
    // No value means that InReplayTutorial has not yet had to decide. A plain bool could not tell
    // that from a decided no.
    std::optional<bool> _replayTutorial;
    Ref<Asteroid> _ourAsteroid;
    int32_t _lastTempObjectId = 100500;               // modules put their objects above it
    MapObjectList workDroneTargetObjectsOnSceneStart; // a stack
    std::vector<ResourceObjectPair> _resourceConsumingObjects;
    Ref<AllFactoriesUnitsViewController> _allFactoriesUnitsVc;
    Ref<AllFactoriesWorkAndFillStateViewController> _allFactoriesWorkAndFillStateVc;
    Task<> _applyEntrySceneLightingTask, _galacticPortObjectTask, _ruzozCampaignObjectsControllerTask;

    int64_t _dronesChecked = 0, _lastTimeAnimationsChanged = 0;
    // The list of ids is what makes overlapping zones work. A cell near objects 4 and 9 holds
    // both; when 4 goes, 9 is left and the cell stays unavailable. It opens when the list runs
    // empty.
    SlotMap<Int2, std::vector<int32_t>> _unavailableCells; // with the ids of the objects that keep units away
    bool _mapBorderIsInit = false;
    Handle<SceneObject> _mapBorder, _galacticPortCargoShipObject;
    Handle<MapBorderBuilder> _mapBorderBuilder;
    Handle<GalacticPortCargoShipVC> _galacticPortCargoShipVC;

    // One entry for each factory, so stopping the units of one does not disturb another. The
    // destructor ends them through KillAddUnitsJob.
    OrderedMap<int32_t, Ref<Job>> _addUnitsJobs; // by factory
    // The destructor names these jobs one by one. A new job field has to be added there too, or
    // its runner would go on stepping it after the view is gone.
    Ref<Job> _freezeJob, _heroAppearingJob, _returningUnitsJob;
    MapObjectList _returnedUnits;
    // Set by SetStopAllCoroutines and read by the routines. While it stays true, a routine that
    // checks it ends early.
    bool _stopCoroutineNow = false;
    OrderedMap<std::string, std::vector<Handle<SceneObject>>> _uniqueDestroyedGrids; // ruins, by class id

    Ref<Dictionary> _highlightFormsWidgets;
    float _highlightTimer = 0;
    std::string _lastActionChecked;
    // -1 is not a stage, so the first real one, 0 included, differs from it and counts as a
    // change.
    int32_t _lastStageMinerals = -1, _lastStageUranium = -1, _lastStageGoldOre = -1;
    std::vector<std::string> _squadwarEvents;
    // GetNewSquadWarEvents gives the distance between the two, so the known number has to be
    // raised to the total once the player has seen the events.
    int32_t _knownSquadwarEvents = 0, _totalSquadwarEvents = 0;

    // Component is the one base described, and the member lists are empty. Reflection therefore
    // sees neither MapGeometry nor the fields above, and a field that it should see has to be
    // named here.
    BOOST_DESCRIBE_CLASS(MapView, (Component), (), (), ())
};

} // namespace orvanta
