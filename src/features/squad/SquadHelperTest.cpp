/*
 * Checks the table of trophy shares by command center level that SquadHelper builds from item
 * configs, with and without a caller's own callback.
 */
#include "features/squad/SquadHelper.h"
#include "engine/ui/layout/Layout.h"
#include "model/rules/TestGame.h"
#include "ui/infolines/InfoColumnData.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

TEST(SquadHelperTest, TrophiesByLevelMarkTheOwnRow) {
    // Level 5 stands here twice, the second time also as a pirates item, yet a single row for it
    // is expected below.
    TestGame game(R"({"items":{
        "3":{"class_id":1,"classes":["command_center"],"level":3,"invasion_squad_reward_coef":10},
        "4":{"class_id":1,"classes":["command_center"],"level":4,"invasion_squad_reward_coef":40},
        "5":{"class_id":1,"classes":["command_center"],"level":5},
        "9":{"class_id":1,"classes":["command_center","pirates"],"level":5}}})");
    game.config.ClassToCode = {{"command_center", {"3", "4", "5", "9"}}};
    game.LoadWorld(R"({"user":{"upgrades":{"40100":5}}})");
    SquadHelper helper(game.signals);
    const auto columns = helper.GetTrophyPartByCcColumnsData();
    ASSERT_EQ(columns.size(), 2u);
    const auto withoutHeader = [&](size_t column) {
        const auto& values = columns[column]->Values;
        return std::vector(values.begin() + 1, values.end());
    };
    EXPECT_EQ(withoutHeader(0), (std::vector<std::string>{"4", "5"}));
    EXPECT_EQ(withoutHeader(1), (std::vector<std::string>{"40%", "0%"}));
    // The index counts the header cell: 0 is the header, 1 is level 4 and 2 is level 5, the level
    // set in the loaded world.
    EXPECT_EQ(columns[0]->SelectedCellIndex, 2);
    EXPECT_EQ(columns[1]->CellSize, (Vector2{156, 30}));
    EXPECT_FALSE(columns[0]->ToDigitNumber);

    const auto own = helper.GetTrophyPartByCcColumnsData([](const std::string&, InfoColumnData&) {});
    EXPECT_FALSE(own[0]->CellSize); // who brings sizes brings all of them
}

} // namespace
} // namespace orvanta
