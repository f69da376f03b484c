/*
 * Switches the screen timeout off and on as the game moves between loading, battle and building.
 * Each phase first cancels the delay left by an earlier loading, then sets its own state; only
 * loading starts a delay that lets the screen sleep again by itself.
 */
#include "app/managers/ScreenTimeout.h"

#include "core/log/zoLog.h"
#include "engine/base/Container.h"
#include "engine/base/tasks/Frame.h"
#include "engine/scene/Screen.h"
#include "platform/device/WakeLogUtils.h"

namespace orvanta {

namespace {
constexpr float gameStartScreenSleepTimeoutSecs = 3 * 60;
}

bool ScreenTimeout::CanSleep() const {
    return Screen::SleepAllowed() && !WakeLogUtils::IsRevertJobRunning();
}

void ScreenTimeout::SetCanSleep(bool value) {
    zoLog::Debug(this, value ? "Setting CanSleep: True" : "Setting CanSleep: False");
    if (value) {
        WakeLogUtils::RevertToSystemTimeout();
    } else {
        WakeLogUtils::DisableScreenTimeout();
    }
}

void ScreenTimeout::Loading() {
    CancelOnGameLoadingTimeout();
    SetCanSleep(false);
    OnGameLoading(_gameLoading.Restart()).Forget();
}

Task<> ScreenTimeout::OnGameLoading(CancellationToken token) {
    zoLog::Debug(this, "Delaying sleep timout on 00:03:00 sec.");
    // A cancelled delay must not reach SetCanSleep: after Loading and then InBattle it would let
    // the screen sleep 180 seconds later, in the middle of the battle.
    if (!co_await Frame::Delay(gameStartScreenSleepTimeoutSecs, TimeKind::Real, token).Quietly()) SetCanSleep(true);
}

void ScreenTimeout::InBattle() {
    CancelOnGameLoadingTimeout();
    SetCanSleep(false);
}

void ScreenTimeout::BattleEnded() {
    InBuilder();
}

void ScreenTimeout::InBuilder() {
    CancelOnGameLoadingTimeout();
    SetCanSleep(true);
}

void ScreenTimeout::CancelOnGameLoadingTimeout() {
    _gameLoading.Cancel();
}

static const RegisteredService<ScreenTimeout> service;

} // namespace orvanta
