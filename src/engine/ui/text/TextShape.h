// From parsed text to glyphs, lines and places. Shaping is done once for a text; breaking it into lines is cheap and is
// repeated for every size that auto-sizing tries.
#pragma once

#include "engine/ui/text/TextMarkup.h"

namespace orvanta {

class FontAsset;
class FontFace;
class Sprite;

struct TextGlyph {
    // Is none for a sprite or a gap.
    const FontFace* Face = nullptr;
    uint32_t Id = 0;
    // Count shares of the font size.
    float Advance = 0, X = 0, Y = 0;
    // Is the first item that it stands for.
    int32_t Item = 0;
    bool Thickened = false, Slanted = false;
};

// Has one direction and one font, and its glyphs stand in the order in which they are seen.
struct TextRun {
    int32_t FirstItem = 0, EndItem = 0, FirstGlyph = 0, EndGlyph = 0;
    // An odd level runs from right to left.
    uint8_t Level = 0;
};

struct TextLook {
    const FontAsset* Font = nullptr;
    bool Bold = false, Italic = false;
    // The text is shaped already, so characters are set one by one from the right, and nothing is reordered.
    bool Prepared = false;
};

class TextShape {
public:
    void Build(std::string_view text, bool tags, const TextLook& look);

    ParsedText Text;
    std::vector<TextGlyph> Glyphs;
    // They stand in reading order.
    std::vector<TextRun> Runs;
    // There is one for each item, and a ligature's stands at its first one.
    std::vector<float> Advances;
    std::vector<uint8_t> Breaks;
    // They stand by name index, for the names that are sprites.
    std::vector<Sprite*> Sprites;
    // Belong to the text's own font.
    float Ascent = 1, Descent = 0.25f;
    // Characters or sprites are missing, and another font or atlas may bring them.
    bool MissesCharacters = false;

    bool IsBlank(int32_t item) const;
};

struct TextMeasures {
    float Size = 36;
    float Width = std::numeric_limits<float>::infinity();
    bool Wrap = false;
    // Count hundredths of the font size.
    float CharacterSpacing = 0, WordSpacing = 0, LineSpacing = 0, ParagraphSpacing = 0;
};

struct TextLine {
    // Count items, and blanks at the line's end take no room.
    int32_t First = 0, InkEnd = 0, End = 0;
    // The width includes the indent.
    float Indent = 0, Width = 0;
    // Count from the text's top, growing downwards.
    float Top = 0, Baseline = 0, Bottom = 0;
    float Size = 0;
};

struct TextLines {
    std::vector<TextLine> Lines;
    float Width = 0, Height = 0;
    // A word was too long for its line.
    bool CutsWords = false;
};

void BreakLines(const TextShape& shape, const TextMeasures& measures, TextLines& into);

struct PlacedGlyph {
    int32_t Glyph = 0;
    float X = 0, Width = 0;
    bool FromRight = false;
};
void PlaceLine(const TextShape& shape, const TextLine& line, const TextMeasures& measures,
               std::vector<PlacedGlyph>& into);

// The caret before a byte of the source text: from the left end of its line, and which line.
struct CaretPlace {
    int32_t Line = 0;
    float X = 0;
};
CaretPlace FindCaret(const TextShape& shape, const TextLines& lines, const TextMeasures& measures, int32_t source);
int32_t SourceAt(const TextShape& shape, const TextLines& lines, const TextMeasures& measures, int32_t line, float x,
                 int32_t textLength);

} // namespace orvanta
