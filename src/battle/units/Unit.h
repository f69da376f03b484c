/*
 * Holds the deploy, path, target, buff, hero and model state of a moving battle object, and
 * declares the virtual methods by which its kinds differ. Deploying comes first: the deployed
 * flag, the deploy time and UnitIndex are what later questions about the unit and its order rest
 * on. A stored Path with _pathIndex then carries it from cell to cell, the target methods narrow
 * candidates down by distance, and the buff methods change damage and speed by percent. Many
 * values read from the configuration are kept in mutable fields, so const getters can fill them on
 * first use. Others follow the unit through events, which pass the unit itself.
 */
#pragma once

#include "battle/ai/AIAction.h"
#include "battle/combat/AttackerBattleMapObject.h"
#include "engine/base/Random.h"
#include "visuals/selection/IDamageHighlightUser.h"

namespace orvanta {

class Bullet;
class HeroPerk;
class Perk;
class ReplicantPerk;
// The fixed underlying type makes these enums complete enough to be stored by value below without
// their definitions. The definitions must name the same type, or the program does not compile.
enum class BUFF_HIGHLIGHT_TYPE_ENUM : int32_t;
enum class UnitLogAction : int32_t;

// A perk leaves this record on a unit. The unit applies it anew before each of its actions.
struct ApplyPerkData {
    Handle<Perk> PerkInstance;
    int64_t ExpiredAt = 0;
    Callback<void(MapObject&)> PerkMethod;
};

// Everything that moves or is cast: units, heroes, drones, perks and bullets. The rules know only its cell; where its
// model stands between cells decides nothing. What sets a kind apart stands in kinds/.
class Unit : public AttackerBattleMapObject, public IDamageHighlightUser {
public:
    // The bases lie 10000 apart, so a number made by adding an index stays in its own band only
    // while the index is under 10000: 10000 + 9999 is 19999, but 10000 + 10000 is already the base
    // of the next band.
    static constexpr int32_t DEFENDERS_ID_ADD = 10000, DEFENDER_HERO_ID_ADD = 20000, ATTACKER_HERO_ID_ADD = 30000,
                             SUMMONED_UNIT_ID_ADD = 40000, DEFENDER_UNIT_ID_ADD = 50000;
    static constexpr std::string_view MOVE_SPEED_PROPERTY = "MoveSpeed";
    static constexpr std::string_view SummonedUnitsCountFieldName = "summoned_units_count";
    static constexpr std::string_view StartingToLoadUnitAddressablesFormat =
        "InstantiateUnitAsync -> starting to load addressables, unit code: {0}, _instanceCode: {1}, type: {2}";
    // The four cells that share a side with the middle one, starting at y - 1. No diagonal cell is
    // among them, nor the middle itself.
    static constexpr std::array<Int2, 4> DeployOffsets{{{0, -1}, {1, 0}, {0, 1}, {-1, 0}}};

    // ---- Sides, deploy and end: Unit.cpp

    Unit();
    ~Unit() override;
    MapObjectType GetObjectType() const override { return MapObjectType::Unit; }
    ObjectPrefabType GetPrefabType() const override;
    BudgetType BugdetCode() const override;
    bool IsHero() const { return AttackerHero || DefenderHero; }
    // The side follows from flags alone. A unit with none of the three set counts as an attacker,
    // so whoever creates a defender must set its flag before the side is asked for.
    bool IsDefender() const override { return DefenderUnit || DefenderSquadUnit || DefenderHero; }
    // This is false outside a battle or replay even for a defender, so it cannot stand in for
    // IsDefender where only the side matters.
    bool IsOpponent() const override { return IsBattleOrReplay() && IsDefender(); }
    bool NotDeployIgnoreAndDefender() const override { return !IsDefender() && !DeployIgnore; }
    bool IsPerk() const { return GetObjectType() == MapObjectType::Perk; }
    virtual bool IsHeroPerk() const { return false; }
    virtual bool ShouldLog() const { return !IgnoreAIInStateMachine; }
    virtual bool DontAddToLostUnits() const { return _dontAddToLostUnits; }
    void SetDontAddToLostUnits(bool value) { _dontAddToLostUnits = value; }
    // This asks through the virtual method, so an override counts as much as the stored flag. An
    // attacking hero and a unit with DeployIgnore are left out whatever the flag says, while a
    // defending hero is not left out by its role.
    bool ShouldAddToLostUnits() const { return !DontAddToLostUnits() && !AttackerHero && !DeployIgnore; }
    // The offset sets groups of units apart and UnitIndex orders them inside a group. Units with
    // the same offset and the same index share an id, so the index has to be given out before
    // anything sorts by it.
    int32_t GetAISortId() const override { return UnitIndex + GetAISortIdOffset(); }
    int32_t GetAISortIdOffset() const;

