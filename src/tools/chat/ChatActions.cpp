/*
 * Carries out what a player can do with the entries of a chat: donate, watch a battle, mute,
 * answer an applicant, report, and read an explanation in a bubble. Most of it is static and works
 * through the tool passed in, which gets the child tools, message boxes and subscriptions. The
 * bubble is the exception: ShowText and ShowDonationInfo first close one that is open, and
 * otherwise start Show, which loads the content and then opens the popup. Those runs share
 * _bubble, so HideInfo can cancel one that is still loading.
 */
#include "tools/chat/ChatActions.h"

#include "app/managers/MessagesManager.h"
#include "app/managers/StreamingManager.h"
#include "config/ConfigConstants.h"
#include "config/Names.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormInboxConstants.h"
#include "config/texts/FormSquadControlConstants.h"
#include "config/texts/SquadErrorCodes.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/BuildSettingsAsset.h"
#include "engine/base/Container.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/ui/RectTransform.h"
#include "features/chat/ChatMuteHelper.h"
#include "features/donations/FragmentsDonateHelper.h"
#include "features/events/SpecialEventsHelper.h"
#include "features/squad/OnlineStateManager.h"
#include "localisation/LocaleManager.h"
#include "model/world/CostValueType.h"
#include "model/world/LibModel.h"
#include "sync/records/ChatMessage.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Tools.h"
#include "tools/dialogs/MessageBoxTool.h"
#include "tools/donations/DonateUnitsTool.h"
#include "tools/profile/UserProfileTool.h"
#include "tools/squad/SquadInfoTool.h"
#include "ui/chat/UIChatFormBase.h"
#include "ui/chat/UIChatMessageWidget.h"
#include "ui/chat/UIGlobalChatForm.h"
#include "ui/dialogs/UIFormMessageBox.h"
#include "ui/donations/UIChatDonateInfoContentWidget.h"
#include "ui/replay/ReplayHelper.h"
#include "ui/widgets/UIPopupInfoTextWidget.h"
#include "ui/widgets/UIPopupWidget.h"

