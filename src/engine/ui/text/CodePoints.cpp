/*
 * Reads and writes UTF-8 through the engine's own letter functions.
 */
#include "engine/ui/text/CodePoints.h"

#include "engine/base/text/Utf8.h"

namespace orvanta {

char32_t NextCodePoint(std::string_view text, size_t& at) {
    // TakeLetter shortens the view, so the length that is left gives the new offset.
    std::string_view rest = text.substr(at);
    const char32_t character = TakeLetter(rest);
    at = text.size() - rest.size();
    return character;
}

std::u32string CodePoints(std::string_view text) {
    std::u32string characters;
    // No character takes less than a byte.
    characters.reserve(text.size());
    while (!text.empty()) characters.push_back(TakeLetter(text));
    return characters;
}

void AppendUtf8(std::string& to, char32_t character) {
    AddLetter(to, character);
}

} // namespace orvanta
