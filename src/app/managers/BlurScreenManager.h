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
    static constexpr float SettleTime = 10; // seconds

    BlurScreenManager(Container& container, SignalBus& signalBus, Lazy<AppGlobalState>& appGlobalState,
                      Lazy<LibModel>& libModel, Lazy<Preloader>& preloader, Lazy<ScreenTimeout>& screenTimeout);
    ~BlurScreenManager();

    std::optional<int32_t> ShipSkinCode; // of the ship that it shows while a replay loads; none: the player's own
    void SetBlurScreen(std::string_view text, bool showButton, bool isScan);
    void DisableBlurScreen();
    void Destroy();              // the cover alone
    bool HideReturnHomeButton(); // true: there is a cover
    void DisableBlurScreen3DModelAndHideText();
    void Disable3DRenderer(); // behind an error screen

    bool ToolActive() const;
    bool ShowsSearch() const { return ToolActive() && _isSearch; } // for an opponent, which is paid for
    bool AnyBlurScreenInteractiveUIElementsIsActive() const;
    bool ShowingPreloader() const;
    bool AnyPreloaderInteractiveUIElementsIsActive() const;
    bool ShowingPreloaderOrBlurScreen() const { return ShowingPreloader() || ToolActive(); }

    static bool IsBlurScreenOrPreloaderNotActive(); // and has been so for a while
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
    bool _isSearch = false;
};

} // namespace orvanta
