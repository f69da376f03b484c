/*
 * Puts shared state back to its defaults before a new session: the mode flags in the model, the
 * frame-time target, the game speed, the touch lock and the statues, with a memory cleanup first.
 */
#include "views/base/BuilderMapView.h"

#include "app/root/AppGlobalState.h"
#include "assets/resources/ResourcesManager.h"
#include "config/GlobalConstants.h"
#include "features/army/AllStatues.h"
#include "model/world/LibModel.h"
#include "visuals/camera/TouchControl.h"

namespace orvanta {

void BuilderMapView::ResetSession() {
    _resourcesManager->CleanupMemoryIfNeed();
    _libModel->TestBattle = _libModel->SkippingTutorial = false;
    _libModel->SquadWarAttack = _libModel->StreamingReplay = false;
    GlobalConstants::ResetTargetFrameTime();
    CheckCanShowRateMe().Forget();
    _appGlobalState->SetSpeed(1);
    TouchControl::UnlockTouchControlAndGUI();
    AllStatues::Reset();
}

} // namespace orvanta
