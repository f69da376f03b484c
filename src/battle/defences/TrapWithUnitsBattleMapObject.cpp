/*
 * Makes a bomb trap summon units at its own cell. The stored attack_ground value decides which
 * targets it may attack, which unit code it releases and which mode its view shows, so the view is
 * set again after instantiation and on each switch.
 */
#include "battle/defences/TrapWithUnitsBattleMapObject.h"

#include "engine/base/ClassInfo.h"
#include "visuals/defences/TrapWithUnitsViewController.h"

namespace orvanta {

static const Registered<TrapWithUnitsBattleMapObject> registered;

TrapWithUnitsBattleMapObject::~TrapWithUnitsBattleMapObject() = default;

void TrapWithUnitsBattleMapObject::DealDamage(int64_t time, MapObjectType favouriteTarget) {
    // The base version is not called, so this override makes the self-destruction check itself.
    CheckAttackSelfDestruction(time);
    Summon({.Code = GetUnitsCode(),
            .At = time,
            .Cell = Position(),
            .Defender = true,
            .SetState = true,
            .Point = GetFixedPosition()});
}

MapObject::Names TrapWithUnitsBattleMapObject::GetPossibleSpawnConfigNames() const {
    // Both codes are listed whatever the present mode, because the owner can switch it.
    Names names = BombBattleMapObject::GetPossibleSpawnConfigNames();
    AddName(names, "ground_units_code");
    AddName(names, "air_units_code");
    return names;
}

void TrapWithUnitsBattleMapObject::AfterInstantiate() {
    BombBattleMapObject::AfterInstantiate();
    SetActualMode();
}

void TrapWithUnitsBattleMapObject::SetActualMode() {
    using enum TrapWithUnitsViewController::TRAP_MODE_ENUM;
    auto* view =
        GameObject() ? GameObject()->GetComponentBelow<TrapWithUnitsViewController>(Search::ActiveOnly) : nullptr;
    if (view) view->SetTrapMode(CanAttackAir() ? AIR_DEFENCE : GROUND_DEFENCE);
}

} // namespace orvanta
