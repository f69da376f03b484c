/*
 * Creates and releases one drone path and the two drones that work along it. Init picks the path
 * from the work place and the level, awaits the path object first and the drones after it, one at
 * a time. Clear cancels an Init that is still waiting and then empties the three holders. Both
 * sides meet in the cancellation token: an object that arrives after a cancel is cleared at once
 * and never reaches a holder.
 */
#include "features/zerg/ConstractionDroneGroupHelper.h"

#include "engine/scene/SceneObject.h"
#include "visuals/drones/ConstructionDrones.h"

namespace orvanta {

ConstractionDroneGroupHelper::~ConstractionDroneGroupHelper() = default;

// Each prefix ends where Init appends the level, so Factory_A at level 3 loads
// "ZergBase/Factory/FactoryDronPath_A_3". None gives an empty view, on which Init stops before it
// starts a run.
static std::string_view TrajectoryOf(DroneWorkPlaceType workPlace) {
    using enum DroneWorkPlaceType;
    switch (workPlace) {
    case GeneticLab:
        return "GeneticLab/GeneticLabDronPath_";
    case Incubator:
        return "Incubator/IncubatorDronPath_";
    case EvolutionChamber:
        return "EvolutionChamber/EvolutionChamberDronPath_";
    case Factory_A:
        return "Factory/FactoryDronPath_A_";
    case UnitLab_A:
        return "UnitLab/UnitLabDronPath_A_";
    case MilitaryBase_A:
        return "MilitaryBase/MilitaryBaseDronPath_A_";
    case Factory_B:
        return "Factory/FactoryDronPath_B_";
    case UnitLab_B:
        return "UnitLab/UnitLabDronPath_B_";
    case MilitaryBase_B:
        return "MilitaryBase/MilitaryBaseDronPath_B_";
    case BaseEnv_1:
        return "BaseEnv/DronePath_1_";
    case BaseEnv_2:
        return "BaseEnv/DronePath_2_";
    case None:
        break;
    }
    return {};
}

static ConstructionDroneViewController* ViewOf(const ZergBaseCommonFactory::Holder& drone) {
    return drone && drone->Obj() ? drone->Obj()->GetComponent<ConstructionDroneViewController>() : nullptr;
}

Task<> ConstractionDroneGroupHelper::Init(DroneWorkPlaceType workPlace, int32_t upgradeLevel,
                                          CancellationToken parent) {
    const std::string_view trajectory = TrajectoryOf(workPlace);
    if (trajectory.empty()) co_return;
    const CancellationToken token = _init.Restart({parent});
    const auto make = [&](std::string path) {
        return ZergBaseCommonFactory::CreateGameObjectOnZergBaseAsync(std::move(path), {}, {}, token);
    };
    // Runs after each await, since a cancel may have come meanwhile. True means that the object is
    // stored and really exists.
    const auto keep = [&](ZergBaseCommonFactory::Holder& place, ZergBaseCommonFactory::Holder made) {
        if (token.IsCancelled()) {
            if (made) made->Clear();
            return false;
        }
        place = std::move(made);
        // This dereferences the path's holder, so the path has to be stored before a drone is.
        if (auto* drone = ViewOf(place)) drone->AfterInstantiate(*_trajectoryObjHolder->Obj());
        return place && place->Obj();
    };
    if (!keep(_trajectoryObjHolder, co_await make(Format("ZergBase/{0}{1}", trajectory, upgradeLevel)))) co_return;
    // The result is ignored: a welding drone that fails to load does not keep the transport drone
    // away.
    keep(_fixerDroneObjHolder, co_await make(std::string(WeldingDronePathName)));
    if (!token.IsCancelled()) keep(_transportDroneObjHolder, co_await make(std::string(TransportDronePathName)));
}

void ConstractionDroneGroupHelper::Clear() {
    // Cancelling comes first, or a waiting Init could fill a holder after the loop has emptied it.
    _init.Cancel();
    // The path goes last because the drones were set up with it.
    for (auto* holder : {&_fixerDroneObjHolder, &_transportDroneObjHolder, &_trajectoryObjHolder}) {
        if (ConstructionDroneViewController* drone = ViewOf(*holder)) drone->OnRelease();
        // The holder is emptied before its object is cleared, so a second Clear finds nothing to
        // do.
        if (*holder) std::exchange(*holder, nullptr)->Clear();
    }
}

} // namespace orvanta
