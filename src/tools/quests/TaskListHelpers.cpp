/*
 * Runs the claims of two lists of tasks. In CommonTaskHelper, Claim marks the quest and
 * ScrollListToTop moves on to the next reward; ScrolledToHandler marks that one as seen and lets
 * its stars shine, and StarsAnimationCompleted may claim again. The flags updatingIsInProcess,
 * updateFormStarted and ignoreScrolledToHandler keep these steps from overlapping.
 * AchievementTaskHelper claims, then refreshes its list without such a chain. In both,
 * ProcessRequests may close the window, so what follows it must not rely on the helper still being
 * there.
 */
#include "tools/quests/TaskListHelpers.h"

#include "config/ConfigQueryHelpers.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "features/quests/TasksHelper.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"
#include "platform/social/Social.h"
#include "platform/social/SocialConnectionHelper.h"
#include "platform/social/SocialHelpers.h"
#include "sync/commands/QuestActions.h"
#include "tools/chain/ToolForms.h"
#include "tools/hud/MainBuilderTool.h"
#include "tools/quests/QuestControlTool.h"
#include "tools/quests/TaskAnimationHelper.h"
#include "tools/zerg/RuzozBaseTool.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/quests/TaskWidgets.h"
#include "ui/quests/UITaskItemWidget.h"
#include "ui/scroll/UIScrollList.h"

