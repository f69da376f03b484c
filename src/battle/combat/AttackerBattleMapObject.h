/*
 * Holds the numbers, the target, the attack state and the turret of an object that fights, with
 * virtual methods through which subclasses change them. Many getters fetch a property on first use
 * and keep it in a mutable field, and ResetCachedProperties empties part of these so that the next
 * call reads them afresh. Flags and counters, such as _burstActive and AttacksCounter, carry the
 * state of an attack from one call to the next. Splash damage is laid out in tables by cell, while
 * the turret turns on its own in a single job.
 */
#pragma once

#include "battle/combat/BattleMapObject.h"

namespace orvanta {

struct AttackInfoContainer;
class BulletLifeParticle;
class UnitPath;
struct AtCoordPair;

// A battle object that attacks: a tower, a bomb, a unit, a perk. Its states plan the calls; this class holds the
// target, deals the damage and shows the shots. Times are milliseconds, ranges are cells.
class AttackerBattleMapObject : public BattleMapObject {
public:
    using Objects = std::vector<Ref<MapObject>>;
    using Groups = std::map<int32_t, Objects>;
    using Buildings = std::map<int32_t, Ref<MapObject>>;
    using Candidates = std::vector<Handle<MapObject>>;

    static constexpr int32_t DAMAGE_REDUCTION_COEFF = 75, ID_ADD_FOR_MILITARY_BUILDINGS = 10000;
    static constexpr std::string_view STUN_EFFECT_CODE = "2010901.artillery_stun", TwoParsDots = "{0}.{1}";

    // The AI hands over the tables of the map view. Each is none until then.
    const Groups *UnitsTargets = nullptr, *SquadUnitsTargets = nullptr, *DefendersUnitsTargets = nullptr;
    // Army leaves out a null list, so a side without heroes needs no empty one.
    const Objects *AttackerHeroes = nullptr, *DefenderHeroes = nullptr;
    // One object stands under each key here, where Groups keeps a whole list under each.
    const Buildings* BuildingsTargets = nullptr;

    // ---- The numbers of the weapon: AttackerBattleMapObject.cpp

    AttackerBattleMapObject();
    ~AttackerBattleMapObject() override;
    MapObjectType GetObjectType() const override { return MapObjectType::Military; }
    bool ActiveInBattle() const override { return true; }
    void ResetCachedProperties() override;
    void Clear() override;
    void CopyTargets(AttackerBattleMapObject& receiver) const;
    // The counter has no floor, so each summoned unit that is lost should be counted down just
    // once.
    void DecrementDeployedUnits() { --_deployedUnits; }

    virtual int32_t AttackSpeed() const { return Cached(_attackSpeed, "AttackSpeed"); } // how long the shot takes
    virtual int32_t AttackDelay() const { return Cached(_attackDelay, "AttackDelay"); } // the pause after it
    // The value stands in for the property until ResetAttackSpeed or ResetCachedProperties is
    // called. Since -1 marks an empty cache, it cannot serve as a real speed.
    void SetAttackSpeed(int32_t attackSpeed) { _attackSpeed = attackSpeed; }
    void SetAttackDelay(int32_t attackDelay) { _attackDelay = attackDelay; }
    // Speed and delay are dropped together, so a caller that wants to keep one of them has to set
    // it again afterwards.
    void ResetAttackSpeed() { _attackSpeed = _attackDelay = -1; }
    float AttackTimeLenghtSec_ForRender() const;
    bool FirstAttackDelay() const { return Cached(_firstAttackDelay, "FirstAttackDelay"); }
    int32_t DelayAfterSummonedUnitAttack() const;
    // This class keeps no copy of the values that come straight from GetBuffedProperty, so they
    // are asked for at each call. A getter that uses Cached goes on giving its first answer until
    // its field is reset.
    int32_t BurstSpeed() const { return GetBuffedProperty("BurstSpeed"); }
    int32_t BurstCount() const { return GetBuffedProperty("BurstCount"); }
    int32_t TimeToDeath() const { return GetBuffedProperty("TimeToDeath"); } // seconds
    int32_t SwitchDelay() const { return Cached(_switchDelay, "SwitchDelay"); }
    int32_t SwitchPeriod() const { return GetBuffedProperty("SwitchPeriod"); }
    // Keeps the first answer that is not negative. To change where the number comes from, override
    // GetActivationTime, whose result is cached here.
    virtual int32_t ActivationTime() const;
    virtual int32_t GetActivationTime() const { return GetBuffedProperty("activate_time"); }
    int32_t TriggerTime() const { return Cached(_triggerTime, "trigger_time"); }
    virtual int32_t AttacksBeforeDie() const { return Cached(_attacksBeforeDie, "AttacksBeforeDie"); }

