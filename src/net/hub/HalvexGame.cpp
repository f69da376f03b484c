/*
 * Keeps at most one current connection to the realtime server and replaces it as a whole:
 * ConnectAsync closes what is there, and Attempt then builds a new connection, signs in and logs
 * in to its hub. Because these steps suspend, others may connect or disconnect meanwhile, so
 * token, lock and _connection are looked at again after waits. Drop is where a connection is
 * closed and its fields are cleared, for a disconnect as for a failed attempt. State changes are
 * passed on to the rest of the game as signals.
 */
#include "net/hub/HalvexGame.h"

#include "app/signals/AppSignals.h"
#include "assets/remote/WebUtils.h"
#include "core/settings/BuildSettingsAsset.h"
#include "debug/benchmarks/AppLoadingProfiler.h"
#include "engine/base/Describe.h"
#include "engine/base/Log.h"
#include "engine/base/SignalBus.h"
#include "engine/base/tasks/Frame.h"
#include "engine/scene/SystemInfo.h"
#include "localisation/LocaleManager.h"
#include "net/hub/GameHubClient.h"
#include "net/hub/GameProtocolEncryptionHelper.h"
#include "net/hub/HalvexConnection.h"
#include "net/hub/HalvexGameHubReceiver.h"
#include "net/hub/HalvexSafeHub.h"
#include "net/messages/SignInMessages.h"
#include "platform/account/UserInfo.h"
#include "platform/links/LaunchOptions.h"
#include "platform/statistics/AnalyticsHelpers.h"

