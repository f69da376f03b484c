/*
 * Draws one row of a chat list for whichever kind of message is bound to it. Refresh binds the
 * data, sets the mode from the message's type, clears the row, switches on the group of controls
 * for that mode and then fills in the common lines, the part that belongs to the type, and the
 * menu and translate buttons. Rows are reused, so whatever a type may leave unwritten has to be
 * reset first. Between bindings OnFrame keeps the age of the message current, turns the spinner
 * and asks the form above for older entries. The full-screen variant moves the summary of a replay
 * to a label of its own.
 */
#include "ui/chat/UIChatMessageWidget.h"

#include "config/ConfigConstants.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormResourcesInBattleConstants.h"
#include "config/texts/FormScanAndHistoryConstants.h"
#include "config/texts/FormSquadControlConstants.h"
#include "config/texts/FormSquadWarMainConstants.h"
#include "config/texts/FormUtilityConstants.h"
#include "config/texts/ShareStrings.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/BuildSettingsAsset.h"
#include "debug/console/DebugTool.h"
#include "engine/base/tasks/Time.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/ui/Image.h"
#include "features/donations/FragmentsDonateHelper.h"
#include "features/events/SpecialEventsHelper.h"
#include "features/skins/SkinsHelper.h"
#include "localisation/L10N.h"
#include "localisation/LocaleManager.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "render/quality/DeviceFeatures.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/ChatMessage.h"
#include "sync/records/SquadInfo.h"
#include "ui/controls/UIExtentions.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/Shown.h"
#include "ui/motion/CounterSpriteAnimation.h"
#include "ui/motion/UIMaskableGraphicAnimator.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/skins/UISegmentedCardWidget.h"
#include "ui/squad/BadgeWidgetHelper.h"
#include "ui/squad/UIBadgeWidget.h"
#include "ui/text/AsTyped.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Message = orvanta::ChatMessage;
using Texts = GlobalConstants::FormSquadControlConstants;
using Mode = ChatMessageMode;

static const Registered<UIChatMessageWidget> registered;
static const Registered<UIChatMessageWidgetFS> registeredFS;

static void SetUpBadge(const Handle<UIBadgeWidget>& widget, const Ref<Badge>& badge) {
    // A null badge hides the widget, so that a reused row doesn't keep the badge of an earlier
    // message.
    SetShown(widget, badge != nullptr);
    if (widget && badge) BadgeWidgetHelper::SetupBadge(badge, ConfigConstants::badge_scroll_scale, *widget);
}

UIChatMessageWidget::~UIChatMessageWidget() = default;

Message* UIChatMessageWidget::ChatMessage() const {
    // Null when nothing is bound or the item is of another type.
    return dynamic_cast<Message*>(ScrollItemData.get());
}

void UIChatMessageWidget::Refresh(const Ref<IScrollItemData>& data) {
    // This goes first, because ChatMessage() below reads the base's ScrollItemData and not the
    // parameter.
    UIScrollItem::Refresh(data);
    AlignWords();
    const Message* message = ChatMessage();
    // Without a message the row still gets a mode, which clears what it showed before.
    SetMessageMode(message ? message->type : Mode::Message);
    if (!message) return;
    // A list may be refreshed while this row is fading. The fade goes on only if the row now holds
    // a fully donated request for which DonatedAtLeastOne is true; otherwise it would run on over
    // a message that it wasn't started for. The test needs _messageMode, which was set just above.
    const bool fades = FadeoutAnimation && FadeoutAnimation->Running() && _messageMode == Mode::DonateMessage &&
                       message->RequestFullyDonated() && message->DonatedAtLeastOne();
    if (!fades) StopFadeoutAnimationAndRestore();
    // A spinner has no sender, time or buttons. Its clock starts here, so the first turn comes one
    // interval after the binding.
    if (_messageMode == Mode::Spinner) {
        _lastSpinnerUpdateTime = Time::Real();
        return;
    }
    if (_messageMode == Mode::MessageToRoom)
        ShowRoomMessage(*message);
    else
        ShowSender(*message);
    ShowTime(*message);
    switch (_messageMode) {
    case Mode::YesNoMessage:
        ShowQuestion(*message);
        break;
    case Mode::DonateMessage:
        ShowRole(*message);
        ShowRequest(*message);
        break;
    case Mode::ShareReplayMessage:
        ShowRole(*message);
        RefreshMessage_ShareReplayMessage(*message);
        break;
    case Mode::GlobalChatMessage:
        ShowText(PlayerRoleTextSprite, message->sender_squad_name, !message->sender_squad_name.empty());
        ShowWords(*message);
        break;
    // ShowRoomMessage has already written the text.
    case Mode::MessageToRoom:
        break;
    default:
        ShowRole(*message);
        ShowWords(*message);
    }
    ControlMenuButton(*message);
    ControlTranslateButton(*message);
}

