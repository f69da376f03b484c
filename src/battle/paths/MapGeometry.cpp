/*
 * Clamps cells into the buildable, walkable or deployable square of the map, changing the position
 * in place.
 */
#include "battle/paths/MapGeometry.h"

namespace orvanta {

// The high border is exclusive, hence the - 1. With a LeftOuterBorder of 23 the buildable square
// runs from -20 to 18, so x = 25 becomes 18 and the answer is true.
bool MapGeometry::SetPositionWithinBorders(Int2& position, int32_t lowBorder, int32_t highBorder) {
    const Int2 before = position;
    position.x = std::min(std::max(position.x, lowBorder), highBorder - 1);
    position.y = std::min(std::max(position.y, lowBorder), highBorder - 1);
    return !Int2::Equals(position, before);
}

bool MapGeometry::SetPositionWithinBuildableBorders(Int2& position) {
    return SetPositionWithinBorders(position, GetLowBorder(), GetHighBorder());
}

bool MapGeometry::SetPositionWithinWalkableBorders(Int2& position) {
    return SetPositionWithinBorders(position, MapOffset, MapOffset + MapSize);
}

bool MapGeometry::SetPositionWithinDeployableBorders(Int2& position) {
    return SetPositionWithinBorders(position, GetLowerDeployableBorder(), GetHighDeployableBorder());
}

} // namespace orvanta
