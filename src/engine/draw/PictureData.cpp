/*
 * Keeps pictures on the device in step with their source. A stored picture holds files or raw
 * pixels, and DeviceTexture sends them when they are new or the device has begun another life. A
 * target picture has no source in memory: Create builds its framebuffers, and Finish brings what
 * was drawn into the texture that others read. Both kinds share _texture and _life, and device
 * names are deleted only in the life that made them.
 */
#include "engine/draw/PictureData.h"

#include "engine/base/Error.h"
#include "engine/base/Log.h"

#include <GLES3/gl3.h>

namespace orvanta {

struct DeviceFormat {
    GLint Internal;
    GLenum Layout;
};

static DeviceFormat FormatOf(TextureFormat format) {
    switch (format) {
    case TextureFormat::Rgb24:
        return {GL_RGB8, GL_RGB};
    case TextureFormat::Alpha8:
        return {GL_R8, GL_RED};
    default:
        return {GL_RGBA8, GL_RGBA};
    }
}

PictureData::~PictureData() {
    FreeTexture();
}

void PictureData::FreeTexture() {
    // Names from an earlier life went with that device, and the same number may now belong to
    // another texture, so they are forgotten without a delete.
    if (_texture && Device::IsOn() && _life == Device::Life()) glDeleteTextures(1, &_texture);
    _texture = 0;
    Sampling = -1;
    _memory.Set(0);
}

int32_t StoredPicture::PixelSize(TextureFormat format) {
    return format == TextureFormat::Rgba32 ? 4 : format == TextureFormat::Rgb24 ? 3 : 1;
}

void StoredPicture::SetFiles(std::vector<Bytes> files, const DecodedPicture& size) {
    Width = size.Width;
    Height = size.Height;
    Format = size.Format;
    _files = std::move(files);
    _pixels.clear();
    IsNew = true;
}

void StoredPicture::SetPixels(DecodedPicture picture) {
    Width = picture.Width;
    Height = picture.Height;
    Format = picture.Format;
    _files.clear();
    _pixels = std::move(picture.Pixels);
    IsReadable = true;
}

// The result must fit the size already noted, since the upload reads Width x Height pixels from
// it. A file that fails gives white of that size: 2 x 2 in Rgb24 is 12 bytes of 255.
Bytes StoredPicture::DecodeFile(BytesView file) const {
    auto picture = PictureFile::Decode(file, Device::Facts().MaxTextureSize);
    if (picture && picture->Width == Width && picture->Height == Height && picture->Format == Format)
        return std::move(picture->Pixels);
    Log::Write(LogKind::Error, nullptr, "A picture of {0} x {1} is damaged", Width, Height);
    return Bytes(static_cast<size_t>(Width) * Height * PixelSize(Format), 255);
}

// DeviceTexture empties this buffer after an upload while a file is kept, so the reference should
// not be held across it.
Bytes& StoredPicture::Pixels() {
    if (!IsReadable) throw InvalidOperationError("The pixels of this texture were dropped");
    if (_pixels.empty() && !_files.empty()) _pixels = DecodeFile(_files[0]);
    return _pixels;
}

void StoredPicture::Drop() {
    // This comes first, as the upload goes through Pixels, which throws once IsReadable is false.
    // After a later loss of the device nothing is left to send, and DeviceTexture gives 0.
    if (Device::IsOn()) DeviceTexture();
    Bytes().swap(_pixels);
    _files.clear();
    IsReadable = false;
}

int64_t StoredPicture::SizeInMemory() const {
    int64_t size = static_cast<int64_t>(_pixels.size());
    for (const Bytes& file : _files) size += static_cast<int64_t>(file.size());
    return size;
}

// Decodes the side afresh on each call and averages each channel to 0 to 1: two pixels with red
// 255 and 0 give 255 / 510 = 0.5. A side beyond the files gives opaque black.
Color StoredPicture::MeanOfSide(int32_t side) const {
    if (side >= static_cast<int32_t>(_files.size())) return {0, 0, 0, 1};
    const Bytes pixels = DecodeFile(_files[side]);
    const size_t size = PixelSize(Format);
    std::array<double, 3> sums{};
    for (size_t i = 0; i + size <= pixels.size(); i += size)
        for (size_t channel = 0; channel < 3; ++channel) sums[channel] += pixels[i + (size == 1 ? 0 : channel)];
    const double whole = 255.0 * std::max<size_t>(pixels.size() / size, 1);
    return {static_cast<float>(sums[0] / whole), static_cast<float>(sums[1] / whole),
            static_cast<float>(sums[2] / whole), 1};
}

void StoredPicture::Send(uint32_t target, const Bytes& pixels) const {
    const DeviceFormat format = FormatOf(Format);
    // A driver takes new pixels more cheaply than a new picture.
    if (_sent == std::tuple(Width, Height, Format))
        glTexSubImage2D(target, 0, 0, 0, Width, Height, format.Layout, GL_UNSIGNED_BYTE, pixels.data());
    else
        glTexImage2D(target, 0, format.Internal, Width, Height, 0, format.Layout, GL_UNSIGNED_BYTE, pixels.data());
}

uint32_t StoredPicture::DeviceTexture() {
    if (_life != Device::Life()) FreeTexture();
    if (!_texture) _sent = {};
    if (_texture && !IsNew) return _texture;
    if (!Device::IsOn() || (_pixels.empty() && _files.empty())) return _texture;

    const bool isCube = _files.size() == 6;
    const GLenum target = isCube ? GL_TEXTURE_CUBE_MAP : GL_TEXTURE_2D;
    if (!_texture) glGenTextures(1, &_texture);
    _life = Device::Life();
    glBindTexture(target, _texture);
    // Rows are packed without gaps. With the default alignment of 4, a row of three Rgb24 pixels
    // would be read as 12 bytes instead of 9.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    if (isCube)
        for (int side = 0; side < 6; ++side) Send(GL_TEXTURE_CUBE_MAP_POSITIVE_X + side, DecodeFile(_files[side]));
    else
        Send(GL_TEXTURE_2D, Pixels());
    // Noted only after the last side: set within Send, it would steer sides two to six of a new
    // cube to glTexSubImage2D before they have storage.
    _sent = {Width, Height, Format};
    if (Format == TextureFormat::Alpha8) { // white with this alpha
        for (GLenum channel : {GL_TEXTURE_SWIZZLE_R, GL_TEXTURE_SWIZZLE_G, GL_TEXTURE_SWIZZLE_B})
            glTexParameteri(target, channel, GL_ONE);
        glTexParameteri(target, GL_TEXTURE_SWIZZLE_A, GL_RED);
    }
    if (Mipmaps) glGenerateMipmap(target);
    // The smaller copies add about a third: 256 x 256 in Rgba32 is 262144 bytes, with mipmaps
    // 349525.
    _memory.Set(static_cast<int64_t>(Width) * Height * PixelSize(Format) * (isCube ? 6 : 1) * (Mipmaps ? 4 : 3) / 3);
    IsNew = false;
    if (!_files.empty()) Bytes().swap(_pixels); // the file is the smaller copy
    return _texture;
}

TargetPicture::~TargetPicture() {
    Free();
}

int32_t TargetPicture::PossibleSamples() const { // 0: one a pixel
    int32_t most = Settings.Samples;
    if (Device::IsOn()) glGetIntegerv(GL_MAX_SAMPLES, &most);
    return Settings.Samples > 1 ? std::min(Settings.Samples, most) : 0;
}

bool TargetPicture::Create() {
    if (IsCreated()) return true;
    // Clears what an earlier life left. Free compares _life to decide whether to delete, so _life
    // may change only afterwards.
    Free();
    _life = Device::Life();
    const int64_t pixels = static_cast<int64_t>(Width) * Height;
    const int64_t samples = PossibleSamples();
    if (Device::IsOn()) {
        glGenFramebuffers(1, &_readBuffer);
        AttachColor();
        AttachDepth();
        glBindFramebuffer(GL_FRAMEBUFFER, _drawBuffer);
        if (glCheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE) {
            Free();
            return false;
        }
    }
    // Four bytes a pixel for the texture and for each colour sample, and the same for depth: 100 x
    // 100 with 4 samples and depth is 200000 + 160000 bytes.
    _memory.Set(pixels * 4 * (1 + samples) + (Settings.DepthBits ? pixels * 4 * std::max<int64_t>(samples, 1) : 0));
    return _isCreated = true;
}

void TargetPicture::AttachColor() {
    glGenTextures(1, &_texture);
    glBindTexture(GL_TEXTURE_2D, _texture);
    // A target of one channel would read back differently: all are drawn with four, as only those must be supported.
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, Width, Height, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
    glBindFramebuffer(GL_FRAMEBUFFER, _readBuffer);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, _texture, 0);
    // Equal names mean there are no extra samples; Finish then skips the copy and Free deletes the
    // framebuffer once.
    _drawBuffer = _readBuffer;
    if (PossibleSamples() == 0) return;
    glGenFramebuffers(1, &_drawBuffer);
    glGenRenderbuffers(1, &_samples);
    glBindRenderbuffer(GL_RENDERBUFFER, _samples);
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, PossibleSamples(), GL_RGBA8, Width, Height);
    glBindFramebuffer(GL_FRAMEBUFFER, _drawBuffer);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, _samples);
}