    virtual int32_t AttackRange() const { return CachedCells(_attackRange, "AttackRange"); }
    void SetRange(int32_t range) { _attackRange = range; } // A squared range that was asked for stays as it is.
    // Reads the same property as AttackRange but has a cache of its own, so SetRange does not
    // change it.
    int32_t RealAttackRange() const { return CachedCells(_realAttackRange, "AttackRange"); }
    int32_t MinAttackRange() const { return CachedCells(_minAttackRange, "MinAttackRange"); }
    int32_t TriggerRadius() const { return CachedCells(_triggerRadius, "trigger_radius"); }
    virtual int32_t GetAttackRangePow2() const; // the square plus one
    virtual int32_t GetMinAttackRangePow2() const;
    virtual int32_t GetAttackDistancePow2() const;
    virtual bool CanAttackAirTargets() const { return Cached(_canAttackAirTargets, "AirTargets"); }
    virtual bool CanAttackGroundTargets() const { return Cached(_canAttackGroundTargets, "GroundTargets"); }
    int32_t MaxTargets() const { return Cached(_maxTargets, "max_targets"); }

    virtual int32_t Damage() const { return Cached(_damage, "Damage"); }
    // Replaces the property until ResetDamage. Since _damage is an optional, a damage of 0 or
    // below is kept like any other and is not taken for an empty cache.
    virtual void SetDamage(int32_t dmg) { _damage = dmg; }
    virtual void ResetDamage() { _damage.reset(); }
    // The product comes before the division, and the fraction is lost: a damage of 150 with an
    // increase of 15 gives 2250 / 100 = 22.
    int32_t GetAuraDmgIncreaseVal() const override { return Damage() * _auraDmgIncrease / 100; }
    int32_t FixedSplashDamage() const;
    float BulletDamageMultiplyer() const;
    virtual int32_t BuffedBulletItemCode() const { return GetBuffedProperty("BulletItemCode"); }
    int32_t Overheat1Count() const { return Cached(_overheat1Count, "overheat_1_count"); }
    int32_t Overheat2Count() const { return Cached(_overheat2Count, "overheat_2_count"); }
    int32_t Overheat1Damage() const { return Cached(_overheat1Damage, "overheat_1_dmg"); }
    int32_t Overheat2Damage() const { return Cached(_overheat2Damage, "overheat_2_dmg"); }
    const Names& PreferedTargetBuilding() const;
    int32_t FavouriteClass() const { return GetBuffedProperty("FavouriteClass"); }
    int32_t PreferedTargetDamageMod() const { return Cached(_preferedTargetDamageMod, "PreferedTargetDamageMod"); }
    int32_t SplashRadius() const { return CachedCells(_splashRadius, "SplashRadius"); }
    // The property is that of SplashRadius, but it is read through Cached and not CachedCells. The
    // two results are kept apart and should not be swapped for each other.
    int32_t BuffedSplashRadiusForRender() const { return Cached(_buffedSplashRadiusForRender, "SplashRadius"); }
    bool SplashCoordToTarget() const { return Cached(_splashCoordToTarget, "splash_coord_to_target"); }
    virtual int32_t HealAttack() const { return GetBuffedValAsForProperty("heal_attack", "Damage"); }
    // HealAttackRadiusSqr keeps the square of the first answer, so an override whose value changes
    // later must also set _healAttackRadiusSqr back to -1.
    virtual int32_t HealAttackRadius() const { return GetBuffedProperty("heal_attack_radius"); }
    int32_t HealAttackRadiusSqr() const;
    Names GetStunAffectedClasses() const { return GetListProperty("stun_affected_classes"); }

