#pragma once
// The tables of a map. The view owns them; the queue, path maps and attackers look at the very same ones.

#include "battle/objects/MapObjectType.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Ref.h"

namespace orvanta {

class MapObject;

using MapObjectList = std::vector<Ref<MapObject>>;
using SortedUnits = std::map<int32_t, MapObjectList>; // by unit code
using UnitTable = SlotMap<int32_t, MapObjectList>;
using ObjectsById = std::map<int32_t, Ref<MapObject>>;
using ObjectTable = SlotMap<int32_t, Ref<MapObject>>;
using ObjectsByType = SlotMap<MapObjectType, MapObjectList>;

} // namespace orvanta
