#pragma once

#include "platform/pushes/IGameNotificationsPlatform.h"

namespace orvanta {

class NotificationCentre;
class PushMessaging;
class SystemPermissions;
struct NotificationContent;
struct NotificationDelivery;

class AndroidGameNotification : public IGameNotification { // Its group is the channel. There is no subtitle.
public:
    AndroidGameNotification() { BadgeNumber = 0; }
    explicit AndroidGameNotification(const NotificationDelivery& delivered);
    bool BigText = false;
    NotificationContent Content() const;
};

// Hands each reminder to the phone's own notifications, which keep it when the game ends.
class AndroidNotificationsPlatform : public IGameNotificationsPlatform {
public:
    AndroidNotificationsPlatform(std::vector<GameNotificationChannel> channels, NotificationCentre& centre,
                                 SystemPermissions& permissions, PushMessaging& messaging);
    ~AndroidNotificationsPlatform() override;

    const std::string& DefaultChannelId() const { return _defaultChannelId; } // the first; "" before it is registered
    void RegisterChannels();                                                  // once, when the player allows posting

    Ref<IGameNotification> CreateNotification() override;
    void ScheduleNotification(const Ref<IGameNotification>& notification) override;
    void ScheduleAllNotifications(const GameNotifications&) override {} // each goes by ScheduleNotification
    void CancelNotification(int32_t notificationId) override;
    void DismissNotification(int32_t notificationId) override;
    void CancelAllScheduledNotifications() override;
    void DismissAllDisplayedNotifications() override;
    Ref<IGameNotification> GetLastNotification() override;
    Task<std::string> RegisterForRemotePushes() override;

private:
    void OnLocalNotificationReceived(NotificationDelivery delivery);
    Task<> AskForPermission();

    std::vector<GameNotificationChannel> _channels;
    NotificationCentre& _centre;
    SystemPermissions& _permissions;
    PushMessaging& _messaging;
    std::string _defaultChannelId;
    bool _channelsRegistered = false;
};

class AmazonNotificationsPlatform : public AndroidNotificationsPlatform { // Its store has no remote pushes for us.
public:
    using AndroidNotificationsPlatform::AndroidNotificationsPlatform;
    Task<std::string> RegisterForRemotePushes() override { return Task<std::string>::Done(std::string()); }
};

} // namespace orvanta
