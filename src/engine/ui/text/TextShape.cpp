/*
 * Shapes a marked-up text into glyphs with HarfBuzz and FriBidi, breaks it into lines and places
 * the glyphs of a line. Build parses the text, finds its sprites and lets Shaping fill the glyphs,
 * runs, advances and possible breaks, in shares of the font size. BreakLines measures these for a
 * given size and width, so that another width needs no new shaping. PlaceLine puts the runs of one
 * line in order from left to right, and FindCaret and SourceAt use it to go between bytes of the
 * text and places on a line.
 */
#include "engine/ui/text/TextShape.h"

#include "engine/draw/Sprite.h"
#include "engine/ui/text/FontAsset.h"
#include "engine/ui/text/FontFace.h"

#include <fribidi.h>
#include <hb.h>

namespace orvanta {
namespace {

// Whether a character belongs to the one before it: a joiner, a variation selector or a mark. No
// line may begin with one, and AddPrepared keeps it in one cluster with its base.
bool IsCombining(char32_t character) {
    if (character < 0x300) return false;
    if (character == 0x200D || (character >= 0xFE00 && character <= 0xFE0F)) return true;
    const hb_unicode_general_category_t kind = hb_unicode_general_category(hb_unicode_funcs_get_default(), character);
    return kind == HB_UNICODE_GENERAL_CATEGORY_NON_SPACING_MARK || kind == HB_UNICODE_GENERAL_CATEGORY_ENCLOSING_MARK ||
           kind == HB_UNICODE_GENERAL_CATEGORY_SPACING_MARK;
}

// For these FontFor looks for no other font, and both ways of shaping give them no face and no
// advance.
bool IsInvisible(char32_t character) {
    return (character >= 0x200B && character <= 0x200F) || (character >= 0x202A && character <= 0x202E) ||
           (character >= 0x2060 && character <= 0x2069) || (character >= 0xFE00 && character <= 0xFE0F);
}

// Characters between which Chinese and Japanese may break.
bool IsIdeograph(char32_t c) {
    return (c >= 0x2E80 && c <= 0x9FFF) || (c >= 0xF900 && c <= 0xFAFF) || (c >= 0xFF00 && c <= 0xFFEF) ||
           (c >= 0x20000 && c <= 0x3FFFF);
}
bool MayNotBegin(char32_t c) {
    constexpr std::u32string_view closing =
        U"!%),.:;?]}¢°’”†‡›℃∶、。々〉》」』】〕〗〙〛ーぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮ"
        U"・！％），．：；？］｝｠｡｣､･～…‥»";
    return closing.find(c) != std::u32string_view::npos;
}
bool MayNotEnd(char32_t c) {
    constexpr std::u32string_view opening = U"([{£¥‘“‵〈《「『【〔〖〘〝（［｛｟｢«";
    return opening.find(c) != std::u32string_view::npos;
}

// Whether a line may end after the first character and the next begin with the second. The order
// of the checks matters: a blank allows the break whatever follows, then punctuation forbids it,
// and only then do ideographs allow it.
bool BreaksBetween(char32_t before, char32_t after) {
    if (before == ' ' || before == 0x200B || before == 0x3000 ||
        (before >= 0x2000 && before <= 0x200A && before != 0x2007))
        return true;
    if (MayNotBegin(after) || MayNotEnd(before)) return false;
    // An ideograph on either side is enough, so a break may also fall between a Latin word and a
    // Chinese one. A no-break space or a word joiner prevents it.
    if (IsIdeograph(before) || IsIdeograph(after))
        return before != 0xA0 && after != 0xA0 && before != 0x2060 && after != 0x2060;
    return false;
}

// Compares what forces a new run. Colour, gradient and indent are left out, since PlaceLine looks
// up the span of each glyph's own item, so they may change within a run.
bool ShapesAlike(const TextSpan& a, const TextSpan& b) {
    return a.SizeShare == b.SizeShare && a.SizeFixed == b.SizeFixed && a.Bold == b.Bold && a.Italic == b.Italic &&
           a.Rotation == b.Rotation;
}

class Shaping {
public:
    // Copies the characters so that each has the same index as its item. Shaping relies on this
    // when it turns HarfBuzz clusters back into items.
    Shaping(TextShape& shape, const TextLook& look) : _shape(shape), _look(look), _items(shape.Text.Items) {
        _characters.reserve(_items.size());
        for (const TextItem& item : _items) _characters.push_back(item.Character);
    }

