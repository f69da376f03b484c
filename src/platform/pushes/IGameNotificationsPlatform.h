#pragma once

#include "engine/base/Event.h"
#include "engine/base/tasks/Task.h"
#include "platform/pushes/IGameNotification.h"

namespace orvanta {

using GameNotifications = std::vector<Ref<IGameNotification>>;

class IGameNotificationsPlatform {
public:
    virtual ~IGameNotificationsPlatform() = default;
    // Fires when one is delivered while the game runs.
    Event<Ref<IGameNotification>> NotificationReceived;

    // Makes the only kind that the other calls take.
    virtual Ref<IGameNotification> CreateNotification() = 0;
    virtual void ScheduleNotification(const Ref<IGameNotification>& notification) = 0;
    virtual void ScheduleAllNotifications(const GameNotifications& notifications) = 0;
    virtual void CancelNotification(int32_t notificationId) = 0;
    virtual void DismissNotification(int32_t notificationId) = 0;
    virtual void CancelAllScheduledNotifications() = 0;
    virtual void DismissAllDisplayedNotifications() = 0;
    // Gives the one that the game was opened by, which may be none.
    virtual Ref<IGameNotification> GetLastNotification() = 0;
    // Gives the token, and "" where there is none.
    virtual Task<std::string> RegisterForRemotePushes() = 0;
};

} // namespace orvanta
