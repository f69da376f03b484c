/*
 * Sends one JSON text to a route of the game server and hands back the answer as bytes and as
 * text. RequestRoute fills in the server address from the launch options and leaves the rest to
 * RequestRouteAtRootUrl. That one signs the route, wraps the body in a request and awaits a
 * transport which packs and encrypts on top of a plain HTTP one. An exception on the way through
 * the transport becomes an errored response, so callers look at Response and don't need a catch.
 */
#include "model/rules/RequestHelper.h"

#include "core/io/ProtocolCryptAsyncHelper.h"
#include "core/log/LogManager.h"
#include "engine/base/Container.h"
#include "engine/base/Error.h"
#include "platform/account/UserInfo.h"
#include "platform/links/LaunchOptions.h"
#include "sync/queue/SyncQueue.h"

namespace orvanta {

RequestHelper::RequestHelper(ICompressHelper& compressHelper, ProtocolCryptAsyncHelper& protocolCryptAsyncHelper,
                             LaunchOptions& launchOptions, UserInfo& userInfo)
    : _compressHelper(compressHelper)
    , _protocolCryptAsyncHelper(protocolCryptAsyncHelper)
    , _launchOptions(launchOptions)
    , _userInfo(userInfo) {}

Task<RequestHelper::RequestRouteResponse> RequestHelper::RequestRoute(std::string route, std::string json,
                                                                      CancellationToken token,
                                                                      std::optional<SendHttpRequestOptions> options) {
    return RequestRouteAtRootUrl(_launchOptions.ServerUrl(), std::move(route), std::move(json), std::move(token),
                                 std::move(options));
}

Task<RequestHelper::RequestRouteResponse>
RequestHelper::RequestRouteAtRootUrl(std::string rootUrl, std::string route, std::string json, CancellationToken token,
                                     std::optional<SendHttpRequestOptions> options) {
    // The signature depends on the user's identifier as well as on the route, so the address is
    // made anew for each request.
    const Uri address(rootUrl + SyncQueue::SetRouteSecurity(_userInfo.uniqueIdentifier(), route));
    const auto request = New<HttpRequest>(address, Bytes(json.begin(), json.end()), token);
    Logger& logger = LogManager::GetLogger("RequestHelper");
    CompressedSecureHttpTransport transport(logger, _compressHelper, _protocolCryptAsyncHelper,
                                            std::make_unique<BaseHttpTransport>(logger));
    RequestRouteResponse response;
    try {
        response.Response = co_await transport.SendHttpRequest(request, options);
    } catch (...) {
        response.Response = New<HttpResponse>(ErrorMessage(std::current_exception()), std::nullopt);
    }
    // Without data DataString stays empty as an optional, which differs from an answer whose text
    // has no characters.
    if (const auto& data = response.Response->Data) response.DataString.emplace(data->begin(), data->end());
    co_return response;
}

static const RegisteredService<RequestHelper> service;

} // namespace orvanta
