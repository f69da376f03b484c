/*
 * Fills an archive with published raids and checks that the limit of 60 counts for each person,
 * that a dropped summary takes its file along, and that a damaged file loads as none.
 */
#include "practice/battles/RaidArchive.h"

#include "core/settings/StartSettings.h"
#include "engine/scene/Application.h"
#include "model/modifiers/ModifierValues.h"
#include "practice/PracticeGame.h"
#include "practice/PracticePlayer.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

TEST(RaidArchiveTest, TheBattlesOfOthersPushOutNobodysReports) {
    StartSettings::Set("protocol_key", std::string(64, '7'));
    StartSettings::Set("protocol_iv", std::string(32, '1'));
    PracticeGame game("", Application::DataFolder(), Application::StreamingFolder(), "camp");
    RaidArchive archive(game);
    const PracticePlayer &ada = *game.PlayerOf("Ada"), &first = *game.ComputerPlayers()[0],
                         &second = *game.ComputerPlayers()[1];
    const auto fight = [&](const PracticePlayer& attacker, const PracticePlayer& defender) {
        const Ref<Raid> raid = archive.Begin(attacker, defender);
        raid->Command = rules::Record({{"at", 7}, {"stars", 0}});
        for (const std::string good : {"minerals", "uranium", "gold_ore"}) {
            raid->Command->Set(good + "_available", 0);
            raid->Command->Set(good + "_after_splicing", 0);
        }
        archive.Publish(*raid);
        return raid->Id;
    };
    const int32_t suffered = fight(first, ada), others = fight(first, second);
    // Now 60 newer raids lie between the computer's players, so the earlier one between them is
    // the 61st and goes, while Ada's only raid stays.
    for (int32_t more = 0; more < 60; ++more) fight(second, first);
    EXPECT_EQ(archive.SummariesWith("defender_uid", "Ada")->Count(), 1);
    EXPECT_TRUE(archive.Load(suffered));
    EXPECT_FALSE(archive.SummaryWith("id", others)); // The oldest one goes with its file.
    EXPECT_FALSE(archive.Load(others));
    // These are Ada's own, and with 60 of them the one she suffered is her 61st.
    for (int32_t more = 0; more < 60; ++more) fight(ada, first);
    EXPECT_FALSE(archive.Load(suffered));

    const int32_t last = fight(ada, first);
    // This must name the same file as RaidArchive::PathOf, or the damage below misses it.
    const std::string path = Application::DataFolder() + "/raids/" + std::to_string(last) + ".json";
    // The file and its .before copy are both broken, so that no readable one is left.
    for (const std::string& copy : {path, path + ".before"}) std::ofstream(copy) << "{";
    EXPECT_FALSE(archive.Load(last)) << "It must not keep its players out.";
}

} // namespace
} // namespace orvanta
