/*
 * Gives an element a fixed ratio of width to height and centres it on its parent, either inside it
 * or covering it; the setters only store and mark, Place does the work.
 */
#include "engine/ui/layout/AspectFitter.h"

#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/layout/LayoutMarks.h"

namespace orvanta {

static const Registered<AspectFitter> registered;

AspectFitter::~AspectFitter() = default;

void AspectFitter::SetMode(AspectMode value) {
    if (_mode == value) return;
    _mode = value;
    if (IsSwitchedOn()) LayoutMarks::Mark(Rectangle(), false);
}

void AspectFitter::SetAspectRatio(float widthByHeight) {
    if (_ratio == widthByHeight || !(widthByHeight > 0)) return;
    _ratio = widthByHeight;
    if (IsSwitchedOn()) LayoutMarks::Mark(Rectangle(), false);
}

void AspectFitter::Place() {
    RectTransform& own = Rectangle();
    const RectTransform* parent = RectTransform::Of(own.Parent());
    if (_mode == AspectMode::None || !parent) return;
    const Rect room = parent->LocalRect();
    // A parent of 200x100 at ratio 1 is not narrower than 100, so fitting takes the height,
    // 100x100, and covering takes the width, 200x200.
    const bool byWidth = (room.width < room.height * _ratio) == (_mode == AspectMode::FitInParent);
    own.SetAnchorMin({0.5f, 0.5f});
    own.SetAnchorMax({0.5f, 0.5f});
    own.SetSizeDelta(byWidth ? Vector2{room.width, room.width / _ratio} : Vector2{room.height * _ratio, room.height});
    // Puts the centre on the parent's centre whatever the pivot.
    own.SetAnchoredPosition((own.Pivot() - Vector2{0.5f, 0.5f}) * own.SizeDelta());
}

} // namespace orvanta
