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
    // The share is that of the size that the whole text has.
    float SizeShare = 1, SizeFixed = 0;
    // Turns each character about its middle, in degrees.
    float Rotation = 0;
    TextLength Indent;
    // Is an index in ParsedText::Names.
    int32_t Gradient = -1;
    Color32 Tint;
    bool HasTint = false, Bold = false, Italic = false;
    float Size(float textSize) const;
    bool operator==(const TextSpan&) const;
};

enum class TextItemKind : uint8_t { Character, Sprite, Gap };

struct TextItem {
    char32_t Character = 0;
    // Is the first byte in the text.
    int32_t Source = 0;
    // Stands for the name of a sprite, and for the length of a gap.
    int32_t Extra = -1;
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

// Takes "#1E90FF", "#1E90FF80" or a name, and gives none when it is no colour.
std::optional<Color32> ParseColor(std::string_view value);

// Nothing in a text can fail: what is no known tag is shown as typed. Without `tags` all of it is.
void ParseMarkup(std::string_view text, bool tags, ParsedText& into);

} // namespace orvanta
