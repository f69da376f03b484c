#pragma once

#include "core/services/SignalRecord.h"
#include "net/messages/NoticeMessages.h"

namespace orvanta {

enum class ConnectionState : int32_t;
enum class EAssetDownloaderSettingsQuality : int32_t;

class AccountDeletedSignal {};
// The first map can be played.
class GameReadySignal {};
class ResyncSignal {};
class ShowPreloaderSignal {};

// Asks the server for the world anew.
class SynchronizeSignal {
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

// Tells every change of the connection to the realtime server, equal states too.
class HalvexConnectionStateChangedSignal {
public:
    orvanta::ConnectionState ConnectionState{};
    SIGNAL_RECORD(HalvexConnectionStateChangedSignal, ConnectionState)
};

// Those who have to send something before the end listen to this.
class OnApplicationQuitSignal {};
class OnQuitSignal {};
// The web page is about to go.
class OnBeforeUnloadSignal {};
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
