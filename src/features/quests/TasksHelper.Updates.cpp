/*
 * Keeps the built quest lists in step with play between full builds: a started, finished or
 * claimed quest has its details changed in place, then the list that shows it is adjusted, sorted
 * and counted again. The details are held by reference, so a change made through one list shows in
 * the others. Lookups by code answer from what InitTasks has gathered, and a quest missing there
 * gets no list update. The counts of waiting rewards feed the number on the tasks button, and the
 * last functions refresh or scroll the quest window.
 */
#include "features/quests/TasksHelper.h"
#include "app/root/AppViews.h"
#include "battle/objects/MapObject.h"
#include "config/ConfigConstants.h"
#include "config/Names.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Strings.h"
#include "features/pass/GrowthFundHelper.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "platform/account/ZoIdStatus.h"
#include "render/pools/MasterAudioHelper.h"
#include "tools/chain/ToolForms.h"
#include "tools/hud/MainBuilderTool.h"
#include "tools/quests/QuestControlTool.h"
#include "ui/hud/HudButtons.h"
#include "views/base/BuilderMapView.h"
#include "visuals/camera/TouchControl.h"

namespace orvanta {

Ref<QuestDetails> TasksHelper::FindQuest(int32_t questCode) const {
    // Searched from the back, so the entry added last wins if a code occurs twice. The result is
    // null for a quest that the build left out.
    const auto found = std::ranges::find(_allQuests.rbegin(), _allQuests.rend(), questCode, &QuestDetails::Id);
    return found != _allQuests.rend() ? *found : nullptr;
}

// ---- The rules engine has started or finished a quest

// One tier of each group is listed. The next one may begin while the reward of the last still waits.
bool TasksHelper::ReplaceTier(Quests_t& list, const QuestDetails& started) {
    Quests_t* group = GetAchievementGroup(started);
    // Asks which tier should show instead of taking the started one: if tier 1 still waits to be
    // claimed when tier 2 starts, tier 1 stays.
    const Ref<QuestDetails> shown = group ? GetActiveAchievement(*group) : nullptr;
    // Matched by title, because the listed tier is usually a different object from the started
    // one.
    const auto old = std::ranges::find(list, started.Title, &QuestDetails::Title);
    if (!shown || old == list.end()) return false;
    *old = shown;
    return true;
}

bool TasksHelper::OnQuestStartedInternal(ToolBase* tool, int32_t questCode) {
    LibModel& model = *Holder::LibModel;
    // This comes before the lookup, so it also runs for a quest that the lists do not hold.
    if (model.Get(WorldSections::User, "execute_quest_on_start", "quest_id") == questCode &&
        model.Get(WorldSections::User, "execute_quest_on_start", "dont_exec_on_quest_start") == 0)
        tool->ExecuteQuestOnStart();
    const Ref<QuestDetails> quest = FindQuest(questCode);
    if (!quest) return false;
    // Status and Rewarded must be set before SetProgress, which fills the progress up to the
    // target while a reward waits. Clearing Rewarded also opens a new round of a repeatable quest.
    quest->Status = QuestStatus::Started;
    quest->Rewarded = false;
    SetProgress(*quest);
    switch (quest->Type) {
    case QuestType::tutorial:
        return false;
    case QuestType::earn_deduva:
        if (!ReplaceTier(_socialAchievementQuests, *quest))
            _socialAchievementQuests.insert(_socialAchievementQuests.begin(), quest);
        SortSocialAchievements();
        break;
    case QuestType::achievement:
        if (!ReplaceTier(_quests, *quest)) _quests.push_back(quest);
        SortAchievements();
        CountStars();
        break;
    case QuestType::quest:
        _quests.push_back(quest);
        break;
    case QuestType::campaign: {
        // The build has already listed the campaign quests, so just the index moves, and only
        // forward: starting mission 4 while mission 6 is current changes nothing.
        const auto place = std::ranges::find(_campaignQuests, quest);
        if (place != _campaignQuests.end() &&
            (_campaignQuestIndex < 0 || _campaignQuests[size_t(_campaignQuestIndex)]->Mission < quest->Mission))
            _campaignQuestIndex = int32_t(place - _campaignQuests.begin());
        break;
    }
    default:
        break;
    }
    return true;
}

bool TasksHelper::OnQuestFinishedInternal(ToolBase* tool, int32_t questCode) {
    // Released before the lookup, so that an unlisted quest cannot leave the controls locked.
    TouchControl::UnlockTouchControlAndGUI();
    const Ref<QuestDetails> quest = FindQuest(questCode);
    if (!quest) return false;
    quest->Status = QuestStatus::Finished;
    // Read from the world rather than assumed, since the reward may already be taken by the time
    // the finish is reported here.
    quest->Rewarded = Holder::LibModel->GetFromOurWorldNoDry(WorldSections::Quests, IntKey(questCode), "reward") > 0;
    SetProgress(*quest);
    const bool earnsDeduva = quest->Type == QuestType::earn_deduva,
               isAchievement = quest->Type == QuestType::achievement;
    if (quest->Rewarded) {
        RemoveAchievementAfterRewardRepeatableNotAlwaysVisible(*quest);
    } else if (earnsDeduva) {
        // The quest must be listed before the counter is refreshed, because
        // GetUnrewardedSocialCount looks through this list and not through _allQuests.
        if (std::ranges::find(_socialAchievementQuests, quest) == _socialAchievementQuests.end())
            _socialAchievementQuests.push_back(quest);
        CheckUnrewardedQuests(tool);
        SortSocialAchievements();
    } else if (isAchievement) {
        Holder::ZoIdStatus->SetStatusAchievementUnlocked(quest->Title);
        CheckUnrewardedQuests(tool);
        SortAchievements();
        CountStars();
    }
    if ((earnsDeduva || isAchievement) && Holder::LibModel->TutorialCompleted())
        MasterAudioHelper::Play2DSound("gui.achieved_mission");
    return earnsDeduva && !quest->Rewarded;
}

void TasksHelper::OnQuestChecked(int32_t questCode) {
    if (const Ref<QuestDetails> quest = FindQuest(questCode)) SetProgress(*quest);
}

// ---- A reward was claimed

TasksHelper::Quests_t* TasksHelper::GetAchievementGroup(const QuestDetails& quest) {
    return _achievements.Find(quest.Title);
}

// claimed must already carry its new Rewarded value, because both the choice of the next tier and
// the sorting read it.
bool TasksHelper::UpdateAchievementAfterReward(ToolBase* tool, QuestDetails& claimed) {
    CheckUnrewardedQuests(tool);
    const bool earnsDeduva = claimed.Type == QuestType::earn_deduva;
    Quests_t& list = earnsDeduva ? _socialAchievementQuests : _quests;
    bool isReplaced = false;
    if (Quests_t* group = GetAchievementGroup(claimed)) {
        const Ref<QuestDetails> shown = GetActiveAchievement(*group);
        // Compared by address, so another tier with the same title is not taken for the claimed
        // one.
        const auto place = std::ranges::find(list, &claimed, &Ref<QuestDetails>::get);
        if (shown && shown.get() != &claimed) {
            // With tier 1 claimed and tier 2 running, tier 2 takes over the same slot and the
            // result is true. If the claimed tier was not listed, nothing is put in and the result
            // is false.
            isReplaced = place != list.end();
            if (isReplaced) *place = shown;
        } else if (shown && earnsDeduva && !claimed.Repeatable && !claimed.always_visible && place != list.end()) {
            // No further tier is left to show. AddShownTier would not list such a task either, so
            // the list matches a fresh build.
            list.erase(place);
        }
    }
    if (earnsDeduva) SortSocialAchievements();
    if (claimed.Type == QuestType::achievement) {
        SortAchievements();
        CountStars();
    }
    return isReplaced;
}

void TasksHelper::UpdateCurrentTotalAchievementsStarsVisual(const QuestDetails& quest) {
    // CountStars counts a finished tier once it is seen or rewarded, so for other states a recount
    // here is skipped.
    if (quest.Status == QuestStatus::Finished && quest.Seen) CountStars();
}

void TasksHelper::ResetQuestRewards(const Quests_t& quests) {
    for (const auto& quest : quests) ResetRewardAction(*quest);
}

// ---- What waits to be claimed

int32_t TasksHelper::GetUnrewardedAchievementCount() const {
    // Goes through _allQuests, so two finished tiers of one group count as 2 although a single one
    // shows.
    return int32_t(std::ranges::count_if(
        _allQuests, [](const auto& quest) { return quest->Type == QuestType::achievement && quest->IsUnrewarded(); }));
}

int32_t TasksHelper::GetUnrewardedSocialCount() const {
    if (!IsEarnDeduvaQuestsAvailable()) return 0;
    // Video ads are left out here and counted once by their own availability instead: two waiting
    // tasks and an available video make 3.
    const auto waits = [](const auto& quest) { return !quest->IsVideoAds() && quest->IsUnrewarded(); };
    return (Holder::LibModel->VideoAdsQuestIsAvailable() ? 1 : 0) +
           int32_t(std::ranges::count_if(_socialAchievementQuests, waits));
}

int32_t TasksHelper::GetUnrewardedGrowthFundCount() const {
    // The fund data is null until InitTasks has completed a build with both world and config
    // present.
    if (!_growthFundData || !IsGrowthFundAvailable() || !GrowthFundHelper::IsFundActive()) return 0;
    return int32_t(
        std::ranges::count_if(_growthFundData->Items, [](const auto& item) { return item->IsUnrewarded(); }));
}

int32_t TasksHelper::GetUnrewardedQuestsCount() const {
    return GetUnrewardedAchievementCount() + GetUnrewardedSocialCount() + GetUnrewardedGrowthFundCount();
}

bool TasksHelper::IsEarnDeduvaQuestsAvailable() {
    const BuilderMapView* city = Holder::AppViews->CityMapView();
    return city && city->CommandCenter &&
           city->CommandCenter->GetLevel() >= ConfigConstants::min_cc_level_to_view_earn_deduva_button;
}

bool TasksHelper::IsGrowthFundAvailable() {
    return Holder::UserInfo->level >= ConfigConstants::min_level_to_view_growth_fund_button;
}

bool TasksHelper::CanShowUnrewardedQuests() {
    // No filter is passed, which means FilterTypes::None: lists last built for a special event are
    // rebuilt here.
    InitTasks(/*force=*/false);
    return GetUnrewardedQuestsCount() > 0;
}

void TasksHelper::CheckUnrewardedQuestsInternal(ToolBase* tool) {
    tool->SetupUIForm<UIFormTasksButton>([this](UIFormTasksButton& form) {
        // Lists built for an event hold just that event's quests, so their count would be too low
        // for the button, and the counter is left as it is.
        if (_filter == FilterTypes::SpecialEvent) return;
        const int32_t count = GetUnrewardedQuestsCount();
        if (count < 1)
            form.DisableAchievementsCounter();
        else
            form.EnableAchievementsCounter(count);
    });
}

void TasksHelper::CheckUnrewardedQuests(ToolBase* tool) {
    // Callers may pass null; CheckUnrewardedQuestsInternal itself needs a real tool.
    if (!tool) return;
    CheckUnrewardedQuestsInternal(tool);
    if (auto* home = dynamic_cast<MainBuilderTool*>(tool)) home->UpdateInboxTutorialsNotification();
}

// ---- The window of quests

using Layout = QuestControlTool::LayoutType;

void TasksHelper::RefreshTaskManagerTool(ToolBase* childTool) {
    if (auto* window = dynamic_cast<QuestControlTool*>(childTool)) window->Refresh(Layout::Common);
}

void TasksHelper::UpdateEarnDeduvasTool(ToolBase* childTool) {
    if (auto* window = dynamic_cast<QuestControlTool*>(childTool)) window->Refresh(Layout::Achievement);
}

void TasksHelper::UpdateTaskManagerTool(ToolBase* childTool) {
    // Moves the scroll position without refreshing the layout; RefreshTaskManagerTool does the
    // latter.
    if (auto* window = dynamic_cast<QuestControlTool*>(childTool)) window->ScrollLayoutToTop(Layout::Common);
}

void TasksHelper::ScrollToTopEarnDeduvasTool(ToolBase* childTool) {
    if (auto* window = dynamic_cast<QuestControlTool*>(childTool)) window->ScrollLayoutToTop(Layout::Achievement);
}

} // namespace orvanta
