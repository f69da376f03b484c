#pragma once

#include "battle/combat/DeployHeroControlResult.h"
#include "views/battle/DeployUnitType.h"
#include "views/battle/PauseTimeMeter.h"
#include "views/map/MapView.h"

namespace orvanta {

class AppViews;
class AttackerBattleMapObject;
class Badge;
class BattleActionBase;
class BattleViewHelperBase;
class BombBattleMapObject;
class ControlPerk;
class DeployedUnits;
class Devastator;
class Hero;
class IntermediateBattleResultsBase;
class ISimulatedBattle;
class OnInstantReplayBattleMessageSignal;
class OnInstantReplaySubscribeFromUserSignal;
class OnSquadWarBattleSignal;
class Perk;
class SentryCannon;
class TowerWithLimitedShots;
class UIBadgeWidget;
class UnitTargeted;
class VuzovaveAnimationController;
class ZergDeployHelper;
enum class CrystalType : int32_t;
struct MissionRewardData;
struct RevengeT;
namespace Halvex {
struct InstantReplayBattleMessageData;
}

// A unit that joins a battle without a deploy of the player: one that is summoned, spawned, or sent as help.
struct JoiningUnit {
    int32_t unitCode = 0;
    int64_t deployTime = 0;
    int32_t zergCellId = 0;
    Int2 pos, defaultPos; // it takes the second when nobody can walk on the first
    bool summonedUnit = false, defenderUnit = false, squadArmy = false;
    bool setState = false; // it deploys by itself when its time comes
    bool heroPerk = false;
    bool deployIgnore = false; // it does not count among the deployed or the lost
    std::optional<Vector3> vectorDeployPosition;
    bool isHero = false;
    int32_t skinClass = 0, skinCode = 0, heroId = 0;
};

// The map of one battle, from loading to leaving. It serves fought battles, replays and their check alike: what differs
// between these stands in its ViewHelper. Times are milliseconds of the server's clock unless they say otherwise.
// README.md tells the course of a battle; each group of functions below names the file that holds it.
class BattleMapView : public MapView {
public:
    using Counts = OrderedMap<int32_t, int32_t>;
    using DamageTable = OrderedMap<bool, Counts>; // by side (true for the attacker's), then by code

    BattleMapView();
    ~BattleMapView() override;

    static constexpr int32_t MapBorderLoopCount = 3; // ticks of the timer from one pulse of the border to the next
    static constexpr float WAIT_SCENE_DELAY = 3;     // real seconds before the victory cutscene
    static constexpr int32_t CLOSEST_TO_CC_POINT_SELECT_CHANCE = 50;

    // Switches for testers
    inline static std::optional<CrystalType> TestCrystal;
    inline static bool ExtraHitpointsTEST = false, CompareReplayInTheEnd = false;
    inline static std::string TestScene;

    Event<> BattleBegin, BattleTimer, BattleEnd, BattleSentEvent, ResourcesUpdate, CurrentDeployedUnitsChanged;
    Event<> StreamingReplayPaused, StreamingReplayUnpaused, SubscriberLeftBattle;
    Event<const Halvex::InstantReplayBattleMessageData&> EmotionReceivedEvent;
    Event<MapObject&> HeroDestroyed;
    Event<int32_t> LostUnitChanged; // its code
    Event<int32_t> ControlPerkUsed; // the hero's class
    Event<bool> PerkCooldownChanged;

    Ref<BattleViewHelperBase> ViewHelper;
    World UnitsWorld; // the attacker's

    // What a mission changes: see PveBattleView
    virtual bool DisablePerks() const { return false; }
    virtual bool IsOneStar() const { return false; }
    virtual bool Invasion() const { return false; }
    virtual int32_t MissionMaxSquads() const { return 0; }
    virtual std::string GetVictoryCutsceneName() const { return {}; }
    virtual void RunCapsuleDeploy();
    virtual void SetupCampaignBadges() {}
    virtual void RefreshOnline();
    virtual void AddMissionUnits() {}
    virtual bool NeedShowCursorHelp() { return false; }
    virtual void CheckDefenceCampaign() {}
    virtual void ProcessCampaignType() {}
    virtual bool TimeLimitedBattle() const;
    virtual bool CampaignDefenceCheck() const { return false; }
    virtual int32_t MissionCode() const { return 0; } // 0: no mission
    virtual std::vector<MissionRewardData> GetRuzozCampaignReward() const;
    bool HasMissionArmy = false;

