/*
 * Runs PushManager against a hand-written world and checks which reminders end up in the device's
 * notification centre. The fixture puts its own model, state and options, together with the shared
 * services, into the global holders, loads a tiny config and starts the manager. A test then
 * builds a world as JSON, with times made by At, and hands it to Reminders, which runs one
 * planning pass and reads the schedule back as delays in seconds. The notification centre is a
 * shared service, so what one pass planned is still there when the next begins.
 */
#include "platform/pushes/PushManager.h"

#include "app/root/AppGlobalState.h"
#include "config/ConfigLoader.h"
#include "config/ConfigQueryHelpers.h"
#include "engine/base/text/Json.h"
#include "engine/outside/LocalServices.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "platform/links/LaunchOptions.h"
#include "sync/queue/SyncQueue.h"
#include "ui/forms/UiFormsTest.h"

namespace orvanta {
namespace {

// The order in the constructor matters: holders first, then the config and its class map, and
// InitializeManager last, when all of them are in place.
class PushManagerTest : public UiFormsTest {
protected:
    PushManagerTest() {
        Holder::ConfigLoader = Service<ConfigLoader>();
        Holder::ConfigQueryHelpers = Service<ConfigQueryHelpers>();
        Holder::LibModel = model;
        Holder::SyncQueue = Service<SyncQueue>();
        Holder::UserInfo = Service<UserInfo>();
        Holder::AppGlobalState = state;
        Holder::LaunchOptions = options;
        options.ForcedServerUrl = "https://game.example";
        state.AppState = AppState::Builder;
        Service<ConfigLoader>().__DangerouslyResetConfigFromJson(R"({"configs": {"items": {
            "10101": {"code": 10101, "class_id": 10100, "classes": ["tower"]},
            "10102": {"code": 10102, "class_id": 10100, "classes": ["upgrade"], "level": 2},
            "10103": {"code": 10103, "class_id": 10100, "classes": ["upgrade"]},
            "30101": {"code": 30101, "class_id": 30100, "classes": ["collector"], "ResourceTime": 36000},
            "96101": {"code": 96101, "class_id": 96100, "classes": ["spaceport_storage"], "Resource": "uranium"},
            "500001": {"code": 500001, "class_id": 500000, "classes": ["mine"], "Resource": "uranium",
                       "ResourcePerHour": 50}}}})");
        Service<ConfigLoader>().RemapClasses();
        Service<PushManager>().InitializeManager();
    }
    // Empties the same seven holders that the constructor filled, because model, state and options
    // die with the fixture.
    ~PushManagerTest() override {
        Holder::ConfigLoader.Clear();
        Holder::ConfigQueryHelpers.Clear();
        Holder::LibModel.Clear();
        Holder::SyncQueue.Clear();
        Holder::UserInfo.Clear();
        Holder::AppGlobalState.Clear();
        Holder::LaunchOptions.Clear();
    }
    // Seconds until each reminder of the first day, in their order
    std::vector<int32_t> Reminders(const std::string& world) {
        // Both world pointers get the same dictionary, so the player is at home. Each call
        // replaces the whole world, and nothing of an earlier one is left in the model.
        model.world = model.our_world = Json::Read(world).AsDictionary();
        Service<PushManager>().ProcessPushes();
        std::vector<int32_t> delays;
        for (const auto& [id, reminder] : centre.Scheduled()) {
            const double delay = (reminder.Content.FireTime - DateTime::LocalNow()).TotalSeconds();
            // Later reminders are dropped, as the limit lies a little below a day of 86400
            // seconds. Rounding hides the moment that passes between At and this reading: 99.98
            // counts as 100.
            if (delay < 86000) delays.push_back(static_cast<int32_t>(std::lround(delay)));
        }
        return delays;
    }
    // A moment on the server's clock as text, ready to be joined into JSON as a number.
    std::string At(int32_t seconds) { return std::to_string(Service<SyncQueue>().ServerTimeSec() + seconds); }

    LibModel model;
    AppGlobalState state;
    LaunchOptions options;
    LocalNotificationCentre& centre = Service<LocalNotificationCentre>();
    // Has no outer braces, so that a test can add a map or close the object itself.
    const std::string tutorDone = R"("user": {"tutor": {"completed": 1}, "rest_points": {"count": 9}})";
};

