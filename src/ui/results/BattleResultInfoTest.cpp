/*
 * Pins down the rules of a battle result that are easy to break: which side this device is on,
 * what counts as a loss, and how rows are ordered and dressed. The tests of units load a small
 * config and world first, then build the rows by hand or through GetItem.
 */
#include "ui/results/BattleResultInfo.h"

#include "model/rules/TestGame.h"
#include "sync/records/DeployedUnits.h"

namespace orvanta {

TEST(BattleResultInfo, TellsWhoWonOnThisDevice) {
    BattleResultInfo info;
    // Nobody is named.
    EXPECT_FALSE(info.OurDefence());
    info.OurUserName = "me";
    const struct {
        const char* defender;
        bool campaign, attackerWon, weWon;
    } battles[]{{"other", false, true, true},
                {"me", false, true, false},
                {"me", false, false, true},
                {"other", true, true, false}};
    // The last battle names another defender, yet the campaign flag alone makes the defence ours,
    // so the attacker's victory is our defeat.
    for (const auto& battle : battles) {
        info.DefenderName = battle.defender;
        info.CampaignDefenceMode = battle.campaign;
        info.Victory = battle.attackerWon;
        EXPECT_EQ(info.IsVictoryInBattle(), battle.weWon) << battle.defender << battle.campaign << battle.attackerWon;
    }
}

TEST(BattleResultInfo, UnitsAreListedInTheOrderOfTheirKinds) {
    TestGame game(R"({ "units": { "101": { "class_id": 100, "factory_pos": 7 }, "201": { "class_id": 200 },
                                  "2001": { "class_id": 2000, "classes": ["perks"], "factory_pos": 1 } } })");
    game.LoadWorld(R"({ "user": { "upgrades": { "100": 101, "200": 201, "2000": 2001 } } })");
    BattleResultInfo info;
    const auto lose = [&](int32_t unitClass, int32_t lost, bool hero = false, int32_t zergCell = 0) {
        auto unit = New<DeployedUnits>();
        unit->UnitClass = unitClass;
        unit->UnitsLost = lost;
        unit->IsHero = hero;
        unit->IsZerg = zergCell > 0;
        unit->CellId = zergCell;
        info.LostUnits.push_back(unit);
    };
    // A lone creature is the whole difference between the two answers: its one loss counts until
    // creatures are left out.
    lose(42, 1, false, 3);
    EXPECT_TRUE(info.LostAnyUnits(false));
    EXPECT_FALSE(info.LostAnyUnits(true));
    lose(2000, 0);
    lose(200, 0);
    lose(100, 0);
    EXPECT_FALSE(info.LostAnyUnits(true));
    lose(6300, 0, true);
    lose(9200, 0, true);
    lose(43, 0, false, 1);
    EXPECT_TRUE(info.LostAnyUnits(true)) << "a hero counts even unhurt";
    // The entry for 100 must have no effect, since 100 is added as an ordinary unit.
    info.HeroesSkins = {{6300, 53}, {100, 54}};

    std::string order;
    for (const auto& unit : info.GetDeployedUnits()) {
        order += std::to_string(unit->UnitClass) + ":" + std::to_string(unit->HeroSkinClassId) + " ";
    }
    // Heroes come first, then creatures by cell, so 43 in cell 1 precedes 42 in cell 3. Class 2000
    // comes last in spite of its lower factory_pos, being a perk.
    EXPECT_EQ(order, "9200:0 6300:53 43:0 42:0 100:0 200:0 2000:0 ");
}

TEST(DeployedUnits, RowsOfUnitsAndSkins) {
    TestGame game(R"({ "units": { "101": { "class_id": 100, "level": 1, "classes": ["ruzoz"] } } })");
    game.LoadWorld("{}");
    const auto unit = DeployedUnits::GetItem(101, 5, 2, 0);
    ASSERT_TRUE(unit);
    EXPECT_TRUE(unit->IsZerg && !unit->SkinItem && unit->UnitsCount == 5 && unit->UnitLevel == 1);
    // For the id of a skin the second argument comes back as the skin's class, where it was the
    // count above.
    const auto skin = DeployedUnits::GetItem(1000101, 53, 0, 0);
    ASSERT_TRUE(skin);
    EXPECT_TRUE(skin->SkinItem && skin->HeroSkinClassId == 53 && skin->UnitClass == 100);
    // The config has no unit 102, so there is no row.
    EXPECT_FALSE(DeployedUnits::GetItem(102, 1, 0, 0));
}

} // namespace orvanta
