#pragma once

namespace orvanta {

// Numbers and names as players read them: digits stand in groups of three, apart by a space that breaks no line (in
// Korean by a comma).
class TextHelper {
public:
    static std::string ToDigitNumber(int32_t number, bool smallSpaceSeparator = false);
    static std::string ToDigitNumber(float number, bool smallSpaceSeparator, int32_t digitsAfterPoint); // no ".00"
    static std::string ToDigitNumber(std::string_view digits, bool smallSpaceSeparator);
    static std::string_view GetSeparator(bool smallSpaceSeparator);
    static std::string WithDecimalSign(std::string text);                // "1,234.5" is "1 234,5" in many languages
    static std::string RemoveNonDigitCharacters(std::string_view input); // keeps '-'
    static bool CompareDigitNumber(std::string_view n1, std::string_view n2); // whatever separates the groups
    static std::string ToFirstCapital(std::string_view value);
    static std::string GetValueWithGoldenPassTagCheck(std::string_view name, bool hasGoldenPass);
};

} // namespace orvanta