namespace orvanta {

// Receiver and safe hub are made once and serve each connection that follows, so a reference got
// from Hub() survives a reconnect.
HalvexGame::HalvexGame(LoggerOf<HalvexGame>& logger, LoggerFactory& loggerFactory, LaunchOptions& launchOptions,
                       UserInfo& userInfo, SignalBus& signalBus, LocaleManager& localeManager,
                       AppLoadingProfiler& loadingProfiler, AnalyticsHelpers& analyticsHelpers)
    : _logger(logger)
    , _loggerFactory(loggerFactory)
    , _launchOptions(launchOptions)
    , _userInfo(userInfo)
    , _signalBus(signalBus)
    , _localeManager(localeManager)
    , _loadingProfiler(loadingProfiler)
    , _analyticsHelpers(analyticsHelpers)
    , _receiver(std::make_unique<HalvexGameHubReceiver>(signalBus))
    , _hub(New<HalvexSafeHub>(logger, *this)) {}

HalvexGame::~HalvexGame() = default;

bool HalvexGame::IsConnected() const {
    return _connection && _connection->State.Get() == ConnectionState::Connected;
}

// Can be true only after a full login, which sets _isWanted. A connection that breaks afterwards
// counts as lost, and so does a failed attempt to restore it; DisconnectAsync clears the flag, so
// a deliberate close does not.
bool HalvexGame::IsLost() const {
    return _isWanted && (!_connection || _connection->State.Get() == ConnectionState::Disconnected);
}

// A lock set by DisconnectAsync turns the caller away unless force is given, and a forced call
// lifts it for later callers too. A connected one with a hub is reused; otherwise the old one is
// closed first. Disconnected also stands for a cancelled wait.
Task<ConnectionState> HalvexGame::ConnectAsync(CancellationToken token, bool force) {
    if (_connectionLocked && !force) co_return ConnectionState::Disconnected;
    _connectionLocked = false;
    if (_connection && _connection->Hub()) {
        const ConnectionState state = _connection->State.Get();
        if (state == ConnectionState::Connecting) co_return co_await WaitForConnecting(_connection, token);
        if (state == ConnectionState::Connected) {
            _logger.Write(LogLevel::Information, "Already connected");
            co_return state;
        }
    }
    _loadingProfiler.RecordStateStart("Halvex DisconnectAsync");
    co_await Drop(_connection);
    // Closing takes time: the caller may have cancelled, or a DisconnectAsync may have set the
    // lock, in between.
    if (token.IsCancelled() || _connectionLocked) co_return ConnectionState::Disconnected;
    // Whoever waited for the same old connection to close shares the one that the first of them makes.
    if (!_connection) _attempt = Attempt(token);
    // A caller that joined someone else's attempt waits with its own token, and cancelling that
    // ends its wait without an exception.
    const auto outcome = co_await _attempt.With(token).Quietly();
    co_return outcome.Cancelled ? ConnectionState::Disconnected : outcome.Value;
}

Task<ConnectionState> HalvexGame::WaitForConnecting(Ref<IHalvexConnection> connection, CancellationToken token) {
    _logger.Write(LogLevel::Information, "Halvex is connecting already. Waiting for connection to change state");
    _loadingProfiler.RecordStateStart("Halvex Connection.State.WaitAsync");
    co_await connection->State.Next();
    if (token.IsCancelled()) {
        co_await Drop(_connection);
        co_return ConnectionState::Disconnected;
    }
    if (IsConnected()) {
        _logger.Write(LogLevel::Information, "Halvex is connected");
        co_return ConnectionState::Connected;
    }
    _logger.Write(LogLevel::Error, "There where an error trying to connect to halvex");
    co_return ConnectionState::Disconnected;
}

Task<ConnectionState> HalvexGame::Attempt(CancellationToken callersToken) {
    _logger.Write(LogLevel::Information, "Halvex connection is creating");
    const CancellationSource source = CancellationSource::Create({callersToken});
    const Ref<IHalvexConnection> connection =
        New<HalvexConnection>(_loggerFactory.Get<HalvexConnection>(), _loggerFactory, _launchOptions.MoServerUrl(),
                              *_receiver, _loadingProfiler, source.Token());
    // Both fields are filled before the first wait, so another caller waking from the same Drop
    // finds _connection set and joins _attempt instead of making a second one.
    _connectionCts = source;
    _connection = connection;
    connection->State.Subscribe(
        Callback<void(const ConnectionState&)>(this, &HalvexGame::OnHalvexConnectionStateChanged));
    std::exception_ptr failure;
    try {
        co_await ConnectAndLogin(connection, source.Token());
    } catch (...) {
        // Only noted here, since C++ allows no co_await inside a catch block and Drop has to be
        // awaited.
        failure = std::current_exception();
    }
    if (failure) {
        _logger.Write(LogLevel::Error, "Error while creating connect", failure);
        // A hub without a login would look connected, and nobody would try again.
        co_await Drop(connection);
    }
    // The state counts only while this connection is still the current one; one that was replaced
    // or cancelled reports Disconnected, whatever its own state says.
    co_return _connection == connection && !source.IsCancelled() ? connection->State.Get()
                                                                 : ConnectionState::Disconnected;
}

Task<> HalvexGame::ConnectAndLogin(Ref<IHalvexConnection> connection, CancellationToken token) {
    // Comes before the request is built, so nothing is sent to such an address; Attempt logs the
    // error and drops the connection.
    if (!WebUtils::KeepsSecrets(_launchOptions.MoServerUrl()) && !_launchOptions.BuildSettings->developBuild) {
        throw Error("The player's token would travel in the clear to " + _launchOptions.MoServerUrl());
    }
    Halvex::SignInRequest request = co_await CreateSignInRequest();
    if (token.IsCancelled()) co_return;
    _logger.Write(LogLevel::Information, "Connecting to Halvex");
    _loadingProfiler.RecordStateStart("Halvex Connection ConnectAsync");
    const ConnectionState state = co_await connection->ConnectAsync(std::move(request), token);
    if (token.IsCancelled()) co_return;
    if (state != ConnectionState::Connected) {
        _logger.Write(LogLevel::Error, "Failed to connect to Halvex!");
        co_return;
    }
    _logger.Write(LogLevel::Information, "Logging in to Hub");
    _loadingProfiler.RecordStateStart("Halvex Connection Login");
    const Ref<GameHubClient> hub = connection->Hub();
    if (!hub) { // A restart closes it as soon as it is open.
        _logger.Write(LogLevel::Information, "The hub has closed before the login");
        co_return co_await Drop(connection);
    }
    co_await hub->Login().Within(IHalvexConnection::AnswerSeconds, TimeKind::Unscaled);
    // The login may have outlasted the connection. _isWanted is set only if neither a cancellation
    // nor a closing came in between, so IsLost does not report a connection that was given up.
    if (token.IsCancelled() || !connection->Hub()) co_return;
    _isWanted = true;
    _logger.Write(LogLevel::Information, "Halvex connection created");
}

Task<Halvex::SignInRequest> HalvexGame::CreateSignInRequest() {
    Halvex::SignInRequest request;
    request.AnalyticsUserPlatform = co_await _analyticsHelpers.GetAnalyticsUserPlatform();
    _loadingProfiler.RecordStateStart("Halvex encrypt Uid");
    const std::string uid = _userInfo.uniqueIdentifier();
    // A helper of its own, used once: its counter has nothing to do with the hub's. Its
    // constructor throws when a key setting is unusable, which ends the attempt.
    request.EncryptedUid = GameProtocolEncryptionHelper().Protect(Bytes(uid.begin(), uid.end()));
    const BuildSettingsAsset& build = *_launchOptions.BuildSettings;
    request.BuildVersion = Halvex::BuildVersion(build.version);
    request.BuildNumber = Halvex::BuildNumber(build.versionNumber);
    request.AiVersion = Halvex::AiVersion(build.aiVersion);
    request.BuildType = build.developBuild ? Halvex::BuildType::Development : Halvex::BuildType::Production;
    request.Locale = Halvex::Locale(_localeManager.GetCurrentLocaleNotSafe());
    request.Platform = PlatformHelper::currentPlatform();
    request.DeviceUniqueIdentifier = SystemInfo::DeviceUniqueIdentifier();
    co_return request;
}

// Not a coroutine: both flags change before the closing starts, so a ConnectAsync that is waiting
// for that closing sees the lock when it wakes.
Task<> HalvexGame::DisconnectAsync(bool lockConnection) {
    _connectionLocked = lockConnection;
    _isWanted = false;
    return Drop(_connection);
}

// Its attempt is cancelled only when it has closed: until then others see that there is still one.
Task<> HalvexGame::Drop(Ref<IHalvexConnection> connection) {
    if (!connection) co_return;
    _logger.Write(LogLevel::Information, "Connection exists. Disconnecting");
    // Picked before the wait, because by its end _connectionCts may belong to a newer connection.
    // Dropping a connection that is no longer current leaves the present one's source alone.
    const CancellationSource attempt = _connection == connection ? _connectionCts : CancellationSource();
    try {
        co_await connection->DisposeAsync();
    } catch (...) {
        _logger.Write(LogLevel::Warning, "Exception while DisconnectAsync", std::current_exception());
    }
    attempt.Cancel();
    // Another one may have taken its place.
    if (_connection == connection) {
        _connectionCts.Dispose();
        _connectionCts = {};
        _connection = nullptr;
    }
}

Task<> HalvexGame::DisposeAsync() {
    _logger.Write(LogLevel::Warning, "Halvex disposing");
    if (_disposed) {
        _logger.Write(LogLevel::Error, "Halvex already disposed!");
        co_return;
    }
    _disposed = true;
    co_await DisconnectAsync(false);
}

void HalvexGame::Ping() {
    const Ref<GameHubClient> hub = _connection ? _connection->Hub() : nullptr;
    if (hub) {
        hub->FireAndForget().Ping().Forget();
    } else {
        _logger.Write(LogLevel::Warning, nullptr, "Ping -> err: {0}", "there is no connection");
    }
}

void HalvexGame::OnHalvexConnectionStateChanged(const ConnectionState& state) {
    _logger.Write(LogLevel::Information, nullptr, "Halvex connection state changed to {0}", NameOf(state));
    // A failing listener doesn't harm the connection.
    FireHalvexConnectionStateChangedSignal(state).Forget();
}

// Takes the state by value, since the reference that the callback received may be gone after the
// switch to the main thread.
Task<> HalvexGame::FireHalvexConnectionStateChangedSignal(ConnectionState state) {
    co_await Frame::OnMainThread();
    _signalBus.Fire(HalvexConnectionStateChangedSignal{state});
}

} // namespace orvanta