void UIChatMessageWidget::AlignWords() { // as the player's language runs
    if (!MessageTextSprite) return;
    // Kept on the first call, before the alignment is overwritten. Read later, it could be the one
    // for right-to-left languages, and the row could no longer return to its own.
    if (!_initMessageTextAlignment) _initMessageTextAlignment = MessageTextSprite->Alignment();
    MessageTextSprite->SetAlignment(Holder::LocaleManager->IsRtlLocale() ? MessageTextAlignmentForRtl
                                                                         : *_initMessageTextAlignment);
}

void UIChatMessageWidget::SetMessageMode(Mode mode) {
    _messageMode = mode;
    SetupContent(mode);
}

bool UIChatMessageWidget::DonateFragmentMode() const {
    const Message* message = ChatMessage();
    return message && message->fragment;
}

bool UIChatMessageWidget::DonateSpecialEventMode() const {
    const Message* message = ChatMessage();
    return message && message->special_event;
}

void UIChatMessageWidget::SetupContent(Mode mode) {
    ResetContent();
    switch (mode) {
    case Mode::YesNoMessage:
        return EnableLogicalGroup(YesNoLogicalGroupId);
    // A fragment goes before a special event, in the same order as in ShowRequest, so that the
    // group and the texts match.
    case Mode::DonateMessage:
        return EnableLogicalGroup(DonateFragmentMode()       ? DonateFragmentsGroupId
                                  : DonateSpecialEventMode() ? DonateSpecialEventGroupId
                                                             : DonateLogicalGroupId);
    case Mode::ShareReplayMessage:
        return EnableLogicalGroup(ShareReplayLogicalGroupId);
    case Mode::GlobalChatMessage:
        return EnableLogicalGroup(GlobalChatLogicalGroupId);
    case Mode::Spinner:
        return EnableLogicalGroup(SpinnerLogicalGroupId);
    case Mode::MessageToRoom:
        return EnableLogicalGroup(MessageToRoomLogicalGroupId);
    default:
        EnableLogicalGroup(MessageLogicalGroupId);
    }
}

void UIChatMessageWidget::ResetContent() {
    DisableAllLogicalGroups();
    // ShowRole and others write only in some cases, so what they may skip is hidden here.
    // Otherwise the row of a plain member could show the role of an earlier sender.
    for (const Handle<ZoText>& text :
         {PlayerRoleTextSprite, DonateMessageThankTextSprite, MessageTextSprite, FragmentsReceivedLabel})
        ShowText(text, "", /*shown=*/false);
    SetShown(Badge, false);
    SetShown(TranslateButton, false);
    SetShown(MenuButton, false);
    // Each new binding lets the spinner ask for older entries once more.
    _spinerMessageSent = false;
}

// ---- The common lines

void UIChatMessageWidget::ShowSender(const Message& message) {
    ShowText(PlayerNameTextSprite, message.GetDisplayName());
    // The player's own level comes from his account, not from the message, so his old messages
    // show the level that he has now.
    const bool isPlayer = message.sender_name == Holder::UserInfo->userName();
    ShowText(PlayerLevelTextSprite, std::to_string(isPlayer ? Holder::UserInfo->level : message.sender_level));
}

void UIChatMessageWidget::ShowRole(const Message& message) {
    const auto role = SquadMemberRole(message.sender_squad_role);
    const bool isCommander = role == SquadMemberRole::commander;
    // Other roles get no text, and ResetContent has already hidden the label.
    if (!PlayerRoleTextSprite || (!isCommander && role != SquadMemberRole::sergeant)) return;
    ShowText(PlayerRoleTextSprite, L10N::GetLocalizedEnumTypeValueSquadMemberRole(role));
    PlayerRoleTextSprite->SetZoFontStyle(isCommander ? CommanderRoleFontStyle : SergeantRoleFontStyle);
}

