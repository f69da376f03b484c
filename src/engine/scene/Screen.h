#pragma once

#include "engine/base/Event.h"
#include "engine/base/Maths.h"

namespace orvanta {

struct Resolution {
    // A 0 is unknown.
    int32_t Width = 0, Height = 0, RefreshRate = 0;
    bool operator==(const Resolution&) const = default;
};
enum class ScreenOrientation : int32_t { Portrait, PortraitUpsideDown, LandscapeLeft, LandscapeRight, AutoRotation };

// Counts pixels from the bottom left, with y up.
class Screen {
public:
    static int32_t Width();
    static int32_t Height();
    static Rect SafeArea();
    // Gives 0 when it is unknown.
    static float Dpi();
    static bool FullScreen();
    static void SetFullScreen(bool fullScreen);
    static Resolution CurrentResolution();
    // The smallest comes first, and the list may be empty.
    static std::vector<Resolution> Resolutions();
    static void SetResolution(int32_t width, int32_t height, bool fullScreen, int32_t refreshRate = 0);
    static ScreenOrientation Orientation();
    static void SetOrientation(ScreenOrientation orientation);
    static bool SleepAllowed();
    static void SetSleepAllowed(bool allowed);
    inline static Event<> SizeChanged;
};

} // namespace orvanta
