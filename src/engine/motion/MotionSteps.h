#pragma once
// The moving parts of a frame: called by Application::Step alone.

namespace orvanta::MotionSteps {

void BeforeUpdates();    // physics
void AfterUpdates();     // tweens
void AfterTasks();       // navigation agents, then animators and clip players, then clip events
void AfterLateUpdates(); // virtual cameras, then sound

} // namespace orvanta::MotionSteps
