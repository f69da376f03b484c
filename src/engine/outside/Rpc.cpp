/*
 * Runs gRPC calls for the main program. RpcChannel is the outer face and shares an RpcConnection,
 * which starts a ClientStream per call on one common queue. The stream moves from step to step in
 * completion callbacks and passes its news through ToMain() to a StreamEnd, whose changes the
 * coroutines of RpcConnection await. A call goes through start, acceptance for hub streams,
 * reading and writing, and at last Finish(), which yields the status.
 */
#include "engine/outside/Rpc.h"

#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Strings.h"
#include "engine/base/text/Uri.h"
#include "engine/outside/RpcStream.h"

#include <grpcpp/create_channel.h>
#include <grpcpp/generic/generic_stub.h>
#include <grpcpp/security/credentials.h>

namespace orvanta {
namespace {

// The limit for a whole shutdown, not for each stream.
constexpr float ShutdownSeconds = 1;

// The position in the list is the status number, so the order matters: 14 gives "Unavailable". A
// negative code turns into a huge index and gives "Unknown", like any other number past the end.
std::string_view StatusName(RpcCode code) {
    static constexpr std::string_view names[] = {
        "Ok",       "Cancelled",      "Unknown",          "InvalidArgument",   "DeadlineExceeded",
        "NotFound", "AlreadyExists",  "PermissionDenied", "ResourceExhausted", "FailedPrecondition",
        "Aborted",  "OutOfRange",     "Unimplemented",    "Internal",          "Unavailable",
        "DataLoss", "Unauthenticated"};
    const auto index = static_cast<size_t>(code);
    return index < std::size(names) ? names[index] : "Unknown";
}

// gRPC ends the whole process when a header does not suit it.
CallHeaders CheckedHeaders(CallHeaders headers) {
    for (auto& [name, value] : headers) {
        // Lowered before the check, so capital letters are accepted and sent as small ones. An
        // empty value passes, an empty name does not.
        name = Strings::Lower(name);
        const auto fits = [](char letter) {
            return (letter >= 'a' && letter <= 'z') || (letter >= '0' && letter <= '9') || letter == '-' ||
                   letter == '_' || letter == '.';
        };
        const auto printable = [](char letter) { return letter >= ' ' && letter <= '~'; };
        if (name.empty() || !std::ranges::all_of(name, fits)) throw ArgumentError("headers", "This is no header name.");
        if (!std::ranges::all_of(value, printable))
            throw ArgumentError("headers", "A header value has to be plain text.");
    }
    return headers;
}

// One call from its start to its status. A hub stream waits for the server's acceptance before it
// reads or writes; other calls begin at once.
class ClientStream final : public RpcStream {
public:
    ClientStream(RpcQueue& queue, bool isHub) : RpcStream(queue), _isHub(isHub) {}

    void Start(const std::shared_ptr<StreamEnd>& end, grpc::GenericStub& stub, const std::string& path,
               const CallHeaders& headers) {
        const std::lock_guard lock(_mutex);
        _end = end;
        // Metadata has to be in the context before the call starts; gRPC sends it with the start.
        for (const auto& [name, value] : headers) _context->AddMetadata(name, value);
        _call = stub.PrepareCall(_context.get(), path, &_queue.Queue());
        if (!_queue.Add(shared_from_this())) {
            _over = true;
            return FreeWhenOver();
        }
        _call->StartCall(Operation([this](bool ok) { OnStarted(ok); }));
    }

private:
    void OnStarted(bool ok) {
        // A failed start also goes through Finish(), because that is where gRPC tells the reason.
        if (!ok || _over) return OnReadEnd();
        if (!_isHub) return Begin();
        _call->ReadInitialMetadata(Operation([this](bool received) {
            // Headers also come with a refusal; only this one says that the server has taken the stream.
            const auto& metadata = _context->GetServerInitialMetadata();
            // Without this header and its value "1" the stream is not accepted, even if headers
            // have arrived; the status from Finish() then explains the end.
            const auto hub = metadata.find("hub");
            if (!received || _over || hub == metadata.end() || hub->second != "1") return OnReadEnd();
            ToMain([headers = HeadersFrom(metadata)](StreamEnd& end) mutable { end.OnAccepted(std::move(headers)); });
            Begin();
        }));
    }

    void Begin() {
        // UnaryCall() hands over its request right after Start(), possibly before this point, so
        // writing is set going here as well as reading.
        _ready = true;
        WriteNext();
        ReadNext();
    }

    void Write(const Item& item, void* tag) override {
        // Closes the sending side only; the server may go on answering.
        if (item.What == StreamItem::Last)
            _call->WritesDone(tag);
        else
            _call->Write(item.Message, tag);
    }
    void Read(grpc::ByteBuffer& message, void* tag) override { _call->Read(&message, tag); }

