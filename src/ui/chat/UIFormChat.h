#pragma once

#include "ui/chat/UIChatFormBase.h"
#include "ui/scroll/UIScrollList.h"

namespace orvanta {

// The chat of the squad or of all players over the whole screen.
class UIFormChat : public UIChatFormBase {
public:
    enum class ChatScrollMode : int32_t { SquadChat = 0, GlobalChat = 1, None = 2 };
    BOOST_DESCRIBE_NESTED_ENUM(ChatScrollMode, SquadChat, GlobalChat, None)
    struct Sender { // of an entry, with his words
        std::string Name, Message;
    };

    ~UIFormChat() override;
    void OnEnable() override;
    void OnDisable() override;

    UIAction<> CloseEvent, RulesEvent, ChatModeChangedEvent, JoinSquadEvent, CanSendMessageLabelBecameInThePastEvent;
    UIAction<std::string> OnVisitEvent, OnProfileEvent; // a player
    UIAction<int32_t> OnViewSquadEvent;
    UIAction<Sender> OnMuteEvent, OnReportEvent;

    ChatScrollMode ChatMode() const { return _chatMode; }
    void SetChatMode(ChatScrollMode mode);
    bool NeedToRefreshScroll() const { return !_filled.contains(ActiveChatScroll()); }
    void MarkSquadChatScrollsNeedToRefresh() { _filled.erase(ChatScrollListSquadChat.Get()); }
    void MarkGlobalChatScrollsNeedToRefresh() { _filled.erase(ChatScrollListGlobalChat.Get()); }
    void ShowRefreshMessagesChatScroll();
    void UpdateActiveChatScrollList(const Messages& messages, Callback<void()> callback);
    void UpdateFormElementsActivity(); // A player without a squad is told where to find one.
    void ControlAvailableTimeToSendMessage();
    void SetJoinSquadButtonGrayscale(bool gray);
    UIScrollList* ActiveChatScroll() const override;

    Handle<SceneObject> MainContentGroup, NotInSquadGroup, FilterButtonsLayout, InputGroup;
    Handle<ZO_Btn> SquadChatSwitchButton, GlobalChatSwitchButton, RulesButton, JoinSquadButton;
    Handle<ZOBtnStyle> ChatSwitchButtonOnStyle, ChatSwitchButtonOffStyle;
    Handle<ZoText> JoinOrCreateSquadSprite, JoinSquadProfitSprite, ChatBannedTextSprite, CanSendMessageLabel;
    Handle<UIScrollList> ChatScrollListSquadChat, ChatScrollListGlobalChat;

    void CloseClicked() { InvokeUIAction(CloseEvent); }
    void SquadChatSwitchButtonClickedHandler() { SetChatMode(ChatScrollMode::SquadChat); }
    void GlobalChatSwitchButtonClickedHandler() { SetChatMode(ChatScrollMode::GlobalChat); }
    void OnRulesButtonClickedHandler() { InvokeUIAction(RulesEvent); }
    void JoinSquadButtonClicked() { InvokeUIAction(JoinSquadEvent); }
    void YesButtonClicked() { HideButtonsMenu(/*animation=*/true); }
    void NoButtonClicked() { HideButtonsMenu(/*animation=*/true); }
    void ChatMessageWidgetMenuButtonClicked(Component* sender);
    void OnMenuButtonClicked(Component* sender);

protected:
    bool HistoryIsCompleted() const override;
    bool FiltersCount() const override { return _chatMode == ChatScrollMode::SquadChat; }
    int32_t MaxMessageLength() const override;
    bool MayType() const override;

private:
    static std::string BanText(); // why he may not write to all, or ""
    void OnTimePassed(ZoText& text);

    ChatScrollMode _chatMode = ChatScrollMode::None;
    std::set<UIScrollList*> _filled; // and not stale
    Ref<ChatMessage> _selectedMessageData;
    BOOST_DESCRIBE_CLASS(UIFormChat, (UIChatFormBase),
                         (MainContentGroup, NotInSquadGroup, FilterButtonsLayout, InputGroup, SquadChatSwitchButton,
                          GlobalChatSwitchButton, RulesButton, JoinSquadButton, ChatSwitchButtonOnStyle,
                          ChatSwitchButtonOffStyle, JoinOrCreateSquadSprite, JoinSquadProfitSprite,
                          ChatBannedTextSprite, CanSendMessageLabel, ChatScrollListSquadChat, ChatScrollListGlobalChat,
                          CloseClicked, SquadChatSwitchButtonClickedHandler, GlobalChatSwitchButtonClickedHandler,
                          OnRulesButtonClickedHandler, JoinSquadButtonClicked, YesButtonClicked, NoButtonClicked,
                          ChatMessageWidgetMenuButtonClicked, OnMenuButtonClicked),
                         (), ())
};

} // namespace orvanta
