/*
 * Plays a pilot and a commander against one server and checks that a squad at its limit turns a
 * newcomer away on both ways in, by joining an open squad and by an accepted request. Once the
 * limit allows one more, the same acceptance goes through.
 */
#include "config/ConfigConstants.h"
#include "model/modifiers/ModifierValues.h"
#include "practice/TestServer.h"
#include "sync/records/SquadType.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

using practice::TestPlayer;

TEST(PracticeSquadLifeTest, WhoFindsASquadFullIsTold) {
    LiveFrames frames;
    const practice::TestServer server(frames, "veteran");
    TestPlayer commander(frames, "commander"), pilot(frames, "pilot");
    int32_t hall = 0, counter = 0;
    for (TestPlayer* player : {&pilot, &commander}) { // Who comes last commands.
        player->Connect();
        const Ref<Dictionary> answer = player->Synchronise({}, true);
        // Integer division drops the last two digits: 45201 / 100 is 452, so the building kept
        // here is one that the commands below can name.
        for (const auto& [id, object] : *FindPath(answer.get(), {"world", "map"})->AsDictionary())
            if ((*object.AsDictionary())["code"].ToInt() / 100 == 452) hall = std::stoi(id);
    }
    const auto applicant = New<List>();
    applicant->Add(pilot.Name);
    // One counter runs through the commands of both players.
    const auto errorOf = [&](TestPlayer& player, std::string_view cmd) {
        return TestPlayer::ErrorOf(player.Synchronise(
            {Json::Write(rules::Record({{"cmd", cmd},
                                        {"object_code", 45201},
                                        {"object_id", hall},
                                        {"at", static_cast<int32_t>(DateTime::UtcNow().UnixSeconds())},
                                        {"_command_counter", ++counter},
                                        {"changes", ""},
                                        {"squad_id", 1},
                                        {"type", static_cast<int32_t>(SquadType::invite_only)},
                                        {"min_fame", 0},
                                        {"uids", applicant}}))}));
    };
    ASSERT_EQ(errorOf(pilot, "squad_leave"), "");
    // The squad must hold five without the pilot: full at 5, one place free at 6. Only EXPECT
    // follows, because a failing ASSERT would return before the old limit is put back.
    const int32_t most = std::exchange(ConfigConstants::squad_max_members, 5);
    EXPECT_EQ(errorOf(pilot, "squad_join_open"), "Your squad is full");
    EXPECT_EQ(errorOf(commander, "squad_change_settings"), "");
    EXPECT_EQ(errorOf(pilot, "squad_send_request"), "");
    EXPECT_EQ(errorOf(commander, "squad_accept_invite"), "Your squad is full");
    ConfigConstants::squad_max_members = 6;
    EXPECT_EQ(errorOf(commander, "squad_accept_invite"), "");
    ConfigConstants::squad_max_members = most;
}

} // namespace
} // namespace orvanta
