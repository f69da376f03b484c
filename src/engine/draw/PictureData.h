// What textures show: pixels in memory, and the same on the device. Shared, so that one texture can show another's.
#pragma once

#include "engine/base/Bytes.h"
#include "engine/base/Ref.h"
#include "engine/draw/Device.h"
#include "engine/draw/Texture.h"

namespace orvanta {

struct DecodedPicture {
    int32_t Width = 0, Height = 0;
    TextureFormat Format = TextureFormat::Rgba32;
    Bytes Pixels; // rows from the bottom up
};

class PictureFile { // PNG, JPEG and WebP
public:
    // From the header alone; none when it is no picture or has a side above `maximumSide`.
    static std::optional<DecodedPicture> Size(BytesView file, int32_t maximumSide);
    static std::optional<DecodedPicture> Decode(BytesView file, int32_t maximumSide);
    static Bytes EncodeJpeg(const DecodedPicture& picture, int32_t quality);
};

class PictureData : public RefCounted {
public:
    ~PictureData() override;
    virtual uint32_t DeviceTexture() = 0; // sends what is new; 0 when there is nothing to show
    virtual bool HasMipmaps() const = 0;

    int32_t Width = 1, Height = 1;
    TextureFormat Format = TextureFormat::Rgba32;
    int32_t Sampling = -1; // how the device was told to read it last

protected:
    void FreeTexture();
    uint32_t _texture = 0;
    uint32_t _life = 0; // of the device that made it
    DeviceMemory _memory;
};

// A picture whose pixels come from memory. One read from a file keeps the file and not the pixels: they come back when
// somebody reads them or the device was lost.
class StoredPicture final : public PictureData {
public:
    uint32_t DeviceTexture() override;
    bool HasMipmaps() const override { return Mipmaps; }

    void SetFiles(std::vector<Bytes> files, const DecodedPicture& size); // one, or six sides of a cube
    void SetPixels(DecodedPicture picture);
    Bytes& Pixels(); // brings them back from the file; InvalidOperationError when they were dropped
    void Drop();     // the copy in memory, once the device has it
    int64_t SizeInMemory() const;
    Color MeanOfSide(int32_t side) const; // of a cube: 0 right, 1 left, 2 up, 3 down, 4 front, 5 back
    static int32_t PixelSize(TextureFormat format);

    bool Mipmaps = false, IsReadable = true;
    bool IsNew = true; // the device has not seen the present pixels

private:
    Bytes DecodeFile(BytesView file) const;
    void Send(uint32_t target, const Bytes& pixels) const;

    Bytes _pixels;
    std::vector<Bytes> _files;
    std::tuple<int32_t, int32_t, TextureFormat> _sent{}; // size and format on the device
};

// What cameras draw into.
class TargetPicture final : public PictureData {
public:
    ~TargetPicture() override;
    uint32_t DeviceTexture() override { return IsCreated() ? _texture : 0; }
    bool HasMipmaps() const override { return Settings.AutoMipmaps; }

    bool Create();
    bool IsCreated() const { return _isCreated && _life == Device::Life(); }
    void Release();
    void Finish(); // after a camera drew: one sample a pixel, smaller copies
    uint32_t DrawFramebuffer() const { return _drawBuffer; }
    uint32_t ReadFramebuffer() const { return _readBuffer; }

    RenderTextureSettings Settings;
    Color Cleared{0, 0, 0, 0}; // what a read gives while the device is off

private:
    void Free();
    int32_t PossibleSamples() const;
    void AttachColor();
    void AttachDepth();

    bool _isCreated = false;
    uint32_t _drawBuffer = 0, _readBuffer = 0, _samples = 0, _depth = 0;
};

} // namespace orvanta
