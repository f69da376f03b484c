/*
 * Text helpers that work on UTF-8 letter by letter: counting in UTF-16 units, changing case,
 * comparing, hashing, splitting, trimming and parsing numbers. Most loops hand a view to
 * TakeLetter, which takes the first letter off its front, until the view is empty; AddLetter does
 * the opposite when text is built. Letter case comes from a fixed locale and numbers from
 * from_chars, so the locale that the program has set plays no part in either. Functions that
 * return views, such as Trim and Elements, point into the caller's text.
 */
#include "engine/base/text/Strings.h"

#include "engine/base/text/Regex.h"
#include "engine/base/text/Utf8.h"

#include <locale.h>
#include <wctype.h>

namespace orvanta {

namespace {

// The letters of every script, whatever language the device speaks: on a Turkish one "ID" must still become "id".
locale_t Letters() {
    // Made once and kept. If the system has no such locale this is null, and then only the letters
    // A to Z change case.
    static const locale_t letters = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
    return letters;
}

char32_t LowerLetter(char32_t letter) {
    if (letter < 0x80) return letter >= 'A' && letter <= 'Z' ? letter + 32 : letter;
    return Letters() ? static_cast<char32_t>(towlower_l(static_cast<wint_t>(letter), Letters())) : letter;
}

char32_t UpperLetter(char32_t letter) {
    if (letter < 0x80) return letter >= 'a' && letter <= 'z' ? letter - 32 : letter;
    return Letters() ? static_cast<char32_t>(towupper_l(static_cast<wint_t>(letter), Letters())) : letter;
}

std::string Mapped(std::string_view text, char32_t (*map)(char32_t)) {
    std::string mapped;
    mapped.reserve(text.size());
    while (!text.empty()) AddLetter(mapped, map(TakeLetter(text)));
    return mapped;
}

bool IsBlank(char32_t letter) {
    return (letter >= 9 && letter <= 13) || letter == ' ' || letter == 0x85 || letter == 0xA0 || letter == 0x1680 ||
           (letter >= 0x2000 && letter <= 0x200A) || letter == 0x2028 || letter == 0x2029 || letter == 0x202F ||
           letter == 0x205F || letter == 0x3000;
}

bool IsDigit(char c) {
    return c >= '0' && c <= '9';
}

// Without blanks and a leading "+", which from_chars does not know.
std::string_view Number(std::string_view text) {
    text = Strings::Trim(text);
    // In "+-1" the plus stays, so that from_chars refuses it; without it the text would pass as
    // -1. A single "+" stays and fails too.
    if (text.size() > 1 && text[0] == '+' && text[1] != '-') text.remove_prefix(1);
    return text;
}

template <class Int> std::optional<Int> Whole(std::string_view text) {
    text = Number(text);
    Int number = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // Everything must be used up: "1.0" stops at the point and gives nothing, as does a number
    // that does not fit the type.
    if (error != std::errc() || end != text.data() + text.size()) return {};
    return number;
}

template <class Real> std::optional<Real> Fraction(std::string_view text) {
    text = Number(text);
    std::string digits; // without the commas of groups: they stand between digits before the point
    // Turns false at the point or the exponent. "1,234.5" becomes "1234.5", but the comma in
    // "1.2,3" stays and makes the parse fail. The size of the groups is not checked, so "1,2"
    // reads as 12.
    bool inGroups = true;
    for (size_t i = 0; i < text.size(); ++i) {
        bool between = i > 0 && i + 1 < text.size() && IsDigit(text[i - 1]) && IsDigit(text[i + 1]);
        if (text[i] == ',' && between && inGroups) continue;
        if (text[i] == '.' || text[i] == 'e' || text[i] == 'E') inGroups = false;
        digits += text[i];
    }
    size_t first = digits.starts_with('-') ? 1 : 0;
    // This refuses "inf" and "nan".
    if (first == digits.size() || !(IsDigit(digits[first]) || digits[first] == '.')) return {};
    Real number = 0;
    auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), number);
    if (end != digits.data() + digits.size()) return {};
    if (error == std::errc::result_out_of_range) {
        // from_chars reports too large and too small with the same error, so the sign of the
        // exponent decides: "1e-90" as a float gives 0, "1e999" gives nothing.
        bool tiny = digits.find("e-") != std::string::npos || digits.find("E-") != std::string::npos;
        return tiny ? std::optional<Real>(0) : std::nullopt;
    }
    return error == std::errc() ? std::optional(number) : std::nullopt;
}

} // namespace

