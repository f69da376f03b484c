/*
 * Puts a ship, units and map objects straight into a battle view and steers them from outside.
 * BattleMapView::Simulation makes the battle object, whose AddUnit and AddObject wrap what they
 * add in an Entity. The battle and its entities hold references to the view, and an entity also
 * holds its object, so both outlive the calls. Most work is passed on to the view's own methods,
 * but drones get their flight from LetFly, which runs on after AddUnit has returned.
 */
#include "assets/prewarm/SimulatedBattle.h"

#include "battle/ai/BaseSceneStates.h"
#include "battle/ai/BattleStates.h"
#include "battle/combat/AttackerBattleMapObject.h"
#include "battle/combat/BattleMapObject.h"
#include "battle/defences/Devastator.h"
#include "battle/defences/WallMapObject.h"
#include "battle/heroes/Drone.h"
#include "battle/projectiles/Bullet.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/tasks/Frame.h"
#include "model/modifiers/ModifierValues.h"
#include "model/world/LibModel.h"
#include "render/managers/BackPlateRenderMgr.h"
#include "sync/queue/SyncQueue.h"
#include "views/battle/BattleMapView.h"

namespace orvanta {
namespace {

constexpr int32_t DroneCode = 1, BotCode = 15, HeroWithoutRange = 6200;

int64_t Now() {
    return StaticDependenciesHolder::SyncQueue->ServerTime();
}

void MakeInvulnerable(MapObject* obj) {
    // The largest time there is serves as the end, so the protection does not run out during a
    // battle. Objects that are no BattleMapObject are passed over.
    if (auto* target = As<BattleMapObject>(obj)) target->SetInvulnerable(INT64_MAX);
}

} // namespace

// It lets a development run put things into the battle and hurt them, past all rules of deployment.
class SimulatedBattle : public ISimulatedBattle {
public:
    explicit SimulatedBattle(BattleMapView& view) : _view(&view) {}

    void KeepBaseAlive() override;
    bool AddShip(const Ref<Dictionary>& ship) override;
    void RemoveShip() override { _view->DestroyAttackerShip(); }
    Ref<ISimulatedEntity> AddUnit(const SimulatedUnit& unit) override;
    Task<Ref<ISimulatedEntity>> AddObject(Ref<Dictionary> record, int32_t objectId) override;
    bool KillAllUnits() override { return _view->KillAllUnits(); }
    bool KillAllDefenderUnits() override { return _view->KillAllDefenderUnits(); }

private:
    class Entity;
    Task<> LetFly(Ref<Drone> drone);

    Ref<BattleMapView> _view;
};

class SimulatedBattle::Entity : public ISimulatedEntity {
public:
    Entity(Ref<BattleMapView> view, Ref<MapObject> obj) : _view(std::move(view)), _obj(std::move(obj)) {}

