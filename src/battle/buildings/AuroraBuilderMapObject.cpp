/*
 * Places the building site by level, decides whether an upgrade is open, and adapts release and
 * rally point to this building. The answer about the upgrade is found once and then kept, so it
 * goes stale unless ResetCanBeUpgraded is called after a change.
 */
#include "battle/buildings/AuroraBuilderMapObject.h"

#include "battle/ai/BuildingStates.h"
#include "battle/objects/ObjectHelpers.h"
#include "config/Names.h"
#include "engine/base/ClassInfo.h"
#include "visuals/buildings/AuroraViewController.h"

namespace orvanta {

using namespace objects;

static const Registered<AuroraBuilderMapObject> registered;

AuroraBuilderMapObject::~AuroraBuilderMapObject() = default;

Vector3 AuroraBuilderMapObject::GetAuroraBuildsiteScale(int32_t level) {
    return Vector3{1, 1, 1} * (level >= 1 && level <= 3 ? 0.9f : 1.4f);
}

Vector3 AuroraBuilderMapObject::GetAuroraBuildsiteLocalOffset(int32_t level) {
    static constexpr std::array<Vector3, 4> offsets{
        {{-2, 0, 0.5f}, {-0.58f, 0, -1.98f}, {-0.735f, 0, 2.7f}, {-4.85f, 0, 0.5f}}};
    // Entry 0 is the fallback: level 2 takes the third entry, while levels 0 and 4 both take the
    // first.
    return offsets[level >= 1 && level <= 3 ? level : 0];
}

Vector3 AuroraBuilderMapObject::GetAuroraBuildsiteLocalOffsetForStoreSubscription(const SceneObject* in_renderObj,
                                                                                  int32_t level) {
    const auto* view = ComponentOf<AuroraViewController>(in_renderObj);
    // Without a view nothing is subtracted and the plain offset remains.
    return GetAuroraBuildsiteLocalOffset(level) - (view ? view->AuroraOffsetPosition() : Vector3());
}

std::optional<MapObject::Names> AuroraBuilderMapObject::GetAvailableUnits() const {
    return CanBuildClasses(RealStateIs<BuildingProcessState>());
}

bool AuroraBuilderMapObject::CanBeUpgraded() {
    if (!_canBeUpgraded) {
        using Errors = GlobalConstants::ActionsErrorsCodes;
        const std::string error = FirstErrorOfUpgrade();
        // Only these two errors close the upgrade. With another error, or none, it counts as
        // possible.
        _canBeUpgraded = error != Errors::CommandCenterUpgradeLevelMismatch && error != Errors::ActionIsNotAllowed;
    }
    return *_canBeUpgraded;
}

void AuroraBuilderMapObject::ReleaseGameObject(bool immediate, bool forceDelete) {
    // The highlight is found through the game object, so it has to be stopped before the base
    // class releases that.
    StopSelectHighlight();
    BuilderMapObject::ReleaseGameObject(immediate, forceDelete);
}

Int2 AuroraBuilderMapObject::UpdateRallyPosition(Int2 rallyPosition, bool setWithinWalkableBorders) const {
    // Half the height is rounded up: a height of 5 moves the point by 3 cells, a height of 4 by 2.
    return Walkable(rallyPosition + Int2(0, (Height() + 1) / 2), setWithinWalkableBorders);
}

} // namespace orvanta
