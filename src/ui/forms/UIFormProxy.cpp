/*
 * Drives one form through its life by a status that changes around awaits. A show waits for the
 * form to be made, attaches it to a canvas, activates it and then runs the queued setup events.
 * Time passes at each await, so the code checks again afterwards whether the proxy was closed,
 * cancelled or held back by the gate. Both ways of closing set _closed first and end in
 * DestroyAndClear, which therefore runs once.
 */
#include "ui/forms/UIFormProxy.h"

#include "core/log/zoLog.h"
#include "core/settings/PlatformHelper.h"
#include "core/tasks/Job.h"
#include "engine/base/ClassInfo.h"
#include "engine/base/tasks/Frame.h"
#include "engine/scene/Transform.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/MaskableGraphic.h"
#include "platform/statistics/StatSender.h"
#include "ui/forms/UICanvas.h"
#include "ui/forms/UICanvases.h"
#include "ui/forms/UIFormManager.h"
#include "ui/forms/UIFormsFactory.h"

namespace orvanta {

void UISetupEvent::Call(UIFormProxy* proxy) const {
    if (!proxy) return zoLog::Error("UISetupEvent", "Call, but formProxy is null ...");
    _setupCallback(*proxy, _callbackParams.get());
}

UIFormProxy::UIFormProxy(const ClassInfo& formType, CancellationToken cancellationToken, UICanvases& formManager,
                         StatSender& statSender, UIFormsFactory& formsFactory)
    : FormType(formType)
    , _formManager(formManager)
    , _statSender(statSender)
    , _formsFactory(formsFactory)
    , _cancellationToken(std::move(cancellationToken)) {}
UIFormProxy::~UIFormProxy() = default;

// On the main canvas nothing is clipped: its graphics are drawn together.
static void SwitchOffMasking(const UICanvas* canvas, const UIForm& form) {
    if (!canvas || canvas->GetSceneObject().Tag() != UIFormManager::MAIN_CANVAS) return;
    // The search includes inactive objects because the form is attached before Present activates
    // it.
    for (MaskableGraphic* graphic : form.GetSceneObject().GetComponentsBelow<MaskableGraphic>(Search::WithInactive))
        graphic->SetMaskable(false);
}

void UIFormProxy::Show(std::string_view canvasName) {
    // The name is copied into a string because the coroutine may go on after the caller's text is
    // gone.
    ShowOn(std::string(canvasName)).Forget();
}

void UIFormProxy::ShowModal(CanvasSetup customCanvasSetup) {
    ShowModalAsync(std::move(customCanvasSetup)).Forget();
}

void UIFormProxy::ShowModal(ScaleModes mode) {
    // Any mode but Mobile takes the plain path without a canvas setup.
    if (mode != ScaleModes::Mobile) return ShowModal();
    ShowModal(CanvasSetup([](Canvas* canvas) {
        if (!PlatformHelper::IsStandaloneDefineOrWsaStandaloneOrWebGL() || !canvas) return;
        CanvasScaler* scaler = canvas->GetSceneObject().GetComponent<CanvasScaler>();
        if (!scaler) return;
        scaler->SetMode(CanvasScaleMode::ScaleWithScreenSize);
        scaler->SetReferenceResolution({960, 640});
    }));
}

void UIFormProxy::BlockShow() {
    Log::Write(LogKind::Log, nullptr, "[UIFormProxy] Show blocked for {0}", FormType.Name());
    // SetVisibility(true) reads this flag to decide whether a show has to be made up for.
    _isHiddenByVisibility = true;
}

Task<bool> UIFormProxy::CreateForm() {
    // An empty handle that counts as lost gets no second form; the result is then false.
    if (!_formInstance && !_formInstance.IsLost()) {
        UIForm* made = (co_await _formsFactory.CreateForm(FormType, _cancellationToken)).Get();
        // Nobody is left who would ever show or destroy the form.
        if (made && _closed) {
            DestroyObject(&made->GetSceneObject());
            made = nullptr;
        }
        _formInstance = made;
    }
    if (!_formInstance && !_closed && !_cancellationToken.IsCancelled() && StatusState == ProxyStatus::waitingForForm) {
        // A template that failed to load may come the next time.
        StatusState = ProxyStatus::proxyNew;
        // The state is proxyNew again by now, so a handler may call Show at once. In
        // waitingForForm CanShow would refuse it.
        FormWillNotCome();
    }
    co_return _formInstance && !_cancellationToken.IsCancelled();
}

void UIFormProxy::Present() {
    _formInstance->ControlSafeAreaIgnoreItems();
    _formInstance->GetSceneObject().SetActive(true);
    // The state is set now because callbacks may hide or close the form.
    StatusState = ProxyStatus::formFilled;
}

Task<> UIFormProxy::ShowOn(std::string canvasName) {
    if (!CanShow()) co_return;
    _lastTargetCanvasName = canvasName;
    // The request and its canvas are noted before the gate is checked, so that SetVisibility can
    // repeat the show later.
    _showRequested = true;
    if (!_isShowAvailable) co_return BlockShow();
    StatusState = ProxyStatus::waitingForForm;
    // A window that opens while the form loads would take it along at its end.
    const Handle<UICanvas> activeBefore = canvasName.empty() ? _formManager.ActiveCanvas() : nullptr;
    if (!co_await CreateForm() || _closed) co_return;
    // The gate may have closed during the load. Hide had no form to work on then and left the
    // state alone, so the form is held back here, before it is activated.
    if (!_isShowAvailable) {
        // The gate will show the form.
        StatusState = ProxyStatus::formHidden;
        co_return BlockShow();
    }
    if (UICanvas* canvas = activeBefore ? activeBefore.Get() : _formManager.GetCanvasByName(canvasName)) {
        canvas->AttachForm(*_formInstance);
        SwitchOffMasking(canvas, *_formInstance);
    }
    Present();
    _formInstance->BeginShow();
    // Setup comes last because a callback may close the form at once, which leaves _formInstance
    // null for BeginShow.
    RestartSetup();
}

Task<> UIFormProxy::ShowModalAsync(CanvasSetup customCanvasSetup) {
    if (!CanShow()) co_return;
    StatusState = ProxyStatus::waitingForForm;
    // The canvas is that of the show before, if the form was only hidden.
    if (_canvas) {
        // The form is taken off the old canvas first, so that it does not go with it and can be
        // used again on the new one.
        if (_formInstance) _formInstance->GetTransform().SetParent(nullptr, false);
        RemoveModalCanvas();
    }
    const Handle<UICanvas> canvas =
        co_await _formManager.CreateCanvasWithScreenshot(_cancellationToken, std::move(customCanvasSetup));
    // Until _canvas is set below, DestroyAndClear does not know the new canvas. Whatever ends the
    // show before that has to remove it here.
    if (_cancellationToken.IsCancelled() || !co_await CreateForm() || _closed) {
        _formManager.RemoveCanvas(canvas.Get());
        co_return;
    }
    _canvas = canvas;
    if (canvas) canvas->AttachForm(*_formInstance);
    SwitchOffMasking(canvas.Get(), *_formInstance);
    Present();
    RestartSetup();
    // A callback has hidden or closed the form.
    if (StatusState != ProxyStatus::formFilled) co_return;
    _formInstance->BeginShow();
    if (canvas) canvas->StartScreenshotAnimation(true);
    _statSender.SendFormOpened(FormType);
}

void UIFormProxy::Hide() {
    Hide(_cancellationToken).Forget();
}

Task<> UIFormProxy::Hide(CancellationToken token) {
    if (!_formInstance) co_return;
    // CanShow accepts this state, so a Show during the wait below goes through. It sets
    // formFilled, and this hide then ends without raising the event.
    StatusState = ProxyStatus::waitingForHide;
    co_await _formInstance->Hide(token);
    co_await Frame::Next(token).Quietly();
    // The form was shown again meanwhile.
    if (StatusState == ProxyStatus::formDestroyed || IsShownOrAwaited()) co_return;
    StatusState = ProxyStatus::formHidden;
    HideFormCompleted(*this);
}

Task<> UIFormProxy::Close() {
    if (_closed) co_return;
    // Set before the wait, so that shows, callbacks and a second close are refused while the form
    // is still hiding.
    _closed = true;
    StatusState = ProxyStatus::waitingForClose;
    if (_formInstance) {
        StatusState = ProxyStatus::waitingForHide;
        if (_canvas) _canvas->StartScreenshotAnimation(false);
        // The empty token lets the hide run to its end even when the owner's token is cancelled.
        co_await _formInstance->Hide({});
    }
    DestroyAndClear();
}

void UIFormProxy::CloseImmediately() {
    if (_closed) return;
    _closed = true;
    DestroyAndClear();
}

void UIFormProxy::DestroyAndClear() {
    // Handlers and the killed job may drop the last other reference to the proxy; this one keeps
    // it alive to the end of the method.
    Ref self(this);
    ++_setupRun;
    JobHelper::kill_job(_setupEventsJob);
    _setupEventsJob = nullptr;
    _setupQueueSameFrame.clear();
    _setupQueueSkipFrame.clear();
    if (UIForm* form = FormInstance()) {
        // A form that is already hidden sends no close statistic.
        if (form->IsActiveAndEnabled()) _statSender.SendFormClosed(FormType);
        form->Dispose();
        DestroyObject(&form->GetSceneObject());
    }
    // Cleared before the events below, so their handlers find no form in FormInstance.
    _formInstance = nullptr;
    RemoveModalCanvas();
    StatusState = ProxyStatus::formDestroyed;
    FormWillNotCome();
    HideFormCompleted(*this);
}

void UIFormProxy::RemoveModalCanvas() {
    if (!_canvas) return;
    // The member is emptied first, so a nested call during the removal finds nothing left to
    // remove.
    const Handle<UICanvas> canvas = std::exchange(_canvas, nullptr);
    _formManager.RemoveCanvas(canvas.Get());
}

void UIFormProxy::AddCallback(UISetupEvent::SetupCallback setupCallback, Ref<UIEventArgs> callbackParams,
                              bool skipFrameOnExecution) {
    if (_closed) return;
    // The two queues keep their own order, but the same-frame queue is emptied first, even if its
    // events were added later.
    auto& queue = skipFrameOnExecution ? _setupQueueSkipFrame : _setupQueueSameFrame;
    queue.emplace_back(std::move(setupCallback), std::move(callbackParams), skipFrameOnExecution);
    if (_formInstance) RestartSetup();
}

void UIFormProxy::RestartSetup() {
    JobHelper::kill_job(_setupEventsJob);
    // The new number ends an older run that is still on the stack. If a callback of run 1 adds an
    // event, run 2 starts inside that call and empties the queues; back in run 1, _setupRun is 2
    // and its loop stops.
    const Ref<Job> job = Job::make(RunSetup(Ref(this), ++_setupRun), false);
    // Stored before the start, because the start may run callbacks that restart the setup or close
    // the proxy and so replace this member.
    _setupEventsJob = job;
    job->start();
}

// An event leaves its queue when it runs, not before: a restart meanwhile loses none.
Routine UIFormProxy::RunSetup(Ref<UIFormProxy> self, int32_t run) {
    // Whoever has closed the form may be gone, and with him what the events call.
    const auto isCurrent = [&] { return self->_setupRun == run && !self->_closed; };
    const auto callNext = [&](std::deque<UISetupEvent>& queue) {
        // Moved out and popped before the call, since the callback may clear the queue or add to
        // it.
        const UISetupEvent event = std::move(queue.front());
        queue.pop_front();
        event.Call(self.get());
    };
    while (isCurrent() && !self->_setupQueueSameFrame.empty()) callNext(self->_setupQueueSameFrame);
    while (isCurrent() && !self->_setupQueueSkipFrame.empty()) {
        // One step passes before each event. With two events waiting, the first runs after one
        // step and the second after two, and a close in between stops both loops.
        co_yield Step();
        if (!isCurrent()) co_return;
        callNext(self->_setupQueueSkipFrame);
    }
}

void UIFormProxy::SetVisibility(bool visible) {
    _isShowAvailable = visible;
    // Before the first Show the gate is just recorded, and ShowOn looks at it later.
    if (!_showRequested) return;
    if (visible && _isHiddenByVisibility) {
        Show(_lastTargetCanvasName);
    } else if (!visible && StatusState != ProxyStatus::formHidden) {
        // A form that its tool has already hidden does not get here, so closing the gate does not
        // mark it for a later show.
        _isHiddenByVisibility = true;
        Hide();
    }
}

} // namespace orvanta
