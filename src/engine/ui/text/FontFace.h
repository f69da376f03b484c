// One font file: its characters, measures and outlines.
#pragma once

#include "engine/base/Bytes.h"
#include "engine/ui/text/GlyphSheet.h"

struct hb_font_t;
struct FT_FaceRec_;

namespace orvanta {

class FontFace {
public:
    // A path, or the bare name of a file in the content's or the system's font folders. None: no such font.
    static const FontFace* Open(const std::string& file);
    static std::unique_ptr<FontFace> FromData(Bytes data);
    ~FontFace();

    uint32_t Glyph(char32_t character) const; // 0: it has none
    float Advance(uint32_t glyph) const;      // in shares of the font size, as are all measures
    float Ascent() const { return _ascent; }
    float Descent() const { return _descent; } // positive
    hb_font_t* Shaper() const { return _shaper; }
    const GlyphPicture& Picture(uint32_t glyph, bool thickened) const;

private:
    FontFace() = default;
    bool Load(Bytes data, const std::string& path);

    Bytes _data;
    std::string _path;
    hb_font_t* _shaper = nullptr;
    mutable FT_FaceRec_* _outlines = nullptr; // opened with the first picture
    float _unit = 1, _ascent = 1, _descent = 0.25f;
    mutable std::unordered_map<uint32_t, GlyphPicture> _pictures;
};

} // namespace orvanta
