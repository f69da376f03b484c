/*
 * Shows, drives and takes down the loading screen tool, which is made when first needed and reused
 * until it is destroyed. A show switches the camera before it brings up the tool, and checks its
 * cancellation token after both the camera switch and the setup, so a newer show or DestroyTool
 * can end it in between. The calls that merely forward to the tool do nothing while there is none.
 */
#include "app/start/Preloader.h"

#include "app/signals/AppSignals.h"
#include "engine/base/Container.h"
#include "engine/base/SignalBus.h"
#include "engine/base/tasks/Frame.h"
#include "tools/loading/PreloaderTool.h"
#include "visuals/camera/CameraModeChangeHelper.h"

namespace orvanta {

Preloader::Preloader(LoggerOf<Preloader>& logger, SignalBus& signalBus,
                     Lazy<CameraModeChangeHelper>& cameraModeChangeHelper, Container& container)
    : _logger(logger)
    , _signalBus(signalBus)
    , _cameraModeChangeHelper(cameraModeChangeHelper)
    , _container(container) {}

Preloader::~Preloader() = default;

// A cancelled show ends here quietly. A failed one is logged and still goes on to the font,
// provided a tool was made before the failure.
Task<> Preloader::ShowFormPreloader(bool showSupportButton) {
    _logger.Write(LogLevel::Information, "Showing form Preloader");
    try {
        if (!co_await ShowTool(showSupportButton)) co_return;
    } catch (const std::exception& error) {
        const auto* own = dynamic_cast<const Error*>(&error);
        _logger.Write(LogLevel::Error, nullptr, "{0} Inner: {1}", error.what(),
                      own && own->Inner() ? ErrorMessage(own->Inner()) : "");
    }
    co_await Frame::Next();
    // The local reference holds the tool during the font loading, as DestroyTool may clear the
    // member meanwhile.
    if (const Ref<PreloaderTool> tool = _preloaderTool) co_await tool->LoadLocaleFont();
    _logger.Write(LogLevel::Information, "Showed form Preloader");
}

Task<bool> Preloader::ShowTool(bool showSupportButton) {
    _signalBus.Fire<ShowPreloaderSignal>();
    ReleaseCancellationTokenSource();
    _cts = CancellationSource::Create();
    // The token is kept locally because a newer show puts its own source into _cts; the older call
    // must go on watching the one that was cancelled.
    const CancellationToken token = _cts.Token();
    co_await _cameraModeChangeHelper.Get().SwitchGameCameraMode(CameraMode::SplashScreen, token);
    if (token.IsCancelled()) co_return false;
    if (!_preloaderTool) {
        _preloaderTool = _container.Get<Factory<PreloaderTool, MapView*>>().Create(nullptr);
        co_await _preloaderTool->SetupTool(token);
        if (token.IsCancelled()) co_return false;
        _preloaderTool->Reset();
    }
    if (_preloaderTool) {
        _preloaderTool->ShowPreloader();
        if (showSupportButton) _preloaderTool->ShowSupportButton();
    }
    co_return true;
}

bool Preloader::ToolActive() const {
    return _preloaderTool && !_preloaderTool->IsDestroying();
}

// Not the opposite of ToolActive: without a tool both are false.
bool Preloader::IsDestroying() const {
    return _preloaderTool && _preloaderTool->IsDestroying();
}

bool Preloader::AnyInteractiveUIElementsIsActive() const {
    return ToolActive() && _preloaderTool->AnyInteractiveUIElementsIsActive();
}

void Preloader::ShowCancelButton() {
    if (_preloaderTool) _preloaderTool->ShowCancelButton();
}

void Preloader::HideCancelButton() {
    if (_preloaderTool) _preloaderTool->HideCancelButton();
}

void Preloader::SetPause(bool pause) {
    if (_preloaderTool) _preloaderTool->SetPause(pause);
}

void Preloader::ReloadData() {
    if (_preloaderTool) _preloaderTool->ReloadData();
}

void Preloader::DestroyTool() {
    // A tool that still waits for the camera would come over the map, and stay.
    ReleaseCancellationTokenSource();
    if (!_preloaderTool) return;
    // The member is cleared after Destroy returns, so IsDestroying can still ask the tool while
    // Destroy runs.
    const Ref<PreloaderTool> tool = _preloaderTool;
    tool->Destroy(false);
    _preloaderTool = nullptr;
}

void Preloader::ReleaseCancellationTokenSource() {
    // The member is emptied before Cancel runs, so code that reacts to the cancellation doesn't
    // find the old source there.
    std::exchange(_cts, {}).Cancel();
}

static const RegisteredService<Preloader> service;

} // namespace orvanta
