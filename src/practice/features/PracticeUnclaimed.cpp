#include "model/modifiers/ModifierValues.h"
#include "practice/PracticeFeature.h"
#include "practice/PracticeGame.h"
#include "practice/PracticeLetters.h"
#include "practice/PracticePlayer.h"

namespace orvanta {
namespace {

using rules::Record;

// Rewards that a player has earned and not taken when their season or event ended. unclaimed.lua keeps them in his
// world, and here each kind becomes a letter.
class PracticeUnclaimed : public PracticeFeature {
public:
    explicit PracticeUnclaimed(const Server& server) {
        for (const char* name : {"start_season", "update_micro_passes", "process_events"}) {
            server.Game.OnCommand(name, [](PracticeExchange& exchange, const Dictionary&) { Write(exchange.Player); });
        }
        server.Game.OnCommand("take_unclaimed_reward", [](PracticeExchange& exchange, const Dictionary& command) {
            PracticeLetters(exchange.Player).Remove(rules::Int(command, "action_id", 0));
        });
    }

private:
    static void Write(PracticePlayer& reader);
};

// Whoever has not opened the last letter about a thing gets one about all of it.
void PracticeUnclaimed::Write(PracticePlayer& reader) {
    const Value* rewards = FindPath(reader.World.get(), {"unclaimed", "rewards"});
    if (!rewards) return;
    PracticeLetters letters(reader);
    for (const auto& [thing, count] : *rewards->AsDictionary()) {
        int32_t older = 0, told = 0;
        for (const Value& each : letters.All()) {
            const Dictionary& letter = *each.AsDictionary();
            if (letter["thing"].ToText() != thing) continue;
            older = rules::Int(letter, "action_id", 0);
            told = FindPath(&letter, {"inbox_params", "reward", "count"})->ToInt();
        }
        if (count.ToInt() == told) continue;
        letters.Remove(older);
        const std::string name(thing);
        const size_t colon = name.find(':');
        const std::string kind = name.substr(0, colon), code = name.substr(colon + 1);
        const auto command =
            Record({{"cmd", "take_unclaimed_reward"}, {"object_code", 40101}, {"object_id", 1}, {"thing", name}});
        if (kind == "cards_chest") command->Set("container", rules::Int(code)); // It opens at once.
        letters.Add(command, Record({{"title", "practice_unclaimed_title"},
                                     {"text", "practice_unclaimed"},
                                     {"reward", Record({{"type", kind}, {"count", count}, {"id", code}})},
                                     {"show_button", true},
                                     {"button_text", "pc_claim"}}));
    }
}

const PracticeFeature::Registered<PracticeUnclaimed> feature;

} // namespace
} // namespace orvanta
