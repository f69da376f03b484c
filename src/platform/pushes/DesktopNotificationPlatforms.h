/*
 * Gives Steam, web and Windows Store builds the platform interface that GameNotificationsManager
 * talks to, with the real work left to a delegate handed in at construction. CreateNotification
 * makes the notification class that belongs to the platform, and the typed calls of the delegates
 * rely on that class. Cancelling goes through the protected CancelAll, which the subclasses
 * forward to their delegates. A platform shares ownership of its delegate, so the delegate lives
 * at least as long as the platform. Arrivals on the web travel the other way, from a static event
 * to the platform's own NotificationReceived.
 */
#pragma once

#include "platform/pushes/IGameNotificationsPlatform.h"

namespace orvanta {

class SteamGameNotification : public IGameNotification {
public:
    // May stay empty: SteamPushManager then sends the message without a category.
    std::string CategoryIdentifier;
};
// Adds no fields. The separate type is what tells a web reminder from one of another platform.
class WebGLGameNotification : public IGameNotification {};
class WsaGameNotification : public IGameNotification {};

// For stores and portals that show no reminders of their own: a call of the game becomes one of the delegate, who
// passes it to somebody who can (PushDelegates.h).
class DelegatedNotificationsPlatform : public IGameNotificationsPlatform {
public:
    void CancelNotification(int32_t notificationId) override;
    void DismissNotification(int32_t notificationId) override;
    void CancelAllScheduledNotifications() override;
    void DismissAllDisplayedNotifications() override;
    // Callers must be ready for null here, whatever opened the game.
    Ref<IGameNotification> GetLastNotification() override { return nullptr; }

protected:
    // The delegate interfaces have no common base, so this class cannot reach them itself and each
    // subclass forwards the call to its own.
    virtual void CancelAll() = 0; // by the delegate
};

class SteamNotificationsPlatform : public DelegatedNotificationsPlatform { // takes only whole lists
public:
    class ISteamNotificationsPlatformDelegates {
    public:
        virtual ~ISteamNotificationsPlatformDelegates() = default;
        virtual void SteamRegisterForRemotePushes() = 0;
        // The list is typed because the delegate reads CategoryIdentifier, which the general
        // notification lacks.
        virtual void SteamScheduleAllNotifications(const std::vector<Ref<SteamGameNotification>>& notifications) = 0;
        virtual void CancelAllScheduledNotifications() = 0;
    };
    explicit SteamNotificationsPlatform(std::shared_ptr<ISteamNotificationsPlatformDelegates> delegates);

    Ref<IGameNotification> CreateNotification() override { return New<SteamGameNotification>(); }
    // A single reminder goes nowhere. The manager calls ScheduleAllNotifications when the game
    // leaves the front in Queue mode, so without that mode its reminders don't reach Steam.
    void ScheduleNotification(const Ref<IGameNotification>&) override {}
    void ScheduleAllNotifications(const GameNotifications& notifications) override;
    void DismissAllDisplayedNotifications() override;
    Task<std::string> RegisterForRemotePushes() override; // gives "": the player's id there serves as token

private:
    void CancelAll() override { _delegates->CancelAllScheduledNotifications(); }

    std::shared_ptr<ISteamNotificationsPlatformDelegates> _delegates;
    bool _registeredForRemotePushes = false;
};

class WebGLNotificationCenter { // where the page tells of a reminder that has arrived
public:
    // One event for the whole program, not for one platform object. A subscriber that dies before
    // the program must remove itself first.
    inline static Event<Ref<WebGLGameNotification>> OnNotificationReceived;
};

class WebGLNotificationsPlatform : public DelegatedNotificationsPlatform {
public:
    class IWebGlNotificationsPlatformDelegates {
    public:
        virtual ~IWebGlNotificationsPlatformDelegates() = default;
        virtual void RegisterForRemotePushes(Callback<void(std::string)> callback) = 0;
        // Takes the general list, unlike the Steam and Windows Store delegates, since the fields
        // of the base class are enough for it.
        virtual void ScheduleAllNotifications(const GameNotifications& notifications) = 0;
        virtual void ScheduleNotification(const Ref<WebGLGameNotification>& notification) = 0;
        virtual void CancelAllScheduledNotifications() = 0;
    };
    explicit WebGLNotificationsPlatform(std::shared_ptr<IWebGlNotificationsPlatformDelegates> delegates);
    ~WebGLNotificationsPlatform() override;

    Ref<IGameNotification> CreateNotification() override { return New<WebGLGameNotification>(); }
    void ScheduleNotification(const Ref<IGameNotification>& notification) override;
    void ScheduleAllNotifications(const GameNotifications& notifications) override;
    void CancelNotification(int32_t notificationId) override; // The server cannot take back a single one.
    Task<std::string> RegisterForRemotePushes() override;

private:
    void CancelAll() override { _delegates->CancelAllScheduledNotifications(); }
    // Passes the arrival on as a general notification, which the manager then looks up among its
    // pending ones by Id.
    void OnNotificationReceived(Ref<WebGLGameNotification> notification) { NotificationReceived(notification); }

    std::shared_ptr<IWebGlNotificationsPlatformDelegates> _delegates;
};

class WsaNotificationsPlatform : public DelegatedNotificationsPlatform { // of the Windows Store
public:
    class IWsaNotificationsPlatformDelegates {
    public:
        virtual ~IWsaNotificationsPlatformDelegates() = default;
        virtual void RegisterForRemotePushes(Callback<void(std::string)> callback) = 0;
        virtual void ScheduleAllNotifications(const std::vector<Ref<WsaGameNotification>>& notifications) = 0;
        virtual void ScheduleNotification(const Ref<WsaGameNotification>& notification) = 0;
        virtual void CancelAllScheduledNotifications() = 0;
    };
    explicit WsaNotificationsPlatform(std::shared_ptr<IWsaNotificationsPlatformDelegates> delegates);

    Ref<IGameNotification> CreateNotification() override { return New<WsaGameNotification>(); }
    void ScheduleNotification(const Ref<IGameNotification>& notification) override; // ignores those of other platforms
    void ScheduleAllNotifications(const GameNotifications& notifications) override;
    void DismissAllDisplayedNotifications() override;
    Task<std::string> RegisterForRemotePushes() override; // later calls share the first answer

private:
    void CancelAll() override { _delegates->CancelAllScheduledNotifications(); }

    std::shared_ptr<IWsaNotificationsPlatformDelegates> _delegates;
    std::optional<CompletionSource<std::string>> _token;
};

} // namespace orvanta
