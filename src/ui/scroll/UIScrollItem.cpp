/*
 * Gives list rows their refresh sequence, visibility notices and click handling. Clicks and
 * presses look up the list above the row, which can refuse the click or have its running scroll
 * cancelled.
 */
#include "ui/scroll/UIScrollItem.h"

#include "engine/scene/Fields.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/layout/Layout.h"
#include "ui/scroll/UIScrollList.h"

namespace orvanta {

static const Registered<UIScrollItem> registered;

IScrollItemData::~IScrollItemData() = default;
IControllableScroll::~IControllableScroll() = default;
UIScrollItem::UIScrollItem() = default;
UIScrollItem::~UIScrollItem() = default;

void UIScrollItem::RefreshBase(const Ref<IScrollItemData>& data) {
    BeforeRefresh();
    Refresh(data);
    AfterRefresh();
    if (!data) return;
    if (const std::string name = data->Name(); !name.empty()) SetName(name);
}

void UIScrollItem::AfterRefresh() {
    // Done at once, so that the row already has its new size when RefreshBase returns.
    if (!FixedSize) Layout::RebuildNow(Rectangle());
}

void UIScrollItem::SetVisible(bool visible) {
    // _visible starts empty, which equals neither value, so the first call gives notice even when
    // it passes false.
    if (_visible == visible) return;
    _visible = visible;
    if (visible)
        OnWidgetBecomeVisible();
    else
        OnWidgetBecomeInvisible();
}

void UIScrollItem::VelocityChanged(float velocity) {
    // The direction does not matter: at a threshold of 100, both 150 and -150 block, and exactly
    // 100 does not.
    if (locker) locker->SetBlocksRaycasts(velocityThreshold < std::abs(velocity));
}

void UIScrollItem::OnPointerClick(PointerData*) {
    if (!allowSendClickedMessage() || OnPointerClickHandlerName.empty()) return;
    const UIScrollList* list = GetSceneObject().GetComponentAbove<UIScrollList>();
    if (list && list->WidgetClickNotAvailable()) return;
    // Keeps the object in memory during the call, since a handler may destroy the row; the event
    // is then left out.
    const Ref self(this);
    GetSceneObject().CallUpwards(OnPointerClickHandlerName, Value(self));
    if (!IsDestroyed()) RaiseOnClickEvent();
}

void UIScrollItem::OnPointerDown(PointerData*) {
    UIScrollList* list = GetSceneObject().GetComponentAbove<UIScrollList>();
    if (list && !list->Locked()) list->CancelScrollTo();
}

} // namespace orvanta
