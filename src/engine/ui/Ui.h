#pragma once

namespace orvanta::Ui { // the steps of a frame, called by FrameOrder

void StepInput(); // devices, debug panels, pointer events, typing
void StepScrolls();
void LayOut();

} // namespace orvanta::Ui
