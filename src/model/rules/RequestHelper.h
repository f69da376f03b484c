#pragma once

#include "core/io/HttpTransport.h"

namespace orvanta {

class LaunchOptions;
class ProtocolCryptAsyncHelper;
class UserInfo;

// Posts a JSON document to a route of the game server, packed and encrypted like everything else.
class RequestHelper {
public:
    struct RequestRouteResponse {
        Ref<HttpResponse> Response; // tells of every failure; the task itself never fails on the way
        std::optional<std::string> DataString;
    };

    RequestHelper(ICompressHelper& compressHelper, ProtocolCryptAsyncHelper& protocolCryptAsyncHelper,
                  LaunchOptions& launchOptions, UserInfo& userInfo);

    Task<RequestRouteResponse> RequestRoute(std::string route, std::string json, CancellationToken token = {},
                                            std::optional<SendHttpRequestOptions> options = {});
    Task<RequestRouteResponse> RequestRouteAtRootUrl(std::string rootUrl, std::string route, std::string json,
                                                     CancellationToken token = {},
                                                     std::optional<SendHttpRequestOptions> options = {});

private:
    ICompressHelper& _compressHelper;
    ProtocolCryptAsyncHelper& _protocolCryptAsyncHelper;
    LaunchOptions& _launchOptions;
    UserInfo& _userInfo;
};

} // namespace orvanta
