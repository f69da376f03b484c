/*
 * Wraps the server's end of a hub stream, so that frames are encrypted, authenticated and
 * numbered, and so that faults can be played on it. Protect puts a Reader and a Writer around the
 * call. They share one FrameNumbers, since the counters coming in are checked against those sent
 * out. A frame is decrypted and checked for repetition before it is handed on. The faults touch
 * only sync messages: one hits those coming in, the others the answers going out.
 */
#include "practice/PracticeLine.h"

#include "core/settings/StartSettings.h"
#include "engine/base/tasks/Frame.h"
#include "engine/outside/Crypto.h"
#include "engine/outside/HubFrame.h"
#include "net/hub/AesThenHmac.h"
#include "net/messages/SyncMessages.h"
#include "practice/PracticeFaults.h"

namespace orvanta {
namespace {

constexpr int32_t counterSize = 4;

// The lowest byte comes first: 01 02 00 00 is 513. The frame must hold four bytes, so this is
// called only after it was decrypted.
uint32_t CounterOf(BytesView frame) {
    uint32_t counter = 0;
    for (size_t i = 0; i < counterSize; ++i) counter |= uint32_t(frame[i]) << (8 * i);
    return counter;
}

bool IsSync(const HubFrame& frame) {
    return frame.MethodId == MethodId("SyncQueueActiveTransportAsync");
}

class FrameNumbers : public RefCounted { // of one connection
public:
    FrameNumbers() {
        uint8_t random[2];
        FillWithSecureRandom(random);
        // The upper half is random, so that counters from another connection are unlikely to fit
        // here. The 1 keeps 0 free for a client that has seen no frame yet. Next counts before it
        // writes, so First itself is not sent.
        First = Sent = uint32_t(random[0]) << 24 | uint32_t(random[1]) << 16 | 1;
    }

    Bytes Next() {
        ++Sent;
        Bytes counter;
        for (int32_t i = 0; i < counterSize; ++i) counter.push_back(static_cast<uint8_t>(Sent >> (8 * i)));
        return counter;
    }
    void Check(uint32_t counter, const HubFrame& frame) {
        // With First 1, Sent 5 and Echoed 3, the counters 3 to 5 pass, while 0, 2 and 6 do not.
        // The same counter may come again, because the client can send several frames between two
        // of ours.
        const bool isKnown = counter == 0 ? Echoed == 0 : counter > First && counter >= Echoed && counter <= Sent;
        // As the counter may repeat, it can't expose a repeated call by itself. So the numbers of
        // calls must rise too, starting above 0.
        const bool isNew = frame.Kind != HubFrameKind::Call || frame.Number > Call;
        if (!isKnown || !isNew) throw RpcError(RpcCode::Aborted, "a frame came again");
        Echoed = counter;
        if (frame.Kind == HubFrameKind::Call) Call = frame.Number;
    }

    uint32_t First, Sent, Echoed = 0;
    int32_t Call = 0;
};

class Reader : public StreamReader {
public:
    Reader(Ref<StreamReader> inner, Ref<FrameNumbers> numbers, std::shared_ptr<PracticeFaults> faults)
        : _inner(std::move(inner))
        , _numbers(std::move(numbers))
        , _faults(std::move(faults)) {}

