#pragma once

#include "engine/base/Log.h"

namespace orvanta {

class ComicsInitializeSignal;
class LibProcessor;
class SignalBus;
class UserInfo;
class ZoIdWebGLLib;

// Tells the maker's web portal when the game has started, and whether it is played. Elsewhere nobody listens.
class ZoEventsHelper {
public:
    ZoEventsHelper(ZoIdWebGLLib& zoIdWebGLLib, UserInfo& userInfo, LibProcessor& libProcessor, SignalBus& signalBus,
                   LoggerOf<ZoEventsHelper>& logger);

    void SendZoComicsInitializeSignalHandler(const ComicsInitializeSignal& signal);
    void SendZoEventGameStarted(); // the first call counts
    void SendZoEventGamePlayActivityChanged(bool active);
    void SetZoEvent(std::string_view json);

private:
    ZoIdWebGLLib& _zoIdWebGLLib;
    Logger& _logger;
    UserInfo& _userInfo;
    LibProcessor& _libProcessor;
    bool _isStartGame = true; // still to be told
    std::optional<bool> _lastGameActivity;
};

} // namespace orvanta
