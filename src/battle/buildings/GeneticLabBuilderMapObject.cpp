/*
 * Appends HelpEngineer to the actions of an anchored building, after the inherited ones, whose
 * order is kept.
 */
#include "battle/buildings/GeneticLabBuilderMapObject.h"

#include "config/Names.h"
#include "engine/base/ClassInfo.h"

namespace orvanta {

static const Registered<GeneticLabBuilderMapObject> registered;

GeneticLabBuilderMapObject::~GeneticLabBuilderMapObject() = default;

MapObject::Names GeneticLabBuilderMapObject::GetAvailableActions() {
    Names actions = AnchoredBuilding::GetAvailableActions();
    actions.emplace_back(ActionNames::HelpEngineer);
    return actions;
}

} // namespace orvanta
