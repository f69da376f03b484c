/*
 * Lets a research center act through its factory, which the base view finds by the center's object
 * id. The upgrade bubble hangs on that factory and drones gather at its model. Where no factory is
 * found, the bubble falls back to the center itself, the upgrade arrow stays hidden and the rally
 * position comes back unchanged.
 */
#include "battle/buildings/FactoryResearchCenter.h"

#include "battle/buildings/FactoryGroupMember.h"
#include "battle/objects/ObjectHelpers.h"
#include "engine/base/ClassInfo.h"
#include "views/base/BuilderMapView.h"

namespace orvanta {

using namespace objects;

static const Registered<FactoryResearchCenter> registered;
static const Registered<FactoryResearchCenterZergBase> registeredZerg;

FactoryResearchCenter::~FactoryResearchCenter() = default;
FactoryResearchCenterZergBase::~FactoryResearchCenterZergBase() = default;

// Looked up anew on each call, so the result can be null at one time and not at another.
MapObject* FactoryResearchCenter::FactoryOnMap() const {
    return BaseView() ? BaseView()->FindFactoryForResearchCenterId(ObjectId()) : nullptr;
}

MapObject& FactoryResearchCenter::GetMapObjectToAttachUpgradeBubble() {
    MapObject* factory = FactoryOnMap();
    return factory ? *factory : *this;
}

bool FactoryResearchCenter::NeedShowUpgradeArrow() const {
    return FactoryOnMap() && BuilderMapObject::NeedShowUpgradeArrow();
}

// Takes the drone cell first and then passes it through Walkable with the caller's flag; the drone
// variant leaves out that second step.
Int2 FactoryResearchCenter::UpdateRallyPosition(Int2 rallyPosition, bool setWithinWalkableBorders) const {
    return Walkable(UpdateRallyPositionForDrone(rallyPosition), setWithinWalkableBorders);
}

Int2 FactoryResearchCenter::UpdateRallyPositionForDrone(Int2 rallyPosition) const {
    const MapObject* factory = FactoryOnMap();
    return FactoryGroupMember::DroneCell(factory ? factory->GameObject() : nullptr, rallyPosition);
}

} // namespace orvanta
