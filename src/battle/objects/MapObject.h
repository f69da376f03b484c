/*
 * Splits a thing on the map into logic that can run alone and a view that can be replaced beneath
 * it. The world supplies plain numbers, an id, a code, a state and an end time, and the
 * configuration supplies an item; state objects, destinations and hit points are kept beside them,
 * and the view's parts are reached through handles. Kinds of objects differ by overriding virtual
 * methods, many of which do nothing or give a neutral answer here. Construct has to supply the
 * services first. Values that are costly to read sit in mutable caches, so a change of item calls
 * for a reset.
 */
#pragma once

#include "battle/objects/MapObjectGrid.h"
#include "battle/objects/MapObjectType.h"
#include "battle/objects/ObjectActionTimePair.h"
#include "battle/objects/TransformParams.h"
#include "config/GlobalConstants.h"
#include "config/Names.h"
#include "core/values/Int2.h"
#include "engine/base/Event.h"
#include "engine/base/Value.h"
#include "engine/base/tasks/Task.h"
#include "model/world/CostValueType.h"
#include "scripting/lua/ICacheable.h"

namespace orvanta {

class AIAction;
class Animation;
class AnimationClip;
class AppGlobalState;
class BackPlateBuffRenderHelper;
class BackPlateBuffRenderMgr;
class BackplatePlatformViewController;
class BackPlateRenderMgr;
class BubblePosition;
class BuildsiteProperties;
class ConfigQueryHelpers;
class EffectsControllerBase;
class GameCameraSwitchCameraSignal;
class GameObjectState;
class GraphicSettingsMgr;
class Job;
class LandSkinsHelper;
class LibModel;
class LinkTransformHelper;
class LocalBuffData;
class LocalBuffs;
class LODScript;
class MapObjectCachedValueSource;
class MapObjectFactory;
class Material;
class ModelMovementAlgorithm;
class NameLevelBubble;
class ObjectProperties;
class ObjectPropertiesCommon;
class ProgressBubble;
class ProgressBubblePosition;
class SceneObject;
class SelectionWidthHeight;
class Texture;
class Texture2D;
class Transform;
class UpgradeBubblePosition;
class UpgradeBubbles;
class VfxHolder;
struct UnitParams;
struct VectorQuaternionPair;
enum class BACKPLATE_STATE_ENUM : int32_t;
enum class BACKPLATE_TYPE_ENUM : int32_t;
enum class BudgetType : int32_t;
enum class CameraMode : int32_t;
enum class ConfigSections : int32_t;
enum class CrystalType : int32_t;
enum class ObjectPrefabType : int32_t;

// Anything that stands on a map: a building, an obstacle, an asteroid, a unit, a bullet. It is the logic of that thing
// and the link to at most one view, and works the same without one. The map view that made it ends it with Clear.
// Each section below is defined in the file that it names; README.md tells the life of an object.
class MapObject : public RefCounted, public ICacheable {
public:
    using Names = std::vector<std::string>;
    using Transforms = std::span<const Handle<Transform>>;
    using TransformParams = orvanta::TransformParams;
    using MapObjectDelegate = Event<MapObject&>;
    enum class RootObjectActiveState : int32_t { DISABLE = 0, ENABLE = 1 };
    // LiftUp passes the first value and LiftUpHigh the second, which is also what SetDeleted(true)
    // ends up using.
    enum class LiftUpType : int32_t { DragObjectOnMap = 0, HideWhileBaseEdit = 1 };
    enum class HideFlyingPlatformType : int32_t { INSTANT = 0, WAIT_BACKPLATE_LOADED = 1 };
    enum class UNIT_SHADOW_ENUM : int32_t {
        LITE_GROUND_FORCES_SHADOW = 0,
        HEAVY_GROUND_FORCES_SHADOW = 1,
        LITE_FLIGHT_FORCES_SHADOW = 2,
        HEAVY_FLIGHT_FORCES_SHADOW = 3
    };

    // ---- Identity and life: MapObject.cpp

    MapObject();
    // Has to be defined in MapObject.cpp, as does the constructor: _localBuffs is a unique_ptr to
    // a class that is only declared here, and deleting it needs the full type.
    ~MapObject() override;
    // A copy would carry an ObjTimePair whose Obj still points at the original.
    MapObject(const MapObject&) = delete;
    // Second half of the construction. The services are kept as plain pointers, so they must
    // outlive the object, and until this has run the pointers are null and methods that use them
    // must wait.
    void Construct(MapObjectFactory& mapObjectFactory, MapObjectCachedValueSource& valueSource,
                   BackPlateRenderMgr& backplateRender, BackPlateBuffRenderMgr& backplateBuffRender,
                   GraphicSettingsMgr& graphicSettingsMgr, orvanta::AppGlobalState& appGlobalState,
                   orvanta::UpgradeBubbles& upgradeBubbles, orvanta::LandSkinsHelper& landSkinsHelper,
                   ConfigQueryHelpers& configQueryHelper, orvanta::LibModel& libModel);

    int32_t ObjectId() const { return _objectId; } // its key in the world's "map"; units get theirs from the view
    // Changes the number alone. A container that holds the object under its former id is not
    // updated here.
    void SetObjectId(int32_t id) { _objectId = id; }
    int32_t Code() const { return _code; }
    // Stores the code and nothing more: it neither calls OnCodeChanged nor resets a cache, so a
    // Width or ClassId that was read before stays as it was.
    void SetCode(int32_t code) { _code = code; }
    int32_t GetCode() const override { return _code; }
    int32_t GetMapId() const override { return _objectId; }
    virtual std::string GetCodeForRendererInfo() const; // of the model on its info card
    const std::vector<int32_t>& Modules() const { return _modules; }
    // Raises ModulesChanged at each call, also when the list is the same as before. Handlers run
    // after the new list is in place, so they can read it from the object.
    void SetModules(std::vector<int32_t> modules);
    bool MayHaveBuffPlates() const { return _hadModules; } // it has carried a module at some time
    virtual MapObjectType GetObjectType() const { return MapObjectType::Unknown; }

    bool IsDestroyed() const { return _isDestroyed; } // in battle; handles still find the object
    // Sets the flag and raises nothing. The Destroyed event comes from OnDestroyed, whose body in
    // MapObject.cpp does not set this flag itself, so the two have to be kept in step by whoever
    // ends the object.
    void SetIsDestroyed(bool value) { _isDestroyed = value; }
    void SetDestroyed() { _isDestroyed = true; }
    virtual bool IsHidden() const { return _isHidden; }
    virtual void SetIsHidden(bool value) { _isHidden = value; }
    // Asks the virtual IsHidden and not the field, so a kind that works out its hiding in another
    // way stops being a target without overriding this too.
    virtual bool CanBeTarget() const { return !_isDestroyed && !IsHidden(); }
    virtual bool NotDeployIgnoreAndDefender() const { return true; }
    virtual bool ActiveInBattle() const { return false; }
    bool Deleted() const { return _deleted; } // taken off the map in the base editor
    void SetDeleted(bool value);
    // Gives a three-way result of -1, 0 or 1. A sort that wants a less-than must therefore test
    // for a result below 0; used directly as a bool, -1 and 1 would both count as true.
    static int32_t CompareUnitsByDeployTime(const MapObject& first, const MapObject& second);

    virtual void OnUnitDeployedNotIgnore();
    // The damage effects are applied first and the Attacked handlers run after them, with the
    // damage and time passed on unchanged.
    void OnAttacked(int32_t dmg, int64_t time);
    // An override has to call this version, or MapObjectLifeTimeToken stays live, the effects
    // controller is not told and the Destroyed handlers never run. What a kind merely wants to
    // tidy up fits better in CleanOnDestroyed, which is called just before the event.
    virtual void OnDestroyed(int64_t time);
    virtual void CleanOnDestroyed() {}
    virtual void CacheForBattle() {}
    virtual void OnCodeChanged() {}
    virtual void OnSwitchAttackType() {}
    virtual void SetDefenders(const std::map<int32_t, std::vector<Ref<MapObject>>>& /*defenders*/) {}
    virtual void Clear();
    // The part of Clear that takes away highlights, bubbles, plates and the buffs given to others.
    // It neither cancels a token nor stops the timer, so the object can go on living afterwards.
    void ClearWithoutReleasingMapObject();
    // Cancels the four sources and stops there: the timer and the visible parts are not touched,
    // unlike in Clear. It is also the one of the two that ends MapObjectDestroyToken.
    virtual void ClearDestroy();

