/*
 * Runs a contest of squads in rounds without a break: a day for registration, two days of battles,
 * an hour of counting and an hour for the results. One dictionary in the kept state describes the
 * current round, with its times, the registered squads and the medals of persons. Battles add to
 * it, while the medals of the computer's members are worked out from their names and the time
 * whenever they are asked for. Two appointments drive the rounds: the first gives the prizes, the
 * second saves places and scores and then opens the next round, which replaces the dictionary.
 * Commands, squad details and web rankings read from the same dictionary, or from the saved scores
 * of ended rounds.
 */
#include "config/ConfigConstants.h"
#include "core/collections/DictionaryUtils.h"
#include "engine/base/text/Strings.h"
#include "features/squad/SquadMembersHelper.h"
#include "model/modifiers/ModifierValues.h"
#include "model/world/PassRewardType.h"
#include "practice/PracticeAgenda.h"
#include "practice/PracticeContent.h"
#include "practice/PracticeFeature.h"
#include "practice/PracticeGame.h"
#include "practice/PracticeLetters.h"
#include "practice/PracticePlayer.h"
#include "practice/battles/Raid.h"
#include "practice/squads/PracticeSquads.h"
#include "practice/tops/PackedAnswers.h"
#include "practice/worlds/Situation.h"
#include "sync/records/Ranking.h"

namespace orvanta {
namespace {

using rules::Int;
using rules::Record;

constexpr int32_t minute = 60, hour = 60 * minute;
// How long each stage takes. Whoever plays once a day finds the registration open.
constexpr int32_t registration = 24 * hour, battles = 48 * hour, results = 2 * hour;
// Must stay shorter than the results, since the prizes are reckoned from scores that the next
// opening throws away. A whole round lasts 24 + 48 + 2 = 74 hours.
constexpr int32_t counting = hour; // of the results; then the prizes are given
// The number of past tournaments decides how long scores are kept, how many winners are listed and
// which id the first tournament gets.
constexpr int32_t playersShown = 50, pastTournaments = 3, seasons = 6;

// The tournament of squads. All squads that the computer leads take part, and their members of the computer earn more
// with every hour; a player's squad does when he has registered it. Members earn medals with the stars of their
// battles.
class PracticeTournament : public PracticeFeature {
public:
    // The handlers hold a pointer to this object, so it must stay in place for as long as the game
    // or the web server may call them.
    explicit PracticeTournament(const Server& server) : _game(server.Game) {
        _game.Agenda().On(prizes, [this](const PracticeAppointment&) { GivePrizes(); });
        _game.Agenda().On(nextOne, [this](const PracticeAppointment&) {
            KeepPlaces();
            KeepScores();
            Open();
        });
        // Has to come before Plan and TakeOver, as both read the current tournament without asking
        // whether there is one.
        if (!_game.State().Kept->Contains("tournament")) Open();
        Plan(); // An older game has planned nothing, and keeps the scores of persons under their names.
        for (const auto& [uid, player] : _game.State().Players) TakeOver(*player);
        _game.OnWorld([](PracticeExchange& exchange) { AddPlace(exchange.Player); });
        _game.OnAnswer([this](PracticeExchange& exchange) { Tell(exchange); });
        _game.OnCommand("squad_tournament_register", std::bind_front(&PracticeTournament::Register, this));
        // Adds to a scan what each number of stars would bring. Only an opponent with a world,
        // outside the missions, has medals to give, and only while the one who scans can earn
        // them.
        _game.OnCommand("scan", [this](PracticeExchange& exchange, const Dictionary& command) {
            const RaidSide opponent{.World = Ref((*exchange.Answer)["opponent"].AsDictionary())};
            if (opponent.World && Int(command, "mission", 0) == 0 && EarnsMedals(exchange.Player, Now()))
                exchange.Answer->Set("tournament_trophies", Trophies(opponent.Fame()));
        });
        _game.OnBattle(std::bind_front(&PracticeTournament::TakeBattle, this));
        // The squads call these two when they put together the details of a squad, for the running
        // tournament and for a past one.
        _game.Squads().AddScores = std::bind_front(&PracticeTournament::AddScores, this);
        _game.Squads().AddResults = std::bind_front(&PracticeTournament::AddResults, this);
        server.Web.On("/get_tournament_tops", [this](WebQuestion question) {
            return Task<WebAnswer>::Done(PackedAnswers::Write(Record({{"data", Tops(question.Query)}})));
        });
    }

private:
    static constexpr const char *prizes = "tournament's prizes", *nextOne = "next tournament"; // in the agenda
    static constexpr const char *highscore = "tournament_highscore", *prizesWon = "tournament_rewarded_place_count";
    // Medals now and an hour ago. Tops ranks by both, and so can show the former place beside the
    // present one.
    struct Score {
        int32_t Now = 0, Before = 0;
    };
    // In seconds, like all the times in the tournament's record.
    int32_t Now() const { return static_cast<int32_t>(_game.NowMilliseconds() / 1000); }
    // The reference leads into the kept state, so what is set through it is saved with the game.
    // One taken before Open belongs to the old tournament and must not be used afterwards.
    Dictionary& Current() const { return *(*_game.State().Kept)["tournament"].AsDictionary(); }
    Dictionary& Table(const char* name) const { return *Current()[name].AsDictionary(); }
    std::string KeyOf(const std::string& player) const; // of a table: a person may take another name
    void Open();
    void Plan();
    void TakeOver(const PracticePlayer& player);
    bool IsLedByComputer(const PracticeSquad& squad) const;
    bool IsRegistered(const PracticeSquad* squad);
    bool EarnsMedals(const PracticePlayer& player, int32_t at);
    int32_t MedalsForStar(int32_t opponentFame) const;
    Ref<Dictionary> Trophies(int32_t opponentFame) const;
    Score ScoreOf(const std::string& player);
    Score ScoreOf(const PracticeSquad& squad);
    RankedBy StandingOf(const PracticeSquad& squad) { return {ScoreOf(squad).Now, squad.Name}; }
    RankedBy StandingOf(const PracticeMember& member);
    int32_t PlaceOf(const PracticeSquad& squad);
    int32_t PlaceOf(const PracticeMember& member, const PracticeSquad& squad);
    int32_t PastScoreOf(const PracticeSquad& squad, int32_t tournament);
    int32_t ShareOf(const std::string& player, const PracticeSquad& squad, int32_t tournament);
    const Dictionary* PrizeFor(int32_t squadPlace, int32_t playerPlace) const; // none: it is too far behind
    void GivePrizes();
    void TellPlaces(PracticePlayer& player, int32_t squadPlace, int32_t playerPlace); // They bring no prize.
    void KeepPlaces();
    static void KeepElite(const PracticePlayer& player);
    void KeepScores();
    const Dictionary* KeptScores(int32_t tournament, const char* whose) const; // none: it was before the first one here
    bool TookPart(const PracticeSquad& squad, int32_t tournament) const;
    static void AddPlace(PracticePlayer& player);
    void AddScores(const PracticeSquad& squad, Dictionary& details);
    void AddResults(const PracticeSquad& squad, Dictionary& details, int32_t tournament);
    void Tell(PracticeExchange& exchange);
    void Register(PracticeExchange& exchange, const Dictionary& command);
    void TakeBattle(const PracticePlayer& player, const Raid& raid, Dictionary& report);
    Ref<Dictionary> Tops(std::string_view query);
    Ref<List> Winners(); // of the past tournaments, the highest score first

