#pragma once

#include "engine/base/Describe.h"
#include "engine/base/Ref.h"

namespace orvanta {

struct PracticeWarAttack {
    std::string Attacker, Defender;
    int32_t StartedAt = 0, EndedAt = 0; // server seconds
    int32_t Stars = 0, Percent = 0;
    int32_t Minerals = 0, Uranium = 0, GoldOre = 0; // when the war is won; else its end pays a share
    int32_t Raid = 0;                               // 0: no replay
    bool IsReckoned = false;                        // The checker has still to fight this computer's attack.
    bool IsOpen = false;                            // The player has not told its end. He may be away since.
    BOOST_DESCRIBE_CLASS(PracticeWarAttack, (),
                         (Attacker, Defender, StartedAt, EndedAt, Stars, Percent, Minerals, Uranium, GoldOre, Raid,
                          IsReckoned, IsOpen),
                         (), ())
};

struct PracticeFighter {
    std::string Name;
    int32_t Squad = 0;
    int32_t Health = 0; // all hit points of his war base
    BOOST_DESCRIBE_CLASS(PracticeFighter, (), (Name, Squad, Health), (), ())
};

// Two squads at war. Of all attacks on a base only the best one counts, once it is over.
class PracticeWar : public RefCounted {
public:
    int32_t Id = 0, Prepare = 0, Start = 0, End = 0; // server seconds
    int32_t Squad = 0, Enemy = 0;                    // There may be no enemy, and no fighters either.
    std::vector<PracticeFighter> Fighters;           // the strongest first
    std::vector<PracticeWarAttack> Attacks;          // the oldest first
    bool IsOlder = false;                            // Its outcome is told by stars alone.
    bool IsSettled = false;                          // Both squads have learned from it.
    int32_t Now = INT32_MAX;                         // server second; not saved

    bool Concerns(int32_t squad) const { return Squad == squad || Enemy == squad; }
    int32_t EnemyOf(int32_t squad) const { return Squad == squad ? Enemy : Squad; }
    const PracticeFighter* Find(std::string_view player) const;
    std::vector<const PracticeFighter*> Side(int32_t squad) const;
    const PracticeWarAttack* BestOn(std::string_view defender) const;
    int32_t AttacksBy(std::string_view player) const;
    bool HasMet(std::string_view attacker, std::string_view defender) const;
    int32_t DamageTo(const PracticeFighter& defender) const;
    int32_t DamageToSquad(int32_t squad) const;
    int32_t StarsOf(int32_t squad) const;               // that it has taken from the other side
    int32_t BasesTakenBy(int32_t squad) const;          // with a star at least
    std::strong_ordering ResultOf(int32_t squad) const; // greater: it has won

    BOOST_DESCRIBE_CLASS(PracticeWar, (),
                         (Id, Prepare, Start, End, Squad, Enemy, Fighters, Attacks, IsOlder, IsSettled), (), ())
};

} // namespace orvanta
