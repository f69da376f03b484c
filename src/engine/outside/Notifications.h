#pragma once

#include "engine/base/DateTime.h"
#include "engine/base/Event.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

struct NotificationChannelInfo {
    std::string Id, Name, Description;
    // Is 0 for none, 2 for low, 3 for default and 4 for high.
    int32_t Importance = 3;
    bool BypassDoNotDisturb = false, ShowBadge = true, Lights = false, Vibration = true;
    // Is -1 for secret, 0 for private and 1 for public.
    int32_t LockScreenVisibility = 1;
    std::optional<std::vector<int64_t>> VibrationPattern;
};

// A new one is all empty, with Number 0.
struct NotificationContent {
    std::optional<std::string> Title, Text, IntentData, SmallIcon, LargeIcon;
    // There is none at -1.
    int32_t Number = 0;
    bool AutoCancel = false, BigText = false;
    // Is local time, and the zero date stands for at once.
    DateTime FireTime;
};

struct NotificationDelivery {
    int32_t Id = 0;
    std::string Channel;
    NotificationContent Content;
};

class NotificationCentre {
public:
    virtual ~NotificationCentre() = default;
    // Fires for what is delivered while the program runs.
    Event<NotificationDelivery> NotificationReceived;
    virtual bool IsPostingAllowed() const = 0;
    virtual void RegisterChannel(const NotificationChannelInfo& channel) = 0;
    virtual int32_t Send(const NotificationContent& content, std::string_view channel) = 0;
    virtual void Send(const NotificationContent& content, std::string_view channel, int32_t id) = 0;
    virtual void CancelScheduled(int32_t id) = 0;
    virtual void CancelAllScheduled() = 0;
    virtual void CancelDisplayed(int32_t id) = 0;
    virtual void CancelAllDisplayed() = 0;
    // Gives the one that opened the program.
    virtual std::optional<NotificationDelivery> LastIntent() const = 0;
};

enum class PermissionAnswer : int32_t { Granted, Denied, DeniedForGood };

class SystemPermissions {
public:
    virtual ~SystemPermissions() = default;
    virtual bool IsGranted(std::string_view permission) const = 0;
    virtual Task<std::pair<PermissionAnswer, std::string>> Request(std::string permission) = 0;
};

class PushMessaging {
public:
    virtual ~PushMessaging() = default;
    Event<std::string> TokenReceived;
};

} // namespace orvanta
