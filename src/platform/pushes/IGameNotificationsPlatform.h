#pragma once

#include "engine/base/Event.h"
#include "engine/base/tasks/Task.h"
#include "platform/pushes/IGameNotification.h"

namespace orvanta {

using GameNotifications = std::vector<Ref<IGameNotification>>;

class IGameNotificationsPlatform { // what brings reminders to the player
public:
    virtual ~IGameNotificationsPlatform() = default;
    Event<Ref<IGameNotification>> NotificationReceived; // delivered while the game runs

    virtual Ref<IGameNotification> CreateNotification() = 0; // the only kind that the other calls take
    virtual void ScheduleNotification(const Ref<IGameNotification>& notification) = 0;
    virtual void ScheduleAllNotifications(const GameNotifications& notifications) = 0;
    virtual void CancelNotification(int32_t notificationId) = 0;
    virtual void DismissNotification(int32_t notificationId) = 0; // takes it off the screen
    virtual void CancelAllScheduledNotifications() = 0;
    virtual void DismissAllDisplayedNotifications() = 0;
    virtual Ref<IGameNotification> GetLastNotification() = 0; // that the game was opened by; may be none
    virtual Task<std::string> RegisterForRemotePushes() = 0;  // gives the token, "" where there is none
};

} // namespace orvanta
