// What those who lead a squad do with its members, and what the player asks of it.
#include "tools/squad/SquadTool.h"
#include "battle/buildings/SquadBuilderMapObject.h"
#include "config/ConfigConstants.h"
#include "config/GlobalConstants.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormSelectedObjectConstants.h"
#include "config/texts/FormSquadControlConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "features/donations/FragmentsDonateHelper.h"
#include "features/profile/UserProfileHelper.h"
#include "features/skins/SkinsHelper.h"
#include "features/squadevents/SquadEventHelper.h"
#include "features/squadevents/SquadTasksHelper.h"
#include "features/squadwar/SquadWarHelper.h"
#include "localisation/L10N.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "sync/commands/SquadActions.h"
#include "sync/commands/SquadWarActions.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/SyncData.h"
#include "tools/chain/CommandOn.h"
#include "tools/chain/ToolForms.h"
#include "tools/chat/ChatActions.h"
#include "tools/dialogs/MessageBoxTool.h"
#include "tools/donations/RequestFragmentsTools.h"
#include "tools/hud/MainBuilderTool.h"
#include "tools/profile/UserProfileTool.h"
#include "tools/selection/SelectObjectTool.h"
#include "tools/squad/SquadRequestTool.h"
#include "ui/dialogs/UIFormMessageBox.h"
#include "ui/dialogs/UIFormMessageInputYesNo.h"
#include "ui/squad/SquadPlates.h"
#include "ui/text/MobileKeyboard.h"
#include "views/map/MapView.h"

