#pragma once

#include "practice/battles/RaidArchive.h"
#include "practice/wars/PracticeWar.h"
#include "sync/records/SquadWarState.h"

namespace orvanta {

class Dictionary;
class PracticeGame;
struct PracticeAppointment;
class PracticePlayer;
class PracticeSquad;

// The wars of squads. Each round has a time to prepare, one to fight and a truce, and the agenda leads through them.
// The squads of players meet their enemies, and the computer's players attack at their hours; what its squads do among
// themselves is only reckoned. The older wars have no rounds: a squad asks for one, and waits for an enemy
// (PracticeWars.Older.cpp).
class PracticeWars {
public:
    explicit PracticeWars(PracticeGame& game);
    void Resume(); // a game that was saved without an agenda, or when wars still waited for who is away

    std::function<void()> OnStage; // Some war has entered its next stage.
    std::function<void(const PracticeWar&, std::span<const PracticeWarAttack>)> OnLoot; // It is over, and pays these.

    struct Round {
        int32_t Id = 0, Prepare = 0, Start = 0, End = 0;
        static Round From(int32_t id, int32_t prepare);
    };
    Round Present(); // until the next one is prepared
    Round RoundNumbered(int32_t id) const;
    PracticeWar* Of(int32_t squad, int32_t round); // none before the first round and after the present one
    PracticeWar* Now(int32_t squad) { return AreOlder() ? LatestOf(squad) : Of(squad, Present().Id); }
    SquadWarState StateOf(int32_t squad);
    int32_t EventsOf(int32_t squad);         // the stages of its present war, and who has met whom
    static constexpr int32_t Counting = 300; // seconds after a war's end, until the last battle is over
    static bool AreResultsReady(const PracticeWar& war,
                                int32_t now); // The checker may still fight some of its battles.
    std::set<int32_t> SquadsOfPlayers();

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

    // A player's battle. It counts as an attack from its begin on, unless nothing of it is ever saved. Whoever has
    // ordered it before the war's end may still fight.
    const PracticePlayer* TargetOf(const PracticePlayer& attacker, int32_t round, std::string_view defender,
                                   int32_t at);
    void Begin(Raid& raid);
    std::function<Value(const std::string& player)> OnlineOf; // his online record
    void Finish(const Raid& raid);
    void Forget(const Raid& raid);

private:
    static constexpr int32_t minute = 60, hour = 60 * minute, preparation = 4 * hour, fighting = 8 * hour,
                             truce = 4 * hour, wholeRound = preparation + fighting + truce, timeToGrow = 10 * minute;
    // Appointments. They hold the number of their round or war, or the squad that searches.
    static constexpr const char *roundName = "war round", *stageName = "war stage", *attackName = "war attack",
                                *endName = "war end", *searchName = "war search";

    int32_t Seconds() const;
    int32_t NumberAt(int32_t second) const;
    static int32_t Chance(std::string_view seed, int32_t round, int32_t most); // always the same
    static int32_t HourOfAttack(const std::string& fighter, const PracticeWar& war);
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
    bool BeginOlder(int32_t squad, int32_t begin); // false: there is no enemy
    void OpenWarBase(const PracticeFighter& fighter) const;
    Ref<Dictionary> RecordOf(const PracticeWar& war, const PracticeFighter& fighter) const;
    std::vector<const PracticePlayer*> ReadyIn(const PracticeSquad& squad, int32_t start) const; // for that war
    std::vector<const PracticePlayer*> FightersOf(const PracticeSquad& squad, int32_t start) const;
    Pairing EnemyFor(const PracticeSquad& squad, const Round& round);
    int32_t Lead(const PracticeFighter& attacker, const PracticeFighter& defender) const; // in Command Centres
    void BeginRound(int32_t id);
    void EnterStage(int32_t round);
    void Plan(const PracticeWar& war); // all that will happen in it by itself
    PracticeWar* WarWith(std::string_view fighter, int32_t id) const;
    void LetAttack(const PracticeAppointment& attack);
    void TakeFought(PracticeWar& war);
    void End(const PracticeAppointment& end);
    void LearnAmongThemselves(int32_t round);
    bool IsLatest(const PracticeWar& war) const; // today
    void PlanBattle(const PracticeWar& war, PracticeWarAttack& attack);
    void Prepare(Raid& raid, const PracticeWar& war);
    void ShowLoot(const Raid& raid) const;
    void TakeLoot(PracticeWarAttack& attack) const;
    void TakeResult(PracticeWarAttack& attack, const Dictionary& battle) const;
    void TakeSaved(PracticeWarAttack& attack) const;
    void TakeLate(const PracticeWar& war, PracticeWarAttack& attack, const Dictionary& battle) const;
    PracticeWarAttack Reckon(const PracticeWar& war, const PracticeFighter& attacker, const PracticeFighter& defender,
                             int32_t at) const;

    PracticeGame& _game;
    RaidArchive _archive;
};

} // namespace orvanta
