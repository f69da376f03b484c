/*
 * Sends the REST client's messages through the engine's web request and builds the answer from
 * what comes back. The body, the authorization and the headers are set first, then the request is
 * sent once. An HTTP error status gives a normal response, and other failures are logged and
 * raised again. Each stage leaves a trace line.
 */
#include "core/io/UnitWebRequestHttpClientWrapper.h"

#include "core/log/LogSecrets.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Strings.h"
#include "engine/outside/WebRequest.h"

namespace orvanta {

static std::string MediaTypeOf(std::string_view contentType) {
    // "application/json; charset=utf-8" becomes "application/json". Without a semicolon, find
    // gives npos and substr keeps the whole text.
    return std::string(Strings::Trim(contentType.substr(0, contentType.find(';'))));
}

static bool IsKnownStatus(int64_t code) {
    // Both ends of a range belong to it: 404 lies in 400 to 417, while 418 lies in none.
    constexpr std::pair<int64_t, int64_t> ranges[] = {{100, 103}, {200, 208}, {226, 226}, {300, 308},
                                                      {400, 417}, {421, 424}, {426, 426}, {428, 429},
                                                      {431, 431}, {451, 451}, {500, 508}, {510, 511}};
    return std::ranges::any_of(ranges,
                               [code](const auto& range) { return code >= range.first && code <= range.second; });
}

Task<HttpResponseMessage> UnitWebRequestHttpClientWrapper::SendAsync(HttpRequestMessage request,
                                                                     CancellationToken cancellationToken) {
    HttpResponseMessage response = co_await SendResponseInternal(std::move(request), cancellationToken);
    Trace("Settings task result");
    co_return response;
}

static void SetHeaders(WebRequest& web, const HttpRequestMessage& request) {
    for (const auto& [name, values] : request.Headers) {
        // A name with an empty list of values is skipped, since front needs at least one.
        if (!values.empty()) {
            web.SetHeader(name, values.front());
        }
    }
    if (request.Content && !request.Content->MediaType.empty()) {
        web.SetHeader("Content-Type", MediaTypeOf(request.Content->MediaType));
    }
}

Task<HttpResponseMessage> UnitWebRequestHttpClientWrapper::SendResponseInternal(HttpRequestMessage request,
                                                                                CancellationToken cancellationToken) {
    try {
        Trace(Format("Requesting url {0} with method {1}", request.RequestUri, request.Method));
        WebRequest web(request.Method, request.RequestUri);
        if (request.Content) {
            Trace("Reading request content");
            Trace(Format("Read {0} bytes of request content", request.Content->Data.size()));
            web.SetBody(request.Content->Data);
        }
        if (AuthorizationHeader) {
            Trace("Settings authorization header");
            // The two parts are joined by a space, as in "Bearer abc". The trace line before it
            // leaves the value out.
            web.SetHeader("Authorization", AuthorizationHeader->Scheme + " " + AuthorizationHeader->Parameter);
        }
        SetHeaders(web, request);

        Trace("Starting to send web request");
        co_await web.Send(cancellationToken);
        Trace("Web request response received");
        // ProtocolError means that the server did answer, with an error status. It goes on like a
        // success, so that the caller gets the status and the body.
        if (web.Result() != WebResult::Success && web.Result() != WebResult::ProtocolError) {
            Trace("Web has error " + web.Error());
            throw WebRequestError(web.Error(), web.Result(), web.ResponseCode());
        }
        Trace(Format("Response has {0} bytes", web.Data().size()));

        Trace("Creating response message");
        HttpResponseMessage response;
        // A code outside the ranges leaves StatusCode at its default: 599 reaches the caller as
        // 200, and just the warning tells the real number.
        if (IsKnownStatus(web.ResponseCode())) {
            response.StatusCode = static_cast<int32_t>(web.ResponseCode());
        } else {
            _logger.Write(LogLevel::Warning, Format("Unknown response code {0}. Setting as ok", web.ResponseCode()));
        }
        Trace("Setting response headers");
        for (const auto& [name, value] : web.ResponseHeaders()) {
            // Both describe the body as it was transferred, which need not match the bytes that
            // the engine hands over.
            if (Strings::EqualsAnyCase(name, "Content-Encoding") || Strings::EqualsAnyCase(name, "Content-Length")) {
                continue;
            }
            // The stars go to the log alone; the response below gets the real value.
            Trace(Format("Setting response header {0} = {1}", name, LogSecrets::IsSecret(name) ? "***" : value));
            if (Strings::EqualsAnyCase(name, "Content-Type")) {
                // The content type travels with the body in Content and is not repeated in
                // Headers, so a caller has to look for it there.
                response.Content = HttpMessageContent{MediaTypeOf(value), web.Data()};
            } else {
                response.Headers.emplace_back(name, value);
            }
        }
        Trace("Returning response");
        co_return response;
    } catch (...) {
        _logger.Write(LogLevel::Error, ErrorMessage(std::current_exception()), std::current_exception());
        // A bare throw passes on the same exception with its type, so a caller can still tell a
        // WebRequestError from others.
        throw;
    }
}

} // namespace orvanta
