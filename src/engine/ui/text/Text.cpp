/*
 * Turns marked-up text into glyph meshes in steps that run when somebody asks: Shape parses and
 * shapes, PickSize finds the font size, Lines breaks lines for the present rectangle, and
 * BuildLayers has a Painter place the quads. The first three keep their results in Measured. A
 * later step calls Shape before it looks at its own cached value, since Shape may drop that value.
 * Setters mark what they spoil: Reparse the shape and all that follows, Remeasure sizes and lines,
 * Recolor the mesh alone. A resized rectangle is noticed by comparing it with the one measured
 * for.
 */
#include "engine/ui/text/Text.h"

#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Fields.h"
#include "engine/ui/InterfaceLooks.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/layout/LayoutMarks.h"
#include "engine/ui/text/FontFace.h"
#include "engine/ui/text/TextEffect.h"
#include "engine/ui/text/TextShape.h"

namespace orvanta {

static const Registered<Text> registered;

namespace {

// Plain pointers that own nothing: EngineSwitched adds and removes them, and the destructor
// removes what is left, so that CheckFonts never meets a text that is gone.
std::vector<Text*>& SwitchedOn() {
    static std::vector<Text*> texts;
    return texts;
}

constexpr float SpriteRise = -0.14f; // share of its height by which an inline sprite hangs below the line
constexpr float SpriteGrowth = 0.2f; // it is drawn so much larger than its place, into the gaps beside it

} // namespace

// The results of the measuring steps. The const methods can fill it because it is reached through
// a pointer. LinesFor serves both PickedSize and Lines, so whoever changes it must also see to the
// other.
struct Text::Measured {
    TextShape Shape;
    bool ShapeKnown = false;
    uint32_t FontsRevision = 0;
    Handle<FontAsset> Font;