    bool IsDeployed() const { return _isDeployed; }
    void SetIsDeployed(bool value);
    // Both halves are needed: a unit still waiting for its deploy is not destroyed either, and a
    // destroyed one can still carry the deployed flag.
    bool DeployedAndAlive() const { return _isDeployed && !IsDestroyed(); }
    int64_t DeployTime() const { return _deployTime; }
    void SetDeployIndex(Int2 cell);
    void DeployWithCheck(int64_t time);
    virtual void Deploy(int64_t time);
    virtual void LogDeployAction(int64_t time);
    // With no attackedId the action is logged with -1, as UnitTargeted does for a step, which has
    // no opponent.
    void LogAct(int64_t time, UnitLogAction action, int32_t attackedId = -1) const;
    // The field behind it is optional, so an idle time of 0 can be told from one not read yet.
    // UnitTargeted takes a value below 1 to mean that the unit need not wait at all.
    virtual int32_t AfterDeployIdleTime() const { return Cached(_afterDeployIdleTime, "AfterDeployIdleTime"); }
    virtual void SetStateAfterDeployed();
    virtual void LeaveAttackState();
    void SetInstantiateOnDeploy(bool value) { _instantiateOnDeploy = value; }
    void SetAttackerCodeForStats(int32_t code) { _attackerCodeForStats = code; }

    void StartCasting(int64_t time);
    virtual void CastPerk() {}
    virtual int32_t PerkCastDurationMs() const { return Cached(_perkCastDurationMs, "perk_cast_duration"); }
    virtual void SetStateAfterCasting(int64_t time);
    virtual void AfterCastUnitPerk() {}
    void PlanExternalAction(int64_t time, AIAction::Method action); // follows the unit's own next action

    // An override has to call this one or raise Moved itself, otherwise the listeners of the event
    // learn nothing of the step. The same holds for OnUnitAttack and OnAttack.
    virtual void OnUnitMoved() { Moved(*this); }
    virtual void OnUnitAttack() { OnAttack(*this); }
    void OnLeavingPosition(Int2 cell) { LeavingCurrentPosition(*this, cell); }
    void OnMovingToPosition(Int2 cell) { MovingToPosition(*this, cell); }
    void OnUnitHide(int64_t time) { UnitHide(*this, time); }
    void OnUnitUnhide(int64_t time) { UnitUnhide(*this, time); }
    void OnUnitRetreated() { Retreated(*this); }
    void SetShield(int64_t time); // Nobody can aim at the unit until the shield is reset.
    void ResetShield(int64_t time);

    void SetRetreatTime(int64_t time) { _retreatTime = time; }
    void Retreat(int64_t time);
    void InstatiateRetreatEffect() override;
    void OnDestroyed(int64_t time) override;
    void Clear() override;
    void ResetCachedProperties() override;
    bool HasAliveUnits(const Objects& list) const;
    virtual bool CheckAlly(const Unit& /*unit*/) const { return true; }

    int32_t UnitIndex = 0; // The deploy numbers the units of each side.
    int32_t SquadId = -1;
    bool SquadUnit = false, AttackerHero = false;
    bool DefenderSquadUnit = false, DefenderUnit = false, DefenderHero = false;
    bool DeployIgnore = false; // The battle itself brought the unit, not the player.
    bool SummonedUnit = false, SummonedByHero = false;
    Handle<MapObject> Summoner;
    std::optional<Vector3> VectorDeployPosition;
    std::optional<AtCoordPair> MoveToAfterDeployPosition;
    std::optional<int32_t> DeathEffectId;

