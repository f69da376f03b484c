/*
 * Joins two roles in one tool: an inbox window built on InboxMessagesTool and a view of the global
 * chat that ChatsHelper drives through IGlobalChat. The chat calls are passed on to the form's
 * chat list, and the inbox overrides to its message list.
 */
#pragma once

#include "features/chat/IChats.h"
#include "tools/inbox/InboxTool.h"

namespace orvanta {

class ChatMessage;
class ChatsHelper;
class UIFormInbox;
class UIInboxItemWidget;
class ZoText;

// The inbox beside the chat; the debug menu opens it.
class InboxToolOld : public InboxMessagesTool, public IGlobalChat {
public:
    static Ref<InboxToolOld> GetTool(MapView* view, const Value& data);
    InboxToolOld(MapView* view, ChatsHelper& chats);
    ~InboxToolOld() override;
    void UpdateInboxMessages() override;
    void OnBeforeChildRemoved(ToolBase& child) override;

    bool GlobalChatIsAvailable() const override { return true; }
    // Nothing is remembered for later here, as new content comes through RefreshGlobalChat.
    void GlobalChatMarkNeedToRefresh() override {}
    void GlobalChatJumpTo(int32_t index) override;
    void GlobalChatScrollTo(int32_t index) override;
    void GlobalChatStepUp() override;
    void RefreshGlobalChat(IGlobalChat::Messages messages, Callback<void()> callback) override;

protected:
    void AddAllForms() override;
    void Listen(bool listen) override;
    void ResetInboxScrollPosition() override;
    void HideWidget(UIScrollItem& row) override;
    Vector3 GetIconWorldPosition(const UIScrollItem& row) override;

private:
    using Form = UIFormInbox;

    void SetupFormInbox(Form& form);
    void TimeBecameInThePastEvent(ZoText& text);
    // Second stage of HideWidget; the row may be gone by the time it runs.
    void CollapsePlaceOf(Handle<UIInboxItemWidget> row);
    void JoinSquad();
    Task<> Send(std::string text);

    // Not owned. It must outlive the tool, which still deregisters from it when listening ends.
    ChatsHelper& _chats;
};

} // namespace orvanta
