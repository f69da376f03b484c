/*
 * Puts the attacker's ship on the battle map, flies it in, shows perk effects on it and flies it
 * out. The object is stored in AttackerShip first, because the flight and the effects both look
 * for it there. Arrival and departure share one job and the same position getters, which tell the
 * two apart by _battleEnded alone, so that flag must be set before the departure asks for its
 * coordinates.
 */
#include "views/battle/BattleMapView.h"

#include "battle/perks/Perk.h"
#include "config/ConfigConstants.h"
#include "config/Names.h"
#include "core/tasks/Job.h"
#include "engine/scene/Transform.h"
#include "features/skins/SkinsHelper.h"
#include "model/world/LibModel.h"
#include "views/battle/BattleViewHelperBase.h"
#include "views/map/MapObjectFactory.h"
#include "visuals/animation/VuzovaveAnimationController.h"
#include "visuals/camera/CameraViewControl.h"
#include "visuals/camera/GameCamera.h"

namespace orvanta {

namespace {

constexpr int32_t ShipObjectId = -1; // it stands in no table, and takes no part in the fight

// Null when the ship, its scene object or the component is missing, so callers need a single test.
VuzovaveAnimationController* ControllerOf(const MapObject* ship) {
    const SceneObject* view = ship ? ship->GameObject() : nullptr;
    return view ? view->GetComponent<VuzovaveAnimationController>() : nullptr;
}

} // namespace

// Which ship it is

int32_t BattleMapView::GetAttackerShipCode() const {
    return ViewHelper->GetAttackerShipCode();
}

int32_t BattleMapView::GetAttackerShipCardSkin() {
    // The helper gets the stored skin and its answer replaces it, so a later call starts from the
    // earlier answer.
    return _attackerShipCardSkin = ViewHelper->GetAttackerShipCardSkin(_attackerShipCardSkin);
}

int32_t BattleMapView::GetAttackerShipSkinCode() {
    // Without a helper the stored code is returned as it stands, which is -1 until something sets
    // it.
    if (ViewHelper) _attackerShipSkinCode = ViewHelper->GetAttackerShipSkinCode(_attackerShipSkinCode, *this);
    return _attackerShipSkinCode;
}

int32_t BattleMapView::GetAttackerShipSkin2Code() {
    if (ViewHelper) _attackerShipSkin2Code = ViewHelper->GetAttackerShipSkin2Code(_attackerShipSkin2Code, *this);
    return _attackerShipSkin2Code;
}

// Its arrival

Ref<MapObject> BattleMapView::InstantiateShip() {
    const int32_t code = GetAttackerShipCode(), skin = GetAttackerShipCardSkin();
    const int32_t skinCode = _libModel->GetFromOurWorldNoDry(WorldSections::Cards, IntKey(skin), "code");
    const auto record = New<Dictionary>(Dictionary{{"code", code}, {"skin", skin}, {"skin_code", skinCode}});
    PrewarmMakeListInstantiateShip(record);
    return AttackerShip;
}

void BattleMapView::PrewarmMakeListInstantiateShip(const Ref<Dictionary>& shipData) {
    // The ship must be stored before the next call, since StartShipFlight starts nothing while
    // AttackerShip is null.
    AttackerShip = _mapObjectFactory->CreateBuilding(shipData, ShipObjectId);
    StartShipFlight(/*entering=*/true);
    SetShipAttackState(AttackerShip.get());
}

Task<> BattleMapView::ReinitShipSkin(int32_t skinClass) {
    // Holds the ship through the wait below, even if DestroyAttackerShip empties the field in the
    // meantime.
    const Ref<MapObject> ship = AttackerShip;
    if (!ship) co_return;
    const int32_t code = SkinsHelper::GetSkinCode(skinClass, /*returnFirstLevelIfZero=*/false, /*checkVisit=*/true);
    ship->SetSkinCode(skinClass, code, /*raiseSkinChanged=*/true);
    co_await ship->SetupView(/*buildingProcessPrefab=*/false, /*preview=*/false, CancellationToken);
    // The battle may have been left during the wait; no new flight may start then.
    if (CancellationToken.IsCancelled()) co_return;
    StartShipFlight(/*entering=*/true);
    SetShipAttackState(ship.get());
    AvailablePerks = GetPerks(ship.get());
}

void BattleMapView::StartShipFlight(bool entering) {
    // The old flight is stopped first, so that two routines never move the ship at once. It stops
    // even when there is no ship to start a new one for.
    JobHelper::kill_job(_shipMovingJob);
    if (AttackerShip)
        _shipMovingJob = Job::make(ShipMovingRoutine(AttackerShip, /*instantiate=*/entering, /*slowing=*/entering));
}

// What the flight asks

Vector3 BattleMapView::GetShipStartPosition() const {
    // The arrival starts from a configured point. The departure starts wherever the ship is now,
    // so it doesn't jump; without a view the result is the zero vector.
    if (!_battleEnded) return ConfigConstants::ConvertStringToVector(ConfigConstants::battle_ship_start_coord);
    const SceneObject* view = AttackerShip ? AttackerShip->GameObject() : nullptr;
    return view ? view->GetTransform().Position() : Vector3{};
}

Vector3 BattleMapView::GetShipDestinationPosition() const {
    return ConfigConstants::ConvertStringToVector(_battleEnded ? ConfigConstants::battle_end_ship_dest_coord
                                                               : ConfigConstants::battle_ship_dest_coord);
}

Vector3 BattleMapView::GetShipDestinationEulerToRotation() const {
    return ConfigConstants::ConvertStringToVector(_battleEnded ? ConfigConstants::battle_end_ship_dest_rot
                                                               : ConfigConstants::battle_ship_dest_rot);
}

void BattleMapView::SetShipInitialRotation(MapObject& ship) {
    // After the end the ship keeps the rotation it has.
    if (!_battleEnded && ship.GameObject())
        ship.GameObject()->GetTransform().SetEuler(GetShipDestinationEulerToRotation());
}

void BattleMapView::SetupVuzovaveController(MapObject& ship) {
    if (!ship.GameObject()) return;
    // Stored before the test, so a ship without a controller also clears the one remembered from
    // an earlier ship.
    m_vuzovaveAnimationController = ControllerOf(&ship);
    if (!m_vuzovaveAnimationController) return;
    m_vuzovaveAnimationController->ReturnToPool(/*takenFromPool=*/true);
    // Levels count from 1 and the builder's index from 0: level 5 gives 4, while a missing level,
    // 1 or 0 all give 0.
    const int32_t levelIndex = std::max(0, ship.ItemInt("level", 1) - 1);
    // Nobody waits for the builder, so it may still be at work when this method returns; the token
    // lets it be cancelled.
    m_vuzovaveAnimationController->SetupShipBuilder(levelIndex, CancellationToken).Forget();
}

// During the battle

void BattleMapView::SetShipAttackState(const MapObject* attackerShip) {
    if (auto* controller = ControllerOf(attackerShip)) controller->ResetAllStates();
}

void BattleMapView::InstantiateShipEffect(Perk* perk) {
    if (auto* controller = perk ? ControllerOf(AttackerShip.get()) : nullptr) controller->AddPerkAnimation(*perk);
}

// Its departure

void BattleMapView::StopShipAndjoltEffects() {
    JobHelper::kill_job(_stopShipAndJoltsEffectsJob);
    _stopShipAndJoltsEffectsJob = Job::make(StopShipAndJoltsRoutine());
}

Routine BattleMapView::StopShipAndJoltsRoutine() {
    // Keeps the view alive while the routine is suspended.
    const Ref self(this);
    co_yield {};
    MoveShipAway();
    // Runs even when MoveShipAway has decided to leave the ship where it is.
    StopShipAndJoltsEffectsImmediate();
}

void BattleMapView::StopShipAndJoltsEffectsImmediate() {
    if (CameraViewControl* view = _gameCamera->ViewControl()) view->ClearAllJolts();
    ResetShipEffects();
}

void BattleMapView::MoveShipAway() {
    if (ReplayAndImmediateEndBattle() || HasVictoryScene() || _libModel->CampaignDefence) return;
    StartShipFlight(/*entering=*/false);
    if (m_vuzovaveAnimationController) m_vuzovaveAnimationController->SetActiveToEngineMoveParts(true);
}

void BattleMapView::DestroyAttackerShip() {
    // The controller goes back while the ship still has its scene object, which is released below.
    if (m_vuzovaveAnimationController) m_vuzovaveAnimationController->ReturnToPool(/*takenFromPool=*/true);
    m_vuzovaveAnimationController = {};
    // The field is emptied before the cleanup, so whatever runs during it finds no ship, and a
    // second call stops at the test below.
    const Ref<MapObject> ship = std::exchange(AttackerShip, nullptr);
    if (!ship) return;
    ship->Clear();
    ship->ReleaseGameObject(/*immediate=*/true);
}

} // namespace orvanta
