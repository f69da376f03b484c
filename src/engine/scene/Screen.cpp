/*
 * Opens the game's desktop window through SDL and answers questions about its size, display and
 * modes. Window and Screen share one State, which Open resets and the setters change. Sizes in it
 * are pixels. Without a native window, as in a headless run, the State alone stands for the
 * screen, so most calls check Native before they turn to SDL. Poll has to be called regularly: it
 * takes over what the user did to the window and announces a new size.
 */
#include "engine/scene/Screen.h"

#include <SDL.h>
#include <SDL_image.h>

#include "engine/base/Log.h"
#include "engine/draw/DrawSystem.h"
#include "engine/scene/Window.h"
#include "engine/scene/assets/AssetStore.h"

#include <pthread.h>
#include <signal.h>
#include <sys/prctl.h>

namespace orvanta {

Window::State& Window::Now() {
    // Made at first use and never destroyed, so code that runs late at exit can still ask for it.
    static State& state = *new State;
    return state;
}

SDL_Window* Window::Native() {
    return Now().Native;
}

static void ReadSize(Window::State& state) {
    if (!state.Native) return;
    int width = 0, height = 0;
    SDL_GetWindowSizeInPixels(state.Native, &width, &height);
    // A size of zero is not taken over, so the last usable one stands and later divisions by it
    // hold.
    if (width > 0 && height > 0) state.Width = width, state.Height = height;
    // The desktop flag contains the bit of plain full screen, so this is true for both kinds.
    state.IsFullScreen = (SDL_GetWindowFlags(state.Native) & SDL_WINDOW_FULLSCREEN_DESKTOP) != 0;
}

static InvalidOperationError NoDisplay(const std::string& reason) {
    return InvalidOperationError(
        "There is no display to play on: " + reason +
        ".\n--shot FILE --frames 600 draws a picture without one, and scripts/journeys plays.");
}

// Carries SDL's latest error text, so it has to be built before another SDL call replaces that.
InvalidOperationError Window::NoDevice() {
    return InvalidOperationError("The game needs a graphics driver with OpenGL ES 3, and finds none: " +
                                 std::string(SDL_GetError()));
}

void Window::Open(const ApplicationOptions& options) {
    // The assignment yields the shared State itself, so what follows writes to it and not to a
    // copy.
    State& state = Now() = State();
    state.Width = std::max(options.Width, 1);
    state.Height = std::max(options.Height, 1);
    if (options.Headless) return;
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) throw NoDisplay(SDL_GetError());
    // Where SDL finds none it draws off screen, and the game would run unseen.
    if (SDL_GetCurrentVideoDriver() == std::string_view("offscreen") && !SDL_GetHint(SDL_HINT_VIDEODRIVER))
        throw NoDisplay("neither X11 nor Wayland answers");
    state.Native =
        SDL_CreateWindow("Orvanta", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, state.Width, state.Height,
                         DrawSystem::WindowFlags() | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (!state.Native) throw NoDevice();
    // The window may differ from the request: on a display with two pixels per point, a width of
    // 1280 becomes 2560 pixels.
    ReadSize(state);
}

// SDL shows the box in a copy of this process. It would outlive a killed game, and keep open what the game had open:
// the practice server would wait for its end.
static void EndWithGame() {
    // This holds for the calling process only, so it has to run in the child, after the fork.
    prctl(PR_SET_PDEATHSIG, SIGKILL);
}

void Window::Alert(const std::string& text) {
    // A fork handler cannot be removed, so the static registers it once, however many alerts
    // follow. From then on it runs in the child of every fork() of the game.
    [[maybe_unused]] static const int once = pthread_atfork(nullptr, nullptr, &EndWithGame);
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_WARNING, "Orvanta", text.c_str(), Native());
}

void Window::SetIcon(const std::string& picture) {
    if (!Native()) return;
    SDL_Surface* icon = IMG_Load((AssetStore::Folder() + "/" + picture).c_str());
    // A missing icon is only worth a warning; the game goes on with the window as it is.
    if (!icon) return Log::Write(LogKind::Warning, nullptr, "The window has no icon: {0}", SDL_GetError());
    SDL_SetWindowIcon(Native(), icon);
    // SDL keeps its own copy of the picture, so the surface can go at once.
    SDL_FreeSurface(icon);
}

