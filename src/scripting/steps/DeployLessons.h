#pragma once

#include "engine/base/Describe.h"
#include "scripting/steps/StepParts.h"

namespace orvanta {

// It shows on the battle's screen how units are landed: they land by themselves, one after the other, until the player
// lands one.
struct AutoDeployData {
    struct DeployData {
        int32_t At = 0, X = 0, Y = 0; // milliseconds of the game, and a cell
        BOOST_DESCRIBE_CLASS(DeployData, (), (At, X, Y), (), ())
    };
    int32_t WaitTime = 0; // For so long, in real time, a hand only shows where to tap.
    std::vector<DeployData> DeployDataItems;
    BOOST_DESCRIBE_CLASS(AutoDeployData, (), (WaitTime, DeployDataItems), (), ())
};

namespace StepComponents {
Ref<ITutorialStepComponent> DeployUnits(AutoDeployData data);
} // namespace StepComponents

} // namespace orvanta
