#pragma once

namespace orvanta {

// Knows the characters that the game's font can draw.
class CharsFilterHelper {
public:
    // It is called once, and reads the resource "AvailableChars".
    static void Initialize();
    // Every character counts while there is no usable list.
    static bool ContainsChar(char16_t ch);

private:
    static inline bool _initialized = false, _dontFilterChars = false;
    static inline std::unordered_set<char16_t> _availableChars;
};

} // namespace orvanta
