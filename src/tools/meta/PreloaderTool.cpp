/*
 * Steers the loading form through a UIFormProxy that SetupTool creates. Requests pass through
 * WithForm, which hangs an action on the proxy, so they can be made before the form exists; the
 * cancel button calls use Form and are lost if there is none. Status, progress and locale events
 * feed the same path until Destroy unties them. SetupTool must run before other calls, since
 * without a proxy they do nothing.
 */
#include "tools/meta/PreloaderTool.h"

#include "app/AppSignals.h"
#include "app/BlurScreenManager.h"
#include "assets/LoadingProgressState.h"
#include "engine/base/ClassInfo.h"
#include "engine/base/Container.h"
#include "engine/base/SignalBus.h"
#include "localisation/LocaleAppliedSignal.h"
#include "localisation/LocaleManager.h"
#include "platform/SupportManager.h"
#include "ui/UIFormPreloader.h"
#include "ui/UIFormProxy.h"
#include "ui/ZO_Btn.h"

namespace orvanta {

PreloaderTool::PreloaderTool(MapView*, Lazy<SupportManager>& supportManager, LocaleManager& localeManager,
                             LoadingProgressState& loadingProgress, SignalBus& signalBus, Forms& forms)
    : _supportManager(supportManager)
    , _localeManager(localeManager)
    , _loadingProgress(loadingProgress)
    , _signalBus(signalBus)
    , _forms(forms) {
    // False stands for a screen that is covered; Destroy is the counterpart that sets it to true
    // again.
    BlurScreenManager::SetIsBlurScreenOrPreloaderNotActive(false);
}

PreloaderTool::~PreloaderTool() = default;

Task<> PreloaderTool::SetupTool(CancellationToken cancellationToken) {
    _form = _forms.Create(ClassInfo::Of<UIFormPreloader>(), cancellationToken);
    // Bind is queued before the event handlers are added, so the starting values are asked for
    // ahead of later changes.
    WithForm([this](UIFormPreloader& form) { Bind(form); });
    _loadingProgress.OnStatusChanged.Add(this, &PreloaderTool::SetLoadingText);
    _loadingProgress.OnProgressChanged.Add(this, &PreloaderTool::SetProgress);
    _signalBus.Subscribe<LocaleAppliedSignal>(this, &PreloaderTool::OnLocaleApplied);
    co_return;
}

void PreloaderTool::Bind(UIFormPreloader& form) {
    form.CancelLoadingLandEvent.Subscribe([](const UIEventArgs&) { CancelButtonClickEvent(); });
    form.SupportEvent.Subscribe(
        [this](const UIEventArgs&) { _supportManager.Get().ComposeSupportMessage(false, "TopCanvas").Forget(); });
    // A load may already be under way, and the events would not repeat what was reported before
    // they were subscribed.
    form.SetLoadingText(_loadingProgress.Status);
    form.SetTargetValue(_loadingProgress.Progress);
}

void PreloaderTool::Destroy(bool) {
    // Tests and sets the flag in one step, so a repeated Destroy neither closes the form again nor
    // fires the signal twice.
    if (std::exchange(isDestroying, true)) return;
    _loadingProgress.OnStatusChanged.Remove(this, &PreloaderTool::SetLoadingText);
    _loadingProgress.OnProgressChanged.Remove(this, &PreloaderTool::SetProgress);
    _signalBus.TryUnsubscribe<LocaleAppliedSignal>(this, &PreloaderTool::OnLocaleApplied);
    // The handlers are gone by now, so no further status or progress is sent to a form that is
    // closing.
    if (_form) _form->CloseImmediately();
    BlurScreenManager::SetIsBlurScreenOrPreloaderNotActive(true);
    _signalBus.Fire<PreloaderToolDestroyedSignal>();
}

UIFormPreloader* PreloaderTool::Form() const {
    // Null both before SetupTool and while the proxy has no instance yet.
    return _form ? _form->GetFormInstance<UIFormPreloader>() : nullptr;
}

void PreloaderTool::WithForm(Callback<void(UIFormPreloader&)> action) {
    if (!_form) return;
    // The action is captured by value because it may run long after the caller has returned. The
    // instance is looked up again when the callback runs, and the action is skipped if there is
    // none.
    _form->AddCallback([action](UIFormProxy& proxy, const UIEventArgs*) {
        if (auto* form = proxy.GetFormInstance<UIFormPreloader>()) action(*form);
    });
}

void PreloaderTool::OnLocaleApplied() {
    _loadingProgress.Refresh();
    if (UIFormPreloader* form = Form()) form->RefreshHint();
}

void PreloaderTool::ShowPreloader() {
    if (_form) _form->Show("TopCanvas");
}

void PreloaderTool::Reset() {
    WithForm([](UIFormPreloader& form) { form.ResetPreloader(); });
}

void PreloaderTool::ReloadData() {
    WithForm([](UIFormPreloader& form) { form.ReloadData(); });
}

void PreloaderTool::SetPause(bool pause) {
    WithForm([pause](UIFormPreloader& form) { form.PauseProgress = pause; });
}

void PreloaderTool::SetLoadingText(const std::string& text) {
    // Takes a copy of the text, as the action can outlive the string behind the reference.
    WithForm([text](UIFormPreloader& form) { form.SetLoadingText(text); });
}

void PreloaderTool::SetProgress(float progress) {
    WithForm([progress](UIFormPreloader& form) { form.SetTargetValue(progress); });
}

void PreloaderTool::ShowSupportButton() {
    WithForm([](UIFormPreloader& form) { form.ShowSupportButton(true); });
}

void PreloaderTool::EnableProgressAndHints() {
    WithForm([](UIFormPreloader& form) { form.EnableProgressAndHints(); });
}

void PreloaderTool::DisableProgressAndHints() {
    WithForm([](UIFormPreloader& form) { form.DisableProgressAndHints(); });
}

Task<> PreloaderTool::LoadLocaleFont() {
    // Holds a reference to the tool across the wait, so that it still exists when the font arrives
    // even if its owner has let it go.
    Ref self(this);
    co_await _localeManager.LoadLocaleFont();
    // Comes after the font on purpose: text enabled earlier could show in a font without the
    // needed letters.
    WithForm([](UIFormPreloader& form) { form.EnableText(); });
}

void PreloaderTool::ShowCancelButton() {
    if (UIFormPreloader* form = Form()) form->ShowCancelButton();
}

void PreloaderTool::HideCancelButton() {
    if (UIFormPreloader* form = Form()) form->HideCancelButton();
}

bool PreloaderTool::AnyInteractiveUIElementsIsActive() const {
    // With no form nothing can be pressed, so the answer is false.
    const UIFormPreloader* form = Form();
    return form && (form->CancelButton->IsActiveAndEnabled() || form->SupportButton->IsActiveAndEnabled());
}

} // namespace orvanta
