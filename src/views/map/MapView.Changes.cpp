// What the home view asks for when the world has changed: moves, upgrades, new objects, a growing army, buffs.
#include "views/map/MapView.h"

#include "app/signals/FactorySignals.h"
#include "battle/ai/BuildingStates.h"
#include "battle/buildings/FactoryBuilderMapObject.h"
#include "battle/buildings/HeroplaceBuilderMapObject.h"
#include "battle/buildings/IncubatorMapObject.h"
#include "battle/buildings/MilitaryBaseBuilderMapObject.h"
#include "battle/buildings/ShipBuilderMapObject.h"
#include "battle/defences/WallMapObject.h"
#include "battle/units/Unit.h"
#include "config/ConfigConstants.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "features/skins/WorldCardsHelper.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "render/managers/PlateRenderMgr.h"
#include "render/pools/MasterAudioHelper.h"
#include "scripting/lua/MapObjectCachedValueSource.h"
#include "views/battle/BattleMapView.h"
#include "views/map/MapLists.h"
#include "views/map/UnitViews.h"
#include "visuals/camera/GameCamera.h"

namespace orvanta {
namespace {

// One row of the table below: where a value stands in the world's User section, and which UserInfo
// member receives it. The member pointer lets OnModifiersCallback fill fields of different names
// in one loop.
struct PlayerValue {
    std::string_view object, key;
    int32_t UserInfo::*copy;
};

// The rows are independent of each other, so their order does not matter, and a further value
// needs a new row and nothing else.
constexpr PlayerValue PlayerValues[] = {{"resources", "minerals", &UserInfo::minerals},
                                        {"resources", "energy", &UserInfo::energy},
                                        {"resources", "uranium", &UserInfo::uranium},
                                        {"resources", "gold_ore", &UserInfo::gold_ore},
                                        {"resources", "larva", &UserInfo::larva},
                                        {"resources", "spice", &UserInfo::spice},
                                        {"resources", "builders", &UserInfo::builders},
                                        {"limits", "uranium", &UserInfo::uraniumLimit},
                                        {"limits", "gold_ore", &UserInfo::goldOreLimit},
                                        {"limits", "larva", &UserInfo::larvaLimit},
                                        {"limits", "minerals", &UserInfo::mineralsLimit},
                                        {"limits", "builders", &UserInfo::buildersLimit},
                                        {"stats", "exp", &UserInfo::experience},
                                        {"stats", "level", &UserInfo::level},
                                        {"stats", "fame", &UserInfo::fame},
                                        {"stats", "win_attacks", &UserInfo::win_attacks},
                                        {"resources", "entity_fr", &UserInfo::entity_fr},
                                        {"resources", "entity_sh", &UserInfo::entity_sh},
                                        {"resources", "entity_cr", &UserInfo::entity_cr},
                                        {"resources", "impulse_fr", &UserInfo::impulse_fr},
                                        {"resources", "impulse_sh", &UserInfo::impulse_sh},
                                        {"resources", "impulse_cr", &UserInfo::impulse_cr},
                                        {"resources", "spirit_fr", &UserInfo::spirit_fr},
                                        {"resources", "spirit_sh", &UserInfo::spirit_sh},
                                        {"resources", "spirit_cr", &UserInfo::spirit_cr},
                                        {"resources", "shadow_fr", &UserInfo::shadow_fr},
                                        {"resources", "shadow_sh", &UserInfo::shadow_sh},
                                        {"resources", "shadow_cr", &UserInfo::shadow_cr},
                                        {"resources", "statue_booster", &UserInfo::statue_booster}};

// The units join those that have the new code already.
void UpdateUnitsAfterUpdate(MapObjectList previous, MapObjectList& upgraded, int32_t newCode) {
    // The list comes by value, so its references can be moved out one by one without touching the
    // caller's containers.
    for (Ref<MapObject>& unit : previous) {
        unit->SetCode(newCode);
        upgraded.push_back(std::move(unit));
    }
}

// A template because a vector of references to one class is a different type from a vector of
// references to another. The element class must offer CheckBoost.
template <class T> void CheckBoostForList(const std::vector<Ref<T>>& objects) {
    for (const Ref<T>& obj : objects) obj->CheckBoost(/*fade=*/true);
}

} // namespace

// Compares the incoming keys with what the object holds now, so it has to run before the object
// takes over the new values; afterwards state, at and code would look unchanged. An unknown id
// gives the default flags.
MapView::MainChangesFlags MapView::GetChangesFlags(const Dictionary& changedKeys, int32_t objId) const {
    MainChangesFlags flags;
    const MapObject* obj = GetObjOrAsteroidById(objId);
    if (!obj) return flags;
    const auto differs = [&](std::string_view key, int32_t present) {
        // A missing key falls back to the present value and so counts as no difference. With a
        // present state of 2, no "state" key gives false and a 3 gives true.
        return DictionaryUtils::GetIntOrDefault(&changedKeys, key, present) != present;
    };
    // Unchanged marks a coordinate that was not sent, and UpdatesAfterPositionChanged then keeps
    // the old one.
    flags.NewX = DictionaryUtils::GetIntOrDefault(&changedKeys, "x", MainChangesFlags::Unchanged);
    flags.NewY = DictionaryUtils::GetIntOrDefault(&changedKeys, "y", MainChangesFlags::Unchanged);
    // Here the presence of a key is enough: a position sent again with the same numbers still
    // counts as changed. "stopped" is treated the same way.
    flags.PositionChanged = changedKeys.Contains("x") || changedKeys.Contains("y");
    flags.StoppedChanged = changedKeys.Contains("stopped");
    flags.StateChanged = differs("state", obj->State());
    flags.AtChanged = differs("at", obj->At());
    flags.CodeChanged = differs("code", obj->Code());
    return flags;
}

void MapView::UpdatesAfterPositionChanged(int32_t objId, const MainChangesFlags& flags) {
    const Ref<MapObject> obj = GetObjOrAsteroidById(objId);
    if (!obj) return;
    const Int2 from = obj->Position();
    // A change may bring just one coordinate. From (10, 4) with NewX = 12 and no NewY the object
    // goes to (12, 4).
    const Int2 to(flags.NewX == MainChangesFlags::Unchanged ? from.x : flags.NewX,
                  flags.NewY == MainChangesFlags::Unchanged ? from.y : flags.NewY);
    // The order of these three steps is fixed. EmptyMapCell finds the old cells through the
    // object's position, and RebuildMapObjectAdded finds the new ones the same way, so the
    // position must change between them.
    EmptyMapCell(*obj, /*destroyed=*/false);
    obj->SetPosition(to);
    RebuildMapObjectAdded(*obj);
    // The landing zone needs both places, which is why "from" was copied before the move.
    UpdateUnavalableCells(*obj, objId, obj->Width(), obj->Height(), to, from, /*remove=*/false,
                          /*resetMeshTimer=*/!InReplayTutorial(), obj->GetObjectType());
    if (obj->IsWall())
        AdjustWall(As<WallMapObject>(obj.get()), /*in_wallPrefubIsChange=*/false);
    else
        SetPathMapsDirty();

    // An obstacle being cleared or a building under construction has a drone at work on it, which
    // has to follow to the new place.
    const bool isCleaned = obj->GetObjectType() == MapObjectType::Obstacle && obj->ObjStateIs<WorkingProcessState>();
    if (isCleaned || obj->ObjStateIs<BuildingProcessState>()) MoveDrone(*obj);
    CheckIfDroneOrBotTarget(*obj);
    // Buffs from drone bays depend on where things stand, so the object's flag is dropped before
    // the bays are gone through again.
    obj->ResetUnderDroneBayBuffFlag();
    RefreshDroneBaysBuffs();
    RefreshVodedAura(obj.get());
    auto* heroplace = As<HeroplaceBuilderMapObject>(obj.get());
    // A hero place that is broken or has work in progress sets its hero's state again after the
    // move.
    if (heroplace && (obj->RealStateIs<BrokenState>() || obj->RealStateIsWorkingProcessState()))
        heroplace->SetHeroState();
}

// Returns true when the object must wait for a builder. It is then put in waitingForBuilder and
// its view is not rebuilt here, so the caller has to see to that. An unknown id gives false.
bool MapView::UpdateObjectAfterCodeChange(MapObjectList& waitingForBuilder, int32_t objId,
                                          const MainChangesFlags& flags) {
    const Ref<MapObject> obj = GetObjOrAsteroidById(objId);
    if (!obj) return false;
    // If the config has no item for the code, the object keeps its former properties. The cached
    // values are dropped afterwards, so that they are worked out from the new ones.
    if (Dictionary* item = _configQueryHelpers->GetConfigItemByCode(obj->Code())) obj->SetProperties(item);
    obj->ResetCachedProperties();
    if (obj->GetObjectType() == MapObjectType::MilitaryBase) UpdateMilitaryBasesBubbles();
    obj->UpdateHpBuff();
    RefreshVodedAura(obj.get());

    // Walls do not wait for a builder, whatever their config says.
    const bool needsBuilder = !obj->IsWall() && obj->ItemInt("need_builder") != 0;
    if (needsBuilder)
        AddOnce(waitingForBuilder, *obj);
    else
        InstantiateObjectAfterCodeChange(obj, flags.StateChanged, obj->IsWall()).Forget();
    // Runs without waiting for the view, which may still be loading at this point. Code called
    // from here must not count on the new model.
    obj->OnCodeChanged();
    return needsBuilder;
}

Task<> MapView::InstantiateObjectAfterCodeChange(Ref<MapObject> obj, bool stateChanged, bool isWall) {
    co_await obj->SetupView(/*buildingProcessPrefab=*/stateChanged, /*preview=*/false, CancellationToken);
    // The map may have been left during the wait. Walls and drones are then no longer to be
    // touched.
    if (CancellationToken.IsCancelled()) co_return;
    if (isWall) AdjustWall(As<WallMapObject>(obj.get()), /*in_wallPrefubIsChange=*/true);
    TryResetDrones(*obj);
}

void MapView::UpdateObstacleAfterStateChanged(int32_t objId, GameObjectState* previousState,
                                              GameObjectState* newState) {
    MapObject* obstacle = FindObjectById(objId);
    if (!obstacle) return;
    // A drone is taken when the cleaning starts and given back when the obstacle leaves that
    // state. The new state is tested first, so a change from one working state to another does not
    // free the drone.
    if (As<WorkingProcessState>(newState)) {
        MasterAudioHelper::Play2DSound("obstacles", "clean_started");
        BusyDrone(*obstacle);
    } else if (As<WorkingProcessState>(previousState)) {
        FreeDrone(*obstacle);
    }
}

Task<> MapView::InstantiateAndRotate(Ref<MapObject> obj, Token token) {
    co_await obj->SetupView(/*buildingProcessPrefab=*/false, /*preview=*/false, token);
    if (token.IsCancelled()) co_return;
    // The state is applied after the view has been set up, and not at all if the token was
    // cancelled meanwhile.
    obj->SetObjStateBasedOnState();
    TryResetDrones(*obj);
    // The factories keep links to the research centre and the military base, so a new factory or a
    // new base means setting them again.
    if (As<FactoryBuilderMapObject>(obj) || As<MilitaryBaseBuilderMapObject>(obj)) {
        SetResearchCenterAndMilitaryBaseToFactories();
    }
    // For anything but a wall the cast gives null, and AdjustWall is called all the same, so it
    // has to go on accepting null.
    AdjustWall(As<WallMapObject>(obj.get()), /*in_wallPrefubIsChange=*/true);
    if (obj->IsDroneBay()) RefreshDroneBayBuff(*obj);
}

// ---- An upgrade that needs an object of another class

void MapView::ControlShouldReCreateMapObjectAfterUpgrade(MapObject& obj, std::vector<int32_t>& ids) {
    const Dictionary* item = _configQueryHelpers->GetConfigItemByCode(obj.Code());
    // Starts from the code the object has now, so the new code must be set before this is called.
    // "UpgradeFrom" then leads back to the item it was upgraded from; 0 means there is none, and
    // the object stays as it is.
    const int32_t previousCode = DictionaryUtils::GetIntOrDefault(item, "UpgradeFrom", 0);
    const Dictionary* previous = previousCode >= 1 ? _configQueryHelpers->GetConfigItemByCode(previousCode) : nullptr;
    if (!previous || std::ranges::count(ids, obj.ObjectId()) > 0) return;
    // An existing object cannot change its C++ class. When the two items name different builder
    // classes, its id is noted for ReCreateMapObjects.
    if (DictionaryUtils::GetStringOrEmpty(item, "builder_class_name") !=
        DictionaryUtils::GetStringOrEmpty(previous, "builder_class_name")) {
        ids.push_back(obj.ObjectId());
    }
}

void MapView::ReCreateMapObjects(const std::vector<int32_t>& ids) {
    // The objects are remade side by side: none waits for the one before, and the caller does not
    // wait for them either.
    for (const int32_t id : ids) ReCreateMapObject(id).Forget();
}

Task<> MapView::ReCreateMapObject(int32_t objId) {
    MapObject* former = GetObjOrAsteroidById(objId);
    if (!former) co_return;
    // The former object has to go first, because the new one is added under the same id. The
    // pointer is not to be used after this.
    ProcessDestroyObject(former);
    // The new object is built from the world model, not from the old object, so the model must
    // hold the new data by now. If the entry is gone, the object is simply not made again.
    Dictionary* data = DictionaryUtils::GetSection(_libModel->our_world.get(), {"map", IntKey(objId)});
    if (!data) co_return;
    const Ref<MapObject> obj = co_await AddMapObject(data, objId, /*shouldInstantiate=*/true, CancellationToken);
    if (!obj) co_return;

    // Frees the cells this object may already hold and enters it afresh, so the grid fits the size
    // of its new class.
    EmptyMapCell(*obj, /*destroyed=*/false);
    RebuildMapObjectAdded(*obj);
    // Both positions are the same on purpose: the id is first taken out of its zone and then put
    // back, so the zone is marked anew without counting the object twice.
    UpdateUnavalableCells(*obj, objId, obj->Width(), obj->Height(), obj->Position(), obj->Position(), /*remove=*/false,
                          /*resetMeshTimer=*/true, obj->GetObjectType());
    RefreshDroneBaysBuffs();
    const bool isTower = As<AttackerBattleMapObject>(obj) && obj->GetObjectType() != MapObjectType::Bomb;
    if (isTower || obj == VodedHeroplace) {
        // A new tower, or the hero place that gives the aura, changes who is under it, so the aura
        // is refreshed without naming a single object. The damage plate is hidden along with it.
        RefreshVodedAura(nullptr);
        IncreaseDamagePlateRenderMgr::instance().Hide();
    }
    AdjustWall(As<WallMapObject>(obj.get()), /*in_wallPrefubIsChange=*/false);
}

// ---- The army

void MapView::UpdatesForUnitsChanges(int32_t factoryId, const ChangeValue& change) {
    // The object's name holds the unit code as text; anything that is not a number becomes 0. The
    // difference carries a sign: from 3 to 5 gives 2, from 5 to 2 gives -3.
    const int32_t code = Strings::ParseInt(change.Object).value_or(0), added = change.Value - change.OldValue;
    const FactoryAddress address =
        FactoryAddress::GetFactoryAddress(As<FactoryBuilderMapObject>(GetObjOrAsteroidById(factoryId)));
    const SingleClassUnitsCountStruct units{_configQueryHelpers->UnitClassIdByCode(code), added};
    // A difference of zero takes this way too: the signal goes out with a count of 0 and no unit
    // is removed.
    if (added < 1) {
        _signalBus->Fire(Factory_RemoveUnitsSignal{address, units});
        // Counts up to zero, so -3 gives three removals.
        for (int32_t i = added; i < 0; ++i) RemoveUnit(code, factoryId);
        return;
    }
    const Ref<MapObject> factory = FindObjectById(factoryId);
    // Units need a factory to come out of. Without one neither the signal nor the sound is given.
    if (!factory) return;
    _signalBus->Fire(Factory_AddUnitsSignal{address, units});
    MasterAudioHelper::Play2DSound("units", "ready");
    for (int32_t i = 0; i < added; ++i) {
        OnUnitCreated(change.Object);
        // Units of the same factory share one job entry, so their routines follow one another,
        // while other factories have entries of their own.
        RunAfter(_addUnitsJobs[factoryId],
                 AddUnitRoutine(float(ConfigConstants::units_creation_delay),
                                float(ConfigConstants::units_creation_delay_end), code, i + _totalUnits, factory));
    }
}

// Moves the units of an upgraded type from the old code to the new one, rebuilds their views and
// returns the new code.
int32_t MapView::UpdateUnitsAfterUpgrade(const Changes& changes, const ChangeValue& change) {
    // The old code is not sent as such. It is recognised by its army entry, which has dropped to 0
    // because its units now count under the new code. If there is no such entry, code 0 is used.
    const auto emptied =
        changes.FindChange([](const ChangeValue& one) { return one.Class == WorldSections::Army && one.Value == 0; });
    const int32_t previousCode = emptied ? Strings::ParseInt(emptied->Object).value_or(0) : 0;
    const int32_t newCode = Strings::ParseInt(change.Object).value_or(0);

    // Both lists are taken out before the old entries are erased and the new ones opened. Even if
    // the two codes were equal, the units would come back into a fresh list and not be lost.
    MapObjectList sorted = std::move(Units[previousCode]), general = UnitsGeneral.Get(previousCode, {});
    Units.erase(previousCode);
    UnitsGeneral.Remove(previousCode);
    UpdateUnitsAfterUpdate(std::move(sorted), Units[newCode], newCode);
    UpdateUnitsAfterUpdate(std::move(general), UnitsGeneral[newCode], newCode);

    // Goes through the whole list of the new code, so units that had this code before are rebuilt
    // as well.
    for (const Ref<MapObject>& obj : UnitsGeneral.Get(newCode, {})) {
        const Ref<Unit> unit = AsUnit(obj.get());
        // The flag is lowered while the view is being rebuilt, and the callback raises it again
        // for units that were still on their way. The callback holds a reference, so the unit
        // outlives the wait.
        const bool wasOnItsWay = std::exchange(unit->UpdateMilitaryBaseWhenArrived, false);
        UnitViews::Rebuild(*unit, CancellationToken, [unit, wasOnItsWay] {
            if (wasOnItsWay) unit->UpdateMilitaryBaseWhenArrived = true;
        });
    }
    return newCode;
}

// ---- The player's values, boosts and skins

void MapView::OnModifiersCallback() {
    // Copies the whole table on each call, whichever value has changed.
    for (const auto& [object, key, copy] : PlayerValues)
        (*_userInfo).*copy = _libModel->Get(WorldSections::User, object, key);
}

void MapView::UpdateBoostableBuildings() {
    for (const MapObjectList* list : {&Collectors, &Factories, &Statues, &Heroplaces}) CheckBoostForList(*list);
    // The zerg factories and the incubator are checked just in these two camera modes. The
    // incubator, like the ship below, may be absent.
    if (IsOneOf(_gameCamera->GameCameraMode(), CameraMode::RuzozBase, CameraMode::RuzozZiggurat)) {
        CheckBoostForList(ZergFactories);
        if (Incubator) Incubator->CheckBoost(/*fade=*/true);
    }
    if (Ship) Ship->CheckBoost(/*fade=*/true);
}

void MapView::RefreshBuffs(const World&) {
    // The cache must be emptied before anything is worked out again, or the steps below would
    // still use the old values.
    _valueSource->ClearCache();
    if (auto* battle = dynamic_cast<BattleMapView*>(this)) battle->CacheBuildingsConfigs(); // for the battle's time
    // Without this the bays would take away hitpoints that nobody has any more.
    for (const Ref<MapObject>& bay : DroneBays) bay->RemoveBuffsDivenToOtherObjects(/*time=*/0);
    // Hitpoints go back to their plain values between taking the bays' buffs away and giving them
    // again. In another order the buffs would be lost or counted on top of old ones.
    for (const auto& [id, obj] : MapObjectsGeneral) obj->ResetHitpoints();
    RefreshDroneBaysBuffs();
    RefreshVodedAura(VodedHeroplace.get());
}

void MapView::ResetAfterSkinChanged() {
    // Comes before the aura for the same reason as in RefreshBuffs: the aura has to be worked out
    // from fresh values.
    _valueSource->ClearCache();
    RefreshVodedAura(VodedHeroplace.get());
}

void MapView::SetHeroSkinOverride(int32_t heroId, int32_t skinCode) {
    // A hero's skin goes to the hero cards, a ship's to the map cards, so the two setters cannot
    // stand in for each other.
    WorldCardsHelper->SetActiveHeroCardsOverride(heroId, skinCode);
}

void MapView::SetShipSkinOverride(int32_t shipId, int32_t skinCode) {
    WorldCardsHelper->SetActiveMapCardsOverrides(shipId, skinCode);
}

void MapView::ClearCardsOverride() {
    WorldCardsHelper->ClearCardsOverride();
}

} // namespace orvanta
