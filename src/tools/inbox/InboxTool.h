/*
 * Splits the inbox into a base class that carries out messages and a window that shows them. The
 * base decides when the list must be redrawn, scrolled back or robbed of a row, and a derived
 * class supplies the means through the pure virtual methods. Clicks travel the other way: the
 * window passes its row to RunMessage, and expired rows to RemoveOutdated.
 */
#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class FormMVVMInboxViewModel;
class InboxMessage;
class UIFormMVVMInbox;
class UIInboxMVVMItemWidget;
class UIScrollItem;

class InboxMessagesTool : public ToolBase { // does what the player takes from his inbox, however that looks
public:
    ~InboxMessagesTool() override;
    // Clears the inbox counters and saves before the tool goes, so closing the inbox counts as
    // having seen it.
    void Destroy(bool stopAllJobs) override;
    virtual void UpdateInboxMessages() = 0;

protected:
    using ToolBase::ToolBase;
    // An override has to call this one, or new messages go unnoticed.
    void Listen(bool listen) override;
    virtual void ResetInboxScrollPosition() = 0;
    virtual void HideWidget(UIScrollItem& row) = 0;                    // Its message is gone.
    virtual Vector3 GetIconWorldPosition(const UIScrollItem& row) = 0; // from where its gifts fly
    Task<> RebindFriendsAndRefreshInboxMessagesScroll();               // Their pictures may be known then.
    void RunMessage(UIScrollItem& row);                                // for its button
    void RemoveOutdated(const UIScrollItem& row);                      // when a time in it has passed

private:
    void InboxMessageAddedHandler();
    void OpenBox(UIScrollItem& row, const Ref<InboxMessage>& message, const Ref<ActionBase>& command);
    void OpenChest(UIScrollItem& row, const Ref<InboxMessage>& message, const Ref<ActionBase>& command);
    void OpenContainer(UIScrollItem& row, const Ref<InboxMessage>& message, ActionBase& command);
    // Runs after a prompt, so the row comes as a Handle that may be empty by then.
    void ExecuteInboxAction(Handle<UIScrollItem> row, const Ref<InboxMessage>& message);
    void FinishAction(Handle<UIScrollItem> row, const InboxMessage& message, const std::string& error);
    Vector2 PixelOf(const UIScrollItem& row);
    void CheckInboxSubscriptionsAndUpdateInboxMessages();
};

class InboxTool : public InboxMessagesTool {
public:
    static Ref<InboxTool> Create(MapView* view);
    static Ref<InboxTool> GetTool(MapView* view, const Value& data); // from what Save gave; may be none
    explicit InboxTool(MapView* view);
    ~InboxTool() override;
    void UpdateInboxMessages() override;

protected:
    void AddAllForms() override;
    void Listen(bool listen) override;
    void ResetInboxScrollPosition() override;
    void HideWidget(UIScrollItem& row) override;
    Vector3 GetIconWorldPosition(const UIScrollItem& row) override;

private:
    using Row = UIInboxMVVMItemWidget;

    void SetupFormInbox(UIFormMVVMInbox& form);
    void OnOptionButtonClickedEventHandler(Row& row);
    void OnShouldActivateScrollLockerEventHandler(Row& row, bool locked);
    void OnTimeBecameInThePastEventHandler(Row& row);

    // Set once in the constructor and shared with the form, which displays what the tool changes
    // in it.
    const Ref<FormMVVMInboxViewModel> _viewModel;
};

} // namespace orvanta
