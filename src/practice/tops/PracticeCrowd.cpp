/*
 * Makes up a crowd of computer players and squads for them out of fixed tables and arithmetic,
 * with no chance involved. Players builds the list on first use, lending each one a world from the
 * game's own computer players, and fills the index that Find searches. FoundSquads works from
 * places alone: NameAt gives the same name for a place there as in Players, and this ties a
 * squad's members to their worlds.
 */
#include "practice/tops/PracticeCrowd.h"

#include "config/ConfigConstants.h"
#include "core/collections/DictionaryUtils.h"
#include "model/modifiers/ModifierValues.h"
#include "practice/PracticeGame.h"
#include "practice/PracticePlayer.h"
#include "practice/squads/PracticeSquads.h"
#include "sync/records/SquadType.h"

namespace orvanta {

static constexpr std::string_view beginnings[] = {"Ar",   "Bel",  "Cor", "Dra", "El",  "Fen", "Gal",
                                                  "Hest", "Ir",   "Jor", "Kal", "Lun", "Mor", "Nev",
                                                  "Orr",  "Pell", "Qui", "Ros", "Syl", "Tal"};
static constexpr std::string_view endings[] = {"adan", "eth", "ian", "ora", "us", "wyn", "ek", "ira", "ost"};
static constexpr const char* squadNames[] = {
    "Night Harbor", "Copper Tide", "Seven Anvils",  "Long Orbit",  "Glass Meridian", "Old Thunder",  "Quiet Engines",
    "Polar Kin",    "Red Ballast", "Farther Shore", "Cold Beacon", "Stray Sparks",   "Ninth Furrow", "Lost Pennant"};
// Bright enough to stand out in the rows of a list.
static constexpr int32_t badgeColors[] = {214'070'062, 60'125'235, 70'170'096, 226'120'040, 145'095'225, 40'165'175};
static constexpr int32_t membersOfSquad = 9, highestFame = 14000;

static int32_t FameOf(const PracticePlayer& player) {
    return DictionaryUtils::Get(*player.World, "user", "stats", "fame");
}

// The worlds are shared but for the player's own numbers.
Ref<Dictionary> PracticeCrowd::WorldFor(size_t place, int32_t fame) {
    const auto& owners = _game.ComputerPlayers();
    // Takes the owner whose fame is nearest. There must be at least one, which Players makes sure
    // of before it calls this.
    const auto& owner =
        *std::ranges::min_element(owners, {}, [&](const auto& one) { return std::abs(FameOf(*one) - fame); });
    // The world, its user and the stats are each copied, because writing into a shared one would
    // change the owner's numbers as well.
    const Ref<Dictionary> world = owner->World->Copy(), user = (*world)["user"].AsDictionary()->Copy(),
                          stats = (*user)["stats"].AsDictionary()->Copy();
    stats->Set("fame", fame);
    // At the top, a fame of 14025 adds 20 levels and gives 1558 won attacks.
    stats->Set("level", (*stats)["level"].ToInt() + fame / 700);
    stats->Set("win_attacks", fame / 9);
    stats->Set("tournament_highscore", static_cast<int32_t>(place * 37 % 900));
    stats->Set("elite_fame_last_added", std::max(fame - ConfigConstants::elite_trophy_bound_value, 0) / 4);
    user->Set("stats", stats);
    world->Set("user", user);
    // Places 4, 13, 22 and so on: 20 of the 180.
    if (place % 9 == 4) { // Some have the golden pass.
        const auto from = static_cast<int32_t>(_game.NowMilliseconds() / 1000);
        world->Set("pass", rules::Record({{"season", rules::Record({{"golden", 1}, {"from", from}})}}));
    }
    return world;
}

static constexpr size_t crowd = std::size(beginnings) * std::size(endings);

static std::string NameAt(size_t place) {
    // Neighbours in the list sound different.
    const size_t name = place * 7 % crowd;
    return std::string(beginnings[name % std::size(beginnings)]) + std::string(endings[name / std::size(beginnings)]);
}

const std::vector<Ref<PracticePlayer>>& PracticeCrowd::Players() {
    // Without computer players there are no worlds to lend, so the list stays empty and a later
    // call tries again.
    if (!_players.empty() || _game.ComputerPlayers().empty()) return _players;
    for (size_t place = 0; place < crowd; ++place) {
        const auto player = New<PracticePlayer>();
        player->Name = NameAt(place);
        player->Uid = "computer-" + player->Name;
        // Squaring makes great fame rare: place 0 has 14025, the middle place 90 only 3525, and
        // the last one 25.
        const double rank = 1 - static_cast<double>(place) / crowd;
        player->World = WorldFor(place, static_cast<int32_t>(highestFame * rank * rank) + 25);
        _players.push_back(player);
        // The index holds plain pointers under both name and uid; the list owns the players.
        _known[player->Name] = _known[player->Uid] = player.get();
    }
    return _players;
}

PracticePlayer* PracticeCrowd::Find(std::string_view uidOrName) {
    Players();
    const auto found = _known.find(uidOrName);
    return found == _known.end() ? nullptr : found->second;
}

// Both go together, as the index points into the list; the next Players call builds them anew.
void PracticeCrowd::Clear() {
    _known.clear();
    _players.clear();
}

void PracticeCrowd::FoundSquads(std::vector<Ref<PracticeSquad>>& squads) {
    using Role = SquadMemberRole;
    for (size_t number = 0; number < std::size(squadNames); ++number) {
        const auto squad = New<PracticeSquad>();
        squad->Id = squads.empty() ? 1 : squads.back()->Id + 1;
        squad->Name = squadNames[number];
        squad->Description = "The computer flies for this squad.";
        // With 14 names the levels fall from 5 for the first squad to 1 for the last.
        squad->Level = 1 + static_cast<int32_t>(std::size(squadNames) - number) / 3;
        squad->Type = static_cast<SquadType>(number % 3);
        squad->Badge.BackColor = badgeColors[number % std::size(badgeColors)];
        squad->Badge.ImageColor = 245'235'210;
        squad->Badge.Back = "back_" + std::to_string(number % 4 + 1);
        squad->Badge.Image = "image_" + std::to_string(number % 12 + 1);
        for (int32_t member = 0; member < membersOfSquad; ++member) {
            // The step is 180 / 9 = 20, so squad 0 takes places 0, 20 and on to 160, and squad 13
            // ends at 173. While there are no more than 20 squads, nobody lands in two.
            const size_t place = number + member * (crowd / membersOfSquad); // from the most famous to beginners
            const Role role = member == 0 ? Role::commander : member < 3 ? Role::sergeant : Role::recruit;
            squad->Members.push_back({.Name = NameAt(place), .Role = role});
        }
        squads.push_back(squad);
    }
}

} // namespace orvanta
