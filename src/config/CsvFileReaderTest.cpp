/*
 * Checks how single lines are split, each in a reader of its own and with a carriage return and a
 * line feed appended, so the stripping of the line end is covered as well.
 */
#include "config/CsvFileReader.h"

namespace orvanta {
namespace {

TEST(CsvFileReader, Rows) {
    const std::pair<const char*, std::vector<std::string>> cases[] = {
        {"a,b", {"a", "b"}},
        {"\xEF\xBB\xBF\"a\",b", {"a", "b"}}, // behind a mark of the encoding
        {"a,,b", {"a", "", "b"}},
        {"a,b,", {"a", "b"}},
        {R"("x,y")", {"x,y"}},
        {R"("say ""hi""",1)", {R"(say "hi")", "1"}},
        {R"("open, to the end)", {"open, to the end"}},
        {R"("q" dropped,2)", {"q", "2"}},
        {R"("",2)", {"", "2"}},
    };
    // Shared by all cases, so fields left over from the case before would show up in the
    // comparison.
    CsvRow row;
    for (const auto& [line, fields] : cases) {
        CsvFileReader reader(std::make_unique<std::istringstream>(std::string(line) + "\r\n"));
        EXPECT_TRUE(reader.ReadRow(row)) << line;
        EXPECT_EQ(static_cast<std::vector<std::string>&>(row), fields) << line;
        EXPECT_FALSE(reader.ReadRow(row));
        // The row stays as it was.
        EXPECT_EQ(row.size(), fields.size());
    }
}

} // namespace
} // namespace orvanta
