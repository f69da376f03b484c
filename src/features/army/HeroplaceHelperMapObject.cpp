/*
 * Picks the ring effect of a heroplace from the class of its state object, and falls back on the
 * defend flag for other states.
 */
#include "features/army/HeroplaceHelperMapObject.h"

#include "battle/ai/BuildingStates.h"
#include "battle/ai/GameObjectState.h"
#include "battle/buildings/IHeroplaceMapObject.h"
#include "visuals/buildings/HeroplaceEffectViewController.h"

namespace orvanta {

void HeroplaceHelperMapObject::SetVisualEffect(IHeroplaceMapObject& heroplace, const GameObjectState* state) {
    using enum HeroplaceEffectViewController::HeroplaceEffectStateEnum;
    HeroplaceEffectViewController* ring = heroplace.GetViewController();
    if (!ring) return;
    // The state decides before the defend flag: a broken heroplace shows HEAL even while it
    // defends. A null state fails both casts and ends at the flag.
    if (dynamic_cast<const BrokenState*>(state)) return ring->SetupEffectType(HEAL);
    if (dynamic_cast<const WorkingProcessState*>(state)) return ring->SetupEffectType(UPGRADE);
    ring->SetupEffectType(heroplace.IsDefendState() ? DISABLE : SLEEP);
}

} // namespace orvanta
