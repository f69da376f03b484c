/*
 * Declares a connection to the realtime server that owns its channel, account service, sign-in
 * answer and hub, and publishes its progress through the State it inherits. The accessors return
 * nothing until the stage that fills them has been reached, so a caller must check for null. The
 * logger, receiver and profiler are held by reference and must outlive the object.
 */
#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "net/hub/AccountServiceClient.h"
#include "net/hub/IHalvexConnection.h"

namespace orvanta {

class AppLoadingProfiler;
class IGameHubReceiver;
class LoggerFactory;

class HalvexConnection : public IHalvexConnection {
public:
    HalvexConnection(Logger& logger, LoggerFactory& loggerFactory, std::string serverUri, IGameHubReceiver& receiver,
                     AppLoadingProfiler& loadingProfiler, CancellationToken cancellationToken);
    ~HalvexConnection() override;

    Task<ConnectionState> ConnectAsync(Halvex::SignInRequest signInRequest, CancellationToken token) override;
    Ref<GameHubClient> Hub() const override; // none as soon as it is being closed
    // Stays owned by the connection; null until sign-in begins.
    const AccountServiceClient* AccountService() const override { return _accountService.get(); }
    const Halvex::SignInResponse* SignInResponse() const { return _signInResponse.get(); } // none before it arrives
    Task<> DisposeAsync() override;

private:
    void CreateChannel();
    Task<> CreateAuthServiceAndLogin(Halvex::SignInRequest signInRequest);
    Task<> CreateHub();
    ConnectionState End(ConnectionState state);
    Task<> WaitForDisconnected(Ref<GameHubClient> hub);
    Task<> DisposeOnce();

    Logger& _logger;
    LoggerFactory& _loggerFactory;
    const std::string _serverUri;
    IGameHubReceiver& _receiver;
    AppLoadingProfiler& _loadingProfiler;
    const CancellationToken _cancellationToken; // of the attempt
    Ref<RpcChannel> _channel;
    Ref<GameHubClient> _hub;
    std::unique_ptr<AccountServiceClient> _accountService;
    std::unique_ptr<Halvex::SignInResponse> _signInResponse; // its token is never logged
    Task<> _disposal;                                        // none until it has started
    // Not reset once set, so a closed connection never shows a hub again.
    bool _disposing = false;
};

} // namespace orvanta
