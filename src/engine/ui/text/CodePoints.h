// Whole characters of UTF-8 texts. Broken bytes read as U+FFFD.
#pragma once

namespace orvanta {

char32_t NextCodePoint(std::string_view text, size_t& at);
std::u32string CodePoints(std::string_view text);
void AppendUtf8(std::string& to, char32_t character);

} // namespace orvanta
