#include "engine/ui/text/CodePoints.h"

namespace orvanta {

char32_t NextCodePoint(std::string_view text, size_t& at) {
    const auto first = static_cast<uint8_t>(text[at++]);
    if (first < 0x80) return first;
    const int32_t following = first >= 0xF0 && first < 0xF5 ? 3 : first >= 0xE0 ? 2 : first >= 0xC2 ? 1 : -1;
    if (following < 0 || first >= 0xF5) return 0xFFFD;
    char32_t character = first & (0x3F >> following);
    for (int32_t i = 0; i < following; ++i) {
        if (at >= text.size() || (static_cast<uint8_t>(text[at]) & 0xC0) != 0x80) return 0xFFFD;
        character = character << 6 | (static_cast<uint8_t>(text[at++]) & 0x3F);
    }
    const bool overlong = (following == 2 && character < 0x800) || (following == 3 && character < 0x10000);
    const bool surrogate = character >= 0xD800 && character < 0xE000;
    return overlong || surrogate || character > 0x10FFFF ? 0xFFFD : character;
}

std::u32string CodePoints(std::string_view text) {
    std::u32string characters;
    characters.reserve(text.size());
    for (size_t at = 0; at < text.size();) characters.push_back(NextCodePoint(text, at));
    return characters;
}

void AppendUtf8(std::string& to, char32_t character) {
    if (character < 0x80) {
        to.push_back(static_cast<char>(character));
        return;
    }
    const int32_t following = character < 0x800 ? 1 : character < 0x10000 ? 2 : 3;
    const uint8_t mark = following == 1 ? 0xC0 : following == 2 ? 0xE0 : 0xF0;
    to.push_back(static_cast<char>(mark | character >> (6 * following)));
    for (int32_t i = following - 1; i >= 0; --i) to.push_back(static_cast<char>(0x80 | (character >> (6 * i) & 0x3F)));
}

} // namespace orvanta