    void Run() {
        _shape.Advances.assign(_items.size(), 0);
        _shape.Breaks.assign(_items.size(), 0);
        _shape.Glyphs.reserve(_items.size());
        FindBreaks();
        const auto count = static_cast<int32_t>(_items.size());
        for (int32_t start = 0; start < count;) {
            int32_t end = start;
            while (end < count && _characters[end] != '\n') ++end;
            if (_look.Prepared)
                AddPrepared(start, end);
            else
                AddParagraph(start, end);
            // The line break belongs to no paragraph, so it gets no glyph and no run, and its
            // advance stays 0.
            start = end + 1;
        }
        // A ligature gives its whole advance to the first item of its cluster, and the others keep
        // 0. Line breaking takes that 0 as a sign not to cut there.
        for (size_t i = 0; i < _shape.Glyphs.size(); ++i)
            _shape.Advances[_shape.Glyphs[i].Item] += _shape.Glyphs[i].Advance;
    }

private:
    struct Font {
        FontAsset::StyledFace Style;
        bool Missing = false;
    };

    // An entry says that a line may begin with this item, so the first one stays 0. A hyphen
    // allows a break only between characters that come after '9': "well-known" may break behind
    // it, "10-20" and " -5" may not.
    void FindBreaks() {
        for (size_t i = 1; i < _items.size(); ++i)
            _shape.Breaks[i] =
                !IsCombining(_characters[i]) &&
                (BreaksBetween(_characters[i - 1], _characters[i]) ||
                 (i > 1 && _characters[i - 1] == '-' && _characters[i - 2] > '9' && _characters[i] > '9'));
    }

    FontAsset::StyledFace FontFor(int32_t item) {
        const TextSpan& span = _shape.Text.Spans[_items[item].Span];
        const bool bold = _look.Bold || span.Bold, italic = _look.Italic || span.Italic;
        const char32_t character = _characters[item];
        const FontAsset::StyledFace own = _look.Font->StyleFor(bold, italic);
        // ASCII and invisible characters stay with the text's own font without a look at its
        // glyphs. Others go to a fallback only if the own font lacks them.
        if (character < 0x80 || IsInvisible(character) || (own.Face && own.Face->Glyph(character))) return own;
        const FontAsset::StyledFace other = FontAsset::FallbackFor(character, bold, italic);
        _shape.MissesCharacters = _shape.MissesCharacters || !other.Face;
        // If no font has the character, the own one is still used, and the shape remembers that
        // something is missing.
        return other.Face ? other : own;
    }

    // Cuts a paragraph into runs that HarfBuzz can shape in one go, each with one font, direction,
    // script and size. A run is added when the first item that no longer fits is met, and the last
    // one after the loop.
    void AddParagraph(int32_t start, int32_t end) {
        _levels.assign(end - start, 0);
        // Nothing below 0x590 is written from right to left, so for such text all levels stay 0
        // and FriBidi is not asked.
        if (std::any_of(_characters.begin() + start, _characters.begin() + end, [](char32_t c) { return c >= 0x590; }))
            FindLevels(start, end);
        hb_script_t script = HB_SCRIPT_COMMON;
        FontAsset::StyledFace font;
        int32_t runStart = start;
        for (int32_t i = start; i < end; ++i) {
            const hb_script_t own = hb_unicode_script(hb_unicode_funcs_get_default(), _characters[i]);
            const bool neutral = own == HB_SCRIPT_COMMON || own == HB_SCRIPT_INHERITED || own == HB_SCRIPT_UNKNOWN;
            // A mark stays in the font of its base if that has it, since another font would split
            // the run between the two.
            const bool follows =
                i > runStart && IsCombining(_characters[i]) && font.Face && font.Face->Glyph(_characters[i]);
            const FontAsset::StyledFace wanted = follows ? font : FontFor(i);
            // Sprites and gaps stand alone, because the item on either side is checked. Characters
            // without a script of their own join the run they are in: with one font throughout,
            // "«Привет hello»" becomes "«Привет " and "hello»".
            const bool changes =
                i > runStart &&
                (_items[i].Kind != TextItemKind::Character || _items[i - 1].Kind != TextItemKind::Character ||
                 !(wanted == font) || _levels[i - start] != _levels[i - 1 - start] ||
                 (!neutral && script != HB_SCRIPT_COMMON && own != script) ||
                 !ShapesAlike(_shape.Text.Spans[_items[i].Span], _shape.Text.Spans[_items[i - 1].Span]));
            if (changes) {
                AddRun(runStart, i, _levels[runStart - start], font, script, start, end);
                runStart = i;
                script = HB_SCRIPT_COMMON;
            }
            // Set only after AddRun, which still needs the font and script of the run that has
            // just ended.
            font = wanted;
            if (!neutral) script = own;
        }
        if (runStart < end) AddRun(runStart, end, _levels[runStart - start], font, script, start, end);
    }

