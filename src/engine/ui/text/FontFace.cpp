/*
 * Opens fonts from files or from data and gives glyph numbers, widths and pictures. HarfBuzz reads
 * the font at once and answers for glyphs and measures, while FreeType opens it only when the
 * first picture is wanted. Open keeps one face per file name until the program ends, so its
 * pointers stay valid; FromData hands the face to the caller. Pictures go to GlyphSheet and are
 * remembered per glyph and thickness.
 */
#include "engine/ui/text/FontFace.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include <hb-ot.h>
#include <hb.h>

namespace orvanta {
namespace {

FT_Library Library() {
    // Never released, because the faces in Open's static map still call FT_Done_Face when the
    // program ends.
    static FT_Library library = [] {
        FT_Library made = nullptr;
        FT_Init_FreeType(&made);
        return made;
    }();
    return library;
}

// Where systems keep their fonts; read once, when a font is asked for that the content does not bring.
const std::unordered_map<std::string, std::string>& SystemFonts() {
    static const std::unordered_map<std::string, std::string> fonts = [] {
        std::unordered_map<std::string, std::string> found;
        for (const char* folder : {"/usr/share/fonts", "/usr/local/share/fonts", "/system/fonts", "/Library/Fonts",
                                   "/System/Library/Fonts", "C:/Windows/Fonts"}) {
            std::error_code ignored;
            // A missing folder sets the error code, which ends the loop at once. emplace keeps the
            // first file of a name, so earlier folders win.
            for (std::filesystem::recursive_directory_iterator at(folder, ignored), end; !ignored && at != end;
                 at.increment(ignored))
                if (at->is_regular_file(ignored)) found.emplace(at->path().filename().string(), at->path().string());
        }
        return found;
    }();
    return fonts;
}

std::string FindFile(const std::string& file) {
    std::error_code ignored;
    // A name with a slash is tried as a path; a bare name is looked up only among the system
    // fonts.
    if (file.find('/') != std::string::npos)
        return std::filesystem::is_regular_file(file, ignored) ? file : std::string();
    const auto known = SystemFonts().find(file);
    return known == SystemFonts().end() ? std::string() : known->second;
}

} // namespace

const FontFace* FontFace::Open(const std::string& file) {
    static std::unordered_map<std::string, std::unique_ptr<FontFace>> open;
    // The empty entry is made before the search, so a missing or unusable file is remembered as
    // null and not sought again.
    auto [place, isNew] = open.try_emplace(file);
    if (!isNew) return place->second.get();
    const std::string path = FindFile(file);
    if (path.empty()) return nullptr;
    std::unique_ptr<FontFace> face(new FontFace);
    if (face->Load({}, path)) place->second = std::move(face);
    return place->second.get();
}

std::unique_ptr<FontFace> FontFace::FromData(Bytes data) {
    std::unique_ptr<FontFace> face(new FontFace);
    return face->Load(std::move(data), {}) ? std::move(face) : nullptr;
}

bool FontFace::Load(Bytes data, const std::string& path) {
    // The blob and the FreeType face point into these bytes without a copy, so _data must stay
    // unchanged while either is in use.
    _data = std::move(data);
    _path = path;
    hb_blob_t* blob = path.empty() ? hb_blob_create(reinterpret_cast<const char*>(_data.data()), _data.size(),
                                                    HB_MEMORY_MODE_READONLY, nullptr, nullptr)
                                   : hb_blob_create_from_file_or_fail(path.c_str());
    if (!blob) return false;
    hb_face_t* face = hb_face_create(blob, 0);
    hb_blob_destroy(blob);
    // HarfBuzz gives an empty face and not null for data it cannot read, so the glyph count has to
    // tell.
    if (hb_face_get_glyph_count(face) == 0) {
        hb_face_destroy(face);
        return false;
    }
    _shaper = hb_font_create(face);
    _unit = 1.0f / static_cast<float>(std::max(1u, hb_face_get_upem(face)));
    hb_face_destroy(face);
    hb_font_extents_t extents;
    // Font units become parts of an em: with 1000 units, an ascender of 800 and a descender of
    // -200 give 0.8 and 0.2.
    if (hb_font_get_h_extents(_shaper, &extents) && extents.ascender > 0) {
        _ascent = extents.ascender * _unit;
        _descent = -extents.descender * _unit;
    }
    return true;
}

FontFace::~FontFace() {
    if (_outlines) FT_Done_Face(_outlines);
    if (_shaper) hb_font_destroy(_shaper);
}

// Some fonts draw the sign for "number" as an N with nothing behind it. Another font has to draw it then.
static bool IsMereLetter(hb_font_t* font, hb_codepoint_t numberSign) {
    hb_codepoint_t letter = 0;
    hb_glyph_extents_t sign, plain;
    // The sign counts as a mere N if it is no wider than the N. If a lookup fails, it is kept.
    return hb_font_get_nominal_glyph(font, 'N', &letter) && hb_font_get_glyph_extents(font, numberSign, &sign) &&
           hb_font_get_glyph_extents(font, letter, &plain) && sign.width <= plain.width;
}

uint32_t FontFace::Glyph(char32_t character) const {
    hb_codepoint_t glyph = 0;
    if (!hb_font_get_nominal_glyph(_shaper, character, &glyph)) return 0;
    return character == U'№' && IsMereLetter(_shaper, glyph) ? 0 : glyph;
}

float FontFace::Advance(uint32_t glyph) const {
    return hb_font_get_glyph_h_advance(_shaper, glyph) * _unit;
}

const GlyphPicture& FontFace::Picture(uint32_t glyph, bool thickened) const {
    // The lowest bit holds the thickness: glyph 5 lies under 10, or 11 when thickened. The entry
    // is made first, so a glyph that fails below is not tried again.
    auto [place, isNew] = _pictures.try_emplace(glyph << 1 | uint32_t(thickened));
    GlyphPicture& picture = place->second;
    if (!isNew) return picture;
    if (!_outlines) {
        const FT_Error error = _path.empty() ? FT_New_Memory_Face(Library(), _data.data(), _data.size(), 0, &_outlines)
                                             : FT_New_Face(Library(), _path.c_str(), 0, &_outlines);
        if (error || FT_Set_Pixel_Sizes(_outlines, 0, GlyphSheet::PixelsPerEm)) return picture;
    }
    if (FT_Load_Glyph(_outlines, glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP)) return picture;
    // FreeType counts outlines in 64ths of a pixel, so the strength is a 24th of an em, which
    // would be 2 pixels at 48 per em.
    if (thickened && _outlines->glyph->format == FT_GLYPH_FORMAT_OUTLINE)
        FT_Outline_Embolden(&_outlines->glyph->outline, GlyphSheet::PixelsPerEm * 64 / 24);
    if (FT_Render_Glyph(_outlines->glyph, FT_RENDER_MODE_NORMAL)) return picture;
    const FT_Bitmap& bitmap = _outlines->glyph->bitmap;
    // The rows are passed on as one run with a byte per pixel, so padded rows and other pixel
    // formats are refused.
    if (bitmap.pitch != static_cast<int>(bitmap.width) || bitmap.pixel_mode != FT_PIXEL_MODE_GRAY) return picture;
    picture = GlyphSheet::Add({bitmap.buffer, size_t(bitmap.width) * bitmap.rows}, bitmap.width, bitmap.rows,
                              _outlines->glyph->bitmap_left, _outlines->glyph->bitmap_top);
    return picture;
}

} // namespace orvanta
