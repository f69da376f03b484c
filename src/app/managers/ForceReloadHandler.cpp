/*
 * Answers the signal that asks for a forced reload, either of the whole world or only of the
 * inbox. The constructor subscribes, Dispose unsubscribes, and the handler in between picks the
 * method by the type in the response. Each reload first checks what the player is doing and is
 * dropped if it would disturb him; nothing here keeps it for later.
 */
#include "app/managers/ForceReloadHandler.h"

#include "app/managers/BlurScreenManager.h"
#include "app/root/App.h"
#include "app/root/AppGlobalState.h"
#include "app/root/AppViews.h"
#include "app/signals/AppSignals.h"
#include "config/texts/LoadingTextStrings.h"
#include "engine/base/Container.h"
#include "engine/base/SignalBus.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"
#include "sync/commands/QuestActions.h"
#include "sync/queue/SyncQueue.h"

namespace orvanta {

ForceReloadHandler::ForceReloadHandler(LoggerOf<ForceReloadHandler>& logger, SignalBus& signalBus,
                                       AppGlobalState& appGlobalState, Lazy<App>& app, Lazy<AppViews>& appViews,
                                       Lazy<BlurScreenManager>& blurScreenManager, LibProcessor& libProcessor,
                                       SyncQueue& syncQueue, LibModel& libModel)
    : _logger(logger)
    , _signalBus(signalBus)
    , _appGlobalState(appGlobalState)
    , _app(app)
    , _appViews(appViews)
    , _blurScreenManager(blurScreenManager)
    , _libProcessor(libProcessor)
    , _syncQueue(syncQueue)
    , _libModel(libModel) {
    _signalBus.Subscribe<OnForceReloadSignal>(this, &ForceReloadHandler::OnForceReloadSignalEvent);
}

void ForceReloadHandler::Dispose() {
    // Undoes the subscription made in the constructor; the signal bus must not call a handler that
    // is gone.
    _signalBus.TryUnsubscribe<OnForceReloadSignal>(this, &ForceReloadHandler::OnForceReloadSignalEvent);
}

void ForceReloadHandler::OnForceReloadSignalEvent(const OnForceReloadSignal& signal) {
    // Both known types return from inside the switch, so only a type unknown here reaches the
    // warning.
    switch (signal.ForceReloadResponse.ForceReloadType) {
    case Halvex::ForceReloadType::Full:
        return ForceReload();
    case Halvex::ForceReloadType::Inbox:
        return ForceReloadInbox();
    }
    _logger.Write(LogLevel::Warning, nullptr, "Unknown force reload type {0}",
                  static_cast<int32_t>(signal.ForceReloadResponse.ForceReloadType));
}

void ForceReloadHandler::ForceReload() {
    const bool isFighting = _appGlobalState.AppState == AppState::Battle || _libModel.CampaignDefence;
    const bool isArranging = _appGlobalState.AppState == AppState::BaseEditor; // He would lose what he has not saved.
    // A running sync, a battle, a campaign defence, the base editor or a replay each stop the
    // reload. Any other state lets it through, while ForceReloadInbox insists on Builder.
    if (_appGlobalState.IsSyncInProgress() || isFighting || isArranging || _libModel.StreamingReplay) {
        _logger.Write(LogLevel::Trace, "Trying to force reload. App is not in builder state. Do nothing");
        return;
    }
    _logger.Write(LogLevel::Warning, "Force reload handler working");
    // The world is asked for without waiting for the answer, so the views are disabled and the
    // loading screen is up while the request is still under way.
    _app.Get().SendNeedWorldRequest(false, false).Forget();
    _appViews.Get().DisableViews();
    _blurScreenManager.Get().SetBlurScreen(GlobalConstants::LoadingTextStrings::Loading, false, false);
}

void ForceReloadHandler::ForceReloadInbox() {
    _logger.Write(LogLevel::Information, "Force reload inbox");
    if (_appGlobalState.AppState != AppState::Builder) {
        _logger.Write(LogLevel::Information, "Trying to force inbox reload. App is not in builder state. Do nothing");
        return;
    }
    // The action runs first, so that its request is there when the next two calls process the
    // requests and send the queue at once.
    New<ReloadInboxAction>()->RealRun();
    _libProcessor.ProcessRequests(true);
    _syncQueue.SendAllRequestsImmediately();
}

} // namespace orvanta
