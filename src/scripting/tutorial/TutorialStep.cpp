/*
 * Moves a step from Waiting over Started to Finished, where one Tick can pass through all three.
 */
#include "scripting/tutorial/TutorialStep.h"

namespace orvanta {

bool TutorialStep::Tick() {
    // Holds the step until State is read, even if a callback drops the owner's reference.
    const Ref self(this);
    Start();
    Update();
    Finish(/*force=*/false);
    TickEnd();
    return State != StepState::Finished;
}

void TutorialStep::Start() {
    if (State != StepState::Waiting || (CanStartCondition && !CanStartCondition())) return;
    OnEnter();
    State = StepState::Started;
}

void TutorialStep::Update() {
    if (State == StepState::Started) OnUpdate();
}

void TutorialStep::Finish(bool force) {
    if (!force && (State != StepState::Started || (EndCondition && !EndCondition()))) return;
    OnExit();
    State = StepState::Finished;
}

} // namespace orvanta
