#pragma once

#include "core/values/Int2.h"

namespace orvanta {

// The square of cells that every map is. Map coordinates begin at MapOffset, grid indices at 0; high borders are
// exclusive. MapView derives from it, so that MapView::MapSize and MapGeometry::MapSize are the same.
class MapGeometry {
public:
    static constexpr int32_t MapSize = 64, MapOffset = -43;
    static constexpr int32_t BorderForDeploy = 2, RightOuterBorder = 2;
    inline static int32_t LeftOuterBorder = 23; // from the configuration, whenever a map is made

    static constexpr int32_t MapDiagonal() { return static_cast<int32_t>(MapSize * 1.4142135623730951); }
    static int32_t GetLowBorder() { return MapOffset + LeftOuterBorder; }
    static int32_t GetHighBorder() { return MapSize + MapOffset - RightOuterBorder; }
    static int32_t GetLowerDeployableBorder() { return GetLowBorder() - BorderForDeploy; }
    static int32_t GetHighDeployableBorder() { return GetHighBorder() + BorderForDeploy; }

    static bool IsInBuildableArea(int32_t x, int32_t y) { return IsWithin(x, y, GetLowBorder(), GetHighBorder()); }
    static bool IsInBuildableArea(const Int2& pos) { return IsInBuildableArea(pos.x, pos.y); }
    static bool IsInWalkableArea(int32_t x, int32_t y) { return IsWithin(x, y, MapOffset, MapOffset + MapSize); }

    // Each answers whether the position had to move.
    static bool SetPositionWithinBorders(Int2& position, int32_t lowBorder, int32_t highBorder);
    static bool SetPositionWithinBuildableBorders(Int2& position);
    static bool SetPositionWithinWalkableBorders(Int2& position);
    static bool SetPositionWithinDeployableBorders(Int2& position);

    static float GetPositionHeight(const Int2& point, float defaultValue) { return defaultValue; } // maps are flat

private:
    static bool IsWithin(int32_t x, int32_t y, int32_t low, int32_t high) {
        return x >= low && x < high && y >= low && y < high;
    }
};

// The cells that an object covers; both corners belong to it.
struct Footprint {
    Footprint(const Int2& centre, int32_t width, int32_t height)
        : low(centre.x - width / 2, centre.y - height / 2)
        , high(low.x + width - 1, low.y + height - 1) {}

    // Units walk over the outermost ring of everything that is at least two cells wide and high.
    bool IsOnRing(int32_t x, int32_t y) const {
        return high.x > low.x && high.y > low.y && (x == low.x || x == high.x || y == low.y || y == high.y);
    }
    void ForEachCell(auto visit) const { // column by column
        for (int32_t x = low.x; x <= high.x; ++x) {
            for (int32_t y = low.y; y <= high.y; ++y) visit(x, y);
        }
    }

    Int2 low, high;
};

} // namespace orvanta