namespace orvanta {

using Arrow = UIUniversalPopupWidget::ArrowPosition;
using Dialogs = GlobalConstants::DialogStrings;
using Rules = GlobalConstants::FormInboxConstants;

// The kind of request is read from the message: a fragment comes first, then an event's resource,
// and what is left is a request for units. The first two go straight to their helpers, while units
// open a tool of their own above the given one.
void ChatActions::Donate(ToolBase& tool, const Ref<ChatMessage>& message) {
    if (message->fragment) return FragmentsDonateHelper::DonateCardFragment(*message);
    if (message->special_event) return SpecialEventsHelper::DonateSpecialEventResource(*message);
    tool.AddChildTool(FactorySlot<DonateUnitsTool>().Create(tool.View(), message)).Forget();
}

void ChatActions::PlayReplay(ToolBase& tool, const ChatMessage& message) {
    // A replay recorded with too old an AI version is refused with a message. If the minimum is 5,
    // version 4 is refused and version 5 is played.
    if (message.ai_version < Holder::BuildSettings->minAiVersionSupport)
        return tool.ShowMessage(GlobalConstants::SquadErrorCodes::ReplayIsNotAvailable, MessageDetailsType::Critical);
    ReplayHelper::instance().PlayReplay(message.replay_ident, /*squadWar=*/false, /*skipAiVersionCheck=*/false);
}

void ChatActions::WatchLive(std::string_view name, std::string_view uid) {
    const OnlineStateManager& onlines = OnlineStateManager::Instance();
    // The section of the live battle has to be found first, as the subscription data is looked up
    // by it. An empty result means there is nothing to watch, and then no tool is made and no
    // chain is saved.
    const Ref<InstantReplayData> battle =
        onlines.GetInstantReplaySubscribeData(name, uid, onlines.GetLiveBattleSectionForUid(name, uid));
    if (!battle) return;
    Holder::StreamingManager->CreateStreamingToolAndBlur(battle->Attacker, battle->Ident, {}).Forget();
    Holder::ToolsRoot->SaveHierarchy();
}

void ChatActions::AskToMute(ToolBase& tool, std::string_view name, bool forGood, Callback<void()> yes) {
    // The wording tells the player whether the mute lasts or ends with the session. It does not do
    // the muting: the caller must pass a yes that matches forGood.
    const auto& text = forGood ? Dialogs::MutePlayerDialogMessage : Dialogs::MutePlayerThisSessionDialogMessage;
    AskYesOrNo(tool, Dialogs::MutePlayerDialogTitle, FormatOrAsIs(text.Text(), name), std::move(yes));
}

void ChatActions::AskAboutApplicant(ToolBase& tool, std::string_view name, bool accept, Callback<void()> yes) {
    const LocalizedText& text = accept ? Dialogs::AcceptPlayerFormat : Dialogs::RejectPlayerFormat;
    AskYesOrNo(tool, Dialogs::AreYouSure, FormatOrAsIs(text.Text(), name), std::move(yes));
}

static void ShowRules(ToolBase& tool) {
    // The token is taken now and captured by value, so the set-up needs no reference to the tool
    // when the box's form appears, and the scrolling text is still bound to the tool's life.
    const auto setUp = [token = tool.ToolCancellationToken()](UIFormMessageBox& form) {
        const bool isRtl = Holder::LocaleManager->IsRtlLocale();
        SetScrollingMessage(form, Rules::CommunicationRulesTitle, Rules::CommunicationRulesMessage,
                            isRtl ? TextAnchor::MiddleRight : TextAnchor::MiddleLeft, token);
        form.SetupButtonsTexts(Rules::CommunicationRulesConfirmButtonText, "");
    };
    tool.AddMessageBoxTool({.Modal = true, .SetUp = setUp}).Forget();
}

// The handlers keep references to the tool and the form, so both must still exist whenever one of
// these events is raised. Call this once for a form being set up, or each press would be served
// twice.
void ChatActions::Serve(ToolBase& tool, UIGlobalChatForm& form) {
    const auto subscribe = [&tool](const auto& action, auto handler) { tool.Subscribe(action, handler); };
    subscribe(form.RulesEvent, [&tool](const UIEventArgs&) { ShowRules(tool); });
    subscribe(form.CanSendMessageLabelBecameInThePastEvent,
              [&form](const UIEventArgs&) { form.ControlAvailableTimeToSendMessage(); });
    subscribe(form.OnVisitEvent, [&tool](std::string name) {
        tool.Visit(name, name, /*isBot=*/false, /*squadwarBase=*/false, /*squad_id=*/-1);
    });
    subscribe(form.OnProfileEvent,
              [&tool](std::string name) { tool.AddProfileTool(std::move(name), "", /*showViewSquadButton=*/true); });
    subscribe(form.OnViewSquadEvent, [&tool](int32_t squadId) {
        // Zero means that the player has no squad to show. It is tested before the login check, so
        // such a press does not bring up the login.
        if (squadId != 0 && tool.OpenLoginCheck())
            tool.AddChildTool(SquadInfoTool::Create(tool.View(), squadId)).Forget();
    });
    subscribe(form.OnReportEvent, [&tool](const UIGlobalChatForm::Sender& sender) {
        AskYesOrNo(tool, Dialogs::ReportPlayerDialogTitle,
                   FormatOrAsIs(Dialogs::ReportPlayerDialogMessage.Text(), sender.Name),
                   [sender] { ChatMuteHelper::Report(sender.Name, sender.Message); });
    });
}

// ---- The bubble. A press while it is open only closes it.

bool ChatActions::HideIfShown(const UIChatFormBase& form) {
    // A form without a popup counts as not showing one. True means that this press has been used
    // up by closing the bubble, so the caller must stop there.
    const bool isShown = form.DonateFragmentsInfoPopup && form.DonateFragmentsInfoPopup->IsShown();
    if (isShown) form.DonateFragmentsInfoPopup->Hide();
    return isShown;
}

// Form and marker come as handles and the data by value, since the coroutine may go on after its
// caller has returned and the arguments there are gone.
template <class Content, class Data>
Task<> ChatActions::Show(Handle<UIChatFormBase> form, Data data, Handle<RectTransform> beside, bool fromAbove,
                         float pivot, CancellationToken token) {
    const Handle<UIPopupWidget> popup = form->DonateFragmentsInfoPopup;
    if (!popup) co_return;
    // The popup stays inactive while its content loads, so it is not seen empty or with what it
    // held before.
    popup->GetSceneObject().SetActive(false);
    popup->HideOnTouchesEvent = true;
    const Handle<Content> content = co_await popup->GetInvariantContentObject<Content>(token);
    // Loading takes time, so the content, the marker to point at and the token are checked again
    // before anything is shown. A cancelled run ends here and leaves the popup inactive.
    if (!content || !beside || token.IsCancelled()) co_return;
    content->Refresh(data);
    // The content is destroyed once the popup hides. The same popup serves both the plain text and
    // the donation figures, so neither kind may stay behind for the next one.
    popup->Show(fromAbove ? Arrow::top : Arrow::right, *beside, pivot,
                [](UIUniversalPopupWidget* hidden) { hidden->RemoveContent<Content>(/*destroy=*/true, nullptr); });
}

void ChatActions::ShowText(ToolBase& tool, UIChatFormBase& form, std::string text, RectTransform* beside,
                           bool fromAbove) {
    if (HideIfShown(form)) return;
    // The run's token comes from _bubble and is built on the tool's token, so either HideInfo or
    // the end of the tool can stop the run before the bubble opens.
    Show<UIPopupInfoTextWidget>(Handle(&form), std::move(text), Handle(beside), fromAbove, 0.5f,
                                _bubble.Restart({tool.ToolCancellationToken()}))
        .Forget();
}

void ChatActions::ShowDonationInfo(ToolBase& tool, UIChatFormBase& form, UIChatMessageWidget& row) {
    const ChatMessage* message = row.ChatMessage();
    const Ref<OnlineAndVersion> own = OnlineStateManager::Instance().OurRecord();
    // The donation figures come from our own online record, so without it, or without a message in
    // the row, the press does nothing.
    if (!message || !own) return;
    RectTransform* marker = row.DonateCardFragmentsPopupMarker.Get();
    if (message->special_event) {
        const ResourceType resource = SpecialEventsHelper::GetSpecialEventResourceType(message->GetSpecialEventCode());
        // Both numbers in the text go through this, so each carries the icon of the event's
        // resource.
        const auto amount = [resource](int32_t count) {
            return New<CostValueType>(count, resource)
                ->GetCostWithTag(/*checkEnoughResources=*/false, /*iconFromRight=*/true, /*showPlus=*/false);
        };
        const auto& format = GlobalConstants::FormSquadControlConstants::SpecialEventResourceDonatedInfoText;
        // ShowText makes the closing check itself, which is why this branch leaves before the
        // check below.
        return ShowText(tool, form,
                        FormatOrAsIs(format.Text(), amount(ConfigConstants::special_event_resource_request_limit),
                                     amount(message->limit_donated())),
                        marker, /*fromAbove=*/false);
    }
    if (HideIfShown(form)) return;
    // The figures are read once, at the moment of the press. An open bubble does not follow later
    // donations; it must be closed and opened again.
    const UIChatDonateInfoContentWidget::DonationInfo info{
        .CurrentDailyDonation = FragmentsDonateHelper::GetDailyDonationDonatedToday(*own),
        .CurrentDonatiionDailyLimit = FragmentsDonateHelper::GetDailyDonationTotalLimit(*own),
        .ResetInTime = Holder::LibModel->GetFromOurWorldNoDry(WorldSections::User, "stats", "next_day"),
        .DonateLimit = message->max_user_limit()};
    Show<UIChatDonateInfoContentWidget>(Handle(&form), info, Handle(marker), /*fromAbove=*/false,
                                        form.DonateFragmentsInfoPopupPivot,
                                        _bubble.Restart({tool.ToolCancellationToken()}))
        .Forget();
}

} // namespace orvanta
