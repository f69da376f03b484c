/*
 * Shows the event tasks of the player or of a named mate, and carries out what the player does
 * with his own. InitializeFormSquadTasks is the centre: it rebuilds the task groups and redraws
 * the form on opening, when a time runs out and after a successful action. Accepting, rejecting,
 * completing and a free change go through Run, which executes the action, sends it and redraws. A
 * paid change asks first and then takes the route with checks and prompts. Completing also starts
 * a flight of points that can be cancelled.
 */
#include "tools/squadevents/SquadTasksTool.h"

#include "app/managers/MessagesManager.h"
#include "config/ConfigConstants.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormSquadTasksConstants.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/tasks/Frame.h"
#include "features/skins/SkinsHelper.h"
#include "features/squadevents/SquadTasksHelper.h"
#include "localisation/L10N.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "sync/commands/SquadActions.h"
#include "tools/chain/ToolForms.h"
#include "tools/dialogs/MessageBoxTool.h"
#include "ui/dialogs/UIFormMessageBox.h"
#include "ui/rewards/PointsFlightController.h"
#include "ui/squadevents/UIFormSquadTasks.h"
#include "ui/squadevents/UITaskHeaderItem.h"
#include "views/map/MapView.h"

namespace orvanta {

using Tool = SquadTasksTool;
using Form = UIFormSquadTasks;
using Texts = GlobalConstants::FormSquadTasksConstants;
using Dialogs = GlobalConstants::DialogStrings;

Ref<Tool> SquadTasksTool::Create(MapView* view, std::string member) {
    return FactorySlot<Tool>().Create(view, std::move(member));
}

SquadTasksTool::SquadTasksTool(MapView* view, std::string member)
    : ToolBase(view)
    , _taskInfoPlayerName(std::move(member)) {}
SquadTasksTool::~SquadTasksTool() = default;

void SquadTasksTool::Destroy(bool stopAllJobs) {
    // The job stops before the animations are released; otherwise a waiting FlyPoints could start
    // another one afterwards.
    _startPointsAnimationsJob.Cancel();
    PointsFlightController::ReleaseAnimations();
    ToolBase::Destroy(stopAllJobs);
}

void SquadTasksTool::AddAllForms() {
    ShowFormModal<Form>([this](Form& form) {
        Subscribe(form.CloseEvent, [this](const UIEventArgs&) { Destroy(/*stopAllJobs=*/false); });
        Subscribe(form.TaskItemClickedEvent, &Tool::SelectTask);
        // A click only selects the header. The difficulties are shown in answer to the selection
        // event, not to the click itself.
        Subscribe(form.TaskHeaderItemClickedEvent, [](UITaskHeaderItem* header) { header->SetSelected(true); });
        Subscribe(form.TaskHeaderItemSelectedEvent, &Tool::ShowDifficulties);
        Subscribe(form.AcceptClickedEvent, [this](int32_t task) { Run(New<SquadEventAcceptTask>(task)); });
        Subscribe(form.RejectClickedEvent, [this](int32_t) { Reject(); });
        Subscribe(form.CompleteClickedEvent, &Tool::Complete);
        Subscribe(form.TimeBecameInThePastEvent, &Tool::InitializeFormSquadTasks);
        Subscribe(form.ChangeTasksClickedEvent, &Tool::ChangeTasks);
        InitializeFormSquadTasks();
    });
}

const std::string& SquadTasksTool::Player() const {
    return _taskInfoPlayerName.empty() ? Holder::UserInfo->userName() : _taskInfoPlayerName;
}

// ---- What is shown

void SquadTasksTool::InitializeFormSquadTasks() {
    Form* form = GetForm<Form>();
    if (!form) return;
    const std::string& player = Player();
    const bool isOurs = player == Holder::UserInfo->userName();
    int32_t active = 0;
    const bool hasActive = SquadTasksHelper::HasActiveNotExpiredTask(player, active);
    form->RefreshTaskContentCounters();
    form->SetupContent(hasActive);
    form->SetActiveBottomButtons(isOurs);
    const int32_t most = ConfigConstants::max_tasks_per_day;
    // The helper gives what is left, the form wants what is used: with a limit of 3 and 1 left, it
    // shows 2 of 3.
    form->SetLimitCounter(most - SquadTasksHelper::TasksAvailableToday(player), most, isOurs);
    form->SetPlayerName(hasActive && !isOurs ? player : "");
    // Has to run before the plate and the headers below, which both read the groups that it fills.
    InitTasks(hasActive);

    if (hasActive) {
        const Dictionary* task = Holder::ConfigQueryHelpers->GetSquadTaskByCode(active);
        if (!task) return;
        form->RefreshTaskInfoPlate(SquadTaskItemData::GetTaskItemData(*task, _tasksByDifficulty, player));
    }
    std::vector<Ref<SquadTaskItemData>> headers;
    int32_t activeEasy = 0;
    for (const TasksGlobal& group : _tasksByDifficulty) {
        // A header is made from the easy task and known by its code, so a group without one can't
        // be listed.
        if (!group.Easy) continue;
        headers.push_back(group.Easy);
        // The running task may be of any difficulty, but the form looks for a header. In a group
        // with the codes 11, 12 and 13, an active 12 is therefore turned into 11. It stays 0 if no
        // group matches.
        for (const auto* task : {&group.Easy, &group.Normal, &group.Hard})
            if (hasActive && *task && (*task)->Code == active) activeEasy = group.Easy->Code;
    }
    form->RefreshTasks(std::move(headers), activeEasy);
}

// While a task runs, the others stay in the order in which they were when it was taken.
void SquadTasksTool::InitTasks(bool hasActiveTask) {
    _tasksByDifficulty.clear();
    SquadTasksHelper::FillTasks(_tasksByDifficulty, Player());
    PlayerPrefsManager& prefs = *Holder::StoredPrefsManager;
    int32_t seed = Holder::LibModel->GetFromOurWorldNoDry(WorldSections::User, "stats", "event_tasks_seed");
    // The seed decides the order. Say the world now holds 9 and 4 is stored: while a task runs, 4
    // is used and stored again, so nothing moves. Without one, 9 is used and stored, and it is
    // then kept for the next task that is taken.
    if (hasActiveTask && prefs.HasKey(EventTasksSeedPrefsKey)) seed = prefs.GetInt(EventTasksSeedPrefsKey, seed);
    prefs.SetInt(EventTasksSeedPrefsKey, seed);
    prefs.Save();
    SquadTasksHelper::SortEventTasks(seed, _tasksByDifficulty);
}

void SquadTasksTool::SelectTask(UISquadTaskItemWidget* item) {
    Form* form = GetForm<Form>();
    if (!form) return;
    form->SelectItem(item);
    const Ref<SquadTaskItemData> task = item->Task();
    if (!task) return;
    // Counted for the player himself and not for Player(), since he is the one who would accept
    // the task.
    const int32_t left = SquadTasksHelper::TasksAvailableToday(Holder::UserInfo->userName());
    // The second argument is true only when today's limit is used up, which sets that case apart
    // from a task that is already running or completed.
    form->ControlApplyButtonInteractable(!task->IsActive() && !task->IsCompleted() && left >= 1, left == 0);
}

void SquadTasksTool::ShowDifficulties(UITaskHeaderItem* header) {
    const auto group = std::ranges::find_if(
        _tasksByDifficulty, [&](const TasksGlobal& one) { return one.Easy && one.Easy->Code == header->Code; });
    Form* form = GetForm<Form>();
    if (!form || group == _tasksByDifficulty.end()) return;
    // The difficulty stays 0 when no task is running.
    int32_t active = 0, difficulty = 0;
    if (SquadTasksHelper::HasActiveNotExpiredTask(Player(), active))
        difficulty =
            DictionaryUtils::GetIntOrDefault(Holder::ConfigQueryHelpers->GetSquadTaskByCode(active), "type", 0);
    form->RefreshTasksByDifficulties(group->Easy, group->Normal, group->Hard, Form::Difficulty(difficulty));
}

// ---- What the player does

void SquadTasksTool::SendAndRefresh() {
    View()->SendActions(/*notifyNow=*/true);
    InitializeFormSquadTasks();
}

bool SquadTasksTool::Run(const Ref<ActionBase>& action) {
    // A refusal is reported by ExecuteAction itself. The form then stays as it is, and the false
    // result keeps Complete from flying points.
    const bool isDone = ExecuteAction(action, /*showMessage=*/true);
    if (isDone) SendAndRefresh();
    return isDone;
}

void SquadTasksTool::Reject() {
    const auto setUp = [](UIFormMessageBox& form) {
        form.SetMessage(ButtonsSetup::YesNoClose, Dialogs::AreYouSure, Dialogs::RejectSquadTask);
        form.MarkYesAsDestructive();
    };
    // Runs only on Yes. No other answer has a handler here, so closing the box leaves the task as
    // it was.
    const auto reject = [this](const UIEventArgs&) { Run(New<SquadEventDeclineTask>()); };
    AddMessageBoxTool({.Modal = true, .SetUp = setUp, .Yes = Owned(this, reject)}).Forget();
}

void SquadTasksTool::Complete(int32_t task) {
    // The action carries no task code; the code serves only to look up the points. Restart
    // supplies the token through which Destroy can end the flight.
    if (Run(New<SquadEventCompleteTask>())) FlyPoints(task, _startPointsAnimationsJob.Restart()).Forget();
}

Task<> SquadTasksTool::FlyPoints(int32_t task, CancellationToken token) {
    const Dictionary* record = Holder::ConfigQueryHelpers->GetSquadTaskByCode(task);
    const int32_t points = DictionaryUtils::GetIntOrDefault(record, "points", 0);
    for (int32_t flown = 0; flown < points; ++flown) {
        // One flight for each point, the first after StartDelay: 3 points start about 0.1, 0.4 and
        // 0.7 seconds in. With 0 points the loop does nothing.
        const float wait = flown == 0 ? StartDelay : PointsAnimationsDelay;
        if (co_await Frame::Delay(wait, TimeKind::Real, token).Quietly()) co_return;
        // Fetched anew after each wait, because the form may have closed meanwhile and a pointer
        // kept from before could dangle.
        const Form* form = GetForm<Form>();
        if (!form || !form->RewardAnimiationMarker) co_return;
        PointsFlightController::NeedToStartAnimation(*form->RewardAnimiationMarker, /*uiCamera=*/true);
    }
}

void SquadTasksTool::ChangeTasks() {
    const bool isFree = SkinsHelper::GetTasksAvailableChanges() > 0;
    const auto change = New<ChangeTasksAction>(/*forSpice=*/!isFree);
    // A free change costs nothing, so it runs without a question.
    if (isFree) return (void)Run(change);
    // An empty text means that the action may go ahead. A refusal is shown now, before the player
    // is asked to agree to a price.
    if (const std::string refusal = change->DryRun(); !refusal.empty())
        return ShowMessage(refusal, MessageDetailsType::Critical);
    const std::string question =
        L10N::Format(Texts::ChangeTasksForSpiceQuest.Text(), {std::to_string(change->SpiceNeeded())});
    // The captured action is the very one whose price was shown. The refresh waits in Done, since
    // the prompts may still need an answer when this call returns.
    AskYesOrNo(*this, Dialogs::AreYouSure, question, Owned(this, [this, change] {
        ExecuteActionWithChecksAndPrompts(change, {.Done = Owned(this, [this](const Value&) { SendAndRefresh(); })});
    }));
}

} // namespace orvanta
