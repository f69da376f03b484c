/*
 * Carries a connection through its stages: open a channel, sign in over it, then open the hub with
 * the token from that answer. ConnectAsync runs these steps in order and turns an exception from
 * them into the Disconnected state, so callers watch State rather than catch. Once connected, a
 * task left running waits for the hub to end and reports that through State too. DisposeAsync
 * closes hub and channel one time, however often it is called.
 */
#include "net/hub/HalvexConnection.h"

#include "core/settings/PlatformHelper.h"
#include "debug/benchmarks/AppLoadingProfiler.h"
#include "engine/base/Log.h"
#include "engine/base/text/Strings.h"
#include "engine/base/text/Uri.h"
#include "net/hub/EncryptionInterceptor.h"
#include "net/hub/GameHubClient.h"
#include "net/hub/GameProtocolEncryptionHelper.h"
#include "net/messages/SignInMessages.h"

namespace orvanta {

IHalvexConnection::~IHalvexConnection() = default;

HalvexConnection::HalvexConnection(Logger& logger, LoggerFactory& loggerFactory, std::string serverUri,
                                   IGameHubReceiver& receiver, AppLoadingProfiler& loadingProfiler,
                                   CancellationToken cancellationToken)
    : _logger(logger)
    , _loggerFactory(loggerFactory)
    , _serverUri(std::move(serverUri))
    , _receiver(receiver)
    , _loadingProfiler(loadingProfiler)
    , _cancellationToken(std::move(cancellationToken)) {}

HalvexConnection::~HalvexConnection() = default;

// Turns empty the moment disposal begins, although _hub itself stays set until WaitForDisconnected
// clears it, so that no new call starts on a hub that is closing.
Ref<GameHubClient> HalvexConnection::Hub() const {
    return _disposing ? nullptr : _hub;
}

Task<ConnectionState> HalvexConnection::ConnectAsync(Halvex::SignInRequest signInRequest, CancellationToken token) {
    if (State.Get() == ConnectionState::Connected) {
        _logger.Write(LogLevel::Warning, "Already connected");
        co_return ConnectionState::Connected;
    }
    if (_disposing) {
        _loadingProfiler.RecordStateStart("Halvex wait dispose task");
        co_await _disposal.Quietly();
    }
    State.Set(ConnectionState::Connecting);
    try {
        CreateChannel();
        _loadingProfiler.RecordStateStart("Halvex Create auth service and login");
        co_await CreateAuthServiceAndLogin(std::move(signInRequest));
        // Cancellation is looked at between the steps: a token cancelled during sign-in lets the
        // answer arrive but opens no hub.
        if (!token.IsCancelled()) {
            _loadingProfiler.RecordStateStart("Halvex Create Hub");
            co_await CreateHub();
        }
        if (token.IsCancelled()) {
            _logger.Write(LogLevel::Debug, "Connection wa cancelled");
            co_return End(ConnectionState::Disconnected);
        }
        End(ConnectionState::Connected);
        // Connected must be set before this starts. If the hub has already ended, the watcher may
        // set Disconnected at once, and the reverse order would overwrite that.
        WaitForDisconnected(_hub).Forget();
        co_return ConnectionState::Connected;
    } catch (...) {
        _logger.Write(LogLevel::Error, "Error while connecting", std::current_exception());
    }
    co_return End(ConnectionState::Disconnected);
}

ConnectionState HalvexConnection::End(ConnectionState state) {
    State.Set(state);
    return state;
}

void HalvexConnection::CreateChannel() {
    const Uri address(_serverUri);
    // Schemes are case-insensitive, so "HTTPS" counts as TLS too. The flag only words the log
    // line; the channel is opened from the address itself.
    const bool isSecure = Strings::Lower(address.Scheme()) == "https";
    _logger.Write(LogLevel::Information, nullptr, "Setting credentials for grpc connection to {0}: {1}", _serverUri,
                  isSecure ? "TLS" : "insecure");
    _logger.Write(LogLevel::Information, nullptr, "Creating Grpc channel to {0}", _serverUri);
    _channel = RpcChannel::Open(_serverUri);
}

// A request that has timed out fails later, when its channel closes. That is no news.
static Task<> ExpectFailure(Task<std::optional<Halvex::SignInResponse>> answer) {
    try {
        co_await answer;
    } catch (const std::exception&) {
    }
}

Task<> HalvexConnection::CreateAuthServiceAndLogin(Halvex::SignInRequest signInRequest) {
    _logger.Write(LogLevel::Information, nullptr, "Connecting to auth service {0}", "IAccountService");
    _accountService = std::make_unique<AccountServiceClient>(_channel);
    _logger.Write(LogLevel::Information, nullptr, "Sending sign in request {0}", "SignInRequest");
    const auto answer = _accountService->SignInAsync(signInRequest);
    // Two waiters share one task: this one swallows a late exception, while the one below still
    // receives a failure that comes in time.
    ExpectFailure(answer).Forget();
    const auto response = co_await answer.Within(AnswerSeconds, TimeKind::Unscaled);
    _logger.Write(LogLevel::Information, nullptr, "Received sign in response {0}", response ? "SignInResponse" : "");
    if (!response) throw Error("SignIn failed");
    _signInResponse = std::make_unique<Halvex::SignInResponse>(*response);
}

Task<> HalvexConnection::CreateHub() {
    _logger.Write(LogLevel::Information, nullptr, "Connecting to hub {0}", "IGameHub");
    // Every hub counts its calls anew, so each has an encryptor of its own.
    const auto encryptor = std::make_shared<GameProtocolEncryptionHelper>();
    // Only the hub's calls pass through the interceptor; sign-in went over the plain _channel.
    const Ref<RpcChannel> channel = _channel->Intercept(New<EncryptionInterceptor>(_loggerFactory, encryptor));
    const auto hub = New<GameHubClient>(_receiver, _logger);
    const CallHeaders headers = {{"Authorization", "Bearer " + _signInResponse->Token.ToString()}};
    const Task<> opening = hub->Connect(channel, std::string(GameHubClient::Path), headers, _cancellationToken);
    co_await opening.Within(AnswerSeconds, TimeKind::Unscaled);
    // Stored only after the opening succeeded, so Hub() never hands out one that is half open.
    _hub = hub;
    _logger.Write(LogLevel::Debug, "Successfully logged in to hub");
}

Task<> HalvexConnection::WaitForDisconnected(Ref<GameHubClient> hub) {
    co_await hub->WaitForDisconnect();
    if (_hub == hub) _hub = nullptr;
    State.Set(ConnectionState::Disconnected);
}

// The flag is set before DisposeOnce runs, so a call made during closing gets the same task and
// waits for the same end.
Task<> HalvexConnection::DisposeAsync() {
    if (!_disposing) {
        _disposing = true;
        _disposal = DisposeOnce();
    }
    return _disposal;
}

Task<> HalvexConnection::DisposeOnce() {
    // The local reference keeps the hub alive across the wait, during which WaitForDisconnected
    // may clear _hub. The hub goes before the channel that carries it.
    if (const Ref<GameHubClient> hub = _hub) co_await hub->DisposeAsync();
    if (_channel) co_await _channel->Shutdown();
}

} // namespace orvanta
