/*
 * Gives hand-made battle data to a StreamingManager and examines the signal it fires. The three
 * calls to StartStreamingReplay follow one another on purpose: without an earlier answer, with
 * broken data, and with good data. The signals heard at the end therefore show which of the last
 * two calls got through.
 */
#include "app/managers/StreamingManager.h"

#include "app/managers/BlurScreenManager.h"
#include "app/root/AppGlobalState.h"
#include "app/root/AppViews.h"
#include "app/signals/SyncSignals.h"
#include "model/rules/TestGame.h"
#include "net/hub/LiveBattleData.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

TEST(StreamingManagerTest, AWatchedBattleBecomesAnAnswerOfTheServer) {
    ManualTime time;
    TestGame game("{}");
    Container container;
    // The manager gets the state, model and queue of the test game, so what the test writes into
    // game.state is what the manager reads.
    container.Bind<AppGlobalState>().Instance(game.state);
    container.Bind<LibModel>().Instance(game.model);
    container.Bind<SyncQueue>().Instance(game.sync.Queue);
    StreamingManager manager(container, game.sync.Signals, container.Get<Lazy<AppGlobalState>>(),
                             container.Get<Lazy<AppViews>>(), container.Get<Lazy<BlurScreenManager>>(),
                             container.Get<Lazy<LibModel>>(), container.Get<Lazy<SyncQueue>>());
    BattleData battle;
    battle.attacker_name = "ann";
    battle.defender_name = "bob";
    battle.defender_world_stringified = R"({"map": {"1": {"x": 5}}})";
    battle.deploy_log = R"({"7": [{"code": 1}]})";
    battle.squadwar_id = 3;
    // Nobody has synchronised yet.
    EXPECT_THROW(manager.StartStreamingReplay(battle), InvalidOperationError);

    game.state.LastResponse = New<SyncData>();
    const auto last = game.state.LastResponse->system = New<SystemResponse>();
    last->session_id = "session";
    last->popups.push_back(New<PopupParameters>());
    std::vector<QueueResponseSignal> heard;
    game.sync.Signals.Subscribe<QueueResponseSignal>(
        [&](const QueueResponseSignal& signal) { heard.push_back(signal); });
    BattleData unreadable = battle;
    // The text breaks off inside the array, so parsing fails. The call must return false and fire
    // nothing, which is why one signal is expected after two calls.
    unreadable.deploy_log = R"({"7": [)";
    EXPECT_FALSE(manager.StartStreamingReplay(unreadable));
    EXPECT_TRUE(manager.StartStreamingReplay(battle));

    ASSERT_EQ(heard.size(), 1u);
    EXPECT_EQ(heard[0].Status, EQueueState::Waiting);
    EXPECT_FALSE(heard[0].Cancelled);
    const SyncData& answer = *heard[0].Response;
    EXPECT_EQ(answer.replay_attacker_uid, "ann");
    EXPECT_EQ(answer.replay_attacker_name, "ann");
    EXPECT_EQ(FindPath(answer.opponent.get(), {"map", "1", "x"})->ToInt(), 5);
    EXPECT_TRUE(answer.deployed_units->Contains("7"));
    EXPECT_TRUE(answer.system->has_replay);
    EXPECT_EQ(answer.system->opponent_uid, "bob");
    EXPECT_EQ(answer.system->squadwar_id, 3);
    // The battle data carry no session, so this value can only have come from the last answer.
    EXPECT_EQ(answer.system->session_id, "session");
    EXPECT_TRUE(answer.system->popups.empty());
    // The last answer stays as it was.
    EXPECT_EQ(last->popups.size(), 1u);
    // The new answer has this flag set. Were the record shared instead of copied, it would be set
    // here too.
    EXPECT_FALSE(last->has_replay);
}

} // namespace
} // namespace orvanta
