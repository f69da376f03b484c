/*
 * Measures and places children in a stack, with separate steps for the axis along it and the axis
 * across it. The derived groups choose which step serves which axis. Both refresh the list of
 * children in MeasureHorizontal, and the other steps work from that list.
 */
#include "ui/scroll/UIScrollLayoutGroup.h"

#include "engine/scene/Fields.h"
#include "ui/scroll/Margin.h"

namespace orvanta {

static const Registered<UIScrollLayoutGroup> registered;
static const Registered<UIHorizontalScrollLayoutGroup> registeredHorizontal;
static const Registered<UIVerticalScrollLayoutGroup> registeredVertical;

UIScrollLayoutGroup::~UIScrollLayoutGroup() = default;
UIHorizontalScrollLayoutGroup::~UIHorizontalScrollLayoutGroup() = default;
UIVerticalScrollLayoutGroup::~UIVerticalScrollLayoutGroup() = default;

Margin& UIScrollLayoutGroup::GetChildMargin(const RectTransform& child) {
    return child.GetSceneObject().GetOrAddComponent<Margin>();
}

float UIScrollLayoutGroup::GetChildSizeAlongAxis(const RectTransform& child, Axis axis) const {
    // Unlike a size read from the rectangle, this does not depend on what an earlier placing has
    // set.
    return std::max(Layout::MinSize(child, axis), Layout::PreferredSize(child, axis));
}

void UIScrollLayoutGroup::UpdateRectChildren() {
    _rectChildren.clear();
    // Children without a RectTransform are passed over, so an index in this list can differ from
    // the child index.
    for (int32_t i = 0; i < GetTransform().ChildCount(); ++i)
        if (RectTransform* child = RectTransform::Of(&GetTransform().Child(i))) _rectChildren.emplace_back(child);
}

void UIScrollLayoutGroup::Recalculate() {
    // The order matters: the first step collects the children, and widths are set before heights
    // are measured, so a height that depends on the width comes out right.
    MeasureHorizontal();
    PlaceHorizontal();
    MeasureVertical();
    PlaceVertical();
}

struct Sides {
    float Before = 0, After = 0;
    float Total() const { return Before + After; }
};
static Sides MarginOf(const RectTransform& child, Axis axis) { // none of an inactive child
    // Returns before GetChildMargin, which would add a Margin where there is none. The child's
    // length and spacing still count.
    if (!child.GetSceneObject().ActiveSelf()) return {};
    const Margin& margin = UIScrollLayoutGroup::GetChildMargin(child);
    return axis == Axis::Horizontal ? Sides{margin.left(), margin.right()} : Sides{margin.top(), margin.bottom()};
}

void UIScrollLayoutGroup::MeasureAlong(Axis axis) {
    const float padding = PaddingAlong(axis);
    // Starts one spacing short because the loop adds one for every child. Three children of 50
    // with a spacing of 10 and a padding of 20 give 20 - 10 + 180 = 190.
    float total = padding - (_rectChildren.empty() ? 0 : _spacing);
    for (const Handle<RectTransform>& child : _rectChildren)
        if (child) total += GetChildSizeAlongAxis(*child, axis) + _spacing + MarginOf(*child, axis).Total();
    SetLayoutInput(axis, total, total, -1);
    contentSize = total;
    contentSizeWithoutPadding = total - padding;
    Rectangle().SetSize(axis, total);
}

void UIScrollLayoutGroup::PlaceAlong(Axis axis) {
    float place = float(axis == Axis::Horizontal ? GetPadding().Left : GetPadding().Top);
    for (const Handle<RectTransform>& child : _rectChildren) {
        if (!child) continue;
        const Sides margin = MarginOf(*child, axis);
        const float size = GetChildSizeAlongAxis(*child, axis);
        SetChildAlongAxis(*child, axis, place + margin.Before, size);
        // From a place of 8, a child of 50 with margins 2 and 3 sits at 10, and with a spacing of
        // 10 the next place is 73.
        place += margin.Total() + size + _spacing;
    }
}

void UIScrollLayoutGroup::PlaceAcross(Axis axis, bool expand) {
    const float start = float(axis == Axis::Horizontal ? GetPadding().Left : GetPadding().Top);
    // Expanding fills what the padding and the margins leave: of 300, with 20 of padding and 5 of
    // margin, the child gets 275.
    const float room = SizeOf(axis) - PaddingAlong(axis);
    for (const Handle<RectTransform>& child : _rectChildren) {
        if (!child) continue;
        const Sides margin = MarginOf(*child, axis);
        SetChildAlongAxis(*child, axis, start + margin.Before,
                          expand ? room - margin.Total() : GetChildSizeAlongAxis(*child, axis));
    }
}

void UIHorizontalScrollLayoutGroup::MeasureHorizontal() {
    UpdateRectChildren();
    MeasureAlong(Axis::Horizontal);
}

} // namespace orvanta
