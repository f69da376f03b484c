/*
 * Lets the leader of a squad pick the fighters of its next war and sends that choice. SetupTool
 * asks for fresh squad data, and when it arrives SquadInfoLoaded cleans the choice, marks the
 * fighters and fills the form. The choice is a static list of names that the form edits too, so
 * after each change by hand the marks are worked out again. The start button checks the numbers,
 * runs the command and then either closes the window or opens the search for an enemy. Destroy
 * puts the choice back to what was last kept as sent.
 */
#include "tools/squadwar/StartSquadWarTool.h"

#include "app/managers/MessagesManager.h"
#include "battle/buildings/SquadBuilderMapObject.h"
#include "config/ConfigConstants.h"
#include "config/texts/FormSelectWarMembersConstants.h"
#include "config/texts/SquadErrorCodes.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "features/squad/SquadDataLoaderHelper.h"
#include "features/squadwar/SquadWarHelper.h"
#include "localisation/L10N.h"
#include "model/world/LibModel.h"
#include "sync/commands/SquadActions.h"
#include "sync/records/SquadInfo.h"
#include "sync/records/SquadMember.h"
#include "tools/chain/CommandOn.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "tools/squadwar/SquadWarSearchingTool.h"
#include "ui/squadwar/UIFormSelectWarMembers.h"
#include "views/map/MapView.h"

