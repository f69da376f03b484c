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

Form::~UIFormInbox() = default;

void Form::OnEnable() {
    UIGlobalChatForm::OnEnable();
    ShowText(GlobalChatLabelTextSprite, GlobalConstants::FormInboxConstants::GlobalChatLabelText.Text());
    const Wiring wire(this, /*listen=*/true);
    wire(InboxMessagesScrollList->ScrollMoved, &Form::OnInboxMoved);
    wire(InboxMessagesScrollList->MouseWheelHappend, &Form::OnListTouched);
}

void Form::OnDisable() {
    const Wiring wire(this, /*listen=*/false);
    wire(InboxMessagesScrollList->ScrollMoved, &Form::OnInboxMoved);
    wire(InboxMessagesScrollList->MouseWheelHappend, &Form::OnListTouched);
    KillCollapseJob();
    UIGlobalChatForm::OnDisable();
}

void Form::OnInboxMoved(UIScrollList& list) {
    if (list.Dragging()) OnListTouched();
}

void Form::InboxButtonClicked(Component* sender) {
    OnListTouched();
    if (auto* row = FormUtility::FindParentObject<UIInboxItemWidget>(sender))
        InvokeUIAction(InboxMessageButtonClickedEvent, row);
}

// ---- Its lists

void Form::ResetScrollsPositions() {
    ResetInboxScrollPositions();
    ResetChatScrollPositions();
}

void Form::ResetInboxScrollPositions() {
    InboxMessagesScrollList->JumpTo(0);
}

void Form::ResetChatScrollPositions() {
    ChatScrollList->JumpTo(0);
}

void Form::ShowLoadingMessageAndHideInboxMessagesScroll() {
    InboxMessagesScrollList->Clear();
    ShowText(LoadingInboxMessagesTextSprite, GlobalConstants::DialogStrings::Loading.Text());
}

void Form::UpdateInboxMessagesScrollList(const std::vector<Ref<InboxMessage>>& messages) {
    ShowText(LoadingInboxMessagesTextSprite, L10N::GetLocalizedL10NInfo("ds_no_new_messages_text"), messages.empty());
    if (messages.empty()) return InboxMessagesScrollList->Clear();
    InboxMessagesScrollList->Refresh({messages.begin(), messages.end()});
}

void Form::UpdateChatScrollList(const Messages& messages, Callback<void()> callback) {
    FillChat(*ChatScrollList, messages, std::move(callback));
}

void Form::LockScrollTouches() {
    SetShown(ScrollLocker, true);
}

void Form::UnlockScrollTouches() {
    SetShown(ScrollLocker, false);
}

// ---- The place of a message that is dealt with

void Form::AnimateScrollCollapsing(UIInboxItemWidget& widget, Callback<void()> complete) {
    if (_collapseJob.IsRunning()) return;
    _completedCallback = std::move(complete);
    _collapsingWidget = &widget;
    Collapse(_collapseJob.Restart({DestroyToken()})).Forget();
}

Task<> Form::Collapse(CancellationToken token) {
    if (_collapsingWidget->Layout) _collapsingWidget->Layout->SetEnabled(false);
    SetShown(_collapsingWidget->Root, false);
    co_await CollapseRow(Handle<UIScrollItem>(_collapsingWidget.Get()), token);
    if (token.IsCancelled()) co_return;
    _collapseJob.End(token);
    RestoreWidget();
    std::exchange(_completedCallback, {})();
}

void Form::KillCollapseJob() {
    _completedCallback = {};
    _collapseJob.Cancel();
    RestoreWidget();
}

void Form::RestoreWidget() {
    const Handle<UIInboxItemWidget> widget = std::exchange(_collapsingWidget, {});
    if (!widget) return;
    SetShown(widget->Root, true);
    widget->RestoreWidgetHeight();
}

} // namespace orvanta
