/*
 * Checks that debug keys override the remote configuration in both directions, survive a new
 * helper on the same preferences, and give way again once deleted.
 */
#include "config/AbTestHelper.h"

#include "config/FirebaseWrapper.h"
#include "engine/outside/LocalServices.h"
#include "model/rules/TestGame.h"
#include "model/world/DialogData.h"

namespace orvanta {
namespace {

TEST(AbTestHelper, WhatATesterSaysGoesBeforeTheService) {
    LocalAnalyticsService analytics;
    LocalRemoteConfiguration remote;
    remote.Offer("offered", "any");
    // The offered value has to be fetched and then activated before the wrapper is asked for it.
    remote.Fetch({}).Result();
    remote.Activate().Result();
    FirebaseHolder::Analytics = &analytics;
    FirebaseHolder::Remote = &remote;
    FirebaseHolder::AppInitialized = true;

    TestGame game("{}");
    PlayerPrefsManager& prefs = game.prefs;
    Lazy<StatSender> stats(game.container);
    FirebaseWrapper wrapper(stats);
    // Keys left in the preferences would otherwise be loaded by the constructor.
    prefs.DeleteKey(AbTestHelper::PREFS_KEY);
    AbTestHelper helper(wrapper, prefs);
    EXPECT_TRUE(helper.HasKey("offered"));
    EXPECT_FALSE(helper.HasKey("other"));
    helper.AddDebugKey("offered", false);
    helper.AddDebugKey("other", true);

    // This helper knows only what the first one saved.
    AbTestHelper restarted(wrapper, prefs);
    EXPECT_FALSE(restarted.HasKey("offered"));
    EXPECT_TRUE(restarted.HasKey("other"));
    restarted.DeleteAllDebugKeys();
    EXPECT_TRUE(restarted.HasKey("offered"));
    EXPECT_EQ(prefs.GetString(AbTestHelper::PREFS_KEY), "{}");
    FirebaseHolder::AppInitialized = false;
}

} // namespace
} // namespace orvanta
