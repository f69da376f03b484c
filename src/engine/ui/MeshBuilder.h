#pragma once

#include "engine/base/Maths.h"

namespace orvanta {

struct UiVertex {
    Vector3 Position;
    Vector3 Normal{0, 0, -1};
    Vector4 Tangent{1, 0, 0, -1};
    Color32 Tint{255, 255, 255, 255};
    Vector4 Uv0, Uv1, Uv2, Uv3; // all four reach the shader whole
};

class MeshBuilder { // keeps its room from one mesh to the next
public:
    void Clear();
    int32_t VertexCount() const { return int32_t(_vertices.size()); }
    UiVertex GetVertex(int32_t index) const { return _vertices[index]; }
    void SetVertex(int32_t index, const UiVertex& vertex) { _vertices[index] = vertex; }
    void AddVertex(const UiVertex& vertex) { _vertices.push_back(vertex); }
    void AddVertex(Vector3 position, Color32 color, Vector2 uv);
    void AddTriangle(int32_t a, int32_t b, int32_t c);
    void AddQuad(const Rect& position, const Rect& uv, Color32 color); // negative sizes allowed
    void ReadTriangles(std::vector<UiVertex>& stream) const;           // three vertices a triangle
    void WriteTriangles(std::span<const UiVertex> stream);             // replaces all there is

    std::span<const UiVertex> Vertices() const { return _vertices; }
    std::span<const int32_t> Indices() const { return _indices; }

private:
    std::vector<UiVertex> _vertices;
    std::vector<int32_t> _indices;
};

} // namespace orvanta
