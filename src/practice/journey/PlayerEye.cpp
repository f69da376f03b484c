/*
 * Judges what shows on the screen from the meshes, tints and pictures of graphics rather than from
 * their rectangles. PlaceOf samples each layer, cuts it by the clips above it and keeps the
 * largest piece, while At passes a similar test to the hit search, so that clear graphics are
 * skipped. Both need the same least alpha. LookOf instead hashes place, size, tint, picture and
 * text, to be compared with an earlier hash. Layers are read as they were last built, so a caller
 * that has just changed something lays the canvases out first.
 */
#include "practice/journey/PlayerEye.h"

#include "engine/draw/Texture.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Screen.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/input/PointerHits.h"
#include "engine/ui/text/Text.h"
#include "practice/journey/ScreenChecks.h"

#include <boost/container_hash/hash.hpp>

namespace orvanta {
namespace {

constexpr float faintest = 0.3f;  // Glows and shades are fainter, and hide nothing.
constexpr float smallestSide = 8; // in pixels

// A graphic's own alpha times that of its groups: 0.5 in a group of 0.5 gives 0.25, which is too
// faint to count.
float TintOf(const Graphic& graphic) {
    return graphic.DrawnTint().a * CanvasGroup::At(&graphic.GetTransform()).Alpha;
}

bool IsText(const Graphic& graphic) {
    return dynamic_cast<const Text*>(&graphic) != nullptr;
}

// A picture whose pixels cannot be read counts as opaque, so its mesh and tint alone decide.
float AlphaOf(const Texture* picture, Vector2 uv) {
    const auto* stored = dynamic_cast<const Texture2D*>(picture);
    if (!stored || !stored->IsReadable()) return 1;
    return stored->Pixel(int32_t(uv.x * float(stored->Width())), int32_t(uv.y * float(stored->Height()))).a;
}

// How much of a corner a point has, or nothing when it lies outside the triangle.
std::optional<Vector3> Shares(Vector2 point, Vector2 a, Vector2 b, Vector2 c) {
    // Cross products give each corner's share of the area. With a = (0, 0), b = (4, 0), c = (0, 4)
    // and the point (1, 1), the area is 16 and the shares are 0.5, 0.25 and 0.25. The sign of the
    // area cancels out, so triangles may wind either way.
    const Vector2 ab = b - a, ac = c - a, way = point - a;
    const float area = ab.x * ac.y - ab.y * ac.x;
    // A triangle without area covers nothing, and would divide by 0 below.
    if (area == 0) return std::nullopt;
    const float second = (way.x * ac.y - way.y * ac.x) / area, third = (ab.x * way.y - ab.y * way.x) / area;
    if (second < 0 || third < 0 || second + third > 1) return std::nullopt;
    return Vector3{1 - second - third, second, third};
}

// The strongest triangle at the point wins. They are not blended: two of 0.2 that overlap stay
// 0.2.
float AlphaAt(const GraphicLayer& layer, Vector2 point, bool isText) {
    const std::span<const UiVertex> vertices = layer.Mesh.Vertices();
    const std::span<const int32_t> corners = layer.Mesh.Indices();
    float alpha = 0;
    for (size_t i = 0; i + 2 < corners.size(); i += 3) {
        const UiVertex &a = vertices[corners[i]], &b = vertices[corners[i + 1]], &c = vertices[corners[i + 2]];
        const auto flat = [](const UiVertex& vertex) { return Vector2{vertex.Position.x, vertex.Position.y}; };
        const std::optional<Vector3> shares = Shares(point, flat(a), flat(b), flat(c));
        if (!shares) continue;
        const Vector4 uv = a.Uv0 * shares->x + b.Uv0 * shares->y + c.Uv0 * shares->z;
        // Letters are fields of distances.
        const float ink = isText ? 1 : AlphaOf(layer.Picture.Get(), {uv.x, uv.y});
        // The first corner's tint stands for the whole triangle.
        alpha = std::max(alpha, float(a.Tint.a) / 255 * ink);
    }
    return alpha;
}

// The point comes in world space, and meshes are in the graphic's own space. The tint is tested
// first, as no picture can make a graphic stronger than its tint.
bool ShowsAt(Graphic& graphic, Vector3 point) {
    const float tint = TintOf(graphic);
    if (tint < faintest) return false;
    const Vector3 local = graphic.GetTransform().ToLocalPoint(point);
    const bool isText = IsText(graphic);
    return std::ranges::any_of(graphic.BuiltLayers(), [&](const GraphicLayer& layer) {
        return AlphaAt(layer, {local.x, local.y}, isText) * tint >= faintest;
    });
}

// Some pictures are clear: they only take touches, or wait for their atlas.
bool Shows(const GraphicLayer& layer, float tint, bool isText) {
    // Tries the middles of 8 by 8 cells: in an area 80 wide they lie at 5, 15 and so on to 75.
    // Text is not sampled, since the points could all fall between letters.
    constexpr int32_t steps = 8;
    if (isText) return !layer.Mesh.Indices().empty();
    for (int32_t i = 0; i < steps * steps; ++i) {
        const float across = (float(i % steps) + 0.5f) / steps, up = (float(i / steps) + 0.5f) / steps;
        const Vector2 point{layer.Area.x + layer.Area.width * across, layer.Area.y + layer.Area.height * up};
        if (AlphaAt(layer, point, isText) * tint >= faintest) return true;
    }
    return false;
}

// What lists and masks leave of it.
Rect Cut(Rect place, const SceneObject& element) {
    // The walk begins at the element itself, so its own clip counts too. Once a side is below 0 it
    // can only shrink further, so a place that was cut away never comes back.
    for (const Transform* above = &element.GetTransform(); above != nullptr; above = above->Parent()) {
        const RectTransform* rectangle = RectTransform::Of(above);
        if (rectangle && (rectangle->GetParts().Clip || rectangle->GetParts().Shape))
            place = PlayerEye::Common(place, ScreenChecks::PlaceOf(above->GetSceneObject()));
    }
    return place;
}

} // namespace

// From 0 to 10 and from 6 to 16 share 4, starting at 6. From 0 to 10 and from 15 to 25 give a
// width of -5.
Rect PlayerEye::Common(const Rect& one, const Rect& other) {
    const float left = std::max(one.x, other.x), bottom = std::max(one.y, other.y);
    return {left, bottom, std::min(one.x + one.width, other.x + other.width) - left,
            std::min(one.y + one.height, other.y + other.height) - bottom};
}

std::optional<Rect> PlayerEye::PlaceOf(const SceneObject& element) {
    std::optional<Rect> largest;
    for (Graphic* graphic : element.GetComponentsBelow<Graphic>(Search::ActiveOnly)) {
        const float tint = TintOf(*graphic);
        if (!graphic->IsActiveAndEnabled() || tint < faintest) continue;
        for (const GraphicLayer& layer : graphic->BuiltLayers()) {
            if (!Shows(layer, tint, IsText(*graphic))) continue;
            const SceneObject& object = graphic->GetSceneObject();
            const Rect place = Cut(ScreenChecks::PlaceOf(object, layer.Area), object);
            // Tested after the cut, so a list row of which only 3 pixels peep out does not count,
            // nor does one with sides below 0.
            if (place.width < smallestSide || place.height < smallestSide) continue;
            if (!largest || place.width * place.height > largest->width * largest->height) largest = place;
        }
    }
    return largest;
}

size_t PlayerEye::LookOf(const SceneObject& element) {
    constexpr float shades = 20; // A player sees no smaller difference.
    size_t look = 0;
    for (Graphic* graphic : element.GetComponentsBelow<Graphic>(Search::ActiveOnly)) {
        const float tint = TintOf(*graphic);
        // Even the faintest graphics count here, so a fade is noticed from its start.
        if (!graphic->IsActiveAndEnabled() || tint <= 0) continue;
        Canvas* canvas = graphic->GetCanvas();
        // PlaceOf throws for an element without a camera, so such a graphic goes in with an empty
        // place.
        const bool isOnScreen = canvas && canvas->Root().Viewer();
        const Rect place = isOnScreen ? ScreenChecks::PlaceOf(graphic->GetSceneObject()) : Rect();
        // Rays that turn about their middle for ever are no motion.
        const Rect size = graphic->Rectangle().LocalRect();
        const Vector3 scale = graphic->GetTransform().WorldScale();
        // Rounding swallows tiny changes: places and sizes count in whole units, and a tint of
        // 0.50 or 0.52 gives 10 while 0.55 gives 11.
        for (const float side : {place.x + place.width / 2, place.y + place.height / 2, size.width * scale.x,
                                 size.height * scale.y, tint * shades})
            boost::hash_combine(look, std::lround(side));
        // The picture counts by its pointer, so looks can be compared only within one run.
        boost::hash_combine(look, graphic->MainTexture().Get());
        if (const auto* text = dynamic_cast<const Text*>(graphic)) boost::hash_combine(look, text->GetText());
    }
    return look;
}

// Without `own` nothing passes the first test, and each graphic must show by itself.
SceneObject* PlayerEye::At(Vector2 pixel, const SceneObject* own) {
    const auto isSeen = [own](Graphic& graphic, Vector3 point) {
        return ScreenChecks::IsWithin(&graphic.GetSceneObject(), own) || ShowsAt(graphic, point);
    };
    CanvasHit hit;
    return PointerHits::FindDrawn(pixel, isSeen, hit) ? hit.Object.Get() : nullptr;
}

} // namespace orvanta
