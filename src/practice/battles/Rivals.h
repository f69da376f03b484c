#pragma once

#include "engine/base/Value.h"

namespace orvanta {

class PracticeGame;
class PracticePlayer;
class Raid;
class RaidArchive;

// Whom a player meets, and who comes to him. content/situations/README.md has the figures by which the rules were set.
class Rivals {
public:
    Rivals(PracticeGame& game, RaidArchive& archive) : _game(game), _archive(archive) {}

    const PracticePlayer* OpponentFor(const PracticePlayer& player, const List* shunned = nullptr) const;
    static void Meet(PracticePlayer& player, const PracticePlayer& opponent); // He meets others first from now on.
    static std::string LastMet(const PracticePlayer& player);                 // gives his uid, or ""
    static void TakeResult(PracticePlayer& player, int32_t stars);            // of his own attack
    static int32_t SecondsBeforeRaidOn(const PracticePlayer& player);         // after nothing protects him any more
    // A planned attack on him, which is not stored yet. The wish may name "units", their "interval", a "side" and the
    // "time" that they stay.
    Ref<Raid> RaidOn(PracticePlayer& player, const Dictionary& wish = {}) const;

    struct Rung { // of the ladder on which the computer's players stand
        int32_t Fame, Center;
        bool IsShunned = false;
        int64_t Might = 0; // of his army; 0: he has none
    };
    struct Standing {
        int32_t Fame, Center;
        int32_t Form = 0; // how many rungs his last battles have lifted him
        int64_t Might = 0;
    };
    // The ladder rises with centers and fame. The result is a place in it, or none.
    static std::optional<size_t> Choose(std::span<const Rung> ladder, const Standing& player);

private:
    std::vector<const PracticePlayer*> Ladder() const;
    const PracticePlayer* RaiderOf(const PracticePlayer& player) const;
    int32_t RaidsHeldOff(const PracticePlayer& player) const;
    const PracticePlayer* Find(const Standing& standing, const List& shunned) const; // The list holds uids.

    PracticeGame& _game;
    RaidArchive& _archive;
};

} // namespace orvanta
