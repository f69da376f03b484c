/*
 * Checks both ways of laying out a table, using small tables read from JSON. The first test covers
 * a row per record with its widths, icons and skipped entries; the second covers regrouping by two
 * keys, with and without the leading column.
 */
#include "features/infolines/ConfigsTablesDataHelper.h"

#include "engine/base/text/Json.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

using Helper = ConfigsTablesDataHelper;

std::vector<std::string> TextsOf(const ConfigsTablesDataHelper::Row& row) {
    std::vector<std::string> texts;
    for (const auto& cell : row.Items) texts.push_back(cell->TextValue);
    return texts;
}

TEST(ConfigsTablesDataHelperTest, EachRecordIsARowUnderItsColumns) {
    // The entry "b" is a plain number, not a record, so it gets no row: three entries make two
    // rows plus the heading.
    const Value table = Json::Read(R"({"a": {"Name": "first", "Count": 1500}, "b": 7, "c": {"Count": 2.5}})");
    const Helper::ColumnsData columns{{{.ColumnHeader = "Who", .ConfigItemName = "Name", .ColumnWidth = 90},
                                       {.ColumnHeader = "How many", .ConfigItemName = "Count", .IconId = "medal"}}};
    const Helper::Rows rows = Helper::GetTransformedConfigTableRows(table.AsDictionary(), columns);
    ASSERT_EQ(rows.size(), 3u);
    EXPECT_EQ(TextsOf(*rows[0]), (std::vector<std::string>{"Who", "How many"}));
    EXPECT_EQ(rows[1]->Items[1]->Value, 1500);
    // This is record "c". It has no Name, and its Count of 2.5 is expected to leave the text blank
    // as well.
    EXPECT_EQ(TextsOf(*rows[2]), (std::vector<std::string>{"", ""}));

    const Helper::RowItem &name = *rows[1]->Items[0], &count = *rows[1]->Items[1];
    EXPECT_EQ(std::pair(name.RowItemWidth, count.RowItemWidth), std::pair(std::optional(90), std::optional(200)));
    EXPECT_EQ(std::pair(name.LastRowItem, count.LastRowItem), std::pair(false, true));
    EXPECT_EQ(std::pair(name.ShowIcon(), count.ShowIcon()), std::pair(false, true));
    EXPECT_FALSE(rows[0]->Items[1]->ShowIcon());

    // With no record in the table even the heading row is left out.
    const Value numbers = Json::Read(R"({"a": 1})");
    EXPECT_TRUE(Helper::GetTransformedConfigTableRows(numbers.AsDictionary(), columns).empty());
}

TEST(ConfigsTablesDataHelperTest, ATableOfRecordsTurnsIntoRowsByTheirPlaces) {
    // The records are deliberately out of order, so the expected rows prove sorting by Player and
    // then by Squad.
    const Value table = Json::Read(R"({"1": {"Player": 2, "Squad": 2, "Count": 5},
                                       "2": {"Player": 1, "Squad": 1, "Count": 9},
                                       "3": {"Player": 1, "Squad": 2, "Count": 7},
                                       "4": {"Player": 2, "Squad": 1, "Count": 6}})");
    // The heading cell also gets a record of its column, which is where "#1" and "#2" come from.
    const auto count = [](const Helper::Column&, const Dictionary* entry, Helper::RowItem& cell) {
        cell.TextValue = cell.Header ? "#" + (*entry)["Squad"].ToText() : (*entry)["Count"].ToText();
    };
    const Helper::Column counts{.SetValueCallback = count}, places{.ColumnHeader = "Place"};
    const Helper::Rows rows =
        Helper::GetTransformedConfigTableRows(table.AsDictionary(), "Player", "Squad", counts, &places);
    ASSERT_EQ(rows.size(), 3u);
    EXPECT_EQ(TextsOf(*rows[0]), (std::vector<std::string>{"Place", "#1", "#2"}));
    EXPECT_EQ(TextsOf(*rows[1]), (std::vector<std::string>{"1", "9", "7"}));
    EXPECT_EQ(TextsOf(*rows[2]), (std::vector<std::string>{"2", "6", "5"}));
    // Without the leading column the same row has two cells instead of three.
    EXPECT_EQ(Helper::GetTransformedConfigTableRows(table.AsDictionary(), "Player", "Squad", counts, nullptr)[1]
                  ->Items.size(),
              2u);
    EXPECT_TRUE(Helper::GetConfigTableRows({}, {}, nullptr).empty());
}

} // namespace
} // namespace orvanta
