/*
 * Checks the menu's navigation, replaced sections and search on one small tree. The fixture builds
 * DEBUG with BATTLE below it and "finder" below that, and the tests compare the names of the
 * visible rows.
 */
#include "debug/console/DebugHelper.h"

#include <gtest/gtest.h>

namespace orvanta {

class DebugHelperTest : public testing::Test {
protected:
    DebugHelperTest() {
        _menu.CreateRootSection("DEBUG");
        _menu.AddSection("BATTLE", "DEBUG");
        _menu.AddSection("finder", "BATTLE", "PATHFINDER");
        _menu.AddElement(New<DebugItem>("Show paths"), "finder");
        _menu.AddElement(New<DebugItem>("Show hit points"), "BATTLE");
        _menu.AddElement(New<DebugItem>("Restart"), "DEBUG");
    }

    std::vector<std::string> Rows() {
        std::vector<std::string> names;
        // This throws if no section is active; the fixture's root makes sure that one is.
        const ScrollItems items = _menu.GetItems().value();
        for (const Ref<IScrollItemData>& item : items) names.push_back(item->Name());
        return names;
    }
    // OpenSection ignores the row and uses only the id, so null will do.
    void Open(std::string_view section) { _menu.OpenSection(nullptr, Value(section)); }

    DebugHelper _menu;
};

TEST_F(DebugHelperTest, SectionsStandAmongRowsAndLeadBack) {
    EXPECT_EQ(Rows(), (std::vector<std::string>{"#G[BATTLE]##", "Restart"}));
    Open("finder");
    EXPECT_EQ(_menu.GetSectionHeader(), "PATHFINDER");
    EXPECT_EQ(_menu.GetSection("finder")->Data[0]->Path, "/BATTLE/PATHFINDER");
    _menu.ReturnBack();
    EXPECT_EQ(_menu.GetSectionHeader(), "BATTLE");
    // An unknown id falls back to the root.
    Open("nowhere");
    EXPECT_TRUE(_menu.ActiveSectionIsRoot());
}

TEST_F(DebugHelperTest, ASectionMayReplaceTheOneThatItStandsIn) {
    _menu.AddSection("BATTLE", "BATTLE");
    _menu.AddElement(New<DebugItem>("Show all"), "BATTLE");
    EXPECT_EQ(_menu.GetSection("BATTLE")->Data[0]->Path, "/BATTLE/BATTLE");
    // "finder" still hangs below the first BATTLE, so its path has one level only.
    EXPECT_EQ(_menu.GetPath(*_menu.GetSection("finder")), "/BATTLE/PATHFINDER");
    _menu.SetSearch("show");
    // The root's row leads by id to the new BATTLE, so "Show hit points" in the old one isn't
    // found.
    EXPECT_EQ(Rows(), (std::vector<std::string>{"Show all"}));
}

TEST_F(DebugHelperTest, SearchFindsAllWordsBelowTheOpenSection) {
    _menu.SetSearch("sh");
    EXPECT_FALSE(_menu.IsSearch());
    // Case and extra spaces don't matter, but both words must occur in the same name.
    _menu.SetSearch(" PATH  Show ");
    EXPECT_EQ(Rows(), (std::vector<std::string>{"Show paths"}));
    _menu.SetSearch("path");
    EXPECT_EQ(Rows(), (std::vector<std::string>{"#G[PATHFINDER]##", "Show paths"}));
    Open("BATTLE");
    EXPECT_FALSE(_menu.IsSearch());
}

} // namespace orvanta
