#pragma once

#include "core/collections/Grid.h"
#include "engine/base/Ref.h"

namespace orvanta {

class MapObject;

// What stands on each cell of a map. The index of a cell is its coordinate minus the map's offset.
using MapObjectGrid = Grid<Ref<MapObject>>;

} // namespace orvanta
