/*
 * Shows a squad event's tasks and turns clicks into UI actions, leaving it to the listeners to act
 * on them. Data comes in by three ways: RefreshTasks fills the page of headers,
 * RefreshTasksByDifficulties fills the rows for one task, and SelectItem passes a row's task to
 * the info plate. The form remembers the selected header, the selected row and the plate's task
 * separately. SetupContent sets the mode that the plate reads, so it belongs before the plate is
 * refreshed.
 */
#include "ui/squadevents/UIFormSquadTasks.h"

#include "config/ConfigConstants.h"
#include "config/Names.h"
#include "config/texts/FormSquadTasksConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/scene/Fields.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "features/skins/SkinsHelper.h"
#include "features/squadevents/SquadTasksHelper.h"
#include "localisation/L10N.h"
#include "localisation/TextHelper.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "sync/commands/SquadActions.h"
#include "ui/controls/UIExtentions.h"
#include "ui/controls/ZOBtnStyle.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/Shown.h"
#include "ui/motion/UIProgressTileMotionHelper.h"
#include "ui/squadevents/UITaskHeaderItem.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Form = UIFormSquadTasks;
using Row = UISquadTaskItemWidget;
using Texts = GlobalConstants::FormSquadTasksConstants;

static const Registered<Row> row;
static const Registered<Form> form;

// An alpha of 0 alone would leave an unseen group catching clicks, so input is switched along with
// it.
static void Fade(const Handle<CanvasGroup>& group, bool shown) {
    if (!group) return;
    group->SetAlpha(shown ? 1 : 0);
    group->SetInteractable(shown);
    group->SetBlocksRaycasts(shown);
}

// ---- One difficulty

UISquadTaskItemWidget::~UISquadTaskItemWidget() = default;

void UISquadTaskItemWidget::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    // Reset first, so that a row without a task doesn't keep the points of the one before.
    Points = 0;
    const Ref<SquadTaskItemData> task = Task();
    if (!task) return;
    Points = task->Points;
    ShowText(PointsCounterText, L10N::Format(Texts::PointsCountFormat.Text(), {std::to_string(Points)}));
    SetShown(CompletedImage, task->IsCompleted());
    SetupDifficulty();
}

// The text follows the row's own Difficulty, not the task. With None the text stays as it was.
void UISquadTaskItemWidget::SetupDifficulty() {
    using enum SquadTaskItemData::Difficulty;
    if (Difficulty == Easy) ShowText(DifficultyText, Texts::Easy.Text());
    if (Difficulty == Normal) ShowText(DifficultyText, Texts::Normal.Text());
    if (Difficulty == Hard) ShowText(DifficultyText, Texts::Hard.Text());
}

void UISquadTaskItemWidget::SetSelected(bool selected) {
    if (Selection) Selection->SetAlpha(selected ? 1 : 0);
}

// The two flags are independent: a row can keep its colours and still refuse clicks, as the
// running task's row does.
void UISquadTaskItemWidget::SetGrayscaleInteractable(bool grayScale, bool interactable) {
    if (RootCanvasGroup) {
        RootCanvasGroup->SetInteractable(interactable);
        RootCanvasGroup->SetBlocksRaycasts(interactable);
    }
    // Inactive elements are included, so that one which is shown later already has the right
    // colours.
    for (UiBehaviour* element : GetSceneObject().GetComponentsBelow<UiBehaviour>(Search::WithInactive))
        UIExtentions::SetGrayScale(element, grayScale);
}

// ---- The form's life

UIFormSquadTasks::~UIFormSquadTasks() = default;

// These events are static and shared by all rows, headers and texts. Listening lasts from creation
// to removal, not just while the form is enabled.
void UIFormSquadTasks::OnCreate() {
    UIForm::OnCreate();
    Row::OnItemClickedEvent.Add(this, &Form::OnItemClicked);
    UITaskHeaderItem::OnClicked.Add(this, &Form::OnHeaderClicked);
    UITaskHeaderItem::OnSelected.Add(this, &Form::OnHeaderSelected);
    ZoText::TimeBecameInThePast.Add(this, &Form::OnTimePassed);
}

