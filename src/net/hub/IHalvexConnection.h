#pragma once

#include "engine/base/Observable.h"
#include "net/Fwd.h"

namespace orvanta {

class AccountServiceClient;
class GameHubClient;

enum class ConnectionState : int32_t { Disconnected = 0, Connecting = 1, Connected = 2 };
BOOST_DESCRIBE_ENUM(ConnectionState, Disconnected, Connecting, Connected)

class IHalvexConnection : public RefCounted {
public:
    // Holds for each step, as whoever waits for ever never tries again.
    static constexpr float AnswerSeconds = 30;

    ~IHalvexConnection() override;
    // Signs in and opens the hub. Raises nothing: the cause of a failure is in the log.
    virtual Task<ConnectionState> ConnectAsync(Halvex::SignInRequest signInRequest, CancellationToken token) = 0;
    // Gives none while it is not open.
    virtual Ref<GameHubClient> Hub() const = 0;
    // Gives none before the first sign-in.
    virtual const AccountServiceClient* AccountService() const = 0;
    // Closes all, once.
    virtual Task<> DisposeAsync() = 0;

    Observable<ConnectionState> State;
};

} // namespace orvanta
