/*
 * Holds what the layout groups share: collecting the children, keeping the measured sizes, and
 * turning padding and alignment into insets. The list of children is rebuilt at each horizontal
 * measuring and serves until the next one, so the later steps of a pass work on the same children.
 */
#include "engine/ui/layout/LayoutGroup.h"

#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/layout/LayoutElement.h"
#include "engine/ui/layout/LayoutMarks.h"

namespace orvanta {

static const Registered<LayoutGroup> registered;

LayoutGroup::~LayoutGroup() = default;

void LayoutGroup::SetPadding(const Padding& value) {
    Change(_padding, value);
}

void LayoutGroup::SetChildAlignment(TextAnchor value) {
    Change(_alignment, value);
}

void LayoutGroup::EngineSwitched(bool on) {
    UiBehaviour::EngineSwitched(on);
    // A group that is off keeps no children; the next measuring collects them again.
    if (!on) _children.clear();
}

void LayoutGroup::MeasureHorizontal() {
    _children.clear();
    const RectTransform& own = Rectangle();
    for (int32_t i = 0; i < own.ChildCount(); ++i) {
        RectTransform* child = RectTransform::Of(&own.Child(i));
        // Only direct children with a rectangle count; a plain object between is not looked
        // through.
        if (!child || !child->GetSceneObject().ActiveSelf()) continue;
        const std::vector<UiBehaviour*>& parts = child->GetParts().All;
        const bool ignored = std::any_of(parts.begin(), parts.end(), [](const UiBehaviour* part) {
            const auto* element = dynamic_cast<const LayoutElement*>(part);
            return element && element->IgnoreLayout();
        });
        if (!ignored) _children.push_back(child);
    }
}

void LayoutGroup::SetLayoutInput(Axis axis, float minSize, float preferredSize, float flexibleSize) {
    _sizes[int32_t(axis)] = {minSize, preferredSize, flexibleSize};
}

void LayoutGroup::SetChildAlongAxis(RectTransform& child, Axis axis, float inset, float size) {
    child.SetInsetAndSize(axis == Axis::Horizontal ? Edge::Left : Edge::Top, inset, size);
}

void LayoutGroup::MarkForRebuild() {
    if (IsSwitchedOn()) LayoutMarks::Mark(Rectangle(), false);
}

float LayoutGroup::PaddingAlong(Axis axis) const {
    return float(axis == Axis::Horizontal ? _padding.Horizontal() : _padding.Vertical());
}

float LayoutGroup::SizeOf(Axis axis) const {
    const Rect rect = Rectangle().LocalRect();
    return axis == Axis::Horizontal ? rect.width : rect.height;
}

float LayoutGroup::AlignmentOf(Axis axis) const {
    const auto place = int32_t(_alignment);
    // LowerCenter is 7: 7 % 3 = 1 gives 0.5 across, 7 / 3 = 2 gives 1 down.
    return float(axis == Axis::Horizontal ? place % 3 : place / 3) / 2;
}

float LayoutGroup::InsetOf(Axis axis, float contentSize) const {
    // A width of 300 less content of 160 and padding of 5 + 5 leaves 130; aligned right, the
    // content starts at 5 + 130 = 135. Content that is too large makes this negative.
    const float room = SizeOf(axis) - contentSize - PaddingAlong(axis);
    return float(axis == Axis::Horizontal ? _padding.Left : _padding.Top) + room * AlignmentOf(axis);
}

} // namespace orvanta
