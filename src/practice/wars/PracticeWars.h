#pragma once

#include "practice/battles/RaidArchive.h"
#include "practice/wars/PracticeWar.h"
#include "sync/records/SquadWarState.h"

namespace orvanta {

class Dictionary;
class PracticeGame;
class PracticePlayer;
class PracticeSquad;

// The wars of squads. They follow the clock: each round has a time to prepare, one to fight and a truce. A squad meets
// its enemy when somebody first asks for its war; the computer's players then attack at their hours. The older wars
// have no rounds: a squad asks for one, and waits for an enemy (PracticeWars.Older.cpp).
class PracticeWars {
public:
    explicit PracticeWars(PracticeGame& game) : _game(game), _archive(game) {}

    struct Round {
        int32_t Id = 0, Prepare = 0, Start = 0, End = 0;
        static Round From(int32_t id, int32_t prepare);
    };
    Round Present(); // until the next one is prepared
    Round RoundNumbered(int32_t id);
    PracticeWar* Of(int32_t squad, int32_t round); // none before the first round and after the present one
    PracticeWar* Now(int32_t squad) { return AreOlder() ? LatestOf(squad) : Of(squad, Present().Id); }
    SquadWarState StateOf(int32_t squad);
    int32_t EventsOf(int32_t squad);         // the stages of its present war, and who has met whom
    static constexpr int32_t Counting = 300; // seconds after a war's end, until the last battle is over
    static bool AreResultsReady(const PracticeWar& war,
                                int32_t now); // The checker may still fight some of its battles.
    std::set<int32_t> Concerned();            // the squads that fight, wait or have lately fought

    // ---- The older wars

    static bool AreOlder();
    void Search(int32_t squad);
    void Stop(int32_t squad);     // its search, or the war itself
    int32_t LastMatching() const; // server second
    PracticeWar* LatestOf(int32_t squad);
    void AddOlderWar(const PracticeSquad& squad, Dictionary& details); // as clients read it

    void Rename(std::string_view fighter, const std::string& name);

    // A copy of a player's world, with the base that he has arranged for the present war in place of his home.
    Ref<Dictionary> WorldOf(const PracticePlayer& player);
    void SetMapOf(PracticePlayer& player, const Ref<Dictionary>& map);

    void Settle(PracticeWar& war); // Once its results are known, both squads learn from it.

    // A player's battle. It counts as an attack from its begin on, unless nothing of it is ever saved.
    const PracticePlayer* TargetOf(const PracticePlayer& attacker, int32_t round, std::string_view defender);
    void Begin(Raid& raid);
    std::function<Value(const std::string& player)> OnlineOf; // his online record
    void Finish(const Raid& raid);
    void Forget(const Raid& raid);

private:
    static constexpr int32_t minute = 60, hour = 60 * minute, preparation = 4 * hour, fighting = 8 * hour,
                             truce = 4 * hour, wholeRound = preparation + fighting + truce;

    int32_t Seconds() const;
    static int32_t CenterOf(const PracticePlayer& player);
    struct Pairing { // who would fight whom, the strongest first
        int32_t Enemy = 0, Distance = 0;
        std::vector<const PracticePlayer*> Ours, Theirs;
    };
    Pairing PairingOf(std::span<const PracticePlayer* const> ours, std::vector<const PracticePlayer*> theirs) const;
    int32_t SecondsBehindBegin() const; // of the war with which the situation begins; 0: it has none
    Ref<PracticeWar> Declare(int32_t squad, const Round& round);
    Dictionary& Searches() const; // the second at which each began, by squad
    void Match(int32_t squad);
    void OpenWarBase(const PracticeFighter& fighter) const;
    Ref<Dictionary> RecordOf(const PracticeWar& war, const PracticeFighter& fighter) const;
    std::vector<const PracticePlayer*> ReadyIn(const PracticeSquad& squad, int32_t start) const; // for that war
    std::vector<const PracticePlayer*> FightersOf(const PracticeSquad& squad, int32_t start) const;
    Pairing EnemyFor(const PracticeSquad& squad, const Round& round);
    int32_t Lead(const PracticeFighter& attacker, const PracticeFighter& defender) const; // in Command Centres
    void LetComputersAttack(PracticeWar& war, bool isWatched = true);
    bool IsLatest(const PracticeWar& war) { return war.IsOlder || war.Id == Present().Id; }
    void PlanBattle(const PracticeWar& war, PracticeWarAttack& attack);
    void TakeFought(const PracticeWar& war, PracticeWarAttack& attack);
    void Prepare(Raid& raid, const PracticeWar& war);
    void ShowLoot(const Raid& raid) const;
    PracticeWarAttack* AttackOf(const Raid& raid);
    void TakeLoot(PracticeWarAttack& attack) const;
    PracticeWarAttack Reckon(const PracticeFighter& attacker, const PracticeFighter& defender, int32_t at) const;

    PracticeGame& _game;
    RaidArchive _archive;
};

} // namespace orvanta
