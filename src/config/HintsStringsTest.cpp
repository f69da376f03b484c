/*
 * Checks that the built-in texts are complete enough to use: equal numbers of hints in the
 * languages, known English texts, and no key that English lacks.
 */
#include "config/HintsStrings.h"

namespace orvanta::GlobalConstants {
namespace {

TEST(HintsStrings, EveryLanguageHasTheSameHints) {
    // Without this, the loop below would pass on an empty table.
    ASSERT_TRUE(HintsStrings::Hints().Contains("en"));
    for (const auto& [language, hints] : HintsStrings::Hints()) EXPECT_EQ(hints.size(), 18u) << language;
}

TEST(HintsStrings, Texts) {
    const auto& english = *HintsStrings::PreloaderMessages().Find("en");
    EXPECT_EQ(*english.Find(HintsStrings::HelpText), "");
    EXPECT_EQ(*english.Find(HintsStrings::RestartKey), "Reload");
    EXPECT_TRUE(english.Find(HintsStrings::SupportEmailBodyDefaultKey)->ends_with(R"(\n---------\n)"));
    for (const auto& [language, texts] : HintsStrings::PreloaderMessages()) {
        // Checks one direction only: a language may lack a key that English has, but may not add
        // one.
        for (const auto& [key, text] : texts) EXPECT_TRUE(english.Contains(key)) << language << " " << key;
    }
}

} // namespace
} // namespace orvanta::GlobalConstants
