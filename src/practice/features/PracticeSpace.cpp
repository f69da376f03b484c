#include "practice/PracticeFeature.h"
#include "practice/PracticeGame.h"
#include "practice/PracticePlayer.h"
#include "practice/worlds/WorldMaker.h"

namespace orvanta {

namespace {

// Asteroids that are newer than a player's game come to him, too. His waiting commands have been carried out by then,
// so they have the ids that they asked for.
class PracticeSpace : public PracticeFeature {
public:
    explicit PracticeSpace(const Server& server) {
        server.Game.OnWorld([&game = server.Game](PracticeExchange& exchange) {
            WorldMaker::AddAsteroids(*game.Content().Config(), *exchange.Player.World);
        });
    }
};

const PracticeFeature::Registered<PracticeSpace> feature;

} // namespace

} // namespace orvanta
