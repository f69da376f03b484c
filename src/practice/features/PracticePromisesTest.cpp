// What a player was promised comes, though his game was closed when it fell due.
#include "features/squad/SquadMembersHelper.h"
#include "model/modifiers/ModifierValues.h"
#include "net/messages/TopMessages.h"
#include "practice/PracticeConfig.h"
#include "practice/TestServer.h"
#include "sync/records/SquadEvent.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

using practice::TestPlayer;
using rules::Record;

constexpr int32_t day = 86400, week = 7 * day;

// A test has the pilot on a server of its own. Its usual course is to cut his connection, change
// the saved game through Restart, let time pass and load again; then it looks into answer, the
// last world he has loaded. Give sends a command but leaves answer as it was, so a test that wants
// to see the effect must synchronise with the world once more or rest.
class PracticePromisesTest : public testing::Test {
protected:
    PracticePromisesTest() : server(frames, "veteran"), player(frames, "pilot") { Load(); }

    // Whatever pointed into the former answer may be gone after this. The hall is the object whose
    // code begins with 452, since 45201 / 100 = 452; Give needs its id for commands that are not
    // global.
    void Load() {
        player.Connect();
        answer = player.Synchronise({}, true);
        for (const auto& [id, object] : *FindPath(answer.get(), {"world", "map"})->AsDictionary())
            if ((*object.AsDictionary())["code"].ToInt() / 100 == 452) hall = std::stoi(std::string(id));
    }
    // The connection is dropped before the time passes, so he is away when things fall due, and is
    // back when the method returns.
    void Rest(int64_t seconds) {
        player.Hub = nullptr;
        server.Rest(seconds);
        Load();
    }
    // The server's time at the last loading, in seconds. It stands still until answer is replaced,
    // so several commands in a row carry the same moment.
    int32_t Now() const {
        return static_cast<int32_t>(FindPath(answer.get(), {"system", "download_time"})->ToLong() / 1000);
    }
    Ref<Dictionary> Give(std::string_view name, std::initializer_list<std::pair<std::string_view, Value>> parameters,
                         bool isGlobal = true) {
        return Give(name, New<Dictionary>(parameters), isGlobal);
    }
    // Set overwrites what a command brings and Add leaves it, so a caller may choose object and
    // time, while name and counter come from here. The counter goes on through restarts and
    // reloads. A refusal fails the test, so commands that should be refused do not go this way.
    Ref<Dictionary> Give(std::string_view name, const Ref<Dictionary>& command, bool isGlobal = true) {
        command->Set("cmd", name);
        command->Add("object_code", isGlobal ? 40101 : 45201); // unless they name another object
        command->Add("object_id", isGlobal ? 1 : hall);
        command->Add("at", Now());
        command->Set("_command_counter", ++counter);
        command->Set("changes", "ignore");
        const Ref<Dictionary> heard = player.Synchronise({Json::Write(command)});
        EXPECT_EQ(TestPlayer::ErrorOf(heard), "") << name;
        return heard;
    }
    // What is missing counts as 0, and the value comes from the last loaded answer.
    int32_t Online(std::string_view section, std::string_view key) {
        const Value* value = FindPath(answer.get(), {"squads", "1", "onlines", player.Name, "online", section, key});
        return value ? value->ToInt() : 0;
    }
    // His program is killed in a battle that counts for the tournament and for his squad's task.
    void BreakOffVictory() {
        player.Hub = nullptr;
        server.Restart([](Dictionary& saved) {
            Dictionary& tournament = *FindPath(&saved, {"Kept", "tournament"})->AsDictionary();
            tournament.Set("start_at", 0);
            tournament.Set("squads", Record({{"1", 1}}));
        });
        Load();
        Give("update_micro_passes", {});
        Give("squad_event_accept_task", {{"task_id", 41}});
        const Ref<Dictionary> scan = Give("scan", {});
        Give("save_battle", practice::SaveOfVictory(*scan));
    }
    // Letters that were not taken lie in later answers too, so a count covers the whole test so
    // far. The minerals are added to what the variable holds; the caller sets it to 0 first.
    int32_t Letters(std::string_view text, int32_t* minerals = nullptr) { // and what they bring
        int32_t count = 0;
        for (const Value& one : *(*answer)["actions_to_execute"].AsList()) {
            if (FindPath(one.AsDictionary(), {"inbox_params", "text"})->ToText() != text) continue;
            ++count;
            if (minerals) *minerals += (*one.AsDictionary())["minerals"].ToInt();
        }
        return count;
    }
    // He has won the first camp of the invasion that began then. Gives the asteroid's id.
    static int32_t Invade(Dictionary& saved, int32_t start, int32_t stars) {
        Dictionary& world = *FindPath(&saved, {"Players", "pilot", "World"})->AsDictionary();
        world.Set("invasion", Record({{"11", Record({{"began", start}, {"6111", 1}})}}));
        world.Set("pve", Record({{"6111", Record({{"stars", stars}})}}));
        for (const auto& [id, value] : *world["map"].AsDictionary()) {
            Dictionary& object = *value.AsDictionary();
            if (object["code"].ToInt() != 500201) continue;
            object.Set("state", 10);
            object.Set("at", start + 1);
            return std::stoi(std::string(id));
        }
        return 0;
    }

    // The order matters: server and player are built with frames, so it has to come first and goes
    // last.
    LiveFrames frames;
    practice::TestServer server;
    TestPlayer player;
    Ref<Dictionary> answer; // with his world
    int32_t hall = 0, counter = 0;
};

