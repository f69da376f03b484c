/*
 * Implements what client and server streams share: queues of writes, a chain of reads and the
 * passage of results between two threads. StreamEnd lives on the main thread and passes its sends
 * to RpcStream, which starts gRPC operations under its mutex. Their completions come back on the
 * RpcQueue thread and are posted to the StreamEnd, where they wake the coroutines of the writer
 * and reader. A stream is freed only when it is over and no operation is running, because gRPC
 * uses its memory until then.
 */
#include "engine/outside/RpcStream.h"

#include "engine/base/tasks/Frame.h"

namespace orvanta {
namespace {

grpc::ByteBuffer BufferFrom(Bytes message) { // without a copy: the buffer owns the bytes
    auto* owned = new Bytes(std::move(message));
    // gRPC calls the function with the last argument once nothing refers to the slice any more,
    // and that deletes the vector.
    const grpc::Slice slice(
        owned->data(), owned->size(), [](void* bytes) { delete static_cast<Bytes*>(bytes); }, owned);
    return grpc::ByteBuffer(&slice, 1);
}

Bytes BytesFrom(const grpc::ByteBuffer& buffer) {
    std::vector<grpc::Slice> slices;
    Bytes bytes;
    // A buffer that cannot be read gives the same result as an empty message.
    if (!buffer.Valid() || !buffer.Dump(&slices).ok()) return bytes;
    bytes.reserve(buffer.Length());
    for (const grpc::Slice& slice : slices) bytes.insert(bytes.end(), slice.begin(), slice.end());
    return bytes;
}

class RpcWriter : public StreamWriter {
public:
    explicit RpcWriter(std::shared_ptr<StreamEnd> end) : _end(std::move(end)) {}
    Task<> Write(Bytes message) override { return Send(_end, StreamItem::Message, std::move(message)); }
    Task<> Complete() override { return Send(_end, StreamItem::Last, {}); }

private:
    // Static, with the end passed by value, so a send under way keeps the stream alive even when
    // the writer itself has been let go.
    static Task<> Send(std::shared_ptr<StreamEnd> end, StreamItem kind, Bytes message) {
        end->Accept();
        // False says only that the item was not sent. The reason comes with the ending, so the
        // loop waits for that before it throws, and it throws even if the stream ended well.
        if (co_await end->Send(kind, std::move(message))) co_return;
        while (!end->Ending) co_await end->Change();
        throw end->Error();
    }

    std::shared_ptr<StreamEnd> _end;
};

class RpcReader : public StreamReader {
public:
    explicit RpcReader(std::shared_ptr<StreamEnd> end) : _end(std::move(end)) {}
    const Bytes& Current() const override { return _current; }