// Each Add in OnCreate needs its Remove here, as the static events outlive the form.
void UIFormSquadTasks::OnRemoved() {
    Row::OnItemClickedEvent.Remove(this, &Form::OnItemClicked);
    UITaskHeaderItem::OnClicked.Remove(this, &Form::OnHeaderClicked);
    UITaskHeaderItem::OnSelected.Remove(this, &Form::OnHeaderSelected);
    ZoText::TimeBecameInThePast.Remove(this, &Form::OnTimePassed);
    UIForm::OnRemoved();
}

void UIFormSquadTasks::OnEnable() {
    UIForm::OnEnable();
    ControlTitle();
    // Which of them show depends on the task. The form also comes back from behind a question.
    if (TaskDifficultiesLabel) TaskDifficultiesLabel->SetText(Texts::ChooseDifficulty);
    if (StatusLabel) StatusLabel->SetText(Texts::StatusLabel);
    if (CurrentTaskLabel) CurrentTaskLabel->SetText(Texts::CurrentTask);
    if (AcceptButton) AcceptButton->SetText(Texts::Accept.Text());
}

void UIFormSquadTasks::OnItemClicked(Row& item) {
    InvokeUIAction(TaskItemClickedEvent, &item);
}

void UIFormSquadTasks::OnHeaderClicked(UITaskHeaderItem& header) {
    InvokeUIAction(TaskHeaderItemClickedEvent, &header);
}

void UIFormSquadTasks::OnHeaderSelected(UITaskHeaderItem& header) {
    // Stored before the action is raised, so a listener that refreshes the headers at once finds
    // the new selection.
    _selectedItem = &header;
    InvokeUIAction(TaskHeaderItemSelectedEvent, &header);
}

// The event comes for any text that counts down, so those of other forms are sorted out here.
void UIFormSquadTasks::OnTimePassed(ZoText& text) {
    if (&text == TaskTimeTillCounter.Get() || &text == NextRefreshTimeCounter.Get())
        InvokeUIAction(TimeBecameInThePastEvent);
}

// ---- Whose tasks these are, and how many he may take

static std::string Coloured(const char* tag, std::string_view text) {
    return std::string("#") + tag + std::string(text) + "##";
}

// For a player named Ann the title ends in "#BAnn##"; for the player himself it stands alone. It
// is called both on enabling and on a new name, so the order of the two doesn't matter.
void UIFormSquadTasks::ControlTitle() {
    const std::string title(Texts::Title.Text());
    ShowText(TitleSprite, _playerName.empty() ? title : title + " " + Coloured("B", _playerName));
}

void UIFormSquadTasks::SetPlayerName(std::string name) {
    _playerName = std::move(name);
    ControlTitle();
}

void UIFormSquadTasks::SetLimitCounter(int32_t value, int32_t maxValue, bool our) {
    const auto& format = our ? Texts::TasksLimitFormat : Texts::NotYourTasksLimitFormat;
    ShowText(LimitCounter, L10N::Format(format.Text(), {std::to_string(value), std::to_string(maxValue)}));
}

void UIFormSquadTasks::RefreshTaskContentCounters() {
    const int32_t changes = SkinsHelper::GetTasksAvailableChanges();
    ShowText(AvalableFreeChangesCouner,
             L10N::Format(Texts::FreeTasksChangesToday.Text(),
                          {std::to_string(changes), std::to_string(ConfigConstants::max_task_change_per_day)}));
    const int32_t refreshAt = Holder::LibModel->GetOurOrVisitValue(WorldSections::User, "stats", "tasks_last_day");
    ShowText(NextRefreshTimeCounter, FormatOrAsIs(Texts::NextRefreshTimeCounter.Text(), refreshAt));
    if (!NextTasksButton) return;
    // While free changes are left, no price has to be worked out.
    if (changes != 0) return NextTasksButton->SetText(Texts::ChangeTasks.Text());
    // The price comes from a dry run of the same action that would be paid for, so it isn't
    // calculated a second time here. Keep DryRun before SpiceNeeded.
    const auto change = New<ChangeTasksAction>(/*forSpice=*/true);
    change->DryRun();
    const int32_t price = change->SpiceNeeded();
    const std::string amount = std::to_string(price);
    // With a price of 30, a player who has 30 spice sees "30", and one who has 29 sees "#O30##".
    NextTasksButton->SetText(L10N::Format(Texts::ChangeTasksSpice.Text(),
                                          {Holder::UserInfo->spice >= price ? amount : Coloured("O", amount)}));
}

