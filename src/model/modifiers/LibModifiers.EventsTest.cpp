/*
 * These tests feed single modifier records to the rules engine and compare the returned text, the
 * command's own fields and the list of changes for the server. A test first sets the configuration
 * or the world it needs, then runs a record through Run, where "null" means that the modifier
 * reported no failure. Results can land in the command or in the model, so a test looks at
 * whichever the modifier writes. The last test also reads the collected log.
 */
#include "core/log/LogHolderProcessor.h"
#include "core/log/LogManager.h"
#include "model/rules/RulesFixture.h"
#include "platform/links/LaunchOptions.h"

namespace orvanta {
namespace {

class EventModifiers : public RulesFixture {
protected:
    std::string Run(std::string_view record) {
        return TextOf(modifiers.ExecuteModifier(Tree(std::string(record)).get(), *cmd, nullptr));
    }
    // The time is 12:34:56 UTC on 29 February 2024, a leap day, so the calendar test can tell 29
    // days from 28.
    Ref<Dictionary> cmd = Tree(R"({"at":1709210096})");
};

TEST_F(EventModifiers, ZergCellsRollTheirUpgradesAsTheServerDoes) {
    SetConfig(R"({"ZergReforge":{"700":{"min_dmg":5,"max_dmg":10,"min_wall_dmg_mult":1,"max_wall_dmg_mult":3,
                                        "move_speed":4}},
                  "units":{"800":{"max_dmg_limit":100,"max_wall_dmg_mult_limit":100,"min_ms_limit":1,"max_ms_limit":3}}})");
    SetWorld(R"({"ruzoz_cells":{"2":{"dmg":1}}})");
    // The record is left open after unit_code, so one text serves both a configured unit and an
    // unknown one.
    const std::string record = R"({"modifier":"update_zerg_params","zerg_code":"800","cell_idx":"2","seed":"41",)"
                               R"("seed_param_name":"_seed","unit_code":)";
    EXPECT_EQ(Run(record + R"("700"})"), "null");
    // Speed stops at 3 although move_speed is 4, because max_ms_limit is 3. The seed moves from 41
    // to 43 and goes back into the command under the name given in seed_param_name.
    EXPECT_EQ(model.GetChangesForServer(), "ruzoz_cells/2/dmg=9,ruzoz_cells/2/ms=3,ruzoz_cells/2/wall_x=2");
    EXPECT_EQ((*cmd)["_seed"].AsLong(), 43);
    EXPECT_EQ(Run(record + R"("701"})"), R"({"code":"nodata","key":701,"where":"ea"})");
}

TEST_F(EventModifiers, CommandsKnowTheirCalendarDay) {
    LaunchOptions launch;
    launch.ForcedServerUrl = "https://players.example";
    StaticDependenciesHolder::LaunchOptions = launch;
    for (const std::string_view name : {"get_year", "get_month", "get_day_of_month", "get_days_in_month"}) {
        EXPECT_EQ(Run(R"({"modifier":")" + std::string(name) + R"("})"), "null");
    }
    EXPECT_EQ(TextOf(cmd), R"({"at":1709210096,"_year":2024,"_month":2,"_day":29,"_days_in_month":29})");
    // The holder is shared by the whole process, so the forced options must not stay behind for
    // later tests.
    StaticDependenciesHolder::LaunchOptions.Clear();
}

TEST_F(EventModifiers, OldMessagesAreForgotten) {
    SetWorld(R"({"user":{"messages":{"a":1709210000,"b":1709210050,"c":1709200000}}})");
    // With an interval of 50 the limit is 1709210046. Message b, 46 seconds old, stays, while a
    // and c are older and go.
    EXPECT_EQ(Run(R"({"modifier":"cleanup_messages","msg_interval":"50"})"), "null");
    EXPECT_EQ(model.GetChangesForServer(), "user/messages/a=0,user/messages/c=0");
}

TEST_F(EventModifiers, OneTokenForEachPlatformAndNoneInTheLog) {
    SetWorld(R"({"tokens":{"ios":{"old":1},"fb":{"kept":1}}})");
    cmd = Tree(R"({"ios_token":"SECRET-ios","android_token":"SECRET-a","fb_token":"","make_changes":1})");
    EXPECT_EQ(Run(R"({"modifier":"save_social_tokens"})"), "null");
    // The new iOS token replaces the old one, and the empty fb token leaves the stored one alone.
    EXPECT_EQ(TextOf(model.world), R"({"tokens":{"fb":{"kept":1},"ios":{"SECRET-ios":1},"android":{"SECRET-a":1}}})");
    EXPECT_EQ(model.GetChangesForServer(), "tokens/android/SECRET-a=1,tokens/ios/SECRET-ios=1,tokens/ios/old=0");
    for (const LogRec& line : LogManager::LogHolder().Records()) {
        EXPECT_EQ(line.Message.find("SECRET"), std::string::npos) << line.Message;
    }
}

} // namespace
} // namespace orvanta
