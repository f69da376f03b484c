#pragma once

#include "core/services/SignalRecord.h"
#include "net/messages/NoticeMessages.h"

namespace orvanta {

enum class ConnectionState : int32_t;
enum class EAssetDownloaderSettingsQuality : int32_t;

class AccountDeletedSignal {};
class GameReadySignal {}; // the first map can be played
class ResyncSignal {};
class ShowPreloaderSignal {};

class SynchronizeSignal { // ask the server for the world anew
public:
    bool DropSavedActions = false;
};

class ShowRestartAppFormSignal {
public:
    std::string Message, Title, Button;
    bool NoButton = false;
};

class ShowConnectionProblemFormSignal {
public:
    std::string Message, Title, Button;
    bool NoButtons = false;
};

class RestartOnAdminUrlHandledSignal {
public:
    bool ServerChanged = false;
};

class HalvexConnectionStateChangedSignal { // of the realtime server; a state may come twice
public:
    orvanta::ConnectionState ConnectionState{};
    SIGNAL_RECORD(HalvexConnectionStateChangedSignal, ConnectionState)
};

class OnApplicationQuitSignal {}; // for what has to be sent before the end
class OnQuitSignal {};
class OnBeforeUnloadSignal {}; // the web page is about to go
class PreloaderToolDestroyedSignal {};
class BlurScreenToolDestroyedSignal {};

class FullscreenChangedSignal {
public:
    bool IsFullScreen = false;
};

class OnPauseChangedSignal {
public:
    bool Pause = false;
};

class ResourcesQualityChangedSignal {
public:
    EAssetDownloaderSettingsQuality Quality{};
};

class OnInGameNoticeSignal {
public:
    Halvex::InGameNoticeResponse InGameNoticeResponse;
    SIGNAL_RECORD(OnInGameNoticeSignal, InGameNoticeResponse)
};

class OnForceReloadSignal {
public:
    Halvex::ForceReloadResponse ForceReloadResponse;
    SIGNAL_RECORD(OnForceReloadSignal, ForceReloadResponse)
};

class HalvexForceDisconnectSignal {
public:
    Halvex::ForceDisconnectResponse Response;
    SIGNAL_RECORD(HalvexForceDisconnectSignal, Response)
};

} // namespace orvanta