void UIFormSquadTasks::SetupContent(bool hasActiveTask) {
    // RefreshTaskInfoPlate reads this to decide whether AcceptButton may show.
    _activeTasksFormMode = hasActiveTask;
    DisableLogicalGroup(hasActiveTask ? NoActiveTaskContentId : ActiveTaskContentId);
    EnableLogicalGroup(hasActiveTask ? ActiveTaskContentId : NoActiveTaskContentId);
}

// ShowHideTaskInfoPlate fades the same group, so whoever changes one of the two has to mind the
// other.
void UIFormSquadTasks::SetActiveBottomButtons(bool active) {
    SetShown(ButtonsLayout, active);
}

// ---- The chosen task

void UIFormSquadTasks::RefreshTaskInfoPlate(const Ref<SquadTaskItemData>& data) {
    // Kept for CompleteRejectClicked, which acts on the task that the plate shows.
    _taskInfoPlateData = data;
    ShowText(TaskFullName, data->GetFullName());
    ShowText(TaskDescription, data->GetDescription());
    if (TaskIcon) FormUtility::SetImageFromAtlas(TaskIcon.Get(), data->IconId);

    const bool isActive = data->IsActive(), isExpired = data->IsExpired(), isCompleted = data->IsCompleted();
    const int32_t target = data->TargetValue; // Only the active task counts on; a completed one has reached it.
    const int32_t counted =
        isCompleted && !isActive && !isExpired ? target : SquadTasksHelper::GetActiveTaskProgress(data->PlayerName);
    // Progress beyond the target is cut off: 130 of 100 shows as 100. The inner max keeps the
    // upper bound from falling below 0, which std::clamp requires.
    const int32_t progress = std::clamp(counted, 0, std::max(0, target));
    // 30 of 120 fills a quarter of the bar. A target below 1 gives a full bar and avoids a
    // division by zero.
    if (ProgressBarHelper) // Its first value may come before the form has its size.
        ProgressBarHelper->SetValueIgnoreTreshold(
            target < 1 ? 1 : static_cast<float>(progress) / static_cast<float>(target));
    ShowText(TaskProgress, TextHelper::ToDigitNumber(progress) + "/" + TextHelper::ToDigitNumber(target));

    SetShown(StatusLayout, isActive || isExpired || isCompleted);
    // If several states hold, active goes before expired and expired before completed. If none
    // holds, the text is set all the same, but its layout is hidden.
    ShowText(StatusCounter, (isActive ? Texts::Active : isExpired ? Texts::Expired : Texts::Completed).Text());

    if (CompleteRejectButton) {
        // One button serves both ends of a task: it collects once the target is reached and
        // rejects until then.
        const bool canCollect = data->ProgressMaxed();
        CompleteRejectButton->SetText((canCollect ? Texts::Complete : Texts::Reject).Text());
        CompleteRejectButton->SetStyle(canCollect ? CompleteRejectButtonNormalStyle : CompleteRejectButtonRejectStyle);
    }
    ShowTime(*data);
    ShowText(RewardLabel, Texts::Reward.Text());
    ShowText(RewardCounter, L10N::Format(Texts::PointsCountFormat.Text(), {std::to_string(data->Points)}));
    // A task can't be accepted while the form is in active mode, nor once it is completed.
    SetShown(AcceptButton, !_activeTasksFormMode && !isCompleted);
    ShowHideTaskInfoPlate(true);
}

