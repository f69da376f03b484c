/*
 * Declares the part that answers an OnForceReloadSignal, with private paths for a full reload and
 * for the inbox alone. It owns none of its collaborators: they are kept as references, so they
 * have to outlive it.
 */
#pragma once

#include "engine/base/Fwd.h"

namespace orvanta {

class App;
class AppGlobalState;
class AppViews;
class BlurScreenManager;
class LibModel;
class LibProcessor;
class OnForceReloadSignal;
class SignalBus;
class SyncQueue;

// The server may ask the client to load everything anew, or only its inbox.
class ForceReloadHandler {
public:
    ForceReloadHandler(LoggerOf<ForceReloadHandler>& logger, SignalBus& signalBus, AppGlobalState& appGlobalState,
                       Lazy<App>& app, Lazy<AppViews>& appViews, Lazy<BlurScreenManager>& blurScreenManager,
                       LibProcessor& libProcessor, SyncQueue& syncQueue, LibModel& libModel);
    void Dispose();

private:
    void OnForceReloadSignalEvent(const OnForceReloadSignal& signal);
    void ForceReload();
    void ForceReloadInbox();

    // References can't be rebound, so a handler stays with the same services for its whole life
    // and can't be assigned from another.
    LoggerOf<ForceReloadHandler>& _logger;
    SignalBus& _signalBus;
    AppGlobalState& _appGlobalState;
    Lazy<App>& _app;
    Lazy<AppViews>& _appViews;
    Lazy<BlurScreenManager>& _blurScreenManager;
    LibProcessor& _libProcessor;
    SyncQueue& _syncQueue;
    LibModel& _libModel;
};

} // namespace orvanta
