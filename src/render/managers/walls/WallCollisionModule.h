#pragma once

#include "core/collections/Grid.h"
#include "engine/base/Ref.h"
#include "render/managers/VisibleState.h"

namespace orvanta {

class BoxCollider;

struct WallRectangle { // of cells
    int32_t x = 0, y = 0, width = 1, height = 1;
};

class WallCollisionBoxObj {
public:
    static constexpr float CELL_HALF_SIZE = 0.5f, WALL_SIZE_REDUCTION = 0.6666667f, COLLISION_HEIGHT = 0.8f;

    explicit WallCollisionBoxObj(size_t index);
    WallCollisionBoxObj(WallCollisionBoxObj&&) = default;
    WallCollisionBoxObj& operator=(WallCollisionBoxObj&&) = default;
    ~WallCollisionBoxObj();

    void SetActive(bool active) const;
    void ApplyRectangle(const WallRectangle& rectangle) const;

private:
    Handle<BoxCollider> _collider;
};

// Makes the walls of a battle solid, with a few large boxes in place of one for each cell. Its cells are those of the
// map with a border of one.
class WallCollisionModule {
public:
    void RebuildCollision(const Grid<bool>& in_refCellUsageMap);
    void SetVisible(VisibleState in_state);
    static std::vector<WallRectangle> CalculateAllRectangles(Grid<bool> map);

private:
    static WallRectangle FindRectangleDimensionsAndMarkCells(Grid<bool>& map, int32_t x, int32_t y);
    void GetWallCollisionBoxAndApplyRectangle(const WallRectangle& rectangle);
    void ReturnToPoolAllActiveWallCollisionBoxObj();

    VisibleState _visibleState = VisibleState::SHOW;
    std::vector<WallCollisionBoxObj> _wallCollisionBoxMicroPoolStack, _activeWallCollisionBoxStack;
};

} // namespace orvanta
