/*
 * Checks how the text of a target picks one of four variant alternatives, and how a script's arrow
 * becomes a step component or nothing.
 */
#include "scripting/steps/TargetSearch.h"

#include "engine/base/Error.h"
#include "scripting/tutorial/LuaTutorialData.h"
#include "tools/story/ArrowData.h"

#include <gtest/gtest.h>

namespace orvanta {

TEST(TargetSearchTest, ATextNamesOneOfFourKindsOfTarget) {
    // The prefix is matched by case: "obj." gives a map object, while "Obj.5" ends up among the
    // interface elements, as "UIFormShop.Buy" does.
    const std::pair<std::string, size_t> cases[] = {{"obj.12.5", 0},    {"position.1.5.2.0", 1},
                                                    {"bubble.Help", 2}, {"UIFormShop.Buy", 2},
                                                    {"Obj.5", 2},       {"collider.Root", 3}};
    for (const auto& [text, kind] : cases) EXPECT_EQ(TargetSearch::Parse(text, false).index(), kind) << text;
    const Vector3 place = std::get<PositionTarget>(TargetSearch::Parse("position.1.5.2.0", false)).Position;
    EXPECT_EQ(place, (Vector3{1, 5, 2})) << "a point parts the numbers";
    for (const char* text : {"obj", "obj.x", "position.1.2"}) EXPECT_THROW(TargetSearch::Parse(text, false), Error);
}

TEST(TargetSearchTest, AnArrowWithoutATargetIsNoPartOfItsStep) {
    LuaArrow arrow;
    EXPECT_EQ(arrow.Convert(), nullptr);
    arrow.Target = "obj.1";
    EXPECT_NE(arrow.Convert(), nullptr);
    // The word names the side where the arrow stands, so the marker points the other way. An
    // unknown word gives South.
    EXPECT_EQ(LuaArrow::ConvertDirection("Bottom"), CursorMarkerDirection::North);
    EXPECT_EQ(LuaArrow::ConvertDirection("anything"), CursorMarkerDirection::South);
}

} // namespace orvanta
