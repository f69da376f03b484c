/*
 * Finds the font face for a wanted style or for a single character. StyleFor looks within one
 * asset, in its loaded data or its lists of files, and tells what has to be imitated by thickening
 * or slanting. FallbackFor goes through the fonts of the shared TextSettings first and then
 * through a fixed list of system fonts. Those settings are loaded when first asked for, and an
 * empty object stands in if the content has none.
 */
#include "engine/ui/text/FontAsset.h"

#include "engine/base/text/Json.h"
#include "engine/base/text/Strings.h"
#include "engine/draw/Material.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Application.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Resources.h"
#include "engine/ui/InterfaceLooks.h"
#include "engine/ui/text/FontFace.h"

namespace orvanta {

static const Registered<FontAsset> registeredFont;
static const Registered<GradientPreset> registeredGradient;
static const Registered<TextSettings> registeredSettings;

namespace {

// What scripts/packages.txt installs. The last ones hold what the others lack: Arabic and Persian, Hindi, Chinese,
// Japanese and Korean, symbols.
constexpr const char* LastResorts[][2] = {{"NotoSans-Regular.ttf", "NotoSans-Bold.ttf"},
                                          {"NotoSansArabic-Regular.ttf", "NotoSansArabic-Bold.ttf"},
                                          {"NotoSansDevanagari-Regular.ttf", "NotoSansDevanagari-Bold.ttf"},
                                          {"wqy-zenhei.ttc", nullptr},
                                          {"DejaVuSans.ttf", "DejaVuSans-Bold.ttf"},
                                          {"Symbola_hint.ttf", nullptr}};

// Files that do not open are passed over. FontFace::Open remembers failures too, so asking again
// is cheap.
const FontFace* FirstOf(const std::vector<std::string>& files) {
    for (const std::string& file : files)
        if (const FontFace* face = FontFace::Open(file)) return face;
    return nullptr;
}

Object* ReadFont(std::string_view, BytesView data) {
    auto& font = NewObject<FontAsset>();
    font.SetData(Bytes(data.begin(), data.end()));
    // Without a face the bytes were no usable font, and the object made for them is destroyed
    // again.
    if (font.StyleFor(false, false).Face) return &font;
    DestroyObject(&font);
    return nullptr;
}

void AddReaders() {
    Resources::AddReader("ttf", &ReadFont);
    Resources::AddReader("otf", &ReadFont);
}
const RunAtLoad readers(&AddReaders);

Handle<TextSettings>& CurrentSettings() {
    // A static inside a function is made at its first use, so this also works while other statics
    // are still being set up.
    static Handle<TextSettings> current;
    return current;
}

} // namespace

FontAsset::~FontAsset() = default;

void FontAsset::SetData(Bytes file) {
    _own = FontFace::FromData(std::move(file));
}

FontAsset::StyledFace FontAsset::StyleFor(bool bold, bool italic) const {
    // The data gives a single face, so bold and italic both have to be imitated.
    if (_own) return {_own.get(), bold, italic};
    const FontFace* face = bold && italic ? FirstOf(BoldItalic)
                           : bold         ? FirstOf(Bold)
                           : italic       ? FirstOf(Italic)
                                          : nullptr;
    if (face) return {face, false, false};
    // A true bold face that is slanted comes before a regular one with both imitated. With only
    // Regular and Bold files, bold italic gives the Bold face and Slant alone.
    if (bold && italic && (face = FirstOf(Bold))) return {face, false, true};
    return {FirstOf(Regular), bold, italic};
}

bool FontAsset::HasCharacter(char32_t character) const {
    // Only the regular face is asked, so a character that just the bold file has counts as
    // missing.
    const FontFace* face = StyleFor(false, false).Face;
    return face && face->Glyph(character);
}

Handle<Material> FontAsset::DefaultMaterial() const {
    return InterfaceLooks::Letters();
}

FontAsset& FontAsset::Default() {
    static Handle<FontAsset> font;
    if (font) return *font.Get();
    font = Resources::Load<FontAsset>("Fonts/Main");
    if (font) return *font.Get();
    auto& made = NewObject<FontAsset>();
    made.SetName("Default");
    // The first file that opens is used, so DejaVu serves only where Noto is missing.
    made.Regular = {"NotoSans-Regular.ttf", "DejaVuSans.ttf"};
    made.Bold = {"NotoSans-Bold.ttf", "DejaVuSans-Bold.ttf"};
    made.Italic = {"NotoSans-Italic.ttf"};
    made.BoldItalic = {"NotoSans-BoldItalic.ttf"};
    font = &made;
    return made;
}

FontAsset::StyledFace FontAsset::FallbackFor(char32_t character, bool bold, bool italic) {
    if (const Handle<TextSettings> settings = TextSettings::Current())
        for (const Handle<FontAsset>& font : settings->FallbackFonts)
            if (font && font->HasCharacter(character)) return font->StyleFor(bold, italic);
    for (const auto& [regular, heavy] : LastResorts) {
        // A heavy file that has the character needs no thickening. Otherwise the regular file is
        // thickened, as with wqy-zenhei.ttc, which has no heavy one beside it.
        const FontFace* face = bold && heavy ? FontFace::Open(heavy) : nullptr;
        if (face && face->Glyph(character)) return {face, false, italic};
        face = FontFace::Open(regular);
        if (face && face->Glyph(character)) return {face, bold, italic};
    }
    return {};
}

Handle<TextSettings> TextSettings::Current() {
    if (!CurrentSettings()) {
        CurrentSettings() = Resources::Load<TextSettings>("TextSettings");
        // The empty object spares later calls another load and lets callers use the result without
        // a check.
        if (!CurrentSettings()) CurrentSettings() = &NewObject<TextSettings>();
    }
    return CurrentSettings();
}

void TextSettings::SetCurrent(const Handle<TextSettings>& settings) {
    CurrentSettings() = settings;
}

Sprite* TextSettings::FindSprite(std::string_view name) {
    const Handle<TextSettings> settings = Current();
    // The atlas is kept in the settings, which Revision then sees as a change. If it does not
    // load, the next call tries again.
    if (!settings->Sprites) settings->Sprites = Resources::Load<SpriteAtlas>("TextSprites");
    return settings->Sprites ? settings->Sprites->FindSprite(name) : nullptr;
}

const GradientPreset* TextSettings::FindGradient(std::string_view name) {
    for (const Handle<GradientPreset>& gradient : Current()->Gradients)
        if (gradient && gradient->Name() == name) return gradient.Get();
    return nullptr;
}

uint32_t TextSettings::Revision() {
    static std::vector<Handle<FontAsset>> seen;
    static Handle<SpriteAtlas> seenSprites;
    static uint32_t revision = 1;
    const Handle<TextSettings> current = Current();
    // Compared with copies from the last call. As seen starts empty, a first call with fallback
    // fonts already gives 2.
    if (seen != current->FallbackFonts || seenSprites != current->Sprites) {
        seen = current->FallbackFonts;
        seenSprites = current->Sprites;
        ++revision;
    }
    return revision;
}

} // namespace orvanta