    SimulatedKind Kind() const override;
    int32_t ClassId() const override { return _obj->ClassId(); }
    int32_t HP() const override { return _obj->HP(); }
    bool IsDestroyed() const override { return _obj->IsDestroyed(); }
    void ReceiveDamage(int32_t damage) override;
    Task<> Deployed(CancellationToken token) override;
    void StayAlive() override { MakeInvulnerable(_obj.get()); }
    void MoveTo(Int2 cell) override;
    void Attack(ISimulatedEntity& attacker) override;
    void Clear() override;

private:
    Ref<BattleMapView> _view;
    Ref<MapObject> _obj;
};

Ref<ISimulatedBattle> BattleMapView::Simulation() {
    return New<SimulatedBattle>(*this);
}

void SimulatedBattle::KeepBaseAlive() {
    MakeInvulnerable(_view->CommandCenter.get());
    for (const auto& wall : _view->Walls) MakeInvulnerable(wall.get());
}

bool SimulatedBattle::AddShip(const Ref<Dictionary>& ship) {
    _view->PrewarmMakeListInstantiateShip(ship);
    // The call above gives no result, so the ship's presence in the view is the answer.
    return _view->AttackerShip != nullptr;
}

Ref<ISimulatedEntity> SimulatedBattle::AddUnit(const SimulatedUnit& wish) {
    // Drones are added without a state, because LetFly gives them their own.
    const bool isDrone = wish.Code == DroneCode || wish.Code == BotCode;
    const Ref<Unit> unit = _view->AddUnitToBattle({.unitCode = wish.Code,
                                                   .deployTime = Now() + wish.DelayMs,
                                                   .pos = wish.Cell,
                                                   .defaultPos = wish.Cell,
                                                   .setState = !isDrone,
                                                   .deployIgnore = true});
    if (!unit) return nullptr;
    // This compares the class id, whereas the two drone constants are unit codes. The path map is
    // made again after the range has changed, so that it is not left from the old one.
    if (unit->ClassId() == HeroWithoutRange) {
        unit->SetRange(1);
        _view->RecreateHeroPathMap(unit.get());
    }
    // A skin code of 0 leaves the unit's skin as it is.
    if (wish.SkinCode != 0) {
        unit->SetSkinCode(wish.SkinClass, wish.SkinCode, /*raiseSkinChanged=*/true);
        unit->SetDeployedUnitCode();
    }
    if (auto* drone = As<Drone>(unit.get())) {
        drone->Bot = wish.Code == BotCode;
        // The entity is returned while the drone may still be loading its view; a caller who needs
        // it in place waits for Deployed.
        LetFly(drone).Forget();
    }
    return New<Entity>(_view, unit);
}

Task<> SimulatedBattle::LetFly(Ref<Drone> drone) {
    // The drone gets its object before it is asked for the rally position, which then serves both
    // its state and its view.
    drone->SetObject(_view->CommandCenter.get());
    const Int2 rallyPoint = drone->GetRallyPosition();
    drone->SetState(New<HurryUpState>(*drone, rallyPoint));
    co_await drone->SetupUnitView(rallyPoint, {});
    drone->SyncModelPositionWithPositionOnce();
    // Set last, so that whoever waits in Deployed finds the view loaded and the model in place.
    drone->SetIsDeployed(true);
}

Task<Ref<ISimulatedEntity>> SimulatedBattle::AddObject(Ref<Dictionary> record, int32_t objectId) {
    // The whole section is replaced, so it names just the object added last. It is written before
    // AddMapObject runs with the same record and id.
    _view->_libModel->opponent->Set("map", rules::Record({{IntKey(objectId), record}}));
    const Ref<MapObject> obj = co_await _view->AddMapObject(record, objectId, /*shouldInstantiate=*/true, {});
    co_return obj ? New<Entity>(_view, obj) : nullptr;
}

SimulatedKind SimulatedBattle::Entity::Kind() const {
    // The order matters: a drone is also a unit and would be reported as one if the test for units
    // came first.
    if (As<Drone>(_obj.get())) return SimulatedKind::Drone;
    if (As<Bullet>(_obj.get())) return SimulatedKind::Bullet;
    if (_obj->GetObjectType() == MapObjectType::Perk) return SimulatedKind::Perk;
    if (AsUnit(_obj.get())) return SimulatedKind::Unit;
    if (!As<BattleMapObject>(_obj.get())) return SimulatedKind::Decoration;
    return _obj->GetObjectType() == MapObjectType::Bomb ? SimulatedKind::Bomb : SimulatedKind::Building;
}

void SimulatedBattle::Entity::ReceiveDamage(int32_t damage) {
    if (auto* target = As<BattleMapObject>(_obj.get()))
        target->ReceiveDamage(
            {.Damage = damage, .Time = 1, .AttackerCode = 1, .Attacker = true, .DamageCenterPos = {1, 1, 1}});
}

Task<> SimulatedBattle::Entity::Deployed(CancellationToken token) {
    // The condition holds its own reference to the unit, so it stays valid if the entity goes away
    // during the wait. An object that is no unit ends the wait at once, and so does a destroyed
    // unit.
    const Ref<Unit> unit = AsUnit(_obj.get());
    co_await Frame::Until([unit] { return !unit || unit->IsDeployed() || unit->IsDestroyed(); }, token);
}

void SimulatedBattle::Entity::MoveTo(Int2 cell) {
    _obj->SetPosition(cell);
    // A unit's model is kept apart from its position, so it is moved along at once.
    if (Unit* unit = AsUnit(_obj.get())) unit->SyncModelPositionWithPositionOnce();
}

// This entity is the tower that shoots, and the argument is its target. Anything that cannot
// attack ignores the call.
void SimulatedBattle::Entity::Attack(ISimulatedEntity& attacker) {
    auto* tower = As<AttackerBattleMapObject>(_obj.get());
    if (!tower) return;
    // The cast is unchecked, so the argument must be an entity made in this file.
    MapObject& target = *static_cast<Entity&>(attacker)._obj;
    tower->SetState(New<SearchingForTargetState>(*tower));
    tower->ResetActionAndLastTime();
    if (auto* devastator = As<Devastator>(tower)) devastator->ActivateTower(Now());
    // For this class the target moves halfway to the origin first, from 40, 30 to 20, 15. It is
    // the same object as below, so the distance is checked from its new place.
    if (ClassInfo::Of(*tower).Name() == "PhaserCannon")
        attacker.MoveTo({target.Position().x >> 1, target.Position().y >> 1});
    tower->CheckDistanceAndSetTargetForTurret(target, Now());
}

void SimulatedBattle::Entity::Clear() {
    // The view has its own way to clear a unit, so the steps below are for other objects only.
    if (AsUnit(_obj.get())) return _view->ClearUnit(*_obj);
    // An object destroyed in battle has been through this already and must not be processed twice.
    // The scene object is released last, after the steps that may still need it.
    if (!_obj->IsDestroyed()) _view->ProcessDestroyObject(_obj.get());
    _view->ClearAllUniqueDestroyedGrids();
    if (_obj->CanContainBacklayer()) _view->_backPlateRenderMgr->UnRegisterBackplate(*_obj);
    _obj->ClearDestroy();
    _obj->ReleaseGameObject(/*immediate=*/true, /*forceDelete=*/false);
}

} // namespace orvanta
