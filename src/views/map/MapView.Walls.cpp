// Walls as rows: how each joins its neighbours, and where the next one goes.
#include "views/map/MapView.h"

#include "battle/defences/WallMapObject.h"
#include "render/managers/walls/WallRenderMgr.h"

namespace orvanta {
namespace {

// Keeps each wall's look in step with its neighbours and finds cells for new walls. A change to a
// wall redraws it and the walls around it, then renews its registration. Placement follows the
// longer row through a wall, or the direction of the last two walls set, and then moves to a free
// cell if the chosen one is taken. Both halves look up their neighbours on the map cell by cell
// and keep no rows of their own.
enum Side { PlusY, PlusX, MinusX, MinusY };
// The order has to match Side, whose values index the joined flags filled from this array.
constexpr std::array<Int2, 4> Neighbours{{{0, 1}, {1, 0}, {-1, 0}, {0, -1}}};

Int2 Buildable(Int2 cell) {
    MapGeometry::SetPositionWithinBuildableBorders(cell);
    return cell;
}

// Walls that are lifted to different heights stand apart; one that has sunk for a unit still belongs to its row.
bool AreJoined(const MapObject& a, const MapObject& b) {
    // Heights of 0 and 2 do not join, 2 and 2 do, and -1 joins with either.
    return a.DestinationY().y < 0 || b.DestinationY().y < 0 || a.DestinationY().y == b.DestinationY().y;
}

} // namespace

void MapView::AdjustWall(WallMapObject* obj, bool in_wallPrefubIsChange) {
    if (!obj) return;
    // Neighbours are redrawn too, since a segment between two walls may belong to the other one.
    UpdateWallVisual(obj, /*in_updateNeighbourWals=*/true);
    obj->UpdateWallRegistration(in_wallPrefubIsChange);
}

void MapView::AdjustRowOfWalls(const ListOf<WallMapObject>& walls) {
    for (const Ref<WallMapObject>& wall : walls) AdjustWall(wall.get(), /*in_wallPrefubIsChange=*/false);
}

void MapView::MapObjectDestinationYChangedHandler(MapObject& obj) {
    // For an object that is no wall the cast gives null, which AdjustWall ignores.
    AdjustWall(As<WallMapObject>(&obj), /*in_wallPrefubIsChange=*/false);
}

void MapView::UpdateWallRegistration(MapObject& obj, bool in_wallPrefubIsChange) {
    if (auto* wall = As<WallMapObject>(&obj)) wall->UpdateWallRegistration(in_wallPrefubIsChange);
}

// Each wall draws the segments towards +x and +y; the other two are its neighbours'.
void MapView::UpdateWallVisual(WallMapObject* obj, bool in_updateNeighbourWals) {
    if (!obj || !obj->GameObject()) return;
    std::array<bool, 4> joined{};
    bool allSameCode = true;
    for (size_t side = 0; side < Neighbours.size(); ++side) {
        MapObject* neighbour = FindObjectForPosition(obj->Position() + Neighbours[side]);
        if (!neighbour || !neighbour->IsWall()) continue;
        // The neighbour is told not to pass the update on, so it stops after one step instead of
        // running back and forth along the row.
        if (in_updateNeighbourWals) UpdateWallVisual(As<WallMapObject>(neighbour), /*in_updateNeighbourWals=*/false);
        // With OldWalls nothing is joined, so each wall becomes a tower without segments.
        joined[side] = !_wallRenderMgr->OldWalls && AreJoined(*obj, *neighbour);
        // Only joined neighbours count; a wall of another code that stands apart does not matter.
        if (joined[side] && neighbour->Code() != obj->Code()) allSameCode = false;
    }
    // A long piece needs both neighbours on one axis, none on the other, and the same code
    // throughout. In a row of three equal walls along x the middle one is long, the first is a
    // tower with a segment towards +x, and the last a bare tower.
    const bool longX = allSameCode && joined[PlusX] && joined[MinusX] && !joined[PlusY] && !joined[MinusY];
    const bool longZ = allSameCode && joined[PlusY] && joined[MinusY] && !joined[PlusX] && !joined[MinusX];
    const bool tower = !longX && !longZ;
    obj->ApplyElementsVisibility(tower, tower && joined[PlusX], tower && joined[PlusY], longX, longZ);
    _wallRenderMgr->DoOnWallSegmentChanged(*obj);
}

MapView::ListOf<WallMapObject> MapView::GetRowOfWalls(WallMapObject* selectedWall) const {
    if (!selectedWall) return {};
    const auto rowAlong = [&](const Int2& axis) {
        ListOf<WallMapObject> row;
        for (const Int2& step : {axis, axis * -1}) {
            // Walks outwards until the first cell without a wall or the edge of the buildable
            // area.
            for (Int2 cell = selectedWall->Position() + step; IsInBuildableArea(cell); cell.Add(step)) {
                auto* wall = As<WallMapObject>(FindObjectForPosition(cell));
                if (!wall) break;
                row.emplace_back(wall);
            }
        }
        // The selected wall goes last, so the front is its nearest neighbour, on the positive side
        // if there is one. SuggestNewWallPosition relies on this.
        row.emplace_back(selectedWall);
        return row;
    };
    ListOf<WallMapObject> alongX = rowAlong({1, 0}), alongY = rowAlong({0, 1});
    // When both rows are equally long, the one along x is taken.
    return alongX.size() < alongY.size() ? alongY : alongX;
}

Int2 MapView::SuggestNewWallPosition(const Int2& pos2Int) const {
    const ListOf<WallMapObject> row = GetRowOfWalls(As<WallMapObject>(FindObjectForPosition(pos2Int)));
    // Either no wall stands here or it stands alone, so there is no direction to follow.
    if (row.size() <= 1) return CheckAndSetPositionAround(Buildable(pos2Int + Int2(1, 0)));
    // The new place lies away from the wall's first neighbour.
    return pos2Int + (pos2Int - row.front()->Position());
}

Int2 MapView::CheckAndSetPositionAround(const Int2& newPos) const {
    if (!FindObjectForPosition(newPos)) return newPos;
    for (const Int2& step : {Int2(0, -1), Int2(0, 1), Int2(1, 0), Int2(-1, 0)}) {
        const Int2 candidate = Buildable({newPos.x + step.x, newPos.y + step.y, newPos.Inited});
        // Near a border the candidate may be pushed back onto the taken cell; it is then passed
        // over like any other.
        if (!FindObjectForPosition(candidate)) return candidate;
    }
    return GetBuildingPosition(newPos, 1, 1, /*returnFirstInsideMap=*/false);
}

Int2 MapView::GetNextWallPosition(const Int2& currentPosition, const Int2& lastPosition) const {
    const Int2 step = currentPosition - lastPosition;
    // The last two walls must be different cells that touch, if only at a corner; otherwise the
    // row decides.
    const bool goesOn = lastPosition.Inited && std::max(std::abs(step.x), std::abs(step.y)) == 1;
    const Int2 next =
        goesOn ? currentPosition + Int2(step.x, step.x == 0 ? step.y : 0) : SuggestNewWallPosition(currentPosition);
    return CheckAndSetPositionAround(Buildable(next));
}

MapObject* MapView::GetWallAroundWithLowerLevel(MapObject& selectedObject) const {
    if (!selectedObject.IsWall()) return nullptr;
    for (const Int2& step : Neighbours) {
        const Int2 cell = selectedObject.Position() + step;
        MapObject* neighbour = IsInBuildableArea(cell) ? FindObjectForPosition(cell) : nullptr;
        // The first lower neighbour in the order of Neighbours is returned, not the lowest of
        // them.
        if (neighbour && neighbour->IsWall() && neighbour->GetLevel() < selectedObject.GetLevel()) return neighbour;
    }
    return nullptr;
}

void MapView::PrewarmWallsConfigs() {
    for (const Ref<WallMapObject>& wall : Walls) wall->CacheConfigs(/*at=*/0, /*reset=*/false);
}

} // namespace orvanta
