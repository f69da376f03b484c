/*
 * Holds the registered grids and obstacles and answers where the nearest ground is and how to
 * cross it. Changes to obstacles are only noted; Update cuts them into the grids when Nearest is
 * next called. FindPath and Slide do not update, and they work on places that Nearest gave. Such a
 * place holds a plain grid pointer and a polygon reference that a rebuilt tile makes invalid, so
 * it should be used soon and not stored.
 */
#include "engine/world/NavWorld.h"

#include "engine/scene/Transform.h"

namespace orvanta {

namespace {

constexpr int32_t longestPath = 2048; // polygons

Vector3 ToVector(const float* point) {
    return {point[0], point[1], point[2]};
}

float FlatDistance(const Vector3& a, const Vector3& b) {
    return std::hypot(a.x - b.x, a.z - b.z);
}

// Casts a ray along the mesh. The library reports a hit beyond 1 when no wall stands in between,
// and if no polygon lies close to the start, the answer is no.
bool SeesEachOther(const dtNavMeshQuery& query, const dtQueryFilter& filter, const Vector3& from, const Vector3& to) {
    dtPolyRef start = 0;
    float extents[3] = {0.2f, 0.5f, 0.2f}, place[3];
    query.findNearestPoly(&from.x, extents, &filter, &start, place);
    if (!start) return false;
    dtRaycastHit hit{};
    return dtStatusSucceed(query.raycast(start, place, &to.x, &filter, 0, &hit)) && hit.t >= 1;
}

// The library leads through the middles of its polygons, so a way across open ground has needless corners.
void Straighten(const dtNavMeshQuery& query, const dtQueryFilter& filter, std::vector<Vector3>& corners) {
    std::vector<Vector3> kept{corners.front()};
    // Tries the farthest corner first and steps back until one is in sight. If A sees D but not E,
    // then A, D and E remain. The direct successor is taken without a test, so the loop moves on
    // each time and ends with the last corner.
    for (size_t i = 0; i + 1 < corners.size();) {
        size_t next = corners.size() - 1;
        while (next > i + 1 && !SeesEachOther(query, filter, corners[i], corners[next])) --next;
        kept.push_back(corners[next]);
        i = next;
    }
    corners = std::move(kept);
}

} // namespace

NavWorld& NavWorld::Get() {
    // Components may outlive every static object.
    static auto* world = new NavWorld;
    return *world;
}

int32_t NavWorld::Add(Handle<NavData> data) {
    std::shared_ptr<NavGrid> grid;
    if (data) {
        // The grid is held weakly here and strongly by its data, so it outlives Remove and the
        // next Add need not build it again. Outlines have to be set before the first Add, as a
        // living grid is not measured anew.
        std::weak_ptr<NavGrid>& known = _grids[data->InstanceId()];
        grid = known.lock();
        if (!grid) {
            grid = std::make_shared<NavGrid>(*data.Get());
            known = grid;
            data->Keep(grid);
        }
    }
    // Empty data gets a number too, and the searches pass over its missing grid.
    _instances.push_back({++_lastNumber, std::move(grid)});
    _stale = true;
    return _lastNumber;
}

void NavWorld::Remove(int32_t instance) {
    std::erase_if(_instances, [=](const Instance& other) { return other.Number == instance; });
}

void NavWorld::SwitchObstacle(NavObstacle& obstacle, bool on) {
    auto known = std::find_if(_obstacles.begin(), _obstacles.end(),
                              [&](const Obstacle& other) { return other.Owner == &obstacle; });
    if (known != _obstacles.end()) {
        // The old cut is remembered so that its tiles are opened again, whether the obstacle
        // leaves or is registered anew with other sizes.
        if (known->IsCut) _gone.push_back(known->Cut);
        _obstacles.erase(known);
    }
    if (on) _obstacles.push_back({&obstacle});
    _stale = true;
}

void NavWorld::Update() {
    // The flag is read and cleared first, whatever the moves say. Without a change the call ends
    // here, which keeps frequent searches cheap.
    if (!std::exchange(_stale, false) && _moves == Transform::Moves()) return;
    // The changed discs tell which tiles to rebuild, and the others, all that are present, tell
    // what to cut from them.
    std::vector<NavGrid::Disc> changed = std::exchange(_gone, {}), discs;
    for (Obstacle& obstacle : _obstacles) {
        const Transform& transform = obstacle.Owner->GetTransform();
        if (!obstacle.Owner->Carve()) continue;
        if (!obstacle.IsCut || obstacle.Revision != transform.Revision()) {
            // A moved obstacle counts twice: its old place has to open and its new one to close.
            if (obstacle.IsCut) changed.push_back(obstacle.Cut);
            Vector3 scale = transform.WorldScale();
            // A disc cannot be stretched, so the larger scale counts: radius 0.5 at a scale of (2,
            // 1, 3) becomes 1.5, and height 2 gives a half height of 1.
            float radius = obstacle.Owner->Radius() * std::max(std::abs(scale.x), std::abs(scale.z));
            obstacle.Cut = {transform.Position(), radius, obstacle.Owner->Height() * std::abs(scale.y) / 2};
            obstacle.Revision = transform.Revision();
            obstacle.IsCut = true;
            changed.push_back(obstacle.Cut);
        }
        discs.push_back(obstacle.Cut);
    }
    _moves = Transform::Moves();
    for (Instance& instance : _instances) {
        if (!instance.Grid || !instance.Grid->HasSurface()) continue;
        // A new instance may hold a grid from earlier use that missed changes, so its former discs
        // and all present ones are marked. This has to precede Rebuild, which replaces the former
        // discs.
        bool isNew = std::exchange(instance.IsNew, false);
        if (isNew) instance.Grid->MarkFormer();
        for (const NavGrid::Disc& disc : isNew ? discs : changed) instance.Grid->Mark(disc);
        instance.Grid->Rebuild(discs);
    }
}

std::optional<NavPlace> NavWorld::Nearest(const Vector3& point, int32_t areaMask, float reach) {
    Update();
    std::optional<NavPlace> best;
    float bestDistance = 0;
    for (const Instance& instance : _instances) {
        if (!instance.Grid || !instance.Grid->HasSurface()) continue;
        dtQueryFilter filter = instance.Grid->FilterOf(areaMask);
        dtPolyRef polygon = 0;
        float found[3];
        // Most points lie on the mesh, where a small search is enough. A wide one visits tiles even where the grid has
        // none.
        const float farthest = std::min(reach, instance.Grid->ReachOfAll(point));
        // The search widens until the hit lies no farther off than the box reaches. A hit beyond
        // that does not settle it, as nearer ground may lie outside the box.
        for (float across : {1.0f, 8.0f, farthest}) {
            float extents[3] = {std::min(across, farthest), 100, std::min(across, farthest)};
            instance.Grid->Query().findNearestPoly(&point.x, extents, &filter, &polygon, found);
            if (polygon && FlatDistance(point, ToVector(found)) <= extents[0]) break;
        }
        // Reach is measured flat, but the choice between grids below counts the height as well, so
        // of two maps above each other the closer one wins.
        if (!polygon || FlatDistance(point, ToVector(found)) > reach) continue;
        float distance = Length(ToVector(found) - point);
        if (best && distance >= bestDistance) continue;
        best = NavPlace{instance.Grid.get(), polygon, ToVector(found)};
        bestDistance = distance;
    }
    return best;
}

bool NavWorld::FindPath(const NavPlace& from, const NavPlace& to, int32_t areaMask, std::vector<Vector3>& corners) {
    corners.clear();
    if (from.Grid != to.Grid) return false;
    const dtNavMeshQuery& query = from.Grid->Query();
    dtQueryFilter filter = from.Grid->FilterOf(areaMask);
    // The buffers are kept between calls to save allocations, so two threads must not search at
    // the same time.
    static std::vector<dtPolyRef> polygons(longestPath);
    static std::vector<float> points(longestPath * 3);
    int count = 0;
    query.findPath(from.Polygon, to.Polygon, &from.Point.x, &to.Point.x, &filter, polygons.data(), &count, longestPath);
    if (count == 0) return false;
    // If the goal cannot be reached, the library's list ends at the polygon it found nearest to
    // it, and the end moves to the closest point there. Such a path still counts as found.
    float end[3] = {to.Point.x, to.Point.y, to.Point.z};
    // No way leads there, so it goes as near as it can.
    if (polygons[count - 1] != to.Polygon) {
        query.closestPointOnPoly(polygons[count - 1], &to.Point.x, end, nullptr);
    }
    int corner = 0;
    query.findStraightPath(&from.Point.x, end, polygons.data(), count, points.data(), nullptr, nullptr, &corner,
                           longestPath);
    for (int i = 0; i < corner; ++i) corners.push_back(ToVector(&points[i * 3]));
    if (corners.size() < 2) return false;
    Straighten(query, filter, corners);
    return true;
}

// Moves from a place towards a point and slides along walls instead of leaving the mesh. The
// result begins as the start, so a failed call moves nothing. The height stays that of the start,
// as surfaces are flat.
Vector3 NavWorld::Slide(const NavPlace& from, const Vector3& to, int32_t areaMask) {
    dtQueryFilter filter = from.Grid->FilterOf(areaMask);
    float result[3] = {from.Point.x, from.Point.y, from.Point.z};
    std::array<dtPolyRef, 32> visited;
    int count = 0;
    from.Grid->Query().moveAlongSurface(from.Polygon, &from.Point.x, &to.x, &filter, result, visited.data(), &count,
                                        int(visited.size()));
    return {result[0], from.Point.y, result[2]};
}

} // namespace orvanta
