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
    // Give the number of the video.
    inline static Event<int32_t> OnFinished, OnSkipped, OnFailed;
    inline static Event<bool> OnVideoAdAvailable;

    RewardedVideoManager(LoggerOf<RewardedVideoManager>& logger, LoggerFactory& loggers, RewardedVideoOptions& options,
                         RuntimeConfig& runtimeConfig, AdQualityHelper& adQualityHelper, AdMediation& mediation);
    virtual ~RewardedVideoManager();

    // Makes the networks that the options name.
    void Initialize();
    void AddAdapter(IRewardedVideoAdapter& adapter);
    bool IsVideoAvailable() { return VideoAvailability() != nullptr; }
    // Gives its number, and none while another one runs.
    std::optional<int32_t> ShowAd();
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
    IRewardedVideoAdapter* VideoAvailability() const;

    LoggerOf<RewardedVideoManager>& _logger;
    LoggerFactory& _loggers;
    RewardedVideoOptions& _options;
    RuntimeConfig& _runtimeConfig;
    AdQualityHelper& _adQualityHelper;
    AdMediation& _mediation;
    std::vector<std::unique_ptr<IRewardedVideoAdapter>> _ownAdapters;
    // The best comes first.
    std::vector<IRewardedVideoAdapter*> _adapters;
    int32_t _adCounter = 0, _adCounterEventFired = 0;
    bool _initialized = false;
};

} // namespace orvanta