static int32_t AgeOf(const Message& message) { // in seconds
    // This is negative if the timestamp is ahead of the server's clock; ShowTime then writes
    // JustNow.
    return static_cast<int32_t>(Holder::SyncQueue->ServerTimeSec()) - message.timestamp;
}

void UIChatMessageWidget::ShowTime(const Message& message) {
    const int32_t age = AgeOf(message);
    // OnFrame compares this with the current age to see when the text is out of date. At 59
    // seconds it is 0 and the text is JustNow; at 150 seconds it is 2 and the age is formatted.
    _shownMinutes = age / 60;
    const std::string time =
        age < 60 ? "" : FormUtility::FormatSecondsTwoMaxNoZeros(age, /*fullName=*/false, /*includeSeconds=*/false);
    ShowText(TimeTextSprite, time.empty() ? Texts::JustNow.Text()
                                          : FormatOrAsIs(GlobalConstants::FormUtilityConstants::AgoFormat(), time));
}

void UIChatMessageWidget::ShowWords(const Message& message) {
    // ShowFragment and ShowEventResource fill in the labels for these.
    if (message.fragment || message.special_event) return;
    std::string text = message.message;
    const Ref<GameMessageEntry> entry = message.HalvexGameMessageEntry;
    if (message.ShowTranslation && entry && entry->TranslationResponse) {
        const std::string translation = entry->TranslationResponse->Translation.value_or("");
        // An empty translation leaves the original words in place.
        if (!translation.empty()) text = translation;
    }
    ShowText(MessageTextSprite, AsTyped(text), !text.empty());
}

void UIChatMessageWidget::ControlMenuButton(
    const Message& message) { // It offers to mute the sender: nobody wants that for himself.
    const bool isRequest = _messageMode == Mode::DonateMessage;
    const bool hasNone = _messageMode == Mode::YesNoMessage || _messageMode == Mode::MessageToRoom;
    // A request has the button only if it asks for neither fragments nor an event's resource.
    // Questions and room messages have none.
    SetShown(MenuButton, !message.IsItOurs() && (isRequest ? !message.fragment && !message.special_event : !hasNone));
}

void UIChatMessageWidget::ControlTranslateButton(const Message& message) {
    const bool isWords = _messageMode == Mode::Message || _messageMode == Mode::GlobalChatMessage ||
                         (_messageMode == Mode::DonateMessage && !message.fragment && !message.special_event);
    const Ref<GameMessageEntry> entry = message.HalvexGameMessageEntry;
    const bool isTranslated = entry && entry->TranslationResponse;
    // ResetContent has hidden the button, so to return is to leave it hidden. A message that
    // already has a translation skips MessageCanBeTranslated, so the player can still switch
    // between the two texts.
    if (!TranslateButton || !isWords || message.IsItOurs() || !DeviceFeatures::TranslateMessages ||
        (!isTranslated && !message.MessageCanBeTranslated())) {
        return;
    }
    // The button names the direction that a press would take. For a message in "de" and a player
    // with "en" it reads from de to en; once the translation is shown, the two are swapped and it
    // offers the way back.
    std::string from = message.locale, to = Message::GetCurrentLocale();
    if (isTranslated) {
        // The translation may have been requested for another language than the current one, so
        // its own target is named.
        if (const auto& request = entry->TranslationResponse->Request) to = request->TargetLocale.ToString();
        if (message.ShowTranslation) std::swap(from, to);
    }
    SetShown(TranslateButton, true);
    TranslateButton->SetText(FormatOrAsIs(GlobalConstants::DialogStrings::OneToSecondFormat.Text(), from, to));
}

// ---- Questions, and messages of the squad itself

static std::string_view Or(std::string_view text, std::string_view usual) {
    // The result is a view of one of the arguments and must not outlive them. The callers pass it
    // straight on.
    return text.empty() ? usual : text;
}

