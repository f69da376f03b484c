/*
 * Fetches lists of replays by command center level, keeps them in memory and marks what the player
 * hasn't seen. FetchReplays hands out a list that is still valid or starts the one download, whose
 * answer is filtered, marked, stored and announced through ReplaysFetched. A failed download is
 * announced with a null list. Expiry times, viewed idents and the time of the last look are kept
 * in the preferences, while the lists and their counters live in Attacks.
 */
#include "features/replay/TvHelper.h"

#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/BuildSettingsAsset.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Json.h"
#include "model/rules/RequestHelper.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/TVAttack.h"
#include "ui/forms/UIHelper.h"

namespace orvanta {

static constexpr std::string_view tag = "TvHelper";

std::string TvHelper::NextTVRequestTimestampKey(int32_t ccLevel) {
    // Each level has its own expiry: level 7 uses "next_tv_request_timestamp7".
    return std::string(NextTVRequestTimestamp) + std::to_string(ccLevel);
}

// ---- Lists

const TvHelper::AttackList* TvHelper::ValidList(int32_t ccLevel) const {
    const AttackList* known = Attacks.Find(ccLevel);
    // The expiry second itself is too late: with 500 saved, a list is valid at 499 and not at 500.
    // A missing key reads as 0 and an empty list doesn't count, so both lead to a new request.
    const bool isValid =
        known && !known->empty() && _syncQueue.ServerTimeSec() < _prefs.GetInt(NextTVRequestTimestampKey(ccLevel), 0);
    return isValid ? known : nullptr;
}

// One list is asked for at a time. Another level's waits for it, the same level's is told once.
Task<> TvHelper::FetchReplays(int32_t ccLevel) {
    // After a wait everything is checked again, since another waiter may have gone first. If 6 and
    // 7 wait for level 5 and 6 then starts its download, 7 finds a pending task and waits once
    // more.
    while (true) {
        if (const AttackList* known = ValidList(ccLevel)) {
            zoLog::Debug(tag, "Tv replays already fetched");
            co_return ReplaysFetched(ccLevel, known);
        }
        if (!_downloadReplaysTask.IsPending()) break;
        // Read before the wait, because the next download may overwrite _downloadedLevel by the
        // time this resumes.
        const bool isSameLevel = _downloadedLevel == ccLevel;
        co_await Frame::Until([this] { return !_downloadReplaysTask.IsPending(); });
        // That download has already announced this level, so going round again would announce it
        // twice.
        if (isSameLevel) co_return;
    }
    _downloadedLevel = ccLevel;
    _downloadReplaysTask = Download(ccLevel);
    // The local copy keeps this await on its own download even when the member is given the next
    // one.
    const Task<> running = _downloadReplaysTask;
    co_await running;
}

Task<> TvHelper::Download(int32_t ccLevel) {
    zoLog::Debug(tag, "Fetching TV replays");
    const auto request = New<Dictionary>();
    request->Set("cc_level", ccLevel);
    request->Set("ai_version", Holder::BuildSettings->aiVersion);
    request->Set("min_ai_version", Holder::BuildSettings->minAiVersionSupport);
    try {
        co_await Frame::Next(); // The list finds this download under way, also when it comes at once.
        const auto answer = co_await _requestHelper.RequestRoute("/tv", Json::Write(request));
        if (!answer.Response->IsErrored() && answer.DataString) {
            const Value response = Json::Read(*answer.DataString);
            // Returns early because the parser fires the event itself. An answer that fails or
            // isn't a dictionary goes on to the end, where listeners get null instead of waiting
            // for nothing.
            if (response.AsDictionary()) co_return ParseTVReplaysResponse(*response.AsDictionary());
            zoLog::Debug(tag, "TVResponse is null");
        } else {
            zoLog::Error(
                tag, Format("Error while fetching TV replays for ccLevel {0}: {1}", ccLevel, answer.Response->Error));
        }
    } catch (const std::exception&) {
        zoLog::Error(tag, Format("Error fetching TV replays for ccLevel {0}", ccLevel), std::current_exception());
    }
    ReplaysFetched(ccLevel, nullptr);
}

void TvHelper::ParseTVReplaysResponse(const Dictionary& response) {
    AttackList list;
    ReadField(response["result"], list);
    const int32_t ccLevel = response["cc_level"].ToInt(), lastLook = _prefs.GetInt(TVTimeStampPrefsName, 0);
    // Saved under the level that the answer names, as is the list below.
    _prefs.SetInt(NextTVRequestTimestampKey(ccLevel), response["next"].ToInt());
    // Drops replays older than the lowest supported version; one that equals it stays.
    std::erase_if(list, [](const Ref<TVAttack>& attack) {
        return attack->ai_version < Holder::BuildSettings->minAiVersionSupport;
    });
    const std::vector<std::string> viewed = ViewedIdents();
    for (const Ref<TVAttack>& attack : list) {
        // Integer division clears the last two digits, 1234 to 1200, so codes that differ just
        // there look the same to the sorting.
        attack->heroes = UIHelper::GetSortedHeroes(attack->heroes, [](int32_t code) { return code / 100 * 100; });
        attack->new_attack = attack->battle_started_at > lastLook;
        attack->viewed = std::ranges::count(viewed, attack->ident) > 0;
    }
    // Stored before the event, since listeners get a pointer into Attacks. The next answer for
    // this level replaces what it points to.
    Attacks[ccLevel] = std::move(list);
    ReplaysFetched(ccLevel, Attacks.Find(ccLevel));
}

// ---- What the player has seen

std::vector<std::string> TvHelper::ViewedIdents() const {
    std::vector<std::string> idents;
    if (_prefs.HasKey(ViewedReplayIdentsPrefsName))
        ReadField(Json::Read(_prefs.GetString(ViewedReplayIdentsPrefsName)), idents);
    return idents;
}

void TvHelper::SaveIdent(std::string_view ident) {
    std::vector<std::string> idents = ViewedIdents();
    idents.emplace_back(ident);
    // The oldest ident stands first, so the 51st pushes it out. An ident saved twice takes two
    // places.
    if (idents.size() > SAVED_IDENTS_MAX_COUNT) idents.erase(idents.begin());
    _prefs.SetString(ViewedReplayIdentsPrefsName, Json::Write(WriteField(idents)));
}

void TvHelper::SaveTimestamp() {
    // The event fires inside the download, so a listener that calls this at that moment still
    // finds the task pending. Once the download is over, the saved time stays as it was.
    if (_downloadReplaysTask.IsPending() && Attacks.Count() > 0)
        _prefs.SetInt(TVTimeStampPrefsName, _syncQueue.ServerTimeSec());
}

void TvHelper::ResetNewAttacks() {
    // Clears the marks in memory alone; the next answer sets them again from the saved time of the
    // last look.
    for (auto& [level, list] : Attacks)
        for (const Ref<TVAttack>& attack : list) attack->new_attack = false;
}

int32_t TvHelper::NewAttacksCount() const {
    int64_t count = 0;
    // A replay listed under two levels counts twice.
    for (const auto& [level, list] : Attacks)
        count += std::ranges::count_if(list, [](const auto& attack) { return attack->new_attack; });
    return static_cast<int32_t>(count);
}

TVAttack* TvHelper::FindAttack(std::string_view ident) const {
    // The first match in the order of the levels wins; the same ident in a later list keeps its
    // old counters.
    for (const auto& [level, list] : Attacks)
        for (const Ref<TVAttack>& attack : list)
            if (attack->ident == ident) return attack.get();
    return nullptr;
}

void TvHelper::IncreaseViewCount(std::string_view ident) {
    TVAttack* attack = FindAttack(ident);
    if (!attack) return;
    // Changes just the record in memory. SaveIdent is what keeps the mark for lists that come
    // later.
    attack->viewed = true;
    ++attack->view_count;
}

void TvHelper::IncreaseSharingReplayCount(std::string_view ident) {
    if (TVAttack* attack = FindAttack(ident)) ++attack->sharing_count;
}

} // namespace orvanta
