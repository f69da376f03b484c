/*
 * Draws a texture as one quad in the graphic's colour. The setters only mark the material or the
 * vertices dirty, and the mesh is built from the current values later.
 */
#include "engine/ui/RawImage.h"

#include "engine/draw/Texture.h"
#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"

namespace orvanta {

static const Registered<RawImage> registered;

void RawImage::SetTexture(const Handle<Texture>& texture) {
    // A lost texture gets past this test even when the handles compare equal.
    if (texture == _texture && !_texture.IsLost()) return;
    _texture = texture;
    SetMaterialDirty();
}

void RawImage::SetUvRect(const Rect& value) {
    if (value == _uv) return;
    _uv = value;
    SetVerticesDirty();
}

void RawImage::SetNativeSize() {
    if (!_texture) return;
    RectTransform& rectangle = Rectangle();
    // With both anchors at one point the parent adds nothing, so the size delta is the size.
    rectangle.SetAnchorMax(rectangle.AnchorMin());
    rectangle.SetSizeDelta({float(_texture->Width()), float(_texture->Height())});
}

Handle<Texture> RawImage::MainTexture() const {
    return _texture ? _texture : MaskableGraphic::MainTexture();
}

void RawImage::BuildMesh(MeshBuilder& mesh) {
    if (!_texture.IsLost()) mesh.AddQuad(Rectangle().LocalRect(), _uv, ToColor32(GetColor()));
}

} // namespace orvanta