    float PickedSize = -1; // below 0: not picked yet
    TextLines Lines;
    Vector2 LinesFor{-1, -1}; // the rectangle that they were broken for
    bool LinesKnown = false;
    float PreferredWidth = -1, PreferredHeight = -1, HeightFor = -1;
};

Text::Text() : _measured(std::make_unique<Measured>()) {}
Text::~Text() {
    std::erase(SwitchedOn(), this);
}

void Text::SetText(std::string_view text) {
    if (text == _text) return;
    _text = text;
    Reparse();
    // Shape raises TextChanged, and a handler may let go of the last other reference to this text;
    // this one holds it until the call ends.
    const Ref<Text> self(this);
    // TextChanged comes inside the call, while hidden texts wait until they are measured or seen.
    if (IsSwitchedOn()) Shape();
}

void Text::SetFont(const Handle<FontAsset>& font) {
    if (font == _font) return;
    _font = font;
    Reparse();
}

// While the size is picked automatically, _fontSize is kept but has no say.
float Text::FontSize() const {
    return _autoSize ? PickSize() : _fontSize;
}

void Text::SetFontSize(float size) {
    Reflow(_fontSize, size);
}

void Text::SetStyle(TextStyle value) {
    if (value == _style) return;
    _style = value;
    Reparse();
}

void Text::SetAlignment(TextAlignment value) {
    Recolor(_alignment, value); // nothing to measure anew
}

void Text::SetRightToLeft(bool value) {
    if (value == _rightToLeft) return;
    _rightToLeft = value;
    Reparse();
}

void Text::SetPlain(bool plain) {
    if (plain == _plain) return;
    _plain = plain;
    Reparse();
}

void Text::SetMaxVisibleCharacters(int32_t count) {
    Recolor(_maxVisible, count);
}

// Sprites count as characters, gaps and line breaks do not. Painter::Run numbers the items by the
// same rule, so this count can be compared with _maxVisible.
int32_t Text::CharacterCount() const {
    int32_t count = 0;
    for (const TextItem& item : Shape().Text.Items) count += item.Kind != TextItemKind::Gap && item.Character != '\n';
    return count;
}

void Text::SetColorGradient(const CornerColors& colors) {
    _colorGradient = colors;
    SetVerticesDirty();
}

// The parsing itself waits for the next call of Shape, so several changes in a row cost one parse
// as long as nobody measures in between.
void Text::Reparse() {
    _measured->ShapeKnown = false;
    Remeasure();
}

// Keeps the shape, which does not depend on size, spacing or wrapping. The -1 values mean unknown,
// as a measured size is not below 0.
void Text::Remeasure() {
    _measured->LinesKnown = false;
    _measured->PickedSize = _measured->PreferredWidth = _measured->PreferredHeight = -1;
    SetVerticesDirty();
    if (IsSwitchedOn()) LayoutMarks::SizeChanged(Rectangle());
}

const TextShape& Text::Shape() const {
    Measured& known = *_measured;
    const uint32_t fonts = TextSettings::Revision();
    // A new revision of the fonts matters only to a shape that misses characters; the others stay
    // as they are. A lost font forces a new shape in any case.
    if (known.ShapeKnown && (known.FontsRevision == fonts || !known.Shape.MissesCharacters) && !known.Font.IsLost())
        return known.Shape;
    known.ShapeKnown = true;
    known.FontsRevision = fonts;
    // Dropped here as well as in Remeasure, because a changed revision or a lost font leads here
    // without any setter.
    known.LinesKnown = false;
    known.PickedSize = known.PreferredWidth = known.PreferredHeight = -1;
    // The handle in use is stored, the default font's too, so that the test above can notice its
    // loss.
    known.Font = _font ? _font : Handle<FontAsset>(&FontAsset::Default());
    const bool bold = int32_t(_style) & int32_t(TextStyle::Bold), italic = int32_t(_style) & int32_t(TextStyle::Italic);
    known.Shape.Build(_text, !_plain, {known.Font.Get(), bold, italic, _rightToLeft});
    // Comes after Build and with ShapeKnown already set: a handler that asks for sizes gets the
    // new shape instead of starting another parse.
    TextChanged(const_cast<Text&>(*this));
    return known.Shape;
}

TextMeasures Text::MeasuresFor(float size) const {
    TextMeasures measures;
    measures.Size = size;
    // A rectangle can be narrower than nothing when its edges cross; lines are then broken for a
    // width of 0.
    measures.Width = std::max(0.0f, Rectangle().LocalRect().width);
    measures.Wrap = _wordWrap;
    measures.CharacterSpacing = _characterSpacing;
    measures.WordSpacing = _wordSpacing;
    measures.LineSpacing = _lineSpacing;
    measures.ParagraphSpacing = _paragraphSpacing;
    return measures;
}

// The largest size at which the text fits, in quarters. What fits at one size fits at each smaller one. Words are only
// cut where even the smallest letters are too wide.
float Text::PickSize() const {
    constexpr float step = 0.25f;
    const TextShape& shape = Shape();
    const Rect rect = Rectangle().LocalRect();
    Measured& known = *_measured;
    // Both sides count, since the height limits the size as much as the width does.
    if (known.PickedSize >= 0 && known.LinesFor.x == rect.width && known.LinesFor.y == rect.height)
        return known.PickedSize;
    known.LinesFor = {rect.width, rect.height};
    // LinesFor now names the new rectangle, so lines broken for the old one would pass for current
    // in Lines if this flag stayed on.
    known.LinesKnown = false;
    // Scratch space shared by all texts. Its content is good only until the next BreakLines, so
    // the answer about cut words is copied out.
    static TextLines lines;
    BreakLines(shape, MeasuresFor(_autoSizeMin), lines);
    const bool mayCut = lines.CutsWords;
    const auto fits = [&](float size) {
        BreakLines(shape, MeasuresFor(size), lines);
        return lines.Width <= rect.width + 0.01f && lines.Height <= rect.height + 0.01f && (mayCut || !lines.CutsWords);
    };
    // Counts steps above the smallest size. `fitting` is taken to fit and `tooLarge` not to,
    // without a try of either end. From 18 to 72 there are 216 steps, so tooLarge starts at 217;
    // the first try is step 108, size 45, and if that fits the next is step 162, size 58.5. If
    // nothing fits, or the largest size lies below the smallest, the smallest is the answer.
    int32_t fitting = 0, tooLarge = Maths::ToInt(std::max(0.0f, _autoSizeMax - _autoSizeMin) / step) + 1;
    while (tooLarge - fitting > 1) {
        const int32_t middle = (fitting + tooLarge) / 2;
        (fits(_autoSizeMin + float(middle) * step) ? fitting : tooLarge) = middle;
    }
    return known.PickedSize = _autoSizeMin + float(fitting) * step;
}

const TextLines& Text::Lines() const {
    const TextShape& shape = Shape();
    // Has to come before the test of LinesKnown: PickSize may clear that flag.
    const float size = FontSize();
    const Rect rect = Rectangle().LocalRect();
    Measured& known = *_measured;
    if (known.LinesKnown && known.LinesFor.x == rect.width && known.LinesFor.y == rect.height) return known.Lines;
    known.LinesFor = {rect.width, rect.height};
    known.LinesKnown = true;
    BreakLines(shape, MeasuresFor(size), known.Lines);
    if (_overflow == TextOverflow::Truncate) {
        // A line fits as long as its letters do; the room that a font keeps above and below them may be cut.
        constexpr float spareRoom = 0.35f;
        // Line bottoms are measured downwards from the top of the text. A line of size 20 may
        // reach 7 units below the rectangle before it is dropped.
        std::vector<TextLine>& lines = known.Lines.Lines;
        while (!lines.empty() && lines.back().Bottom > rect.height + lines.back().Size * spareRoom) lines.pop_back();
        // TopOf places the text by this height, so the lines that remain are centred or set at the
        // bottom without the dropped ones.
        known.Lines.Height = lines.empty() ? 0 : lines.back().Bottom;
    }
    return known.Lines;
}

// The width with no wrapping, so that only the text's own breaks end a line. With automatic size
// it is taken at the largest size and not at the picked one, which depends on the rectangle that a
// layout may derive from this answer.
float Text::PreferredWidth() const {
    const TextShape& shape = Shape();
    float& width = _measured->PreferredWidth;
    if (width >= 0) return width;
    TextMeasures measures = MeasuresFor(_autoSize ? _autoSizeMax : _fontSize);
    measures.Wrap = false;
    measures.Width = std::numeric_limits<float>::infinity();
    static TextLines lines;
    BreakLines(shape, measures, lines);
    return width = lines.Width;
}

float Text::PreferredHeight() const {
    const TextShape& shape = Shape();
    const float width = Rectangle().LocalRect().width;
    float& height = _measured->PreferredHeight;
    // Wrapping makes the height depend on the width, so a cached height holds for one width only.
    // The rectangle's own height plays no part.
    if (height >= 0 && _measured->HeightFor == width) return height;
    _measured->HeightFor = width;
    static TextLines lines;
    BreakLines(shape, MeasuresFor(_autoSize ? _autoSizeMax : _fontSize), lines);
    return height = lines.Height;
}

float Text::RenderedHeight() const {
    return Lines().Height;
}

float Text::PreferredSize(Axis axis) const {
    return axis == Axis::Horizontal ? PreferredWidth() : PreferredHeight();
}

int32_t Text::LineCount() const {
    return int32_t(Lines().Lines.size());
}

void Text::ForceMeshUpdate() {
    Lines();
    BuiltLayers();
}

// Stands for the text as a whole; each layer names its own sheet in Picture. Before the first
// glyph is made there is no sheet 0 to ask for.
Handle<Texture> Text::MainTexture() const {
    return GlyphSheet::Count() > 0 ? GlyphSheet::Sheet(0) : MaskableGraphic::MainTexture();
}

Handle<Material> Text::DefaultMaterial() const {
    return _font ? _font->DefaultMaterial() : InterfaceLooks::Letters();
}

float Text::TopOf(const TextLines& lines) const {
    const Rect rect = Rectangle().LocalRect();
    const int32_t vertical = int32_t(_alignment) & ~255;
    const float spare = rect.height - lines.Height;
    return rect.y + rect.height - (vertical == 512 ? spare / 2 : vertical == 1024 ? spare : 0);
}

float Text::LeftOf(float lineWidth) const {
    const Rect rect = Rectangle().LocalRect();
    const int32_t horizontal = int32_t(_alignment) & 255;
    const float spare = rect.width - lineWidth;
    // The lines of a paragraph that is read from the right begin below each other there.
    const float indent = _rightToLeft ? Lines().Width - lineWidth : 0;
    return rect.x + (horizontal == 2 ? spare / 2 : horizontal == 4 ? spare : indent);
}

// Letters go to one layer for each glyph sheet, sprites to one for each of their textures.
struct Text::Painter {
    // `Layers` comes with the layers of the last build. The first `Used` of them belong to this
    // one, and the rest wait to be refilled or dropped.
    Text& Of;
    std::vector<GraphicLayer>& Layers;
    const TextShape& Shape;
    const TextMeasures Measures;
    const TextEffect* Effect = nullptr;
    size_t Used = 0;
    int32_t Count = 0;
    std::vector<int32_t> Numbers; // of each item: how many characters stand before it

