#pragma once

#include "ui/chat/UIChatFormBase.h"

namespace orvanta {

// What forms with the chat of all players share: who may write there and when, and what one can do with an entry.
class UIGlobalChatForm : public UIChatFormBase {
public:
    struct Sender { // of an entry, with his words
        std::string Name, Message;
    };

    ~UIGlobalChatForm() override;
    void OnEnable() override;
    void OnDisable() override;

    UIAction<> CloseEvent, RulesEvent, JoinSquadEvent, CanSendMessageLabelBecameInThePastEvent;
    UIAction<std::string> OnVisitEvent, OnProfileEvent;         // a player
    UIAction<std::string> OnAcceptMenuEvent, OnRejectMenuEvent; // who wants to join the squad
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
    void YesButtonClicked(Component* sender) { TellApplicant(OnAcceptMenuEvent, sender); }
    void NoButtonClicked(Component* sender) { TellApplicant(OnRejectMenuEvent, sender); }
    void ChatMessageWidgetMenuButtonClicked(Component* sender);
    void MenuItemClicked(Component* sender);

protected:
    virtual bool IsGlobalChat() const = 0;
    virtual bool NeedsSquad() const = 0; // for what it shows now
    bool FiltersCount() const override { return !IsGlobalChat(); }
    bool HistoryIsCompleted() const override;
    bool MayType() const override;
    void RefuseInput() override;

private:
    void TellApplicant(const UIAction<std::string>& action, Component* sender);
    static std::string BanText(); // why he may not write to all, or ""
    bool LacksOnlySquad() const;  // to write to all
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
