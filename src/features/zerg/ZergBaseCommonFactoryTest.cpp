/*
 * Checks how paths are named, without requesting a model: first a type with a level suffix and one
 * without, then scaffolds at the edges of their level groups.
 */
#include "features/zerg/ZergBaseCommonFactory.h"

#include <gtest/gtest.h>

namespace orvanta {

TEST(ZergBaseCommonFactoryTest, NamesTheModelAndTheScaffoldOfALevel) {
    using Factory = ZergBaseCommonFactory;
    using Type = ZergBaseObjectType;
    EXPECT_EQ(Factory::GetVisualPath(Type::Altar, 2), "ZergBase/Altar/Altar_2");
    EXPECT_EQ(Factory::GetVisualPath(Type::InsectorShip, 2), "ZergBase/InsectorShip/InsectorShip_Stay");

    // Levels 0 and 3 probe the group that is open downwards, 7 and 11 lie one past the last group,
    // 40 meets a group without limits, and Altar has no scaffold row.
    const struct {
        Type Building;
        int32_t Level;
        std::string_view Scaffold;
    } cases[] = {{Type::GeneticLab, 0, "ZergBase/GeneticLab/GeneticLabUpgrade_1to3"},
                 {Type::GeneticLab, 3, "ZergBase/GeneticLab/GeneticLabUpgrade_1to3"},
                 {Type::GeneticLab, 6, "ZergBase/GeneticLab/GeneticLabUpgrade_6to6"},
                 {Type::GeneticLab, 7, ""},
                 {Type::MilitaryBase, 10, "ZergBase/MilitaryBase/MilitaryBaseUpgrade_10"},
                 {Type::MilitaryBase, 11, ""},
                 {Type::Factory, 40, "ZergBase/Factory/FactoryUpgrade"},
                 {Type::Altar, 1, ""}};
    // The cast lets a failure message print the type as a number.
    for (const auto& [building, level, scaffold] : cases)
        EXPECT_EQ(Factory::GetUpgradePath(building, level), scaffold) << int32_t(building) << " " << level;
}

} // namespace orvanta
