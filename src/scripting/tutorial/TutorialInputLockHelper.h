#pragma once

namespace orvanta {

class Changes;
class LibModel;
class OnCameraReachedTargetSignal;
class OnCursorMarkerShowSignal;
class SignalBus;
class UICamera;

// In the start tutorial the interface is locked while the camera is on its way. This opens it when it has arrived.
class TutorialInputLockHelper {
public:
    TutorialInputLockHelper(SignalBus& signalBus, LibModel& libModel, Lazy<UICamera>& uiCamera);
    ~TutorialInputLockHelper() { Unsubscribe(); }
    void Unsubscribe();

private:
    void OnCursorMarkerShowSignalHandler(const OnCursorMarkerShowSignal&) { UnlockGui(); }
    void OnCameraReachedTargetSignalHandler(const OnCameraReachedTargetSignal&) { UnlockGui(); }
    void OnModelChangedHandler(const Changes& changes);
    void UnlockGui();

    SignalBus& _signalBus;
    LibModel& _libModel;
    Lazy<UICamera>& _uiCamera;
};

} // namespace orvanta
