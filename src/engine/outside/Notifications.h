/*
 * Declares the system's notifications, permissions and push messages as abstract classes, along
 * with the plain data that passes through them. A channel is registered with its settings, content
 * is then sent to a channel by name, and a NotificationDelivery brings content back together with
 * its id and channel, through the event or LastIntent().
 */
#pragma once

#include "engine/base/DateTime.h"
#include "engine/base/Event.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

struct NotificationChannelInfo {
    std::string Id, Name, Description;
    int32_t Importance = 3; // 0 none, 2 low, 3 default, 4 high
    bool BypassDoNotDisturb = false, ShowBadge = true, Lights = false, Vibration = true;
    int32_t LockScreenVisibility = 1; // -1 secret, 0 private, 1 public
    // Without a value no pattern is given, which differs from an empty pattern.
    std::optional<std::vector<int64_t>> VibrationPattern;
};

struct NotificationContent { // a new one: all empty, Number 0
    // Unset and empty texts can be told apart.
    std::optional<std::string> Title, Text, IntentData, SmallIcon, LargeIcon;
    int32_t Number = 0; // -1 = none
    bool AutoCancel = false, BigText = false;
    DateTime FireTime; // local; the zero date = at once
};

struct NotificationDelivery {
    int32_t Id = 0;
    std::string Channel;
    NotificationContent Content;
};

class NotificationCentre {
public:
    virtual ~NotificationCentre() = default;
    Event<NotificationDelivery> NotificationReceived; // delivered while the program runs
    virtual bool IsPostingAllowed() const = 0;
    virtual void RegisterChannel(const NotificationChannelInfo& channel) = 0;
    // Both overloads have to be overridden together: a class that declares just one hides the
    // other from calls through its own type.
    virtual int32_t Send(const NotificationContent& content, std::string_view channel) = 0; // gives a new id
    virtual void Send(const NotificationContent& content, std::string_view channel, int32_t id) = 0;
    virtual void CancelScheduled(int32_t id) = 0;
    virtual void CancelAllScheduled() = 0;
    virtual void CancelDisplayed(int32_t id) = 0;
    virtual void CancelAllDisplayed() = 0;
    // Empty when there is no such notification.
    virtual std::optional<NotificationDelivery> LastIntent() const = 0; // the one that opened the program
};

enum class PermissionAnswer : int32_t { Granted, Denied, DeniedForGood };

class SystemPermissions {
public:
    virtual ~SystemPermissions() = default;
    virtual bool IsGranted(std::string_view permission) const = 0;
    // Takes the text by value, so that a coroutine keeps its own copy while it waits for the
    // answer.
    virtual Task<std::pair<PermissionAnswer, std::string>> Request(std::string permission) = 0;
};

class PushMessaging {
public:
    virtual ~PushMessaging() = default;
    Event<std::string> TokenReceived;
};

} // namespace orvanta