void UIChatMessageWidget::ShowQuestion(const Message& message) {
    ShowText(YesNoButtonsTextSprite, message.yes_no_buttons_label, !message.yes_no_buttons_label.empty());
    if (YesButton) YesButton->SetText(Or(message.yes_button_text, Texts::AcceptButtonText.Text()));
    if (NoButton) NoButton->SetText(Or(message.no_button_text, Texts::ChatNoButtonText.Text()));
    ShowText(MessageTextSprite, Or(AsTyped(message.message), Texts::WantToJoinYourSquadText.Text()));
}

void UIChatMessageWidget::ShowRoomMessage(const Message& message) {
    // The message speaks for the squad, so the name and badge are those of the player's own squad.
    // Without squad data sender_name stands in and the badge is hidden.
    const Ref<SquadBasicInfo> squad = Holder::LibModel->OurSquadBasicInfo();
    ShowText(PlayerNameTextSprite, squad ? squad->name : message.sender_name);
    ShowText(PlayerLevelTextSprite, "");
    SetUpBadge(Badge, squad ? squad->badge : nullptr);
    ShowText(MessageTextSprite, message.GetLocalizedMessage());
}

// ---- Requests. The numbers stand in the sender's online record, which may arrive later.

void UIChatMessageWidget::ShowRequest(const Message& message) {
    const std::string loading(GlobalConstants::DialogStrings::Loading.Text());
    const bool isLoaded = message.OnlineLoaded(), isOurs = message.IsItOurs();
    const int32_t limit = message.limit(), donated = message.limit_donated();
    ShowText(DonateProgressTextSprite, isLoaded ? std::to_string(donated) + "/" + std::to_string(limit) : loading);
    // With 3 of 5 donated the text is 3/5 and the bar is filled to 0.6. A limit of 0 gives an
    // empty bar and avoids a division by zero.
    if (ScaleSprite)
        ScaleSprite->SetFillAmount(limit > 0 ? static_cast<float>(donated) / static_cast<float>(limit) : 0);

    // No button is offered until the online record is there, and none on the player's own request
    // unless the debug switch allows it.
    const bool canGive = isLoaded && message.CanDonate() && (!isOurs || DebugTool::DONATE_TO_SELF);
    SetShown(DonateButton, canGive);
    if (DonateButton) {
        DonateButton->SetText(Texts::ChatDonateButtonText.Text());
        // A player who has nothing to give still sees the button, but gray.
        const bool lacksIt =
            (message.fragment && !FragmentsDonateHelper::HasFragments(message)) ||
            (message.special_event && !SpecialEventsHelper::HasSpecialEventResource(message.GetSpecialEventCode()));
        UIExtentions::SetGrayScale(DonateButton.Get(), lacksIt);
    }
    ControlThankYouWithExperienceMessage(message);
    if (message.fragment) return ShowFragment(message);
    if (message.special_event) return ShowEventResource(message);
    ShowWords(message);
}

bool UIChatMessageWidget::ControlThankYouWithExperienceMessage(const Message& message) {
    // The thanks and the donate button never appear together: this needs CanDonate to be false,
    // the button needs it to be true.
    const bool thanks = !message.CanDonate() && !message.IsItOurs() && message.DonatedAtLeastOne();
    ShowText(DonateMessageThankTextSprite, Texts::DonateThankYou.Text(), thanks);
    return thanks;
}

static std::string SentOf(const Message& message) {
    // The difference shows that user_limit is what may still be given. With max_user_limit 5 and
    // user_limit 2 the format receives 3 and 5.
    return message.OnlineLoaded()
               ? FormatOrAsIs(Texts::ValueDonationFormatThisRequest.Text(),
                              message.max_user_limit() - message.user_limit(), message.max_user_limit())
               : std::string(GlobalConstants::DialogStrings::Loading.Text());
}

