/*
 * Turns flat walkable outlines into a navigation mesh by way of a raster of cells. The constructor
 * measures the outlines, paints them as cells on one surface per height, cuts the holes, narrows
 * the open ground by the agent radius and creates a mesh without tiles. Tiles come with Rebuild,
 * which closes the cells under obstacles and hands the others to the library. It builds stale
 * tiles only, so a changed obstacle has to go through Mark first. A cell of 0 is closed, and
 * another value is an area index plus one.
 */
#include "engine/world/NavWorld.h"

#include "engine/base/Log.h"

#include <DetourNavMeshBuilder.h>
#include <DetourTileCacheBuilder.h>

namespace orvanta {

namespace {

constexpr int32_t tileCells = 48;           // the library takes up to 255, but few regions a tile
constexpr int32_t tileSide = tileCells + 2; // with one row of the neighbours around it, to know where tiles join
constexpr float mostCells = 1000;           // along each side
constexpr float finestCell = 0.1f;

// The mesh keeps this far from obstacles. Paths of the global map begin at 0.5 from them and must not begin in a hole.
constexpr float obstacleMargin = 0.5f;

// The mean height stands for the whole outline, so one with points at 0 and 1 in equal number lies
// flat at 0.5.
float HeightOf(const NavOutline& outline) {
    float sum = 0;
    for (const Vector3& point : outline.Points) sum += point.y;
    return outline.Points.empty() ? 0 : sum / float(outline.Points.size());
}

// What the library reads of a tile, cell by cell.
struct TileCells {
    std::array<uint8_t, tileCells * tileCells> Areas{}, Heights{}, Links{}, Regions{};
};

// The input has a border row and the output has none, so cell 0 of the tile is found at 1 * 50 + 1
// = 51. Heights stay 0 because a surface is flat.
TileCells Linked(std::span<const uint8_t> open) {
    TileCells cells;
    for (int32_t z = 0; z < tileCells; ++z) {
        for (int32_t x = 0; x < tileCells; ++x) {
            const int32_t cell = z * tileCells + x, middle = (z + 1) * tileSide + x + 1;
            cells.Areas[cell] = open[middle];
            if (!open[middle]) continue;
            // The low bits join cells of this tile, the high ones lead out of it.
            const std::tuple<int32_t, bool> ways[] = {
                {-1, x > 0}, {tileSide, z + 1 < tileCells}, {1, x + 1 < tileCells}, {-tileSide, z > 0}};
            // The order of the ways is the library's: -x, +z, +x, -z. An open neighbour to the
            // left sets bit 0 inside the tile, but bit 4 when x is 0, since it then belongs to the
            // next tile.
            for (int32_t way = 0; way < 4; ++way) {
                const auto [step, isInside] = ways[way];
                if (open[middle + step]) cells.Links[cell] |= uint8_t(1 << (isInside ? way : way + 4));
            }
        }
    }
    return cells;
}

dtTileCacheAlloc memory; // the library's own, which keeps nothing
using Contours = std::unique_ptr<dtTileCacheContourSet,
                                 decltype([](auto* contours) { dtFreeTileCacheContourSet(&memory, contours); })>;
using Polygons =
    std::unique_ptr<dtTileCachePolyMesh, decltype([](auto* mesh) { dtFreeTileCachePolyMesh(&memory, mesh); })>;

// Takes the cells by value because the region step writes into them. The layer only points at the
// header and these arrays, so they have to live until the last step is done. Regions feed the
// contours and contours feed the polygons, and the first failure ends the chain with null.
Polygons PolygonsAround(TileCells cells) {
    dtTileCacheLayerHeader header{};
    header.width = header.height = tileCells;
    header.maxx = header.maxy = tileCells - 1;
    dtTileCacheLayer layer{
        &header, 0, cells.Heights.data(), cells.Areas.data(), cells.Links.data(), cells.Regions.data()};
    const Contours contours(dtAllocTileCacheContourSet(&memory));
    Polygons polygons(dtAllocTileCachePolyMesh(&memory));
    if (dtStatusFailed(dtBuildTileCacheRegions(&memory, layer, 1)) ||
        dtStatusFailed(dtBuildTileCacheContours(&memory, layer, 1, 1.0f, *contours)) ||
        dtStatusFailed(dtBuildTileCachePolyMesh(&memory, *contours, *polygons))) {
        Log::Write(LogKind::Error, nullptr, "A tile of the navigation mesh could not be built");
        return nullptr;
    }
    return polygons;
}

} // namespace

NavGrid::NavGrid(const NavData& data) {
    // -1 marks a free slot, which AddOutline looks for, so this comes before the outlines.
    _areas.fill(-1);
    Measure(data);
    if (_width == 0) return;
    for (const NavOutline& outline : data.Outlines()) AddOutline(data, outline);
    // Holes follow all outlines, because an outline painted later would open their cells again. A
    // hole cuts the surfaces less than 0.5 from its own height, and its area name plays no part.
    for (const NavOutline& hole : data.Holes()) {
        for (Surface& surface : _surfaces) {
            if (std::abs(surface.Height - HeightOf(hole)) < 0.5f) Fill(surface, hole, 0);
        }
    }
    // Done after the holes, so that their rims get the margin as well.
    for (Surface& surface : _surfaces) KeepFromEdges(surface, data.AgentRadius());
    MakeMesh();
}

// Takes the bounds from the outlines alone; a hole may stick out, and Fill clips it. Without
// points, or without extent along x or z, the width is not set and the constructor stops early.
void NavGrid::Measure(const NavData& data) {
    Vector3 low{1e9f, 0, 1e9f}, high{-1e9f, 0, -1e9f};
    for (const NavOutline& outline : data.Outlines()) {
        for (const Vector3& point : outline.Points) {
            low = {std::min(low.x, point.x), 0, std::min(low.z, point.z)};
            high = {std::max(high.x, point.x), 0, std::max(high.z, point.z)};
        }
    }
    if (!(high.x > low.x) || !(high.z > low.z)) return;
    _left = low.x;
    _near = low.z;
    // The longer side decides the cell size: 120 units give cells of 0.12, while 50 units would
    // give 0.05 and are held at 0.1.
    _cell = std::max(finestCell, std::max(high.x - low.x, high.z - low.z) / mostCells);
    _width = Maths::ToInt(std::ceil((high.x - low.x) / _cell));
    _depth = Maths::ToInt(std::ceil((high.z - low.z) / _cell));
    // Rounded up, so 1000 cells need (1000 + 47) / 48 = 21 tiles and the last one is partly empty.
    _tilesX = (_width + tileCells - 1) / tileCells;
    _tilesZ = (_depth + tileCells - 1) / tileCells;
}

void NavGrid::AddOutline(const NavData& data, const NavOutline& outline) {
    const int32_t area = NavMesh::AreaIndex(outline.Area);
    if (area < 0) {
        Log::Write(LogKind::Warning, &data, "\"{0}\" names the unknown area \"{1}\"", data.Name(), outline.Area);
        return;
    }
    // Area indices run to 31 but a polygon has 16 flag bits, so each area in use gets a slot here.
    // The slot number is the flag bit in both BuildTile and FilterOf, so a slot must keep its
    // place once it is given.
    auto known = std::find(_areas.begin(), _areas.end(), area);
    if (known == _areas.end()) known = std::find(_areas.begin(), _areas.end(), -1);
    // The library tells 16 apart.
    if (known == _areas.end()) return;
    *known = area;
    const float height = HeightOf(outline);
    // Outlines less than 0.1 apart in height share a surface, which keeps the height of the first.
    // Where they overlap, the later one wins.
    auto surface = std::find_if(_surfaces.begin(), _surfaces.end(),
                                [&](const Surface& other) { return std::abs(other.Height - height) < 0.1f; });
    if (surface == _surfaces.end()) {
        _surfaces.push_back({height, std::vector<uint8_t>(size_t(_width) * _depth)});
        surface = _surfaces.end() - 1;
    }
    // One is added so that area 0 differs from a closed cell. The highest value, 32, still fits
    // the 6 bits the library has for an area.
    Fill(*surface, outline, uint8_t(area + 1));
}

void NavGrid::MakeMesh() {
    dtNavMeshParams params{};
    params.orig[0] = _left;
    params.orig[2] = _near;
    params.tileWidth = params.tileHeight = tileCells * _cell;
    // At least one tile, even if no outline gave a surface.
    params.maxTiles = std::max(1, _tilesX * _tilesZ * int32_t(_surfaces.size()));
    // A 32-bit polygon reference holds tile, polygon and a salt that needs 10 bits, which leaves
    // 22 for the first two. With 441 tiles, 9 bits go to the tile and 13 to the polygon, so a tile
    // may have 8192 polygons.
    params.maxPolys = 1 << std::min(14, 22 - int(std::bit_width(uint32_t(params.maxTiles))));
    _mesh.reset(dtAllocNavMesh());
    _mesh->init(&params);
    _query.reset(dtAllocNavMeshQuery());
    _query->init(_mesh.get(), 8192);
    // Everything starts stale, so the first Rebuild makes all tiles.
    _stale.assign(size_t(_tilesX) * _tilesZ, true);
}

// The half width of a square around the point that covers the whole grid. On a grid from 0 to 10
// the point (3, 5) needs 7, the way to the right edge.
float NavGrid::ReachOfAll(const Vector3& point) const {
    const float right = _left + float(_width) * _cell, far = _near + float(_depth) * _cell;
    return std::max({point.x - _left, right - point.x, point.z - _near, far - point.z});
}

// Cells whose middle lies inside, row by row.
void NavGrid::Fill(Surface& surface, const NavOutline& outline, uint8_t area) {
    std::vector<float> crossings;
    for (int32_t row = 0; row < _depth; ++row) {
        float z = _near + (float(row) + 0.5f) * _cell;
        crossings.clear();
        for (size_t i = 0; i < outline.Points.size(); ++i) {
            const Vector3 &a = outline.Points[i], &b = outline.Points[(i + 1) % outline.Points.size()];
            // An end exactly on the row counts as below it, so a corner shared by two edges is not
            // counted twice and the crossings come in pairs. Edges along the row are passed over,
            // which also rules out a division by zero.
            if ((a.z <= z) != (b.z <= z)) crossings.push_back(a.x + (z - a.z) / (b.z - a.z) * (b.x - a.x));
        }
        std::sort(crossings.begin(), crossings.end());
        for (size_t i = 0; i + 1 < crossings.size(); i += 2) {
            // With cells of 0.1 and crossings at 0.22 and 0.58 from the left, first is ceil(1.7) =
            // 2 and last is floor(5.3) = 5, whose middles are 0.25 and 0.55. The limits clip what
            // reaches past the grid.
            int32_t first = std::max(0, Maths::ToInt(std::ceil((crossings[i] - _left) / _cell - 0.5f)));
            int32_t last = std::min(_width - 1, Maths::FloorToInt((crossings[i + 1] - _left) / _cell - 0.5f));
            for (int32_t column = first; column <= last; ++column) surface.Cells[size_t(row) * _width + column] = area;
        }
    }
}

void NavGrid::KeepFromEdges(Surface& surface, float distance) {
    int32_t reach = Maths::ToInt(distance / _cell);
    if (reach <= 0) return;
    // Cells are closed in a copy while the edges are read from the original. In place, each closed
    // cell would become a new edge and the margin would go on growing.
    std::vector<uint8_t> kept = surface.Cells;
    auto cell = [&](int32_t x, int32_t z) {
        return x < 0 || z < 0 || x >= _width || z >= _depth ? uint8_t(0) : surface.Cells[size_t(z) * _width + x];
    };
    // Begins and ends one cell outside the grid, which counts as closed, so the border of the map
    // is an edge too. Two areas that touch have no edge between them, since both are open.
    for (int32_t z = -1; z <= _depth; ++z) {
        for (int32_t x = -1; x <= _width; ++x) {
            if (cell(x, z) || !(cell(x - 1, z) || cell(x + 1, z) || cell(x, z - 1) || cell(x, z + 1))) continue;
            // The limits keep the disc inside the grid: from z = -1 the first dz is 1, which is
            // row 0.
            for (int32_t dz = std::max(-reach, -z); dz <= std::min(reach, _depth - 1 - z); ++dz) {
                for (int32_t dx = std::max(-reach, -x); dx <= std::min(reach, _width - 1 - x); ++dx) {
                    if (dx * dx + dz * dz <= reach * reach) kept[size_t(z + dz) * _width + x + dx] = 0;
                }
            }
        }
    }
    surface.Cells = std::move(kept);
}

dtQueryFilter NavGrid::FilterOf(int32_t areaMask) const {
    dtQueryFilter filter;
    uint16_t flags = 0;
    for (size_t i = 0; i < _areas.size(); ++i) {
        // Free slots are skipped first, as a shift by -1 is undefined. If the slots hold areas 5
        // and 2, a mask of 1 << 2 gives the flag 2. A mask that meets no slot gives 0, which lets
        // no polygon through.
        if (_areas[i] >= 0 && (uint32_t(areaMask) >> _areas[i] & 1)) flags |= uint16_t(1u << i);
    }
    filter.setIncludeFlags(flags);
    return filter;
}

void NavGrid::Mark(const Disc& disc) {
    // One cell is added because a tile also reads the row around it. With cells of 0.1 a tile is
    // 4.8 wide, so a disc of radius 0.5 at 4.7 from the left reaches from 3.6 to 5.8 and marks
    // tiles 0 and 1.
    float reach = disc.Radius + obstacleMargin + _cell, tile = tileCells * _cell;
    int32_t firstX = std::max(0, Maths::FloorToInt((disc.Center.x - reach - _left) / tile));
    int32_t lastX = std::min(_tilesX - 1, Maths::FloorToInt((disc.Center.x + reach - _left) / tile));
    int32_t firstZ = std::max(0, Maths::FloorToInt((disc.Center.z - reach - _near) / tile));
    int32_t lastZ = std::min(_tilesZ - 1, Maths::FloorToInt((disc.Center.z + reach - _near) / tile));
    for (int32_t z = firstZ; z <= lastZ; ++z) {
        for (int32_t x = firstX; x <= lastX; ++x) _stale[size_t(z) * _tilesX + x] = true;
    }
}

// Marks where the discs of the last Rebuild stood. A grid that was out of use may have missed
// their removal, and this reopens those places.
void NavGrid::MarkFormer() {
    for (const Disc& disc : _discs) Mark(disc);
}

// Expects all present discs, not just the changed ones, because a stale tile is built from
// nothing.
void NavGrid::Rebuild(std::span<const Disc> discs) {
    _discs.assign(discs.begin(), discs.end());
    for (size_t tile = 0; tile < _stale.size(); ++tile) {
        if (!_stale[tile]) continue;
        _stale[tile] = false;
        for (size_t surface = 0; surface < _surfaces.size(); ++surface) {
            BuildTile(int32_t(surface), int32_t(tile) % _tilesX, int32_t(tile) / _tilesX, discs);
        }
    }
}

// The cells of a tile, and one row around it, that no obstacle covers.
std::vector<uint8_t> NavGrid::OpenCells(const Surface& surface, int32_t tileX, int32_t tileZ,
                                        std::span<const Disc> discs) const {
    std::vector<uint8_t> open(tileSide * tileSide);
    // Starts one cell before the tile. For tile 0 that is -1, so the loops begin at 1 and the
    // cells off the grid stay closed.
    const int32_t fromX = tileX * tileCells - 1, fromZ = tileZ * tileCells - 1;
    for (int32_t z = std::max(0, -fromZ); z < std::min(tileSide, _depth - fromZ); ++z) {
        for (int32_t x = std::max(0, -fromX); x < std::min(tileSide, _width - fromX); ++x) {
            open[z * tileSide + x] = surface.Cells[size_t(fromZ + z) * _width + fromX + x];
        }
    }
    const float left = _left + float(fromX) * _cell, near = _near + float(fromZ) * _cell, size = tileSide * _cell;
    // Outlines are smoothed by about one cell.
    const float margin = std::max(_cell, obstacleMargin - 2 * _cell);
    // With cells of 0.1 the margin is 0.3; with cells of 0.2 it is held at one cell, 0.2.
    for (const Disc& disc : discs) {
        const float reach = disc.Radius + margin;
        // An obstacle of height 2 has a half height of 1 and so cuts surfaces up to 1.5 above or
        // below its centre.
        if (std::abs(surface.Height - disc.Center.y) > disc.HalfHeight + 0.5f) continue;
        if (disc.Center.x + reach < left || disc.Center.x - reach > left + size) continue;
        if (disc.Center.z + reach < near || disc.Center.z - reach > near + size) continue;
        // The border row is tested as well, so that neighbouring tiles agree on which cells join
        // across their seam.
        for (int32_t z = 0; z < tileSide; ++z) {
            for (int32_t x = 0; x < tileSide; ++x) {
                const float dx = left + (float(x) + 0.5f) * _cell - disc.Center.x;
                const float dz = near + (float(z) + 0.5f) * _cell - disc.Center.z;
                if (dx * dx + dz * dz <= reach * reach) open[z * tileSide + x] = 0;
            }
        }
    }
    return open;
}

void NavGrid::BuildTile(int32_t surfaceIndex, int32_t tileX, int32_t tileZ, std::span<const Disc> discs) {
    const Surface& surface = _surfaces[surfaceIndex];
    // The old tile goes first, since the library refuses a second one in the same place. A tile
    // that is wholly covered then simply stays absent.
    if (dtTileRef old = _mesh->getTileRefAt(tileX, tileZ, surfaceIndex)) _mesh->removeTile(old, nullptr, nullptr);
    const Polygons polygons = PolygonsAround(Linked(OpenCells(surface, tileX, tileZ, discs)));
    if (!polygons || polygons->npolys == 0) return;
    for (int32_t i = 0; i < polygons->npolys; ++i) {
        // Every open cell got its value from an area that AddOutline had given a slot, so the
        // search finds it. Slot 3 becomes the flag 8.
        const auto area = std::find(_areas.begin(), _areas.end(), int32_t(polygons->areas[i]) - 1);
        polygons->flags[i] = uint16_t(1u << (area - _areas.begin()));
    }

    dtNavMeshCreateParams params{};
    params.verts = polygons->verts;
    params.vertCount = polygons->nverts;
    params.polys = polygons->polys;
    params.polyAreas = polygons->areas;
    params.polyFlags = polygons->flags;
    params.polyCount = polygons->npolys;
    params.nvp = DT_VERTS_PER_POLYGON;
    params.tileX = tileX;
    params.tileY = tileZ;
    params.tileLayer = surfaceIndex;
    params.cs = _cell;
    params.ch = 0.01f;
    params.walkableHeight = 2;
    // The library joins borders of neighbouring tiles that nearly match in height. So small a
    // climb keeps surfaces well apart in height from being joined.
    params.walkableClimb = 0.05f;
    const float size = tileCells * _cell, left = _left + float(tileX) * size, near = _near + float(tileZ) * size;
    const std::array<float, 3> low{left, surface.Height, near}, high{left + size, surface.Height + 1, near + size};
    std::ranges::copy(low, params.bmin);
    std::ranges::copy(high, params.bmax);
    unsigned char* data = nullptr;
    int length = 0;
    if (!dtCreateNavMeshData(&params, &data, &length)) return;
    // Once added, the data belongs to the mesh, which frees it along with the tile. If the mesh
    // refuses it, it is still ours to free.
    if (dtStatusFailed(_mesh->addTile(data, length, DT_TILE_FREE_DATA, 0, nullptr))) dtFree(data);
}

} // namespace orvanta
