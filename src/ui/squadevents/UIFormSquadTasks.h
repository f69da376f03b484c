/*
 * Declares the form of squad tasks and the row it uses for each difficulty. A row raises one
 * static event with itself as argument, and the form passes it on as a UI action with a pointer to
 * the row. Codes of tasks leave the form only through the accept, reject and complete actions.
 * Between calls the form keeps the list of tasks, where its page starts and what is selected, so a
 * refresh can restore the player's place.
 */
#pragma once

#include "ui/forms/UIForm.h"
#include "ui/scroll/UIScrollItem.h"
#include "ui/squadevents/SquadTaskItemData.h"

namespace orvanta {

class CanvasGroup;
class Image;
class UIProgressTileMotionHelper;
class UITaskHeaderItem;
class ZOBtnStyle;
class ZO_Btn;
class ZoText;

class UISquadTaskItemWidget : public UIScrollItem { // one difficulty of the task that is chosen
public:
    ~UISquadTaskItemWidget() override;
    // One event for all rows: a listener learns from the argument which was clicked.
    inline static Event<UISquadTaskItemWidget&> OnItemClickedEvent;

    Handle<CanvasGroup> RootCanvasGroup, Selection;
    Handle<ZoText> PointsCounterText, DifficultyText;
    Handle<Image> CompletedImage;
    // Belongs to the row and not to its task. Refresh doesn't copy it from the data, so it has to
    // fit the task that the row is given.
    SquadTaskItemData::Difficulty Difficulty = SquadTaskItemData::Difficulty::Easy;
    int32_t Points = 0;

    // Can be null, before the first Refresh for instance, so callers check it.
    Ref<SquadTaskItemData> Task() const { return As<SquadTaskItemData>(ScrollItemData); }
    void Refresh(const Ref<IScrollItemData>& data) override;
    void SetSelected(bool selected);
    void SetGrayscaleInteractable(bool grayScale, bool interactable);
    void ItemClick() { OnItemClickedEvent(*this); }

private:
    void SetupDifficulty();
    BOOST_DESCRIBE_CLASS(UISquadTaskItemWidget, (UIScrollItem),
                         (RootCanvasGroup, Selection, PointsCounterText, DifficultyText, CompletedImage, Difficulty,
                          ItemClick),
                         (), ())
};

// The tasks of a squad event: a task's head is chosen, then how hard it should be, and the plate tells the rest. While
// a task runs it alone can be looked at.
class UIFormSquadTasks : public UIForm {
public:
    using Difficulty = SquadTaskItemData::Difficulty;
    using Tasks = std::vector<Ref<SquadTaskItemData>>;

    ~UIFormSquadTasks() override;
    void OnCreate() override;
    void OnRemoved() override;
    void OnEnable() override;

    // TimeBecameInThePastEvent is raised both for the task's end and for the next refresh, without
    // telling which.
    UIAction<> CloseEvent, ChangeTasksClickedEvent, TimeBecameInThePastEvent;
    UIAction<UISquadTaskItemWidget*> TaskItemClickedEvent;
    UIAction<UITaskHeaderItem*> TaskHeaderItemClickedEvent, TaskHeaderItemSelectedEvent;
    // Accept takes its code from the selected row, the other two from the task on the plate.
    UIAction<int32_t> AcceptClickedEvent, RejectClickedEvent, CompleteClickedEvent; // the task's code

    Handle<ZoText> TitleSprite, LimitCounter, CurrentTaskLabel, TaskFullName, TaskDescription, TaskProgress,
        StatusLabel, StatusCounter, TaskTimeTillLabel, TaskTimeTillCounter, RewardLabel, RewardCounter, TaskHeaderLabel,
        TaskDifficultiesLabel, AvalableFreeChangesCouner, NextRefreshTimeCounter;
    Handle<CanvasGroup> TaskInfoPlate, ButtonsLayout;
    Handle<SceneObject> StatusLayout, PreviousButton, NextButton; // the last two turn the pages of the tasks
    Handle<Image> TaskIcon;
    Handle<Transform> RewardAnimiationMarker; // Points that were earned fly from here.
    Handle<ZO_Btn> AcceptButton, CompleteRejectButton, NextTasksButton;
    Handle<ZOBtnStyle> CompleteRejectButtonNormalStyle, CompleteRejectButtonRejectStyle;
    std::string NoActiveTaskContentId, ActiveTaskContentId; // logical groups
    // Its size is also the step of PreviousClicked and NextClicked.
    std::vector<Handle<UITaskHeaderItem>> TasksHeaders;     // as many as a page has
    std::vector<Handle<UISquadTaskItemWidget>> DifficultiesItems;
    Handle<UIProgressTileMotionHelper> ProgressBarHelper;

