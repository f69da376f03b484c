/*
 * Checks the feature switches against a small configuration, with build 10 on android as the
 * starting point. The tests then vary one thing at a time: the record, the server or the progress
 * of the tutorial.
 */
#include "config/Feature.h"

#include "core/settings/BuildSettingsAsset.h"
#include "core/settings/PlatformHelper.h"
#include "model/rules/TestGame.h"
#include "model/world/DialogData.h"

namespace orvanta {
namespace {

class FeatureTest : public testing::Test {
protected:
    FeatureTest() {
        settings.versionNumber = 10;
        StaticDependenciesHolder::BuildSettings = settings;
        PlatformHelper::debugPlatform = Platforms::android;
    }
    // The settings are static and would otherwise carry over into later tests.
    ~FeatureTest() override {
        StaticDependenciesHolder::BuildSettings.Clear();
        PlatformHelper::debugPlatform = Platforms::unknown;
    }

    // The numbers lie around build 10: 10 and 0 are on, 11 comes too late and -1 is off. "now"
    // differs between prod and stage, so it reveals a change of environment.
    TestGame game{R"({"features": {
        "now": {"android_prod": 10, "android_stage": -1}, "all": {"android_prod": 0}, "later": {"android_prod": 11},
        "off": {"android_prod": -1}, "elsewhere": {"iphone_prod": 1}, "damaged": {"android_prod": "soon"},
        "coupon_enabled": {"android_prod": 1}, "coupon_disabled": {"android_prod": 1},
        "rest_points": {"android_prod": 1}, "ga_enabled": {"iphone_prod": 1}}})"};
    BuildSettingsAsset settings;
};

TEST_F(FeatureTest, ByPlatformEnvironmentAndVersion) {
    EXPECT_EQ(Feature::GetKey(), "android_prod");
    for (const char* name : {"now", "all"}) EXPECT_TRUE(Feature::FeatureAvailable(name, false, false)) << name;
    for (const char* name : {"later", "off", "elsewhere", "damaged"}) {
        // The default is true here, so a false can only come from the record.
        EXPECT_FALSE(Feature::FeatureAvailable(name, true, false)) << name;
    }
    EXPECT_TRUE(Feature::FeatureAvailable("missing", true, false));
    // The default counts only without an entry.
    EXPECT_FALSE(Feature::GaEnabled());
    // Has no record in this configuration and falls back to its default of true.
    EXPECT_TRUE(Feature::RandomLoginName());
    EXPECT_FALSE(Feature::CouponEnabled());
}

TEST_F(FeatureTest, TheServersKindIsRememberedUntilReset) {
    EXPECT_FALSE(Feature::TestServer());
    game.options.ForcedServerUrl = "http://127.0.0.1:8080";
    // The new address isn't looked at yet, because the answer for the earlier server is
    // remembered.
    EXPECT_FALSE(Feature::TestServer());
    Feature::ResetIsItStageFlag();
    EXPECT_TRUE(Feature::TestServer());
    // Answered from memory as well, although this address is on no list.
    EXPECT_TRUE(Feature::IsItStage("https://game.example"));
    // The key is now "android_stage", where the record holds -1.
    EXPECT_FALSE(Feature::FeatureAvailable("now", true, false));
}

TEST_F(FeatureTest, AfterTheTutorial) {
    game.LoadWorld("{}");
    // An empty world has no completed tutorial, which outweighs the record being on.
    EXPECT_FALSE(Feature::RestPoints());
    EXPECT_TRUE(Feature::LeaveUnitsBodies());
    game.LoadWorld(R"({"user": {"tutor": {"completed": 1}}})");
    EXPECT_TRUE(Feature::RestPoints());
    EXPECT_FALSE(Feature::LeaveUnitsBodies());
}

} // namespace
} // namespace orvanta
