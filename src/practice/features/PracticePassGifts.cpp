/*
 * Moves a pass token from one player to another in two steps. Give checks the receiver, lets the
 * rules carry the command out in the giver's world and notes the gift among the receiver's kept
 * data; Receive adds the noted gifts to his world when it is loaded and then drops the note.
 */
#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "model/modifiers/ModifierValues.h"
#include "practice/PracticeFeature.h"
#include "practice/PracticeGame.h"
#include "practice/PracticePlayer.h"
#include "practice/battles/Raid.h"
#include "practice/squads/PracticeSquads.h"

namespace orvanta {
namespace {

constexpr const char* waiting = "pass_tokens_given";

// A missing section, or a value that is no dictionary, is replaced by an empty one, so the
// reference may be written to.
Dictionary& SectionOf(Dictionary& place, const std::string& name) {
    if (!place[name].AsDictionary()) place.Set(name, New<Dictionary>());
    return *place[name].AsDictionary();
}

// Pass tokens that players give to each other. A gift waits until its receiver's world is next loaded.
class PracticePassGifts : public PracticeFeature {
public:
    explicit PracticePassGifts(const Server& server) : _game(server.Game) {
        _game.SetJudge("donate_token", std::bind_front(&PracticePassGifts::Give, this));
        _game.OnWorld([](PracticeExchange& exchange) { Receive(exchange.Player); });
    }

private:
    std::string Give(PracticeExchange& exchange, const Dictionary& command) {
        const std::string name = rules::TextIn(command, "recipient", "");
        const PracticePlayer* receiver = _game.Squads().PlayerNamed(name);
        if (!receiver || receiver == &exchange.Player) return "action_failed";
        if (receiver->HasGoldenPass(_game.NowMilliseconds() / 1000))
            return GlobalConstants::ActionsErrorsCodes::AlreadyHasGoldenPass;
        const Ref<Dictionary> judged = command.Copy();
        // The receiver's level is taken from his own world and replaces what the client has sent.
        judged->Set("RecipientCcLevel", RaidSide{.World = receiver->World}.CenterLevel());
        const std::string error = _game.Rules().Carry(exchange.Player.World, *judged);
        // For a computer's player the command is carried out, but no gift is noted.
        if (!error.empty() || _game.Squads().IsComputer(name)) return error;
        Dictionary& gifts = SectionOf(*receiver->Kept, waiting);
        // Gifts add up by giver: two from one player before the next loading are noted as 2.
        gifts.Set(exchange.Player.Name, DictionaryUtils::GetIntOrDefault(&gifts, exchange.Player.Name, 0) + 1);
        return "";
    }

    static void Receive(PracticePlayer& player) {
        const Dictionary* gifts = (*player.Kept)[waiting].AsDictionary();
        if (!gifts) return;
        Dictionary& world = *player.World;
        Dictionary& tokens = SectionOf(SectionOf(world, "pass_tokens"), "tokens");
        const std::string season = std::to_string(DictionaryUtils::Get(world, "pass", "season", "id"));
        Dictionary& givers = SectionOf(SectionOf(world, "accepted_pass_tokens"), season);
        for (const auto& [giver, count] : *gifts) {
            tokens.Set("count", DictionaryUtils::GetIntOrDefault(&tokens, "count", 0) + count.ToInt());
            // The season remembers who gave, not how many.
            givers.Set(giver, 1);
        }
        // Last, since gifts points into this section; left there, it would be added again at the
        // next loading.
        player.Kept->Remove(waiting);
    }

    PracticeGame& _game;
};

const PracticeFeature::Registered<PracticePassGifts> feature;

} // namespace
} // namespace orvanta
