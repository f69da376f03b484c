#pragma once

namespace orvanta {

// What a player has written, for a text that follows markup: there it shows as he has typed it.
std::string AsTyped(std::string_view text);

} // namespace orvanta
