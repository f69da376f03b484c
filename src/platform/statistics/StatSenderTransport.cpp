/*
 * Sorts stats by their flags, keeps those for the hub in a queue and sends the others to the game
 * server over HTTP. A loop started by the constructor empties the queues into a hub request about
 * once a second, as long as there is a connection. Both the loop and the HTTP requests are
 * coroutines that may wake up after this object is gone. They therefore hold their own copy of the
 * cancellation token and ask it before touching a member, and the destructor cancels it.
 */
#include "platform/statistics/StatSenderTransport.h"

#include "config/Feature.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/Container.h"
#include "engine/base/Error.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Json.h"
#include "engine/base/text/Strings.h"
#include "engine/outside/Accounts.h"
#include "engine/outside/Analytics.h"
#include "model/rules/RequestHelper.h"
#include "net/hub/HalvexGame.h"
#include "net/hub/HalvexSafeHub.h"
#include "net/hub/IHalvexConnection.h"
#include "platform/account/UIDHelper.h"
#include "platform/account/UserInfo.h"
#include "platform/links/LaunchOptions.h"

namespace orvanta {

StatSenderTransport::StatSenderTransport(BuildSettingsAsset& buildSettingsAsset, LaunchOptions& launchOptions,
                                         RequestHelper& requestHelper, UserInfo& userInfo, UIDHelper& uidHelper,
                                         LoggerOf<StatSenderTransport>& logger, HalvexSafeHub& halvexSafeHub,
                                         HalvexGame& halvexGame, AttributionService& attribution,
                                         SocialNetwork& socialNetwork)
    : _buildSettingsAsset(buildSettingsAsset)
    , _launchOptions(launchOptions)
    , _requestHelper(requestHelper)
    , _userInfo(userInfo)
    , _uidHelper(uidHelper)
    , _logger(logger)
    , _halvexSafeHub(halvexSafeHub)
    , _halvexGame(halvexGame)
    , _attribution(attribution)
    , _socialNetwork(socialNetwork) {
    // Started in the body, when all members exist: the loop needs _life from its first step.
    StartHalvexSender().Forget();
}

StatSenderTransport::~StatSenderTransport() {
    // Ends the sending loop and tells requests still under way not to touch this object again.
    _life.Cancel();
}

// Each stat takes exactly one of two ways, the HTTP request or the hub queue. The outside services
// come on top: a stat with the flags Appsflyer and Facebook waits for the hub and is told to both
// at once.
void StatSenderTransport::SendMany(const std::vector<Stat>& stats) {
    if (DisableStats) return;
    std::vector<Stat> immediate;
    for (const Stat& stat : stats) {
        (stat.Has(StatFlag::HttpSync) ? immediate : _halvexSinkRepository).push_back(stat);
        if (stat.Has(StatFlag::Appsflyer)) SendToAppsFlyer(stat);
        if (stat.Has(StatFlag::Facebook)) SendToFacebook(stat);
    }
    // One request for all immediate stats of this call.
    if (!immediate.empty()) SendManyToHttpSink(immediate, "");
}

void StatSenderTransport::AddGenericEvent(Halvex::GenericEvent event) {
    _halvexGenericEvents.push_back(std::move(event));
}

std::string StatSenderTransport::GetStatsUid() {
    // Empty as long as the player has no id.
    const std::string& uid = _userInfo.uniqueIdentifier();
    return uid.empty() ? _uidHelper.ODIN2() : uid;
}

void StatSenderTransport::ClearCollectedStats() {
    GetAndClearCollectedStats();
}

StatSenderTransport::CollectedStats StatSenderTransport::GetAndClearCollectedStats() {
    // The exchange leaves both queues empty and ready for new entries, so nothing can go out in
    // two batches.
    return {std::exchange(_halvexSinkRepository, {}), std::exchange(_halvexGenericEvents, {})};
}

// To the realtime hub

static Halvex::SectionedEvent SectionedEventOf(const Stat& stat) {
    // Flags and Parameters are not passed on. The stat's own DateTime is, because the batch leaves
    // later than the stat was made.
    return {stat.Section, stat.Type, stat.Subtype, stat.Name, stat.Value, stat.Data, stat.DateTime};
}

// The program may end while this waits: then nothing of this object is there any more.
Task<> StatSenderTransport::StartHalvexSender() {
    // Both count seconds of the game.
    constexpr float pause = 1, pauseAfterError = 10;
    // Copied into the coroutine, since _life goes away with the object.
    const CancellationToken life = _life.Token();
    float wait = pause;
    // The wait comes back true when it was cancelled, and the loop ends before any member is used.
    while (!co_await Frame::Delay(wait, TimeKind::Game, life).Quietly()) {
        // Set back each round, so one error lengthens one pause only: 1 + 10 = 11 seconds, then 1
        // again.
        wait = pause;
        try {
            SendBatch();
        } catch (...) {
            _logger.Write(LogLevel::Error, "Error while sending stats to halvex", std::current_exception());
            wait += pauseAfterError;
        }
    }
}

void StatSenderTransport::SendBatch() {
    const IHalvexConnection* connection = _halvexGame.Connection();
    // One that is closing has no hub any more: the call would open another.
    if (!connection || !connection->Hub() || connection->State.Get() != ConnectionState::Connected) return;
    // Taken only after the checks above. Without a connection the stats stay in the queue for a
    // later round.
    CollectedStats collected = GetAndClearCollectedStats();
    Halvex::SendStatisticsRequest request;
    std::ranges::transform(collected.Stats, std::back_inserter(*request.SectionedEvents), &SectionedEventOf);
    request.GenericEvents = std::move(collected.GenericEvents);
    // The answer is not awaited, so the loop's longer pause follows only what is thrown up to this
    // point.
    _halvexSafeHub.SendStatistics(std::move(request), {}).Forget();
}

// To the game server

Value StatSenderTransport::HttpStatSinkRequest::ToJson() const {
    const auto stats = New<List>();
    for (const Stat& stat : Stats) stats->Add(stat.ToJson());
    return New<Dictionary>(std::initializer_list<std::pair<std::string_view, Value>>{
        {"uid", Uid}, {"platform", Platform}, {"build", Build}, {"stats", stats}});
}

// Players send their logs to the support: who they are and what device they have stays out.
static std::string WithoutPersonalData(StatSenderTransport::HttpStatSinkRequest request) {
    // The request was passed by value, so the stars replace the text in a copy and the real one is
    // sent unchanged.
    request.Uid = "***";
    for (Stat& stat : request.Stats) {
        // Absent data stays absent, so the log still shows which stats carried some.
        if (stat.Data) stat.Data = "***";
    }
    return Json::Write(request.ToJson());
}

void StatSenderTransport::SendManyToHttpSink(const std::vector<Stat>& stats, std::string_view uid) {
    if (DisableStats) return;
    // The id is settled now: a player id that arrives while the request is under way does not
    // change it.
    SendToHttpSink({uid.empty() ? GetStatsUid() : std::string(uid), NameOf(PlatformHelper::currentPlatform()),
                    _buildSettingsAsset.versionNumber, stats})
        .Forget();
}

void StatSenderTransport::SendCollectedToHttpSink() {
    // Asked here as well as in SendManyToHttpSink, because by then the queue would already be
    // emptied. Waiting generic events are taken out too and not sent, as this request carries
    // stats only.
    if (!DisableStats) SendManyToHttpSink(GetAndClearCollectedStats().Stats, "");
}

// Takes the request by value: it has to live across the wait, when the caller has long returned.
Task<> StatSenderTransport::SendToHttpSink(HttpStatSinkRequest request) {
    const CancellationToken life = _life.Token();
    try {
        _logger.Write(LogLevel::Debug, nullptr, "Stat request ({0}):\n{1}", _launchOptions.ServerUrl(),
                      WithoutPersonalData(request));
        const auto [response, text] =
            co_await _requestHelper.RequestRoute("/stats", Json::Write(request.ToJson())).With(life);
        // The program ends, and nothing of this object is there any more.
        if (life.IsCancelled()) co_return;
        // An error the server or network reports arrives in the response and not as an exception,
        // so it is logged here.
        if (response->IsErrored()) {
            _logger.Write(LogLevel::Error, nullptr, "Error while sending stat: {0}; {1}", response->Error,
                          text.value_or(""));
        } else {
            _logger.Write(LogLevel::Debug, nullptr, "Stat Response:\n{0}", text.value_or(""));
        }
    } catch (...) {
        // The logger is reached through this object, so after cancellation even an error is passed
        // over in silence.
        if (life.IsCancelled()) co_return;
        _logger.Write(LogLevel::Error, "Error sending immediate stats", std::current_exception());
    }
}

// To outside services

void StatSenderTransport::SendToAppsFlyer(const Stat& stat) {
    // Events from a test server are kept out of attribution. DisableStats is asked again because
    // this method can be called directly.
    if (DisableStats || Feature::TestServer()) return;
    const auto path = New<Dictionary>();
    const auto add = [&](std::string_view key, const Stat::Text& text) {
        // An absent part is sent as a null value, so the three keys are there in every event.
        path->Set(key, text ? Value(*text) : Value());
    };
    add("section", stat.Section);
    add("type", stat.Type);
    add("subtype", stat.Subtype);
    _attribution.LogEvent(stat.Name.value_or(""), *path);
}

void StatSenderTransport::SendToFacebook(const Stat& stat) {
    // Nothing is kept for later: what happens before the network is ready is not told to it.
    if (!_socialNetwork.IsInitialized()) {
        _logger.Write(LogLevel::Trace, "Facebook not initialized. Skipping. This is expected");
        return;
    }
    std::vector<std::string> words;
    for (const Stat::Text& word : {stat.Section, stat.Type, stat.Subtype, stat.Name}) {
        // Absent and empty parts are left out, so no doubled underscores appear: "townhall", "7"
        // and two blanks give "townhall_7".
        if (word && !word->empty()) words.push_back(*word);
    }
    // A value of 0 means no sum at all, not a sum of zero.
    const auto toSum = stat.Value != 0 ? std::optional(static_cast<float>(stat.Value)) : std::nullopt;
    _socialNetwork.LogAppEvent(Strings::Join("_", words), toSum, stat.Parameters);
}

static const RegisteredService<StatSenderTransport> service;

} // namespace orvanta
