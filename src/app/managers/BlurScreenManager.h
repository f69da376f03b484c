#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

class AppGlobalState;
class BlurScreenTool;
class LibModel;
class Preloader;
class ScreenTimeout;
class ShowPreloaderSignal;
class SignalBus;

// The cover over the game while it waits for the server. It marks a synchronisation as running, so the first cover
// stays until the application ends that.
class BlurScreenManager {
public:
    static constexpr float SettleTime = 10;

    BlurScreenManager(Container& container, SignalBus& signalBus, Lazy<AppGlobalState>& appGlobalState,
                      Lazy<LibModel>& libModel, Lazy<Preloader>& preloader, Lazy<ScreenTimeout>& screenTimeout);
    ~BlurScreenManager();

    // The skin of the ship that shows while a replay loads; none stands for the player's own.
    std::optional<int32_t> ShipSkinCode;
    void SetBlurScreen(std::string_view text, bool showButton, bool isScan);
    void DisableBlurScreen();
    // Destroys the cover alone.
    void Destroy();
    // Returns whether there is a cover.
    bool HideReturnHomeButton();
    void DisableBlurScreen3DModelAndHideText();
    // An error screen hides the world behind it.
    void Disable3DRenderer();

    bool ToolActive() const;
    bool AnyBlurScreenInteractiveUIElementsIsActive() const;
    bool ShowingPreloader() const;
    bool AnyPreloaderInteractiveUIElementsIsActive() const;
    bool ShowingPreloaderOrBlurScreen() const { return ShowingPreloader() || ToolActive(); }

    // Whether that has been so for a while.
    static bool IsBlurScreenOrPreloaderNotActive();
    static void SetIsBlurScreenOrPreloaderNotActive(bool value);

private:
    void OnShowPreloaderSignal(const ShowPreloaderSignal& signal);

    SignalBus& _signalBus;
    Container& _container;
    Lazy<AppGlobalState>& _appGlobalState;
    Lazy<LibModel>& _libModel;
    Lazy<Preloader>& _preloader;
    Lazy<ScreenTimeout>& _screenTimeout;
    Ref<BlurScreenTool> _blurScreenTool;
};

} // namespace orvanta
