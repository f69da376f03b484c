/*
 * Raises the hit points of what stands around the bay and takes the raise back. The buff object is
 * made by the first add, from the HPBuff value of that moment, and serves later adds until a
 * removal drops it.
 */
#include "battle/buildings/DronBayBuilderMapObject.h"

#include "engine/base/ClassInfo.h"
#include "views/drones/DronBayHpBuff.h"

namespace orvanta {

static const Registered<DronBayBuilderMapObject> registered;

DronBayBuilderMapObject::DronBayBuilderMapObject() = default;
DronBayBuilderMapObject::~DronBayBuilderMapObject() = default;

void DronBayBuilderMapObject::RemoveBuffsDivenToOtherObjects(int64_t time) {
    // The next one is made for the level that the bay has by then.
    if (const auto buff = std::exchange(_buff, nullptr)) buff->ClearBuffs(time);
}

void DronBayBuilderMapObject::AddBuffsToOtherObjects(const MapObjectGrid& mapObjectsByPosition, int32_t lowBorder,
                                                     int32_t highBorder, int32_t mapOffset, int64_t time) {
    // A deleted bay adds nothing, but its earlier buffs can still be removed.
    if (Deleted()) return;
    if (!_buff) _buff = std::make_unique<DronBayHpBuff>(GetBuffedProperty("HPBuff"));
    _buff->AddBuff(mapObjectsByPosition, GetCircleCoords(lowBorder, highBorder, mapOffset), *this, time);
}

} // namespace orvanta