    void Run() {
        const TextLines& lines = Of.Lines();
        const float top = Of.TopOf(lines);
        // All items are numbered before the first is painted, because an effect is told the total.
        // For the items a, b, line break, c the numbers are 0, 1, 2, 2 and the total is 3; a limit
        // of 2 shows a and b.
        Numbers.resize(Shape.Text.Items.size());
        for (size_t i = 0; i < Numbers.size(); ++i) {
            const TextItem& item = Shape.Text.Items[i];
            Numbers[i] = Count;
            Count += item.Kind != TextItemKind::Gap && item.Character != '\n';
        }
        static std::vector<PlacedGlyph> placed;
        for (const TextLine& line : lines.Lines) {
            PlaceLine(Shape, line, Measures, placed);
            const float left = Of.LeftOf(line.Width);
            for (const PlacedGlyph& glyph : placed)
                if (Numbers[Shape.Glyphs[glyph.Glyph].Item] < Of._maxVisible)
                    Paint(Shape.Glyphs[glyph.Glyph], {left + glyph.X, top - line.Baseline});
        }
        // Drops layers of the last build for which no quad was painted this time.
        Layers.resize(Used);
    }

    // The reference points into Layers and holds only until the next call, which may make the
    // vector grow.
    MeshBuilder& MeshOf(const Handle<Texture>& picture, bool letters) {
        const Handle<Material> look = letters ? Of.GetMaterial() : InterfaceLooks::Default();
        for (size_t i = 0; i < Used; ++i)
            if (Layers[i].Picture == picture && Layers[i].Look == look) return Layers[i].Mesh;
        if (Layers.size() <= Used) Layers.emplace_back();
        GraphicLayer& layer = Layers[Used++];
        layer.Picture = picture;
        layer.Look = look;
        layer.Mesh.Clear();
        return layer.Mesh;
    }

