/*
 * Plays one player's defences of an asteroid on a test server, through commands like those of a
 * client. Each case scans the opponent, reports which of his objects fell, and synchronises anew
 * to read the asteroid's mission_code. The cases share the player, the asteroid and the command
 * counter.
 */
#include "practice/TestServer.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

using practice::TestPlayer;

// The client counts the stars of the waves, and shows a victory when there are none.
TEST(PracticeBattlesTest, ADefenceEndsAsItsPlayerHasSeenIt) {
    LiveFrames frames;
    practice::TestServer server(frames, "explorer");
    TestPlayer player(frames, "pilot");
    player.Connect();
    const Ref<Dictionary> before = player.Synchronise({}, true);
    int32_t asteroid = 0, counter = 0;
    // The id is the entry's key in the map. It stays 0 if nothing there has this code.
    for (const auto& [id, object] : *FindPath(before.get(), {"world", "map"})->AsDictionary())
        if ((*object.AsDictionary())["code"].ToInt() == 500212) asteroid = std::stoi(std::string(id));
    // Both steps of a defence go through here. The counter rises with every command, from 1 to 6
    // over the three cases, and a refused command fails the test under its name.
    const auto give = [&](const char* name, Value damage) {
        const Ref<Dictionary> answer =
            player.Synchronise({Json::Write(rules::Record({{"cmd", name},
                                                           {"object_code", 40101},
                                                           {"object_id", 1},
                                                           {"mission", 6022},
                                                           {"asteroid_id", asteroid},
                                                           {"damage_done", damage},
                                                           {"at", DateTime::UtcNow().UnixSeconds()},
                                                           {"_command_counter", ++counter},
                                                           {"changes", "ignore"}}))});
        EXPECT_EQ(TestPlayer::ErrorOf(answer), "") << name;
        return answer;
    };
    struct Case {
        const char* Name;
        bool FallsCenter, FallsRest;
        int32_t Won; // his last mission there
    };
    // The case that ends with 6022 comes last, so its result can't be a leftover of the 6021
    // before it.
    for (const Case& one : {Case{"the center", true, false, 6021},
                            {"all but the center", false, true, 6021},
                            {"nothing", false, false, 6022}}) {
        const Ref<Dictionary> scan = give("scan", {});
        const auto damage = New<Dictionary>();
        for (const auto& [id, object] : *FindPath(scan.get(), {"opponent", "map"})->AsDictionary()) {
            // Integer division drops the last two digits, so 40101 gives 401 and counts as a
            // center.
            const bool isCenter = (*object.AsDictionary())["code"].ToInt() / 100 == 401;
            if (isCenter ? one.FallsCenter : one.FallsRest) damage->Set(id, 1'000'000);
        }
        give("PVEDefenceBattle", damage);
        const Ref<Dictionary> home = player.Synchronise({}, true);
        EXPECT_EQ(FindPath(home.get(), {"world", "map", std::to_string(asteroid), "mission_code"})->ToInt(), one.Won)
            << one.Name;
    }
}

} // namespace
} // namespace orvanta
