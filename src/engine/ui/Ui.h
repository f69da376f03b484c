#pragma once

// Only Application::Step calls these.
namespace orvanta::Ui {

// Handles devices, debug panels, pointer events and typing.
void StepInput();
void StepScrolls();
void LayOut();

} // namespace orvanta::Ui
