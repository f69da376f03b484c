#include "features/infolines/ConfigsTablesDataHelper.h"

#include "engine/base/text/Json.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

using Helper = ConfigsTablesDataHelper;

std::vector<std::string> TextsOf(const TableRow& row) {
    std::vector<std::string> texts;
    for (int32_t column = 0; column < row.Items.Count(); ++column) texts.push_back(row.Items[column]->TextValue);
    return texts;
}

TEST(ConfigsTablesDataHelperTest, ATableOfRecordsTurnsIntoRowsByTheirPlaces) {
    const Value table = Json::Read(R"({"1": {"Player": 2, "Squad": 2, "Count": 5},
                                       "2": {"Player": 1, "Squad": 1, "Count": 9},
                                       "3": {"Player": 1, "Squad": 2, "Count": 7},
                                       "4": {"Player": 2, "Squad": 1, "Count": 6}})");
    const auto count = [](const Dictionary* entry, TableCell& cell) {
        cell.TextValue = cell.Header ? "#" + (*entry)["Squad"].ToText() : (*entry)["Count"].ToText();
    };
    const Helper::Rows rows =
        Helper::GetConfigTableRows(Helper::TransformConfigTable(table.AsDictionary(), "Player", "Squad"),
                                   {.SetValueCallback = count}, {.ColumnHeader = "Place"});
    ASSERT_EQ(rows.size(), 3u);
    EXPECT_EQ(TextsOf(*rows[0]), (std::vector<std::string>{"Place", "#1", "#2"}));
    EXPECT_EQ(TextsOf(*rows[1]), (std::vector<std::string>{"1", "9", "7"}));
    EXPECT_EQ(TextsOf(*rows[2]), (std::vector<std::string>{"2", "6", "5"}));
    EXPECT_TRUE(Helper::GetConfigTableRows({}, {}, {}).empty());
}

} // namespace
} // namespace orvanta
