#pragma once

#include "engine/base/DateTime.h"
#include "engine/base/Ref.h"

namespace orvanta {

// One reminder, whatever brings it to the player. Each platform has its own class of them, and takes no other.
class IGameNotification : public RefCounted {
public:
    // Is none until it is scheduled.
    std::optional<int32_t> Id;
    std::string Title, Body, Subtitle;
    // On phones this is the channel that shows it.
    std::string Group;
    // Comes back when the player opens the game by it.
    std::string Data;
    std::optional<int32_t> BadgeNumber;
    bool ShouldAutoCancel = false;
    // Is local time, and the zero date is not set.
    DateTime DeliveryTime;
    std::string SmallIcon, LargeIcon;

    bool HasDeliveryTime() const { return DeliveryTime != DateTime(); }
    bool Scheduled() const { return _scheduled; }
    void OnScheduled() { _scheduled = true; }
    std::string ToLogString() const;

private:
    bool _scheduled = false;
};

enum class NotificationStyle : int32_t { None = 0, NoSound = 2, Default = 3, Popup = 4 };
// Holds for the lock screen.
enum class PrivacyMode : int32_t { Secret = -1, Private = 0, Public = 1 };

// Tells how a phone announces a group of reminders, which the player can change there.
struct GameNotificationChannel {
    std::string Id, Name, Description;
    NotificationStyle Style = NotificationStyle::Popup;
    bool ShowsBadge = true, ShowLights = false, Vibrates = true;
    // Breaks through do-not-disturb.
    bool HighPriority = false;
    PrivacyMode Privacy = PrivacyMode::Public;
    std::optional<std::vector<int32_t>> VibrationPattern;
};

} // namespace orvanta
