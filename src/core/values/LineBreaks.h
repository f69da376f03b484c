#pragma once

namespace orvanta {

// Line breaks become spaces, and tabs go.
std::string OnOneLine(std::string_view text);

} // namespace orvanta
