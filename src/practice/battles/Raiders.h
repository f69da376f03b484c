#pragma once

#include "engine/base/tasks/Task.h"
#include "practice/battles/RaidArchive.h"

namespace orvanta {

class PracticeGame;
class PracticePlayer;
class Rivals;

// The computer attacks players who are away. When one leaves, it is agreed when it comes. It is fought against the base
// as it stands at that moment, and carried out before its owner gets to see it.
class Raiders {
public:
    Raiders(PracticeGame& game, RaidArchive& archive, const Rivals& rivals, CancellationToken life);

    void Expect(const PracticePlayer& player); // who leaves; at most one raid for a whole absence
    void CallOff(const PracticePlayer& player);
    Task<> Await(Ref<PracticePlayer> player); // until the raid on him, if there was one, has been fought
    void PassAbsence(int32_t seconds);        // A journey's player leaves for so long.
    void Attack(PracticePlayer& player, const Dictionary& wish = {}); // now; he hears of it with his next world
    void Settle(PracticePlayer& player);                              // what has been fought since he saw his base

    // What a battle has made of his base, carried over into his world. It may have gone on since `before`.
    static void TakeOver(Dictionary& world, const Dictionary& before, const Dictionary& after);

private:
    Ref<Dictionary> FinishWork(const Ref<Dictionary>& world, int32_t until) const; // gives id: former state
    void FillPorts(const Ref<Dictionary>& world, int32_t until, Dictionary& finished) const;

    PracticeGame& _game;
    RaidArchive& _archive;
    const Rivals& _rivals;
    CancellationToken _life;
};

} // namespace orvanta
