#pragma once

namespace orvanta {

using Bytes = std::vector<uint8_t>;
using BytesView = std::span<const uint8_t>;

std::string ToHex(BytesView data);                      // lower case
std::optional<Bytes> FromHex(std::string_view text);    // either case; none when it is no hex
std::string ToBase64(BytesView data);                   // standard alphabet, with padding
std::optional<Bytes> FromBase64(std::string_view text); // white space is skipped, the rest must be exact

} // namespace orvanta
