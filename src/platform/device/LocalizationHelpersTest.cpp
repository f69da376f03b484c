/*
 * Checks the table of language codes directly, without asking the device: shared codes, the older
 * codes, the listed "Unknown", and a language that has no entry.
 */
#include "platform/device/LocalizationHelpers.h"

#include <gtest/gtest.h>

namespace orvanta {

TEST(LocalizationHelpersTest, LanguagesHaveTheCodesThatReceiversKnow) {
    const std::pair<std::string_view, std::string_view> wanted[] = {
        {"ChineseSimplified", "ZH"}, {"ChineseTraditional", "ZH"},
        {"Belarusian", "BY"},        {"Indonesian", "IN"},
        {"Unknown", "EN"},           {"Hindi", ""}};
    for (const auto& [language, code] : wanted)
        EXPECT_EQ(LocalizationHelpers::TwoLetterCodeOf(language), code) << language;
}

} // namespace orvanta