TEST_F(PracticePromisesTest, MatesGiveWhatHeHasAskedFor) {
    constexpr const char* fragment = "3111";
    // Three promises are made at once: units, fragments of a card and a task. Setting upgrade to 1
    // below stands for the work of task 31.
    Give("send_request", {{"message", "Help!"}}, /*isGlobal=*/false);
    Give("send_card_request", {{"unit_code", Value(fragment).ToInt()}});
    Give("squad_event_accept_task", {{"task_id", 31}});
    player.Hub = nullptr;
    server.Restart([](Dictionary& saved) {
        FindPath(&saved, {"Players", "pilot", "Kept", "online", "b_s"})->AsDictionary()->Set("upgrade", 1);
        // One of those who wanted to help is in the game no more.
        Dictionary* gift = nullptr;
        for (const Value& one : *saved["Agenda"].AsList())
            if ((*one.AsDictionary())["Name"].ToText() == "units of a mate") gift = one.AsDictionary();
        // The helper is renamed among the squad's members as well, so that the promise names
        // somebody without a game behind him. Units must come nevertheless.
        const std::string mate = (*gift)["Agreed"].ToText();
        gift->Set("Agreed", "Nobody");
        for (const Value& squad : *saved["Squads"].AsList())
            for (const Value& member : *(*squad.AsDictionary())["Members"].AsList())
                if ((*member.AsDictionary())["Name"].ToText() == mate) member.AsDictionary()->Set("Name", "Nobody");
    });
    Rest(86400);
    int32_t units = 0;
    const Value* given = FindPath(answer.get(), {"squads", "1", "onlines", player.Name, "online", "dntu"});
    for (const auto& [code, count] : *given->AsDictionary()) units += count.ToInt();
    EXPECT_GT(units, 0);
    EXPECT_EQ(Online("cdntu", fragment), 1);
    EXPECT_EQ(Online("ev", "c"), 1); // The task was done, and nobody has heard that he handed it in.
    EXPECT_EQ(Online("ev_ts", "31"), 1);
    // Handing it in afterwards, with a time a day back, must not count the task a second time.
    Give("squad_event_complete_task", {{"at", Now() - 86400}});
    answer = player.Synchronise({}, true);
    EXPECT_EQ(Online("ev", "c"), 1);

    const auto now = [&] { return FindPath(answer.get(), {"system", "download_time"})->ToLong() / 1000; };
    const auto unitsGiven = [&] { // this week
        int32_t sum = 0;
        // While it sums up, it checks that the members have been active within the last day; the
        // check runs again after the week's rest.
        for (const Value& member : *FindPath(answer.get(), {"squads", "1", "members"})->AsList()) {
            sum += rules::Int(*member.AsDictionary(), "squad_units_donated_weekly");
            EXPECT_GT(rules::Int(*member.AsDictionary(), "last_activity"), now() - 86400);
        }
        return sum;
    };
    EXPECT_GT(unitsGiven(), 0);
    // Seven days lead into another week, so the sums begin at 0 again.
    Rest(7 * 86400);
    EXPECT_EQ(unitsGiven(), 0);
}

// His mates send him better units, and he may send more of his own to the one who asks after him.
TEST_F(PracticePromisesTest, ASquadsLevelCountsForTheUnitsThatItsMembersSend) {
    const auto gifts = [&](int32_t level, int32_t mayGive) {
        player.Hub = nullptr;
        server.Restart([&](Dictionary& saved) {
            (*saved["Squads"].AsList())[0].AsDictionary()->Set("Level", level);
            // Units of an earlier round would mix with the new ones, so the old gifts are taken
            // away first.
            FindPath(&saved, {"Players", "pilot", "Kept", "online"})->AsDictionary()->Remove("dntu");
        });
        Rest(600);
        Give("send_request", {{"message", "Help!"}}, /*isGlobal=*/false);
        Rest(60);
        Halvex::DonateUnitRequest gift;
        gift.RequesterName = Halvex::UserName("Mirela");
        gift.UnitLimit = Halvex::HousingSpace(1);
        int32_t given = 0;
        // The hub is asked before the command is sent, and the first refusal ends the loop, so
        // given is the number that the level allows, as long as the army has enough sorts of
        // units.
        for (const auto& [code, count] : *FindPath(answer.get(), {"world", "army"})->AsDictionary()) {
            if (!frames.Await(player.Hub->DonateUnit(gift)).Success) break;
            Give("donate_unit", {{"unit_code", Value(code).ToInt()}, {"recipient_name", "Mirela"}}, /*isGlobal=*/false);
            ++given;
        }
        EXPECT_EQ(given, mayGive);
        std::vector<int32_t> codes;
        const Value* received = FindPath(answer.get(), {"squads", "1", "onlines", player.Name, "online", "dntu"});
        for (const auto& [code, count] : *received->AsDictionary()) codes.push_back(Value(code).ToInt());
        return codes;
    };
    std::vector<int32_t> better = gifts(/*level=*/1, /*mayGive=*/5);
    ASSERT_FALSE(better.empty());
    constexpr int32_t lastLevel = 6;
    // The higher level brings units two levels better, up to the last: with codes counted in
    // fifties, 103 becomes 105, while 105 stops at 105 / 50 * 50 + 6 = 106.
    for (int32_t& code : better) code = std::min(code + 2, code / 50 * 50 + lastLevel);
    EXPECT_EQ(gifts(/*level=*/5, /*mayGive=*/8), better);
}

// He has done it when its time ends, and takes the next one before the server has counted it.
TEST_F(PracticePromisesTest, TheNextTaskDoesNotTakeAwayWhatTheLastOneHasEarned) {
    Give("squad_event_accept_task", {{"task_id", 31}});
    player.Hub = nullptr;
    server.Restart([](Dictionary& saved) {
        FindPath(&saved, {"Players", "pilot", "Kept", "online", "b_s"})->AsDictionary()->Set("upgrade", 1);
    });
    // Twenty seconds after four hours the task is over, yet the count is still 0 because the
    // server has not reckoned it. Accepting task 32 in this gap must leave the point of task 31
    // and set the new a_id.
    Rest(4 * 3600 + 20);
    EXPECT_EQ(Online("ev", "c"), 0);
    Give("squad_event_accept_task", {{"task_id", 32}});
    answer = player.Synchronise({}, true);
    EXPECT_EQ(Online("ev", "c"), 1);
    EXPECT_EQ(Online("ev", "a_id"), 32);
}

