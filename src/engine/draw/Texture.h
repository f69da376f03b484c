// Pictures on the device: loaded ones, those that cameras draw into, and cubes.
#pragma once

#include "engine/base/Bytes.h"
#include "engine/base/Maths.h"
#include "engine/draw/Fwd.h"
#include "engine/scene/Object.h"

namespace orvanta {

enum class TextureFormat : int32_t { Rgba32 = 0, Rgb24 = 1, Alpha8 = 2 }; // the number is written into caches
enum class TextureWrap : uint8_t { Repeat, Clamp };
enum class TextureFilter : uint8_t { Point, Bilinear };

class PictureData; // what lies on the device, and its copy in memory

class Texture : public Object { // Texture2D, RenderTexture or Cubemap
public:
    ~Texture() override;

    int32_t Width() const;
    int32_t Height() const;
    TextureWrap Wrap() const { return _wrap; }
    void SetWrap(TextureWrap wrap) { _wrap = wrap; }
    TextureFilter Filter() const { return _filter; }
    void SetFilter(TextureFilter filter) { _filter = filter; }
    int64_t SizeInMemory() const override;

    PictureData* Shown() const { return (_shown ? _shown : _data).get(); } // for this folder: what its users see

protected:
    Texture();
    void OnUnload() override;

    Ref<PictureData> _data;  // its own
    Ref<PictureData> _shown; // another one's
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

    bool LoadImage(BytesView file); // PNG, JPEG, WebP; takes the picture's size; false changes nothing
    Bytes EncodeToJpeg(int32_t quality) const;

    TextureFormat Format() const;
    int32_t MipmapCount() const;
    bool IsReadable() const;
    std::vector<Color> Pixels() const; // rows from the bottom up
    void SetPixels(std::span<const Color> pixels);
    Color Pixel(int32_t x, int32_t y) const;
    void SetPixel(int32_t x, int32_t y, const Color& color);
    Color SampleBilinear(float u, float v) const;
    BytesView PixelBytes() const; // rows from the bottom up; 4, 3 or 1 byte for each, as the format says
    void SetBytes(int32_t x, int32_t y, int32_t width, int32_t height, BytesView bytes);
    void Reinitialize(int32_t width, int32_t height);
    void ReadPixels(const Rect& source, int32_t x, int32_t y); // from the active target, else from the finished frame
    void Apply(bool updateMipmaps = true, bool dropPixels = false);
    void ShowPictureOf(Handle<Texture2D> other); // whoever samples this one sees the other from now on

private:
    friend class TextureReader;
    StoredPicture& Own() const;
};

struct RenderTextureSettings {
    int32_t Width = 1, Height = 1, DepthBits = 0, Samples = 1; // 24 depth bits bring an 8-bit stencil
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

    bool Create();                              // done by the first render too; false when the device refuses
    bool IsCreated() const;                     // false again once the device lost it
    void Release();                             // the device's memory only
    void Resize(int32_t width, int32_t height); // every reference stays good
    const RenderTextureSettings& Settings() const;
    TargetPicture& Picture() const; // for this folder

private:
    bool _isLent = false; // a temporary one in somebody's hands
};

class Cubemap final : public Texture { // comes from assets only
public:
    Cubemap();

private:
    friend class TextureReader;
};

} // namespace orvanta
