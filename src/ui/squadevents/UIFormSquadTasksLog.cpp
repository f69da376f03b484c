/*
 * Lists a squad's members with their points and, for the selected one, the tasks he has taken.
 * RefreshSquadMembersScroll takes in the members, sums their points for the header and ends in
 * Select, which raises ShowPlayerActivityEvent; the tasks themselves come back through
 * RefreshActivityScroll. Clicks on a row, its watch button or its menu are traced back to the
 * row's item and passed on as UI actions. The menu acts on the selected member, so opening it
 * selects its row first.
 */
#include "ui/squadevents/UIFormSquadTasksLog.h"

#include "config/ConfigConstants.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormSquadControlConstants.h"
#include "config/texts/FormSquadTasksConstants.h"
#include "config/texts/FormSquadTasksLogConstants.h"
#include "config/texts/FormSquadTasksRankConstants.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "features/squad/OnlineStateManager.h"
#include "features/squadevents/SquadTasksHelper.h"
#include "localisation/L10N.h"
#include "localisation/TextHelper.h"
#include "platform/account/UserInfo.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/SquadInfo.h"
#include "sync/records/SquadMember.h"
#include "tools/chain/Wiring.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/Shown.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/squad/BadgeWidgetHelper.h"
#include "ui/squad/UIBadgeWidget.h"
#include "ui/text/ZoText.h"
#include "ui/widgets/UIButtonsMenu.h"

namespace orvanta {

using Form = UIFormSquadTasksLog;
using Texts = GlobalConstants::FormSquadTasksConstants;
using LogTexts = GlobalConstants::FormSquadTasksLogConstants;
using SquadTexts = GlobalConstants::FormSquadControlConstants;

static const Registered<UISquadTasksActivityWidget> activityRow;
static const Registered<UISquadTasksLogMemberWidget> memberRow;
static const Registered<Form> form;

// ---- A member's tasks

Ref<ActivityData> ActivityData::GetTaskItemData(const SquadMember& member, const Dictionary& taskConfig,
                                                std::string_view fakeNameForOnline) {
    const auto number = [&](const char* key, int32_t missing) {
        return DictionaryUtils::GetIntOrDefault(&taskConfig, key, missing);
    };
    auto data = New<ActivityData>();
    // The name under which the task's state is asked later, which can differ from the one the
    // member shows.
    data->PlayerName = fakeNameForOnline.empty() ? member.name : std::string(fakeNameForOnline);
    // Without a type the task counts as Easy, which is 1.
    data->Difficulty = SquadTaskItemData::Difficulty(number("type", 1));
    data->TaskCode = number("code", 0);
    data->RewardPoints = number("points", 0);
    data->TargetValue = number("target", 0);
    data->TaskNameKey = taskConfig["title"].ToText();
    data->TaskDescriptionKey = taskConfig["desc"].ToText();
    data->IconId = taskConfig["icon_id"].ToText();
    return data;
}

std::string ActivityData::GetFullName() const {
    return L10N::GetLocalizedL10NInfo(TaskNameKey);
}

std::string ActivityData::GetDescription() const {
    return L10N::Format(TaskDescriptionKey, {std::to_string(TargetValue)});
}

bool ActivityData::IsActiveTask() const {
    // A configuration without a code reads as 0, and the first test keeps that from matching a
    // player who has no active task.
    return TaskCode >= 1 && SquadTasksHelper::GetActiveTask(PlayerName) == TaskCode;
}

// IsActiveTask alone stays true after the time has run out, so the clock decides between running
// and expired.
bool ActivityData::IsRunning() const {
    return IsActiveTask() && Holder::SyncQueue->ServerTimeSec() < SquadTasksHelper::GetActiveTaskAt(PlayerName);
}

UISquadTasksActivityWidget::~UISquadTasksActivityWidget() = default;

void UISquadTasksActivityWidget::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    const Ref<ActivityData> task = As<ActivityData>(data);
    if (!task) return;
    // A row is either for the present task or for a past one, and only the present one can turn
    // out to be missing.
    const bool isPresent = task->ActiveTaskDisplayData;
    const bool isOver = isPresent && SquadTasksHelper::TournamentCompleted();
    // Past tasks show in any case. The present one needs a tournament that still goes on and a
    // task that is still the active one; otherwise a label tells which of the two is wanting.
    const bool hasTask = !isPresent || (!isOver && task->IsActiveTask());
    SetShown(Normal, hasTask);
    ShowText(NoActiveTaskLabel,
             isOver ? GlobalConstants::FormSquadTasksRankConstants::TournamentIsOver.Text()
                    : Texts::NoActiveTask.Text(),
             !hasTask);
    if (!hasTask) return;
    using Difficulty = SquadTaskItemData::Difficulty;
    FormUtility::SetImageFromAtlas(TaskIcon.Get(), task->IconId);
    ShowText(TaskName, task->GetFullName());
    ShowText(TaskDescription, task->GetDescription());
    ShowText(DifficultyText, (task->Difficulty == Difficulty::Hard     ? Texts::Hard
                              : task->Difficulty == Difficulty::Normal ? Texts::Normal
                                                                       : Texts::Easy)
                                 .Text());
    ShowText(CurrentTaskLabel, Texts::CurrentTask.Text(), isPresent);
    const auto showState = [&](const auto& text, const Handle<ZoFontStyle>& style) {
        TaskState->SetZoFontStyle(style);
        TaskState->SetText(text.Text());
    };
    // A past task is called completed without asking the clock.
    if (!isPresent)
        showState(Texts::Completed, TaskStateCompletedFontStyle);
    else if (task->IsRunning())
        showState(Texts::Running, TaskStateRunningFontStyle);
    else
        showState(Texts::Expired, TaskStateExpiredFontStyle);
    // A reward of 50 shows as "+50", but only once the task is recorded as completed, so a running
    // task promises nothing here.
    ShowText(PointsCounter, "+" + std::to_string(task->RewardPoints),
             task->RewardPoints > 0 && SquadTasksHelper::TaskWasCompleted(task->PlayerName, task->TaskCode));
}

