/*
 * Reads the size of PNG, JPEG and WebP files from their headers, decodes them through SDL_image
 * and writes JPEG into memory. Decode begins with Size, so a picture that is too large is refused
 * before its pixels are unpacked, and the library's result must then agree with the header. Rows
 * are turned over on the way in and out, as files begin at the top and DecodedPicture at the
 * bottom.
 */
#include "engine/draw/PictureData.h"

#include <SDL2/SDL_image.h>

namespace orvanta {

namespace {

// Callers check the bounds. A number above INT32_MAX, such as the bytes 80 00 00 00, becomes -1,
// which Size refuses as a side below 1.
int32_t BigEndian(BytesView bytes, size_t at, int count) {
    int64_t number = 0;
    for (int i = 0; i < count; ++i) number = number * 256 + bytes[at + i];
    return number > INT32_MAX ? -1 : static_cast<int32_t>(number);
}

// The sum has 32 bits, so count may be 3 at most; SizeOfWebp adds a fourth byte itself, unsigned.
int32_t LittleEndian(BytesView bytes, size_t at, int count) {
    int32_t number = 0;
    for (int i = count; i-- > 0;) number = number * 256 + bytes[at + i];
    return number;
}

bool Has(BytesView bytes, size_t at, std::string_view text) {
    return bytes.size() >= at + text.size() && std::memcmp(bytes.data() + at, text.data(), text.size()) == 0;
}

struct Size {
    int32_t Width = 0, Height = 0;
    bool HasAlpha = false;
};

std::optional<Size> SizeOfPng(BytesView file) {
    if (file.size() < 26 || !Has(file, 0, "\x89PNG\r\n\x1a\n") || !Has(file, 12, "IHDR")) return {};
    // Colour or grey comes without alpha here, whereas a palette may have some.
    const bool isOpaque = (file[25] == 2 || file[25] == 0);
    return Size{BigEndian(file, 16, 4), BigEndian(file, 20, 4), !isOpaque};
}

// Hops from segment to segment until one holds the frame size. The stored length counts its own
// two bytes but not the marker: a segment at 2 with length 16 is followed by one at 20.
std::optional<Size> SizeOfJpeg(BytesView file) {
    if (!Has(file, 0, "\xff\xd8")) return {};
    for (size_t at = 2; at + 9 <= file.size();) {
        if (file[at] != 0xff) return {};
        const uint8_t kind = file[at + 1];
        if (kind == 0xff) {
            ++at;
        } else if (kind >= 0xc0 && kind <= 0xcf && kind != 0xc4 && kind != 0xc8 && kind != 0xcc) {
            // Height comes before width here. The three kinds left out above lie in the same range
            // but hold no size.
            return Size{BigEndian(file, at + 7, 2), BigEndian(file, at + 5, 2)};
        } else {
            at += 2 + BigEndian(file, at + 2, 2);
        }
    }
    return {};
}

std::optional<Size> SizeOfWebp(BytesView file) {
    if (file.size() < 30 || !Has(file, 0, "RIFF") || !Has(file, 8, "WEBP")) return {};
    if (Has(file, 12, "VP8X"))
        return Size{LittleEndian(file, 24, 3) + 1, LittleEndian(file, 27, 3) + 1, (file[20] & 0x10) != 0};
    if (Has(file, 12, "VP8 ")) return Size{LittleEndian(file, 26, 2) & 0x3fff, LittleEndian(file, 28, 2) & 0x3fff};
    if (!Has(file, 12, "VP8L")) return {};
    // Width and height less one take 14 bits each: 100 x 50 is stored as 99 + 49 * 16384 = 802915.
    const uint32_t bits = static_cast<uint32_t>(LittleEndian(file, 21, 3)) | static_cast<uint32_t>(file[24]) << 24;
    return Size{static_cast<int32_t>(bits & 0x3fff) + 1, static_cast<int32_t>(bits >> 14 & 0x3fff) + 1, true};
}

struct FreeSurface {
    void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
};
using Surface = std::unique_ptr<SDL_Surface, FreeSurface>;

} // namespace

std::optional<DecodedPicture> PictureFile::Size(BytesView file, int32_t maximumSide) {
    auto size = SizeOfPng(file);
    if (!size) size = SizeOfJpeg(file);
    if (!size) size = SizeOfWebp(file);
    if (!size || std::min(size->Width, size->Height) < 1 || std::max(size->Width, size->Height) > maximumSide)
        return {};
    return DecodedPicture{size->Width, size->Height, size->HasAlpha ? TextureFormat::Rgba32 : TextureFormat::Rgb24, {}};
}

std::optional<DecodedPicture> PictureFile::Decode(BytesView file, int32_t maximumSide) {
    auto picture = Size(file, maximumSide);
    if (!picture || file.size() > INT32_MAX) return {};
    Surface loaded(IMG_Load_RW(SDL_RWFromConstMem(file.data(), static_cast<int>(file.size())), 1));
    // The header decides between three and four channels, so a palette or grey file ends up in the
    // format that Size announced.
    const bool hasAlpha = picture->Format == TextureFormat::Rgba32;
    const uint32_t format = hasAlpha ? SDL_PIXELFORMAT_RGBA32 : SDL_PIXELFORMAT_RGB24;
    if (loaded && loaded->format->format != format) loaded.reset(SDL_ConvertSurfaceFormat(loaded.get(), format, 0));
    if (!loaded || loaded->w != picture->Width || loaded->h != picture->Height) return {};

    const size_t row = static_cast<size_t>(loaded->w) * (hasAlpha ? 4 : 3);
    picture->Pixels.resize(row * loaded->h);
    // Copied row by row because pitch may include padding: three Rgb24 pixels use 9 bytes, while
    // pitch may be 12.
    for (int32_t y = 0; y < loaded->h; ++y) // files begin at the top
        std::memcpy(&picture->Pixels[row * (loaded->h - 1 - y)],
                    static_cast<const uint8_t*>(loaded->pixels) + static_cast<size_t>(loaded->pitch) * y, row);
    return picture;
}

// The encoder writes into a stream that grows.
static size_t Append(SDL_RWops* stream, const void* data, size_t size, size_t count) {
    auto& bytes = *static_cast<Bytes*>(stream->hidden.unknown.data1);
    const auto* start = static_cast<const uint8_t*>(data);
    bytes.insert(bytes.end(), start, start + size * count);
    return count;
}

Bytes PictureFile::EncodeJpeg(const DecodedPicture& picture, int32_t quality) {
    // The surface below only borrows this buffer, so it must live longer. Alpha is left out, and a
    // format of one byte fills all three channels.
    Bytes upright(static_cast<size_t>(picture.Width) * picture.Height * 3);
    const int32_t step = StoredPicture::PixelSize(picture.Format);
    for (int32_t y = 0; y < picture.Height; ++y)
        for (int32_t x = 0; x < picture.Width; ++x) {
            const size_t from = (static_cast<size_t>(picture.Height - 1 - y) * picture.Width + x) * step;
            for (int32_t channel = 0; channel < 3; ++channel)
                upright[(static_cast<size_t>(y) * picture.Width + x) * 3 + channel] =
                    picture.Pixels[from + (step == 1 ? 0 : channel)];
        }
    Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(upright.data(), picture.Width, picture.Height, 24,
                                                       picture.Width * 3, SDL_PIXELFORMAT_RGB24));
    Bytes file;
    SDL_RWops* stream = SDL_AllocRW();
    stream->type = SDL_RWOPS_UNKNOWN;
    stream->hidden.unknown.data1 = &file;
    stream->write = &Append;
    stream->size = [](SDL_RWops* s) {
        return static_cast<Sint64>(static_cast<Bytes*>(s->hidden.unknown.data1)->size());
    };
    // Writes land at the end whatever is asked, so any seek answers with the present size.
    stream->seek = [](SDL_RWops* s, Sint64, int) { return s->size(s); };
    stream->read = [](SDL_RWops*, void*, size_t, size_t) { return size_t(0); };
    stream->close = [](SDL_RWops* s) {
        SDL_FreeRW(s);
        return 0;
    };
    // The 1 closes the stream, which frees it but not the bytes. A failed save clears what was
    // written, so an empty result means failure.
    if (!surface || IMG_SaveJPG_RW(surface.get(), stream, 1, std::clamp(quality, 1, 100)) != 0) file.clear();
    return file;
}

} // namespace orvanta
