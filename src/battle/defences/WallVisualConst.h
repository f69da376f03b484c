#pragma once

#include "engine/base/Maths.h"

namespace orvanta {

// These bits tell which elements of a wall segment are shown.
struct WallVisualConst {
    static constexpr uint8_t ZERO = 0, TOWER_MASK = 1, WALL_X_MASK = 2, WALL_Z_MASK = 4;
    static constexpr uint8_t LONG_WALL_X_MASK = 8, LONG_WALL_Z_MASK = 16;
    static constexpr uint8_t ALL_AXIS_WALL_SEGMENT_MASK = 30, WALL_XZ_MASK = 6, LONG_WALL_XZ_MASK = 24;
    static constexpr uint8_t WALL_X_AND_LONG_WALL_X_MASK = 10, WALL_Z_AND_LONG_WALL_Z_MASK = 20;
    static constexpr uint8_t SIDE_MESH_X_MASK = 1, SIDE_MESH_Z_MASK = 2; // The merged mesh has these bits of its own.
    static constexpr Quaternion Z_ROTATION{0, -0.70710678f, 0, 0.70710678f}; // -90 degrees about up
};

} // namespace orvanta
