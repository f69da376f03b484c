#pragma once
// The navigation library behind NavMesh.h and NavAgent.h: included by their sources alone.
#include "engine/world/NavMesh.h"

#include <DetourNavMesh.h>
#include <DetourNavMeshQuery.h>

namespace orvanta {

// The surfaces of one NavData: a grid of cells for each height, and the library's polygons made from it tile by tile.
// Obstacles are cut out by building the tiles they touch anew, as many as there are, inside the call that asks.
class NavGrid {
public:
    struct Disc { // an obstacle from above
        Vector3 Center;
        float Radius, HalfHeight;
    };

    explicit NavGrid(const NavData& data);
    void Mark(const Disc& disc);               // what it touches has to be built anew
    void Rebuild(std::span<const Disc> discs); // what is marked
    void MarkFormer();                         // what the obstacles of the last Rebuild touch

    dtNavMeshQuery& Query() const { return *_query; }
    dtQueryFilter FilterOf(int32_t areaMask) const;
    bool HasSurface() const { return !_surfaces.empty(); }
    float ReachOfAll(const Vector3& point) const; // a search that goes this far covers the whole grid

private:
    struct Surface {
        float Height;
        std::vector<uint8_t> Cells; // area + 1, or 0
    };
    void Measure(const NavData& data);
    void AddOutline(const NavData& data, const NavOutline& outline);
    void Fill(Surface& surface, const NavOutline& outline, uint8_t area);
    void KeepFromEdges(Surface& surface, float distance);
    void MakeMesh();
    std::vector<uint8_t> OpenCells(const Surface& surface, int32_t tileX, int32_t tileZ,
                                   std::span<const Disc> discs) const;
    void BuildTile(int32_t surface, int32_t tileX, int32_t tileZ, std::span<const Disc> discs);

    float _left = 0, _near = 0, _cell = 0.1f;
    int32_t _width = 0, _depth = 0, _tilesX = 0, _tilesZ = 0;
    std::vector<Surface> _surfaces;
    std::array<int32_t, 16> _areas; // which area each flag of the library stands for
    std::vector<bool> _stale;       // tiles
    std::vector<Disc> _discs;       // cut out now
    std::unique_ptr<dtNavMesh, void (*)(dtNavMesh*)> _mesh{nullptr, dtFreeNavMesh};
    std::unique_ptr<dtNavMeshQuery, void (*)(dtNavMeshQuery*)> _query{nullptr, dtFreeNavMeshQuery};
};

struct NavPlace {
    NavGrid* Grid = nullptr;
    dtPolyRef Polygon = 0;
    Vector3 Point;
};

class NavWorld {
public:
    static NavWorld& Get();

    int32_t Add(Handle<NavData> data);
    void Remove(int32_t instance);
    void SwitchObstacle(NavObstacle& obstacle, bool on);

    // The nearest point of all surfaces; none when it lies further away than `reach` on the map.
    std::optional<NavPlace> Nearest(const Vector3& point, int32_t areaMask, float reach);
    bool FindPath(const NavPlace& from, const NavPlace& to, int32_t areaMask, std::vector<Vector3>& corners);
    Vector3 Slide(const NavPlace& from, const Vector3& to, int32_t areaMask); // towards a point, along the edges

private:
    void Update(); // all obstacles as they are now
    struct Instance {
        int32_t Number;
        std::shared_ptr<NavGrid> Grid;
        bool IsNew = true; // obstacles may have changed since it was registered last
    };
    struct Obstacle {
        NavObstacle* Owner;
        uint32_t Revision = 0;
        bool IsCut = false;
        NavGrid::Disc Cut;
    };
    std::vector<Instance> _instances;
    std::unordered_map<int32_t, std::weak_ptr<NavGrid>> _grids; // by the data's instance id
    std::vector<Obstacle> _obstacles;
    std::vector<NavGrid::Disc> _gone; // since the last update
    int32_t _lastNumber = 0;
    uint32_t _moves = 0; // of all transforms, at the last update
    bool _stale = false; // a surface or an obstacle came, went or changed
};

} // namespace orvanta
