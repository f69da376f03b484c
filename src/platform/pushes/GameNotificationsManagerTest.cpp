/*
 * Checks the manager's queue across a pause and a restart, and the bytes of the file between the
 * two. The fixture builds a manager on a fake platform that records the last list it was given.
 * Starting a second manager stands for the next run of the game: it shares nothing with the first
 * but the file. Time moves when a test says so, which makes the delivery times exact.
 */
#include "platform/pushes/GameNotificationsManager.h"

#include "engine/base/Bytes.h"
#include "engine/outside/LocalServices.h"
#include "engine/scene/Files.h"
#include "engine/scene/SceneTest.h"

namespace orvanta {
namespace {

class ListPlatform : public IGameNotificationsPlatform { // takes only whole lists
public:
    Ref<IGameNotification> CreateNotification() override { return New<IGameNotification>(); }
    void ScheduleNotification(const Ref<IGameNotification>&) override {}
    void ScheduleAllNotifications(const GameNotifications& notifications) override {
        // Holds the last list alone, so a test sees one handover and not a sum of several.
        taken.clear();
        for (const Ref<IGameNotification>& one : notifications) {
            // Without this mark the manager would offer the reminder again singly, and Save would
            // leave it out of the file.
            one->OnScheduled();
            // The badge is noted during the call, since the manager takes it away right after the
            // handover. A missing badge shows as 0.
            taken.push_back(one->Title + std::to_string(one->BadgeNumber.value_or(0)));
        }
    }
    void CancelNotification(int32_t) override {}
    void DismissNotification(int32_t) override {}
    void CancelAllScheduledNotifications() override {}
    void DismissAllDisplayedNotifications() override {}
    Ref<IGameNotification> GetLastNotification() override { return nullptr; }
    Task<std::string> RegisterForRemotePushes() override { return Task<std::string>::Done(std::string()); }
    // Static because the manager owns the platform and the tests keep no pointer to it. It
    // outlives a test, so it has to be cleared before use.
    static inline std::vector<std::string> taken;
};

class GameNotificationsManagerTest : public SceneTest {
protected:
    GameNotificationsManager& Start(OperatingMode mode) {
        auto& manager = SceneObject::Create("manager").AddComponent<GameNotificationsManager>();
        manager.Construct(centre, permissions, messaging);
        // Set before Initialize, which reads the saved file according to the mode.
        manager.mode = mode;
        manager.Initialize({{}, std::make_unique<ListPlatform>()});
        return manager;
    }
    static void Add(GameNotificationsManager& manager, const std::string& title, double seconds) {
        const Ref<IGameNotification> one = manager.CreateNotification();
        one->Title = title;
        one->DeliveryTime = DateTime::LocalNow() + TimeSpan::FromSeconds(seconds);
        manager.ScheduleNotification(one);
    }
    LocalNotificationCentre centre;
    LocalSystemPermissions permissions;
    LocalPushMessaging messaging;
};

TEST_F(GameNotificationsManagerTest, WhatWaitsLeavesTogetherAndOutlivesTheRun) {
    GameNotificationsManager& manager = Start(OperatingMode::Queue);
    // The check for a second call comes first, so the empty parameters do no harm to the running
    // platform.
    EXPECT_THROW(manager.Initialize({}), InvalidOperationError);
    ListPlatform::taken.clear();
    Add(manager, "ten ", 10);
    Add(manager, "nine ", 9);
    Add(manager, "one ", 1); // too late to hand it over
    EXPECT_TRUE(ListPlatform::taken.empty());
    manager.OnApplicationPause(true);
    // Added as ten, nine, one: the last is under the two-second minimum and drops out, and the
    // others are numbered by time, not by the order of adding.
    EXPECT_EQ(ListPlatform::taken, (std::vector<std::string>{"nine 1", "ten 2"}));

    // Nine seconds are now past and ten are still half a second ahead, so one reminder is left to
    // restore.
    time.Move(9.5);
    const GameNotificationsManager& next = Start(OperatingMode::Queue);
    ASSERT_EQ(next.PendingNotifications().size(), 1u);
    EXPECT_EQ(next.PendingNotifications()[0].Notification->Title, "ten ");
    // The reminder is still due, but this mode clears without planning again, so nothing comes
    // back.
    EXPECT_TRUE(Start(OperatingMode::ClearOnForegrounding).PendingNotifications().empty());
}

TEST_F(GameNotificationsManagerTest, TheFileHasItsFormat) {
    const std::string path = testing::TempDir() + "notifications.bin";
    Files::Delete(path);
    const DefaultSerializer file(path);
    ListPlatform platform;
    // No file gives no value at all, while a damaged one gives an empty list, as the loop further
    // down expects.
    EXPECT_FALSE(file.Deserialize(platform));

    const Ref<IGameNotification> one = platform.CreateNotification();
    one->Id = 7;
    one->Title = "Hi";
    one->Group = "game_channel0";
    one->DeliveryTime = DateTime(2025, 1, 2, 3, 4, 5, DateTime::Kind::Local);
    file.Serialize({{one}});
    const std::string channel = ToHex(BytesView(reinterpret_cast<const uint8_t*>("game_channel0"), 13));
    // Numbers are little-endian, so the count of one reads 01000000. A byte of 01 says that the id
    // follows, and texts start with their length: 02 before "Hi", 0d before the 13 letters of the
    // channel. The last eight bytes are the time.
    EXPECT_EQ(ToHex(*Files::Read(path)), "00"
                                         "01000000"
                                         "01"
                                         "07000000"
                                         "024869"
                                         "00"
                                         "00"
                                         "0d" +
                                             channel +
                                             "00"
                                             "8040f01dda2add08");
    const GameNotifications back = file.Deserialize(platform).value();
    ASSERT_EQ(back.size(), 1u);
    // Compares all that the log text contains. Data isn't part of it, so a loss there would go
    // unnoticed here.
    EXPECT_EQ(back[0]->ToLogString(), one->ToLogString());

    // In turn: nothing, no count, a count of -1, a count of 2147483647 with no entries behind it,
    // and an id cut off after three of its four bytes.
    for (const char* broken : {"", "00", "00ffffffff", "00ffffff7f", "000100000001070000"}) {
        Files::Write(path, *FromHex(broken));
        EXPECT_TRUE(file.Deserialize(platform).value().empty()) << broken;
    }
    Files::Delete(path);

    Files::Delete(path);
    // A directory under the file's name exists but can't be read as a file.
    std::filesystem::create_directory(path);
    EXPECT_TRUE(file.Deserialize(platform)->empty()) << "what can't be read holds nobody up";
    std::filesystem::remove(path);
}

} // namespace
} // namespace orvanta
