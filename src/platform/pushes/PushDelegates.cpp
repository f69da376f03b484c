/*
 * Carries reminders from the desktop and web platforms to whoever can deliver them. For Steam and
 * the web, notifications become messages for ServersideLocalPushes; for the Windows Store they go
 * one at a time to UwpHelper. The web delegate also obtains a push token, which can arrive as the
 * answer to its request or through a static event, and both ways write to the same shared string.
 */
#include "platform/pushes/PushDelegates.h"

#include "engine/base/Log.h"
#include "platform/account/ZoIdWebGLLib.h"
#include "platform/pushes/ServersideLocalPushes.h"
#include "platform/social/UwpHelper.h"
#include "sync/commands/PlayerActions.h"

namespace orvanta {

// The server's list has no place for reminders without a text.
static void AddMessage(std::vector<PushDataMessage>& messages, const IGameNotification& notification,
                       const std::string& category) {
    if (notification.Body.empty()) return;
    // The message carries the body, not the title. An empty category becomes no value instead of
    // an empty text.
    messages.push_back({notification.Body, category.empty() ? std::nullopt : std::optional(category),
                        static_cast<int32_t>(notification.DeliveryTime.UnixSeconds())});
}

void SteamPushManager::SteamRegisterForRemotePushes() {
    New<InitSteamRemotePushesAction>()->RealRun();
}

void SteamPushManager::SteamScheduleAllNotifications(const std::vector<Ref<SteamGameNotification>>& notifications) {
    std::vector<PushDataMessage> messages;
    // Steam takes the category from its own field, whereas the web delegate below uses Group.
    for (const Ref<SteamGameNotification>& one : notifications) AddMessage(messages, *one, one->CategoryIdentifier);
    _pushes.ScheduleAllNotifications(std::move(messages));
}

void SteamPushManager::CancelAllScheduledNotifications() {
    _pushes.CancelAllScheduledNotifications();
}

WebGlPushManager::WebGlPushManager(LoggerOf<WebGlPushManager>& logger, ServersideLocalPushes& pushes,
                                   ZoIdWebGLLib& zoIdWebGLLib)
    : _logger(logger)
    , _pushes(pushes)
    , _zoIdWebGLLib(zoIdWebGLLib) {
    // The event is static and outlives this object, so the destructor has to take the handler out
    // again.
    ZoIdWebGLLib::PushToken.Add(this, &WebGlPushManager::OnPushToken);
}

WebGlPushManager::~WebGlPushManager() {
    ZoIdWebGLLib::PushToken.Remove(this, &WebGlPushManager::OnPushToken);
}

void WebGlPushManager::OnPushToken(const PushTokenEventArgs& args) {
    _logger.Write(LogLevel::Information, "A push token has arrived");
    // An empty token is ignored, so it can't wipe out one that arrived earlier.
    if (!args.Dto.Token.empty()) *_token = args.Dto.Token;
}

void WebGlPushManager::RegisterForRemotePushes(Callback<void(std::string)> callback) {
    // Nobody awaits the task. Its outcome reaches the caller through the callback alone.
    RegisterForRemotePushesAsync(std::move(callback)).Forget();
}

Task<> WebGlPushManager::RegisterForRemotePushesAsync(Callback<void(std::string)> callback) {
    // The platform may end meanwhile.
    const std::shared_ptr<std::string> token = _token;
    // Taken, like the token, before the wait: this object may be gone when the coroutine resumes,
    // so no member is touched after that point.
    LoggerOf<WebGlPushManager>& logger = _logger;
    logger.Write(LogLevel::Information, "Registering for webgl remote pushes");
    try {
        *token = (co_await _zoIdWebGLLib.PushRegister().Within(PushTokenTimeout, TimeKind::Game)).Token;
    } catch (...) {
        // A failure or timeout ends here, so the callback still runs.
        logger.Write(LogLevel::Error, "Failed to wait for push token", std::current_exception());
    }
    // After a failed wait this is the token that OnPushToken stored earlier or meanwhile, or "" if
    // there was none.
    callback(*token);
}

void WebGlPushManager::ScheduleAllNotifications(const GameNotifications& notifications) {
    std::vector<PushDataMessage> messages;
    for (const Ref<IGameNotification>& one : notifications) AddMessage(messages, *one, one->Group);
    _pushes.ScheduleAllNotifications(std::move(messages));
}

void WebGlPushManager::ScheduleNotification(const Ref<WebGLGameNotification>& notification) {
    // Sent as a list of one, so the rule about empty bodies holds here too: without a body the
    // list goes out empty.
    ScheduleAllNotifications({notification});
}

void WebGlPushManager::CancelAllScheduledNotifications() {
    _pushes.CancelAllScheduledNotifications();
}

void WsaPushManager::RegisterForRemotePushes(Callback<void(std::string)> callback) {
    _uwpHelper.RegisterForRemotePushes(std::move(callback));
}

void WsaPushManager::ScheduleAllNotifications(const std::vector<Ref<WsaGameNotification>>& notifications) {
    // UwpHelper takes single reminders, so the list is split up. Unlike the server's messages,
    // they keep their title and may have an empty body.
    for (const Ref<WsaGameNotification>& one : notifications) ScheduleNotification(one);
}

void WsaPushManager::ScheduleNotification(const Ref<WsaGameNotification>& notification) {
    _uwpHelper.RegisterLocalPush(notification->Title, notification->Body, notification->DeliveryTime);
}

void WsaPushManager::CancelAllScheduledNotifications() {
    _uwpHelper.RemoveAllLocalPushes();
}

} // namespace orvanta
