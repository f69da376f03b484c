/*
 * Reads, writes and checks UTF-8 one letter at a time. TakeLetter shortens the view it is given,
 * and IsValidUtf8 calls it until nothing is left, after a quick way out for plain ASCII.
 */
#include "engine/base/text/Utf8.h"

namespace orvanta {

namespace {

bool IsAscii(std::string_view text) {
    uint64_t bits = 0;
    size_t i = 0;
    for (; i + 8 <= text.size(); i += 8) {
        uint64_t eight;
        std::memcpy(&eight, text.data() + i, 8);
        bits |= eight;
    }
    for (; i < text.size(); ++i) bits |= static_cast<uint8_t>(text[i]);
    // ASCII bytes have a clear top bit. The mask tests that bit in all eight places, so byte order
    // does not matter, and the tail bytes land in the lowest place.
    return (bits & 0x8080808080808080) == 0;
}

struct Lead { // what the first byte of a letter says: how many follow, and the limits of the second one
    int following;
    uint8_t low = 0x80, high = 0xBF;
};

// The narrower limits keep out letters written longer than needed (after E0 and F0), surrogates
// (after ED) and values above 10FFFF (after F4). C0, C1 and F5 upwards start nothing.
Lead LeadOf(uint8_t first) {
    if (first >= 0xC2 && first <= 0xDF) return {1};
    if (first >= 0xE0 && first <= 0xEF) {
        return {2, static_cast<uint8_t>(first == 0xE0 ? 0xA0 : 0x80),
                static_cast<uint8_t>(first == 0xED ? 0x9F : 0xBF)};
    }
    if (first >= 0xF0 && first <= 0xF4) {
        return {3, static_cast<uint8_t>(first == 0xF0 ? 0x90 : 0x80),
                static_cast<uint8_t>(first == 0xF4 ? 0x8F : 0xBF)};
    }
    return {0};
}

} // namespace

char32_t TakeLetter(std::string_view& text) {
    uint8_t first = static_cast<uint8_t>(text[0]);
    text.remove_prefix(1);
    if (first < 0x80) return first;
    Lead lead = LeadOf(first);
    if (lead.following == 0) return brokenLetter;
    // D0 96: D0 & 1F is 10, shifted by six it is 400, and with 16 from the second byte it makes
    // 416 (all hex).
    char32_t letter = first & (0x3F >> lead.following);
    for (int i = 0; i < lead.following; ++i) {
        uint8_t next = text.empty() ? 0 : static_cast<uint8_t>(text[0]);
        // The byte that does not fit stays in the text, so the next call starts with it. A text
        // that ends too early counts as a 0 byte and fails here too.
        if (next < (i ? 0x80 : lead.low) || next > (i ? 0xBF : lead.high)) return brokenLetter;
        letter = letter << 6 | (next & 0x3F);
        text.remove_prefix(1);
    }
    return letter;
}

void AddLetter(std::string& text, char32_t letter) {
    if (letter > 0x10FFFF || (letter >= 0xD800 && letter < 0xE000)) letter = brokenLetter;
    if (letter < 0x80) {
        text += static_cast<char>(letter);
        return;
    }
    int following = letter < 0x800 ? 1 : letter < 0x10000 ? 2 : 3;
    // The shifted FF00 gives the mark of the first byte: C0, E0 or F0 for one, two or three
    // following bytes.
    text += static_cast<char>((0xFF00 >> (following + 1) & 0xFF) | letter >> (6 * following));
    while (following-- > 0) text += static_cast<char>(0x80 | (letter >> (6 * following) & 0x3F));
}

bool IsValidUtf8(std::string_view text) {
    if (IsAscii(text)) return true;
    while (!text.empty()) {
        const char* start = text.data();
        // U+FFFD is a letter like others when it was written as one, in three bytes.
        if (TakeLetter(text) == brokenLetter &&
            !(text.data() - start == 3 && std::memcmp(start, "\xEF\xBF\xBD", 3) == 0)) {
            return false;
        }
    }
    return true;
}

} // namespace orvanta