TEST_F(PracticePromisesTest, WhatCostsNothingIsNoWorkForATask) {
    // Loads first, since Online reads from the last answer and a command does not renew it.
    const auto done = [&](const char* work) {
        answer = player.Synchronise({}, true);
        return Online("b_s", work);
    };
    // Takes the first object of the class on his map and sends its full code: 30104 / 100 * 100 =
    // 30100, so the level does not matter. If there is none, the test fails rather than pass
    // without a command.
    const auto on = [&](int32_t classId, std::string_view command, std::pair<std::string_view, Value> parameter) {
        for (const auto& [id, object] : *FindPath(answer.get(), {"world", "map"})->AsDictionary()) {
            const Value code = (*object.AsDictionary())["code"];
            if (code.ToInt() / 100 * 100 != classId) continue;
            Give(command, {{"object_code", code}, {"object_id", Value(id).ToInt()}, parameter});
            return;
        }
        FAIL() << classId;
    };
    constexpr int32_t mine = 30100, otherMine = 30300, spaceport = 31200, factory = 50100, marine = 100;
    player.Hub = nullptr;
    server.Restart([](Dictionary& saved) { // His factories have room, his minerals none.
        Dictionary& world = *FindPath(&saved, {"Players", "pilot", "World"})->AsDictionary();
        FindPath(&world, {"user", "resources"})->AsDictionary()->Set("minerals", 100000000);
        for (const auto& [id, object] : *world["map"].AsDictionary()) {
            if (object.AsDictionary()->Contains("limit")) object.AsDictionary()->Set("limit", 1000);
            if (rules::Int(*object.AsDictionary(), "code", 0) / 100 * 100 == spaceport)
                object.AsDictionary()->Set("current_res", 10);
        }
    });
    Load();
    Give("squad_event_accept_task", {{"task_id", 11}});
    for (int32_t time = 0; time < 2; ++time) on(mine, "collect", {"check_limit", 0}); // It is empty at the second time.
    // The stores are full of minerals, so this mine has nothing to give him. Of the three visits
    // the first alone counts, and the filled spaceport brings the sum to 2.
    on(otherMine, "collect", {"check_limit", 0});
    EXPECT_EQ(done("collect"), 1);
    on(spaceport, "collect", {"check_limit", 0});
    EXPECT_EQ(done("collect"), 2);

    // The task of collecting is given up before that of ordering is taken. Two orders then count
    // 2, and cancelling one takes its work back: 2 - 1 = 1.
    Give("squad_event_decline_task", {});
    Give("squad_event_accept_task", {{"task_id", 21}});
    for (int32_t time = 0; time < 2; ++time) on(factory, "order", {"unit_class_id", marine});
    EXPECT_EQ(done("order"), 2);
    on(factory, "cancel_unit", {"index", 0});
    EXPECT_EQ(done("order"), 1);
}

// He has done it in the evening, and leaves it to its end at night. The next day begins in his world only when he
// comes.
TEST_F(PracticePromisesTest, ATaskCountsForTheDayOfItsEndWhetherHeIsThereOrNot) {
    constexpr int32_t hour = 3600;
    for (const auto& [task, work, isThere] : {std::tuple(31, "upgrade", true), {51, "wins", false}}) {
        // The first midnight after now: 200000 / 86400 = 2, and (2 + 1) * 86400 = 259200. The task
        // is taken two hours before it.
        const int32_t midnight = (Now() / day + 1) * day;
        Rest(midnight - 2 * hour - Now());
        Give("set_days_in_row_counter", {});
        Give("squad_event_accept_task", {{"task_id", task}});
        player.Hub = nullptr;
        server.Restart([&](Dictionary& saved) {
            FindPath(&saved, {"Players", "pilot", "Kept", "online", "b_s"})->AsDictionary()->Set(work, 1);
        });
        Load();
        // In the first case he comes an hour after midnight and begins the new day himself; in the
        // second he stays away until the task has ended.
        if (isThere) {
            Rest(midnight + hour - Now());
            Give("set_days_in_row_counter", {});
        }
        Rest(midnight + 3 * hour - Now());
        EXPECT_EQ(Online("ev_ts", std::to_string(task)), 1);
        // The task ends after midnight, so the day noted for it is the one that closes at the
        // following midnight, whether he had begun it or not.
        EXPECT_EQ(Online("ev", "d"), midnight + day) << work;
    }
}

TEST_F(PracticePromisesTest, TheSquadsTreesBringGiftsToWhoHasDecoratedHis) {
    // The event in his world takes its end from the server's agenda, so that his tree belongs to
    // the very counting that is planned. The level goes into the code: level 2 gives 801002.
    const auto gifts = [&](int32_t level) {
        player.Hub = nullptr;
        server.Restart([&](Dictionary& saved) {
            Dictionary& world = *FindPath(&saved, {"Players", "pilot", "World"})->AsDictionary();
            const Value* end = nullptr;
            for (const Value& one : *saved["Agenda"].AsList())
                if ((*one.AsDictionary())["Name"].ToText() == "counting of holiday trees")
                    end = &(*one.AsDictionary())["Agreed"];
            world.Set("special_event", Record({{"data", Record({{"object_id", 900}, {"ends_at", *end}})}}));
            world["map"].AsDictionary()->Set("900", Record({{"code", 801000 + level}}));
        });
        Rest(7 * 86400);
        return Letters("practice_squad_trees");
    };
    EXPECT_EQ(gifts(/*level=*/1), 0); // It stands there by itself.
    EXPECT_EQ(gifts(/*level=*/2), 1);
}

TEST_F(PracticePromisesTest, AnOrnamentThatIsHeardLateStillCountsForTheSquadsTrees) {
    const int32_t now = Now(), end = now + 6 * 3600;
    player.Hub = nullptr;
    server.Restart([&](Dictionary& saved) {
        const auto agenda = New<List>();
        // The whole agenda is replaced by a single counting that is due at the moment of the last
        // answer, while the event runs six hours longer. The counting is thus due before the
        // upgrade is sent.
        agenda->Add(Record({{"At", now}, {"Name", "counting of holiday trees"}, {"Key", "1"}, {"Agreed", end}}));
        saved.Set("Agenda", agenda);
        Dictionary& world = *FindPath(&saved, {"Players", "pilot", "World"})->AsDictionary();
        world.Set("special_event",
                  Record({{"data", Record({{"object_id", 900}, {"code", 1}, {"state", 2}, {"ends_at", end}})}}));
        world["map"].AsDictionary()->Set("900", Record({{"code", 801001}, {"state", 2}}));
        FindPath(&world, {"user", "resources"})->AsDictionary()->Set("ornament", 1000);
    });
    Load();
    Give("upgrade", {{"object_code", 801001}, {"object_id", 900}});
    Rest(3600);
    EXPECT_EQ(Letters("practice_squad_trees"), 1);
}

