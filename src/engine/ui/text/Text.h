/*
 * Declares the text component, whose setters store a value and mark what it spoils, while its
 * getters for sizes and lines measure on demand. Three levels of marking keep the work small:
 * Reparse when the shape changes, Reflow for values that move line breaks or sizes, Recolor for
 * those that touch only the mesh. A new property has to pick the level that covers all it
 * influences, or old results stay in use. The measured values sit behind a pointer, so const
 * methods can fill them.
 */
#pragma once

#include "engine/base/Event.h"
#include "engine/ui/MaskableGraphic.h"
#include "engine/ui/layout/Layout.h"
#include "engine/ui/text/FontAsset.h"

namespace orvanta {

// clang-format off
enum class TextAlignment : int32_t { // horizontal 1, 2, 4 + vertical 256, 512, 1024; other codes can be stored
    // The low byte is the horizontal code and the rest the vertical one: 514 = 512 + 2 is the
    // middle and the centre. TopOf and LeftOf treat a code they do not know as upper and left.
    UpperLeft = 257, UpperCenter = 258, UpperRight = 260,
    MiddleLeft = 513, MiddleCenter = 514, MiddleRight = 516,
    LowerLeft = 1025, LowerCenter = 1026, LowerRight = 1028
};
// clang-format on
enum class TextStyle : int32_t { Normal = 0, Bold = 1, Italic = 2 }; // bits
enum class TextOverflow : int32_t { Overflow = 0, Truncate = 1 };
// Boost.Describe knows only the names listed here, so a new enumerator has to be added in both
// places.
BOOST_DESCRIBE_ENUM(TextAlignment, UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter, MiddleRight, LowerLeft,
                    LowerCenter, LowerRight)
BOOST_DESCRIBE_ENUM(TextStyle, Normal, Bold, Italic)
BOOST_DESCRIBE_ENUM(TextOverflow, Overflow, Truncate)

// Rich text. Sizes, counts and the picked font size are right in the statement after any change: they are measured when
// somebody asks. Spacings are additions in hundredths of the font size.
class Text : public MaskableGraphic, public ILayoutSize {
public:
    Text();
    ~Text() override;
    // The reference is to the text's own string and shows the new content after SetText.
    const std::string& GetText() const { return _text; }
    void SetText(std::string_view text);
    // The font as it was set; it may be empty, and Shape then uses the default font.
    Handle<FontAsset> Font() const { return _font; }
    void SetFont(const Handle<FontAsset>& font);
    float FontSize() const; // the size picked
    void SetFontSize(float size);
    TextStyle Style() const { return _style; }
    void SetStyle(TextStyle value);
    TextAlignment Alignment() const { return _alignment; }
    void SetAlignment(TextAlignment value);
    bool WordWrap() const { return _wordWrap; }
    void SetWordWrap(bool value) { Reflow(_wordWrap, value); }
    TextOverflow Overflow() const { return _overflow; }
    // Truncation drops lines only after they are broken, but the kept lines are cached, so they
    // must be made anew.
    void SetOverflow(TextOverflow value) { Reflow(_overflow, value); }
    bool AutoSize() const { return _autoSize; }
    void SetAutoSize(bool value) { Reflow(_autoSize, value); }
    float AutoSizeMin() const { return _autoSizeMin; }
    void SetAutoSizeMin(float size) { Reflow(_autoSizeMin, size); }
    float AutoSizeMax() const { return _autoSizeMax; }
    void SetAutoSizeMax(float size) { Reflow(_autoSizeMax, size); }
    float CharacterSpacing() const { return _characterSpacing; }
    void SetCharacterSpacing(float value) { Reflow(_characterSpacing, value); }
    float WordSpacing() const { return _wordSpacing; }
    void SetWordSpacing(float value) { Reflow(_wordSpacing, value); }
    float LineSpacing() const { return _lineSpacing; }
    void SetLineSpacing(float value) { Reflow(_lineSpacing, value); }
    float ParagraphSpacing() const { return _paragraphSpacing; }
    void SetParagraphSpacing(float value) { Reflow(_paragraphSpacing, value); }
    bool RightToLeft() const { return _rightToLeft; } // on: prepared text, set one by one from the right
    void SetRightToLeft(bool value);
    // Counts as CharacterCount does; 0 hides everything.
    int32_t MaxVisibleCharacters() const { return _maxVisible; }
    void SetMaxVisibleCharacters(int32_t count);
    int32_t CharacterCount() const; // without markup

