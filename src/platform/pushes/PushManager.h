#pragma once

#include "engine/base/Event.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/tasks/Task.h"
#include "platform/pushes/IGameNotification.h"

namespace orvanta {

class GameNotificationsManager;

// Reminds the player while the game is not in front. Each time it leaves the front, everything that was planned is
// thrown away and planned anew from the player's own world, the configuration, and what the rules asked for.
class PushManager {
public:
    static constexpr std::string_view ChannelId = "game_channel0", SilentChannelId = "game_channel_silent0";
    static constexpr int32_t ShieldSecondsToNotify = 1800, MIN_TIME_HARVESTER_PUSH = 600;
    static constexpr int32_t FIRST_NOTICE_PUSH = 86400, SECOND_NOTICE_PUSH = 259200, THIRD_NOTICE_PUSH = 432000,
                             FOURTH_NOTICE_PUSH = 604800, FIFTH_NOTICE_PUSH = 1209600;
    static constexpr int32_t TUTOR_NOT_COMPLETED_NOTIFY = 600, THREE_HOURS = 10800, MIN_TIME_VIDEO_PUSH_SEC = 10800;
    static constexpr int32_t RESOURCES_NEED_TO_BE_COLLECTED_MIN_TIME = 1800;
    static constexpr int32_t RESOURCES_NEED_TO_BE_COLLECTED_LEVEL_PERCENTAGE = 80;

    explicit PushManager(Container& container) : _container(container) {}
    void InitializeManager();

    void ProcessPushes(); // plans all reminders anew; not during battles and replays
    void CancelAllScheduledNotifications();

    // Of the rules' modifiers "register_push" and "reset_push"
    void RegisterPush(const Dictionary& modifierParams);
    void ResetPush(const Dictionary& modifierParams);

    Task<> RegisterForRemotePushes(); // once in a run
    std::string Token;                // "" until the platform has given one; never logged
    inline static Event<const std::string&> PushTokenReceived;
    static void SendSocialTokensGameAction(const std::string& token);

private:
    struct ObjectScan;
    struct HarvesterData { // a storage at the spaceport, and what to say when it is full
        std::string Message, Title;
        int32_t TotalLimitLeft = 0;
    };
    struct ModifierPush {
        Ref<IGameNotification> Notification;
        bool OneTimePush = true;
    };
    using Pushes = std::vector<Ref<IGameNotification>>;

    GameNotificationsManager& Notifications() const;
    static void Guarded(std::string_view what, const std::function<void()>& add); // A failure spoils no other reminder.
    Ref<IGameNotification> Push(int32_t delay, std::string_view text, std::string_view title = {}) const;
    void AddPush(Pushes& pushes, int32_t delay, std::string_view text, std::string_view title = {}) const;
    static std::string CommanderName();

    void AddShieldRunOutNotification(Pushes& pushes) const;
    void AddSpecialDeduvaPush(Pushes& pushes) const;
    void AddTutorialPush(Pushes& pushes) const;
    void AddAsteroidsCampaignPushes(Pushes& pushes) const;
    void AddVideoPush(Pushes& pushes) const;
    void AddRestPointPushes(Pushes& pushes) const;
    void AddArmyPushes(Pushes& pushes, const ObjectScan& scan) const;
    void AddComeBackPushes(Pushes& pushes) const;
    void AddOrvantaPassPushes(Pushes& pushes) const;
    void AddSquadsTournamentsPushes(Pushes& pushes) const;
    void AddMicroPassesPushes(Pushes& pushes) const;
    void AddModifiersPushes(Pushes& pushes);
    void ProcessAndInstallPushes(const Pushes& pushes);
    static void SetSilentChannel(const Pushes& pushes); // At night the phone stays quiet.

    // Of the base's objects (PushManager.Objects.cpp)
    void ScanObjects(ObjectScan& scan);
    void ScanObject(ObjectScan& scan, const std::string& id);
    void AddPiratesPush(ObjectScan& scan, const std::string& id) const;
    void AddHeroPush(ObjectScan& scan, const std::string& id, std::string name) const;
    bool AddResearchPush(ObjectScan& scan, const std::string& id) const; // false: the object is not looked at further
    bool AddRechargePush(ObjectScan& scan, const std::string& id, const Dictionary& item, std::string_view name) const;
    void LookAtCollector(ObjectScan& scan, const std::string& id, const Dictionary& item) const;
    void SetHarvesterData(const std::string& id, const std::string& resource);
    void SetAsteroidData(const std::string& id, const std::string& resource, int32_t resourcePerHour);
    void AddHarvestersPushes(Pushes& pushes);
    void AddHarvesterPush(Pushes& pushes, int32_t time, const HarvesterData& storage) const;

    Container& _container;
    OrderedMap<std::string, std::map<int32_t, int32_t>> _allAsteroidsData; // resource: end of work to units per hour
    OrderedMap<std::string, HarvesterData> _allHarvestersData;             // resource: the storage that waits for it
    OrderedMap<std::string, ModifierPush> _modifiersPushes;
    bool _isRegisteredForRemotePushes = false;
};

} // namespace orvanta
