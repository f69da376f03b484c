/*
 * Declares process-wide access to the display through static members alone, with Resolution as the
 * record that describes one display mode.
 */
#pragma once

#include "engine/base/Event.h"
#include "engine/base/Maths.h"

namespace orvanta {

struct Resolution {
    int32_t Width = 0, Height = 0, RefreshRate = 0; // 0 = unknown
    // All three fields take part, so 1920 by 1080 at 60 and the same size at 144 are different
    // resolutions.
    bool operator==(const Resolution&) const = default;
};
enum class ScreenOrientation : int32_t { Portrait, PortraitUpsideDown, LandscapeLeft, LandscapeRight, AutoRotation };

class Screen { // pixels, origin bottom left, y up
public:
    static int32_t Width();
    static int32_t Height();
    static Rect SafeArea();
    static float Dpi(); // 0 = unknown
    static bool FullScreen();
    static void SetFullScreen(bool fullScreen);
    static Resolution CurrentResolution();
    static std::vector<Resolution> Resolutions(); // smallest first; may be empty
    static void SetResolution(int32_t width, int32_t height, bool fullScreen, int32_t refreshRate = 0);
    static ScreenOrientation Orientation();
    static void SetOrientation(ScreenOrientation orientation);
    static bool SleepAllowed();
    static void SetSleepAllowed(bool allowed);
    // Being inline, it is one event for the whole program, however many sources include this
    // header.
    inline static Event<> SizeChanged;
};

} // namespace orvanta
