/*
 * Opens the squad windows and carries out squad requests, messages and wars for the tool chain.
 * Most methods check the state in LibModel first, then either explain a refusal in a message or
 * add a child tool or execute an action. An attack passes through two steps: SquadWarAttack
 * decides whether it is allowed, and SquadWarAttackInternal sends it and prepares the screen for
 * the battle. Model flags, statistics and saved tools are touched only after the action has
 * succeeded.
 */
#include "tools/chain/ToolBase.h"

#include "app/managers/BlurScreenManager.h"
#include "battle/buildings/SquadBuilderMapObject.h"
#include "config/ConfigConstants.h"
#include "config/Names.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormSearchJoinCreateSquadConstants.h"
#include "config/texts/FormSelectedMemberInfoConstants.h"
#include "config/texts/FormSquadControlConstants.h"
#include "config/texts/FormSquadWarMainConstants.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "features/squad/SquadMembersHelper.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "platform/statistics/StatSender.h"
#include "sync/commands/SquadActions.h"
#include "sync/commands/SquadWarActions.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/SquadInfo.h"
#include "sync/records/SyncData.h"
#include "tools/chain/CommandOn.h"
#include "tools/chain/Tools.h"
#include "tools/dialogs/MessageBoxTool.h"
#include "tools/squad/InviteToSquadTool.h"
#include "tools/squad/SquadInfoTool.h"
#include "tools/squad/SquadLevelsTool.h"
#include "tools/squad/SquadRequestTool.h"
#include "ui/dialogs/UIFormMessageBox.h"
#include "ui/forms/FormUtility.h"
#include "views/base/BuilderMapView.h"
#include "visuals/audio/MusicManager.h"

