// Pictures of glyphs as distance fields, made when first needed and shared by all texts.
#pragma once

#include "engine/base/Maths.h"
#include "engine/base/Ref.h"

namespace orvanta {

class Texture;

struct GlyphPicture {
    // There is none when nothing is to be drawn, as for a blank.
    int32_t Sheet = -1;
    // Lies about the pen's place, in shares of the font size, with y up.
    Rect Box;
    Rect Uv;
};

class GlyphSheet {
public:
    static constexpr int32_t PixelsPerEm = 48;
    // Counts the pixels that the field reaches beyond the outline.
    static constexpr int32_t Spread = 8;

    // `coverage`: 0..255, rows from the top, its top left corner at (left, top) from the pen in pixels, y up.
    static GlyphPicture Add(std::span<const uint8_t> coverage, int32_t width, int32_t height, int32_t left,
                            int32_t top);
    static int32_t Count();
    static Handle<Texture> Sheet(int32_t index);
    // Sends them to the drawing device.
    static void SendChanges();
};

} // namespace orvanta
