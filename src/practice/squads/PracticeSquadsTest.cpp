/*
 * Checks the life of a squad inside a real practice game, from its founding to its end, and the
 * table of who may lead whom and give which role. The first test is one continuous story in which
 * each step relies on the members and roles left by the one before, so its lines can't be
 * reordered. The second needs no game, since the rules it asks are static.
 */
#include "practice/squads/PracticeSquads.h"

#include "core/settings/StartSettings.h"
#include "engine/scene/Application.h"
#include "practice/PracticeGame.h"
#include "practice/PracticePlayer.h"
#include "sync/records/SquadType.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

using Role = SquadMemberRole;

TEST(PracticeSquadsTest, MembersComeRiseAndGo) {
    // The key belongs to the server's own files.
    StartSettings::Set("protocol_key", std::string(64, '7'));
    StartSettings::Set("protocol_iv", std::string(32, '1'));
    PracticeGame game("", Application::DataFolder(), Application::StreamingFolder(), "settled");
    PracticeSquads& squads = game.Squads();
    ASSERT_GT(squads.All().size(), 3u);
    EXPECT_EQ(squads.Of("Nobody"), nullptr);

    PracticeSquad& mine = squads.Found("Ada");
    EXPECT_EQ(mine.Find("Ada")->Role, Role::commander);
    EXPECT_TRUE(squads.Join(mine, "Bo", Role::apprentice));
    EXPECT_EQ(squads.IdOf("Bo"), 0); // He has only applied.
    EXPECT_EQ(mine.Count(), 1);
    EXPECT_TRUE(squads.Join(mine, "Bo", Role::recruit));
    EXPECT_TRUE(squads.Join(mine, "Cy", Role::recruit));
    squads.Promote(mine, "Cy", Role::major);
    EXPECT_EQ(squads.MatesOf("Ada"), (std::vector<std::string>{"Bo", "Cy"}));

    squads.Leave("Ada");
    // Cy the major outranks Bo the recruit, so command passes to him although Bo stands first in
    // the list.
    EXPECT_EQ(mine.Find("Cy")->Role, Role::commander);
    squads.Promote(mine, "Bo", Role::commander);
    EXPECT_EQ(mine.Find("Cy")->Role, Role::general);

    PracticeSquad& other = *squads.Find(1);
    EXPECT_TRUE(squads.Join(other, "Bo", Role::recruit)); // Nobody is in two squads.
    EXPECT_EQ(squads.IdOf("Bo"), 1);
    // Copied now, because the squad may no longer exist after the next line. Bo has moved away, so
    // Cy is the last member and his leaving dissolves it.
    const int32_t id = mine.Id;
    squads.Leave("Cy");
    EXPECT_EQ(squads.Find(id), nullptr);
}

TEST(PracticeSquadsTest, EachLeadsThoseBelowHim) {
    const struct {
        Role Own, Other, Given;
        bool Leads, MayGive;
    } rows[] = {
        {Role::commander, Role::general, Role::commander, true, true},
        {Role::commander, Role::apprentice, Role::recruit, true, true},
        {Role::general, Role::major, Role::commander, true, false},
        {Role::general, Role::apprentice, Role::major, false, true},
        {Role::major, Role::major, Role::sergeant, false, true},
        {Role::sergeant, Role::recruit, Role::sergeant, true, true},
        {Role::sergeant, Role::recruit, Role::major, true, false},
        {Role::recruit, Role::apprentice, Role::recruit, false, true},
    };
    // Each row asks two separate questions: whether Own leads Other, and whether Own may give the
    // role Given.
    for (const auto& [own, other, given, leads, mayGive] : rows) {
        EXPECT_EQ(PracticeSquads::Leads(own, other), leads) << int32_t(own) << " over " << int32_t(other);
        EXPECT_EQ(PracticeSquads::MayGive(own, given), mayGive) << int32_t(own) << " gives " << int32_t(given);
    }
}

} // namespace
} // namespace orvanta
