/*
 * Passes the game's notifications to the phone's notification centre and turns what comes back
 * into AndroidGameNotification objects. Channels are registered once, in the constructor if
 * posting is already allowed, otherwise by a later call such as RegisterForRemotePushes; until
 * then new notifications get an empty group. Scheduling leaves the id in the notification, and
 * cancelling or dismissing goes by that id. The centre is used up to the destructor, so it must
 * outlive the platform.
 */
#include "platform/pushes/AndroidNotificationsPlatform.h"

#include "core/log/zoLog.h"
#include "engine/base/Error.h"
#include "engine/outside/Notifications.h"

namespace orvanta {

// The centre tells a missing text from an empty one, the notification does not. Empty becomes none
// on the way out, and the constructor below turns none into empty on the way in.
static std::optional<std::string> TextOrNone(const std::string& text) {
    return text.empty() ? std::nullopt : std::optional(text);
}

AndroidGameNotification::AndroidGameNotification(const NotificationDelivery& delivered)
    : BigText(delivered.Content.BigText) {
    const NotificationContent& content = delivered.Content;
    Id = delivered.Id;
    Group = delivered.Channel;
    Title = content.Title.value_or("");
    Body = content.Text.value_or("");
    Data = content.IntentData.value_or("");
    // In the content -1 stands for no number, and Content writes it back for an unset badge. A
    // badge of 0 is therefore a real value and survives both ways.
    if (content.Number != -1) BadgeNumber = content.Number;
    ShouldAutoCancel = content.AutoCancel;
    DeliveryTime = content.FireTime;
    SmallIcon = content.SmallIcon.value_or("");
    LargeIcon = content.LargeIcon.value_or("");
}

NotificationContent AndroidGameNotification::Content() const {
    // The values go in by position, so their order must follow the fields of NotificationContent.
    // Two texts that change places would still compile.
    return {TextOrNone(Title),        TextOrNone(Body), TextOrNone(Data), TextOrNone(SmallIcon), TextOrNone(LargeIcon),
            BadgeNumber.value_or(-1), ShouldAutoCancel, BigText,          DeliveryTime};
}

AndroidNotificationsPlatform::AndroidNotificationsPlatform(std::vector<GameNotificationChannel> channels,
                                                           NotificationCentre& centre, SystemPermissions& permissions,
                                                           PushMessaging& messaging)
    : _channels(std::move(channels))
    , _centre(centre)
    , _permissions(permissions)
    , _messaging(messaging) {
    // The destructor must remove this same pair, or the centre would go on calling an object that
    // is gone.
    _centre.NotificationReceived.Add(this, &AndroidNotificationsPlatform::OnLocalNotificationReceived);
    if (_centre.IsPostingAllowed()) RegisterChannels();
}

AndroidNotificationsPlatform::~AndroidNotificationsPlatform() {
    _centre.NotificationReceived.Remove(this, &AndroidNotificationsPlatform::OnLocalNotificationReceived);
}

void AndroidNotificationsPlatform::RegisterChannels() {
    // The exchange sets the flag and gives its former value, so the first call goes on and later
    // ones return here.
    if (std::exchange(_channelsRegistered, true)) return;
    if (!_channels.empty()) _defaultChannelId = _channels.front().Id;
    for (const GameNotificationChannel& channel : _channels) {
        NotificationChannelInfo info;
        info.Id = channel.Id;
        info.Name = channel.Name;
        info.Description = channel.Description;
        // The numbers of Style, and of Privacy below, go to the centre as they are, so renumbering
        // either enumeration changes how the channels behave.
        info.Importance = static_cast<int32_t>(channel.Style);
        info.BypassDoNotDisturb = channel.HighPriority;
        info.ShowBadge = channel.ShowsBadge;
        info.Lights = channel.ShowLights;
        info.Vibration = channel.Vibrates;
        info.LockScreenVisibility = static_cast<int32_t>(channel.Privacy);
        if (const auto& pattern = channel.VibrationPattern)
            info.VibrationPattern.emplace(pattern->begin(), pattern->end());
        _centre.RegisterChannel(info);
    }
}

Ref<IGameNotification> AndroidNotificationsPlatform::CreateNotification() {
    const auto notification = New<AndroidGameNotification>();
    // Only a start value: the caller may choose another channel before scheduling.
    notification->Group = _defaultChannelId;
    return notification;
}

void AndroidNotificationsPlatform::ScheduleNotification(const Ref<IGameNotification>& notification) {
    if (!notification) throw ArgumentError("gameNotification", "there is none");
    auto* own = dynamic_cast<AndroidGameNotification*>(notification.get());
    if (!own) {
        throw InvalidOperationError("Notification provided to ScheduleNotification isn't an AndroidGameNotification.");
    }
    // A notification that has an id is sent under it again. Otherwise the centre's new id is kept,
    // so scheduling the same object twice uses one id.
    if (own->Id) {
        _centre.Send(own->Content(), own->Group, *own->Id);
    } else {
        own->Id = _centre.Send(own->Content(), own->Group);
    }
    // Comes after Send, so a notification whose sending raised is not marked as scheduled.
    own->OnScheduled();
}

void AndroidNotificationsPlatform::CancelNotification(int32_t notificationId) {
    _centre.CancelScheduled(notificationId);
}

void AndroidNotificationsPlatform::DismissNotification(int32_t notificationId) {
    _centre.CancelDisplayed(notificationId);
}

void AndroidNotificationsPlatform::CancelAllScheduledNotifications() {
    _centre.CancelAllScheduled();
}

void AndroidNotificationsPlatform::DismissAllDisplayedNotifications() {
    _centre.CancelAllDisplayed();
}

Ref<IGameNotification> AndroidNotificationsPlatform::GetLastNotification() {
    const std::optional<NotificationDelivery> opened = _centre.LastIntent();
    return opened ? New<AndroidGameNotification>(*opened) : nullptr;
}

void AndroidNotificationsPlatform::OnLocalNotificationReceived(NotificationDelivery delivery) {
    NotificationReceived(New<AndroidGameNotification>(delivery));
}

// The answer is only logged. RegisterForRemotePushes does not learn it and waits for a token after
// a refusal too.
Task<> AndroidNotificationsPlatform::AskForPermission() {
    constexpr const char* permission = "android.permission.POST_NOTIFICATIONS";
    if (_permissions.IsGranted(permission)) {
        zoLog::Info(this, "User has already granted push permission");
        co_return;
    }
    // Nothing after this wait may use a member, since the object may be gone. The messages below
    // therefore name the class by a text instead of passing this.
    const auto [answer, text] = co_await _permissions.Request(permission);
    switch (answer) {
    case PermissionAnswer::Granted:
        zoLog::Info("AndroidNotificationsPlatform", "Push permission granted. " + text);
        break;
    case PermissionAnswer::Denied:
        zoLog::Warn("AndroidNotificationsPlatform", "Push permission denied. " + text);
        break;
    case PermissionAnswer::DeniedForGood:
        zoLog::Warn("AndroidNotificationsPlatform", "Push permission denied and dont ask again. " + text);
    }
}

Task<std::string> AndroidNotificationsPlatform::RegisterForRemotePushes() {
    RegisterChannels();
    // The platform may end before the player answers.
    PushMessaging& messaging = _messaging;
    co_await AskForPermission();
    CompletionSource<std::string> token;
    // The callback holds its own copy of the source, which shares the result with the one awaited
    // below. TrySetResult lets the first token count and ignores further ones.
    const Callback<void(std::string)> take([token](std::string text) { token.TrySetResult(std::move(text)); });
    messaging.TokenReceived.Add(take);
    const std::string received = co_await token.Awaited();
    // Must be given the same callback object that was added, which is why it has a name.
    messaging.TokenReceived.Remove(take);
    co_return received;
}

} // namespace orvanta
