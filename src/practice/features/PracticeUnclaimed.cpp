#include "model/modifiers/ModifierValues.h"
#include "practice/PracticeFeature.h"
#include "practice/PracticeGame.h"
#include "practice/PracticeLetters.h"
#include "practice/PracticePlayer.h"

namespace orvanta {
namespace {

using rules::Record;

// Rewards that a player has earned and not taken when their season, event or invasion ended. unclaimed.lua keeps them
// in his world, and here each kind becomes a letter.
class PracticeUnclaimed : public PracticeFeature {
public:
    explicit PracticeUnclaimed(const Server& server) : _game(server.Game) {
        for (const char* name :
             {"start_season", "update_micro_passes", "process_events", "check_asteroid_campaign", "on_finish"}) {
            _game.OnCommand(name, [this](PracticeExchange& exchange, const Dictionary&) { Write(exchange.Player); });
        }
        _game.OnCommand("take_unclaimed_reward", [this](PracticeExchange& exchange, const Dictionary& command) {
            PracticeLetters(_game, exchange.Player).Remove(rules::Int(command, "action_id", 0));
        });
    }

private:
    void Write(PracticePlayer& reader);

    PracticeGame& _game;
};

// Who has not opened the last letter about a thing gets another one, about what has come since.
void PracticeUnclaimed::Write(PracticePlayer& reader) {
    const Value* rewards = FindPath(reader.World.get(), {"unclaimed", "rewards"});
    if (!rewards) return;
    PracticeLetters letters(_game, reader);
    for (const auto& [thing, count] : *rewards->AsDictionary()) {
        int32_t untold = count.ToInt();
        for (const Value& letter : letters.All())
            if ((*letter.AsDictionary())["thing"].ToText() == thing)
                untold -= FindPath(letter.AsDictionary(), {"inbox_params", "reward", "count"})->ToInt();
        const std::string name(thing);
        const size_t colon = name.find(':');
        const std::string kind = name.substr(0, colon), code = name.substr(colon + 1);
        const int32_t each = kind == "box" ? 1 : untold; // A letter opens a single box.
        for (; untold > 0; untold -= each) {
            const auto command = Record({{"cmd", "take_unclaimed_reward"},
                                         {"object_code", 40101},
                                         {"object_id", 1},
                                         {"thing", name},
                                         {"count", each}});
            if (kind == "cards_chest") command->Set("container", rules::Int(code)); // It opens at once.
            letters.Add(command, Record({{"title", "practice_unclaimed_title"},
                                         {"text", "practice_unclaimed"},
                                         {"reward", Record({{"type", kind}, {"count", each}, {"id", code}})},
                                         {"show_button", true},
                                         {"button_text", "pc_claim"}}));
        }
    }
}

const PracticeFeature::Registered<PracticeUnclaimed> feature;

} // namespace
} // namespace orvanta
