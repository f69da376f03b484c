/*
 * Reads the pixels of the screen back, turns their rows round and writes them as a PNG under a
 * temporary name before renaming it.
 */
#include "engine/draw/ScreenShot.h"

#include <SDL_image.h>

#include "engine/base/Error.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Screen.h"

#include <unistd.h>

namespace orvanta {

void SaveScreenShot(const std::string& path) {
    const int32_t width = Screen::Width(), height = Screen::Height();
    const Handle<Texture2D> picture = Texture2D::Make(width, height, TextureFormat::Rgb24);
    picture->ReadPixels({0, 0, float(width), float(height)}, 0, 0);
    const std::vector<Color> pixels = picture->Pixels();
    DestroyObject(picture);
    Bytes upright; // files begin at the top
    upright.reserve(pixels.size() * 3);
    // The test lowers y before the body sees it, so rows run from height - 1 down to 0.
    for (int32_t y = height; y-- > 0;)
        for (int32_t x = 0; x < width; ++x) {
            const Color32 pixel = ToColor32(pixels[size_t(y) * size_t(width) + size_t(x)]);
            upright.insert(upright.end(), {pixel.r, pixel.g, pixel.b});
        }
    // The surface borrows the bytes of `upright`, which must outlive it.
    SDL_Surface* surface =
        SDL_CreateRGBSurfaceWithFormatFrom(upright.data(), width, height, 24, width * 3, SDL_PIXELFORMAT_RGB24);
    // Two programs may keep one folder of pictures.
    const std::string fresh = path + "." + std::to_string(getpid());
    const bool isSaved = surface && IMG_SavePNG(surface, fresh.c_str()) == 0;
    SDL_FreeSurface(surface);
    if (!isSaved) throw InvalidOperationError(path + ": " + SDL_GetError());
    // The old picture stays whole until the new one is complete.
    std::filesystem::rename(fresh, path);
}

} // namespace orvanta
