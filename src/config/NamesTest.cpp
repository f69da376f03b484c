/*
 * Pins down lookup results and text handling that other code depends on: filtered action names,
 * error texts, hero place codes, icon names and localised strings. The exact counts of messages
 * and tables make an added or dropped entry fail here.
 */
#include "config/Names.h"
#include "config/ClassIds.h"
#include "config/GlobalConstants.h"
#include "config/Icons.h"
#include "config/LocalizedText.h"
#include "config/texts/BubblesStrings.h"
#include "config/texts/DialogStrings.h"

namespace orvanta::GlobalConstants {
namespace {

TEST(Names, ActionBarKeepsItsOwnOrder) {
    // The result follows the class's order, not the input's: "home" is dropped, the repeated
    // "upgrade" appears once, and "info" moves ahead of it.
    const std::vector<std::string> names{"home", "upgrade", "info", "upgrade"};
    EXPECT_EQ(ActionNames::AvailableToUserActions(names), (std::vector<std::string>{"info", "upgrade"}));
}

TEST(Names, ServerTextsStandForThemselvesUntilLocalised) {
    EXPECT_EQ(ActionsErrorsCodes::GetLocalizedValue("spaceport limit"), "spaceport limit");
    EXPECT_EQ(ActionsErrorsCodes::GetLocalizedValue(""), "");
    EXPECT_EQ(ActionsErrorsCodes::Messages().size(), 124u);
}

TEST(Names, HeroPlaces) {
    EXPECT_EQ(HeroesClassIds::GetHeroPlaceCode(HeroesClassIds::Helios), 46101);
    EXPECT_EQ(HeroesClassIds::GetHeroPlaceCode(ObjectsClassIds::AtlasHero), 0);
}

TEST(Names, Icons) {
    EXPECT_EQ(SelectedObjectIcons::Get("colonist_way"), "ui_bbl_colonization_way");
    EXPECT_EQ(SelectedObjectIcons::Get("build"), "");
    EXPECT_EQ(SelectedObjectIcons::GetCcWithCannonIcon(5), "42000");
    EXPECT_EQ(SelectedObjectIcons::GetCcWithCannonIcon(6), "ui_icon_cc_12_6");
}

TEST(LocalizedText, KeepsItsTextUntilTheLocaleHasOne) {
    ASSERT_EQ(LocalizedTables().size(), 97u);
    LocalizedText& text = BubblesStrings::Full;
    text.SetFromLocale("");
    EXPECT_EQ(text.Text(), "Full!");
    // This view is taken before the text changes and read afterwards, so replacing a text must
    // leave the old characters alive.
    const std::string_view former = text;
    // The argument holds a backslash and an "n" as two characters, which SetFromLocale turns into
    // one line break.
    text.SetFromLocale("Two\\nlines");
    EXPECT_EQ(text.Text(), "Two\nlines");
    EXPECT_EQ(former, "Full!");
}

} // namespace
} // namespace orvanta::GlobalConstants
