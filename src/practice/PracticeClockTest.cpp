/*
 * Holds the practice clock against a machine whose time is set by hand, so that no test waits or
 * depends on the real date. The fixture sets the system's clock before a test makes its
 * PracticeClock, as the constructor reads it. The tests then follow Mark by the counter, Mark
 * after a restart of the machine, and TakeOver with games that were saved without the clock.
 */
#include "practice/PracticeClock.h"

#include "engine/base/tasks/Time.h"
#include "model/modifiers/ModifierValues.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

using rules::Record;

// A year has 366 days here, as many as the longest rest that Mark counts, so a capped rest comes
// to exactly one year.
constexpr int64_t hour = 3600, year = 366 * 86400;

class PracticeClockTest : public testing::Test {
protected:
    PracticeClockTest() { SetSystem(today); }
    void SetSystem(int64_t seconds) { machine.SetUtc(DateTime::FromUnixSeconds(seconds)); }
    // The machine was off, and begins with this time.
    int64_t AfterRestart(PracticeClock& clock, int64_t system) {
        clock.Mark();
        // Mark goes by the counter only while MachineStart equals the present one, so any other
        // text stands for a restart.
        clock.MachineStart = "an earlier one";
        SetSystem(system);
        clock.Mark();
        return clock.Milliseconds() / 1000;
    }

    // Lies between the clock's bounds, 1,577,836,800 and 2,019,686,400, so a new clock begins with
    // it unchanged.
    static constexpr int64_t today = 1'800'000'000;
    ManualTime machine;
};

TEST_F(PracticeClockTest, WhateverTheSystemsClockSaysOnlyTrueTimePasses) {
    PracticeClock clock;
    for (const int64_t system : {today + year, today - 17 * year, today}) {
        const int64_t before = clock.Milliseconds();
        SetSystem(system);
        machine.Move(60);
        clock.Mark();
        machine.Move(30);
        EXPECT_EQ(clock.Milliseconds() - before, 90'000);
    }
}

TEST_F(PracticeClockTest, TheRestBetweenTwoStartsOfTheMachineCountsOnce) {
    PracticeClock clock;
    EXPECT_EQ(AfterRestart(clock, today + hour), today + hour);
    EXPECT_EQ(AfterRestart(clock, today - 17 * year), today + hour) << "its battery was empty";
    // The false date went into System but not into LatestSystem, which stayed at today + hour. So
    // the rest is 3 - 1 = 2 hours, and not 17 years.
    EXPECT_EQ(AfterRestart(clock, today + 3 * hour), today + 3 * hour) << "and is full again";
    EXPECT_EQ(AfterRestart(clock, today + 20 * year), today + 3 * hour + year) << "nobody rests for so long";
}

TEST_F(PracticeClockTest, AGameThatStandsWrongComesRight) {
    struct {
        int64_t LastAt, ClockAhead, Now;
    } const games[] = {{today - hour, 0, today},         // one like any other
                       {today - hour, 17 * year, today}, // Started once with a clock of 2010, it stood in 2043.
                       {today + year, 0, today + year},  // Its time was ahead once, and what it waits for, too.
                       {today + 9 * year, 0, today}};    // so far that the rules would soon end
    for (const auto& [lastAt, ahead, now] : games) {
        const int32_t seenAt = int32_t(lastAt), readyAt = int32_t(lastAt + hour);
        const Ref<Dictionary> mine = Record({{"at", readyAt}, {"x", -6}}),
                              world = Record({{"map", Record({{"2", mine}})},
                                              {"user", Record({{"other", Record({{"last_at", seenAt}})}})}}),
                              line = Record({{"At", lastAt * 1000}}),
                              game =
                                  Record({{"ClockAhead", ahead},
                                          {"Players", Record({{"Ada", Record({{"World", world}})}})},
                                          {"Chats", Record({{"all", New<List>(std::initializer_list<Value>{line})}})}});
        PracticeClock clock;
        // The last game was seen at 2,084,601,600, beyond the upper bound, so its moments move
        // back by 284,601,600 seconds, in place. The -6 is no moment and stays.
        clock.TakeOver(*game);
        EXPECT_EQ(clock.Milliseconds() / 1000, now) << lastAt << ", " << ahead;
        const int64_t seen = FindPath(world.get(), {"user", "other", "last_at"})->ToLong();
        EXPECT_LE(seen, now);
        EXPECT_EQ((*mine)["at"].ToLong(), seen + hour);
        EXPECT_EQ((*mine)["x"].ToInt(), -6);
        EXPECT_EQ((*line)["At"].ToLong(), seen * 1000);
    }
}

} // namespace
} // namespace orvanta
