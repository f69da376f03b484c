/*
 * Declares the chat tool, which is at once a tool in the chain and the receiver for both the squad
 * chat and the global chat. The short overrides turn each chat's scroll orders into one shared
 * method with the chat as an argument, so both behave alike. The availability checks are worked
 * out from _options on each call, and nothing else has to be kept in step with them.
 */
#pragma once

#include "features/chat/IChats.h"
#include "tools/chain/ToolBase.h"
#include "tools/chat/ChatActions.h"
#include "ui/chat/UIFormChat.h"

namespace orvanta {

class ChatsHelper;
class GameCamera;

// The chat over the whole screen, or as a panel beside what the player does.
class FullScreenChatTool : public ToolBase, public ISquadChat, public IGlobalChat {
public:
    using ChatMode = UIFormChat::ChatScrollMode;
    using FormMode = UIFormChat::FormMode;
    // The defaults give a modal global chat over the full screen with no draft. Save writes the
    // present state of these fields, and GetToolFromObject builds them again.
    struct Options {
        ChatMode Chat = ChatMode::GlobalChat;
        std::string ModalInitMessage; // what the player has begun to write elsewhere
        FormMode Mode = FormMode::FullScreen;
        bool IsModal = true; // else it is a panel
    };

    static Ref<FullScreenChatTool> Create(MapView* view, Options options);
    // From what Save gave; may be none
    static Ref<FullScreenChatTool> GetToolFromObject(MapView* view, const Value& data);
    // The chat service and the camera are kept as references, so both must outlive the tool.
    FullScreenChatTool(MapView* view, Options options, ChatsHelper& chats, GameCamera& camera);
    ~FullScreenChatTool() override;

    Value Save() override;
    Task<> SetupTool(CancellationToken cancellationToken) override;
    Task<> AddChildTool(Ref<ToolBase> child) override;
    void Destroy(bool stopAllJobs) override;
    void SetChatFormActivity(bool active);
    void UpdateJoinSquadButton();
    std::string GetInputMessage(ChatMode chat) const; // what the player has not sent

    // None counts as hidden just like Hidden. While this is true, neither chat is available.
    bool ChatFormIsHidden() const { return _options.Mode == FormMode::Hidden || _options.Mode == FormMode::None; }
    // At most one of the two chats is available at a time. With Mode Normal and Chat SquadChat,
    // this is true and GlobalChatIsAvailable is false; with Mode Hidden both are false.
    bool SquadChatIsAvailable() const override { return !ChatFormIsHidden() && _options.Chat == ChatMode::SquadChat; }
    void SquadChatMarkNeedToRefresh() override;
    bool SquadChatMessageAllowedBuyFilters(const ChatMessage& msg) const override;
    void SquadChatJumpTo(int32_t index) override { JumpTo(ChatMode::SquadChat, index); }
    void SquadChatScrollTo(int32_t index) override { ScrollTo(ChatMode::SquadChat, index); }
    void SquadChatStepUp() override { StepUp(ChatMode::SquadChat); }
    void SquadChatMessageFadeout(const Ref<ChatMessage>& msg) override;
    // Changes of a single player's state are ignored; the tool acts on the finished check in
    // OnlineChecked.
    void OnlineUpdated(const std::string&, bool) override {}
    void RefreshSquadChat(ISquadChat::Messages messages, Callback<void()> callback) override;
    bool GlobalChatIsAvailable() const override { return !ChatFormIsHidden() && _options.Chat == ChatMode::GlobalChat; }
    void GlobalChatMarkNeedToRefresh() override;
    void GlobalChatJumpTo(int32_t index) override { JumpTo(ChatMode::GlobalChat, index); }
    void GlobalChatScrollTo(int32_t index) override { ScrollTo(ChatMode::GlobalChat, index); }
    void GlobalChatStepUp() override { StepUp(ChatMode::GlobalChat); }
    void RefreshGlobalChat(IGlobalChat::Messages messages, Callback<void()> callback) override;

protected:
    void AddAllForms() override;

private:
    using Form = UIFormChat;

    // Must undo with false exactly what it did with true, so a new subscription belongs in both
    // directions.
    void Listen(bool listen) override;
    void SetupFormChat(Form& form);
    void SquadInfoLoaded();
    void OnlineChecked();
    void CameraModeChanged(CameraMode mode);
    void ChatModeChanged();
    void FormModeChanged();
    void FullScreenButtonClicked();
    void ShowOrHide();
    void LoadChatHistory(bool forceLoadNextMessages);
    void RefreshChat();
    void ControlCanSendMessage();
    Task<> Send(std::string text);
    void JumpTo(ChatMode chat, int32_t index) const;
    void ScrollTo(ChatMode chat, int32_t index) const;
    void StepUp(ChatMode chat) const;
    void AskAboutApplicant(const std::string& name, bool accept);
    void AnswerApplicant(const std::string& name, bool accept);
    void AskToMute(Form::Sender sender);

    Options _options; // The two modes follow the form.
    ChatsHelper& _chats;
    GameCamera& _camera;
    // Held as a member because it keeps the running bubble, which Destroy has to cancel.
    ChatActions _chatActions;
};

} // namespace orvanta
