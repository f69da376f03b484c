#pragma once

#include "engine/base/Describe.h"
#include "engine/base/Value.h"

namespace orvanta {

// The time of the practice game, saved with it. It goes by the machine's counter, whatever happens to the system's
// clock. That one only has to tell how long the game has rested while the machine was off, and may be wrong there, too.
class PracticeClock {
public:
    PracticeClock();                                                   // begins today
    int64_t Milliseconds() const { return Steady() + Skipped * 1000; } // since 1970
    int64_t SteadySeconds() const { return Steady() / 1000; }          // without what journeys have skipped
    void Mark();                                                       // after each load and before each save
    void Skip(int64_t seconds);                                        // for journeys
    // For a game that was saved without this clock. Its time may be wrong by years, and comes right.
    void TakeOver(const Dictionary& game);

    // At the last mark, in milliseconds: this clock, the machine's counter and the system's clock
    int64_t Time = 0, Counter = 0, System = 0;
    int64_t LatestSystem = 0; // the latest that the system's clock has ever said
    std::string MachineStart; // from which the counter runs
    int64_t Skipped = 0;      // seconds
    bool SkipsWeeks = false;  // Else the events of the week stay as a journey has found them.
    BOOST_DESCRIBE_CLASS(PracticeClock, (), (Time, Counter, System, LatestSystem, MachineStart, Skipped), (), ())

private:
    int64_t Steady() const;
};

} // namespace orvanta
