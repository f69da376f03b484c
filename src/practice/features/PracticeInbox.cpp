/*
 * Puts a player's messages into the game's answers and handles the commands about them. Messages
 * joins his letters from PracticeLetters with the config's gifts he has not taken; it serves the
 * world exchange and the two inbox commands, while other requests carry just the unheard letters.
 * New letters come from squad messages through Deliver and from two web questions, one with
 * rewards for all players, the other making WriteTo send each a letter from a computer's player in
 * his squad.
 */
#include "engine/base/text/Strings.h"
#include "engine/outside/Peer.h"
#include "model/modifiers/ModifierValues.h"
#include "net/messages/SystemRequest.h"
#include "practice/PracticeFeature.h"
#include "practice/PracticeGame.h"
#include "practice/PracticeLetters.h"
#include "practice/PracticePlayer.h"
#include "practice/squads/PracticeSquads.h"

namespace orvanta {
namespace {

using rules::Record;

constexpr int32_t messageFromSquad = 2;

// The inbox holds the gifts that a player has not taken yet, and the letters that others have written to him.
class PracticeInbox : public PracticeFeature {
public:
    explicit PracticeInbox(const Server& server) : _game(server.Game) {
        _game.OnWorld([this](PracticeExchange& exchange) {
            exchange.Answer->Set("actions_to_execute", Messages(exchange.Player));
        });
        _game.OnRequest([this](PracticeExchange& exchange) {
            const Ref<List> letters = PracticeLetters(_game, exchange.Player).Unheard(exchange.AsksAgain);
            // When the world is needed, the whole inbox goes under this same key, and the unheard
            // letters must not replace it. If there are none, the key is not set here.
            if (letters->Count() > 0 && !exchange.NeedsWorld) exchange.Answer->Set("actions_to_execute", letters);
        });
        _game.OnCommand("read_letter", [this](PracticeExchange& exchange, const Dictionary& command) {
            PracticeLetters(_game, exchange.Player).Remove(rules::Int(command, "action_id", 0));
        });
        // Both names ask for the whole inbox and get a list even when it is empty.
        for (const char* name : {"reload_inbox", "update_inbox"}) {
            _game.OnCommand(name, [this](PracticeExchange& exchange, const Dictionary&) {
                exchange.Answer->Set("actions_to_execute", Messages(exchange.Player));
            });
        }
        _game.OnCommand("send_message_to_squad", [this](PracticeExchange& exchange, const Dictionary& command) {
            // A repeated command must not deliver the same text a second time.
            if (!exchange.IsRepeated) Deliver(exchange.Player, command["name"].ToText(), command["message"].ToText());
        });
        _game.SetJudge("take_rewards", [this](PracticeExchange& exchange, const Dictionary& command) {
            return PracticeLetters(_game, exchange.Player).Take(command);
        });
        server.Web.On("/practice/parcel", [this](WebQuestion question) {
            // The body is passed on unchanged as the text of the rewards, and each player gets a
            // letter with it.
            const std::string rewards(question.Body.begin(), question.Body.end());
            for (const auto& [uid, player] : _game.State().Players)
                PracticeLetters(_game, *player).AddRewards(rewards, "ds_gift_title", "practice_parcel");
            return Task<WebAnswer>::Done(WebAnswer());
        });
        server.Web.On("/practice/letter", [this](WebQuestion) {
            for (const auto& [uid, player] : _game.State().Players) WriteTo(*player);
            return Task<WebAnswer>::Done(WebAnswer());
        });
    }

private:
    Ref<List> Messages(PracticePlayer& player) const;
    void WriteTo(const PracticePlayer& player); // One of the computer's players does it.
    void Deliver(const PracticePlayer& writer, const std::string& reader, const std::string& text);

    PracticeGame& _game;
};

Ref<List> PracticeInbox::Messages(PracticePlayer& player) const {
    const auto messages = New<List>(PracticeLetters(_game, player).All());
    const Dictionary* gifts = (*_game.Content().Config())["gifts"].AsDictionary();
    if (gifts == nullptr) return messages;
    const Value* begun = FindPath(player.World.get(), {"user", "other", "made_at"});
    for (const auto& [id, gift] : *gifts) {
        // A gift without an entry in the world, or with 0 there, is still offered.
        const Value* taken = FindPath(player.World.get(), {"user", "gifts", id});
        if (taken != nullptr && taken->ToInt() != 0) continue;
        // The factor is 64 bits wide because made_at 1700000000 gives 1700000000000, too much for
        // 32. Without made_at the time is 0. The gift's id goes along twice: as a number, 0 if it
        // cannot be read as one, and as the text of its key.
        messages->Add(Record({{"action_id", Strings::ParseInt(id).value_or(0)},
                              {"inbox", true},
                              {"cmd", "take_gift"},
                              {"object_code", 40101},
                              {"object_id", 1},
                              {"gift", id},
                              {"apply_at", int64_t(1000) * (begun ? begun->ToInt() : 0)},
                              {"inbox_params", (*gift.AsDictionary())["inbox_params"]}}));
    }
    return messages;
}

void PracticeInbox::WriteTo(const PracticePlayer& player) {
    // The first mate played by the computer writes, and the return ends the search, so at most one
    // letter comes. Without such a mate nothing is sent.
    for (const std::string& mate : _game.Squads().MatesOf(player.Name)) {
        if (!_game.Squads().IsComputer(mate)) continue;
        return Deliver(*_game.Squads().PlayerNamed(mate), player.Name,
                       _game.Content().Say("practice_mate_asks", player.Locale));
    }
}

// Without a reader's name it goes to the whole squad.
void PracticeInbox::Deliver(const PracticePlayer& writer, const std::string& reader, const std::string& text) {
    const PracticeSquad* squad = _game.Squads().Of(writer.Name);
    // The letter bears the squad's id and badge, so a writer without a squad reaches nobody.
    if (!squad) return;
    for (const std::string& mate : _game.Squads().MatesOf(writer.Name)) {
        // Just the writer's mates are gone through, so a named reader outside his squad gets
        // nothing. With mates A and B and the reader B, A yields null and is skipped.
        PracticePlayer* player = reader.empty() || reader == mate ? _game.State().Named(mate) : nullptr;
        if (!player) continue; // The computer's players read nothing.
        PracticeLetters(_game, *player)
            .Add(Record({{"cmd", "read_letter"}, {"object_code", 40101}, {"object_id", 1}}),
                 Record({{"type", messageFromSquad},
                         {"title", writer.Name},
                         {"text", text},
                         {"squad_id", squad->Id},
                         {"squad_badge", WriteField(squad->Badge)},
                         {"show_button", true},
                         {"button_text", "ds_ok"}}));
    }
}

const PracticeFeature::Registered<PracticeInbox> feature;

} // namespace
} // namespace orvanta
