#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class InboxMessage;
class UIFormMVVMInbox;
class UIInboxMVVMItemWidget;
class ZoText;

class InboxTool : public ToolBase { // It shows the inbox, and does what the player takes from it.
public:
    static Ref<InboxTool> Create(MapView* view);
    static Ref<InboxTool> GetTool(MapView* view, const Value& data); // It restores what Save gave, or gives none.
    explicit InboxTool(MapView* view);
    ~InboxTool() override;
    void Destroy(bool stopAllJobs) override;
    void UpdateInboxMessages();

protected:
    void Initialize() override { Listen(true); }
    void UnsubscribeToEvents() override { Listen(false); }
    void AddAllForms() override;

private:
    void Listen(bool listen);
    void SetupFormInbox(UIFormMVVMInbox& form);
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

} // namespace orvanta
