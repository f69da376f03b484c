#pragma once

#include "engine/base/Event.h"
#include "platform/ads/IRewardedVideoAdapter.h"

namespace orvanta {

class AdMediation;
class AdQualityHelper;
class RewardedVideoOptions;
struct RuntimeConfig;
class LoggerFactory;
template <class T> class LoggerOf;

// Shows videos that the player watches for a reward: one at a time, of the first network that has one, and without the
// game's sound. Each accepted video has a number, under which its end is told.
class RewardedVideoManager : protected IRewardedVideoAdapterDelegate {
public:
    inline static Event<int32_t> OnFinished, OnSkipped, OnFailed; // with the number
    inline static Event<bool> OnVideoAdAvailable;                 // whether any network has one now

    RewardedVideoManager(LoggerOf<RewardedVideoManager>& logger, LoggerFactory& loggers, RewardedVideoOptions& options,
                         RuntimeConfig& runtimeConfig, AdQualityHelper& adQualityHelper, AdMediation& mediation);
    virtual ~RewardedVideoManager();

    void Initialize(); // makes the networks that the options name
    void AddAdapter(IRewardedVideoAdapter& adapter);
    bool IsVideoAvailable() { return VideoAvailability() != nullptr; }
    std::optional<int32_t> ShowAd(); // gives its number; none while another one runs
    void OnApplicationPause(bool pauseStatus);

protected:
    virtual void MuteAllSounds() = 0;
    virtual void UnMuteAllSounds() = 0;

private:
    void Finished() override { FireCompletionEvent(OnFinished); }
    void Skipped() override { FireCompletionEvent(OnSkipped); }
    void Failed() override { FireCompletionEvent(OnFailed); }
    void VideoAvailabilityChanged() override;
    void FireCompletionEvent(const Event<int32_t>& completion);
    IRewardedVideoAdapter* VideoAvailability() const; // the first one that has a video

    LoggerOf<RewardedVideoManager>& _logger;
    LoggerFactory& _loggers;
    RewardedVideoOptions& _options;
    RuntimeConfig& _runtimeConfig;
    AdQualityHelper& _adQualityHelper;
    AdMediation& _mediation;
    std::vector<std::unique_ptr<IRewardedVideoAdapter>> _ownAdapters;
    std::vector<IRewardedVideoAdapter*> _adapters; // best first
    int32_t _adCounter = 0, _adCounterEventFired = 0;
    bool _initialized = false;
};

} // namespace orvanta