    void FindLevels(int32_t start, int32_t end) {
        const int32_t count = end - start;
        const auto* text = reinterpret_cast<const FriBidiChar*>(_characters.data() + start);
        std::vector<FriBidiCharType> types(count);
        std::vector<FriBidiBracketType> brackets(count);
        std::vector<FriBidiLevel> levels(count);
        fribidi_get_bidi_types(text, count, types.data());
        fribidi_get_bracket_types(text, count, types.data(), brackets.data());
        // The first character with a clear direction decides for the paragraph; without one it
        // runs from left to right.
        FriBidiParType direction = FRIBIDI_PAR_WLTR;
        // On failure the zeros set by AddParagraph remain, and the paragraph is laid out from left
        // to right.
        if (!fribidi_get_par_embedding_levels_ex(types.data(), brackets.data(), count, &direction, levels.data()))
            return;
        _levels.assign(levels.begin(), levels.end());
    }

    void AddRun(int32_t first, int32_t end, uint8_t level, const FontAsset::StyledFace& font, hb_script_t script,
                int32_t textStart, int32_t textEnd) {
        const auto firstGlyph = static_cast<int32_t>(_shape.Glyphs.size());
        if (_items[first].Kind != TextItemKind::Character)
            AddThing(first);
        else if (font.Face)
            ShapeRun(first, end, level, font, script, textStart, textEnd);
        // Added even when the font has no face. The run then has no glyphs but still covers its
        // items.
        _shape.Runs.push_back({first, end, firstGlyph, static_cast<int32_t>(_shape.Glyphs.size()), level});
    }

    // Stands for a sprite or gap with a single glyph. A sprite's advance is its width divided by
    // its height, so 64 by 32 pixels take up twice the font size. A gap is measured later by
    // WidthOf, because its length may depend on the line's width.
    void AddThing(int32_t item) {
        TextGlyph glyph;
        glyph.Item = item;
        if (_items[item].Kind == TextItemKind::Sprite)
            if (const Sprite* sprite = _shape.Sprites[_items[item].Extra];
                sprite && sprite->Settings().Pixels.height > 0)
                glyph.Advance = sprite->Settings().Pixels.width / sprite->Settings().Pixels.height;
        _shape.Glyphs.push_back(glyph);
    }