    // ---- Targets and the attack: AttackerBattleMapObject.Attack.cpp

    MapObject* Target() const { return _target.Get(); }
    BattleMapObject* TargetAsBattleMapObject() const;
    void SetTarget(MapObject* value);
    Int2 SplashCoord() const { return splashCoord; }
    void SetNewSplashCoord(Int2 newSplashCoord) { splashCoord = newSplashCoord; }
    virtual void SetTargetAndSplashCoord(MapObject* enemy, bool notifyTargetChange);
    void SetTargetAndActivationState(MapObject& target, int64_t time);
    virtual void ResetTargetAndCoord();
    virtual void SearchForTarget();
    virtual void RemoveTarget(MapObject& target);
    virtual bool CheckTarget();
    virtual bool IsNotTargetReacheable(const MapObject* target) const;
    bool RemoveFromTargetsIfTargetIsNotReacheableOrNotOk(MapObject* target);
    MapObjectType GetFavouriteTarget() const;
    static bool TargetIsUnitAndFavourite(const MapObject* target, MapObjectType favouriteTarget);
    // Each kind of target is judged by its own property alone: a weapon with GroundTargets but no
    // AirTargets refuses a flying unit, even one within range.
    bool CanAttackTargetflyingOrGround(const MapObject& target) const {
        return target.IsFlying() ? CanAttackAirTargets() : CanAttackGroundTargets();
    }
    static Vector2 GetTrueDistance(const MapObject& enemy); // the middle of the enemy's cell
    virtual bool CheckDistanceToPosition(Vector2 pos) const;
    virtual void CheckDistanceAndSetTargetForTurret(MapObject& unit, int64_t time);
    // Does nothing by default; a subclass that has to react to a destroyed unit overrides it.
    virtual void CheckTurretOnUnitDestroyed(MapObject& /*unit*/, int64_t /*time*/) {}

    virtual void Attack(int64_t time);
    virtual void CheckAttackSelfDestruction(int64_t time);
    virtual bool ShouldStayInAttackStateIfStillHasTarget() const { return false; }
    bool BurstActive() const { return _burstActive; }
    void SetBurstActive(bool burstActive) { _burstActive = burstActive; }
    int32_t BurstAttacksCounter() const { return _burstAttacksCounter; }
    virtual void ResetBurstAttacks();
    int32_t AttacksCounterProp() const { return AttacksCounter; }
    int32_t AttacksInOneState() const { return _attacksInOneStateCounter; }
    virtual void ResetAttacksInOneState() { _attacksInOneStateCounter = 0; }
    bool DelayAttack() const { return _delayAttack; } // The pause after a shot is still to come.
    // Sets the flag and starts no clock. The caller measures the pause and has to call
    // DelayAttackEnd when it is over, or DelayAttack stays true.
    void DelayAttackBegin() { _delayAttack = true; }
    void DelayAttackEnd(int64_t /*time*/) { _delayAttack = false; }

