/*
 * Shows squad members in one list and a member's tasks in a second one. SquadTasksLogRowData wraps
 * a journal item for a member row, while ActivityData describes one task; both travel to their
 * widgets as IScrollItemData, which the overridden Refresh methods receive. Data enters the form
 * through its two Refresh methods, and a member's journal item leaves it as the argument of the
 * UIAction events.
 */
#pragma once

#include "sync/records/SquadEvent.h"
#include "ui/forms/UIForm.h"
#include "ui/scroll/UIScrollItem.h"
#include "ui/squadevents/SquadTaskItemData.h"

namespace orvanta {

class Image;
class SquadInfo;
class UIBadgeWidget;
class UIButtonsMenu;
class UIScrollList;
class ZoFontStyle;
class ZoText;

class ActivityData : public RefCounted, public IScrollItemData { // one task of a member: the present one, or a done one
public:
    // The name is empty for any task, so rows of this kind cannot be told apart by it.
    std::string Name() const override { return {}; }
    std::string PlayerName; // under which his record of the journal is kept
    std::string TaskNameKey, TaskDescriptionKey, IconId;
    int32_t TaskCode = 0, RewardPoints = 0, TargetValue = 0;
    bool ActiveTaskDisplayData = false; // what he works on now, if anything
    SquadTaskItemData::Difficulty Difficulty = SquadTaskItemData::Difficulty::Easy;

    static Ref<ActivityData> GetTaskItemData(const SquadMember& member, const Dictionary& taskConfig,
                                             std::string_view fakeNameForOnline);
    std::string GetFullName() const;
    std::string GetDescription() const;
    bool IsActiveTask() const;
    bool IsRunning() const;
    // Only an active task can expire. Active and not running gives true, active and running gives
    // false, and a task that is not active gives false whatever IsRunning says.
    bool IsExpired() const { return IsActiveTask() && !IsRunning(); }
};

class UISquadTasksActivityWidget : public UIScrollItem {
public:
    // The body stays out of the header because Image, ZoText and ZoFontStyle are only forward
    // declared here.
    ~UISquadTasksActivityWidget() override;
    Handle<Image> TaskIcon;
    Handle<ZoText> NoActiveTaskLabel, CurrentTaskLabel, TaskName, TaskDescription, TaskState, DifficultyText,
        PointsCounter;
    Handle<ZoFontStyle> TaskStateRunningFontStyle, TaskStateExpiredFontStyle, TaskStateCompletedFontStyle;
    Handle<SceneObject> Normal; // what a task has
    void Refresh(const Ref<IScrollItemData>& data) override;
    // Boost.Describe knows just the members listed here. A new field compiles without being added,
    // but code that walks the described members will not see it.
    BOOST_DESCRIBE_CLASS(UISquadTasksActivityWidget, (UIScrollItem),
                         (TaskIcon, NoActiveTaskLabel, CurrentTaskLabel, TaskName, TaskDescription, TaskState,
                          DifficultyText, PointsCounter, TaskStateRunningFontStyle, TaskStateExpiredFontStyle,
                          TaskStateCompletedFontStyle, Normal),
                         (), ())
};

class SquadTasksLogRowData : public RefCounted, public IScrollItemData {
public:
    // The item must not be null and must have a user, because Name reads Item->user->name without
    // a check.
    explicit SquadTasksLogRowData(Ref<SquadTasksJournalItem> item) : Item(std::move(item)) {}
    std::string Name() const override { return Item->user->name; }
    // Const, so a row stays with one journal item for its whole life; Place and IsSelected can
    // still change.
    const Ref<SquadTasksJournalItem> Item;
    int32_t Place = 0;
    bool IsSelected = false;
};

class UISquadTasksLogMemberWidget : public UIScrollItem {
public:
    ~UISquadTasksLogMemberWidget() override;
    Handle<SceneObject> SelectedBackground, Online, WatchIcon, MenuButton;
    Handle<ZoText> CounterPositionSprite, CounterLevelSprite, PlayerName, Tasks, Role, CounterPoints;
    void Refresh(const Ref<IScrollItemData>& data) override;
    BOOST_DESCRIBE_CLASS(UISquadTasksLogMemberWidget, (UIScrollItem),
                         (SelectedBackground, Online, WatchIcon, MenuButton, CounterPositionSprite, CounterLevelSprite,
                          PlayerName, Tasks, Role, CounterPoints),
                         (), ())
};

// What each member has done for the squad event.
class UIFormSquadTasksLog : public UIForm {
public:
    using Item = Ref<SquadTasksJournalItem>;

    ~UIFormSquadTasksLog() override;
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

    UIAction<> CloseEvent;
    // The listener gets the whole journal item, so it need not ask the form which member was
    // meant.
    UIAction<Item> OnVisitEvent, OnProfileEvent, OnWatchEvent, ShowPlayerActivityEvent;

    Handle<ZoText> TitleSprite, LastActivityLabel, SquadMembersLoadingTextSprite, SquadHeaderName, SquadHeaderLevel,
        SquadHeaderPoints;
    Handle<UIBadgeWidget> SquadHeaderIcon;
    Handle<SceneObject> SquadHeaderLevelBack;
    Handle<UIScrollList> SquadMembersScroll, ActivityScroll;
    Handle<UIButtonsMenu> ButtonsMenu;

    void RefreshSquadMembersScroll(const OrderedMap<std::string, Item>& data, const Ref<SquadInfo>& squad);
    void RefreshActivityScroll(const std::vector<Ref<ActivityData>>& data);
    void SetSelectedPlayerName(std::string_view name);

    void Close() { InvokeUIAction(CloseEvent); }
    void RowClicked(Component* row);
    void WatchClicked(Component* button);
    void MenuClicked(Component* button);
    void MenuItemClicked(Component* sender);

private:
    void Listen(bool listen);
    void OnListMoved(UIScrollList& list);
    void OnListTouched();
    void RefreshSquadHeader(const SquadInfo& squad, int32_t points);
    void Select(const Item& item);

    // Kept with their own type, so that Item, Place and IsSelected can be reached without a cast
    // from IScrollItemData.
    std::vector<Ref<SquadTasksLogRowData>> _squadMembersScrollItemData;
    // A counted reference, which keeps the journal item alive even if the row that showed it is
    // gone.
    Item _selectedItemInfo;
    // The handlers are described along with the fields, which makes them reachable by name; the
    // private members are left out of the description.
    BOOST_DESCRIBE_CLASS(UIFormSquadTasksLog, (UIForm),
                         (TitleSprite, LastActivityLabel, SquadMembersLoadingTextSprite, SquadHeaderName,
                          SquadHeaderLevel, SquadHeaderPoints, SquadHeaderIcon, SquadHeaderLevelBack,
                          SquadMembersScroll, ActivityScroll, ButtonsMenu, Close, RowClicked, WatchClicked, MenuClicked,
                          MenuItemClicked),
                         (), ())
};

} // namespace orvanta
