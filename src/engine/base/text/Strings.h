#pragma once

namespace orvanta {

// Texts are UTF-8; wherever characters are counted, they are UTF-16 units.
class Strings {
public:
    static int32_t Length(std::string_view text);
    static std::string Cut(std::string_view text, int32_t units); // never leaves half a character
    static std::u16string Units(std::string_view text);
    static std::string FromUnits(std::u16string_view units);
    static std::vector<std::string_view> Elements(std::string_view text); // a letter with its marks is one

    static int32_t Hash(std::string_view text);      // the same on every run and device
    static std::string Lower(std::string_view text); // any script, never the device's language
    static std::string Upper(std::string_view text);
    static bool EqualsAnyCase(std::string_view a, std::string_view b);
    static int32_t CompareNames(std::string_view a, std::string_view b);
    static std::string Repaired(std::string_view bytes); // broken UTF-8 becomes U+FFFD

    static std::vector<std::string> Split(std::string_view text, char separator);
    static std::string Join(std::string_view separator, std::span<const std::string> parts);
    static std::string Replace(std::string_view text, std::string_view what, std::string_view with);
    static std::string_view Trim(std::string_view text);
    static std::optional<std::string> Language(std::string_view culture); // "ru-RU" gives "ru"; none: no culture

    // Sign and surrounding blanks, nothing else; fractions also an exponent and commas between digits.
    static std::optional<int32_t> ParseInt(std::string_view text);
    static std::optional<int64_t> ParseLong(std::string_view text);
    static std::optional<float> ParseFloat(std::string_view text);
    static std::optional<double> ParseDouble(std::string_view text);
    static std::optional<bool> ParseBool(std::string_view text); // "true" and "false" in any letter case
};

} // namespace orvanta