// An active task shows the time until its end; any other, an expired one included, shows its whole
// configured duration.
void UIFormSquadTasks::ShowTime(const SquadTaskItemData& data) {
    if (data.IsActive()) {
        ShowText(TaskTimeTillLabel, Texts::TimeTillEnd.Text());
        const std::string till = std::to_string(SquadTasksHelper::GetActiveTaskAt(data.PlayerName));
        if (TaskTimeTillCounter) TaskTimeTillCounter->SetEmptyTimeFormatStrings();
        // The end time itself goes into the text between marks, for example "#@5000##", not a
        // finished duration. OnTimePassed waits for this same counter.
        return ShowText(TaskTimeTillCounter, "#@" + till + "##");
    }
    ShowText(TaskTimeTillLabel, Texts::TaskDuration.Text());
    ShowText(TaskTimeTillCounter, FormUtility::FormatSecondsTwoMaxNoZeros(data.TaskDuration, /*fullName=*/false,
                                                                          /*includeSeconds=*/true));
}

void UIFormSquadTasks::ShowHideTaskInfoPlate(bool show) {
    Fade(TaskInfoPlate, show);
    Fade(ButtonsLayout, show);
}

// Null clears the selection and hides the plate, as does a row without a task.
void UIFormSquadTasks::SelectItem(Row* item) {
    _selectedSquadTaskItemWidget = item;
    for (const Handle<Row>& one : DifficultiesItems) one->SetSelected(one.Get() == item);
    const Ref<SquadTaskItemData> task = item ? item->Task() : nullptr;
    if (task)
        RefreshTaskInfoPlate(task);
    else
        ShowHideTaskInfoPlate(false);
}

// With false and true the button looks grey but still takes clicks, so a listener can tell why it
// won't do. With false and false it is grey and dead.
void UIFormSquadTasks::ControlApplyButtonInteractable(bool interactable, bool onlyGrayScale) {
    if (!AcceptButton) return;
    AcceptButton->SetInteractable(interactable || onlyGrayScale);
    UIExtentions::SetGrayScale(AcceptButton.Get(), !interactable);
}

void UIFormSquadTasks::AcceptClicked() {
    // The code sent is that of the chosen difficulty, not that of the header above it.
    const Ref<SquadTaskItemData> task = _selectedSquadTaskItemWidget ? _selectedSquadTaskItemWidget->Task() : nullptr;
    if (task) InvokeUIAction(AcceptClickedEvent, task->Code);
}

void UIFormSquadTasks::CompleteRejectClicked() {
    if (!_taskInfoPlateData) return;
    // Progress is asked again at the click, so the action follows the state of that moment and not
    // the one when the button got its text.
    InvokeUIAction(_taskInfoPlateData->ProgressMaxed() ? CompleteClickedEvent : RejectClickedEvent,
                   _taskInfoPlateData->Code);
}

// ---- The row of tasks, a page at a time

void UIFormSquadTasks::RefreshTasks(Tasks data, int32_t activeEasyTaskCode) {
    _tasks = std::move(data);
    ShowText(TaskHeaderLabel, activeEasyTaskCode == 0 ? std::string(Texts::ChooseTask.Text())
                                                      : Coloured("B", Texts::CurrentTask.Text()));
    const auto active = std::ranges::find(_tasks, activeEasyTaskCode, &SquadTaskItemData::Code);
    if (activeEasyTaskCode != 0 && active != _tasks.end()) {
        const auto index = static_cast<int32_t>(active - _tasks.begin());
        // The page moves only if the active task isn't on it, and then starts with that task. With
        // three headers and page start 0, a task at index 4 makes 4 the new start, so starts
        // needn't be multiples of three.
        if (index < _currentIndex || index >= _currentIndex + std::ssize(TasksHeaders)) _currentIndex = index;
    }
    RefreshTasksHeaders(_currentIndex, activeEasyTaskCode);
}