namespace orvanta {

using Sheet = QuestControlTool::LayoutType;

// Rewarded quests get their id plus this number as RecommendedId. Ids 3 and 8 become 16769026 and
// 16769031, so they keep their order among themselves and rank behind small values.
static constexpr int32_t BehindAllOthers = 0xFFDFFF;

static int32_t QuestOf(const UIEventArgs& args) {
    int32_t id = -1;
    UIEventArgsWithObj::GetParamInt(args, id);
    return id;
}

static Ref<QuestDetails> Find(const QuestList& quests, int32_t id) {
    // The search runs from the back, so of two entries with the same id the later one wins. The
    // returned Ref keeps the quest alive even after it is erased from the list.
    const auto found = std::ranges::find(quests.rbegin(), quests.rend(), id, &QuestDetails::Id);
    return found != quests.rend() ? *found : nullptr;
}

static void MarkRewarded(QuestDetails& quest) {
    // This makes IsUnrewarded false, so FindNextReward can't pick the quest a second time.
    quest.Rewarded = true;
    quest.IsRecommended = false;
    quest.RecommendedId = quest.Id + BehindAllOthers;
}

static void UpdateBadge(ToolBase& root, Sheet sheet) {
    if (auto* window = root.FindToolInHierarchy<QuestControlTool>()) window->UpdateUnrewardedIndicator(sheet);
}

// ---- Quests and achievements

CommonTaskHelper::CommonTaskHelper(Ref<ToolBase> parentTool, QuestList& quests, UICommonTaskWidget& widget)
    : _parentTool(std::move(parentTool))
    , _quests(quests)
    , _widget(&widget)
    , _life(CancellationSource::Create()) {}

CommonTaskHelper::~CommonTaskHelper() {
    // The callback given to AnimateStars holds this token and leaves the helper alone once it is
    // cancelled.
    _life.Cancel();
}

void CommonTaskHelper::Refresh() {
    const bool isHome = As<MainBuilderTool>(_parentTool) != nullptr;
    // The way is offered only under MainBuilderTool, because RecommendedAchDialogsTool goes on to
    // its arrow only when that is the active tool. Under another parent HasWay becomes false even
    // if the quest has a dialog.
    for (const Ref<QuestDetails>& quest : _quests)
        quest->HasWay = isHome && Holder::ConfigQueryHelpers->GetConfigRecommendedAchievmentDialogByCode(quest->Id);
    if (_widget) _widget->Refresh(_quests);
}

void CommonTaskHelper::RefreshAvatar(AvatarType avatar) {
    if (_widget) _widget->RefreshAvatar(avatar);
}

void CommonTaskHelper::GetQuestRewardHandler(const UIEventArgs& args) {
    Claim(QuestOf(args));
}

void CommonTaskHelper::Claim(int32_t questId) {
    // The action comes first: if it fails, the quest stays unrewarded and the list as it was.
    if (!_parentTool->ExecuteAction(New<GetQuestRewardAction>(questId), /*showMessage=*/true) || !_widget) return;
    _claimedAt = Time::Real();
    if (const Ref<QuestDetails> quest = Find(_quests, questId)) {
        MarkRewarded(*quest);
        if (quest->Type == QuestType::quest) {
            std::erase(_quests, quest);
        } else if (quest->Type == QuestType::achievement || quest->Type == QuestType::earn_deduva) {
            TaskAnimationHelper().StartAnimation(quest.get(), _widget.Get());
            // With this title FindNextReward looks first for an unseen reward of the same name.
            autoClaimName = quest->Title;
            if (QuestControlTool::IsRootWithTasks(_parentTool.get()))
                Holder::TasksHelper->UpdateAchievementAfterReward(_parentTool.get(), *quest);
        }
    }
    // ScrollListToTop sets this flag. If it is still true after ProcessRequests, the applied
    // changes have already started a scroll to a reward, and a second one is left out.
    updateFormStarted = false;
    // The token is copied because ProcessRequests may destroy this helper, and _life with it.
    const CancellationToken life = _life.Token();
    Holder::LibProcessor->ProcessRequests(/*applyChanges=*/true);
    if (life.IsCancelled()) return;
    // The badge is updated with the spice that the player has now.
    UpdateBadge(*_parentTool, Sheet::Common);
    if (updateFormStarted) return;
    // ScrollListToTop returns at once while this flag is set, so it has to be cleared first.
    updatingIsInProcess = false;
    ScrollListToTop();
}

// Gives an index into _quests, or -1. Without a title from a claim, recommended rewards come
// first, then seen ones, then new ones. With a title, an unseen reward of that title comes first;
// if there is none, the title is dropped and only new rewards are considered. For unseen rewards A
// and B and the title B, the result is 1, although A stands before it.
int32_t CommonTaskHelper::FindNextReward() {
    const auto find = [&](auto&& fits) {
        const auto found =
            std::ranges::find_if(_quests, [&](const auto& quest) { return quest->IsUnrewarded() && fits(*quest); });
        return found != _quests.end() ? int32_t(found - _quests.begin()) : -1;
    };
    const auto isNew = [](const QuestDetails& quest) { return !quest.Seen; };
    int32_t next = -1;
    if (autoClaimName.empty()) {
        next = find([](const QuestDetails& quest) { return quest.IsRecommended; });
        if (next < 0) next = find([](const QuestDetails& quest) { return quest.Seen; });
    } else {
        next = find([&](const QuestDetails& quest) { return quest.Title == autoClaimName && !quest.Seen; });
        if (next < 0) autoClaimName.clear();
    }
    return next >= 0 ? next : find(isNew);
}

void CommonTaskHelper::EndUpdate() {
    ignoreScrolledToHandler = updateFormStarted = updatingIsInProcess = false;
}

// A hidden list tells neither that it has arrived nor that its stars have shone.
void CommonTaskHelper::OnHide() {
    // The visual total that StarsAnimationCompleted would have brought up to date is settled here
    // instead.
    if (const Ref<QuestDetails> quest = Find(_quests, std::exchange(_shiningId, -1)))
        Holder::TasksHelper->UpdateCurrentTotalAchievementsStarsVisual(*quest);
    scrollToId = -1;
    autoClaimName.clear();
    EndUpdate();
    // This has to follow EndUpdate, which clears the flag. Set again, it makes ScrolledToHandler
    // drop a late arrival.
    ignoreScrolledToHandler = true;
    if (_widget) _widget->UnlockScroll();
}

void CommonTaskHelper::ScrollListToTop() {
    // A scroll or a star animation under way is left to finish.
    if (updatingIsInProcess) return;
    updateFormStarted = true;
    scrollToId = -1;
    if (!_widget) return;
    Holder::SocialHelpers->ReportAllLeaderboards().Forget();
    Refresh();
    const UIScrollList* list = _widget->GetUIScrollList();
    const int32_t next = list && list->Dragging() ? -1 : FindNextReward(); // It stays under the player's finger.
    if (next < 0) {
        _widget->UnlockScroll();
        EndUpdate();
        if (HasJustClaimed() && list && !list->Dragging())
            _widget->ScrollToAchievement(0); // There stands the next one.
        return;
    }
    updatingIsInProcess = true;
    // The id is kept rather than the index, which could mean another quest once the list changes.
    // Id, lock and flag are set before the scroll starts, so that ScrolledToHandler finds them
    // even if the list arrives at once.
    scrollToId = _quests[size_t(next)]->Id;
    _widget->LockScroll();
    ignoreScrolledToHandler = false;
    _widget->ScrollToAchievement(next);
}

void CommonTaskHelper::ScrollInitedHandler(const UIEventArgs& args) {
    // Until the tutorial is complete, the list's initialisation counts as its arrival. After that
    // this handler does nothing.
    if (Holder::LibModel->TutorialCompleted() || !updatingIsInProcess) return;
    ignoreScrolledToHandler = false;
    ScrolledToHandler(args);
}

UITaskItemWidget* CommonTaskHelper::WidgetOf(const QuestDetails& quest) const {
    const UIScrollList* list = _widget ? _widget->GetUIScrollList() : nullptr;
    // The result can be null, for instance when the list has no data yet. ScrolledToHandler then
    // skips the stars and ends the update itself.
    return list && list->ItemsData() ? dynamic_cast<UITaskItemWidget*>(list->GetWidgetAccordingData(&quest)) : nullptr;
}

void CommonTaskHelper::ScrolledToHandler(const UIEventArgs&) {
    // The exchange closes the handler behind the first arrival, so further scroll events are
    // ignored until the flag is cleared again.
    if (std::exchange(ignoreScrolledToHandler, true)) return;
    if (const Ref<QuestDetails> quest = Find(_quests, scrollToId)) {
        scrollToId = -1;
        // Only a quest not seen before is reported and gets its stars. That branch returns with
        // updatingIsInProcess still set, and StarsAnimationCompleted clears it later.
        if (!std::exchange(quest->Seen, true)) {
            _parentTool->ExecuteAction(New<SeeQuestAction>(quest->Id), /*showMessage=*/false);
            if (UITaskItemWidget* row = WidgetOf(*quest)) {
                _shiningId = quest->Id;
                return row->AnimateStars(
                    *quest,
                    [this, life = _life.Token()](int32_t id) {
                        if (!life.IsCancelled()) StarsAnimationCompleted(id);
                    },
                    quest->Id);
            }
        }
    }
    if (_widget && Holder::LibModel->TutorialCompleted()) _widget->UnlockScroll();
    updatingIsInProcess = false;
}

// Whether the next achievement of the group, which begins after this one, is complete as well.
bool CommonTaskHelper::NextIsDone(const QuestDetails& quest) {
    // Id 0 is left out because StartAfter is 0 by default, so entries that follow nothing would
    // look like its followers.
    if (quest.IsRecommended || quest.Id == 0 || !QuestControlTool::IsRootWithTasks(_parentTool.get())) return false;
    const QuestList* group = Holder::TasksHelper->GetAchievementGroup(quest);
    if (!group) return false;
    const auto next = std::ranges::find_if(*group, [&](const auto& follower) {
        // After quest 12 with SortId 4, an entry with StartAfter 12 and SortId 4 fits. With SortId
        // 5 it fits only if it isn't recommended.
        return follower->StartAfter == quest.Id && (follower->SortId == quest.SortId || !follower->IsRecommended);
    });
    if (next == group->end()) return false;
    // The progress is set anew before it is compared: 10 of 10 is done, 9 of 10 is not.
    TasksHelper::SetProgress(**next);
    return (*next)->value_progress == (*next)->value_target;
}

void CommonTaskHelper::StarsAnimationCompleted(int32_t questId) {
    _shiningId = -1;
    autoClaimName.clear();
    updatingIsInProcess = false;
    if (!_widget) return;
    bool autoClaim = false;
    if (const Ref<QuestDetails> quest = Find(_quests, questId)) {
        Holder::TasksHelper->UpdateCurrentTotalAchievementsStarsVisual(*quest);
        _widget->RefreshCompletedCounter(_quests);
        autoClaim = NextIsDone(*quest);
        // The title was cleared above and is set again only for a chain of claims, so a finished
        // chain doesn't steer the next search.
        if (autoClaim) autoClaimName = quest->Title;
        RefreshWidget(WidgetOf(*quest), *quest, autoClaim);
    }
    if (Holder::LibModel->TutorialCompleted()) _widget->UnlockScroll();
    // The claim comes last because it may destroy this helper through ProcessRequests; no member
    // may be used after it.
    if (autoClaim) Claim(questId);
}

void CommonTaskHelper::RefreshWidget(UITaskItemWidget* widget, const QuestDetails& quest, bool autoClaim) {
    // A row whose quest is about to be claimed isn't updated, since Claim follows at once and
    // changes its state again.
    if (widget && !autoClaim) widget->UpdateAchievement(quest);
}

void CommonTaskHelper::OptionalStepHandler(const UIEventArgs& args) {
    New<ExecuteQuestAction>(QuestOf(args))->RealRun();
}

void CommonTaskHelper::AchievementsHandler(const UIEventArgs&) {
    Holder::Social->ShowAchievementsGuiPlatformDependant();
}

// ---- Tasks that earn spice

AchievementTaskHelper::AchievementTaskHelper(Ref<ToolBase> parentTool, QuestList& quests,
                                             UIAchievementTaskWidget& widget)
    : _parentTool(std::move(parentTool))
    , _quests(quests)
    , _widget(&widget) {
    // The callback is registered with a plain pointer to this helper, so the destructor has to
    // remove the same pair.
    Holder::LibModel->ModelChangedCallback.Add(this, &AchievementTaskHelper::OnModelChanged);
    ResetRewards();
}

AchievementTaskHelper::~AchievementTaskHelper() {
    Holder::LibModel->ModelChangedCallback.Remove(this, &AchievementTaskHelper::OnModelChanged);
}

void AchievementTaskHelper::ResetRewards() {
    TasksHelper::ResetQuestRewards(_quests);
}

void AchievementTaskHelper::Refresh() {
    if (_widget) _widget->Refresh(_quests);
}

void AchievementTaskHelper::ScrollListToTop() {
    if (_widget) _widget->ScrollAllQuestsTo(0);
}

void AchievementTaskHelper::OptionalStepHandler(const UIEventArgs& args) {
    // If the action fails, neither the requests nor the connection dialog follow.
    if (!_parentTool->ExecuteAction(New<ExecuteQuestAction>(QuestOf(args)), /*showMessage=*/true)) return;
    Holder::LibProcessor->ProcessRequests(/*applyChanges=*/true);
    Holder::SocialConnectionHelper->ShowConnectionDialogIfNeeded();
}

void AchievementTaskHelper::GetQuestRewardHandler(const UIEventArgs& args) {
    const int32_t questId = QuestOf(args);
    if (!_parentTool->ExecuteAction(New<GetQuestRewardAction>(questId), /*showMessage=*/true) || !_widget) return;
    TasksHelper& tasks = *Holder::TasksHelper;
    const Ref<QuestDetails> quest = Find(_quests, questId);
    const bool hasTasks = QuestControlTool::IsRootWithTasks(_parentTool.get());
    // This stays false under a root without tasks, and the list then goes to its top at the end.
    bool wasRepositioned = false;
    if (quest) {
        MarkRewarded(*quest);
        if (quest->Type == QuestType::quest) {
            std::erase(_quests, quest);
        } else if (quest->Type == QuestType::achievement || quest->Type == QuestType::earn_deduva) {
            TaskAnimationHelper().StartAnimation(quest.get(), _widget.Get());
            if (hasTasks) {
                wasRepositioned = tasks.UpdateAchievementAfterReward(_parentTool.get(), *quest);
                UpdateBadge(*_parentTool, Sheet::Achievement);
            }
        }
    }
    const Handle<UIAchievementTaskWidget> widget = _widget; // What follows may close the window.
    // From here on only locals and the services of Holder are used, because this helper can go
    // together with the window.
    Holder::LibProcessor->ProcessRequests(/*applyChanges=*/true);
    Holder::LibModel->RefreshSubscriptionsInInbox();
    if (quest && hasTasks) tasks.RemoveAchievementAfterRewardRepeatableNotAlwaysVisible(*quest);
    if (!widget) return;
    // The quests are read from TasksHelper and not from _quests, which belongs to this helper and
    // may be gone.
    widget->Refresh(tasks.SocialAchievementQuests());
    // A list whose achievement was repositioned keeps its place, and an empty one has no entry 0
    // to scroll to.
    if (!tasks.SocialAchievementQuests().empty() && !wasRepositioned) widget->ScrollAllQuestsTo(0);
}

} // namespace orvanta
