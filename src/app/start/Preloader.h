#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

class CameraModeChangeHelper;
class PreloaderTool;
class SignalBus;

// The loading screen, as the rest of the program sees it.
class Preloader {
public:
    Preloader(LoggerOf<Preloader>& logger, SignalBus& signalBus, Lazy<CameraModeChangeHelper>& cameraModeChangeHelper,
              Container& container);
    ~Preloader();

    Task<> ShowFormPreloader(bool showSupportButton); // a newer call ends an older one
    bool ToolActive() const;
    bool IsDestroying() const;
    bool AnyInteractiveUIElementsIsActive() const;
    void ShowCancelButton();
    void HideCancelButton();
    void SetPause(bool pause);
    void ReloadData();
    void DestroyTool();
    void ReleaseCancellationTokenSource();

private:
    Task<bool> ShowTool(bool showSupportButton); // false: cancelled

    LoggerOf<Preloader>& _logger;
    SignalBus& _signalBus;
    Lazy<CameraModeChangeHelper>& _cameraModeChangeHelper;
    Container& _container;
    Ref<PreloaderTool> _preloaderTool;
    CancellationSource _cts;
};

} // namespace orvanta