TEST_F(PushManagerTest, ABaseIsRemindedOfWhatItIsBusyWith) {
    using Delays = std::vector<int32_t>;
    const auto map = [&](const std::string& objects) { return "{" + tutorDone + R"(, "map": {)" + objects + "}}"; };
    EXPECT_EQ(Reminders(map(R"("1": {"code": 10101, "state": 1, "at": )" + At(100) +
                            R"(}, "2": {"code": 10102, "state": 1, "at": )" + At(200) + "}")),
              (Delays{100, 200}));
    EXPECT_EQ(Reminders(map(R"("1": {"code": 10103, "state": 1, "at": )" + At(100) + "}")), Delays{})
        << "an upgrade without a level";
    // The boost brings the collector's reminder forward from 28800 to 14400 seconds, even though
    // it ends after nine.
    EXPECT_EQ(Reminders(map(R"("1": {"code": 30101, "state": 2, "collected_at": )" + At(0) + "}")), Delays{28800});
    EXPECT_EQ(Reminders(map(R"("1": {"code": 30101, "state": 2, "collected_at": )" + At(0) + R"(, "boost_till": )" +
                            At(9) + "}")),
              Delays{14400});

    // One asteroid works for four hours.
    const auto harvest = [&](int32_t room) {
        return map(R"("1": {"code": 96101, "state": 2, "limit": )" + std::to_string(room) +
                   R"(}, "2": {"code": 500001, "state": 8, "at": )" + At(14400) + "}");
    };
    const auto full = [&](int32_t room) {
        Delays delays = Reminders(harvest(room));
        // This delay is the pirates'.
        std::erase(delays, 14400);
        return delays;
    };
    // The mine gives 50 an hour, so room for 100 is filled after two hours, or 7200 seconds. Four
    // hours bring 200, which never fills 300. Room for 1 would be full after 72 seconds, but the
    // reminder waits for 600.
    EXPECT_EQ(full(100), Delays{7200});
    EXPECT_EQ(full(300), Delays{}) << "never full";
    EXPECT_EQ(full(1), Delays{600}) << "not at once";
}

TEST_F(PushManagerTest, AShieldRemindsHalfAnHourBeforeItsEnd) {
    const auto with = [&](int32_t shield) {
        return Reminders(R"({"user": {"tutor": {"completed": 1}, "rest_points": {"count": 9}, "other": {"shield": )" +
                         At(shield) + "}}}");
    };
    // The reminder is due 1800 seconds before the end: a shield of 3600 gives 1800, while for 1799
    // that moment has already passed.
    EXPECT_EQ(with(1799), std::vector<int32_t>{});
    EXPECT_EQ(with(3600), std::vector<int32_t>{1800});
    state.AppState = AppState::Battle;
    // Outside a battle this same shield gave an empty list. Here the pass leaves the 1800 of the
    // call before untouched.
    EXPECT_EQ(with(1799), std::vector<int32_t>{1800}) << "in a battle, what was planned stays";
}

TEST_F(PushManagerTest, RulesCanAskForReminders) {
    const std::string world = "{" + tutorDone + "}";
    PushManager& pushes = Service<PushManager>();
    const auto ask = [&](const std::string& parameters) {
        pushes.RegisterPush(*Json::Read(parameters).AsDictionary());
    };
    // The second "a" replaces the first, so 20 counts and not 10. A time that is not a number and
    // a request without an id are both dropped.
    ask(R"({"id": "a", "text": "A", "at": )" + At(10) + "}");
    ask(R"({"id": "a", "text": "A", "at": )" + At(20) + "}");
    ask(R"({"id": "b", "text": "B", "one_time_push": false, "at": )" + At(30) + "}");
    ask(R"({"id": "c", "text": "C", "at": "soon"})");
    ask(R"({"text": "D", "at": 1})");
    EXPECT_EQ(Reminders(world), (std::vector<int32_t>{20, 30}));
    // "a" was used up by the first pass, since a push is one-time unless it says otherwise. "b"
    // says so and returns until ResetPush removes it.
    EXPECT_EQ(Reminders(world), std::vector<int32_t>{30});
    pushes.ResetPush(*Json::Read(R"({"id": "b"})").AsDictionary());
    EXPECT_EQ(Reminders(world), std::vector<int32_t>{});
}

TEST_F(PushManagerTest, AtNightTheyAreSilent) {
    // Twenty-four reminders an hour apart touch each hour of the local day, whatever the time at
    // which the test runs.
    for (int32_t hour = 1; hour <= 24; ++hour) {
        const std::string at = At(hour * 3600);
        Service<PushManager>().RegisterPush(
            *Json::Read(R"({"text": "!", "id": )" + at + R"(, "at": )" + at + "}").AsDictionary());
    }
    Reminders("{" + tutorDone + "}");
    // Keeps the loop below from passing on an empty or short schedule.
    EXPECT_GE(centre.Scheduled().size(), 24u);
    for (const auto& [id, reminder] : centre.Scheduled()) {
        const int32_t hour = reminder.Content.FireTime.Hour();
        EXPECT_EQ(reminder.Channel == PushManager::SilentChannelId, hour < 8) << "at " << hour;
    }
}

} // namespace
} // namespace orvanta