namespace orvanta {

using Tool = StartSquadWarTool;
using Form = UIFormSelectWarMembers;
using Texts = GlobalConstants::FormSelectWarMembersConstants;

// In the older kind the smallest team is also the largest, so with a limit of 10 exactly 10 must
// be marked. The newer kind needs only 2.
int32_t StartSquadWarTool::FewestFighters() {
    return SquadWarHelper::IsSquadWarV2() ? 2 : ConfigConstants::squad_war_members_limit;
}

// The wish to take part isn't asked here, so a member chosen by hand stays chosen even without it.
// Only the automatic filling looks at participate_in_wars.
static bool MayFight(const SquadMember& member) {
    return !member.in_other_war && member.type != static_cast<int32_t>(SquadMemberRole::apprentice);
}

Task<> StartSquadWarTool::SetupTool(CancellationToken cancellationToken) {
    co_await ToolBase::SetupTool(cancellationToken);
    // The empty callback is enough, since the answer comes through the event wired in Listen.
    SquadDataLoaderHelper::Instance().GetSquadInfo(/*force=*/true, {});
}

void StartSquadWarTool::Listen(bool listen) {
    Wiring(this, listen)(SquadDataLoaderHelper::Instance().SquadDataLoadingComplete, &Tool::SquadInfoLoaded);
}

void StartSquadWarTool::Destroy(bool stopAllJobs) {
    // A second call must stop here, or it would save the events and reset the choice again.
    if (IsDestroying()) return;
    View()->SaveNewTotalSquadwarEvents();
    ToolBase::Destroy(stopAllJobs);
    // Changes that weren't sent are dropped here. If nothing was ever sent by hand, the list
    // becomes empty and the next opening fills it anew.
    SelectedForSquadWarUids = SentUids;
}

// ---- The choice

void StartSquadWarTool::AddAllForms() {
    ShowFormModal<Form>(std::bind_front(&Tool::SetupFormSelectWarMembers, this));
}

void StartSquadWarTool::SetupFormSelectWarMembers(Form& form) {
    // The text is captured by copy because the handler runs long after the parameter is gone.
    const auto tell = [this](const std::string& text) -> UIAction<Ref<SquadMember>>::Handler {
        return Owned(this,
                     [this, text](const Ref<SquadMember>& member) { ShowMessage(FormatOrAsIs(text, member->name)); });
    };
    Subscribe(form.OnStartWarEvent, [this](const UIEventArgs&) { StartWarEventHandler(); });
    Subscribe(form.OnCloseEvent, [this](const UIEventArgs&) { Destroy(/*stopAllJobs=*/false); });
    Subscribe(form.OnChosenMemberAtOtherWarEvent, tell(Texts::AtOtherWarFormat));
    Subscribe(form.OnChosenApprenticeMemberEvent, tell(Texts::ApprenticeFormat));
    Subscribe(form.OnMemberSquadWarParticipationManualChanged, [this](const Ref<SquadMember>&) {
        CommanderMadeAction = true;
        // The squad is looked up at each change, and without one only the marks stay as they were.
        if (const Ref<SquadInfo> squad = Holder::LibModel->OurSquadInfo()) MarkFighters(*squad);
        GetUIForm<Form>([](Form& shown) { shown.RefreshScrollData(); });
    });
}

void StartSquadWarTool::SquadInfoLoaded() {
    SetupUIForm<Form>([](Form& form) {
        const Ref<SquadInfo> squad = Holder::LibModel->OurSquadInfo();
        if (!squad) return;
        // The choice and the marks must be ready before the form receives the squad.
        ControlSelectedMembers(*squad);
        form.UpdateSquadInfoData(squad);
    });
}

// Who can't fight any more is left out. An empty choice takes those who want to fight, in the squad's order.
void StartSquadWarTool::ControlSelectedMembers(const SquadInfo& squad) {
    // Members who left the squad are dropped as well, since their names are no longer found.
    std::erase_if(SelectedForSquadWarUids, [&](const std::string& name) {
        const Ref<SquadMember> member = squad.GetSquadMember(name);
        return !member || !MayFight(*member);
    });
    // A choice that is only partly gone isn't topped up: if two of five leave, three remain and
    // the leader must add the others.
    if (SelectedForSquadWarUids.empty()) {
        for (const Ref<SquadMember>& member : squad.members)
            if (std::ssize(SelectedForSquadWarUids) < ConfigConstants::squad_war_members_limit &&
                member->participate_in_wars && MayFight(*member))
                SelectedForSquadWarUids.push_back(member->name);
    }
    MarkFighters(squad);
}

void StartSquadWarTool::MarkFighters(const SquadInfo& squad) {
    // The count rises only for selected members, as the right side of && is skipped for the rest.
    // With a limit of 2 and B, C and D selected from A, B, C, D, the marks go to B and C. The
    // order is that of the squad, not of the choice.
    int32_t fighters = 0;
    for (const Ref<SquadMember>& member : squad.members)
        member->ShowSquadWarMemberIcon =
            IsSelected(member->name) && fighters++ < ConfigConstants::squad_war_members_limit;
}

// ---- The start

void StartSquadWarTool::StartWarEventHandler() {
    const int32_t limit = FewestFighters();
    if (!Holder::LibModel->OurSquadInfo() || std::ssize(SelectedForSquadWarUids) < limit)
        return ShowMessage(L10N::Format("fswm_members_limit_error_format", {std::to_string(limit)}),
                           MessageDetailsType::Critical);
    if (!StartSquadWar()) return;
    // A choice that was filled in automatically isn't kept, so it can follow the members' wishes
    // next time.
    if (CommanderMadeAction) SentUids = SelectedForSquadWarUids;
    if (SquadWarHelper::IsSquadWarV2()) return Destroy(/*stopAllJobs=*/false);
    // The search becomes a child of the view's active tool and not of this one.
    const auto search = FactorySlot<SquadWarSearchingTool>().Create(View());
    if (const Ref<ToolBase> root = View()->ActiveTool()) root->AddChildTool(search).Forget();
}

bool StartSquadWarTool::StartSquadWar() {
    LibModel& model = *Holder::LibModel;
    const MapObject* hall = View()->FindSquad();
    // The command is built on the squad's map object, so without it there is nothing to send from.
    if (!hall || !model.IsInSquad() || !SquadBuilderMapObject::AtLeastSquadLevelOneBuilt()) {
        zoLog::Error(this, "No squad found");
        return false;
    }
    // This counts the whole squad, while the caller has already counted the chosen. The caller has
    // also made sure that the squad info exists.
    if (model.OurSquadInfo()->members_count < FewestFighters()) {
        ShowMessage(GlobalConstants::SquadErrorCodes::SquadWarMembersLimit.Text(), MessageDetailsType::Critical);
        return false;
    }
    const auto start = CommandOn<SquadStartWarAction>(*hall, model.squadId);
    const auto chosen = New<List>();
    for (const std::string& name : SelectedForSquadWarUids) chosen->Add(name);
    start->AddParameter("selected_uids", chosen);
    // An empty string means success. Any other text is logged and leaves SentUids untouched,
    // because the caller stops on false.
    const std::string error =
        start->Execute(/*dry=*/false, /*sendAndCommit=*/true, /*doNotLogGets=*/true, /*clearDryWorld=*/true);
    if (!error.empty()) {
        zoLog::Error(this, "Error starting squad war: " + error);
        return false;
    }
    View()->SendActions(/*notifyNow=*/true);
    if (SquadWarHelper::IsSquadWarV2()) return true;
    // In the older kind the local state is moved to searching at once, and the detailed info,
    // which still describes the time before the start, is thrown away.
    model.ResetOurSquadDetailedInfo();
    if (model.m_ourSquadBasicInfo) model.m_ourSquadBasicInfo->squad_war_state = SquadWarState::searching;
    return true;
}

} // namespace orvanta
