/*
 * Places the children of a scroll list one after another along a single axis and sizes its own
 * rectangle to their end. Add and Insert work out a place from the neighbour at that end alone,
 * while ArrangeChildren places the whole row again from the leading padding. Each of them finishes
 * with CalculateContentSize, which relies on the place of the last child. Places grow from the
 * start of the content, whichever way the axis points.
 */
#include "ui/scroll/UILayout.h"

#include "engine/scene/Fields.h"
#include "ui/scroll/Margin.h"

namespace orvanta {

static const Registered<UILayout> registered;

UILayout::~UILayout() = default;

float UILayout::GetChildSizeAlongAxis(const RectTransform& child, Axis axis) {
    const Rect rect = child.LocalRect();
    // The largest of the three wins: a minimum of 20, a preferred size of 60 and a rectangle of 50
    // give 60.
    return std::max({Layout::MinSize(child, axis), Layout::PreferredSize(child, axis),
                     axis == Axis::Horizontal ? rect.width : rect.height});
}

Margin& UILayout::GetChildMargin(const RectTransform& child) {
    return child.GetSceneObject().GetOrAddComponent<Margin>();
}

float UILayout::GetChildSizeAlongAxisWithMargins(const RectTransform& child, Axis axis) {
    const Margin& margin = GetChildMargin(child);
    return GetChildSizeAlongAxis(child, axis) + (axis == Axis::Horizontal ? margin.horizontal() : margin.vertical());
}

float UILayout::Lead(const RectTransform& child) const {
    const Margin& margin = GetChildMargin(child);
    return type == LayoutType::vertical ? margin.top() : margin.left();
}

float UILayout::Trail(const RectTransform& child) const {
    const Margin& margin = GetChildMargin(child);
    return type == LayoutType::vertical ? margin.bottom() : margin.right();
}

float UILayout::PlaceOf(const RectTransform& child) const {
    // Anchored y falls on the way down, so its sign is turned: a child at y -300 has the place
    // 300. Place does the reverse.
    return type == LayoutType::vertical ? -child.AnchoredPosition().y : child.AnchoredPosition().x;
}

void UILayout::Place(RectTransform& child, float place) const {
    child.SetAnchoredPosition(type == LayoutType::vertical ? Vector2{float(padding.Left), -place}
                                                           : Vector2{place, -float(padding.Top)});
}

void UILayout::Add(RectTransform& child) {
    if (rectChildren.empty()) {
        Place(child, float(LeadingPadding()) + Lead(child));
    } else {
        const RectTransform& last = *rectChildren.back();
        // With the last child at 100, 50 long and trailing 5, a spacing of 10 and a lead of 3, the
        // new child goes to 168.
        Place(child, PlaceOf(last) + spacing + Lead(child) + GetChildSizeAlongAxis(last, Along()) + Trail(last));
    }
    rectChildren.emplace_back(&child);
    CalculateContentSize();
}

void UILayout::Insert(RectTransform& child) {
    if (rectChildren.empty()) return Add(child);
    const RectTransform& first = *rectChildren.front();
    // Counts back from the first child: from 100, minus a spacing of 10, a trail of 5, a lead of 3
    // and a length of 50, gives 32. The others stay where they are, so the place can fall below
    // zero until ArrangeChildren runs.
    Place(child, PlaceOf(first) - spacing - Trail(child) - Lead(first) - GetChildSizeAlongAxis(child, Along()));
    rectChildren.insert(rectChildren.begin(), &child);
    CalculateContentSize();
}

void UILayout::Remove(const RectTransform& child) {
    // Entries whose child is gone are dropped too. The content size keeps its old value until it
    // is next calculated.
    std::erase_if(rectChildren, [&](const Handle<RectTransform>& one) { return !one || one.Get() == &child; });
}

void UILayout::Clear() {
    rectChildren.clear();
    CalculateContentSize();
}

void UILayout::ArrangeChildren() {
    // Must come first, as the loop and CalculateContentSize use the handles without checking them.
    std::erase_if(rectChildren, [](const Handle<RectTransform>& child) { return !child; });
    float place = float(LeadingPadding());
    for (const Handle<RectTransform>& child : rectChildren) {
        // An inactive child keeps its length and spacing here, and only its margins are left out.
        const bool active = child->GetSceneObject().ActiveSelf();
        const float lead = active ? Lead(*child) : 0;
        Place(*child, place + lead);
        place += lead + GetChildSizeAlongAxis(*child, Along()) + spacing + (active ? Trail(*child) : 0);
    }
    CalculateContentSize();
}

void UILayout::CalculateContentSize() {
    const bool isVertical = type == LayoutType::vertical;
    const float total = float(isVertical ? padding.Vertical() : padding.Horizontal());
    contentSize = total;
    if (!rectChildren.empty()) {
        const RectTransform& last = *rectChildren.back();
        // A last child at 168 that is 40 long, with a trail of 5 and an end padding of 20, gives
        // 233.
        contentSize = std::abs(PlaceOf(last)) + float(isVertical ? padding.Bottom : padding.Right) + Trail(last) +
                      GetChildSizeAlongAxis(last, Along());
    }
    contentSizeWithoutPadding = contentSize - total;
    Rectangle().SetSize(Along(), contentSize);
}

void UILayout::OnRectChanged() {
    if (!fitSize) return;
    for (const Handle<RectTransform>& child : rectChildren)
        if (child) FitSize(*child);
}

void UILayout::FitSize(RectTransform& child) const {
    const Rect own = Rectangle().LocalRect();
    if (type == LayoutType::vertical)
        child.SetSize(Axis::Horizontal, own.width - float(_paddingOutOfScroll ? horizontal : padding.Horizontal()));
    else
        child.SetSize(Axis::Vertical, own.height - float(_paddingOutOfScroll ? vertical : padding.Vertical()));
}

void UILayout::SetPaddingOutOfScroll() {
    // A second call must not get further, or it would store the offset as the padding to restore.
    if (std::exchange(_paddingOutOfScroll, true)) return;
    // Taken before the padding is replaced, so that FitSize still subtracts the real sums and the
    // children keep their size while parked.
    horizontal = padding.Horizontal();
    vertical = padding.Vertical();
    int32_t& across = type == LayoutType::vertical ? padding.Left : padding.Top;
    cached_padding = std::exchange(across, padding_offset);
}

void UILayout::ResetPadding() {
    if (!std::exchange(_paddingOutOfScroll, false)) return;
    (type == LayoutType::vertical ? padding.Left : padding.Top) = cached_padding;
}

} // namespace orvanta