    void ShapeRun(int32_t first, int32_t end, uint8_t level, const FontAsset::StyledFace& font, hb_script_t script,
                  int32_t textStart, int32_t textEnd) {
        // Created once and used again by each call, so only one thread may shape at a time.
        static hb_buffer_t* const buffer = hb_buffer_create();
        hb_buffer_clear_contents(buffer);
        // The whole paragraph is the context, so that letters join over a change of colour or size.
        hb_buffer_add_codepoints(buffer, reinterpret_cast<const hb_codepoint_t*>(_characters.data() + textStart),
                                 textEnd - textStart, first - textStart, end - first);
        // Odd levels run from right to left.
        hb_buffer_set_direction(buffer, level % 2 ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
        // A run of digits or punctuation alone has no script and is shaped as Latin.
        hb_buffer_set_script(buffer, script == HB_SCRIPT_COMMON ? HB_SCRIPT_LATIN : script);
        hb_buffer_set_language(buffer, hb_language_get_default());
        hb_shape(font.Face->Shaper(), buffer, nullptr, 0);
        AddShaped(buffer, font, textStart);
    }

    void AddShaped(hb_buffer_t* buffer, const FontAsset::StyledFace& font, int32_t textStart) {
        uint32_t count = 0;
        const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
        const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, nullptr);
        // Turns font units into shares of the font size: an advance of 1024 in a font with 2048
        // units to the em becomes 0.5.
        const float unit = 1.0f / static_cast<float>(hb_face_get_upem(hb_font_get_face(font.Face->Shaper())));
        for (uint32_t i = 0; i < count; ++i) {
            TextGlyph glyph;
            glyph.Face = font.Face;
            // After shaping this field holds the glyph's index in the font and no longer a
            // character.
            glyph.Id = infos[i].codepoint;
            glyph.Advance = places[i].x_advance * unit;
            glyph.X = places[i].x_offset * unit;
            glyph.Y = places[i].y_offset * unit;
            // Clusters count from the start of the context given to HarfBuzz and not from the run,
            // so textStart leads back to the item.
            glyph.Item = textStart + static_cast<int32_t>(infos[i].cluster);
            glyph.Thickened = font.Thicken;
            glyph.Slanted = font.Slant;
            if (IsInvisible(_characters[glyph.Item])) glyph.Advance = 0, glyph.Face = nullptr;
            _shape.Glyphs.push_back(glyph);
        }
    }

    // One run for each paragraph. Its last character stands leftmost.
    void AddPrepared(int32_t start, int32_t end) {
        const auto firstGlyph = static_cast<int32_t>(_shape.Glyphs.size());
        // Goes from the end to the start, because glyphs are stored from left to right: "abc"
        // gives c, b, a. The run has level 1, so that carets treat it as written from right to
        // left.
        for (int32_t clusterEnd = end; clusterEnd > start;) {
            int32_t first = clusterEnd - 1;
            while (first > start && IsCombining(_characters[first])) --first;
            if (_items[first].Kind != TextItemKind::Character) {
                AddThing(first);
            } else if (const FontAsset::StyledFace font = FontFor(first); clusterEnd - first > 1 && font.Face) {
                // Marks need HarfBuzz to find their place on the base. The cluster is its own
                // context, so its letters do not join with their neighbours; a single character
                // takes its glyph straight from the font.
                ShapeRun(first, clusterEnd, 1, font, HB_SCRIPT_ARABIC, first, clusterEnd);
            } else if (font.Face) {
                const uint32_t id = font.Face->Glyph(_characters[first]);
                const bool invisible = IsInvisible(_characters[first]);
                _shape.Glyphs.push_back({invisible ? nullptr : font.Face, id, invisible ? 0 : font.Face->Advance(id), 0,
                                         0, first, font.Thicken, font.Slant});
            }
            clusterEnd = first;
        }
        if (start < end) _shape.Runs.push_back({start, end, firstGlyph, static_cast<int32_t>(_shape.Glyphs.size()), 1});
    }

    TextShape& _shape;
    const TextLook& _look;
    const std::vector<TextItem>& _items;
    std::u32string _characters;
    std::vector<uint8_t> _levels;
};

// What an item adds to its line.
float WidthOf(const TextShape& shape, int32_t item, const TextMeasures& measures) {
    const TextItem& is = shape.Text.Items[item];
    const float size = shape.Text.Spans[is.Span].Size(measures.Size);
    if (is.Kind == TextItemKind::Gap) {
        // A share of an unlimited width has no meaning and counts as 0.
        const float width = std::isfinite(measures.Width) ? measures.Width : 0;
        return shape.Text.Gaps[is.Extra].Resolve(size, width);
    }
    const float advance = shape.Advances[item];
    // Later parts of a ligature and other items without an advance get no spacing either, as
    // PlaceLine adds it once for a cluster.
    if (advance == 0) return 0;
    const float spacing = measures.CharacterSpacing + (shape.IsBlank(item) ? measures.WordSpacing : 0);
    // Spacing is in hundredths of the font size: an advance of 0.5 with a spacing of 10 at size 20
    // gives 12.
    return (advance + spacing / 100) * size;
}

class Breaking {
public:
    Breaking(const TextShape& shape, const TextMeasures& measures, TextLines& into)
        : _shape(shape)
        , _measures(measures)
        , _into(into) {
        // A rectangle made as wide as the text holds it, whatever the additions rounded to.
        _room =
            measures.Wrap ? measures.Width + 0.01f + measures.Width * 1e-5f : std::numeric_limits<float>::infinity();
    }

