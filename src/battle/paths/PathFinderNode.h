#pragma once

#include "core/values/Int2.h"
#include "engine/base/Ref.h"

namespace orvanta {

class MapObject;

enum class NodeColor : uint8_t { White = 0, Red, Orange, Black, Yellow };

// One cell of a search. Nodes are never cleared: one whose stamps are older than the search is not part of it.
struct PathFinderNode {
    int32_t D = 0; // the direction in which it was reached; -1 for a source and an occupied cell
    int32_t G = 0, F = 0;
    uint16_t PX = 0, PY = 0; // its parent; sources and occupied cells are their own
    int32_t Status = 0, InWave = 0;
    int32_t Radius = 0; // the length of the way, without weights
    int32_t ObjId = 0;
    bool Occupied = false;
    NodeColor Color = NodeColor::White;
    int32_t ColorStatus = 0;
    int32_t OccupiedWeight = 0;

    std::string ToString() const;
};

struct CoordWeightMapObj {
    Int2 Coord; // grid indices
    Ref<MapObject> Object;
    int32_t Weight = 0;
    NodeColor Color = NodeColor::White;
};

struct GridStep {
    int8_t dx, dy;
};
// The straight ones first. Ties between paths fall by this order.
inline constexpr std::array<GridStep, 8> Directions{
    {{0, -1}, {1, 0}, {0, 1}, {-1, 0}, {1, -1}, {1, 1}, {-1, 1}, {-1, -1}}};
inline constexpr int32_t DIAGONAL_DIRECTION_ID = 3; // those above it are diagonal

} // namespace orvanta
