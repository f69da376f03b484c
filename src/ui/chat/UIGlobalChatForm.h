#pragma once

#include "ui/chat/UIChatFormBase.h"

namespace orvanta {

// What forms with the chat of all players share: who may write there and when, and what one can do with an entry.
class UIGlobalChatForm : public UIChatFormBase {
public:
    // Describes the sender of an entry, with his words.
    struct Sender {
        std::string Name, Message;
    };

    ~UIGlobalChatForm() override;
    void OnEnable() override;
    void OnDisable() override;

    UIAction<> CloseEvent, RulesEvent, JoinSquadEvent, CanSendMessageLabelBecameInThePastEvent;
    UIAction<std::string> OnVisitEvent, OnProfileEvent;
    UIAction<int32_t> OnViewSquadEvent;
    UIAction<Sender> OnMuteEvent, OnReportEvent;

    void ControlAvailableTimeToSendMessage();
    void UpdateFormElementsActivity(); // A player without a squad is told where to find one.
    void SetJoinSquadButtonGrayscale(bool gray);

    Handle<SceneObject> MainContentGroup, NotInSquadGroup, InputGroup;
    Handle<ZO_Btn> RulesButton, JoinSquadButton;
    Handle<ZoText> JoinOrCreateSquadSprite, JoinSquadProfitSprite, ChatBannedTextSprite, CanSendMessageLabel;

    void OnRulesButtonClickedHandler() { InvokeUIAction(RulesEvent); }
    void JoinSquadButtonClicked() { InvokeUIAction(JoinSquadEvent); }
    void YesButtonClicked() { HideButtonsMenu(/*animation=*/true); }
    void NoButtonClicked() { HideButtonsMenu(/*animation=*/true); }
    void ChatMessageWidgetMenuButtonClicked(Component* sender);
    void MenuItemClicked(Component* sender);

protected:
    virtual bool IsGlobalChat() const = 0;
    virtual bool NeedsSquad() const = 0;
    bool FiltersCount() const override { return !IsGlobalChat(); }
    bool HistoryIsCompleted() const override;
    bool MayType() const override;
    void RefuseInput() override;

private:
    // Says why the player may not write to all, and is empty when he may.
    static std::string BanText();
    // Tells whether only a squad is missing to write to all.
    bool LacksOnlySquad() const;
    void OnTimePassed(ZoText& text);

    Ref<ChatMessage> _selectedMessageData;
    BOOST_DESCRIBE_CLASS(UIGlobalChatForm, (UIChatFormBase),
                         (MainContentGroup, NotInSquadGroup, InputGroup, RulesButton, JoinSquadButton,
                          JoinOrCreateSquadSprite, JoinSquadProfitSprite, ChatBannedTextSprite, CanSendMessageLabel,
                          OnRulesButtonClickedHandler, JoinSquadButtonClicked, YesButtonClicked, NoButtonClicked,
                          ChatMessageWidgetMenuButtonClicked, MenuItemClicked),
                         (), ())
};

} // namespace orvanta
