#pragma once

#include "engine/outside/Rpc.h"
#include "net/Fwd.h"

namespace orvanta {

// Exchanges who the player is for the token that opens the hub. Neither reaches a log.
class AccountServiceClient {
public:
    explicit AccountServiceClient(Ref<RpcChannel> channel, CallHeaders headers = {})
        : _channel(std::move(channel))
        , _headers(std::move(headers)) {}
    Task<std::optional<Halvex::SignInResponse>> SignInAsync(const Halvex::SignInRequest& request) const;
    AccountServiceClient Clone(CallHeaders headers) const { return AccountServiceClient(_channel, std::move(headers)); }

private:
    Ref<RpcChannel> _channel;
    CallHeaders _headers;
};

} // namespace orvanta
