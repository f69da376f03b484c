/*
 * Signs the player in with a single unary call, whose decoded answer may be none.
 */
#include "net/hub/AccountServiceClient.h"

#include "net/messages/SignInMessages.h"

namespace orvanta {

static Task<std::optional<Halvex::SignInResponse>> Decoded(Task<Bytes> answer) {
    co_return DecodeMessage<std::optional<Halvex::SignInResponse>>(co_await answer);
}

Task<std::optional<Halvex::SignInResponse>>
AccountServiceClient::SignInAsync(const Halvex::SignInRequest& request) const {
    // The request is encoded before this returns, so the caller's reference isn't needed
    // afterwards.
    return Decoded(_channel->UnaryCall("/IAccountService/SignInAsync", EncodeMessage(request), _headers));
}

} // namespace orvanta
