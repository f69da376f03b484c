#pragma once

#include "engine/base/Callback.h"

namespace orvanta {

// A step of a tutorial that is written in C++. Whoever owns it ticks it whenever something may have changed.
class TutorialStep : public RefCounted {
public:
    enum class StepState : int32_t { Waiting = 0, Started = 1, Finished = 2 };

    StepState State = StepState::Waiting;
    Callback<bool()> CanStartCondition, EndCondition; // Without one there is nothing to wait for.
    Callback<void()> OnEnter, OnExit, OnUpdate;

    bool Tick(); // goes as far as it can; false: it is finished
    void Start();
    void Update();
    void Finish(bool force); // by force in any state
    virtual void TickEnd() {}
};

} // namespace orvanta