    // ---- The frame: BattleMapView.cpp
    void OnFrame() override;
    void TouchHandler() override;
    std::shared_ptr<IPrewarmLoader> GetPrewarmLoader() override;
    Ref<ILandSkinHelper> GetLandSkinHelper() override;
    Ref<ISimulatedBattle> Simulation(); // what a development run may do to this battle

    // ---- Loading and leaving: BattleMapView.Life.cpp
    Task<> Init() override;
    Task<> CreateObjectsCleanHelper(Token token) override;
    Task<> AfterViewInited() override;
    Task<PrepareFirstToolResult> PrepareFirstTool(Token token) override;
    void SetAttackerSquadCode(const World& unitsWorld);
    virtual void Dispose();
    void ClearScene(bool disposeObjectsHelper); // it runs once
    void DisposeObjectsHelper();

    // ---- The clock, the beginning, the retreat and the end: BattleMapView.Clock.cpp
    int64_t TimeBeforeBattleBegins = 30000;
    int32_t TimeForBattle = 0;
    int64_t DelayBeforeFormWithResultsAppeared = 2500;
    bool DontBeginBattle = false; // the application was paused during the countdown

    bool IsReady() const { return _realStartCalled; } // Its frames run.
    bool BattleBegan() const { return _battleBegan; }
    bool BattleEnded() const { return _battleEnded; }
    bool BattleIsRunning() const { return _battleBegan && !_battleEnded; }
    int64_t TimeLeftBeforeBattleBegins() const;
    void PauseTime(); // these two hold and release the countdown
    void ResumeTime();
    void BeginBattle();
    int64_t BattleStartedTime() const { return _battleStartedTime; }
    int64_t EndBattleTime() const { return _endBattleTime; }
    int64_t TimeLeft() const;
    int32_t SecondsOnTimer() const;       // until the battle begins, and then until it ends
    int32_t GetBattleLength() const;      // by the log; 0 until it has its end
    int32_t BattleTimeElapsed() const;    // up to the last thing that happened
    int32_t BattleTimeElapsedNow() const; // up to now
    bool AllBuildingsDestroyed() const;
    bool HasAttackPerks();
    bool HasAvailableRuzoz() const;
    void EndBattleImmediately(); // it takes effect in the next frame
    bool EndBattleImmediatelyCalled() const { return _endBattleImmediatelyCalled; }
    bool ReplayAndImmediateEndBattle() const;
    bool Retreating() const { return BattleIsRunning() && _retreatingCalled; }
    bool RetreatingCalled() const { return _retreatingCalled; }
    int32_t RetreatAt() const { return _retreatAt; }
    void NoRetreat(bool shouldNotRetreat) { _noRetreat = _noRetreat || shouldNotRetreat; }
    void RetreatWas(bool retreatWas);
    void OnBattleEnd(); // the helper says when the battle is over for it
    void SendBattleAction(bool dry);
    bool CanAutoSendBattle() const;

    // ---- Results, victory and pauses: BattleMapView.Results.cpp
    Ref<IntermediateBattleResultsBase> IntermediateBattleResults;
    bool BattleInfoDirty = true;
    bool PVP = true; // against another player
    int32_t Stars = 0, TotalDamage = 0, OriginalFame = -1, Fame = 0, ShieldSeconds = 0, RestPoint = 0;
    std::optional<int32_t> TournamentScore;
    int32_t MineralsAvailable = 0, UraniumAvailable = 0, GoldOreAvailable = 0;
    int32_t MineralsEarned = 0, UraniumEarned = 0, GoldOreEarned = 0;
    int32_t MineralsAfter = 0, UraniumAfter = 0, GoldOreAfter = 0;
    int32_t SquadDamage = 0, SquadDamageBefore = 0, SquadHealth = 0, SquadWarExp = 0;

