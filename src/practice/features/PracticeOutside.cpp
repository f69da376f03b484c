/*
 * Answers the web routes beside the game itself and keeps what they receive in memory, so that a
 * journey can read it back. Links and support requests arrive as plain JSON, while pushes and
 * sign-ins are deciphered and unpacked first and, when they succeed, answered in the same closed
 * form. The constructor binds the paths to the handlers and also takes one game command, which
 * clears older pushes of a player. The times of the pushes and of that command are compared in
 * seconds, so both must keep to that unit.
 */
#include "core/settings/StartSettings.h"
#include "engine/base/text/Json.h"
#include "engine/outside/Compression.h"
#include "engine/outside/Crypto.h"
#include "engine/outside/Peer.h"
#include "model/modifiers/ModifierValues.h"
#include "practice/PracticeFeature.h"
#include "practice/PracticeGame.h"
#include "practice/PracticePlayer.h"

namespace orvanta {
namespace {

// Whether the text could be read is not reported; the callers find out by asking the value for a
// dictionary or for a path in it.
Value ReadJson(const Bytes& body) {
    Value value;
    Json::TryRead({reinterpret_cast<const char*>(body.data()), body.size()}, value);
    return value;
}

Task<WebAnswer> Answer(const Value& value, int32_t status = 200) {
    const std::string text = Json::Write(value);
    return Task<WebAnswer>::Done(WebAnswer{.Status = status, .Body = Bytes(text.begin(), text.end())});
}

// The services that a real server has beside it: short links, support, reminders for desktops, accounts of the portal.
// Journeys read what has come under "/practice/outside".
class PracticeOutside : public PracticeFeature {
public:
    explicit PracticeOutside(const Server& server) : _game(server.Game) {
        // The handlers hold this object by its address, so it has to live as long as the server
        // may call them.
        const auto on = [&](const char* path, Task<WebAnswer> (PracticeOutside::*answer)(const WebQuestion&)) {
            server.Web.On(path, [this, answer](WebQuestion question) { return (this->*answer)(question); });
        };
        on("/go", &PracticeOutside::Link);
        on("/support", &PracticeOutside::Support);
        on("/steam_push_v1", &PracticeOutside::TakePushes);
        on("/authenticate/zoid/auth", &PracticeOutside::SignIn);
        on("/practice/outside", &PracticeOutside::Tell);
        server.Game.OnCommand("steam_remove_pushes", [this](PracticeExchange& exchange, const Dictionary& command) {
            RemovePushes(exchange.Player.Uid, command["at"].ToLong());
        });
    }

private:
    // A new link is posted; who opens one asks for what stands behind it.
    Task<WebAnswer> Link(const WebQuestion& question) {
        if (question.Verb == "POST") {
            const Value record = ReadJson(question.Body);
            if (!record.AsDictionary()) return Answer(New<Dictionary>(), 400);
            // Links are not taken out again, so the size after adding is the number of the new
            // one: the first post is told "/go/1" and lies at index 0.
            _links.push_back(record.AsDictionary());
            return Answer(rules::Record(
                {{"short_url", StartSettings::Text("server_url") + "/go/" + std::to_string(_links.size())}}));
        }
        const std::string number = question.Path.substr(question.Path.rfind('/') + 1);
        // Text that is no number becomes 0 and falls out of the range below, which gives 404;
        // "/go/3" reads _links[2].
        const int32_t place = Strings::ParseInt(number).value_or(0);
        if (place < 1 || place > static_cast<int32_t>(_links.size())) return Answer(New<Dictionary>(), 404);
        const Dictionary& record = *_links[place - 1];
        Value info;
        // The info was posted as JSON inside a text. It is read anew at a visit, so the af_id set
        // below goes into this answer and not into the stored record.
        Json::TryRead(record["info"].ToText(), info);
        if (const Value* shared = FindPath(info.AsDictionary(), {"af"}); shared && shared->AsDictionary()) {
            shared->AsDictionary()->Set("af_id", "link " + number); // By it a client knows the link again.
        }
        return Answer(rules::Record({{"query", record["query"]}, {"uid", record["uid"]}, {"info", info}}));
    }

