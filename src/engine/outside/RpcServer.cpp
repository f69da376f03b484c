/*
 * Takes gRPC calls of any path and hands them to handlers that run on the main thread. One
 * ServerStream at a time waits for a call; when one arrives, the queue's thread sets the next one
 * waiting and posts the arrived one to the main thread. There Serve picks a handler by path, and
 * the handler's result or exception becomes the final status of the call. The core has to be owned
 * by a shared_ptr before it listens, as waiting streams refer to it weakly. Shutdown runs in a
 * fixed order: streams, then server, then queue.
 */
#include "engine/outside/Peer.h"

#include "engine/base/tasks/Frame.h"
#include "engine/outside/RpcStream.h"

#include <grpcpp/generic/async_generic_service.h>
#include <grpcpp/security/server_credentials.h>
#include <grpcpp/server.h>
#include <grpcpp/server_builder.h>

namespace orvanta {

class ServerStream;

// Streams hold this only weakly, so a call that reaches the main thread after the core is gone is
// dropped instead of served.
class RpcServerCore : public std::enable_shared_from_this<RpcServerCore> {
public:
    explicit RpcServerCore(std::string_view address);
    ~RpcServerCore() { Shutdown(); }

    void Listen();
    void Shutdown();
    void Serve(const std::shared_ptr<ServerStream>& stream);

    // Both maps are used without a lock, so handlers have to be registered on the main thread. A
    // path present in both is served as unary, since Serve looks here first.
    std::map<std::string, std::function<Task<Bytes>(Bytes, const CallHeaders&)>, std::less<>> Unary;
    std::map<std::string, std::function<Task<>(DuplexCall)>, std::less<>> Streams;
    int Port = 0;

private:
    static Task<> Answer(std::shared_ptr<StreamEnd> end, std::function<Task<Bytes>(Bytes, const CallHeaders&)> handler);
    static Task<> Run(std::shared_ptr<StreamEnd> end, std::function<Task<>(DuplexCall)> handler);

    // Declared before the server it is registered with, so it is destroyed after it.
    grpc::AsyncGenericService _service;
    std::unique_ptr<grpc::Server> _server;
    std::unique_ptr<RpcQueue> _queue;
};

class ServerStream final : public RpcStream {
public:
    using RpcStream::RpcStream;

    // Waits for a call; then the next stream waits, and the main thread serves this one.
    static void Listen(RpcQueue& queue, grpc::AsyncGenericService& service, std::weak_ptr<RpcServerCore> server) {
        const auto stream = std::make_shared<ServerStream>(queue);
        if (!queue.Add(stream)) return;
        // The call may arrive on the queue's thread before RequestCall has returned. Its callback
        // takes the same mutex and so waits until this function is done.
        const std::lock_guard lock(stream->_mutex);
        auto& calls = static_cast<grpc::ServerCompletionQueue&>(queue.Queue());
        void* tag = stream->Operation([self = stream.get(), &queue, &service, server](bool ok) {
            // The server was shut down before a call came. Marking the stream as over lets
            // Operation free it right after this callback.
            if (!ok) {
                self->_over = true;
                return;
            }
            self->_arrived = true;
            Listen(queue, service, server);
            // Abandon may have come while the stream was still waiting. TryCancel did nothing
            // then, because no call had arrived, so the cancelling is made up for here.
            if (self->_over) return self->TryCancel();
            const auto serve = [server, self = std::static_pointer_cast<ServerStream>(self->shared_from_this())] {
                if (const auto live = server.lock()) live->Serve(self);
            };
            // This callback runs on the queue's thread under the stream's mutex, so no handler may
            // run in it. The posted function holds the stream until the main thread gets to it.
            Frame::Post(serve);
        });
        service.RequestCall(stream->_context.get(), stream->_call.get(), &calls, &calls, tag);
    }

