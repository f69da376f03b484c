/*
 * Plays agendas through a rest, repeated crashes and a blocked note file. Time is moved by the
 * clock's `Skipped` or by appointments at second 1, which are long due, so no test waits. The
 * tests share one note file. A KeepDue that gets through empties it, and the last test removes
 * what it has put in its place.
 */
#include "practice/PracticeAgenda.h"

#include "engine/scene/Application.h"
#include "practice/PracticePlayer.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

const std::string notePath = Application::DataFolder() + "/happening.json";

// The game is closed when all of it is due. Whatever has been agreed happens all the same, each at its own moment.
TEST(PracticeAgenda, WhatWasDueWhileTheGameRestedHappensInItsOrder) {
    const std::string path = Application::DataFolder() + "/agenda.json";
    Ref<PracticeState> state = New<PracticeState>();
    const auto begin = static_cast<int32_t>(state->Clock.Milliseconds() / 1000);
    PracticeAgenda before(state, notePath);
    before.Add(begin + 500, "letter", "late", "spice 5");
    before.Add(begin + 100, "letter", "first");
    before.Add(begin + 100, "letter", "second");
    before.Add(begin + 200, "accident", "");
    before.Add(begin + 200, "forgotten feature", "");
    before.Add(begin + 300, "war", "7");
    before.Add(begin + 400, "letter", "taken back");
    before.Add(begin + 9000, "letter", "still to come");
    before.Remove("letter", "taken back");
    // The earliest one is 100 seconds away, so nothing is due yet.
    EXPECT_FALSE(before.KeepDue());
    state->Save(path);

    state = PracticeState::Load(path);
    // A skip of 1000 seconds makes all up to `begin + 1000` due at once and leaves only the one at
    // 9000.
    state->Clock.Skipped = 1000;
    std::string happened;
    PracticeAgenda agenda(state, notePath);
    const auto tell = [&](const PracticeAppointment& one) {
        // While an appointment is kept, "now" is its own second, so these numbers are exact
        // however long the test takes.
        const int64_t since = agenda.NowMilliseconds() / 1000 - begin;
        happened += one.Key + one.Agreed.ToText() + " " + std::to_string(since) + "; ";
    };
    agenda.On("letter", tell);
    agenda.On("accident", [](const PracticeAppointment&) { throw Error("nobody has thought of this"); });
    agenda.On("war", [&](const PracticeAppointment& war) { // It goes on, until the present day.
        tell(war);
        // The war at 300 adds one at 550, and that adds one at 800, where it ends. Each is put
        // into the agenda while KeepDue is running and still takes its turn: the letter of 500
        // comes before 550.
        if (war.At < begin + 800) agenda.Add(war.At + 250, "war", war.Key);
    });
    EXPECT_TRUE(agenda.KeepDue());
    // The accident is logged and the forgotten feature has no keeper. Neither keeps the later ones
    // from happening.
    EXPECT_EQ(happened, "first 100; second 100; 7 300; latespice 5 500; 7 550; 7 800; ");
    EXPECT_FALSE(agenda.KeepDue());
    EXPECT_GE(agenda.NowMilliseconds() / 1000, begin + 1000);
    ASSERT_EQ(state->Agenda.size(), 1u);
    EXPECT_EQ(state->Agenda[0].Key, "still to come");
}

TEST(PracticeAgenda, WhatCrashesDoesNotComeBackForEver) {
    Ref<PracticeState> state;
    int32_t letters = 0;
    const auto start = [&] { // and whether it gets through
        // The same four appointments each time, as a crash would leave them in a saved game. The
        // new agenda reads the note of the run before.
        state = New<PracticeState>();
        PracticeAgenda agenda(state, notePath);
        for (const char* name : {"letter", "crash", "crash too", "letter"}) agenda.Add(1, name, "Ada");
        agenda.On("letter", [&](const auto&) { ++letters; });
        // Nobody catches this, so nothing follows it.
        for (const char* name : {"crash", "crash too"}) agenda.On(name, [](const auto&) { throw 0; });
        try {
            return agenda.KeepDue();
        } catch (int) {
            return false;
        }
    };
    EXPECT_FALSE(start());
    EXPECT_FALSE(start()) << "The first one may have been a kill by chance.";
    EXPECT_FALSE(start());
    EXPECT_FALSE(start());
    EXPECT_TRUE(start());
    // Runs 1 and 2 end at "crash", and runs 3 and 4 leave it out and end at "crash too", each
    // after one letter. Run 5 leaves out both and reaches the second letter: 4 + 2 = 6.
    EXPECT_EQ(letters, 6);
}

TEST(PracticeAgenda, WhatHasHappenedCountsAlsoWhenTheNoteOfItStays) {
    const Ref<PracticeState> state = New<PracticeState>();
    PracticeAgenda agenda(state, notePath);
    agenda.Add(1, "letter", "Ada");
    agenda.On("letter", [](const auto&) {
        std::filesystem::remove(notePath);
        // A folder with something in it now has the note's name, so the note can't be emptied.
        // KeepDue must still say that something has happened.
        std::filesystem::create_directories(notePath + "/in the way");
    });
    EXPECT_TRUE(agenda.KeepDue());
    std::filesystem::remove_all(notePath);
}

} // namespace
} // namespace orvanta
