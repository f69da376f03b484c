/*
 * Collects vertices and triangle indices for one interface mesh, and converts between this indexed
 * form and a flat stream of three vertices a triangle.
 */
#include "engine/ui/MeshBuilder.h"

#include "engine/base/Error.h"

namespace orvanta {

void MeshBuilder::Clear() {
    _vertices.clear();
    _indices.clear();
}

void MeshBuilder::AddVertex(Vector3 position, Color32 color, Vector2 uv) {
    UiVertex& vertex = _vertices.emplace_back();
    vertex.Position = position;
    vertex.Tint = color;
    vertex.Uv0 = {uv.x, uv.y, 0, 0};
}

// Throws before anything is stored, so its vertices must be added first.
void MeshBuilder::AddTriangle(int32_t a, int32_t b, int32_t c) {
    const auto [lowest, highest] = std::minmax({a, b, c});
    if (lowest < 0 || highest >= VertexCount())
        throw ArgumentError("triangle", "a triangle refers to a vertex that was not added");
    _indices.insert(_indices.end(), {a, b, c});
}

void MeshBuilder::AddQuad(const Rect& position, const Rect& uv, Color32 color) {
    const int32_t first = VertexCount();
    AddVertex({position.x, position.y, 0}, color, {uv.x, uv.y});
    AddVertex({position.x, position.y + position.height, 0}, color, {uv.x, uv.y + uv.height});
    AddVertex({position.x + position.width, position.y + position.height, 0}, color,
              {uv.x + uv.width, uv.y + uv.height});
    AddVertex({position.x + position.width, position.y, 0}, color, {uv.x + uv.width, uv.y});
    // Both triangles share the diagonal from the first corner to the third. These indices need no
    // range check, as their vertices were just added.
    _indices.insert(_indices.end(), {first, first + 1, first + 2, first + 2, first + 3, first});
}

void MeshBuilder::ReadTriangles(std::vector<UiVertex>& stream) const {
    stream.clear();
    stream.reserve(_indices.size());
    for (const int32_t index : _indices) stream.push_back(_vertices[index]);
}

// Leftover vertices are dropped: of 7, 6 stay. The result shares no vertices between triangles.
// The stream must not view this builder's own vertices, because assign overwrites them.
void MeshBuilder::WriteTriangles(std::span<const UiVertex> stream) {
    _vertices.assign(stream.begin(), stream.end() - stream.size() % 3);
    _indices.resize(_vertices.size());
    std::iota(_indices.begin(), _indices.end(), 0);
}

} // namespace orvanta