// He returns when the tournament and the task are over, but no prizes have been given.
TEST_F(PracticePromisesTest, AVictoryThatWasCutOffCountsFromTheMomentInWhichItBegan) {
    BreakOffVictory();
    // The prizes come a while after the end: at 72.5 hours the task is counted but no letter about
    // the tournament has come, and at 73.5 hours it has.
    Rest(72 * 3600 + 1800);
    EXPECT_EQ(Online("ev_ts", "41"), 1);
    EXPECT_EQ(Letters("practice_tournament_places"), 0);
    Rest(3600);
    EXPECT_EQ(Letters("practice_tournament_places"), 1);
}

TEST_F(PracticePromisesTest, AVictoryThatWasCutOffIsPaidOnceWhoeverIsAway) {
    BreakOffVictory();
    // The second round repeats the same checks nine days later. The letters still lie there, and
    // their number must stay at 1, so that nothing is paid twice.
    for (int32_t time = 0; time < 2; ++time) {
        Rest(9 * 86400);
        EXPECT_EQ(Letters("practice_tournament_places"), 1);
        EXPECT_EQ(Letters("practice_event_earned"), 1);
        constexpr int32_t firstStage = 20; // with which a pass begins
        EXPECT_GT(FindPath(answer.get(), {"world", "user", "resources", "bounty"})->ToInt(), firstStage);
    }
}

// It begins on Sunday and is saved on Monday, when he leaves. By the time of his return the next pass is open.
TEST_F(PracticePromisesTest, ABattleOverMidnightFillsThePassOfTheWeekInWhichItBegan) {
    // Day 0 of Unix time was a Thursday, so the first Monday lies 4 days later. The rest ends lead
    // seconds before the next Monday, at 23:59:30 on Sunday.
    constexpr int32_t lead = 30, firstMonday = 4 * 86400, firstStage = 20;
    Rest(PracticeConfig::NextOf(firstMonday, Now()) - Now() - lead);
    Give("update_micro_passes", {});
    const Ref<Dictionary> scan = Give("scan", {}), save = practice::SaveOfVictory(*scan);
    // Saved 60 seconds after the scan, which is 30 seconds into Monday; the scan itself still
    // bears Sunday's time.
    save->Set("at", Now() + 2 * lead);
    Give("save_battle", save);
    Rest(86400);
    EXPECT_GT(FindPath(answer.get(), {"world", "user", "resources", "bounty"})->ToInt(), firstStage);
}

// His program asks once, and its clock may be a little ahead.
TEST_F(PracticePromisesTest, WhoGivesFragmentsMayGiveMoreWithEachNewDay) {
    Give("refresh_daily_donate_limit", {});
    player.Hub = nullptr;
    server.Restart([](Dictionary& saved) {
        FindPath(&saved, {"Players", "pilot", "Kept", "online", "ddl"})->AsDictionary()->Set("c", 5);
    });
    Load();
    const int32_t midnight = (Now() / day + 1) * day;
    // Thirty seconds before midnight the 5 still stand. The command then bears the time of
    // midnight itself, half a minute ahead of the server, and must set the count to 0.
    Rest(midnight - Now() - 30);
    EXPECT_EQ(Online("ddl", "c"), 5);
    Give("refresh_daily_donate_limit", {{"at", midnight}});
    answer = player.Synchronise({}, true);
    EXPECT_EQ(Online("ddl", "c"), 0);
}

TEST_F(PracticePromisesTest, WhoRegistersHisSquadInTimeTakesPartThoughHeIsHeardLate) {
    player.Hub = nullptr;
    server.Restart([&](Dictionary& saved) {
        Dictionary& squad = *(*saved["Squads"].AsList())[0].AsDictionary();
        for (const Value& member : *squad["Members"].AsList()) {
            const bool isHe = (*member.AsDictionary())["Name"].ToText() == player.Name;
            member.AsDictionary()->Set("Role",
                                       WriteField(isHe ? SquadMemberRole::commander : SquadMemberRole::recruit));
        }
    });
    Load();
    const int32_t start = FindPath(answer.get(), {"squad_tournament", "current", "start_at"})->ToInt();
    Rest(start - Now() + 5);
    // The late case comes first, since a registration that has succeeded would show in the next
    // answer too. The moment of the start is already too late, one second before it is in time.
    // Both commands pass without an error, and registered alone tells the difference.
    for (const bool isInTime : {false, true}) {
        const Ref<Dictionary> heard =
            Give("squad_tournament_register", {{"at", isInTime ? start - 1 : start}}, /*isGlobal=*/false);
        EXPECT_EQ(FindPath(heard.get(), {"squad_tournament", "current", "registered"})->ToBool(), isInTime);
    }
}

