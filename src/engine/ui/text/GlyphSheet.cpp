/*
 * Packs glyph pictures into shared textures of 1024 by 1024 and turns their coverage into distance
 * fields on the way. Add looks for room in the newest sheet, starts another when that one is full,
 * and writes the field that DistanceField makes with two runs of SpreadOver. The sheets stand in
 * one static list that only grows, so the index in a GlyphPicture stays valid. Add changes a
 * texture's bytes and marks its sheet; SendChanges has to follow before the device gets them.
 */
#include "engine/ui/text/GlyphSheet.h"

#include "engine/draw/Texture.h"

namespace orvanta {
namespace {

constexpr int32_t SheetSize = 1024;
// Larger than any squared distance within a sheet, about 2 * 1023 * 1023 at most, yet finite: two
// of them subtract to 0 in SpreadAlong, where infinities would give NaN.
constexpr float Far = 1e10f;

struct Shelf {
    int32_t Y = 0, Height = 0, X = 0;
};
struct Sheets {
    Handle<Texture2D> Picture;
    std::vector<Shelf> Shelves;
    int32_t Top = 0;
    bool Changed = false;
};
std::vector<Sheets>& All() {
    static std::vector<Sheets> sheets;
    return sheets;
}

// Squared distances to the nearest zero along one line, by the lower envelope of parabolas.
void SpreadAlong(float* values, int32_t count, int32_t stride, std::vector<float>& in, std::vector<int32_t>& tops,
                 std::vector<float>& bounds) {
    // Copied first, since the results are written over the same cells.
    for (int32_t i = 0; i < count; ++i) in[i] = values[i * stride];
    int32_t last = 0;
    tops[0] = 0;
    bounds[0] = -Far;
    bounds[1] = Far;
    for (int32_t i = 1; i < count; ++i) {
        float cut;
        do {
            const int32_t top = tops[last];
            // Where the parabolas of i and top meet. With in[0] = 4 and in[1] = 0 the cut is (0 -
            // 4 + 1) / 2 = -1.5, left of cell 0, which therefore takes its value from cell 1: 0 +
            // 1 * 1 = 1.
            cut = (in[i] - in[top] + static_cast<float>(i * i - top * top)) / static_cast<float>(2 * (i - top));
        } while (cut <= bounds[last] && --last >= 0);
        tops[++last] = i;
        bounds[last] = cut;
        bounds[last + 1] = Far;
    }
    for (int32_t i = 0, k = 0; i < count; ++i) {
        while (bounds[k + 1] < static_cast<float>(i)) ++k;
        const auto way = static_cast<float>(i - tops[k]);
        values[i * stride] = in[tops[k]] + way * way;
    }
}

// The columns leave squared distances along y and the rows add those along x, so both passes
// together give the full squared distance. `bounds` holds one entry more than there are parabolas,
// for the closing Far.
void SpreadOver(std::vector<float>& field, int32_t width, int32_t height) {
    const auto longest = static_cast<size_t>(std::max(width, height));
    std::vector<float> in(longest), bounds(longest + 2);
    std::vector<int32_t> tops(longest + 1);
    for (int32_t x = 0; x < width; ++x) SpreadAlong(&field[x], height, width, in, tops, bounds);
    for (int32_t y = 0; y < height; ++y) SpreadAlong(&field[y * width], width, 1, in, tops, bounds);
}

// 128 on the outline, 255 and 0 a spread inside and outside; bottom row first.
Bytes DistanceField(std::span<const uint8_t> coverage, int32_t width, int32_t height) {
    constexpr int32_t margin = GlyphSheet::Spread;
    const int32_t fullWidth = width + 2 * margin, fullHeight = height + 2 * margin;
    std::vector<float> outside(fullWidth * fullHeight, Far), inside(fullWidth * fullHeight, 0);
    for (int32_t y = 0; y < height; ++y) {
        for (int32_t x = 0; x < width; ++x) {
            const float covered = static_cast<float>(coverage[y * width + x]) / 255;
            // Turns the rows over: with a height of 2 and a margin of 8, y = 0 lands in row 9 and
            // y = 1 in row 8.
            const size_t at = (fullHeight - 1 - margin - y) * fullWidth + x + margin;
            const float out = std::max(0.0f, 0.5f - covered), in = std::max(0.0f, covered - 0.5f);
            outside[at] = covered >= 1 ? 0 : covered <= 0 ? Far : out * out;
            inside[at] = covered >= 1 ? Far : covered <= 0 ? 0 : in * in;
        }
    }
    SpreadOver(outside, fullWidth, fullHeight);
    SpreadOver(inside, fullWidth, fullHeight);
    Bytes field(outside.size());
    for (size_t i = 0; i < field.size(); ++i) {
        // A pixel of coverage 51 has covered = 0.2 and out = 0.3, so its distance is -0.3 and its
        // byte 123.
        const float distance = std::sqrt(inside[i]) - std::sqrt(outside[i]);
        field[i] = static_cast<uint8_t>(std::clamp(128 + distance * 127 / margin, 0.0f, 255.0f));
    }
    return field;
}

bool FindRoom(Sheets& sheet, int32_t width, int32_t height, int32_t& x, int32_t& y) {
    for (Shelf& shelf : sheet.Shelves) {
        // A shelf 40 high takes glyphs 28 to 40 high; lower ones would leave too much of it empty.
        if (shelf.Height >= height && shelf.Height <= height + 12 && shelf.X + width <= SheetSize) {
            x = shelf.X;
            y = shelf.Y;
            shelf.X += width;
            return true;
        }
    }
    if (sheet.Top + height > SheetSize) return false;
    x = 0;
    y = sheet.Top;
    sheet.Shelves.push_back({y, height, width});
    sheet.Top += height;
    return true;
}

} // namespace

GlyphPicture GlyphSheet::Add(std::span<const uint8_t> coverage, int32_t width, int32_t height, int32_t left,
                             int32_t top) {
    const int32_t fullWidth = width + 2 * Spread, fullHeight = height + 2 * Spread;
    // FindRoom does not check the width for a new shelf, so this line keeps glyphs within the
    // sheet. It also ensures that the second FindRoom below, on an empty sheet, succeeds.
    if (width <= 0 || height <= 0 || fullWidth > SheetSize || fullHeight > SheetSize) return {};
    std::vector<Sheets>& sheets = All();
    int32_t x = 0, y = 0;
    if (sheets.empty() || !FindRoom(sheets.back(), fullWidth, fullHeight, x, y)) {
        Sheets& sheet = sheets.emplace_back();
        sheet.Picture = Texture2D::Make(SheetSize, SheetSize, TextureFormat::Alpha8);
        sheet.Picture->SetName("Glyphs " + std::to_string(sheets.size()));
        sheet.Picture->SetWrap(TextureWrap::Clamp);
        FindRoom(sheet, fullWidth, fullHeight, x, y);
    }
    sheets.back().Picture->SetBytes(x, y, fullWidth, fullHeight, DistanceField(coverage, width, height));
    sheets.back().Changed = true;

    constexpr float em = PixelsPerEm, size = SheetSize;
    GlyphPicture picture;
    picture.Sheet = static_cast<int32_t>(sheets.size()) - 1;
    // With left = 2, top = 30, width = 20 and height = 30 the box starts at (-6 / 48, -8 / 48) and
    // measures 36 / 48 by 46 / 48: the margin is part of it.
    picture.Box = {(left - Spread) / em, (top - height - Spread) / em, fullWidth / em, fullHeight / em};
    picture.Uv = {x / size, y / size, fullWidth / size, fullHeight / size};
    return picture;
}

int32_t GlyphSheet::Count() {
    return static_cast<int32_t>(All().size());
}

// The index must lie in 0..Count() - 1; the -1 of a blank has to be sorted out by the caller.
Handle<Texture> GlyphSheet::Sheet(int32_t index) {
    return All()[index].Picture;
}

void GlyphSheet::SendChanges() {
    for (Sheets& sheet : All()) {
        if (sheet.Changed) sheet.Picture->Apply(false);
        sheet.Changed = false;
    }
}

} // namespace orvanta
