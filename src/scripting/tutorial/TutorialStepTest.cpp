/*
 * Checks the order of a step's callbacks by letting each write its name into one string, which is
 * compared after a tick.
 */
#include "scripting/tutorial/TutorialStep.h"

#include <gtest/gtest.h>

namespace orvanta {

namespace {

class WatchedStep : public TutorialStep {
public:
    bool MayStart = true, MayEnd = true;
    std::string Calls;

    WatchedStep() {
        CanStartCondition = [this] { return MayStart; };
        EndCondition = [this] { return MayEnd; };
        OnEnter = [this] { Calls += "enter "; };
        OnUpdate = [this] { Calls += "update "; };
        OnExit = [this] { Calls += "exit "; };
    }
    void TickEnd() override { Calls += "end "; }
    std::string Ticked() {
        const bool goesOn = Tick();
        // Empties Calls for the next tick, so each expectation sees one tick alone.
        return std::exchange(Calls, "") + (goesOn ? "goes on" : "is over");
    }
};

} // namespace

TEST(TutorialStepTest, GoesAsFarAsItsConditionsAllow) {
    WatchedStep step;
    step.MayStart = step.MayEnd = false;
    // Neither condition holds, so only TickEnd runs.
    EXPECT_EQ(step.Ticked(), "end goes on");
    step.MayStart = true;
    EXPECT_EQ(step.Ticked(), "enter update end goes on");
    step.MayStart = false; // It is asked only once.
    EXPECT_EQ(step.Ticked(), "update end goes on");
    step.MayEnd = true;
    EXPECT_EQ(step.Ticked(), "update exit end is over");
    // A finished step calls neither OnUpdate nor OnExit again.
    EXPECT_EQ(step.Ticked(), "end is over");

    WatchedStep quick;
    EXPECT_EQ(quick.Ticked(), "enter update exit end is over");
}

TEST(TutorialStepTest, EndsByForceInAnyState) {
    WatchedStep step;
    step.MayEnd = false;
    // Force asks neither the state nor MayEnd, so two calls give two exits. The tick after them
    // adds just "end".
    for (int32_t i = 0; i < 2; ++i) step.Finish(/*force=*/true);
    EXPECT_EQ(step.Ticked(), "exit exit end is over");
}

} // namespace orvanta