    void UpdateBattleResults(bool forceUpdate, const BattleActionBase* battleAction = nullptr);
    std::optional<RevengeT> Revenge() const; // the attack that this battle avenges
    bool Victory() const;
    bool HasVictoryScene();
    Task<> PlayMissionCutscene(Token token);
    void MarkAttackAsRevenged(const std::optional<RevengeT>& revenge);
    int32_t AsteroidId() const { return _asteroidId; }
    void SetAsteroidId(int32_t asteroidId) { _asteroidId = asteroidId; }
    std::string GetAsteroidCode() const;
    int32_t RubinCode() const { return _rubinCode; }
    void SetRubinCode(int32_t rubinCode) { _rubinCode = rubinCode; }
    const std::string& RubinHash() const { return _rubinHash; }
    bool IsSquadWarOpponent() const { return _isSquadWarOpponent; }
    bool IsRecapturing();
    bool IsRuzozCampaign();
    void PausedHandler(bool pause);
    void UserReplayPause();
    bool IsOnPause() const { return _replayPaused; }
    bool ReplayPausedByUser() const { return _replayPausedByUser; }
    void PauseReplayTESTONLY();
    void ResumeReplayTESTONLY();

    // ---- Deploying units, heroes and squads: BattleMapView.Deploy.cpp. A request gives a unit its time and cell and a
    // check; when the time comes, the check books the deploy or refuses it. Refused requests give none.
    std::unique_ptr<orvanta::ZergDeployHelper> ZergDeployHelper;
    Counts UnitsAtStart, DeployedUnits; // by code: the deploys that are allowed, and those that are booked
    int32_t AttackerSquadCode = 0, SquadDeployInterval = 0;

    bool DeployUnit(int32_t unitClass, Int2 position, bool ignoreOnlineLimit, int32_t zergCell = -1);
    DeployUnitType GetDeployUnitType(int32_t unitCode, int32_t unitClass, int32_t zergCell, Hero*& hero) const;
    Ref<Unit> DeployCommonUnit(int32_t unitCode, Int2 position, int64_t deployTime);
    Ref<Unit> DeployHero(int32_t unitCode, Int2 position, int64_t deployTime);
    Ref<Unit> DeployZerg(int32_t unitCode, int32_t zergCell, Int2 position, int64_t deployTime);
    bool DeploySquadUnits(Int2 position, int64_t deployTime);
    Ref<Unit> DeploySquadUnit(int32_t unitCode, Int2 position, int64_t deployTime);
    void InstantiateSquadDeployEffect(int64_t at, Ref<Badge> badge, int32_t period, Int2 position);
    void FixSquadDeployDataPosition();
    Ref<Unit> CreateUnitLogic(const UnitParams& params) override;
    void ProcessCreateUnit(Unit& unit) override;
    Ref<Unit> AddUnitToBattle(const JoiningUnit& joining);
    void AddDeployedUnit(int32_t unitCode) { ++DeployedUnits[unitCode]; }
    void UnitDeployedNotIgnore(MapObject& unit) override;
    void CheckDevastators(int64_t time);
    bool HasDeployedAliveUnits();
    Hero* FindAttackerHero(int32_t heroClass) const;
    int32_t GetTotalDeployedUnits() const { return _deployedUnitsCounter; }
    int32_t GettotalAvailableUnitsAtStart() const { return _totalAvailableUnitsAtStart; }
    int32_t CurrentDeployedUnits() const { return _currentDeployedUnits; } // those that are on the map now
    void SetCurrentDeployedUnits(int32_t count);
    void OnCurrentDeployedUnitsChanged() { CurrentDeployedUnitsChanged(); }

    // ---- Perks, and help from watchers: BattleMapView.Perks.cpp
    std::vector<std::string> AvailablePerks;         // their classes
    std::map<int32_t, int32_t> DefenceCampaignPerks; // the uses that are left, by code

