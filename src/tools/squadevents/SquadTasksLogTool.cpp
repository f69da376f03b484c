/*
 * Shows what the squad's members have done for the event and, for a chosen member, his tasks.
 * Opening the form only asks for the log; the data arrives later through LibModel, whose event
 * leads to DataRefreshed. A change of someone's online state takes the same path and redraws from
 * the log already held. Choosing a member leads through ShowActivity to GetTasksActivityData,
 * which builds his rows.
 */
#include "tools/squadevents/SquadTasksLogTool.h"

#include "battle/objects/MapObject.h"
#include "config/ConfigQueryHelpers.h"
#include "core/services/StaticDependenciesHolder.h"
#include "features/squad/SquadHelper.h"
#include "features/squadevents/SquadTasksHelper.h"
#include "model/world/LibModel.h"
#include "sync/records/SquadInfo.h"
#include "tools/chain/ToolForms.h"
#include "tools/chat/ChatActions.h"
#include "tools/profile/UserProfileTool.h"
#include "ui/squadevents/UIFormSquadTasksLog.h"
#include "views/map/MapView.h"

namespace orvanta {

using Tool = SquadTasksLogTool;
using Form = UIFormSquadTasksLog;

Ref<Tool> SquadTasksLogTool::Create(MapView* view) {
    return FactorySlot<Tool>().Create(view);
}

void SquadTasksLogTool::Listen(bool listen) {
    Event<>& refreshed = Holder::LibModel->SquadTasksLogDataRefreshed;
    // Removing before adding keeps a second call with true from registering the handlers twice. A
    // call with false stops after the removals.
    refreshed.Remove(this, &Tool::DataRefreshed);
    SquadHelper::OnUserOnlineStateChangedEvent.Remove(this, &Tool::OnUserChanged);
    if (!listen) return;
    refreshed.Add(this, &Tool::DataRefreshed);
    SquadHelper::OnUserOnlineStateChangedEvent.Add(this, &Tool::OnUserChanged);
}

void SquadTasksLogTool::AddAllForms() {
    ShowFormModal<Form>([this](Form& form) {
        Subscribe(form.CloseEvent, [this](const UIEventArgs&) { Destroy(/*stopAllJobs=*/false); });
        Subscribe(form.OnVisitEvent, [this](Form::Item item) {
            Visit("", item->user->name, /*isBot=*/false, /*squadwarBase=*/false, /*squad_id=*/-1);
        });
        Subscribe(form.OnProfileEvent, [this](Form::Item item) {
            AddProfileTool(item->user->name, item->user->uid, /*showViewSquadButton=*/false);
        });
        Subscribe(form.OnWatchEvent,
                  [](Form::Item item) { ChatActions::WatchLive(item->user->name, item->user->uid); });
        Subscribe(form.ShowPlayerActivityEvent, &Tool::ShowActivity);
        const MapObject* squad = View()->FindSquad();
        // The request below needs the code and id of the squad building. Without one there is
        // nothing to load, so the form closes at once.
        if (!squad) return Destroy(/*stopAllJobs=*/false);
        SquadTasksHelper::LoadSquadTasksLog(squad->Code(), squad->ObjectId());
    });
}

void SquadTasksLogTool::DataRefreshed() {
    const auto& journal = Holder::LibModel->SquadTasksLogData();
    Form* form = GetForm<Form>();
    // An online change can come before the log has loaded. Nothing is drawn then, and the log's
    // own refresh does it later.
    if (!form || !journal) return;
    // Has to precede the scroll's refresh, so that the rows are drawn with the present states.
    SquadTasksJournalItem::UpdateSquadMembersStatus(*journal);
    form->RefreshSquadMembersScroll(*journal, Holder::LibModel->OurSquadInfo());
}

void SquadTasksLogTool::ShowActivity(Ref<SquadTasksJournalItem> item) {
    Form* form = GetForm<Form>();
    if (!form || !item || !item->user) return;
    form->RefreshActivityScroll(GetTasksActivityData(*item));
    form->SetSelectedPlayerName(item->user->name);
}

// First what he works on, or that he has no task; then what he has done.
std::vector<Ref<ActivityData>> SquadTasksLogTool::GetTasksActivityData(const SquadTasksJournalItem& item) {
    std::vector<Ref<ActivityData>> rows;
    if (!item.user) return rows;
    const std::string record = item.GetFakeNameForOnline();
    // Null for a code that the config doesn't know. A completed task is then left out, while an
    // active one is replaced by a blank row.
    const auto taskOf = [&](int32_t code) {
        const Dictionary* task = Holder::ConfigQueryHelpers->GetSquadTaskByCode(code);
        return task ? ActivityData::GetTaskItemData(*item.user, *task, record) : nullptr;
    };
    const int32_t active = SquadTasksHelper::TournamentCompleted() ? 0 : SquadTasksHelper::GetActiveTask(record);
    Ref<ActivityData> present = active > 0 ? taskOf(active) : nullptr;
    // The first row is there even without a task. With none active and 3 and 7 completed, the
    // result is a blank row marked as the active one, then 3, then 7.
    if (!present) present = New<ActivityData>();
    present->ActiveTaskDisplayData = true;
    rows.push_back(present);
    for (const int32_t code : SquadTasksHelper::GetCompletedTasks(record).value_or(std::vector<int32_t>()))
        if (const Ref<ActivityData> task = taskOf(code)) rows.push_back(task);
    return rows;
}

} // namespace orvanta
