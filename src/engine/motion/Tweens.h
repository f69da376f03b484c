/*
 * Offers ready-made tweens for transforms, interface elements, sprites, materials and values
 * behind callbacks. Each comes back not yet begun and starts by itself in the next step, so eases,
 * delays and callbacks are to be set on it at once, or it is given to a sequence.
 */
#pragma once
// What tweens can move.
#include "engine/motion/Tween.h"

namespace orvanta {

// Declarations are enough here, as these types appear only by reference; a caller includes the
// header of the one it moves.
class CanvasGroup;
class Graphic;
class Material;
class RectTransform;
class ScrollRect;
class SpriteRenderer;
class Transform;
struct Color;
struct Vector2;
struct Vector3;

namespace Tweens {
// get is read when the tween begins, not in this call; if unset, the value starts from 0.
Ref<Tween> To(Callback<float()> get, Callback<void(float)> set, float end, float seconds);
Ref<Tween> ToInt(Callback<int32_t()> get, Callback<void(int32_t)> set, int32_t end, float seconds);
Ref<Tween> Run(float from, float to, float seconds, Callback<void(float)> step);

Ref<Tween> Move(Transform& target, const Vector3& end, float seconds); // world
Ref<Tween> MoveY(Transform& target, float end, float seconds);
Ref<Tween> LocalMove(Transform& target, const Vector3& end, float seconds);
Ref<Tween> LocalMoveX(Transform& target, float end, float seconds);
Ref<Tween> LocalMoveY(Transform& target, float end, float seconds);
Ref<Tween> Jump(Transform& target, const Vector3& end, float height, int32_t jumps, float seconds);
Ref<Tween> Scale(Transform& target, const Vector3& end, float seconds);
Ref<Tween> Scale(Transform& target, float end, float seconds);
// Shortest goes at most 180 degrees on each axis; Full is needed for whole rounds.
Ref<Tween> LocalTurn(Transform& target, const Vector3& euler, float seconds, TurnMode mode = TurnMode::Shortest);
Ref<Tween> Shake(Transform& target, float seconds, const Vector3& strength, int32_t vibrato, float randomness,
                 bool wholeUnits, bool fadeOut);
// scale is added to the target's scale; elasticity, held within 0 to 1, weakens the swings to the
// other side.
Ref<Tween> Punch(Transform& target, const Vector3& scale, float seconds, int32_t vibrato, float elasticity);

Ref<Tween> AnchoredMove(RectTransform& target, const Vector2& end, float seconds);
Ref<Tween> AnchoredMoveX(RectTransform& target, float end, float seconds);
Ref<Tween> AnchoredMoveY(RectTransform& target, float end, float seconds);
Ref<Tween> Resize(RectTransform& target, const Vector2& sizeDelta, float seconds);
Ref<Tween> Fade(CanvasGroup& target, float alpha, float seconds);
Ref<Tween> Fade(Graphic& target, float alpha, float seconds);
Ref<Tween> Fade(SpriteRenderer& target, float alpha, float seconds);
Ref<Tween> Tint(Graphic& target, const Color& end, float seconds);
Ref<Tween> Tint(SpriteRenderer& target, const Color& end, float seconds);
Ref<Tween> Tint(Material& target, std::string_view property, const Color& end, float seconds);
Ref<Tween> ScrollHorizontal(ScrollRect& target, float normalized, float seconds);
Ref<Tween> ScrollVertical(ScrollRect& target, float normalized, float seconds);

void KillAll(const Object& target); // those started on their own; inner ones belong to their sequence
} // namespace Tweens

} // namespace orvanta
