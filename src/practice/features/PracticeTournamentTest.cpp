/*
 * Plays whole tournaments on a practice server without waiting for them: scores are written into
 * the saved state during a restart, then the server rests for days of game time. What the players
 * are sent afterwards is checked, namely prize letters, profile statistics and the letter about
 * places. A player has to connect and synchronise before his scores are written, because the edits
 * follow paths into a save that must already hold him and the tournament. Scores are keyed by Uid,
 * whereas the players' own saved entries are reached by the name given to the TestPlayer.
 */
#include "model/modifiers/ModifierValues.h"
#include "practice/TestServer.h"
#include "sync/records/Ranking.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

using practice::TestPlayer;
using rules::Record;

// In seconds, so a tournament of 72 hours is 259200.
constexpr int32_t minute = 60, hour = 60 * minute, tournament = 72 * hour;

TEST(PracticeTournamentTest, WhoHasEarnedMedalsGetsHisPrizeOnce) {
    LiveFrames frames;
    practice::TestServer server(frames, "veteran");
    TestPlayer best(frames, "best"), second(frames, "second"), idle(frames, "idle"), deserter(frames, "deserter");
    // Joins the rewards of the take_rewards letters found in the second answer, such as "spice
    // 500;". Nothing is collected here, so a letter stays in the box and shows up again at the
    // next call; a prize given twice would therefore read "spice 500;spice 500;". Hub is cleared
    // so that the next call starts with a new connection.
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
    // Besides checking that nobody starts with a prize, this first visit brings the four players
    // into the save that is edited below.
    for (TestPlayer* player : {&best, &second, &idle, &deserter}) EXPECT_EQ(prizesOf(*player), "");

    int32_t commands = 0; // of the second
    // The moments build on each other, as Later is added to the time already passed. After 72.5
    // hours there is no prize yet, after 73.5 there is one, and after 74.5 there is still just
    // that one. The last step of 216 hours is as long as three tournaments, yet it adds a single
    // prize, since scores were written for only one of them.
    const struct {
        const char* When;
        int32_t Later;
        bool HaveFought; // since the last moment
        const char *Best, *Second;
    } moments[] = {{"the results are counted", tournament + 30 * minute, true, "", ""},
                   {"the prizes are given", hour, false, "spice 500;", "spice 410;"},
                   {"the next one has opened", hour, false, "spice 500;", "spice 410;"},
                   {"nobody was there", 9 * 24 * hour, true, "spice 500;spice 500;", "spice 410;spice 410;"}};
    for (const auto& moment : moments) {
        SCOPED_TRACE(moment.When);
        server.Restart([&](Dictionary& saved) {
            // Without new fights the server is still restarted, which shows that a restart alone
            // doesn't give the prizes again.
            if (!moment.HaveFought) return;
            Dictionary& running = *FindPath(&saved, {"Kept", "tournament"})->AsDictionary();
            running.Set("squads", Record({{"1", 1}}));
            running.Set("scores", Record({{best.Uid, 90000}, {second.Uid, 80000}, {deserter.Uid, 70000}}));
            // The deserter has a score of 70000 like a real participant, but his own entry names 2
            // as what he fought for, while the squads above list only "1". He must come away with
            // nothing. The idle player covers the other case, having no score at all.
            FindPath(&saved, {"Players", "deserter", "Kept"})->AsDictionary()->Set("fought_for", 2);
        });
        server.Rest(moment.Later);
        if (moment.HaveFought) { // A new name takes nothing away.
            // The counter runs on across the moments, so the names become "Second 1" and then
            // "Second 2". The expected prizes stay the same because the score is stored under the
            // Uid, which the new name leaves alone.
            second.Connect();
            second.Synchronise({}, true);
            EXPECT_EQ(TestPlayer::ErrorOf(second.Synchronise(
                          {Json::Write(Record({{"cmd", "ChangeName"},
                                               {"object_code", 40101},
                                               {"object_id", 1},
                                               {"at", static_cast<int32_t>(DateTime::UtcNow().UnixSeconds())},
                                               {"_command_counter", ++commands},
                                               {"changes", "ignore"},
                                               {"new_name", "Second " + std::to_string(commands)}}))})),
                      "");
            second.Hub = nullptr;
        }
        EXPECT_EQ(prizesOf(best), moment.Best);
        EXPECT_EQ(prizesOf(second), moment.Second);
        // The joined text is empty only if both players got nothing.
        EXPECT_EQ(prizesOf(idle) + prizesOf(deserter), "");
    }
}