    virtual bool Triggered() const { return _triggered; }
    virtual void SetTriggered(bool value);
    // Only raises the event; the flag behind Triggered is not changed here, so listeners should
    // not take one for the other.
    void OnTriggered() { ObjectTriggered(*this); }
    virtual void Trigger(int64_t time);
    virtual void Activate(int64_t time);
    bool DelaySwitch() const { return _delaySwitch; }
    virtual void DelaySwitchBegin(int64_t /*time*/) { _delaySwitch = true; }
    virtual void DelaySwitchEnd(int64_t /*time*/) { _delaySwitch = false; }
    // By default a switch does no more than end the delay. An override has to call DelaySwitchEnd
    // as well, or DelaySwitch stays true.
    virtual void Switch(int64_t time) { DelaySwitchEnd(time); }

    virtual void OnEnterAttackState();
    virtual void OnLeaveAttackState();
    virtual void OnEnterDefendState();
    virtual void OnLeaveDefendState();
    virtual void OnEnterActivationState();
    virtual void OnLeaveActivationState();
    void ReleaseTargetCube();

    int32_t AttacksCounter = 0; // A whole burst counts once.
    Candidates Targets;         // A turret lists the units in its range here, as they came.
    Event<MapObject&> ObjectTriggered;

    // ---- Damage, splash, healing, stun and freeze: AttackerBattleMapObject.Damage.cpp

    virtual void DealDamage(int64_t time, MapObjectType favouriteTarget);
    virtual int32_t GetDamage(MapObjectType favouriteTarget);
    int32_t GetWallDmg(const MapObject* target, int32_t dmg) const;
    void HealAllies(int64_t time);
    void HealUnitsGroup(int64_t time, const Groups* in_unitsGroup);
    void HealUnitsGroupList(int64_t time, const Objects* in_unitsList);

    // A radius or a damage of -1 means the object's own.
    virtual void FillSplashCoords(int32_t reductionCoeff, int32_t splashRadius = -1, int32_t damage = -1);
    // An override changes the damage of the splash without touching that of a direct hit; by
    // default the two start from the same number.
    virtual int32_t GetDamageForSplash() { return Damage(); }
    virtual Int2 GetSplashCoordFixed();
    virtual bool CheckIfSplashDoesntReachCoord(int32_t x, int32_t y) const;
    bool ClosestSplashCoord() const;
    // Target() may be null and is passed on unchecked; splashCoord goes along as the result to
    // fall back on.
    Int2 GetClosestCoordToSplashCoord() const { return GetClosestCoordFromTargetToPos(Target(), splashCoord); }
    Int2 GetClosestCoordFromTargetToPos(const MapObject* target, Int2 defaultResult) const;
    void ClearSplashData();
    virtual void FillTargetsForBuildingsSplash(); // A building hits the attacking army.
    virtual void FillTargetsForUnitsSplash();     // A unit hits buildings and defenders.
    void FillTargetsForBuildingsSplashForTargets(const Groups* targets);
    void FillTargetsForBuildingsSplashForTargetsLIST(const Objects* targets);
    void FillSplashBuildingsTargets(const UnitPath* unitPath);
    virtual void DealSplashDamage(int64_t time, MapObjectType favouriteTarget);
    virtual int32_t GetDamageForFavouriteTarget(int32_t dmg, const MapObject& target, MapObjectType favouriteTarget,
                                                const Names& favouriteClasses) const;
    // An empty hook, so a subclass can react to a splash without calling the base.
    virtual void OnSplashDamage(int64_t /*time*/, MapObject& /*target*/) {}

    virtual void StunTarget(int64_t time, const Names& stunAffectedClasses, BattleMapObject* target,
                            Vector3 attackerPos);
    virtual bool SetToDisruptedState(std::vector<AtCoordPair> coords, Vector3 attackerPosition, bool canMove);
    void FreezeMilitaryBuilding(int64_t time, MapObject* target);
    void TryApplyKronosAttackPerk(int64_t time);
    static std::vector<Int2> GetPathBresenham(Int2 from, Int2 to, bool includeFrom, int32_t maxPath,
                                              const Callback<bool(Int2)>& stopFilter = {});

    // ---- How an attack looks, and its bullets: AttackerBattleMapObject.Bullets.cpp

