/*
 * Checks how fetched configuration is merged into a user's own, and what happens while the
 * analytics service is not running. The fixture puts its local services into the static
 * FirebaseHolder, so the tests share that state with the wrapper and have to leave it cleared.
 * Start() sets status 0 and initialises the app; until then a fetch leaves the configuration as it
 * was.
 */
#include "config/FirebaseWrapper.h"

#include "config/AbTestHelper.h"
#include "engine/base/Container.h"
#include "engine/outside/LocalServices.h"
#include "platform/prefs/PlayerPrefsManager.h"

namespace orvanta {
namespace {

class FirebaseWrapperTest : public testing::Test {
protected:
    FirebaseWrapperTest() {
        FirebaseHolder::Analytics = &analytics;
        FirebaseHolder::Remote = &remote;
    }
    // The holder points at members of this fixture, so it is cleared here, before they are
    // destroyed. Resetting AppInitialized lets the next test begin with an app that has not
    // started.
    ~FirebaseWrapperTest() override {
        FirebaseHolder::Analytics = nullptr;
        FirebaseHolder::Remote = nullptr;
        FirebaseHolder::AppInitialized = false;
    }
    void Start() {
        analytics.SetStatus(0);
        FirebaseHolder::SetFirebaseApp().Result();
    }

    LocalAnalyticsService analytics;
    LocalRemoteConfiguration remote;
    // Members are built in the order of declaration: stats needs container, and wrapper needs
    // stats.
    Container container;
    Lazy<StatSender> stats{container};
    FirebaseWrapper wrapper{stats};
    FirebaseWrapper::UserConfig config{{"speed", "1"}, {"own", "x"}};
};

TEST_F(FirebaseWrapperTest, FetchedValuesWinOverTheServers) {
    remote.Offer("speed", "2");
    remote.Offer("empty", "");
    // A value that is no boolean is told in the log, and sends nothing.
    remote.Offer("send_as_event_odd", "1");
    remote.Offer("send_as_event_off", " False ");
    wrapper.RemoteConfigFetchDataAsync(true, config);
    // The service is not ready.
    EXPECT_EQ(config.Count(), 2);
    EXPECT_FALSE(wrapper.RemoteConfigContainsKey("speed"));
    EXPECT_EQ(wrapper.RemoteConfigGetValue("speed").StringValue(), std::nullopt);

    Start();
    wrapper.RemoteConfigFetchDataAsync(true, config);
    EXPECT_EQ(*config.Find("speed"), "2");
    EXPECT_EQ(*config.Find("own"), "x");
    EXPECT_FALSE(config.Contains("empty"));
    // speed, own and the two send_as_event_ keys; the empty value added no entry.
    EXPECT_EQ(config.Count(), 4);
}

TEST_F(FirebaseWrapperTest, AServiceThatDoesNotStartIsNeverUsed) {
    analytics.SetStatus(3);
    FirebaseHolder::SetFirebaseApp().Result();
    EXPECT_FALSE(FirebaseWrapper::IsFirebaseSafeToUse());
    FirebaseWrapper::AnalyticsLogEvent("x");
}

} // namespace
} // namespace orvanta
