#pragma once

#include "practice/wars/PracticeWar.h"
#include "sync/records/SquadWarState.h"

namespace orvanta {

class Dictionary;
class PracticeGame;
class PracticePlayer;
class PracticeSquad;
class Raid;

// The wars of squads. They follow the clock: each round has a time to prepare, one to fight and a truce. A squad meets
// its enemy when somebody first asks for its war; the computer's players then attack at their hours.
class PracticeWars {
public:
    explicit PracticeWars(PracticeGame& game) : _game(game) {}

    struct Round {
        int32_t Id = 0, Prepare = 0, Start = 0, End = 0;
    };
    Round Present(); // It lasts until the next one is prepared.
    Round RoundNumbered(int32_t id);
    PracticeWar* Of(int32_t squad, int32_t round); // There is none before the first round and after the present one.
    PracticeWar* Now(int32_t squad) { return Of(squad, Present().Id); }
    SquadWarState StateOf(int32_t squad);
    static constexpr int32_t Counting = 120; // seconds after a war's end, until its results are known
    static bool AreResultsReady(const PracticeWar& war, int32_t now) { return now >= war.End + Counting; }

    void Rename(std::string_view fighter, const std::string& name);

    // A copy of a player's world, with the base that he has arranged for the present war in place of his home.
    Ref<Dictionary> WorldOf(const PracticePlayer& player);
    void SetMapOf(PracticePlayer& player, const Ref<Dictionary>& map);

    // A player's battle. It counts as an attack from its begin on, unless nothing of it is ever saved.
    const PracticePlayer* TargetOf(const PracticePlayer& attacker, int32_t round, std::string_view defender);
    void Begin(Raid& raid, int32_t round);
    void Finish(const Raid& raid);
    void Forget(const Raid& raid);

private:
    int32_t Seconds() const;
    Ref<PracticeWar> Declare(int32_t squad, const Round& round);
    std::vector<const PracticePlayer*> FightersOf(const PracticeSquad& squad) const;
    PracticeSquad* EnemyFor(const PracticeSquad& squad, int32_t round);
    void LetComputersAttack(PracticeWar& war) const;
    PracticeWarAttack* AttackOf(const Raid& raid);
    void TakeLoot(PracticeWarAttack& attack) const;
    PracticeWarAttack Reckon(const PracticeFighter& attacker, const PracticeFighter& defender, int32_t at) const;

    PracticeGame& _game;
};

} // namespace orvanta
