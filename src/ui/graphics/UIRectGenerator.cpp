/*
 * Draws a sprite or a plain rectangle as one quad and fills up to two sets of texture coordinates
 * for it. A change of sprite marks the mesh and the layout as out of date; BuildMesh later works
 * out the quad, brings both UV settings up to date and writes four vertices. The override sprite
 * goes before the base one for what is drawn and touched. Sizes count the transparent margin that
 * the atlas cut away, so a trimmed sprite keeps its full extent.
 */
#include "ui/graphics/UIRectGenerator.h"

#include "engine/base/Log.h"
#include "engine/draw/Material.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"

namespace orvanta {

static const Registered<UIRectGenerator> registered;

namespace {

Vector2 PixelSize(const Sprite* sprite) { // with the transparent margin that its atlas left out
    if (!sprite) return {};
    const SpriteSettings& settings = sprite->Settings();
    return {settings.Pixels.width + settings.Padding.x + settings.Padding.z,
            settings.Pixels.height + settings.Padding.y + settings.Padding.w};
}

} // namespace

void UIRectGenerator::UVSettings::CalcTilingOffsetIfNecessary(float width, float height) {
    // All that the result depends on has to be in Inputs, since a field left out would keep old
    // values in use after it changes. The cache starts empty, so the first call calculates.
    const Inputs inputs{UV, TilingOffset, TilingRelativeToSize, ReferenceSize, Rotation, width, height};
    if (_cached == inputs) return;
    _cached = inputs;
    CalculatedTilingOffset = TilingOffset;
    CalculatedRot = {};
    if (UV != UVType::Planar) return;
    if (TilingRelativeToSize) {
        // Only the tiling grows with the element, the offset in z and w stays. With a tiling of 1
        // and a reference width of 100, an element 300 wide gets 3 repeats.
        CalculatedTilingOffset.x = TilingOffset.x * (width / ReferenceSize.x);
        CalculatedTilingOffset.y = TilingOffset.y * (height / ReferenceSize.y);
    }
    if (Rotation != 0) CalculatedRot = AngleAxis(Rotation, {0, 0, 1});
}

// Needs CalcTilingOffsetIfNecessary first, as it reads only the calculated values. The planar
// point runs from 0 to 1 and is turned before it is tiled and moved: without rotation, the corner
// (1, 1) with tiling (3, 2) and offset (0.5, 0) becomes (3.5, 2).
Vector4 UIRectGenerator::UVSettings::Apply(const Vector2& atlas, const Vector2& planar) const {
    if (UV != UVType::Planar) return {atlas.x, atlas.y, 0, 0};
    const Vector3 turned = CalculatedRot * Vector3{planar.x, planar.y, 0};
    const Vector4& tiling = CalculatedTilingOffset;
    return {turned.x * tiling.x + tiling.z, turned.y * tiling.y + tiling.w, 0, 0};
}

UIRectGenerator::UIRectGenerator() = default;
UIRectGenerator::~UIRectGenerator() = default;

void UIRectGenerator::SetSprite(const Handle<Sprite>& sprite) {
    if (_sprite == sprite) return;
    _sprite = sprite;
    SetAllDirty();
    // The preferred size comes from the sprite, so the layout has to be measured again as well.
    Layout::MarkForRebuild(Rectangle());
}

void UIRectGenerator::SetOverrideSprite(const Handle<Sprite>& sprite) {
    if (_overrideSprite == sprite) return;
    _overrideSprite = sprite;
    SetAllDirty();
    Layout::MarkForRebuild(Rectangle());
}

void UIRectGenerator::SetPreserveAspect(bool preserve) {
    if (_preserveAspect == preserve) return;
    _preserveAspect = preserve;
    // The preferred size does not depend on this, so new vertices are enough and the layout is
    // left alone.
    SetVerticesDirty();
}

Handle<Texture> UIRectGenerator::MainTexture() const {
    const Handle<Sprite> shown = overrideSprite();
    // A sprite can be there before its atlas texture is. The base texture stands in until then,
    // and the material is asked only when there is no sprite.
    if (shown) return shown->GetTexture() ? Handle<Texture>(shown->GetTexture()) : UIGenerator::MainTexture();
    const Handle<Material> look = GetMaterial();
    const Handle<Texture> picture = look ? look->MainTexture() : Handle<Texture>();
    return picture ? picture : UIGenerator::MainTexture();
}

bool UIRectGenerator::hasBorder() const {
    const Handle<Sprite> shown = overrideSprite();
    return shown && !(shown->Settings().Border == Vector4{});
}

float UIRectGenerator::pixelsPerUnit() const {
    const Canvas* canvas = GetCanvas();
    // A sprite of 100 pixels per unit on a canvas with 50 gives 2, so 200 pixels become a size of
    // 100. Without a sprite or canvas, 100 is taken for the missing part.
    return (_sprite ? _sprite->Settings().PixelsPerUnit : 100) / (canvas ? canvas->ReferencePixelsPerUnit() : 100);
}

void UIRectGenerator::SetNativeSize() {
    const Handle<Sprite> shown = overrideSprite();
    if (!shown) return;
    // With both anchors at the same point, the size delta is the size itself and no longer an
    // addition to the parent's.
    Rectangle().SetAnchorMax(Rectangle().AnchorMin());
    Rectangle().SetSizeDelta(PixelSize(shown.Get()) / pixelsPerUnit());
    SetAllDirty();
}

float UIRectGenerator::PreferredSize(Axis axis) const {
    const Vector2 pixels = PixelSize(overrideSprite().Get());
    return (axis == Axis::Horizontal ? pixels.x : pixels.y) / pixelsPerUnit();
}

// Shrinks the rectangle to the sprite's proportions if asked, then cuts off the transparent
// margin, so that the quad covers just the pixels the atlas holds. No sprite means zero size and
// padding, which gives the whole rectangle.
Vector4 UIRectGenerator::GetDrawingDimensions(bool shouldPreserveAspect) const {
    const Handle<Sprite> shown = overrideSprite();
    const Vector2 size = PixelSize(shown.Get());
    const Vector4 padding = shown ? shown->Settings().Padding : Vector4{};
    Rect area = Rectangle().LocalRect();
    if (shouldPreserveAspect && size.x > 0 && size.y > 0 && area.height != 0) {
        const float ratio = size.x / size.y;
        const Vector2 pivot = Rectangle().Pivot();
        // A sprite of 200 by 100 in a square of 100 has ratio 2 against 1, so the height becomes
        // 50. The spare 50 is shared out by the pivot: at 0.5 the picture moves up by 25.
        if (ratio > area.width / area.height) {
            const float height = area.width / ratio;
            area.y += (area.height - height) * pivot.y;
            area.height = height;
        } else {
            const float width = area.height * ratio;
            area.x += (area.width - width) * pivot.x;
            area.width = width;
        }
    }
    // At least 1, because the padding is divided by these. A left padding of 10 in a sprite 100
    // wide moves the left edge by a tenth of the area.
    const float w = std::max(1.0f, float(Maths::RoundToInt(size.x))),
                h = std::max(1.0f, float(Maths::RoundToInt(size.y)));
    return {area.x + area.width * padding.x / w, area.y + area.height * padding.y / h,
            area.x + area.width * (w - padding.z) / w, area.y + area.height * (h - padding.w) / h};
}

void UIRectGenerator::BuildMesh(MeshBuilder& mesh) {
    const Handle<Sprite> shown = overrideSprite();
    // Without its texture the sprite adds no vertices in this pass.
    if (shown && !shown->GetTexture()) return AwaitAtlas(*shown);
    const Rect area = Rectangle().LocalRect();
    const Vector4 quad = shown ? GetDrawingDimensions(_preserveAspect)
                               : Vector4{area.x, area.y, area.x + area.width, area.y + area.height};
    const Vector4 atlas = shown ? shown->OuterUv() : Vector4{0, 0, 1, 1};
    UV0Settings.CalcTilingOffsetIfNecessary(area.width, area.height);
    UV1Settings.CalcTilingOffsetIfNecessary(area.width, area.height);

    // The builder may hold vertices already, so the triangles count from here.
    const int32_t first = mesh.VertexCount();
    // Bottom left, top left, top right, bottom right. The triangles below rely on this order and
    // share the diagonal from the first corner to the third.
    for (const Vector2 corner : {Vector2{0, 0}, Vector2{0, 1}, Vector2{1, 1}, Vector2{1, 0}}) {
        const Vector2 uv{corner.x > 0 ? atlas.z : atlas.x, corner.y > 0 ? atlas.w : atlas.y};
        UiVertex vertex;
        vertex.Position = {corner.x > 0 ? quad.z : quad.x, corner.y > 0 ? quad.w : quad.y, 0};
        vertex.Tint = ToColor32(GetColor());
        if (UV0Settings.Use) vertex.Uv0 = UV0Settings.Apply(uv, corner);
        if (UV1Settings.Use) vertex.Uv1 = UV1Settings.Apply(uv, corner);
        mesh.AddVertex(ApplyVertexStreamsToVert(vertex));
    }
    mesh.AddTriangle(first, first + 1, first + 2);
    mesh.AddTriangle(first + 2, first + 3, first);
}

Vector2 UIRectGenerator::MapCoordinate(const Vector2& local, const Rect& rect) const {
    const Vector2 pixels = PixelSize(overrideSprite().Get());
    // The point is measured from the lower left corner of the rectangle: 50 in a width of 100 is
    // pixel 100 of a sprite 200 wide.
    return {local.x * pixels.x / rect.width, local.y * pixels.y / rect.height};
}

bool UIRectGenerator::IsRaycastLocationValid(Vector2 screenPoint, const Camera* camera) const {
    const Handle<Sprite> shown = overrideSprite();
    Vector2 local;
    // At the default threshold of 1 the touch counts at once and no texture is read.
    if (_eventAlphaThreshold >= 1 || !shown || !Rectangle().ScreenToLocal(screenPoint, camera, local)) return true;
    const Rect area = Rectangle().LocalRect();
    const Vector2 pixel = MapCoordinate(local - Vector2{area.x, area.y}, area);
    const Rect& cut = shown->Settings().Pixels;
    try {
        const Handle<Texture2D> texture = shown->GetTexture();
        if (!texture) return true;
        // From a pixel of the sprite to a fraction of its atlas: pixel 25 of a cut 50 wide that
        // starts at 100, in a texture 500 wide, gives 125 / 500 = 0.25.
        const float u = (cut.x + cut.width * Maths::Clamp01(pixel.x / cut.width)) / float(texture->Width());
        const float v = (cut.y + cut.height * Maths::Clamp01(pixel.y / cut.height)) / float(texture->Height());
        return texture->SampleBilinear(u, v).a >= _eventAlphaThreshold;
    } catch (const std::exception& error) {
        Log::Write(LogKind::Error, this,
                   "Using clickAlphaThreshold lower than 1 on Image whose sprite texture cannot be read. {0} Also make "
                   "sure to disable sprite packing for this sprite.",
                   error.what());
        // When the alpha cannot be read the element stays touchable, as if it had no threshold.
        return true;
    }
}

} // namespace orvanta
