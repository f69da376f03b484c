#pragma once

#include "engine/scene/Application.h"
#include "engine/scene/Screen.h"

namespace orvanta {

// The program's window as the frame sees it; without one, the size that the options asked for.
class Window {
public:
    static void Open(const ApplicationOptions& options);
    static void Close();
    static InvalidOperationError NoDevice(); // with the reason that SDL tells
    static SDL_Window* Native();
    static void Alert(const std::string& text);      // in a box of the system, which needs no window
    static void SetIcon(const std::string& picture); // a file of the content, by its path there
    static void Poll();                              // once a frame: a size holds for all of it

    struct State {
        SDL_Window* Native = nullptr;
        int32_t Width = 1280, Height = 720; // pixels
        bool IsFullScreen = false;
        bool IsSleepAllowed = true;
        ScreenOrientation Orientation = ScreenOrientation::AutoRotation;
        uint32_t Allowed = 0; // orientations, one bit each; 0 = all
    };
    static State& Now();
};

} // namespace orvanta
