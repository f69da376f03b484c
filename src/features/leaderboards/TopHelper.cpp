/*
 * Downloads leaderboards from the realtime hub and from a web server, and keeps the last answers
 * in the public fields that callers read once the awaited task is done. A public getter goes
 * through WaitOrStart to a download method, which returns at once while the stored answer is still
 * valid by server time. Answers of the hub are stored by Keep; those of the web server come
 * through Fetch as a dictionary and are read into the records. The points that arrive with the
 * players' top also feed TopCurve, from which a place is estimated for a given fame. The remaining
 * methods rank lists and find the player in them by name.
 */
#include "features/leaderboards/TopHelper.h"

#include "config/ConfigConstants.h"
#include "config/ConfigLoader.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Feature.h"
#include "core/io/ProtocolCryptAsyncHelper.h"
#include "core/log/LogManager.h"
#include "core/log/zoLog.h"
#include "core/values/DateTimeUtils.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/DictionaryConverter.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Strings.h"
#include "net/hub/HalvexSafeHub.h"
#include "platform/account/UserInfo.h"
#include "platform/links/LaunchOptions.h"
#include "sync/queue/SyncQueue.h"
#include "ui/leaderboards/TopPlayersItem.h"

namespace orvanta {

static constexpr std::string_view tag = "TopHelper";

// The services are kept as references, so they must outlive this object. The plain HTTP transport
// is handed over to the compressing one, which owns it from then on.
TopHelper::TopHelper(SyncQueue& syncQueue, ConfigLoader& configLoader, ConfigQueryHelpers& configs,
                     LaunchOptions& options, UserInfo& userInfo, HalvexSafeHub& hub, ICompressHelper& compress,
                     ProtocolCryptAsyncHelper& cipher)
    : _syncQueue(syncQueue)
    , _configLoader(configLoader)
    , _configs(configs)
    , _options(options)
    , _userInfo(userInfo)
    , _hub(hub)
    , _compressedSecureHttpTransport(LogManager::GetLogger(tag), compress, cipher,
                                     std::make_unique<BaseHttpTransport>(LogManager::GetLogger(tag))) {}

// ---- One request of a kind at a time

Task<> TopHelper::WaitOrStart(Task<>& slot, std::function<Task<>()> download) {
    // Whoever comes while a download runs starts nothing: he waits until the slot is no longer
    // pending and then reads what that download has left. Only the state of the slot is looked at,
    // so an exception of the running task isn't passed on to him.
    if (slot.IsPending()) {
        co_await Frame::Until([&slot] { return !slot.IsPending(); });
        co_return;
    }
    slot = download();
    // The wait is on a copy, because the slot is a shared member that a later call may assign
    // anew.
    const Task<> running = slot;
    co_await running;
}

Task<> TopHelper::GetTopUsers() {
    zoLog::Trace(tag, "Requesting players top");
    return WaitOrStart(_topDownloadTask, [this] { return DownloadTopUsers(); });
}

Task<> TopHelper::GetSquadsTop() {
    zoLog::Trace(tag, "Requesting top squads");
    return WaitOrStart(_squadsDownloadTask, [this] { return DownloadTopSquads(); });
}

Task<> TopHelper::GetSquadsChallengeInfo() {
    zoLog::Trace(tag, "Requesting top squads challenge info");
    return WaitOrStart(_squadsChallengeInfoDownloadTask, [this] { return DownloadSquadsChallengeInfo(); });
}

Task<> TopHelper::GetTop(Callback<void()> callback) {
    zoLog::Trace(tag, "Requesting players top");
    co_await WaitOrStart(_topDownloadTask, [this] { return DownloadTopPlayers(); });
    callback();
}

Task<> TopHelper::GetTournamentTops(RequestParams params, Callback<void()> callback) {
    co_await WaitOrStart(_tournamentTopsDownloadTask, [this, params] { return DownloadTournamentTopSquads(params); });
    callback();
}

// ---- From the realtime server

template <class Response>
static void Keep(const HalvexSafeHubResult<Response>& result, std::optional<Response>& place, const std::string& what) {
    // Only the second branch assigns the place. After an error an expired answer may therefore
    // still stand there, and the next call asks again because validity goes by time.
    result.Visit([&](const std::exception_ptr& error) { zoLog::Error(tag, "Error downloading " + what, error); },
                 [&](const Response& response) {
                     zoLog::Info(tag, "Successfully downloaded " + what);
                     place = response;
                 });
}

Task<> TopHelper::DownloadTopUsers() {
    // The second of expiry still counts as valid: with an expiry at 1000 the answer is kept at
    // 1000 and asked for again at 1001. An answer without its list isn't valid at any time.
    const bool isValid =
        TopUsersResponse && TopUsersResponse->TopUsers &&
        DateTimeUtils::ConvertToTimestamp(TopUsersResponse->CacheExpireAt) >= _syncQueue.ServerTimeSec();
    if (!isValid) Keep(co_await _hub.TopUsers({}), TopUsersResponse, "top players");
}

Task<> TopHelper::DownloadTopSquads() {
    const bool isValid = TopSquadsResponse && DateTimeUtils::ConvertToTimestamp(TopSquadsResponse->CacheExpireAt) >=
                                                  _syncQueue.ServerTimeSec();
    if (!isValid) Keep(co_await _hub.TopSquads({}), TopSquadsResponse, "top squads");
}

Task<> TopHelper::DownloadSquadsChallengeInfo() {
    const auto& known = SquadChallengeResponse;
    // The end is worked out from the start and the length of the challenge, and is itself outside:
    // started at 1000 with 600 seconds, the answer is kept up to 1599 and renewed from 1600.
    const bool isValid =
        known && _syncQueue.ServerTimeSec() < DateTimeUtils::ConvertToTimestamp(known->StartedAt + known->TotalTime);
    if (!isValid) Keep(co_await _hub.SquadChallengeStatus({}), SquadChallengeResponse, "top squads challenge info");
}

// ---- From the web server of the tops

std::string TopHelper::GetTopUrl() const {
    // An address that is absent, not a text or empty gives way to the general server. The value
    // stays in a local while the pointer got from it is in use.
    const Value url = _configLoader.Value({"top_server", Feature::EnvWithBeta(), "url"});
    const std::string* address = url.AsText();
    return address && !address->empty() ? *address : _options.ServerUrl();
}

std::string TopHelper::RequestParams::GetTournamentTopUrl(std::string_view server) const {
    // Squad, user and count are added only when set. The user id is escaped because a space or an
    // ampersand in it would break the query.
    std::string url = Format("{0}/get_tournament_tops?tournament_id={1}", server, tournamentId);
    if (squad_id > 0) url += "&squad_id=" + std::to_string(squad_id);
    if (!uid.empty()) url += "&uid=" + Uri::Escape(uid);
    if (count > 0) url += "&count=" + std::to_string(count);
    return url;
}

// Both texts are taken by value, so the coroutine owns them across the wait. Standard exceptions
// of sending and reading end here in the log, and callers need to check only for null.
Task<Ref<Dictionary>> TopHelper::Fetch(std::string url, std::string what) {
    const auto request = New<HttpRequest>(Uri(url), std::nullopt);
    request->HttpVerb = "GET";
    try {
        const Ref<HttpResponse> response = co_await _compressedSecureHttpTransport.SendHttpRequest(request);
        if (const auto& data = response->Data; data && !response->IsErrored())
            co_return DictionaryConverter::ReadJson({reinterpret_cast<const char*>(data->data()), data->size()});
        zoLog::Error(tag, "Error while getting " + what +
                              ": Decompress error, top data: " + (response->IsErrored() ? response->Error : "none"));
    } catch (const std::exception&) {
        zoLog::Error(tag, "Error while getting " + what + ":", std::current_exception());
    }
    co_return nullptr;
}

Task<> TopHelper::DownloadTopPlayers() {
    if (TopPlayers && !TopPlayers->top100.empty() && TopPlayers->next >= _syncQueue.ServerTimeSec()) co_return;
    // Top and curve are emptied together before the wait, so that no place is estimated from old
    // points meanwhile. After a failure CreateTopCurve finds no top and leaves the curve empty.
    TopPlayers = {};
    TopCurve = {};
    const std::string url = GetTopUrl() + "/get_topg_v2?uid=" + Uri::Escape(_userInfo.uniqueIdentifier());
    if (const Ref<Dictionary> answer = co_await Fetch(url, "top")) ReadFields(*answer, TopPlayers.emplace());
    CreateTopCurve();
}

Task<> TopHelper::DownloadTournamentTopSquads(RequestParams params) {
    // An answer that brought only an error has no data, so it isn't valid and the next call asks
    // again.
    const bool isValid =
        TournamentTops && TournamentTops->data && TournamentTops->data->next >= _syncQueue.ServerTimeSec();
    if (isValid && !params.force) co_return;
    TournamentTops = {};
    const Ref<Dictionary> answer = co_await Fetch(params.GetTournamentTopUrl(GetTopUrl()), "tournament tops");
    if (answer) ReadFields(*answer, TournamentTops.emplace());
    if (answer && !TournamentTops->data) zoLog::Warn(tag, "TournamentTops?.data is null");
}

// ---- Places

void TopHelper::CreateTopCurve() {
    TopCurve = {};
    if (!TopPlayers) return;
    for (const tops::TopPoint& point : TopPlayers->top_points)
        TopCurve.AddKey(static_cast<float>(point.fame), static_cast<float>(point.place));
}

// Below the last key the place is raised by one and cut to a whole number: 300.4 on the curve
// gives 301. From the last key on it is lowered by one, so 100 gives 99, unless the fame isn't
// above the first key either, as with a single key.
int32_t TopHelper::EvaluatePlaceOnTopCurve(int32_t fame) const {
    if (TopCurve.IsEmpty()) return -1;
    const auto at = static_cast<float>(fame);
    const float place = TopCurve.Evaluate(at);
    if (at < TopCurve.Keys().back().Time) return static_cast<int32_t>(place + 1);
    return static_cast<int32_t>(at > TopCurve.Keys().front().Time ? place - 1 : place);
}

int32_t TopHelper::SortTopPlayersItemsByFameAndGetMyIndex(std::vector<Ref<TopPlayersItem>>& listForSort,
                                                          int32_t startRank) const {
    using Row = Ref<TopPlayersItem>;
    // A start of 0 means the same as 1. The list is sorted twice, by old fame for OldPosition and
    // then by present fame for Rank, and that order matters because callers get it back sorted by
    // rank. Equal fame is settled by the name in lower case. The result is an index, not a rank:
    // from start 50, the player in the third row has rank 52 and the result is 2.
    const int32_t first = startRank == 0 ? 1 : startRank;
    const auto sortBy = [&](int32_t TopPlayersItem::*fame) {
        std::ranges::sort(listForSort, [&](const Row& a, const Row& b) {
            if (a.get()->*fame != b.get()->*fame) return a.get()->*fame > b.get()->*fame;
            return Strings::Lower(a->PlayerName) < Strings::Lower(b->PlayerName);
        });
    };
    sortBy(&TopPlayersItem::OldFame);
    int32_t place = first;
    for (const Row& row : listForSort) row->OldPosition = place++;
    sortBy(&TopPlayersItem::Fame);
    place = first;
    int32_t mine = -1;
    for (const Row& row : listForSort) {
        row->Rank = place++;
        row->PositionChange = row->OldPosition - row->Rank;
        if (row->PlayerName == _userInfo.userName()) mine = row->Rank - first;
    }
    return mine;
}

int32_t TopHelper::FindMyIndexInTop(const std::vector<TopData>& top) const {
    const auto found = std::ranges::find(top, _userInfo.userName(), &TopData::name);
    return found == top.end() ? -1 : static_cast<int32_t>(found - top.begin());
}

// The change is the old place minus the new one, so a move from 5 to 3 gives 2, which is Up.
PositionChangeStatus TopHelper::GetPositionChangeStatus(int32_t positionChange) {
    if (positionChange == 0) return PositionChangeStatus::Neutral;
    return positionChange > 0 ? PositionChangeStatus::Up : PositionChangeStatus::Down;
}

// The bound itself counts as elite. Without a configured MinForMultiply the constant is used.
bool TopHelper::IsEliteFameValue(int32_t fame) const {
    return fame >= ConfigLoader::GetValueFromConfigWithDefault<int32_t>(_configs.GetProfileSeasonFameData(),
                                                                        "MinForMultiply",
                                                                        ConfigConstants::elite_trophy_bound_value);
}

} // namespace orvanta
