// The client's half of the realtime transport: gRPC calls of plain bytes.
#pragma once

#include "engine/base/Bytes.h"
#include "engine/base/Error.h"
#include "engine/base/Ref.h"
#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

enum class RpcCode : int32_t { // the numbers of gRPC; only those that somebody tells apart
    Ok = 0,
    Cancelled = 1,
    Unknown = 2,
    DeadlineExceeded = 4,
    ResourceExhausted = 8,
    Aborted = 10,
    Internal = 13,
    Unavailable = 14,
    Unauthenticated = 16
};

class RpcError : public Error { // message: the status name and the peer's text
public:
    RpcError(RpcCode code, std::string_view text);
    RpcCode Code() const { return _code; }
    const std::string& Text() const { return _text; } // the peer's alone

private:
    RpcCode _code;
    std::string _text;
};

using CallHeaders = std::vector<std::pair<std::string, std::string>>;

class StreamWriter : public RefCounted { // one message of bytes at a time; further ones wait their turn
public:
    virtual Task<> Write(Bytes message) = 0;
    virtual Task<> Complete() = 0; // no more writes
};

class StreamReader : public RefCounted {
public:
    virtual Task<bool> MoveNext(CancellationToken token = {}) = 0; // false: the stream has ended well; else RpcError
    virtual const Bytes& Current() const = 0;
};

struct DuplexCall { // either side's half of one stream
    Ref<StreamWriter> Writer;
    Ref<StreamReader> Reader;
    CallHeaders Headers; // what the other side sent, names in lower case
    std::function<void()> Cancel;
};

class CallInterceptor : public RefCounted {
public:
    virtual DuplexCall AsyncDuplexStreamingCall(DuplexCall call) { return call; } // wrap Writer and Reader here
};

class RpcChannel : public RefCounted {
public:
    static Ref<RpcChannel> Open(std::string_view address); // absolute URI; "https" = TLS; does not connect yet
    ~RpcChannel() override;

    Ref<RpcChannel> Intercept(Ref<CallInterceptor> interceptor) const; // same connection, wrapped streams

    // Raises RpcError. Nothing is retried, and there is no time limit.
    Task<Bytes> UnaryCall(std::string path, Bytes request, CallHeaders headers = {});

    // Ends when the server has accepted the stream; a refusal raises RpcError. The token covers the opening only.
    Task<DuplexCall> DuplexStream(std::string path, CallHeaders headers, CancellationToken token = {});

    Task<> Shutdown(); // ends every call; done within 1 s, whatever the server does

private:
    template <class T, class... Args> friend Ref<T> New(Args&&... args);
    RpcChannel(std::shared_ptr<class RpcConnection> connection, std::vector<Ref<CallInterceptor>> interceptors);

    std::shared_ptr<RpcConnection> _connection;
    std::vector<Ref<CallInterceptor>> _interceptors;
};

} // namespace orvanta
