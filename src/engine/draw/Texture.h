// Pictures on the device: loaded ones, those that cameras draw into, and cubes.
#pragma once

#include "engine/base/Bytes.h"
#include "engine/base/Maths.h"
#include "engine/draw/Fwd.h"
#include "engine/scene/Object.h"

namespace orvanta {

// The number is written into caches.
enum class TextureFormat : int32_t { Rgba32 = 0, Rgb24 = 1, Alpha8 = 2 };
enum class TextureWrap : uint8_t { Repeat, Clamp };
enum class TextureFilter : uint8_t { Point, Bilinear };

// Holds what lies on the device, and its copy in memory.
class PictureData;

class Texture : public Object {
public:
    ~Texture() override;

    int32_t Width() const;
    int32_t Height() const;
    TextureWrap Wrap() const { return _wrap; }
    void SetWrap(TextureWrap wrap) { _wrap = wrap; }
    TextureFilter Filter() const { return _filter; }
    void SetFilter(TextureFilter filter) { _filter = filter; }
    int64_t SizeInMemory() const override;

    // Only this folder calls it. It gives what the texture's users see.
    PictureData* Shown() const { return (_shown ? _shown : _data).get(); }

protected:
    Texture();
    void OnUnload() override;

    Ref<PictureData> _data;
    Ref<PictureData> _shown;
    TextureWrap _wrap = TextureWrap::Repeat;
    TextureFilter _filter = TextureFilter::Bilinear;
};

class StoredPicture;
class TargetPicture;

class Texture2D final : public Texture {
public:
    Texture2D();
    static Handle<Texture2D> Make(int32_t width, int32_t height, TextureFormat format = TextureFormat::Rgba32,
                                  bool mipmaps = false);
    static Handle<Texture2D> White();
    static bool IsFormatSupported(TextureFormat format);

    // Takes PNG, JPEG or WebP and the picture's size. A false changes nothing.
    bool LoadImage(BytesView file);
    Bytes EncodeToJpeg(int32_t quality) const;

    TextureFormat Format() const;
    int32_t MipmapCount() const;
    bool IsReadable() const;
    // The rows run from the bottom up.
    std::vector<Color> Pixels() const;
    void SetPixels(std::span<const Color> pixels);
    Color Pixel(int32_t x, int32_t y) const;
    void SetPixel(int32_t x, int32_t y, const Color& color);
    Color SampleBilinear(float u, float v) const;
    // The rows run from the bottom up, with 4, 3 or 1 byte for each pixel, as the format says.
    BytesView PixelBytes() const;
    void SetBytes(int32_t x, int32_t y, int32_t width, int32_t height, BytesView bytes);
    void Reinitialize(int32_t width, int32_t height);
    // Reads from the active target, else from the finished frame.
    void ReadPixels(const Rect& source, int32_t x, int32_t y);
    void Apply(bool updateMipmaps = true, bool dropPixels = false);
    // Whoever samples this texture sees the other from now on.
    void ShowPictureOf(Handle<Texture2D> other);

private:
    friend class TextureReader;
    StoredPicture& Own() const;
};

struct RenderTextureSettings {
    // With 24 depth bits comes an 8-bit stencil.
    int32_t Width = 1, Height = 1, DepthBits = 0, Samples = 1;
    TextureFormat Format = TextureFormat::Rgba32;
    bool AutoMipmaps = false;
    bool operator==(const RenderTextureSettings&) const = default;
};

class RenderTexture final : public Texture {
public:
    RenderTexture();
    static Handle<RenderTexture> Make(const RenderTextureSettings& settings);
    static Handle<RenderTexture> TakeTemporary(const RenderTextureSettings& settings);
    static void ReturnTemporary(Handle<RenderTexture> texture);
    static Handle<RenderTexture> Active();
    static void SetActive(Handle<RenderTexture> texture);

    // The first render does it too. It gives false when the device refuses.
    bool Create();
    // Turns false again once the device lost it.
    bool IsCreated() const;
    // Frees the device's memory only.
    void Release();
    // Every reference stays good.
    void Resize(int32_t width, int32_t height);
    const RenderTextureSettings& Settings() const;
    // Only this folder calls it.
    TargetPicture& Picture() const;

private:
    bool _isLent = false;
};

// Comes from assets only.
class Cubemap final : public Texture {
public:
    Cubemap();

private:
    friend class TextureReader;
};

} // namespace orvanta
