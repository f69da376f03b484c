/*
 * Covers the used cells of a wall grid with box colliders, one for each rectangle of cells. The
 * grid is scanned row by row; each used cell that is met grows into a rectangle, whose cells are
 * cleared so that none is covered twice. A rebuild first moves all active boxes to a pool, then
 * takes boxes from there and creates new ones only when it is empty. The visibility set last also
 * applies to boxes placed later.
 */
#include "render/managers/walls/WallCollisionModule.h"

#include "battle/paths/MapGeometry.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Transform.h"
#include "engine/world/Collider.h"

namespace orvanta {

// One box

WallCollisionBoxObj::WallCollisionBoxObj(size_t index)
    : _collider(&SceneObject::Create(Format("WallCollisionBox_{0}", index)).AddComponent<BoxCollider>()) {}

WallCollisionBoxObj::~WallCollisionBoxObj() {
    if (_collider) DestroyObject(&_collider->GetSceneObject());
}

void WallCollisionBoxObj::SetActive(bool active) const {
    if (_collider) _collider->GetSceneObject().SetActive(active);
}

void WallCollisionBoxObj::ApplyRectangle(const WallRectangle& rectangle) const {
    if (!_collider) return;
    const auto [x, y, width, height] = rectangle;
    _collider->GetTransform().SetPosition(
        {MapGeometry::MapOffset + x - CELL_HALF_SIZE, 0, MapGeometry::MapOffset + y - CELL_HALF_SIZE});
    _collider->SetSize({width - WALL_SIZE_REDUCTION, COLLISION_HEIGHT, height - WALL_SIZE_REDUCTION});
    // The object stands at the first cell, so the box is shifted to the middle of the rectangle: a
    // width of 1 gives 0, and a width of 3 gives two half cells. Half the height puts its bottom
    // at 0.
    _collider->SetCenter(
        {width * CELL_HALF_SIZE - CELL_HALF_SIZE, COLLISION_HEIGHT / 2, height * CELL_HALF_SIZE - CELL_HALF_SIZE});
}

// All of them

std::vector<WallRectangle> WallCollisionModule::CalculateAllRectangles(Grid<bool> map) {
    std::vector<WallRectangle> rectangles;
    for (int32_t y = 0; y < map.Height(); ++y) {
        for (int32_t x = 0; x < map.Width(); ++x) {
            // Cells earlier in the scan are clear by now, so growing only towards higher x and y
            // misses no neighbour.
            if (map(x, y)) rectangles.push_back(FindRectangleDimensionsAndMarkCells(map, x, y));
        }
    }
    return rectangles;
}

// Clears a strip of cells when all of them are used.
static bool Take(Grid<bool>& map, const WallRectangle& strip) {
    if (!map.Contains(strip.x + strip.width - 1, strip.y + strip.height - 1)) return false;
    // Counts through the strip row by row. For a column of width 1, i moves only y; for a row of
    // height 1, it moves only x.
    const auto cell = [&](int32_t i) { return map(strip.x + i % strip.width, strip.y + i / strip.width); };
    const int32_t count = strip.width * strip.height;
    // All cells are tested before the first is cleared, so a strip that fails leaves the map as it
    // was.
    for (int32_t i = 0; i < count; ++i) {
        if (!cell(i)) return false;
    }
    for (int32_t i = 0; i < count; ++i) cell(i) = false;
    return true;
}

// It grows by a column and by a row in turn; a direction that has failed once is given up.
WallRectangle WallCollisionModule::FindRectangleDimensionsAndMarkCells(Grid<bool>& map, int32_t x, int32_t y) {
    WallRectangle found{x, y};
    map(x, y) = false;
    // From one cell, a full block 3 wide and 2 high grows to 2 by 1, 2 by 2 and 3 by 2; then both
    // directions fail and the loop ends.
    for (bool widens = true, deepens = true; widens || deepens;) {
        widens = widens && Take(map, {x + found.width, y, 1, found.height});
        if (widens) ++found.width;
        deepens = deepens && Take(map, {x, y + found.height, found.width, 1});
        if (deepens) ++found.height;
    }
    return found;
}

void WallCollisionModule::RebuildCollision(const Grid<bool>& in_refCellUsageMap) {
    // Must come first, so that the boxes of the last build can be used again for this one.
    ReturnToPoolAllActiveWallCollisionBoxObj();
    for (const WallRectangle& rectangle : CalculateAllRectangles(in_refCellUsageMap))
        GetWallCollisionBoxAndApplyRectangle(rectangle);
}

void WallCollisionModule::GetWallCollisionBoxAndApplyRectangle(const WallRectangle& rectangle) {
    if (_wallCollisionBoxMicroPoolStack.empty()) {
        // A box is created only while the pool is empty, when all boxes are active, so their count
        // is an index not yet used.
        _activeWallCollisionBoxStack.emplace_back(_activeWallCollisionBoxStack.size());
    } else {
        _activeWallCollisionBoxStack.push_back(std::move(_wallCollisionBoxMicroPoolStack.back()));
        _wallCollisionBoxMicroPoolStack.pop_back();
    }
    _activeWallCollisionBoxStack.back().ApplyRectangle(rectangle);
    // Shown only after it has been placed, so a reused box does not appear at its old position.
    _activeWallCollisionBoxStack.back().SetActive(_visibleState == VisibleState::SHOW);
}

void WallCollisionModule::ReturnToPoolAllActiveWallCollisionBoxObj() {
    for (WallCollisionBoxObj& box : _activeWallCollisionBoxStack) {
        box.SetActive(false);
        _wallCollisionBoxMicroPoolStack.push_back(std::move(box));
    }
    // The boxes were moved to the pool above; what is left here are emptied elements.
    _activeWallCollisionBoxStack.clear();
}

void WallCollisionModule::SetVisible(VisibleState in_state) {
    // Remembered for boxes that a later rebuild places. Pooled boxes are not touched and stay
    // hidden.
    _visibleState = in_state;
    for (const WallCollisionBoxObj& box : _activeWallCollisionBoxStack) box.SetActive(in_state == VisibleState::SHOW);
}

} // namespace orvanta
