/*
 * Sends the body of an HTTP request over the realtime hub and dresses the outcome as an
 * HttpResponse: an empty error text with the data, or an error text without data. A refused call
 * and a timeout are thus both told in the response.
 */
#include "net/hub/HalvexSyncQueueTransport.h"

#include "net/hub/HalvexGame.h"
#include "net/hub/HalvexSafeHub.h"
#include "net/messages/SyncMessages.h"

namespace orvanta {

static Ref<HttpResponse> Failed(std::string error) {
    return New<HttpResponse>(std::move(error), std::nullopt);
}

Task<Ref<HttpResponse>> HalvexSyncQueueTransport::SendHttpRequest(Ref<HttpRequest> request,
                                                                  std::optional<SendHttpRequestOptions> options) {
    Logger& logger = _logger;
    Halvex::SyncQueueTransportRequest message{request->Data, std::nullopt};
    // An empty trace id is left out instead of being sent as an empty text.
    if (options && !options->TraceId.empty()) message.TraceId = options->TraceId;
    logger.Write(LogLevel::Information, "Sending sync queue to halvex");
    const auto answer = _halvexGame.Hub().SyncQueueTransportAsync(std::move(message), request->CancellationToken);
    const CancellationSource limit = CancellationSource::Create();
    // Without options, or with a time of 0 or less, the limit is not started and the wait lasts as
    // long as the call. With 15 it ends after 15 unscaled seconds.
    const int32_t seconds = options ? options->Timeout : 0;
    if (seconds > 0) limit.CancelAfter(static_cast<float>(seconds), TimeKind::Unscaled);
    try {
        const auto result = co_await answer.With(limit.Token());
        logger.Write(LogLevel::Information, "Received sync queue response from halvex");
        if (result.IsValue()) co_return New<HttpResponse>("", result.GetValue().Data);
        logger.Write(LogLevel::Error, "Error while sending data", result.GetError());
        co_return Failed(ErrorMessage(result.GetError()) + "\n" + ErrorText(result.GetError()));
    } catch (const CancelledError& error) {
        if (!limit.IsCancelled()) co_return Failed("Unknown error");
        logger.Write(LogLevel::Warning, nullptr, "Halvex sync queue timeout after {0}", seconds);
        // The text must not be empty, since an empty one goes with success above.
        co_return Failed(error.Message().empty() ? "The operation was canceled." : error.Message());
    }
}

} // namespace orvanta
