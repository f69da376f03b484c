/*
 * Runs RuzozBaseHelper against a small world made of JSON and checks the lists it builds for the
 * screens of the hive. The fixture supplies the configuration that the tests share, and each test
 * loads its own user state before it asks the helper for data. The cases cover the cells that open
 * with experience, the evolution entries, and a chain of upgrades that leads back to its start.
 */
#include "features/zerg/RuzozBaseHelper.h"

#include "config/ConfigConstants.h"
#include "features/zerg/ConstractionDroneGroupHelper.h"
#include "features/zerg/ZergCellData.h"
#include "model/rules/TestGame.h"

namespace orvanta {

// Joins the numbers into one string, so a single comparison checks the count, the order and the
// values. It stays unambiguous as long as each state has one digit.
static std::string StatesOf(const std::vector<Ref<ZergCellData>>& cells) {
    std::string states;
    for (const Ref<ZergCellData>& cell : cells) states += std::to_string(int32_t(cell->State));
    return states;
}

class HiveData : public testing::Test {
protected:
    // The three 4500x items form a ring: 45001, 45002, 45003 and back to 45001. Unit 3501 has the
    // lower sort_id, so it must come before 3401 although its code is higher.
    TestGame game{R"({"items": {
        "45001": {"class_id": 45000, "level": 1, "UpgradeItemVisual": "Mutagens", "UpgradeTo": 45002},
        "45002": {"class_id": 45000, "level": 2, "UpgradeItemVisual": "None", "UpgradeTo": 45003},
        "45003": {"class_id": 45000, "level": 3, "UpgradeItemVisual": "RNA", "UpgradeTo": 45001},
        "96101": {"class_id": 96100, "level": 1}},
      "units": {
        "3401": {"class_id": 3400, "level": 1, "sort_id": 2, "UpgradeTo": 3402, "UpgradeResource": "uranium"},
        "3402": {"class_id": 3400, "level": 2, "EvolutionChamberLevelRequired": 2, "SacrificeHousingSpaceLimit": 9},
        "3501": {"class_id": 3500, "level": 1, "sort_id": 1, "UnitExpRequired": 600, "GeneticLabLevelRequired": 2,
                 "UpgradeResource": "uranium"}}})"};
    RuzozBaseHelper hive;
    // The thresholds are static and outlive a test, so the fixture keeps the old list and its
    // destructor puts it back, even after a failed assertion.
    const std::vector<std::string> openingOfCells = ConfigConstants::ruzoz_cells_unit_exp;
    ~HiveData() override { ConfigConstants::ruzoz_cells_unit_exp = openingOfCells; }
};

TEST_F(HiveData, CellsOpenOneAfterTheOther) {
    ConfigConstants::ruzoz_cells_unit_exp = {"100", "300", "600", "900"};
    // Experience 350 passes 100 and 300 but not 600: two cells are open, the third is next and the
    // fourth is locked.
    game.LoadWorld(R"({"user": {"resources": {"zerg_unit_exp": 350}}, "ruzoz_cells": {"2": {"unit_class": 3400}}})");
    const auto cells = hive.GetRuzozPlacesScrollData();
    // The cells are empty, busy, the next one to open, and locked.
    EXPECT_EQ(StatesOf(cells), "1234");
    EXPECT_EQ(cells[1]->ZergItem->Code, 3401);
    // Progress counts from zero, not from the threshold before: 350 / 600, and not 50 / 300.
    EXPECT_FLOAT_EQ(cells[2]->UnlockProgress, 350.0f / 600);
    EXPECT_EQ(cells[2]->ZergItem->ClassId, 3500) << "the zerg that comes with the same experience";
    EXPECT_FALSE(cells[3]->ZergItem);
}

TEST_F(HiveData, EvolutionTellsWhatIsMissing) {
    game.LoadWorld(R"({"user": {"upgrades": {"45000": 45001}}})");
    const auto next = hive.GetEvolutionItemsData(/*checkLockedAtThisUnitLevel=*/false, /*fullLockedReason=*/true);
    ASSERT_EQ(next.size(), 2u);
    EXPECT_EQ(next[0].ClassId, 3500) << "by sort_id";
    EXPECT_EQ(next[0].State, EvolutionWidgetData::States::IsMaxed);
    EXPECT_EQ(next[1].State, EvolutionWidgetData::States::IsLocked) << "its next level needs a better chamber";
    const auto now = hive.GetEvolutionItemsData(/*checkLockedAtThisUnitLevel=*/true, /*fullLockedReason=*/false);
    EXPECT_EQ(now[1].State, EvolutionWidgetData::States::ShowCost);
}

TEST_F(HiveData, ALoopOfLevelsEnds) {
    game.LoadWorld("{}");
    const auto known = hive.GetGeneticLabItems(/*geneticLabLevel=*/2);
    // Three levels give two entries, since the middle one has "None" as its visual.
    ASSERT_EQ(known.size(), 2u);
    EXPECT_TRUE(known[0].Available && !known[1].Available && known[1].GeneticLabLevel == 3);
    const auto [last, first] = hive.GetGeneticLabUpgradeItemsInfo(/*geneticLabLevel=*/3);
    EXPECT_EQ(last->ItemType, GeneticLabLevelItems::RNA);
    EXPECT_FALSE(first) << "the lab has reached its last level";
}

} // namespace orvanta
