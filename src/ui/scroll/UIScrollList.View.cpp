/*
 * Answers which rows are in view and puts the content back when it has gone beyond its ends. The
 * tests compare world spans along the list's axis, so they hold wherever the content has been
 * moved to. Widgets are found through the layout's children and led back to the data by
 * GetDataIndex, since a widget shows different data over time. The second half works in anchored
 * positions, where 0 is the start; a column's content goes up to show later rows, a horizontal one
 * goes left.
 */
#include "ui/scroll/UIScrollList.h"

namespace orvanta {

// ---- What is in view

UIScrollList::Span UIScrollList::SpanOf(const RectTransform& rectangle) const {
    std::array<Vector3, 4> corners;
    rectangle.GetWorldCorners(corners);
    return _axis == Axis::Vertical ? Span{corners[0].y, corners[2].y} : Span{corners[0].x, corners[2].x};
}

bool UIScrollList::ChildRectInvisible(const RectTransform& child) const { // touching an edge is outside
    const Span own = SpanOf(child), view = SpanOf(scrollRect->Rectangle());
    return (own.Low <= view.Low && own.High <= view.Low) || (own.Low >= view.High && own.High >= view.High);
}

// World y grows upward, so in a column later rows have the smaller values; x grows the way a
// horizontal list goes on.
bool UIScrollList::IsBehindView(const RectTransform& child) const { // where the row goes on
    const Span own = SpanOf(child), view = SpanOf(scrollRect->Rectangle());
    return _axis == Axis::Vertical ? own.High <= view.Low : own.Low >= view.High;
}

// Not the opposite of ChildRectInvisible: with a view from 0 to 100, a row from 100 to 140 passes
// both tests.
bool UIScrollList::ChildRectVisible(const RectTransform& child) const { // touching an edge is inside
    const Span own = SpanOf(child), view = SpanOf(scrollRect->Rectangle());
    return (own.Low >= view.Low && own.Low <= view.High) || (own.High >= view.Low && own.High <= view.High);
}

// Measured against visibilityRect where one is set, so a row can lie wholly within the scroll rect
// and still fail here.
bool UIScrollList::ChildRectFullVisible(const RectTransform& child) const {
    const Span own = SpanOf(child), view = SpanOf(visibilityRect ? *visibilityRect : scrollRect->Rectangle());
    return own.Low >= view.Low && own.High <= view.High;
}

bool UIScrollList::ChildRectFullVisibleInScrollRect(const RectTransform& child) const {
    const Span own = SpanOf(child), view = SpanOf(scrollRect->Rectangle());
    return own.Low >= view.Low && own.High <= view.High;
}

std::vector<UIScrollItem*> UIScrollList::GetVisibleWidgets() const {
    std::vector<UIScrollItem*> widgets = GetAllScrollWidgets();
    std::erase_if(widgets, [this](const UIScrollItem* widget) { return !ChildRectVisible(widget->Rectangle()); });
    return widgets;
}

std::vector<UIScrollItem*> UIScrollList::GetFullyVisibleWidgets() const {
    std::vector<UIScrollItem*> widgets = GetAllScrollWidgets();
    std::erase_if(widgets, [this](const UIScrollItem* widget) { return !ChildRectFullVisible(widget->Rectangle()); });
    return widgets;
}

ScrollItems UIScrollList::GetVisibleItems() const {
    ScrollItems items;
    for (const UIScrollItem* widget : GetVisibleWidgets()) items.push_back(widget->ScrollItemData);
    return items;
}

std::vector<int32_t> UIScrollList::GetVisibleItemsIndices() const {
    std::vector<int32_t> indices;
    for (const UIScrollItem* widget : GetVisibleWidgets()) indices.push_back(GetDataIndex(widget));
    return indices;
}

int32_t UIScrollList::GetDataIndex(const UIScrollItem* item) const {
    return item && _data ? _data->IndexOf(item->ScrollItemData.get()) : -1;
}

// Compares places in the data, so if one object stands in the list twice, the first widget showing
// it is returned.
UIScrollItem* UIScrollList::GetWidgetAccordingData(const IScrollItemData* item) const {
    const int32_t index = _data ? _data->IndexOf(item) : -1;
    if (index < 0) return nullptr;
    const std::vector<UIScrollItem*> widgets = GetAllScrollWidgets();
    const auto found =
        std::ranges::find_if(widgets, [&](const UIScrollItem* one) { return GetDataIndex(one) == index; });
    return found == widgets.end() ? nullptr : *found;
}

// A row that is cut off counts only if no row is in view in full. The result is a place in the
// given list, not in the data.
int32_t UIScrollList::GetFirstVisibleWidgetIndex(const std::vector<UIScrollItem*>& list) const {
    for (size_t i = 0; i < list.size(); ++i)
        if (ChildRectFullVisible(list[i]->Rectangle())) return int32_t(i);
    for (size_t i = 0; i < list.size(); ++i)
        if (ChildRectVisible(list[i]->Rectangle())) return int32_t(i);
    return -1;
}

UIScrollItem* UIScrollList::GetFirstVisibleWidget(const std::vector<UIScrollItem*>& list) const {
    const int32_t index = GetFirstVisibleWidgetIndex(list);
    return index < 0 ? nullptr : list[index];
}

int32_t UIScrollList::FirstVisibleIndex() const {
    return GetDataIndex(GetFirstVisibleWidget(GetAllScrollWidgets()));
}

UIScrollItem* UIScrollList::GetCentralWidget() const {
    const std::vector<UIScrollItem*> widgets = GetVisibleWidgets();
    if (widgets.empty()) return nullptr;
    const Rect view = scrollRect->Rectangle().LocalRect();
    const bool isVertical = scrollRect->Scrolls(Axis::Vertical);
    return *std::ranges::min_element(widgets, {}, [&](const UIScrollItem* widget) {
        const Vector2 place = widget->Rectangle().AnchoredPosition();
        return isVertical ? std::abs(place.y + view.height / 2) : std::abs(place.x - view.width / 2);
    });
}

int32_t UIScrollList::GetIndexOfCentralWidget() const {
    return GetDataIndex(GetCentralWidget());
}

void UIScrollList::UpdateVisibility() {
    if (!scrollItemWidget || !scrollItemWidget->ControlVisibility) return;
    for (UIScrollItem* widget : GetAllScrollWidgets()) widget->SetVisible(!ChildRectInvisible(widget->Rectangle()));
}

// ---- The place of the content

float UIScrollList::scrollSize() const {
    const Rect view = scrollRect->Rectangle().LocalRect();
    return _axis == Axis::Vertical ? view.height : view.width;
}

// No data counts as too short; content exactly as long as the view does not.
bool UIScrollList::ContentSizeLessThenScrollSize() const {
    return !_data || _data->Count() == 0 || ui_layout->contentSize < scrollSize();
}

// True only when the content is pulled beyond its start: resting at 0 is not enough.
bool UIScrollList::TopReached() const {
    const Vector2 place = content->AnchoredPosition();
    return _axis == Axis::Vertical ? place.y < 0 : place.x > 0;
}

// In a column with content of 500 and a view of 200, a position of 310 leaves 190 and is beyond
// the end; 300 leaves 200 and is not. AlignByBottom goes to that 300.
bool UIScrollList::BottomReached() const {
    const Vector2 place = content->AnchoredPosition();
    return ui_layout->contentSize - (_axis == Axis::Vertical ? place.y : -place.x) < scrollSize();
}

void UIScrollList::AlignByTop() {
    content->SetAnchoredPosition({0, 0});
}

void UIScrollList::AlignByBottom() {
    Vector2 place = content->AnchoredPosition();
    if (_axis == Axis::Vertical)
        place.y = ui_layout->contentSize - scrollSize();
    else
        place.x = scrollSize() - ui_layout->contentSize;
    content->SetAnchoredPosition(place);
}

void UIScrollList::CheckContentPosition() {
    // Rows are added before the start until the view is filled or the data ends. Each one shifts
    // the content, so it is aligned afterwards: by its start if everything fits, else by its end.
    if (ContentSizeLessThenScrollSize()) {
        while (_data && ContentSizeLessThenScrollSize() && _data->PreviousLower()) AddItem(true);
        if (ui_layout->contentSize <= scrollSize())
            AlignByTop();
        else
            AlignByBottom();
        return;
    }
    if (TopReached()) AlignByTop();
    if (BottomReached()) AlignByBottom();
}

void UIScrollList::CenterContent() {
    // Padding is left out, so an earlier centring does not count. A view of 220 with rows of 100
    // leaves 120, hence 60 in front; without room the padding kept by Initialize returns.
    const float room = scrollSize() - ui_layout->contentSizeWithoutPadding;
    Padding& padding = ui_layout->padding;
    if (_axis == Axis::Vertical)
        padding.Top = room > 0 ? Maths::ToInt(room * 0.5f) : _padding.Top;
    else
        padding.Left = room > 0 ? Maths::ToInt(room * 0.5f) : _padding.Left;
    ui_layout->ArrangeChildren();
}

// Left and Top hold until the next Refresh, as Populate puts back those kept by Initialize.
void UIScrollList::SetLayoutPadding(const Padding& padding) {
    ui_layout->padding = padding;
    ui_layout->ArrangeChildren();
}

} // namespace orvanta