    bool VertexGradient() const { return _vertexGradient; }
    void SetVertexGradient(bool value) { Recolor(_vertexGradient, value); }
    CornerColors ColorGradient() const { return _colorGradient; }
    void SetColorGradient(const CornerColors& colors);
    Handle<GradientPreset> ColorGradientPreset() const { return _gradientPreset; }
    // While it is set, the preset takes the place of ColorGradient. Neither shows unless
    // VertexGradient is on.
    void SetColorGradientPreset(const Handle<GradientPreset>& preset) { Recolor(_gradientPreset, preset); }
    bool OverrideColorTags() const { return _overrideColorTags; }
    void SetOverrideColorTags(bool value) { Recolor(_overrideColorTags, value); }

    // The preferred sizes ignore truncation and take the largest size when it is picked
    // automatically; RenderedHeight is that of the lines as drawn.
    float PreferredWidth() const;
    float PreferredHeight() const;
    float RenderedHeight() const;
    void ForceMeshUpdate();                 // size picked, characters counted, mesh built inside the call
    inline static Event<Text&> TextChanged; // any text was parsed anew

    Handle<Texture> MainTexture() const override;
    float PreferredSize(Axis axis) const override;

    // For this folder. Places are bytes of the text, points lie in the rectangle's own space.
    void SetPlain(bool plain); // typed text: markup is shown as it stands
    // The rectangle spans the height of the line that holds the place, and `width` is passed
    // through as the caret's thickness.
    Rect CaretAt(int32_t place, float width) const;
    int32_t PlaceAt(Vector2 local) const;
    int32_t LineCount() const;
    static void CheckFonts(); // a fallback font that came later serves texts already shown
    void EngineSwitched(bool on) override;
    void MakeDefaultParts() override;

protected:
    void BuildLayers(std::vector<GraphicLayer>& layers) override;
    Handle<Material> DefaultMaterial() const override;

private:
    struct Measured;
    struct Painter;
    // T is deduced from both arguments, so the value must have exactly the field's type. An equal
    // value returns early, which spares the layout a needless pass.
    template <class T> void Reflow(T& field, const T& value) {
        if (field == value) return;
        field = value;
        Remeasure();
    }
    // Lines and sizes stay cached, so this suits only fields that BreakLines never gets to see.
    template <class T> void Recolor(T& field, const T& value) {
        if (field == value) return;
        field = value;
        SetVerticesDirty();
    }
    void Reparse();
    void Remeasure();
    // Refers to the cached shape, which the next parse fills anew in the same place.
    const TextShape& Shape() const;
    TextMeasures MeasuresFor(float size) const;
    float PickSize() const;
    const TextLines& Lines() const; // as drawn
    float TopOf(const TextLines& lines) const;
    float LeftOf(float lineWidth) const;

    std::string _text;
    Handle<FontAsset> _font;
    // The range applies only with _autoSize on, and _fontSize only with it off.
    float _fontSize = 36, _autoSizeMin = 18, _autoSizeMax = 72;
    float _characterSpacing = 0, _wordSpacing = 0, _lineSpacing = 0, _paragraphSpacing = 0;
    TextStyle _style = TextStyle::Normal;
    TextAlignment _alignment = TextAlignment::UpperLeft;
    TextOverflow _overflow = TextOverflow::Overflow;
    bool _wordWrap = true, _autoSize = false, _rightToLeft = false, _plain = false;
    bool _vertexGradient = false, _overrideColorTags = false;
    // The largest number, so that every character is below the limit.
    int32_t _maxVisible = std::numeric_limits<int32_t>::max();
    CornerColors _colorGradient;
    Handle<GradientPreset> _gradientPreset;
    // Measured is incomplete here, which is why the constructor and the destructor are defined in
    // Text.cpp.
    std::unique_ptr<Measured> _measured; // what was worked out so far
};
// Lists getters and setters instead of the private fields, so a value set by way of this
// description still marks what it spoils.
BOOST_DESCRIBE_STRUCT(Text, (MaskableGraphic),
                      (GetText, SetText, Font, SetFont, FontSize, SetFontSize, Style, SetStyle, Alignment, SetAlignment,
                       WordWrap, SetWordWrap, Overflow, SetOverflow, AutoSize, SetAutoSize, AutoSizeMin, SetAutoSizeMin,
                       AutoSizeMax, SetAutoSizeMax, CharacterSpacing, SetCharacterSpacing, WordSpacing, SetWordSpacing,
                       LineSpacing, SetLineSpacing, ParagraphSpacing, SetParagraphSpacing, RightToLeft, SetRightToLeft,
                       MaxVisibleCharacters, SetMaxVisibleCharacters, VertexGradient, SetVertexGradient, ColorGradient,
                       SetColorGradient, ColorGradientPreset, SetColorGradientPreset, OverrideColorTags,
                       SetOverrideColorTags))

} // namespace orvanta
