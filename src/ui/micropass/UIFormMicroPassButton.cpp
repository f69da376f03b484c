/*
 * Shifts the form by an offset that can be set repeatedly, adding only its difference from the
 * previous one: 10, then 15, moves it 5 further.
 */
#include "ui/micropass/UIFormMicroPassButton.h"

#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"

namespace orvanta {

static const Registered<UIFormMicroPassButton> registered;

void UIFormMicroPassButton::SetOffset(Vector2 offset) {
    RectTransform& place = *RectTransform::Of(&GetTransform());
    place.SetAnchoredPosition(place.AnchoredPosition() + offset - std::exchange(_offset, offset));
}

} // namespace orvanta
