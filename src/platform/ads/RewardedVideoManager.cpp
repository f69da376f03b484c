/*
 * Numbers the videos, hands each to the first network that has one ready, and tells the listeners
 * how it ended. ShowAd raises _adCounter, and the end copies it to _adCounterEventFired; while the
 * two differ, a video runs and further requests are refused. The finished, skipped and failed
 * reports all go through FireCompletionEvent, so the sound and the counters are restored on one
 * path.
 */
#include "platform/ads/RewardedVideoManager.h"

#include "engine/base/Log.h"
#include "platform/ads/AdQualityHelper.h"
#include "platform/ads/RewardedVideoOptions.h"
#include "platform/ads/ZoIronSource.h"

namespace orvanta {

RewardedVideoManager::RewardedVideoManager(LoggerOf<RewardedVideoManager>& logger, LoggerFactory& loggers,
                                           RewardedVideoOptions& options, RuntimeConfig& runtimeConfig,
                                           AdQualityHelper& adQualityHelper, AdMediation& mediation)
    : _logger(logger)
    , _loggers(loggers)
    , _options(options)
    , _runtimeConfig(runtimeConfig)
    , _adQualityHelper(adQualityHelper)
    , _mediation(mediation) {}

RewardedVideoManager::~RewardedVideoManager() = default;

void RewardedVideoManager::Initialize() {
    if (_initialized) return _logger.Write(LogLevel::Information, "Already initialized");
    _logger.Write(LogLevel::Information, "Initializing with " + Strings::Join(", ", _options.AdTypesPriority));
    for (const std::string& network : _options.AdTypesPriority) {
        if (network != ZoIronSource::Id) continue; // The portal's network comes by AddAdapter.
        _adQualityHelper.Initialize(_options);
        auto adapter =
            std::make_unique<ZoIronSource>(_loggers.Get<ZoIronSource>(), _runtimeConfig, _options, _mediation);
        // The delegate is set before Initialize, as the service may have a video at once and its
        // report would otherwise reach nobody.
        adapter->InitializeAdapter(*this);
        adapter->Initialize();
        _adapters.push_back(adapter.get());
        _ownAdapters.push_back(std::move(adapter));
    }
    _initialized = true;
}

void RewardedVideoManager::AddAdapter(IRewardedVideoAdapter& adapter) {
    _adapters.push_back(&adapter);
    adapter.InitializeAdapter(*this);
}

IRewardedVideoAdapter* RewardedVideoManager::VideoAvailability() const {
    // Adapters are asked in the order in which they were added, and those behind the first ready
    // one are not asked.
    const auto found = std::ranges::find_if(_adapters, &IRewardedVideoAdapter::IsAdapterVideoReady);
    return found != _adapters.end() ? *found : nullptr;
}

std::optional<int32_t> RewardedVideoManager::ShowAd() {
    if (_adCounter != _adCounterEventFired) return {};
    const int32_t id = ++_adCounter;
    IRewardedVideoAdapter* adapter = VideoAvailability();
    if (!adapter) {
        _logger.Write(LogLevel::Warning, "No network specified for ShowAd!");
        // The failure is announced before ShowAd returns, so listeners hear this number before the
        // caller gets it.
        Failed();
        return id;
    }
    MuteAllSounds();
    try {
        adapter->AdapterShowAd();
    } catch (...) {
        _logger.Write(LogLevel::Error, "The video could not be shown", std::current_exception());
        // The network may have reported the end before it threw. Then the fired counter already
        // equals id, and another Failed would announce the same number twice.
        if (_adCounterEventFired != id) Failed();
    }
    return id;
}

void RewardedVideoManager::OnApplicationPause(bool pauseStatus) {
    for (IRewardedVideoAdapter* adapter : _adapters) adapter->AdapterOnApplicationPaused(pauseStatus);
}

void RewardedVideoManager::VideoAvailabilityChanged() {
    if (OnVideoAdAvailable.HasHandlers()) OnVideoAdAvailable(IsVideoAvailable());
}

void RewardedVideoManager::FireCompletionEvent(const Event<int32_t>& completion) {
    UnMuteAllSounds();
    // From here on the next one can be shown.
    _adCounterEventFired = _adCounter;
    completion(_adCounter);
}

} // namespace orvanta
