/*
 * Implements a lab that belongs to a factory: it lists the classes it can build, tells whether it
 * may be upgraded and takes its index from that factory. The zerg base variant registered here
 * shares all of this code.
 */
#include "battle/buildings/UnitsLabBuilderMapObject.h"

#include "battle/ai/BuildingStates.h"
#include "battle/buildings/FactoryBuilderMapObject.h"
#include "battle/objects/ObjectHelpers.h"
#include "config/Names.h"
#include "engine/base/ClassInfo.h"

namespace orvanta {

using namespace objects;

static const Registered<UnitsLabBuilderMapObject> registered;
static const Registered<UnitsLabZergBaseBuilderMapObject> registeredZerg;

UnitsLabBuilderMapObject::~UnitsLabBuilderMapObject() = default;
UnitsLabZergBaseBuilderMapObject::~UnitsLabZergBaseBuilderMapObject() = default;

std::optional<MapObject::Names> UnitsLabBuilderMapObject::GetAvailableUnits() const {
    return CanBuildClasses(ObjStateIs<BuildingProcessState>());
}

// The upgrade check runs once and its answer is kept until ResetCanBeUpgraded. Any first error
// other than the level mismatch still gives true, so true does not mean that an upgrade would
// succeed.
bool UnitsLabBuilderMapObject::CanBeUpgraded() {
    if (!_canBeUpgraded)
        _canBeUpgraded =
            FirstErrorOfUpgrade() != GlobalConstants::ActionsErrorsCodes::CommandCenterUpgradeLevelMismatch;
    return *_canBeUpgraded;
}

// Without a factory the result is an empty optional, which differs from index 0.
std::optional<int32_t> UnitsLabBuilderMapObject::FactoryIndex() const {
    return Factory ? Factory->FactoryIndex() : std::nullopt;
}

// The signal and the end of the highlight come before the base call, while the game object has not
// yet been released.
void UnitsLabBuilderMapObject::ReleaseGameObject(bool immediate, bool forceDelete) {
    TrySendFactoryVisualPartIsEmptySignal();
    StopSelectHighlight();
    FactoryGroupMember::ReleaseGameObject(immediate, forceDelete);
}

// The drone's cell is found first, and Walkable then works on that cell rather than on the
// position passed in.
Int2 UnitsLabBuilderMapObject::UpdateRallyPosition(Int2 rallyPosition, bool setWithinWalkableBorders) const {
    return Walkable(UpdateRallyPositionForDrone(rallyPosition), setWithinWalkableBorders);
}

Int2 UnitsLabBuilderMapObject::UpdateRallyPositionForDrone(Int2 rallyPosition) const {
    return DroneCell(GameObject(), rallyPosition);
}

Vector3 UnitsLabBuilderMapObject::UnmarkedUpgradeBubblePosition() const {
    return FactoryGroupMember::UnmarkedUpgradeBubblePosition() + Vector3{2, 0, 0};
}

} // namespace orvanta
