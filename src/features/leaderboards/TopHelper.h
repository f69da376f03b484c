#pragma once

#include "core/io/HttpTransport.h"
#include "engine/base/Callback.h"
#include "engine/motion/AnimationCurve.h"
#include "features/leaderboards/TopRecords.h"
#include "net/messages/TopMessages.h"

namespace orvanta {

class ConfigLoader;
class ConfigQueryHelpers;
class HalvexSafeHub;
class ICompressHelper;
class LaunchOptions;
class ProtocolCryptAsyncHelper;
class SyncQueue;
class TopPlayersItem;
class UserInfo;

enum class PositionChangeStatus : int32_t { Neutral = 0, Up = 1, Down = 2 };
BOOST_DESCRIBE_ENUM(PositionChangeStatus, Neutral, Up, Down)

// Leaderboards as the servers gave them last. Each kind is asked for again when it has expired, by one request at a
// time, and a failed request leaves what there was, or none where that is said.
class TopHelper {
public:
    using TopData = tops::TopData;
    using TopResponse = tops::TopResponse;
    using TournamentTopsData = tops::TournamentTopsData;
    using TournamentTopsResponse = tops::TournamentTopsResponse;
    struct RequestParams {
        int32_t tournamentId = 0, squad_id = 0; // 0: no squad
        std::string uid;
        int32_t count = 0;  // 0: as many as the server likes
        bool force = false; // also when there is a valid answer
        std::string GetTournamentTopUrl(std::string_view server) const;
    };

    TopHelper(SyncQueue& syncQueue, ConfigLoader& configLoader, ConfigQueryHelpers& configs, LaunchOptions& options,
              UserInfo& userInfo, HalvexSafeHub& hub, ICompressHelper& compress, ProtocolCryptAsyncHelper& cipher);

    std::optional<Halvex::TopUsersResponse> TopUsersResponse;
    std::optional<Halvex::TopSquadsResponse> TopSquadsResponse;
    std::optional<Halvex::SquadChallengeStatusResponse> SquadChallengeResponse;
    std::optional<TopResponse> TopPlayers; // none while it is asked for, and after a failure; so is TournamentTops
    std::optional<TournamentTopsResponse> TournamentTops;
    AnimationCurve TopCurve; // from fame to a place

    Task<> GetTopUsers();
    Task<> GetSquadsTop();
    Task<> GetSquadsChallengeInfo();
    Task<> GetTop(Callback<void()> callback = {});
    Task<> GetTournamentTops(RequestParams params, Callback<void()> callback = {});
    std::string GetTopUrl() const;

    void CreateTopCurve();
    int32_t EvaluatePlaceOnTopCurve(int32_t fame) const; // -1: nobody knows
    // Gives places by fame from `startRank` on, and tells where the player stands in the list, or -1.
    int32_t SortTopPlayersItemsByFameAndGetMyIndex(std::vector<Ref<TopPlayersItem>>& listForSort,
                                                   int32_t startRank) const;
    int32_t FindMyIndexInTop(const std::vector<TopData>& top) const;
    static PositionChangeStatus GetPositionChangeStatus(int32_t positionChange);
    bool IsEliteFameValue(int32_t fame) const;

private:
    static Task<> WaitOrStart(Task<>& slot, std::function<Task<>()> download);
    Task<> DownloadTopUsers();
    Task<> DownloadTopSquads();
    Task<> DownloadSquadsChallengeInfo();
    Task<> DownloadTopPlayers();
    Task<> DownloadTournamentTopSquads(RequestParams params);
    Task<Ref<Dictionary>> Fetch(std::string url, std::string what); // none: it has failed

    SyncQueue& _syncQueue;
    ConfigLoader& _configLoader;
    ConfigQueryHelpers& _configs;
    LaunchOptions& _options;
    UserInfo& _userInfo;
    HalvexSafeHub& _hub;
    CompressedSecureHttpTransport _compressedSecureHttpTransport;
    Task<> _topDownloadTask, _squadsDownloadTask, _squadsChallengeInfoDownloadTask, _tournamentTopsDownloadTask;
};

} // namespace orvanta