    std::vector<std::string> GetPerks(const MapObject* attackerShip) const;
    static bool IsListedPerk(int32_t unitCode); // the configuration has it in its class "perks"
    Ref<Unit> DeployPerk(int32_t unitCode, Int2 position, int64_t deployTime,
                         std::optional<int32_t> targetObjectId = {});
    Ref<Unit> DeployFocusPerk(int32_t unitCode, Int2 position, int64_t deployTime, int32_t targetObjectId,
                              DeployFocusPerkResult& deployResult);
    DeployFocusPerkResult DeployFocusPerkByClass(const Vector3& hit, int32_t focusPerkClass);
    Ref<Unit> DeployHeroPerk(int32_t unitCode, Hero* hero, Int2 position, int64_t deployTime,
                             std::optional<int32_t> targetObjectId = {});
    Ref<Unit> DeployHeroControlPerk(int32_t unitCode, Hero* hero, int64_t deployTime, int32_t targetObjectId,
                                    DeployHeroControlResult& deployResult);
    DeployHeroControlResult DeployHeroControlByClass(const Vector3& hit, int32_t heroClass);
    bool DeployDefencePerk(int32_t perkCode, const Vector3& hit);
    void AddInvasionPerk(int32_t code, Int2 hit, int64_t deployTime); // a time of 0 means at once
    void PerkDeployedHandler(MapObject& perk) override;
    void OnPerkCooldownChanged() { PerkCooldownChanged(false); }
    bool NewPerkCanBeDeployed() const { return _newPerkCanBeDeployed; }

    // ---- What happens in the fight, and who then aims at whom: BattleMapView.Combat.cpp
    Counts LostUnits, DefendersLost;                 // by code
    OrderedMap<std::string, int32_t> DamageReceived; // by object id
    Counts ModuleDamageReceived, AttackerHeroesDamage, DefenderHeroesDamage;
    ListOf<TowerWithLimitedShots> TowersWithLimitedShots;
    const OrderedMap<int32_t, std::shared_ptr<MapObjectList>>& BuildingsByClass() const { return _buildingsByClass; }

    void UnitMovedHandler(MapObject& unit) override;
    void UnitAttackHandler(MapObject& unit) override;
    void UnitUnhideHandler(MapObject& unit, int64_t time) override;
    void UnitHideHandler(MapObject& unit, int64_t time) override;
    void UnitAttackedHandler(MapObject& unit, int32_t value, int64_t time) override;
    void DefenderAttackedHandler(MapObject& unit, int32_t value, int64_t time) override;
    void UnitRetreatedHandler(MapObject& unit) override;
    void UnitDestroyedHandler(MapObject& unit, int64_t time) override;
    void MapObjectDestroyedHandler(MapObject& obj, int64_t time) override;
    void CheckTargetForTurrets(MapObject* obj, int64_t time);
    void CheckBombForTarget(BombBattleMapObject& bomb, int64_t time); // one that has just been armed
    void BombTriggered(BombBattleMapObject& bomb);
    void RemoveFromAllTargetsExceptBombs(MapObject& target);
    void RemoveFromBombsTargets(MapObject& target);
    void AddToAttackedHeroes(Unit& unit);
    void AddToLostUnits(MapObject& obj);
    void ClearUnit(MapObject& unit) override;
    bool KillAllUnits(); // false: none was alive
    bool KillAllDefenderUnits();

    // ---- Figures for the battle command and the result screen: BattleMapView.Figures.cpp
    inline static DamageTable DamageByCodes, DamageReceivedByCodes, UnitsDamageByCodes, UnitsDamageReceivedByCodes;
    static void AddDamageDoneStats(int32_t attackerCode, int32_t damage, bool attacker, bool isUnit);
    static void AddDamageReceivedStats(int32_t code, int32_t damage, bool attacker, bool isUnit);
    void UpdateHeroesDamage();
    ListOf<orvanta::DeployedUnits> GetLostUnitsInfo() const;

    // ---- The army, and the catalogue of all units that may appear: BattleMapView.Army.cpp
    Counts HeroesSkins; // the class of the skin, by that of the hero
    void SetArmyBoost();
    MapObjectList CacheUnitsConfigs();
    std::vector<std::string> CacheUnitsConfigsFillPrewarmData(const MapObjectList* cachedConfigUnits = nullptr);
    MapObjectList GetUnitsSpawnedBy(const MapObject& mapObject, std::vector<int32_t>& chain);
    void CacheBuildingsConfigs();
    void CacheHeroesConfigs();
    void AddUnitAndSetup(MapObject* unit);
    void InitHeroSkinsInfo();
    void SetDebugSkin(int32_t skinCode, int32_t heroClassId, const World& world);
    void SetObjDebugSkin(int32_t skinCode, int32_t objClassId, const World& world);
    static void SetDebugSkinInWorld(int32_t skinClass, int32_t skinCode, Dictionary& world);

