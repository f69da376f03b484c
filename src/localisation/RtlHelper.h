#pragma once

namespace orvanta {

class Text;

class RtlHelper {
public:
    // Broken into lines as the style wraps it in its own rectangle, each with a line break at its end; a text that fits
    // on one line comes back as it is. The style keeps its text, but no longer wraps.
    static std::string WordWrap(std::string_view text, Text& style);
};

// Is a piece of a mirrored text, with the signs around it.
struct RtlBlock {
    std::string SpecSymolsLeftValue, SpecSymolsRightValue;
    std::string Value;
    int32_t StartIndex = -1;

    // Letters stay whole.
    static std::string ReverseString(std::string_view text);
};

} // namespace orvanta
