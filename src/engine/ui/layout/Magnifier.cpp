/*
 * Scales an element up on wide parents and shrinks its size by the same factor, so that it still
 * covers the parent exactly. Both layout passes run the whole of Place.
 */
#include "engine/ui/layout/Magnifier.h"

#include "engine/base/Maths.h"
#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/layout/LayoutMarks.h"

namespace orvanta {

static const Registered<Magnifier> registered;

Magnifier::~Magnifier() = default;

void Magnifier::SetMost(float scale) {
    // Written so that NaN is refused too; std::clamp in Place needs an upper bound of at least 1.
    if (_most == scale || !(scale >= 1)) return;
    _most = scale;
    if (IsSwitchedOn()) LayoutMarks::Mark(Rectangle(), false);
}

void Magnifier::SetLower(float way) {
    if (_lower == way) return;
    _lower = way;
    if (IsSwitchedOn()) LayoutMarks::Mark(Rectangle(), false);
}

void Magnifier::Place() {
    RectTransform& own = Rectangle();
    const RectTransform* parent = RectTransform::Of(own.Parent());
    if (!parent) return;
    const Rect room = parent->LocalRect();
    if (!(room.height > 0)) return;
    const float scale = std::clamp(room.width / room.height * 9 / 16, 1.0f, _most);
    own.SetLocalScale({scale, scale, 1});
    own.SetAnchorMin({0.5f, 0.5f});
    own.SetAnchorMax({0.5f, 0.5f});
    own.SetSizeDelta(Vector2{room.width, room.height} / scale);
    // Grows with the scale: at 1.05 of 1.1, half of _lower applies. A _most of 1 would divide by
    // zero.
    const float lower = _most > 1 ? _lower * (scale - 1) / (_most - 1) : 0;
    own.SetAnchoredPosition((own.Pivot() - Vector2{0.5f, 0.5f}) * Vector2{room.width, room.height} - Vector2{0, lower});
}

} // namespace orvanta