    // ---- Pools: BattleMapView.Pools.cpp
    Task<> CustomPrewarmMapObject(Ref<MapObject> obj) override;
    void PrewarmWallsConfigs() override;

    // ---- The attacker's ship: BattleMapView.Ship.cpp
    Ref<MapObject> AttackerShip; // none in battles without perks
    int32_t GetAttackerShipCode() const;
    int32_t GetAttackerShipCardSkin();
    int32_t GetAttackerShipSkinCode();
    int32_t GetAttackerShipSkin2Code();
    void SetAttackerShipCardSkin(int32_t val) { _attackerShipCardSkin = val; }
    void SetAttackerShipSkinCode(int32_t val) { _attackerShipSkinCode = val; }
    void SetAttackerShipSkin2Code(int32_t val) { _attackerShipSkin2Code = val; }
    void InstantiateShipEffect(Perk* perk);
    Task<> ReinitShipSkin(int32_t skinClass);
    void PrewarmMakeListInstantiateShip(const Ref<Dictionary>& shipData);
    void DestroyAttackerShip();
    Vector3 GetShipStartPosition() const override;
    Vector3 GetShipDestinationPosition() const override;
    Vector3 GetShipDestinationEulerToRotation() const override;
    void SetShipInitialRotation(MapObject& ship) override;
    void SetupVuzovaveController(MapObject& ship) override;

    // ---- Loot and its drops: BattleMapView.Loot.cpp
    CrystalType Crystal;
    int32_t Rubin = 0, LootBuff = 0, DropChance = 0;
    int32_t MineralsBuff = 0, UraniumBuff = 0, GoldOreBuff = 0, BuffMinerals2 = 0, BuffUranium2 = 0, BuffGoldOre2 = 0;
    bool HasCrystalBuff = false;
    Ref<Dictionary> Rewards;

    bool MineralsFull() const;
    bool UraniumFull() const;
    bool GoldOreFull() const;
    int32_t At() const; // of the battle command that was built last
    Ref<BattleActionBase> GetBattleAction(const std::optional<RevengeT>& revenge_t, bool forDryMode);

    // ---- Replays, live or recorded, and their check: BattleMapView.Replay.cpp
    void StartReplayManually() override;
    void PauseReplay();
    void ResumeReplay();
    void ProcessNewReplayData(); // the model holds a new part of the live battle
    void SaveReplayLength();
    void UpdateEndBattleTime();
    void SaveDataForReplayCheck();
    void RunReplayCheck();

protected:
    static constexpr std::string_view DefaultCapsuleCode = "47201";

    bool IsLiveBattle() const;
    bool IsReplay() const;
    Task<> ShowMap(Token token); // it takes the loading screen away and brings the camera to the command center
    void MarkReady() { _viewAndActiveToolInitialized = Initialized; } // the frames of the battle may run

    // Where the waves of a campaign defence land: BattleMapView.Waves.cpp
    Int2 GetRandomDeployCoord(bool force);
    static bool CheckCoord(const Int2& deployCoord, std::span<const Int2> usedCoords);
    bool _closestPointToCCSelected = false;

    LateService<AppViews> _appViews{_container};
    Ref<ILandSkinHelper> _landSkinHelper;

private:
    friend class SimulatedBattle;
    using DeployCheck = bool (BattleMapView::*)(Unit& unit, int64_t deployTime);

    enum class ArmyState { Gone, OnlyHealers, Fighting };
    struct SquadDeployData { // the arrival of the squad, which is still to be shown and logged
        int64_t At = 0;      // from the start of the battle
        Ref<orvanta::Badge> Badge;
        Int2 Position;
        int32_t Period = 0; // in which its units arrive
    };
    struct InvasionPerkDeployData {
        int32_t Code = 0;
        Int2 Position;
        int64_t DeployTime = 0;
    };
    struct CoordsPair {
        Int2 LowBorder, HighBorder;
    };

