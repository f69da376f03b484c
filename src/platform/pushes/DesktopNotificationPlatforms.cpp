/*
 * Hands notifications to the delegates of Steam, the web and the Windows Store, and logs the
 * requests. Steam and the Store pick out their own notification class and mark each as scheduled
 * before passing a list on; the web gives its list on unchanged. For remote pushes Steam asks once
 * and answers with an empty text, the web asks at each call, and the Store keeps one token for all
 * callers.
 */
#include "platform/pushes/DesktopNotificationPlatforms.h"

#include "core/log/zoLog.h"
#include "engine/base/Error.h"

namespace orvanta {

// Built but not thrown, so that Steam and the web can raise it, while the Store's list logs the
// same words and goes on.
static std::exception_ptr NoNotification() {
    return std::make_exception_ptr(ArgumentError("gameNotification", "there is none"));
}

static std::exception_ptr OfAnotherPlatform(std::string_view expected) {
    return std::make_exception_ptr(
        InvalidOperationError("Notification provided to ScheduleNotification isn't an " + std::string(expected) + "."));
}

// What the three platforms share

void DelegatedNotificationsPlatform::CancelNotification(int32_t notificationId) {
    // The shared part is only the log line. A platform that can do more calls this first and then
    // acts, as the web does.
    zoLog::Debug(this, "Cancelling notification " + std::to_string(notificationId));
}

void DelegatedNotificationsPlatform::DismissNotification(int32_t notificationId) {
    zoLog::Debug(this, "Dismissing notification " + std::to_string(notificationId));
}

void DelegatedNotificationsPlatform::CancelAllScheduledNotifications() {
    zoLog::Debug(this, "Cancelling all scheduled notifications");
    CancelAll();
}

void DelegatedNotificationsPlatform::DismissAllDisplayedNotifications() {
    zoLog::Debug(this, "Dismissing all displayed notifications");
}

// Steam

SteamNotificationsPlatform::SteamNotificationsPlatform(std::shared_ptr<ISteamNotificationsPlatformDelegates> delegates)
    : _delegates(std::move(delegates)) {}

void SteamNotificationsPlatform::ScheduleAllNotifications(const GameNotifications& notifications) {
    // The delegates get the whole list or nothing: a null or foreign entry raises before the call
    // at the end.
    std::vector<Ref<SteamGameNotification>> own;
    for (const Ref<IGameNotification>& notification : notifications) {
        if (!notification) std::rethrow_exception(NoNotification());
        auto* steam = dynamic_cast<SteamGameNotification*>(notification.get());
        if (!steam) std::rethrow_exception(OfAnotherPlatform("SteamGameNotification"));
        zoLog::Info(this, "Notification scheduled: " + steam->ToLogString());
        steam->OnScheduled();
        own.emplace_back(steam);
    }
    _delegates->SteamScheduleAllNotifications(own);
}

void SteamNotificationsPlatform::DismissAllDisplayedNotifications() {
    DelegatedNotificationsPlatform::DismissAllDisplayedNotifications();
    // CancelAll is also what cancels the scheduled ones, so dismissing what is on display
    // withdraws the waiting notifications as well.
    CancelAll();
}

Task<std::string> SteamNotificationsPlatform::RegisterForRemotePushes() {
    // Later calls skip the delegates. The empty text means that no token comes by this way.
    if (!std::exchange(_registeredForRemotePushes, true)) _delegates->SteamRegisterForRemotePushes();
    co_return std::string();
}

// The web

WebGLNotificationsPlatform::WebGLNotificationsPlatform(std::shared_ptr<IWebGlNotificationsPlatformDelegates> delegates)
    : _delegates(std::move(delegates)) {
    // The event is static and outlives the platform, so the destructor has to take the handler out
    // again.
    WebGLNotificationCenter::OnNotificationReceived.Add(this, &WebGLNotificationsPlatform::OnNotificationReceived);
}

WebGLNotificationsPlatform::~WebGLNotificationsPlatform() {
    WebGLNotificationCenter::OnNotificationReceived.Remove(this, &WebGLNotificationsPlatform::OnNotificationReceived);
}

void WebGLNotificationsPlatform::ScheduleNotification(const Ref<IGameNotification>& notification) {
    if (!notification) std::rethrow_exception(NoNotification());
    auto* web = dynamic_cast<WebGLGameNotification*>(notification.get());
    if (!web) std::rethrow_exception(OfAnotherPlatform("WebGLGameNotification"));
    zoLog::Info(this, "Notification scheduled: " + web->ToLogString());
    _delegates->ScheduleNotification(Ref(web));
    // Marked only once the delegates have taken it; if they raise, the notification stays
    // unmarked.
    web->OnScheduled();
}

void WebGLNotificationsPlatform::ScheduleAllNotifications(const GameNotifications& notifications) {
    _delegates->ScheduleAllNotifications(notifications);
}

void WebGLNotificationsPlatform::CancelNotification(int32_t notificationId) {
    DelegatedNotificationsPlatform::CancelNotification(notificationId);
    // The id serves the log only, and everything is withdrawn: cancelling 5 while 5 and 6 wait
    // removes 6 too. What should stay has to be scheduled again.
    CancelAll();
}

Task<std::string> WebGLNotificationsPlatform::RegisterForRemotePushes() {
    CompletionSource<std::string> token;
    // The callback owns a copy of the source, so it may come late, and a second answer has no
    // effect.
    _delegates->RegisterForRemotePushes([token](std::string text) { token.TrySetResult(std::move(text)); });
    co_return co_await token.Awaited();
}

// The Windows Store

WsaNotificationsPlatform::WsaNotificationsPlatform(std::shared_ptr<IWsaNotificationsPlatformDelegates> delegates)
    : _delegates(std::move(delegates)) {}

void WsaNotificationsPlatform::ScheduleNotification(const Ref<IGameNotification>& notification) {
    auto* wsa = dynamic_cast<WsaGameNotification*>(notification.get());
    // The cast of a null pointer is null as well, so this one test covers both a missing
    // notification and one of another platform.
    if (!wsa) return;
    wsa->OnScheduled();
    _delegates->ScheduleNotification(Ref(wsa));
}

void WsaNotificationsPlatform::ScheduleAllNotifications(const GameNotifications& notifications) {
    std::vector<Ref<WsaGameNotification>> own;
    for (const Ref<IGameNotification>& notification : notifications) {
        auto* wsa = dynamic_cast<WsaGameNotification*>(notification.get());
        if (!wsa) {
            // A bad entry is logged and left out while the rest goes on: of three with a null in
            // the middle, two reach the delegates.
            zoLog::Error(this, ErrorText(notification ? OfAnotherPlatform("WsaGameNotification") : NoNotification()));
            continue;
        }
        zoLog::Info(this, "Notification scheduled: " + wsa->ToLogString());
        wsa->OnScheduled();
        own.emplace_back(wsa);
    }
    _delegates->ScheduleAllNotifications(own);
}

void WsaNotificationsPlatform::DismissAllDisplayedNotifications() {
    DelegatedNotificationsPlatform::DismissAllDisplayedNotifications();
    CancelAll();
}

Task<std::string> WsaNotificationsPlatform::RegisterForRemotePushes() {
    if (!_token) {
        // The source is stored before the delegates are asked, so a second call during the wait
        // joins it instead of asking again. The callback holds a copy and not this, so it may also
        // come when the platform is gone.
        const CompletionSource<std::string> token = _token.emplace();
        _delegates->RegisterForRemotePushes([token](std::string text) { token.TrySetResult(std::move(text)); });
    }
    // Each caller awaits the same result, and one who comes after the answer gets the token
    // already received.
    return _token->Awaited();
}

} // namespace orvanta
