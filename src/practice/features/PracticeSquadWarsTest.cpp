/*
 * Two tests of squad war battles that go on while the player is away. Both take the same path: a
 * player connects and synchronises so that the server has him in its saved state, his hub is
 * dropped, Restart lets a lambda rewrite that state, and Rest lets hours or days go by. The first
 * test then reads the raid files the server has written; the second connects again and reads the
 * answer the player gets.
 */
#include "practice/PracticeFiles.h"
#include "practice/TestServer.h"
#include "practice/wars/PracticeWar.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

using practice::TestPlayer;

// The war is fought while the game is closed. His heroes heal at home, and his traps have gone off, but the war base is
// a place of its own.
TEST(PracticeSquadWarsTest, AllThatAWarBaseHasDefendsItInEveryAbsence) {
    LiveFrames frames;
    practice::TestServer server(frames, "veteran");
    TestPlayer player(frames, "defender");
    player.Connect();
    player.Synchronise({}, true);
    player.Hub = nullptr;
    constexpr int32_t heroPad = 46100, trap = 12100, ready = 2, broken = 4;
    // Filled while the save is rewritten and read after the rest, so that the very objects that
    // were broken are looked up in the raids.
    std::map<int32_t, std::set<std::string>> wornOut; // by class
    server.Restart([&](Dictionary& saved) {
        Dictionary& online = *FindPath(&saved, {"Players", "defender", "Kept", "online"})->AsDictionary();
        // An ASSERT inside a lambda leaves the lambda, not the test. If this one fails, wornOut
        // stays empty and the size check after the restart ends the test.
        ASSERT_TRUE(online["dntws"].AsDictionary()); // It is open for them.
        online.Set("dntwu", rules::Record({{"101", 7}}));
        for (const auto& [id, object] : *FindPath(&saved, {"Players", "defender", "World", "map"})->AsDictionary()) {
            // Dropping the last two digits turns a code into its class: 46103 / 100 * 100 is
            // 46100.
            const int32_t classId = (*object.AsDictionary())["code"].ToInt() / 100 * 100;
            if (classId != heroPad && classId != trap) continue;
            object.AsDictionary()->Set("state", broken);
            wornOut[classId].emplace(id);
        }
    });
    // If the save had no hero pad or no trap, the loop over wornOut would pass without having
    // tested that class.
    ASSERT_EQ(wornOut.size(), 2u);
    server.Rest(9 * 3600);
    int32_t attacks = 0;
    for (const std::string& path : PracticeFiles::Below(server.Folder() + "/raids", ".json")) {
        const Ref<Dictionary> raid = KeptJson::Read(path);
        const Dictionary& defender = *(*raid)["Defender"].AsDictionary();
        // Raids on other defenders may lie in the same folder.
        if (defender["Uid"].ToText() != player.Uid) continue;
        ++attacks;
        // A missing path counts as 0 and fails the comparison, instead of ending the whole test
        // program with a null dereference.
        const Value* units = FindPath(defender["World"].AsDictionary(), {"online", "dntwu", "101"});
        EXPECT_EQ(units ? units->ToInt() : 0, 7);
        for (const auto& [classId, objects] : wornOut)
            for (const std::string& id : objects)
                EXPECT_EQ(FindPath(defender["World"].AsDictionary(), {"map", id, "state"})->ToInt(), ready) << classId;
    }
    // The checks above sit in a loop, which would pass unnoticed if no raid had struck him.
    EXPECT_GT(attacks, 0);
}

// His program was killed in the middle of the battle, his squad has sent him away, and the game lies closed until long
// after the war.
TEST(PracticeSquadWarsTest, AnAttackThatIsCutOffBringsItsLootWithTheWarsEnd) {
    LiveFrames frames;
    practice::TestServer server(frames, "war");
    TestPlayer player(frames, "attacker");
    player.Connect();
    player.Synchronise({}, true);
    int32_t commands = 0;
    // Fills in what the commands share. The counter grows by one with each command, and the error
    // is checked here, so that a refusal is reported under the command's name.
    const auto give = [&](std::string_view name, const Ref<Dictionary>& command) {
        command->Set("cmd", name);
        command->Set("object_code", 40101);
        command->Set("object_id", 1);
        command->Set("at", static_cast<int32_t>(DateTime::UtcNow().UnixSeconds()));
        command->Set("_command_counter", ++commands);
        command->Set("changes", "ignore");
        const Ref<Dictionary> answer = player.Synchronise({Json::Write(command)});
        EXPECT_EQ(TestPlayer::ErrorOf(answer), "") << name;
        return answer;
    };
    const Ref<Dictionary> before = player.Synchronise({}, true);
    // Both names refer into the answer held by before, which has to live until the count is
    // compared at the end.
    const auto& [unit, owned] = *FindPath(before.get(), {"world", "army"})->AsDictionary()->begin();
    const Ref<Dictionary> saved = KeptJson::Read(server.Folder() + "/players.json");
    const List& wars = *(*saved)["Wars"].AsList();
    PracticeWar war;
    ReadFields(*wars[wars.Count() - 1].AsDictionary(), war);
    const Ref<Dictionary> scan = give(
        "SquadWarStartBattle", rules::Record({{"squadwar_id", war.Id}, {"opponent_uid", war.Fighters.back().Name}}));
    ASSERT_TRUE(FindPath(scan.get(), {"opponent", "map"}));
    const Ref<Dictionary> save = practice::SaveOfVictory(*scan);
    save->Set("squadwar", true);
    save->Set("squadwar_id", war.Id);
    (*save)["deployed_units"].AsDictionary()->Set( // one, who falls
        unit,
        New<List>(std::initializer_list<Value>{rules::Record({{"at", 0}, {"x", 0}, {"y", 0}, {"lx", 0}, {"ly", 0}})}));
    give("SquadWarSaveBattle", save);
    player.Hub = nullptr;
    server.Restart([&](Dictionary& saved) {
        const auto others = New<List>();
        Dictionary& squad = *(*saved["Squads"].AsList())[0].AsDictionary();
        // The list is built anew without him, and the ASSERT_LT below proves that somebody was
        // left out.
        for (const Value& member : *squad["Members"].AsList())
            if ((*member.AsDictionary())["Name"].ToText() != player.Name) others->Add(member);
        ASSERT_LT(others->Count(), squad["Members"].AsList()->Count());
        squad.Set("Members", others);
    });
    server.Rest(2 * 86400);
    player.Connect();
    const Ref<Dictionary> answer = player.Synchronise({}, true);
    // If he owned a single unit, its entry may be gone by now, which reads as 0.
    const Value* left = FindPath(answer.get(), {"world", "army", unit, "count"});
    EXPECT_EQ(left ? left->ToInt() : 0, (*owned.AsDictionary())["count"].ToInt() - 1);
    const auto isLoot = [](const Value& letter) { return (*letter.AsDictionary())["cmd"].ToText() == "take_war_loot"; };
    const List& letters = *(*answer)["actions_to_execute"].AsList();
    // A second letter would pay the loot twice. As an ASSERT this also guards the dereference of
    // find_if below.
    ASSERT_EQ(std::ranges::count_if(letters, isLoot), 1);
    EXPECT_GT((*std::ranges::find_if(letters, isLoot)->AsDictionary())["minerals"].ToInt(), 0);
}

} // namespace
} // namespace orvanta
