/*
 * Keeps the tech lab's view set to StatueType::None: both switching the state's effects on and
 * switching them off end with that same type, after the base class has done its part.
 */
#include "battle/defences/TechLabBattleMapObject.h"

#include "engine/base/ClassInfo.h"
#include "features/army/StatueItemData.h"
#include "visuals/buildings/TechLabViewController.h"

namespace orvanta {

static const Registered<TechLabBattleMapObject> registered;

TechLabBattleMapObject::~TechLabBattleMapObject() = default;

void TechLabBattleMapObject::EnableCurrentStateEffects() {
    BattleMapObject::EnableCurrentStateEffects();
    SetTechLabControllerState(StatueType::None);
}

void TechLabBattleMapObject::DisableCurrentStateEffects() {
    BattleMapObject::DisableCurrentStateEffects();
    SetTechLabControllerState(StatueType::None);
}

void TechLabBattleMapObject::SetTechLabControllerState(StatueType type) {
    // Looked up again on each call; without a model or an active view component the call does
    // nothing.
    auto* view = GameObject() ? GameObject()->GetComponentBelow<TechLabViewController>(Search::ActiveOnly) : nullptr;
    if (view) view->SetColorAndWorkingByCrystalType(type);
}

} // namespace orvanta