    CornerColors ColorsOf(const TextItem& item, const TextSpan& span) const {
        const Color own = Of.GetColor();
        Color tint = own;
        if (span.HasTint && !Of._overrideColorTags) {
            constexpr float full = 255;
            // A tag replaces the colour but only scales the opacity: a tag alpha of 255 on a text
            // at 0.5 stays at 0.5, so fading the text fades its tagged parts too.
            tint = {float(span.Tint.r) / full, float(span.Tint.g) / full, float(span.Tint.b) / full,
                    float(span.Tint.a) / full * own.a};
        }
        CornerColors colors{tint, tint, tint, tint};
        const auto multiply = [&colors](const CornerColors& by) {
            colors = {colors.TopLeft * by.TopLeft, colors.TopRight * by.TopRight, colors.BottomLeft * by.BottomLeft,
                      colors.BottomRight * by.BottomRight};
        };
        // Gradients multiply the tint and each other. Overriding the tags silences their colours
        // and gradients, but not the text's own gradient.
        if (Of._vertexGradient) multiply(Of._gradientPreset ? Of._gradientPreset->Colors : Of._colorGradient);
        if (span.Gradient >= 0 && !Of._overrideColorTags)
            if (const GradientPreset* preset = TextSettings::FindGradient(Shape.Text.Names[span.Gradient]))
                multiply(preset->Colors);
        return colors;
    }

