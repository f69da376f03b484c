/*
 * Holds what the battle helpers have in common: the camera's first position, the parameters of the
 * battle command, and lookups in the player's own world. AfterViewInited notes the camera waypoint
 * that SetCameraToDefaultOrTargetPosition later returns to, so it has to run first. CommonParams
 * gathers the state of the model and the view, each helper changes what differs, and Run executes
 * the finished command. The remaining methods read ship, boost and laboratory from the model and
 * change nothing there.
 */
#include "views/battle/BattleViewHelperBase.h"

#include "app/root/AppViews.h"
#include "battle/defences/TowerWithLimitedShots.h"
#include "battle/results/BattleActionFactory.h"
#include "config/ClassIds.h"
#include "config/ConfigConstants.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "model/world/ConfigSearchHelper.h"
#include "model/world/LibModel.h"
#include "tools/deploy/DeployTool.h"
#include "views/battle/BattleMapView.h"
#include "visuals/camera/CameraDragControl.h"
#include "visuals/camera/CameraTracks.h"
#include "visuals/camera/FlyBy.h"
#include "visuals/camera/GameCamera.h"

namespace orvanta {

namespace {

using GlobalConstants::ObjectsClassIds;

// Reads a number kept per class. Under "buildings" it is compared with 1 to see whether one
// exists; under the upgrades it is an item code.
int32_t Own(std::string_view object, int32_t classId) {
    return Holder::LibModel->GetFromOurWorldNoDry(WorldSections::User, object, IntKey(classId));
}

} // namespace

BattleViewHelperBase::~BattleViewHelperBase() = default;

Ref<ToolBase> BattleViewHelperBase::GetTool(BattleMapView& view) {
    return Holder::DeployToolFactory.Create(&view);
}

// The camera

void BattleViewHelperBase::AfterViewInited(BattleMapView&) {
    LibModel& model = *Holder::LibModel;
    // Taken before any saved waypoint moves the camera, otherwise the way back would lead to that
    // waypoint.
    _initialWaypoint = CameraPlayer::GetCurrentWaypoint(*Holder::GameCamera);
    const Ref<Dictionary> waypoints = model.CameraWaypoints;
    if (!waypoints || waypoints->Count() == 0) return;
    // In a live battle of an unfinished tutorial, the present position becomes the first waypoint.
    // It is written into the model's own dictionary, so whoever reads the waypoints later sees it
    // too.
    if (!model.StreamingReplay && !model.TutorialCompleted() && ConfigConstants::tutor_version > 1)
        waypoints->Set("0", _initialWaypoint->ToData());
    // The keys are compared as texts.
    const auto first = std::ranges::min_element(*waypoints, {}, &std::pair<std::string, Value>::first);
    // As texts, "1500" comes before "900", so the earliest time is not always first. The key "0"
    // comes before both.
    Track::SetCameraToTheTargetPosition(*Holder::GameCamera, Waypoint::FromData(first->second));
}

void BattleViewHelperBase::ZoomInOnCommandCenter(BattleMapView& view) {
    if (!view.CommandCenter) return;
    Holder::FlyBy->CameraZoomIn(view.CommandCenter->Position().ToVector3_XZ(), view.GetFlyByPercent()).Forget();
}

void BattleViewHelperBase::StopCameraJobsOnTouch(BattleMapView&) {
    // During the tutorial a touch does not stop the camera's flight.
    if (Holder::LibModel->TutorialCompleted()) Holder::FlyBy->KillMove();
}

void BattleViewHelperBase::SetCameraToDefaultOrTargetPosition() {
    if (!Holder::GameCamera) return;
    // A reset wins over the noted position. If neither applies, because no view was initialised,
    // the camera stays where it is.
    if (Holder::LibModel->ShouldResetCamera())
        Holder::GameCamera->DragControl()->CameraToDefaultPosition();
    else if (_initialWaypoint)
        Track::SetCameraToTheTargetPosition(*Holder::GameCamera, _initialWaypoint);
}

// The battle command

BattleActionBase::Params BattleViewHelperBase::CommonParams(const BattleMapView& view,
                                                            const std::optional<RevengeT>& revenge) const {
    const LibModel& model = *Holder::LibModel;
    // Designated initialisers must follow the order in which Params declares its fields, so a new
    // one has to go in its proper place. Fields not named here keep their defaults until the
    // caller sets them.
    return {.OpponentUid = model.OpponentUid,
            .OpponentWorldId = model.OpponentWorldId,
            .OpponentWorldCreatedAt = static_cast<double>(model.OpponentWorldCreatedAt),
            .OpponentIsBot = model.OpponentIsBot,
            .DamageDone = view.DamageReceived,
            .ModulesReceivedDamage = view.ModuleDamageReceived,
            .LostDefenders = view.DefendersLost,
            .AttackerHeroesDamage = view.AttackerHeroesDamage,
            .DefenderHeroesDamage = view.DefenderHeroesDamage,
            .LostUnits = view.LostUnits,
            .TowersWithLimitedShots = ShotsFired(view),
            .CollectAt = TimeForCollect,
            .RetreatAt = view.RetreatAt(),
            .RestPoint = view.RestPoint,
            .Revenge = revenge,
            .AsteroidId = view.AsteroidId(),
            .MissionCode = view.MissionCode(),
            .Squadwar = view.IsSquadWarOpponent(),
            .OneStar = view.IsOneStar(),
            .RubinCode = view.RubinCode(),
            .RubinCodeVisual = view.Rubin,
            .RubinHash = view.RubinHash()};
}

BattleActionBase::Counts BattleViewHelperBase::ShotsFired(const BattleMapView& view) {
    BattleActionBase::Counts shots;
    // Each limited tower gets an entry, also with a count of 0, so the command can tell an unused
    // tower from an absent one.
    for (const Ref<TowerWithLimitedShots>& tower : view.TowersWithLimitedShots)
        shots.Set(tower->ObjectId(), tower->AttacksCounter);
    return shots;
}

Ref<BattleActionBase> BattleViewHelperBase::GetBattleAction(BattleMapView& view, const std::optional<RevengeT>& revenge,
                                                            bool /*forDryMode*/) {
    BattleActionBase::Params params = CommonParams(view, revenge);
    // Marks the command as one for a battle still under way. It is only built here; running it is
    // up to the caller.
    params.IntermediateRun = true;
    params.GpgsIncrement = false;
    return Holder::BattleActionFactory->CreateAction(params);
}

std::string BattleViewHelperBase::Run(ActionBase& action, bool dry) {
    // Returns the error text, empty on success. Trial and real run differ in the first argument
    // alone.
    return action.Execute(dry, /*sendAndCommit=*/true, /*doNotLogGets=*/true, /*clearDryWorld=*/true);
}

// The attacker's ship, boost and laboratory

std::string BattleViewHelperBase::GetAttackerShipObjectId() const {
    LibModel& model = *Holder::LibModel;
    const Dictionary* map = DictionaryUtils::GetSection(model.our_world.get(), {"map"});
    if (!map) return {};
    // Returns the first object on the map whose item is of the ship class. An entry without a code
    // gets no item, so its class reads as 0 and it is passed over.
    for (const auto& [id, entry] : *map) {
        const int32_t code = model.GetFromOurWorldNoDry(WorldSections::Map, id, "code");
        const Dictionary* item = code != 0 ? Holder::ConfigQueryHelpers->GetConfigItemByCode(code) : nullptr;
        if (DictionaryUtils::GetIntOrDefault(item, "class_id", 0) == ObjectsClassIds::Ship) return id;
    }
    return {};
}

int32_t BattleViewHelperBase::GetAttackerShipCode() const {
    // -1 says that there is no ship, so it cannot be confused with an upgrade code.
    return Own("buildings", ObjectsClassIds::Ship) < 1 ? -1 : Own(WorldSections::Upgrades, ObjectsClassIds::Ship);
}

int32_t BattleViewHelperBase::GetAttackerShipCardSkin(int32_t skin) const {
    // Without a ship of his own the player keeps the skin the caller passed in.
    if (Own("buildings", ObjectsClassIds::Ship) < 1) return skin;
    return Holder::LibModel->GetFromOurWorldNoDry(WorldSections::Map, GetAttackerShipObjectId(), "skin");
}

bool BattleViewHelperBase::HasInventoryArmyBoost(bool& active) {
    const auto* view = As<BattleMapView>(Holder::AppViews->GetCurrentMapView());
    const int32_t till = Holder::LibModel->GetArmyBoost();
    // Sets the caller's flag and returns the same value. The boost is measured against the
    // battle's fixed collect time, not the clock, so it cannot run out midway: with a boost till
    // 1000, a battle fixed at 999 has it and one at 1000 does not.
    return active = view && view->ViewHelper && till >= 1 && view->ViewHelper->TimeForCollect < till;
}

int32_t BattleViewHelperBase::GetLaboratoryLevel() {
    const Dictionary* item =
        Holder::ConfigQueryHelpers->GetConfigItemByCode(Own(WorldSections::Upgrades, ObjectsClassIds::Laboratory));
    // If no item is found for the laboratory, the level is 0.
    return DictionaryUtils::GetIntOrDefault(item, "level", 0);
}

int32_t BattleViewHelperBase::GetMaxUnitCodeByLabLvl(int32_t unitClass, int32_t labLvl) {
    // The first level's code is the class plus 1, and it is returned even if the laboratory is too
    // low for it.
    int32_t best = unitClass + 1;
    for (const Dictionary* unit :
         ConfigSearchHelper::UnitLevels(Holder::ConfigQueryHelpers->GetConfigUnitByCode(best))) {
        // Stops at the first level that asks too much, so the levels must come in rising order.
        // For class 4000 with needs of 0, 1 and 3, laboratory level 2 passes 4001 and 4002, stops
        // at the third and returns 4002. A level that states no need counts as 0.
        if (labLvl < DictionaryUtils::GetIntOrDefault(unit, "ResearchLevel", 0)) break;
        best = DictionaryUtils::GetIntOrDefault(unit, "code", best);
    }
    return best;
}

} // namespace orvanta