int32_t Strings::Length(std::string_view text) {
    // Letters from U+10000 on take a pair of units.
    int32_t units = 0;
    while (!text.empty()) units += TakeLetter(text) < 0x10000 ? 1 : 2;
    return units;
}

std::string Strings::Cut(std::string_view text, int32_t units) {
    std::string_view rest = text;
    while (!rest.empty()) {
        std::string_view next = rest;
        units -= TakeLetter(next) < 0x10000 ? 1 : 2;
        if (units < 0) break;
        rest = next;
    }
    return std::string(text.substr(0, text.size() - rest.size()));
}

std::u16string Strings::Units(std::string_view text) {
    std::u16string units;
    // Enough room, since no letter has more units than bytes.
    units.reserve(text.size());
    while (!text.empty()) {
        char32_t letter = TakeLetter(text);
        if (letter < 0x10000) {
            units += static_cast<char16_t>(letter);
        } else {
            // 0xD7C0 is 0xD800 less 0x40, which takes off the 0x10000 that a pair leaves out.
            // U+1F600 gives 0xD7C0 + 0x7D = 0xD83D and 0xDC00 | 0x200 = 0xDE00.
            units += static_cast<char16_t>(0xD7C0 + (letter >> 10));
            units += static_cast<char16_t>(0xDC00 | (letter & 0x3FF));
        }
    }
    return units;
}

std::string Strings::FromUnits(std::u16string_view units) {
    std::string text;
    text.reserve(units.size());
    for (size_t i = 0; i < units.size(); ++i) {
        char32_t letter = units[i];
        // A first half counts only with a second half right behind it, which is then used up too.
        // A lone half goes to AddLetter by itself.
        bool pair = letter >= 0xD800 && letter < 0xDC00 && i + 1 < units.size() && (units[i + 1] & 0xFC00) == 0xDC00;
        if (pair) letter = 0x10000 + ((letter & 0x3FF) << 10 | (units[++i] & 0x3FF));
        AddLetter(text, letter);
    }
    return text;
}

std::vector<std::string_view> Strings::Elements(std::string_view text) {
    // \X matches a letter with all that belongs to it. The pieces, put together in order, give the
    // whole text again.
    static const Regex element("\\X");
    std::vector<std::string_view> elements;
    size_t reached = 0;
    for (const RegexMatch& match : element.All(text)) {
        // Broken bytes lie between the matches.
        if (match.Start() > reached) elements.push_back(text.substr(reached, match.Start() - reached));
        elements.push_back(match.Text());
        reached = match.End();
    }
    if (reached < text.size()) elements.push_back(text.substr(reached));
    return elements;
}

int32_t Strings::Hash(std::string_view text) {
    // One is of the units at even places, the other of those at odd ones.
    uint32_t halves[2] = {5381, 5381};
    size_t place = 0;
    // Goes over units instead of bytes, and a zero unit ends the text early.
    for (char16_t unit : Units(text)) {
        if (unit == 0) break;
        uint32_t& half = halves[place++ % 2];
        // Multiplies first, then applies the xor. The unsigned type matters: these products
        // overflow, which is defined to wrap around only for unsigned numbers.
        half = half * 33 ^ unit;
    }
    return static_cast<int32_t>(halves[0] + halves[1] * 1566083941u);
}

std::string Strings::Lower(std::string_view text) {
    return Mapped(text, LowerLetter);
}
std::string Strings::Upper(std::string_view text) {
    return Mapped(text, UpperLetter);
}

bool Strings::EqualsAnyCase(std::string_view a, std::string_view b) {
    // The lengths cannot be compared beforehand, as the two cases of a letter may take different
    // numbers of bytes.
    while (!a.empty() && !b.empty()) {
        if (LowerLetter(TakeLetter(a)) != LowerLetter(TakeLetter(b))) return false;
    }
    return a.empty() && b.empty();
}

