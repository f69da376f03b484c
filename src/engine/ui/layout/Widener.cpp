/*
 * Sets an element's width from how far its parent is wider than 16:9, in the horizontal pass only.
 */
#include "engine/ui/layout/Widener.h"

#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/layout/LayoutMarks.h"

namespace orvanta {

static const Registered<Widener> registered;

Widener::~Widener() = default;

void Widener::SetLeast(float width) {
    Set(_least, width);
}

void Widener::SetMost(float width) {
    Set(_most, width);
}

void Widener::Set(float& field, float width) {
    if (field == width || !(width >= 0)) return;
    field = width;
    if (IsSwitchedOn()) LayoutMarks::Mark(Rectangle(), false);
}

void Widener::PlaceHorizontal() {
    const RectTransform* parent = RectTransform::Of(Rectangle().Parent());
    if (!parent) return;
    const Rect room = parent->LocalRect();
    // A parent of 2400 by 1080 has 480 beyond 1920, so _least 100 and _most 300 give 300. A _most
    // below _least counts as _least.
    const float width = std::min(_least + std::max(0.0f, room.width - room.height * 16 / 9), std::max(_least, _most));
    Rectangle().SetSize(Axis::Horizontal, width);
}

} // namespace orvanta