    ConfigSections ConfigSection{};
    Handle<MapObject> Owner; // who fired this bullet or perk
    int32_t ZergCellId = 0;

    Event<MapObject&> ObjTouched, ModulesChanged, UnitDeployedNotIgnore, ControlPerkUsed;
    // Raised as the last step of OnDestroyed. By then the lifetime token is cancelled and
    // CleanOnDestroyed has run, so a handler must not count on anything that those take away.
    Event<MapObject&, int64_t> Destroyed;         // time
    Event<MapObject&, int32_t, int64_t> Attacked; // damage, time

    // Work ends with the object, with its destroy effects, with its destruction, or with the present view.
    CancellationToken MapObjectToken, MapObjectDestroyToken, MapObjectLifeTimeToken, GameObjectToken;
    const CancellationToken& GameObjectLifetimeToken() const { return GameObjectToken; }
    // Cancels the work of the former view before it makes a new source. Once the object itself is
    // cancelled it returns false and leaves no source behind.
    bool CreateGameObjectCts();
    bool CheckGameObjectCtsExists(CancellationToken& token); // false: the object has been cleared
    // For work that must stop with the view and also on a signal of its own. The caller owns the
    // source that it gets in cts and releases it with ReleaseCts; on false that source is empty.
    bool CreateLinkedCtsToGameObjectCts(const CancellationToken& token, CancellationSource& cts);
    static void ReleaseCts(CancellationSource& cts); // cancels and forgets it
    // These four empty the source but leave the token field beside it as it is, now cancelled. Of
    // the four sources, the view's is the one that CreateGameObjectCts can make anew.
    void ReleaseGameObjectCts() { ReleaseCts(_ctsGameObject); }
    void ReleaseMapObjectCts() { ReleaseCts(_cancellationTokenSource); }
    void ReleaseMapObjectDestroyCts() { ReleaseCts(_ctsMapObjectDestroy); }
    void ReleaseMapObjectLifeTimeCts() { ReleaseCts(_ctsMapObjectLifeTime); }

    // ---- Configuration, kinds and skins: MapObject.Properties.cpp

    Dictionary* Properties() const { return _properties.get(); } // its item of the configuration; never none
    void SetProperties(Ref<Dictionary> item);
    // Buffs and scripts play no part in this number. Use GetBuffedProperty where the player's
    // bonuses have to count.
    int32_t ItemInt(std::string_view key, int32_t defaultValue = 0) const; // straight from Properties
    std::string ItemText(std::string_view key, std::string_view defaultValue = {}) const;

    // The scripts compute these values. All but the raw ones include the player's buffs.
    bool GetProperty(std::string_view key, bool defaultValue = false) const;
    bool GetBoolRawValue(std::string_view fieldName, bool defaultValue = false) const;
    int32_t GetBuffedProperty(std::string_view fieldName, int32_t defaultValue = 0) const;
    int32_t GetRawValue(std::string_view fieldName, int32_t defaultValue = 0) const;
    Names GetListProperty(std::string_view key) const;
    std::string GetStringProperty(std::string_view key, std::string_view defaultValue = {}) const;
    bool IsPropertyOverwritten(std::string_view key) const;
    int32_t GetBuffedValAsForProperty(std::string_view key, std::string_view buffedPropertyKey,
                                      int32_t defaultValue = 0) const;
    void CacheConfigs(int32_t at, bool reset);
    void ClearConfigCache();
    virtual void ResetCachedProperties();

    // -1 stands for not read yet, so the first call goes to ReadClassId and ResetClassId forces
    // another read. SetClassId puts in a value that then wins over the configuration until the
    // next reset.
    int32_t ClassId() const { return _classId != -1 ? _classId : ReadClassId(); }
    void SetClassId(int32_t classId) { _classId = classId; }
    void ResetClassId() { _classId = -1; }
    // Starts at 0, so the first call reads the item: a configured 3 is stored and returned from
    // then on, and a missing entry counts as 1. A configured 0 is returned as 0 but never counts
    // as stored, so it is read again at each call.
    int32_t Width() const { return _width >= 1 ? _width : _width = ItemInt("Width", 1); }
    int32_t Height() const { return _height >= 1 ? _height : _height = ItemInt("Height", 1); }
    // The optional keeps a cached false apart from a value that was not read yet. A plain bool
    // would ask the scripts again for each object that stays on the ground.
    bool IsFlying() const { return _isFlying ? *_isFlying : _isFlying.emplace(GetProperty("IsFlying")); }
    int32_t UnlockerCode() const;
    bool ReleaseGoEvenBeforeFinishLastAction() const;

    const Names& Classes() const { return _classes; }
    bool HasClass(std::string_view word) const;
    bool UpgradeOrUpgShipClass() const;
    bool IsZergBuilding() const { return IsZergBuilding(_classes); }
    // Works on a bare list of classes, so it can also be asked about an item for which no object
    // exists. The member form passes the object's own list.
    static bool IsZergBuilding(std::span<const std::string> classes);
    bool IsSpecialEventBuilding() const { return IsSpecialEventBuilding(_classes); }
    static bool IsSpecialEventBuilding(std::span<const std::string> classes);
    bool IsCCCannon() const { return HasClass(ObjectClasses::CommandCenterCannon); }
    bool IsStatue() const { return HasClass(ObjectClasses::Statue); }
    static bool IsAsteroid(const Dictionary* itemConfig);
    static bool IsItBomb(const Dictionary* config);
    bool IsCannon() const;
    bool IsCommandCenter() const;
    virtual bool IsSquad() const;
    virtual bool IsSquadCannon() const { return false; }
    bool IsSquadCannonInBattleOrReplay() const { return IsSquadCannon() && IsBattleOrReplay(); }
    bool IsAtlas() const;
    bool IsVoded() const;
    bool IsPrometheus() const;
    bool IsDroneBay() const;
    bool IsShipClass() const;
    static bool IsObstacle(int32_t classId);
    bool IsSpaceportStorage() const { return IsSpaceportStorageByClassId(ClassId()); }
    static bool IsSpaceportStorageByClassId(int32_t classId);
    // These three go by GetObjectType, which answers Unknown here. They turn true only for a kind
    // that overrides it, whatever its configuration says.
    bool IsWall() const { return GetObjectType() == MapObjectType::Wall; }
    bool IsHeroplace() const { return GetObjectType() == MapObjectType::Heroplace; }
    bool IsDecor() const { return GetObjectType() == MapObjectType::Decor; }
    virtual bool IsLaboratory() const { return false; }
    bool DoNotCreateInBattle() const;
    bool IgnoredInBattle() const;
    virtual bool SkipInBattle(); // also takes the plate of a skipped object away

    // By default whatever stands on the map in a battle or replay counts as the opponent's. A kind
    // that the attacker brings along has to override this.
    virtual bool IsOpponent() const { return IsBattleOrReplay(); }
    bool IsBattleOrReplay() const;
    int32_t WorldValue(std::string_view key) const; // of its entry in "map" of the model's current world
    virtual int32_t GetDirectionAngle() const;      // degrees
    virtual float GetForwardAngle() const { return 0; }

    // An item without the entry counts as level 0.
    int32_t GetLevel() const { return ItemInt("level"); }
    int32_t GetMaxLevel() const;
    virtual std::string GetStringLevel() const; // stands after its name; begins with a blank
    virtual int32_t GetHeroLevel(bool /*resetCache*/ = false) const { return 0; }

    // A single list for the whole program and not a constant: a change reaches the objects of each
    // kind that keeps the getter below. The getter hands out a copy, so callers can't alter the
    // list through it.
    static Names PossibleSpawnConfigNames; // keys of the configuration that may name a unit
    virtual Names GetPossibleSpawnConfigNames() const { return PossibleSpawnConfigNames; }
    virtual std::vector<UnitParams> GetChildrenParams() const;
    std::optional<UnitParams> CreateUnitParams(int32_t code, bool isOpponent, int32_t skinClass,
                                               int32_t skinCode) const;

    virtual void Initialize(const Dictionary& objData); // the factory's last step: skin and module of the world entry
    static int32_t GetSkinCode(int32_t skinClass);
    void SetSkinCode(int32_t skinClass, int32_t skinCode, bool raiseSkinChanged);
    virtual void SetupSkinOverridePrefabCode(const Dictionary& skinConfig);
    virtual void OnSkinChanged() {}
    void SetModuleOverridePrefabCodeByClassId(int32_t moduleCardClassId);
    bool SetModuleOverridePrefabCode(int32_t moduleCode);
    void SetModulesOverridePrefabCode(std::span<const int32_t> modulesCodes);
    virtual std::string FindPrefabCode(bool buildingProcessPrefab) const;