    PracticeGame& _game;
};

// ---- Its times

// A situation may begin when the first one's battles do, and its squad takes part.
void PracticeTournament::Open() {
    // Replaces the whole record, so scores, registrations and the mark "rewarded" of the last
    // tournament go with it. KeepPlaces and KeepScores must have run before.
    Dictionary& kept = *_game.State().Kept;
    const bool isFirst = !kept.Contains("tournament"),
               hasBegun = isFirst && FindPath(&_game.Played().Recipe(), {"squad", "competes"});
    const auto squads = New<Dictionary>();
    if (hasBegun) squads->Set(std::to_string(PracticeSquads::Home), 1);
    // The first id is 4, which leaves 1 to 3 for the past tournaments that Winners lists from the
    // start. Current may be read only when this is not the first, because otherwise there is no
    // record yet.
    const int32_t id = isFirst ? pastTournaments + 1 : Int(Current(), "id") + 1,
                  start = Now() + (hasBegun ? 0 : registration);
    // The season follows from the id and goes round in six: id 4 is season 5, id 5 is season 6, id
    // 6 is season 1 again. Registration starts a minute in the past, so that it is open at once.
    kept.Set("tournament", Record({{"id", id},
                                   {"season", id % seasons + 1},
                                   {"register_at", Now() - minute},
                                   {"start_at", start},
                                   {"end_at", start + battles},
                                   {"squads", squads},
                                   {"scores", New<Dictionary>()}}));
    Plan();
}

// Can be called at any time, since it adds only the appointments that are lacking. The mark
// "rewarded" keeps a game that is loaded between the prizes and the next opening from planning the
// prizes a second time.
void PracticeTournament::Plan() {
    const int32_t end = Int(Current(), "end_at");
    if (!Current().Contains("rewarded") && !_game.Agenda().Find(prizes, ""))
        _game.Agenda().Add(end + counting, prizes, "");
    if (!_game.Agenda().Find(nextOne, "")) _game.Agenda().Add(end + results, nextOne, "");
}

// Persons are filed under their uid, which outlasts a change of name. The computer's members have
// no such entry and are filed under their name.
std::string PracticeTournament::KeyOf(const std::string& player) const {
    const PracticePlayer* person = _game.State().Named(player);
    return person ? person->Uid : player;
}

// Moves a person's scores from his name to his uid, in the current table and in those of all kept
// tournaments. Once they are moved there is nothing under the name, so running it at every start
// does no harm.
void PracticeTournament::TakeOver(const PracticePlayer& player) {
    std::vector<Dictionary*> tables{&Table("scores")};
    if (const Dictionary* past = (*_game.State().Kept)["past_tournaments"].AsDictionary())
        for (const auto& [id, scores] : *past) tables.push_back((*scores.AsDictionary())["players"].AsDictionary());
    for (Dictionary* table : tables) {
        if (!table->Contains(player.Name)) continue;
        table->Set(player.Uid, (*table)[player.Name]);
        table->Remove(player.Name);
    }
}

// ---- Who takes part, and what he has earned

bool PracticeTournament::IsLedByComputer(const PracticeSquad& squad) const {
    return std::ranges::any_of(squad.Members, [&](const PracticeMember& member) {
        return member.Role == SquadMemberRole::commander && _game.Squads().IsComputer(member.Name);
    });
}

// Takes null for a player without a squad and answers false. Callers rely on this and use the
// squad only after this check.
bool PracticeTournament::IsRegistered(const PracticeSquad* squad) {
    return squad && (IsLedByComputer(*squad) || Table("squads").Contains(std::to_string(squad->Id)));
}

// The start belongs to the battles, the end does not. The moment is given by the caller, because a
// battle counts by the time of its scan and not by the time when it is reported.
bool PracticeTournament::EarnsMedals(const PracticePlayer& player, int32_t at) {
    const Dictionary& current = Current();
    return at >= Int(current, "start_at") && at < Int(current, "end_at") &&
           IsRegistered(_game.Squads().Of(player.Name));
}

// Takes the highest "Win" among all rows whose "MinFame" is reached, so the order of the rows does
// not matter. With rows of 0 fame for 10 medals and 1000 for 20, an opponent of 1500 gives 20 for
// each star. It is 0 when no row is reached. The configuration must contain the table.
int32_t PracticeTournament::MedalsForStar(int32_t opponentFame) const {
    int32_t medals = 0;
    const Value* table = FindPath(_game.Content().Config().get(), {"SquadTournament", "ScoreByFame"});
    for (const auto& [number, row] : *table->AsDictionary())
        if (opponentFame >= Int(*row.AsDictionary(), "MinFame"))
            medals = std::max(medals, Int(*row.AsDictionary(), "Win"));
    return medals;
}

// Multiplies as TakeBattle does, so that the scan promises what the battle will bring. At 20
// medals for a star, "win_3" is 60.
Ref<Dictionary> PracticeTournament::Trophies(int32_t opponentFame) const {
    const auto trophies = Record({{"on_lose_attacker_lose", 0}});
    for (int32_t stars = 1; stars <= 5; ++stars)
        trophies->Set("win_" + std::to_string(stars), MedalsForStar(opponentFame) * stars);
    return trophies;
}

// The medals that a member of the computer has at the end of the battles, from 20 to 399. They
// depend on the name alone, so every call and every tournament finds the same number without
// storing it.
static int32_t AbilityOf(const std::string& player) {
    return static_cast<int32_t>((Strings::Hash(player) & 0xffff) % 380) + 20;
}

PracticeTournament::Score PracticeTournament::ScoreOf(const std::string& player) {
    const Dictionary& current = Current();
    if (!_game.Squads().IsComputer(player)) {
        // The table does not say when medals were earned, so both values are the same. A person's
        // former place differs from the present one only because the others have moved.
        const int32_t earned = Int(Table("scores"), KeyOf(player), 0);
        return {earned, earned};
    }
    const auto until = [&](int32_t moment) {
        // Grows evenly from 0 at the start to the full ability at the end; the clamp holds it
        // still before and after. With an ability of 200, after 24 of the 48 hours it is 1440 *
        // 200 / 2880 = 100, and an hour earlier 1380 * 200 / 2880 = 95. Multiplying first keeps
        // the fraction, and 2880 * 399 still fits easily into 32 bits.
        return std::clamp(moment - Int(current, "start_at"), 0, battles) / minute * AbilityOf(player) /
               (battles / minute);
    };
    return {until(Now()), until(Now() - hour)};
}

PracticeTournament::Score PracticeTournament::ScoreOf(const PracticeSquad& squad) {
    Score sum;
    for (const PracticeMember& member : squad.Members) {
        // Apprentices bring their squad no points, though their own medals are counted and saved.
        if (member.Role == SquadMemberRole::apprentice) continue;
        const Score score = ScoreOf(member.Name);
        sum.Now += score.Now;
        sum.Before += score.Before;
    }
    return sum;
}

RankedBy PracticeTournament::StandingOf(const PracticeMember& member) {
    const PracticePlayer* player = _game.Squads().PlayerNamed(member.Name);
    // A name without a player behind it stands there with a fame of 0.
    return {ScoreOf(member.Name).Now, member.Name,
            player ? DictionaryUtils::Get(*player->World, "user", "stats", "fame") : 0};
}

// Counts the registered squads that stand before this one and adds one: with two better squads it
// is third. The squad itself is among those compared, but does not stand before itself. All scores
// are worked out anew for each call.
int32_t PracticeTournament::PlaceOf(const PracticeSquad& squad) {
    const RankedBy own = StandingOf(squad);
    const auto better = std::ranges::count_if(_game.Squads().All(), [&](const Ref<PracticeSquad>& other) {
        return IsRegistered(other.get()) && StandsBefore(StandingOf(*other), own);
    });
    return static_cast<int32_t>(better) + 1;
}

int32_t PracticeTournament::PlaceOf(const PracticeMember& member, const PracticeSquad& squad) {
    const RankedBy own = StandingOf(member);
    const auto better = std::ranges::count_if(squad.Members, [&](const PracticeMember& mate) {
        // Apprentices take no place away from the others.
        return mate.Role != SquadMemberRole::apprentice && StandsBefore(StandingOf(mate), own);
    });
    return static_cast<int32_t>(better) + 1;
}

// Who stands between two places of the table gets what the lower one brings.
const Dictionary* PracticeTournament::PrizeFor(int32_t squadPlace, int32_t playerPlace) const {
    const Dictionary* prize = nullptr;
    const Value* table = FindPath(_game.Content().Config().get(), {"SquadTournament", "Rewards"});
    for (const auto& [number, row] : *table->AsDictionary()) {
        const Dictionary& entry = *row.AsDictionary();
        const int32_t place = Int(entry, "PlayerPlace");
        // The place of the squad must match exactly, while the place of the player may lie before
        // that of the row. Of the rows left, the nearest one counts: if a squad's place has rows
        // for the players 1, 3 and 10, the second player gets the row for 3, the fourth that for
        // 10, and the eleventh nothing.
        if (Int(entry, "SquadPlace") != squadPlace || place < playerPlace) continue;
        if (!prize || place < Int(*prize, "PlayerPlace")) prize = &entry;
    }
    return prize;
}

// Who has left the squad for which he fought has lost his share, but not his own record.
void PracticeTournament::GivePrizes() {
    // Has to come before the mark "rewarded", because from then on TakeBattle adds no more medals
    // and the places stand still.
    _game.TellOfCutOffBattles();
    Current().Set("rewarded", 1);
    for (const auto& [uid, player] : _game.State().Players) {
        PracticeSquad* squad = _game.Squads().Of(player->Name);
        const int32_t medals = ScoreOf(player->Name).Now;
        const bool hasMedals = medals > 0;
        Dictionary& merits = player->Merits();
        // Before the checks of the squad, so that the record is also kept for those who get no
        // prize.
        if (medals > Int(merits, highscore, 0)) merits.Set(highscore, medals);
        // The order matters: the first check also sorts out those without a squad, and only then
        // may the squad's id be read. Where no squad is noted for the medals, the present one is
        // taken.
        if (!IsRegistered(squad) || !hasMedals || Int(*player->Kept, "fought_for", squad->Id) != squad->Id) continue;
        const int32_t squadPlace = PlaceOf(*squad), place = PlaceOf(*squad->Find(player->Name), *squad);
        const Dictionary* prize = PrizeFor(squadPlace, place);
        if (!prize) {
            TellPlaces(*player, squadPlace, place);
            continue;
        }
        // The reward is a text of the type's name, the id and the count, separated by spaces. An
        // id or count that the row does not have is left out.
        std::string reward =
            boost::describe::enum_to_string(static_cast<PassRewardType>(Int(*prize, "RewardType")), "");
        for (const char* key : {"RewardId", "Count"})
            if (prize->Contains(key)) reward += " " + (*prize)[key].ToText();
        merits.Set(prizesWon, Int(merits, prizesWon, 0) + 1);
        PracticeLetters(_game, *player)
            .AddReward(reward, "ftc_tournament_squad_competition_title", "practice_tournament_prize");
    }
}

void PracticeTournament::TellPlaces(PracticePlayer& player, int32_t squadPlace, int32_t playerPlace) {
    // The text takes its parameters in this order: first the place of the squad, then that of the
    // player in it.
    const auto places = New<List>(List{std::to_string(squadPlace), std::to_string(playerPlace)});
    PracticeLetters(_game, player)
        .Add(Record({{"cmd", "read_letter"}, {"object_code", 40101}, {"object_id", 1}}),
             Record({{"title", "ftc_tournament_squad_competition_title"},
                     {"text", "practice_tournament_places"},
                     {"text_params", places},
                     {"show_button", true},
                     {"button_text", "ds_ok"}}));
}

// Each player remembers the best place of a squad in which he has earned medals.
void PracticeTournament::KeepPlaces() {
    // Runs while the old tournament is still the current one, since both the medals and the places
    // come from its record.
    for (const auto& [uid, player] : _game.State().Players) {
        KeepElite(*player);
        const PracticeSquad* squad = _game.Squads().Of(player->Name);
        if (!IsRegistered(squad) || ScoreOf(player->Name).Now == 0) continue;
        // The lowest number is the best place. The huge default lets the first place that is ever
        // earned win the comparison. AddPlace later carries it over into the player's world.
        const int32_t best = Int(*player->Kept, "tournament_place", INT32_MAX);
        player->Kept->Set("tournament_place", std::min(PlaceOf(*squad), best));
    }
}

// How much more of his fame is above the bound than when the last tournament ended
void PracticeTournament::KeepElite(const PracticePlayer& player) {
    constexpr std::string_view before = "elite_old_fame";
    if (!player.World) return;
    Dictionary& merits = player.Merits();
    const int32_t fame = DictionaryUtils::Get(*player.World, "user", "stats", "fame"),
                  elite = std::max(fame - ConfigConstants::elite_trophy_bound_value, 0);
    // The old value must be read before the next line overwrites it. If he was 100 above the bound
    // and is now 300 above, 200 are added; if he then falls to 50 above, it is 0, never less, and
    // the next count starts from 50. The first time, all that is above the bound counts.
    merits.Set("elite_fame_last_added", std::max(elite - Int(merits, before, 0), 0));
    merits.Set(before, elite);
}

// As long as it can be looked at
void PracticeTournament::KeepScores() {
    // Freezes the scores of registered squads and of all their members, apprentices included.
    // Those of the computer have to be written down as well, because their formula depends on the
    // start of the current tournament.
    const auto squads = New<Dictionary>(), players = New<Dictionary>();
    for (const Ref<PracticeSquad>& squad : _game.Squads().All()) {
        if (!IsRegistered(squad.get())) continue;
        squads->Set(std::to_string(squad->Id), ScoreOf(*squad).Now);
        for (const PracticeMember& member : squad->Members) players->Set(KeyOf(member.Name), ScoreOf(member.Name).Now);
    }
    Dictionary& kept = *_game.State().Kept;
    if (!kept["past_tournaments"].AsDictionary()) kept.Set("past_tournaments", New<Dictionary>());
    Dictionary& past = *kept["past_tournaments"].AsDictionary();
    const int32_t id = Int(Current(), "id");
    past.Set(std::to_string(id), Record({{"squads", squads}, {"players", players}}));
    // Leaves the last three: when 6 is added, 3 goes, and 4, 5 and 6 remain. Removing by id
    // suffices because the ids rise by one.
    past.Remove(std::to_string(id - pastTournaments));
}

// The last argument is "squads" or "players". Null tells the callers to make up the scores
// instead, which is different from a kept table in which somebody is missing.
const Dictionary* PracticeTournament::KeptScores(int32_t tournament, const char* whose) const {
    const Value* table = FindPath(_game.State().Kept.get(), {"past_tournaments", std::to_string(tournament), whose});
    return table ? table->AsDictionary() : nullptr;
}

bool PracticeTournament::TookPart(const PracticeSquad& squad, int32_t tournament) const {
    const Dictionary* kept = KeptScores(tournament, "squads");
    // Without kept scores nobody can have registered, so only the squads led by the computer
    // count.
    return kept ? kept->Contains(std::to_string(squad.Id)) : IsLedByComputer(squad);
}

// His world learns of it when he next loads it.
void PracticeTournament::AddPlace(PracticePlayer& player) {
    const int32_t place = Int(*player.Kept, "tournament_place", 0);
    Dictionary& stats = *FindPath(player.World.get(), {"user", "stats"})->AsDictionary();
    const int32_t best = Int(stats, "tournament_user_top_place", 0);
    // A 0 means that there is no place yet, on either side. A best place of 4 gives way to 2, but
    // not to 7. The world must already have its "stats".
    if (place > 0 && (best == 0 || place < best)) stats.Set("tournament_user_top_place", place);
}

// He has seen what a battle brings when he began it. The places stand from the moment when they bring prizes.
void PracticeTournament::TakeBattle(const PracticePlayer& player, const Raid& raid, Dictionary& report) {
    // The time of the scan decides, so a battle begun shortly before the end still counts when it
    // is reported during the hour of counting. Battles of a war bring no medals.
    if (raid.War != 0 || Current().Contains("rewarded") || !EarnsMedals(player, raid.ScannedAt)) return;
    const int32_t medals = MedalsForStar(raid.Defender.Fame()) * Int(*raid.Command, "stars", 0);
    if (medals == 0) return;
    // Adds to what he has: two stars at 20 medals each raise 100 to 140. The uid is the same key
    // that KeyOf finds when the score is read.
    Table("scores").Set(player.Uid, Int(Table("scores"), player.Uid, 0) + medals);
    // Notes the squad of the latest battle that brought medals; GivePrizes compares it with the
    // squad he is in by then.
    player.Kept->Set("fought_for", _game.Squads().IdOf(player.Name));
    report.Set("tournament_id", Current()["id"]);
    report.Set("tournament_score_delta", medals);
}

// ---- What the player hears of it

void PracticeTournament::AddScores(const PracticeSquad& squad, Dictionary& details) {
    if (!IsRegistered(&squad)) return;
    details.Set("tournament_registered", true);
    details.Set("tournament_score", ScoreOf(squad).Now);
    for (const Value& member : *details["members"].AsList())
        member.AsDictionary()->Set("tournament_score", ScoreOf((*member.AsDictionary())["name"].ToText()).Now);
}

// What was earned before the first tournament here follows from the names of all.
int32_t PracticeTournament::PastScoreOf(const PracticeSquad& squad, int32_t tournament) {
    // Once scores are kept for the tournament they alone count, and a squad missing there has 0.
    // Winners relies on this early return: it calls this method only for kept tournaments,
    // otherwise the two would call each other without end.
    if (const Dictionary* kept = KeptScores(tournament, "squads")) return Int(*kept, std::to_string(squad.Id), 0);
    const Ref<List> winners = Winners();
    for (const Value& winner : *winners) {
        const Dictionary& won = *winner.AsDictionary();
        if (Int(won, "tid") == tournament && Int(won, "id") == squad.Id) return Int(won, "s");
    }
    // From 900 to 2799, and so below the 3270 that the lowest of the made-up winners has. The
    // winner therefore stays ahead of all other squads of its tournament.
    return 900 + static_cast<int32_t>(Strings::Hash(squad.Name + std::to_string(tournament)) % 1900);
}

// There, the computer's members of a squad shared its points by their ability.
int32_t PracticeTournament::ShareOf(const std::string& player, const PracticeSquad& squad, int32_t tournament) {
    if (const Dictionary* kept = KeptScores(tournament, "players")) return Int(*kept, KeyOf(player), 0);
    int32_t sum = 0;
    for (const PracticeMember& member : squad.Members)
        if (_game.Squads().IsComputer(member.Name)) sum += AbilityOf(member.Name);
    // With abilities of 100 and 300 and 1200 points for the squad, the shares are 300 and 900;
    // fractions are dropped. A computer's player must be a member of this squad: then the sum is
    // at least 20 and the division is possible. Persons have no share in those times.
    return _game.Squads().IsComputer(player) ? AbilityOf(player) * PastScoreOf(squad, tournament) / sum : 0;
}

// Fills the details of a squad for a past tournament. The list of members is that of today, so
// whoever has joined since appears too, with the share that ShareOf finds for him.
void PracticeTournament::AddResults(const PracticeSquad& squad, Dictionary& details, int32_t tournament) {
    const RankedBy own{PastScoreOf(squad, tournament), squad.Name};
    const auto place =
        1 + std::ranges::count_if(_game.Squads().All(), [&](const Ref<PracticeSquad>& other) {
            return TookPart(*other, tournament) && StandsBefore({PastScoreOf(*other, tournament), other->Name}, own);
        });
    std::vector<std::pair<RankedBy, Ref<Dictionary>>> members;
    for (const Value& each : *details["members"].AsList()) {
        const Dictionary& member = *each.AsDictionary();
        const int32_t share = ShareOf(member["name"].ToText(), squad, tournament);
        members.emplace_back(RankedBy{share, *member["name"].AsText(), Int(member, "fame")},
                             Record({{"name", member["name"]},
                                     {"uid", member["uid"]},
                                     {"level", member["level"]},
                                     {"user_params", member["user_params"]},
                                     {"in_squad", true},
                                     {"score", share}}));
    }
    std::ranges::stable_sort(members, StandsBefore, &decltype(members)::value_type::first);
    const auto list = New<List>();
    for (const auto& [standing, member] : members) {
        list->Add(member);
        // The list has just grown by this member, so its count is his place, beginning with 1.
        member->Set("place_in_squad", list->Count());
    }
    details.Set("tournament_registered", true);
    details.Set("tournament_place", static_cast<int32_t>(place));
    details.Set("tournament_score", own.Points);
    details.Set("tournament_members", list);
}

void PracticeTournament::Tell(PracticeExchange& exchange) {
    if (exchange.Player.IsGuest) return;
    const PracticeSquad* squad = _game.Squads().Of(exchange.Player.Name);
    const Dictionary& current = Current();
    const auto own = Record({{"registered", IsRegistered(squad)},
                             {"score", ScoreOf(exchange.Player.Name).Now},
                             {"squad_score", squad ? ScoreOf(*squad).Now : 0},
                             {"rewards_given", current.Contains("rewarded")}});
    for (const char* key : {"id", "season", "register_at", "start_at", "end_at"}) own->Set(key, current[key]);
    // Open has replaced the record of the last tournament, so its times are counted back from the
    // current registration: its end an hour before, its battles 48 hours before that, its
    // registration another 24.
    const int32_t end = Int(current, "register_at") - hour;
    const auto last = Record({{"id", Int(current, "id") - 1},
                              {"season", (Int(current, "id") - 1) % seasons + 1},
                              {"register_at", end - battles - registration},
                              {"start_at", end - battles},
                              {"end_at", end},
                              {"rewards_given", true}});
    const Ref<Dictionary> all = Record({{"current", own}, {"last", last}});
    // Comes from the world and not from the kept state, so a new best place shows only after
    // AddPlace has run.
    const int32_t best = DictionaryUtils::Get(*exchange.Player.World, "user", "stats", "tournament_user_top_place");
    if (squad && best > 0) {
        all->Set("best_squad_user_place", best);
        all->Set("best_squad_id", squad->Id);
    }
    exchange.Answer->Set("squad_tournament", all);
}

// Only a commander may speak for his squad. Who has pressed the button in time takes part, whenever it is heard.
void PracticeTournament::Register(PracticeExchange& exchange, const Dictionary& command) {
    PracticeSquad* squad = _game.Squads().Of(exchange.Player.Name);
    const PracticeMember* member = squad ? squad->Find(exchange.Player.Name) : nullptr;
    // The moment when he pressed the button, as the command states it. The start itself is already
    // too late.
    const int32_t at = Int(command, "at");
    const bool isOpen = at >= Int(Current(), "register_at") && at < Int(Current(), "start_at");
    if (member && member->Role == SquadMemberRole::commander && isOpen)
        Table("squads").Set(std::to_string(squad->Id), 1);
    // Answers in any case, so a refused registration shows itself by "registered" being still
    // false. Registering twice changes nothing.
    Tell(exchange);
}

// ---- Rankings

Ref<List> PracticeTournament::Winners() {
    const auto winners = New<List>();
    const int32_t current = Int(Current(), "id");
    const auto& squads = _game.Squads().All();
    // Without squads there would be no one to choose: the minimum would not exist and the
    // remainder would divide by zero.
    for (int32_t number = 1; number <= pastTournaments && !squads.empty(); ++number) {
        const int32_t tournament = current - number;
        const auto standing = [&](const Ref<PracticeSquad>& one) {
            return RankedBy{PastScoreOf(*one, tournament), one->Name};
        };
        const bool isKnown = KeptScores(tournament, "squads") != nullptr;
        // For a kept tournament, the first by StandsBefore among the squads that exist now. For an
        // earlier one, a squad is picked by number and gets 3890, 3580 or 3270 points, less the
        // longer ago it was.
        const PracticeSquad& squad = isKnown ? **std::ranges::min_element(squads, StandsBefore, standing)
                                             : *squads[static_cast<size_t>(current + number * 5) % squads.size()];
        const int32_t points = isKnown ? PastScoreOf(squad, tournament) : 4200 - number * 310;
        // Counts the entries with at least as many points, which is just the index that keeps the
        // list falling. On a tie, the more recent tournament stays in front.
        const auto better =
            std::ranges::count_if(*winners, [&](const Value& one) { return Int(*one.AsDictionary(), "s") >= points; });
        winners->Insert(static_cast<int32_t>(better),
                        Record({{"tid", tournament},
                                {"st", std::to_string(tournament % seasons + 1)},
                                {"end", Int(Current(), "register_at") - hour - (number - 1) * 3 * 24 * hour},
                                {"id", squad.Id},
                                {"n", squad.Name},
                                {"b", WriteField(squad.Badge)},
                                {"l", squad.Level},
                                {"s", points}}));
    }
    return winners;
}

Ref<Dictionary> PracticeTournament::Tops(std::string_view query) {
    // An entry for the answer with its two standings. These serve only for sorting and are not
    // sent.
    struct Row {
        Ref<Dictionary> Entry;
        RankedBy Now, Before;
    };
    std::vector<Row> squads, players;
    const auto add = [](std::vector<Row>& rows, Ref<Dictionary> entry, const Score& score, std::string_view name,
                        int32_t fame) {
        entry->Set("s", score.Now);
        entry->Set("os", score.Before);
        rows.push_back({std::move(entry), {score.Now, name, fame}, {score.Before, name, fame}});
    };
    // Until the battles begin, everybody sees how the last season ended.
    const bool isOfLastSeason = Now() < Int(Current(), "start_at");
    const int32_t last = Int(Current(), "id") - 1;
    for (const Ref<PracticeSquad>& squad : _game.Squads().All()) {
        // Before the battles it asks who took part last time, afterwards who is registered now.
        // The scores below switch in the same way, so squads and points always belong to the same
        // tournament.
        if (isOfLastSeason ? !TookPart(*squad, last) : !IsRegistered(squad.get())) continue;
        const int32_t past = isOfLastSeason ? PastScoreOf(*squad, last) : 0;
        add(squads,
            Record({{"id", squad->Id},
                    {"m", squad->Count()},
                    {"b", WriteField(squad->Badge)},
                    {"n", squad->Name},
                    {"l", squad->Level}}),
            isOfLastSeason ? Score{past, past} : ScoreOf(*squad), squad->Name, /*fame=*/0);
        for (const PracticeMember& member : squad->Members) {
            const PracticePlayer* player = _game.Squads().PlayerNamed(member.Name);
            if (!player || member.Role == SquadMemberRole::apprentice) continue;
            const auto stat = [&](const char* key) {
                return DictionaryUtils::Get(*player->World, "user", "stats", key);
            };
            const Ref<Dictionary> entry = Record(
                {{"n", member.Name}, {"i", squad->Id}, {"l", stat("level")}, {"gp", player->HasGoldenPass(Now())}});
            // Marks the player who asks, so that he finds himself in the list even when he stands
            // behind the places shown.
            if (query.find("uid=" + player->Uid) != query.npos) entry->Set("asks", true);
            const int32_t share = isOfLastSeason ? ShareOf(member.Name, *squad, last) : 0;
            add(players, entry, isOfLastSeason ? Score{share, share} : ScoreOf(member.Name), member.Name, stat("fame"));
        }
    }
    const auto ranked = [](std::vector<Row>& rows, int32_t shown) {
        // Sorted twice: first by the standing of an hour ago to number the former places, then by
        // the present one, which is also the order of the answer. For the last season both
        // standings are equal, and so are the two places.
        std::ranges::stable_sort(rows, StandsBefore, &Row::Before);
        for (size_t place = 0; place < rows.size(); ++place)
            rows[place].Entry->Set("op", static_cast<int32_t>(place) + 1);
        std::ranges::stable_sort(rows, StandsBefore, &Row::Now);
        const auto list = New<List>();
        for (int32_t place = 0; place < std::ssize(rows); ++place) {
            rows[place].Entry->Set("p", place + 1);
            // All rows get their place before the list is cut, so someone at place 73 who asks
            // follows the first 50 with his true number.
            if (place < shown || rows[place].Entry->Contains("asks")) list->Add(rows[place].Entry);
        }
        return list;
    };
    return Record({{"squads", ranked(squads, playersShown)},
                   {"users", ranked(players, playersShown)},
                   {"best", Winners()},
                   {"next", Now() + minute},
                   {"updated_at", Now()}});
}

// Created along with the program's other static objects; this is how the tournament is made known
// to the game without being called by name.
const PracticeFeature::Registered<PracticeTournament> feature;

} // namespace
} // namespace orvanta