    void OnReadEnd() override {
        if (_over) return;
        // _status is a member because gRPC fills it in later, when the operation completes.
        _call->Finish(&_status, Operation([this](bool) {
            _over = true;
            const auto code = static_cast<RpcCode>(_status.error_code());
            ToMain([code, text = _status.error_message()](StreamEnd& end) { end.OnEnd(code, text); });
        }));
    }

    // Only asks for the end; the status still arrives by way of Finish().
    void TryCancel() override { _context->TryCancel(); }
    void Free() override {
        // The call works with the context and therefore goes first.
        _call.reset();
        _context.reset();
    }

    const bool _isHub;
    std::unique_ptr<grpc::ClientContext> _context = std::make_unique<grpc::ClientContext>();
    std::unique_ptr<grpc::GenericClientAsyncReaderWriter> _call;
    grpc::Status _status;
};

// Created at the first call and shared by every connection.
RpcQueue& ClientQueue() {
    static RpcQueue queue(std::make_unique<grpc::CompletionQueue>());
    return queue;
}

std::shared_ptr<grpc::Channel> CreateChannel(const Uri& address) {
    const std::string scheme = Strings::Lower(address.Scheme());
    const bool isSecure = scheme == "https";
    std::string target = address.Authority();
    if (target.empty()) throw FormatError("The address has no host.");
    // Adds the port that the scheme implies: "host" becomes "host:443" with https and "host:80"
    // otherwise. An IPv6 host has colons of its own, so a closing bracket at the end shows that no
    // port follows.
    if (target.find_last_of(':') == target.npos || target.back() == ']') target += isSecure ? ":443" : ":80";

    grpc::ChannelArguments arguments;
    arguments.SetMaxReceiveMessageSize(LargestMessage);
    arguments.SetMaxSendMessageSize(LargestMessage);
    // gRPC does not repeat a failed call by itself; the caller gets to see the failure.
    arguments.SetInt(GRPC_ARG_ENABLE_RETRIES, 0);
    // Channels to one address would share their connection, and the growing pause after a failure with it.
    arguments.SetInt(GRPC_ARG_USE_LOCAL_SUBCHANNEL_POOL, 1);
    // The pause before connecting again starts at about 100 ms and grows to about a second.
    arguments.SetInt(GRPC_ARG_INITIAL_RECONNECT_BACKOFF_MS, 100);
    arguments.SetInt(GRPC_ARG_MAX_RECONNECT_BACKOFF_MS, 1000);
    // A line that has gone silent is found out by pings, within 20 s, also while nothing is sent.
    arguments.SetInt(GRPC_ARG_KEEPALIVE_TIME_MS, 10000);
    // A ping is due after 10 s and its answer within another 5 s, which makes about 15 s.
    arguments.SetInt(GRPC_ARG_KEEPALIVE_TIMEOUT_MS, 5000);
    arguments.SetInt(GRPC_ARG_KEEPALIVE_PERMIT_WITHOUT_CALLS, 1);
    // 0 lifts gRPC's limit on pings without data, which would otherwise silence them on an idle
    // line.
    arguments.SetInt(GRPC_ARG_HTTP2_MAX_PINGS_WITHOUT_DATA, 0);
    const auto credentials = isSecure ? grpc::SslCredentials({}) : grpc::InsecureChannelCredentials();
    return grpc::CreateCustomChannel("dns:///" + target, credentials, arguments);
}

Task<> NextPhase() { // a call never ends inside the call that started it
    const CompletionSource<> reached;
    Frame::Post([reached] { reached.TrySetResult(); });
    return reached.Awaited();
}

} // namespace

// Holds the gRPC channel and the streams begun on it. The calls are static coroutines that take
// the connection as a shared_ptr by value, so it outlives its RpcChannel while one of them still
// runs.
class RpcConnection {
public:
    explicit RpcConnection(std::string_view address) : _channel(CreateChannel(Uri(address))), _stub(_channel) {}

    std::shared_ptr<StreamEnd> Start(const std::string& path, CallHeaders headers, bool isHub) {
        headers = CheckedHeaders(std::move(headers));
        if (_closed) throw RpcError(RpcCode::Unavailable, "the channel is shut down");
        const auto end = std::make_shared<StreamEnd>();
        const auto stream = std::make_shared<ClientStream>(ClientQueue(), isHub);
        end->Stream = stream;
        stream->Start(end, _stub, path, headers);
        // The list holds weak pointers and so keeps no finished call alive; the expired ones are
        // cleared out at each start.
        std::erase_if(_streams, [](const auto& old) { return old.expired(); });
        _streams.push_back(end);
        return end;
    }

