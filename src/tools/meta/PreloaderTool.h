#pragma once

#include "engine/base/Event.h"
#include "engine/base/Task.h"

namespace orvanta {

class LoadingProgressState;
class LocaleManager;
class MapView;
class SignalBus;
class SupportManager;
class UIFormPreloader;
class UIFormProxy;

// Tells the loading screen how far it has come. What is asked for before the
// form is there is done once it is.
class PreloaderTool : public RefCounted {
public:
    using Forms = Factory<UIFormProxy, const ClassInfo&, CancellationToken>;
    PreloaderTool(MapView* none, Lazy<SupportManager>& supportManager, LocaleManager& localeManager,
                  LoadingProgressState& loadingProgress, SignalBus& signalBus, Forms& forms);
    ~PreloaderTool() override;

    inline static Event<> CancelButtonClickEvent; // of every loading screen
    bool isDestroying = false;

    Task<> SetupTool(CancellationToken cancellationToken);
    void Destroy(bool stopAllJobs);

    void ShowPreloader();
    void Reset();
    void ReloadData();
    void SetPause(bool pause);
    void SetLoadingText(const std::string& text);
    void SetProgress(float progress); // 0 to 1; the bar never goes back
    void ShowSupportButton();
    void EnableProgressAndHints();
    void DisableProgressAndHints();
    Task<> LoadLocaleFont();

    // These act on a form that is there, or not at all.
    void ShowCancelButton();
    void HideCancelButton();
    bool AnyInteractiveUIElementsIsActive() const;

private:
    UIFormPreloader* Form() const;
    void WithForm(Callback<void(UIFormPreloader&)> action); // now, or once it is there
    void Bind(UIFormPreloader& form);
    void OnLocaleApplied();

    Lazy<SupportManager>& _supportManager;
    LocaleManager& _localeManager;
    LoadingProgressState& _loadingProgress;
    SignalBus& _signalBus;
    Forms& _forms;
    Ref<UIFormProxy> _form;
};

} // namespace orvanta
