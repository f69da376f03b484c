/*
 * Asks for the player's goals in partner games and keeps the last good answer for each game in
 * _data. Connect starts ConnectRoutine, which stores the status and raises ConnectEvent, or drops
 * the status and leaves a retry to Reconnect; that one comes back through Connect. In maintenance
 * the games' own servers are asked one after another until one has an open goal, and that game
 * becomes _gameRecipient. Requests and waits hang on the token of _life.
 */
#include "features/events/DeepIntegrationHelper.h"

#include "config/Feature.h"
#include "config/GlobalConstants.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/StartSettings.h"
#include "engine/base/Container.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Time.h"
#include "engine/base/text/DictionaryConverter.h"
#include "engine/base/text/Uri.h"
#include "engine/outside/WebRequest.h"
#include "platform/links/LaunchOptions.h"

namespace orvanta {

static constexpr float secondsUntilReconnect = 60;

static std::string ServerOf(std::string_view game) {
    return StartSettings::Text(Format("partner_{0}_{1}", Feature::TestServer() ? "test_server" : "server", game));
}

// The last parameter changes its meaning with the server asked. Our server is told which partner
// game is meant; a partner's server, asked directly in maintenance, is told the name of our game.
static std::string StatusAddress(const std::string& locale, const std::string& uid, const std::string& game,
                                 bool maintenance) {
    const std::string query = Format("?locale={0}&uid={1}&game=", Uri::Escape(locale), Uri::Escape(uid));
    if (!maintenance)
        return StaticDependenciesHolder::LaunchOptions->ServerUrl() + "/external_game_status_request" + query +
               Uri::Escape(game);
    return ServerOf(game) + "/external_game_status_request_direct" + query +
           std::string(GlobalConstants::GAME_NAME_SMALL);
}

static Ref<DeepIntegrationHelper::IntegrationStatusData> ReadStatus(const std::string& text) {
    const Ref<Dictionary> record = DictionaryConverter::ReadJson(text);
    auto status = New<DeepIntegrationHelper::IntegrationStatusData>();
    status->Name = DictionaryUtils::GetStringOrEmpty(record.get(), "Name");
    status->Status = DictionaryUtils::GetStringOrEmpty(record.get(), "Status");
    for (int32_t number = 1; number <= 3; ++number) {
        // An absent goal is skipped, so a position in Goals does not tell its number: with Goal1
        // and Goal3 written there are two entries, and their `goal` fields still say "goal_1" and
        // "goal_3".
        const Dictionary* written = (*record)[Format("Goal{0}", number)].AsDictionary();
        if (!written) continue;
        DeepIntegrationGoal& goal = *status->Goals.emplace_back(New<DeepIntegrationGoal>());
        goal.name = DictionaryUtils::GetStringOrEmpty(written, "name");
        goal.status = DictionaryUtils::GetIntOrDefault(written, "status", 0);
        goal.reward = DictionaryUtils::GetIntOrDefault(written, "reward", 0);
        goal.goal = Format("goal_{0}", number);
    }
    return status;
}

Ref<DeepIntegrationHelper::IntegrationStatusData>
DeepIntegrationHelper::GetIntegrationStatusData(const std::string& game) const {
    const auto found = _data.find(game);
    return found == _data.end() ? nullptr : found->second;
}

void DeepIntegrationHelper::Connect(const std::string& locale, const std::string& uid, const std::string& game,
                                    bool maintenance) {
    // Data that is already here raises the event at once, without another request.
    if (DataDownloadedForGame(game)) return ConnectEvent(game);
    ConnectRoutine(locale, uid, game, maintenance).Forget();
}

Task<bool> DeepIntegrationHelper::ConnectRoutine(std::string locale, std::string uid, std::string game,
                                                 bool maintenance) {
    const CancellationToken life = _life.Token();
    // One handler logs both steps, so this text is changed once the answer has arrived and only
    // reading it can still fail.
    const char* failure = "Error while pinging integration url: ";
    Ref<IntegrationStatusData> status;
    try {
        WebRequest request("GET", StatusAddress(locale, uid, game, maintenance));
        co_await request.SendOrThrow(life);
        zoLog::Debug(this, "Connect data: " + request.Text());
        failure = "Error while getting game status: Deserialize error. ";
        status = ReadStatus(request.Text());
    } catch (const CancelledError&) {
        // Cancelling is passed on before the general handler, so it is not logged as an error and
        // starts no retry.
        throw;
    } catch (const std::exception& error) {
        zoLog::Error(this, std::string(failure) + error.what());
    }
    if (!status) {
        // The old status goes too, so GetIntegrationStatusData gives null instead of an outdated
        // answer. In maintenance no retry is planned, as the caller moves on to the next game.
        _data.erase(game);
        if (!maintenance) Reconnect(locale, uid, game).Forget();
        co_return false;
    }
    _data[game] = status;
    ConnectEvent(game);
    co_return true;
}

// Each opening of the map asks anew, but only one retry waits for each game.
Task<> DeepIntegrationHelper::Reconnect(std::string locale, std::string uid, std::string game) {
    if (!_retrying.insert(game).second) co_return;
    const float due = Time::Real() + secondsUntilReconnect;
    co_await Frame::Until([due] { return Time::Real() >= due; }, _life.Token());
    // Must come before Connect: if the new attempt failed while the game was still in the set,
    // Reconnect would return at once and the retries would end.
    _retrying.erase(game);
    Connect(locale, uid, game, /*maintenance=*/false);
}

Task<bool> DeepIntegrationHelper::ConnectInMaintenance(std::string locale, std::string uid) {
    for (const std::string_view code : games) {
        // Our own game and games without a configured server are passed over.
        if (code == GlobalConstants::GAME_NAME_SMALL || ServerOf(code).empty()) continue;
        const std::string game(code);
        zoLog::Debug(this, "Try to connect to game: " + game);
        if (!co_await ConnectRoutine(locale, uid, game, /*maintenance=*/true)) {
            zoLog::Debug(this, "Connection error to game: " + game);
            continue;
        }
        // A goal written without a status has 0 and so counts as open, like one that is not
        // complete.
        const auto isOpen = [](const Ref<DeepIntegrationGoal>& goal) {
            return goal->status < DeepIntegrationGoal::GOAL_STATUS_NOT_REWARDED;
        };
        const Ref<IntegrationStatusData> status = GetIntegrationStatusData(game);
        // An answer alone is not enough: a game whose goals are all done, or that lists none, is
        // passed over for the next one. Its status stays in _data.
        if (!status || std::ranges::none_of(status->Goals, isOpen)) continue;
        _gameRecipient = game;
        zoLog::Debug(this, "Connected to game: " + game);
        co_return true;
    }
    co_return false;
}

static const RegisteredService<DeepIntegrationHelper> service;

} // namespace orvanta