    void Paint(const TextGlyph& glyph, Vector2 pen) {
        const TextItem& item = Shape.Text.Items[glyph.Item];
        const TextSpan& span = Shape.Text.Spans[item.Span];
        const float size = span.Size(Measures.Size);
        CornerColors colors = ColorsOf(item, span);
        if (Effect) {
            // One lift is handed to the calls for all four corners and added once to the pen, so
            // the glyph moves as a whole and its slant still starts from its baseline.
            float lift = 0;
            for (Color* corner : {&colors.TopLeft, &colors.TopRight, &colors.BottomLeft, &colors.BottomRight})
                Effect->Touch(Numbers[glyph.Item], Count, *corner, lift);
            pen.y += lift;
        }
        if (item.Kind == TextItemKind::Sprite) return PaintSprite(item, glyph, pen, size, colors);
        if (!glyph.Face) return;
        const GlyphPicture& picture = glyph.Face->Picture(glyph.Id, glyph.Thickened);
        if (picture.Sheet < 0) return;
        const Rect box{pen.x + (glyph.X + picture.Box.x) * size, pen.y + (glyph.Y + picture.Box.y) * size,
                       picture.Box.width * size, picture.Box.height * size};
        // The point that a rotated letter turns about: half its advance across and 0.35 of its
        // size above the baseline.
        const Vector2 middle{pen.x + glyph.Advance * size / 2, pen.y + size * 0.35f};
        Quad(MeshOf(GlyphSheet::Sheet(picture.Sheet), true), box, picture.Uv, colors, pen.y, glyph.Slanted ? 0.21f : 0,
             middle, span.Rotation);
    }

    void PaintSprite(const TextItem& item, const TextGlyph& glyph, Vector2 pen, float size, CornerColors colors) {
        const Sprite* sprite = Shape.Sprites[item.Extra];
        // The sprite's place in the line stays empty, since the advance was already counted when
        // the line was placed.
        if (!sprite) return;
        if (!sprite->GetTexture()) return Of.AwaitAtlas(*sprite);
        const float alpha = Of.GetColor().a; // their own colours
        for (Color* corner : {&colors.TopLeft, &colors.TopRight, &colors.BottomLeft, &colors.BottomRight})
            *corner = {1, 1, 1, alpha};
        const Vector4 uv = sprite->OuterUv();
        // At size 20 and an advance of 1 the quad starts 2 to the left of the pen and 4.8 below it
        // and measures 24 by 24, while the line keeps a place of 20.
        const float width = glyph.Advance * size, more = SpriteGrowth / 2;
        Quad(MeshOf(sprite->GetTexture(), false),
             {pen.x - width * more, pen.y + (SpriteRise - more) * size, width * (1 + SpriteGrowth),
              size * (1 + SpriteGrowth)},
             {uv.x, uv.y, uv.z - uv.x, uv.w - uv.y}, colors, pen.y, 0, {}, 0);
    }

