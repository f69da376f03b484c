// Five drones roam the zerg base, and others weld where a building is upgraded.
#include "features/zerg/RuzozBaseHelper.h"
#include "app/signals/ZergBaseSignals.h"
#include "engine/base/Random.h"
#include "engine/scene/Scene.h"
#include "features/zerg/ConstractionDroneGroupHelper.h"
#include "features/zerg/MapObjectWrapper.h"
#include "visuals/drones/UnitLifeControllerDronWorker.h"

namespace orvanta {

using Points = std::vector<Handle<Transform>>;

// Adds every transform under the parent, but not the parent itself, each child right before its
// own descendants. A root with children A and B, where A holds A1, gives A, A1, B.
static void CollectBelow(const Transform& parent, Points& points) {
    for (int32_t i = 0; i < parent.ChildCount(); ++i) {
        points.emplace_back(&parent.Child(i));
        CollectBelow(parent.Child(i), points);
    }
}

// A scene without that root gives an empty list, the same result as a root with no children.
static Points PointsOf(const Scene& scene, std::string_view rootName) {
    Points points;
    if (const SceneObject* root = scene.FindRoot(rootName)) CollectBelow(root->GetTransform(), points);
    return points;
}

static void Shuffle(Points& points) {
    // Fisher-Yates from the back: the last open slot swaps with one picked among the first n, then
    // is left alone. With three points n is 3, then 2; a single point or an empty list needs no
    // swap. The picked index has to stay below n, or the first swap would reach past the end.
    for (size_t n = points.size(); n > 1; --n) std::swap(points[n - 1], points[Random::Range(0, int32_t(n))]);
}

Task<> RuzozBaseHelper::CreateWorkerDronesAsync(CancellationToken token) {
    constexpr int32_t droneClass = 15;
    Points starts = PointsOf(*_scene, DronSpawnPointsRootTrName);
    const auto work = std::make_shared<const Points>(PointsOf(*_scene, DronWorkPointsRootTrName));
    // Without work points there is nowhere to roam, so no drone is created at all.
    if (work->empty()) co_return;
    Shuffle(starts);
    // Shuffling before the cut makes the choice of spawn points random, and no point is used
    // twice. Eight points leave five drones, three points leave three.
    starts.resize(std::min<size_t>(starts.size(), DroneCount));
    for (const Handle<Transform>& start : starts) {
        const auto drone = co_await ZergBaseCommonFactory::CreateGameObjectOnZergBaseAsync(
            std::string(DronePrefabPathName), start->Position(), AngleAxis(Random::Range(0.0f, 360.0f), {0, 1, 0}),
            token);
        // One failed creation ends the whole run, not just this drone; those already made stay in
        // the list.
        if (!drone) co_return;
        // Stored before the controller is attached, so ClearWorkerDrones reaches the drone even if
        // no controller comes back.
        _drones.push_back(drone);
        if (auto* life = UnitLifeControllerFactory::AddUnitLifeController<UnitLifeControllerDronWorker>(
                *drone->Obj(), droneClass, FactoryLocationType::ZergBase))
            life->SetWorkPointsAndStartRoaming(work);
    }
}

Task<> RuzozBaseHelper::CreateConstructionDronesForBaseEnvAsync(CancellationToken token) {
    // These two groups share the map with the upgrade groups, but no upgrade signal can replace or
    // remove them, because the cast below never yields a BaseEnv place. They stay until
    // ClearConstructionDrones.
    co_await WhenAll(std::vector{RegistryUpgradeDroneWorkPlace(DroneWorkPlaceType::BaseEnv_1, /*level=*/0, token),
                                 RegistryUpgradeDroneWorkPlace(DroneWorkPlaceType::BaseEnv_2, /*level=*/0, token)});
}

static DroneWorkPlaceType CastZergBaseObjectPlaceTypeToDroneWorkPlaceType(ZergBaseObjectPlaceType place) {
    using enum ZergBaseObjectPlaceType;
    switch (place) {
    case Incubator:
        return DroneWorkPlaceType::Incubator;
    case EvolutionChamber:
        return DroneWorkPlaceType::EvolutionChamber;
    case GeneticLab:
        return DroneWorkPlaceType::GeneticLab;
    case A_Factory:
        return DroneWorkPlaceType::Factory_A;
    case A_MilitaryBase:
        return DroneWorkPlaceType::MilitaryBase_A;
    case A_UnitLab:
        return DroneWorkPlaceType::UnitLab_A;
    case B_Factory:
        return DroneWorkPlaceType::Factory_B;
    case B_MilitaryBase:
        return DroneWorkPlaceType::MilitaryBase_B;
    case B_UnitLab:
        return DroneWorkPlaceType::UnitLab_B;
    default:
        return DroneWorkPlaceType::None;
    }
}

void RuzozBaseHelper::OnChangeUpgradeSignalResivedHandler(const ZergObjectOnChangeUpgradeSignal& signal) {
    const DroneWorkPlaceType workPlace = CastZergBaseObjectPlaceTypeToDroneWorkPlaceType(signal.ObjectPlaceType);
    // Any state other than UPGRADING removes the group. The handler cannot wait, so the task is
    // let go with an empty token; the group is ended through the map, not by cancellation.
    if (signal.UpgradeState == UpgradeStateEnum::UPGRADING)
        RegistryUpgradeDroneWorkPlace(workPlace, signal.Level, {}).Forget();
    else
        UnregistryUpgradeDroneWorkPlace(workPlace);
}

Task<> RuzozBaseHelper::RegistryUpgradeDroneWorkPlace(DroneWorkPlaceType workPlace, int32_t level,
                                                      CancellationToken token) {
    // The old group goes first, so a repeated UPGRADING signal for a place replaces its drones
    // instead of doubling them.
    UnregistryUpgradeDroneWorkPlace(workPlace);
    const auto group = New<ConstractionDroneGroupHelper>();
    // Entered before Init, so that a removal arriving while Init still runs finds the group.
    _constactionDroneGroupMap[workPlace] = group;
    return group->Init(workPlace, level, std::move(token));
}

void RuzozBaseHelper::UnregistryUpgradeDroneWorkPlace(DroneWorkPlaceType workPlace) {
    // The entry leaves the map before Clear runs; a place without a group gives an empty node and
    // nothing happens.
    if (const auto group = _constactionDroneGroupMap.extract(workPlace)) group.mapped()->Clear();
}

void RuzozBaseHelper::ClearWorkerDrones() {
    // The member is emptied before the loop starts, so a second call finds nothing to clear.
    for (const ZergBaseCommonFactory::Holder& drone : std::exchange(_drones, {})) {
        // The controller is taken off while its object still exists; the holder is cleared either
        // way.
        if (drone->Obj()) UnitLifeControllerFactory::RemoveUnitLifeController(drone->Obj());
        drone->Clear();
    }
}

void RuzozBaseHelper::ClearConstructionDrones() {
    for (const auto& [workPlace, group] : std::exchange(_constactionDroneGroupMap, {})) group->Clear();
}

} // namespace orvanta
