/*
 * Checks which tier of an achievement group is shown, how a list is ordered around its one
 * recommendation, and which step the ladder of videos starts with. Tier builds each quest from a
 * star number and a state letter, so a whole group reads as a short string.
 */
#include "features/quests/TasksHelper.h"

#include "ui/quests/UIEarnDeduvaItemWidget.h"

#include <gtest/gtest.h>

namespace orvanta {

static Ref<QuestDetails> Tier(int32_t stars, char state) { // . not there, s started, f finished, c claimed
    auto quest = New<QuestDetails>(stars);
    quest->Type = QuestType::achievement;
    quest->Stars = stars;
    quest->Status = state == '.'   ? QuestStatus::NotAvailable
                    : state == 's' ? QuestStatus::Started
                                   : QuestStatus::Finished;
    quest->Rewarded = state == 'c';
    quest->RecommendedId = stars;
    return quest;
}

TEST(TasksHelperTest, OfAGroupTheTierShowsThatThePlayerWorksOn) {
    const std::pair<std::string, int32_t> cases[] = {{"s..", 1}, {"fs.", 1}, {"ff.", 2},  {"cfs", 2}, {"ccs", 3},
                                                     {"ccc", 3}, {"cc.", 2}, {"...", -1}, {"", -1}};
    for (const auto& [states, wanted] : cases) {
        std::vector<Ref<QuestDetails>> group;
        // The highest star goes in first, so the choice can't lean on an ascending group. In "cfs"
        // tier 1 is claimed and tier 2 finished, so 2 is shown; in "cc." tier 3 isn't available
        // and the last claimed one, 2, stays.
        for (size_t i = states.size(); i-- > 0;) group.push_back(Tier(int32_t(i) + 1, states[i]));
        const auto shown = TasksHelper::GetActiveAchievement(group);
        EXPECT_EQ(shown ? shown->Stars : -1, wanted) << states;
        if (shown) EXPECT_EQ(shown->PreviousStars, shown->Stars - 1) << states;
    }
}

TEST(TasksHelperTest, OneAchievementIsRecommendedAndComesFirst) {
    std::vector<Ref<QuestDetails>> quests{New<QuestDetails>(), Tier(1, 'c'), Tier(2, 's'), Tier(3, 's')};
    quests[0]->isAchievementsCompleteInfo = true;
    // With 9 here and 3 on quest 3, the lower RecommendedId wins. Quest 1 has 1, lower still, but
    // it is claimed and so passed over.
    quests[2]->RecommendedId = 9;
    TasksHelper::SortAchievementsGlobal(quests);
    std::string order;
    for (const auto& quest : quests) order += std::to_string(quest->Id) + (quest->IsRecommended ? "!" : " ");
    EXPECT_EQ(order, "0 3!1 2 ");
}

TEST(TasksHelperTest, TheLadderOfVideosShowsTheStepsAroundTheNext) {
    // Each row begins with what is done, the widgets and the steps.
    const int32_t cases[][4] = {{0, 3, 5, 0}, {4, 3, 5, 2}, {6, 3, 5, 4}, {2, 5, 5, 0}};
    // With 4 done, 3 widgets and 5 steps the start is index 2, which leaves the last widget on the
    // last step, index 4.
    for (const auto& [done, widgets, steps, first] : cases)
        EXPECT_EQ(UIEarnDeduvaItemWidget::GetStartWidgetDataStepIndex(done, widgets, steps), first);
}

} // namespace orvanta