    Callback<bool(Unit&, int64_t)> OnCheckDeploy; // When it answers false, the unit stays away.
    Event<MapObject&> Moved, OnAttack;
    Event<MapObject&> Deployed, Retreated;
    Event<MapObject&, Int2> LeavingCurrentPosition, MovingToPosition;
    Event<MapObject&, int64_t> UnitHide, UnitUnhide;

    // ---- Paths and steps: Unit.Movement.cpp

    virtual bool NeedPath() const { return GetProperty("need_path"); }
    // At 250 a unit covers 2.5 cells a second, which is 400 ms for one cell. A value given to
    // SetMoveSpeed takes the place of the configured one until ResetMoveSpeed empties the field.
    int32_t MoveSpeed() const { return Cached(_moveSpeed, MOVE_SPEED_PROPERTY); } // 100 is one cell a second.
    void SetMoveSpeed(int32_t speed) { _moveSpeed = speed; }
    void ResetMoveSpeed(int64_t /*time*/ = 0) { _moveSpeed.reset(); }
    int32_t DefaultMoveSpeed() const;
    virtual bool WallsAreWalkable() const { return Cached(_wallsAreWalkable, "WallsAreWalkable"); }
    virtual bool MoveThroughtWalls() const { return false; }
    bool IsAboveWall() const { return _aboveWall; }

    // Although const, an override may do work that lasts: UnitTargeted plans its step here and
    // keeps it in a mutable field. Code that only wants to look should call GetNextPoint.
    virtual Int2 NextPoint() const;
    virtual Int2 GetNextPoint() const { return NextPoint(); } // never plans a step
    // An empty path gives a default Int2, whose Inited is false. Test that flag before using the
    // cell, because the coordinates alone do not tell "no path" from a real cell.
    Int2 FinalPoint() const { return Path.empty() ? Int2() : Path.back(); }
    virtual bool IsEndOfPath() const;
    // True from the last cell of the path onwards: with 5 cells, index 3 gives 4 >= 5, false, and
    // index 4 gives 5 >= 5, true. An empty path also counts as ended, since 1 >= 0.
    bool IsEndOfPathNextPoint() const { return _pathIndex + 1 >= std::ssize(Path); }
    virtual bool CanMove() const { return !IsEndOfPath(); }
    static std::string PathToString(std::span<const Int2> path);

    void BuildPath(bool force);
    void PathChangedHandler();
    virtual bool ShouldGetNewPath();
    // UnitTargeted overrides this with an empty body and works out single steps in NextPoint, so a
    // request for a path leaves its Path as it was.
    virtual void GetNewPath();
    std::vector<Int2> GetNewPathInternal(bool& pathIsValid);
    Int2 GetPriorityPoint();

    virtual bool CanMoveBattle();
    virtual bool SpecialCanMove(MapObjectType nextPointType) const;
    virtual void ApplyMovingToTypeEffect(MapObjectType originalType);
    int32_t GetLogicalDistance(bool visual) const;
    int64_t GetMovePeriod(bool visual) const;
    virtual void MoveToNextPoint(int64_t time);
    virtual void MoveToNextExternalPoint(int64_t time);
    virtual void MoveToNextPointBuilder(int64_t time);

    int32_t AttackDistance() const;
    int32_t GetAttackDistancePow2() const override;
    virtual int32_t GetAttackDistanceByIndexPow2() const;
    virtual bool CanAttackFromPathIndex() const;
    virtual bool IsEndOfPathAndCheckAttack();
    bool CanAttackFinalTargetForPosition(Int2 position);
    MapObject* GetObjectForPosition(int32_t x, int32_t y);
    // The result is squared: from (0, 0) to (3, 4) it is 25, not 5. Compare it with other squares
    // such as GetAttackDistancePow2, not with AttackDistance. The order of near and far stays the
    // same, and no root is needed.
    int32_t GetDistanceToPos(Int2 pos) const { return Position().GetDistanceSquared(pos); }
    bool BresenhamLineContainsObjects(int32_t xStart, int32_t yStart, int32_t xEnd, int32_t yEnd,
                                      const MapObject* exceptObj) const;
    bool IsCurrentPositionOccupied() const;

