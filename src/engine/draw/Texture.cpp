/*
 * Keeps the pictures behind textures, render targets and cubes. A constructor puts the fitting
 * kind of picture into the shared base; Own and Picture cast it back to that kind and raise an
 * error once unloading has dropped it. Writing single pixels or bytes changes the copy in memory,
 * while Apply, loading and reinitializing also mark it as new. Temporary targets wait in a static
 * list between uses, and a static handle names the active target, from which ReadPixels takes its
 * pixels. Neither has a lock.
 */
#include "engine/draw/Texture.h"

#include "engine/base/Error.h"
#include "engine/draw/DrawWorld.h"
#include "engine/draw/PictureData.h"

#include <GLES3/gl3.h>

namespace orvanta {

Texture::Texture() = default;
Texture::~Texture() = default;

int32_t Texture::Width() const {
    return _data ? _data->Width : 0;
}

int32_t Texture::Height() const {
    return _data ? _data->Height : 0;
}

// From here on Width and Height give 0, while calls that go through Own or Picture raise an error.
void Texture::OnUnload() {
    _data.reset();
    _shown.reset();
}

int64_t Texture::SizeInMemory() const {
    // After unloading the pointer is null and so is the result of the cast, which leaves the size
    // of the object alone.
    const auto* stored = dynamic_cast<const StoredPicture*>(_data.get());
    return Object::SizeInMemory() + (stored ? stored->SizeInMemory() : 0);
}

Texture2D::Texture2D() {
    _data = New<StoredPicture>();
}

// Raises an error for a destroyed texture, as a call through its handle would.
StoredPicture& Texture2D::Own() const {
    if (!_data) throw MissingObjectError("The texture was destroyed");
    return static_cast<StoredPicture&>(*_data);
}

Handle<Texture2D> Texture2D::Make(int32_t width, int32_t height, TextureFormat format, bool mipmaps) {
    Texture2D& made = NewObject<Texture2D>();
    StoredPicture& picture = made.Own();
    // The format must be set before Reinitialize, which works out the size of the buffer from it.
    picture.Format = format;
    picture.Mipmaps = mipmaps;
    made.Reinitialize(width, height);
    return &made;
}

Handle<Texture2D> Texture2D::White() {
    static Handle<Texture2D> white;
    // Tested at each call, so an empty handle leads to a new texture and not to an error.
    if (!white) {
        white = Make(1, 1);
        white->SetPixel(0, 0, {1, 1, 1, 1});
        white->SetName("White");
    }
    return white;
}

bool Texture2D::IsFormatSupported(TextureFormat format) {
    return format == TextureFormat::Rgba32 || format == TextureFormat::Rgb24 || format == TextureFormat::Alpha8;
}

bool Texture2D::LoadImage(BytesView file) {
    // Decoded apart from the texture and moved in only on success, so a bad file leaves the old
    // pixels alone.
    auto picture = PictureFile::Decode(file, DrawSystem::Facts().MaxTextureSize);
    if (!picture) return false;
    Own().SetPixels(std::move(*picture));
    Own().IsNew = true;
    return true;
}

Bytes Texture2D::EncodeToJpeg(int32_t quality) const {
    StoredPicture& own = Own();
    return PictureFile::EncodeJpeg({own.Width, own.Height, own.Format, own.Pixels()}, quality);
}

TextureFormat Texture2D::Format() const {
    return Own().Format;
}

int32_t Texture2D::MipmapCount() const {
    if (!Own().Mipmaps) return 1;
    // One level for each halving down to a single pixel: a longer side of 100 needs 7 bits, which
    // gives 7 levels (100, 50, 25, 12, 6, 3, 1).
    return std::bit_width(static_cast<uint32_t>(std::max(Width(), Height())));
}

bool Texture2D::IsReadable() const {
    // _data is tested first because Own would throw; a destroyed texture is just not readable.
    return _data && Own().IsReadable;
}

static Color ReadPixel(const uint8_t* pixel, TextureFormat format) {
    constexpr float Unit = 1 / 255.0f;
    // A format with alpha only reads as white, so its one byte acts as coverage. Rgb24 below reads
    // as opaque.
    if (format == TextureFormat::Alpha8) return {1, 1, 1, pixel[0] * Unit};
    const float alpha = format == TextureFormat::Rgba32 ? pixel[3] * Unit : 1;
    return {pixel[0] * Unit, pixel[1] * Unit, pixel[2] * Unit, alpha};
}

static void WritePixel(uint8_t* pixel, TextureFormat format, const Color32& color) {
    if (format == TextureFormat::Alpha8) {
        pixel[0] = color.a;
        return;
    }
    pixel[0] = color.r;
    pixel[1] = color.g;
    pixel[2] = color.b;
    if (format == TextureFormat::Rgba32) pixel[3] = color.a;
}

std::vector<Color> Texture2D::Pixels() const {
    StoredPicture& own = Own();
    const Bytes& bytes = own.Pixels();
    const int32_t step = StoredPicture::PixelSize(own.Format);
    std::vector<Color> pixels(bytes.size() / step);
    for (size_t i = 0; i < pixels.size(); ++i) pixels[i] = ReadPixel(&bytes[i * step], own.Format);
    return pixels;
}

void Texture2D::SetPixels(std::span<const Color> pixels) {
    StoredPicture& own = Own();
    Bytes& bytes = own.Pixels();
    const int32_t step = StoredPicture::PixelSize(own.Format);
    // The sizes must match exactly; a longer span would write past the end of the buffer.
    if (pixels.size() * step != bytes.size())
        throw ArgumentError("pixels", "As many pixels as the texture has are needed");
    for (size_t i = 0; i < pixels.size(); ++i) WritePixel(&bytes[i * step], own.Format, ToColor32(pixels[i]));
}

// Brings a coordinate into 0 to size - 1; size must be above zero. With size 4, clamping turns -1
// into 0 and 5 into 3, while repeating turns them into 3 and 1. The remainder of a negative number
// is negative or zero in C++, hence the added size.
static int32_t Inside(int32_t place, int32_t size, TextureWrap wrap) {
    if (wrap == TextureWrap::Clamp) return std::clamp(place, 0, size - 1);
    const int32_t rest = place % size;
    return rest < 0 ? rest + size : rest;
}

Color Texture2D::Pixel(int32_t x, int32_t y) const {
    StoredPicture& own = Own();
    // Widened before the multiplication, so the index of a large picture does not overflow 32
    // bits.
    const size_t place = static_cast<size_t>(Inside(y, own.Height, Wrap())) * own.Width + Inside(x, own.Width, Wrap());
    return ReadPixel(&own.Pixels()[place * StoredPicture::PixelSize(own.Format)], own.Format);
}

void Texture2D::SetPixel(int32_t x, int32_t y, const Color& color) {
    StoredPicture& own = Own();
    const size_t place = static_cast<size_t>(Inside(y, own.Height, Wrap())) * own.Width + Inside(x, own.Width, Wrap());
    WritePixel(&own.Pixels()[place * StoredPicture::PixelSize(own.Format)], own.Format, ToColor32(color));
}

// Pixel centres lie at halves, hence the 0.5 taken off. With a width of 4, u 0.5 gives x 1.5, an
// even blend of columns 1 and 2. At the edges left can be -1, or left + 1 can equal the width;
// Pixel then wraps or clamps them.
Color Texture2D::SampleBilinear(float u, float v) const {
    const float x = u * Width() - 0.5f, y = v * Height() - 0.5f;
    const int32_t left = Maths::FloorToInt(x), bottom = Maths::FloorToInt(y);
    const Color low = Lerp(Pixel(left, bottom), Pixel(left + 1, bottom), x - left);
    const Color high = Lerp(Pixel(left, bottom + 1), Pixel(left + 1, bottom + 1), x - left);
    return Lerp(low, high, y - bottom);
}

BytesView Texture2D::PixelBytes() const {
    return Own().Pixels();
}

void Texture2D::SetBytes(int32_t x, int32_t y, int32_t width, int32_t height, BytesView bytes) {
    StoredPicture& own = Own();
    const size_t step = StoredPicture::PixelSize(own.Format), row = width * step;
    // Written as a subtraction because x + width could overflow. A negative width makes row huge,
    // but the sign tests end the condition before row is used.
    if (x < 0 || y < 0 || width < 0 || height < 0 || x > own.Width - width || y > own.Height - height ||
        bytes.size() < row * height)
        throw ArgumentError("bytes", "The rectangle does not lie in the texture, or has too few bytes");
    Bytes& pixels = own.Pixels();
    // The source rows follow each other without gaps, while those of the texture are own.Width
    // pixels apart, so each row is copied by itself.
    for (int32_t i = 0; i < height; ++i)
        std::copy_n(&bytes[row * i], row, &pixels[(static_cast<size_t>(y + i) * own.Width + x) * step]);
}

void Texture2D::Reinitialize(int32_t width, int32_t height) {
    StoredPicture& own = Own();
    const int32_t limit = DrawSystem::Facts().MaxTextureSize;
    // A size of 0 or less becomes 1, so the texture has at least one pixel. The old pixels are not
    // carried over.
    DecodedPicture picture{std::clamp(width, 1, limit), std::clamp(height, 1, limit), own.Format, {}};
    picture.Pixels.resize(static_cast<size_t>(picture.Width) * picture.Height * StoredPicture::PixelSize(own.Format));
    own.SetPixels(std::move(picture));
    own.IsNew = true;
}

void Texture2D::ReadPixels(const Rect& source, int32_t x, int32_t y) {
    StoredPicture& own = Own();
    const Handle<RenderTexture> active = RenderTexture::Active();
    if (!active) DrawSystem::BeforeReadingScreen();
    TargetPicture& from = active ? active->Picture() : DrawWorld::Get().ScreenPicture();
    const int32_t left = std::max(Maths::RoundToInt(source.x), 0), bottom = std::max(Maths::RoundToInt(source.y), 0);
    // The smallest of what is asked for, what the source has left and what fits into this texture.
    // Asking for 10 columns from column 60 of a target 64 wide leaves 4.
    const int32_t width = std::min({Maths::RoundToInt(source.width), from.Width - left, own.Width - x});
    const int32_t height = std::min({Maths::RoundToInt(source.height), from.Height - bottom, own.Height - y});
    // A negative place is refused before it can become an index. An empty rectangle is no error;
    // it just changes nothing.
    if (x < 0 || y < 0 || width <= 0 || height <= 0) return;

    const size_t count = static_cast<size_t>(width) * height;
    // Starts out as the clear colour, which is the result when there is no device or the target
    // was not created.
    std::vector<Color32> read(count, ToColor32(from.Cleared));
    if (Device::IsOn() && from.IsCreated()) {
        glBindFramebuffer(GL_READ_FRAMEBUFFER, from.ReadFramebuffer());
        glPixelStorei(GL_PACK_ALIGNMENT, 1);
        // Read as four bytes a pixel whatever the format of this texture is; WritePixel below
        // keeps what that format holds. GL gives the rows from the bottom up, as they are stored
        // here, so nothing is flipped.
        glReadPixels(left, bottom, width, height, GL_RGBA, GL_UNSIGNED_BYTE, read.data());
    }
    Bytes& pixels = own.Pixels();
    const int32_t step = StoredPicture::PixelSize(own.Format);
    for (int32_t row = 0; row < height; ++row) {
        const Color32* from = &read[static_cast<size_t>(row) * width];
        uint8_t* to = &pixels[(static_cast<size_t>(y + row) * own.Width + x) * step];
        for (int32_t i = 0; i < width; ++i, to += step) WritePixel(to, own.Format, from[i]);
    }
}

void Texture2D::Apply(bool updateMipmaps, bool dropPixels) {
    Own().IsNew = true;
    if (dropPixels) Own().Drop();
}

void Texture2D::ShowPictureOf(Handle<Texture2D> other) {
    // Takes what the other shows now, so a chain is resolved at once and a later switch of the
    // other is not followed. An empty handle brings back the own picture. Size and pixel access
    // stay with the own picture throughout.
    _shown = other ? Ref<PictureData>(other->Shown()) : nullptr;
}

Cubemap::Cubemap() {
    _data = New<StoredPicture>();
    _wrap = TextureWrap::Clamp;
}

RenderTexture::RenderTexture() {
    _data = New<TargetPicture>();
    _wrap = TextureWrap::Clamp;
}

TargetPicture& RenderTexture::Picture() const {
    if (!_data) throw MissingObjectError("The render texture was destroyed");
    return static_cast<TargetPicture&>(*_data);
}

const RenderTextureSettings& RenderTexture::Settings() const {
    return Picture().Settings;
}

// Fits the settings to what can be made: a width of 0 becomes 1, and 16 samples become 8. Sizes
// above the limit of the device are cut to it.
static RenderTextureSettings Possible(RenderTextureSettings settings) {
    const int32_t limit = DrawSystem::Facts().MaxTextureSize;
    settings.Width = std::clamp(settings.Width, 1, limit);
    settings.Height = std::clamp(settings.Height, 1, limit);
    settings.Samples = std::clamp(settings.Samples, 1, 8);
    return settings;
}

Handle<RenderTexture> RenderTexture::Make(const RenderTextureSettings& settings) {
    RenderTexture& made = NewObject<RenderTexture>();
    made.Picture().Settings = Possible(settings);
    // Puts the size into the picture too, where Width and Height look for it.
    made.Resize(settings.Width, settings.Height);
    return &made;
}

static std::vector<Handle<RenderTexture>>& FreeTemporaries() {
    static std::vector<Handle<RenderTexture>> free;
    return free;
}

Handle<RenderTexture> RenderTexture::TakeTemporary(const RenderTextureSettings& settings) {
    auto& free = FreeTemporaries();
    // Empty handles must go first, since the search below calls through each one that is left.
    std::erase_if(free, [](const auto& texture) { return !texture; });
    // Stored settings are already clamped, so the wanted ones are clamped as well; otherwise a
    // request for width 0 would never match the target of width 1 that it once made.
    const auto equal =
        std::ranges::find_if(free, [&](const auto& texture) { return texture->Settings() == Possible(settings); });
    Handle<RenderTexture> taken = equal != free.end() ? *equal : Make(settings);
    if (equal != free.end()) free.erase(equal);
    taken->_isLent = true;
    // A former borrower may have changed both, and they are not part of the settings compared
    // above.
    taken->SetWrap(TextureWrap::Clamp);
    taken->SetFilter(TextureFilter::Bilinear);
    return taken;
}

void RenderTexture::ReturnTemporary(Handle<RenderTexture> texture) {
    // The flag makes a second return harmless: a target listed twice could be lent to two users at
    // once. Targets that were not taken from here are ignored as well.
    if (!texture || !texture->_isLent) return;
    texture->_isLent = false;
    texture->Release();
    FreeTemporaries().push_back(texture);
}

static Handle<RenderTexture>& ActiveTexture() {
    static Handle<RenderTexture> active;
    return active;
}

Handle<RenderTexture> RenderTexture::Active() {
    return ActiveTexture();
}

void RenderTexture::SetActive(Handle<RenderTexture> texture) {
    ActiveTexture() = std::move(texture);
}

bool RenderTexture::Create() {
    return Picture().Create();
}

bool RenderTexture::IsCreated() const {
    return _data && Picture().IsCreated();
}

void RenderTexture::Release() {
    Picture().Release();
}

void RenderTexture::Resize(int32_t width, int32_t height) {
    TargetPicture& picture = Picture();
    picture.Settings.Width = width;
    picture.Settings.Height = height;
    picture.Settings = Possible(picture.Settings);
    // Compared after clamping. An unchanged size returns before the release, so the target keeps
    // its memory on the device and what was drawn.
    if (picture.Width == picture.Settings.Width && picture.Height == picture.Settings.Height) return;
    picture.Release();
    picture.Width = picture.Settings.Width;
    picture.Height = picture.Settings.Height;
}

} // namespace orvanta
