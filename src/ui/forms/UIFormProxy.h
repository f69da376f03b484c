#pragma once

#include "ui/forms/UIForm.h"

namespace orvanta {

class Canvas;
class ClassInfo;
class Job;
class Routine;
class StatSender;
class UICanvas;
class UICanvases;
class UIFormProxy;
class UIFormsFactory;
template <class T, class... Args> class Factory;

class UISetupEvent { // what a tool wants done with a form as soon as that is there
public:
    using SetupCallback = Callback<void(UIFormProxy&, const UIEventArgs*)>;

    UISetupEvent(SetupCallback setupCallback, Ref<UIEventArgs> callbackParams, bool skipFrameOnExecution)
        : _setupCallback(std::move(setupCallback))
        , _callbackParams(std::move(callbackParams))
        , _skipFrameOnExecution(skipFrameOnExecution) {}
    bool SkipFrameOnExecution() const { return _skipFrameOnExecution; }
    void Call(UIFormProxy* proxy) const;

private:
    SetupCallback _setupCallback;
    Ref<UIEventArgs> _callbackParams;
    bool _skipFrameOnExecution;
};

// A tool's handle on one form class. It makes the form at the first show, runs what was queued for it, hides it and
// destroys it at the end. A gate keeps forms away while a tutorial restricts the screen; what was asked for meanwhile
// is shown when it opens.
class UIFormProxy : public RefCounted {
public:
    enum class ScaleModes : int32_t { Auto = 0, Mobile = 1 };
    using Factory = orvanta::Factory<UIFormProxy, const ClassInfo&, CancellationToken>;
    using CanvasSetup = Callback<void(Canvas*)>; // before the canvas's picture of what lies behind is taken

    UIFormProxy(const ClassInfo& formType, CancellationToken cancellationToken, UICanvases& formManager,
                StatSender& statSender, UIFormsFactory& formsFactory);
    ~UIFormProxy() override;

    const ClassInfo& FormType;             // its name is also that of the form's template
    Event<UIFormProxy&> HideFormCompleted; // after a hide, and when the form was destroyed
    Event<> FormWillNotCome;               // Its template has failed to load, or the proxy was closed.

    bool IsClosed() const { return _closed; }
    void Show(std::string_view canvasName);
    void ShowModal(CanvasSetup customCanvasSetup = {});
    void ShowModal(ScaleModes mode);
    void Hide();
    Task<> Hide(CancellationToken token);
    Task<> Close();
    void CloseImmediately();

    // Runs right away when the form is there, one a frame with skipFrameOnExecution; never after the proxy was closed.
    void AddCallback(UISetupEvent::SetupCallback setupCallback, Ref<UIEventArgs> callbackParams = {},
                     bool skipFrameOnExecution = false);
    void SetVisibility(bool visible);

    UIForm* FormInstance() const { return _formInstance.Get(); }
    template <class T> T* GetFormInstance() const { return dynamic_cast<T*>(FormInstance()); }

private:
    enum class ProxyStatus : int32_t {
        proxyNew = 0,
        waitingForForm = 1,
        formFilled = 2,
        formHidden = 3,
        waitingForHide = 4,
        waitingForClose = 5,
        formDestroyed = 6
    };
    bool IsShownOrAwaited() const {
        return StatusState == ProxyStatus::waitingForForm || StatusState == ProxyStatus::formFilled;
    }
    bool CanShow() const { return !_closed && !IsShownOrAwaited(); }
    Task<> ShowOn(std::string canvasName);
    Task<> ShowModalAsync(CanvasSetup customCanvasSetup);
    Task<bool> CreateForm(); // false: there is none to show
    void Present();          // activates it for BeginShow
    void BlockShow();
    void RestartSetup();
    static Routine RunSetup(Ref<UIFormProxy> self, int32_t run);
    void DestroyAndClear();
    void RemoveModalCanvas();

    UICanvases& _formManager;
    StatSender& _statSender;
    UIFormsFactory& _formsFactory;
    CancellationToken _cancellationToken;
    Handle<UIForm> _formInstance;
    ProxyStatus StatusState = ProxyStatus::proxyNew;
    std::deque<UISetupEvent> _setupQueueSkipFrame, _setupQueueSameFrame;
    Ref<Job> _setupEventsJob;
    int32_t _setupRun = 0;
    Handle<UICanvas> _canvas; // of a modal form
    std::string _lastTargetCanvasName;
    bool _closed = false, _isShowAvailable = true, _showRequested = false, _isHiddenByVisibility = false;
};

} // namespace orvanta