void TargetPicture::AttachDepth() {
    if (Settings.DepthBits <= 0) return;
    const bool hasStencil = Settings.DepthBits > 16;
    glGenRenderbuffers(1, &_depth);
    glBindRenderbuffer(GL_RENDERBUFFER, _depth);
    // The sample count must equal that of the colour or the framebuffer is incomplete; 0 gives
    // plain storage, which fits the texture.
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, PossibleSamples(),
                                     hasStencil ? GL_DEPTH24_STENCIL8 : GL_DEPTH_COMPONENT16, Width, Height);
    glBindFramebuffer(GL_FRAMEBUFFER, _drawBuffer);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, hasStencil ? GL_DEPTH_STENCIL_ATTACHMENT : GL_DEPTH_ATTACHMENT,
                              GL_RENDERBUFFER, _depth);
}

void TargetPicture::Finish() {
    if (!Device::IsOn() || !IsCreated()) return;
    if (_drawBuffer != _readBuffer) {
        // A scissor left on would cut the copy. It stays off afterwards, and the framebuffer
        // bindings stay changed too.
        glDisable(GL_SCISSOR_TEST);
        glBindFramebuffer(GL_READ_FRAMEBUFFER, _drawBuffer);
        glBindFramebuffer(GL_DRAW_FRAMEBUFFER, _readBuffer);
        glBlitFramebuffer(0, 0, Width, Height, 0, 0, Width, Height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    }
    if (!Settings.AutoMipmaps) return;
    glBindTexture(GL_TEXTURE_2D, _texture);
    glGenerateMipmap(GL_TEXTURE_2D);
}

void TargetPicture::Release() {
    Free();
}

void TargetPicture::Free() {
    if (Device::IsOn() && _life == Device::Life()) {
        // The deletes ignore names of 0, so a target that was built only in part can go through
        // here as well.
        if (_drawBuffer != _readBuffer) glDeleteFramebuffers(1, &_drawBuffer);
        glDeleteFramebuffers(1, &_readBuffer);
        glDeleteRenderbuffers(1, &_samples);
        glDeleteRenderbuffers(1, &_depth);
    }
    _drawBuffer = _readBuffer = _samples = _depth = 0;
    _isCreated = false;
    FreeTexture();
}

} // namespace orvanta
