#pragma once

#include "engine/scene/Component.h"
#include "platform/pushes/DefaultSerializer.h"

namespace orvanta {

class NotificationCentre;
class PushMessaging;
class SystemPermissions;

enum class OperatingMode : int32_t { // bits
    NoQueue = 0,
    Queue = 1,                  // what has a time waits for the game to leave the front
    ClearOnForegrounding = 2,   // the player is back: nothing reminds him any more
    RescheduleAfterClearing = 4 // but what was meant to outlive that is planned again
};
BOOST_DESCRIBE_ENUM(OperatingMode, NoQueue, Queue, ClearOnForegrounding, RescheduleAfterClearing)

// The reminders that this run has scheduled. They reach the player through the platform of the build, and a file keeps
// them for the next start. PushManager decides what there is to remind of.
class GameNotificationsManager : public Component {
public:
    struct GameNotificationManagerInitializeParams {
        std::vector<GameNotificationChannel> AndroidChannels;
        // The platform of a desktop or web build; phones, which have none, get their own.
        std::unique_ptr<IGameNotificationsPlatform> Platform;
    };
    static constexpr std::string_view DefaultFilename = "notifications.bin";
    static constexpr double MinimumNotificationTime = 2; // seconds

    ~GameNotificationsManager() override;
    void Construct(NotificationCentre& centre, SystemPermissions& permissions, PushMessaging& messaging);
    void Initialize(GameNotificationManagerInitializeParams initializeParams); // raises when it was done

    // All these raise an error before Initialize.
    Ref<IGameNotification> CreateNotification();
    PendingNotification ScheduleNotification(const Ref<IGameNotification>& notification);
    void CancelNotification(int32_t notificationId);
    void CancelAllNotifications();
    void DismissNotification(int32_t notificationId);
    void DismissAllNotifications();
    Ref<IGameNotification> GetLastNotification();
    Task<std::string> RegisterForRemoteNotifications(); // gives the token

    // While the game is in front
    Event<const PendingNotification&> LocalNotificationDelivered, LocalNotificationExpired;
    const std::vector<PendingNotification>& PendingNotifications() const { return _pending; }

    OperatingMode mode = OperatingMode::NoQueue;
    bool autoBadging = true;
    bool HasMode(OperatingMode bit) const { return (static_cast<int32_t>(mode) & static_cast<int32_t>(bit)) != 0; }

    void OnFrame() override;
    void OnApplicationPause(bool paused) override;
    int32_t PauseOrder() const override { return 1; } // the PauseManager plans anew first
    void OnRemoved() override;

private:
    IGameNotificationsPlatform& Platform() const;
    void OnNotificationReceived(Ref<IGameNotification> deliveredNotification);
    void OnForegrounding();
    void HandOverQueued();
    bool GiveBadges();
    void Save() const;

    NotificationCentre* _centre = nullptr;
    SystemPermissions* _permissions = nullptr;
    PushMessaging* _messaging = nullptr;
    std::unique_ptr<IGameNotificationsPlatform> _platform;
    std::vector<PendingNotification> _pending;
    std::optional<DefaultSerializer> _serializer;
    bool _inForeground = true;
    BOOST_DESCRIBE_CLASS(GameNotificationsManager, (), (mode, autoBadging), (), ())
};

} // namespace orvanta
