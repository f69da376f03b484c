#pragma once

namespace orvanta {

constexpr char32_t brokenLetter = 0xFFFD;

// Takes the first letter off a text that is not empty. Broken bytes give U+FFFD, one for each piece that no letter
// can start with.
char32_t TakeLetter(std::string_view& text);
void AddLetter(std::string& text, char32_t letter); // U+FFFD for what is no letter
bool IsValidUtf8(std::string_view text);

} // namespace orvanta