    MapObject* UnitMilitaryBase() const { return _unitMilitaryBase.Get(); }
    void SetUnitMilitaryBase(MapObject* base);
    void UpdateMilitaryBaseCoords();
    void AddToMilitaryBase();
    virtual Int2 GetRallyPosition(); // unset: the unit has nowhere to go
    virtual void ReadyToRoam(int64_t time);
    void BuildPath(Int2 destination);
    std::vector<Int2> CreatePath(Int2 destination, UnitPath& pathMap) const;

    // _pathIndex counts into this list. Whoever replaces the cells must set the index to match, or
    // the tests for the end of the path answer for the old way.
    std::vector<Int2> Path;
    Int2 ExternalNextPoint; // A push or a stun moves the unit here.
    bool NeedNewPath = true, UpdateMilitaryBaseWhenArrived = false;

    // ---- Targets: Unit.Targets.cpp

    void SearchForTarget() override;
    void SetSplashCoord();
    virtual void TargetUpdateBubble(MapObject& target);
    void Attack(int64_t time) override;
    bool CheckDefendersAndAttackIfPossible();
    virtual bool IgnoreDefenders();
    virtual bool IsHealer() const { return false; }
    virtual bool CanAttackTarget() const;
    // Reading clears the flag, so one attack is answered once: the first call gives true and the
    // next gives false until the flag is set again. To look without using it up, read
    // AttackedByDefender.
    virtual bool GetAttackedByDefenderAndReset() { return std::exchange(AttackedByDefender, false); }
    void IncreaseUnitVersusUnitRange();

    bool FilterTarget(const MapObject& target) const; // true: the target is left out
    virtual bool CheckBuilding(const MapObject& /*target*/) const { return true; }
    // The base accepts every target. UnitTargeted narrows this to targets it can walk to or at
    // least take a step towards, and applies it to splash damage too.
    virtual bool CheckUnit(const MapObject& /*target*/) const { return true; }
    int32_t CheckAndSaveMinDistanceTarget(int32_t minDistance, MapObject& target);
    // Takes the smallest distance found so far and returns the one to pass on, so several lists
    // can be searched one after another as if they were one. Starting each list from FarAway would
    // lose the comparison between lists.
    virtual int32_t SetMinDistanceTargetLIST(int32_t minDistance, const Objects* targets);
    virtual int32_t SetMinDistanceTarget(int32_t minDistance, const Groups* targets);
    int32_t SetMinDistanceTargetForBuildings(int32_t minDistance, const Buildings* targets);

    void InitFavourites();
    bool HasFavouriteTargetByClass();
    MapObject* GetUnitFavouriteTarget();

    virtual bool SaveControlTarget(MapObject& target, int64_t targetTill, bool showSpecialBubble);
    bool HasControlledTarget(); // forgets a target that has gone
    virtual void ClearControlledTarget() { ControlTarget = {}; }
    virtual void ControlTargetCheckNoTarget() {}
    void ResetControlledTarget();
    void ResetControlledTargetOnCooldown(int64_t time);
    void SelectControlledTarget(int64_t time);
    void SelectPriorityPoint(int64_t time);
    // By default the unit goes on as if it had just been deployed, so an override of
    // SetStateAfterDeployed also decides what happens after control.
    virtual void AfterSelectControlledTarget(int64_t /*time*/) { SetStateAfterDeployed(); }

    Handle<MapObject> ControlTarget; // A perk sends the unit against it.
    bool AttackedByDefender = false;
    int32_t HealersCount = 0;
    int64_t PrismaticAttackActiveTill = 0; // No perk heals the unit until then.

    // ---- Buffs, auras and the boost of a hero: Unit.Buffs.cpp

