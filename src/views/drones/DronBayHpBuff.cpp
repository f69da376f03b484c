/*
 * Puts one shared hit point buff on the map objects in a list of cells and takes it off again.
 * AddBuff remembers each object it buffed, and ClearBuffs goes through that list, so the cells
 * need not be known a second time.
 */
#include "views/drones/DronBayHpBuff.h"

#include "battle/objects/MapObject.h"
#include "views/drones/LocalBuffs.h"

namespace orvanta {

namespace {

bool CanBeBuffed(MapObjectType type) {
    using enum MapObjectType;
    return type != MilitaryBase && type != Bomb && type != Obstacle && type != Decor && type != Statue;
}

} // namespace

DronBayHpBuff::DronBayHpBuff(int32_t buffPercent)
    : _buffPercent(buffPercent)
    , _localBuffData(New<LocalBuffData>("DronBayHPBuff", "Hitpoints", buffPercent)) {}

DronBayHpBuff::~DronBayHpBuff() = default;

void DronBayHpBuff::AddBuff(const MapObjectGrid& mapObjectsByPosition, std::span<const Int2> coordsWithBuff,
                            const MapObject& owner, int64_t time) {
    for (const Int2& cell : coordsWithBuff) {
        if (!mapObjectsByPosition.Contains(cell.x, cell.y)) continue;
        const Ref<MapObject> object = mapObjectsByPosition(cell.x, cell.y);
        // The bay may stand in its own range, so the owner is left out, as are empty cells and the
        // types refused above.
        if (!object || object == &owner || !CanBeBuffed(object->GetObjectType())) continue;
        object->DroneBayBuffPercent = _buffPercent;
        object->AddLocalBuff(_localBuffData, time);
        _underBuffObjects.emplace_back(object);
    }
}

void DronBayHpBuff::ClearBuffs(int64_t time) {
    // The loss of hit points may destroy another bay, which then comes here in its turn.
    for (const Handle<MapObject>& buffed : std::exchange(_underBuffObjects, {})) {
        // An object that is already gone gives null here and needs no removal.
        if (const Ref<MapObject> object = buffed.Lock()) object->RemoveLocalBuff(_localBuffData, time);
    }
}

} // namespace orvanta