// HasNextPage reads _currentIndex and not startIndex, so callers must store the new index before
// they call this. At least one header is needed once there are tasks.
void UIFormSquadTasks::RefreshTasksHeaders(int32_t startIndex, int32_t activeEasyTaskCode) {
    for (const Handle<UITaskHeaderItem>& header : TasksHeaders) SetShown(header, !_tasks.empty());
    if (_tasks.empty()) return ShowHideTaskInfoPlate(false);
    SetShown(PreviousButton, startIndex > 0);
    SetShown(NextButton, HasNextPage());
    for (size_t place = 0; place < TasksHeaders.size(); ++place) {
        UITaskHeaderItem& header = *TasksHeaders[place];
        // The remainder wraps a short page round to the beginning: with five tasks and three
        // headers, start 3 shows tasks 3, 4 and 0. With fewer tasks than headers, a task appears
        // more than once.
        const Ref<SquadTaskItemData>& task = _tasks[(static_cast<size_t>(startIndex) + place) % _tasks.size()];
        header.Refresh(task);
        const bool isActive = activeEasyTaskCode > 0 && task->Code == activeEasyTaskCode;
        // While a task runs no header takes clicks, not even its own, and the others are greyed.
        // With code 0 all are coloured and open.
        header.SetGrayscaleInteractable(activeEasyTaskCode > 0 && !isActive, activeEasyTaskCode == 0);
        if (isActive) _selectedItem = &header;
    }
    // The selection is a header widget, not a task. Turning a page therefore keeps the place that
    // was chosen, now with another task in it.
    if (!_selectedItem)
        _selectedItem = TasksHeaders.front();
    else if (!_selectedItem->GetSceneObject().ActiveSelf())
        _selectedItem = TasksHeaders.back();
    _selectedItem->SetSelected(true);
}

void UIFormSquadTasks::PreviousClicked() {
    if (_tasks.empty()) return;
    // A start of 2 with three headers would give -1, so it stops at 0.
    _currentIndex = std::max(0, _currentIndex - static_cast<int32_t>(TasksHeaders.size()));
    RefreshTasksHeaders(_currentIndex, 0);
}

bool UIFormSquadTasks::HasNextPage() const {
    return _currentIndex + std::ssize(TasksHeaders) < std::ssize(_tasks) - 1;
}

void UIFormSquadTasks::NextClicked() {
    // Guards the index as well as the button's visibility does, in case the click comes while the
    // button is not in step.
    if (!HasNextPage()) return;
    _currentIndex += static_cast<int32_t>(TasksHeaders.size());
    RefreshTasksHeaders(_currentIndex, 0);
}

void UIFormSquadTasks::RefreshTasksByDifficulties(const Ref<SquadTaskItemData>& easy,
                                                  const Ref<SquadTaskItemData>& normal,
                                                  const Ref<SquadTaskItemData>& hard, Difficulty activeTaskDifficulty) {
    const Ref<SquadTaskItemData> tasks[] = {easy, normal, hard};
    // Rows and tasks are paired by place and the shorter of the two ends the loop, so fewer than
    // three rows will do.
    for (size_t place = 0; place < DifficultiesItems.size() && place < std::size(tasks); ++place) {
        Row& item = *DifficultiesItems[place];
        item.Refresh(tasks[place]);
        // The match uses the row's own Difficulty while the task came by place, so the rows must
        // be listed in the order easy, normal, hard.
        const bool isActive = item.Difficulty == activeTaskDifficulty;
        if (isActive) _selectedSquadTaskItemWidget = &item;
        const bool isFree = activeTaskDifficulty == Difficulty::None;
        // With a Normal task running, the easy and hard rows turn grey, the normal one keeps its
        // colours and none can be clicked.
        item.SetGrayscaleInteractable(!isFree && !isActive, isFree);
    }
    if (DifficultiesItems.empty()) return;
    // A row chosen earlier stays chosen when the tasks change; the first one is taken only if
    // there was none.
    if (!_selectedSquadTaskItemWidget) _selectedSquadTaskItemWidget = DifficultiesItems.front();
    // Reported in the same way as a click. The plate isn't refreshed here; that takes a call of
    // SelectItem.
    InvokeUIAction(TaskItemClickedEvent, _selectedSquadTaskItemWidget.Get());
}

} // namespace orvanta
