// Tweens of what is drawn: elements of the interface, sprites and materials.
#include "engine/base/Maths.h"
#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/shaders/Shader.h"
#include "engine/motion/Tweens.h"
#include "engine/motion/ValueTween.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollRect.h"

namespace orvanta {

// Both axes are written together, so running this beside AnchoredMoveX or AnchoredMoveY on the
// same element makes them overwrite each other's x or y.
Ref<Tween> Tweens::AnchoredMove(RectTransform& target, const Vector2& end, float seconds) {
    return TweenOf(
        target, end, seconds, [](RectTransform& t) { return t.AnchoredPosition(); },
        [](RectTransform& t, const Vector2& place) { t.SetAnchoredPosition(place); });
}

// Only x comes from the tween; y is read again at each write. This lets an AnchoredMoveY run on
// the same element at the same time, which a remembered y would undo.
Ref<Tween> Tweens::AnchoredMoveX(RectTransform& target, float end, float seconds) {
    return TweenOf(
        target, end, seconds, [](RectTransform& t) { return t.AnchoredPosition().x; },
        [](RectTransform& t, float x) {
            t.SetAnchoredPosition({x, t.AnchoredPosition().y});
        });
}

Ref<Tween> Tweens::AnchoredMoveY(RectTransform& target, float end, float seconds) {
    return TweenOf(
        target, end, seconds, [](RectTransform& t) { return t.AnchoredPosition().y; },
        [](RectTransform& t, float y) {
            t.SetAnchoredPosition({t.AnchoredPosition().x, y});
        });
}

Ref<Tween> Tweens::Resize(RectTransform& target, const Vector2& sizeDelta, float seconds) {
    return TweenOf(
        target, sizeDelta, seconds, [](RectTransform& t) { return t.SizeDelta(); },
        [](RectTransform& t, const Vector2& size) { t.SetSizeDelta(size); });
}

Ref<Tween> Tweens::Fade(CanvasGroup& target, float alpha, float seconds) {
    return TweenOf(
        target, alpha, seconds, [](CanvasGroup& group) { return group.Alpha(); },
        [](CanvasGroup& group, float value) { group.SetAlpha(value); });
}

// Reads alpha out of the colour but writes it through SetAlpha. A Tint of the same graphic sets
// the whole colour and so competes with this for alpha.
Ref<Tween> Tweens::Fade(Graphic& target, float alpha, float seconds) {
    return TweenOf(
        target, alpha, seconds, [](Graphic& graphic) { return graphic.GetColor().a; },
        [](Graphic& graphic, float value) { graphic.SetAlpha(value); });
}

Ref<Tween> Tweens::Fade(SpriteRenderer& target, float alpha, float seconds) {
    return TweenOf(
        target, alpha, seconds, [](SpriteRenderer& sprite) { return sprite.Tint().a; },
        [](SpriteRenderer& sprite, float value) {
            // The tint is read anew for each write and only its alpha replaced, so changes made to
            // red, green and blue during the fade stay.
            Color tint = sprite.Tint();
            tint.a = value;
            sprite.SetTint(tint);
        });
}

// The end colour counts with its alpha. To tint without fading, pass the present alpha in end.
Ref<Tween> Tweens::Tint(Graphic& target, const Color& end, float seconds) {
    return TweenOf(
        target, end, seconds, [](Graphic& graphic) { return graphic.GetColor(); },
        [](Graphic& graphic, const Color& color) { graphic.SetColor(color); });
}

Ref<Tween> Tweens::Tint(SpriteRenderer& target, const Color& end, float seconds) {
    return TweenOf(
        target, end, seconds, [](SpriteRenderer& sprite) { return sprite.Tint(); },
        [](SpriteRenderer& sprite, const Color& color) { sprite.SetTint(color); });
}

Ref<Tween> Tweens::Tint(Material& target, std::string_view property, const Color& end, float seconds) {
    // The name becomes an id once, here. The lambdas hold only the number, since the text behind a
    // string_view may be gone when the tween runs, and no step has to look the name up.
    int32_t id = Shader::PropertyId(property);
    return TweenOf(
        target, end, seconds, [id](Material& material) { return material.GetColor(id); },
        [id](Material& material, const Color& color) { material.SetColor(id, color); });
}

// The getter takes one axis out of the pair and the setter names its axis, so a horizontal and a
// vertical scroll can run side by side on one ScrollRect.
Ref<Tween> Tweens::ScrollHorizontal(ScrollRect& target, float normalized, float seconds) {
    return TweenOf(
        target, normalized, seconds, [](ScrollRect& scroll) { return scroll.NormalizedPosition().x; },
        [](ScrollRect& scroll, float place) { scroll.SetNormalizedPosition(Axis::Horizontal, place); });
}

Ref<Tween> Tweens::ScrollVertical(ScrollRect& target, float normalized, float seconds) {
    return TweenOf(
        target, normalized, seconds, [](ScrollRect& scroll) { return scroll.NormalizedPosition().y; },
        [](ScrollRect& scroll, float place) { scroll.SetNormalizedPosition(Axis::Vertical, place); });
}

} // namespace orvanta
