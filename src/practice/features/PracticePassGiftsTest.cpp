/*
 * Plays the gift of a pass token between two test players, from refusals through the gift itself
 * to the golden pass that ends further gifts. The players act through synchronised commands, and
 * the test judges by error texts, token counts and the profile as the giver sees it.
 */
#include "config/Names.h"
#include "model/modifiers/ModifierValues.h"
#include "practice/TestServer.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

using practice::TestPlayer;

TEST(PracticePassGiftsTest, AGivenTokenWaitsForItsReceiver) {
    LiveFrames frames;
    const practice::TestServer server(frames, "season");
    TestPlayer giver(frames, "giver"), receiver(frames, "receiver");
    // Asks for the world, which is also what brings a waiting gift into the count.
    const auto tokens = [](TestPlayer& player) {
        const Ref<Dictionary> answer = player.Synchronise({}, true);
        const Value* count = FindPath(answer.get(), {"world", "pass_tokens", "tokens", "count"});
        return count ? count->ToInt() : 0; // A world keeps no zeros.
    };
    for (TestPlayer* player : {&giver, &receiver}) {
        player->Connect();
        EXPECT_EQ(tokens(*player), 1);
    }
    const auto give = [&](int32_t counter, const std::string& to) {
        // The level sent here need not be right, because the server puts in the receiver's own.
        // The changes say what the giver expects: 1 token less 1 leaves 0.
        return TestPlayer::ErrorOf(giver.Synchronise(
            {Json::Write(rules::Record({{"cmd", "donate_token"},
                                        {"object_code", 40101},
                                        {"object_id", 1},
                                        {"at", static_cast<int32_t>(DateTime::UtcNow().UnixSeconds())},
                                        {"recipient", to},
                                        {"RecipientCcLevel", 7},
                                        {"_command_counter", counter},
                                        {"changes", "pass_tokens/tokens/count=0"}}))}));
    };
    // Neither an unknown name nor the giver himself may receive.
    EXPECT_NE(give(1, "Nobody"), "");
    EXPECT_NE(give(1, giver.Name), "");
    EXPECT_EQ(give(1, receiver.Name), "");
    EXPECT_NE(give(2, receiver.Name), ""); // He had one.
    // The gift has moved one token: 1 - 1 = 0 here and 1 + 1 = 2 there. The second look at the
    // receiver shows that the gift is not added again.
    EXPECT_EQ(tokens(giver), 0);
    EXPECT_EQ(tokens(receiver), 2);
    EXPECT_EQ(tokens(receiver), 2);

    // He activates the golden pass with one of them. From now on all see his name in gold, and nobody gives him more.
    const auto command = [](const char* name, int32_t counter, const Value& user = {}) {
        return Json::Write(rules::Record({{"cmd", name},
                                          {"object_code", 40101},
                                          {"object_id", 1},
                                          {"at", static_cast<int32_t>(DateTime::UtcNow().UnixSeconds())},
                                          {"user_name", user},
                                          {"_command_counter", counter},
                                          {"changes", "ignore"}}));
    };
    // The giver asks for the profile, so this is what others see of the player.
    const auto isGolden = [&](int32_t counter, const TestPlayer& player) {
        const Ref<Dictionary> heard = giver.Synchronise({command("get_profile", counter, player.Name)});
        return FindPath(heard.get(), {"profiles", player.Name, "user_params", "hasGoldenPass"})->ToBool();
    };
    EXPECT_FALSE(isGolden(3, receiver));
    EXPECT_EQ(
        TestPlayer::ErrorOf(receiver.Synchronise({command("start_season", 1), command("donate_token_to_self", 2)})),
        "");
    EXPECT_TRUE(isGolden(4, receiver));
    // The gold belongs to the receiver; the giver's own profile stays as it was.
    EXPECT_FALSE(isGolden(5, giver));
    EXPECT_EQ(give(6, receiver.Name), GlobalConstants::ActionsErrorsCodes::AlreadyHasGoldenPass);
}

} // namespace
} // namespace orvanta
