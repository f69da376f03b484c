#pragma once

#include "core/values/Int2.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Value.h"

namespace orvanta {

// What a view needs from a whole world.
class WorldReader {
public:
    // Cells of the command center, shifted by the map's offset
    static std::vector<Int2> GetMapClosedCoords(const Dictionary& world, int32_t mapOffset);
    static std::vector<Int2> GetMapDeployCoords(const Dictionary& world, int32_t mapOffset);
    static std::vector<Int2> GetCoordsFromCommandCenter(const Dictionary& world, std::string_view key,
                                                        int32_t mapOffset);
    static std::string GetLandSkinId(const Dictionary& world); // "" when it has none
};

} // namespace orvanta
