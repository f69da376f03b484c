#include "model/modifiers/ModifierValues.h"
#include "practice/TestServer.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

using practice::TestPlayer;
using rules::Record;

TEST(PracticeTournamentTest, WhoHasEarnedMedalsGetsHisPrizeOnce) {
    LiveFrames frames;
    practice::TestServer server(frames, "veteran");
    TestPlayer best(frames, "best"), second(frames, "second"), idle(frames, "idle"), deserter(frames, "deserter");
    const auto prizesOf = [](TestPlayer& player) {
        player.Connect();
        player.Synchronise({}, true);
        std::string prizes;
        const Ref<Dictionary> answer = player.Synchronise({}, true);
        for (const Value& letter : *(*answer)["actions_to_execute"].AsList())
            if ((*letter.AsDictionary())["cmd"].ToText() == "take_rewards")
                prizes += (*letter.AsDictionary())["rewards"].ToText() + ";";
        player.Hub = nullptr;
        return prizes;
    };
    for (TestPlayer* player : {&best, &second, &idle, &deserter}) EXPECT_EQ(prizesOf(*player), "");

    constexpr int32_t minute = 60, day = 86400;
    const struct {
        const char* When;
        int32_t SinceEnd;
        bool IsNext; // another tournament
        const char *Best, *Second;
    } moments[] = {{"the results are counted", 30 * minute, true, "", ""},
                   {"the prizes are given", 90 * minute, false, "spice 500;", "spice 410;"},
                   {"the next one opens", 150 * minute, false, "spice 500;", "spice 410;"},
                   {"nobody was there", 3 * day, true, "spice 500;spice 500;", "spice 410;spice 410;"}};
    for (const auto& moment : moments) {
        SCOPED_TRACE(moment.When);
        server.Restart([&](Dictionary& saved) {
            Dictionary& kept = *saved["Kept"].AsDictionary();
            const int32_t end = static_cast<int32_t>(DateTime::UtcNow().UnixSeconds()) - moment.SinceEnd;
            if (moment.IsNext) {
                const auto scores = Record({{best.Name, 90000}, {second.Name, 80000}, {deserter.Name, 70000}});
                kept.Set("tournament",
                         Record({{"id", 7}, {"season", 2}, {"squads", Record({{"1", 1}})}, {"scores", scores}}));
            }
            Dictionary& tournament = *kept["tournament"].AsDictionary();
            tournament.Set("end_at", end);
            tournament.Set("start_at", end - 2 * day);
            tournament.Set("register_at", end - 2 * day - 11 * minute);
            FindPath(&saved, {"Players", "deserter", "Kept"})->AsDictionary()->Set("fought_for", 2);
        });
        EXPECT_EQ(prizesOf(best), moment.Best);
        EXPECT_EQ(prizesOf(second), moment.Second);
        EXPECT_EQ(prizesOf(idle) + prizesOf(deserter), "");
    }
}

} // namespace
} // namespace orvanta