    int32_t SkinCode = 0, SkinClass = 0;
    std::string OverridePrefabCode, ModuleOverridePrefabCode; // models in place of its own; "" for none

    // ---- States, the AI and the timer: MapObject.States.cpp

    int32_t State() const { return _state; } // the world's number, see ObjectStates
    // Overload for the plain number, easily mixed up with the one that takes a state object. It
    // leaves ObjState as it was, so after this call the number and the state object may disagree
    // until the latter is set too.
    void SetState(int32_t state) { _state = state; }
    GameObjectState* ObjState() const { return _objState.get(); }
    GameObjectState* PreviousState() const { return _previousState.get(); }
    // True when the state is one of the listed classes or derived from one; without a state, or
    // with an empty list, it is false. GameObjectState is only declared here, so a file that uses
    // this must include its header and those of the states.
    template <class... States> bool ObjStateIs() const { return (... || dynamic_cast<States*>(ObjState())); }
    template <class T> bool RealStateIs() const { // what the world says, whatever a battle has made of it
        return dynamic_cast<T*>(RealState()) != nullptr;
    }
    void SetState(Ref<GameObjectState> newState, bool doNotRaiseEvent = false);
    void SetObjState(Ref<GameObjectState> newState); // This and the next four neither leave nor enter.
    void SetAttackState();
    void SetMovingState();
    void SetDeadState();
    void SetWaitingState();
    virtual void SetStoppedState();
    virtual Ref<GameObjectState> GetObjStateBasedOnState(bool realState);
    virtual void SetObjStateBasedOnState();
    virtual void ReadyForNormalState(int64_t time);
    bool RealStateIsNormal() const;
    bool RealStateIsWorkingProcessState() const;
    bool ObjStateIsNormal() const;
    bool IsGeneralAttackState() const;
    bool IsGeneralMovingState() const;
    virtual bool ShouldUpdatePosition() const { return IsGeneralMovingState(); }
    virtual void OnStateChanged();
    virtual void EnterSwitchState() {}
    virtual void LeaveSwitchState() {}
    virtual void OnWaitWithTicksStateTick(int64_t /*time*/) {}
    virtual void CheckAndAndApplyBuffsAndDebuffs(int64_t /*time*/) {}
    virtual bool HasWaitAfterDeathTime(float& waitTime) const; // seconds
    virtual bool IgnoreResChangedSound() const { return false; }
    virtual bool IgnoreBrokenStateSoundOnEnter() const { return false; }
    virtual bool IgnoreBrokenStateSoundOnLeave() const { return false; }

    // Added to the id for sorting in the AI: object 12 gets 1012. As long as ids are not negative,
    // the numbers below 1000 stay free for kinds that override GetAISortId.
    static constexpr int32_t BUILDINGS_ID_ADD = 1000;
    virtual void Update(int64_t at, bool checkAt);
    virtual BudgetType BugdetCode() const;
    virtual int32_t GetAISortId() const { return _objectId + BUILDINGS_ID_ADD; }
    virtual void OnAttackPlanned(int64_t at, MapObject* target);
    virtual bool CallEachUpdateTillDestroyed() const { return false; }
    bool FinishLastAction() const { return _finishLastAction; }
    void SetFinishLastAction(bool value) { _finishLastAction = value; }
    virtual bool ReleaseEvenBeforeFinishLastAction() const { return ReleaseGoEvenBeforeFinishLastAction(); }
    void ResetActionAndLastTime();

    void EnqueueExternalAIAction(Ref<AIAction> action);
    bool HasQueuedExternalActions() const { return !QueuedExternalAIActions.empty(); }
    void ClearQueueExternalActions();
    Ref<AIAction> DequeueExternalAIAction(); // the earliest that is due; later ones that are due are dropped
    void CheckAndExecuteQueuedExternalAction();

    int32_t At() const { return _at.value_or(0); } // server second at which its pending process ends
    void SetAt(int32_t at);
    // The base version is what raises AtChanged, so an override that does not call it silences the
    // listeners.
    virtual void OnAtChanged() { AtChanged(); }
    int32_t GetDueTime() const;
    void StartTimer();
    // Has to happen before the object goes, since the timer's routine points at it without keeping
    // it alive. Clear calls it, and the destructor kills the job once more for objects that were
    // never cleared.
    void KillTimer();
    virtual void ExecuteOnFinish(bool process);
    static int32_t GetProcessTimeWithTimeBoost(int32_t configTime, bool isOpponent);

    bool IgnoreAIInStateMachine = false; // its plans are never queued
    bool ActionPlanned = false;          // the AI queue holds an entry of it
    // The constructor points its Obj at this object, so the pair must not be used after the object
    // is gone.
    ObjectActionTimePair ObjTimePair;
    Ref<AIAction> NextAction, LastAction, LastDequeuedAction;
    int64_t LastActionAt = 0;
    // With this order the earliest action sits at the back of the vector, where it can be taken
    // off without moving the others. Inserting at the wrong place would break the choice made by
    // DequeueExternalAIAction.
    std::vector<Ref<AIAction>> QueuedExternalAIActions; // planned by others, the latest first
    // Held by Ref, so that the other object can't be freed while it waits for its turn.
    Ref<MapObject> ObjectForSingleAction;               // its next action runs once inside this object's Update
    Ref<ModelMovementAlgorithm> Function;
    std::vector<Ref<ModelMovementAlgorithm>> BulletFunctions;

    Event<> StateChanged, AtChanged;
    // One event shared by all objects, unlike StateChanged just above. A handler has to look at
    // its argument to see whose state changed, and it stays subscribed after that object is gone.
    static inline Event<MapObject&> MapObjectStateChanged;

    // ---- Cells, destinations and parents: MapObject.Cells.cpp

    virtual Int2 Position() const { return _position; } // the cell in the middle of its footprint
    virtual void SetPosition(Int2 position);            // the model follows
    // Writes the cell and nothing else: neither PreviousPosition nor the model changes. Use
    // SetPosition when the object is really meant to move on the screen.
    void SetPositionOnly(Int2 pos) { _position = pos; }
    Int2 PreviousPosition() const { return _previousPosition; }
    virtual void SyncModelPositionWithPosition();
    bool PositionHasChanged(std::string_view mapSection) const;

    // What is not strict has a margin of one cell.
    static bool CoordIsInsideObject(Int2 objectPosition, Int2 coord, int32_t width, int32_t height, bool strict);
    bool CoordIsInsideObject(Int2 coord, bool strict) const;
    static void GetRect(Int2 pos, Int2& leftCorner, Int2& rightCorner, int32_t width, int32_t height, bool strict);
    void GetRect(Int2 pos, Int2& leftCorner, Int2& rightCorner, bool strict) const;
    static std::vector<Int2> GetObjectCoords(int32_t width, int32_t height, Int2 position);
    std::vector<Int2> GetObjectCoords() const;
    std::vector<Int2> GetObjectCoordsWithEdgeOffset(int32_t in_edgeOffset) const;
    std::vector<Int2> GetCircleCoords(int32_t lowBorder, int32_t highBorder, int32_t mapOffset) const;
    virtual std::vector<Int2> GetHeightSpecialCoords() const { return {}; }
    virtual std::vector<Int2> GetWalkableCoords() const { return {}; }

    static Vector3 GetFixedPosition(Int2 position, int32_t width, int32_t height); // the middle of a footprint
    Vector3 GetFixedPosition() const;
    virtual Vector3 GetStartPoint() const { return GetFixedPosition(); }
    virtual Vector3 GetTutorialPosition() const { return GetFixedPosition(); }
    virtual Int2 GetEntrancePoint() const;
    virtual Int2 UpdateRallyPosition(Int2 rallyPosition, bool setWithinWalkableBorders) const;
    virtual Int2 UpdateRallyPositionForDrone(Int2 rallyPosition) const { return rallyPosition; }

