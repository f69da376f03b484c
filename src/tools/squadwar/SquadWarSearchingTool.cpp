/*
 * Shows a countdown while the server searches for an enemy squad, along with our own fighters.
 * SetupTool forces a fresh load of the squad, and SquadInfoLoaded either redraws the window or, if
 * an enemy is already there, runs the same handler as a live change of state. Refresh draws from
 * the model at setup, after a load and when a countdown ends. A server error, a pause or the end
 * of the search closes the tool.
 */
#include "tools/squadwar/SquadWarSearchingTool.h"

#include "config/ConfigConstants.h"
#include "config/texts/DialogStrings.h"
#include "core/services/StaticDependenciesHolder.h"
#include "features/squad/SquadDataLoaderHelper.h"
#include "model/world/LibModel.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/SquadInfo.h"
#include "sync/records/SquadMember.h"
#include "sync/records/SquadWarMember.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "tools/dialogs/MessageBoxTool.h"
#include "ui/dialogs/UIFormMessageBox.h"
#include "ui/squadwar/UIFormSearchOpponent.h"
#include "views/base/BuilderMapView.h"

namespace orvanta {

using Tool = SquadWarSearchingTool;
using Form = UIFormSearchOpponent;
using Dialogs = GlobalConstants::DialogStrings;

Task<> SquadWarSearchingTool::SetupTool(CancellationToken cancellationToken) {
    co_await ToolBase::SetupTool(cancellationToken);
    SquadDataLoaderHelper::Instance().GetSquadInfo(/*force=*/true, {});
}

void SquadWarSearchingTool::Listen(bool listen) {
    const Wiring wire(this, listen);
    wire(SquadDataLoaderHelper::Instance().SquadDataLoadingComplete, &Tool::SquadInfoLoaded);
    wire(Holder::SyncQueue->NotifyOnlyErrorsCallback, &Tool::OnServerError);
    auto* base = dynamic_cast<BuilderMapView*>(View());
    if (!base) return;
    wire(base->SquadWarStateChangedCallback, &Tool::SquadWarStateChangedHandler);
    wire(base->PauseCallback, &Tool::PausedHandler);
}

void SquadWarSearchingTool::Destroy(bool stopAllJobs) {
    if (!IsDestroying()) View()->SaveNewTotalSquadwarEvents();
    ToolBase::Destroy(stopAllJobs);
}

// The news of an enemy may have been lost with the connection.
void SquadWarSearchingTool::SquadInfoLoaded() {
    const Ref<SquadBasicInfo> squad = Holder::LibModel->OurSquadBasicInfo();
    const bool isFound = squad && squad->squad_war_state == SquadWarState::preparing;
    if (isFound)
        SquadWarStateChangedHandler();
    else
        Refresh();
}

void SquadWarSearchingTool::OnServerError() {
    Destroy(/*stopAllJobs=*/false);
}

// The flag is ignored, so either value closes the window.
void SquadWarSearchingTool::PausedHandler(bool /*paused*/) {
    Destroy(/*stopAllJobs=*/false);
}

void SquadWarSearchingTool::AddAllForms() {
    ShowFormModal<Form>(std::bind_front(&Tool::SetupFormSearchOpponent, this));
}

void SquadWarSearchingTool::SetupFormSearchOpponent(Form& form) {
    // When a countdown ends, Refresh begins the next one, as the search goes on period by period.
    Subscribe(form.OnFinished, [this](const UIEventArgs&) { Refresh(); });
    Subscribe(form.OnCloseButtonClickedEvent, [this](const UIEventArgs&) { Destroy(/*stopAllJobs=*/false); });
    Subscribe(form.OnCancelButtonClickedEvent, [this](const UIEventArgs&) { CancelSearchHandler(); });
    Refresh();
}

// The time since the last run, wrapped to one period. With period 60, last run 130 and now 155 it
// is (60 - 10 + 35) % 60 = 25. Adding the period keeps the sum above zero when now has the smaller
// remainder: now 185 gives 60 - 10 + 5 = 55. A period of 0 or less gives 0, which avoids a
// remainder by zero.
float SquadWarSearchingTool::SecondsIntoPeriod(int32_t now, int32_t lastRun, int32_t period) {
    return period > 0 ? static_cast<float>(std::abs(period - lastRun % period + now % period) % period) : 0;
}

void SquadWarSearchingTool::Refresh() {
    GetUIForm<Form>([](Form& form) {
        const Ref<SquadBasicInfo> squad = Holder::LibModel->OurSquadBasicInfo();
        const int32_t period = ConfigConstants::squadwar_search_period;
        form.TotalTime = static_cast<float>(period);
        form.CurrentTime = SecondsIntoPeriod(static_cast<int32_t>(Holder::SyncQueue->ServerTimeSec()),
                                             squad ? squad->last_matchmaking_run : 0, period);
        form.CheckCancelButton(squad && squad->role == static_cast<int32_t>(SquadMemberRole::commander));
        std::vector<Ref<SquadMember>> fighters;
        if (const Ref<SquadInfo> info = Holder::LibModel->OurSquadInfo())
            for (const Ref<SquadWarMember>& fighter : info->squad_war)
                if (const Ref<SquadMember> member = info->GetSquadMember(fighter->name)) {
                    // The index is written into the record that GetSquadMember gives, one up from
                    // sort_id: 0 becomes 1. Fighters with no member record are left out.
                    member->squad_war_member_index = fighter->sort_id + 1;
                    fighters.push_back(member);
                }
        form.UpdateSquadWarMembersScroll(fighters);
        // Comes after TotalTime and CurrentTime are set, as the timer counts with them.
        form.CreateTimerJob();
    });
}

void SquadWarSearchingTool::CancelSearchHandler() {
    const auto setUp = [](UIFormMessageBox& box) {
        box.SetMessage(ButtonsSetup::YesNoClose, Dialogs::CancelSearchingEnemySquadTitle,
                       Dialogs::CancelSearchingEnemySquadMessage);
        box.SetupYesButtonText(Dialogs::Yes);
    };
    const auto stop = [this](const UIEventArgs&) {
        Destroy(/*stopAllJobs=*/false);
        StopSquadWar();
    };
    // Only Yes has a handler, so another answer leaves the search running.
    AddMessageBoxTool({.Modal = true, .SetUp = setUp, .Yes = Owned(this, stop)}).Forget();
}

void SquadWarSearchingTool::SquadWarStateChangedHandler() {
    ToolBase::SquadWarStateChangedHandler();
    const Ref<SquadBasicInfo> squad = Holder::LibModel->OurSquadBasicInfo();
    const SquadWarState state = squad ? squad->squad_war_state : SquadWarState::none;
    // Searching keeps the window and redraws it. Preparing or active means that an enemy is found,
    // so the map is opened before the window closes; the remaining states, and having no squad,
    // only close it.
    if (state == SquadWarState::searching) return Refresh();
    if (state == SquadWarState::preparing || state == SquadWarState::active) SwitchToSquadWar({});
    Destroy(/*stopAllJobs=*/false);
}

} // namespace orvanta
