/*
 * Sends calls and notices over one stream and matches answers to calls by number. Connect opens
 * the stream and starts Receive, which passes each message to OnMessage, and from there to the
 * broadcast handler or OnAnswer. A call waits in _waiting until Take removes it for an answer or a
 * failed write, or End fails all that are left. Receive and Deliver hold only a Handle and lock it
 * after waiting, since the client may be gone by then.
 */
#include "engine/outside/HubClient.h"

#include "engine/base/tasks/Frame.h"

namespace orvanta {
namespace {

constexpr float FarewellSeconds = 0.5f; // for the server to hear the last notices and end the stream itself

} // namespace

// A payload that cannot be decoded fails the call, so its caller does not wait forever.
void PendingCall::Complete(BytesView payload) {
    try {
        _complete(payload);
        _answered = true;
    } catch (...) {
        Fail(std::current_exception());
    }
}

void PendingCall::Fail(std::exception_ptr error) {
    _answered = true;
    _fail(std::move(error));
}

HubClient::HubClient(std::unique_ptr<HubLog> log) : _log(std::move(log)) {}

// What End posts owns the waiting calls and does not touch the client, so it may run after this
// object is gone.
HubClient::~HubClient() {
    if (!_stream.Reader) return;
    _stream.Cancel();
    End();
}

Task<> HubClient::Connect(Ref<RpcChannel> channel, std::string path, CallHeaders headers, CancellationToken token) {
    if (_stream.Reader) throw InvalidOperationError("The hub is connected already.");
    // If opening fails, the exception leaves here with _stream still empty, and Connect may be
    // tried again.
    _stream = co_await channel->DuplexStream(std::move(path), std::move(headers), std::move(token));
    // The former source may be settled already; each stream needs a fresh one, and its numbers
    // start again at 1.
    _disconnected = {};
    _lastNumber = 0;
    _open = true;
    _log->Debug("The hub is open");
    Receive(this, _stream.Reader).Forget();
}

Task<> HubClient::WaitForDisconnect() {
    return _stream.Reader ? _disconnected.Awaited() : Task<>::Done();
}

Task<> HubClient::DisposeAsync() {
    // A copy, because End empties the member while this coroutine waits.
    const DuplexCall stream = _stream;
    if (!stream.Reader) co_return;
    // From here on nothing more is sent, but the stream stays set, so answers still on their way
    // are received.
    _open = false;
    const Task<> ended = WaitForDisconnect();
    // The empty frame completes the writing side. Number 0 belongs to no call, as calls start at
    // 1.
    Deliver(this, stream.Writer, 0, {}).Forget();
    try {
        co_await ended.Within(FarewellSeconds, TimeKind::Real);
        co_return;
    } catch (const TimeoutError&) {
        stream.Cancel();
    }
    try {
        // The second wait lets Receive notice the cancelling: 0.5 s + 0.25 s stay below the
        // promised second.
        co_await ended.Within(FarewellSeconds / 2, TimeKind::Real);
    } catch (const TimeoutError&) {
        // Ends it by hand if Receive has not, but only while the client still has this same
        // stream.
        if (_stream.Reader == stream.Reader) End();
    }
}

Task<> HubClient::Receive(Handle<HubClient> self, Ref<StreamReader> reader) {
    std::exception_ptr failure;
    try {
        while (co_await reader->MoveNext()) {
            const Ref<HubClient> client = self.Lock();
            // Another reader means that the client has moved on to a new stream, which this loop
            // must not touch.
            if (!client || client->_stream.Reader != reader) co_return;
            client->OnMessage(reader->Current());
        }
    } catch (...) {
        failure = std::current_exception();
    }
    const Ref<HubClient> client = self.Lock();
    if (!client || client->_stream.Reader != reader) co_return;
    client->_log->Debug(failure ? "The hub has broken off: " + ErrorMessage(failure) : "The hub has ended");
    client->End();
}

// An empty frame says that no more will come.
Task<> HubClient::Deliver(Handle<HubClient> self, Ref<StreamWriter> writer, int32_t number, Bytes frame) {
    std::exception_ptr failure;
    try {
        co_await (frame.empty() ? writer->Complete() : writer->Write(std::move(frame)));
        co_return;
    } catch (...) {
        failure = std::current_exception();
    }
    // A stream that has ended fails its calls itself, in order.
    co_await Frame::Next();
    // Take finds nothing for a notice, or when End has already taken the calls.
    if (const Ref<HubClient> client = self.Lock())
        if (std::optional<PendingCall> call = client->Take(number)) call->Fail(failure);
}

void HubClient::OnMessage(BytesView message) {
    // Declared outside the try, so that the log can name the method; the id stays 0 if the frame
    // cannot be read.
    HubFrame frame;
    try {
        frame = HubFrame::Read(message);
        if (frame.Kind == HubFrameKind::Notice)
            OnBroadcastEvent(frame.MethodId, frame.Payload);
        else
            OnAnswer(frame);
    } catch (...) {
        // The error stops here, so one bad message or a handler that throws does not end Receive.
        _log->Error(std::current_exception(),
                    "A message of the hub failed, method id " + std::to_string(frame.MethodId));
    }
}

void HubClient::OnAnswer(const HubFrame& frame) {
    // Taken out before any handler runs; an answer whose number nobody waits for is dropped.
    std::optional<PendingCall> call = Take(frame.Number);
    if (!call) return;
    try {
        if (frame.Kind == HubFrameKind::Failure) {
            const auto [status, text] = DecodeMessage<std::pair<RpcCode, std::string>>(frame.Payload);
            call->Fail(std::make_exception_ptr(RpcError(status, text)));
        } else
            OnResponseEvent(frame.MethodId, *call, frame.Payload);
    } catch (...) {
        call->Fail(std::current_exception());
    }
    // A handler that did not settle the call leaves it waiting. It goes back to its place by
    // number: 2 goes between 1 and 3, so End still fails the calls in order.
    if (call->IsAnswered()) return;
    const auto later = [&](const WaitingCall& waiting) { return waiting.Number > frame.Number; };
    _waiting.insert(std::ranges::find_if(_waiting, later), {frame.Number, std::move(*call)});
}

void HubClient::End() {
    _open = false;
    _stream = {};
    _disconnected.TrySetResult();
    // In the next phase: whoever waits for the end has drawn its conclusions by then, and a failed caller may try
    // again.
    Frame::Post([waiting = std::exchange(_waiting, {})]() mutable {
        // The calls left _waiting at once, before a new stream could reuse their numbers.
        for (WaitingCall& call : waiting)
            call.Call.Fail(std::make_exception_ptr(RpcError(RpcCode::Unavailable, "the hub was disconnected")));
    });
}

void HubClient::SendCall(int32_t number, PendingCall call, Bytes frame) {
    if (_open) {
        // Listed before the frame goes out, so that neither a quick answer nor a failed write can
        // miss it.
        _waiting.push_back({number, std::move(call)});
        Deliver(this, _stream.Writer, number, std::move(frame)).Forget();
    } else
        Frame::Post([call]() mutable {
            // Posted rather than failed at once, so the caller holds its task first.
            call.Fail(std::make_exception_ptr(RpcError(RpcCode::Unavailable, "the hub is closed")));
        });
}

void HubClient::SendNotice(Bytes frame) {
    // A notice has no task that could fail, so a closed hub is reported by raising.
    if (!_open) throw RpcError(RpcCode::Unavailable, "the hub is closed");
    Deliver(this, _stream.Writer, 0, std::move(frame)).Forget();
}

std::optional<PendingCall> HubClient::Take(int32_t number) {
    const auto found = std::ranges::find(_waiting, number, &WaitingCall::Number);
    if (found == _waiting.end()) return std::nullopt;
    PendingCall call = std::move(found->Call);
    _waiting.erase(found);
    return call;
}

} // namespace orvanta
