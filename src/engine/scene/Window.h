#pragma once

#include "engine/scene/Application.h"
#include "engine/scene/Screen.h"

namespace orvanta {

// The program's window as the frame sees it; without one, the size that the options asked for.
class Window {
public:
    static void Open(const ApplicationOptions& options, uint32_t flags);
    static void Close();
    static SDL_Window* Native();
    // Shows a box of the system, which needs no window.
    static void Alert(const std::string& text);
    // Runs once a frame, so that a size holds for all of it.
    static void Poll();

    struct State {
        SDL_Window* Native = nullptr;
        // Both count pixels.
        int32_t Width = 1280, Height = 720;
        bool IsFullScreen = false;
        bool IsSleepAllowed = true;
        ScreenOrientation Orientation = ScreenOrientation::AutoRotation;
        // Has one bit for each orientation, and 0 allows all.
        uint32_t Allowed = 0;
    };
    static State& Now();
};

} // namespace orvanta
