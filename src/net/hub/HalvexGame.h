#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Task.h"
#include "net/Fwd.h"

namespace orvanta {

class AnalyticsHelpers;
class AppLoadingProfiler;
class HalvexGameHubReceiver;
class HalvexSafeHub;
class IHalvexConnection;
class LaunchOptions;
class LocaleManager;
class SignalBus;
class UserInfo;
enum class ConnectionState : int32_t;

// Owns the one connection to the realtime server. Every connect makes a new one and signs in again; what fails is
// logged here, and the caller learns the state. Retrying is the ConnectionHelper's business.
class HalvexGame : public RefCounted {
public:
    HalvexGame(LoggerOf<HalvexGame>& logger, LoggerFactory& loggerFactory, LaunchOptions& launchOptions,
               UserInfo& userInfo, SignalBus& signalBus, LocaleManager& localeManager,
               AppLoadingProfiler& loadingProfiler, AnalyticsHelpers& analyticsHelpers);
    ~HalvexGame() override;

    Task<ConnectionState> ConnectAsync(CancellationToken token, bool force);
    Task<> DisconnectAsync(bool lockConnection); // locked: only a forced connect opens it again
    Task<> DisposeAsync();
    void Ping(); // doesn't wait for the answer
    bool IsConnected() const;
    bool IsLost() const;                                                // it stood, and nobody has closed it
    IHalvexConnection* Connection() const { return _connection.get(); } // may be none
    HalvexSafeHub& Hub() const { return *_hub; }

private:
    Task<ConnectionState> WaitForConnecting(Ref<IHalvexConnection> connection, CancellationToken token);
    Task<ConnectionState> Attempt(CancellationToken callersToken);
    Task<> ConnectAndLogin(Ref<IHalvexConnection> connection, CancellationToken token);
    Task<Halvex::SignInRequest> CreateSignInRequest();
    Task<> Drop(Ref<IHalvexConnection> connection);
    void OnHalvexConnectionStateChanged(const ConnectionState& state);
    Task<> FireHalvexConnectionStateChangedSignal(ConnectionState state);

    Logger& _logger;
    LoggerFactory& _loggerFactory;
    LaunchOptions& _launchOptions;
    UserInfo& _userInfo;
    SignalBus& _signalBus;
    LocaleManager& _localeManager;
    AppLoadingProfiler& _loadingProfiler;
    AnalyticsHelpers& _analyticsHelpers;
    Ref<IHalvexConnection> _connection;
    CancellationSource _connectionCts; // of the attempt that made the connection
    Task<ConnectionState> _attempt;
    std::unique_ptr<HalvexGameHubReceiver> _receiver;
    Ref<HalvexSafeHub> _hub;
    bool _disposed = false;
    bool _connectionLocked = false;
    bool _isWanted = false; // from a login until somebody disconnects
};

} // namespace orvanta
