#pragma once

#include "engine/base/Bytes.h"
#include "engine/base/Log.h"
#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

// Messages of a REST client that knows nothing of the engine.
struct HttpMessageContent {
    std::string MediaType; // "application/json"; parameters such as a charset are cut off
    Bytes Data;
    std::string Text() const { return {reinterpret_cast<const char*>(Data.data()), Data.size()}; }
};
struct HttpRequestMessage {
    std::string Method, RequestUri;
    std::vector<std::pair<std::string, std::vector<std::string>>> Headers; // of several values the first is sent
    std::optional<HttpMessageContent> Content;
};
struct HttpResponseMessage {
    int32_t StatusCode = 200;
    std::vector<std::pair<std::string, std::string>> Headers;
    std::optional<HttpMessageContent> Content;
};
struct AuthenticationHeader {
    std::string Scheme, Parameter;
};

// Sends such messages through the engine. No retries and no time-out. An error status is an answer like any other, for
// its body says what is wrong; only a missing answer is raised.
class UnitWebRequestHttpClientWrapper {
public:
    explicit UnitWebRequestHttpClientWrapper(Logger& logger) : _logger(logger) {}
    std::optional<AuthenticationHeader> AuthorizationHeader;
    Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken = {});

private:
    Task<HttpResponseMessage> SendResponseInternal(HttpRequestMessage request, CancellationToken cancellationToken);
    void Trace(std::string_view line) { _logger.Write(LogLevel::Trace, line); }

    Logger& _logger;
};

} // namespace orvanta