TEST_F(PracticePromisesTest, WhatIsOrderedForAWarInTimeCountsThoughItIsHeardLate) {
    // war points into answer, which the rests below replace. Therefore id, start and end are
    // copied here and the reference is not used afterwards.
    const Dictionary& war = *FindPath(answer.get(), {"squad_war", "current"})->AsDictionary();
    const Value id = war["id"];
    const int32_t start = war["start"].ToInt(), end = war["end"].ToInt();
    const Ref<Dictionary> saved = KeptJson::Read(server.Folder() + "/players.json");
    const List& fighters = *(*(*(*saved)["Wars"].AsList())[0].AsDictionary())["Fighters"].AsList();
    const Value enemy = (*fighters[fighters.Count() - 1].AsDictionary())["Name"];
    const auto arrange = [&](int32_t at, int32_t x) { // and where the Command Centre of his war base stands then
        const auto moved = Record({{"1", Record({{"x", x}})}});
        const Ref<Dictionary> heard =
            Give("SquadWarBaseEdit", {{"squadwar_id", id}, {"obj_coords", moved}, {"at", at}});
        const Value* place = FindPath(heard.get(), {"squad_war", "our_world", "map", "1", "x"});
        return place ? place->ToInt() : 0;
    };
    const auto finds = [&](int32_t at) {
        const Ref<Dictionary> heard =
            Give("SquadWarStartBattle", {{"squadwar_id", id}, {"opponent_uid", enemy}, {"at", at}});
        return heard->Contains("opponent");
    };
    Rest(start - Now() + 5);
    // The server's clock is 5 seconds past the start, but the command bears the second before it
    // and is still obeyed. The same holds at the end of the war, where end itself is too late.
    EXPECT_EQ(arrange(start - 1, 7), 7);
    Rest(end - Now() + 5);
    EXPECT_TRUE(finds(end - 1));
    EXPECT_FALSE(finds(end));
    Rest(86400); // Another war has begun.
    // The id is that of the war before, so the same command that moved the base at first now finds
    // nothing to move.
    EXPECT_EQ(arrange(start - 1, 7), 0);
}

// He sees it when the event has ended, and it comes a day later. Meanwhile he has left the squad for which he worked.
TEST_F(PracticePromisesTest, ASquadEventPaysTheShareThatItsRankingShows) {
    const auto minerals = [&] { // as the ranking shows them
        const Ref<Dictionary> ranking = Give("squad_event_tournament_table", {}, /*isGlobal=*/false);
        return FindPath(ranking.get(), {"event_squads", "reward", "current", "minerals"})->ToInt();
    };
    player.Hub = nullptr;
    server.Restart([](Dictionary& saved) {
        Dictionary& player = *FindPath(&saved, {"Players", "pilot"})->AsDictionary();
        FindPath(&player, {"Kept", "online", "ev"})->AsDictionary()->Set("c", 90);
        FindPath(&player, {"World", "user", "upgrades"})->AsDictionary()->Set("40100", 40106);
    });
    Rest(73 * 3600);
    // The share is 25000 / 2 = 12500. It must read the same after he has left, because the letter
    // brings that sum a day later.
    EXPECT_EQ(minerals(), 25000 / 2);
    Give("squad_leave", {}, /*isGlobal=*/false);
    EXPECT_EQ(minerals(), 25000 / 2);
    Rest(86400);
    // The loop below checks nothing if there is no letter, so the number is settled first.
    ASSERT_EQ(Letters("practice_event_earned"), 1);
    for (const Value& letter : *(*answer)["actions_to_execute"].AsList())
        if ((*letter.AsDictionary())["cmd"].ToText() == "take_squad_event_reward")
            EXPECT_EQ((*letter.AsDictionary())["minerals"].ToInt(), 25000 / 2);
}

TEST_F(PracticePromisesTest, OfSquadsWithAsManyPointsOnlyTheFirstOfTheRankingIsPaidAsTheFirst) {
    // The rows go through the game's own sorting, so the test compares the prizes with the order
    // that the ranking shows.
    const auto ranking = [&] { // of the event, with ours in its place
        std::vector<Ref<SquadEventTournamentDataTable>> rows;
        const Ref<Dictionary> heard = Give("squad_event_tournament_table", {}, /*isGlobal=*/false);
        for (const auto& [id, row] : *FindPath(heard.get(), {"event_squads", "table"})->AsDictionary()) {
            rows.push_back(New<SquadEventTournamentDataTable>());
            rows.back()->id = std::stoi(std::string(id));
            rows.back()->name = (*row.AsDictionary())["name"].ToText();
            rows.back()->points = (*row.AsDictionary())["points"].ToInt();
        }
        SquadEventTournamentDataTable::SortTopSquadEventItemsByPoints(rows);
        return rows;
    };
    int32_t won = 0;
    for (const auto& [name, place] : {std::pair("Zenith", 2), {"Aces", 1}}) {
        Rest(73 * 3600); // The event is over, and its prizes come a day later.
        const auto before = ranking();
        const auto ours = std::ranges::find(before, 1, &SquadEventTournamentDataTable::id);
        // What is missing to the first place becomes his own points: with 500 against 420 he gets
        // 80, and both squads stand equal. The name then decides, so that "Zenith" comes second
        // and "Aces" first.
        const int32_t lacks = before.front()->points - (*ours)->points;
        ASSERT_GT(lacks, 0);
        player.Hub = nullptr;
        server.Restart([&](Dictionary& saved) {
            FindPath(&saved, {"Players", "pilot", "Kept", "online", "ev"})->AsDictionary()->Set("c", lacks);
            for (const Value& squad : *saved["Squads"].AsList())
                if ((*squad.AsDictionary())["Id"].ToInt() == 1) squad.AsDictionary()->Set("Name", name);
        });
        Load();
        const auto after = ranking();
        EXPECT_EQ(after[0]->points, after[1]->points);
        EXPECT_EQ(after[static_cast<size_t>(place) - 1]->name, name);
        Rest(86400);
        // A letter of an earlier round would still lie there, so the expected number is carried
        // along: 0 after the second place, 1 after the first.
        won += place == 1 ? 1 : 0;
        EXPECT_EQ(Letters("practice_event_won"), won) << name;
    }
}

TEST_F(PracticePromisesTest, TheBestSquadsWinDeduvasEveryOtherWeek) {
    constexpr int32_t twoWeeks = 14 * 86400;
    Rest(twoWeeks);
    EXPECT_EQ(Letters("practice_competition_prize"), 0); // Others are far more famous.
    player.Hub = nullptr;
    server.Restart([](Dictionary& saved) {
        FindPath(&saved, {"Players", "pilot", "World", "user", "stats"})->AsDictionary()->Set("fame", 1'000'000);
    });
    Rest(twoWeeks);
    EXPECT_EQ(Letters("practice_competition_prize"), 1);

    player.Hub = nullptr;
    server.Restart([&](Dictionary& saved) { // He will have joined an hour before the next prize.
        // Prizes fall on multiples of two weeks of Unix time, and this is the next one. The
        // fourteen days below reach it.
        const int32_t next = (Now() / twoWeeks + 1) * twoWeeks;
        for (const Value& member : *(*(*saved["Squads"].AsList())[0].AsDictionary())["Members"].AsList())
            if ((*member.AsDictionary())["Name"].ToText() == player.Name)
                member.AsDictionary()->Set("Since", next - 3600);
    });
    Rest(twoWeeks);
    // Still the letter of the round before: a member of one hour gets none.
    EXPECT_EQ(Letters("practice_competition_prize"), 1);
}

