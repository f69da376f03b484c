/*
 * Covers the screen while the game waits, and offers a way home. ShowBlurScreen moves the camera
 * away first and then shows the form on the top canvas; the setters for text, button and model
 * reach the form through SetupUIForm. A press on the button stops the sync queue and asks for the
 * world again. The constructor clears a static flag of BlurScreenManager and Destroy sets it
 * again, so each tool made must also be destroyed.
 */
#include "tools/dialogs/BlurScreenTool.h"

#include "app/managers/BlurScreenManager.h"
#include "app/root/App.h"
#include "app/signals/AppSignals.h"
#include "config/texts/LoadingTextStrings.h"
#include "engine/base/SignalBus.h"
#include "sync/queue/SyncQueue.h"
#include "tools/chain/ToolForms.h"
#include "ui/dialogs/UIFormBlurScreen.h"
#include "ui/forms/UIFormManager.h"
#include "visuals/camera/CameraModeChangeHelper.h"

namespace orvanta {

BlurScreenTool::BlurScreenTool(MapView* view, BlurScreenManager&, SyncQueue& syncQueue, SignalBus& signalBus, App& app,
                               CameraModeChangeHelper& cameraModeChangeHelper)
    : ToolBase(view, true)
    , _syncQueue(syncQueue)
    , _signalBus(signalBus)
    , _app(app)
    , _cameraModeChangeHelper(cameraModeChangeHelper) {
    BlurScreenManager::SetIsBlurScreenOrPreloaderNotActive(false);
}

BlurScreenTool::~BlurScreenTool() = default;

CameraMode BlurScreenTool::GetToolCameraMode() const {
    return CameraMode::SplashScreen;
}

void BlurScreenTool::AddAllForms() {
    AddForm(ClassInfo::Of<UIFormBlurScreen>().Name());
}

void BlurScreenTool::AddForm(std::string_view name) {
    if (name != ClassInfo::Of<UIFormBlurScreen>().Name()) return;
    CreateFormProxy<UIFormBlurScreen>();
    SetupUIForm<UIFormBlurScreen>([this](UIFormBlurScreen& form) {
        Subscribe(form.HomeEvent, UIAction<>::Handler(this, &BlurScreenTool::ReturnHome), true);
    });
}

Task<> BlurScreenTool::ShowBlurScreen() {
    const CancellationToken token = ToolCancellationToken();
    co_await _cameraModeChangeHelper.SwitchGameCameraMode(GetToolCameraMode(), token);
    // The tool may be closed while the camera is switching. The token was taken before the wait,
    // and once it is cancelled the form must not be shown.
    if (token.IsCancelled()) co_return;
    if (UIFormProxy* proxy = GetFormProxy<UIFormBlurScreen>()) proxy->Show(UIFormManager::TOP_CANVAS);
}

void BlurScreenTool::SetText(std::string_view text) {
    // The lambda owns a copy of the text, since a string_view would dangle if the setup ran after
    // the caller's string is gone.
    SetupUIForm<UIFormBlurScreen>([text = std::string(text)](UIFormBlurScreen& form) { form.SetText(text); });
}

void BlurScreenTool::HideText() {
    SetupUIForm<UIFormBlurScreen>([](UIFormBlurScreen& form) { form.HideText(); });
}

void BlurScreenTool::ShowButton() {
    SetupUIForm<UIFormBlurScreen>([](UIFormBlurScreen& form) { form.ShowButton(); });
}

void BlurScreenTool::HideButton() {
    SetupUIForm<UIFormBlurScreen>([](UIFormBlurScreen& form) { form.HideButton(); });
}

void BlurScreenTool::Hide3DModel() {
    SetupUIForm<UIFormBlurScreen>([](UIFormBlurScreen& form) { form.Hide3DModel(); });
}

void BlurScreenTool::Disable3DRenderer() {
    SetupUIForm<UIFormBlurScreen>([](UIFormBlurScreen& form) { form.Disable3dRenderer(); });
}

bool BlurScreenTool::AnyInteractiveUIElementsIsActive() const {
    const UIFormBlurScreen* form = GetForm<UIFormBlurScreen>();
    return form && form->ReturnHomeButtonIsActive();
}

void BlurScreenTool::ReturnHome(const UIEventArgs&) {
    // The button goes first, so that a second press does not send a second request.
    HideButton();
    SetText(GlobalConstants::LoadingTextStrings::ReturningHome);
    // What was not sent stays on the disk, and goes out with the request for the world.
    _syncQueue.StopAll(true, false);
    _app.SendNeedWorldRequest(true, true).Forget();
}

void BlurScreenTool::Destroy(bool stopAllJobs) {
    // A repeated call ends here, so the signal is fired once. It comes last, when the flag is
    // already true for its listeners.
    if (IsDestroying()) return;
    ToolBase::Destroy(stopAllJobs);
    BlurScreenManager::SetIsBlurScreenOrPreloaderNotActive(true);
    _signalBus.Fire<BlurScreenToolDestroyedSignal>();
}

} // namespace orvanta
