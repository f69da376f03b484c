#pragma once

#include "engine/base/DateTime.h"
#include "engine/base/Ref.h"

namespace orvanta {

// One reminder, whatever brings it to the player. Each platform has its own class of them, and takes no other.
class IGameNotification : public RefCounted {
public:
    std::optional<int32_t> Id; // none until it is scheduled
    std::string Title, Body, Subtitle;
    std::string Group; // on phones the channel that shows it
    std::string Data;  // comes back when the player opens the game by it
    std::optional<int32_t> BadgeNumber;
    bool ShouldAutoCancel = false;
    DateTime DeliveryTime; // local; the zero date is not set
    std::string SmallIcon, LargeIcon;

    bool HasDeliveryTime() const { return DeliveryTime != DateTime(); }
    bool Scheduled() const { return _scheduled; } // the platform has taken it
    void OnScheduled() { _scheduled = true; }
    std::string ToLogString() const;

private:
    bool _scheduled = false;
};

enum class NotificationStyle : int32_t { None = 0, NoSound = 2, Default = 3, Popup = 4 };
enum class PrivacyMode : int32_t { Secret = -1, Private = 0, Public = 1 }; // on the lock screen

struct GameNotificationChannel { // how a phone announces a group of reminders; the player can change it there
    std::string Id, Name, Description;
    NotificationStyle Style = NotificationStyle::Popup;
    bool ShowsBadge = true, ShowLights = false, Vibrates = true;
    bool HighPriority = false; // breaks through do-not-disturb
    PrivacyMode Privacy = PrivacyMode::Public;
    std::optional<std::vector<int32_t>> VibrationPattern;
};

} // namespace orvanta
