/*
 * Declares the singleton that corrects windows below the minimum size and sets the resolution in
 * full screen.
 */
#pragma once

#include "core/services/MonoSingleton.h"

namespace orvanta {

class FullscreenChangedSignal;
class Job;

// Keeps the window of desktops and browsers usable.
class FullScreenManager : public MonoSingleton<FullScreenManager> {
public:
    static constexpr int32_t MIN_WIDTH = 960, MIN_HEIGHT = 640;
    // Counted in real seconds, so a changed or stopped game time does not hold up the correction.
    static constexpr float ControlDimensionChangeDelay = 0.2f;
    static constexpr int32_t FramesToSkip = 5;

    ~FullScreenManager() override;
    void OnCreate() override;
    void OnRemoved() override;
    void ToggleFullscreen();
    void FullscreenOff();
    void DimensionChanged();
    void FullscreenChanged(const FullscreenChangedSignal& signal);
    bool ScreenSizeIsOk() const;

private:
    void CheckSizeLater();
    void ChooseResolution();

    // The waiting correction, kept so that a newer one can kill it.
    Ref<Job> _controlDelayedDimensionChangedJob;
};

} // namespace orvanta
