/*
 * Checks the numbering of the videos and the single report of each end, with a network whose
 * readiness and failure are set by hand. The completion events are static, while their handlers
 * capture locals of the test, so they are cleared before it returns.
 */
#include "platform/ads/RewardedVideoManager.h"

#include "core/settings/RuntimeConfig.h"
#include "engine/base/Log.h"
#include "engine/outside/LocalServices.h"
#include "platform/ads/AdQualityHelper.h"
#include "platform/ads/RewardedVideoOptions.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

// A network for the test. AdapterShowAd reports nothing by itself, so a video goes on until the
// test calls Finished through the stored delegate; with breaks set, it throws instead.
struct Adapter : IRewardedVideoAdapter {
    void InitializeAdapter(IRewardedVideoAdapterDelegate& adapterDelegate) override { manager = &adapterDelegate; }
    bool IsAdapterVideoReady() override { return ready; }
    void AdapterShowAd() override {
        if (breaks) throw InvalidOperationError("no window");
    }
    void AdapterOnApplicationPaused(bool) override {}
    RewardedVideoAdapterType AdapterType() const override { return RewardedVideoAdapterType::ZoId; }
    IRewardedVideoAdapterDelegate* manager = nullptr;
    bool ready = true, breaks = false;
};

struct Manager : RewardedVideoManager {
    using RewardedVideoManager::RewardedVideoManager;
    void MuteAllSounds() override { muted = true; }
    void UnMuteAllSounds() override { muted = false; }
    bool muted = false;
};

TEST(RewardedVideoManager, OneVideoAtATimeAndEachEndsOnce) {
    LoggerFactory loggers;
    LoggerOf<RewardedVideoManager> logger{loggers};
    LoggerOf<AdQualityHelper> qualityLogger{loggers};
    LocalAdQuality service;
    AdQualityHelper quality(qualityLogger, service);
    LocalAdMediation mediation;
    RewardedVideoOptions options{.IronSource = {.AndroidKey = "key", .IosKey = "key"}};
    RuntimeConfig config;
    Manager manager(logger, loggers, options, config, quality, mediation);
    std::vector<std::string> ends;
    RewardedVideoManager::OnFinished.Set([&](int32_t id) { ends.push_back("finished " + std::to_string(id)); });
    RewardedVideoManager::OnFailed.Set([&](int32_t id) { ends.push_back("failed " + std::to_string(id)); });
    // Hands over the ends collected so far and empties the list, so each check sees just what
    // happened since the last one.
    const auto take = [&] { return std::exchange(ends, {}); };
    using Ends = std::vector<std::string>;

    EXPECT_EQ(manager.ShowAd(), 1) << "accepted, though no network has any";
    EXPECT_EQ(take(), Ends{"failed 1"});
    Adapter adapter;
    manager.AddAdapter(adapter);
    EXPECT_EQ(manager.ShowAd(), 2);
    EXPECT_TRUE(manager.muted);
    // Video 2 has not ended (counter 2, last fired 1), so the request is refused and uses up no
    // number: the next accepted one is 3.
    EXPECT_EQ(manager.ShowAd(), std::nullopt);
    EXPECT_EQ(take(), Ends{});
    adapter.manager->Finished();
    EXPECT_FALSE(manager.muted);
    EXPECT_EQ(take(), Ends{"finished 2"});

    adapter.breaks = true;
    // The throw comes after the muting, so the manager itself has to report the failure and bring
    // the sound back.
    EXPECT_EQ(manager.ShowAd(), 3);
    EXPECT_EQ(take(), Ends{"failed 3"});
    EXPECT_FALSE(manager.muted);
    RewardedVideoManager::OnFinished.Clear();
    RewardedVideoManager::OnFailed.Clear();
}

} // namespace
} // namespace orvanta
