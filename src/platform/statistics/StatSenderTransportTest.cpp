/*
 * Sends stats through the transport of a whole client to a practice server on the same machine and
 * asks that server what arrived. The fixture starts the server, points the client's two addresses
 * at it and speeds up game time so that batches fall due quickly. A test then sends, lets frames
 * run until the log or the server shows the result, and compares counts. Stats bound for outside
 * services or still waiting in a batch are read through Take() instead.
 */
#include "platform/statistics/StatSenderTransport.h"

#include "app/signals/AppSignals.h"
#include "core/settings/StartSettings.h"
#include "engine/outside/LiveFrames.h"
#include "engine/scene/Application.h"
#include "net/hub/TestRealtime.h"
#include "platform/statistics/TestStatistics.h"
#include "practice/PracticeServer.h"
#include "practice/PracticeSettings.h"
#include "practice/journey/JourneyDoor.h"

#include <gmock/gmock.h>

namespace orvanta {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// A whole client's statistics, and the practice server.
class StatSenderTransportTest : public testing::Test {
protected:
    StatSenderTransportTest() {
        locale.game.signals.Declare<HalvexConnectionStateChangedSignal>();
        // The batches follow the game's time.
        Time::SetScale(16);
        // These steps keep their order: the server is built from the settings and has to have
        // started before the client is pointed at it. The two addresses replace what the
        // TestStatistics member set in its own constructor, which ran before this body.
        settings.emplace(folder + "/settings.json");
        server = std::make_unique<PracticeServer>(*settings, folder, Application::StreamingFolder(), "camp",
                                                  /*servesJourneys=*/true);
        frames.Await(server->Start());
        locale.game.cipher.Init().Result();
        locale.game.options.ForcedServerUrl = StartSettings::Text("server_url");
        locale.game.options.ForcedMoServerUrl = StartSettings::Text("mo_server_url");
        Feature::ResetIsItStageFlag();
        statistics.settings.developBuild = true;
        statistics.container.Get<UserInfo>().Set_admin_id("the-players-own-id");
    }
    ~StatSenderTransportTest() override {
        // The line is closed while frames, game and server still exist, since members are
        // destroyed after this body. The time scale is global and has to go back to 1 for the
        // tests that follow.
        frames.Await(game.DisconnectAsync(true));
        Time::SetScale(1);
        std::filesystem::remove_all(folder);
    }
    // Asks by a plain web request, so it also works while the game's own line is down. Stats are
    // counted under section/type/subtype/name with null and empty both left blank: "test", "",
    // null and "early" make "test///early". A path that the server has not counted gives 0.
    int32_t Arrived(std::string_view path) { // at the server, so far
        WebRequest request = JourneyDoor::Request("GET", "/practice/statistics");
        frames.Await(request.SendOrThrow());
        const Bytes& data = request.Data();
        const Value counts = Json::Read({reinterpret_cast<const char*>(data.data()), data.size()});
        const Value* count = counts.AsDictionary()->Find(path);
        return count ? count->ToInt() : 0;
    }
    void LetABatchPass() {
        const Deadline end(1.5f, TimeKind::Game);
        frames.Until([&] { return end.IsReached(); });
    }

    LiveFrames frames;
    // The process id keeps test processes that run side by side out of each other's folder.
    const std::string folder = Application::DataFolder() + "/statistics" + std::to_string(getpid());
    // Declared before the server that is built from it, so it is destroyed after it. For the same
    // reason the locale stands before the statistics.
    std::optional<PracticeSettings> settings;
    std::unique_ptr<PracticeServer> server;
    TestLocale locale;
    TestStatistics statistics{locale};
    StatSenderTransport& transport = statistics.Transport();
    HalvexGame& game = statistics.container.Get<HalvexGame>();
    testnet::Lines log{statistics.container.Get<LoggerFactory>()};
};

Stat Named(const char* name, Stat::FlagList flags) {
    return Stat("test", "", {}, name, 12, "a secret", std::move(flags));
}

TEST_F(StatSenderTransportTest, FlagsSayWhoHearsOfIt) {
    using enum StatFlag;
    // "both" has HalvexSync as well, yet HttpSync takes it out of the batch and it goes by itself;
    // "told" goes to the social network and into the batch.
    transport.SendMany({Named("batch", {}), Named("both", {HalvexSync, HttpSync}), Named("told", {Facebook})});
    EXPECT_THAT(statistics.Take(),
                ElementsAre("test_told 12 -", "test//-/batch 12 a secret", "test//-/told 12 a secret"));
    EXPECT_TRUE(frames.Until([this] { return log.Count("Stat Response") == 1; })) << testing::PrintToString(log.All);
    EXPECT_EQ(Arrived("test///both"), 1);

    transport.SendOne(Named("attributed", {Appsflyer}));
    // This does not come from a test server.
    EXPECT_THAT(statistics.Take(), ElementsAre("test//-/attributed 12 a secret"));
    // The switch is static, so it has to be turned back before anything else is sent. It holds
    // back stats but not generic events: the one added meanwhile is still collected.
    StatSenderTransport::DisableStats = true;
    transport.SendOne(Named("dropped", {HttpSync, Facebook}));
    transport.AddGenericEvent(Halvex::GenericEvent());
    StatSenderTransport::DisableStats = false;
    EXPECT_THAT(statistics.told, IsEmpty());
    EXPECT_EQ(transport.GetAndClearCollectedStats().GenericEvents.size(), 1u);
}

TEST_F(StatSenderTransportTest, WhatHappensWithoutALineArrivesOnceWhenItIsBack) {
    transport.SendOne(Named("early", {}));
    statistics.container.Get<AnalyticsEvents>().SendUserDisconnect(5).Forget();
    LetABatchPass();
    EXPECT_EQ(Arrived("test///early"), 0);
    frames.Await(game.ConnectAsync({}, false));
    ASSERT_TRUE(frames.Until([this] { return Arrived("test///early") == 1; }));
    // No wait of its own: the event has to be there as soon as the stat is.
    EXPECT_EQ(Arrived("event 166980664"), 1);

    // The task is kept and awaited later, so that "late" is sent while the line is closing.
    const Task<> closing = game.DisconnectAsync(false);
    transport.SendOne(Named("late", {}));
    frames.Run(1, 0.1f); // A batch falls due before the line has closed.
    frames.Await(closing);
    LetABatchPass();
    EXPECT_EQ(Arrived("test///late"), 0);
    frames.Await(game.ConnectAsync({}, false));
    ASSERT_TRUE(frames.Until([this] { return Arrived("test///late") == 1; }));
    // One more batch gives a second copy time to show up; the counts have to stay at 1.
    LetABatchPass();
    EXPECT_EQ(Arrived("test///late"), 1);
    EXPECT_EQ(Arrived("test///early"), 1);
}

TEST_F(StatSenderTransportTest, TheLogTellsNothingOfThePlayer) {
    transport.SendOne(Named("told", {StatFlag::HttpSync}));
    ASSERT_TRUE(frames.Until([this] { return log.Count("Stat Response") == 1; }));
    // Shows that the stat was logged at all, without which the zero below would prove nothing.
    EXPECT_EQ(log.Count("\"name\":\"told\""), 1u);
    EXPECT_EQ(log.Count("the-players-own-id") + log.Count("a secret"), 0u) << testing::PrintToString(log.All);

    locale.game.options.ForcedServerUrl = "http://127.0.0.1:1"; // nobody is there
    transport.SendOne(Named("lost", {StatFlag::HttpSync}));
    EXPECT_TRUE(frames.Until([this] { return log.Count("Error while sending stat: ") == 1; }));
}

} // namespace
} // namespace orvanta
