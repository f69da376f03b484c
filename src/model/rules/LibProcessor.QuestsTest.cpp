/*
 * Runs commands through a whole test game and watches which quests are checked, started or
 * finished as a consequence. Each test loads a world, listens to the processor's callbacks, gives
 * commands their real run and calls ProcessRequests. The callbacks tell what the quests did, while
 * requests and statistics tell what left the game.
 */
#include "localisation/TestLocale.h"
#include "model/modifiers/ModifierValues.h"
#include "model/world/DialogData.h"
#include "platform/statistics/TestStatistics.h"
#include "sync/commands/BasicAction.h"
#include "sync/commands/QuestActions.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

// Quest 7 starts with level 2, quest 8 never does, and what stands before them is no quest.
constexpr std::string_view questConfigs = R"({
  "items": {"40101": {"code": 40101, "classes": ["global"]}},
  "quests": {"odd": {}, "7": {}, "8": {}},
  "actions": {"global": {"-1": {
    "filter_quest": [],
    "gain": [{"modifier": "add", "class": "user", "object": "stats", "name": "level", "value": "@amount"}],
    "rest": [],
    "level_up": [{"modifier": "check_param", "expected": 1, "actual": 2, "error_message": "no"}],
    "start_quest": [
      {"modifier": "check_param", "expected": 7, "actual": "@quest_id", "error_message": "no"},
      {"modifier": "equals", "class": "quests", "object": "@quest_id", "name": "status", "value": 0},
      {"modifier": "above_equal", "class": "user", "object": "stats", "name": "level", "value": 2},
      {"modifier": "update", "class": "quests", "object": "@quest_id", "name": "status", "value": 1}],
    "finish_quest": [
      {"modifier": "above_equal", "class": "user", "object": "stats", "name": "gold", "value": 1}]}}}})";

TEST(LibProcessorQuests, StartWhenWhatTheyReadHasChanged) {
    TestLocale locale(questConfigs);
    TestGame& game = locale.game;
    game.LoadWorld(R"({"user": {"stats": {"level": 1}}})");
    // Quests are checked after a command only in the Builder state; in another one this test would
    // hear nothing.
    game.state.AppState = AppState::Builder;
    std::vector<std::string> heard;
    game.processor.QuestStartedCallback.Add([&](int32_t id) { heard.push_back("start " + std::to_string(id)); });
    game.processor.QuestCheckedCallback.Add([&](int32_t id) { heard.push_back("check " + std::to_string(id)); });
    const auto run = [&](std::string_view cmd, int32_t amount) {
        heard.clear();
        game.sent.clear();
        const auto params = rules::Record({{"amount", amount}});
        New<BasicAction>(40101, 1, -1, params, cmd)->RealRun();
        // The idle second command shows where a started quest lands: in front of it, not at the
        // end of the queue.
        New<BasicAction>(40101, 1, -1, params, "rest")->RealRun();
        game.processor.ProcessRequests(true);
        std::string commands;
        for (const auto& request : game.sent) commands += (*request->Actions[0])["cmd"].ToText() + " ";
        return commands;
    };
    // This asks all quests, and learns what each looks at.
    EXPECT_EQ(run("rest", 0), "rest rest ");
    // The quest starts right behind the command that caused it.
    EXPECT_EQ(run("gain", 1), "gain start_quest rest ");
    // The level goes from 1 to 2, so above_equal passes for quest 7. Quest 8 fails at check_param,
    // as 8 is not the expected 7.
    EXPECT_EQ(heard, (std::vector<std::string>{"check 8", "check 7", "start 7"}));
    EXPECT_EQ(game.model.Get("quests", "7", "status"), 1);
    // At level 3 quest 7 would qualify again, but its status is 1 and start_quest wants 0. Without
    // gold it cannot finish either, so both are only checked.
    EXPECT_EQ(run("gain", 1), "gain rest ");
    EXPECT_EQ(heard, (std::vector<std::string>{"check 7", "check 8"}));
    // The empty command changes nothing that a quest reads, so none is even checked.
    EXPECT_EQ(run("rest", 0), "rest rest ");
    EXPECT_TRUE(heard.empty());
}

TEST(LibProcessorQuests, AFinishedOneIsCounted) {
    ManualTime time;
    TestLocale locale(questConfigs);
    TestStatistics statistics(locale);
    TestGame& game = locale.game;
    game.LoadWorld(R"({"user": {"stats": {"level": 1}}, "quests": {"7": {"status": 1}}})");
    std::vector<int32_t> finished;
    game.processor.QuestFinishedCallback.Add([&](int32_t id) { finished.push_back(id); });
    const auto finish = [&](int32_t gold) {
        // The rules of finish_quest want at least 1 gold: 0 is refused, 1 passes.
        game.model.Set("user", "stats", "gold", gold);
        New<FinishQuestAction>(7, 5)->RealRun();
        game.processor.ProcessRequests(true);
        return statistics.Take();
    };
    EXPECT_TRUE(finish(0).empty()); // its rules refuse that
    EXPECT_TRUE(finished.empty());
    // One finish leads to two entries, the achievement and the count, both with the quest's id.
    EXPECT_EQ(finish(1),
              (std::vector<std::string>{"unlock_achievement achievement_id=7", "user/quests/finished/7 1 none"}));
    EXPECT_EQ(finished, std::vector{7});
}

} // namespace
} // namespace orvanta