namespace orvanta {

using Role = SquadMemberRole;
using Texts = GlobalConstants::FormSquadControlConstants;
using Dialogs = GlobalConstants::DialogStrings;
using RequestTexts = GlobalConstants::FormSelectedObjectConstants;

// ---- Questions, and the commands that follow

void SquadTool::ShowConnectingMsgBox(std::string_view text) {
    // The text is copied into a string because the lambda may run after the caller's string_view
    // has lost what it points to.
    const auto setUp = [message = std::string(text)](UIFormMessageBox& form) {
        // With no buttons the box offers the player no answer, so the code has to take it away:
        // SquadInfoLoaded does so on success, ServerHasRefused on an error, and InitSquadData
        // whenever it sets the form up again.
        form.SetMessage(ButtonsSetup::NoButtons, Dialogs::Connecting, message);
    };
    AddMessageBoxTool({.Modal = true, .SetUp = setUp}).Forget();
    // SquadInfoLoaded reads this flag to know that the open child is the waiting box and may be
    // removed. SquadIsNotCreated reads it to know that an answer was still due.
    _isConnecting = true;
}

// The answer brings the squad as it is now; until then a box says that we wait.
void SquadTool::Run(const Ref<ActionBase>& action) {
    // With a null action, or one that ExecuteAction turns down, nothing is sent and no box
    // appears. InitSquadData then closes any open question and sets the form up again from the
    // model.
    if (!action || !ExecuteAction(action, /*showMessage=*/true)) return InitSquadData(/*force=*/false);
    // Older jobs have to end before InitWhenChanged starts its own, which must still be running
    // when this method returns.
    KillAllJobs();
    ShowConnectingMsgBox(Texts::LoadingSquadInfo);
    View()->SendActions(/*notifyNow=*/true);
    InitWhenChanged().Forget();
}

// Waits frame by frame until the model hands out a SquadInfo that differs from the one held at the
// start, then goes on as if the loader had reported it. SquadDataLoadingComplete leads to
// SquadInfoLoaded as well; whichever comes second finds _isConnecting already cleared and leaves
// the child tool alone.
Task<> SquadTool::InitWhenChanged() {
    // Restart gives this wait a fresh token, tied to the tool's own, so that a new command takes
    // over from an earlier wait and the wait ends with the tool.
    const CancellationToken token = _waitingForSquadCreationJob.Restart({ToolCancellationToken()});
    // The old squad is held by a Ref, so it stays alive for the comparison even after the model
    // has dropped it.
    const Ref<SquadInfo> before = Holder::LibModel->OurSquadInfo();
    // A true result means that the wait was cancelled. The tool may be on its way out by then, so
    // nothing more is touched.
    if (co_await Frame::Until([before] { return Holder::LibModel->OurSquadInfo() != before; }, token).Quietly())
        co_return;
    SquadInfoLoaded();
}

// ---- Roles

void SquadTool::AskAboutRole(ControlForm::RoleChange change) {
    // The commander text is the starting value, and each test below replaces it for its own role.
    // A pointer is used because a reference could not be pointed at another text. A sergeant made
    // major has IsPromotion set and gets PromoteToMajorDialogText; a general made major has it
    // cleared and gets DemoteToMajorDialogText.
    const LocalizedText* text = &Texts::PromoteToCommanderDialogText;
    if (change.Role == Role::general) text = &Texts::PromoteToGeneralDialogText;
    if (change.Role == Role::major)
        text = change.IsPromotion ? &Texts::PromoteToMajorDialogText : &Texts::DemoteToMajorDialogText;
    if (change.Role == Role::sergeant)
        text = change.IsPromotion ? &Texts::PromoteToSergeantDialogText : &Texts::DemoteToSergeantDialogText;
    if (change.Role == Role::recruit) text = &Texts::DemoteToRecruitDialogText;
    // Handing over command is asked under the attention title whatever IsPromotion says; for the
    // other roles that flag picks the title.
    const LocalizedText& title = change.Role == Role::commander ? Texts::DialogTitleAttention
                                 : change.IsPromotion           ? Texts::DialogTitlePromote
                                                                : Texts::DialogTitleDemote;
    AskYesOrNo(*this, std::string(title.Text()), FormatOrAsIs(text->Text(), change.Member),
               Owned(this, [this, change] { ChangeRole(change); }));
}

// Runs once the player has said yes to AskAboutRole. Each role has its own command class, and all
// of them end in Run, which executes, sends and waits.
void SquadTool::ChangeRole(ControlForm::RoleChange change) {
    // The building is held by a handle and may have gone while the question was open, so it is
    // checked before CommandOn dereferences it.
    if (!_squad) return;
    switch (change.Role) {
    case Role::commander: {
        const Ref<SquadBasicInfo> own = Holder::LibModel->m_ourSquadBasicInfo;
        // Without own basic info this stays 0 and wasCommander is false, so no local role is
        // touched below.
        const int32_t before = own ? own->role : 0;
        const auto command = CommandOn<SquadMakeCommanderAction>(*_squad, change.Member);
        const bool wasCommander = own && Role(before) == Role::commander;
        if (wasCommander) own->role = static_cast<int32_t>(Role::recruit);
        // A non-empty answer from the dry run means the command will not go through, so the role
        // noted above is put back before Run tries it and reports the reason.
        if (wasCommander && !command->DryRun().empty()) own->role = before;
        return Run(command);
    }
    case Role::general:
        return Run(CommandOn<SquadMakeGeneralAction>(*_squad, change.Member));
    case Role::major:
        return Run(CommandOn<SquadMakeMajorAction>(*_squad, change.Member));
    case Role::sergeant:
        return Run(CommandOn<SquadMakeSergeantAction>(*_squad, change.Member));
    // Recruit lands here, and so would a role without a case of its own.
    default:
        return Run(CommandOn<SquadMakeRecruitAction>(*_squad, change.Member));
    }
}

// The name is taken by value and copied into the answer's lambda, as the kick runs later, when the
// player confirms.
void SquadTool::AskToKick(std::string name) {
    AskBeforeLoss(*this, Texts::DialogTitleKickOut, FormatOrAsIs(Texts::KickOutDialogText.Text(), name),
                  Owned(this, [this, name] { Run(CommandOn<SquadKickAction>(*_squad, name)); }));
}

// ---- Applicants

void SquadTool::AskAboutApplicant(const std::string& name, bool accept) {
    // One applicant is answered through the same path as a whole list: the name is wrapped in a
    // list of one for AnswerApplicants.
    ChatActions::AskAboutApplicant(*this, name, accept,
                                   Owned(this, [this, name, accept] { AnswerApplicants({name}, accept); }));
}

// Asks one question for the whole list and answers all applicants with a single command.
void SquadTool::AskAboutAllApplicants(bool accept) {
    AskYesOrNo(*this, Dialogs::AreYouSure, accept ? Dialogs::AcceptAllInvitees : Dialogs::RejectAllInvitees,
               Owned(this, [this, accept] {
                   // The names are gathered when the player answers, not when he is asked.
                   // Somebody who applied while the box was open is included, and somebody already
                   // dealt with is left out. If the squad is not loaded the list stays empty,
                   // which AnswerApplicants copes with.
                   std::vector<std::string> names;
                   if (const Ref<SquadInfo> squad = Holder::LibModel->OurSquadInfo())
                       for (const Ref<SquadMember>& member : squad->members)
                           if (Role(member->type) == Role::apprentice) names.push_back(member->name);
                   AnswerApplicants(names, accept);
               }));
}

void SquadTool::AnswerApplicants(const std::vector<std::string>& names, bool accept) {
    // With nobody left to answer, no command is built; the form is just set up again from the
    // model.
    if (names.empty()) return InitSquadData(/*force=*/false);
    if (accept)
        Run(CommandOn<SquadAcceptInviteAction>(*_squad, names));
    else
        Run(CommandOn<SquadRejectInviteAction>(*_squad, names));
}

// ---- The player himself

// Who leaves during a tournament, or before its rewards are given, loses them.
static const LocalizedText& LeaveText() {
    using Data = SquadTournamentData;
    using enum Data::EventStates;
    // Asking for these two states leaves out a tournament that has not begun. The result may be
    // null, so takesPart covers both the null check and the squad's part in it.
    const Ref<Data> data = Holder::SquadEventHelper->GetCurrentOrPreviousSquadTournamentData({Started, Finished});
    const bool takesPart = data && data->SquadState == Data::SquadStates::Participates;
    // Rewards still owed are the first thing to test. A finished tournament with its rewards given
    // falls through to the last line and gets the plain text, since nothing is lost any more.
    if (takesPart && data->EventState == Finished && !data->RewardsGiven)
        return Dialogs::ExitSquadParticipatesTournamentRewardNotGiven;
    return takesPart && data->EventState == Started ? Dialogs::ExitSquadParticipatesTournament
                                                    : Dialogs::ExitSquadNotParticipatesTournament;
}

// In the V2 war an active or preparing war is enough, whoever the player is. In the older one he
// must also have war member data of his own.
static bool FightsInWar() {
    const LibModel& model = *Holder::LibModel;
    return SyncData::WarStateIsActiveOrPreparing(model.GetWarState()) &&
           (SquadWarHelper::IsSquadWarV2() || model.GetOurSquadWarMemberData());
}

// Builds one warning out of whatever applies, then asks. Each part ends with a line break, so the
// tournament text from LeaveText stands on its own line at the end. A commander alone in his
// squad, with a war on and no event, reads squad_leave_alone, squad_war_leave and then that text.
void SquadTool::SquadLeaveHandler() {
    const Ref<SquadBasicInfo> own = Holder::LibModel->OurSquadBasicInfo();
    std::string losses;
    const Ref<SquadInfo> squad = Holder::LibModel->OurSquadInfo();
    // If the details are not loaded this is false, and a commander then gets the
    // squad_leave_command text.
    const bool isAlone = squad && squad->members_count == 1;
    if (own && Role(own->role) == Role::commander)
        losses += L10N::GetLocalizedL10NInfo(isAlone ? "squad_leave_alone" : "squad_leave_command") + "\n";
    if (FightsInWar()) losses += L10N::GetLocalizedL10NInfo("squad_war_leave") + "\n";
    if (SquadTasksHelper::SquadEventIsActive(Holder::UserInfo->userName(), Holder::LibModel->squadId))
        losses += L10N::GetLocalizedL10NInfo("squad_event_leave") + "\n";
    AskBeforeLoss(*this, Dialogs::AreYouSure, losses + std::string(LeaveText().Text()),
                  Owned(this, [this] { LeaveSquad(); }));
}

// Executes the command first and clears the local traces of the squad after it. If the command is
// turned down the method stops before any of them is touched.
void SquadTool::LeaveSquad() {
    if (!ExecuteAction(CommandOn<SquadLeaveAction>(*_squad), /*showMessage=*/true)) return;
    // The leave command is sent at once, ahead of the local clean-up and the end of the tool.
    View()->SendActions(/*notifyNow=*/true);
    Holder::StoredPrefsManager->SetInt(GlobalConstants::REPLAY_SHARED_TIMESTAMP_KEY, 0);
    // The details and the id are cleared together and before Destroy, whose last step refreshes
    // the squad button of the main tool; by then the model no longer holds this squad.
    Holder::LibModel->ResetOurSquadInfo();
    Holder::LibModel->squadId = 0;
    if (auto* selection = dynamic_cast<SelectObjectTool*>(ParentTool())) selection->DisableRequestButton();
    Holder::UserProfileHelper->ResetProfile(Holder::UserInfo->userName(), "");
    // This has to stay last, because the steps above still use View() and ParentTool().
    Destroy(/*stopAllJobs=*/false);
}

// Looks the entry up afresh at each call, so it belongs to the squad now in the model. It is null
// while the details are not loaded.
static Ref<SquadMember> OwnEntry() {
    const Ref<SquadInfo> squad = Holder::LibModel->OurSquadInfo();
    return squad ? squad->GetSquadMember(Holder::UserInfo->userName()) : nullptr;
}

void SquadTool::SquadWarSetupHandler(std::string name) {
    const Ref<SquadMember> own = OwnEntry();
    const bool isAtWar = Holder::LibModel->GetOurSquadWarMemberData() &&
                         SyncData::WarStateIsActiveOrPreparing(Holder::LibModel->GetWarState());
    // The switch concerns the player alone: a click that carries another member's name is ignored,
    // as is one made before his own entry is loaded.
    if (!Holder::UserInfo->CheckOurNameOrUid(name) || !own) return;
    // Taking part can't be changed while he is in an active or preparing war; he gets a message in
    // place of the question.
    if (isAtWar) return ShowMessage(L10N::GetLocalizedL10NInfo("squad_war_is_on"));
    // The state is fixed here for the texts and the answer alike, so yes does what the box said.
    // If he takes part now, he reads SquadWarExit and yes calls SetWarParticipation(false).
    const bool takesPart = own->participate_in_wars;
    const auto setUp = [takesPart](UIFormMessageBox& form) {
        form.SetMessage(ButtonsSetup::YesNo, takesPart ? Texts::SquadWarExit : Texts::SquadWarEnter,
                        takesPart ? Texts::SquadWarExitMessage : Texts::SquadWarEnterMessage, {}, {},
                        UIFormMessageBox::WindowMode::Normal, ResourceType::none, {}, /*redNoButtonStyle=*/true);
        form.SetupButtonsTexts(Dialogs::Yes, Dialogs::No);
    };
    const auto yes = [this, takesPart](const UIEventArgs&) { SetWarParticipation(!takesPart); };
    AddMessageBoxTool({.Modal = true, .SetUp = setUp, .Yes = Owned(this, yes)}).Forget();
}

void SquadTool::SetWarParticipation(bool participates) {
    if (!ExecuteAction(New<SquadWarParticipateAction>(participates), /*showMessage=*/true)) return;
    // The entry in the model is changed by hand so that the form, refreshed from it just below,
    // shows the new state. It is looked up again because the squad may have been replaced while
    // the box was open.
    if (const Ref<SquadMember> own = OwnEntry()) own->participate_in_wars = participates;
    GetUIForm<ControlForm>([](ControlForm& form) { form.UpdateSquadInfoData(Holder::LibModel->OurSquadInfo()); });
}

// ---- Requests

void SquadTool::SquadRequestHandler() {
    // Goes on only if the main builder tool is the active one; otherwise the click is dropped.
    if (!As<MainBuilderTool>(View()->ActiveTool())) return;
    GetUIForm<ControlForm>([](ControlForm& form) { form.BreakInput(); });
    ReinforcementRequest(_squad.Get());
}

// Decides whether the request box starts text input as soon as it opens.
static bool HasKeyboard() {
    using Platform = PlatformHelper;
    return Platform::IsStandaloneDefineOrEditor() || Platform::IsSteam() || Platform::IsMailRu() ||
           Platform::IsWsaStandaloneOrEditor();
}

void SquadTool::SendRequestDonate(const Value&) {
    const auto setUp = [](UIFormMessageInputYesNo& form) {
        form.SetupForm({.TitleText = RequestTexts::RequestNowTitle,
                        .ApplyButtonText = Dialogs::Ok,
                        .CancelButtonText = Dialogs::Cancel,
                        .PromptText = Dialogs::NeedsReinforcementUnits,
                        .SetupPromptTextAsMessageIfMessageIsEmpty = true,
                        .RememberOutMessageAndShowOnStartNextTime = true,
                        .MaxMessageSymbolsCount = ConfigConstants::chat_message_max_chars,
                        .StartInputOnEnabled = HasKeyboard()});
    };
    // Applying and cancelling both refresh the button. The callback may come after the tool has
    // gone, so it holds a handle and checks it.
    const auto refresh = [self = Handle(this)] {
        if (self) self->UpdateRequestsButton();
    };
    AddSquadDonateRequestTool(
        /*squadWar=*/false, {.SetUp = setUp, .Apply = [refresh](const std::string&) { refresh(); }, .Cancel = refresh});
}

void SquadTool::UpdateRequestsButton() {
    const auto* hall = dynamic_cast<SquadBuilderMapObject*>(_squad.Get());
    if (!hall) return;
    // Zero means that the cost is not known yet. Once a cost is found it is kept and not asked for
    // again; if RequestCost gives null, the next call tries again.
    if (_requestCost == 0) {
        if (const Ref<CostValueType> cost = TriedOn<RequestNowAction>(*hall)->RequestCost()) _requestCost = cost->Value;
    }
    // Full goes before free. A full hall gets ButtonFull, disabled and without the cost icon. With
    // room left and a last request time of 0, the button is ButtonRequest, also without the icon.
    // With room left and a time above 0, it is ButtonRequestNow with the icon.
    const bool isFull = hall->Full(), isFree = hall->GetLastRequestTime() < 1;
    GetUIForm<ControlForm>([&](ControlForm& form) {
        form.RequestButtons->SetupRequestCostValue(New<CostValueType>(_requestCost, ResourceType::spice),
                                                   /*showIcon=*/!isFull && !isFree,
                                                   isFull   ? RequestTexts::ButtonFull
                                                   : isFree ? RequestTexts::ButtonRequest
                                                            : RequestTexts::ButtonRequestNow,
                                                   /*buttonEnable=*/!isFull);
    });
}

void SquadTool::UpdateRequestReinforcementTime() {
    const auto* hall = dynamic_cast<SquadBuilderMapObject*>(_squad.Get());
    const ControlForm* form = GetForm<ControlForm>();
    if (!hall || !form) return;
    const UISquadRequestButtons& buttons = *form->RequestButtons;
    UpdateRequestsButton();
    // The countdown of the last request is shown while that request is active and there is still
    // room; a full hall needs none.
    if (hall->HasActiveRequestAndNormalState() && !hall->Full())
        buttons.ShowRequestReinforcementTimer(hall->GetLastRequestTime());
    else
        buttons.HideRequestReinforcementTimer();
    // This is an optional: empty means not asked yet. The first answer is kept, so the helper is
    // not asked at each refresh.
    if (!_cardsRequestAvailable) _cardsRequestAvailable = SkinsHelper::RequestCardsFragmentsAvalable();
    // The countdown is for waiting: it is hidden if cards can't be requested at all, or if a
    // request can be made right now. The check is told to show no error, as the player has not
    // clicked anything.
    if (!*_cardsRequestAvailable || FragmentsDonateHelper::CheckSquadRequestAvailability(/*showError=*/false))
        return buttons.HideRequestCardsReinforcementTimer();
    // Time left in seconds by the server's clock. If the next request is due at 5000 and the
    // server says 4940, the timer gets 60.
    buttons.ShowRequestCardsReinforcementTimer(FragmentsDonateHelper::NextDonateRequest() -
                                               static_cast<int32_t>(Holder::SyncQueue->ServerTimeSec()));
}

void SquadTool::ControlRequestsButtonsTypeVisibility() {
    GetUIForm<ControlForm>([](ControlForm& form) {
        form.RequestButtons->SetRequestsButtonsTypeVisibility(SkinsHelper::RequestCardsFragmentsAvalable());
        form.RequestButtons->ControlCardsRequestSmallButtonGrayscale();
    });
}

void SquadTool::OnSquadCardsFragmentsRequestEventHandler() {
    // Here the player has clicked, so a refusal is shown to him, unlike in the silent check made
    // for the timer.
    if (!FragmentsDonateHelper::CheckSquadRequestAvailability(/*showError=*/true)) return;
    if (ConfigConstants::modules_available == 1)
        AddChildTool(FactorySlot<RequestDonateSkinnableMVVMTool>().Create(View())).Forget();
    else
        AddChildTool(FactorySlot<RequestDonateCardFragmentsTool>().Create(View())).Forget();
}

} // namespace orvanta
