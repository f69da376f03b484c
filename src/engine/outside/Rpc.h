// The client's half of the realtime transport: gRPC calls of plain bytes.
#pragma once

#include "engine/base/Bytes.h"
#include "engine/base/Error.h"
#include "engine/base/Ref.h"
#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

// Holds the numbers of gRPC, but only those that somebody tells apart.
enum class RpcCode : int32_t {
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

// The message holds the status name and the peer's text.
class RpcError : public Error {
public:
    RpcError(RpcCode code, std::string_view text);
    RpcCode Code() const { return _code; }
    const std::string& Text() const { return _text; }

private:
    RpcCode _code;
    std::string _text;
};

using CallHeaders = std::vector<std::pair<std::string, std::string>>;

// Sends one message of bytes at a time, while further ones wait their turn.
class StreamWriter : public RefCounted {
public:
    virtual Task<> Write(Bytes message) = 0;
    // No more writes may follow.
    virtual Task<> Complete() = 0;
};

class StreamReader : public RefCounted {
public:
    // Gives false when the stream has ended well, else raises RpcError.
    virtual Task<bool> MoveNext(CancellationToken token = {}) = 0;
    virtual const Bytes& Current() const = 0;
};

struct DuplexCall {
    Ref<StreamWriter> Writer;
    Ref<StreamReader> Reader;
    // Holds what the other side sent, with names in lower case.
    CallHeaders Headers;
    std::function<void()> Cancel;
};

class CallInterceptor : public RefCounted {
public:
    // An interceptor wraps Writer and Reader here.
    virtual DuplexCall AsyncDuplexStreamingCall(DuplexCall call) { return call; }
};

class RpcChannel : public RefCounted {
public:
    // Takes an absolute URI, where "https" means TLS, and does not connect yet.
    static Ref<RpcChannel> Open(std::string_view address);
    ~RpcChannel() override;

    // Gives the same connection with wrapped streams.
    Ref<RpcChannel> Intercept(Ref<CallInterceptor> interceptor) const;

    // Raises RpcError. Nothing is retried, and there is no time limit.
    Task<Bytes> UnaryCall(std::string path, Bytes request, CallHeaders headers = {});

    // Ends when the server has accepted the stream; a refusal raises RpcError. The token covers the opening only.
    Task<DuplexCall> DuplexStream(std::string path, CallHeaders headers, CancellationToken token = {});

    // Ends every call, and is done within 1 s, whatever the server does.
    Task<> Shutdown();

private:
    template <class T, class... Args> friend Ref<T> New(Args&&... args);
    RpcChannel(std::shared_ptr<class RpcConnection> connection, std::vector<Ref<CallInterceptor>> interceptors);

    std::shared_ptr<RpcConnection> _connection;
    std::vector<Ref<CallInterceptor>> _interceptors;
};

} // namespace orvanta
