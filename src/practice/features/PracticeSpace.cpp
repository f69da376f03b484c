/*
 * Asteroids are added to a player's world through the world hook, and pirates' returns are handled
 * in two steps joined by the agenda. Requests scan the player's map for captured asteroids whose
 * time is still ahead and book an appointment for each one not yet booked. When the agenda calls
 * back, the letter is built from the booked record alone, which holds the player's uid and the
 * asteroid's code.
 */
#include "battle/objects/ObjectStates.h"
#include "model/modifiers/ModifierValues.h"
#include "practice/PracticeAgenda.h"
#include "practice/PracticeFeature.h"
#include "practice/PracticeGame.h"
#include "practice/PracticeLetters.h"
#include "practice/PracticePlayer.h"
#include "practice/worlds/WorldMaker.h"

namespace orvanta {

namespace {

using rules::Int;
using rules::Record;

// Asteroids that are newer than a player's game come to him, too. His waiting commands have been carried out by then,
// so they have the ids that they asked for. When pirates take one back, a letter tells him, wherever he is.
class PracticeSpace : public PracticeFeature {
public:
    explicit PracticeSpace(const Server& server) : _game(server.Game) {
        _game.OnWorld([this](PracticeExchange& exchange) {
            WorldMaker::AddAsteroids(*_game.Content().Config(), *exchange.Player.World);
        });
        _game.OnRequest([this](PracticeExchange& exchange) { ExpectPirates(exchange.Player); });
        _game.Agenda().On(pirates,
                          [this](const PracticeAppointment& loss) { TellOfLoss(*loss.Agreed.AsDictionary()); });
    }

private:
    static constexpr const char* pirates = "return of pirates"; // in the agenda

    void ExpectPirates(const PracticePlayer& player) {
        if (player.IsGuest) return;
        for (const auto& [id, value] : *(*player.World)["map"].AsDictionary()) {
            const Dictionary& object = *value.AsDictionary();
            // "at" is in seconds and the clock in milliseconds, hence the division. With "at"
            // 1000, a clock of 999500 gives 999 and the loss is booked; at 1000000 it is skipped.
            // A missing "at" reads as 0 and is skipped too.
            const int32_t at = Int(object, "at", 0);
            if (Int(object, "state", 0) != ObjectStates::CapturedAsteroid || at <= _game.NowMilliseconds() / 1000)
                continue;
            // The same asteroid is met again on later requests, so the uid and map id together
            // name its appointment, and Find keeps it from being booked twice.
            const std::string key = player.Uid + " " + std::string(id);
            if (!_game.Agenda().Find(pirates, key))
                _game.Agenda().Add(at, pirates, key, Record({{"player", player.Uid}, {"asteroid", object["code"]}}));
        }
    }

    // The player is looked up afresh by uid, and no letter is written if the state doesn't hold
    // him. An item without an "inbox_img" still gets its letter, with an empty image id.
    void TellOfLoss(const Dictionary& loss) {
        const Ref<PracticePlayer>* player = _game.State().Players.Find(loss["player"].ToText());
        if (!player) return;
        const std::string code = loss["asteroid"].ToText();
        const Value* picture = FindPath(_game.Content().Config().get(), {"items", code, "inbox_img"});
        PracticeLetters(_game, **player)
            .Add(Record({{"cmd", "read_letter"}, {"object_code", 40101}, {"object_id", 1}}),
                 Record({{"title", "practice_asteroid_lost_title"},
                         {"text", "practice_asteroid_lost"},
                         {"text_params", New<List>(std::initializer_list<Value>{"asteroid_" + code})},
                         {"image_id", picture ? *picture : Value("")},
                         {"show_button", true},
                         {"button_text", "ds_ok"}}));
    }

    PracticeGame& _game;
};

const PracticeFeature::Registered<PracticeSpace> feature;

} // namespace

} // namespace orvanta
