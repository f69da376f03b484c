#pragma once

#include "engine/base/tasks/Task.h"
#include "engine/draw/Texture.h"

namespace orvanta {

class TextureScaler {
public:
    // In place, nearest pixels, so many of them in a frame. Afterwards the copy in memory may go.
    static Task<> Scale(Handle<Texture2D> texture, int32_t newWidth, int32_t newHeight, bool makeNoReadable,
                        int32_t pixelsOnFrame);
};

} // namespace orvanta
