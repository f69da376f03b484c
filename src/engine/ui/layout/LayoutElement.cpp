/*
 * Stores the sizes asked for and marks the layout when one really changes while the element is
 * switched on.
 */
#include "engine/ui/layout/LayoutElement.h"

#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/layout/LayoutMarks.h"

namespace orvanta {

static const Registered<LayoutElement> registered;

void LayoutElement::SetIgnoreLayout(bool value) {
    if (_ignoreLayout == value) return;
    // The group is the one that it leaves or joins.
    if (IsSwitchedOn()) LayoutMarks::Mark(Rectangle(), false);
    // Mark climbs to the group only while this is false: the call above catches leaving, the one
    // below joining.
    _ignoreLayout = value;
    if (IsSwitchedOn()) LayoutMarks::Mark(Rectangle(), false);
}

void LayoutElement::Set(float& field, float value) {
    if (field == value) return;
    field = value;
    if (IsSwitchedOn()) LayoutMarks::Mark(Rectangle(), false);
}

} // namespace orvanta
