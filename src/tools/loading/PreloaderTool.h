#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class BlurScreenManager;
class LoadingProgressState;
class LocaleManager;
class SignalBus;
class SupportManager;
class UIFormPreloader;

// The loading screen: shows what LoadingProgressState reports. Preloader owns it; it belongs to no map.
class PreloaderTool : public ToolBase {
public:
    static inline Event<> CancelButtonClickEvent; // of every loading screen

    PreloaderTool(MapView* view, BlurScreenManager& blurScreenManager, SupportManager& supportManager,
                  LocaleManager& localeManager, LoadingProgressState& progressState, SignalBus& signalBus);
    ~PreloaderTool() override;

    void ShowPreloader();
    void Reset();
    void ReloadData();
    void SetPause(bool pause);
    void SetText(const std::string& text);
    void SetProgress(float progress);
    void ShowSupportButton();
    void EnableProgressAndHints();
    void DisableProgressAndHints();
    void ShowCancelButton(); // of a form that is there, or not at all
    void HideCancelButton();
    bool AnyInteractiveUIElementsIsActive() const;
    Task<> LoadLocaleFont();

    void Destroy(bool stopAllJobs) override;
    CameraMode GetToolCameraMode() const override;

protected:
    void Initialize() override;
    void UnsubscribeToEvents() override;
    void AddForm(std::string_view name) override;
    void AddAllForms() override;
    void RemoveAllForms() override;
    void SubscribeToAllowEvents() override {} // it shows whatever a tutorial allows

private:
    void SetUp(UIFormPreloader& form);
    void OnCancel(const UIEventArgs&);
    void OnSupport(const UIEventArgs&);
    void OnLocaleApplied();

    SupportManager& _supportManager;
    LocaleManager& _localeManager;
    LoadingProgressState& _progressState;
    SignalBus& _signalBus;
};

} // namespace orvanta
