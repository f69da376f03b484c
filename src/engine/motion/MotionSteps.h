#pragma once
// The moving parts of a frame: called by FrameOrder, and by tests.

namespace orvanta::MotionSteps {

void BeforeUpdates();    // physics
void AfterUpdates();     // tweens
void AfterTasks();       // navigation agents, then animators and clip players, then clip events
void AfterLateUpdates(); // players that began since then, virtual cameras, sound

} // namespace orvanta::MotionSteps