    // The end owns the stream, and the stream knows the end only weakly. So there is no cycle, and
    // letting go of the last reference to the end abandons the call.
    std::shared_ptr<StreamEnd> Begin() {
        const auto end = std::make_shared<StreamEnd>();
        end->Stream = shared_from_this();
        const std::lock_guard lock(_mutex);
        _end = end;
        if (_over) return end;
        end->Headers = HeadersFrom(_context->client_metadata());
        // Nothing can be queued yet, as the end has not been handed out; hence only reading is
        // started here.
        _ready = true;
        ReadNext();
        return end;
    }

    std::string Path() {
        // Free may already have dropped the context if the stream was abandoned before the main
        // thread reached it.
        const std::lock_guard lock(_mutex);
        return _context ? _context->method() : std::string();
    }

private:
    void Write(const Item& item, void* tag) override {
        if (item.What == StreamItem::Headers) {
            _context->AddInitialMetadata("hub", "1");
            _call->SendInitialMetadata(tag);
        } else if (item.What == StreamItem::Message)
            _call->Write(item.Message, tag);
        else
            _call->Finish(item.Status, tag);
    }
    // Once the final status is written nothing may start any more, and the stream is freed when
    // its last read has returned.
    void OnWritten(const Item& item) override { _over |= item.What == StreamItem::Last; }
    void Read(grpc::ByteBuffer& message, void* tag) override { _call->Read(&message, tag); }
    void OnReadEnd() override {
        // A failed read counts as a good end, so a handler's MoveNext returns false both when the
        // client has completed and when it has cancelled. The first ending stays, so the later
        // report from FreeWhenOver changes nothing.
        ToMain([](StreamEnd& end) { end.OnEnd(RpcCode::Ok, {}); });
    }
    void TryCancel() override {
        if (_arrived) _context->TryCancel();
    }
    void Free() override {
        // The call holds a pointer to the context and therefore goes first.
        _call.reset();
        _context.reset();
    }

