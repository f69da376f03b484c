/*
 * Answers the web question /bind_friends from the state of the practice game. Bind picks players
 * at fixed distances from the crowd, and RecordOf turns each into a record with his stats and
 * squad. If the asker is known by his uid, FavouritesOf adds the squads he has marked. The answer
 * is built anew for each question.
 */
#include "core/collections/DictionaryUtils.h"
#include "engine/base/text/Strings.h"
#include "model/modifiers/ModifierValues.h"
#include "practice/PracticeFeature.h"
#include "practice/PracticeGame.h"
#include "practice/PracticePlayer.h"
#include "practice/squads/PracticeSquads.h"
#include "practice/tops/PackedAnswers.h"
#include "practice/tops/PracticeCrowd.h"

namespace orvanta {
namespace {

using rules::Record;

// Without networks around the game, some of the computer's players are the friends of everybody.
class PracticeFriends : public PracticeFeature {
public:
    explicit PracticeFriends(const Server& server) : _game(server.Game) {
        server.Web.On("/bind_friends", [this](WebQuestion question) {
            return Task<WebAnswer>::Done(PackedAnswers::Write(Bind(PackedAnswers::Read(question))));
        });
    }

private:
    Ref<Dictionary> Bind(const Value& question);
    Ref<Dictionary> RecordOf(const PracticePlayer& player);
    Ref<List> FavouritesOf(const PracticePlayer& player);

    PracticeGame& _game;
};

Ref<Dictionary> PracticeFriends::RecordOf(const PracticePlayer& player) {
    const auto stat = [&](const char* key) { return DictionaryUtils::Get(*player.World, "user", "stats", key); };
    // The mask clears the sign bit, so the id is never negative, and it follows from the name
    // without being stored.
    const auto id = static_cast<int32_t>(Strings::Hash(player.Name) & 0x7fffffff);
    // The old fame lies between 29 below and 30 above the present one: an id of 125 leaves 5 after
    // % 60, so it is the fame + 25.
    const auto record = Record({{"id", id},
                                {"name", player.Name},
                                {"fame", stat("fame")},
                                {"old_fame", stat("fame") - id % 60 + 30},
                                {"level", stat("level")},
                                {"user_params", _game.Squads().ParamsOf(player)}});
    if (const PracticeSquad* squad = _game.Squads().Of(player.Name)) {
        record->Set("squad_id", squad->Id);
        record->Set("squad_lvl", squad->Level);
        record->Set("squad_name", squad->Name);
        record->Set("squad_badge", WriteField(squad->Badge));
    }
    return record;
}

Ref<List> PracticeFriends::FavouritesOf(const PracticePlayer& player) {
    const auto favourites = New<List>();
    const Dictionary* marked = (*player.Kept)["favourites"].AsDictionary();
    if (!marked) return favourites;
    for (const auto& [id, mark] : *marked) {
        // An id that is no number is looked up as 0. Squads that are not found and marks other
        // than 1 are left out.
        const PracticeSquad* squad = _game.Squads().Find(Strings::ParseInt(id).value_or(0));
        if (squad && mark.ToInt() == 1) favourites->Add(_game.Squads().DetailsOf(*squad));
    }
    return favourites;
}

Ref<Dictionary> PracticeFriends::Bind(const Value& question) {
    // Both count places of the ranking.
    constexpr size_t first = 4, step = 23;
    const auto friends = New<List>();
    const auto& crowd = _game.Crowd().Players();
    // Places count from zero: with 30 players the records are those at 4 and 27, and with four or
    // fewer the list is empty.
    for (size_t place = first; place < crowd.size(); place += step) friends->Add(RecordOf(*crowd[place]));
    const auto answer =
        Record({{"records", friends}, {"records_cnt", friends->Count()}, {"records_cnt_sig", "practice"}});
    const auto& players = _game.State().Players;
    const Ref<PracticePlayer>* asks =
        players.Find(question.AsDictionary() ? (*question.AsDictionary())["uid"].ToText() : "");
    // An unknown asker gets no favorite_squads key, while a known one without marks gets an empty
    // list.
    if (asks) answer->Set("favorite_squads", FavouritesOf(**asks));
    return answer;
}

const PracticeFeature::Registered<PracticeFriends> registered;

} // namespace
} // namespace orvanta