    static void Quad(MeshBuilder& mesh, const Rect& box, const Rect& uv, const CornerColors& colors, float baseline,
                     float slant, Vector2 middle, float rotation) {
        const int32_t first = mesh.VertexCount();
        const float sine = std::sin(rotation * Maths::ToRadians), cosine = std::cos(rotation * Maths::ToRadians);
        const auto add = [&](float across, float up, const Color& color) {
            Vector2 point{box.x + box.width * across, box.y + box.height * up};
            // Leans about the baseline: a point 10 above it moves 2.1 to the right at a slant of
            // 0.21, one below it to the left. This precedes the rotation, so a turned letter keeps
            // its lean.
            point.x += (point.y - baseline) * slant;
            if (rotation != 0) {
                const Vector2 way = point - middle;
                point = middle + Vector2{way.x * cosine - way.y * sine, way.x * sine + way.y * cosine};
            }
            mesh.AddVertex({point.x, point.y, 0}, ToColor32(color), {uv.x + uv.width * across, uv.y + uv.height * up});
        };
        add(0, 0, colors.BottomLeft);
        add(0, 1, colors.TopLeft);
        add(1, 1, colors.TopRight);
        add(1, 0, colors.BottomRight);
        // The two triangles share the diagonal from bottom left to top right and run the same way
        // round, in the order in which the corners were added.
        mesh.AddTriangle(first, first + 1, first + 2);
        mesh.AddTriangle(first + 2, first + 3, first);
    }
};

void Text::BuildLayers(std::vector<GraphicLayer>& layers) {
    const TextShape& shape = Shape();
    Painter painter{*this, layers, shape, MeasuresFor(FontSize())};
    // If several effects are playing, the last one in the list is used.
    for (const UiBehaviour* part : Rectangle().GetParts().All)
        if (const auto* effect = dynamic_cast<const TextEffect*>(part); effect && effect->IsPlaying())
            painter.Effect = effect;
    painter.Run();
    for (GraphicLayer& layer : layers) ApplyEffects(layer.Mesh);
}

Rect Text::CaretAt(int32_t place, float width) const {
    const TextLines& lines = Lines();
    const TextMeasures measures = MeasuresFor(FontSize());
    const CaretPlace caret = FindCaret(Shape(), lines, measures, place);
    const float top = TopOf(lines);
    // Truncation can leave no line at all, yet the caret needs a place. It takes the height of one
    // line from the font, and the factors 1, 0.5 and 0 keep it below the top edge, about the
    // middle or on the bottom edge.
    if (lines.Lines.empty()) {
        const float height = (Shape().Ascent + Shape().Descent) * measures.Size, left = LeftOf(0);
        const int32_t vertical = int32_t(_alignment) & ~255;
        return {left, top - height * (vertical == 512 ? 0.5f : vertical == 1024 ? 0.0f : 1.0f), width, height};
    }
    const TextLine& line = lines.Lines[caret.Line];
    return {LeftOf(line.Width) + caret.X, top - line.Bottom, width, line.Bottom - line.Top};
}

// A point above the text counts for the first line, one below it for the last. Without lines the
// answer is the start of the text.
int32_t Text::PlaceAt(Vector2 local) const {
    const TextLines& lines = Lines();
    const float fromTop = TopOf(lines) - local.y;
    int32_t line = 0;
    while (line + 1 < int32_t(lines.Lines.size()) && lines.Lines[line].Bottom < fromTop) ++line;
    if (lines.Lines.empty()) return 0;
    const float x = local.x - LeftOf(lines.Lines[line].Width);
    return SourceAt(Shape(), lines, MeasuresFor(FontSize()), line, x, int32_t(_text.size()));
}

// Costs one comparison while the revision stays the same. Texts that are switched off are passed
// over; their next Shape compares the revision itself.
void Text::CheckFonts() {
    static uint32_t checked = 0;
    const uint32_t revision = TextSettings::Revision();
    if (revision == checked) return;
    checked = revision;
    for (Text* text : SwitchedOn())
        if (text->_measured->ShapeKnown && text->_measured->Shape.MissesCharacters) text->Reparse();
}

void Text::EngineSwitched(bool on) {
    MaskableGraphic::EngineSwitched(on);
    if (on)
        SwitchedOn().push_back(this);
    else
        std::erase(SwitchedOn(), this);
}

} // namespace orvanta