    void AddPerkData(Perk& perk, int64_t expiredAt, Callback<void(MapObject&)> perkMethod);
    void CheckAndAndApplyBuffsAndDebuffs(int64_t time) override;
    void ResetDamageAndSpeed();
    int32_t DamageIncrease() const;
    int32_t MoveSpeedIncrease() const;
    // The product is formed before the division, so small values keep their bonus: 15 with 10
    // percent is 15 + 150 / 100 = 16, whereas dividing first would add 0. The fraction is cut off
    // towards zero, and dmg * DamageIncrease() must fit into 32 bits.
    virtual int32_t GetBuffedDamage(int32_t dmg) const { return dmg + dmg * DamageIncrease() / 100; }
    // A negative increase slows the unit: 130 at -25 percent is 130 - 3250 / 100 = 130 - 32 = 98.
    // At -100 percent the speed is 0, so a caller that divides by the result has to allow for
    // that.
    virtual int32_t GetBuffedSpeed(int32_t speed) const { return speed + speed * MoveSpeedIncrease() / 100; }
    virtual bool HasAura() const { return false; } // Whoever overrides GetDamageAfterResist says so here.
    int32_t ApplyAuraEffect(int32_t damage) override;
    virtual bool IgnoreAllDamage() const { return false; }
    int32_t BoostTill() const override;
    int32_t GetHeroLevel(bool resetCache = false) const override;
    static int32_t GetHeroBoostedLevel(const Unit& unit);

    // ---- What several kinds and perks do: Unit.Abilities.cpp

    int32_t SplashRadiusForDamageOnDeath() const;
    int32_t DamageOnDeath() const { return GetBuffedValAsForProperty("DmgOnDeath", "Damage"); }
    virtual int32_t BuildingFreezeTimeOnDeath() const;
    virtual int32_t GetBuildingFreezeTimeOnDeathWithOverrides() const { return BuildingFreezeTimeOnDeath(); }
    float GetBuildingFreezeTime() const; // seconds
    void DealDamageOnDestroyInternal(int64_t time, int32_t reductionCoeff);
    void SpawnOnDestroyed(int64_t time);
    static void CheckSeeresSphereDestroyed(const Unit& unit); // Its summoner may call another.
    static const std::vector<Int2>& GetSpherePoints(int32_t radius);
    void DeployMorosSphere(int64_t time, int32_t spheresCount);
    void MorosSphereInstantiateSpecial(Int2 position, int64_t instantiateTime);
    bool ShouldUpdatePosition() const override;
    virtual void ClearSwitchStateEffect() {}

    // ---- What attacking and defending heroes share: Unit.Heroes.cpp

    virtual int32_t PerkCode() const { return GetBuffedProperty("perk_code"); }
    bool PerkPopup() const;
    virtual int32_t GetPerkPropertyInt(std::string_view key) const;
    int32_t GetDeployedUnitCode() const { return GetPerkPropertyInt("summoned_units_class_id"); }
    int32_t GetDeployedUnitCount() const { return GetPerkPropertyInt(SummonedUnitsCountFieldName); }
    // Stores the code as found at this moment. SummonedUnitsCode does not follow a later change of
    // the perk until this is called again.
    void SetDeployedUnitCode() { SummonedUnitsCode = FindSummonedUnitsCode(); }
    void HeroCreateBullet(int64_t time, std::optional<int32_t> bulletItemCode = {});
    void HeroOnDestroyed(int64_t time) { SpawnOnDestroyed(time); }
    void SetHeroPerkEffect(const HeroPerk* perk, bool enable);
    int64_t GetDeployTimeOnPerkCast(bool forceTime, int64_t time) const;
    void DeployUnits(bool forceTime, int64_t time);
    // This perk is nothing more than a deploy of units, so a change to DeployUnits changes it as
    // well.
    void CastPerkAtlas(bool forceTime, int64_t time) { DeployUnits(forceTime, time); }
    void CastPerkKratos(bool forceTime, int64_t time);
    int32_t GetHeliosBulletFromHeroDamage(int32_t multiplier, std::optional<int32_t> ccLevel = {}, bool force = false);

    bool HeroPerkUsed = false;
    int32_t SummonedUnitsCode = 0, HeliosBulletFromHeroDamageBuffed = 0;
    Handle<ReplicantPerk> HeliosReplicantPerk;

