/*
 * Fills and steers two lists of quests that stand beside a character. A Refresh first writes
 * display marks into the quests, then hands them to the scroll list, and a line of text tells
 * whether that list is loading or empty. The scroll list may finish its setup before or after
 * OnStart, so both orders lead to OnScrollInitialized. Clicks travel the other way: the id is read
 * from the button's ContentString and goes out with a UIAction. What is subscribed on the scroll
 * list is taken back in OnRemoved.
 */
#include "ui/quests/TaskWidgets.h"

#include "config/texts/FormEarnDeduvasConstants.h"
#include "config/texts/FormSquadTasksRankConstants.h"
#include "config/texts/FormTaskManagerConstants.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Strings.h"
#include "engine/scene/Fields.h"
#include "platform/social/Social.h"
#include "ui/graphics/UIRenderer3D.h"
#include "ui/quests/TaskParts.h"
#include "ui/quests/UITaskItemWidget.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/story/AvatarPicture.h"

namespace orvanta {

using namespace TaskParts;
using EarnTexts = GlobalConstants::FormEarnDeduvasConstants;
using TaskTexts = GlobalConstants::FormTaskManagerConstants;
using RankTexts = GlobalConstants::FormSquadTasksRankConstants;

static const Registered<UITaskListWidget> taskList;
static const Registered<UIAchievementTaskWidget> achievementTasks;
static const Registered<UICommonTaskWidget> commonTasks;

// ---- What both have in common

UITaskListWidget::~UITaskListWidget() = default;

void UITaskListWidget::OnStart() {
    UIBase::OnStart();
    SetTexts();
    if (!AllQuestsScrollList) return;
    AllQuestsScrollList->GetSceneObject().SetActive(true);
    AllQuestsScrollList->ScrollInitialized.Add(this, &UITaskListWidget::OnScrollInitialized);
    if (AllQuestsScrollList->Initialized()) OnScrollInitialized(*AllQuestsScrollList); // The tool was quicker.
}

void UITaskListWidget::OnRemoved() {
    if (AllQuestsScrollList) {
        AllQuestsScrollList->ScrollInitialized.Remove(this, &UITaskListWidget::OnScrollInitialized);
        AllQuestsScrollList->RemoveInvisibleWidgets();
    }
    UIBase::OnRemoved();
}

void UITaskListWidget::OnScrollInitialized(UIScrollList&) {
    TellWhyNothingShows();
}

// Reads AllQuestsScrollList without a null check, so callers must have tested it, as OnStart and
// both Refresh methods do. The text shows while the list is loading, or when it has no data or
// zero items; with three tasks in an initialized list it is hidden.
void UITaskListWidget::TellWhyNothingShows() {
    const bool isLoading = !AllQuestsScrollList->Initialized();
    const auto* quests = AllQuestsScrollList->ItemsData();
    Say(AllQuestsScrollLoadingTextSprite, isLoading ? TaskTexts::LoadingText.Text() : RankTexts::NoData.Text());
    Show(AllQuestsScrollLoadingTextSprite, isLoading || !quests || quests->Count() == 0);
}

void UITaskListWidget::TellQuest(const UIAction<>& action, const ZO_Btn* sender) {
    // A null sender or a ContentString that is no number ends here without an event. ShowButton
    // writes the id as text, so quest 42 comes back from "42" as the number 42.
    if (const auto id = sender ? Strings::ParseInt(sender->ContentString) : std::nullopt)
        InvokeUIAction(action, New<UIEventArgsWithObj>(this, *id));
}

// The quests must carry their header texts and marks before this call. The loading text is worked
// out last, since it depends on the items the list now holds.
void UITaskListWidget::ShowQuests(const Quests& quests) {
    AllQuestsScrollList->Refresh(ScrollItems(quests.begin(), quests.end()));
    TellWhyNothingShows();
}

void UITaskListWidget::ShowAchievements_PureMessage(ZO_Btn*) {
    StaticDependenciesHolder::Social->ShowAchievementsGuiPlatformDependant();
}

// ---- Tasks that earn spice

void UIAchievementTaskWidget::OnStart() {
    UITaskListWidget::OnStart();
    // Left to run on its own; the token ties the loading to the life of this widget.
    ShowAvatar(_npcRenderer, AvatarType::Duru, DestroyToken()).Forget();
}

void UIAchievementTaskWidget::SetTexts() {
    Say(_counterTitle, EarnTexts::CounterTitleText);
    Say(_descriptionText, EarnTexts::DescriptionText);
}

// Clears the texts first, because the quests may be the same objects as in an earlier refresh, in
// another order. Headers are given just when the video quest leads the list: it gets the special
// offer text and the quest after it the second text. A list of one quest has no second to mark.
void UIAchievementTaskWidget::ControlHeaderTexts(const Quests& quests) {
    for (const auto& quest : quests) quest->HeaderCustomText.clear();
    if (quests.empty() || !quests.front()->IsVideoAds()) return;
    quests.front()->HeaderCustomText = EarnTexts::SpecialOfferText;
    if (quests.size() > 1) quests[1]->HeaderCustomText = EarnTexts::GetDeduvaAchText;
}

void UIAchievementTaskWidget::Refresh(const Quests& quests) {
    if (!AllQuestsScrollList) return;
    ControlHeaderTexts(quests);
    ShowQuests(quests);
}

void UIAchievementTaskWidget::ScrollAllQuestsTo(int32_t index) {
    if (AllQuestsScrollList) AllQuestsScrollList->ScrollTo(index, /*smooth=*/true);
}

// ---- Quests and achievements

void UICommonTaskWidget::OnStart() {
    UITaskListWidget::OnStart();
    HearOfArrival();
    InvokeCallbackAnyState(RefreshAvatarEvent.ActionReference());
}

void UICommonTaskWidget::OnRemoved() {
    if (AllQuestsScrollList) AllQuestsScrollList->ScrollToCompleted.Remove(this, &UICommonTaskWidget::OnScrolledTo);
    UITaskListWidget::OnRemoved();
}

void UICommonTaskWidget::SetTexts() {
    Say(_counterTitle, TaskTexts::CounterTitleText);
    Say(_descriptionText, TaskTexts::DescriptionText);
}

void UICommonTaskWidget::OnScrollInitialized(UIScrollList& list) {
    // The base sets the loading text first, so a listener of ScrollInitializedEvent finds it up to
    // date.
    UITaskListWidget::OnScrollInitialized(list);
    InvokeUIAction(ScrollInitializedEvent);
}

void UICommonTaskWidget::OnScrolledTo(UIScrollList&) {
    InvokeCallbackAnyState(ScrolledToEvent.ActionReference());
}

void UICommonTaskWidget::Refresh(const Quests& quests) {
    if (!AllQuestsScrollList) return;
    bool isFirst = true;
    // Marks at most one quest. The && skips the exchange for recommended ones, so the flag is
    // spent on the first that is not: recommended, plain, plain gives false, true, false. Writing
    // false to the others also wipes marks from an earlier order.
    for (const auto& quest : quests)
        quest->first_not_recommended_achievement = !quest->IsRecommended && std::exchange(isFirst, false);
    RefreshCompletedCounter(quests);
    ShowQuests(quests);
}

void UICommonTaskWidget::RowClicked(Component* row) { // It does what its button would do.
    const auto* task = dynamic_cast<const UITaskItemWidget*>(row);
    if (!task) return;
    // This check and the next are independent, so one click on a row can raise both events.
    if (task->WayButton && task->WayButton->GetSceneObject().ActiveSelf()) ShowWayClicked(task->WayButton.Get());
    // What waits until its stars have shone has no button yet.
    const auto quest = As<QuestDetails>(task->ScrollItemData);
    // The id comes from the ContentString of ClaimButton even while that button is hidden. With no
    // ClaimButton, TellQuest raises nothing.
    if (quest && quest->IsUnrewarded() && !quest->Seen) GetRewardClicked(task->ClaimButton.Get());
}

// The first quest speaks for the whole list: 12 stars of 50 read as "12/50", and a total of 0
// hides both title and counter. An empty list leaves the last counter standing.
void UICommonTaskWidget::RefreshCompletedCounter(const Quests& quests) {
    if (quests.empty()) return;
    const int32_t total = quests.front()->TotalAchievementsStars;
    Say(_counterText, Format("{0}/{1}", quests.front()->CurrentTotalAchievementsStars, total));
    // The tasks of an event have no stars.
    for (const Handle<ZoText>& text : {_counterTitle, _counterText}) Show(text, total > 0);
}

// With no avatar passed in, _defaultAvatar is taken. Avatar is set before the loading starts, so
// it can name a figure that is not on screen yet.
void UICommonTaskWidget::RefreshAvatar(std::optional<AvatarType> avatar) {
    if (!supportsAvatar) return;
    Avatar = avatar.value_or(_defaultAvatar);
    UpdateAvatar(Avatar).Forget();
}

Task<> UICommonTaskWidget::UpdateAvatar(AvatarType avatar) {
    // Fetched before the wait, since the widget may be gone after it. The token is asked before
    // the log touches this, so a sheet closed during loading is not reported as an error.
    const CancellationToken life = DestroyToken();
    if (!co_await ShowAvatar(_npcRenderer, avatar, life) && !life.IsCancelled())
        zoLog::Error(this, "UpdateAvatar -> objToRender: null, avatarId: " + DialogsHelper::GetAvatarModelId(avatar));
}

void UICommonTaskWidget::HearOfArrival() {
    // The list is tested before the flag is swapped, so a call without a list does not use up the
    // one subscription.
    if (AllQuestsScrollList && !std::exchange(_subscribedToScrollToCompleted, true))
        AllQuestsScrollList->ScrollToCompleted.Add(this, &UICommonTaskWidget::OnScrolledTo);
}

void UICommonTaskWidget::ScrollToAchievement(int32_t index) {
    HearOfArrival(); // The tool may be quicker than the first frame of this sheet.
    if (AllQuestsScrollList) AllQuestsScrollList->ScrollTo(index, /*smooth=*/true);
}

void UICommonTaskWidget::LockScroll() {
    if (AllQuestsScrollList) AllQuestsScrollList->Lock();
}

void UICommonTaskWidget::UnlockScroll() {
    if (AllQuestsScrollList) AllQuestsScrollList->Unlock();
}

} // namespace orvanta
