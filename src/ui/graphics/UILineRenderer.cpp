/*
 * Draws a line as a separate quad for each pair of neighbouring points, without joints at the
 * bends; fewer than two points give no geometry.
 */
#include "ui/graphics/UILineRenderer.h"

#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<UILineRenderer> registered;
static const Registered<UIGrayscaleSourceMaterialHolder> registeredHolder;

UILineRenderer::~UILineRenderer() = default;
UIGrayscaleSourceMaterialHolder::~UIGrayscaleSourceMaterialHolder() = default;

void UILineRenderer::UpdatePoints(std::vector<Vector2> newPoints) {
    points = std::move(newPoints);
    SetVerticesDirty();
}

void UILineRenderer::BuildMesh(MeshBuilder& mesh) {
    const Color32 color = ToColor32(GetColor());
    for (size_t i = 1; i < points.size(); ++i) {
        const Vector2 from = points[i - 1], to = points[i], way = Normalized(to - from);
        // This is the direction turned a quarter to the left. With the direction (1, 0) and a
        // width of 2 it is (0, 2), and as it is both added and subtracted, the line is 4 thick.
        const Vector2 side = Vector2{-way.y, way.x} * width;
        const int32_t first = mesh.VertexCount();
        for (const Vector2& corner : {from + side, to + side, to - side, from - side})
            mesh.AddVertex({corner.x, corner.y, 0}, color, {0, 0});
        mesh.AddTriangle(first, first + 1, first + 2);
        mesh.AddTriangle(first + 2, first + 3, first);
    }
}

} // namespace orvanta
