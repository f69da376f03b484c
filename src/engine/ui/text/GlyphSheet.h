// Pictures of glyphs as distance fields, made when first needed and shared by all texts.
#pragma once

#include "engine/base/Maths.h"
#include "engine/base/Ref.h"

namespace orvanta {

class Texture;

struct GlyphPicture {
    int32_t Sheet = -1; // none: nothing to draw, a blank for instance
    Rect Box;           // about the pen's place, in shares of the font size, y up
    Rect Uv;
};

class GlyphSheet {
public:
    static constexpr int32_t PixelsPerEm = 48;
    static constexpr int32_t Spread = 8; // pixels that the field reaches beyond the outline

    // `coverage`: 0..255, rows from the top, its top left corner at (left, top) from the pen in pixels, y up.
    static GlyphPicture Add(std::span<const uint8_t> coverage, int32_t width, int32_t height, int32_t left,
                            int32_t top);
    static int32_t Count();
    static Handle<Texture> Sheet(int32_t index);
    static void SendChanges(); // to the drawing device
};

} // namespace orvanta