// The three most famous give half of their fame, and the next ones 30 percent.
TEST_F(PracticePromisesTest, TheBetterAMembersPlaceTheMoreOfHisFameCountsForHisSquad) {
    const Dictionary& squad = *FindPath(answer.get(), {"squads", "1"})->AsDictionary();
    std::vector<int32_t> fames;
    for (const Value& member : *squad["members"].AsList()) fames.push_back(rules::Int(*member.AsDictionary(), "fame"));
    // With fewer than four members the share of 30 percent would not occur.
    ASSERT_GT(fames.size(), 3u);
    std::ranges::sort(fames, std::greater());
    double fame = 0;
    // Fames of 100, 80, 60 and 40 give 50 + 40 + 30 + 12 = 132.
    for (size_t place = 0; place < fames.size(); ++place) fame += fames[place] * (place < 3 ? 0.5 : 0.3);
    // Room for rounding: the sums may differ by one for each member.
    EXPECT_NEAR(rules::Int(squad, "total_fame"), fame, fames.size());
    for (const Halvex::TopSquad& row : *frames.Await(player.Hub->TopSquads()).TopSquads)
        if (row.SquadId.AsPrimitive() == 1) EXPECT_EQ(row.TotalFame.AsPrimitive(), rules::Int(squad, "total_fame"));
}

// His squad lacks a little fame for the last prize, and he has won it.
TEST_F(PracticePromisesTest, FameOfAVictoryThatWasCutOffCountsInTheCompetition) {
    constexpr size_t prizes = 5;
    const auto top = frames.Await(player.Hub->TopSquads());
    const auto fameOf = [](const Halvex::TopSquad& squad) { return squad.TotalFame.AsPrimitive(); };
    const auto ours = std::ranges::find(*top.TopSquads, 1, [](const auto& row) { return row.SquadId.AsPrimitive(); });
    const int32_t lacks = fameOf((*top.TopSquads)[prizes - 1]) - fameOf(*ours);
    ASSERT_GT(lacks, 1);
    player.Hub = nullptr;
    server.Restart([&](Dictionary& saved) {
        Dictionary& stats = *FindPath(&saved, {"Players", "pilot", "World", "user", "stats"})->AsDictionary();
        // With lacks = 10 he gets 18 more, of which 9 count, so the squad stays one point short of
        // the fifth and the victory has to close the gap.
        stats.Set("fame", stats["fame"].ToInt() + 2 * (lacks - 1)); // Half of it counts for his squad.
    });
    BreakOffVictory();
    Rest(2 * week);
    EXPECT_EQ(Letters("practice_competition_prize"), 1);
}

// Meanwhile a competition has counted what his last save had won.
TEST_F(PracticePromisesTest, ABattleThatIsHeardLateTellsWhatItHasWon) {
    // victory is copied before the damage in save is cut down to the center, so the server first
    // knows a smaller result than the one that he reports later.
    const Ref<Dictionary> scan = Give("scan", {}), save = practice::SaveOfVictory(*scan), victory = save->Copy();
    const auto center = New<Dictionary>();
    for (const auto& [id, object] : *FindPath(scan.get(), {"opponent", "map"})->AsDictionary())
        if ((*object.AsDictionary())["code"].ToInt() / 100 == 401)
            center->Set(id, *FindPath(save.get(), {"damage_done", id}));
    save->Set("damage_done", center);
    Give("save_battle", save);
    player.Hub = nullptr;
    // Not through Rest, which would load his world: answer stays as it was, and Now() still gives
    // the time of the battle.
    server.Rest(2 * week);
    player.Connect();
    player.Synchronise({"a refused command"}); // From then on the server alone counts.
    Give("battle", victory);
    const Ref<Dictionary> log = Give("load_replays", {{"replays_by_us", true}});
    const Dictionary& attack = *(*(*log)["attacks_by_us"].AsList())[0].AsDictionary();
    EXPECT_GT(rules::Int(attack, "stars"), 1);
    // The fame must be what the scan promised for the stars in the log: 2 stars are paid as win_2.
    const Value* fame = FindPath(scan.get(), {"battle_trophies", "win_" + attack["stars"].ToText()});
    EXPECT_EQ(attack["fame_for_attacker"].ToInt(), fame->ToInt());
}

TEST_F(PracticePromisesTest, AnInvitationBringsTheFriendIntoTheSquad) {
    TestPlayer guest(frames, "guest");
    guest.Connect();
    const auto invite = [&] { Give("squad_invite_friend", {{"friend_name", guest.Name}}, /*isGlobal=*/false); };
    const auto squadOf = [](const Ref<Dictionary>& heard) {
        return FindPath(heard.get(), {"system", "squad_id"})->ToInt();
    };
    const auto letterOf = [](const Ref<Dictionary>& heard) -> Ref<Dictionary> {
        for (const Value& letter : *(*heard)["actions_to_execute"].AsList())
            if ((*letter.AsDictionary())["cmd"].ToText() == "squad_join_by_link") return letter.AsDictionary();
        return nullptr;
    };
    guest.Synchronise({}, true);
    int32_t commands = 0;
    // The guest has a counter and a clock of his own, since counter and Now() of the fixture
    // belong to the pilot.
    const auto give = [&](const Ref<Dictionary>& command) {
        command->Set("at", static_cast<int32_t>(DateTime::UtcNow().UnixSeconds()));
        command->Set("_command_counter", ++commands);
        command->Set("changes", "ignore");
        return TestPlayer::ErrorOf(guest.Synchronise({Json::Write(command)}));
    };
    const auto leave = Record({{"cmd", "squad_leave"}, {"object_code", 45201}, {"object_id", hall}});
    invite(); // He is in it already.
    EXPECT_FALSE(letterOf(guest.Synchronise({}, true)));
    EXPECT_EQ(give(leave), "");
    EXPECT_EQ(squadOf(guest.Synchronise({}, true)), 0);
    invite();
    const Ref<Dictionary> letter = letterOf(guest.Synchronise({}, true));
    ASSERT_TRUE(letter);
    // The letter is itself a command: it is sent back with a time and a counter, on a copy, so
    // that letter is left as it came.
    EXPECT_EQ(give(letter->Copy()), "");
    const Ref<Dictionary> heard = guest.Synchronise({}, true);
    EXPECT_EQ(squadOf(heard), 1);
    EXPECT_FALSE(letterOf(heard));
}

