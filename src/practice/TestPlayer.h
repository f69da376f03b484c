// A player without a program, for tests of the practice server: the client's own classes on a real connection.
#pragma once

#include "core/settings/StartSettings.h"
#include "engine/base/Log.h"
#include "engine/base/text/Json.h"
#include "engine/outside/LiveFrames.h"
#include "engine/outside/WebRequest.h"
#include "net/hub/AccountServiceClient.h"
#include "net/hub/AesThenHmac.h"
#include "net/hub/GameHubClient.h"
#include "net/hub/IGameHubReceiver.h"
#include "net/messages/ChatMessages.h"
#include "net/messages/DonationMessages.h"
#include "net/messages/InstantReplayMessages.h"
#include "net/messages/KeyValueMessages.h"
#include "net/messages/NoticeMessages.h"
#include "net/messages/SignInMessages.h"
#include "net/messages/SyncMessages.h"
#include "practice/PracticeLine.h"

namespace orvanta::practice {

// The client's half of the frames' protection: it sends back the last counter that it has seen.
struct ClientLine : public CallInterceptor {
    // Enciphers each message with the keys shared with the server and puts the line's counter in
    // front. The reader refreshes that counter, so a frame carries the last one received.
    struct Writer : public StreamWriter {
        Task<> Write(Bytes message) override {
            // The finished frame is kept before it is sent, so that a test can send the very same
            // bytes again.
            Line->LastFrame =
                AesThenHmac::SimpleEncrypt(message, PracticeLine::CryptKey(), PracticeLine::AuthKey(), Line->Counter);
            return Inner->Write(Line->LastFrame);
        }
        Task<> Complete() override { return Inner->Complete(); }
        Ref<ClientLine> Line;
        Ref<StreamWriter> Inner;
    };
    struct Reader : public StreamReader {
        Task<bool> MoveNext(CancellationToken token) override {
            if (!co_await Inner->MoveNext(token)) co_return false;
            const Bytes& frame = Inner->Current();
            // The 4 is the length of the counter that stands before the enciphered part.
            const auto plain = AesThenHmac::SimpleDecrypt(frame, PracticeLine::CryptKey(), PracticeLine::AuthKey(), 4);
            // A frame that fails the check ends the stream like a regular close, without an
            // exception.
            if (!plain) co_return false;
            // Taken only after the check, so a damaged frame can't change what the next write
            // sends back.
            Line->Counter.assign(frame.begin(), frame.begin() + 4);
            // Kept in the reader, because Current returns a reference. It holds until the next
            // MoveNext replaces it.
            Plain = *plain;
            co_return true;
        }
        const Bytes& Current() const override { return Plain; }
        Ref<ClientLine> Line;
        Ref<StreamReader> Inner;
        Bytes Plain;
    };

    // Puts the two wrappers around the call's own streams. They share this object, which is how a
    // counter that was read gets into the next frame that is written.
    DuplexCall AsyncDuplexStreamingCall(DuplexCall call) override {
        auto writer = New<Writer>();
        writer->Line = this;
        // The bare writer is kept as well: what is written to Raw skips both the enciphering and
        // LastFrame.
        writer->Inner = Raw = call.Writer;
        auto reader = New<Reader>();
        reader->Line = this;
        reader->Inner = call.Reader;
        call.Writer = writer;
        call.Reader = reader;
        return call;
    }
    // Four zero bytes stand for the counter until the server's first frame brings one.
    Bytes Counter = Bytes(4), LastFrame;
    Ref<StreamWriter> Raw;
};

class TestPlayer : public IGameHubReceiver {
public:
    // The frames are held by reference and must outlive the player.
    TestPlayer(LiveFrames& frames, std::string uid) : Uid(std::move(uid)), _frames(frames) {}

    // Signs in, opens the hub and logs in. It may be called again after a lost connection or a
    // restart: line and hub are made anew, while the session id, the request number and Heard
    // stay, so the player goes on with his old session.
    void Connect() {
        const Ref<RpcChannel> channel = RpcChannel::Open(StartSettings::Text("mo_server_url"));
        Halvex::SignInRequest request;
        request.Locale = Halvex::Locale("en");
        // No line exists yet and so no counter, hence the four zero bytes in front of the
        // enciphered id.
        request.EncryptedUid =
            AesThenHmac::SimpleEncrypt(BytesView(reinterpret_cast<const uint8_t*>(Uid.data()), Uid.size()),
                                       PracticeLine::CryptKey(), PracticeLine::AuthKey(), Bytes(4));
        const auto answer = _frames.Await(AccountServiceClient(channel).SignInAsync(request));
        Name = answer->Name.value_or("");
        // A new line for each connection, so its counter starts from zero again.
        Line = New<ClientLine>();
        Hub = New<GameHubClient>(*this, _log);
        // Only the hub's connection passes through the line. The sign-in above used the bare
        // channel, and its token now tells the server who connects.
        _frames.Await(Hub->Connect(channel->Intercept(Line), std::string(GameHubClient::Path),
                                   {{"authorization", "Bearer " + answer->Token.ToString()}}));
        _frames.Await(Hub->Login());
    }

