/*
 * Keeps the list of pending reminders in step with the platform that delivers them. In Queue mode
 * a reminder with a time stays in the list until the game is paused; then the list is handed over
 * as a whole and what the platform took is written to a file. Coming back to the front, like
 * Initialize, rebuilds the list from that file. While the game is in front, entries leave the list
 * when the platform reports them or, in Queue mode, when their time has passed. Construct comes
 * first, then the mode is set, then Initialize is called, because Initialize already acts on the
 * mode.
 */
#include "platform/pushes/GameNotificationsManager.h"

#include "core/log/zoLog.h"
#include "core/settings/PlatformHelper.h"
#include "engine/outside/Notifications.h"
#include "engine/scene/Application.h"
#include "engine/scene/Fields.h"
#include "platform/pushes/AndroidNotificationsPlatform.h"

namespace orvanta {

static const Registered<GameNotificationsManager> registered;

// Notifications that wait in the queue have no id of the platform yet; the moment makes one that no other has.
static int32_t MakeId() {
    // The mask clears the sign bit, so the id is never negative: a hash of -1 becomes 2147483647.
    return Strings::Hash(DateTime::LocalNow().ToText("yyMMddHHmmssffffff")) & 0x7fffffff;
}

GameNotificationsManager::~GameNotificationsManager() = default;

void GameNotificationsManager::Construct(NotificationCentre& centre, SystemPermissions& permissions,
                                         PushMessaging& messaging) {
    // Kept as plain pointers, so the services must outlive their use in Initialize, which
    // dereferences them when it has to make a phone platform.
    _centre = &centre;
    _permissions = &permissions;
    _messaging = &messaging;
}

void GameNotificationsManager::Initialize(GameNotificationManagerInitializeParams initializeParams) {
    if (_platform) throw InvalidOperationError("NotificationsManager already initialized.");
    // A platform given by the caller wins, and the Android channels are then left unused.
    _platform = std::move(initializeParams.Platform);
    std::vector<GameNotificationChannel>& channels = initializeParams.AndroidChannels;
    if (!_platform && PlatformHelper::IsAmazon()) {
        _platform =
            std::make_unique<AmazonNotificationsPlatform>(std::move(channels), *_centre, *_permissions, *_messaging);
    } else if (!_platform) {
        _platform =
            std::make_unique<AndroidNotificationsPlatform>(std::move(channels), *_centre, *_permissions, *_messaging);
    }
    _platform->NotificationReceived.Add(this, &GameNotificationsManager::OnNotificationReceived);
    _serializer.emplace(Application::DataFolder() + "/" + std::string(DefaultFilename));
    // Needs both the platform and the serializer, so it has to stay last.
    OnForegrounding();
}

IGameNotificationsPlatform& GameNotificationsManager::Platform() const {
    if (!_platform) throw InvalidOperationError("Must call Initialize() first.");
    return *_platform;
}

Ref<IGameNotification> GameNotificationsManager::CreateNotification() {
    return Platform().CreateNotification();
}

PendingNotification GameNotificationsManager::ScheduleNotification(const Ref<IGameNotification>& notification) {
    IGameNotificationsPlatform& platform = Platform();
    if (!notification) throw ArgumentError("gameNotification", "there is none");
    // Without Queue, or without a time to wait for, the platform gets the reminder at once.
    // Otherwise it merely joins the list, with an id so that it can already be cancelled.
    if (!HasMode(OperatingMode::Queue) || !notification->HasDeliveryTime()) {
        platform.ScheduleNotification(notification);
    } else if (!notification->Id) {
        notification->Id = MakeId();
    }
    return _pending.emplace_back(notification);
}

void GameNotificationsManager::CancelNotification(int32_t notificationId) {
    Platform().CancelNotification(notificationId);
    // A queued reminder is unknown to the platform, so the list is searched as well. An entry
    // without an id never matches.
    const auto found = std::ranges::find_if(
        _pending, [&](const PendingNotification& pending) { return pending.Notification->Id == notificationId; });
    if (found != _pending.end()) _pending.erase(found);
}

void GameNotificationsManager::CancelAllNotifications() {
    Platform().CancelAllScheduledNotifications();
    _pending.clear();
    Platform().DismissAllDisplayedNotifications();
}

void GameNotificationsManager::DismissNotification(int32_t notificationId) {
    Platform().DismissNotification(notificationId);
}

void GameNotificationsManager::DismissAllNotifications() {
    Platform().DismissAllDisplayedNotifications();
}

Ref<IGameNotification> GameNotificationsManager::GetLastNotification() {
    return Platform().GetLastNotification();
}

Task<std::string> GameNotificationsManager::RegisterForRemoteNotifications() {
    // Looked up before the editor check, so a missing Initialize shows in the editor too.
    IGameNotificationsPlatform& platform = Platform();
    if (PlatformHelper::IsEditor()) co_return std::string();
    co_return co_await platform.RegisterForRemotePushes();
}

// In front

void GameNotificationsManager::OnNotificationReceived(Ref<IGameNotification> deliveredNotification) {
    if (!_inForeground) return;
    const auto found = std::ranges::find_if(_pending, [&](const PendingNotification& pending) {
        return pending.Notification->Id == deliveredNotification->Id;
    });
    if (found == _pending.end()) return;
    // Copied before the erase, which would leave the iterator dangling. The event comes last, so
    // its handlers see a list without this entry and may change it.
    const PendingNotification delivered = *found;
    _pending.erase(found);
    LocalNotificationDelivered(delivered);
}

void GameNotificationsManager::OnFrame() {
    if (!_platform || !HasMode(OperatingMode::Queue) || _pending.empty()) return;
    const DateTime now = DateTime::LocalNow();
    // Runs backwards so that an erase doesn't shift entries still to be visited. A handler of
    // LocalNotificationExpired may shorten the list, hence the second check of the index: if it
    // clears three entries at i = 2, then 1 and 0 are skipped.
    for (size_t i = _pending.size(); i-- > 0;) {
        if (i >= _pending.size() || _pending[i].Notification->DeliveryTime >= now) continue;
        const PendingNotification expired = _pending[i];
        _pending.erase(_pending.begin() + static_cast<ptrdiff_t>(i));
        LocalNotificationExpired(expired);
    }
}

void GameNotificationsManager::OnForegrounding() {
    _pending.clear();
    const std::optional<GameNotifications> kept = _serializer->Deserialize(*_platform);
    const bool clear = HasMode(OperatingMode::ClearOnForegrounding);
    // Comes before the test of the file, so the platform is cleared even when nothing was saved.
    if (clear) _platform->CancelAllScheduledNotifications();
    if (!kept || (clear && !HasMode(OperatingMode::RescheduleAfterClearing))) return;
    const DateTime now = DateTime::LocalNow();
    for (const Ref<IGameNotification>& one : *kept) {
        // What came due while the game was away is dropped without an event.
        if (one->DeliveryTime <= now) continue;
        if (clear) {
            ScheduleNotification(one);
            // Set on the entry in the list, because ScheduleNotification returns a copy. Save
            // keeps just the marked entries in this mode, so without the mark the reminder would
            // be lost at the next pause.
            _pending.back().Reschedule = true;
        } else {
            // It was scheduled in the last run, and the platform still has it.
            one->OnScheduled();
            _pending.push_back({one});
        }
    }
}

// Leaving the front

void GameNotificationsManager::OnApplicationPause(bool paused) {
    if (!_platform) return;
    _inForeground = !paused;
    if (!paused) return OnForegrounding();
    // Must precede Save, which skips whatever the platform hasn't taken yet.
    if (HasMode(OperatingMode::Queue)) HandOverQueued();
    Save();
}

void GameNotificationsManager::HandOverQueued() {
    const DateTime now = DateTime::LocalNow();
    // Drops unscheduled reminders that are due in less than two seconds: one due in 1 second goes,
    // one due in 9 stays. Those already scheduled are kept whatever their time.
    std::erase_if(_pending, [&](const PendingNotification& pending) {
        const IGameNotification& one = *pending.Notification;
        return !one.Scheduled() && (one.DeliveryTime - now).TotalSeconds() < MinimumNotificationTime;
    });
    // May sort the pending list, so the list for the platform is built afterwards.
    const bool badges = GiveBadges();
    GameNotifications all;
    for (const PendingNotification& pending : _pending) all.push_back(pending.Notification);
    // Platforms that work with whole lists take everything here and mark it as scheduled. The loop
    // below offers the rest one by one, and the mark keeps it from scheduling a reminder twice.
    _platform->ScheduleAllNotifications(all);
    for (const Ref<IGameNotification>& one : all) {
        if (one->Scheduled()) continue;
        zoLog::Debug(this, "Scheduling notification: " + one->ToLogString());
        _platform->ScheduleNotification(one);
    }
    if (!badges) return;
    // The platform has read the numbers by now. One left behind would look like a badge set by the
    // game and keep GiveBadges from numbering the next handover.
    for (const Ref<IGameNotification>& one : all) {
        if (one->HasDeliveryTime()) one->BadgeNumber.reset();
    }
}

// Numbers them in the order in which they will come, so that the icon counts what the player has missed.
bool GameNotificationsManager::GiveBadges() {
    const auto hasBadge = [](const PendingNotification& pending) {
        return pending.Notification->BadgeNumber.has_value();
    };
    // A single badge set by the game turns the numbering off for the whole list, so the two kinds
    // don't mix.
    if (!autoBadging || std::ranges::any_of(_pending, hasBadge)) return false;
    std::ranges::stable_sort(_pending, {}, [](const PendingNotification& pending) {
        const IGameNotification& one = *pending.Notification;
        // False sorts before true, so reminders with a time come first, the earliest in front.
        // Equal times keep their order.
        return std::pair(!one.HasDeliveryTime(), one.DeliveryTime.Ticks());
    });
    int32_t badge = 0;
    for (const PendingNotification& pending : _pending) {
        IGameNotification& one = *pending.Notification;
        // Reminders that the platform already has are passed over and use up no number. Ten
        // seconds and nine seconds, both new, get 2 and 1.
        if (one.HasDeliveryTime() && !one.Scheduled()) one.BadgeNumber = ++badge;
    }
    return true;
}

void GameNotificationsManager::Save() const {
    const bool clear = HasMode(OperatingMode::ClearOnForegrounding);
    const bool again = HasMode(OperatingMode::RescheduleAfterClearing);
    std::vector<PendingNotification> kept;
    for (const PendingNotification& pending : _pending) {
        // Clearing without rescheduling keeps nothing, yet Serialize still runs below, with an
        // empty list in place of the earlier one.
        if (!pending.Notification->Scheduled() || (clear && !again)) continue;
        if (!clear || (pending.Reschedule && pending.Notification->HasDeliveryTime())) kept.push_back(pending);
    }
    _serializer->Serialize(kept);
}

void GameNotificationsManager::OnRemoved() {
    _inForeground = false;
    // The event is a member of the platform, so the handler is removed before the platform goes.
    // Afterwards OnFrame and OnApplicationPause return at once, and calls that need the platform
    // raise an error.
    if (_platform) _platform->NotificationReceived.Remove(this, &GameNotificationsManager::OnNotificationReceived);
    _platform.reset();
}

} // namespace orvanta