    // The frame
    static bool IsStaged(); // a development run shows objects here: nothing is counted, and nothing ends
    bool FrameMayRun();
    void RunDeploys(int64_t now);
    bool CheckTimeOut(); // false: a live replay must wait for its next part
    void TickTimer();
    void RunClock();
    void StreamToWatchers();
    void SubscribeToEvents();
    void UnsubscribeToEvents();
    void ReplaySubscribedHanlder(const OnInstantReplaySubscribeFromUserSignal& signal);
    void OnSquadWarBattleEvent(const OnSquadWarBattleSignal& signal);

    // Loading and leaving
    Ref<BattleViewHelperBase> CreateViewHelper();
    void ReadBattleData(const World& defenderWorld);
    void CreateAIAndHelper(const World& defenderWorld, const World& attackerWorld);
    void PrepareResults(const World& defenderWorld, const World& attackerWorld);
    Task<> SetupDefence();
    void SetupDefenceObject(MapObject& obj);
    void SetupTurret(AttackerBattleMapObject& turret);
    Task<> SetupArmies();
    Task<> FinishLoading(std::vector<std::string> unitLabels, MapObjectList allUnits);
    void ForgetDefence();
    static void ReleaseBadgesRTT();

    // The clock
    void OnBattleBegin();
    void OnBattleTimer();
    void EndBattleCheck();
    bool AttackerIsSpent();
    ArmyState CheckUnits(const UnitTable& units) const;
    static bool CheckHeroes(const MapObjectList& heroes);
    void DoRetreat();
    void RetreatUnits(int64_t time, int32_t retreatTime);
    void StatsBeforeDoRetreat(const ListOf<Unit>& units);
    void StatsAfterDoRetreat(const ListOf<Unit>& units);
    void EndBattle();
    void CameraControlsWithSceneCheck();
    void CamerasControl(int64_t awayTime);
    void OnBattleFinished();
    int64_t LogEndBattle();

    // Results
    bool CreateIntermediateResults();
    void TakeBuffsOfDryRun(const BattleActionBase& action);
    void TakeLoot(const BattleActionBase* action);
    void TakeStarsAndFame(const BattleActionBase* action);
    void SaveResponseData();
    bool SaveIsRecapturing();
    int32_t GetRubinCode() const;

    // Deploys
    void Schedule(Unit& unit, DeployCheck check, int64_t deployTime, const Int2& position);
    bool MayDeployMore(int32_t unitCode);
    void BookDeploy(int32_t unitCode);
    void SetTargetTables(Unit& unit);
    bool CheckDeployUnit(Unit& unit, int64_t deployTime);
    bool CheckDeployZerg(Unit& unit, int64_t deployTime);
    bool SquadUnitDeployCheck(Unit& unit, int64_t deployTime);
    void PerformDeploySquad();
    void CreateBadge(Handle<SceneObject> effect);
    void CollectDeployedUnits(ListOf<Unit>& list, bool setWaitingState);
    static void FillListOfDeployedUnits(const UnitTable& units, ListOf<Unit>& list, bool setWaitingState);
    static void FillListOfDeployedUnitsLIST(const MapObjectList& units, ListOf<Unit>& list, bool setWaitingState);

    // Perks
    template <class T> Ref<T> CreatePerk(int32_t unitCode, bool heroPerk);
    bool HasEnergyFor(int32_t perkClass) const;
    bool CheckDeployPerk(Unit& unit, int64_t deployTime);
    bool CheckDeployHeroPerk(Unit& unit, int64_t deployTime);
    bool CheckDeployControl(ControlPerk& control, Hero& hero, int64_t deployTime);
    MapObject* ObjectUnderTap(const Int2& position) const;
    void ControlPerkUsedHandler(MapObject& hero);
    void EmoticonReceived(const OnInstantReplayBattleMessageSignal& signal);
    void OnInvasionCampaignPerkReceivedHandler(const Halvex::InstantReplayBattleMessageData& data);
    bool IsInvasionHelp(int32_t code) const;
    void PerformDeployInvasionPerks(int64_t at);
    bool LogInvasionPerk(Unit& unit, int64_t deployTime);
    void InvasionPerkLanded(MapObject& perk);

