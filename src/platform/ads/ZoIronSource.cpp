/*
 * Carries the mediation service's videos to the manager and picks the key for the running
 * platform. Initialize subscribes to seven events and then starts the service; from there on the
 * events keep the two video flags and inform the delegate. The delegate has to be set before that,
 * since a report without one is dropped. The outcome of a video is settled in three steps:
 * AdapterShowAd clears the reward flag, the rewarded event sets it, and the closed event reads it.
 */
#include "platform/ads/ZoIronSource.h"

#include "core/settings/PlatformHelper.h"
#include "core/settings/RuntimeConfig.h"
#include "engine/base/Log.h"
#include "engine/outside/Ads.h"
#include "platform/ads/RewardedVideoOptions.h"

namespace orvanta {

// The result is a reference, so the fallback for other platforms is a static string, which
// outlives the call. Whoever takes the key has to check whether it is empty before starting a
// service with it.
const std::string& RewardedVideoOptions::IronSourceConfig::KeyOfPlatform() const {
    static const std::string none;
    if (PlatformHelper::IsAmazonOrAndroid()) return AndroidKey;
    return PlatformHelper::IPhonePlayer() ? IosKey : none;
}

bool ZoIronSource::IsIronSourceSupportedPlatform() {
    return PlatformHelper::IsAmazonOrAndroid() || PlatformHelper::IPhonePlayer();
}

ZoIronSource::ZoIronSource(Logger& logger, RuntimeConfig& runtimeConfig, RewardedVideoOptions& options,
                           AdMediation& mediation)
    : _logger(logger)
    , _runtimeConfig(runtimeConfig)
    , _options(options)
    , _mediation(mediation) {}

ZoIronSource::~ZoIronSource() {
    // On an unsupported platform nothing was added, and there is nothing to remove. The list below
    // has to match the one in Initialize, for a handler left behind would be called on a destroyed
    // object.
    if (!_listens) return;
    _mediation.Opened.Remove(this, &ZoIronSource::RewardedVideoAdOpenedEvent);
    _mediation.Closed.Remove(this, &ZoIronSource::RewardedVideoAdClosedEvent);
    _mediation.Available.Remove(this, &ZoIronSource::RewardedVideoOnAdAvailable);
    _mediation.Unavailable.Remove(this, &ZoIronSource::RewardedVideoOnAdUnavailable);
    _mediation.ShowFailed.Remove(this, &ZoIronSource::RewardedVideoOnAdShowFailedEvent);
    _mediation.Rewarded.Remove(this, &ZoIronSource::RewardedVideoOnAdRewardedEvent);
    _mediation.Clicked.Remove(this, &ZoIronSource::RewardedVideoOnAdClickedEvent);
}

void ZoIronSource::Initialize() {
    if (!IsIronSourceSupportedPlatform()) return _logger.Write(LogLevel::Debug, "IronSource not supported");
    // This comes before the service starts, which may have a video at once.
    _listens = true;
    _mediation.Opened.Add(this, &ZoIronSource::RewardedVideoAdOpenedEvent);
    _mediation.Closed.Add(this, &ZoIronSource::RewardedVideoAdClosedEvent);
    _mediation.Available.Add(this, &ZoIronSource::RewardedVideoOnAdAvailable);
    _mediation.Unavailable.Add(this, &ZoIronSource::RewardedVideoOnAdUnavailable);
    _mediation.ShowFailed.Add(this, &ZoIronSource::RewardedVideoOnAdShowFailedEvent);
    _mediation.Rewarded.Add(this, &ZoIronSource::RewardedVideoOnAdRewardedEvent);
    _mediation.Clicked.Add(this, &ZoIronSource::RewardedVideoOnAdClickedEvent);

    const RewardedVideoOptions::IronSourceConfig& config = _options.IronSource;
    // A missing key skips only the start: the handlers stay subscribed, and the debug mode and the
    // user id are still passed on.
    if (const std::string& key = config.KeyOfPlatform(); key.empty())
        _logger.Write(LogLevel::Warning, "No api key for ironsource");
    else
        _mediation.Start(key);
    if (_runtimeConfig.ForDevelop) {
        _logger.Write(LogLevel::Warning, "Setting IronSource debug mode to true");
        _mediation.SetAdaptersDebug(true);
    }
    if (!config.UserId.empty()) _mediation.SetUserId(config.UserId);
}

void ZoIronSource::AdapterShowAd() {
    _logger.Write(LogLevel::Information, "Showing video");
    // Cleared for each video, otherwise the reward of an earlier one would count for one that is
    // closed too soon.
    _shouldBeRewarded = false;
    _mediation.ShowRewardedVideo();
}

void ZoIronSource::AdapterOnApplicationPaused(bool paused) {
    // The manager passes a pause to each of its adapters, whatever the platform, so the check of
    // Initialize is repeated here.
    if (IsIronSourceSupportedPlatform()) _mediation.OnApplicationPause(paused);
}

// What the mediation service tells

void ZoIronSource::RewardedVideoAdOpenedEvent(AdInfo info) {
    _logger.Write(LogLevel::Information, "RewardedVideoAdOpenedEvent: " + info.Text);
}

void ZoIronSource::RewardedVideoAdClosedEvent(AdInfo info) {
    _logger.Write(LogLevel::Information, "RewardedVideoAdClosedEvent: " + info.Text);
    if (!_delegate) return;
    // Without the rewarded event before it, a closed video counts as failed; this network does not
    // report Skipped. Show, rewarded, closed gives Finished, while show, closed gives Failed.
    if (_shouldBeRewarded)
        _delegate->Finished();
    else
        _delegate->Failed();
}

void ZoIronSource::RewardedVideoOnAdAvailable(AdInfo info) {
    _logger.Write(LogLevel::Information, "RewardedVideoOnAdAvailable: " + info.Text);
    // The flag changes before the delegate is told, because the manager, if it has listeners,
    // answers by reading it through IsAdapterVideoReady.
    _rewardedVideoAvailable = true;
    if (_delegate) _delegate->VideoAvailabilityChanged();
}

void ZoIronSource::RewardedVideoOnAdUnavailable() {
    _logger.Write(LogLevel::Information, "RewardedVideoOnAdUnavailable");
    _rewardedVideoAvailable = false;
    if (_delegate) _delegate->VideoAvailabilityChanged();
}

void ZoIronSource::RewardedVideoOnAdShowFailedEvent(std::string error, AdInfo info) {
    _logger.Write(LogLevel::Information, nullptr, "RewardedVideoOnAdShowFailedEvent. Error: {0}. Ad: {1}", error,
                  info.Text);
    if (_delegate) _delegate->Failed();
}

void ZoIronSource::RewardedVideoOnAdRewardedEvent(std::string placement, AdInfo info) {
    _logger.Write(LogLevel::Information, nullptr, "RewardedVideoAdRewardedEvent. Placement: {0}, Ad: {1}", placement,
                  info.Text);
    // Only noted here; the delegate hears of it when the video closes.
    _shouldBeRewarded = true;
}

void ZoIronSource::RewardedVideoOnAdClickedEvent(std::string placement, AdInfo info) {
    _logger.Write(LogLevel::Information, nullptr, "RewardedVideoOnAdClickedEvent. Placement: {0}. AdInfo: {1}",
                  placement, info.Text);
}

} // namespace orvanta