    void SetupCurrentAttackInfo(bool in_isForFlyingTarget) const;
    void TrySetupCurrentAttackInfo() const;
    std::shared_ptr<AttackInfoContainer> CreateAttackInfo(bool in_isForFlyingTarget) const;
    void BeforeGameObjectChanged() override;
    int32_t NumberOfBullets() const;
    virtual int32_t BulletCode() const;
    std::string BulletMovementAlgortihmName() const;
    int32_t BulletDelayMS() const;
    float BulletsInterval() const;
    bool DoNotCutoffBulletLifetime() const;
    bool RandomizeBulletsCoords() const;
    bool IsParticleBullet() const;
    bool DamageEffectOnEnterAttack() const;
    bool FireOnGround() const;
    bool LockAnyRotationDamage() const;
    bool LockVerticalRotationDamage() const;
    bool ActivateAttackTransformsSeparated() const;
    std::string DamageEffectName() const;
    Transforms ShotPoints() const;
    Transforms AttackTransformsContinuous() const;
    Transforms AttackTransformsEveryAttack() const;
    int32_t LastShotPointIndex() const { return _lastShotPointIndex; }
    bool SupportVerticalStacking() const;

    void CreateBullets();
    virtual void AfterCreateBullets() {}
    Ref<ModelMovementAlgorithm> GetBulletMovementAlgorithm() const;
    // Belongs together with GetBulletDestinationSpecial, which by default returns the value it was
    // given. Overriding this flag alone therefore supplies no new destination.
    virtual bool BulletDestinationSpecial() const { return false; }
    virtual Vector3 GetBulletDestinationSpecial(Vector3 defaultValue, int32_t /*bulletIndex*/) { return defaultValue; }
    void ReleaseParticleBullet();
    bool UseBulletsVsAir() const override;
    Vector3 GetDeployVec() const; // Bullets that are objects of their own start here.
    Transform* TargetDamagePoint() const;
    Vector3 TargetDamagePosition() const;
    void ScaleLaserToTarget(Transform* laser) const;

    // ---- Effects of attacks and states: AttackerBattleMapObject.Effects.cpp

    void InstantiateDamageEffect(Vector3 targetPos, int32_t id, Transform* ownerTransform = nullptr,
                                 float time_to_live_external = 0, bool prolongEffect = false,
                                 std::string_view effectName = {});
    virtual void InstantiateDamageEffectAnyway(bool useInPos = false, Vector3 inPos = {},
                                               Transform* targetTransform = nullptr, bool prolongEffect = false);
    void DamageEffectOnAttack();
    virtual Quaternion GetDamageEffectRotation(Vector3 in_targetPos) const;
    // Forwards to a virtual method, so overriding ApplyAttackEveryAttackEffect changes this path
    // too.
    void ApplyRepeatableEffects() override { ApplyAttackEveryAttackEffect(); }
    void DisableRepeatableEffects() override;
    virtual void ApplyAttackEveryAttackEffect();
    void RestartAttackEffect();
    virtual void DisableAttackEveryAttackEffects();
    virtual void DisableAttackContinuousEffects();
    static void EnableArrayOfTransforms(Transforms transforms);
    static void DisableArrayOfTransforms(Transforms transforms);
    void EnableCurrentStateEffects() override;
    void DisableCurrentStateEffects() override;
    virtual void CreateGroundEffect();
    virtual void SetRadiusToGroundEffect(Handle<SceneObject> /*in_effect*/) {}
    int32_t MarkerOnGroundEffectCode() const;
    int32_t MarkerOnGroundEffectVersion() const;
    bool GroundEffectOnActivation() const;
    void MoveModel() override;
    void LiftDownDestroy();
    // Both conditions must hold, so a destroyed object on the ground is refused, and so is a
    // flying one that still lives.
    virtual bool CanLiftDownDestroy() const { return IsDestroyed() && IsFlying(); }