    // Waves
    void InitDefenceCampaignDeployCoords();
    Int2 GetClosestToCCDeployCoord() const;
    static Int2 GetRandomCoordInArea(const CoordsPair& area);
    Int2 GetCCCoord() const;

    // The fight
    ListOf<AttackerBattleMapObject>& TurretsAgainst(const MapObject& unit);
    static void SetHealersTarget(const ListOf<UnitTargeted>& healers, MapObject& target, int64_t time);
    void CheckTargetForBombs(Unit& unit, int64_t time);
    void CheckTargetForSquad(Unit& unit, int64_t time);
    void CheckTargetForSquadDefenders(Unit& unit, int64_t time);
    void CheckTargetForDefenderHeroes(Unit& unit, int64_t time);
    void CheckTurretsOnUnitDestroyed(Unit& destroyedUnit, int64_t time);
    void AttackerDestroyed(Unit& unit, int64_t time);
    void OnBuildingAttackedHandler(MapObject& building, int32_t dmg, int64_t time);
    void OnBuildingTriggered(MapObject& obj);
    void ForgetDefenceObject(MapObject& obj);
    void RecordFullDamage(const MapObject& obj);
    void CountLootOf(MapObject& building, bool show);
    void WakeHiddenDefences(int64_t time);
    static void AddDamageStats(DamageTable& data, int32_t code, int32_t damage, bool attacker);
    static void ClearDamageStats();
    int32_t CellOfZerg(int32_t classId) const;
    static void SaveHeroesDamage(const MapObjectList& heroes, Counts& heroesDamage, bool onlyFullHPLost);

    // The army
    void SetupUnitsByCode(int32_t unitCode);
    static void CheckHealerAndIncreaseRange(MapObject& unit, ListOf<UnitTargeted>& healers);
    void AddHeroesToUnitsAtStart();
    void AddBuildingToBuildingsByClassList(MapObject& building);
    MapObjectList GetAllCreatedUnits() const;
    static MapObjectList GetMapObjects(const UnitTable& items);
    MapObjectList CreatePossibleBuildingsUnits();
    MapObjectList CreatePossibleRuzoz();
    MapObjectList CreatePossiblePerks();
    MapObjectList CreateUnitsSpawnedByRecursive(const MapObjectList& units);
    MapObjectList GetChildrenUnits(const MapObject& mapObject);
    void CacheConfigsOf(const MapObjectList& objects);
    void SetHeroesRange();
    static void SetHeroesRangeForList(const MapObjectList& heroes);
    void InitDefenderHeroesState();
    void SetSkinOfEntry(std::string_view section, int32_t classId, int32_t skinCode, const World& world);

    // Pools, the ship, loot
    Task<> PreparePoolForBattle(std::vector<std::string> unitsPrewarmLabels, Token cancellationToken);
    static Task<> PrewarmUnitsDestroyEffects(MapObjectList allUnits, Token cancellationToken);
    Ref<MapObject> InstantiateShip();
    void StartShipFlight(bool entering);
    static void SetShipAttackState(const MapObject* attackerShip);
    void MoveShipAway();
    void StopShipAndjoltEffects();
    Routine StopShipAndJoltsRoutine();
    void StopShipAndJoltsEffectsImmediate();
    void ResetShipEffects() { SetShipAttackState(AttackerShip.get()); }
    void BeginCrystalJob();
    void BeginRubinJob();
    Routine CrystalRoutine();
    Routine RubinRoutine();
    void ReturnCrystalToPool();
    void ReturnCrystalBubbleToPool();
    void ReturnRubinToPool();
    void UpdateAndNotifyShield(int32_t shield_seconds);

    // Live replays
    bool CheckStreamingDefence(); // true: this frame must not advance the battle
    void ResumeStreamingReplay();
    void UpdateStreamingReplaySpeed();
    int32_t StreamedLength() const { return _retreatingCalled ? GetBattleLength() : BattleTimeElapsedNow(); }