    Task<bool> MoveNext(CancellationToken token) override {
        if (!co_await _inner->MoveNext(token)) co_return false;
        const Bytes& frame = _inner->Current();
        auto plain = frame.empty() ? std::nullopt
                                   : AesThenHmac::SimpleDecrypt(frame, PracticeLine::CryptKey(),
                                                                PracticeLine::AuthKey(), counterSize);
        if (!plain) throw RpcError(RpcCode::Unauthenticated, "the frame was not made with our keys");
        const HubFrame read = HubFrame::Read(*plain);
        _numbers->Check(CounterOf(frame), read);
        // The frame has passed all checks and is dropped only now, so the fault looks like a lost
        // connection and not like a wrong key.
        if (IsSync(read) && PracticeFaults::Take(_faults->Unheard)) throw RpcError(RpcCode::Unavailable, "not heard");
        _current = std::move(*plain);
        co_return true;
    }
    const Bytes& Current() const override { return _current; }

private:
    Ref<StreamReader> _inner;
    Ref<FrameNumbers> _numbers;
    std::shared_ptr<PracticeFaults> _faults;
    Bytes _current;
};

class Writer : public StreamWriter {
public:
    Writer(DuplexCall call, Ref<FrameNumbers> numbers, std::shared_ptr<PracticeFaults> faults)
        : _call(std::move(call))
        , _numbers(std::move(numbers))
        , _faults(std::move(faults)) {}

    Task<> Write(Bytes message) override {
        const HubFrame frame = HubFrame::Read(message);
        if (frame.Kind != HubFrameKind::Answer || !IsSync(frame)) co_return co_await Send(std::move(message));
        PracticeFaults& faults = *_faults;
        // Faults can combine: a late answer may also be malformed and come twice. A lost one
        // returns before it is encrypted and uses up no number.
        if (PracticeFaults::Take(faults.Late)) co_await Frame::Delay(3, TimeKind::Real);
        if (PracticeFaults::Take(faults.Lost)) co_return;
        if (PracticeFaults::Take(faults.Malformed)) message = BrokenOff(HubFrame::Read(message));
        if (PracticeFaults::Take(faults.Cut)) {
            // The cut comes after the encryption, so the client gets half a frame and not a whole
            // frame with half a message.
            Bytes half = Protected(message);
            half.resize(half.size() / 2);
            co_await _call.Writer->Write(std::move(half));
            _call.Cancel();
            co_return;
        }
        // Each copy is encrypted with a number of its own. The message repeats, not the frame.
        if (PracticeFaults::Take(faults.Twice)) co_await Send(message);
        co_await Send(std::move(message));
    }
    Task<> Complete() override { return _call.Writer->Complete(); }

private:
    Bytes Protected(BytesView message) {
        return AesThenHmac::SimpleEncrypt(message, PracticeLine::CryptKey(), PracticeLine::AuthKey(), _numbers->Next());
    }
    Task<> Send(Bytes message) { return _call.Writer->Write(Protected(message)); }

    // The frame stays whole, with its number and method; only the JSON inside breaks off.
    static Bytes BrokenOff(const HubFrame& frame) {
        using namespace Halvex;
        constexpr std::string_view text = "{\"system\": {\"request_num\": ";
        SyncQueueActiveTransportResponse answer{SyncQueueActiveTransportResponseType::TsServerResponse,
                                                Bytes(text.begin(), text.end())};
        return HubFrame::Write(frame.Kind, frame.Number, frame.MethodId, EncodeMessage(answer));
    }

    DuplexCall _call;
    Ref<FrameNumbers> _numbers;
    std::shared_ptr<PracticeFaults> _faults;
};

// The characters of the setting are the key's bytes, with no hex or Base64 decoding.
Bytes KeyNamed(std::string_view name) {
    const std::string text = StartSettings::Text(name);
    return Bytes(text.begin(), text.end());
}

} // namespace

Bytes PracticeLine::CryptKey() {
    return KeyNamed("hub_crypt_key");
}

Bytes PracticeLine::AuthKey() {
    return KeyNamed("hub_auth_key");
}

DuplexCall PracticeLine::Protect(DuplexCall call, std::shared_ptr<PracticeFaults> faults) {
    const auto numbers = New<FrameNumbers>();
    DuplexCall safe = call;
    safe.Reader = New<Reader>(call.Reader, numbers, faults);
    // The Writer takes the whole call because it needs Cancel for a cut. It is moved only here,
    // after the Reader was taken from it.
    safe.Writer = New<Writer>(std::move(call), numbers, std::move(faults));
    return safe;
}

} // namespace orvanta