    const Vector3& DestinationXZ() const { return _destinationXZ; }
    void SetDestinationXZ(const Vector3& destination);
    const Vector3& DestinationY() const { return _destinationY; }
    void SetDestinationY(const Vector3& destination);
    // A value set here, or a destination set by the next method, stands in for the computed one;
    // passing std::nullopt takes it away again.
    void SetNextAtForced(std::optional<int64_t> at) { _nextAtForced = at; }
    void SetNextDestinationForced(std::optional<Vector3> destination) { _nextDestinationForced = destination; }
    void FixPosition();
    Vector3 RealDestination() const;
    virtual float GetMovingSpeed(bool /*up*/) const { return 0.2f; } // seconds in which a lift eases
    virtual void OnObjectStateActionPlanned(int64_t nextActionAt);
    static bool ValidatePosition(const Vector3& vector);
    // Rejects NaN and both infinities. The destination height starts as Nowhere, which is
    // infinity, so an unset height fails this test as well.
    static bool FloatIsValid(float value) { return std::isfinite(value); }

    void SetParent(MapObject* parent); // its model then follows the parent's

    bool PositionCanBeEdited() const;
    static bool PositionCanBeEditedInternal(int32_t classId);
    static bool PositionCanBeEditedByCode(int32_t code);
    std::string GetEditTag(bool& hasModuleTag) const;
    std::string GetSortAttribute() const;

    virtual bool ShowRadius() const;
    virtual float GetMaxDiameter() const; // cells
    virtual float GetMinDiameter() const;
    virtual std::string GetRadiusPrefabCode() const { return GlobalConstants::RadiusPrefabCode; }

    bool DestinationYUpdated = false;
    // Ground place and height are separate destinations with separate events. A child listens to
    // both of its parent's, so it can follow a lift without being told of a move on the ground,
    // and the other way round.
    Event<MapObject&> DestinationXZChanged, DestinationYChanged;
    // The way up is a Handle and the way down below a Ref. Were both a Ref, parent and child would
    // keep each other alive, and reference counting could not free them.
    Handle<MapObject> Parent;
    std::vector<Ref<MapObject>> Children;

    // ---- Hit points, buffs, boost and freeze: MapObject.Buffs.cpp

    virtual int32_t HP() const;
    // Takes the number as it comes: there is no limit at 0 or at the maximum and no event here, so
    // a caller has to see to both.
    virtual void SetHP(int32_t hp) { _hp = hp; }
    // Goes back to the marker for not read, which is the lowest int32_t. Zero would not do as a
    // marker, since it is a real number of hit points.
    void ResetHitpoints() { _hp = Unread; }
    // Looked up at each call with the buffs of the moment, so it can change under a fight. It
    // belongs to the present item; MaxHP is the one that takes an upgrade into account.
    int32_t HPMax() const { return GetBuffedProperty("Hitpoints"); }
    int32_t MaxHP() const; // while it is upgraded, that of the level before
    // The default knows no resistance and gives the damage back unchanged, whoever deals it.
    virtual int32_t GetDamageAfterResist(MapObject* /*obj*/, int32_t damage) { return damage; }

    void AddLocalBuff(const Ref<LocalBuffData>& buff, int64_t time);
    void RemoveLocalBuff(const Ref<LocalBuffData>& buff, int64_t time);
    void UpdateHpBuff();
    bool UnderDroneBayBuff() const { return m_underDroneBayBuff; }
    void SetUnderDroneBayBuff(bool value);
    // Clears the flag without the other work of SetUnderDroneBayBuff. It suits a moment when the
    // effect of the buff is already gone and only the mark is left.
    void ResetUnderDroneBayBuffFlag() { m_underDroneBayBuff = false; }
    int32_t DroneBayBuffRange() const;
    void AuraDmgIncreaseApplied(int32_t auraDmgIncrease);
    // A negative increase counts as applied too, because the test is for anything other than 0.
    bool IsAuraDmgApplied() const { return _auraDmgIncrease != 0; }
    virtual void AuraDmgChanged() {}
    virtual int32_t GetAuraDmgIncreaseVal() const { return 0; }
    virtual void AddBuffsToOtherObjects(const MapObjectGrid& /*mapObjectsByPosition*/, int32_t /*lowBorder*/,
                                        int32_t /*highBorder*/, int32_t /*mapOffset*/, int64_t /*time*/) {}
    virtual void RemoveBuffsDivenToOtherObjects(int64_t /*time*/) {}

    virtual int32_t BoostTill() const; // seconds left; 0 or less: it is not boosted
    virtual bool BoostByRarity() const;
    virtual std::string GetBoostPrefabName() const { return {}; }
    void RegisterBoost(bool fade);
    void UnregisterBoost(bool fade);
    void CheckBoost(bool fade);
    virtual void OnBoostChanged() {}
    bool IsMoving() const { return _isMoving; }
    // A mark of its own, kept by whoever sets it. It does not follow IsGeneralMovingState, which
    // goes by the state object, so the two may differ.
    void SetIsMoving(bool value) { _isMoving = value; }

    void Freeze(); // holds the view still; the state stays what it is
    void Unfreeze();
    virtual void RegisterFreeze(bool fade);
    virtual void UnregisterFreeze(bool fade);
    int64_t FreezedTill() const;
    void DeactivatedForever() {}
    void DisableFreezeTransforms();
    void EnableFreezeTransforms();
    void EnableFreezeTransformsIfNeeded();
    void DisableFreezeTransformsIfNeeded();

    void PlayRetreatEffect(int64_t timeToLive); // ms
    virtual void InstatiateRetreatEffect() {}

    int32_t HPBuffValue = 0, DroneBayBuffPercent = 0;

    // ---- Buttons of the action bar, and resources: MapObject.Actions.cpp

    virtual Names GetAvailableActions();
    bool InfoActionAvailable() const;
    virtual std::string GetInfoAction() const;
    bool CcCannonInfoActionAvailable() const;
    virtual std::string GetCcCannonInfoAction() const;

    ResourceType GetStoringResource() const;
    ResourceType GetConsumingResource() const;
    bool IsConsumingResourceWhileWorking() const;
    virtual ResourceType GetConsumingResourceInWorkingState() const { return ResourceType::none; }
    ResourceType GetConsumingResourceByUnitByParamName(std::string_view outParamName) const;
    virtual bool CanBeAddedToConumeResourceObj() const { return true; }
    // The static form needs only the answer about zerg buildings, so it can be used without an
    // object; the member form below asks the object's own classes.
    static std::string_view GetFactoryUnitsSectionName(bool zergBuilding);
    std::string_view GetFactoryUnitsSectionName() const { return GetFactoryUnitsSectionName(IsZergBuilding()); }

    // ---- The life of the view: MapObject.View.cpp

    SceneObject* GameObject() const; // none before the view is made and after it is released
    void SetGameObject(SceneObject* view);
    SceneObject* GetGameObjectWithOverridesCheck() const; // also the view that the zerg base keeps for it
    virtual Task<> SetupView(bool buildingProcessPrefab, bool preview, CancellationToken cancellationToken = {});
    Task<> Reinstantiate();
    virtual void InstantiateUnit(Int2 position, bool instantiateInPosition);
    virtual void InstantiateUnitInSamePositionAndRotation();
    virtual Task<> InstantiateUnitInSamePositionAndRotationAsync(Callback<void()> cb, CancellationToken ct = {});
    // After this GameObject gives none, while InstanceCode still names the released view. Code
    // that holds a part of the view must fetch it again.
    virtual void ReleaseGameObject(bool immediate, bool forceDelete = false);
    virtual bool ShouldInstantiate() const;
    bool Instantiating() const { return _instantiating; }
    const std::string& InstanceCode() const { return _instanceCode; }
    virtual ObjectPrefabType GetPrefabType() const;
    // A text and not a number, with "1" for an item that has no such entry.
    std::string GetAssetVersion() const { return ItemText("asset_verion", "1"); }
    virtual Names GetPrewarmLabels() const;
    virtual Task<> PrewarmDestroyEffects() { return Task<>::Done(); }
    virtual Vector3 GetInstantiatePosition() const { return GetFixedPosition(); }
    // An override must stand being run more than once for the same view. A subscription or an
    // added part needs a check that it is not there already, or it would double at each refresh.
    virtual void AfterInstantiate(); // runs again at each refresh that keeps the view
    void InitGameObjectsFlags();
    virtual void InitEffectsController();
    // Called while the object is being cleared, so an override can't rely on what the later steps
    // there still have to put away.
    virtual void ResetViewController() {}
    // The highlight works on materials of the present view, so it is taken off while that view is
    // still the current one. An override should keep this call.
    virtual void BeforeGameObjectChanged() { ResetHighlight(); }
    virtual void GameObjectChanged();
    void UpdateStoragePrefab();
    virtual void ResetZergObjects();
    bool IsPreview() const { return _preview; }
    void SetPreview();

    Handle<EffectsControllerBase> EffectsController;
    int32_t DefaultLayer = 0;
    Event<> GOChanged, BeforeGOChanged;