void UIChatMessageWidget::ShowFragment(const Message& message) {
    ShowText(INeedCardFragmentsLabel, Texts::INeedCardFragments.Text());
    ShowText(FragmentsReceivedLabel, Texts::FragmentsReceived.Text());
    // This stays if the fragment's code isn't recognised; otherwise the counts replace it at the
    // end.
    ShowText(YouHaveTextCounter, GlobalConstants::DialogStrings::Loading.Text());
    ShowText(FragmentsSentThisRequest, SentOf(message), !message.IsItOurs());
    // Requests for fragments and for an event's resource share several labels, and each kind hides
    // the icon of the other.
    SetShown(SpecialResourceIcon, false);
    int32_t card = 0, number = 0;
    const bool isKnown = FragmentsDonateHelper::GetCardClassAndFragmentNumByFragmentCode(
        message.GetRequestedFragmentCode(), card, number);
    SetShown(CardFragmentIcon, isKnown);
    if (!isKnown) return;
    SkinsHelper::CardIconSetup(CardFragmentIcon.Get(), card, number);
    SkinsHelper::CardRarityBorderSetup(CardFragmentIcon.Get(), card);
    ShowText(YouHaveTextCounter, FormatOrAsIs(Texts::YouHave.Text(), SkinsHelper::GetFragmentsCount(card, number),
                                              SkinsHelper::GetFragmentsToNextLevel(card)));
}

void UIChatMessageWidget::ShowEventResource(const Message& message) {
    SetShown(CardFragmentIcon, false);
    const int32_t event = message.GetSpecialEventCode(), current = SpecialEventsHelper::GetCurrentSpecialEventCode();
    const std::string told = Format("SetupDonateContentForSpecialEventMode -> specialEventCode: {0}", event);
    if (event == 0) return zoLog::Error(this, told);
    // The build cost below is that of the current event, so a request from another event is logged
    // and not filled in.
    if (event != current) return zoLog::Error(this, told + " != code from world: " + std::to_string(current));
    const ResourceType resource = SpecialEventsHelper::GetSpecialEventResourceType(event);
    if (resource == ResourceType::none) {
        return zoLog::Error(this, "SetupDonateContentForSpecialEventMode -> specialEventResource == ResourceType.none");
    }
    // Only ornaments have words of their own here. For another resource both labels are emptied.
    const bool isOrnament = resource == ResourceType::ornament;
    ShowText(INeedCardFragmentsLabel, isOrnament ? Texts::INeedOrnaments.Text() : "");
    ShowText(FragmentsReceivedLabel, isOrnament ? Texts::OrnamentsReceived.Text() : "");
    ShowText(YouHaveTextCounter,
             FormatOrAsIs(Texts::YouHave.Text(), SpecialEventsHelper::GetSpecialEventResourcesCount(resource),
                          SpecialEventsHelper::GetCurrentSpecialEventObjectNextBuildCost()));
    // The call sets the image, and its result decides whether the icon is shown.
    SetShown(SpecialResourceIcon, FormUtility::SetupImageToResourceIcon(resource, SpecialResourceIcon.Get()));
    ShowText(FragmentsSentThisRequest, SentOf(message), !message.IsItOurs());
}

// ---- Replays

std::string UIChatMessageWidget::SummaryOf(const Message& message) {
    using Shared = GlobalConstants::ShareStrings;
    const std::string what((message.is_attack ? Shared::ReplayAttackAgainst : Shared::ReplayDefenceAgainst).Text());
    // A replay from a squad war carries that label in front and says nothing of trophies.
    if (message.is_squad_war_replay)
        return Format("({0}) {1}", GlobalConstants::FormSquadWarMainConstants::ActiveLabelText.Text(), what);
    // A count of -12 takes the loss format, 0 and 30 take the win format. The number is passed on
    // with its sign.
    const auto& fame =
        message.trophy_count < 0 ? Texts::ShareReplayFameCounterLossFormat : Texts::ShareReplayFameCounterWinFormat;
    return what + " " + FormatOrAsIs(fame.Text(), message.trophy_count);
}

void UIChatMessageWidget::RefreshMessage_ShareReplayMessage(const Message& message) {
    SetUpBadge(ShareReplayPlayersBadge, message.attacker_squad_badge);
    if (StarsAnimator) StarsAnimator->ShowObjectsWithoutAnimations(message.stars);
    // The name is that of the opponent: the defender if the replay is an attack, the attacker if
    // it is a defence.
    ShowText(ShareReplayPlayersNameTextSprite,
             message.is_attack ? message.GetDisplayDefenderName() : message.GetDisplayAttackerName());
    if (ShareReplayButton) {
        ShareReplayButton->SetText(GlobalConstants::FormScanAndHistoryConstants::ReplayButtonText.Text());
        // A replay with an ai_version below what this build supports gets a gray button.
        UIExtentions::SetGrayScale(ShareReplayButton.Get(),
                                   message.ai_version < Holder::BuildSettings->minAiVersionSupport);
    }
    // A percentage outside the range is drawn to its nearer end: 130 is shown as 100.
    ShowText(ShareReplayDamageTextSprite,
             FormatOrAsIs(GlobalConstants::FormResourcesInBattleConstants::DamageFormatText.Text(),
                          std::clamp(message.damage_percent, 0, 100)));
    ShowText(MessageTextSprite, SummaryOf(message));
}

