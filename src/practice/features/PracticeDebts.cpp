#include "practice/PracticeFeature.h"
#include "practice/PracticeGame.h"
#include "practice/PracticePlayer.h"
#include "practice/worlds/Debts.h"

namespace orvanta {
namespace {

// A journey hears it at once when the world of any player says that he owns less than nothing.
class PracticeDebts : public PracticeFeature {
public:
    explicit PracticeDebts(const Server& server) : _game(server.Game) {
        _game.OnRequest([this](PracticeExchange& exchange) {
            if (_game.FollowsClients) Tell(exchange);
        });
    }

private:
    void Tell(PracticeExchange& exchange) const {
        const auto debts = New<List>();
        for (const auto& [uid, player] : _game.State().Players) {
            for (const std::string& place : Debts::In(*player->World)) debts->Add(place + " of " + player->Name);
        }
        if (debts->Count() > 0) exchange.System->Set("debts", debts);
    }

    PracticeGame& _game;
};

const PracticeFeature::Registered<PracticeDebts> feature;

} // namespace
} // namespace orvanta
