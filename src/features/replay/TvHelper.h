#pragma once

#include "engine/base/Event.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Value.h"
#include "engine/base/tasks/Task.h"
#include "sync/records/TVAttack.h"

namespace orvanta {

class PlayerPrefsManager;
class RequestHelper;
class SyncQueue;

// The battles that are worth watching, one list for each level of the command center. A list is asked for again when it
// has expired.
class TvHelper {
public:
    using AttackList = std::vector<Ref<TVAttack>>;
    static constexpr int32_t SAVED_IDENTS_MAX_COUNT = 50;
    static constexpr std::string_view ViewedReplayIdentsPrefsName = "viewed_replay_idents",
                                      TVTimeStampPrefsName = "tv_timestamp",
                                      NextTVRequestTimestamp = "next_tv_request_timestamp";

    TvHelper(SyncQueue& syncQueue, RequestHelper& requestHelper, PlayerPrefsManager& prefs)
        : _syncQueue(syncQueue)
        , _requestHelper(requestHelper)
        , _prefs(prefs) {}

    inline static Event<int32_t, const AttackList*> ReplaysFetched; // a level and its list; none: that has failed
    OrderedMap<int32_t, AttackList> Attacks;

    Task<> FetchReplays(int32_t ccLevel);
    void SaveIdent(std::string_view ident); // the player has opened this replay
    void SaveTimestamp();                   // he looks at a list that has just come
    void ResetNewAttacks();
    int32_t NewAttacksCount() const;
    void IncreaseViewCount(std::string_view ident);
    void IncreaseSharingReplayCount(std::string_view ident);
    static std::string NextTVRequestTimestampKey(int32_t ccLevel);

private:
    TVAttack* FindAttack(std::string_view ident) const;
    const AttackList* ValidList(int32_t ccLevel) const;
    Task<> Download(int32_t ccLevel);
    void ParseTVReplaysResponse(const Dictionary& response);
    std::vector<std::string> ViewedIdents() const;

    SyncQueue& _syncQueue;
    RequestHelper& _requestHelper;
    PlayerPrefsManager& _prefs;
    Task<> _downloadReplaysTask;
    int32_t _downloadedLevel = 0; // by that task
};

} // namespace orvanta
