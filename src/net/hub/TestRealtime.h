// A realtime server for tests: signs everybody in, and answers hub calls as the test says. Its hub is protected as the
// game's is.
#pragma once

#include "core/settings/StartSettings.h"
#include "engine/base/Log.h"
#include "engine/outside/LiveFrames.h"
#include "engine/outside/MessagePack.h"
#include "engine/outside/Peer.h"
#include "net/hub/EncryptionInterceptor.h"
#include "net/hub/GameHubClient.h"
#include "net/hub/GameProtocolEncryptionHelper.h"
#include "net/messages/SignInMessages.h"

namespace orvanta::testnet {

// Hashes the name with 32-bit FNV-1a. The hash is unsigned so that the multiplication wraps, and
// each letter goes through uint8_t so that bytes above 127 aren't sign-extended. The id may come
// out negative: an empty name keeps the start value 2166136261, which becomes -2128831035.
constexpr int32_t IdOf(std::string_view name) { // as peers know a call
    uint32_t hash = 2166136261;
    for (char letter : name) hash = (hash ^ static_cast<uint8_t>(letter)) * 16777619;
    return static_cast<int32_t>(hash);
}

inline void SetKeys() {
    StartSettings::Set("hub_crypt_key", "0123456789abcdefghijklmnopqrstuv");
    StartSettings::Set("hub_auth_key", "ABCDEFGHIJKLMNOPQRSTUVWXYZ012345");
}

class Lines : public LogSink {
public:
    // Registers itself for as long as it lives, so the LoggerFactory must outlive it.
    explicit Lines(LoggerFactory& loggers) : _loggers(loggers) { _loggers.AddSink(*this); }
    ~Lines() override { _loggers.RemoveSink(*this); }
    void Write(const LogRecord& record) override { All.push_back(_loggers.Render(record)); }
    // Counts lines, not occurrences: a line holding the text twice counts once.
    size_t Count(std::string_view text) const {
        return std::ranges::count_if(All, [text](const std::string& line) { return line.find(text) != line.npos; });
    }
    std::vector<std::string> All;

private:
    LoggerFactory& _loggers;
};

class Server {
public:
    using Handler = std::function<Task<Bytes>(Bytes payload)>;

    Server() {
        SetKeys();
        Open("127.0.0.1:0");
    }
    ~Server() { Close(); }

    void Close() { // as if the machine went down
        // Only the connections and the server go. Handlers, Asked, SignIns and _port stay, so a
        // test can go on counting after Reopen().
        Hubs.clear();
        if (_server) _server->Shutdown().Forget();
        _server.reset();
    }
    // Binds the port that the first Open() got by asking for port 0, so an Address() handed out
    // earlier stays valid.
    void Reopen() { Open("127.0.0.1:" + std::to_string(_port)); }
    std::string Address() const { return "http://127.0.0.1:" + std::to_string(_port); }

    template <class Answer, class Request>
    void On(std::string_view call, std::function<Answer(const Request&)> handler) {
        // A second On() for the same call replaces the first. A lambda doesn't deduce
        // std::function, so name Answer and Request when passing one. For an answer that comes
        // later, put a Handler into Handlers directly.
        Handlers[IdOf(call)] = [handler](Bytes payload) {
            return Task<Bytes>::Done(EncodeMessage(handler(DecodeMessage<Request>(payload))));
        };
    }
    template <class Message> void Broadcast(std::string_view name, const Message& message) {
        for (const Ref<HubPeer>& hub : Hubs) hub->Broadcast(IdOf(name), EncodeMessage(message));
    }
    // Goes to the newest stream's raw writer, past the encryption, so a stream must have opened
    // first.
    void SendGarbage() { _lastWriter->Write(Bytes(100, 7)).Forget(); }
    size_t CountOf(std::string_view call) const { return std::ranges::count(Asked, IdOf(call)); }

    std::map<int32_t, Handler> Handlers; // others get an empty answer
    std::vector<int32_t> Asked;
    std::vector<Ref<HubPeer>> Hubs;
    std::vector<Halvex::SignInRequest> SignIns;
    std::string Bearer;
    bool Refuse = false, Ignore = false; // sign-ins

private:
    void Open(const std::string& address) {
        _server = std::make_unique<RpcServer>(address);
        _port = _server->Port();
        _server->OnUnary("/IAccountService/SignInAsync", [this](Bytes request, const CallHeaders&) {
            // Recorded before Ignore and Refuse are looked at, so failed attempts count too: after
            // one refused sign-in, the next gets "token2".
            SignIns.push_back(DecodeMessage<Halvex::SignInRequest>(request));
            // Nothing completes _never, so the client waits until it gives up by itself.
            if (Ignore) return _never.Awaited();
            Halvex::SignInResponse answer;
            answer.UserId = Halvex::UserUid("u1");
            answer.Token = Halvex::AuthToken("token" + std::to_string(SignIns.size()));
            // 0xc0 is MessagePack's nil, a reply with no response object in it.
            return Task<Bytes>::Done(Refuse ? Bytes{0xc0} : EncodeMessage(answer));
        });
        _server->OnStream(std::string(GameHubClient::Path), [this](DuplexCall call) {
            for (const auto& [name, value] : call.Headers)
                if (name == "authorization") Bearer = value;
            // Must be taken before the call is moved into the interceptor below.
            _lastWriter = call.Writer;
            EncryptionInterceptor protection(Loggers, std::make_shared<GameProtocolEncryptionHelper>());
            Hubs.push_back(New<HubPeer>(protection.AsyncDuplexStreamingCall(std::move(call)), [this](int32_t id,
                                                                                                     Bytes payload) {
                // Noted before the lookup, so CountOf() also sees calls that have no handler.
                Asked.push_back(id);
                const auto handler = Handlers.find(id);
                return handler == Handlers.end() ? Task<Bytes>::Done(Bytes{0xc0}) : handler->second(std::move(payload));
            }));
            return Hubs.back()->Run();
        });
    }

    LoggerFactory Loggers;
    const CompletionSource<Bytes> _never;
    Ref<StreamWriter> _lastWriter;
    std::unique_ptr<RpcServer> _server;
    int32_t _port = 0;
};

} // namespace orvanta::testnet
