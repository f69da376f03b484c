/*
 * Describes the row widget that shows one chat entry, along with a variant for the full-screen
 * list. The list hands a row its data through Refresh, and the private Show methods each take that
 * message and deal with one part of it, such as the sender, the time or a request. The message
 * mode tells the kinds of entry apart, and the group id strings name the set of parts that belongs
 * to a kind. Clicks go out through a shared event or by member name, so the row needs no pointer
 * to the form.
 */
#pragma once

#include "engine/ui/text/Text.h"
#include "net/messages/ChatMessageMode.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

// These names are enough for handles and references. A source file that reaches through one of the
// handles has to include the full header itself.
class ChatMessage;
class CounterSpriteAnimation;
class Image;
class UIBadgeWidget;
class UIMaskableGraphicAnimator;
class UISegmentedCardWidget;
class ZO_Btn;
class ZoFontStyle;
class ZoText;

// One entry of a chat, of whatever kind: words, a request, a replay, a question, or the row that asks for older entries
// when it comes into view. Its buttons call the form above by name.
class UIChatMessageWidget : public UIScrollItem {
public:
    // One event serves all rows, those of the full-screen subclass included, because the member is
    // static. A listener therefore hears a click on any row and has to use the argument to learn
    // which one it was.
    inline static Event<UIChatMessageWidget&> DonateCardFragmentsInfoEvent;
    using FadeoutCompleted = Callback<void(const Ref<ChatMessage>&)>;

    ~UIChatMessageWidget() override;
    void OnDisable() override;
    void OnFrame() override;
    void Refresh(const Ref<IScrollItemData>& data) override;
    void OnWidgetBecomeInvisible() override;
    // Inside the class this method hides the type of the same name, which is why the signatures
    // below spell out orvanta::ChatMessage.
    orvanta::ChatMessage* ChatMessage() const;
    ChatMessageMode MessageMode() const { return _messageMode; }
    void SetMessageMode(ChatMessageMode mode); // Its parts show, still empty.
    bool DonateFragmentMode() const;
    bool DonateSpecialEventMode() const;
    void PlayFadeoutAnimation(Ref<orvanta::ChatMessage> msg, FadeoutCompleted cb);
    void StopFadeoutAnimationAndRestore();
    // Listed in the description at the end of the class, so it can be found by name as a click
    // handler. It passes the row itself on to the static event.
    void DonateCardFragmentsInfoClicked() { DonateCardFragmentsInfoEvent(*this); }

    // The logical group of each kind of entry
    std::string MessageLogicalGroupId = "Message", DonateLogicalGroupId = "Donate",
                DonateFragmentsGroupId = "DonateFragments", DonateSpecialEventGroupId = "DonateSpecialEvent",
                ShareReplayLogicalGroupId = "ShareReplay", GlobalChatLogicalGroupId = "GlobalChat",
                YesNoLogicalGroupId = "YesNo", SpinnerLogicalGroupId = "Spinner",
                MessageToRoomLogicalGroupId = "MessageToRoom";
    Handle<ZO_Btn> DonateButton, ShareReplayButton, MenuButton, InfoDonateFragmentsButton, YesButton, NoButton;
    Handle<ZO_Btn> TranslateButton;
    Handle<ZoText> PlayerLevelTextSprite, PlayerNameTextSprite, PlayerRoleTextSprite, TimeTextSprite, MessageTextSprite;
    Handle<ZoText> DonateProgressTextSprite, DonateMessageThankTextSprite, YesNoButtonsTextSprite;
    Handle<ZoText> ShareReplayDamageTextSprite, ShareReplayPlayersNameTextSprite;
    Handle<ZoText> INeedCardFragmentsLabel, YouHaveTextCounter, FragmentsReceivedLabel, FragmentsSentThisRequest;
    Handle<Image> SpecialResourceIcon, ScaleSprite, Spinner;
    Handle<UISegmentedCardWidget> CardFragmentIcon;
    Handle<RectTransform> DonateCardFragmentsPopupMarker;
    Handle<UIBadgeWidget> Badge, ShareReplayPlayersBadge;
    Handle<ZoFontStyle> CommanderRoleFontStyle, SergeantRoleFontStyle;
    Handle<UIMaskableGraphicAnimator> StarsAnimator;
    Handle<CounterSpriteAnimation> FadeoutAnimation;
    TextAlignment MessageTextAlignmentForRtl = TextAlignment::MiddleRight;
    // With a step of -30 degrees every 0.1 seconds, a full turn takes twelve steps, or 1.2
    // seconds. Changing either value alone changes the speed.
    float SpinnerRotationAngle = -30, SpinnerChangeAngleintervalSec = 0.1f;

protected:
    // This and the replay method below are the two places where the full-screen row differs. They
    // are protected rather than private so that an override can still call the version here.
    virtual void ResetContent();
    virtual void RefreshMessage_ShareReplayMessage(const orvanta::ChatMessage& message);
    // Static because the text depends on the message alone, not on the state of a row. The
    // subclass can use it as well.
    static std::string SummaryOf(const orvanta::ChatMessage& message); // of a replay

private:
    void AlignWords();
    void SetupContent(ChatMessageMode mode);
    void ShowSender(const orvanta::ChatMessage& message);
    void ShowRole(const orvanta::ChatMessage& message);
    void ShowTime(const orvanta::ChatMessage& message);
    void ShowWords(const orvanta::ChatMessage& message);
    void ShowQuestion(const orvanta::ChatMessage& message);
    void ShowRequest(const orvanta::ChatMessage& message);
    bool ControlThankYouWithExperienceMessage(const orvanta::ChatMessage& message); // whether it thanks
    void ShowFragment(const orvanta::ChatMessage& message);
    void ShowEventResource(const orvanta::ChatMessage& message);
    void ShowRoomMessage(const orvanta::ChatMessage& message);
    void ControlMenuButton(const orvanta::ChatMessage& message);
    void ControlTranslateButton(const orvanta::ChatMessage& message);
    bool ItemIsVisible() const;

