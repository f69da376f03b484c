#pragma once

#include "core/collections/Grid.h"
#include "engine/base/Ref.h"
#include "render/managers/VisibleState.h"

namespace orvanta {

class BoxCollider;

// Makes the walls of a battle solid, with a few large boxes in place of one for each cell. Its cells are those of the
// map with a border of one.
class WallCollisionModule {
public:
    static constexpr float WALL_SIZE_REDUCTION = 0.6666667f, COLLISION_HEIGHT = 0.8f;
    struct Rectangle {
        int32_t x = 0, y = 0, width = 1, height = 1;
        bool operator==(const Rectangle&) const = default;
    };
    ~WallCollisionModule();

    void RebuildCollision(const Grid<bool>& in_refCellUsageMap);
    void SetVisible(VisibleState in_state);
    static std::vector<Rectangle> CalculateAllRectangles(Grid<bool> map);

private:
    static Rectangle FindRectangleDimensionsAndMarkCells(Grid<bool>& map, int32_t x, int32_t y);
    void ApplyRectangle(size_t index, const Rectangle& rectangle);

    std::vector<Handle<BoxCollider>> _boxes; // Those behind the used ones wait, inactive.
    size_t _usedBoxes = 0;
    VisibleState _visibleState = VisibleState::SHOW;
};

} // namespace orvanta
