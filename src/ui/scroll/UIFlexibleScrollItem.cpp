/*
 * Holds one widget of a scroll list in a container that can be filled, emptied and filled again.
 * Init comes first, because SetWidget does nothing before it; ResetItem then hides the widget,
 * passes it to the callback given with it and makes the container ready for another Init. While
 * initialized, the item reports changes of its rectangle together with its index.
 */
#include "ui/scroll/UIFlexibleScrollItem.h"

#include "engine/scene/Fields.h"
#include "ui/mvvm/ViewModelHolderBase.h"

namespace orvanta {

static const Registered<FlexibleScrollWidget> flexibleScrollWidget;
static const Registered<UIFlexibleScrollItem> uiFlexibleScrollItem;

IFocusItem::~IFocusItem() = default;
FlexibleScrollWidget::~FlexibleScrollWidget() = default;
UIFlexibleScrollItem::~UIFlexibleScrollItem() = default;

ViewModelHolderBase* FlexibleScrollWidget::ViewModelHolder() {
    return GetComponent<ViewModelHolderBase>();
}

static Vector2 SizeOf(const RectTransform& rectangle) {
    const Rect rect = rectangle.LocalRect();
    return {rect.width, rect.height};
}

void UIFlexibleScrollItem::Init(int32_t itemIndex) {
    _index = itemIndex;
    _defaultSize = SizeOf(Rectangle());
    _initialized = true;
}

float UIFlexibleScrollItem::Length(Axis axis) const {
    const Vector2 size = _initialized && contentRoot ? SizeOf(*contentRoot) : _defaultSize;
    return axis == Axis::Horizontal ? size.x : size.y;
}

void UIFlexibleScrollItem::SetWidget(FlexibleScrollWidget* widget, Callback<void(FlexibleScrollWidget*)> onRemove) {
    if (!IsValid() || !widget) return;
    Widget = widget;
    _onRemove = std::move(onRemove);
    widget->GetSceneObject().SetActive(true);
    RectTransform& place = widget->Rectangle();
    place.SetParent(contentRoot.Get(), false);
    place.SetLocalPosition({place.LocalPosition().x, place.LocalPosition().y, 0});
    place.SetLocalScale({1, 1, 1});
    // The container itself is moved among its siblings, not the widget within it. With five
    // children under the parent the last index is 4.
    const int32_t last = GetTransform().Parent() ? GetTransform().Parent()->ChildCount() - 1 : 0;
    GetTransform().SetSiblingIndex(widget->isLastSiblingIndex ? last : 0);
}

void UIFlexibleScrollItem::ResetItem() {
    // Cleared before the sizes are restored, so that OnRectChanged does not report this change to
    // the list.
    _initialized = false;
    if (!IsEnding()) {
        Rectangle().SetSize(Axis::Horizontal, _defaultSize.x);
        Rectangle().SetSize(Axis::Vertical, _defaultSize.y);
    }
    // Widget is emptied before _onRemove runs, so the callback already finds the container free.
    // The handlers must stay until after that call.
    if (FlexibleScrollWidget* widget = std::exchange(Widget, {}).Get()) {
        widget->GetSceneObject().SetActive(false);
        _onRemove(widget);
    }
    ResetHandlers();
}

void UIFlexibleScrollItem::ResetHandlers() {
    _onRemove = {};
    OnDimensionsChanged = {};
}

void UIFlexibleScrollItem::OnRemoved() {
    _initialized = false;
    ResetHandlers();
}

void UIFlexibleScrollItem::OnRectChanged() {
    if (IsValid()) OnDimensionsChanged(_index);
}

} // namespace orvanta
