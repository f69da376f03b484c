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

    // It shows once the camera has left the map.
    Task<> ShowBlurScreen();
    void SetText(std::string_view text);
    void HideText();
    // The button leads back home.
    void ShowButton();
    void HideButton();
    void Hide3DModel();
    void Disable3DRenderer();
    bool AnyInteractiveUIElementsIsActive() const;

    void Destroy(bool stopAllJobs) override;
    CameraMode GetToolCameraMode() const override;

protected:
    void AddForm(std::string_view name) override;
    void AddAllForms() override;
    // The tool shows whatever a tutorial allows.
    void SubscribeToAllowEvents() override {}

private:
    void ReturnHome(const UIEventArgs&);

    SyncQueue& _syncQueue;
    SignalBus& _signalBus;
    App& _app;
    CameraModeChangeHelper& _cameraModeChangeHelper;
};

} // namespace orvanta