// ---- A member

UISquadTasksLogMemberWidget::~UISquadTasksLogMemberWidget() = default;

void UISquadTasksLogMemberWidget::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    const auto shown = As<SquadTasksLogRowData>(data);
    if (!shown) return;
    // Tasks and points are looked up under this name, while the row shows user->name. The two must
    // not be swapped.
    const std::string record = shown->Item->GetFakeNameForOnline();
    const auto done = SquadTasksHelper::GetCompletedTasks(record);
    SetShown(SelectedBackground, shown->IsSelected);
    SetShown(Online, shown->Item->user->online_status);
    SetShown(WatchIcon, shown->Item->user->LiveReplayIsAvailable());
    ShowText(CounterPositionSprite, std::to_string(shown->Place));
    ShowText(CounterLevelSprite, TextHelper::ToDigitNumber(shown->Item->user->level));
    ShowText(PlayerName, shown->Item->user->name);
    const auto role = SquadMemberRole(shown->Item->user->type);
    // Only the two higher roles are named; for the rest the label is hidden.
    ShowText(Role, L10N::GetLocalizedEnumTypeValueSquadMemberRole(role),
             role == SquadMemberRole::commander || role == SquadMemberRole::sergeant);
    // The player's own row gets no menu.
    SetShown(MenuButton, !Holder::UserInfo->CheckOurNameOrUid(shown->Item->user->name));
    // The list can be missing, which counts as 0 tasks.
    ShowText(Tasks, std::string(LogTexts::Tasks.Text()) + ": " + std::to_string(done ? done->size() : 0));
    ShowText(CounterPoints, TextHelper::ToDigitNumber(SquadTasksHelper::GetPoints(record)));
}

// ---- The form

UIFormSquadTasksLog::~UIFormSquadTasksLog() = default;