    // ---- The turning of a turret, which is only to be seen: AttackerBattleMapObject.Turret.cpp

    void RotateWithVerticalCheckTo(Quaternion targetDirHorizontal, Quaternion targetDirVertical);
    virtual void RotateHorizontalTo(Quaternion targetDir);
    virtual void RotateVerticalTo(Quaternion targetDir);
    virtual void RotateTurretTo(Vector3 position);
    // A subclass that overrides only the overload taking a position hides this one by the rules of
    // C++, unless it brings it back with a using declaration.
    void RotateTurretTo(Quaternion rotation, Quaternion previousVerticalRotation);
    virtual Vector3 GetPositionToRotateFrom(Transform* fromTransform) const;
    virtual Quaternion GetTargetRotation(Transform* fromTransform) const;
    virtual void StartRotatingToTarget();
    virtual Routine RotateTurretToTargetRoutine();
    // The routine that follows a target asks this before every step; the first false ends it and
    // leaves the turret as it last stood. An override decides how long the target is followed.
    virtual bool KeepTurretRotation() const { return HasLiveTarget(); }
    virtual void RotateTurret(int64_t time);
    virtual Routine RotateTurretFixedSpeedRoutine(Vector3 position);
    // Takes a moment on the battle clock, the one that GameObjectState::Now() reads, and not a
    // length of time.
    virtual void RotateTurretForTime(int64_t at);
    // Here timeMS is a length that is added to the present moment: 500 at a clock of 10000 ends
    // the turn at 10500.
    virtual void RotateTurretForTimeAndPos(int64_t timeMS, Vector3 direction, bool rotateCanBeStopped);
    virtual Routine RotateTurretForTimeRoutine(int64_t at, Quaternion targetRotation);
    // A moment, not a length: a last action at 10000 with an activation time of 1500 gives 11500.
    virtual int64_t GetRotateAt() const { return LastActionAt + ActivationTime(); }
    virtual void StopRotating();
    virtual bool TurretRotationAroundOnIdle() const;

protected:
    enum class Side { Attackers, Defenders };
    // The damage is stored beside the victim, so a later change to the cell tables does not alter
    // a hit that is already listed.
    struct SplashVictim {
        Ref<BattleMapObject> Object;
        int32_t Damage = 0; // of its cell
    };

    struct Effect { // Describes an effect of the pool that goes back by itself.
        std::string Code, Version = "1";
        Vector3 Position;
        Quaternion Rotation;
        int32_t TargetId = 0;
        Transform* Follows = nullptr;
        std::string Sound;
        float Seconds = 0; // 0 leaves the time to its template.
        bool Prolong = false;
        Callback<void(Handle<SceneObject>)> OnShown;
    };

    // For an attacker IsDefender is false, so EnemySide is Defenders and Army(EnemySide()) lists
    // the defending units and heroes.
    static Side SideOf(bool defender) { return defender ? Side::Defenders : Side::Attackers; }
    Side OwnSide() const { return SideOf(IsDefender()); }
    Side EnemySide() const { return SideOf(!IsDefender()); }
    // These give the lists of an army in the order of the rules: units by code, those of the squad, then the heroes.
    std::vector<const Objects*> Army(Side side) const;
    static std::vector<const Objects*> Lists(const Groups* groups);

    // The null check must come first, as an object without a target is an ordinary case.
    bool HasLiveTarget() const { return Target() && Target()->CanBeTarget(); }
    void DropLostTarget();
    static bool AddOnce(Candidates& list, MapObject& object);
    void NotifyTargetChange();
    void WarnOfForeignTarget() const;
    bool AimsAtBattleObject() const; // Any other target is reported.
    // A limit below 1 means no limit. With a limit of 3, two attacks give false and the third
    // gives true; the comparison also holds if the counter has run past the limit.
    bool AttacksAreSpent() const { return AttacksBeforeDie() >= 1 && AttacksCounter >= AttacksBeforeDie(); }
    void SelfDestroy(int64_t time);
    Objects FirstTargets(int64_t count) const; // A victim that falls leaves `Targets`, so a volley walks this copy.
    void ReturnToTarget(MapObject* target);    // None leaves it without one.
    void StrikeTarget(MapObject& target, int64_t time, MapObjectType favouriteTarget); // one of several

