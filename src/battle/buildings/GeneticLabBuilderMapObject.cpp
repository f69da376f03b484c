#include "battle/buildings/GeneticLabBuilderMapObject.h"

#include "engine/base/ClassInfo.h"

namespace orvanta {

static const Registered<GeneticLabBuilderMapObject> registered;

GeneticLabBuilderMapObject::~GeneticLabBuilderMapObject() = default;

MapObject::Names GeneticLabBuilderMapObject::GetAvailableActions() {
    Names actions = AnchoredBuilding::GetAvailableActions();
    actions.emplace_back("help_engineer");
    return actions;
}

} // namespace orvanta
