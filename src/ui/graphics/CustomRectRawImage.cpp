/*
 * Draws one textured, tinted quad for each pair of rectangles that a subclass supplies, and
 * nothing without a texture.
 */
#include "ui/graphics/CustomRectRawImage.h"

#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<CustomRectRawImage> registered;

CustomRectRawImage::~CustomRectRawImage() = default;

void CustomRectRawImage::BuildMesh(MeshBuilder& mesh) {
    if (!GetTexture()) return;
    std::vector<Rect> positions, uvs;
    SetupRects(positions, uvs);
    // Stopping at the shorter list keeps both indexes in range.
    for (size_t i = 0; i < std::min(positions.size(), uvs.size()); ++i)
        mesh.AddQuad(positions[i], uvs[i], ToColor32(GetColor()));
}

} // namespace orvanta
