/*
 * Hands out its hit point buff through a single DronBayHpBuff, made on first use and kept, so that
 * the object which gave the buffs also clears them.
 */
#include "battle/defences/DronBayBattleMapObject.h"

#include "engine/base/ClassInfo.h"
#include "views/drones/DronBayHpBuff.h"

namespace orvanta {

static const Registered<DronBayBattleMapObject> registered;

DronBayBattleMapObject::DronBayBattleMapObject() = default;
DronBayBattleMapObject::~DronBayBattleMapObject() = default;

void DronBayBattleMapObject::AddBuffsToOtherObjects(const MapObjectGrid& mapObjectsByPosition, int32_t lowBorder,
                                                    int32_t highBorder, int32_t mapOffset, int64_t time) {
    if (_deleted) return;
    // HPBuff is read just once, so a later change does not reach an existing _buff.
    if (!_buff) _buff = std::make_unique<DronBayHpBuff>(GetBuffedProperty("HPBuff"));
    _buff->AddBuff(mapObjectsByPosition, GetCircleCoords(lowBorder, highBorder, mapOffset), *this, time);
}

void DronBayBattleMapObject::RemoveBuffsDivenToOtherObjects(int64_t time) {
    if (_buff) _buff->ClearBuffs(time);
}

} // namespace orvanta
