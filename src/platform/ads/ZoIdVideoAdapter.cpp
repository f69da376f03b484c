/*
 * Links the manager to the web portal: requests go out as tasks that are not waited for, and
 * answers come back as static events of ZoIdWebGLLib. The constructor subscribes to four events
 * and the destructor removes the same four, as the events outlive the adapter.
 */
#include "platform/ads/ZoIdVideoAdapter.h"

#include "engine/base/Log.h"
#include "platform/account/ZoIdWebGLLib.h"

namespace orvanta {

ZoIdVideoAdapter::ZoIdVideoAdapter(LoggerOf<ZoIdVideoAdapter>& logger, ZoIdWebGLLib& zoIdWebGLLib)
    : _logger(logger)
    , _zoIdWebGLLib(zoIdWebGLLib) {
    ZoIdWebGLLib::AdsVideoAvailable.Add(this, &ZoIdVideoAdapter::AdsVideoAvailable);
    ZoIdWebGLLib::AdsFailed.Add(this, &ZoIdVideoAdapter::AdsFailed);
    ZoIdWebGLLib::AdsFinished.Add(this, &ZoIdVideoAdapter::AdsFinished);
    ZoIdWebGLLib::AdsSkipped.Add(this, &ZoIdVideoAdapter::AdsSkipped);
}

ZoIdVideoAdapter::~ZoIdVideoAdapter() {
    ZoIdWebGLLib::AdsVideoAvailable.Remove(this, &ZoIdVideoAdapter::AdsVideoAvailable);
    ZoIdWebGLLib::AdsFailed.Remove(this, &ZoIdVideoAdapter::AdsFailed);
    ZoIdWebGLLib::AdsFinished.Remove(this, &ZoIdVideoAdapter::AdsFinished);
    ZoIdWebGLLib::AdsSkipped.Remove(this, &ZoIdVideoAdapter::AdsSkipped);
}

bool ZoIdVideoAdapter::IsAdapterVideoReady() {
    // The request is not awaited, so the value returned is what AdsVideoAvailable has set up to
    // now.
    AskForVideo().Forget();
    return _isVideoReady;
}

void ZoIdVideoAdapter::AdapterShowAd() {
    // Set before the call, so that ShowVideo can tell whether an error came before or after the
    // end was reported.
    _isShowing = true;
    ShowVideo().Forget();
}

void ZoIdVideoAdapter::AdsVideoAvailable() {
    _isVideoReady = true;
    if (_delegate) _delegate->VideoAvailabilityChanged();
}

void ZoIdVideoAdapter::End(Report report) {
    // Cleared before the report, because a listener may start the next video at once, which sets
    // the flag again.
    _isShowing = false;
    if (_delegate) (_delegate->*report)();
}

Task<> ZoIdVideoAdapter::AskForVideo() { // The page tells by an event when it has one.
    try {
        co_await _zoIdWebGLLib.AdsIsVideoReady();
    } catch (const Error& error) {
        _logger.Write(LogLevel::Warning, "The portal was not asked for a video: " + error.Message());
    }
}

Task<> ZoIdVideoAdapter::ShowVideo() {
    try {
        co_await _zoIdWebGLLib.AdsShowVideo();
    } catch (const Error& error) {
        _logger.Write(LogLevel::Error, "The portal shows no video: " + error.Message());
        // Otherwise the game would stay silent and wait for ever.
        if (_isShowing) AdsFailed();
    }
}

} // namespace orvanta
