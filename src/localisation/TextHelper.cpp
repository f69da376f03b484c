/*
 * Formats numbers for the current language and handles a few details of names. Whole numbers
 * become plain digits first and get their separators from the right; fractions are split at the
 * point, grouped the same way and joined again. The language comes from the LocaleManager in the
 * service locator; without one, groups stand apart by a space and the point stays.
 */
#include "localisation/TextHelper.h"

#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Strings.h"
#include "localisation/LocaleManager.h"

namespace orvanta {

static constexpr std::string_view nonBreakingSpace = "\u00A0", smallSeparator = "<size=50%>\u00A0</size>";

static bool IsDigit(char character) {
    return character >= '0' && character <= '9';
}

std::string_view TextHelper::GetSeparator(bool smallSpaceSeparator) {
    const auto& locales = StaticDependenciesHolder::LocaleManager;
    if (locales && locales->CurrentLocale() == "ko") return ",";
    return smallSpaceSeparator ? smallSeparator : nonBreakingSpace;
}

std::string TextHelper::WithDecimalSign(std::string text) {
    static constexpr std::string_view withComma[] = {"de", "es", "fr", "it", "pl", "ptbr", "ru", "tr", "uk", "vi"};
    const auto& locales = StaticDependenciesHolder::LocaleManager;
    if (!locales || !std::ranges::count(withComma, locales->CurrentLocale())) return text;
    std::string shown;
    for (size_t i = 0; i < text.size(); ++i) {
        // A point or comma counts only between two digits: in "1,234.5 sec." the last point ends
        // the text and stays.
        const bool isInNumber = i > 0 && i + 1 < text.size() && IsDigit(text[i - 1]) && IsDigit(text[i + 1]);
        if (isInNumber && text[i] == ',')
            shown += nonBreakingSpace;
        else
            shown += isInNumber && text[i] == '.' ? ',' : text[i];
    }
    return shown;
}

std::string TextHelper::ToDigitNumber(int32_t number, bool smallSpaceSeparator) {
    return ToDigitNumber(std::to_string(number), smallSpaceSeparator);
}

// With two digits 1234.5 is first written "1,234.50"; then "1,234" is stripped to "1234" and
// grouped anew, and ".50" is added.
std::string TextHelper::ToDigitNumber(float number, bool smallSpaceSeparator, int32_t digitsAfterPoint) {
    static constexpr std::array<std::string_view, 6> patterns{"{0:N0}", "{0:N1}", "{0:N2}",
                                                              "{0:N3}", "{0:N4}", "{0:N5}"};
    // A count outside 0 to 5 has no pattern and falls back to two digits.
    const bool known = digitsAfterPoint >= 0 && digitsAfterPoint < static_cast<int32_t>(patterns.size());
    const std::string text = Format(patterns[known ? digitsAfterPoint : 2], number);
    const size_t point = text.find('.');
    std::string result = ToDigitNumber(RemoveNonDigitCharacters(text.substr(0, point)), smallSpaceSeparator);
    // The fraction is kept only if it holds a digit other than zero. Without a point the search
    // starts at the end and finds nothing.
    if (text.find_first_of("123456789", std::min(point, text.size())) != std::string::npos)
        result += text.substr(point);
    return WithDecimalSign(std::move(result));
}

std::string TextHelper::ToDigitNumber(std::string_view digits, bool smallSpaceSeparator) {
    const std::string_view separator = GetSeparator(smallSpaceSeparator);
    std::string result(digits);
    // Going from the right keeps the remaining places valid after an insertion: "1234567" is cut
    // at 4, then at 1. "-1000" is cut at 2, while "-100" stops at once.
    for (size_t place = digits.size(); place >= 4;) {
        // A sign stays with its digits.
        if (place == 4 && !IsDigit(digits.front())) break;
        place -= 3;
        result.insert(place, separator);
    }
    return result;
}

std::string TextHelper::RemoveNonDigitCharacters(std::string_view input) {
    std::string result(input);
    std::erase_if(result, [](char character) { return !IsDigit(character) && character != '-'; });
    return result;
}

bool TextHelper::CompareDigitNumber(std::string_view n1, std::string_view n2) {
    return n1 == n2 || Strings::Replace(n1, " ", "") == Strings::Replace(n2, " ", "") ||
           Strings::Replace(n1, ",", "") == Strings::Replace(n2, ",", "");
}

std::string TextHelper::ToFirstCapital(std::string_view value) {
    // The first letter may take several bytes, so the rest begins after its size, not after one
    // byte.
    const std::string first = Strings::Cut(value, 1);
    return Strings::Upper(first).append(value.substr(first.size()));
}

std::string TextHelper::GetValueWithGoldenPassTagCheck(std::string_view name, bool hasGoldenPass) {
    return hasGoldenPass ? Format("#&{0}##", name) : std::string(name);
}

} // namespace orvanta
