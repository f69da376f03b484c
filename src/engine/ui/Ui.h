#pragma once

namespace orvanta::Ui { // called by Application::Step alone

void StepInput(); // devices, debug panels, pointer events, typing
void StepScrolls();
void LayOut();

} // namespace orvanta::Ui
