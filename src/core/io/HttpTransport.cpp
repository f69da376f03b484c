/*
 * Sends a request body by HTTP and turns what goes wrong into an errored response instead of
 * raising it. The base transport makes the attempts, with retries for failures that may pass. The
 * secure transport wraps another transport: it compresses and encrypts the body, hands the request
 * on with the caller's options, and undoes both steps for the answer in reverse order. Both work
 * on the shared request and response objects, and the secure one replaces their Data in place.
 */
#include "core/io/HttpTransport.h"

#include "core/io/CoreCryptoUtils.h"
#include "engine/base/DateTime.h"
#include "engine/outside/WebRequest.h"

namespace orvanta {

// The timeout is set here because the struct's own default is 0. A caller who passes options of
// their own gets none of these values, so must set a timeout too.
SendHttpRequestOptions SendHttpRequestOptions::Default{.Timeout = DefaultHttpTimeout};

static bool MayPass(const WebRequestError& error) {
    // No connection, 503 and 504 may be over at the next attempt. Other failures, such as a 400,
    // would be repeated for nothing.
    return error.Result() == WebResult::ConnectionError || error.ResponseCode() == 503 || error.ResponseCode() == 504;
}

static std::string TraceIdOf(const SendHttpRequestOptions& options, Logger& logger) {
    if (!options.TraceId.empty() || !options.ForceTraceId) {
        return options.TraceId;
    }
    std::string id = Core::CryptoUtils::GetMd5FromString(std::to_string(DateTime::LocalNow().Millisecond()));
    logger.Write(LogLevel::Information, "Request forced trace: " + id);
    return id;
}

Task<Ref<HttpResponse>> BaseHttpTransport::SendHttpRequest(Ref<HttpRequest> request,
                                                           std::optional<SendHttpRequestOptions> options) {
    const SendHttpRequestOptions used = options.value_or(SendHttpRequestOptions::Default);
    std::string failure;
    try {
        // Made once before the loop, so that all attempts of one request carry the same id.
        const std::string traceId = TraceIdOf(used, _logger);
        // The loop ends by a return or a throw. With MaxRetriesCount 2 it runs with 2, 1 and 0
        // left, which is three attempts at most, with no pause between them.
        for (int32_t retriesLeft = used.MaxRetriesCount;; --retriesLeft) {
            WebRequest attempt(request->HttpVerb, request->Uri.ToText());
            // The body is copied, not moved out, because a retry needs it again. A request without
            // data sends an empty body.
            attempt.SetBody(request->Data.value_or(Bytes()));
            attempt.SetTimeout(used.Timeout);
            if (!traceId.empty()) {
                attempt.SetHeader("TraceId", traceId);
            }
            attempt.SetHeader("Content-Type", "application/octet-stream");
            try {
                co_await attempt.SendOrThrow(request->CancellationToken);
                co_return New<HttpResponse>("", attempt.TakeData());
            } catch (const WebRequestError& error) {
                if (retriesLeft <= 0 || !MayPass(error)) {
                    throw;
                }
            }
        }
    } catch (...) {
        failure = ErrorMessage(std::current_exception());
    }
    // IsErrored looks at the text alone, so an empty message would make this failure look like a
    // success.
    co_return New<HttpResponse>(failure.empty() ? "The request failed" : failure, std::nullopt);
}

CompressedSecureHttpTransport::CompressedSecureHttpTransport(Logger& logger, ICompressHelper& compressHelper,
                                                             IEncryptHelper& encryptHelper,
                                                             std::unique_ptr<IBaseHttpTransport> baseHttpTransport)
    : _logger(logger)
    , _compressHelper(compressHelper)
    , _encryptHelper(encryptHelper)
    , _baseHttpTransport(std::move(baseHttpTransport)) {}

// What does not come out of a step is a failure: an empty body must neither be sent nor be taken for an answer.
static Bytes Checked(std::optional<Bytes> data, std::string_view step) {
    if (!data) {
        throw Error("The body could not be " + std::string(step));
    }
    return std::move(*data);
}

Task<Ref<HttpResponse>> CompressedSecureHttpTransport::SendHttpRequest(Ref<HttpRequest> request,
                                                                       std::optional<SendHttpRequestOptions> options) {
    std::exception_ptr failure;
    try {
        if (request->Data) {
            // Compression comes first, because encrypted bytes hardly shrink. Retries happen
            // inside the wrapped transport, so they send this finished body again and do not
            // encode it twice.
            Bytes packed = Checked(co_await _compressHelper.Compress(*request->Data), "compressed");
            request->Data = Checked(co_await _encryptHelper.Encrypt(std::move(packed)), "encrypted");
        } else {
            _logger.Write(LogLevel::Trace, "Request.Data is null. This is normal.");
        }
        const Ref<HttpResponse> response = co_await _baseHttpTransport->SendHttpRequest(request, options);
        if (response->IsErrored()) {
            _logger.Write(LogLevel::Trace, "Received response with error. Not trying to decrypt.");
            co_return response;
        }
        // An empty body has nothing to decrypt, and Decrypt may give none for it, which Checked
        // would turn into an error. It becomes a success without data instead.
        if (!response->Data || response->Data->empty()) {
            response->Data.reset();
            co_return response;
        }
        Bytes packed = Checked(co_await _encryptHelper.Decrypt(std::move(*response->Data)), "decrypted");
        response->Data = Checked(co_await _compressHelper.Decompress(std::move(packed)), "decompressed");
        co_return response;
    } catch (...) {
        failure = std::current_exception();
    }
    _logger.Write(LogLevel::Error, "Error while sending http request", failure);
    co_return New<HttpResponse>(ErrorMessage(failure), std::nullopt);
}

} // namespace orvanta