// ---- The spinner asks for older entries, once for each time that it is bound.

bool UIChatMessageWidget::ItemIsVisible() const {
    const auto* list = GetSceneObject().GetComponentAbove<UIScrollList>();
    // A row that isn't inside a UIScrollList counts as not visible, so its spinner never asks for
    // entries.
    return list && Spinner && list->ChildRectVisible(Spinner->Rectangle());
}

void UIChatMessageWidget::OnFrame() {
    const Message* message = ChatMessage();
    // The test runs each frame, but the text is built again only when the minute has changed.
    if (_messageMode != Mode::Spinner && message && AgeOf(*message) / 60 != _shownMinutes) ShowTime(*message);
    if (_messageMode != Mode::Spinner || !Spinner) return;
    if (!_spinerMessageSent && ItemIsVisible()) {
        // Set before the call, because the call may lead to this row being bound again, which
        // clears the flag. Set afterwards, it would undo that and silence the new spinner.
        _spinerMessageSent = true;
        // The receiver is found by name, so the string must match the form's method, which raises
        // LoadNextMessagesEvent.
        GetSceneObject().CallUpwards("OnSpinnerEnabled", Ref<Component>(this));
    }
    if (Time::Real() - _lastSpinnerUpdateTime < SpinnerChangeAngleintervalSec) return;
    // Counted from now, so after a long frame the spinner turns by one step and doesn't catch up
    // on those it missed.
    _lastSpinnerUpdateTime = Time::Real();
    Transform& spinner = Spinner->GetTransform();
    spinner.SetLocalEuler(spinner.LocalEuler() + Vector3{0, 0, SpinnerRotationAngle});
}

// ---- A request that is answered fades out.

void UIChatMessageWidget::PlayFadeoutAnimation(Ref<Message> msg, FadeoutCompleted cb) {
    // With nothing to play the request is finished at once, so the caller isn't left waiting.
    if (!FadeoutAnimation) return cb(msg);
    if (FadeoutAnimation->Running()) return;
    // The message and the callback are captured by value, since the row may hold another message
    // by the time this runs. Restore comes first, so that cb finds the row with its usual look.
    FadeoutAnimation->StartAnimation([msg, cb](CounterSpriteAnimation& animation, bool) {
        animation.Restore();
        cb(msg);
    });
}

void UIChatMessageWidget::StopFadeoutAnimationAndRestore() {
    if (FadeoutAnimation && FadeoutAnimation->Running()) FadeoutAnimation->StopAnimation();
}

void UIChatMessageWidget::OnDisable() {
    // The row may be used for another message next, so it must not be left half faded.
    StopFadeoutAnimationAndRestore();
    UIScrollItem::OnDisable();
}

void UIChatMessageWidget::OnWidgetBecomeInvisible() {
    StopFadeoutAnimationAndRestore();
}

// ---- Across the whole screen

UIChatMessageWidgetFS::~UIChatMessageWidgetFS() = default;

void UIChatMessageWidgetFS::ResetContent() {
    UIChatMessageWidget::ResetContent();
    // Without this, the summary of a replay would remain when the row is reused for another kind
    // of message.
    ShowText(AttackInfoLabelFullChat, "");
}

void UIChatMessageWidgetFS::RefreshMessage_ShareReplayMessage(const Message& message) {
    UIChatMessageWidget::RefreshMessage_ShareReplayMessage(message);
    // This has to follow the call of the base, which shows the summary in MessageTextSprite. Here
    // that text is hidden and goes to AttackInfoLabelFullChat.
    ShowText(MessageTextSprite, "", /*shown=*/false);
    ShowText(AttackInfoLabelFullChat, SummaryOf(message));
}

} // namespace orvanta