    Task<bool> MoveNext(CancellationToken token) override {
        _end->Accept();
        while (_end->Arrived.empty() && !_end->Ending) co_await _end->Change().With(token);
        // What arrived before the ending is handed out first: two messages and then an Ok ending
        // give true, true, false.
        if (_end->Arrived.empty()) {
            if (_end->Ending == RpcCode::Ok) co_return false;
            throw _end->Error();
        }
        // The reference from Current() shows this message until the next successful MoveNext
        // replaces it.
        _current = std::move(_end->Arrived.front());
        _end->Arrived.pop_front();
        co_return true;
    }

private:
    std::shared_ptr<StreamEnd> _end;
    Bytes _current;
};

} // namespace

RpcQueue::RpcQueue(std::unique_ptr<grpc::CompletionQueue> queue) : _queue(std::move(queue)) {
    // Its queue has to outlive this object.
    Frame::Post([] {});
    _thread = std::thread([this] {
        void* tag = nullptr;
        bool ok = false;
        // Next blocks for a completion and returns false only when the queue is shut down and
        // drained.
        while (_queue->Next(&tag, &ok)) {
            // Takes over the function that Tag allocated, so whatever is given to this queue as a
            // tag has to come from Tag.
            const std::unique_ptr<std::function<void(bool)>> then(static_cast<std::function<void(bool)>*>(tag));
            (*then)(ok);
        }
    });
}

// Cancelled operations still come back through the queue, so the thread runs on until the last one
// is drained. This must not run on that thread, which cannot join itself.
RpcQueue::~RpcQueue() {
    AbandonAll();
    _queue->Shutdown();
    _thread.join();
}

void* RpcQueue::Tag(std::function<void(bool ok)> then) {
    return new std::function<void(bool)>(std::move(then));
}

bool RpcQueue::Add(const std::shared_ptr<RpcStream>& stream) {
    const std::lock_guard lock(_mutex);
    // Held weakly: being listed here does not keep a stream alive.
    if (!_closing) _streams.emplace(stream.get(), stream);
    return !_closing;
}

void RpcQueue::Remove(const RpcStream& stream) {
    const std::lock_guard lock(_mutex);
    _streams.erase(&stream);
}

void RpcQueue::AbandonAll() {
    std::map<const RpcStream*, std::weak_ptr<RpcStream>> streams;
    {
        const std::lock_guard lock(_mutex);
        _closing = true;
        // Copied so that the lock is released before Abandon, which can call Remove and lock this
        // mutex again. Elsewhere, too, a stream's mutex is taken before this one, not after it.
        streams = _streams;
    }
    for (const auto& [address, stream] : streams)
        if (const auto live = stream.lock()) live->Abandon();
}

StreamEnd::~StreamEnd() {
    if (Stream) Stream->Abandon();
}

void StreamEnd::OnAccepted(CallHeaders headers) {
    Accepted = true;
    Headers = std::move(headers);
    Announce();
}

void StreamEnd::OnMessage(Bytes message) {
    Arrived.push_back(std::move(message));
    Announce();
}

void StreamEnd::OnSent(bool ok) {
    const CompletionSource<bool> sent = std::move(_sending.front());
    // Removed before it is completed, as the code that waits for it may send again.
    _sending.pop_front();
    sent.TrySetResult(ok);
}

void StreamEnd::OnEnd(RpcCode code, std::string text) {
    // The first ending counts. FreeWhenOver reports Cancelled for every stream, which matters only
    // if no better reason came before.
    if (Ending) return;
    Ending = code;
    _endingText = std::move(text);
    Announce();
}

// All who wait share one source until the next report. Since any kind of news wakes them, they
// check their own condition in a loop.
Task<> StreamEnd::Change() {
    if (!_change) _change.emplace();
    return _change->Awaited();
}

void StreamEnd::Announce() {
    if (!_change) return;
    // Emptied before it is completed, so that a woken coroutine that calls Change() again waits
    // for later news and not for this.
    const CompletionSource<> change = *std::exchange(_change, std::nullopt);
    change.TrySetResult();
}

Task<bool> StreamEnd::Send(StreamItem kind, Bytes message, grpc::Status status) {
    const CompletionSource<bool> sent;
    _sending.push_back(sent);
    Stream->Send(kind, std::move(message), std::move(status));
    return sent.Awaited();
}

void StreamEnd::Accept() {
    if (std::exchange(Accepted, true)) return;
    Send(StreamItem::Headers).Forget();
}

RpcError StreamEnd::Error() const {
    // Ok is no reason for a failure, so sending on a stream that ended well raises Unavailable
    // instead.
    if (!Ending || Ending == RpcCode::Ok) return RpcError(RpcCode::Unavailable, "the stream has ended");
    return RpcError(*Ending, _endingText);
}

DuplexCall StreamEnd::Call(const std::shared_ptr<StreamEnd>& end) {
    // Writer and reader share the end, while Cancel holds only the stream. Dropping the first two
    // therefore ends the call even if somebody keeps Cancel.
    return {New<RpcWriter>(end), New<RpcReader>(end), end->Headers, [stream = end->Stream] { stream->Cancel(); }};
}

void RpcStream::Send(StreamItem kind, Bytes message, grpc::Status status) {
    const std::lock_guard lock(_mutex);
    if (_over || _last) return ToMain([](StreamEnd& end) { end.OnSent(false); });
    _last = kind == StreamItem::Last;
    _outgoing.push_back(
        {kind, kind == StreamItem::Message ? BufferFrom(std::move(message)) : grpc::ByteBuffer(), std::move(status)});
    WriteNext();
}

void RpcStream::WriteNext() {
    // gRPC allows one write at a time. Whoever removes one of these obstacles has to call this
    // again.
    if (_writing || _outgoing.empty() || !_ready || _over) return;
    _writing = true;
    // gRPC is given a reference to the first item. It stays valid while others are added, as
    // push_back on a deque moves no elements.
    Write(_outgoing.front(), Operation([this](bool ok) {
              _writing = false;
              const Item item = std::move(_outgoing.front());
              _outgoing.pop_front();
              ToMain([ok](StreamEnd& end) { end.OnSent(ok); });
              // Comes before WriteNext, because the server's final status sets _over here and so
              // stops further writes.
              OnWritten(item);
              WriteNext();
          }));
}

void RpcStream::ReadNext() {
    if (_over) return OnReadEnd();
    Read(_incoming, Operation([this](bool ok) {
             if (!ok) return OnReadEnd();
             ToMain([message = BytesFrom(_incoming)](StreamEnd& end) mutable { end.OnMessage(std::move(message)); });
             // The next read uses the same buffer, so it starts only after the bytes have been
             // copied out.
             _incoming.Clear();
             ReadNext();
         }));
}

void RpcStream::Cancel() {
    const std::lock_guard lock(_mutex);
    if (!_over) TryCancel();
}

void RpcStream::Abandon() {
    const std::lock_guard lock(_mutex);
    // Cancels only the first time. If nothing is running, the stream is freed at once, otherwise
    // by the last operation to return.
    if (!std::exchange(_over, true)) TryCancel();
    FreeWhenOver();
}

// Call it under the mutex, and start the operation before releasing it. The tag holds the stream,
// so it outlives whatever gRPC still does with it.
void* RpcStream::Operation(std::function<void(bool ok)> then) {
    ++_running;
    return RpcQueue::Tag([self = shared_from_this(), then = std::move(then)](bool ok) {
        const std::lock_guard lock(self->_mutex);
        --self->_running;
        then(ok);
        // Checked after the callback, which may have started another operation and raised the
        // count again.
        self->FreeWhenOver();
    });
}

void RpcStream::FreeWhenOver() {
    // The order matters: _freed is set only when the first two conditions no longer hold, so a
    // later call can still do the work.
    if (!_over || _running > 0 || std::exchange(_freed, true)) return;
    Free();
    for (; !_outgoing.empty(); _outgoing.pop_front()) ToMain([](StreamEnd& end) { end.OnSent(false); });
    ToMain([](StreamEnd& end) { end.OnEnd(RpcCode::Cancelled, "the stream was closed"); });
    _queue.Remove(*this);
}

void RpcStream::ToMain(std::function<void(StreamEnd& end)> report) {
    // Only the weak reference travels, so a report for an end that is already gone is dropped.
    Frame::Post([end = _end, report = std::move(report)] {
        if (const auto live = end.lock()) report(*live);
    });
}

CallHeaders RpcStream::HeadersFrom(const std::multimap<grpc::string_ref, grpc::string_ref>& metadata) {
    CallHeaders headers;
    // The references point into memory of gRPC's context, hence the copies. A name that was sent
    // twice yields two pairs.
    for (const auto& [name, value] : metadata)
        headers.emplace_back(std::string(name.data(), name.size()), std::string(value.data(), value.size()));
    return headers;
}

} // namespace orvanta
