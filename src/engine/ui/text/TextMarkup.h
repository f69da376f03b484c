// A text taken apart: its characters, inline sprites and gaps, and how each of them looks.
#pragma once

#include "engine/base/Maths.h"

namespace orvanta {

struct TextLength {
    enum class Unit : uint8_t { Units, Em, Percent };
    float Value = 0;
    Unit In = Unit::Units;
    float Resolve(float fontSize, float width) const;
    bool operator==(const TextLength&) const = default;
};

struct TextSpan {
    float SizeShare = 1, SizeFixed = 0; // of the size that the whole text has
    float Rotation = 0;                 // degrees, of each character about its middle
    TextLength Indent;
    int32_t Gradient = -1; // in ParsedText::Names
    Color32 Tint;
    bool HasTint = false, Bold = false, Italic = false;
    float Size(float textSize) const;
    bool operator==(const TextSpan&) const;
};

enum class TextItemKind : uint8_t { Character, Sprite, Gap };

struct TextItem {
    char32_t Character = 0;
    int32_t Source = 0; // first byte in the text
    int32_t Extra = -1; // of a sprite its name, of a gap its length
    uint16_t Span = 0;
    TextItemKind Kind = TextItemKind::Character;
};

struct ParsedText {
    std::vector<TextItem> Items;
    std::vector<TextSpan> Spans;
    std::vector<std::string> Names;
    std::vector<TextLength> Gaps;
    void Clear();
};

std::optional<Color32> ParseColor(std::string_view value); // "#1E90FF", "#1E90FF80" or a name; none: it is no colour

// Nothing in a text can fail: what is no known tag is shown as typed. Without `tags` all of it is.
void ParseMarkup(std::string_view text, bool tags, ParsedText& into);

} // namespace orvanta
