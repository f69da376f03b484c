#pragma once

#include "engine/base/Observable.h"
#include "net/Fwd.h"

namespace orvanta {

class AccountServiceClient;
class GameHubClient;

enum class ConnectionState : int32_t { Disconnected = 0, Connecting = 1, Connected = 2 };
BOOST_DESCRIBE_ENUM(ConnectionState, Disconnected, Connecting, Connected)

class IHalvexConnection : public RefCounted { // one attempt at a connection with the realtime server
public:
    static constexpr float AnswerSeconds = 30; // for each step: whoever waits for ever never tries again

    ~IHalvexConnection() override;
    // Signs in and opens the hub. Raises nothing: the cause of a failure is in the log.
    virtual Task<ConnectionState> ConnectAsync(Halvex::SignInRequest signInRequest, CancellationToken token) = 0;
    virtual Ref<GameHubClient> Hub() const = 0;                     // none while it is not open
    virtual const AccountServiceClient* AccountService() const = 0; // none before the first sign-in
    virtual Task<> DisposeAsync() = 0;                              // closes all, once

    Observable<ConnectionState> State;
};

} // namespace orvanta