void UIFormSquadTasksLog::OnCreate() {
    UIForm::OnCreate();
    // Set once at creation and not on each enabling, so the name that SetSelectedPlayerName adds
    // survives when the form is hidden and shown again.
    ShowText(LastActivityLabel, LogTexts::LastActivity.Text());
    ShowText(SquadMembersLoadingTextSprite, GlobalConstants::DialogStrings::Loading.Text());
}

void UIFormSquadTasksLog::OnEnable() {
    UIForm::OnEnable();
    ShowText(TitleSprite, LogTexts::Title.Text());
    Listen(true);
}

// Undoes what OnEnable wired; the pair keeps handlers from piling up when the form is enabled
// repeatedly.
void UIFormSquadTasksLog::OnDisable() {
    Listen(false);
    UIForm::OnDisable();
}

// The same calls connect or disconnect, depending on the flag, so both directions cover the same
// events.
void UIFormSquadTasksLog::Listen(bool listen) {
    const Wiring wire(this, listen);
    for (UIScrollList* list : {SquadMembersScroll.Get(), ActivityScroll.Get()}) {
        wire(list->ScrollMoved, &Form::OnListMoved);
        wire(list->MouseWheelHappend, &Form::OnListTouched);
    }
}

void UIFormSquadTasksLog::OnListMoved(UIScrollList& list) {
    // Lists also move without a finger on them, and that shouldn't close the menu. The mouse wheel
    // has an event of its own, since it is no drag.
    if (list.Dragging()) OnListTouched();
}

void UIFormSquadTasksLog::OnListTouched() {
    ButtonsMenu->Hide(/*animation=*/true);
}

void UIFormSquadTasksLog::RefreshSquadHeader(const SquadInfo& squad, int32_t points) {
    BadgeWidgetHelper::SetupBadge(squad.badge, ConfigConstants::badge_scroll_scale, *SquadHeaderIcon);
    ShowText(SquadHeaderName, squad.name);
    ShowText(SquadHeaderLevel, std::to_string(squad.lvl));
    SetShown(SquadHeaderLevelBack, ConfigConstants::show_squads_level == 1);
    ShowText(SquadHeaderPoints, TextHelper::ToDigitNumber(points));
}

// Rebuilds the whole member list and ends by selecting somebody, so each call with members also
// raises ShowPlayerActivityEvent. Without a squad the header keeps its content.
void UIFormSquadTasksLog::RefreshSquadMembersScroll(const OrderedMap<std::string, Item>& data,
                                                    const Ref<SquadInfo>& squad) {
    std::vector<Item> items;
    int32_t points = 0;
    for (const auto& [key, item] : data) {
        // Everything below relies on user and online being there and on the name, so incomplete
        // entries drop out and add no points.
        if (!item || !item->user || !item->online || item->user->name.empty()) continue;
        const std::string record = item->GetFakeNameForOnline();
        // Keep this before GetPoints, which is given only the name and not the state. A state
        // without a version counts as version 0.
        OnlineStateManager::Instance().UpdateOnlineState(
            record, item->online, DictionaryUtils::GetIntOrDefault(item->online.get(), "version", 0), /*force=*/true);
        // Members with 120 and 80 points put 200 in the header.
        points += SquadTasksHelper::GetPoints(record);
        items.push_back(item);
    }
    // Sorting comes before the rows are made, as a member's place is taken from his position.
    SquadTasksJournalItem::SortSquadTaslsMembersLogData(items, /*fakeOnlineNames=*/true);
    if (squad) RefreshSquadHeader(*squad, points);
    // Hidden even if no member is left, because loading is over either way.
    SetShown(SquadMembersLoadingTextSprite, false);
    _squadMembersScrollItemData.clear();
    for (const Item& item : items) {
        _squadMembersScrollItemData.push_back(New<SquadTasksLogRowData>(item));
        // The row is already in the list when its size is read, so places start at 1.
        _squadMembersScrollItemData.back()->Place = static_cast<int32_t>(_squadMembersScrollItemData.size());
    }
    // The selection isn't cleared, so the same member is found again if a later refresh brings him
    // back.
    if (items.empty()) {
        SquadMembersScroll->Clear();
        return ActivityScroll->Clear();
    }
    const auto isChosen = [&](const Item& item) {
        // Compared by name, since a refresh may bring new objects for the same members.
        return _selectedItemInfo && item->user->name == _selectedItemInfo->user->name;
    };
    const auto chosen = std::ranges::find_if(items, isChosen);
    // If the selected member is gone, the first in the sorted order takes his place.
    Select(chosen == items.end() ? items.front() : *chosen);
}

