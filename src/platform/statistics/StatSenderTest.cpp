/*
 * Checks what leaves the sender, written as lines of text that TestStatistics records and Take
 * hands out and clears. The first test walks a table of calls; the others look at single stories
 * such as the first launch, stored maintenance times and the time stamped on events. Where the
 * fields matter and not their text, a test empties the transport's queues itself and reads the
 * records. Clock, preferences and game state come from the fixture, so no test depends on the
 * device's own time or storage.
 */
#include "platform/statistics/StatSender.h"

#include "engine/scene/SystemInfo.h"
#include "model/world/ResourceType.h"
#include "platform/statistics/TestStatistics.h"

#include <gmock/gmock.h>

namespace orvanta {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// The order of the members matters: statistics is built from locale, and sender refers to an
// object inside statistics. They are destroyed the other way round, so nothing outlives what it
// refers to.
class StatSenderTest : public testing::Test {
protected:
    ManualTime time;
    TestLocale locale;
    TestStatistics statistics{locale};
    StatSender& sender = statistics.Sender();
};

TEST_F(StatSenderTest, WhatIsToldOfEach) {
    locale.game.LoadWorld(R"({"map": {"stats": {"first_run_at": 100}}})");
    // Each case names a call and the exact lines expected from it, in order. An empty list means
    // that the call must stay silent, as for a memory size or frame rate of zero.
    const struct {
        std::function<void()> happens;
        std::vector<std::string> told;
    } cases[] = {
        {[&] { sender.SendTutorialStep(7, "", "first", true, false); }, {"tutor/7//finished 1 first"}},
        {[&] { sender.SendTutorialStep(7, "", "first", true, true); },
         {"tutorial_step step=7 started=True", "tutor/7//started 1 first"}},
        {[&] { sender.Townhall(7); }, {" section=townhall type=7 subtype=", "townhall_7 - -", "townhall/7// 0 none"}},
        {[&] { sender.TutorialComplete(); },
         {" section=tutor_completed type= subtype=", R"(fb_mobile_tutorial_completion - {"fb_success":"1"})",
          "af_tutorial_completion af_success=true af_tutorial_id=1", "tutorial_complete", "tutor_completed/// 0 none",
          "fb_mobile_tutorial_completion/// 0 none"}},
        {[&] { sender.SendUserAdStart(3); }, {"af_ad_click_3 af_adrev_ad_type=rv", "user/ads/rv/start 3 none"}},
        {[&] { sender.SharingInviteToSquad(); }, {"share content_type=invite_to_squad"}},
        {[&] { sender.ScanStarted(5, 1249); }, {"mm/5/1000/start 1 none"}},
        {[&] { sender.ScanNext(5, 1250); }, {"mm/5/1250/scan 1 none"}},
        {[&] { sender.ScanReturnHome(5, -10); }, {"mm/5/-250/return 1 none"}},
        {[&] { sender.SendMem(0); }, {}},
        {[&] { sender.SendFPS(2, 0, 7, 30, 512, 128); }, {}},
        {[&] { sender.AssetDownloadFailed("a", "b"); }, {"system/app/bundles/asset_download_failed 1 a;b"}},
        {[&] { sender.ConfigDownloadTimeFullUrl("x", 0.25f); }, {"config/download/full_url_time_10x/x 2 none"}},
        {[&] { sender.ConfigDownloadTimeFullUrl("x", 0.75f); }, {"config/download/full_url_time_10x/x 8 none"}},
        {[&] { sender.SendRemoteConfigStatEvent("on"); }, {"on", "client/firebase/rc_stat/on 1 none"}},
        {[&] {
             // Five different arguments, so that a swapped pair would show in the expected line: 2
             // is the item and 3 the amount bought.
             sender.StatSpendVirtualCurrency("spice", 1, StatSender::GetSpendTypeByRes(ResourceType::gold_ore, true), 2,
                                             3);
         },
         {"spend_virtual_currency item_name=2 virtual_currency_name=spice value=3 spend_type=BuyGoldOreShop"}},
    };
    for (const auto& [happens, told] : cases) {
        happens();
        // Take also empties the record. Without that, the lines of one case would turn up in the
        // next.
        EXPECT_EQ(statistics.Take(), told);
    }
}

TEST_F(StatSenderTest, PerformanceIsAnAnalyticsEventToo) {
    // The event's location is taken from this state and compared below.
    locale.game.state.AppState = AppState::Builder;
    sender.SendFPS(2, 45, 7, 30, 512, 128);
    // One call gives two stats and one generic event. They are taken from the queues as records,
    // since the text lines would not show the fields of the event.
    const auto collected = statistics.Transport().GetAndClearCollectedStats();
    ASSERT_EQ(collected.Stats.size(), 2u);
    // The first stat is named after the level of detail, 2.
    EXPECT_EQ(collected.Stats[0].Name, "lod2");
    // The second is filed under the ccLevel, 7, and carries the device as its data.
    EXPECT_EQ(collected.Stats[1].Subtype, "7");
    EXPECT_EQ(collected.Stats[1].Data, StatSender::DeviceId());
    ASSERT_EQ(collected.GenericEvents.size(), 1u);
    const AnalyticsEvents::EventPerformance event(collected.GenericEvents[0]);
    EXPECT_EQ(event.Fps, 45);
    EXPECT_EQ(event.HeapAllocation, 128);
    EXPECT_EQ(event.Location, AppStateExtensions::GetAppStateAsString(AppState::Builder));
    EXPECT_EQ(collected.GenericEvents[0].Build, 7u);
}

TEST_F(StatSenderTest, OnlyTheFirstLaunchOnADeviceIsAnInstallation) {
    sender.TrackLaunchStart();
    EXPECT_TRUE(sender.FirstLaunch());
    // This empties the queues, so the lines taken below can no longer contain the waiting
    // "install" stat.
    const auto collected = statistics.Transport().GetAndClearCollectedStats();
    ASSERT_EQ(collected.GenericEvents.size(), 1u);
    EXPECT_EQ(AnalyticsEvents::EventInstall(collected.GenericEvents[0]).DeviceId, SystemInfo::DeviceUniqueIdentifier());
    // What is left are the two outside services: attribution with an empty event name, and the
    // social network with neither sum nor parameters, because the stat's value is 0.
    EXPECT_THAT(statistics.Take(), ElementsAre(" section=install type= subtype=", "install - -"));

    // Now the device looks like one that was installed before the rate key existed. The key must
    // come back without a second installation.
    locale.prefs.DeleteKey(StatSender::PrefsKeyInstalledForRate);
    sender.TrackLaunchStart();
    EXPECT_TRUE(locale.prefs.HasKey(StatSender::PrefsKeyInstalledForRate));
    EXPECT_THAT(statistics.Take(), IsEmpty());
}

TEST_F(StatSenderTest, MaintenanceIsToldWhenItIsOver) {
    // Two breaks at different seconds show that the second is added to the first and that both are
    // told in order.
    time.SetUtc(DateTime::FromUnixSeconds(5));
    sender.AddMaintenanceStats();
    time.SetUtc(DateTime::FromUnixSeconds(7));
    sender.AddMaintenanceStats();
    sender.SendMaintenanceStats();
    EXPECT_THAT(statistics.Take(),
                ElementsAre("system/app/activity/maintenance 5 none", "system/app/activity/maintenance 7 none"));
    // The first call removed the key, so nothing may be told twice.
    sender.SendMaintenanceStats();
    EXPECT_THAT(statistics.Take(), IsEmpty());

    // Not valid JSON: adding must neither throw nor overwrite what is there.
    locale.prefs.SetString(StatSender::MaintenanceStatsKey, "damaged");
    sender.AddMaintenanceStats();
    EXPECT_EQ(locale.prefs.GetString(StatSender::MaintenanceStatsKey), "damaged");
}

TEST_F(StatSenderTest, EventsCarryTheServersTimeUnlessItIsFarOff) {
    const DateTime now(2026, 1, 1, 10, 0, 0, DateTime::Kind::Utc);
    time.SetUtc(now);
    // Comes from the same container as the sender, so it sees the server time set through locale
    // below.
    IAnalyticsEventsSender& events = statistics.container.Get<IAnalyticsEventsSender>();
    // The server has not spoken yet.
    EXPECT_EQ(events.BuildEvent().CreatedAt, now);
    // Moves the server's clock by so many seconds while the device's stays at now. The result is
    // how far the event's time follows: 900 means the server's time was used, 0 the device's.
    const auto withServerAt = [&](int32_t seconds) {
        locale.game.sync.Queue.UpdateServerTimeTESTONLY(now.UnixMilliseconds() + seconds * 1000);
        return (events.BuildEvent().CreatedAt - now).TotalSeconds();
    };
    // The limit of 900 seconds, a quarter of an hour, is still accepted in both directions. One
    // second more falls back to the device's time.
    EXPECT_EQ(withServerAt(900), 900);
    EXPECT_EQ(withServerAt(-900), -900);
    EXPECT_EQ(withServerAt(901), 0);
}

} // namespace
} // namespace orvanta
