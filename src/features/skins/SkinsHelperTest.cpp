/*
 * Checks the skin queries against a small configuration and world written as JSON, and checks the
 * rising cost of deploying zergs as well. The fixture sets up one skin that is owned and one that
 * is not, so that each query can be tried with and without its fallback. Tests that need other
 * data load it over the fixture's. Each test runs on a fresh fixture, so such a change does not
 * reach the next one.
 */
#include "features/skins/SkinsHelper.h"

#include "features/deploy/ZergDeployHelper.h"
#include "model/rules/TestGame.h"
#include "model/world/CostValueType.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

using Ids = std::vector<int32_t>;

class SkinsHelperTest : public testing::Test {
protected:
    SkinsHelperTest() {
        // Class 7 is owned at level 2, and hero 3 wears it. Class 5 has a fragment but neither a
        // code nor an activation.
        game.LoadWorld(R"({"cards": {"7": {"code": 72, "activated": 1, "1": 4, "2": 4}, "5": {"1": 1, "2": 0}},
                           "heroes": {"3": {"skin": 7}}})");
    }
    // Members are initialised before the constructor's body runs, so the configuration is in place
    // when the world is loaded, although it stands below.
    TestGame game{R"({
        "cards": {"51": {"code": 51, "class_id": 5, "level": 1, "obj_class_id": 90, "sort_id_vuzovave_gui": 1,
                         "fragments_to_upgrade": 3, "months": ["1", "0", "13", "x", "12"], "CC_Min_Drop": 6,
                         "SellResource": "minerals", "SellPrice": 50},
                  "71": {"code": 71, "class_id": 7, "level": 1, "obj_class_id": 90, "sort_id_vuzovave_gui": 2},
                  "72": {"code": 72, "class_id": 7, "level": 2, "hero_class_id": 60, "fragments_to_upgrade": 4}},
        "fragments": {"702": {"code": 702, "card_class_id": 7, "fragment_num": 2, "sort_id": 1},
                      "701": {"code": 701, "card_class_id": 7, "fragment_num": 1},
                      "501": {"code": 501, "card_class_id": 5, "fragment_num": 1},
                      "502": {"code": 502, "card_class_id": 5, "fragment_num": 2}}})"};
};

TEST_F(SkinsHelperTest, AnOwnedSkinAndOneThatIsNot) {
    EXPECT_EQ(SkinsHelper::GetSkinCode(7, true, true), 72);
    EXPECT_EQ(SkinsHelper::GetSkinLevel(7), 2);
    EXPECT_TRUE(SkinsHelper::IsHeroSkin(7));
    // Hero 3 already wears class 7, so the dry run is not needed for this answer.
    EXPECT_EQ(SkinsHelper::GetSkinState(3, 7), SkinsHelper::SkinState::CanReset);

    // Only the fallback to level 1 finds card 51.
    EXPECT_EQ(SkinsHelper::GetSkinCode(5, true, true), 51);
    EXPECT_EQ(SkinsHelper::GetSkinCode(5, false, true), 0);
    EXPECT_EQ(SkinsHelper::GetSkinLevel(5), 0);
    EXPECT_FALSE(SkinsHelper::IsHeroSkin(5));
    EXPECT_EQ(SkinsHelper::GetCardRequiredCcLevel(5).minCcLevel, 6);
    EXPECT_EQ(SkinsHelper::GetCardRequiredCcLevel(5).compensation->Type, ResourceType::minerals);
    EXPECT_EQ(SkinsHelper::GetHeroSkinFragmentsMonth(5), (Ids{1, 12}));
}

TEST_F(SkinsHelperTest, FragmentsRaiseTheLevelWhenNoneIsShort) {
    EXPECT_EQ(SkinsHelper::GetFragmentsToNextLevel(7), 4);
    EXPECT_TRUE(SkinsHelper::CanUpgrade(7));
    // This is the first level, whatever the card says.
    EXPECT_EQ(SkinsHelper::GetFragmentsToNextLevel(5), 1);
    // One of each is needed, and fragment 2 is at 0.
    EXPECT_FALSE(SkinsHelper::CanUpgrade(5));
    EXPECT_EQ(SkinsHelper::GetFragmentsCode(5, 2), 502);
    // The configuration lists two fragments for class 7, but the counts always cover all five
    // numbers.
    EXPECT_EQ(SkinsHelper::GetCardFragments(7), (Ids{4, 4, 0, 0, 0}));

    Ids codes;
    const auto fragments = SkinsHelper::GetAllFoundFragments();
    for (const auto& fragment : *fragments) codes.push_back(fragment.Code);
    // 702 has sort_id 1, and the others are placed by their codes.
    EXPECT_EQ(codes, (Ids{702, 501, 502, 701}));
    EXPECT_TRUE(SkinsHelper::RequestCardsFragmentsAvalable());
    game.LoadWorld("{}");
    EXPECT_FALSE(SkinsHelper::GetAllFoundFragments());
}

TEST_F(SkinsHelperTest, SkinsOfAShipStandInTheirOrder) {
    // Card 72 names no object class, so class 7 is found through card 71.
    EXPECT_EQ(SkinsHelper::CardsClassIdsForShipsSorted(90), (Ids{5, 7}));
    EXPECT_EQ(SkinsHelper::CardsClassIdsForObjectOfClass(90), (Ids{5, 7}));
    EXPECT_EQ(SkinsHelper::CardsClassIdsForObjectOfClass(91), Ids());
}

// No containers are configured, so the names come from the mappings: 15 falls in a range that
// shows 12, and 99 in none.
TEST_F(SkinsHelperTest, PacksWithoutNamesOfTheirOwn) {
    EXPECT_EQ(SkinsHelper::GetHarvesterModelName(15, true) + ' ' + SkinsHelper::GetHarvesterModelName(15, false) + ' ' +
                  SkinsHelper::GetPackIconId(15),
              "harvester_12 ModelContainer_12 harvester_12");
    EXPECT_EQ(SkinsHelper::GetHarvesterModelName(99, true) + ' ' + SkinsHelper::GetPackIconId(99),
              "harvester_1 harvester_99");
}

TEST_F(SkinsHelperTest, ZergsCostMoreEachTime) {
    game.LoadConfigs(R"({"units": {"43": {"DeployExtraCost": 5, "MaxDeployCost": 18}}})");
    game.LoadWorld(R"({"user": {"resources": {"larva": 30}, "upgrades": {"42": 43}},
                       "ruzoz_cells": {"1": {"unit_class": 42, "larva": 10, "deployed": 1},
                                       "2": {"unit_class": 42, "larva": 10, "deployed": 9}}})");
    ZergDeployHelper zergs(game.model, game.queries);
    // The cost is 10 plus 5 for the one already deployed.
    EXPECT_EQ(zergs.ResourceRequired(1), 15);
    // 10 plus 9 times 5 would be 55, but MaxDeployCost holds it at 18.
    EXPECT_EQ(zergs.ResourceRequired(2), 18);
    EXPECT_TRUE(zergs.DeployZerg(1));
    // The first deployment leaves 30 - 15 = 15 larva, too few for the 18 of cell 2, and there is
    // no cell 3.
    EXPECT_FALSE(zergs.DeployZerg(2) || zergs.DeployZerg(3));
    EXPECT_EQ(zergs.ResourceHave(), 15);
}

} // namespace
} // namespace orvanta
