/*
 * Checks that a bound row takes over its record, derives the check box flag and passes clicks on,
 * also after it gets a second record.
 */
#include "debug/console/DebugModel.h"

#include <gtest/gtest.h>

namespace orvanta::bindings {

TEST(DebugModelTest, ARowShowsItsRecordAndAnswersAClick) {
    const auto row = New<DebugModel>();
    std::string clicked;
    DebugItem item{.ItemType = DebugItemType::checkbox, .Name = "FPS", .Path = "/MISC", .CheckBoxValue = true};
    item.OnClick = [&clicked](DebugModel& model, const Value& arg) { clicked = model.Name.Value() + arg.ToText(); };
    item.Arg = 60;
    row->SetModel(item);
    EXPECT_TRUE(row->CheckBoxType.Value());
    EXPECT_TRUE(row->CheckBoxValue.Value());
    row->OnClick();
    EXPECT_EQ(clicked, "FPS60");

    // A list may show another row with the same model.
    row->SetModel({.Name = "BATTLE"});
    // This record names no type, so it falls back to button.
    EXPECT_FALSE(row->CheckBoxType.Value());
    row->OnClick();
    // It has no handler either; one left over from the first record would have put BATTLE into the
    // text.
    EXPECT_EQ(clicked, "FPS60");
}

} // namespace orvanta::bindings