    void RefreshTaskContentCounters();
    void SetupContent(bool hasActiveTask);
    void SetActiveBottomButtons(bool active);
    // our picks between two wordings, one for the player's own tasks and one for those of somebody
    // else.
    void SetLimitCounter(int32_t value, int32_t maxValue, bool our);
    void SetPlayerName(std::string name); // "": the player himself
    void RefreshTaskInfoPlate(const Ref<SquadTaskItemData>& data);
    // The code has to be one of data's. Another positive code would grey all headers and mark
    // none.
    void RefreshTasks(Tasks data, int32_t activeEasyTaskCode); // 0: none runs
    void RefreshTasksByDifficulties(const Ref<SquadTaskItemData>& easy, const Ref<SquadTaskItemData>& normal,
                                    const Ref<SquadTaskItemData>& hard, Difficulty activeTaskDifficulty);
    // The rows' highlight and the plate change together here, so use this rather than
    // RefreshTaskInfoPlate for a new selection.
    void SelectItem(UISquadTaskItemWidget* item);
    void ControlApplyButtonInteractable(bool interactable, bool onlyGrayScale);
    void ShowHideTaskInfoPlate(bool show);

    void Close() { InvokeUIAction(CloseEvent); }
    void AcceptClicked();
    void CompleteRejectClicked();
    void NextTasksButtonClicked() { InvokeUIAction(ChangeTasksClickedEvent); }
    void PreviousClicked();
    void NextClicked();

private:
    void ControlTitle();
    void ShowTime(const SquadTaskItemData& data);
    // Measured from _currentIndex, with the number of headers as the page's length.
    bool HasNextPage() const;
    void RefreshTasksHeaders(int32_t startIndex, int32_t activeEasyTaskCode);
    void OnItemClicked(UISquadTaskItemWidget& item);
    void OnHeaderClicked(UITaskHeaderItem& header);
    void OnHeaderSelected(UITaskHeaderItem& header);
    void OnTimePassed(ZoText& text);

    // Used for the title alone; progress and state are asked under the PlayerName in each task.
    std::string _playerName;
    // Stays set when the plate is hidden, and null only until the first task is shown.
    Ref<SquadTaskItemData> _taskInfoPlateData;
    bool _activeTasksFormMode = false;
    Tasks _tasks;
    // The index in _tasks that the first header shows, not a page number. RefreshTasks keeps it
    // unless the active task lies outside the page.
    int32_t _currentIndex = 0;
    // Points to a widget whose task changes with the page, so it says which place is chosen.
    Handle<UITaskHeaderItem> _selectedItem;
    // Null after SelectItem(nullptr); AcceptClicked does nothing then.
    Handle<UISquadTaskItemWidget> _selectedSquadTaskItemWidget;

    BOOST_DESCRIBE_CLASS(UIFormSquadTasks, (UIForm),
                         (TitleSprite, LimitCounter, CurrentTaskLabel, TaskFullName, TaskDescription, TaskProgress,
                          StatusLabel, StatusCounter, TaskTimeTillLabel, TaskTimeTillCounter, RewardLabel,
                          RewardCounter, TaskHeaderLabel, TaskDifficultiesLabel, AvalableFreeChangesCouner,
                          NextRefreshTimeCounter, TaskInfoPlate, ButtonsLayout, StatusLayout, PreviousButton,
                          NextButton, TaskIcon, RewardAnimiationMarker, AcceptButton, CompleteRejectButton,
                          NextTasksButton, CompleteRejectButtonNormalStyle, CompleteRejectButtonRejectStyle,
                          NoActiveTaskContentId, ActiveTaskContentId, TasksHeaders, DifficultiesItems,
                          ProgressBarHelper, Close, AcceptClicked, CompleteRejectClicked, NextTasksButtonClicked,
                          PreviousClicked, NextClicked),
                         (), ())
};

} // namespace orvanta
