/*
 * Turns game signals and changes of activity into small JSON events for the web page around the
 * game. The constructor subscribes to three signals that can all mean the game has started, and a
 * flag lets one of them through. Both kinds of event leave through SetZoEvent, which does nothing
 * on other platforms and keeps errors to the log.
 */
#include "platform/statistics/ZoEventsHelper.h"

#include "app/signals/AppSignals.h"
#include "app/signals/ScreenSignals.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/Container.h"
#include "engine/base/SignalBus.h"
#include "engine/base/text/Json.h"
#include "model/rules/LibProcessor.h"
#include "platform/account/UserInfo.h"
#include "platform/account/ZoIdWebGLLib.h"

namespace orvanta {

ZoEventsHelper::ZoEventsHelper(ZoIdWebGLLib& zoIdWebGLLib, UserInfo& userInfo, LibProcessor& libProcessor,
                               SignalBus& signalBus, LoggerOf<ZoEventsHelper>& logger)
    : _zoIdWebGLLib(zoIdWebGLLib)
    , _logger(logger)
    , _userInfo(userInfo)
    , _libProcessor(libProcessor) {
    if (!PlatformHelper::IsZoIdWebGlPlatform()) return;
    signalBus.Subscribe<GameReadySignal>(this, &ZoEventsHelper::SendZoEventGameStarted);
    // Whichever of these signals comes first sends the event; the later ones find the flag already
    // cleared.
    signalBus.Subscribe<CutsceneDestroySignal>(this, &ZoEventsHelper::SendZoEventGameStarted);
    signalBus.Subscribe<ComicsInitializeSignal>(this, &ZoEventsHelper::SendZoComicsInitializeSignalHandler);
}

void ZoEventsHelper::SendZoComicsInitializeSignalHandler(const ComicsInitializeSignal& signal) {
    if (signal.PreloaderMode) SendZoEventGameStarted();
}

void ZoEventsHelper::SendZoEventGameStarted() {
    // Cleared before sending, so a repeated signal cannot send it twice.
    if (!std::exchange(_isStartGame, false)) return;
    SetZoEvent(Json::Write(New<Dictionary>(std::initializer_list<std::pair<std::string_view, Value>>{
        {"user_level", _userInfo.level}, {"cc_level", _libProcessor.cc_level(true)}, {"name", "started"}})));
}

void ZoEventsHelper::SendZoEventGamePlayActivityChanged(bool active) {
    // Empty until the first call and then equal to neither true nor false, so the first state is
    // sent whichever it is.
    if (_lastGameActivity == active) return;
    _lastGameActivity = active;
    SetZoEvent(Json::Write(New<Dictionary>(
        std::initializer_list<std::pair<std::string_view, Value>>{{"active", active}, {"name", "activity"}})));
}

void ZoEventsHelper::SetZoEvent(std::string_view json) {
    // Checked again here because the activity event does not depend on the subscriptions and can
    // be asked for on any platform.
    if (!PlatformHelper::IsZoIdWebGlPlatform()) return;
    try {
        _zoIdWebGLLib.SdkSendZoEvent(json);
    } catch (...) {
        _logger.Write(LogLevel::Error, ErrorText(std::current_exception()));
    }
}

static const RegisteredService<ZoEventsHelper> service;

} // namespace orvanta
