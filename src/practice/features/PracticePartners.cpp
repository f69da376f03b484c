/*
 * Tells over the web how far one player has come in one partner's game. Answer takes player, game
 * and locale from the query, looks up the partner in the configuration and the player in the
 * state, and lets Status put both together for the JSON. Nothing is kept between requests.
 */
#include "engine/base/Bytes.h"
#include "engine/base/text/Json.h"
#include "engine/base/text/Strings.h"
#include "engine/outside/Peer.h"
#include "model/modifiers/ModifierValues.h"
#include "practice/PracticeFeature.h"
#include "practice/PracticeGame.h"
#include "practice/PracticePlayer.h"

namespace orvanta {

namespace {

using namespace rules;

// It stands for the servers of the partners' games, and tells how far a player has come in each. The section
// "integration" says so for all players alike.
class PracticePartners : public PracticeFeature {
public:
    explicit PracticePartners(const Server& server) : _game(server.Game) {
        // The route that ends in "_direct" serves the same answer while our own server rests.
        server.Web.On("/external_game_status_request",
                      [this](WebQuestion question) { return Task<WebAnswer>::Done(Answer(question.Query)); });
    }

private:
    WebAnswer Answer(const std::string& query) const {
        std::string uid, game, locale;
        // The order of the parts does not matter; a missing one stays empty, and an unknown game
        // or player ends in 404.
        for (const std::string& part : Strings::Split(query, '&')) {
            if (part.starts_with("uid=")) uid = part.substr(4);
            if (part.starts_with("game=")) game = part.substr(5);
            if (part.starts_with("locale=")) locale = part.substr(7);
        }
        const Value* partner = FindPath(_game.Content().Config().get(), {"integration", game});
        const Ref<PracticePlayer>* player = _game.State().Players.Find(uid);
        if (!partner || !player) return {.Status = 404};
        const auto say = [&](const Value& key) { return _game.Content().Say(key.ToText(), locale); };
        const std::string text = Json::Write(Status(game, *partner->AsDictionary(), **player, say));
        return {.Headers = {{"Content-Type", "application/json"}}, .Body = Bytes(text.begin(), text.end())};
    }

    static Ref<Dictionary> Status(const std::string& game, const Dictionary& partner, const PracticePlayer& player,
                                  const std::function<std::string(const Value&)>& say) {
        const auto status = Record({{"Name", partner["name"]}, {"Status", say(partner["status"])}});
        int32_t number = 0;
        for (const auto& [name, value] : *partner["goals"].AsDictionary()) {
            // The goal belongs to the configuration, which serves other requests too, so the
            // translated name and the status go into a copy.
            const Ref<Dictionary> goal = value.AsDictionary()->Copy();
            goal->Set("name", say((*goal)["name"]));
            // A goal noted in the player's world gets this status; another keeps the one of the
            // configuration.
            if (FindPath(player.World.get(), {"partner_goals", game, name})) goal->Set("status", 3);
            // Counting begins at 1 and follows the order of the section: Goal1, Goal2 and so on.
            status->Set("Goal" + std::to_string(++number), goal);
        }
        return status;
    }

    PracticeGame& _game;
};

const PracticeFeature::Registered<PracticePartners> feature;

} // namespace

} // namespace orvanta