TEST_F(PracticePromisesTest, ALetterIsToldAgainWhenTheAnswerWithItWasLost) {
    // The counter is given by hand and not by Give, because the test has to send the same one
    // twice.
    const auto lettersAfter = [&](int32_t command) {
        const Ref<Dictionary> heard = player.Synchronise({Json::Write(Record({{"cmd", "check_rest_points"},
                                                                              {"object_code", 40101},
                                                                              {"object_id", 1},
                                                                              {"at", Now()},
                                                                              {"_command_counter", command},
                                                                              {"changes", "ignore"}}))});
        const Value* letters = heard ? FindPath(heard.get(), {"actions_to_execute"}) : nullptr;
        return letters ? letters->AsList()->Count() : 0;
    };
    TestPlayer commander(frames, "commander"); // Who comes last commands.
    commander.Connect();
    commander.Synchronise({}, true);
    EXPECT_EQ(lettersAfter(1), 0);
    EXPECT_EQ(TestPlayer::ErrorOf(commander.Synchronise({Json::Write(Record({{"cmd", "squad_kick"},
                                                                             {"object_code", 45201},
                                                                             {"object_id", hall},
                                                                             {"at", Now()},
                                                                             {"_command_counter", 1},
                                                                             {"changes", "ignore"},
                                                                             {"uid", player.Name}}))})),
              "");
    // The kick has written one letter. Repeating counter 2 says that the answer was not heard, so
    // it comes again; counter 3 says that it was, and the letter is gone.
    EXPECT_EQ(lettersAfter(2), 1);
    EXPECT_EQ(lettersAfter(2), 1); // A program that has heard nothing sends the same commands in another request.
    EXPECT_EQ(lettersAfter(3), 0);
}

// Each letter brings what has come since the one before, so none of them is dead.
TEST_F(PracticePromisesTest, WhatHeHasNotTakenComesOnce) {
    const auto lettersAfter = [&](const char* thing, int32_t kept) {
        player.Hub = nullptr;
        server.Restart([&](Dictionary& saved) {
            Dictionary& world = *FindPath(&saved, {"Players", "pilot", "World"})->AsDictionary();
            world.Set("unclaimed", Record({{"rewards", Record({{thing, kept}})}}));
        });
        Load();
        Give("process_events", {});
        answer = player.Synchronise({}, true);
        std::vector<Ref<Dictionary>> letters;
        for (const Value& letter : *(*answer)["actions_to_execute"].AsList())
            if ((*letter.AsDictionary())["thing"].ToText() == thing) letters.emplace_back(letter.AsDictionary());
        return letters;
    };
    const auto spice = [&] { return FindPath(answer.get(), {"world", "user", "resources", "spice"})->ToInt(); };
    EXPECT_EQ(lettersAfter("box:supply_box", 2).size(), 2u) << "A letter opens a single box.";
    EXPECT_EQ(lettersAfter("spice:", 3).size(), 1u);
    // Of the 5 that are kept now, 3 are in the first letter already, so the second brings 2.
    const auto letters = lettersAfter("spice:", 5);
    ASSERT_EQ(letters.size(), 2u);
    const int32_t before = spice();
    // Taking them in turn gives 3 and then 3 + 2 = 5, both measured from the same beginning.
    for (const auto& [letter, owned] : {std::pair(letters[0], before + 3), {letters[1], before + 5}}) {
        Give("take_unclaimed_reward",
             {{"action_id", (*letter)["action_id"]}, {"thing", (*letter)["thing"]}, {"count", (*letter)["count"]}});
        answer = player.Synchronise({}, true);
        EXPECT_EQ(spice(), owned);
    }
}

TEST_F(PracticePromisesTest, AnotherRaidComesWhenTheFileOfTheLastOneIsDamaged) {
    constexpr int32_t lost = 70;
    player.Hub = nullptr;
    server.Restart([&](Dictionary& saved) {
        FindPath(&saved, {"Players", "pilot", "Kept"})->AsDictionary()->Set("raid_on_him", lost);
        std::filesystem::create_directories(server.Folder() + "/raids");
        // A lone brace is no valid JSON. The stream is a temporary that closes at the end of the
        // statement, so the file is complete before the server goes on.
        std::ofstream(server.Folder() + "/raids/" + std::to_string(lost) + ".json") << "{";
    });
    Load();
    player.Hub = nullptr;
    bool isAgreed = false;
    for (int32_t time = 0; time < 2; ++time) // The first one hears that he has left.
        server.Restart([&](Dictionary& saved) {
            // The flag is kept over both restarts, so it is enough that a raid stands in the
            // agenda of one of them.
            for (const Value& one : *saved["Agenda"].AsList())
                isAgreed |= (*one.AsDictionary())["Name"].ToText() == "raid";
        });
    EXPECT_TRUE(isAgreed);
}

TEST_F(PracticePromisesTest, HeHearsOnceThatPiratesTookHisAsteroidBack) {
    player.Hub = nullptr;
    server.Restart([&](Dictionary& saved) {
        // The asteroid is to be lost an hour from now: no letter at the first loading, one after
        // two hours, and still a single one after four.
        for (const auto& [id, object] : *FindPath(&saved, {"Players", "pilot", "World", "map"})->AsDictionary())
            if ((*object.AsDictionary())["code"].ToInt() == 500002)
                object.AsDictionary()->Set("at", static_cast<int32_t>(DateTime::UtcNow().UnixSeconds()) + 3600);
    });
    Load();
    EXPECT_EQ(Letters("practice_asteroid_lost"), 0);
    for (int32_t time = 0; time < 2; ++time) {
        Rest(7200);
        EXPECT_EQ(Letters("practice_asteroid_lost"), 1);
    }
}

