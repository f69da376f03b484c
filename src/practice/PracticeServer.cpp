/*
 * Serves game clients on loopback: configurations, assets and statistics over HTTP, sign-in and
 * the hub's stream over gRPC. The constructor opens the sockets, but sign-ins and requests without
 * a route wait for _isOpen, which Start sets once the rules are read and the features have added
 * their routes. SignIn turns an encrypted id into a token, and Connect takes that token and passes
 * the stream to the hub. From then on Live looks after the game each second until the destructor
 * cancels _life. The routes under /practice/ steer the server itself and stand behind a guard.
 */
#include "practice/PracticeServer.h"

#include "core/log/zoLog.h"
#include "core/settings/StartSettings.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Json.h"
#include "engine/base/text/Strings.h"
#include "engine/outside/Compression.h"
#include "engine/outside/Crypto.h"
#include "net/hub/AesThenHmac.h"
#include "net/messages/NoticeMessages.h"
#include "net/messages/SignInMessages.h"
#include "practice/PracticeLine.h"
#include "practice/PracticePlayer.h"
#include "practice/PracticeSettings.h"
#include "practice/journey/JourneyDoor.h"

namespace orvanta {
namespace {

constexpr int32_t usualWebPort = 8090, usualHubPort = 8091; // the build settings name them, too

// The port of the last run, so that a client which still plays finds the server again; another one when it is taken.
template <class Server> std::unique_ptr<Server> Listen(int32_t port, int32_t usual) {
    // With a saved port of 8123 it tries 8123 and then 0; without one, the usual port and then 0.
    // For 0 the system picks a free port, so a failure there is final and is thrown on. The return
    // after the loop is never reached.
    for (const int32_t wish : {port != 0 ? port : usual, 0}) {
        try {
            return std::make_unique<Server>("127.0.0.1:" + std::to_string(wish));
        } catch (const RpcError&) {
            if (wish == 0) throw;
        }
    }
    return nullptr;
}

std::string AddressOf(const WebServer& server) {
    // Asks the server for its port, as it may not be the one wished for.
    return "http://127.0.0.1:" + std::to_string(server.Port());
}

// Gives 48 hex digits from 24 random bytes. Connect knows a player by this token alone, so it must
// not be guessable.
std::string NewToken() {
    uint8_t random[24];
    FillWithSecureRandom(random);
    return ToHex(random);
}

WebAnswer TextAnswer(int32_t status, std::string_view text) {
    return {status, {{"Content-Type", "application/json"}}, Bytes(text.begin(), text.end())};
}

} // namespace

// The sockets come first, because the catalogue's address needs the real web port. The game is not
// made here: _makeGame only keeps what is needed, and Start calls it.
PracticeServer::PracticeServer(PracticeSettings& settings, const std::string& dataFolder,
                               const std::string& contentFolder, const std::string& situation, bool servesJourneys)
    : _web(Listen<WebServer>(settings.WebPort(), usualWebPort))
    , _calls(Listen<RpcServer>(settings.HubPort(), usualHubPort))
    , _makeGame(
          [=, this] { return std::make_unique<PracticeGame>(AddressOf(*_web), dataFolder, contentFolder, situation); })
    , _catalogue(contentFolder + "/downloads", AddressOf(*_web) + "/assets")
    , _servesJourneys(servesJourneys) {
    // Paths outside /practice/ pass freely. Those inside need both a server that serves journeys
    // and a question that carries the key.
    _web->SetGuard([=](const WebQuestion& question) {
        return !question.Path.starts_with("/practice/") || (servesJourneys && JourneyDoor::HasKey(question));
    });
    // Clients that know the ports may ask before the start. They wait for it.
    _calls->OnUnary("/IAccountService/SignInAsync",
                    [this](Bytes request, const CallHeaders&) { return SignIn(std::move(request)); });
    _calls->OnStream(std::string(GameHubClient::Path), [this](DuplexCall call) { return Connect(std::move(call)); });
    _web->On("/", [this](WebQuestion question) { return AnswerUnknown(std::move(question)); });
    // Saves the ports that were really taken, so that the next run can ask for the same ones.
    settings.SetAddresses(_web->Port(), _calls->Port());
}

// The cancelling comes first and ends Live and those who still wait for the opening. The game is
// saved only after a complete start; the hub exists from early in Start, so it has a check of its
// own.
PracticeServer::~PracticeServer() {
    _life.Cancel();
    if (_isOpen) _game->TrySave(); // how long each player was here
    if (_hub) _hub->Close();
}

// The order matters: the handlers use the game and the hub, so both are made before any route is
// added.
Task<> PracticeServer::Start() {
    _game = _makeGame();
    _game->FollowsClients = _servesJourneys;
    _hub = New<PracticeHub>(*_game);
    // Added before LoadRules, because the server fetches its own rules through this route and
    // would otherwise wait for itself.
    _web->On("/configs/", [this](WebQuestion question) { return Download(std::move(question)); });
    _web->On("/assets/", [this](WebQuestion question) { return DownloadAsset(std::move(question)); });
    _web->On("/stats", [this](WebQuestion question) { return TakeStatistics(std::move(question)); });
    _web->On("/practice/statistics",
             [this](WebQuestion) { return Task<WebAnswer>::Done(TextAnswer(200, _game->Statistics().ToJson())); });
    _web->On("/practice/faults", [this](WebQuestion question) { return SetFaults(std::move(question)); });
    _web->On("/practice/popups", [this](WebQuestion question) { return SetPopups(std::move(question)); });
    _web->On("/practice/clock", [this](WebQuestion question) { return MoveClock(std::move(question)); });
    _web->On("/practice/calendar", [this](WebQuestion) {
        _game->State().Clock.SkipsWeeks = true;
        return Task<WebAnswer>::Done(TextAnswer(200, "{}"));
    });
    _web->On("/practice/chat", [this](WebQuestion question) { return Chat(std::move(question)); });
    _web->On("/practice/cut", [this](WebQuestion question) { return CutLines(std::move(question)); });
    co_await _game->LoadRules();
    // Follows the rules and comes before _isOpen, since whoever waits is let in by that flag and
    // must find the features' routes. Live is not awaited, so Start can end while it runs on.
    _features = PracticeFeature::MakeAll({*_game, *_hub, *_web, _life.Token()});
    _isOpen = true;
    Live(_life.Token()).Forget();
}

// Needs a finished Start, as it uses the game. The results are dropped; the calls are made to have
// the work done early. The pause before each lets waiting requests have their turn.
Task<> PracticeServer::Prepare() {
    co_await Frame::Next();
    _catalogue.Catalogue(/*isLow=*/false); // Small devices are rare, and get theirs when they ask.
    co_await Frame::Next();
    _game->ComputerPlayers();
}

// The features add their routes when the rules are read. Who asks earlier waits for them.
Task<WebAnswer> PracticeServer::AnswerUnknown(WebQuestion question) {
    // Once the server is open, a path that no route has taken is really unknown.
    if (_isOpen) co_return TextAnswer(404, "{}");
    co_await Frame::Until([this] { return _isOpen; }, _life.Token());
    // Sends the question through the routes again. If there is still none, it comes back here and
    // gets the 404, so it can't go round forever.
    co_return co_await _web->AnswerAnew(std::move(question));
}

Task<WebAnswer> PracticeServer::Download(WebQuestion question) {
    // Only the part after the last slash counts: "/configs/a/b" looks for "b".
    const Bytes* found = _game->Content().Download(question.Path.substr(question.Path.rfind('/') + 1));
    if (!found) co_return TextAnswer(404, "{}");
    WebAnswer answer{200, {}, *found};
    // The server's own rules come this way, too.
    const bool isForPlayer = _game->AreRulesCurrent();
    // Flips one bit in the middle, so the length stays right and only the checksum tells. The body
    // is a copy, so the content keeps its good bytes. The player check comes first, lest the
    // server's own download use up a fault.
    if (isForPlayer && PracticeFaults::Take(_faults->Checksum)) answer.Body[answer.Body.size() / 2] ^= 1;
    co_return answer;
}

Task<WebAnswer> PracticeServer::DownloadAsset(WebQuestion question) {
    const std::string name = question.Path.substr(question.Path.rfind('/') + 1);
    std::optional<Bytes> found = _catalogue.Download(name);
    if (!found) co_return TextAnswer(404, "{}");
    zoLog::Info("PracticeServer", "Sending " + name);
    co_return WebAnswer{200, {}, std::move(*found), _faults->Slow};
}

// The answer is packed and enciphered, too.
Task<WebAnswer> PracticeServer::TakeStatistics(WebQuestion question) {
    if (!_game->Statistics().TakePost(question.Body)) co_return TextAnswer(400, "{}");
    const uint8_t nothing[] = {'{', '}'};
    // Zipped before it is enciphered, because enciphered bytes hardly shrink.
    co_return WebAnswer{.Body = EncryptAesCbc(Gzip(nothing), StartSettings::Binary("protocol_key"),
                                              StartSettings::Binary("protocol_iv"))};
}

Task<WebAnswer> PracticeServer::SetFaults(WebQuestion question) {
    const Value wanted = Json::Read({reinterpret_cast<const char*>(question.Body.data()), question.Body.size()});
    if (wanted.AsDictionary() == nullptr) co_return TextAnswer(400, "{}");
    // Changes the faults in place. Connect gives the same object to each line, so open lines share
    // the new settings. The answer tells what is set now.
    ReadFields(*wanted.AsDictionary(), *_faults);
    co_return TextAnswer(200, Json::Write(WriteFields(*_faults)));
}

Task<WebAnswer> PracticeServer::SetPopups(WebQuestion question) {
    const Value wanted = Json::Read({reinterpret_cast<const char*>(question.Body.data()), question.Body.size()});
    if (wanted.AsList() == nullptr) co_return TextAnswer(400, "{}");
    // Replaces the list that was set before; it is not added to it.
    _game->NextPopups = wanted.AsList();
    co_return TextAnswer(200, "{}");
}

Task<WebAnswer> PracticeServer::MoveClock(WebQuestion question) {
    const auto seconds = Strings::ParseDouble(std::string(question.Body.begin(), question.Body.end()));
    constexpr double aYear = 366 * 86400;
    // Time moves only forward, by 31622400 seconds at most. The condition is written as a negation
    // so that NaN is turned down, too. Fractions are cut off: 90.7 skips 90 seconds.
    if (!seconds || !(*seconds >= 0 && *seconds <= aYear)) co_return TextAnswer(400, "{}");
    _game->State().Clock.Skip(static_cast<int64_t>(*seconds));
    co_return TextAnswer(200, "{}");
}

Task<WebAnswer> PracticeServer::Chat(WebQuestion) {
    // Goes through all the players in the saved state, whether or not they are connected.
    for (const auto& [uid, player] : _game->State().Players) _hub->SpeakTo(player->Name, "practice_mate_asks");
    co_return TextAnswer(200, "{}");
}

Task<WebAnswer> PracticeServer::CutLines(WebQuestion) {
    // The tokens stay, so a client can connect again without a new sign-in.
    _hub->Close();
    co_return TextAnswer(200, "{}");
}

Task<Bytes> PracticeServer::SignIn(Bytes request) {
    using namespace Halvex;
    co_await Frame::Until([this] { return _isOpen; }, _life.Token());
    const auto who = DecodeMessage<SignInRequest>(request);
    const Bytes frame = who.EncryptedUid.value_or(Bytes());
    const auto uid = frame.empty()
                         ? std::nullopt
                         : AesThenHmac::SimpleDecrypt(frame, PracticeLine::CryptKey(), PracticeLine::AuthKey(), 4);
    // A missing id and one that can't be deciphered end here alike.
    if (!uid) throw RpcError(RpcCode::Unauthenticated, "the player's id was not encrypted with our keys");
    const Ref<PracticePlayer> player = _game->PlayerOf(std::string(uid->begin(), uid->end()));
    const std::string token = NewToken();
    // A player has one token at a time: signing in on a second device ends the first one's token
    // for new connections, though this does not close its open stream.
    std::erase_if(_tokens, [&](const auto& entry) { return entry.second == player->Uid; });
    _tokens[token] = player->Uid;

    SignInResponse response;
    response.UserId = UserUid(player->Uid);
    response.Name = player->Name;
    response.Token = AuthToken(token);
    response.Expiration.ClockTime = DateTime::UtcNow() + TimeSpan::FromSeconds(86400);
    response.Success = true;
    co_return EncodeMessage(response);
}

// Expects the header "authorization: Bearer" with a token from SignIn. The name is compared in
// lower case, as HTTP/2 sends it. A missing header, another scheme and an unknown token all lead
// to the same refusal.
Task<> PracticeServer::Connect(DuplexCall call) {
    constexpr std::string_view scheme = "Bearer ";
    const auto header =
        std::ranges::find_if(call.Headers, [](const auto& entry) { return entry.first == "authorization"; });
    const bool isNamed = header != call.Headers.end() && header->second.starts_with(scheme);
    const auto known = isNamed ? _tokens.find(std::string_view(header->second).substr(scheme.size())) : _tokens.end();
    if (known == _tokens.end()) throw RpcError(RpcCode::Unauthenticated, "sign in first");
    return _hub->Serve(PracticeLine::Protect(std::move(call), _faults), _game->PlayerOf(known->second));
}

// What was due while the server rested happens first. When the content has changed, players who are at home ask for
// their inbox, and the answer lists the new rules; the others hear of them when they come. Their programs take them
// when nothing is open, and whoever leaves something open for an hour has to come home.
Task<> PracticeServer::Live(CancellationToken life) {
    _game->KeepAgenda();
    // Counts real seconds, so moving the game's clock does not change the pace. A cancelled delay
    // ends the loop quietly instead of throwing.
    while (!co_await Frame::Delay(1, TimeKind::Real, life).Quietly()) {
        if (co_await _game->RefreshContent())
            _hub->TellAll("OnForceReload", Halvex::ForceReloadResponse{Halvex::ForceReloadType::Inbox});
        // Asked anew in each round, so an overdue player is told again every second until
        // IsOverdue says no.
        _hub->TellThose([this](const PracticePlayer& player) { return _game->IsOverdue(player); }, "OnForceReload",
                        Halvex::ForceReloadResponse{Halvex::ForceReloadType::Full});
        _game->KeepAgenda();
    }
}

} // namespace orvanta