    std::unique_ptr<grpc::GenericServerContext> _context = std::make_unique<grpc::GenericServerContext>();
    std::unique_ptr<grpc::GenericServerAsyncReaderWriter> _call =
        std::make_unique<grpc::GenericServerAsyncReaderWriter>(_context.get());
    bool _arrived = false;
};

namespace {

// An RpcError keeps its number and bare text: Unauthenticated with "who are you" becomes status 16
// with just that text, without the status name that Message() puts in front. Other exceptions
// become UNKNOWN.
grpc::Status StatusOf(const std::exception_ptr& error) {
    try {
        std::rethrow_exception(error);
    } catch (const RpcError& refusal) {
        return grpc::Status(static_cast<grpc::StatusCode>(refusal.Code()), refusal.Text());
    } catch (...) {
        return grpc::Status(grpc::StatusCode::UNKNOWN, ErrorMessage(error));
    }
}

} // namespace

RpcServerCore::RpcServerCore(std::string_view address) {
    grpc::ServerBuilder builder;
    // Plain text without TLS. Port receives the port that was really bound, which is how an
    // address ending in ":0" learns its number.
    builder.AddListeningPort(std::string(address), grpc::InsecureServerCredentials(), &Port);
    builder.RegisterAsyncGenericService(&_service);
    // 64 << 20 is 67108864 bytes, for either direction.
    builder.SetMaxReceiveMessageSize(LargestMessage);
    builder.SetMaxSendMessageSize(LargestMessage);
    // A port in use is an error, not to be shared.
    builder.AddChannelArgument(GRPC_ARG_ALLOW_REUSEPORT, 0);
    // The clients' pings are welcome, also while no call is under way.
    builder.AddChannelArgument(GRPC_ARG_KEEPALIVE_PERMIT_WITHOUT_CALLS, 1);
    builder.AddChannelArgument(GRPC_ARG_HTTP2_MIN_RECV_PING_INTERVAL_WITHOUT_DATA_MS, 1000);
    // Zero means that no number of early pings makes the server close the connection.
    builder.AddChannelArgument(GRPC_ARG_HTTP2_MAX_PING_STRIKES, 0);
    auto queue = builder.AddCompletionQueue();
    _server = builder.BuildAndStart();
    if (!_server || Port == 0) throw RpcError(RpcCode::Unavailable, "cannot listen on " + std::string(address));
    _queue = std::make_unique<RpcQueue>(std::move(queue));
}

// Not part of the constructor, because weak_from_this() is empty until the shared_ptr exists.
void RpcServerCore::Listen() {
    ServerStream::Listen(*_queue, _service, weak_from_this());
}

// Abandoning first cancels the calls and keeps new streams from starting. The deadline of now
// makes gRPC cancel what is left, and the queue goes last because the server still needs its
// thread to shut down. A second call finds no queue and returns.
void RpcServerCore::Shutdown() {
    if (!_queue) return;
    _queue->AbandonAll();
    _server->Shutdown(std::chrono::system_clock::now());
    _queue.reset();
}

void RpcServerCore::Serve(const std::shared_ptr<ServerStream>& stream) {
    const std::string path = stream->Path();
    const std::shared_ptr<StreamEnd> end = stream->Begin();
    if (const auto unary = Unary.find(path); unary != Unary.end())
        Answer(end, unary->second).Forget();
    else if (const auto streams = Streams.find(path); streams != Streams.end())
        Run(end, streams->second).Forget();
    // This keeps the stream until the refusal is sent, as one that is let go before counts as cancelled.
    else
        Run(end, [](DuplexCall) -> Task<> {
            // RpcCode has no name for this status, but the cast keeps its number, 12, which
            // StatusOf passes on.
            throw RpcError(static_cast<RpcCode>(grpc::StatusCode::UNIMPLEMENTED), "unknown path");
        }).Forget();
}

Task<> RpcServerCore::Answer(std::shared_ptr<StreamEnd> end,
                             std::function<Task<Bytes>(Bytes, const CallHeaders&)> handler) {
    grpc::Status status;
    // Set by hand, so that no separate headers item is queued for a unary call.
    end->Accepted = true;
    try {
        while (end->Arrived.empty() && !end->Ending) co_await end->Change();
        // The client ended without a request. Returning lets go of the end, whose destructor
        // abandons the call.
        if (end->Arrived.empty()) co_return;
        Bytes answer = co_await handler(std::move(end->Arrived.front()), end->Headers);
        // Not awaited, because the status below is queued behind it and is awaited.
        end->Send(StreamItem::Message, std::move(answer)).Forget();
    } catch (...) {
        status = StatusOf(std::current_exception());
    }
    // Stands after the catch block because C++ allows no co_await inside one. Waiting keeps the
    // end alive until the status is written; without it the destructor would cancel the call
    // first.
    co_await end->Send(StreamItem::Last, {}, status);
}

// A handler that throws before its first read or write refuses the stream, since only those send
// the headers that accept it. One that returns normally leaves the status at OK.
Task<> RpcServerCore::Run(std::shared_ptr<StreamEnd> end, std::function<Task<>(DuplexCall)> handler) {
    grpc::Status status;
    try {
        co_await handler(StreamEnd::Call(end));
    } catch (...) {
        status = StatusOf(std::current_exception());
    }
    co_await end->Send(StreamItem::Last, {}, status);
}

RpcServer::RpcServer(std::string_view address) : _core(std::make_shared<RpcServerCore>(address)) {
    _core->Listen();
}

RpcServer::~RpcServer() = default;

int32_t RpcServer::Port() const {
    return _core->Port;
}

void RpcServer::OnUnary(std::string path,
                        std::function<Task<Bytes>(Bytes request, const CallHeaders& headers)> handler) {
    // Replaces an earlier handler of the same path. Calls under way keep the copy they were
    // started with.
    _core->Unary[std::move(path)] = std::move(handler);
}

void RpcServer::OnStream(std::string path, std::function<Task<>(DuplexCall call)> handler) {
    _core->Streams[std::move(path)] = std::move(handler);
}

Task<> RpcServer::Shutdown() {
    _core->Shutdown();
    return Task<>::Done();
}

} // namespace orvanta
