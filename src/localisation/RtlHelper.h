#pragma once

namespace orvanta {

class Text;

class RtlHelper {
public:
    // Broken into lines as the style wraps it in its own rectangle, each with a line break at its end; a text that fits
    // on one line comes back as it is. The style keeps its text, but no longer wraps.
    static std::string WordWrap(std::string_view text, Text& style);
};

struct RtlBlock { // a piece of a mirrored text, with the signs around it
    std::string SpecSymolsLeftValue, SpecSymolsRightValue;
    std::string Value;
    int32_t StartIndex = -1;

    static std::string ReverseString(std::string_view text); // letters stay whole
};

} // namespace orvanta
