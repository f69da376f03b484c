#pragma once

#include "engine/base/Event.h"

namespace orvanta {

class RewardedVideoManager;

class AdsHelper { // shows a rewarded video for another tool, which hears once how it ended
public:
    enum class Result : int32_t { Failed = 0, Skipped = 1, Success = 2, NotAvailable = 3 };

    explicit AdsHelper(RewardedVideoManager& rewardedVideoManager);
    ~AdsHelper();
    bool AdIsReady();
    void ShowAd(Callback<void(Result)> callback); // in place of one that still waits
    Event<bool> OnAdsAvailableEvent;

private:
    void OnFinished(int32_t) { Tell(Result::Success); }
    void OnSkipped(int32_t) { Tell(Result::Skipped); }
    void OnFailed(int32_t) { Tell(Result::Failed); }
    void OnVideoAdAvailable(bool available) { OnAdsAvailableEvent(available); }
    void Tell(Result result) { std::exchange(_showAdsCallback, {})(result); }

    RewardedVideoManager& _rewardedVideoManager;
    Callback<void(Result)> _showAdsCallback;
};

} // namespace orvanta