    bool IsFavourite(const MapObject* target, MapObjectType favouriteTarget) const;
    int32_t AgainstTarget(int32_t dmg, MapObjectType favouriteTarget) const; // weighs favourites and walls
    int32_t AgainstType(int32_t dmg, const MapObject& target, MapObjectType favouriteTarget) const;
    int32_t AgainstClass(int32_t dmg, const MapObject* target, const Names& favouriteClasses) const;
    Hit DirectHit(int32_t damage, int64_t time) const;
    Hit SplashHit(int32_t damage, int64_t time) const;
    bool HasCell(const MapObject& unit) const; // A unit without one is reported.
    void AddSplashTarget(MapObject& target, Int2 cell);
    // A victim's own explosion may reach back and refill the tables, so a splash walks this copy of them.
    std::vector<SplashVictim> SplashVictims(bool byDeployTime = false) const;
    bool IsOutsideWiderSplash(int32_t x, int32_t y, int32_t extra) const; // the splash ends at x² + y² = r² + extra

    // Each comparison counts as 0 or 1, so the difference is -1, 0 or 1: a way of (-4, 7) becomes
    // (-1, 1), and a zero stays 0.
    static Int2 Signs(Int2 way) { return {(way.x > 0) - (way.x < 0), (way.y > 0) - (way.y < 0)}; }
    static void ShowEffect(const Effect& effect);
    void EnableEffectsOutsideAttack();
    void SetYawNodes(const Quaternion& rotation);
    Transform* YawNode() const;
    Transform* PitchNode() const;
    static bool SameRotation(const Quaternion& a, const Quaternion& b);
    static float AngleBetween(const Quaternion& a, const Quaternion& b);
    static Quaternion TurnTowards(const Quaternion& from, const Quaternion& to, float maxDegrees);
    // The dot product is the squared length, so the limit is a length of about 0.00001. Such a
    // vector has no usable direction for LookRotation, which is why callers stop there.
    static bool IsNearlyZero(const Vector3& v) { return Dot(v, v) < 9.9999994e-11f; }
    Routine TurnAtFixedSpeed(Quaternion target);

    int32_t _deployedUnits = 0; // units that it summoned and that are alive
    int32_t _burstAttacksCounter = 0, _attacksInOneStateCounter = 0;
    bool _burstActive = false, _delayAttack = false, _delaySwitch = false, _triggered = false;
    // In these fields -1 means not asked yet. They are mutable because const getters fill them, so
    // even const calls on one object must not run on two threads at once.
    mutable int32_t _attackSpeed = -1, _attackRange = -1, _healAttackRadiusSqr = -1;
    // An empty optional means not asked yet, which leaves every number free as a value. The
    // squares are built from the ranges and have to be dropped when a changed range is to count.
    mutable std::optional<int32_t> _damage, _attackRangePow2, _attackDistancePow2;

    Int2 splashCoord;
    Vector3 _lastSplashCoord;
    std::optional<int32_t> _squareRadius;
    OrderedMap<Int2, int32_t> _splashCoords; // the damage of each cell that the splash reaches
    // Sorts the candidates by cell, so the damage for a cell in _splashCoords can be matched with
    // those who stand there.
    OrderedMap<Int2, Candidates> _targetsCoords;
    // The pointer serves as a key only and does not keep the object alive, so an entry must not be
    // followed once its object may be gone.
    OrderedMap<const MapObject*, Int2> _addedObjects; // the cell at which each was placed
    // The elevation used when a turret is turned to a point or spins idly. It lasts from one turn
    // to the next, and a default value makes SpinWhileIdle work it out.
    Quaternion _upQuaternion;

private:
    struct BulletAim {
        Vector3 Destination;
        Transform* Followed = nullptr;
    };

