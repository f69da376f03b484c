#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class App;
class BlurScreenManager;
class CameraModeChangeHelper;
class SignalBus;
class SyncQueue;
class UIFormBlurScreen;

// The cover while the game waits for the server. BlurScreenManager owns it; it belongs to no map.
class BlurScreenTool : public ToolBase {
public:
    BlurScreenTool(MapView* view, BlurScreenManager& blurScreenManager, SyncQueue& syncQueue, SignalBus& signalBus,
                   App& app, CameraModeChangeHelper& cameraModeChangeHelper);
    ~BlurScreenTool() override;

    Task<> ShowBlurScreen(); // once the camera has left the map
    void SetText(std::string_view text);
    void HideText();
    void ShowButton(); // back home
    void HideButton();
    void Hide3DModel();
    void Disable3DRenderer();
    bool AnyInteractiveUIElementsIsActive() const;

    void Destroy(bool stopAllJobs) override;
    CameraMode GetToolCameraMode() const override;

protected:
    void AddForm(std::string_view name) override;
    void AddAllForms() override;
    void SubscribeToAllowEvents() override {} // it shows whatever a tutorial allows

private:
    void ReturnHome(const UIEventArgs&);

    SyncQueue& _syncQueue;
    SignalBus& _signalBus;
    App& _app;
    CameraModeChangeHelper& _cameraModeChangeHelper;
};

} // namespace orvanta
