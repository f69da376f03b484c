#include "ui/forms/FormUtility.h"

#include "config/texts/FormUtilityConstants.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

using Words = GlobalConstants::FormUtilityConstants;

class FormUtilityTest : public testing::Test {
protected:
    FormUtilityTest() {
        for (size_t i = 0; i < units.size(); ++i) units[i]->SetFromLocale(texts[i]);
    }
    ~FormUtilityTest() override {
        for (size_t i = 0; i < units.size(); ++i) *units[i] = before[i];
    }

    static constexpr std::array units{&Words::w, &Words::d,    &Words::h,    &Words::m,    &Words::s,
                                      &Words::K, &Words::hour, &Words::hrsp, &Words::minp, &Words::secp};
    static constexpr std::array texts{"w", "d", "h", "m", "s", "K", "hour", "hours", "min", "sec"};
    const std::array<LocalizedText, 10> before{Words::w, Words::d,    Words::h,    Words::m,    Words::s,
                                               Words::K, Words::hour, Words::hrsp, Words::minp, Words::secp};
};

TEST_F(FormUtilityTest, DurationsBeginWithTheirLargestUnit) {
    using Form = FormUtility;
    const std::pair<std::string, const char*> cases[] = {
        {Form::FormatSeconds(90061, false, true), "1d 1h 1m 1s"},
        {Form::FormatSeconds(90061, true, true), "1d 1h 1m"},
        {Form::FormatSeconds(3600, false, true), "1h 0m 0s"},
        {Form::FormatSeconds(0, false, true), "0s"},
        {Form::FormatSecondsWithoutZeros(3661, false, true), "1h 1m 1s"},
        {Form::FormatSecondsWithoutZeros(5400, false, false), "1 hour 30 min "},
        {Form::FormatSecondsWithoutZeros(7205, true, false), "2 hours 5 sec"},
        {Form::FormatSecondsWithoutZeros(0, false, true), ""},
        {Form::FormatSecondsTwoMaxNoZeros(90061, false, true), "1d 1h"},
        {Form::FormatSecondsTwoMaxNoZeros(86460, false, true), "1d"},
        {Form::FormatSecondsTwoMaxNoZeros(61, false, true), "1m 1s"},
        {Form::FormatSecondsTwoMaxNoZeros(30, false, false), ""},
        {Form::FormatSecondsForShield(604800, false), "1w 0d"},
        {Form::FormatSecondsForShield(3661, false), "1h 1m"},
        {Form::FormatSecondsForShield(59, false), "59s"},
    };
    for (const auto& [text, expected] : cases) EXPECT_EQ(text, expected);
}

TEST_F(FormUtilityTest, NumbersAreShort) {
    EXPECT_EQ(FormUtility::FormatedDigitsToSeparatoredText(1000), "1000");
    EXPECT_EQ(FormUtility::FormatedDigitsToSeparatoredText(1500), "1.5 K");
    EXPECT_EQ(FormUtility::FormatedDigitsToSeparatoredText(1000000), "1000 K");
    for (const auto& [number, digits] :
         {std::pair{1.5f, 1}, {2.0f, 0}, {1.25f, 2}, {12.5f, 1}, {0.05f, 2}, {300.0f, 0}})
        EXPECT_EQ(FormUtility::GetDigitsAfterPoint(number), digits) << number;
}

TEST_F(FormUtilityTest, APictureKeepsItsShapeInItsBox) {
    EXPECT_EQ(FormUtility::Adjust({100, 100}, {200, 100}), Vector2(100, 50));
    EXPECT_EQ(FormUtility::Adjust({100, 100}, {50, 100}), Vector2(50, 100));
    EXPECT_EQ(FormUtility::Adjust({100, 100}, {0, 0}), Vector2(100, 100));
}

} // namespace
} // namespace orvanta
