/*
 * Drives the local versions of the game's outside services and checks what they report. The test
 * plays the outside world: Answer, LetIn, SetAvailable, EndVideo and Offer set what a service will
 * say, and the calls after them show the effect. Where something takes time, a ManualTime made
 * before the service moves it on through RunFrame, so nothing waits for a real clock. Results that
 * come later are gathered by callbacks into local variables, and their order is checked as well as
 * their number.
 */
#include "engine/outside/LocalServices.h"

#include "engine/base/tasks/Frame.h"

namespace orvanta {
namespace {

TEST(LocalServices, ASignInEndsWithOrWithoutOne) {
    ManualTime time;
    LocalGameServices games;
    EXPECT_EQ(games.Authenticate(false).Result().Status, GameSignInStatus::NotAuthenticated);
    // Answer must come before the Authenticate that should see it. Until the first one, the result
    // is NotAuthenticated.
    games.Answer({GameSignInStatus::Success, ""}, "id", "Ann");
    EXPECT_EQ(games.Authenticate(true).Result().Status, GameSignInStatus::Success);
    games.Answer({GameSignInStatus::Canceled, ""}, "", "");
    games.Authenticate(true).Forget();
    EXPECT_TRUE(games.IsAuthenticated()); // a cancelled prompt changes nothing
    // A progress of 100 completes the achievement, which the next line reads back from the loaded
    // list.
    EXPECT_TRUE(games.ReportProgress("a", 100).Result());
    EXPECT_TRUE(games.LoadAchievements().Result().front().Completed);

    LocalSocialNetwork network;
    int32_t done = 0;
    network.Initialize([&done] { ++done; }, {});
    network.LogInWithReadPermissions({"email"}).Result();
    // Before LetIn both calls finish, yet they leave the network neither initialised nor logged
    // in.
    EXPECT_FALSE(network.IsInitialized() || network.IsLoggedIn());
    network.LetIn({"token", "id", {}});
    network.Initialize([&done] { ++done; }, {});
    network.LogInWithReadPermissions({"email"}).Result();
    EXPECT_EQ(network.CurrentAccessToken()->Permissions, std::vector<std::string>{"email"});
    // The callback has run for both calls of Initialize, also for the first, which did not
    // succeed. A caller waiting for it is therefore not left hanging.
    EXPECT_EQ(done, 2);

    LocalDeviceSignIn device;
    device.Answer({DeviceSignInError::None, "id", std::nullopt, "payload"});
    const auto login = device.LogIn();
    // The answer is already there, but the login stays pending until Update hands it over.
    EXPECT_TRUE(login.IsPending());
    device.Update();
    EXPECT_EQ(login.Result().UserId, "id");
}

TEST(LocalServices, AnAdvertAlwaysEnds) {
    ManualTime time;
    LocalAdMediation ads;
    std::vector<std::string> events;
    ads.Available.Add([&](AdInfo) { events.push_back("available"); });
    ads.Opened.Add([&](AdInfo) { events.push_back("opened"); });
    ads.Rewarded.Add([&](std::string, AdInfo) { events.push_back("rewarded"); });
    ads.Closed.Add([&](AdInfo) { events.push_back("closed"); });
    ads.ShowFailed.Add([&](std::string, AdInfo) { events.push_back("failed"); });
    // Returns the events so far and empties the list, so each check sees just what happened since
    // the one before.
    const auto take = [&] { return std::exchange(events, {}); };

    // No advert is available yet, so the show ends in "failed" without an "opened".
    ads.ShowRewardedVideo();
    EXPECT_EQ(take(), (std::vector<std::string>{"failed"}));
    ads.SetAvailable(true);
    // Repeats the same state, which raises no second "available" in the check below.
    ads.SetAvailable(true);
    ads.ShowRewardedVideo();
    ads.EndVideo(true);
    EXPECT_EQ(take(), (std::vector<std::string>{"available", "opened", "rewarded", "closed"}));
    ads.ShowRewardedVideo();
    ads.EndVideo(false);
    // The video has already ended, so this second call must not add another "closed".
    ads.EndVideo(false);
    EXPECT_EQ(take(), (std::vector<std::string>{"opened", "closed"}));
    ads.ShowRewardedVideo();
    // Nobody calls EndVideo here. Ten frames of one second let the video run out by itself, and
    // that counts as watched: "rewarded" comes before "closed".
    for (int32_t frame = 0; frame < 10; ++frame) time.RunFrame(1);
    EXPECT_EQ(take(), (std::vector<std::string>{"opened", "rewarded", "closed"}));
}

TEST(LocalServices, NotificationsComeByTheLocalClock) {
    ManualTime time;
    time.SetUtc(DateTime(2026, 1, 1, 12, 0, 0, DateTime::Kind::Utc));
    LocalNotificationCentre centre;
    std::vector<int32_t> received;
    centre.NotificationReceived.Add([&](NotificationDelivery delivery) { received.push_back(delivery.Id); });
    const auto at = [](int32_t minute) {
        NotificationContent content;
        content.FireTime = DateTime(2026, 1, 1, 12, minute, 0, DateTime::Kind::Local);
        return content;
    };
    const int32_t late = centre.Send(at(20), "main");
    // Ids 70 and 60 share a minute and are sent in this order, but are expected as 60, 70: at
    // equal times the lower id comes first.
    centre.Send(at(10), "main", 70);
    centre.Send(at(10), "main", 60);
    centre.Send(at(5), "main", 80);
    // The second message with id 80 takes the place of the first, so nothing arrives at minute 5.
    centre.Send(at(30), "main", 80); // replaces
    // Without a fire time the message is due at once, yet it arrives with the next frame and not
    // inside Send.
    const int32_t now = centre.Send(NotificationContent(), "main");
    // An id that was never sent is ignored.
    centre.CancelScheduled(12345);
    EXPECT_TRUE(received.empty());
    time.RunFrame(1);
    EXPECT_EQ(std::exchange(received, {}), std::vector<int32_t>{now});
    time.RunFrame(20 * 60);
    // The clock is now 12:20:01, past minutes 10 and 20 but short of minute 30, where id 80 still
    // waits.
    EXPECT_EQ(std::exchange(received, {}), (std::vector<int32_t>{60, 70, late}));
    centre.CancelAllScheduled();
    // Cancelling takes away the waiting id 80 but leaves the four already shown: now, 60, 70 and
    // late.
    EXPECT_EQ(centre.Displayed().size(), 4u);
    time.RunFrame(3600);
    EXPECT_TRUE(received.empty());
}

TEST(LocalServices, APageOpensOutsideAndAsksToClose) {
    ManualTime time;
    std::string opened;
    LocalInAppWebViews views([&](std::string_view address) {
        opened = address;
        return true;
    });
    const Ref<InAppWebView> view = views.Create();
    int32_t asked = 0, hidden = 0;
    view->ShouldClose = [&] {
        ++asked;
        view->Hide(0.3f, [&] { ++hidden; });
        return true;
    };
    view->Load("https://host/page");
    view->Show(0);
    // Show does not ask from within its own call, so the handler runs in a later frame.
    EXPECT_EQ(asked, 0);
    // Ten frames of 0.1 make one second, enough for the question and for the hiding time of 0.3
    // after it.
    for (int32_t frame = 0; frame < 10; ++frame) time.RunFrame(0.1f);
    EXPECT_EQ(opened, "https://host/page");
    EXPECT_EQ(asked, 1);
    EXPECT_EQ(hidden, 1);
    view->Destroy();
    // The handler refers to asked and hidden, which are destroyed before view because they are
    // declared after it.
    view->ShouldClose = {};
}

TEST(LocalServices, TheOthersAnswerAsThisMachineCan) {
    ManualTime time;
    EXPECT_EQ(LocalShareSheet().Share("text").Result().Result, "NotAvailable");
    EXPECT_EQ(LocalStoreServices().RequestReview().Result().Name, "NotAvailable");
    EXPECT_EQ(LocalAnalyticsService().CheckAndFixDependencies().Result(), 1);
    EXPECT_EQ(LocalSystemPermissions().Request("notifications").Result().first, PermissionAnswer::Granted);
    EXPECT_THROW(LocalNativeBridge().Class("some.Class"), Error);

    LocalHostPage page("no page");
    page.On("userId", [](std::string_view text) { return "id of " + std::string(text); });
    std::vector<std::string> answers;
    const HostPage::Answer note = [&](std::string_view text) { answers.emplace_back(text); };
    page.Call("userId", "Ann", note, {});
    // No handler is registered for "friends", so the last callback gets the text given to the
    // constructor.
    page.Call("friends", std::nullopt, {}, note);
    page.Listen("hidden", note);
    page.Raise("hidden", "yes");
    page.Raise("unknown", "");
    EXPECT_EQ(answers, (std::vector<std::string>{"id of Ann", "no page", "yes"}));

    LocalRemoteConfiguration remote;
    remote.Offer("limit", "5");
    remote.Fetch(std::nullopt).Result();
    // Fetched values stay hidden until Activate.
    EXPECT_TRUE(remote.Keys().empty());
    remote.Activate().Result();
    EXPECT_EQ(remote.Get("limit").LongValue(), 5);
    EXPECT_EQ(remote.Get("limit").Source, RemoteValueSource::RemoteValue);
}

TEST(LocalServices, CrashReportsCarryTheScopeOfTheirMoment) {
    LocalCrashReports reports;
    // Reports made before Start are not kept, so this one is missing from the two counted below.
    reports.ReportMessage("before the start", ReportLevel::Error);
    CrashReportOptions options;
    // Changes the report, then the scope from within the callback, then throws. The report must
    // still be kept with "late" in it.
    options.BeforeSend = [&reports](CrashReport& report) {
        report.Contexts["late"] = "1";
        reports.ConfigureScope([](CrashScope& scope) { scope.SetTag("sent", "yes"); });
        throw std::runtime_error("swallowed");
    };
    reports.Start(std::move(options));
    reports.ConfigureScope([](CrashScope& scope) { scope.SetContext("user", "{\"a\":1}"); });
    reports.ConfigureScope([](CrashScope& scope) { scope.SetContext("user", "{\"a\":2}"); });
    // Reports from another thread and joins it, so this report surely comes before the next ones.
    std::thread([&] { reports.ReportMessage("one", ReportLevel::Warning); }).join();
    reports.ReportMessage("one", ReportLevel::Warning); // repeats
    reports.ReportException(std::make_exception_ptr(InvalidOperationError("two")));
    const std::vector<CrashReport> sent = reports.Reports();
    ASSERT_EQ(sent.size(), 2u);
    EXPECT_EQ(sent[0].Contexts, (ReportTexts{{"late", "1"}, {"user", "{\"a\":2}"}}));
    // The tag was set while this report was on its way. The report had taken its scope before
    // that, so the tag first appears on the next one.
    EXPECT_TRUE(sent[0].Tags.empty());
    EXPECT_EQ(sent[1].Tags.at("sent"), "yes");
    EXPECT_NE(sent[1].Message.find("two"), std::string::npos);
}

} // namespace
} // namespace orvanta
