/*
 * Checks the traffic between AppsFlyerManager and the attribution service in both directions. What
 * the manager asks is recorded as text, in order; what the service answers is played in through
 * CallbackReceived. Push tokens and conversion data pass through static members that outlive a
 * fixture, so a test that fills them has to clear them.
 */
#include "platform/statistics/AppsFlyerManager.h"

#include "core/settings/RuntimeConfig.h"
#include "engine/base/Container.h"
#include "engine/outside/LocalServices.h"
#include "engine/scene/SceneTest.h"
#include "platform/pushes/PushManager.h"
#include "platform/statistics/AppsFlyerCallbackReceiver.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

struct Service : LocalAttributionService {
    void Initialize(std::string_view key, std::string_view storeId) override {
        asked.push_back("initialize " + std::string(key) + " [" + std::string(storeId) + "]");
    }
    void SetCustomerUserId(std::string_view id) override { asked.push_back("user " + std::string(id)); }
    void Start() override { asked.push_back("start"); }
    void SetUninstallToken(std::string_view token) override { asked.push_back("token " + std::string(token)); }
    std::vector<std::string> asked;
};

class AppsFlyerManagerTest : public SceneTest {
protected:
    // The manager is built from the members above it, so it has to stay the last one declared.
    Service service;
    Container container;
    PushManager pushes{container};
    RuntimeConfig config;
    LoggerFactory loggers;
    LoggerOf<AppsFlyerManager> logger{loggers};
    AppsFlyerManager manager{config, pushes, service, logger};
};

TEST_F(AppsFlyerManagerTest, TheServiceLearnsWhoPlaysAndEveryPushToken) {
    manager.InitializeSDK("player", "key", "");
    EXPECT_EQ(service.asked, (std::vector<std::string>{"initialize key []", "user player", "start"}));
    // Forgets the start, so that the next comparison sees the tokens alone.
    service.asked.clear();
    PushManager::PushTokenReceived("one");
    PushManager::PushTokenReceived("two");
    EXPECT_EQ(service.asked, (std::vector<std::string>{"token one", "token two"}));
}

TEST_F(AppsFlyerManagerTest, WhatCameBeforeSomebodyAskedIsKept) {
    using Receiver = AppsFlyerCallbackReceiver;
    manager.InitializeSDK("player", "key", "store");
    service.CallbackReceived("onConversionDataSuccess", R"({"campaign": "one"})");
    ASSERT_TRUE(Receiver::LastConversionData);
    std::string heard;
    Receiver::ConversionDataSuccess.Add([&](const Receiver::Data& data) { heard = (*data)["campaign"].ToText(); });
    service.CallbackReceived("onConversionDataSuccess", R"({"campaign": "two"})");
    // The first two are valid JSON but no records, the third is no JSON; none may reach the
    // listener or replace "two".
    for (const char* text : {"null", "[1]", "no record"}) service.CallbackReceived("onConversionDataSuccess", text);
    EXPECT_EQ(heard, "two");
    ASSERT_TRUE(Receiver::LastConversionData);
    EXPECT_EQ((*Receiver::LastConversionData)["campaign"].ToText(), "two");
    // The listener holds a reference to the local "heard" and must not outlive this test.
    Receiver::ConversionDataSuccess.Clear();
    Receiver::LastConversionData = nullptr;
}

} // namespace
} // namespace orvanta