TEST(PracticeTournamentTest, AProfileTellsWhatHasBeenWon) {
    LiveFrames frames;
    practice::TestServer server(frames, "veteran");
    TestPlayer winner(frames, "winner");
    int32_t commands = 0;
    // Asks for the winner's own profile as a client would, with a command counter that keeps
    // rising over the calls. The statistics are returned in a Ref of their own, so they outlive
    // the answer they were found in.
    const auto stats = [&] {
        winner.Connect();
        winner.Synchronise({}, true);
        const Ref<Dictionary> heard =
            winner.Synchronise({Json::Write(Record({{"cmd", "get_profile"},
                                                    {"object_code", 40101},
                                                    {"object_id", 1},
                                                    {"at", static_cast<int32_t>(DateTime::UtcNow().UnixSeconds())},
                                                    {"user_name", winner.Name},
                                                    {"_command_counter", ++commands},
                                                    {"changes", "ignore"}}))});
        winner.Hub = nullptr;
        return Ref(FindPath(heard.get(), {"profiles", winner.Name, "user", "stats"})->AsDictionary());
    };
    // Wins one tournament with the given medals. The fame is set before the time passes, so that
    // it is in place when the tournament is counted, and 75 hours are enough for both the end and
    // the prizes.
    const auto win = [&](int32_t medals, int32_t fame) {
        server.Restart([&](Dictionary& saved) {
            Dictionary& running = *FindPath(&saved, {"Kept", "tournament"})->AsDictionary();
            running.Set("squads", Record({{"1", 1}}));
            running.Set("scores", Record({{winner.Uid, medals}}));
            FindPath(&saved, {"Players", "winner", "World", "user", "stats"})->AsDictionary()->Set("fame", fame);
        });
        server.Rest(tournament + 3 * hour);
        return stats();
    };
    // This has to come before the first win: it puts the winner into the save, where win() looks
    // up his statistics. It also shows that the tournament fields are absent, not zero, until
    // something has been won.
    const Ref<Dictionary> before = stats();
    EXPECT_GT((*before)["first_run_at"].ToInt(), 0);
    EXPECT_FALSE(before->Contains("tournament_highscore") || before->Contains("elite_fame"));
    win(90000, 8100);
    const Ref<Dictionary> after = win(80000, 8500);
    // The second win has fewer medals, so the high score must stay at 90000 and not follow the
    // latest result.
    EXPECT_EQ((*after)["tournament_highscore"].ToInt(), 90000);
    EXPECT_EQ((*after)["tournament_rewarded_place_count"].ToInt(), 2);
    // Fame of 8500 after 8100 gives the 400 last added. The total of 500 leaves 100 for the first
    // win, so the amounts add up instead of replacing each other.
    EXPECT_EQ((*after)["elite_fame"].ToInt(), 500);
    EXPECT_EQ((*after)["elite_fame_last_added"].ToInt(), 400);
}

TEST(PracticeTournamentTest, OfMatesWithAsManyMedalsTheFirstOfTheListGetsTheBetterPrize) {
    LiveFrames frames;
    practice::TestServer server(frames, "veteran");
    TestPlayer one(frames, "one"), other(frames, "other");
    for (TestPlayer* player : {&one, &other}) {
        player->Connect();
        player->Synchronise({}, true);
        player->Hub = nullptr;
    }
    server.Restart([&](Dictionary& saved) {
        Dictionary& running = *FindPath(&saved, {"Kept", "tournament"})->AsDictionary();
        running.Set("squads", Record({{"1", 1}}));
        running.Set("scores", Record({{one.Uid, 90000}, {other.Uid, 90000}}));
    });
    // One minute past the hour that follows the end; the first test finds no prizes half an hour
    // after the end.
    server.Rest(tournament + hour + minute);
    // Gives the first prize found, or an empty text if there is none, so a missing prize fails the
    // comparison instead of ending the test.
    const auto prizeOf = [](TestPlayer& player) {
        player.Connect();
        const Ref<Dictionary> answer = player.Synchronise({}, true);
        for (const Value& letter : *(*answer)["actions_to_execute"].AsList())
            if ((*letter.AsDictionary())["cmd"].ToText() == "take_rewards")
                return (*letter.AsDictionary())["rewards"].ToText();
        return std::string();
    };
    // Only the names are filled in, so the tie is decided by the same comparison as in the ranking
    // and the test needn't know which name comes first.
    const bool isFirst = StandsBefore({.Name = one.Name}, {.Name = other.Name});
    EXPECT_EQ(prizeOf(isFirst ? one : other), "spice 500");
    EXPECT_EQ(prizeOf(isFirst ? other : one), "spice 410");
}

TEST(PracticeTournamentTest, WhoGetsNoPrizeHearsOfHisPlace) {
    LiveFrames frames;
    practice::TestServer server(frames, "veteran");
    TestPlayer late(frames, "late");
    late.Connect();
    late.Synchronise({}, true);
    late.Hub = nullptr;
    server.Restart([&](Dictionary& saved) {
        Dictionary& running = *FindPath(&saved, {"Kept", "tournament"})->AsDictionary();
        running.Set("squads", Record({{"1", 1}}));
        // A single medal keeps him and his squad far enough down to miss the prizes.
        running.Set("scores", Record({{late.Uid, 1}}));
    });
    server.Rest(tournament + hour + minute);
    late.Connect();
    const Ref<Dictionary> answer = late.Synchronise({}, true);
    std::vector<int32_t> places; // of his squad, and of him
    for (const Value& letter : *(*answer)["actions_to_execute"].AsList()) {
        const Dictionary& shown = *(*letter.AsDictionary())["inbox_params"].AsDictionary();
        if (shown["text"].ToText() != "practice_tournament_places") continue;
        for (const Value& place : *shown["text_params"].AsList()) places.push_back(place.ToInt());
    }
    // An assertion that stops the test, because the two lines below index into the list.
    ASSERT_EQ(places.size(), 2u);
    EXPECT_GT(places[0], 5); // The first five squads win prizes.
    EXPECT_GT(places[1], 1);
}

} // namespace
} // namespace orvanta
