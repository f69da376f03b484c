/*
 * Holds the one OpenGL ES context and shows finished pictures in the window. Start makes the
 * context, Stop deletes it and Lose replaces it, and each of them raises Life; whoever made
 * something on the device can compare that number with the one it remembered and make it again.
 * Without a window or a fitting driver IsOn stays false and the facts describe no device, so the
 * program can go on without drawing.
 */
#include "engine/draw/Device.h"

#include "engine/base/Log.h"
#include "engine/scene/QualitySettings.h"

#include <GLES3/gl3.h>
#include <SDL2/SDL.h>

namespace orvanta {

namespace {

struct DeviceState {
    SDL_Window* Window = nullptr;
    SDL_GLContext Context = nullptr;
    uint32_t Life = 1;
    DeviceFacts Facts;
};
DeviceState state;

std::string Text(GLenum name) {
    const GLubyte* text = glGetString(name);
    // A null answer becomes an empty text, as a string cannot be built from null.
    return text ? reinterpret_cast<const char*>(text) : "";
}

int32_t Number(GLenum name) {
    GLint value = 0;
    glGetIntegerv(name, &value);
    return value;
}

void ReadFacts() {
    DeviceFacts& facts = state.Facts;
    facts = {};
    facts.Name = Text(GL_RENDERER);
    facts.Vendor = Text(GL_VENDOR);
    facts.Version = Text(GL_VERSION);
    facts.Api = "OpenGLES3";
    facts.ShaderLevel = 30;
    facts.MaxTextureSize = Number(GL_MAX_TEXTURE_SIZE);
    facts.RenderTargetCount = Number(GL_MAX_DRAW_BUFFERS);
}

DeviceFacts FactsWithoutDevice() {
    DeviceFacts facts;
    facts.Name = "None";
    facts.Api = "None";
    // Not zero, so code that limits its textures by this still gets a usable size.
    facts.MaxTextureSize = 8192;
    return facts;
}

bool MakeContext() {
    state.Context = SDL_GL_CreateContext(state.Window);
    if (state.Context && !Text(GL_VERSION).starts_with("OpenGL ES 3")) {
        // The message is set before the context goes, since the version can be read only while
        // there is one.
        SDL_SetError("the driver gave %s", Text(GL_VERSION).c_str());
        SDL_GL_DeleteContext(std::exchange(state.Context, nullptr));
    }
    if (!state.Context) {
        Log::Write(LogKind::Error, nullptr, "No OpenGL ES 3: {0}. Nothing will be drawn.", SDL_GetError());
        return false;
    }
    // Our colours are those of the display, and some windows would lighten them once more.
    constexpr GLenum framebufferSrgb = 0x8DB9;
    // Asked for first, because without the extension the name is not valid and would raise an
    // error.
    if (SDL_GL_ExtensionSupported("GL_EXT_sRGB_write_control")) glDisable(framebufferSrgb);
    return true;
}

} // namespace

void Device::Start(SDL_Window* window) {
    state.Window = window;
    state.Facts = FactsWithoutDevice();
    // What was "made" while the device was off is made now.
    ++state.Life;
    if (window && MakeContext()) ReadFacts();
}

void Device::Stop() {
    if (state.Context) SDL_GL_DeleteContext(state.Context);
    state.Context = nullptr;
    state.Window = nullptr;
    state.Facts = FactsWithoutDevice();
    ++state.Life;
    // The memory went with the context, so the count starts again from zero.
    DeviceMemory::Total = 0;
}

void Device::Lose() {
    ++state.Life;
    DeviceMemory::Total = 0;
    if (!state.Context) return;
    SDL_GL_DeleteContext(state.Context);
    // If this fails, the context stays null and IsOn turns false.
    MakeContext();
}

void Device::ShowOnWindow(uint32_t framebuffer, int32_t width, int32_t height) {
    if (!state.Context) return;
    static int32_t interval = -1;
    int windowWidth = width, windowHeight = height;
    SDL_GL_GetDrawableSize(state.Window, &windowWidth, &windowHeight);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, framebuffer);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    // The scissor test cuts blits too, so a rectangle left over from painting would crop the
    // picture.
    glDisable(GL_SCISSOR_TEST);
    // Equal sizes are copied pixel by pixel, and other sizes are stretched with smoothing.
    glBlitFramebuffer(0, 0, width, height, 0, 0, windowWidth, windowHeight, GL_COLOR_BUFFER_BIT,
                      width == windowWidth && height == windowHeight ? GL_NEAREST : GL_LINEAR);
    if (interval != QualitySettings::VSyncCount) {
        interval = QualitySettings::VSyncCount;
        // A count of 2 or more acts like 1.
        SDL_GL_SetSwapInterval(std::min(interval, 1));
    }
    SDL_GL_SwapWindow(state.Window);
}

bool Device::IsOn() {
    return state.Context != nullptr;
}

uint32_t Device::Life() {
    return state.Life;
}

const DeviceFacts& Device::Facts() {
    // Before Start the name is still empty, so a caller that asks early gets the facts for no
    // device.
    if (state.Facts.Name.empty()) state.Facts = FactsWithoutDevice();
    return state.Facts;
}

} // namespace orvanta
