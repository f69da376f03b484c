#include "ui/text/RtlText.h"

#include "engine/base/text/Regex.h"
#include "engine/base/text/Strings.h"

namespace orvanta {
namespace {

std::string DigitOf(DigitShape shape, int32_t digit) { // U+06F0 and U+0660 onwards
    const char16_t first = shape == DigitShape::Persian ? u'\u06F0' : u'\u0660';
    const char16_t unit = char16_t(first + digit);
    return Strings::FromUnits({&unit, 1});
}

std::string ReplaceAll(std::string text, std::span<const std::pair<std::string_view, std::string_view>> rows) {
    for (const auto& [from, to] : rows) text = Strings::Replace(text, from, to);
    return text;
}

std::string ToLatinDigits(std::string text, DigitShape shape) {
    for (int32_t digit = 0; digit < 10; ++digit)
        text = Strings::Replace(text, DigitOf(shape, digit), std::to_string(digit));
    return Strings::Replace(text, "\u066C", ",");
}

// Marks keep the markup apart from the words around it while those are turned round; brackets change sides.
constexpr std::string_view Mark = "\uE000";

std::string AddMarks(std::string_view text) {
    static const Regex markup("[()]|(?<!color=)#[BGR@YOWgM#&]");
    return markup.Replace(text, [](const RegexMatch& match) {
        const std::string_view found = match.Text();
        const std::string_view shown = found == "(" ? ")" : found == ")" ? "(" : found;
        return std::string(Mark).append(shown).append(Mark);
    });
}

// The digits of a name stay Latin, as in "C4" or "Pilot 4547"; those of an amount such as "x3" don't. Until all others
// have changed, these characters stand for them.
std::string KeptDigit(int32_t digit) {
    const char16_t unit = char16_t(u'\uE010' + digit);
    return Strings::FromUnits({&unit, 1});
}

std::string KeepDigitsOfNames(std::string_view text) {
    static const Regex name("(?!x[0-9])[A-Za-z][A-Za-z_.-]*[0-9][A-Za-z0-9_]*|"
                            "[A-Za-z]{2,} [0-9]+(?![0-9\\x{A0}/%]|[.,][0-9])"),
        digit("[0-9]");
    return name.Replace(text, [](const RegexMatch& found) {
        return digit.Replace(found.Text(), [](const RegexMatch& one) { return KeptDigit(one.Text().front() - '0'); });
    });
}

std::string Reversed(std::string_view text) {
    std::string reversed;
    reversed.reserve(text.size());
    const std::vector<std::string_view> elements = Strings::Elements(text);
    for (auto element = elements.rbegin(); element != elements.rend(); ++element) reversed += *element;
    return reversed;
}

// The blanks around it keep their places, with the punctuation before them. So does what ends a sentence, or a plus.
// A name stays on one line: cut in two, it would begin with its end.
std::string ReversedRun(const RegexMatch& match) {
    constexpr size_t longestName = 24;
    static const Regex parts("^((?:[,.:;!?]*[\\s\\x{A0}]+)*)(.*?)((?:[,.:;!?]*[\\s\\x{A0}]+)*[,.:;!?]*|\\+)$");
    const RegexMatch run = parts.First(match.Text());
    if (!run) return std::string(match.Text());
    std::string turned = Reversed(*run.Group(2));
    if (Strings::Elements(turned).size() <= longestName) turned = Strings::Replace(turned, " ", "\u00A0");
    return std::string(*run.Group(1)) + turned + std::string(*run.Group(3));
}

std::string ReverseLatinSymbols(std::string text) {
    static const Regex halfSpace("<size.+?>[\\s\\x{A0}]</size>"), gap("<space=[\\d.]+em>"),
        indent("<indent.+?>|</indent>"), sprite("<sprite name=(\\S+)>"), digit("[0-9]"),
        fraction("(?<a>#[BGRYO][\\s\\x{E000}]{0,3}(?:[\\s\\x{A0}]?\\d)+[\\s\\x{E000}]{0,3}##|"
                 "<size=[^>]+>(?:[\\s\\x{A0}]?\\d)+</size>)[\\s\\x{E000}]{0,3}"
                 "(?<b>/\\s{0,3}(?:[\\s\\x{A0}]?\\d)+)"),
        latin("(?<!<sprite)(?<!<sprite\\s)(?<!<sprite name=)(?:(?<=[\\s\\x{E000}>])|(?<=[\\x{600}-\\x{6FF}]/)|^)"
              "[^\\x{600}-\\x{6FF}\\x{E000}^#<>()\\r\\n]{2,}"),
        beforeFraction("\\b(?<a>(?:[\\s\\x{A0}]?\\d)+/)[\\s\\x{E000}]{0,3}"
                       "(?<b>#[BGRYOW][\\s\\x{E000}]{0,3}(?:[\\s\\x{A0}]?\\d)+[\\s\\x{E000}]{0,3}##)");
    if (text.empty()) return text;
    text = Strings::Replace(text, "\u066C", "\u060C");
    text = indent.Replace(gap.Replace(halfSpace.Replace(text, "\u00A0"), "\u00A0"), " ");
    // Digits in the names of pictures are marked, and come back as they were.
    text = sprite.Replace(text, [](const RegexMatch& match) { return digit.Replace(match.Text(), "^~$&"); });
    text = fraction.Replace(text, "${b}${a}");
    text = latin.Replace(text, ReversedRun);
    return beforeFraction.Replace(text, "${a}${b}");
}

} // namespace

std::string PrepareRtlText(std::string_view text, DigitShape digits) {
    // Isolated forms that joining leaves behind.
    static constexpr std::pair<std::string_view, std::string_view> afterShaping[] = {
        {"\uFE80", "\u0621"}, {"\uFE78", "'\u064F"}, {"\uFE70", "\u064B\u064F"},
        {"\uFE71", "\u064B"}, {"\uFE7D", "\u0651"},  {"\uFE7C", "\u0651"}};
    // What is added to a number stands on its other side, where its last digit would run into the number's first.
    static const Regex addition("(?<a>\\d)(?<b>#[BGRYO][+-])");
    const std::string apart = addition.Replace(ToLatinDigits(std::string(text), digits), "${a}\u00A0${b}");
    const std::string turned = ReverseLatinSymbols(KeepDigitsOfNames(AddMarks(apart)));
    std::string shaped = ReplaceAll(ShapeArabic(Strings::Replace(turned, Mark, ""), digits), afterShaping);
    for (int32_t digit = 0; digit < 10; ++digit) {
        shaped = Strings::Replace(shaped, "^~" + DigitOf(digits, digit), std::to_string(digit));
        shaped = Strings::Replace(shaped, KeptDigit(digit), std::to_string(digit));
    }
    return shaped;
}

bool IsLatinText(std::string_view text) {
    static const Regex markup("<[^>]*>"), word("[A-Za-z]{3}"),
        fromTheRight("[\\x{590}-\\x{8FF}\\x{FB50}-\\x{FDFF}\\x{FE70}-\\x{FEFC}]");
    const std::string words = markup.Replace(text, "");
    return word.Test(words) && !fromTheRight.Test(words);
}

} // namespace orvanta
