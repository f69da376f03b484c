#pragma once
// The moving parts of a frame: called by Application::Step alone.

namespace orvanta::MotionSteps {

void BeforeUpdates();
void AfterUpdates();
// Steps navigation agents, then animators and clip players, then clip events.
void AfterTasks();
// Steps virtual cameras, then sound.
void AfterLateUpdates();

} // namespace orvanta::MotionSteps