    // ---- The model: Unit.View.cpp

    std::string FindPrefabCode(bool buildingProcessPrefab) const override;
    Names GetPrewarmLabels() const override;
    std::vector<UnitParams> GetChildrenParams() const override;
    virtual Task<> SetupUnitView(Int2 position, CancellationToken cancellationToken);
    void AfterInstantiate() override;
    void ResetGameObjectItems() override;
    void ReleaseGameObject(bool immediate, bool forceDelete = false) override;
    void EnableCurrentStateEffects() override;
    void DisableCurrentStateEffects() override;
    void CheckShadows() { CheckShadowImpl(); }
    void Sit(bool /*down*/, bool /*smooth*/) {}
    bool NeedDeployEffect() const { return true; }
    void MakeDeployVFX();
    // An exact point wins over the cell. Only when none is set does the model appear at the point
    // made from Position().
    Vector3 GetDeployPositionVec() const { return VectorDeployPosition.value_or(Position().ToVector3_XZ()); }
    void SetupHPBubble();
    bool CanAutoremoveHitpointBubbleOnTimeout() const override { return !SquadUnit && !AttackerHero && !IsEnemy(); }
    float DamagePointRadius() const override { return 0.25f; }

    int32_t UnitSize() const;
    const Vector3& PositionOffset() const { return _positionOffset; }
    void SetPositionOffset(const Vector3& offset) { _positionOffset = offset; }
    virtual void UpdatePositionOffset(bool deploy);
    virtual Vector3 GetPositionWithOffset() const { return GetPositionWithOffsetByPosition(Position()); }
    Vector3 GetPositionWithOffsetByPosition(Int2 position) const;
    // Goes through GetNextPoint, not NextPoint, because placing the model must not make a
    // UnitTargeted plan a step. With no step planned yet, the cell passed on is unset.
    Vector3 GetNextPositionWithOffset() const { return GetNextPositionWithOffsetGeneral(GetNextPoint()); }
    Vector3 GetNextPositionWithOffsetGeneral(Int2 nextPos) const;
    Vector3 GetDestinationWithPointHeight(Int2 destination, Vector3 point) const;
    Vector3 GetStartPoint() const override { return GetPositionWithOffset(); }
    void SyncModelPositionWithPosition() override {} // The model walks there by itself.
    void SyncModelPositionWithPositionOnce() { SyncModelPositionWithGivenPositionOnce(Position(), /*force=*/false); }
    void SyncModelPositionWithGivenPositionOnce(Int2 position, bool force);
    void SetSummonerTransformParams();
    virtual void InitUnitMovementAlgorithm();
    void UnitCheckMovementRotation();
    void RotateModelInstant(Vector3 in_targetPos);
    void RotateModelWithTargetCheck(Vector3 instantPos);
    virtual void RandomRotate();
    virtual Vector3 GetRotateTo();

    // ---- Flashes and glows: Unit.Highlight.cpp

    DamageAndBuffHighlightController* DamageAndBuffHighlightControllerInstance() const override;
    void SetDamageAndBuffHighlightControllerInstance(std::shared_ptr<DamageAndBuffHighlightController> own) override;
    bool AllowDamageHighlight() const override { return m_allowDamageHighlight; }
    void SetAllowDamageHighlight(bool allow) override { m_allowDamageHighlight = allow; }
    bool AllowDamageRimHighlight() const override { return m_allowRimHighlight; }
    void SetAllowDamageRimHighlight(bool allow) override;
    void ApplyDamageHighlighEffectImpl() override;
    void ClearDamageHighlighEffectImpl() override;
    void SetBuffImpl(const HighlightColorPair& in_buffCulminationColor,
                     const HighlightColorPair& in_buffAmbientColor) override;
    void StopBuffImpl() override;
    void ApplyBuffHiglightEffect(BUFF_HIGHLIGHT_TYPE_ENUM type, bool withListAdd);
    void ReleaseBuffHiglightEffect(BUFF_HIGHLIGHT_TYPE_ENUM type);
    void ReleaseAllBuffHiglightEffects();
    void CheckLvlRimColor();
    // Tells whether units of this configuration glow by their level, and how.
    static bool IsLvlRimHiglightUsed(const Dictionary& in_properties, BUFF_HIGHLIGHT_TYPE_ENUM& out_type);
    void ApplyUniversalDamageEffect(Vector3 damageCenterPos, int32_t attackerCode, int32_t damage) override;
    static bool DefenceDoesntApplyDamageEffect(int32_t attackerCode);
    static bool IsDamageOverTime(int32_t attackerCode);