    static Task<Bytes> UnaryCall(std::shared_ptr<RpcConnection> connection, std::string path, Bytes request,
                                 CallHeaders headers) {
        // Errors from Start(), such as a bad header, therefore surface in the awaited task and not
        // in the call to UnaryCall().
        co_await NextPhase();
        const std::shared_ptr<StreamEnd> end = connection->Start(path, std::move(headers), false);
        // No hub header is awaited here, so the acceptance is set by hand.
        end->Accepted = true;
        // Neither send is awaited: if one fails, the status below tells about it. Last has to
        // follow the message, as it closes the sending side.
        end->Send(StreamItem::Message, std::move(request)).Forget();
        end->Send(StreamItem::Last).Forget();
        while (!end->Ending) co_await end->Change();
        if (end->Ending != RpcCode::Ok) throw end->Error();
        // Status Ok without a message is still an error, as the caller expects bytes. If several
        // arrived, the first one counts.
        if (end->Arrived.empty()) throw RpcError(RpcCode::Internal, "the server sent no answer");
        co_return std::move(end->Arrived.front());
    }

    static Task<DuplexCall> DuplexStream(std::shared_ptr<RpcConnection> connection,
                                         std::vector<Ref<CallInterceptor>> interceptors, std::string path,
                                         CallHeaders headers, CancellationToken token) {
        token.ThrowIfCancelled();
        co_await NextPhase();
        const std::shared_ptr<StreamEnd> end = connection->Start(path, std::move(headers), true);
        while (!end->Accepted && !end->Ending) co_await end->Change().With(token);
        // Acceptance decides: a stream that was accepted and has ended since is still handed out.
        if (!end->Accepted) throw end->Error();
        DuplexCall call = StreamEnd::Call(end);
        // Each interceptor wraps the result of the one before, so the last one added is the
        // outermost: A, then B gives B(A(call)).
        for (const Ref<CallInterceptor>& interceptor : interceptors)
            call = interceptor->AsyncDuplexStreamingCall(std::move(call));
        co_return call;
    }

    static Task<> Shutdown(std::shared_ptr<RpcConnection> connection) {
        // Set first, so that Start() raises from now on. That also keeps _streams unchanged while
        // the loop below is suspended in the middle of it.
        connection->_closed = true;
        for (const std::weak_ptr<StreamEnd>& stream : connection->_streams)
            if (const auto end = stream.lock()) end->Stream->Cancel();
        // All streams were cancelled before the wait, so they wind down side by side and share
        // this one limit. A stream that is gone counts as ended.
        const Deadline limit(ShutdownSeconds, TimeKind::Real);
        for (const std::weak_ptr<StreamEnd>& stream : connection->_streams) {
            while (!limit.IsReached()) {
                const auto end = stream.lock();
                if (!end || end->Ending) break;
                co_await Frame::Next();
            }
        }
    }

private:
    std::shared_ptr<grpc::Channel> _channel;
    grpc::GenericStub _stub;
    std::vector<std::weak_ptr<StreamEnd>> _streams;
    bool _closed = false;
};

// The message joins name and text, as in "Unavailable: the channel is shut down"; without a text
// the name stands alone.
RpcError::RpcError(RpcCode code, std::string_view text)
    : Error(std::string(StatusName(code)) + (text.empty() ? "" : ": ") + std::string(text))
    , _code(code)
    , _text(text) {}

RpcChannel::RpcChannel(std::shared_ptr<RpcConnection> connection, std::vector<Ref<CallInterceptor>> interceptors)
    : _connection(std::move(connection))
    , _interceptors(std::move(interceptors)) {}
RpcChannel::~RpcChannel() = default;

// An address without a host raises here, but an unreachable one shows up with the first call,
// since gRPC connects when it is needed.
Ref<RpcChannel> RpcChannel::Open(std::string_view address) {
    return New<RpcChannel>(std::make_shared<RpcConnection>(address), std::vector<Ref<CallInterceptor>>());
}

// Leaves this channel as it is and gives a new one with a longer list. Both share the connection,
// so shutting down either ends the calls of both.
Ref<RpcChannel> RpcChannel::Intercept(Ref<CallInterceptor> interceptor) const {
    auto interceptors = _interceptors;
    interceptors.push_back(std::move(interceptor));
    return New<RpcChannel>(_connection, std::move(interceptors));
}

// The interceptors are not passed on: they apply to duplex streams alone.
Task<Bytes> RpcChannel::UnaryCall(std::string path, Bytes request, CallHeaders headers) {
    return RpcConnection::UnaryCall(_connection, std::move(path), std::move(request), std::move(headers));
}

Task<DuplexCall> RpcChannel::DuplexStream(std::string path, CallHeaders headers, CancellationToken token) {
    return RpcConnection::DuplexStream(_connection, _interceptors, std::move(path), std::move(headers),
                                       std::move(token));
}

Task<> RpcChannel::Shutdown() {
    return RpcConnection::Shutdown(_connection);
}

} // namespace orvanta
