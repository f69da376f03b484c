#pragma once

#include "features/chat/IChats.h"
#include "tools/chain/ToolBase.h"
#include "tools/chat/ChatActions.h"
#include "ui/chat/UIFormChat.h"

namespace orvanta {

class ChatsHelper;

class FullScreenChatTool : public ToolBase, public ISquadChat, public IGlobalChat { // the chat over the whole screen
public:
    using ChatMode = UIFormChat::ChatScrollMode;

    static Ref<FullScreenChatTool> Create(MapView* view, ChatMode mode, std::string modalInitMessage);
    static Ref<FullScreenChatTool> GetToolFromObject(MapView* view,
                                                     const Value& data); // It restores what Save gave, or gives none.
    FullScreenChatTool(MapView* view, ChatMode mode, std::string modalInitMessage, ChatsHelper& chats);
    ~FullScreenChatTool() override;

    Value Save() override;
    Task<> SetupTool(CancellationToken cancellationToken) override;
    Task<> AddChildTool(Ref<ToolBase> child) override;
    void Destroy(bool stopAllJobs) override;
    void SetChatFormActivity(bool active);
    void UpdateJoinSquadButton();
    std::string GetInputMessage() const; // what the player has not sent

    bool SquadChatIsAvailable() const override { return _chatMode == ChatMode::SquadChat; }
    void SquadChatMarkNeedToRefresh() override;
    bool SquadChatMessageAllowedBuyFilters(const ChatMessage& msg) const override;
    void SquadChatJumpTo(int32_t index) override { JumpTo(index); }
    void SquadChatScrollTo(int32_t index) override { ScrollTo(index); }
    void SquadChatStepUp() override { StepUp(); }
    void SquadChatMessageFadeout(const Ref<ChatMessage>& msg) override;
    void OnlineUpdated(const std::string&, bool) override {}
    void RefreshSquadChat(ISquadChat::Messages messages, Callback<void()> callback) override;
    bool GlobalChatIsAvailable() const override { return _chatMode == ChatMode::GlobalChat; }
    void GlobalChatMarkNeedToRefresh() override;
    void GlobalChatJumpTo(int32_t index) override { JumpTo(index); }
    void GlobalChatScrollTo(int32_t index) override { ScrollTo(index); }
    void GlobalChatStepUp() override { StepUp(); }
    void RefreshGlobalChat(IGlobalChat::Messages messages, Callback<void()> callback) override;

protected:
    void Initialize() override { Listen(true); }
    void UnsubscribeToEvents() override { Listen(false); }
    void AddAllForms() override;

private:
    using Form = UIFormChat;

    void Listen(bool listen);
    void SetupFormChat(Form& form);
    void SquadInfoLoaded();
    void ChatModeChanged();
    void LoadChatHistory(bool forceLoadNextMessages);
    void ControlCanSendMessage();
    Task<> Send(std::string text);
    void JumpTo(int32_t index) const;
    void ScrollTo(int32_t index) const;
    void StepUp() const;
    void AskToMute(Form::Sender sender);
    void AskToReport(Form::Sender sender);
    void Ask(std::string title, std::string text, Callback<void()> yes);
    void ShowRules();
    void ViewSquad(int32_t squadId);

    ChatMode _chatMode;
    std::string _modalInitMessage;
    ChatsHelper& _chats;
    ChatActions _chatActions;
};

} // namespace orvanta
