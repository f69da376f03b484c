#pragma once

#include "engine/base/Describe.h"
#include "scripting/steps/StepParts.h"

namespace orvanta {

// Both show on the battle's screen how units are landed. Their times are milliseconds of the game.

struct AutoDeployData { // Units land by themselves, one after the other, until the player lands one.
    struct DeployData {
        int32_t At = 0, X = 0, Y = 0;
        BOOST_DESCRIBE_CLASS(DeployData, (), (At, X, Y), (), ())
    };
    int32_t WaitTime = 0; // For so long, in real time, a hand only shows where to tap.
    std::vector<DeployData> DeployDataItems;
    BOOST_DESCRIBE_CLASS(AutoDeployData, (), (WaitTime, DeployDataItems), (), ())
};

struct PseudoDeployData { // Ghosts land and walk, again and again, until the battle begins.
    struct Unit {
        int32_t Code = 0, At = 0, X = 0, Y = 0, Lifetime = 0;
        BOOST_DESCRIBE_CLASS(Unit, (), (Code, At, X, Y, Lifetime), (), ())
    };
    std::vector<Unit> Units;
    int32_t Duration = 0; // of one round
    BOOST_DESCRIBE_CLASS(PseudoDeployData, (), (Units, Duration), (), ())
};

namespace StepComponents {
Ref<ITutorialStepComponent> DeployUnits(AutoDeployData data);
Ref<ITutorialStepComponent> ShowGhosts(PseudoDeployData data);
} // namespace StepComponents

} // namespace orvanta