void Window::Close() {
    State& state = Now();
    if (!state.Native) return;
    SDL_DestroyWindow(state.Native);
    // Clearing the pointer makes a second Close do nothing, which keeps the quit below paired with
    // the one init in Open. The last size stays readable.
    state.Native = nullptr;
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void Window::Poll() {
    // They stand as last announced.
    static int32_t width = 0, height = 0;
    State& state = Now();
    // The first call takes the size known so far as announced, so only a change after that is
    // reported.
    if (width == 0) width = state.Width, height = state.Height;
    ReadSize(state);
    if (state.Width == width && state.Height == height) return;
    // Noted before the announcement, so a handler that leads back here does not announce the same
    // size again. Without a window, a SetResolution from 1280x720 to 800x600 is announced this way
    // at the next Poll.
    width = state.Width;
    height = state.Height;
    Screen::SizeChanged();
}

int32_t Screen::Width() {
    return Window::Now().Width;
}

int32_t Screen::Height() {
    return Window::Now().Height;
}

Rect Screen::SafeArea() { // nothing covers a desktop's window
    return {0, 0, float(Width()), float(Height())};
}

float Screen::Dpi() {
    // Zero means unknown: there is no window, or SDL cannot tell.
    float dpi = 0;
    if (!Window::Native() ||
        SDL_GetDisplayDPI(SDL_GetWindowDisplayIndex(Window::Native()), &dpi, nullptr, nullptr) != 0)
        return 0;
    return dpi;
}

bool Screen::FullScreen() {
    return Window::Now().IsFullScreen;
}

void Screen::SetFullScreen(bool fullScreen) {
    Window::State& state = Window::Now();
    if (state.IsFullScreen == fullScreen) return;
    // Set at once, so a caller reads back its wish; with a window, the next Poll replaces it by
    // the actual state.
    state.IsFullScreen = fullScreen;
    if (state.Native) SDL_SetWindowFullscreen(state.Native, fullScreen ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
}

Resolution Screen::CurrentResolution() { // of the display; the window's size where there is none
    SDL_DisplayMode mode{};
    if (Window::Native() && SDL_GetCurrentDisplayMode(SDL_GetWindowDisplayIndex(Window::Native()), &mode) == 0)
        return {mode.w, mode.h, mode.refresh_rate};
    return {Width(), Height(), 0};
}

std::vector<Resolution> Screen::Resolutions() {
    std::vector<Resolution> all;
    // Without a window the display is -1, the loop never runs and the list is empty.
    const int display = Window::Native() ? SDL_GetWindowDisplayIndex(Window::Native()) : -1;
    for (int i = 0; display >= 0 && i < SDL_GetNumDisplayModes(display); ++i) {
        SDL_DisplayMode mode{};
        if (SDL_GetDisplayMode(display, i, &mode) == 0) all.push_back({mode.w, mode.h, mode.refresh_rate});
    }
    // Sorting puts equal modes side by side, which unique needs. SDL can list a size several
    // times, once for each pixel format.
    std::sort(all.begin(), all.end(), [](const Resolution& a, const Resolution& b) {
        return std::tie(a.Width, a.Height, a.RefreshRate) < std::tie(b.Width, b.Height, b.RefreshRate);
    });
    all.erase(std::unique(all.begin(), all.end()), all.end());
    return all;
}

void Screen::SetResolution(int32_t width, int32_t height, bool fullScreen, int32_t refreshRate) {
    if (width <= 0 || height <= 0) return;
    Window::State& state = Window::Now();
    // Comes before the resizing, so that a window leaving full screen gets its new size as a
    // normal window.
    SetFullScreen(fullScreen);
    if (!state.Native) {
        state.Width = width, state.Height = height;
    } else if (!fullScreen) { // a full screen keeps the display's own resolution
        int points = 0, pixels = 0;
        SDL_GetWindowSize(state.Native, &points, nullptr);
        SDL_GetWindowSizeInPixels(state.Native, &pixels, nullptr);
        // The request is in pixels but SDL sets window sizes in points. With 2560 pixels on 1280
        // points the density is 2, and a wanted width of 1920 becomes 960 points.
        const float density = points > 0 && pixels > 0 ? float(pixels) / float(points) : 1;
        SDL_SetWindowSize(state.Native, int(std::lround(float(width) / density)),
                          int(std::lround(float(height) / density)));
        // Answers with the wanted size right away, until Poll reads the one the window really got.
        state.Width = width, state.Height = height;
    }
}

ScreenOrientation Screen::Orientation() {
    const ScreenOrientation set = Window::Now().Orientation;
    if (set != ScreenOrientation::AutoRotation) return set;
    // With auto rotation the shape decides, and a square counts as landscape.
    return Width() >= Height() ? ScreenOrientation::LandscapeLeft : ScreenOrientation::Portrait;
}

void Screen::SetOrientation(ScreenOrientation orientation) {
    Window::Now().Orientation = orientation;
}

bool Screen::SleepAllowed() {
    return Window::Now().IsSleepAllowed;
}

void Screen::SetSleepAllowed(bool allowed) {
    Window::State& state = Window::Now();
    // SDL is only told of a change. Without a window the wish is merely stored.
    if (state.IsSleepAllowed == allowed) return;
    state.IsSleepAllowed = allowed;
    if (!state.Native) return;
    if (allowed)
        SDL_EnableScreenSaver();
    else
        SDL_DisableScreenSaver();
}

} // namespace orvanta
