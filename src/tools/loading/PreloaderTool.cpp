/*
 * Keeps the loading form in step with LoadingProgressState. AddForm creates the form's proxy and
 * SetUp fills the form; from then on status and progress events run through SetText and
 * SetProgress into it. Most setters go through SetupUIForm, while the cancel button calls and the
 * locale hint use GetForm and touch just a form that is present. The constructor and Destroy form
 * a pair: one marks the screen as covered, the other lifts that mark and announces the end with a
 * signal.
 */
#include "tools/loading/PreloaderTool.h"

#include "app/managers/BlurScreenManager.h"
#include "app/signals/AppSignals.h"
#include "assets/resources/LoadingProgressState.h"
#include "engine/base/SignalBus.h"
#include "localisation/LocaleAppliedSignal.h"
#include "localisation/LocaleManager.h"
#include "platform/support/SupportManager.h"
#include "tools/chain/ToolForms.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/UIFormManager.h"
#include "ui/loading/UIFormPreloader.h"
#include "visuals/camera/GameCamera.h"

namespace orvanta {

PreloaderTool::PreloaderTool(MapView* view, BlurScreenManager&, SupportManager& supportManager,
                             LocaleManager& localeManager, LoadingProgressState& progressState, SignalBus& signalBus)
    : ToolBase(view, true)
    , _supportManager(supportManager)
    , _localeManager(localeManager)
    , _progressState(progressState)
    , _signalBus(signalBus) {
    // False means that a blur screen or a preloader is active. Destroy sets it back to true, so a
    // tool that is built must also be destroyed or the mark stays.
    BlurScreenManager::SetIsBlurScreenOrPreloaderNotActive(false);
}

PreloaderTool::~PreloaderTool() = default;

CameraMode PreloaderTool::GetToolCameraMode() const {
    return CameraMode::Preloader;
}

void PreloaderTool::AddAllForms() {
    AddForm(ClassInfo::Of<UIFormPreloader>().Name());
}

void PreloaderTool::AddForm(std::string_view name) {
    // This tool has a single form; a request for another name is ignored.
    if (name != ClassInfo::Of<UIFormPreloader>().Name()) return;
    // The proxy comes first because showing, closing and setting up the form all go through it.
    CreateFormProxy<UIFormPreloader>();
    SetupUIForm<UIFormPreloader>([this](UIFormPreloader& form) { SetUp(form); });
}

void PreloaderTool::SetUp(UIFormPreloader& form) {
    Subscribe(form.CancelLoadingLandEvent, UIAction<>::Handler(this, &PreloaderTool::OnCancel), true);
    Subscribe(form.SupportEvent, UIAction<>::Handler(this, &PreloaderTool::OnSupport), true);
    // The events report changes only, so a form that appears halfway through a load takes its
    // first text and progress from the state itself.
    form.SetLoadingText(_progressState.Status);
    form.SetTargetValue(_progressState.Progress);
}

void PreloaderTool::RemoveAllForms() {
    // There is no proxy if the form was never added, and then there is nothing to close.
    if (UIFormProxy* proxy = GetFormProxy<UIFormPreloader>()) proxy->CloseImmediately();
}

void PreloaderTool::Initialize() {
    _progressState.OnStatusChanged.Add(this, &PreloaderTool::SetText);
    _progressState.OnProgressChanged.Add(this, &PreloaderTool::SetProgress);
    _signalBus.Subscribe<LocaleAppliedSignal>(this, &PreloaderTool::OnLocaleApplied);
}

// Mirrors Initialize; a handler added there has to be removed here, or the state and the bus would
// keep calling a tool that has gone.
void PreloaderTool::UnsubscribeToEvents() {
    _progressState.OnStatusChanged.Remove(this, &PreloaderTool::SetText);
    _progressState.OnProgressChanged.Remove(this, &PreloaderTool::SetProgress);
    _signalBus.TryUnsubscribe<LocaleAppliedSignal>(this, &PreloaderTool::OnLocaleApplied);
}

void PreloaderTool::ShowPreloader() {
    if (UIFormProxy* proxy = GetFormProxy<UIFormPreloader>()) proxy->Show(UIFormManager::TOP_CANVAS);
}

void PreloaderTool::Reset() {
    SetupUIForm<UIFormPreloader>([](UIFormPreloader& form) { form.ResetPreloader(); });
}

void PreloaderTool::ReloadData() {
    SetupUIForm<UIFormPreloader>([](UIFormPreloader& form) { form.ReloadData(); });
}

void PreloaderTool::SetPause(bool pause) {
    SetupUIForm<UIFormPreloader>([pause](UIFormPreloader& form) { form.PauseProgress = pause; });
}

void PreloaderTool::SetText(const std::string& text) {
    // The text is copied into the lambda, since the reference need not be valid any more when a
    // form is set up later.
    SetupUIForm<UIFormPreloader>([text](UIFormPreloader& form) { form.SetLoadingText(text); });
}

void PreloaderTool::SetProgress(float progress) {
    SetupUIForm<UIFormPreloader>([progress](UIFormPreloader& form) { form.SetTargetValue(progress); });
}

void PreloaderTool::ShowSupportButton() {
    SetupUIForm<UIFormPreloader>([](UIFormPreloader& form) { form.ShowSupportButton(true); });
}

void PreloaderTool::EnableProgressAndHints() {
    SetupUIForm<UIFormPreloader>([](UIFormPreloader& form) { form.EnableProgressAndHints(); });
}

void PreloaderTool::DisableProgressAndHints() {
    SetupUIForm<UIFormPreloader>([](UIFormPreloader& form) { form.DisableProgressAndHints(); });
}

void PreloaderTool::ShowCancelButton() {
    if (UIFormPreloader* form = GetForm<UIFormPreloader>()) form->ShowCancelButton();
}

void PreloaderTool::HideCancelButton() {
    if (UIFormPreloader* form = GetForm<UIFormPreloader>()) form->HideCancelButton();
}

bool PreloaderTool::AnyInteractiveUIElementsIsActive() const {
    const UIFormPreloader* form = GetForm<UIFormPreloader>();
    // A button handle can be empty, which counts as inactive. Without a form the whole answer is
    // false.
    const auto isActive = [](const Handle<ZO_Btn>& button) { return button && button->IsActiveAndEnabled(); };
    return form && (isActive(form->CancelButton) || isActive(form->SupportButton));
}

Task<> PreloaderTool::LoadLocaleFont() {
    // Text is enabled only after the font has loaded, so that nothing is drawn with a font that
    // may lack the letters of the language.
    co_await _localeManager.LoadLocaleFont();
    SetupUIForm<UIFormPreloader>([](UIFormPreloader& form) { form.EnableText(); });
}

void PreloaderTool::OnCancel(const UIEventArgs&) {
    // The event is static, so a listener hears of a cancel without knowing which loading screen it
    // came from.
    CancelButtonClickEvent();
}

void PreloaderTool::OnSupport(const UIEventArgs&) {
    _supportManager.ComposeSupportMessage(false, "", "", std::string(UIFormManager::TOP_CANVAS), false).Forget();
}

void PreloaderTool::OnLocaleApplied() {
    // The refreshed status comes back through the usual events; the hint is no part of the
    // progress state and has to be renewed separately.
    _progressState.Refresh(); // says the same in the new language
    if (UIFormPreloader* form = GetForm<UIFormPreloader>()) form->RefreshHint();
}

void PreloaderTool::Destroy(bool stopAllJobs) {
    // A second call ends here, so the signal is not fired twice. It goes out last, when the base
    // teardown is done and the blur mark is already lifted for whoever listens.
    if (IsDestroying()) return;
    ToolBase::Destroy(stopAllJobs);
    BlurScreenManager::SetIsBlurScreenOrPreloaderNotActive(true);
    _signalBus.Fire<PreloaderToolDestroyedSignal>();
}

} // namespace orvanta
