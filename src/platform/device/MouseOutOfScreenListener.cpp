/*
 * Polls the mouse position and acts only when it crosses the edge of the screen. On leaving, the
 * camera is locked and pending requests are sent, together with a save of the running battle. On
 * return the camera is unlocked and the input axes are reset. StartListen drives Check for as long
 * as its task runs.
 */
#include "platform/device/MouseOutOfScreenListener.h"

#include "app/root/AppGlobalState.h"
#include "app/root/AppViews.h"
#include "core/log/zoLog.h"
#include "engine/base/tasks/Frame.h"
#include "engine/scene/Screen.h"
#include "engine/ui/input/Input.h"
#include "sync/queue/SyncQueue.h"
#include "views/battle/BattleMapView.h"
#include "views/battle/BattleViewHelperBase.h"
#include "visuals/camera/GameCamera.h"

namespace orvanta {

Task<> MouseOutOfScreenListener::StartListen() {
    while (true) {
        Check();
        co_await Frame::Delay(WaitBetweenChecks, TimeKind::Real);
    }
}

void MouseOutOfScreenListener::Check() {
    const Vector2 mouse = Input::MousePosition();
    // The lower bounds belong to the screen and the upper ones do not: at a width of 1280, x =
    // 1279 is in and 1280 is out.
    const bool isOut = mouse.x < 0 || mouse.x >= static_cast<float>(Screen::Width()) || mouse.y < 0 ||
                       mouse.y >= static_cast<float>(Screen::Height());
    // Stores the new state and compares the old one, so the rest runs once per crossing. The state
    // starts as out: a first check with the mouse inside goes through the unlocking branch, and
    // one with it outside does nothing.
    if (std::exchange(_mouseOutOfScreen, isOut) == isOut) return;
    zoLog::Debug(this, isOut ? "Mouse out of screen" : "Mouse in the screen");
    if (isOut) {
        _gameCamera.LockCamera();
        SendAllRequests();
    } else {
        _gameCamera.UnlockCamera();
        Input::ResetAxes();
    }
}

void MouseOutOfScreenListener::SendAllRequests() {
    _syncQueue.SendAllRequestsImmediately();
    BattleMapView* battle = _appViews.BattleMapView();
    // The queue goes out in every state, but the save needs a battle in progress, its view and the
    // view's helper, and either pointer may be null.
    if (_appGlobalState.AppState == AppState::Battle && battle && battle->ViewHelper) {
        battle->ViewHelper->SaveBattleImmediately(*battle);
    }
}

} // namespace orvanta
