/*
 * Declares the delegates that stand behind the Steam, web and Windows Store platforms. They hold
 * references to the services that do the delivering and own none of them, so those services must
 * outlive the delegates. A platform calls its delegate through the nested interface, and tokens
 * come back through a callback.
 */
#pragma once

#include "platform/pushes/DesktopNotificationPlatforms.h"

namespace orvanta {

// Used here by reference or as a template argument, so declarations are enough and the services'
// headers stay out of this one.
class PushTokenEventArgs;
class ServersideLocalPushes;
class UwpHelper;
class ZoIdWebGLLib;
template <class T> class LoggerOf;

class SteamPushManager : public SteamNotificationsPlatform::ISteamNotificationsPlatformDelegates { // by the game server
public:
    explicit SteamPushManager(ServersideLocalPushes& serversideLocalPushes) : _pushes(serversideLocalPushes) {}
    void SteamRegisterForRemotePushes() override;
    void SteamScheduleAllNotifications(const std::vector<Ref<SteamGameNotification>>& notifications) override;
    void CancelAllScheduledNotifications() override;

private:
    ServersideLocalPushes& _pushes;
};

// Fills the Steam interface with empty calls, so a SteamNotificationsPlatform can run on it
// without a null check and nothing is sent.
class MailRuPushManager : public SteamNotificationsPlatform::ISteamNotificationsPlatformDelegates { // has no pushes
public:
    void SteamRegisterForRemotePushes() override {}
    void SteamScheduleAllNotifications(const std::vector<Ref<SteamGameNotification>>&) override {}
    void CancelAllScheduledNotifications() override {}
};

class WebGlPushManager : public WebGLNotificationsPlatform::IWebGlNotificationsPlatformDelegates { // by the game server
public:
    // Counted in game time, not real time. When it runs out, the callback gets the token known so
    // far.
    static constexpr float PushTokenTimeout = 10; // seconds

    WebGlPushManager(LoggerOf<WebGlPushManager>& logger, ServersideLocalPushes& pushes, ZoIdWebGLLib& zoIdWebGLLib);
    ~WebGlPushManager() override;
    void RegisterForRemotePushes(Callback<void(std::string)> callback) override;
    void ScheduleAllNotifications(const GameNotifications& notifications) override;
    void ScheduleNotification(const Ref<WebGLGameNotification>& notification) override;
    void CancelAllScheduledNotifications() override;

private:
    void OnPushToken(const PushTokenEventArgs& args);
    Task<> RegisterForRemotePushesAsync(Callback<void(std::string)> callback);

    LoggerOf<WebGlPushManager>& _logger;
    ServersideLocalPushes& _pushes;
    ZoIdWebGLLib& _zoIdWebGLLib;
    // Shared with the running registration, which keeps its own pointer and can therefore finish
    // after this object is destroyed.
    std::shared_ptr<std::string> _token = std::make_shared<std::string>(); // "" until the page gives one
};

class WsaPushManager : public WsaNotificationsPlatform::IWsaNotificationsPlatformDelegates { // by the Windows Store
public:
    explicit WsaPushManager(UwpHelper& uwpHelper) : _uwpHelper(uwpHelper) {}
    void RegisterForRemotePushes(Callback<void(std::string)> callback) override;
    void ScheduleAllNotifications(const std::vector<Ref<WsaGameNotification>>& notifications) override;
    void ScheduleNotification(const Ref<WsaGameNotification>& notification) override;
    void CancelAllScheduledNotifications() override;

private:
    UwpHelper& _uwpHelper;
};

} // namespace orvanta
