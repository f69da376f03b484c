/*
 * Summons the perk given by `perk_code` on the bomb's own cell in place of a direct hit, and
 * passes it the bomb's ignored classes; if no perk results, nothing more happens.
 */
#include "battle/defences/BlackHoleBombBattleMapObject.h"

#include "battle/perks/Perk.h"
#include "engine/base/ClassInfo.h"

namespace orvanta {

static const Registered<BlackHoleBombBattleMapObject> registered;

BlackHoleBombBattleMapObject::~BlackHoleBombBattleMapObject() = default;

void BlackHoleBombBattleMapObject::DealDamage(int64_t time, MapObjectType favouriteTarget) {
    CheckAttackSelfDestruction(time);
    auto* hole = As<Perk>(SummonDefender(GetBuffedProperty("perk_code"), time, Position()));
    if (!hole) return;
    hole->SetPerkIgnoreClassesOnDeploy = false;
    hole->PerkIgnoredClasses = IgnoreClasses();
}

} // namespace orvanta
