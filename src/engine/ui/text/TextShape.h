// From parsed text to glyphs, lines and places. Shaping is done once for a text; breaking it into lines is cheap and is
// repeated for every size that auto-sizing tries.
#pragma once

#include "engine/ui/text/TextMarkup.h"

namespace orvanta {

class FontAsset;
class FontFace;
class Sprite;

struct TextGlyph {
    const FontFace* Face = nullptr; // none: a sprite or a gap
    uint32_t Id = 0;
    float Advance = 0, X = 0, Y = 0; // in shares of the font size
    int32_t Item = 0;                // the first one that it stands for
    bool Thickened = false, Slanted = false;
};

struct TextRun { // one direction, one font; the glyphs in the order in which they are seen
    int32_t FirstItem = 0, EndItem = 0, FirstGlyph = 0, EndGlyph = 0;
    uint8_t Level = 0; // odd: from right to left
};

struct TextLook {
    const FontAsset* Font = nullptr;
    bool Bold = false, Italic = false;
    bool Prepared = false; // shaped already: characters are set one by one from the right, nothing is reordered
};

class TextShape {
public:
    void Build(std::string_view text, bool tags, const TextLook& look);

    ParsedText Text;
    std::vector<TextGlyph> Glyphs;
    std::vector<TextRun> Runs;         // in reading order
    std::vector<float> Advances;       // of each item; a ligature's stands at its first one
    std::vector<uint8_t> Breaks;       // a line may begin with this item
    std::vector<Sprite*> Sprites;      // by name index, for the names that are sprites
    float Ascent = 1, Descent = 0.25f; // of the text's own font
    bool MissesCharacters = false;     // or sprites: another font or atlas may bring them

    bool IsBlank(int32_t item) const;
};

struct TextMeasures {
    float Size = 36;
    float Width = std::numeric_limits<float>::infinity();
    bool Wrap = false;
    float CharacterSpacing = 0, WordSpacing = 0, LineSpacing = 0, ParagraphSpacing = 0; // hundredths of the font size
};

struct TextLine {
    int32_t First = 0, InkEnd = 0, End = 0;  // items; blanks at the line's end take no room
    float Indent = 0, Width = 0;             // the width includes the indent
    float Top = 0, Baseline = 0, Bottom = 0; // from the text's top, growing downwards
    float Size = 0;                          // the largest font size in it
};

struct TextLines {
    std::vector<TextLine> Lines;
    float Width = 0, Height = 0;
    bool CutsWords = false; // a word was too long for its line
};

void BreakLines(const TextShape& shape, const TextMeasures& measures, TextLines& into);

struct PlacedGlyph {
    int32_t Glyph = 0;
    float X = 0, Width = 0; // from the line's left end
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
