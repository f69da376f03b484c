#pragma once

#include "ui/chat/UIGlobalChatForm.h"
#include "ui/scroll/ListPointers.h"
#include "ui/scroll/UIScrollList.h"

namespace orvanta {

class AnimationCurves;
class ScreenDimensionChangeSignal;
class SignalBus;

// The chat of the squad or of all players: a window over the whole screen, or a panel at its left edge, which slides in
// and out and can be widened. Both have their own lists, and only the list that is seen is filled.
class UIFormChat : public UIGlobalChatForm {
public:
    enum class FormMode : int32_t { Hidden = 0, Normal = 1, FullScreen = 2, None = 3 }; // Normal: the panel
    BOOST_DESCRIBE_NESTED_ENUM(FormMode, Hidden, Normal, FullScreen, None)
    enum class ChatScrollMode : int32_t { SquadChat = 0, GlobalChat = 1, None = 2 };
    BOOST_DESCRIBE_NESTED_ENUM(ChatScrollMode, SquadChat, GlobalChat, None)

    ~UIFormChat() override;
    void Construct(SignalBus& signalBus) { _signalBus = &signalBus; }
    void OnEnable() override;
    void OnDisable() override;
    void OnLateFrame() override;

    UIAction<> ChatModeChangedEvent, FormModeChangedEvent, FullScreenButtonClickedEvent, ShowHideFormButtonClickedEvent,
        JumpToChatStartEvent;

    // ---- How it stands on the screen (UIFormChat.Modes.cpp)
    FormMode Mode() const { return _mode; }
    void SetMode(FormMode mode);
    ChatScrollMode ChatMode() const { return _chatMode; }
    void SetChatMode(ChatScrollMode mode);
    std::string DraftFor(ChatScrollMode chat) const { return chat == _chatMode ? InputText() : _otherDraft; }
    bool IsModal() const { return _isModal; }
    void SetIsModal(bool isModal);
    bool ChatFormIsHidden() const { return _mode == FormMode::Hidden || _mode == FormMode::None; }
    void SetAnchorsNoStretch(Vector2 size);

    // ---- Its lists
    UIScrollList* ChatScroll(ChatScrollMode mode) const; // of the present form mode
    UIScrollList* ActiveChatScroll() const override { return ChatScroll(_chatMode); }
    bool NeedToRefreshScroll() const { return !_filled.contains(ActiveChatScroll()); }
    void MarkAllScrollsNeedToRefresh() { _filled.clear(); }
    void MarkSquadChatScrollsNeedToRefresh();
    void MarkGlobalChatScrollsNeedToRefresh();
    void ShowRefreshMessagesChatScroll();
    void UpdateActiveChatScrollList(const Messages& messages, Callback<void()> callback);
    void CheckInvisibleDonateRequests();
    void UnlockLostRequestPointerAndStart();

    Handle<SceneObject> Root, FilterButtonsLayout, ChatScrollContainer;
    Handle<ZO_Btn> SquadChatSwitchButton, GlobalChatSwitchButton, CloseButton, ShowHideFormButton, FullScreenButton;
    Handle<ZOBtnStyle> ChatSwitchButtonOnStyle, ChatSwitchButtonOffStyle;
    Handle<UIScrollList> ChatScrollListSquadChat, ChatScrollListGlobalChat; // of the panel
    Handle<UIScrollList> ChatScrollListSquadChatFS, ChatScrollListGlobalChatFS;
    Handle<UILostRequestsPointer> SquadLostRequestsPointer, SquadLostRequestsPointerFS;
    Handle<UIScrollUpDownController> ScrollUpDownButtonsController;
    Handle<AnimationCurves> NormalModeAnimation, HiddenModeAnimation;
    float NotFullScreenModeFormWidth = 351, ExpandCollapseFullScreenSpeed = 5000; // canvas units; and a second

    void CloseClicked();
    void SquadChatSwitchButtonClickedHandler() { SetChatMode(ChatScrollMode::SquadChat); }
    void GlobalChatSwitchButtonClickedHandler() { SetChatMode(ChatScrollMode::GlobalChat); }
    void FullScreenButtonClickedHandler();
    void ShowHideFormButtonClickedHandler() { InvokeUIAction(ShowHideFormButtonClickedEvent); }
    void JumpToChatStartHandler() { InvokeUIAction(JumpToChatStartEvent); }

protected:
    bool IsGlobalChat() const override { return _chatMode == ChatScrollMode::GlobalChat; }
    bool NeedsSquad() const override { return _chatMode == ChatScrollMode::SquadChat; }
    bool HasOtherDraft() const override { return !_otherDraft.empty(); }
    int32_t MaxMessageLength() const override;
    void ChatFilled() override;
    void AfterFormOpened() override;

private:
    using Done = Callback<void()>;

    void Listen(bool listen);
    void OnScreenChanged(const ScreenDimensionChangeSignal&);

    void ApplyMode();
    void ShowElements();
    UILostRequestsPointer* LostRequestsPointer() const; // none in the global chat
    void Place(FormMode mode, FormMode before, bool immediately, Done done);
    void Slide(const Handle<AnimationCurves>& animation, float x, Done done);
    void Stretch();
    void LayAsPanel();
    Task<> ChangeWidth(bool wider, Done done, CancellationToken token);
    void MoveContentAway(bool away);

    SignalBus* _signalBus = nullptr;
    FormMode _mode = FormMode::None;
    ChatScrollMode _chatMode = ChatScrollMode::None;
    bool _isModal = false, _formWasOpened = false;
    std::string _otherDraft;                      // begun in the chat that is not shown
    std::set<UIScrollList*> _filled;              // and not stale
    Done _afterScrollPopulatedAction;             // The panel slides in once its list is there.
    std::optional<float> _slidesInAt, _refillsAt; // real seconds
    int32_t _readRow = 0;                         // to which a new size of the window leads back
    RunSlot _fullScreenJob;
    BOOST_DESCRIBE_CLASS(UIFormChat, (UIGlobalChatForm),
                         (Root, FilterButtonsLayout, ChatScrollContainer, SquadChatSwitchButton, GlobalChatSwitchButton,
                          CloseButton, ShowHideFormButton, FullScreenButton, ChatSwitchButtonOnStyle,
                          ChatSwitchButtonOffStyle, ChatScrollListSquadChat, ChatScrollListGlobalChat,
                          ChatScrollListSquadChatFS, ChatScrollListGlobalChatFS, SquadLostRequestsPointer,
                          SquadLostRequestsPointerFS, ScrollUpDownButtonsController, NormalModeAnimation,
                          HiddenModeAnimation, NotFullScreenModeFormWidth, ExpandCollapseFullScreenSpeed, CloseClicked,
                          SquadChatSwitchButtonClickedHandler, GlobalChatSwitchButtonClickedHandler,
                          FullScreenButtonClickedHandler, ShowHideFormButtonClickedHandler, JumpToChatStartHandler),
                         (), ())
};

} // namespace orvanta
