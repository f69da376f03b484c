/*
 * Drives the sign-in code with local services and a hand-moved clock. A test puts a Social or a
 * platform adapter on top of prepared answers, starts a task, runs frames where the answer comes
 * later, and then reads the result. The fixture is built anew for each test, so rules, world and
 * preferences do not leak from one to the next.
 */
#include "platform/social/Social.h"

#include "engine/base/tasks/Time.h"
#include "engine/outside/LocalServices.h"
#include "model/rules/TestGame.h"
#include "platform/social/SocialPlatformAdapterAndroid.h"
#include "platform/social/SocialPlatformAdapterDummy.h"
#include "platform/social/SocialPlatformAdapterIos.h"
#include "platform/social/SocialStatusEndpoint.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

struct Broken : SocialPlatformAdapterDummy { // raises at its first start
    // The error travels inside the returned answer. Starts counts the calls and so shows whether
    // Social asks the adapter again.
    Answer Initialize() override {
        ++Starts;
        return Answer::Failed(std::make_exception_ptr(InvalidOperationError("no network")));
    }
    int32_t Starts = 0;
};

class SocialTest : public testing::Test {
protected:
    SocialTest() { game.LoadWorld(R"({"user": {"accounts": {"fb": 0}, "other": {}}})"); }

    ManualTime clock;
    // The action set_fb_login copies its argument fb_id into accounts.fb, which starts as 0 and
    // which the first test reads: 1 after the login, 0 after the disconnect.
    TestGame game{R"({"items": {"40101": {"code": 40101, "classes": ["all"]}}, "actions": {"all": {"-1": {
        "set_fb_login": [{"modifier": "update", "class": "user", "object": "accounts", "name": "fb",
                          "value": "@fb_id"}]}}}})"};
    Lazy<LibModel> model{game.container};
};

TEST_F(SocialTest, TheServerHearsOfALoginOnce) {
    // The lazy model looks in this container, so the binding must stand before Social first uses
    // it.
    game.container.Bind<LibModel>().Instance(game.model);
    SocialPlatformAdapterDummy adapter;
    Social social(adapter, model);
    EXPECT_FALSE(social.LoginToFacebook().Result().IsError());
    EXPECT_TRUE(social.GetUser()->HasFacebook());
    game.processor.ProcessRequests(false);
    EXPECT_EQ(game.model.Get("user", "accounts", "fb"), 1);
    // The second login must add no request, so the number sent so far is kept for comparison.
    const size_t sent = game.sent.size();
    (void)social.LoginToFacebook().Result();
    game.processor.ProcessRequests(false);
    EXPECT_EQ(game.sent.size(), sent); // It knows already.
    (void)social.DisconnectFacebook().Result();
    game.processor.ProcessRequests(false);
    EXPECT_EQ(game.model.Get("user", "accounts", "fb"), 0);
    EXPECT_FALSE(social.GetUser()->HasFacebook());
}

TEST_F(SocialTest, AStartThatRaisesIsOver) {
    Broken adapter;
    Social social(adapter, model);
    const auto first = social.Initialize();
    clock.RunFrame(0.1f);
    EXPECT_THROW(first.Result(), InvalidOperationError);
    // A failed start still counts as done: the first caller gets the error, and the second call
    // succeeds without starting the adapter again, so Starts stays 1.
    EXPECT_TRUE(social.Initialized());
    EXPECT_FALSE(social.Initialize().Result().IsError());
    EXPECT_EQ(adapter.Starts, 1);
}

TEST_F(SocialTest, AGameServiceAnswersByItsStatus) {
    LocalSocialNetwork facebook;
    LocalGameServices playGames;
    SocialPlatformAdapterAndroid adapter(facebook, playGames);
    playGames.Answer({GameSignInStatus::Canceled, ""}, "", "");
    auto login = adapter.LoginToGooglePlayServices();
    clock.RunFrame(0.1f);
    // The prepared answer has no message of its own; the error text is the name of the status.
    EXPECT_EQ(login.Result().ErrorString, "Canceled");
    EXPECT_FALSE(adapter.GetUser()->HasGooglePlayGameServices());
    playGames.Answer({GameSignInStatus::Success, ""}, "g1", "Ann");
    login = adapter.LoginToGooglePlayServices();
    clock.RunFrame(0.1f);
    EXPECT_FALSE(login.Result().IsError());
    EXPECT_EQ(adapter.GetUser()->GooglePlayServices->Name, "Ann");
}

TEST_F(SocialTest, ASecretMovesIntoTheProtectedStore) {
    LocalSocialNetwork facebook;
    LocalGameServices gameCenter;
    LocalDeviceSignIn apple;
    LocalProtectedStore store;
    apple.Answer({});
    apple.SetCredentialState(DeviceCredentialState::Authorized);
    game.prefs.SetString("swa_key", "a1");
    // Earlier versions have left it like this.
    game.prefs.SetString("swa_info_key", "secret");
    SocialPlatformAdapterIos adapter(facebook, gameCenter, apple, store, game.prefs);
    const auto start = adapter.Initialize();
    for (int32_t frame = 0; frame < 5; ++frame) clock.RunFrame(0.1f);
    // If the start were still pending after five frames, this would end the test before the checks
    // that depend on it.
    ASSERT_FALSE(start.IsPending());
    EXPECT_EQ(adapter.GetUser()->SignInWithApple->SwaInfo, "secret");
    EXPECT_EQ(store.Read("swa_info_key"), "secret");
    EXPECT_FALSE(game.prefs.HasKey("swa_info_key"));
    EXPECT_EQ(adapter.GetUser()->ToLog().find("secret"), std::string::npos);
}

} // namespace
} // namespace orvanta
