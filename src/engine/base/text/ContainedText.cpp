/*
 * Decides whether a text can stand inside another without its marks affecting what follows. If its
 * tags and spans all close, no literal form is made; otherwise one is built in which each mark
 * character is parted from its successor.
 */
#include "engine/base/text/ContainedText.h"

namespace orvanta {

static bool IsLetter(std::string_view text, size_t place) {
    // The cast matters: std::isalpha is undefined for negative values. Bytes from 0x80 up, as in
    // UTF-8 letters beyond ASCII, count as letters.
    return place < text.size() && (std::isalpha(uint8_t(text[place])) || uint8_t(text[place]) >= 0x80);
}

static bool StandsAlone(std::string_view tag) {
    return tag.starts_with("<sprite") || tag.starts_with("<space");
}

// Tags are "<size=20>" and "</size>", spans "#R", "#@" or "#&" and "##".
static bool ClosesItsMarks(std::string_view text) {
    int32_t tags = 0, spans = 0;
    for (size_t at = text.find_first_of("<#"); at != std::string_view::npos; at = text.find_first_of("<#", at + 1)) {
        if (at + 1 == text.size()) return false; // What follows would make a mark of it.
        const char next = text[at + 1];
        if (text[at] == '#' && next == '#') {
            // Closing before opening fails at once, even if the total would come out at zero.
            if (--spans < 0) return false;
            ++at;
        } else if (text[at] == '#') {
            spans += IsLetter(text, at + 1) || next == '_' || next == '@' || next == '&';
        } else if (next == '/' || IsLetter(text, at + 1)) {
            if (!StandsAlone(text.substr(at))) tags += next == '/' ? -1 : 1;
            const size_t end = text.find('>', at);
            if (tags < 0 || end == std::string_view::npos) return false;
            // Skips the inside of the tag, so the # in "<color=#FF0000>" does not count as the
            // start of a span.
            at = end;
        }
    }
    return tags == 0 && spans == 0;
}

ContainedText::ContainedText(std::string_view text) : _text(text) {
    if (ClosesItsMarks(text)) return;
    for (const char character : text) {
        _literal += character;
        if (character == '<' || character == '#') _literal += "\uFEFF";
    }
}

} // namespace orvanta
