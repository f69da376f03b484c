/*
 * Sends one sync request over the hub and waits for the answer no longer than Timeout. The call is
 * started before the clock is set, and the time that it spends on connecting counts against the
 * limit too.
 */
#include "net/hub/HalvexSyncQueueActiveTransport.h"

#include "net/hub/HalvexGame.h"
#include "net/hub/HalvexSafeHub.h"

namespace orvanta {

Task<HalvexSyncQueueActiveTransport::Result> HalvexSyncQueueActiveTransport::Send(Ref<SystemRequest> systemRequest,
                                                                                  std::string traceId,
                                                                                  bool adviseCacheFlush,
                                                                                  CancellationToken token) {
    Halvex::SyncQueueActiveTransportRequest request;
    request.Request = std::move(systemRequest);
    request.TraceId = Halvex::TraceId(traceId);
    request.AdviseCacheFlush = adviseCacheFlush;
    // Taken out of the object now, so that nothing of `this` is needed after the wait.
    Logger& logger = _logger;
    const auto answer = _halvexGame.Hub().SyncQueueActiveTransportAsync(std::move(request), std::move(token));
    const CancellationSource limit = CancellationSource::Create();
    limit.CancelAfter(Timeout, TimeKind::Unscaled); // Windows over the whole screen stop the game's time.
    try {
        co_return co_await answer.With(limit.Token());
    } catch (const CancelledError&) {
        // A cancellation that the limit did not cause becomes a plain error, so that nobody takes
        // it for a timeout.
        if (!limit.IsCancelled()) co_return std::make_exception_ptr(Error("Unknown error"));
        logger.Write(LogLevel::Warning, nullptr, "Halvex sync queue timeout after {0}", "00:00:30");
        // A timeout is handed on as the cancellation itself, by which the caller can tell it.
        co_return std::current_exception();
    }
}

} // namespace orvanta