    // ---- The parts of the view: MapObject.Parts.cpp. Each is none, or has a default, without a view.

    ObjectPropertiesCommon* GOPropertiesCommon() const;
    // A member named like a class hides the class inside MapObject. That is why the type is
    // written with orvanta:: here and at the other members that share their type's name; without
    // it the name would mean the member.
    orvanta::LODScript* LODScript() const;
    ObjectProperties* GOProperties() const;
    Animation* AnimationItem() const;
    Animation* BasicAnimationItem() const;
    orvanta::SelectionWidthHeight* SelectionWidthHeight() const;
    Transform* ObjectTransform() const; // the model: it carries the height, the root moves on the ground
    Transform* BasicTransform() const;
    Transform* RotationTransformBasic() const;
    Transform* VerticalRotationTransformBasic() const;
    Transform* MainTransform() const; // This and the next two belong to the active level of detail.
    Transform* RotationTransform() const;
    Transform* VerticalRotationTransform() const;
    Transforms WorkingTransforms() const;
    Transforms DisabledOnSelectTransforms() const;
    Transforms DisabledOnFreezeTransforms() const;
    bool RotateToTargetDamagePoint() const;
    float TurretRotationAroundUpAngle() const;
    float TurretAngleSpeed() const;
    float AnimationsPerCell() const;
    std::string ModelMovementAlgortihmName() const;
    bool ObjectTransformNotNull() const { return _objectTransformNotNull; } // as of the last instantiation
    bool GameObjectNotNull() const { return _gameObjectNotNull; }
    bool RotationTransformNotNull() const { return _rotationTransformNotNull; }
    bool RotationTransformBasicNotNull() const { return _rotationTransformBasicNotNull; }

    void ResetItems();
    virtual void ResetLODItems();
    virtual void ResetGameObjectItems();
    void SetActiveLOD();
    void UpdateSubscriptionToLODEvents(bool unsubscribe);
    TransformParams GetTransformParams();
    void RefreshTransformParams();
    Transform* LinkTransform(); // follows the model without being part of the view; it goes with its last child
    void ClearLinkTransformHelper();

    void SetLayer(std::string_view layerName);
    static void SetLayer(std::string_view layerName, SceneObject* obj);
    // Overload for the number of a layer. The forms above take its name, and the static one acts
    // on a given scene object instead of this one.
    void SetLayer(int32_t layer); // also of its Children
    void SetDefaultLayer();
    void SubscribeToGameCameraModeChanged();
    void UnsubscribeFromGameCameraModeChanged();
    static void ControlActivityByGameCameraMode(SceneObject* go, CameraMode mode);
    static void ControlGameObjectActivityByCameraMode(SceneObject& go, CameraMode mode);
    virtual bool NeedTranslateGameCameraSwitchCameraSignal() const { return false; }
    void OnGameCameraSwitchCamera(const GameCameraSwitchCameraSignal& signal);
    void SubscribeToBeforeMaterialTextureChanged();
    // A second name for the subscription above, so UnsubscribeFromBeforeMaterialTextureChanged
    // ends it as well.
    void SubscribeToAssetDownloaderMaterialManager() { SubscribeToBeforeMaterialTextureChanged(); }
    void UnsubscribeFromBeforeMaterialTextureChanged();
    void ReplaceMaterialTexture(Texture& texture);

    bool SetActiveToRender(bool active); // whether it has a view
    // Passes on the answer of SetActiveToRender: false means that there was no view to switch, not
    // that the switching went wrong.
    bool EnableObjectRenders() { return SetActiveToRender(true); }
    bool DisableObjectRenders() { return SetActiveToRender(false); }
    virtual void Reveal() {}
    virtual void Hide() {}
    void SetActiveStateToRootObject(RootObjectActiveState in_state);
    static void EnableTransform(Transform* t);
    static void DisableTransform(Transform* t);
    void DisableAllComponents() { DisableTransform(ObjectTransform()); }
    void CheckShadowImpl();
    virtual void SetRotation() {}
    virtual void UpdateRotation();

    // ---- Animation and the effects of states: MapObject.Animation.cpp

    virtual void StartAnimationAndStateBasedEffects();
    virtual void StopAnimationAndStateBasedEffects();
    void PlayAnimationForCurrentState();
    virtual void StopAnimation();
    void RestartAnimation();
    virtual void CheckAnimation();
    virtual bool IsAnimationPlaying() const { return false; }
    int32_t SetForcedAnimation(std::span<const std::string> animationsNames); // its length in ms
    static std::string SelectRandomAnimation(std::span<const std::string> animationList);
    static std::string SelectNextAnimation(std::span<const std::string> animationList, int32_t& index);
    // Returns a view of names that live elsewhere. An override has to point at names that last,
    // such as a static or a member; a list built inside the method would be gone when the caller
    // reads it.
    virtual std::span<const std::string> GetBuilderStoppedStateForcedAnimation() const { return {}; }
    void ForcedAnimationAction(int64_t /*time*/) {}
    virtual void BulletNoMoves(int64_t /*time*/) {}
    // Works on the animation that AnimationName holds at the moment of the call. Use the next
    // method when another one is meant.
    void RewindAnimationOnKey(bool in_rewindOnEnd) { RewindAnimationOnKeyByName(in_rewindOnEnd, AnimationName); }
    void RewindAnimationOnKeyByName(bool in_rewindOnEnd, std::string_view animationName);
    static void ResetAnimationClipByName(Animation& in_animation, AnimationClip* in_clip);
    bool IgnoreEffectsAndAnimationLogic() const { return _ignoreEffectsAndAnimationLogic; }
    void SetIgnoreEffectsAndAnimation(bool val);
    virtual void IgnoreEffectsChanged() {}
    // Not const, so an override may change the object when it is asked. The default repeats the
    // flag that SetIgnoreEffectsAndAnimation controls.
    virtual bool SpecialAnimationCase() { return _ignoreEffectsAndAnimationLogic; }
    void ApplyAllRepeatableEffects() { ApplyRepeatableEffects(); }
    virtual void ApplyRepeatableEffects() {}
    virtual void DisableRepeatableEffects() {}
    virtual void EnableCurrentStateEffects() {}
    virtual void DisableCurrentStateEffects() {}
    void EnableWorkingTransforms();
    void DisableWorkingTransforms();
    void RefreshEffectControllerOnAttackPlanned(int64_t at, MapObject* target);
    void ApplyDamageEffects();

    bool UseNewAnimationSystem = false; // its view controller drives an animator
    bool IgnoreAnimationChange = false, ForceAnimation = false, CheckAnimationAllowed = true;
    std::string AnimationName, ForcedAnimationName;

    // ---- Movement and lift of the model: MapObject.Movement.cpp

    void RenderModel(); // once a frame
    virtual void MoveModel();
    void MoveModelInternal(int64_t at, bool useRotateTo, Vector3 rotateTo);
    virtual void UpdateGameObjectPosition(const VectorQuaternionPair& result);
    virtual void UpdateGameObjectRotation(const VectorQuaternionPair& result, Vector3 rotateTo,
                                          bool rotationTransformBasicExist);
    virtual Quaternion GetRotationForVerticalTransforms(const Vector3& direction) const;
    void MoveModelBuilderScene();
    virtual void MoveXZ();
    virtual void MoveY();
    void MoveGameObjectToXZImmediate();
    void MoveGameObjectToYImmediate();
    void OnMoveYCompleted();
    // Returns at once, while the lift itself goes on afterwards. Code that needs the final height
    // has to wait for MoveYCompletedCallback instead of reading it on the next line.
    void LiftUp() { OnLiftUpAsync(LiftUpType::DragObjectOnMap); }
    void LiftUpHigh() { OnLiftUpAsync(LiftUpType::HideWhileBaseEdit); }
    void LiftUpWithSound();
    void LiftDown();
    void LiftDownWithSound();
    virtual void OnLiftUpAsync(LiftUpType in_liftUpType); // Both start work that goes on by itself.
    virtual void OnLiftDownAsync();
    // One source serves both directions, so this stops whichever lift is under way. A model that
    // is stopped half way keeps its height until something moves it again.
    void StopOnLiftUpOrDownAsync() { ReleaseCts(_onLiftUpOrDownCts); }
    void MapObjPlay3DSound(std::string_view pref, std::string_view name) const;

    Event<MapObject&, bool> MoveYCompletedCallback;

    // ---- Selection and highlight: MapObject.Selection.cpp