    void Run() {
        _into.Lines.clear();
        _into.Width = _into.Height = 0;
        _into.CutsWords = false;
        const auto count = static_cast<int32_t>(_shape.Text.Items.size());
        if (count == 0) return;
        int32_t start = 0;
        while (start < count) {
            // This is beyond start whenever items are left, even if the first is wider than the
            // room, so the loop comes to an end.
            const int32_t end = EndOfLine(start);
            const bool newParagraph = _shape.Text.Items[end - 1].Character == '\n';
            // The line ended for lack of room at a place where no break is allowed.
            _into.CutsWords |= end < count && !newParagraph && !_shape.Breaks[end];
            Finish(start, end, newParagraph);
            start = end;
        }
        if (_shape.Text.Items.back().Character == '\n') Finish(count, count, false); // the empty line after it
        _into.Height = _into.Lines.back().Bottom;
    }

private:
    float IndentAt(int32_t item) const {
        const TextSpan& span = _shape.Text.Spans[_shape.Text.Items[item].Span];
        return span.Indent.Resolve(span.Size(_measures.Size), std::isfinite(_measures.Width) ? _measures.Width : 0);
    }

    // Gives the first item of the next line. With a room of 50 and characters of 10, "abc defg" is
    // too wide at 'e', and the last break before it is at 'd', so the line is "abc ". Without a
    // break it cuts before the item that no longer fits.
    int32_t EndOfLine(int32_t start) const {
        const std::vector<TextItem>& items = _shape.Text.Items;
        const auto count = static_cast<int32_t>(items.size());
        float x = IndentAt(start);
        int32_t lastBreak = start, lastCluster = start;
        for (int32_t i = start; i < count; ++i) {
            if (items[i].Character == '\n') return i + 1;
            const float width = WidthOf(_shape, i, _measures);
            if (i > start && _shape.Breaks[i]) lastBreak = i;
            if (i > start && width > 0) lastCluster = i;
            // Blanks may hang over the edge and never start a new line. Items without width stay
            // with what precedes them.
            if (x + width > _room && i > start && !_shape.IsBlank(i) && width > 0)
                return lastBreak > start ? lastBreak : lastCluster;
            // An indent moves the pen forward but never back. Finish and PlaceLine follow the same
            // rule for text from left to right, so that widths and places agree.
            x = std::max(x, IndentAt(i)) + width;
        }
        return count;
    }

    void Finish(int32_t first, int32_t end, bool newParagraph) {
        const std::vector<TextItem>& items = _shape.Text.Items;
        TextLine line;
        line.First = first;
        line.End = line.InkEnd = end;
        // Blanks and the line break at the end do not count towards the width.
        while (line.InkEnd > first && (_shape.IsBlank(line.InkEnd - 1) || items[line.InkEnd - 1].Character == '\n'))
            --line.InkEnd;
        // The empty last line begins behind the last item, where there is no span to ask for an
        // indent.
        line.Indent = first < end ? IndentAt(first) : 0;
        line.Width = line.Indent;
        for (int32_t i = first; i < line.InkEnd; ++i)
            line.Width = std::max(line.Width, IndentAt(i)) + WidthOf(_shape, i, _measures);
        // A line of blanks alone, or with just a line break, takes its height from its first item.
        for (int32_t i = first; i < std::max(line.InkEnd, std::min(first + 1, end)); ++i)
            line.Size = std::max(line.Size, _shape.Text.Spans[items[i].Span].Size(_measures.Size));
        if (line.Size == 0) line.Size = _shape.Text.Spans[items.back().Span].Size(_measures.Size);
        // The gap was worked out when the line before was finished, so lines must be finished in
        // order. None follows the last one.
        line.Top = _into.Lines.empty() ? 0 : _into.Lines.back().Bottom + _gap;
        line.Baseline = line.Top + _shape.Ascent * line.Size;
        line.Bottom = line.Baseline + _shape.Descent * line.Size;
        // In hundredths of the text's size, not of the line's: at size 30 a line spacing of 20
        // gives 6, and with a paragraph spacing of 50 it is 21.
        _gap = (_measures.LineSpacing + (newParagraph ? _measures.ParagraphSpacing : 0)) / 100 * _measures.Size;
        _into.Width = std::max(_into.Width, line.Width);
        _into.Lines.push_back(line);
    }

