#pragma once

#include "engine/base/Log.h"
#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Task.h"
#include "net/messages/StatisticsMessages.h"
#include "platform/statistics/Stat.h"

namespace orvanta {

class AttributionService;
class BuildSettingsAsset;
class HalvexGame;
class HalvexSafeHub;
class LaunchOptions;
class RequestHelper;
class SocialNetwork;
class UIDHelper;
class UserInfo;

// The only way out for statistics. Their flags say where to: at once to the game server, or with the next batch to the
// realtime hub, one a second while it is connected; to the attribution service and the social network besides. What
// failed on its way is gone: nothing is worth sending twice.
class StatSenderTransport {
public:
    struct HttpStatSinkRequest {
        std::string Uid, Platform;
        int32_t Build = 0;
        std::vector<Stat> Stats;
        Value ToJson() const;
    };
    struct CollectedStats {
        std::vector<Stat> Stats;
        std::vector<Halvex::GenericEvent> GenericEvents;
    };

    inline static bool DisableStats = false; // while battles are simulated: new ones are dropped

    StatSenderTransport(BuildSettingsAsset& buildSettingsAsset, LaunchOptions& launchOptions,
                        RequestHelper& requestHelper, UserInfo& userInfo, UIDHelper& uidHelper,
                        LoggerOf<StatSenderTransport>& logger, HalvexSafeHub& halvexSafeHub, HalvexGame& halvexGame,
                        AttributionService& attribution, SocialNetwork& socialNetwork);
    ~StatSenderTransport();

    void SendOne(const Stat& stat) { SendMany({stat}); }
    void SendMany(const std::vector<Stat>& stats);
    void AddGenericEvent(Halvex::GenericEvent event); // also while statistics are off

    void SendOneToHttpSink(const Stat& stat) { SendManyToHttpSink({stat}, ""); }
    void SendManyToHttpSink(const std::vector<Stat>& stats, std::string_view uid); // "" = GetStatsUid
    void SendCollectedToHttpSink();
    Task<> SendToHttpSink(HttpStatSinkRequest request); // never fails
    void SendToAppsFlyer(const Stat& stat);
    void SendToFacebook(const Stat& stat);

    std::string GetStatsUid(); // the player's id; the device's before he has one
    void ClearCollectedStats();
    CollectedStats GetAndClearCollectedStats();

private:
    Task<> StartHalvexSender();
    void SendBatch();

    BuildSettingsAsset& _buildSettingsAsset;
    LaunchOptions& _launchOptions;
    RequestHelper& _requestHelper;
    UserInfo& _userInfo;
    UIDHelper& _uidHelper;
    Logger& _logger;
    HalvexSafeHub& _halvexSafeHub;
    HalvexGame& _halvexGame;
    AttributionService& _attribution;
    SocialNetwork& _socialNetwork;
    std::vector<Stat> _halvexSinkRepository;
    std::vector<Halvex::GenericEvent> _halvexGenericEvents;
    const CancellationSource _life = CancellationSource::Create();
};

} // namespace orvanta
