/*
 * Exercises the inbox of the model inside a TestGame, with the command runner replaced by a
 * recorder. Tests write messages as JSON, pass them through AddInboxMessage and then look at the
 * list, at the commands in ran and at the number of events in told. Setting refusal makes the
 * recorder reject commands, which is how the retry path is reached. The last two tests cover the
 * builder queue and the messages made from the player's shop inventory and containers.
 */
#include "config/ConfigConstants.h"
#include "features/common/TimerManager.h"
#include "model/modifiers/ModifierValues.h"
#include "model/rules/TestGame.h"
#include "model/world/DialogData.h"
#include "sync/records/InboxMessage.h"

namespace orvanta {
namespace {

class InboxTest : public testing::Test {
protected:
    InboxTest() {
        // Stands where BindApp would put the App, so no real command runs; the flag for a timed
        // run is ignored.
        game.model.ExecuteDelayedAction = [this](Ref<Dictionary> action, bool) {
            ran.push_back((*action)["cmd"].ToText());
            return refusal;
        };
        game.model.InboxMessageAdded.Add([this] { ++told; });
    }
    // Also drops the timers, which live in a shared TimerManager and hold a pointer to this test's
    // model.
    ~InboxTest() override { game.model.ClearInboxMessages(); }

    // Messages of the client's own texts need no localisation here: none hides itself by its time.
    Ref<Dictionary> Action(std::string_view json, std::string_view params = "") {
        // The separator is added only when there are more parameters, since JSON allows no
        // trailing comma. The json argument gets its comma regardless and so must not be empty.
        const std::string comma = params.empty() ? "" : ", ";
        return Json::Read("{" + std::string(json) +
                          R"(, "inbox": true, "inbox_params": {"hide_if_time_param_in_past": false)" + comma +
                          std::string(params) + "}}")
            .AsDictionary();
    }
    // Returns the last message of the list, which is an earlier one when the new one was dropped.
    // The list must not be empty, so a test's first message has to be accepted. The reference
    // stays good while the message is listed, because the list holds references and not the
    // records.
    const InboxMessage& Add(std::string_view json, std::string_view params = "") {
        game.model.AddInboxMessage(Action(json, params), false, true);
        return *game.model.InboxActions().back();
    }
    // Sorts the model's own list, so calling it changes the order later checks see.
    std::string Ids() {
        std::string ids;
        game.model.SortInboxActions();
        for (const auto& message : game.model.InboxActions()) ids += std::to_string(message->action_id) + " ";
        return ids;
    }

