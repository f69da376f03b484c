// A hub with a protection of its frames like the game's, for tests and measurements of HubClient and HubPeer.
#pragma once

#include "engine/outside/Crypto.h"
#include "engine/outside/HubClient.h"
#include "engine/outside/LiveFrames.h"
#include "engine/outside/Peer.h"

namespace orvanta::testhub {

using HubLines = std::shared_ptr<std::vector<std::string>>;

// Collects the messages in a list that it shares with the hub, so a test can read them while the
// client owns the log.
class Log : public HubLog {
public:
    explicit Log(HubLines lines) : _lines(std::move(lines)) {}
    void Error(std::exception_ptr error, std::string_view message) override {
        _lines->push_back("error: " + std::string(message) + ": " + ErrorMessage(error));
    }
    void Information(std::string_view message) override { _lines->emplace_back(message); }
    void Debug(std::string_view message) override { _lines->emplace_back(message); }
    void Trace(std::string_view message) override { _lines->emplace_back(message); }

private:
    HubLines _lines;
};

class Hub : public HubClient {
public:
    // The base is built before `Lines`, so both take their share from the parameter.
    explicit Hub(HubLines lines = std::make_shared<std::vector<std::string>>())
        : HubClient(std::make_unique<Log>(lines))
        , Lines(lines) {}
    using HubClient::Call;
    using HubClient::Notify;

    std::function<void(int32_t methodId, BytesView data)> OnBroadcast;
    HubLines Lines;

protected:
    void OnBroadcastEvent(int32_t methodId, BytesView data) override {
        if (OnBroadcast) OnBroadcast(methodId, data);
    }
    void OnResponseEvent(int32_t methodId, PendingCall& call, BytesView data) override {
        // The game does the same with ids that it does not know.
        if (methodId != 0) call.Complete(data);
    }
};

// One key serves for both the cipher and the tag, at both ends.
inline const Bytes Key(32, 7);

// Lays a frame out as 16 random bytes, the cipher text and a tag of 32 bytes over both. At the
// time of encryption `frame` holds just the random bytes and so serves as the initial vector.
inline Bytes Protect(const Bytes& plain) {
    Bytes frame(16);
    FillWithSecureRandom(frame);
    const Bytes cipher = EncryptAesCbc(plain, Key, frame);
    frame.reserve(16 + cipher.size() + 32);
    frame.insert(frame.end(), cipher.begin(), cipher.end());
    const auto tag = HmacSha256(Key, frame);
    frame.insert(frame.end(), tag.begin(), tag.end());
    return frame;
}

inline Bytes Open(const Bytes& frame) {
    const BytesView view(frame);
    // The smallest frame is 16 bytes of vector, one cipher block of 16 and the tag of 32.
    if (frame.size() < 64) throw CryptoError("too short");
    const BytesView body = view.first(view.size() - 32);
    // The tag is compared before anything is decrypted, so a changed frame ends here and its
    // contents do not reach the cipher.
    if (!EqualInConstantTime(HmacSha256(Key, body), view.last(32))) throw CryptoError("changed on the way");
    return DecryptAesCbc(body.subspan(16), Key, body.first(16));
}

class Writer : public StreamWriter {
public:
    explicit Writer(Ref<StreamWriter> inner) : _inner(std::move(inner)) {}
    Task<> Write(Bytes message) override { return _inner->Write(Protect(message)); }
    Task<> Complete() override { return _inner->Complete(); }

private:
    Ref<StreamWriter> _inner;
};

class Reader : public StreamReader {
public:
    explicit Reader(Ref<StreamReader> inner) : _inner(std::move(inner)) {}
    Task<bool> MoveNext(CancellationToken token) override {
        if (!co_await _inner->MoveNext(token)) co_return false;
        // The opened message replaces the last one, so a reference from `Current` shows new
        // contents after the next `MoveNext`. A frame that fails the check throws out of this
        // task.
        _current = testhub::Open(_inner->Current());
        co_return true;
    }
    const Bytes& Current() const override { return _current; }

private:
    Ref<StreamReader> _inner;
    Bytes _current;
};

// Wraps both directions of a call, so the client above it sends and receives plain messages while
// frames travel below.
class Protection : public CallInterceptor {
public:
    DuplexCall AsyncDuplexStreamingCall(DuplexCall call) override {
        call.Writer = New<Writer>(std::move(call.Writer));
        call.Reader = New<Reader>(std::move(call.Reader));
        return call;
    }
};

} // namespace orvanta::testhub
