#include "engine/outside/Peer.h"
#include "practice/PracticeFeature.h"
#include "practice/PracticeGame.h"
#include "practice/PracticePlayer.h"

namespace orvanta {
namespace {

// Refuses every command with the name that was posted last to /practice/refuse, as a server with other rules would.
class PracticeRefusals : public PracticeFeature {
public:
    explicit PracticeRefusals(const Server& server) : _game(server.Game) {
        server.Web.On("/practice/refuse", [this](WebQuestion question) {
            _refused.assign(question.Body.begin(), question.Body.end());
            if (!_refused.empty()) _game.SetJudge(_refused, JudgeOf(_refused));
            return Task<WebAnswer>::Done(WebAnswer());
        });
    }

private:
    PracticeGame::Judge JudgeOf(const std::string& name) {
        return [this, name](PracticeExchange& exchange, const Dictionary& command) {
            return name == _refused ? "action_failed" : _game.Rules().Carry(exchange.Player.World, command);
        };
    }

    PracticeGame& _game;
    std::string _refused;
};

const PracticeFeature::Registered<PracticeRefusals> feature;

} // namespace
} // namespace orvanta
