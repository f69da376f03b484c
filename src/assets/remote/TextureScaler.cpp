#include "assets/remote/TextureScaler.h"

#include "engine/base/tasks/Frame.h"

namespace orvanta {

Task<> TextureScaler::Scale(Handle<Texture2D> texture, int32_t newWidth, int32_t newHeight, bool makeNoReadable,
                            int32_t pixelsOnFrame) {
    if (!texture) co_return;
    if (newWidth <= 0 || newHeight <= 0) throw ArgumentError("newWidth", "A picture has to have a size");
    const int32_t width = texture->Width(), height = texture->Height();
    const float ratioX = static_cast<float>(width) / static_cast<float>(newWidth);
    const float ratioY = static_cast<float>(height) / static_cast<float>(newHeight);
    const int64_t last = static_cast<int64_t>(width) * height - 1;
    const size_t pixelSize = texture->PixelBytes().size() / (static_cast<size_t>(width) * height);
    Bytes target(static_cast<size_t>(newWidth) * newHeight * pixelSize);
    uint8_t* to = target.data();
    int32_t left = pixelsOnFrame;
    for (int32_t y = 0; y < newHeight; ++y) {
        const auto row = static_cast<float>(width * static_cast<int32_t>(ratioY * static_cast<float>(y)));
        for (int32_t x = 0; x < newWidth; ++x, to += pixelSize) {
            // Beyond 16 million pixels the float sum is coarse enough to pass the end.
            const int64_t index = std::min(static_cast<int64_t>(ratioX * static_cast<float>(x) + row), last);
            std::copy_n(&texture->PixelBytes()[index * pixelSize], pixelSize, to);
            if (--left > 0) continue;
            left = pixelsOnFrame;
            co_await Frame::Next();
            // Its owner did not wait.
            if (!texture) co_return;
        }
    }
    texture->Reinitialize(newWidth, newHeight);
    texture->SetBytes(0, 0, newWidth, newHeight, target);
    texture->Apply(true, makeNoReadable);
}

} // namespace orvanta