namespace orvanta {

using Dialogs = GlobalConstants::DialogStrings;

// ---- Windows that many screens open

void ToolBase::AddSquadInfoTool(Ref<SquadInfo> squad) {
    using Form = UIFormSquadInfo;
    const Ref<SquadBasicInfo> own = Holder::LibModel->OurSquadBasicInfo();
    // Editing needs both our own squad and a role that permits it. The test has to stand before
    // squad is moved into the options, and own is checked first because a player without a squad
    // has no role to read.
    const bool mayEdit = own && squad->IsOurSquad() && SquadMembersHelper::CanEditSquadInfo(SquadMemberRole(own->role));
    SquadInfoTool::Options options;
    options.Squad = std::move(squad);
    options.Mode = mayEdit ? Form::Mode::EditDescription : Form::Mode::ViewDescription;
    options.Content = mayEdit ? Form::ContentType::DescriptionEdit : Form::ContentType::Description;
    AddChildTool(SquadInfoTool::Create(View(), std::move(options))).Forget();
}

// Any open child is closed first, and the new window is returned so that the caller can go on
// working with it.
Ref<SquadLevelsTool> ToolBase::AddSquadLevelsTool(Ref<SquadInfo> squad) {
    RemoveChildTool(false);
    const auto levels = FactorySlot<SquadLevelsTool>().Create(View(), std::move(squad));
    AddChildTool(levels).Forget();
    return levels;
}

// The options are handed over before the tool joins the chain, so it is never added without them.
Ref<SquadRequestTool> ToolBase::AddSquadDonateRequestTool(bool squadWar, MessageInputOptions options) {
    const Ref<SquadRequestTool> request = SquadRequestTool::Create(View(), squadWar);
    request->Init(std::move(options));
    AddChildTool(request).Forget();
    return request;
}

// Until the next free request the player can pay for one.
void ToolBase::ReinforcementRequest(MapObject* squad) {
    // Anything that is not a squad building, a null pointer included, ends here without a message,
    // as do a player without a squad and a building that is full.
    const auto* hall = dynamic_cast<SquadBuilderMapObject*>(squad);
    if (!hall || !Holder::LibModel->IsInSquad() || hall->Full()) return;
    // A last request time below 1 means that there is none to wait for, so the request goes out
    // free. Otherwise the paid action is offered, and SendRequestDonate runs as its Done step.
    if (hall->GetLastRequestTime() < 1) return SendRequestDonate({});
    ExecuteRequestNowWithPrompt(CommandOn<RequestNowAction>(*hall), {.Done = {this, &ToolBase::SendRequestDonate}});
}

// The arguments: whether the player must wait, nothing, and to whom he writes ("": to all).
void ToolBase::CommanderMessageHandler(const UIEventArgs& args) {
    // Arguments of another type, or any number of them but three, are ignored; the reads by index
    // below depend on that.
    const auto* given = dynamic_cast<const UIEventArgsWithObjects*>(&args);
    if (!given || given->parameters.size() != 3) return;
    const std::string name = given->parameters[2].ToText();
    // With no need to wait the writing window opens at once, and the rest of the method only
    // explains the delay.
    if (!given->parameters[0].ToBool())
        return AddChildTool(FactorySlot<SendMessageToSquadTool>().Create(View(), std::string(name))).Forget();
    LibModel& model = *Holder::LibModel;
    // A message to all has one common time in stats, while a message to one member has its own
    // under his name, so waiting for one does not block the other.
    const int32_t next = name.empty() ? model.GetFromOurWorldNoDry(WorldSections::User, "stats", "next_squad_msg_at")
                                      : model.GetFromOurWorldNoDry(WorldSections::User, "messages", name);
    // Server time is used because the stored times are compared with it: a next time of 1000 at
    // 940 leaves 60 seconds.
    const int32_t left = next - static_cast<int32_t>(Holder::SyncQueue->ServerTimeSec());
    ShowMessage(FormatOrAsIs(GlobalConstants::FormSquadControlConstants::TapCooldownMessage.Text(),
                             FormUtility::FormatSeconds(left, /*returnThree=*/false, /*shortTimeNames=*/false)));
}

// ---- Without the building there is no squad.

void ToolBase::BuildSquadMessage(FormHandler yesCallback) {
    constexpr int32_t hallClass = 45200;
    // The highlight is replaced before the box opens, so it is set whatever the player answers.
    // Only the Yes button leads to the caller's handler.
    View()->ResetHighlightClassAndAction();
    View()->SetHighlightClassAndAction(hallClass, "build");
    AddMessageBoxTool(
        {.Modal = true, .SetUp = {this, &ToolBase::SetupMessageBoxForBuildSquad}, .Yes = std::move(yesCallback)})
        .Forget();
}

void ToolBase::SetupMessageBoxForBuildSquad(UIFormMessageBox& form) {
    form.SetMessage(ButtonsSetup::YesClose, GlobalConstants::FormSearchJoinCreateSquadConstants::SquadInformation,
                    GlobalConstants::FormSquadControlConstants::NoSquad, "OpenShopArmy");
    form.SetupButtonsTexts(Dialogs::Show, "");
}

// ---- Squad wars

void ToolBase::SwitchToSquadWar(std::optional<int32_t> squadWarId) {
    // Only a BuilderMapView can enter the war mode; on any other view the call does nothing.
    if (auto* base = dynamic_cast<BuilderMapView*>(View())) base->EnterSquadWarMode(squadWarId);
}

void ToolBase::SquadWarAttack(SquadWarMember& target) {
    using Refusals = GlobalConstants::FormSelectedMemberInfoConstants;
    // The checks run from the general to the particular, and the first that fails ends the method,
    // so the player gets one reason at most. A missing squad ends it without a message.
    if (!Holder::LibModel->OurSquadInfo()) return;
    if (Holder::LibModel->GetWarState() != SquadWarState::active)
        return ShowMessage(GlobalConstants::FormSquadWarMainConstants::ResultsLabelText.Text());
    const Ref<SquadWarMember> own = Holder::LibModel->GetOurSquadWarMemberData();
    // Must stay ahead of the next two checks, which read the member's own data.
    if (!own) return ShowMessage(Refusals::YouAreNotInWar.Text());
    if (own->attacks_count == ConfigConstants::squad_war_max_attacks_count)
        return ShowMessage(Refusals::AttacksFinished.Text());
    if (!own->CanAttack(target.name)) return ShowMessage(Refusals::AlreadyAttacked.Text());
    if (target.UnderAttack()) return ShowMessage(Refusals::UnderAttack.Text());
    SquadWarAttackInternal(target.name, ConfigConstants::squad_war_version);
}

void ToolBase::SquadWarAttackInternal(std::string_view opponentName, int32_t squadWarVersion) {
    LibModel& model = *Holder::LibModel;
    // What his squad has just given is an army, too.
    model.RefreshOnlineInWorldFromManager(Holder::UserInfo->userName(), Holder::UserInfo->uniqueIdentifier(),
                                          model.our_world.get());
    Ref<ActionBase> attack;
    // Version 2 starts a battle by the id of the current war and therefore needs the war loaded;
    // any other version needs just the opponent's name.
    if (squadWarVersion == 2) {
        const Ref<SquadWarResponse> war = model.SquadWar();
        if (!war || !war->current) return zoLog::Error(this, "SquadWarId is NULL");
        attack = New<SquadWarStartBattleAction>(war->current->id, opponentName);
    } else {
        attack = New<SquadWarAttackAction>(opponentName);
    }
    // A refused action is shown to the player and ends the method here, so neither the attack flag
    // nor the statistics record an attack that did not begin.
    if (!ExecuteAction(attack, /*showMessage=*/true)) return;
    model.SquadWarAttack = true;
    Holder::StatSender->SquadWarAttack(model.GetCommandCenterLevel(), Holder::UserInfo->fame);
    MusicManager::instance()->StartScanMusic();
    Holder::BlurScreenManager->SetBlurScreen(GlobalConstants::FormSquadWarMainConstants::SquadWarAttackLoadingHint,
                                             /*showButton=*/true, /*isScan=*/true);
    Holder::ToolsRoot->SaveHierarchy();
}

// Speaks only for the three states named below. In any other state, or without a squad, the change
// passes silently.
void ToolBase::SquadWarStateChangedHandler() {
    const Ref<SquadBasicInfo> squad = Holder::LibModel->OurSquadBasicInfo();
    if (!squad) return;
    if (squad->squad_war_state == SquadWarState::preparing) ShowMessage(Dialogs::SquadwarStartPrepare.Text());
    if (squad->squad_war_state == SquadWarState::active) ShowMessage(Dialogs::SquadwarStartActive.Text());
    if (squad->squad_war_state == SquadWarState::results) ShowMessage(Dialogs::SquadwarStartResults.Text());
}

void ToolBase::StopSquadWar() {
    LibModel& model = *Holder::LibModel;
    // The command acts on the squad building, so it has to be on this view, and at least its first
    // level must be built.
    const MapObject* hall = View()->FindSquad();
    if (!hall || !model.IsInSquad() || !SquadBuilderMapObject::AtLeastSquadLevelOneBuilt())
        return zoLog::Error(this, "No squad found");
    const auto stop = CommandOn<SquadStopWarAheadOfScheduleAction>(*hall, model.squadId);
    // Executed for real, not dry. The returned text is the error, and an empty one means success.
    const std::string error =
        stop->Execute(/*dry=*/false, /*sendAndCommit=*/true, /*doNotLogGets=*/true, /*clearDryWorld=*/true);
    if (!error.empty()) return zoLog::Error(this, "Error stopping squad war: " + error);
    // Sends the queued actions at once instead of leaving them waiting. The detailed squad data is
    // dropped afterwards, since it still describes the squad as it was before the stop.
    View()->SendActions(/*notifyNow=*/true);
    model.ResetOurSquadDetailedInfo();
    zoLog::Info(this, "Done stopping war");
}

} // namespace orvanta