    std::shared_ptr<IPrewarmLoader> _prewarmLoader; // the last one
    bool _viewAndActiveToolInitialized = false, _realStartCalled = false, _sceneCleared = false;
    bool _anyTouchHappend = false, _skipSendActionsOneFrame = false, _battleWasSent = false;

    bool _battleBegan = false, _battleBeganThisFrame = false;
    bool _battleEnded = false;
    bool _endBattle = false, _endBattleCalled = false, _endBattleImmediatelyCalled = false;
    int64_t _battleStartedTime = 0, _endBattleTime = 0, _timeLeftBeforeBattleBeginsOnPause = 0;
    int32_t _battleTimer = 0; // the server's second of the last tick
    int32_t _mapBorderLoopCounter = MapBorderLoopCount;
    PauseTimeMeter _pauseTimeMeter;
    bool _needCallRetreat = false, _retreatingCalled = false, _noRetreat = false, _retreatWas = false;
    int32_t _retreatAt = 0;
    ListOf<Unit> _unitsForRetreat;
    std::optional<int32_t> _lastEnergyCheck; // the energy for which _hasPerks holds
    bool _hasPerks = false;

    int32_t _asteroidId = 0, _rubinCode = 0;
    std::string _rubinHash;
    bool _isSquadWarOpponent = false;
    std::optional<bool> _isRecapturing, _zergCampaign;

    int32_t _deployedUnitsCounter = 0, _totalAvailableUnitsAtStart = 0, _currentDeployedUnits = 0;
    int32_t _aliveUnits = 0; // of the attacker, those that still wait included
    int32_t _deployedHousingSpace = 0;
    ListOf<Unit> _deployedAliveUnits;
    std::vector<ZergData> _availableDeployRuzoz;
    bool _needDeploySquad = false;
    SquadDeployData _squadDeployData;
    float effectTimeLenght = 0; // seconds
    Handle<UIBadgeWidget> badgePrefab;
    bool _newPerkCanBeDeployed = true; // false while a perk is on its way down
    std::vector<InvasionPerkDeployData> _invasionPerks;
    std::vector<CoordsPair> _defenceCampaignDeployCoords;

    int32_t _totalBuildingsCount = 0, _destroyedBuildingsCount = 0;
    // The order of these lists decides which defender reacts first.
    ListOf<AttackerBattleMapObject> _groundTurrets, _airTurrets;
    ListOf<Devastator> _devastators;
    ListOf<SentryCannon> _sentryCannons;
    ListOf<BombBattleMapObject> _bombs;
    ListOf<UnitTargeted> _healers, _defenderHealers;
    OrderedMap<int32_t, std::shared_ptr<MapObjectList>> _buildingsByClass; // Units and path maps share these lists.

    Handle<VuzovaveAnimationController> m_vuzovaveAnimationController;
    int32_t _attackerShipCardSkin = 0, _attackerShipSkinCode = -1, _attackerShipSkin2Code = -1;
    Ref<Job> _stopShipAndJoltsEffectsJob;

    bool _crystalChecked = false, _rubinChecked = false; // each drops once
    Vector3 _lastBuildingDestroyedPos;
    int32_t _lastBuildingDestroyedHeight = 0;
    Ref<Job> _crystalJob, _rubinJob;
    Handle<SceneObject> _crystalDropEffect, _crystalBubble, _rubinObj;
    std::string _rubinObjCode;

    bool _replayPaused = false, _replayPausedByUser = false, _waitingForNextDeployLog = false;
    int64_t _replayPausedTime = 0;
    float _timeScaleWas = 1;
    std::optional<int32_t> _speedBeforePause;
    int32_t _lastReplayLength = 0, _logNotChangedTimes = 0;
    std::optional<float> _lastStreamingPauseAt; // real seconds

    Ref<BattleActionBase> _actionForReplayCheck;
    int32_t _replayLengthForCheck = 0, _starsForCheck = 0, _crystalForCheck = 0;
    int32_t _mineralsForCheck = 0, _uraniumForCheck = 0, _goldOreForCheck = 0;

    BOOST_DESCRIBE_CLASS(BattleMapView, (MapView), (), (), (badgePrefab))
};

} // namespace orvanta