// The trophy's share, and the prize of a camp that he has won and not claimed. Former games have either left the prize
// claimable when they paid both, or known nothing of its end.
TEST_F(PracticePromisesTest, AnInvasionPaysOnceWhateverVersionHasSavedIt) {
    const auto monday = static_cast<int32_t>(PracticeConfig::StartOfWeek(DateTime::UtcNow().UnixSeconds()));
    struct Save {
        const char* Name;
        int32_t Start, Stars; // when the invasion that he has fought in began, and what the squad knows of him
        const char* Planned;  // the end of the present one
        int32_t Unpaid;       // the campaign that a first game has noted
        int32_t Shares, Prizes;
    };
    constexpr const char *present = "an invasion's trophy", *former = "end of an invasion";
    for (const Save& save : {Save{"it runs", monday, 3, present, 0, 1, 2}, // deduvas and cards
                             Save{"its last battle was cut off", monday, 0, present, 0, 1, 2},
                             Save{"closed, and paid but for the cards", monday - week, 0, former, 0, 0, 1},
                             Save{"not closed", monday - 3 * week, 3, nullptr, 11, 1, 2},
                             Save{"only its trophy was paid", monday - week, 3, nullptr, 12, 0, 2}}) {
        // Letters of the former cases are still there, so the expected numbers are counted from
        // here.
        const int32_t shares = Letters("practice_trophy_part"), prizes = Letters("practice_unclaimed");
        int32_t asteroid = 0;
        player.Hub = nullptr;
        server.Restart([&](Dictionary& saved) {
            // His own world has 3 stars in all five cases; save.Stars is what the squad has heard,
            // which may be 0.
            asteroid = Invade(saved, save.Start, /*stars=*/3);
            FindPath(&saved, {"Players", "pilot", "Kept", "online"})
                ->AsDictionary()
                ->Set("c", Record({{"11", save.Stars}}));
            const auto agenda = New<List>();
            const Value end = monday + week + 300;
            // Without a planned end the agenda stays empty, as in the two cases that note a
            // campaign in invasion.
            if (save.Planned)
                agenda->Add(Record({{"At", end}, {"Name", save.Planned}, {"Key", "11"}, {"Agreed", monday}}));
            saved.Set("Agenda", agenda);
            saved["Kept"].AsDictionary()->Set("invasion", save.Unpaid);
            saved["Kept"].AsDictionary()->Set("invasion_end", save.Start + week);
        });
        Rest(week);
        // The asteroid is closed and a further week passes before the letters are counted, so a
        // second payment would show.
        Give("on_finish", {{"object_code", 500201}, {"object_id", asteroid}});
        Rest(week);
        EXPECT_EQ(Letters("practice_trophy_part"), shares + save.Shares) << save.Name;
        EXPECT_EQ(Letters("practice_unclaimed"), prizes + save.Prizes) << save.Name;
    }
}

// An invasion begins anew the moment it ends, and he is there. Its trophy comes some minutes later, and once.
TEST_F(PracticePromisesTest, TheTrophyComesThoughHeFightsInTheNextInvasionAlready) {
    const int32_t monday = PracticeConfig::StartOfWeek(Now());
    int32_t asteroid = 0;
    player.Hub = nullptr;
    server.Restart([&](Dictionary& saved) { asteroid = Invade(saved, monday, /*stars=*/3); });
    Load();
    Rest(monday + week + 10 - Now());
    Give("check_asteroid_campaign", {{"object_code", 500201}, {"object_id", asteroid}});
    EXPECT_EQ(Letters("practice_trophy_part"), 0);
    // Ten seconds into the next invasion the trophy was still to come. Ten minutes later it is
    // there, and two further weeks add none.
    for (const int32_t later : {600, week, week}) {
        Rest(later);
        EXPECT_EQ(Letters("practice_trophy_part"), 1);
    }
}

// His program ended on the result, and he returns when the trophy has been paid. The squad knew of some of his stars,
// or of none; a former game has noted only what the others had.
TEST_F(PracticePromisesTest, TheTrophyCountsHisLastVictoryThoughItIsReckonedLater) {
    std::vector<int32_t> paid;
    // His world holds 60 stars in the three cases, while the squad knows 0 or 3 of them. In the
    // last one the invasion is a week older, and a note stands in his kept data.
    for (const auto& [known, formerNote] : {std::pair(0, false), {3, false}, {0, true}}) {
        int32_t before = 0, after = 0;
        // Letters adds to the variable, and those of former rounds still count, so the round's own
        // sum is the difference: 700 - 400 = 300.
        Letters("practice_trophy_part", &before);
        player.Hub = nullptr;
        server.Restart([&](Dictionary& saved) {
            const auto monday = static_cast<int32_t>(PracticeConfig::StartOfWeek(Now()));
            Invade(saved, formerNote ? monday - week : monday, /*stars=*/60);
            Dictionary& kept = *FindPath(&saved, {"Players", "pilot", "Kept"})->AsDictionary();
            kept["online"].AsDictionary()->Set("c", Record({{"11", known}}));
            if (formerNote) kept.Set("late_trophy_11", 0);
        });
        // With the note the payment is due at his return; in the other cases the week has to end
        // first.
        if (formerNote)
            Load();
        else
            Rest(week);
        answer = player.Synchronise({}, true); // The letter is written when the first one is on its way.
        Letters("practice_trophy_part", &after);
        paid.push_back(after - before);
    }
    EXPECT_GT(paid[0], 0);
    // The three sums must be equal. The line above makes sure that they are not 0, for equal zeros
    // would pass here as well.
    EXPECT_EQ(paid, std::vector(3, paid[0]));
}

} // namespace
} // namespace orvanta
