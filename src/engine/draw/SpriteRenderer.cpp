/*
 * Puts a sprite into the draw list as a quad of two triangles. Collecting lets the sprite ask for
 * its atlas, stops while there is no texture, then brings the quad up to date and passes it on
 * with a property block that carries the texture. Corners and bounds come from the same rectangle,
 * so what is drawn and what is measured agree.
 */
#include "engine/draw/Camera.h"
#include "engine/draw/DrawSystem.h"
#include "engine/draw/Material.h"
#include "engine/draw/Matrices.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/PlainLook.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "engine/draw/shaders/Shader.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"

namespace orvanta {

SpriteRenderer::SpriteRenderer() = default;
SpriteRenderer::~SpriteRenderer() = default;

// In its own units, around the pivot.
static Rect PlaceOf(const Sprite& sprite) {
    const SpriteSettings& settings = sprite.Settings();
    // A value of zero or less shrinks the sprite to a point instead of dividing by zero.
    const float unit = settings.PixelsPerUnit > 0 ? 1 / settings.PixelsPerUnit : 0;
    // With 100 pixels per unit, no padding, a pivot at x 20 and a width of 40, the left edge lies
    // at -0.2 and the right one at 0.2.
    return {(settings.Padding.x - settings.Pivot.x) * unit, (settings.Padding.y - settings.Pivot.y) * unit,
            settings.Pixels.width * unit, settings.Pixels.height * unit};
}

Bounds SpriteRenderer::WorldBounds() const {
    if (!_sprite) return Renderer::WorldBounds();
    const Rect place = PlaceOf(*_sprite);
    const Vector3 half{place.width / 2, place.height / 2, 0};
    return Matrices::Box(GetTransform().WorldMatrix(), {{place.x + half.x, place.y + half.y, 0}, half});
}

Material* SpriteRenderer::MissingMaterial() const {
    return PlainLook::Transparent();
}

void SpriteRenderer::BuildQuad() {
    const Rect place = PlaceOf(*_sprite);
    const float right = place.x + place.width, top = place.y + place.height;
    const Vector3 corners[] = {{place.x, top, 0}, {right, top, 0}, {place.x, place.y, 0}, {right, place.y, 0}};
    if (!_quad) {
        _quad = New<Mesh>();
        _quad->MarkDynamic();
        _picture = New<PropertyBlock>();
    }
    const std::array<Vector2, 4> uv = _sprite->CornerUv();
    // The vertex count is tested first, because Colors()[0] may only be read when there are
    // vertices. An unchanged quad is not written again.
    const bool isSame =
        _quad->VertexCount() == 4 &&
        std::ranges::equal(_quad->Positions(), corners, [](auto& a, auto& b) { return SameBits(a, b); }) &&
        _quad->Colors()[0] == _tint &&
        std::ranges::equal(_quad->Uv(0), uv, [](auto& a, auto& b) { return a.x == b.x && a.y == b.y; });
    if (isSame) return;
    _quad->SetPositions(corners);
    _quad->SetColors(std::array{_tint, _tint, _tint, _tint});
    _quad->SetUv(0, uv);
    // Both triangles share the edge from right top to left bottom and run clockwise, seen with x
    // to the right and y up.
    _quad->SetTriangles(std::array{0, 1, 2, 2, 1, 3});
}

void SpriteRenderer::Collect(const Camera& camera, DrawList& into) {
    if (!_sprite) return;
    // Comes before the texture is read: an atlas that has already answered fills the sprite in at
    // once, and it is drawn in this same pass.
    _sprite->Show();
    const Handle<Texture2D> texture = _sprite->GetTexture();
    if (!texture) return;
    BuildQuad();
    static const int32_t mainTexture = Shader::PropertyId("_MainTex");
    _picture->SetTexture(mainTexture, texture);
    CollectMesh(camera, *_quad, GetTransform().WorldMatrix(), into, _picture.get());
}

BOOST_DESCRIBE_STRUCT(SpriteRenderer, (Renderer), (GetSprite, SetSprite, Tint, SetTint))
static const Registered<SpriteRenderer> registered;

} // namespace orvanta
