#pragma once

#include "engine/base/OrderedMap.h"
#include "sync/records/ChatMessage.h"
#include "ui/forms/UIForm.h"

namespace orvanta {

class InputProxy;
class UIButtonsMenu;
class UIChatMessageWidget;
class UIPopupWidget;
class UIScrollList;
class ZOBtnStyle;
class ZO_Btn;
class ZoText;

// What all forms with a chat share: the list with its filters, the line to type in, and the buttons of the entries. A
// filter is the player's choice for all of these forms.
class UIChatFormBase : public UIForm {
public:
    using Messages = std::vector<Ref<ChatMessage>>; // newest first
    enum class NoRequestMessagesFilterType : int32_t { None = 0, OnlyPlayersMesages = 1, OtherMessages = 2 };

    ~UIChatFormBase() override;
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

    UIAction<std::string> OnSendMessageEvent;
    UIAction<Ref<ChatMessage>> OnDonateChatMessageEvent, ReplayClickedEvent, TranslateMessageClickedEvent;
    UIAction<Ref<ChatMessage>> FadeoutCompletedEvent;
    UIAction<> LoadNextMessagesEvent;
    UIAction<UIChatMessageWidget*> DonateCardFragmentInfoEvent;

    bool AllowedByChatFilters(const ChatMessage& message) const;
    void ReinitFilters(); // Another form may have changed them.
    void FadeoutChatMessage(const Ref<ChatMessage>& message);
    void BreakInput();
    std::string InputText() const;
    void RestoreMessage(std::string_view message);
    void HideButtonsMenu(bool animation);
    void HideDonateFragmentsInfoPopupInstantly();

    Handle<InputProxy> input;
    Handle<ZO_Btn> ChatMessageSendButton;
    Handle<UIButtonsMenu> ButtonsMenu;
    Handle<UIPopupWidget> DonateFragmentsInfoPopup;
    float DonateFragmentsInfoPopupPivot = 0.8f;
    Handle<ZoText> LoadingMessagesHistorySprite;
    Handle<ZO_Btn> NoRequestsMessagesSelection, CardsFragmentsRequestsSelection, UnitsRequestsSelection;
    Handle<ZOBtnStyle> FilterOnStyle, FilterOffStyle;
    Handle<SceneObject> OnlyMessagesIndicator;

    void OnIputFieldClicked(std::string);
    void SendButtonClicked();
    void OnMessageComplete(std::string message, bool cancelled);
    void OnMessageChanged(std::string message);
    void ChatMessageWidgetClicked() { HideButtonsMenu(/*animation=*/true); }
    void ChatMessageWidgetDonateClicked(Component* sender);
    void ChatMessageWidgetReplayClicked(Component* sender);
    void TranslateButtonClicked(Component* sender);
    void OnSpinnerEnabled() { InvokeUIAction(LoadNextMessagesEvent); }
    void OnMessagesFilterClicked();
    void OnCardsFragmentsRequestsFilterClicked();
    void OnUnitsRequestsFilterClicked();

protected:
    virtual UIScrollList* ActiveChatScroll() const = 0;
    virtual bool HistoryIsCompleted() const = 0;
    virtual bool FiltersCount() const { return true; }
    virtual int32_t MaxMessageLength() const;
    virtual bool MayType() const { return true; }
    virtual bool HasOtherDraft() const { return false; } // The player has begun another message, which is hidden now.
    virtual void RefuseInput() { BreakInput(); }
    // After each filling, until the player has dragged the list.
    virtual bool ScrollsToNewest() const { return false; }
    virtual void ChatFilled() {} // The rows are there, or there are none.
    virtual void OnListTouched();

    // The callback runs once the rows are there. An older one that still waits is dropped.
    void FillChat(UIScrollList& list, const Messages& messages, Callback<void()> callback);
    void RefillChat(); // with what it was filled with last
    void ForgetChat(UIScrollList& list);
    void ShowLoading(std::string_view text) const;
    static Ref<ChatMessage> MessageOf(Component* sender); // of the row around a button

private:
    struct Filters {
        NoRequestMessagesFilterType NoRequestMessages = NoRequestMessagesFilterType::OtherMessages;
        bool CardsFragmentsIsOn = true, UnitsRequestsIsOn = true;
    };
    void SetFilters(Filters filters);
    void DrawFilters() const;
    void ListenTo(UIScrollList& list);
    void OnScrollPopulated(UIScrollList& list);
    void OnListMoved(UIScrollList& list);
    void Filled(std::string_view note); // "": there are messages.
    void FadeOutNext(UIScrollList& list);
    void FinishFadeout(const Ref<ChatMessage>& message) { InvokeUIAction(FadeoutCompletedEvent, message); }
    void OnFragmentsInfo(UIChatMessageWidget& row);
    std::string ControlText(const std::string& text) const;

    Filters _filters;
    std::set<UIScrollList*> _heardLists;
    std::map<UIScrollList*, Messages> _messages; // unfiltered
    bool _chatScrollWasDragged = false;
    Callback<void()> _chatScrollRefreshedCallback;
    std::deque<Ref<ChatMessage>> _fadeoutMessages;
    BOOST_DESCRIBE_CLASS(UIChatFormBase, (UIForm),
                         (input, ChatMessageSendButton, ButtonsMenu, DonateFragmentsInfoPopup,
                          DonateFragmentsInfoPopupPivot, LoadingMessagesHistorySprite, NoRequestsMessagesSelection,
                          CardsFragmentsRequestsSelection, UnitsRequestsSelection, FilterOnStyle, FilterOffStyle,
                          OnlyMessagesIndicator, OnIputFieldClicked, SendButtonClicked, OnMessageComplete,
                          OnMessageChanged, ChatMessageWidgetClicked, ChatMessageWidgetDonateClicked,
                          ChatMessageWidgetReplayClicked, TranslateButtonClicked, OnSpinnerEnabled,
                          OnMessagesFilterClicked, OnCardsFragmentsRequestsFilterClicked, OnUnitsRequestsFilterClicked),
                         (), ())
};

} // namespace orvanta
