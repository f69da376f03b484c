/*
 * Sizes and places the children of a row or a column. Measuring adds up the children's wishes
 * along the line, takes the largest across it and hands the totals to SetLayoutInput. Placing
 * divides the room the group really got by those totals, so an axis has to be measured before it
 * is placed. Both go through WishOf and so agree about each child.
 */
#include "engine/ui/layout/LineLayoutGroup.h"

#include "engine/base/Maths.h"
#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"

namespace orvanta {

static const Registered<LineLayoutGroup> registeredBase;
static const Registered<HorizontalLayoutGroup> registeredHorizontal;
static const Registered<VerticalLayoutGroup> registeredVertical;

namespace {

float SizeAlong(const RectTransform& rectangle, Axis axis) {
    const Rect rect = rectangle.LocalRect();
    return axis == Axis::Horizontal ? rect.width : rect.height;
}

} // namespace

void LineLayoutGroup::MeasureHorizontal() {
    LayoutGroup::MeasureHorizontal();
    Measure(Axis::Horizontal);
}

void LineLayoutGroup::MeasureVertical() {
    Measure(Axis::Vertical);
}

void LineLayoutGroup::PlaceHorizontal() {
    Place(Axis::Horizontal);
}

void LineLayoutGroup::PlaceVertical() {
    Place(Axis::Vertical);
}

LineLayoutGroup::Wish LineLayoutGroup::WishOf(const RectTransform& child, Axis axis) const {
    Wish wish{};
    if (_controls[int32_t(axis)])
        wish = {Layout::MinSize(child, axis), Layout::PreferredSize(child, axis), Layout::FlexibleSize(child, axis)};
    else
        wish.Min = wish.Preferred = SizeAlong(child, axis);
    // An expanding child counts for at least one part of the spare room, even if its own size is
    // not controlled.
    if (_expands[int32_t(axis)]) wish.Flexible = std::max(wish.Flexible, 1.0f);
    return wish;
}

void LineLayoutGroup::Measure(Axis axis) {
    Wish total{};
    int32_t count = 0;
    for (const Handle<RectTransform>& child : Children()) {
        if (!child) continue;
        const Wish wish = WishOf(*child.Get(), axis);
        ++count;
        if (axis == _axis)
            total = {total.Min + wish.Min, total.Preferred + wish.Preferred, total.Flexible + wish.Flexible};
        else
            total = {std::max(total.Min, wish.Min), std::max(total.Preferred, wish.Preferred),
                     std::max(total.Flexible, wish.Flexible)};
    }
    // Children of 100 and 50 with spacing 10 and padding 20 ask for 180 in line. Flexible is a
    // weight and not a length, so it gets no extra.
    const float extra = PaddingAlong(axis) + (axis == _axis && count > 1 ? _spacing * float(count - 1) : 0);
    SetLayoutInput(axis, total.Min + extra, total.Preferred + extra, total.Flexible);
}

void LineLayoutGroup::Place(Axis axis) {
    if (axis == _axis)
        PlaceInLine(axis);
    else
        PlaceAcross(axis);
}

void LineLayoutGroup::PlaceInLine(Axis axis) {
    const float size = SizeOf(axis), least = MinSize(axis), wanted = PreferredSize(axis), flexible = FlexibleSize(axis);
    // At size 200, least 100 and wanted 300 the share is 0.5, and a child of 40 to 120 gets 80. If
    // both are equal, 1 avoids a division by zero.
    const float share =
        wanted > least ? Maths::Clamp01((size - least) / (wanted - least)) : 1; // between least and wanted
    const float spare = std::max(0.0f, size - wanted);
    const float stretch = flexible > 0 ? spare / flexible : 0;
    // With spare room and no flexible child, the line is aligned as a block of its preferred size.
    float at = flexible > 0 || spare == 0 ? InsetOf(axis, size - PaddingAlong(axis))
                                          : InsetOf(axis, wanted - PaddingAlong(axis));
    for (const Handle<RectTransform>& handle : Children()) {
        RectTransform* child = handle.Get();
        if (!child) continue;
        const Wish wish = WishOf(*child, axis);
        const float room = wish.Min + (wish.Preferred - wish.Min) * share + wish.Flexible * stretch;
        if (_controls[int32_t(axis)]) {
            SetChildAlongAxis(*child, axis, at, room);
        } else {
            // The child keeps its size within its room: 60 in a room of 100 moves by 20 at an
            // alignment of 0.5.
            const float own = SizeAlong(*child, axis);
            SetChildAlongAxis(*child, axis, at + (room - own) * AlignmentOf(axis), own);
        }
        at += room + _spacing;
    }
}

void LineLayoutGroup::PlaceAcross(Axis axis) {
    const float inner = SizeOf(axis) - PaddingAlong(axis);
    for (const Handle<RectTransform>& handle : Children()) {
        RectTransform* child = handle.Get();
        if (!child) continue;
        const Wish wish = WishOf(*child, axis);
        // Never below wish.Min, as std::clamp demands. With inner 200, a child of 20 to 80 gets
        // 80, or 200 if flexible; with inner 10 it gets 20 and sticks out.
        const float most = wish.Flexible > 0 ? std::max(inner, wish.Min) : std::max(wish.Preferred, wish.Min);
        const float size = _controls[int32_t(axis)] ? std::clamp(inner, wish.Min, most) : SizeAlong(*child, axis);
        SetChildAlongAxis(*child, axis, InsetOf(axis, size), size);
    }
}

} // namespace orvanta