    bool Selected() const { return _selected; }
    void SetSelected(bool value);
    virtual void OnSelectedChanged();
    // Tells the listeners again without a change of selection. The handlers have to read Selected
    // themselves, as the event carries only the object.
    void InvokeOnSelectedEvent() { OnSelectedChangedEvent(*this); }
    virtual void CheckSpecialSelectedEffect();
    virtual void ShowSpecialSelectedEffect() {}
    virtual void HideSpecialSelectedEffect() {}
    virtual void ClearSpecialSelectedEffect() {}
    void UpdateSelectedTransforms();
    void EnableSelectedTranforms();
    void PlaySelectSound() const;
    static void PlaySelectSound(std::string_view in_sound);
    std::string_view DefaultSelectedSound() const;
    void SetupHighlightUnderCursor(bool isOn);
    bool ObjectHighlightedUnderCursor() const { return _objectHighlightedUnderCursor; }
    void StartHighlight();
    void RemoveHighlight();
    bool Highlighted() const;
    void ResetHighlight();
    // A boosted object is left out of the highlight: with 5 seconds left this is true, with 0 or
    // less it is false.
    virtual bool IgnoreHighlight() const { return BoostTill() > 0; }
    virtual bool CanHaveSelection() const { return true; }
    bool HasCollider() const;
    bool MapObjectIsSelectableGameObject() const; // the tools pick it by a ray, not by its cells

    Event<MapObject&> OnSelectedChangedEvent;

    // ---- The plate under it, and the platform on which it flies: MapObject.Plates.cpp

    BACKPLATE_TYPE_ENUM BackplateType() const;
    virtual bool CanContainBacklayer() const;
    virtual bool NoBackPlate() const;
    bool CheckPreviousBackplateStateIsSame(BACKPLATE_STATE_ENUM in_state);
    void ShowBacklayer();
    void ShowDamagedBacklayer();
    void RecreateBacklayer();
    virtual void InitBacklayer() { ShowBacklayer(); }
    virtual void InitBacklayerOnInstantiate(bool buildingProcessPrefab);
    void HideBacklayer();
    // Another name for HideBacklayer, kept virtual by neither: a kind that wants other behaviour
    // has to step in elsewhere.
    void ReleaseBacklayer() { HideBacklayer(); }
    Task<> TryShowFlyingPlatformAsync(CancellationToken in_token);
    void TryHideFlyingPlatform(HideFlyingPlatformType in_type);
    Task<> StartClearFlyingPlatformWithDelayTask();
    // Cancels a clearing that still waits for its delay, so a platform that is wanted again is not
    // taken away later. Nothing happens to a platform that is already cleared.
    void StopClearFlyingPlatformWithDelayTask() { ReleaseCts(_clearFlyingPlatformWithDelayCts); }
    void TryClearFlyingPlatform();
    void ResetPlatformRotation();
    Task<> ShowBackPlateBuffAsync(CancellationToken in_token);
    void HideBackPlateBuff() { ClearBackPlateBuffRenderHelper(); }
    void ClearBackPlateBuffRenderHelper();

    // ---- Bubbles and upgrade arrows: MapObject.Bubbles.cpp

    static constexpr float TARGET_BUBBLE_TIME = 3, UPGRADE_BUBBLE_HEIGHT = 0.75f;
    void UpdateBubbles();
    void ReturnAllBubbles();
    virtual Vector3 BubbleOffset() const;
    virtual Vector3 UpgradeBubbleOffset() const { return {}; }
    // These getters return a string_view, so the text behind it must outlive the call, as a
    // constant does. An override that builds a std::string on the spot would return a view of
    // freed memory.
    virtual std::string_view HintBubbleCode() const { return GlobalConstants::HintBubbleCode; }
    virtual std::string_view HintBubbleLayer() const { return GlobalConstants::MainBubblesLayer; }
    virtual std::string_view NameLevelBubbleLayer() const { return GlobalConstants::MainBubblesLayer; }
    virtual std::string_view ProgressBubbleLayer() const { return GlobalConstants::MainBubblesLayer; }
    virtual std::string_view UpgradeBubbleLayer() const { return "Default"; }

    virtual bool HasBubblePositionItems() const { return false; } // its model carries anchors for the bubbles
    orvanta::BubblePosition* BubblePosition() const;
    orvanta::ProgressBubblePosition* ProgressBubblePosition() const;
    orvanta::UpgradeBubblePosition* UpgradeBubblePosition() const;
    virtual Transform* GetBubblePositionTransform() const;
    virtual Transform* GetProgressBubblePositionTransform() const;
    virtual Transform* GetUpgradeBubblePositionTransform() const;
    // Another model may carry the anchors: the zerg base keeps the models of its buildings itself.
    SceneObject* ObjectTransformOverridenForBubbles() const;
    virtual void SetObjectTransformOverridenForBubbles(SceneObject* holder);
    void SetBubbleRotationScript(SceneObject* bubble, const Vector3& bubbleOffset, bool autoScaling,
                                 Transform* objTransform = nullptr) const;
    static void ResetBubblesRotation(SceneObject* bubble);

    virtual void UpdateNameLevelBubble();
    void UpdateNameLevelBubbleInternal(Transform* objectTransform);
    bool CanShowNameLevelBubble(const Transform* objectTransform) const;
    virtual void UpdateNameLevel(NameLevelBubble* nameLevelBubble);
    void ReturnNameLevelBubbleToPool();
    virtual void UpdateHintBubble() {}
    bool RequestAndSetupHintBubble(Transform* objTransform = nullptr);
    void ShowHint(Transform* objTransform, const std::string& text, const std::string& icon = {}); // both in one
    void ReturnHintBubbleToPool();
    virtual void UpdateAsteroidBubble() {}
    virtual void ReturnAsteroidBubbleToPool() {}
    void UpdateTargetBubble(int32_t attackerId);
    // The id last stored for the target bubble, with 0 at the start. It is a plain number, so the
    // attacker it names may have left the map since.
    int32_t TargetBubbleAttackerId() const { return _targetBubbleAttackerId; }
    void ReturnTargetBubbleToPool();
    void UpdateHpDmgBubble(int32_t damage);
    void ReleaseDmgHPBubble();
    void ReturnDmgHpBubbleToPool();
    virtual Vector3 DamageAndHPBubbleOffset() const { return _damageAndHPBubbleOffset; }
    // The offset starts at {0, 3, 0}, three units above the object. Both accessors are virtual, so
    // a kind that works out its offset should override them together.
    virtual void SetDamageAndHPBubbleOffset(const Vector3& offset) { _damageAndHPBubbleOffset = offset; }

    void SetUpgradeBubble();
    bool HasUpgradeArrow() const;
    bool HasModuleUpgradeArrow() const;
    virtual bool NeedShowUpgradeArrow() const;
    bool NeedShowModuleUpgradeArrow() const;
    // A kind whose arrow belongs on another object returns that one. The result is a reference, so
    // there has to be an object in any case; the default is this one.
    virtual MapObject& GetMapObjectToAttachUpgradeBubble() { return *this; }
    virtual Vector3 GetUpgradeBubblePosition() const;
    void ShowUpgradeBubble();
    void HideUpgradeBubble();
    void ReturnUpgradeBubbleToPool();

    bool ShowBubbleSelected = true; // a selection may show its name

    // ---- The progress bubble: MapObject.Progress.cpp

    virtual void UpdateProgressBubble() { UpdateProgressBubbleInternal(nullptr); }
    // The plain UpdateProgressBubble comes here with nullptr, so a kind that overrides this method
    // changes both ways of refreshing the bubble.
    virtual void UpdateProgressBubbleInternal(Transform* objTransform);
    virtual std::string GetProgressText() const { return {}; } // stands in place of the time
    virtual void SetupIconForProgress() {}
    // The player's buffs are included, and an item without the entry gives 0. A caller that
    // divides by the time has to look out for that.
    virtual int32_t GetRechargeTimeValue() const { return GetBuffedProperty("recharge_time"); }
    virtual void ReturnProgressBubbleToPool();
    void FillTimeLeftAndPercent(int32_t& timeLeft, float& percent) const; // seconds, and the part that is done

    // ---- Fill, collecting and counts: MapObject.Collect.cpp