void UIFormSquadTasksLog::Select(const Item& item) {
    _selectedItemInfo = item;
    // Exactly this item is marked, so it has to come from the rows' own data.
    for (const auto& member : _squadMembersScrollItemData) member->IsSelected = member->Item == item;
    // The list is refreshed because the highlight lives in the row data and is only read in the
    // row's Refresh.
    SquadMembersScroll->Refresh({_squadMembersScrollItemData.begin(), _squadMembersScrollItemData.end()});
    InvokeUIAction(ShowPlayerActivityEvent, item);
}

void UIFormSquadTasksLog::RefreshActivityScroll(const std::vector<Ref<ActivityData>>& data) {
    // An empty list is cleared rather than refreshed with nothing.
    if (data.empty())
        ActivityScroll->Clear();
    else
        ActivityScroll->Refresh({data.begin(), data.end()});
}

void UIFormSquadTasksLog::SetSelectedPlayerName(std::string_view name) {
    // For Ann the heading becomes its usual text followed by ": Ann".
    ShowText(LastActivityLabel, std::string(LogTexts::LastActivity.Text()) + ": " + std::string(name));
}

// Gives null for a missing row or foreign data, which spares the click handlers their own checks.
static UIFormSquadTasksLog::Item ItemOf(const UISquadTasksLogMemberWidget* row) {
    const auto data = row ? As<SquadTasksLogRowData>(row->ScrollItemData) : nullptr;
    return data ? data->Item : nullptr;
}

void UIFormSquadTasksLog::RowClicked(Component* row) {
    ButtonsMenu->Hide(/*animation=*/true);
    const Item item = ItemOf(dynamic_cast<UISquadTasksLogMemberWidget*>(row));
    // A click on the selected row only closes the menu, without asking for the same tasks again.
    if (item && item != _selectedItemInfo) Select(item);
}

void UIFormSquadTasksLog::WatchClicked(Component* button) {
    // The button sits somewhere inside a row, so the row is searched for among its parents.
    // Watching doesn't change the selection.
    if (const Item item = ItemOf(FormUtility::FindParentObject<UISquadTasksLogMemberWidget>(button)))
        InvokeUIAction(OnWatchEvent, item);
}

void UIFormSquadTasksLog::MenuClicked(Component* button) {
    const auto* row = FormUtility::FindParentObject<UISquadTasksLogMemberWidget>(button);
    const Item item = ItemOf(row);
    // Also covers a row that wasn't found, which is why row can be used below without a check.
    if (!item) return;
    // MenuItemClicked knows the member only through the selection, so it must be set before the
    // menu opens.
    Select(item);
    ButtonsMenu->SetupButtonsWithAutoAlignment(row->GetComponent<RectTransform>(), SquadMembersScroll.Get(),
                                               {SquadTexts::VisitCommand, SquadTexts::Profile}, /*pinToEdges=*/true);
    ButtonsMenu->Show();
}

void UIFormSquadTasksLog::MenuItemClicked(Component* sender) {
    // Entries are told apart by their caption, so these comparisons and the list in MenuClicked
    // have to use the same texts. The caption is read before the menu is hidden.
    const std::string entry = sender->GetComponent<ZO_Btn>()->ContentString;
    ButtonsMenu->Hide(/*animation=*/false);
    if (!_selectedItemInfo) return;
    if (entry == SquadTexts::VisitCommand.Text()) return InvokeUIAction(OnVisitEvent, _selectedItemInfo);
    if (entry == SquadTexts::Profile.Text()) InvokeUIAction(OnProfileEvent, _selectedItemInfo);
}

} // namespace orvanta