    const TextShape& _shape;
    const TextMeasures& _measures;
    TextLines& _into;
    float _room, _gap = 0;
};

} // namespace

// These blanks may hang over the end of a line and get word spacing. A no-break space does not
// count.
bool TextShape::IsBlank(int32_t item) const {
    const char32_t character = Text.Items[item].Character;
    return Text.Items[item].Kind == TextItemKind::Character && (character == ' ' || character == 0x3000);
}

void TextShape::Build(std::string_view text, bool tags, const TextLook& look) {
    ParseMarkup(text, tags, Text);
    Glyphs.clear();
    Runs.clear();
    MissesCharacters = false;
    // Has the same indexes as Names; a name used only by a gradient keeps an empty place.
    Sprites.assign(Text.Names.size(), nullptr);
    // Sprites must be found before Shaping, which needs their proportions. The search stands
    // before the "or", so it also runs when something is already known to be missing.
    for (const TextItem& item : Text.Items)
        if (item.Kind == TextItemKind::Sprite && !Sprites[item.Extra])
            MissesCharacters =
                !(Sprites[item.Extra] = TextSettings::FindSprite(Text.Names[item.Extra])) || MissesCharacters;
    // Ascent and descent come from the text's own font, so characters from a fallback do not
    // change the height of lines.
    if (const FontFace* face = look.Font->StyleFor(look.Bold, look.Italic).Face) {
        Ascent = face->Ascent();
        Descent = face->Descent();
    }
    Shaping(*this, look).Run();
}

void BreakLines(const TextShape& shape, const TextMeasures& measures, TextLines& into) {
    Breaking(shape, measures, into).Run();
}

void PlaceLine(const TextShape& shape, const TextLine& line, const TextMeasures& measures,
               std::vector<PlacedGlyph>& into) {
    into.clear();
    // They stand from left to right.
    static std::vector<const TextRun*> seen;
    // The list is shared by all calls to save allocations, so only one thread may place lines at a
    // time.
    seen.clear();
    uint8_t highest = 0, lowest = 255;
    for (const TextRun& run : shape.Runs) {
        if (run.EndItem <= line.First || run.FirstItem >= line.InkEnd) continue;
        seen.push_back(&run);
        highest = std::max(highest, run.Level);
        lowest = std::min(lowest, run.Level);
    }
    // From the highest level down, each stretch of runs at that level or above is reversed. Runs A
    // B C D E with levels 0 1 2 1 0 stay as they are at level 2, where C is alone, and become A D
    // C B E at level 1.
    for (int32_t level = highest; level > 0 && level >= lowest; --level) {
        for (size_t i = 0; i < seen.size(); ++i) {
            size_t end = i;
            while (end < seen.size() && seen[end]->Level >= level) ++end;
            std::reverse(seen.begin() + i, seen.begin() + std::max(end, i));
            i = std::max(end, i);
        }
    }
    float pen = line.Indent;
    for (const TextRun* run : seen) {
        for (int32_t i = run->FirstGlyph; i < run->EndGlyph; ++i) {
            const TextGlyph& glyph = shape.Glyphs[i];
            // A run may reach over several lines, so glyphs of other lines are passed over, as are
            // blanks at the end.
            if (glyph.Item < line.First || glyph.Item >= line.InkEnd) continue;
            const TextItem& item = shape.Text.Items[glyph.Item];
            const TextSpan& span = shape.Text.Spans[item.Span];
            const float size = span.Size(measures.Size);
            if (run->Level % 2 == 0)
                pen = std::max(pen, span.Indent.Resolve(size, std::isfinite(measures.Width) ? measures.Width : 0));
            // Spacing is added after the last glyph of a cluster, so that all its glyphs together
            // are as wide as WidthOf says.
            const bool endsCluster = i + 1 == run->EndGlyph || shape.Glyphs[i + 1].Item != glyph.Item;
            float width = glyph.Advance * size;
            if (item.Kind == TextItemKind::Gap)
                width = WidthOf(shape, glyph.Item, measures);
            else if (endsCluster && shape.Advances[glyph.Item] != 0)
                width +=
                    (measures.CharacterSpacing + (shape.IsBlank(glyph.Item) ? measures.WordSpacing : 0)) / 100 * size;
            into.push_back({i, pen, width, run->Level % 2 == 1});
            pen += width;
        }
    }
}

CaretPlace FindCaret(const TextShape& shape, const TextLines& lines, const TextMeasures& measures, int32_t source) {
    const std::vector<TextItem>& items = shape.Text.Items;
    // A byte inside a tag leads to the next item. Past the last item this becomes the count, and
    // the caret goes to the last line.
    int32_t item = 0;
    while (item < static_cast<int32_t>(items.size()) && items[item].Source < source) ++item;
    CaretPlace caret;
    while (caret.Line + 1 < static_cast<int32_t>(lines.Lines.size()) && item >= lines.Lines[caret.Line].End)
        ++caret.Line;
    if (lines.Lines.empty()) return caret;
    TextLine line = lines.Lines[caret.Line];
    // The caret also stands between blanks at the end.
    line.InkEnd = line.End;
    while (line.InkEnd > line.First && items[line.InkEnd - 1].Character == '\n') --line.InkEnd;
    std::vector<PlacedGlyph> placed;
    PlaceLine(shape, line, measures, placed);
    caret.X = line.Indent;
    int32_t nearest = -1;
    for (const PlacedGlyph& glyph : placed) {
        const int32_t at = shape.Glyphs[glyph.Glyph].Item;
        // The caret stands before its character, which is at the right edge in text from right to
        // left.
        if (at == item) {
            caret.X = glyph.FromRight ? glyph.X + glyph.Width : glyph.X;
            return caret;
        }
        // The item has no glyph here: it is a line break, the end of the text or a later part of a
        // ligature. The caret then goes behind the closest item before it, so in "ab\n" behind the
        // b.
        if (at < item && at >= nearest) {
            nearest = at;
            caret.X = glyph.FromRight ? glyph.X : glyph.X + glyph.Width;
        }
    }
    return caret;
}

int32_t SourceAt(const TextShape& shape, const TextLines& lines, const TextMeasures& measures, int32_t line, float x,
                 int32_t textLength) {
    if (lines.Lines.empty()) return 0;
    // A line number outside the text counts as the first or the last line.
    const TextLine& in = lines.Lines[std::clamp(line, 0, static_cast<int32_t>(lines.Lines.size()) - 1)];
    const auto sourceOf = [&](int32_t item) {
        return item < static_cast<int32_t>(shape.Text.Items.size()) ? shape.Text.Items[item].Source : textLength;
    };
    std::vector<PlacedGlyph> placed;
    PlaceLine(shape, in, measures, placed);
    // Stays when nothing is placed, so an empty line answers with its own line break or the end of
    // the text.
    int32_t best = in.InkEnd;
    float bestWay = std::numeric_limits<float>::infinity();
    for (const PlacedGlyph& glyph : placed) {
        const int32_t item = shape.Glyphs[glyph.Glyph].Item;
        const float before = glyph.FromRight ? glyph.X + glyph.Width : glyph.X;
        const float after = glyph.FromRight ? glyph.X : glyph.X + glyph.Width;
        // Each glyph offers both of its edges. For item 1 between 10 and 20 an x of 13 gives item
        // 1 and an x of 17 gives item 2.
        if (std::abs(before - x) < bestWay) best = item, bestWay = std::abs(before - x);
        if (std::abs(after - x) < bestWay) best = item + 1, bestWay = std::abs(after - x);
    }
    return sourceOf(best);
}

} // namespace orvanta
