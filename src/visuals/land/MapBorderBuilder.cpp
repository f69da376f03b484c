/*
 * Turns a grid of busy cells into one outline mesh. Each corner gets a four-bit mask of the cells
 * around it, the mask picks a piece from the pattern table, and the pieces are combined.
 * CreateAndFillCellGrid has to run before UpdateNodeState, because it sets the grid size and the
 * table that updates rely on. Visibility is separate from the shape: a visual state picks a curve,
 * and its opacity drives the renderer and its tint.
 */
#include "visuals/land/MapBorderBuilder.h"

#include "core/scene/ShaderPropertyIDHolder.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Fields.h"
#include "visuals/controllers/Tint.h"

namespace orvanta {

static const Registered<MapBorderPatternHolder> registeredMapBorderPatternHolder;
static const Registered<MapBorderBuilder> registeredMapBorderBuilder;

MapBorderPatternHolder::~MapBorderPatternHolder() = default;
MapBorderBuilder::~MapBorderBuilder() = default;

void MapBorderBuilder::CreateAndFillCellGrid(uint16_t width, uint16_t height, float cellSize,
                                             const std::vector<bool>& startCellBusyArray) {
    m_mapWidthInCell = width;
    m_mapHeightInCell = height;
    _cellSize = cellSize;
    m_cellGridArray = startCellBusyArray;
    // A start array that is too short is filled up with free cells and one that is too long is
    // cut. The cast keeps the product of two large 16-bit sizes from overflowing int.
    m_cellGridArray.resize(size_t(width) * height);
    TryPrepareBorderPatternDictionary();
    // Node numbers depend on the map width, so nodes of an earlier grid would land on wrong
    // corners.
    m_borderNodeSet.clear();
    // Both loops include the upper bound, since corners outnumber cells by one each way: a map of
    // 3 by 2 cells has 4 by 3 corners.
    for (int32_t row = 0; row <= height; ++row)
        for (int32_t column = 0; column <= width; ++column) CheckNodeForPattern(column, row);
    BuildMesh();
}

void MapBorderBuilder::UpdateNodeState(std::span<const ChangeCell> changes) {
    for (const auto& [x, y, busy] : changes) {
        // Changes outside the map are dropped, which after a release means all of them, as both
        // sizes are then 0.
        if (x < 0 || y < 0 || x >= m_mapWidthInCell || y >= m_mapHeightInCell) continue;
        m_cellGridArray[y * m_mapWidthInCell + x] = busy;
        // A cell touches just four corners, so only these can change: cell (2, 1) affects columns
        // 2 and 3 in rows 1 and 2.
        for (const int32_t row : {y, y + 1})
            for (const int32_t column : {x, x + 1}) CheckNodeForPattern(column, row);
    }
    BuildMesh();
}

void MapBorderBuilder::ReleaseAllResourse() {
    // The filter lets go of the mesh before it is destroyed. The exchange also empties m_mesh, so
    // the next build makes a new one.
    if (BorderMeshFilter) BorderMeshFilter->SetMesh({});
    DestroyObject(std::exchange(m_mesh, {}));
    m_cellGridArray = {};
    m_mapWidthInCell = m_mapHeightInCell = 0;
    m_borderNodeSet.clear();
    m_borderPatternDictionary = {};
}

void MapBorderBuilder::TryPrepareBorderPatternDictionary() {
    const auto& patterns = PatternHolder->PatternList;
    // The order runs backwards so that the first pattern of a mask wins.
    for (auto pattern = patterns.rbegin(); pattern != patterns.rend(); ++pattern)
        m_borderPatternDictionary[CreateBitMask(pattern->LUp, pattern->RUp, pattern->LDown, pattern->RDown)] =
            pattern->needFill ? pattern->sampleMesh : Handle<Mesh>();
}

// The bounds are tested before the index is used. As cells outside count as free, a busy cell at
// the edge gets its outline there too.
bool MapBorderBuilder::IsBusy(int32_t x, int32_t y) const {
    return x >= 0 && y >= 0 && x < m_mapWidthInCell && y < m_mapHeightInCell &&
           m_cellGridArray[y * m_mapWidthInCell + x];
}

void MapBorderBuilder::CheckNodeForPattern(int32_t column, int32_t row) {
    // Rows grow downwards, so row - 1 is the upper pair. If only cell (0, 0) is busy, corner (0,
    // 0) sees it right below and gets mask 8, while corner (1, 1) sees it left above and gets mask
    // 1.
    const uint8_t mask = CreateBitMask(IsBusy(column - 1, row - 1), IsBusy(column, row - 1), IsBusy(column - 1, row),
                                       IsBusy(column, row));
    // A row holds one corner more than cells, so at width 3 corner (2, 1) is node 1 * 4 + 2 = 6.
    // BuildMesh must divide by the same number.
    const int32_t node = row * (m_mapWidthInCell + 1) + column;
    // The erase matters on updates, where a corner that had a piece may have lost it.
    if (m_borderPatternDictionary[mask])
        m_borderNodeSet[node] = mask;
    else
        m_borderNodeSet.erase(node);
}

void MapBorderBuilder::BuildMesh() {
    std::vector<MeshPart> pieces;
    pieces.reserve(m_borderNodeSet.size());
    for (const auto& [node, mask] : m_borderNodeSet) {
        const auto [row, column] = std::div(node, m_mapWidthInCell + 1);
        // At cell size 2, the corner in column 3 and row 1 is placed at x 6, z -2.
        pieces.push_back({m_borderPatternDictionary[mask],
                          Placement(Vector3{float(column), 0, float(-row)} * _cellSize, {}, {1, 1, 1})});
    }
    if (!m_mesh) m_mesh = Mesh::Make("MapBorder");
    m_mesh->Combine(pieces);
    BorderMeshFilter->SetMesh(m_mesh);
}

void MapBorderBuilder::OnFrame() {
    UpdateVisual(Time::Delta());
}

void MapBorderBuilder::SetVisualState(VISUAL_STATE state) {
    m_currentVisualState = state;
    m_currentTime = 0;
    // The opacity starts at 0 for all states but SHOW. For PULSE and FADEOUT the zero-length
    // update that follows replaces it with the curve's first value, so they do not wait for the
    // next frame.
    SetMapBorderOpacity(state == VISUAL_STATE::SHOW ? 1 : 0);
    UpdateVisual(0);
}

void MapBorderBuilder::UpdateVisual(float dt) {
    if (m_currentVisualState != VISUAL_STATE::PULSE && m_currentVisualState != VISUAL_STATE::FADEOUT) return;
    const AnimationCurve& curve = m_currentVisualState == VISUAL_STATE::PULSE ? PulseCurve : FadeoutCurve;
    m_currentTime += dt;
    // Both curves end in HIDDEN. SetVisualState calls back into this method, but HIDDEN has no
    // curve, so the nested call returns at once.
    if (m_currentTime > curve.Length())
        SetVisualState(VISUAL_STATE::HIDDEN);
    else
        SetMapBorderOpacity(curve.Evaluate(m_currentTime));
}

void MapBorderBuilder::SetMapBorderOpacity(float opacity) {
    // At opacity 0 the renderer is switched off altogether. In between the colour is mixed, so
    // 0.25 lies a quarter of the way from BorderColorFadeout to BorderColor.
    BorderRenderer->SetEnabled(opacity > 0);
    SetOnRenderer(BorderRenderer, ShaderPropertyIDHolder::TintColor(), Lerp(BorderColorFadeout, BorderColor, opacity));
}

} // namespace orvanta
