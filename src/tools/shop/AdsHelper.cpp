/*
 * Passes the results of rewarded videos on to one waiting callback, and news of their availability
 * to listeners.
 */
#include "tools/shop/AdsHelper.h"

#include "platform/ads/RewardedVideoManager.h"

namespace orvanta {

AdsHelper::AdsHelper(RewardedVideoManager& rewardedVideoManager) : _rewardedVideoManager(rewardedVideoManager) {
    RewardedVideoManager::OnFinished.Add(this, &AdsHelper::OnFinished);
    RewardedVideoManager::OnSkipped.Add(this, &AdsHelper::OnSkipped);
    RewardedVideoManager::OnFailed.Add(this, &AdsHelper::OnFailed);
    RewardedVideoManager::OnVideoAdAvailable.Add(this, &AdsHelper::OnVideoAdAvailable);
}

AdsHelper::~AdsHelper() {
    // The events are static and would otherwise go on calling a destroyed helper.
    RewardedVideoManager::OnFinished.Remove(this, &AdsHelper::OnFinished);
    RewardedVideoManager::OnSkipped.Remove(this, &AdsHelper::OnSkipped);
    RewardedVideoManager::OnFailed.Remove(this, &AdsHelper::OnFailed);
    RewardedVideoManager::OnVideoAdAvailable.Remove(this, &AdsHelper::OnVideoAdAvailable);
}

bool AdsHelper::AdIsReady() {
    return _rewardedVideoManager.IsVideoAvailable();
}

void AdsHelper::ShowAd(Callback<void(Result)> callback) {
    // Stored before the check, so that a missing ad is reported through the same callback. Tell
    // empties the field as it calls, so a callback is not used twice.
    _showAdsCallback = std::move(callback);
    if (!AdIsReady()) return Tell(Result::NotAvailable);
    _rewardedVideoManager.ShowAd();
}

} // namespace orvanta