    // ---- Models push each other aside, in thousandths of a cell: Unit.Crowd.cpp

    int32_t GetMass() const { return GetMassCached > 0 ? GetMassCached : ReadMass(); }
    // Here 0 is a valid stored value, unlike for the mass: a model may have no radius, and only a
    // negative number leads to ReadRadius.
    int32_t GetRadius() const { return GetRaduisCached >= 0 ? GetRaduisCached : ReadRadius(); }
    Int2 GetVisualPosition() const;
    const Vector3& VisualPositionOffset() const { return _visualPositionOffset; }
    void applyForce(Int2 int2);
    void applyForce(Vector3 vector3, bool external);
    void limitForce(bool outOfMap, float deltaTime, bool limitSpeed);
    void toCellBorder();
    static float borderize(float f);

    Int2 totalForce{0, 0};
    Vector3 externalForce;
    int32_t MoveSpeedLimiter = 10;

protected:
    // The start for a search of the nearest: a real distance is smaller, so the first candidate
    // replaces it. Do not add to it, since it is the largest int32_t and the sum would overflow.
    static constexpr int32_t FarAway = std::numeric_limits<int32_t>::max();

    void MarkDeployed(int64_t time);
    void TakeUnitIndex(int64_t time);
    void CreateView(Int2 position, bool instantiateInPosition, Callback<void()> shown = {});
    void LogDeploy(int64_t time, int32_t heroId, int32_t perkUnitCode) const;
    UnitPath* OwnPathMap() const;
    // One map serves the units in common, hence static. It may be null, and UnitTargeted tests for
    // that before each use.
    static UnitPath* GeneralPathMap();
    void StepAlongPath();
    Int2 NeighbourCell(int32_t index) const; // goes round the eight neighbours, the straight ones first
    bool CanBeFought(const Unit& unit) const;
    static bool PhysicsIsOn();
    // The same UnitIndex gets the same place each time, with no chance involved: with 4 places,
    // index 6 takes place 2, and index 4 begins again at place 0. The span must not be empty,
    // because its size is the divisor.
    Vector3 PlaceByNumber(std::span<const Vector3> places) const {
        // size() is unsigned, so a negative index would turn into a huge number before the
        // remainder is taken. Raising it to 0 first gives such a unit the first place.
        return places[std::max(UnitIndex, 0) % places.size()];
    }
    // The result refers to an element inside the list, so the list must outlive it; a temporary
    // list would leave the reference dangling. An empty list has no element to give and must not
    // be passed.
    template <class T> static const T& AnyOf(const std::vector<T>& list) { // No battle may draw this way.
        return list[Random::Range(0, static_cast<int32_t>(list.size()))];
    }
    void FaceTheWay();
    void TurnSmoothly(bool fromCurrentRotation);

    int32_t ReadPerkProperty(ConfigSections section, std::string_view key) const;
    int32_t FindSummonedUnitsCode() const;
    Bullet* SummonBullet(int32_t code, int64_t time, bool defender);
    bool FireFromShotPoint(int32_t code, int64_t time, bool defender); // false: no bullet came of it
    void FireArcBullet(int32_t code, int64_t time, int64_t setupTime, Int2 firstTarget);
    bool IsUnderAura(const MapObject* obj, int32_t radiusSqr) const;
    void HeliosDealDamage(int64_t time, bool defender);
    void HeliosCreateBaseBullet(int64_t time, bool defender, std::optional<int32_t> bulletItemCode);
    void HeliosSetDamage(int32_t dmg);
    void HeliosResetDamage() { HeliosBulletFromHeroDamageBuffed = 0; }
    void HeliosOnDestroyed(int64_t time);

