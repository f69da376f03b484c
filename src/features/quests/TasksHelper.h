#pragma once

#include "engine/base/OrderedMap.h"
#include "features/pass/GrowthFundData.h"
#include "tools/quests/QuestDetails.h"

namespace orvanta {

class ToolBase;

// The lists behind the windows of quests: what is configured, joined with the player's state, with progress and reward
// as dry runs of the rules tell them. Of a group of achievements, which share a title, one tier shows.
class TasksHelper {
public:
    enum class FilterTypes : int32_t { None = 0, SpecialEvent = 1 };
    using Quests_t = std::vector<Ref<QuestDetails>>;

    // Building the lists (TasksHelper.cpp). They stay until the filter changes, or a caller forces it.
    void InitTasks(bool force, FilterTypes filter = FilterTypes::None);
    Ref<QuestDetails> CreateQuestDetails(int32_t questCode, bool rewarded, QuestStatus status, bool seen) const;
    static bool IsQuestRewarded(const Dictionary* quest); // of a quest's entry in the world
    static QuestStatus GetQuestStatus(const Dictionary* quest);
    static bool IsQuestSeen(const Dictionary* quest);
    static Ref<QuestDetails> GetActiveAchievement(Quests_t& group);
    static void SortAchievementsGlobal(Quests_t& quests);
    void SortAchievements() { SortAchievementsGlobal(_quests); }
    void SortSocialAchievements();
    static void SetProgress(QuestDetails& quest);
    static void ResetRewardAction(QuestDetails& quest);

    const Quests_t& AllQuests() const { return _allQuests; }
    // The windows edit these two.
    Quests_t& Quests() { return _quests; }
    Quests_t& SocialAchievementQuests() { return _socialAchievementQuests; }
    const Quests_t& InviteFriendsQuests() const { return _inviteFriendsQuests; }
    const Ref<GrowthFundData>& GetGrowthFundData() const { return _growthFundData; }
    int32_t TotalAchievementsStars = 0;
    int32_t CurrentTotalAchievementsStarsVisual = 0; // those that have been animated

    // What follows quest events and claims (TasksHelper.Updates.cpp)
    bool OnQuestStartedInternal(ToolBase* tool, int32_t questCode);
    bool OnQuestFinishedInternal(ToolBase* tool, int32_t questCode); // whether it is new on top of its list
    void OnQuestChecked(int32_t questCode);
    bool UpdateAchievementAfterReward(ToolBase* tool, QuestDetails& claimed); // whether another tier took its place
    void RemoveAchievementAfterRewardRepeatableNotAlwaysVisible(const QuestDetails& quest);
    Quests_t* GetAchievementGroup(const QuestDetails& quest);
    void UpdateCurrentTotalAchievementsStarsVisual(const QuestDetails& quest);
    static void ResetQuestRewards(const Quests_t& quests);

    int32_t GetUnrewardedQuestsCount() const;
    int32_t GetUnrewardedAchievementCount() const;
    int32_t GetUnrewardedSocialCount() const;
    int32_t GetUnrewardedGrowthFundCount() const;
    static bool IsEarnDeduvaQuestsAvailable();
    static bool IsGrowthFundAvailable();
    bool CanShowUnrewardedQuests();
    void CheckUnrewardedQuests(ToolBase* tool);
    void CheckUnrewardedQuestsInternal(ToolBase* tool);

    // The window of quests, if that is the child
    static void RefreshTaskManagerTool(ToolBase* childTool);
    static void UpdateEarnDeduvasTool(ToolBase* childTool);
    static void UpdateTaskManagerTool(ToolBase* childTool);
    static void ScrollToTopEarnDeduvasTool(ToolBase* childTool);

private:
    void Clear();
    void AddQuest(int32_t code, int32_t eventCode);
    bool SkipQuestByFilter(const QuestDetails& quest, int32_t eventCode) const;
    bool ReplaceTier(Quests_t& list, const QuestDetails& started); // false: nothing of its group is listed
    static void RegisterFinish(const QuestDetails& quest);
    void AddCampaignQuest(const Ref<QuestDetails>& quest, bool isInWorld);
    void AddShownTier(Quests_t& group);
    void AddCompleteInfo();
    void CountStars();
    Ref<QuestDetails> FindQuest(int32_t questCode) const;

    Quests_t _allQuests, _quests, _campaignQuests, _socialAchievementQuests, _inviteFriendsQuests;
    OrderedMap<std::string, Quests_t> _achievements; // by title
    Ref<GrowthFundData> _growthFundData;
    int32_t _campaignQuestIndex = -1;
    FilterTypes _filter = FilterTypes::None;
    bool _isBuilt = false;
};

} // namespace orvanta
