#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class FormMVVMInboxViewModel;
class InboxMessage;
class UIFormMVVMInbox;
class UIInboxMVVMItemWidget;
class ZoText;

class InboxMessagesTool : public ToolBase { // It does what the player takes from his inbox, however that looks.
public:
    ~InboxMessagesTool() override;
    void Destroy(bool stopAllJobs) override;
    virtual void UpdateInboxMessages() = 0;

protected:
    using ToolBase::ToolBase;
    void Initialize() override { Listen(true); }
    void UnsubscribeToEvents() override { Listen(false); }
    virtual void Listen(bool listen);
    virtual void ResetInboxScrollPosition() = 0;
    virtual void ActivateScrollLocker(bool active) = 0;  // Its list takes no touches.
    Task<> RebindFriendsAndRefreshInboxMessagesScroll(); // Their pictures may be known then.

private:
    void InboxMessageAddedHandler();
    void OnTimeBecameInThePast(ZoText& text);

    void OnOptionButtonClicked(UIInboxMVVMItemWidget& row);
    void OpenBox(UIInboxMVVMItemWidget& row, const Ref<InboxMessage>& message, const Ref<ActionBase>& command);
    void OpenChest(UIInboxMVVMItemWidget& row, const Ref<InboxMessage>& message, const Ref<ActionBase>& command);
    void OpenContainer(UIInboxMVVMItemWidget& row, const Ref<InboxMessage>& message, ActionBase& command);
    void ExecuteInboxAction(Handle<UIInboxMVVMItemWidget> row, const Ref<InboxMessage>& message);
    void FinishAction(Handle<UIInboxMVVMItemWidget> row, const InboxMessage& message, const std::string& error);
    void CheckInboxSubscriptionsAndUpdateInboxMessages();
};

class InboxTool : public InboxMessagesTool {
public:
    static Ref<InboxTool> Create(MapView* view);
    static Ref<InboxTool> GetTool(MapView* view, const Value& data); // It restores what Save gave, or gives none.
    explicit InboxTool(MapView* view);
    ~InboxTool() override;
    void UpdateInboxMessages() override;

protected:
    void AddAllForms() override;
    void ResetInboxScrollPosition() override;
    void ActivateScrollLocker(bool active) override;

private:
    void SetupFormInbox(UIFormMVVMInbox& form);

    const Ref<FormMVVMInboxViewModel> _viewModel;
};

} // namespace orvanta