    static constexpr int32_t COLLECTCHECK_INTERVAL = 6;
    int32_t Fill() const { return _fill; }
    // ClearWithoutReleasingMapObject passes 0, so an object that is cleared does not keep the
    // stage of its last filling.
    void SetFill(int32_t percent);
    void DisableAllStages();
    int32_t ResourcePerHour() const;
    virtual bool CanHaveCollectAction() const { return false; }
    virtual void UpdateCollectorPrefab();
    virtual bool IsReadyToCollect();
    virtual int32_t GetMinCollectResourceToShowBubble() const;
    virtual Vector3 GetResourceBubbleOffset() const { return {}; }
    bool CollectChecked(); // true: this refresh may skip the check
    virtual void ResetCollectChecked() { _collectChecked = false; }
    bool ReadyToCollect() const { return _readyToCollect; }
    void SetReadyToCollect(bool value);
    void ShowCollectBubble();
    // Only raises the callback with this object. Collecting and taking the bubble away are up to
    // the handlers, and without one a hit has no effect.
    void BubbleHitHandler() { OnBubbleHitCallback(*this); }
    void ReturnCollectBubbleToPool();
    void SetCollected(const CostValueType& res);
    void StartBubbleCount();
    void DisableResourcesCountBubble();
    void ReturnCollectBubbleCountToPool();
    void UpdateResLost(const std::array<int32_t, 3>& resCollected); // minerals, uranium, gold ore
    void StartResourcesLostCount();
    void ResetResourceCollectedData();

    int32_t RefreshCollectCounter = 0;
    std::optional<CrystalType> Crystal; // of a reclaimed statue
    std::string ResourceBubbleCode = GlobalConstants::ResourceCounterBubbleCode, ResourceCollected;
    CostValueType ResourceLost{0, ResourceType::none};
    // The order follows the amounts that UpdateResLost takes. The first two kinds start as none,
    // while the third is gold ore from the start and needs only its amount.
    std::array<CostValueType, 3> ResLostForCC{
        {{0, ResourceType::none}, {0, ResourceType::none}, {0, ResourceType::gold_ore}}};
    MapObjectDelegate OnBubbleHitCallback;

    // ---- The building site: MapObject.Buildsite.cpp

    static constexpr float DEFAULT_BS_SCALE_FACTOR = 3; // cells that the site covers at its own size
    bool NeedBuildsite() const;
    // For an item of the configuration that no object stands for yet; the form above asks about
    // this object.
    static bool NeedBuildsite(const Dictionary* config);
    // Asked of an object that appears on a map. One that needs a work drone is pushed to the back of the list.
    bool ShouldStartBuilding(bool battleOrReplay, std::vector<Ref<MapObject>>* objectsList);
    virtual bool ShouldSkipDeployingBuildsite() const { return false; }
    virtual bool SpecialIsBuildingOrUpgrade() const { return false; }
    virtual bool IsZergBuildingUpgrading() const;
    bool ThisIsFactoryUpgrading() const;
    void StartBuildingFromDeployingState(bool in_isUpgradeBuilding);
    void StartBuildindFromWorkState();
    Task<> SetupBuildsite(Callback<void()> cb);
    void RemoveBuildsite();
    SceneObject* Buildsite() const;
    bool BuildsiteIsDeployngNow() const { return m_buildsiteIsDeployingNow; }
    void SetBuildsiteIsDeployngNow(bool value);
    // Passes the news on and does not look at the site. The flag changes through
    // SetBuildsiteIsDeployngNow, so a caller should set it before the handlers read it.
    void OnBuildsiteStateChanged() { BuildsiteStateChanged(); }
    virtual Vector3 GetBSLocalScale() const;
    // Falls back to BuildsiteOffset. Code that places the site should ask this one, or the offsets
    // of kinds that override it are lost.
    virtual Vector3 GetBSLocalOffset() const { return BuildsiteOffset(); }
    Vector3 BuildsiteOffset() const;
    Task<> InstantiateForBuilding();
    void LiftUndeground();
    void ShowDustEffect();
    void HideDustEffect();
    void HideBuilsiteTransform();
    void UnhideBuilsiteTransform();
    void LinkBuilsiteTransformToObject();
    void UnlinkBuilsiteTransformToObject();
    void SetBuildsiteForEditorMode(bool forSquadWar);
    void CheckStateForSquadWarMap();
    Dictionary* GetMapSquadWar() const;

    Event<> BuildsiteStateChanged;

protected:
    // Marks hit points that have not been read. Being the lowest int32_t, it can't be taken for 0
    // or for a small negative result of a subtraction.
    static constexpr int32_t Unread = std::numeric_limits<int32_t>::min();
    static constexpr float HEIGHT_EPSILON = 0.0001f;
    // Stands for no height yet. Infinity equals itself, so a comparison with == works, which it
    // would not with NaN, and FloatIsValid turns it down.
    static constexpr float Nowhere = std::numeric_limits<float>::infinity();

    // Reads the world that the map shows: the opponent's in a battle, the host's on a visit, else the player's.
    static int32_t ShownWorldValue(std::string_view section, int32_t object, std::string_view key);
    ProgressBubble* ProgressWidget() const; // none while no progress is shown
    std::string DisplayName() const;        // in the player's language

    // None of these services belongs to the object. The pointers are null until Construct has run,
    // and nothing deletes them here.
    MapObjectFactory* _mapObjectFactory = nullptr;
    MapObjectCachedValueSource* _valueSource = nullptr;
    BackPlateRenderMgr* _backplateRenderMgr = nullptr;
    BackPlateBuffRenderMgr* _backplateBuffRenderMgr = nullptr;
    GraphicSettingsMgr* _graphicSettingsMgr = nullptr;
    orvanta::AppGlobalState* AppGlobalState = nullptr;
    orvanta::UpgradeBubbles* UpgradeBubbles = nullptr;
    ConfigQueryHelpers* ConfigQueryHelper = nullptr;
    orvanta::LibModel* LibModel = nullptr;
    orvanta::LandSkinsHelper* LandSkinsHelper = nullptr;

    // The previous state is let go when the object is cleared, while the present one stays until
    // another replaces it.
    Ref<GameObjectState> _objState, _previousState;
    Int2 _position, _previousPosition;
    // Mutable, so that the const HP() can fill it in.
    mutable int32_t _hp = Unread;
    mutable std::optional<bool> _isFlying;
    int32_t _auraDmgIncrease = 0; // percent
    bool _finishLastAction = false, _deleted = false, _selected = false, _preview = false;
    bool _ignoreEffectsAndAnimationLogic = false, _wasFreezed = false;

    std::string _instanceCode; // of its view; it stays when the view is released
    Vector3 _logicPosition, _visualPositionOffset, _xzVector, _yVector;
    // The ground destination starts at the origin and the height at Nowhere, so only the height
    // can tell by its value that it was never set.
    Vector3 _destinationXZ, _destinationY{Nowhere, Nowhere, Nowhere};
    bool _destinationXZUpdated = false;
    std::optional<int64_t> _nextAtForced;
    std::optional<Vector3> _nextDestinationForced;
    TransformParams _transformParams;

    Handle<SceneObject> _hintBubble, _asteroidBubble, _progressBubble, _resourceToCollect;
    // No class is shown at the start. -1 differs from a class of 0, so a first icon of class 0
    // still counts as a change.
    int32_t _lastIconClassForProgress = -1;

private:
    template <class T> struct Cached { // a component of the view, looked up once
        Handle<T> part;
        // Tells a search that found nothing from one that was not made. Without it a view that
        // lacks the component would be searched at each call. It has to go back to false when the
        // view changes, or the old answer would stay.
        bool inited = false;
    };
    struct BacklayerInfoHelper { // the look of the plate that was registered last
        BACKPLATE_TYPE_ENUM Type;
        BACKPLATE_STATE_ENUM State;
        Int2 Position;
    };
    // Declared alone, because the methods below use it only by reference or as a result. A file
    // that calls or defines them needs the full type.
    struct ViewPose;

    int32_t ReadClassId() const;
    GameObjectState* RealState() const;
    Routine TimerRoutine();
    // The three handlers below match the parent's events for height, ground place and destruction.
    // What is subscribed here must be undone for the former parent, or this object would go on
    // following it.
    void SubscribeToParent(MapObject& parent);
    void UnsubscribeFromParent(MapObject& parent);
    void ParentOnDestinationYChanged(MapObject& parent);
    void ParentOnDestinationXZChanged(MapObject& parent);
    void ParentOnDestroyed(MapObject& obj, int64_t time);
    void UpdateLocalBuffs(const OrderedMap<std::string, int32_t>& changes, int64_t time);
    // Each of these works on the caller's list in place, so the order of the calls matters: a
    // filter can only act on names that were added before it.
    void AddFactoryActions(Names& actions);
    void AddCommandCenterActions(Names& actions) const;
    void AddConfiguredActions(Names& actions) const;
    void FilterCcCannonAction(Names& actions) const;
    void FilterRuzozObjectsAction(Names& actions) const;