    TestGame game{"{}"};
    std::vector<std::string> ran;
    // What the recorder answers; empty means the command succeeded.
    std::string refusal;
    int32_t told = 0;
};

TEST_F(InboxTest, DisplayFields) {
    const InboxMessage& plain = Add(R"("action_id": 5, "reward": "minerals", "reward_val": "70")");
    EXPECT_EQ(plain.type, InboxMessageType::DefaultMessage);
    EXPECT_EQ(plain.button_color, ColorsValues::Green);
    EXPECT_EQ(plain.squad_id, -1);
    EXPECT_EQ(plain.pass_reward->count, 70);
    const InboxMessage& odd = Add(R"("action_id": 6, "priority": 2, "apply_at": "9000000000")",
                                  R"("type": 7, "button_color": "Blue", "show_button": "true", "text_params": ["a"],
                                     "reward": {"type": "minerals", "count": 3, "id": "12"})");
    // There is no such type, so the first one stands in.
    EXPECT_EQ(odd.type, InboxMessageType::InviteToSquadMessage);
    EXPECT_EQ(odd.button_color, ColorsValues::Blue);
    EXPECT_TRUE(odd.show_button);
    EXPECT_EQ(odd.text_params, std::vector<std::string>{"a"});
    // The value is beyond 32 bits, so it would be lost if the time were read as an int32_t.
    EXPECT_EQ(odd.applied_at, 9000000000);
    EXPECT_EQ(odd.reward->id, 12);
    // The delayed time wins over apply_at: 60 seconds become 60000, not 5.
    EXPECT_EQ(Add(R"("action_id": 7, "apply_at": 5, "__delayed_apply_at": "1970-01-01T00:01:00Z")").applied_at, 60000);
    EXPECT_THROW(Add(R"("action_id": 8)", R"("show_button": "maybe")"), ConversionError);
    // Ids 5, 6 and 7 are listed; 8 threw before it was inserted.
    EXPECT_EQ(game.model.InboxActions().size(), 3u);
}

// The second message repeats id 5 and the third repeats quest "q", so only 5 and 7 stay, and the
// dropped ones raise no event.
TEST_F(InboxTest, EachActionAndQuestOnce) {
    Add(R"("action_id": 5)", R"("questId": "q")");
    Add(R"("action_id": 5)");
    Add(R"("action_id": 6)", R"("questId": "q")");
    Add(R"("action_id": 7)");
    EXPECT_EQ(game.model.InboxActions().size(), 2u);
    EXPECT_EQ(told, 2);
}

TEST_F(InboxTest, NewestFirstUnlessPrioritiesCount) {
    Add(R"("action_id": 1, "priority": "Highest")", R"("x": 1)");
    // Clearing also frees id 1, which is used again on the next line.
    game.model.ClearInboxMessages();
    Add(R"("action_id": 1, "priority": "Highest", "apply_at": 10)");
    Add(R"("action_id": 2, "priority": "Low", "apply_at": 20)");
    Add(R"("action_id": 3, "priority": "Low", "apply_at": 20)");
    // Ids 2 and 3 share time 20, so the larger id leads; id 1 with time 10 comes last despite its
    // priority.
    EXPECT_EQ(Ids(), "3 2 1 ");
    ConfigConstants::sort_inbox_messages_by_priority = 1;
    EXPECT_EQ(Ids(), "1 3 2 ");
    // The constant is global and would otherwise change the order in tests that run later.
    ConfigConstants::sort_inbox_messages_by_priority = 0;
}

TEST_F(InboxTest, AMessageRunsOnceUnlessItIsPersistent) {
    Add(R"("action_id": 5, "cmd": "once")");
    Add(R"("action_id": 6, "cmd": "always", "dont_remove": true)");
    Add(R"("cmd": "first")");
    Add(R"("cmd": "second")"); // neither has an id
    // A copy, because running a message erases it from the model's list.
    const std::vector<Ref<InboxMessage>> messages = game.model.InboxActions();
    refusal = "no room";
    EXPECT_EQ(game.model.ExecuteInboxMessage(messages[0], false), "no room");
    // The refused message is still there and its id was not remembered, so the loop below can run
    // it.
    EXPECT_EQ(game.model.InboxActions().size(), 4u);
    refusal = "";
    ran.clear();
    for (const auto& message : messages) EXPECT_EQ(game.model.ExecuteInboxMessage(message, false), "");
    game.model.ExecuteInboxMessage(messages[1], false);
    EXPECT_EQ(ran, (std::vector<std::string>{"once", "always", "first", "second", "always"}));
    // Only the persistent message is left, after two runs.
    EXPECT_EQ(game.model.InboxActions(), std::vector{messages[1]});
    game.model.ExecuteInboxMessage(messages[1], true); // its time has come
    EXPECT_TRUE(game.model.InboxActions().empty());
}

TEST_F(InboxTest, ActionsWaitForTheBase) {
    // Runs before ProcessRequestsSignal is declared, which shows that an empty queue fires
    // nothing.
    game.model.ExecuteBuilderDelayedActions();
    for (int32_t id : {0, 5, 5, 6})
        game.model.AddBuilderDelayedActions(id, Action("\"action_id\": " + std::to_string(id) + R"(, "cmd": "x")"));
    // Id 0 is ignored and the second 5 is a repeat, which leaves 5 and 6.
    EXPECT_EQ(game.model.BuilderDelayedActions().size(), 2u);
    game.signals.Declare<ProcessRequestsSignal>();
    game.model.ExecuteBuilderDelayedActions();
    EXPECT_EQ(ran.size(), 2u);
    EXPECT_TRUE(game.model.BuilderDelayedActions().empty());
}

TEST_F(InboxTest, ShopInventory) {
    game.LoadConfigs(
        R"({"items": {"80001": {"code": 80001, "action": "use_item", "inbox_title": "t", "p1": "kind", "v1": 3, "p2": ""}}})");
    game.LoadWorld(
        R"({"user": {"shop_inventory": {"80001": 2, "80002": 1}, "other": {"shop_inventory_updated_at": 7}}})");
    // Code 80002 has no config item, yet it is counted.
    EXPECT_EQ(game.model.GetShopInventory()->Count(), 2);
    game.LoadWorld("{}");
    game.model.UpdateInventoryInbox();
    // The empty world raises no event, so the single one expected at the end comes from the
    // containers.
    EXPECT_EQ(told, 0);
    game.LoadWorld(R"({"containers": {"odd": {"count": 1}}})");
    EXPECT_TRUE(game.model.CheckAndAddContainersToInbox()); // It costs only itself.
    EXPECT_EQ(told, 1);
}

} // namespace
} // namespace orvanta