    Vector3 _positionOffset; // The model stands so far from the middle of its cell.
    int32_t _attackerCodeForStats = -1;

private:
    void ShowDeploy();
    UnitPath* ForcedPathMap() const;
    UnitPath* PathMapInUse();
    void NoticeLastWave();
    void AnswerDefenders();
    bool BeginControl(); // false: the order is dropped
    Routine MorosSphereInstantiateSpecialRoutine(Int2 position, int64_t instantiateTime);
    Task<> CreateViewAsync(Int2 position, Callback<void()> shown);
    Task<Handle<SceneObject>> LoadUnitView(Vector3 point, CancellationToken token);
    void LimitPush(float deltaTime);
    int32_t ReadMass() const;
    int32_t ReadRadius() const;

    bool _isDeployed = false, _instantiateOnDeploy = true, _dontAddToLostUnits = false;
    int64_t _deployTime = 0, _retreatTime = 0;
    // These mark "not read yet" by a starting value instead of an empty optional. They are mutable
    // because getters such as PerkCastDurationMs are const and still have to store what they read.
    mutable int32_t _perkCastDurationMs = -1, _splashRadiusForDmgOnDeath = -1, _unitSize = 0;
    // Optional keeps a stored 0 apart from a value not yet read, which a plain number starting at
    // 0 could not do.
    mutable std::optional<int32_t> _afterDeployIdleTime, _buildingFreezeTimeOnDeath, _heroLevel;
    std::optional<int32_t> _heliosBulletFromHeroDamage;

    int32_t _pathIndex = 0;
    bool _checkPathEveryMove = false, _aboveWall = false;
    // SetMoveSpeed writes into the same field that holds the speed once read, so emptying it drops
    // both a set speed and a remembered one.
    mutable std::optional<int32_t> _moveSpeed, _defaultMoveSpeed;
    mutable std::optional<bool> _wallsAreWalkable;
    mutable int32_t _attackDistance = -1, _attackDistanceByIndexPow2 = -1;
    Handle<MapObject> _unitMilitaryBase;
    std::vector<Int2> _militaryBaseCoords;

    int64_t _targetTill = 0;
    bool _targetWas = false;
    // Shared ownership keeps the list alive for whichever holder stays longest, and a removal made
    // by one holder is seen by the other.
    std::shared_ptr<Objects> _favourites; // The battle view takes fallen buildings out of this list.

    std::vector<ApplyPerkData> _buffsData;
    bool _buffsSorted = false;
    mutable int32_t _damageIncrease = 0, _moveSpeedIncrease = 0;

    Ref<Job> _beforeInstantiateSpecialJob;
    std::shared_ptr<DamageAndBuffHighlightController> _highlightController;
    bool m_allowDamageHighlight = true, m_allowRimHighlight = true;
    std::vector<BUFF_HIGHLIGHT_TYPE_ENUM> m_appliedBuffHiglightEffectList;
    BUFF_HIGHLIGHT_TYPE_ENUM m_lastAppliedBuffHiglightEffectType{};
    mutable int32_t GetMassCached = -1, GetRaduisCached = -1;
};

// This is As<Unit> for loops over candidates: the kind of an object tells it several times faster than a cast.
inline const Unit* AsUnit(const MapObject* object) {
    if (!object) return nullptr;
    // The kind alone decides. A class that derives from Unit but reports another kind gets null
    // here, so a new kind of unit has to be added to the test below.
    const MapObjectType type = object->GetObjectType();
    const bool isUnit = type == MapObjectType::Unit || type == MapObjectType::Perk || type == MapObjectType::Drone;
    // static_cast checks nothing at run time. An object that reports one of these three kinds
    // without deriving from Unit would lead to undefined behaviour.
    return isUnit ? static_cast<const Unit*>(object) : nullptr;
}
inline Unit* AsUnit(MapObject* object) {
    // The inner cast picks the const overload; without it this function would call itself without
    // end. Taking const away again is allowed, because the caller's pointer was not const.
    return const_cast<Unit*>(AsUnit(static_cast<const MapObject*>(object)));
}

} // namespace orvanta
