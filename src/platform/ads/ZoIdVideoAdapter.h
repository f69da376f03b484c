/*
 * Offers the web portal's videos to the manager that is set as its delegate. Two flags hold the
 * state between the portal's events: whether it has announced a video, and whether one runs whose
 * end is still to be reported.
 */
#pragma once

#include "engine/base/tasks/Task.h"
#include "platform/ads/IRewardedVideoAdapter.h"

namespace orvanta {

class ZoIdWebGLLib;
template <class T> class LoggerOf;

class ZoIdVideoAdapter : public IRewardedVideoAdapter { // the videos of the web portal
public:
    ZoIdVideoAdapter(LoggerOf<ZoIdVideoAdapter>& logger, ZoIdWebGLLib& zoIdWebGLLib);
    ~ZoIdVideoAdapter() override;

    // Only the address is kept, so the delegate has to live as long as events can arrive.
    void InitializeAdapter(IRewardedVideoAdapterDelegate& adapterDelegate) override { _delegate = &adapterDelegate; }
    bool IsAdapterVideoReady() override; // also asks the page to look for one
    void AdapterShowAd() override;
    void AdapterOnApplicationPaused(bool) override {}
    RewardedVideoAdapterType AdapterType() const override { return RewardedVideoAdapterType::ZoId; }

private:
    using Report = void (IRewardedVideoAdapterDelegate::*)();
    void AdsVideoAvailable();
    void AdsFinished() { End(&IRewardedVideoAdapterDelegate::Finished); }
    void AdsSkipped() { End(&IRewardedVideoAdapterDelegate::Skipped); }
    void AdsFailed() { End(&IRewardedVideoAdapterDelegate::Failed); }
    // Takes the delegate's method as a member pointer, so the three endings share one path.
    void End(Report report);
    Task<> AskForVideo();
    Task<> ShowVideo();

    LoggerOf<ZoIdVideoAdapter>& _logger;
    ZoIdWebGLLib& _zoIdWebGLLib;
    IRewardedVideoAdapterDelegate* _delegate = nullptr;
    bool _isVideoReady = false, _isShowing = false;
};

} // namespace orvanta
