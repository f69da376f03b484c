/*
 * Swaps Arabic letters for their joined forms and digits for the wanted shape, while tags keep
 * their place. The text is split into tags and letters, FriBidi joins the letters as one string,
 * and a second pass merges both again. That pass counts through the letters in step with the text,
 * so joining must not change their number.
 */
#include "engine/ui/text/ArabicShaper.h"

#include "engine/ui/text/CodePoints.h"

#include <fribidi.h>

namespace orvanta {
namespace {

// Where a tag that starts here ends (one past its '>'), or 0: a lone '<' is text.
size_t EndOfTag(const std::u32string& text, size_t start) {
    // Only '/' or a Latin letter opens a tag, so "<3" stays text. The unsigned difference is huge
    // for characters before 'a'.
    if (start + 1 >= text.size() || !(text[start + 1] == '/' || (text[start + 1] | 32) - U'a' < 26u)) return 0;
    for (size_t i = start + 1; i < text.size() && text[i] != '<' && text[i] != '\n'; ++i)
        if (text[i] == '>') return i + 1;
    return 0;
}

char32_t ShapedDigit(char32_t character, DigitShape digits) {
    // Unsigned subtraction wraps round, so a character below a range exceeds 9 as well. U+0663
    // gives 3 at the second try, which becomes U+06F3 in the Persian shape.
    char32_t value = character - U'0';
    if (value > 9) value = character - 0x660;
    if (value > 9) value = character - 0x6F0;
    if (value > 9) return character;
    return value + (digits == DigitShape::Arabic ? 0x660 : digits == DigitShape::Persian ? 0x6F0 : U'0');
}

void JoinLetters(std::u32string& letters) {
    const auto count = static_cast<FriBidiStrIndex>(letters.size());
    std::vector<FriBidiChar> characters(letters.begin(), letters.end());
    std::vector<FriBidiCharType> types(letters.size());
    // Level 1 is right to left, here for the whole string.
    std::vector<FriBidiLevel> levels(letters.size(), 1);
    std::vector<FriBidiArabicProp> joins(letters.size());
    fribidi_get_bidi_types(characters.data(), count, types.data());
    fribidi_get_joining_types(characters.data(), count, joins.data());
    fribidi_join_arabic(types.data(), count, levels.data(), joins.data());
    fribidi_shape_arabic(FRIBIDI_FLAG_SHAPE_ARAB_PRES | FRIBIDI_FLAG_SHAPE_ARAB_LIGA, levels.data(), count,
                         joins.data(), characters.data());
    letters.assign(characters.begin(), characters.end());
}

} // namespace

std::string ShapeArabic(std::string_view logicalText, DigitShape digits) {
    const std::u32string text = CodePoints(logicalText);
    std::vector<bool> inTag(text.size());
    std::u32string letters; // without tags, so that a word joins across a colour span
    for (size_t i = 0; i < text.size(); ++i) {
        if (const size_t end = text[i] == '<' ? EndOfTag(text, i) : 0) {
            std::fill(inTag.begin() + i, inTag.begin() + end, true);
            i = end - 1;
        } else {
            letters.push_back(text[i]);
        }
    }
    JoinLetters(letters);

    std::string shaped;
    // Arabic letters take two bytes in UTF-8, their joined forms three.
    shaped.reserve(logicalText.size() + logicalText.size() / 2);
    size_t next = 0;
    for (size_t i = 0; i < text.size(); ++i) {
        const bool marked = i >= 2 && text[i - 2] == '^' && text[i - 1] == '~';
        const char32_t character = inTag[i] ? text[i] : letters[next++];
        if (!inTag[i] && character == FRIBIDI_CHAR_FILL && text[i] != FRIBIDI_CHAR_FILL)
            continue; // the second half of a ligature
        AppendUtf8(shaped, inTag[i] && !marked ? character : ShapedDigit(character, digits));
    }
    return shaped;
}

} // namespace orvanta
