/*
 * Checks the choice of opponents on handmade ladders, then the strength of a base and the landing
 * of a raid on small JSON worlds. Choose is static and gets all it needs as arguments, so no game
 * or archive is set up. Expected opponents are places counted from 0. A ladder must rise with the
 * center, because Choose turns counts of rungs into places.
 */
#include "practice/battles/Rivals.h"

#include "engine/base/text/Json.h"
#include "practice/battles/Landing.h"
#include "practice/battles/Raid.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

TEST(Rivals, GrowWithTheCenterWithFameAndWithHowOneWins) {
    const std::vector<Rivals::Rung> ladder{{60, 1},  {100, 1}, {150, 2}, {200, 2},
                                           {300, 3}, {400, 3}, {500, 4}, {600, 5}};
    // Nobody has Might here, so the player's own center counts. At center 4 with fame 70, six
    // rungs of lower centers outweigh the one of less fame, and the goal is 6. Form -3 makes it 3,
    // which is raised to 4, the first rung of center 3.
    const struct {
        Rivals::Standing Player;
        size_t Opponent;
    } cases[] = {
        {{.Fame = 70, .Center = 1}, 1},
        {{.Fame = 70, .Center = 1, .Form = -3}, 0},
        {{.Fame = 1000, .Center = 1, .Form = 3}, 1}, // Nobody meets a center above his own
        {{.Fame = 1000, .Center = 1, .Form = 4}, 3}, // before he has won four times,
        {{.Fame = 70, .Center = 4}, 6},              // or bases that he has outgrown,
        {{.Fame = 70, .Center = 4, .Form = -3}, 4},  // unless he loses.
        {{.Fame = 350, .Center = 3}, 5},
    };
    for (const auto& [player, opponent] : cases)
        EXPECT_EQ(Rivals::Choose(ladder, player), opponent)
            << player.Fame << " " << player.Center << " " << player.Form;
}

// The army of each center is twice as strong as that of the one below.
TEST(Rivals, FollowTheArmyWhereTheCommandCenterHasRushedAhead) {
    const std::vector<Rivals::Rung> ladder{{.Fame = 100, .Center = 1, .Might = 10},
                                           {.Fame = 200, .Center = 2, .Might = 20},
                                           {.Fame = 300, .Center = 3, .Might = 40},
                                           {.Fame = 400, .Center = 4, .Might = 80},
                                           {.Fame = 500, .Center = 5, .Might = 160}};
    // Might 130 still matches center 5, as 130 * 4 = 520 reaches 160 * 3 = 480; 80 matches only
    // center 4. Might 5 matches nobody and counts as center 1, but 0 skips the measure and leaves
    // his own center 5.
    const struct {
        int64_t Might;
        int32_t Form;
        size_t Opponent;
    } cases[] = {{160, 0, 4}, {130, 0, 4}, {80, 0, 3}, {20, 0, 1}, {20, -3, 0}, {20, 4, 2}, {5, 0, 0}, {0, 0, 4}};
    for (const auto& [might, form, opponent] : cases)
        EXPECT_EQ(Rivals::Choose(ladder, {.Fame = 50, .Center = 5, .Form = form, .Might = might}), opponent)
            << might << " " << form;
}

TEST(Rivals, WhoWasJustMetComesAgainOnlyWhenNobodyElseIsLeft) {
    std::vector<Rivals::Rung> ladder{{100, 1}, {110, 1}, {120, 1}};
    std::vector<size_t> met;
    for (int32_t number = 0; number < 4; ++number) {
        met.push_back(*Rivals::Choose(ladder, {.Fame = 110, .Center = 1}));
        ladder[met.back()].IsShunned = true;
    }
    // Places 0 and 2 are equally far from the goal 1, and the lower is kept because a later one
    // must be strictly nearer. Once all are shunned, each carries the same extra 3, so the nearest
    // returns.
    EXPECT_EQ(met, (std::vector<size_t>{1, 0, 2, 1}));
    // Here last is -1, so the loop never runs.
    EXPECT_FALSE(Rivals::Choose({}, {.Fame = 110, .Center = 1}));
}

TEST(Rivals, AreAsStrongAsGunsWallsAndHeroesAreWhateverTheCommandCenter) {
    const auto config = Json::Read(R"({
        "items": {"10101": {"Damage": 19, "Hitpoints": 400}, "20101": {"classes": ["wall"], "Hitpoints": 400},
                  "30101": {"Hitpoints": 500}, "40101": {"Hitpoints": 1200}, "40102": {"Hitpoints": 1500}},
        "units": {"6101": {"Damage": 30, "Hitpoints": 900}}})");
    const auto strength = [&](const char* world) {
        return RaidSide{.World = Json::Read(world).AsDictionary()}.Strength(*config.AsDictionary());
    };
    EXPECT_EQ(strength(R"({"map": {"1": {"code": 40101}, "2": {"code": 10101}, "3": {"code": 20101}},
                           "heroes": {"4": {"code": 6101}}})"),
              1400);
    // This equals the gun's hitpoints: neither the center nor the building without Damage adds
    // anything.
    EXPECT_EQ(strength(R"({"map": {"1": {"code": 40102}, "2": {"code": 10101}, "3": {"code": 30101}}})"), 400);
}

TEST(Landings, LookForTheGunsOrAvoidThem) {
    const auto config = Json::Read(R"({
        "items": {"7": {"Damage": 50, "AttackSpeed": 1000, "Width": 2}, "8": {"Width": 4}},
        "units": {"1": {"Hitpoints": 50, "HousingSpace": 1}, "2": {"Hitpoints": 400, "HousingSpace": 4}}})");
    Raid raid;
    raid.Attacker.World = Json::Read(R"({"army": {"1": {"count": 2}, "2": {"count": 1}}})").AsDictionary();
    raid.Defender.World = Json::Read(R"({"map": {
        "1": {"code": 8, "x": 0, "y": 15}, "2": {"code": 7, "x": 0, "y": -15}, "3": {"code": 7, "x": 5, "y": -15},
        "4": {"code": 7, "x": -15, "y": 0}, "5": {"code": 7, "x": 15, "y": 0}}})")
                              .AsDictionary();
    const auto landing = [&](Landing::Plan plan) { return Landing::For(raid, *config.AsDictionary(), plan); };
    // Two guns stand at y -15 and none at y 15, so Storm lands beyond the first edge and BackDoor
    // beyond the second.
    EXPECT_LT(landing(Landing::Plan::Storm).CellOf(0).second, -15);
    EXPECT_GT(landing(Landing::Plan::BackDoor).CellOf(0).second, 15);
    EXPECT_EQ(landing(Landing::Plan::Storm).Order, (std::vector<std::string>{"2", "1"}));
    std::set<std::pair<int32_t, int32_t>> cells;
    for (int32_t number = 0; number < 40; ++number) cells.insert(landing(Landing::Plan::Scatter).CellOf(number));
    EXPECT_EQ(cells.size(), 40);
}

} // namespace
} // namespace orvanta
