/*
 * Unlocks the interface when the cursor marker shows, when the camera reaches its target or when
 * the tutorial's completed entry changes. The two signals may unlock again and again, while the
 * model change also ends the listening. Nothing here sets the lock, it is only taken off.
 */
#include "scripting/tutorial/TutorialInputLockHelper.h"

#include "app/signals/ScreenSignals.h"
#include "config/Names.h"
#include "engine/base/Container.h"
#include "engine/base/SignalBus.h"
#include "model/world/LibModel.h"
#include "visuals/camera/UICamera.h"

namespace orvanta {

using Helper = TutorialInputLockHelper;

TutorialInputLockHelper::TutorialInputLockHelper(SignalBus& signalBus, LibModel& libModel, Lazy<UICamera>& uiCamera)
    : _signalBus(signalBus)
    , _libModel(libModel)
    , _uiCamera(uiCamera) {
    if (_libModel.TutorialCompleted()) return;
    _signalBus.Subscribe<OnCursorMarkerShowSignal>(this, &Helper::OnCursorMarkerShowSignalHandler);
    _signalBus.Subscribe<OnCameraReachedTargetSignal>(this, &Helper::OnCameraReachedTargetSignalHandler);
    _libModel.ModelChangedCallback.Add(this, &Helper::OnModelChangedHandler);
}

// Also runs from the destructor when the constructor subscribed nothing or the tutorial has ended
// since, so it has to cope with handlers that are not there.
void TutorialInputLockHelper::Unsubscribe() {
    _signalBus.TryUnsubscribe<OnCursorMarkerShowSignal>(this, &Helper::OnCursorMarkerShowSignalHandler);
    _signalBus.TryUnsubscribe<OnCameraReachedTargetSignal>(this, &Helper::OnCameraReachedTargetSignalHandler);
    _libModel.ModelChangedCallback.Remove(this, &Helper::OnModelChangedHandler);
}

void TutorialInputLockHelper::OnModelChangedHandler(const Changes& changes) {
    if (!changes.FindChange(WorldSections::User, "tutor", "completed")) return;
    Unsubscribe();
    UnlockGui();
}

void TutorialInputLockHelper::UnlockGui() {
    _uiCamera.Get().SetGuiLocked(false);
}

} // namespace orvanta
