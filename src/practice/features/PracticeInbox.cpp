#include "engine/base/text/Strings.h"
#include "model/modifiers/ModifierValues.h"
#include "practice/PracticeFeature.h"
#include "practice/PracticeGame.h"
#include "practice/PracticePlayer.h"

namespace orvanta {
namespace {

using rules::Record;

// The inbox holds the gifts that a player has not taken yet.
class PracticeInbox : public PracticeFeature {
public:
    explicit PracticeInbox(const Server& server) : _game(server.Game) {
        _game.OnWorld([this](PracticeExchange& exchange) {
            exchange.Answer->Set("actions_to_execute", Messages(exchange.Player));
        });
    }

private:
    Ref<List> Messages(const PracticePlayer& player) const;

    PracticeGame& _game;
};

Ref<List> PracticeInbox::Messages(const PracticePlayer& player) const {
    const auto messages = New<List>();
    const Dictionary* gifts = (*_game.Content().Config())["gifts"].AsDictionary();
    if (gifts == nullptr) return messages;
    for (const auto& [id, gift] : *gifts) {
        const Value* taken = FindPath(player.World.get(), {"user", "gifts", id});
        if (taken != nullptr && taken->ToInt() != 0) continue;
        messages->Add(Record({{"action_id", Strings::ParseInt(id).value_or(0)},
                              {"inbox", true},
                              {"cmd", "take_gift"},
                              {"object_code", 40101},
                              {"object_id", 1},
                              {"gift", id},
                              {"inbox_params", (*gift.AsDictionary())["inbox_params"]}}));
    }
    return messages;
}

const PracticeFeature::Registered<PracticeInbox> feature;

} // namespace
} // namespace orvanta
