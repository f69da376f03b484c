/*
 * Fills the form's message and chat lists, reports touches of the message list, and closes the
 * place of a row that is dealt with. A collapse stores the row and its callback, hides the
 * content, awaits the closing, then restores the row and calls back. Disabling the form cancels
 * this, restores the row and drops the callback.
 */
#include "ui/inbox/UIFormInbox.h"

#include "config/texts/DialogStrings.h"
#include "config/texts/FormInboxConstants.h"
#include "engine/ui/layout/LayoutElement.h"
#include "localisation/L10N.h"
#include "sync/records/InboxMessage.h"
#include "tools/chain/Wiring.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/Shown.h"
#include "ui/inbox/UIInboxItemWidget.h"
#include "ui/scroll/RowCollapse.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Form = UIFormInbox;

static const Registered<UIFormInbox> registered;

UIFormInbox::~UIFormInbox() = default;

void UIFormInbox::OnEnable() {
    UIGlobalChatForm::OnEnable();
    ShowText(GlobalChatLabelTextSprite, GlobalConstants::FormInboxConstants::GlobalChatLabelText.Text());
    const Wiring wire(this, /*listen=*/true);
    // Each pair wired here must be unwired in OnDisable, or it would be connected again at the
    // next enabling.
    wire(InboxMessagesScrollList->ScrollMoved, &Form::OnInboxMoved);
    wire(InboxMessagesScrollList->MouseWheelHappend, &Form::OnListTouched);
}

void UIFormInbox::OnDisable() {
    const Wiring wire(this, /*listen=*/false);
    wire(InboxMessagesScrollList->ScrollMoved, &Form::OnInboxMoved);
    wire(InboxMessagesScrollList->MouseWheelHappend, &Form::OnListTouched);
    KillCollapseJob();
    UIGlobalChatForm::OnDisable();
}

void UIFormInbox::OnInboxMoved(UIScrollList& list) {
    // The list also moves without a finger, so only dragging counts as a touch.
    if (list.Dragging()) OnListTouched();
}

void UIFormInbox::InboxButtonClicked(Component* sender) {
    OnListTouched();
    // The sender may lie anywhere inside a row; with no row above it, only the touch is reported.
    if (auto* row = FormUtility::FindParentObject<UIInboxItemWidget>(sender))
        InvokeUIAction(InboxMessageButtonClickedEvent, row);
}

// ---- Its lists

void UIFormInbox::ResetScrollsPositions() {
    ResetInboxScrollPositions();
    ResetChatScrollPositions();
}

void UIFormInbox::ResetInboxScrollPositions() {
    InboxMessagesScrollList->JumpTo(0);
}

void UIFormInbox::ResetChatScrollPositions() {
    ChatScrollList->JumpTo(0);
}

void UIFormInbox::ShowLoadingMessageAndHideInboxMessagesScroll() {
    InboxMessagesScrollList->Clear();
    ShowText(LoadingInboxMessagesTextSprite, GlobalConstants::DialogStrings::Loading.Text());
}

void UIFormInbox::UpdateInboxMessagesScrollList(const std::vector<Ref<InboxMessage>>& messages) {
    // The label that showed the loading text is used again: it appears for an empty list and is
    // hidden otherwise.
    ShowText(LoadingInboxMessagesTextSprite, L10N::GetLocalizedL10NInfo("ds_no_new_messages_text"), messages.empty());
    if (messages.empty()) return InboxMessagesScrollList->Clear();
    InboxMessagesScrollList->Refresh({messages.begin(), messages.end()});
}

void UIFormInbox::UpdateChatScrollList(const Messages& messages, Callback<void()> callback) {
    FillChat(*ChatScrollList, messages, std::move(callback));
}

void UIFormInbox::LockScrollTouches() {
    SetShown(ScrollLocker, true);
}

void UIFormInbox::UnlockScrollTouches() {
    SetShown(ScrollLocker, false);
}

// ---- The place of a message that is dealt with

void UIFormInbox::AnimateScrollCollapsing(UIInboxItemWidget& widget, Callback<void()> complete) {
    if (_collapseJob.IsRunning()) return;
    _completedCallback = std::move(complete);
    _collapsingWidget = &widget;
    Collapse(_collapseJob.Restart({DestroyToken()})).Forget();
}

Task<> UIFormInbox::Collapse(CancellationToken token) {
    // Switched off while the place closes, so that its minimum height does not hold the row open;
    // RestoreWidgetHeight switches it on again.
    if (_collapsingWidget->Layout) _collapsingWidget->Layout->SetEnabled(false);
    SetShown(_collapsingWidget->Root, false);
    co_await CollapseRow(Handle<UIScrollItem>(_collapsingWidget.Get()), token);
    // KillCollapseJob has restored the row by then, and another collapse may own the fields.
    if (token.IsCancelled()) co_return;
    _collapseJob.End(token);
    // The row is whole and the job ended before the callback runs, so that it may start the next
    // collapse.
    RestoreWidget();
    std::exchange(_completedCallback, {})();
}

void UIFormInbox::KillCollapseJob() {
    // Dropped, not called: whoever waits for a collapse that is killed hears nothing.
    _completedCallback = {};
    _collapseJob.Cancel();
    RestoreWidget();
}

void UIFormInbox::RestoreWidget() {
    // Emptied first, so a second call does nothing; the handle is also empty when the row is gone.
    const Handle<UIInboxItemWidget> widget = std::exchange(_collapsingWidget, {});
    if (!widget) return;
    SetShown(widget->Root, true);
    widget->RestoreWidgetHeight();
}

} // namespace orvanta
