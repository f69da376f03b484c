/*
 * Turns a sprite into quads or a fan that fill the rectangle: stretched, with fixed borders,
 * tiled, or cut to a share. Setters store a value and mark the graphic; the geometry is made
 * later, when BuildMesh is asked for it. BuildMesh first has FrameOf work out positions, borders
 * and texture coordinates, and then hands this frame to the builder for the chosen type. Without a
 * sprite the base class draws its plain quad, and while a sprite's texture is still to come
 * nothing is drawn.
 */
#include "engine/ui/Image.h"

#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/layout/LayoutMarks.h"

namespace orvanta {

static const Registered<Image> registered;

namespace {

// Takes edges instead of sizes; serves for positions and texture coordinates alike.
Rect Between(float left, float bottom, float right, float top) {
    return {left, bottom, right - left, top - bottom};
}

} // namespace

struct Image::Frame {
    Rect Drawn;         // where the sprite's pixels go
    Vector4 Uv, Border; // both as left, bottom, right, top; the border in units
    Vector4 BorderUv;
    Vector2 Middle; // size of the part between the borders, in units
};

Image::~Image() = default;

// A sprite that was lost is replaced even if the handles compare equal. The layout is told too,
// because the preferred size comes from the sprite.
void Image::SetSprite(const Handle<Sprite>& sprite) {
    if (sprite == _sprite && !_sprite.IsLost()) return;
    _sprite = sprite;
    SetAllDirty();
    if (IsSwitchedOn()) LayoutMarks::Mark(Rectangle(), false);
}

void Image::SetType(ImageType value) {
    Change(_type, value);
}

void Image::SetFillAmount(float value) {
    // What is not a number counts as 0.
    Change(_fillAmount, value > 0 ? std::min(value, 1.0f) : 0.0f);
}

void Image::SetFill(FillMethod value) {
    Change(_fill, value);
}

void Image::SetFillFromEnd(bool value) {
    Change(_fillFromEnd, value);
}

void Image::SetPreserveAspect(bool value) {
    Change(_preserveAspect, value);
}

// Sprite pixels that go into one canvas unit: a sprite with 200 on a canvas with 100 gives 2, so
// 50 pixels take 25 units. If either number is not positive the answer is 1, which keeps callers
// from dividing by 0.
float Image::PixelsPerUnit() const {
    const Canvas* canvas = GetCanvas();
    const float reference = canvas ? canvas->ReferencePixelsPerUnit() : 100,
                own = _sprite ? _sprite->Settings().PixelsPerUnit : 100;
    return reference > 0 && own > 0 ? own / reference : 1;
}

void Image::SetNativeSize() {
    if (!_sprite) return;
    RectTransform& rectangle = Rectangle();
    const Vector2 size{PreferredSize(Axis::Horizontal), PreferredSize(Axis::Vertical)};
    // With both anchors at one point the size delta is the whole size and no longer depends on the
    // parent's.
    rectangle.SetAnchorMax(rectangle.AnchorMin());
    rectangle.SetSizeDelta(size);
}

// The padding counts, so a sprite whose empty margin was trimmed keeps its full size: 90 pixels
// with 5 on either side, at 2 pixels per unit, want 50 units.
float Image::PreferredSize(Axis axis) const {
    if (!_sprite) return 0;
    const SpriteSettings& sprite = _sprite->Settings();
    const bool across = axis == Axis::Horizontal;
    const float padding = across ? sprite.Padding.x + sprite.Padding.z : sprite.Padding.y + sprite.Padding.w;
    return ((across ? sprite.Pixels.width : sprite.Pixels.height) + padding) / PixelsPerUnit();
}

Handle<Texture> Image::MainTexture() const {
    return _sprite && _sprite->GetTexture() ? Handle<Texture>(_sprite->GetTexture()) : MaskableGraphic::MainTexture();
}

// A lost sprite is not the same as none: it draws nothing, where none gives a plain coloured quad.
void Image::BuildMesh(MeshBuilder& mesh) {
    if (_sprite.IsLost()) return;
    if (!_sprite) return MaskableGraphic::BuildMesh(mesh);
    if (!_sprite->GetTexture()) {
        // Leaves the mesh empty for now; the graphic is drawn anew when the atlas has arrived.
        AwaitAtlas(*_sprite.Get());
        return;
    }
    const Frame frame = FrameOf(*_sprite.Get());
    const Vector4& uv = frame.Uv;
    switch (_type) {
    case ImageType::Sliced:
        return BuildSliced(mesh, frame, true);
    case ImageType::Tiled:
        return BuildTiled(mesh, frame);
    case ImageType::Filled:
        return BuildFilled(mesh, frame);
    default:
        return mesh.AddQuad(frame.Drawn, Between(uv.x, uv.y, uv.z, uv.w), ToColor32(GetColor()));
    }
}

Image::Frame Image::FrameOf(const Sprite& sprite) const {
    const SpriteSettings& settings = sprite.Settings();
    const Vector4& padding = settings.Padding;
    // At least 1, since both are divisors below.
    const Vector2 pixels{std::max(1.0f, settings.Pixels.width), std::max(1.0f, settings.Pixels.height)};
    const Vector2 whole{pixels.x + padding.x + padding.z, pixels.y + padding.y + padding.w};
    Rect rect = Rectangle().LocalRect();
    const Vector2 pivot = Rectangle().Pivot();
    if (_preserveAspect && rect.width > 0 && rect.height > 0 &&
        (_type == ImageType::Simple || _type == ImageType::Filled)) {
        // The smaller factor makes the whole sprite fit, and the pivot shares out the rest. In 200
        // by 100, a sprite of 50 by 50 gets min(4, 2) = 2 and becomes 100 by 100; a pivot of 0.5
        // moves it 50 to the right.
        const float scale = std::min(rect.width / whole.x, rect.height / whole.y);
        const Vector2 size = whole * scale;
        rect = {rect.x + (rect.width - size.x) * pivot.x, rect.y + (rect.height - size.y) * pivot.y, size.x, size.y};
    }
    Frame frame;
    // Units per sprite pixel. Sliced and tiled images keep their pixels at one size whatever the
    // rectangle, the others stretch them with it.
    const Vector2 pixel = _type == ImageType::Sliced || _type == ImageType::Tiled
                              ? Vector2{1 / PixelsPerUnit(), 1 / PixelsPerUnit()}
                              : Vector2{rect.width / whole.x, rect.height / whole.y};
    // Trimmed margins stay empty, so the sprite's pixels land where they would in the untrimmed
    // picture.
    frame.Drawn = Between(rect.x + padding.x * pixel.x, rect.y + padding.y * pixel.y,
                          rect.x + rect.width - padding.z * pixel.x, rect.y + rect.height - padding.w * pixel.y);
    frame.Uv = sprite.OuterUv();
    const Vector2 perPixel{(frame.Uv.z - frame.Uv.x) / pixels.x, (frame.Uv.w - frame.Uv.y) / pixels.y};
    frame.Border = settings.Border * pixel.x;
    frame.BorderUv = {frame.Uv.x + settings.Border.x * perPixel.x, frame.Uv.y + settings.Border.y * perPixel.y,
                      frame.Uv.z - settings.Border.z * perPixel.x, frame.Uv.w - settings.Border.w * perPixel.y};
    frame.Middle = {(pixels.x - settings.Border.x - settings.Border.z) * pixel.x,
                    (pixels.y - settings.Border.y - settings.Border.w) * pixel.y};
    // Two borders that do not fit share what there is.
    const auto shrink = [](float& low, float& high, float room) {
        if (low + high <= room || low + high <= 0) return;
        const float share = std::max(0.0f, room) / (low + high);
        low *= share;
        high *= share;
    };
    // Borders of 30 and 10 in a width of 20 get the share 0.5 and become 15 and 5. BorderUv stays
    // as it is, so the corners are squeezed and not cut.
    shrink(frame.Border.x, frame.Border.z, frame.Drawn.width);
    shrink(frame.Border.y, frame.Border.w, frame.Drawn.height);
    return frame;
}

// Four lines each way bound nine fields, and the same indices pick their texture coordinates.
// Fields without width or height are left out, such as the left column when that border is 0.
void Image::BuildSliced(MeshBuilder& mesh, const Frame& frame, bool withMiddle) const {
    const Rect& to = frame.Drawn;
    const float x[4] = {to.x, to.x + frame.Border.x, to.x + to.width - frame.Border.z, to.x + to.width};
    const float y[4] = {to.y, to.y + frame.Border.y, to.y + to.height - frame.Border.w, to.y + to.height};
    const float u[4] = {frame.Uv.x, frame.BorderUv.x, frame.BorderUv.z, frame.Uv.z};
    const float v[4] = {frame.Uv.y, frame.BorderUv.y, frame.BorderUv.w, frame.Uv.w};
    const Color32 color = ToColor32(GetColor());
    for (int32_t row = 0; row < 3; ++row)
        for (int32_t column = 0; column < 3; ++column) {
            if (x[column + 1] <= x[column] || y[row + 1] <= y[row] || (row == 1 && column == 1 && !withMiddle))
                continue;
            mesh.AddQuad(Between(x[column], y[row], x[column + 1], y[row + 1]),
                         Between(u[column], v[row], u[column + 1], v[row + 1]), color);
        }
}

void Image::BuildTiled(MeshBuilder& mesh, const Frame& frame) const {
    // There are so many along each side, and beyond that they grow.
    constexpr float mostTiles = 64;
    const float left = frame.Drawn.x + frame.Border.x, right = frame.Drawn.x + frame.Drawn.width - frame.Border.z;
    const float bottom = frame.Drawn.y + frame.Border.y, top = frame.Drawn.y + frame.Drawn.height - frame.Border.w;
    // A middle part 10 wide in a room of 1000 would need 100 tiles; it grows to 1000 / 64 = 15.625
    // instead.
    const float width = std::max(frame.Middle.x, (right - left) / mostTiles);
    const float height = std::max(frame.Middle.y, (top - bottom) / mostTiles);
    // The borders are stretched along the sides; what repeats is the middle alone.
    BuildSliced(mesh, frame, false);
    if (!(width > 0) || !(height > 0)) return;
    const Color32 color = ToColor32(GetColor());
    const Vector4& uv = frame.BorderUv;
    // The small tolerance keeps rounding from adding a sliver of a tile at the end.
    for (float y = bottom; y < top - 0.001f; y += height)
        for (float x = left; x < right - 0.001f; x += width) {
            // The last tile is cut together with its texture coordinates: tiles 10 wide in a room
            // of 25 end with one at 0.5.
            const float across = std::min(1.0f, (right - x) / width), up = std::min(1.0f, (top - y) / height);
            mesh.AddQuad({x, y, width * across, height * up}, {uv.x, uv.y, (uv.z - uv.x) * across, (uv.w - uv.y) * up},
                         color);
        }
}

void Image::BuildFilled(MeshBuilder& mesh, const Frame& frame) const {
    if (_fillAmount <= 0) return;
    // A full circle is the whole rectangle, so it takes the plain quad below.
    if (_fill == FillMethod::Radial && _fillAmount < 1) return BuildRadial(mesh, frame);
    const bool across = _fill == FillMethod::Horizontal;
    const float amount = _fill == FillMethod::Radial ? 1 : _fillAmount, from = _fillFromEnd ? 1 - amount : 0;
    const auto cut = [&](const Rect& whole) {
        return across ? Rect{whole.x + whole.width * from, whole.y, whole.width * amount, whole.height}
                      : Rect{whole.x, whole.y + whole.height * from, whole.width, whole.height * amount};
    };
    // One cut for place and texture, so the picture is uncovered and not squeezed. An amount of
    // 0.25 from the end starts at 0.75 of both.
    mesh.AddQuad(cut(frame.Drawn), cut(Between(frame.Uv.x, frame.Uv.y, frame.Uv.z, frame.Uv.w)), ToColor32(GetColor()));
}

// A fan about the middle, from the top along the sides.
void Image::BuildRadial(MeshBuilder& mesh, const Frame& frame) const {
    // The angle starts at the top and grows clockwise, which is why x is the sine and y the
    // cosine. Filling from the end mirrors x in `add`.
    const float end = _fillAmount * 2 * Maths::Pi;
    const Color32 color = ToColor32(GetColor());
    // Both run from -1 to 1.
    const auto add = [&](float x, float y) {
        const float across = (_fillFromEnd ? -x : x) / 2 + 0.5f, up = y / 2 + 0.5f;
        mesh.AddVertex({frame.Drawn.x + frame.Drawn.width * across, frame.Drawn.y + frame.Drawn.height * up, 0}, color,
                       {frame.Uv.x + (frame.Uv.z - frame.Uv.x) * across, frame.Uv.y + (frame.Uv.w - frame.Uv.y) * up});
    };
    add(0, 0);
    add(0, 1);
    constexpr Vector2 corners[4] = {{1, 1}, {1, -1}, {-1, -1}, {-1, 1}};
    // The corners lie at 45, 135, 225 and 315 degrees and are added once the angle has passed
    // them. An amount of 0.5 ends at 180 degrees, so it takes the two on the right.
    for (int32_t i = 0; i < 4 && Maths::Pi * (0.25f + 0.5f * float(i)) < end; ++i) add(corners[i].x, corners[i].y);
    // Dividing by the larger part pushes the point from the circle out to the side of the square:
    // 30 degrees gives (0.5, 0.87) and then (0.58, 1). Sine and cosine are not 0 together, so
    // neither is the divisor.
    const float x = std::sin(end), y = std::cos(end), reach = std::max(std::abs(x), std::abs(y));
    add(x / reach, y / reach);
    // Counts on a mesh that was empty before, as vertex 0 is taken for the middle.
    for (int32_t i = 2; i < mesh.VertexCount(); ++i) mesh.AddTriangle(0, i - 1, i);
}

} // namespace orvanta
