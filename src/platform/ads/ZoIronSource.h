#pragma once

#include "platform/ads/IRewardedVideoAdapter.h"

namespace orvanta {

class AdMediation;
struct AdInfo;
class Logger;
class RewardedVideoOptions;
struct RuntimeConfig;

// The videos of phones, which a mediation service picks among many networks. Whether the player has earned the reward
// is known when the video closes.
class ZoIronSource : public IRewardedVideoAdapter {
public:
    static constexpr std::string_view Id = "is"; // in the list of priorities

    ZoIronSource(Logger& logger, RuntimeConfig& runtimeConfig, RewardedVideoOptions& options, AdMediation& mediation);
    ~ZoIronSource() override;
    static bool IsIronSourceSupportedPlatform();
    void Initialize();

    void InitializeAdapter(IRewardedVideoAdapterDelegate& adapterDelegate) override { _delegate = &adapterDelegate; }
    bool IsAdapterVideoReady() override { return _rewardedVideoAvailable; }
    void AdapterShowAd() override;
    void AdapterOnApplicationPaused(bool paused) override;
    RewardedVideoAdapterType AdapterType() const override { return RewardedVideoAdapterType::IronSource; }

private:
    void RewardedVideoAdOpenedEvent(AdInfo info);
    void RewardedVideoAdClosedEvent(AdInfo info);
    void RewardedVideoOnAdAvailable(AdInfo info);
    void RewardedVideoOnAdUnavailable();
    void RewardedVideoOnAdShowFailedEvent(std::string error, AdInfo info);
    void RewardedVideoOnAdRewardedEvent(std::string placement, AdInfo info);
    void RewardedVideoOnAdClickedEvent(std::string placement, AdInfo info);

    Logger& _logger;
    RuntimeConfig& _runtimeConfig;
    RewardedVideoOptions& _options;
    AdMediation& _mediation;
    IRewardedVideoAdapterDelegate* _delegate = nullptr;
    bool _rewardedVideoAvailable = false, _shouldBeRewarded = false, _listens = false;
};

} // namespace orvanta
