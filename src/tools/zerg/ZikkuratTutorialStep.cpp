/*
 * Joins a lesson of the ziggurat to the general guide step: the constructor hooks its methods into
 * the callbacks, entering starts the listening, and finishing stops it and moves the tutorial on.
 * A lesson may also fall back to an earlier one when its condition to start no longer holds.
 */
#include "tools/zerg/ZikkuratTutorialStep.h"

#include "tools/story/CursorMarkerTool.h"
#include "tools/zerg/ZikkuratRuzozTool.h"
#include "tools/zerg/ZikkuratTutorial.h"

namespace orvanta {

using Lesson = ZikkuratTutorialStep;

ZikkuratTutorialStep::ZikkuratTutorialStep(ZikkuratTutorial& owner, int32_t id)
    : GuideStep(Progress, id, owner.IsForced())
    , _owner(owner) {
    EndCondition = {this, &Lesson::CanComplete};
    OnEnter = {this, &Lesson::EnterStep};
    OnUpdate = {this, &Lesson::StepUpdate};
}

// Makes a step fit to be played again: its lines count as unread, and its state follows from
// whether its end condition already holds.
void ZikkuratTutorialStep::Reset() {
    _linesAreRead = false;
    SetAndSaveState(CanComplete() ? StepState::Started : StepState::Waiting);
}

void ZikkuratTutorialStep::EnterStep() {
    Listen(true);
    Enter();
}

void ZikkuratTutorialStep::TickEnd() {
    // Saved before Exit, which may already start the next step.
    SaveState();
    if (State == StepState::Finished) Exit(/*next=*/true);
}

void ZikkuratTutorialStep::Exit(bool next) {
    // Stops listening before the next step begins, so that this one does not react to events meant
    // for its successor.
    Listen(false);
    CursorMarkerTool::Clear();
    if (next) Next();
}

void ZikkuratTutorialStep::Next() {
    _owner.ChangeStepHandler(Id + 1);
}

void ZikkuratTutorialStep::Prev() {
    _owner.ChangeStepHandler(Id - 1);
}

// Called after a change: ticks on if the step may still run, or else leaves it and goes back.
void ZikkuratTutorialStep::GoOn() {
    if (CanStart()) {
        Tick();
    } else {
        Exit(/*next=*/false);
        Prev();
    }
}

// ---- Lines

void ZikkuratTutorialStep::PlayDialogs(std::vector<Ref<DialogData>> lines) {
    GuideLines::Play(_owner.Tool(), std::move(lines), /*staysAfterwards=*/true);
}

void ZikkuratTutorialStep::PlayDialogsAndComplete(std::vector<Ref<DialogData>> lines) {
    // Needs at least one line, as back() on an empty vector is undefined. Only the last line
    // completes the step.
    lines.back()->OnDialogCompletedEvent = DialogData::Handler::WithoutArguments(this, &Lesson::Complete);
    PlayDialogs(std::move(lines));
}

void ZikkuratTutorialStep::Complete() {
    if (!_owner.IsCurrent(*this)) return; // The player has undone something while he read.
    _linesAreRead = true;
    Tick();
}

} // namespace orvanta
