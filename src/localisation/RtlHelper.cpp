/*
 * Breaks a text into the lines that a Text would show, and reverses texts letter by letter.
 * WordWrap lends the text to the style, asks for the caret's height at each letter, gives the
 * former text back and then cuts at the places found. Places count bytes, while the steps go by
 * whole letters.
 */
#include "localisation/RtlHelper.h"

#include "engine/base/text/Strings.h"
#include "engine/ui/text/Text.h"

namespace orvanta {

std::string RtlHelper::WordWrap(std::string_view text, Text& style) {
    const std::string former = style.GetText();
    style.SetText(text);
    style.SetWordWrap(true);
    std::vector<size_t> starts; // of all lines but the first
    float line = style.CaretAt(0, 0).y;
    size_t place = 0;
    for (const std::string_view letter : Strings::Elements(text)) {
        const float y = style.CaretAt(static_cast<int32_t>(place), 0).y;
        // Height falls from line to line, so a lower caret means that this letter begins a new
        // one.
        if (y < line) {
            starts.push_back(place);
            line = y;
        }
        place += letter.size();
    }
    style.SetWordWrap(false);
    style.SetText(former);
    if (starts.empty()) return std::string(text);

    std::string wrapped;
    size_t start = 0;
    starts.push_back(text.size());
    for (const size_t end : starts) {
        // "a\nb" is cut before "b", so the first piece still holds its own break; removing it
        // leaves one per line.
        wrapped += Strings::Replace(text.substr(start, end - start), "\n", "") + "\n";
        start = end;
    }
    return wrapped;
}

std::string RtlBlock::ReverseString(std::string_view text) {
    std::string reversed;
    const std::vector<std::string_view> letters = Strings::Elements(text);
    for (auto letter = letters.rbegin(); letter != letters.rend(); ++letter) reversed += *letter;
    return reversed;
}

} // namespace orvanta
