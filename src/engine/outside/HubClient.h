#pragma once

#include "engine/outside/HubFrame.h"
#include "engine/outside/Rpc.h"

namespace orvanta {

class HubLog {
public:
    virtual ~HubLog() = default;
    virtual void Error(std::exception_ptr error, std::string_view message) = 0;
    virtual void Information(std::string_view message) = 0;
    virtual void Debug(std::string_view message) = 0;
    virtual void Trace(std::string_view message) = 0;
};

class PendingCall { // a call that waits for its answer
public:
    template <class Result> explicit PendingCall(CompletionSource<Result> caller);

    void Complete(BytesView payload); // decoded as the type the caller asked for
    void Fail(std::exception_ptr error);
    bool IsAnswered() const { return _answered; }

private:
    bool _answered = false;
    std::function<void(BytesView)> _complete;
    std::function<void(std::exception_ptr)> _fail;
};

// The client's end of a hub: calls with answers in any order, notices, broadcasts, over one stream at a time.
class HubClient : public RefCounted {
public:
    ~HubClient() override; // ends the stream

    Task<> Connect(Ref<RpcChannel> channel, std::string path, CallHeaders headers, CancellationToken token = {});
    Task<> WaitForDisconnect(); // ends before the pending calls fail, so that nobody sees a connection that is gone
    Task<> DisposeAsync();      // within 1 s, whatever the server does

protected:
    explicit HubClient(std::unique_ptr<HubLog> log);

    // No token and no time limit: who wants one stops waiting, and the answer is dropped.
    template <class Result, class... Arguments> Task<Result> Call(int32_t methodId, const Arguments&... arguments);
    template <class... Arguments> void Notify(int32_t methodId, const Arguments&... arguments); // no answer wanted

    virtual void OnBroadcastEvent(int32_t methodId, BytesView data) = 0;
    virtual void OnResponseEvent(int32_t methodId, PendingCall& call, BytesView data) = 0;

private:
    struct WaitingCall {
        int32_t Number;
        PendingCall Call;
    };

    static Task<> Receive(Handle<HubClient> self, Ref<StreamReader> reader);
    static Task<> Deliver(Handle<HubClient> self, Ref<StreamWriter> writer, int32_t number, Bytes frame);
    void OnMessage(BytesView message);
    void OnAnswer(const HubFrame& frame);
    void End();
    void SendCall(int32_t number, PendingCall call, Bytes frame);
    void SendNotice(Bytes frame);
    std::optional<PendingCall> Take(int32_t number);

    std::unique_ptr<HubLog> _log;
    DuplexCall _stream;
    CompletionSource<> _disconnected;
    std::vector<WaitingCall> _waiting; // in the order of the calls
    int32_t _lastNumber = 0;
    bool _open = false; // may send
};

template <class Result>
PendingCall::PendingCall(CompletionSource<Result> caller)
    : _complete([caller](BytesView payload) {
        if constexpr (std::is_void_v<Result>)
            caller.TrySetResult();
        else
            caller.TrySetResult(DecodeMessage<Result>(payload));
    })
    , _fail([caller](std::exception_ptr error) { caller.TrySetError(std::move(error)); }) {}

template <class Result, class... Arguments>
Task<Result> HubClient::Call(int32_t methodId, const Arguments&... arguments) {
    const int32_t number = _lastNumber + 1;
    MessageWriter frame = HubFrame::Begin(HubFrameKind::Call, number, methodId);
    WriteArguments(frame, arguments...);
    _lastNumber = number;
    CompletionSource<Result> caller;
    SendCall(number, PendingCall(caller), frame.Take());
    return caller.Awaited();
}

template <class... Arguments> void HubClient::Notify(int32_t methodId, const Arguments&... arguments) {
    MessageWriter frame = HubFrame::Begin(HubFrameKind::Notice, 0, methodId);
    WriteArguments(frame, arguments...);
    SendNotice(frame.Take());
}

} // namespace orvanta
