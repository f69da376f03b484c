/*
 * Serves one client of a hub over a duplex call. Run reads frames one after another and hands each
 * to Answer, which awaits the handler and sends its result or failure back under the number of the
 * question. Run, Answer and Broadcast share one cancellation, _closed: it ends the reading and
 * holds back later sends.
 */
#include "engine/outside/HubFrame.h"
#include "engine/outside/Peer.h"

namespace orvanta {

HubPeer::HubPeer(DuplexCall call, std::function<Task<Bytes>(int32_t methodId, Bytes payload)> handler)
    : _call(std::move(call))
    , _handler(std::move(handler)) {}

HubPeer::~HubPeer() = default;

Task<> HubPeer::Run() {
    while (!_closed.IsCancelled()) {
        const Outcome<bool> next = co_await _call.Reader->MoveNext(_closed.Token()).Quietly();
        if (next.Cancelled || !next.Value) break;
        const HubFrame frame = HubFrame::Read(_call.Reader->Current());
        // Not awaited, so a slow handler does not hold up the next frame, and answers may leave in
        // another order than the questions came.
        Answer(frame.Number, frame.MethodId, Bytes(frame.Payload.begin(), frame.Payload.end())).Forget();
    }
    _closed.Cancel();
}

Task<> HubPeer::Answer(int32_t number, int32_t methodId, Bytes payload) {
    Bytes frame;
    try {
        const Bytes result = co_await _handler(methodId, std::move(payload));
        frame = HubFrame::Write(HubFrameKind::Answer, number, methodId, result.empty() ? EncodeArguments() : result);
    } catch (const RpcError& error) {
        frame = HubFrame::Write(HubFrameKind::Failure, number, methodId, EncodeArguments(error.Code(), error.Text()));
    } catch (...) {
        frame = HubFrame::Write(HubFrameKind::Failure, number, methodId,
                                EncodeArguments(RpcCode::Unknown, ErrorMessage(std::current_exception())));
    }
    // Number 0 marks a notice: its handler has run, but nobody waits for the outcome, so even a
    // failure is dropped here.
    if (number > 0 && !_closed.IsCancelled()) Send(_call.Writer, std::move(frame)).Forget();
}

void HubPeer::Broadcast(int32_t methodId, Bytes payload) {
    if (!_closed.IsCancelled())
        Send(_call.Writer, HubFrame::Write(HubFrameKind::Notice, 0, methodId, payload)).Forget();
}

void HubPeer::Close() {
    _closed.Cancel();
}

Task<> HubPeer::Send(Ref<StreamWriter> writer, Bytes frame) {
    try {
        co_await writer->Write(std::move(frame));
    } catch (const Error&) { // the client has left; Run notices it
    }
}

} // namespace orvanta
