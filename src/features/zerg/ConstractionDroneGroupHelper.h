/*
 * Declares a counted helper that holds a drone path and its two drones from an asynchronous Init
 * until Clear.
 */
#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "features/zerg/ZergBaseCommonFactory.h"

namespace orvanta {

class ConstractionDroneGroupHelper : public RefCounted { // two drones that work at one place of the zerg base
public:
    static constexpr std::string_view WeldingDronePathName = "ZergBase/ConstructionDrones/FixerDrone",
                                      TransportDronePathName = "ZergBase/ConstructionDrones/TransportDrone";
    ~ConstractionDroneGroupHelper() override;

    Task<> Init(DroneWorkPlaceType workPlace, int32_t upgradeLevel, CancellationToken parent);
    void Clear();

private:
    // Each is null until Init stores its object, and null again after Clear.
    ZergBaseCommonFactory::Holder _trajectoryObjHolder, _fixerDroneObjHolder, _transportDroneObjHolder;
    // Clear cancels through this slot whatever Init still awaits.
    RunSlot _init;
};

} // namespace orvanta
