#pragma once

namespace orvanta {

class CharsFilterHelper { // the characters that the game's font can draw
public:
    static void Initialize();              // once, from the resource "AvailableChars"
    static bool ContainsChar(char16_t ch); // every one while there is no usable list

private:
    static inline bool _initialized = false, _dontFilterChars = false;
    static inline std::unordered_set<char16_t> _availableChars;
};

} // namespace orvanta
