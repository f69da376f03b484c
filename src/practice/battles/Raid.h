#pragma once

#include "engine/base/Describe.h"
#include "engine/base/Value.h"

namespace orvanta {

class PracticePlayer;
struct Landing;

struct RaidSide {
    std::string Uid, Name;
    Ref<Dictionary> World; // a copy from before the battle, which nothing changes

    static RaidSide Of(const PracticePlayer& player);
    Ref<Dictionary> CopyOfWorld() const;
    int32_t Number(std::string_view object, std::string_view key) const; // of the section "user"
    int32_t Fame() const { return Number("stats", "fame"); }
    int32_t Level() const { return Number("stats", "level"); }
    int32_t CenterLevel() const;
    int64_t Strength(const Dictionary& config) const; // the hitpoints of his guns, walls and heroes
    // What his army does when all its room is taken: how hard and how long it fights. 0: he has none now.
    int64_t Might(const Dictionary& config) const;
    bool HasArmy() const; // The weakest have none, and attack nobody.

    BOOST_DESCRIBE_CLASS(RaidSide, (), (Uid, Name, World), (), ())
};

// One attack as the server knows it, from the scan to the replay.
class Raid : public RefCounted {
public:
    int32_t Id = 0, ScannedAt = 0;
    RaidSide Attacker, Defender;
    int32_t Mission = 0, Asteroid = 0, AvengedId = 0, War = 0;
    Ref<Dictionary> Command; // the last one saved; in the end the one carried out, with its results
    bool IsPlan = false;     // A computer has only said where it deploys: the checker has still to fight it.
    bool IsCutShort = false; // Its end never came, and the last save counts.
    Ref<Dictionary> Fought;  // the checker's command, kept only when it differs

    void MeetAttacker(const PracticePlayer& player);
    void Avenge(int32_t id); // The defender has attacked the attacker in that raid.
    Ref<Dictionary> Trophies() const;
    std::string Ident() const;
    Ref<Dictionary> Summary() const; // an entry of the lists of attacks
    void AnswerScan(Dictionary& answer, Dictionary& system) const;
    void AnswerReplay(Dictionary& answer, Dictionary& system) const;

    bool Allows(const Dictionary& command) const; // It speaks of this battle and no other kind, and denies no save.
    std::string FirstDifference(const Dictionary& fought) const; // what the checker saw otherwise; "": nothing
    Ref<Dictionary> FallenGifts() const; // units that the attacker's squad has given him, by code
    Ref<Dictionary> WorldOfWaves(const std::string& waves) const; // The attacker has only the units that these name.
    void LeaveHeroes(int32_t heroes);                             // The attacker takes only so many of them along.
    int32_t Units() const;                                        // of the attacker's army
    void Recruit(int32_t units); // The attacker's army grows to this size, each kind by turns.
    void Dismiss(int32_t units); // It shrinks to this size, the largest kind first.
    void PlanAttack(int32_t battleTime, const Landing& landing); // milliseconds

    BOOST_DESCRIBE_CLASS(Raid, (),
                         (Id, ScannedAt, Attacker, Defender, Mission, Asteroid, AvengedId, War, Command, IsPlan,
                          IsCutShort, Fought),
                         (), ())
};

} // namespace orvanta
