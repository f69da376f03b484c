/*
 * Turns bytes into hex or base64 text and back. The writers reserve the exact length of their
 * result, while the readers give no value at all as soon as a character or the length does not
 * fit, so a caller never gets half an answer. The base64 reader looks letters up in a table built
 * at compile time from the writer's own alphabet, which keeps both directions in step.
 */
#include "engine/base/Bytes.h"

namespace orvanta {

namespace {

constexpr std::string_view hexDigits = "0123456789abcdef";
constexpr std::string_view alphabet = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

// Turns an alphabet around: the index is a character, the value its place, -1 a character that is
// not in it. The cast to uint8_t matters where char is signed, as a character above 127 would
// index below zero.
constexpr std::array<int8_t, 256> Places(std::string_view digits) {
    std::array<int8_t, 256> places;
    places.fill(-1);
    for (size_t i = 0; i < digits.size(); ++i) places[static_cast<uint8_t>(digits[i])] = static_cast<int8_t>(i);
    return places;
}

constexpr auto sextets = Places(alphabet);

int HexDigit(char c) {
    if (c >= '0' && c <= '9') return c - '0';
    if (c >= 'a' && c <= 'f') return c - 'a' + 10;
    if (c >= 'A' && c <= 'F') return c - 'A' + 10;
    return -1;
}

bool IsSpace(char c) {
    return c == ' ' || c == '\t' || c == '\r' || c == '\n';
}

} // namespace

std::string ToHex(BytesView data) {
    std::string text;
    text.reserve(data.size() * 2);
    for (uint8_t byte : data) {
        text += hexDigits[byte >> 4];
        text += hexDigits[byte & 15];
    }
    return text;
}

std::optional<Bytes> FromHex(std::string_view text) {
    if (text.size() % 2) return {};
    Bytes data(text.size() / 2);
    for (size_t i = 0; i < data.size(); ++i) {
        int high = HexDigit(text[i * 2]), low = HexDigit(text[i * 2 + 1]);
        if (high < 0 || low < 0) return {};
        data[i] = static_cast<uint8_t>(high * 16 + low);
    }
    return data;
}

std::string ToBase64(BytesView data) {
    std::string text;
    text.reserve((data.size() + 2) / 3 * 4);
    for (size_t i = 0; i < data.size(); i += 3) {
        size_t left = data.size() - i;
        // Missing bytes count as zero bits. A lone "f" is 0x66, so `three` is 0x660000; its
        // sextets 25 and 32 give "Zg", and "==" stands for the two absent bytes.
        uint32_t three = data[i] << 16 | (left > 1 ? data[i + 1] << 8 : 0) | (left > 2 ? data[i + 2] : 0);
        text += alphabet[three >> 18];
        text += alphabet[three >> 12 & 63];
        text += left > 1 ? alphabet[three >> 6 & 63] : '=';
        text += left > 2 ? alphabet[three & 63] : '=';
    }
    return text;
}

std::optional<Bytes> FromBase64(std::string_view text) {
    Bytes data;
    data.reserve(text.size() / 4 * 3);
    uint32_t four = 0;
    int letters = 0, padding = 0;
    for (char c : text) {
        if (IsSpace(c)) continue;
        int sextet = sextets[static_cast<uint8_t>(c)];
        // Padding fills the group with zero bits and is counted. Once one '=' was seen, another
        // letter ends the reading, so two padded texts in a row are refused.
        if (c == '=')
            ++padding, sextet = 0;
        else if (sextet < 0 || padding > 0)
            return {};
        four = four << 6 | static_cast<uint32_t>(sextet);
        if (++letters % 4) continue;
        if (padding > 2) return {};
        // Each '=' takes one byte off the group: "Zm8=" gives two bytes, "Zg==" one.
        for (int i = 0; i < 3 - padding; ++i) data.push_back(static_cast<uint8_t>(four >> (16 - 8 * i)));
        four = 0;
    }
    if (letters % 4 || padding > 2) return {};
    return data;
}

} // namespace orvanta