int32_t Strings::CompareNames(std::string_view a, std::string_view b) {
    while (!a.empty() && !b.empty()) {
        char32_t first = LowerLetter(TakeLetter(a)), second = LowerLetter(TakeLetter(b));
        // The order is that of the lower-case code points, not the alphabet of some language.
        if (first != second) return first < second ? -1 : 1;
    }
    // One of them has ended here. If it is `a` alone the result is 0 - 1 = -1, so a beginning
    // sorts before the longer name.
    return static_cast<int32_t>(b.empty()) - static_cast<int32_t>(a.empty());
}

std::string Strings::Repaired(std::string_view bytes) {
    if (IsValidUtf8(bytes)) return std::string(bytes);
    // Mapping each letter to itself is enough: taking the text apart and writing it anew does the
    // repair.
    return Mapped(bytes, [](char32_t letter) { return letter; });
}

std::vector<std::string> Strings::Split(std::string_view text, char separator) {
    std::vector<std::string> parts;
    while (true) {
        size_t end = text.find(separator);
        // There is one part more than there are separators, so an empty text gives one empty part.
        parts.emplace_back(text.substr(0, end));
        if (end == std::string_view::npos) return parts;
        text.remove_prefix(end + 1);
    }
}

std::string Strings::Join(std::string_view separator, std::span<const std::string> parts) {
    std::string joined;
    for (size_t i = 0; i < parts.size(); ++i) {
        if (i > 0) joined += separator;
        joined += parts[i];
    }
    return joined;
}

std::string Strings::Replace(std::string_view text, std::string_view what, std::string_view with) {
    // An empty text would be found at place 0 again and again, without end.
    if (what.empty()) return std::string(text);
    std::string replaced;
    while (true) {
        size_t found = text.find(what);
        replaced += text.substr(0, found);
        if (found == std::string_view::npos) return replaced;
        replaced += with;
        // Goes on behind the match, so what was put in is not searched: "aa" by "b" in "aaa" gives
        // "ba".
        text.remove_prefix(found + what.size());
    }
}

std::string_view Strings::Trim(std::string_view text) {
    while (!text.empty()) {
        std::string_view rest = text;
        if (!IsBlank(TakeLetter(rest))) break;
        text = rest;
    }
    while (!text.empty()) {
        // Steps back over continuation bytes (binary 10xxxxxx) to where the last letter starts;
        // U+3000, for one, is three bytes long.
        size_t last = text.size() - 1;
        while (last > 0 && (text[last] & 0xC0) == 0x80) --last;
        std::string_view letter = text.substr(last);
        // Bytes left over after one letter mean that the end is broken, and broken bytes are not
        // trimmed.
        if (!IsBlank(TakeLetter(letter)) || !letter.empty()) break;
        text = text.substr(0, last);
    }
    return text;
}

std::optional<std::string> Strings::Language(std::string_view culture) {
    std::vector<std::string> parts = Split(culture, '-');
    for (size_t i = 0; i < parts.size(); ++i) {
        // A language comes first, then script, region and the like.
        size_t least = i ? 1 : 2, most = i ? 8 : 3;
        bool fits = parts[i].size() >= least && parts[i].size() <= most;
        // The cast keeps bytes above 127 from being negative, which isalpha does not allow. Digits
        // pass only after the first part; an empty part, as in "ru-", has failed the length test
        // already.
        for (char c : parts[i]) fits = fits && (std::isalpha(static_cast<uint8_t>(c)) || (i && IsDigit(c)));
        if (!fits) return {};
    }
    return Lower(parts[0]);
}

std::optional<int32_t> Strings::ParseInt(std::string_view text) {
    return Whole<int32_t>(text);
}
std::optional<int64_t> Strings::ParseLong(std::string_view text) {
    return Whole<int64_t>(text);
}
std::optional<float> Strings::ParseFloat(std::string_view text) {
    return Fraction<float>(text);
}
std::optional<double> Strings::ParseDouble(std::string_view text) {
    return Fraction<double>(text);
}

std::optional<bool> Strings::ParseBool(std::string_view text) {
    text = Trim(text);
    if (EqualsAnyCase(text, "true")) return true;
    if (EqualsAnyCase(text, "false")) return false;
    return {};
}

} // namespace orvanta