    void CountShot();
    void LogAttack(int64_t time, bool splash) const;
    void AttackTarget(int64_t time, MapObjectType favouriteTarget);
    void AttackWithSplash(int64_t time, MapObjectType favouriteTarget);
    void ShowTargetCube(const MapObject& enemy);
    int32_t DamageOfRing(int32_t ring, int32_t reductionCoeff, int32_t damage) const;
    void HandOverPendingShot();
    const AttackInfoContainer& AttackLook() const;
    std::optional<BulletAim> AimBullet(int32_t index);
    void LaunchBullet(int64_t delay, int64_t arrival, Transform* shotPoint, const BulletAim& aim);
    void StartRotation(Routine routine);
    Routine SpinWhileIdle();

    Handle<MapObject> _target;
    // As above, -1 stands for an empty cache. ActivationTime tests for any negative number, so a
    // negative property would be fetched again at each call.
    mutable int32_t _attackDelay = -1, _switchDelay = -1, _activationTime = -1, _triggerTime = -1;
    mutable int32_t _realAttackRange = -1, _minAttackRange = -1, _triggerRadius = -1, _preferedTargetDamageMod = -1;
    // Both come from one property, but ResetCachedProperties empties only the first.
    mutable int32_t _splashRadius = -1, _buffedSplashRadiusForRender = -1;
    // Optionals are used here, so a property that is 0 or -1 is still cached after the first
    // request.
    mutable std::optional<int32_t> _delayAfterSummonedUnitAttack, _maxTargets, _fixedSplashDamage, _attacksBeforeDie;
    mutable std::optional<int32_t> _overheat1Count, _overheat2Count, _overheat1Damage, _overheat2Damage;
    // Squared from MinAttackRange, without the extra one that the attack range gets.
    mutable std::optional<int32_t> _minAttackRangePow2;
    // Three states are needed: yes, no and not asked yet. A plain bool could not tell the last two
    // apart.
    mutable std::optional<bool> _firstAttackDelay, _canAttackAirTargets, _canAttackGroundTargets, _splashCoordToTarget;
    // PreferedTargetBuilding returns a reference into this field, so resetting it would leave
    // callers with a dangling one.
    mutable std::optional<Names> _preferedTargetBuilding;
    mutable std::optional<MapObjectType> _favouriteTarget;

    // One look for targets on the ground and one for those in the air, each empty until it is
    // made.
    mutable std::shared_ptr<AttackInfoContainer> _groundAttackInfo, _airAttackInfo;
    // A raw pointer that owns nothing: the container it points at has to be kept alive elsewhere,
    // and the pointer must be cleared or moved before that container goes.
    mutable const AttackInfoContainer* _currentSetAttackInfo = nullptr;
    Handle<BulletLifeParticle> _bulletLifeParticle;
    // The first two start at -1, so LastShotPointIndex gives -1 before a shot point has been used,
    // and a caller must not take that as an index.
    int32_t _bulletLifeParticleCode = -1, _lastShotPointIndex = -1, _lastActivatedIndex = 0;
    float _destroyAnimationTime = 0, _destroyDownTime = 0, _destroyHeight = 0;
    Handle<SceneObject> _targetCube;
    // Holds at most one turn. StopRotating empties it, and the destructor kills whatever is still
    // in it.
    Ref<Job> _rotateTurretJob;
    // Tells whether RotateTurretForTimeAndPos may cut short the turn in progress. It starts as
    // true, so the first request is not held back. StartRotation does not look at it, so the other
    // ways to start a turn replace the running one regardless.
    bool _rotateCanBeStopped = true;
};

} // namespace orvanta