    // The server's answer, or none when it only agrees.
    Ref<Dictionary> Synchronise(std::vector<std::string> commands, bool needsWorld = false,
                                std::string_view user = {}) {
        using namespace Halvex;
        SyncQueueActiveTransportRequest request;
        request.Request->UserId = user.empty() ? Uid : std::string(user);
        request.Request->NeedWorld = needsWorld ? 1 : 0;
        // Rises over reconnections too, so a player never uses a number twice.
        request.Request->RequestNum = ++_requests;
        request.Request->StringifiedActions = std::move(commands);
        // An empty id is left out. Tests clear SessionId to begin a new session.
        if (!SessionId.empty()) request.Request->SessionId = SessionId;
        const auto answer = _frames.Await(Hub->SyncQueueActiveTransportAsync(request));
        if (answer.ResponseType == SyncQueueActiveTransportResponseType::HalvexOk) return nullptr;
        const Value tree = Json::Read({reinterpret_cast<const char*>(answer.Data->data()), answer.Data->size()});
        // Only an answer with a world sets the session, and later requests then carry its id. The
        // path is not checked, so such an answer must hold an id even when it brings an error.
        if (needsWorld) SessionId = FindPath(tree.AsDictionary(), {"system", "session_id"})->ToText();
        return tree.AsDictionary();
    }
    // Gives the code of the first error only, and an empty text when there is no answer or no
    // errors. A list of errors, where there is one, must not be empty.
    static std::string ErrorOf(const Ref<Dictionary>& answer) {
        const Value* errors = answer ? FindPath(answer.get(), {"system", "errors"}) : nullptr;
        return errors ? (*(*errors->AsList())[0].AsDictionary())["code"].ToText() : "";
    }

    std::string Uid, Name, SessionId;
    Ref<ClientLine> Line;
    Ref<GameHubClient> Hub;
    // What the server has sent unasked, in order of arrival, as "squad: hello" or "received:
    // 1001". It is never emptied, so tests count entries to see whether something came once.
    std::vector<std::string> Heard;

    void OnUserOnlineInSquadGroup(const Halvex::UserJoinedResponse& m) override { Hear("online", m.Name.ToString()); }
    void OnUserOfflineInSquadGroup(const Halvex::UserLeftResponse& m) override { Hear("offline", m.Name.ToString()); }
    void OnChatNewMessageInSquadChat(const Halvex::ChatAddMessageResponse& m) override {
        Hear("squad", m.Message->Message.value_or(""));
    }
    void OnChatNewMessageInGlobalChat(const Halvex::ChatAddMessageResponse& m) override {
        Hear("global", m.Message->Message.value_or(""));
    }
    // Handlers with an empty body are there because the receiver needs them. They leave nothing in
    // Heard.
    void OnOnlineUpdated(const Halvex::OnlineUpdateResponse&) override {}
    void OnUnitDonatedToSomeone(const Halvex::UnitDonatedToSomeoneResponse& m) override {
        Hear("donated", m.UnitCode.ToString());
    }
    void OnUnitDonatedToUs(const Halvex::UnitDonatedToUsResponse& m) override {
        Hear("received", m.UnitCode.ToString());
    }
    void OnSquadKicked(const Halvex::SquadKickedResponse&) override {}
    void OnSquadJoined(const Halvex::SquadJoinedResponse&) override {}
    void OnSquadLeft(const Halvex::SquadLeftResponse&) override {}
    void OnSquadChanged(const Halvex::SquadChangedResponse&) override {}
    void OnSquadWarBattle(const Halvex::SquadWarBattleResponse&) override {}
    void OnSquadWarStateChanged(const Halvex::SquadWarStateChangedResponse&) override {}
    void OnForceDisconnect(const Halvex::ForceDisconnectResponse&) override { Hear("disconnect", "another device"); }
    void OnForceReload(const Halvex::ForceReloadResponse& m) override {
        // Each type other than Full is noted as "inbox".
        Hear("reload", m.ForceReloadType == Halvex::ForceReloadType::Full ? "all" : "inbox");
    }
    void OnInGameNotice(const Halvex::InGameNoticeResponse&) override {}
    void OnInstantReplayStart(const Halvex::InstantReplayStartResponse&) override { Hear("replay", "start"); }
    void OnInstantReplaySubscribeFromUser(const Halvex::InstantReplaySubscribeFromUserRequest& m) override {
        Hear("watched by", m.FromUser.ToString());
    }
    void OnInstantReplayUpdate(const Halvex::InstantReplayUpdateForUserRequest&) override { Hear("replay", "update"); }
    void OnInstantReplayBattleMessage(const Halvex::InstantReplayBattleMessageData&) override {}

private:
    void Hear(std::string_view what, const std::string& text) { Heard.push_back(std::string(what) + ": " + text); }

    LiveFrames& _frames;
    // Declared before the logger, which is built from it: members are initialised in the order of
    // their declaration.
    LoggerFactory _loggers;
    Logger _log{_loggers, "TestPlayer"};
    int32_t _requests = 0;
};

} // namespace orvanta::practice
