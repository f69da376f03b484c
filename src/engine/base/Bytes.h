#pragma once

namespace orvanta {

using Bytes = std::vector<uint8_t>;
using BytesView = std::span<const uint8_t>;

// Writes lower-case digits.
std::string ToHex(BytesView data);
// Reads either case, and gives none when the text is no hex.
std::optional<Bytes> FromHex(std::string_view text);
// Uses the standard alphabet, with padding.
std::string ToBase64(BytesView data);
// Skips white space; the rest must be exact.
std::optional<Bytes> FromBase64(std::string_view text);

} // namespace orvanta