    Task<WebAnswer> Support(const WebQuestion& question) {
        const Value request = ReadJson(question.Body);
        if (!request.AsDictionary()) return Answer(New<Dictionary>(), 400);
        const std::string attachment = (*request.AsDictionary())["attachment"].ToText();
        request.AsDictionary()->Set("log", OpenLog(attachment));
        request.AsDictionary()->Remove("attachment");
        _support = request.AsDictionary();
        return Answer(New<Dictionary>());
    }

    int64_t Now() const { return _game.NowMilliseconds() / 1000; }
    static Bytes Decipher(BytesView secret) {
        return DecryptAesCbc(secret, StartSettings::Binary("protocol_key"), StartSettings::Binary("protocol_iv"));
    }

    // Undoes base64, the cipher, a second base64 and gzip, in that order. An exception on the way
    // gives an empty log, and the request is kept nevertheless.
    static std::string OpenLog(const std::string& attachment) {
        try {
            const Bytes inner = Decipher(FromBase64(attachment).value_or(Bytes()));
            Bytes plain;
            GUnzip(FromBase64(std::string(inner.begin(), inner.end())).value_or(Bytes()), plain);
            return {plain.begin(), plain.end()};
        } catch (const std::exception&) {
            return {};
        }
    }

    // What the client posts to a route of the game server is packed and enciphered, and so is the answer.
    static Value OpenPost(const WebQuestion& question) {
        try {
            Bytes plain;
            GUnzip(Decipher(question.Body), plain);
            return ReadJson(plain);
        } catch (const std::exception&) {
            return {}; // who sent it has other keys
        }
    }
    // Packs first and enciphers then, the reverse of OpenPost; both must keep this order and the
    // same key and iv.
    static Task<WebAnswer> ClosedAnswer(const Value& value) {
        const std::string text = Json::Write(value);
        const Bytes packed = Gzip(Bytes(text.begin(), text.end()));
        return Task<WebAnswer>::Done(WebAnswer{.Body = EncryptAesCbc(packed, StartSettings::Binary("protocol_key"),
                                                                     StartSettings::Binary("protocol_iv"))});
    }

    Task<WebAnswer> TakePushes(const WebQuestion& question) {
        const Value post = OpenPost(question);
        const Value* messages = FindPath(post.AsDictionary(), {"messages"});
        if (!messages || !messages->AsList()) return Answer(New<Dictionary>(), 400);
        for (const Value& message : *messages->AsList()) {
            _pushes.push_back({(*post.AsDictionary())["uid"].ToText(), Now(), message});
        }
        return ClosedAnswer(New<Dictionary>());
    }

    // The command may arrive behind the new list, which the client has posted right after it.
    void RemovePushes(const std::string& uid, int64_t at) {
        // The comparison is strict: for a command of second 100 a push taken at 99 goes and one
        // taken at 100 stays, which spares the new list.
        std::erase_if(_pushes, [&](const Push& push) { return push.Uid == uid && push.TakenAt < at; });
    }

    Task<WebAnswer> SignIn(const WebQuestion& question) {
        const Value post = OpenPost(question);
        const Value* token = FindPath(post.AsDictionary(), {"game_jwt_token"});
        if (!token || token->ToText().empty()) return Answer(New<Dictionary>(), 403);
        // The uid follows from the token alone, so the same token leads to the same player: "42"
        // gives "portal_42".
        const std::string uid = "portal_" + token->ToText();
        return ClosedAnswer(rules::Record({{"uid", uid}, {"uid_token", PracticeGame::TokenOf(uid)}}));
    }

    Task<WebAnswer> Tell(const WebQuestion&) {
        // The journey gets the bare messages in the order of their arrival; support is an empty
        // value until a request has come.
        const auto pushes = New<List>();
        for (const Push& push : _pushes) pushes->Add(push.Message);
        return Answer(rules::Record({{"support", _support ? Value(_support) : Value()}, {"pushes", pushes}}));
    }

    struct Push {
        std::string Uid;
        int64_t TakenAt;
        Value Message;
    };
    PracticeGame& _game;
    std::vector<Ref<Dictionary>> _links; // as they were posted
    Ref<Dictionary> _support;            // the last request
    std::vector<Push> _pushes;
};

// Nothing else names the class, so without this object its routes would not exist.
const PracticeFeature::Registered<PracticeOutside> feature;

} // namespace
} // namespace orvanta
