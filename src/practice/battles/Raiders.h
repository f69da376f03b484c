#pragma once

#include "engine/base/tasks/Task.h"
#include "practice/battles/RaidArchive.h"

namespace orvanta {

class PracticeGame;
class PracticePlayer;
class Rivals;

// The computer attacks players who are away. A raid is fought against the base as it stands at that moment, and carried
// out before its owner gets to see it.
class Raiders {
public:
    Raiders(PracticeGame& game, RaidArchive& archive, const Rivals& rivals, CancellationToken life);

    // At most one raid for a whole absence. It ends when the raid has been fought.
    Task<> ComeTo(Ref<PracticePlayer> player, int32_t awaySince);
    void SayAbsence(int32_t seconds); // A journey lets time pass as it likes, and tells how long its player was away.
    void Attack(PracticePlayer& player, const Dictionary& wish); // now; he hears of it with his next world
    void Settle(PracticePlayer& player);                         // what has been fought since he saw his base

    // What a battle has made of his base, carried over into his world. It may have gone on since `before`.
    static void TakeOver(Dictionary& world, const Dictionary& before, const Dictionary& after);

private:
    void FinishWork(RaidSide& side, int32_t until) const;

    PracticeGame& _game;
    RaidArchive& _archive;
    const Rivals& _rivals;
    CancellationToken _life;
    int32_t _absenceSaid = 0;
};

} // namespace orvanta