    ViewPose RememberPose() const;
    Quaternion RotationOfNewView() const;
    // The code is taken by value because the task may go on after the caller's string is gone. The
    // result is a Handle, to be checked again when the wait is over.
    Task<Handle<SceneObject>> LoadView(std::string code, Vector3 position, Quaternion rotation,
                                       CancellationToken token);
    void PlaceView(const ViewPose& former, Vector3 position, bool buildingProcessPrefab);
    void ReplaceUnitView(const std::string& code, SceneObject* view, const ViewPose& pose);
    void FinishUnitView();
    void DisableBasicEffects();
    void LODChangedHandler();
    void OnGameCameraModeChangedHandler(CameraMode mode);
    void BeforeMaterialTextureChangedHandler(Texture2D& texture);
    float AnimationSpeed(float length, bool loops);
    Task<> LiftUpTask(LiftUpType type);
    Task<> LiftDownTask();
    Routine Higlight();
    void RegisterBacklayer(BACKPLATE_STATE_ENUM state);
    void AttachFlyingPlatform(const Ref<VfxHolder>& holder);

    // The caller passes in the cached handle to be filled. Anchors belong to one model, so
    // ForgetAnchors has to run when the model changes, or bubbles would hang on the old one.
    template <class T> T* FindAnchor(Handle<T>& cached) const;
    void ForgetAnchors();
    Routine DisableTargetBubbleRoutine();
    float HeroplaceProgress(int32_t timeLeft) const;
    float WorkProgress(int32_t timeLeft) const;
    Routine BubbleDisappearRoutine();
    Routine BubbleCountDisappearRoutine();
    Routine ResLostCountRoutine();
    void DropCollectBubble();
    Routine BuildsiteDeployngAnimationRoutine(bool in_isUpgradeBuilding);
    Routine BuildsiteWorkAnimationRoutine();
    bool PlayOnBuildsite(const std::string& animation);
    bool BuildsitePlays(const std::string& animation) const;

    int32_t _objectId = 0, _code = 0, _state = 0;
    Ref<Dictionary> _properties;
    Names _classes;
    std::vector<int32_t> _modules;
    // Keeps an object without a time apart from one whose time is 0, a difference that At() does
    // not show.
    std::optional<int32_t> _at;
    // The destructor kills this job and the seven others of this class by name. A new Job whose
    // routine uses the object must be added to that list, or it could run on after the object is
    // freed.
    Ref<Job> _timerJob;
    bool _isDestroyed = false, _isHidden = false, _hadModules = false;
    // The first three are made in the constructor and last until they are released. The last is
    // linked to the first and is made anew for a view, so it can be empty at times.
    CancellationSource _cancellationTokenSource, _ctsMapObjectDestroy, _ctsMapObjectLifeTime, _ctsGameObject;

    // Values below the valid range mean not read yet: -1 for the class, the range and the
    // resource, where 0 may be a real answer, and 0 for width and height, which count from 1. All
    // must be reset when the item changes.
    mutable int32_t _classId = -1, _width = 0, _height = 0, _droneBayBuffRange = -1, _resourcePerHour = -1;
    mutable std::optional<int32_t> _unlockerCode;
    // An empty optional means that the answer is still to be worked out. A stored false is an
    // answer and is not worked out again.
    mutable std::optional<bool> _shouldInstantiate, _releaseGoEvenBeforeFinishLastAction;
    mutable Ref<GameObjectState> _realState; // is never entered; it answers RealStateIs
    mutable int32_t _realStateNumber = 0;

    std::unique_ptr<LocalBuffs> _localBuffs;
    Ref<GameObjectState> _freezeState;
    // Empty until the boost is looked at for the first time, so that the first check counts as a
    // change whichever way it turns out.
    std::optional<bool> _isBoosted;
    bool m_underDroneBayBuff = false, _isMoving = false, _showsBoost = false;
    bool _retreatEffectInstantiated = false, _retreatEffectPlayed = false;

    Handle<SceneObject> _gameObject;
    // Suppose build 1 is still loading when build 2 starts and the counter stands at 2. When build
    // 1 arrives it no longer matches and must not put its view in place of the newer one.
    int32_t _viewRequest = 0; // counts the builds of a view: only the latest may finish
    bool _instantiating = false;
    bool _objectTransformNotNull = false, _gameObjectNotNull = false;
    bool _rotationTransformNotNull = false, _rotationTransformBasicNotNull = false;
    // Remember whether a subscription is in place, so that a repeated call neither adds a second
    // handler nor removes one that is not there.
    bool _subscribeToGameCameraModeChanged = false, _subscribedToBeforeMaterialTextureChanged = false;
    bool m_needUpdateRepairCircleEffectOnMove = false, _needUpdateCircleEffectVoded = false;
    RootObjectActiveState _rootObjectAtiveState = RootObjectActiveState::DISABLE;
    mutable Cached<ObjectPropertiesCommon> _goPropertiesCommon;
    mutable Cached<orvanta::LODScript> _lodScript;
    mutable Cached<ObjectProperties> _goProperties;
    mutable Cached<Animation> _animationItem, _basicAnimationItem;
    Ref<LinkTransformHelper> _linkTransformHelper;
    Ref<AIAction> _animationAction; // the animation was last started for it
    // Shared by the lift up and the lift down, as the two move the same model and must not run at
    // the same time.
    CancellationSource _onLiftUpOrDownCts;

    // Belong to the present view and have to be gathered again for the next one.
    // BeforeGameObjectChanged drops the highlight for that reason.
    std::vector<Handle<Material>> _materialsToHighlight;
    Ref<Job> _higlightJob;
    float m_currentHighlightValue = 0;
    bool _switchOn = false, _objectHighlightedUnderCursor = false;

    // Empty while no plate is registered. The three values together describe the look, so a change
    // of the cell alone already makes it another plate.
    std::optional<BacklayerInfoHelper> _backlayerStateHelper;
    Ref<VfxHolder> _flyingPlatformVfxHolder;
    Handle<BackplatePlatformViewController> _flyingPlatformVC;
    CancellationSource _clearFlyingPlatformWithDelayCts;
    Ref<BackPlateBuffRenderHelper> _backPlateBuffRenderHelper;

    mutable Handle<orvanta::BubblePosition> _bubblePosition;
    mutable Handle<orvanta::ProgressBubblePosition> _progressBubblePosition;
    // Like the two above, mutable so that the const getters can remember what they found.
    mutable Handle<orvanta::UpgradeBubblePosition> _upgradeBubblePosition;
    Handle<SceneObject> _objectTransformOverridenForBubbles;
    Handle<SceneObject> _nameLevelBubble, _targetBubble, _dmgHpBubble, _resCountBubble;
    Ref<Job> _disableTargetBubbleJob;
    int32_t _targetBubbleAttackerId = 0;
    Vector3 _damageAndHPBubbleOffset{0, 3, 0};

    int32_t _fill = 0;
    bool _readyToCollect = false, _collectChecked = false, _unableToCollect = false, _lastUnableToCollect = false;
    std::string _prefabCode; // of the collect bubble
    // They run over several frames and use the object without keeping it, so all three are among
    // the jobs that the destructor kills.
    Ref<Job> _bubblesDisapperanceJob, _bubbleCountDisappearJob, _resLostCountJob;

    Handle<SceneObject> m_buildsiteObj;
    Handle<BuildsiteProperties> m_buildsiteScript;
    Ref<Job> m_buildSiteDeployingJob, m_buildSiteWorkingJob;
    CancellationSource _buildsiteRequest; // a site that arrives after it was cancelled goes straight back
    bool m_buildsiteIsDeployingNow = false, m_ignoreRemoveBuilsite = false;
};

// What the upgrade of a hero compares between two items of the configuration.
class MapObjectProps {
public:
    // Takes the Ref by value and moves it in, so a caller that passes a temporary pays for no
    // extra count. The item is shared and not copied: a later change to it shows in the result.
    explicit MapObjectProps(Ref<Dictionary> config) : _config(std::move(config)) {}
    // Adds two entries of the item, so different pairs with the same sum can't be told apart: 4100
    // with 3 and 4101 with 2 both give 4103.
    int32_t HeroPerkCode() const;

private:
    Ref<Dictionary> _config;
};

} // namespace orvanta
