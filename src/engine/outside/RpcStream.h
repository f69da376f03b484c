// Both ends of a gRPC stream, for the Rpc*.cpp files alone. Each stream has two halves: RpcStream starts gRPC's
// operations and hears of their end on the queue's thread; StreamEnd is what the main thread sees. What happens on the
// queue's thread reaches the main thread through Frame::Post, in order.
#pragma once

#include "engine/outside/Rpc.h"

#include <grpcpp/completion_queue.h>
#include <grpcpp/support/byte_buffer.h>
#include <grpcpp/support/status.h>
#include <grpcpp/support/string_ref.h>

namespace orvanta {

class RpcStream;

inline constexpr int LargestMessage = 64 << 20; // a full world arrives as one message

enum class StreamItem : int32_t { Headers, Message, Last }; // last: the client writes no more, the server ends the call

// The thread that waits for gRPC's completion queue. It runs no code of the game.
class RpcQueue {
public:
    explicit RpcQueue(std::unique_ptr<grpc::CompletionQueue> queue);
    ~RpcQueue();

    grpc::CompletionQueue& Queue() { return *_queue; }
    static void* Tag(std::function<void(bool ok)> then); // runs on the thread

    bool Add(const std::shared_ptr<RpcStream>& stream); // false: too late, it must not start anything
    void Remove(const RpcStream& stream);
    void AbandonAll(); // for good: before the queue can shut down, every operation has to end

private:
    std::unique_ptr<grpc::CompletionQueue> _queue;
    std::mutex _mutex;
    std::map<const RpcStream*, std::weak_ptr<RpcStream>> _streams;
    bool _closing = false;
    std::thread _thread;
};

class StreamEnd {
public:
    ~StreamEnd(); // ends the stream

    // What the other thread reports, on the main thread.
    void OnAccepted(CallHeaders headers);
    void OnMessage(Bytes message);
    void OnSent(bool ok);
    void OnEnd(RpcCode code, std::string text);

    Task<> Change(); // ends with the next of these reports
    Task<bool> Send(StreamItem kind, Bytes message = {}, grpc::Status status = {});
    void Accept();          // the server's half: tells the client
    RpcError Error() const; // why nothing more can be sent or read

    static DuplexCall Call(const std::shared_ptr<StreamEnd>& end);

    std::shared_ptr<RpcStream> Stream;
    CallHeaders Headers;
    std::deque<Bytes> Arrived;
    std::optional<RpcCode> Ending; // none while more may arrive
    bool Accepted = false;

private:
    void Announce();

    std::deque<CompletionSource<bool>> _sending;
    std::optional<CompletionSource<>> _change;
    std::string _endingText;
};

class RpcStream : public std::enable_shared_from_this<RpcStream> {
public:
    explicit RpcStream(RpcQueue& queue) : _queue(queue) {}
    virtual ~RpcStream() = default;

    // Any thread. Writes wait their turn; each is reported by one OnSent.
    void Send(StreamItem kind, Bytes message, grpc::Status status);
    void Cancel();
    void Abandon(); // cancels, and frees what gRPC holds as soon as its last operation has returned

    static CallHeaders HeadersFrom(const std::multimap<grpc::string_ref, grpc::string_ref>& metadata);

protected:
    struct Item {
        StreamItem What;
        grpc::ByteBuffer Message;
        grpc::Status Status;
    };

    // All of these run under the mutex.
    virtual void Write(const Item& item, void* tag) = 0;
    virtual void Read(grpc::ByteBuffer& message, void* tag) = 0;
    virtual void OnReadEnd() = 0;
    virtual void OnWritten(const Item& item) {}
    virtual void TryCancel() = 0;
    virtual void Free() = 0;

    void* Operation(std::function<void(bool ok)> then);
    void ReadNext();
    void WriteNext();
    void FreeWhenOver();
    void ToMain(std::function<void(StreamEnd& end)> report);

    RpcQueue& _queue;
    std::mutex _mutex;
    std::weak_ptr<StreamEnd> _end; // locked on the main thread only
    bool _ready = false;           // writes may start
    bool _over = false;            // nothing may start any more

private:
    std::deque<Item> _outgoing; // the first one is under way while _writing
    grpc::ByteBuffer _incoming;
    int32_t _running = 0;
    bool _writing = false, _last = false, _freed = false;
};

} // namespace orvanta