    // Value-initialised, so MessageMode() returns the enumerator with value zero until a mode is
    // set.
    ChatMessageMode _messageMode{};
    // Optional, so that "not recorded yet" stays distinct from every real alignment.
    std::optional<TextAlignment> _initMessageTextAlignment; // as laid out
    float _lastSpinnerUpdateTime = 0;
    int32_t _shownMinutes = 0; // the message's age
    bool _spinerMessageSent = false;
    // Boost.Describe sees only what is listed here. A new handle or click handler that must be
    // found by name has to be added to the first list, and renaming a member changes the name it
    // is found under. The protected and private lists are empty, which keeps working state such as
    // _messageMode out of reach.
    BOOST_DESCRIBE_CLASS(UIChatMessageWidget, (UIScrollItem),
                         (MessageLogicalGroupId, DonateLogicalGroupId, DonateFragmentsGroupId,
                          DonateSpecialEventGroupId, ShareReplayLogicalGroupId, GlobalChatLogicalGroupId,
                          YesNoLogicalGroupId, SpinnerLogicalGroupId, MessageToRoomLogicalGroupId, DonateButton,
                          ShareReplayButton, MenuButton, InfoDonateFragmentsButton, YesButton, NoButton,
                          TranslateButton, PlayerLevelTextSprite, PlayerNameTextSprite, PlayerRoleTextSprite,
                          TimeTextSprite, MessageTextSprite, DonateProgressTextSprite, DonateMessageThankTextSprite,
                          YesNoButtonsTextSprite, ShareReplayDamageTextSprite, ShareReplayPlayersNameTextSprite,
                          INeedCardFragmentsLabel, YouHaveTextCounter, FragmentsReceivedLabel, FragmentsSentThisRequest,
                          SpecialResourceIcon, ScaleSprite, Spinner, CardFragmentIcon, DonateCardFragmentsPopupMarker,
                          Badge, ShareReplayPlayersBadge, CommanderRoleFontStyle, SergeantRoleFontStyle, StarsAnimator,
                          FadeoutAnimation, MessageTextAlignmentForRtl, SpinnerRotationAngle,
                          SpinnerChangeAngleintervalSec, DonateCardFragmentsInfoClicked),
                         (), ())
};

// Takes over all parts and group ids of the ordinary row and adds one label. Anything not
// overridden here behaves as in the base class, so a change there reaches both kinds of row.
class UIChatMessageWidgetFS : public UIChatMessageWidget { // the same across the whole screen
public:
    ~UIChatMessageWidgetFS() override;
    Handle<ZoText> AttackInfoLabelFullChat; // Its place is beside the battle.

protected:
    void ResetContent() override;
    void RefreshMessage_ShareReplayMessage(const orvanta::ChatMessage& message) override;
    // Names just the added label. The inherited members are described by the parent, which is
    // given as the base.
    BOOST_DESCRIBE_CLASS(UIChatMessageWidgetFS, (UIChatMessageWidget), (AttackInfoLabelFullChat), (), ())
};

} // namespace orvanta
