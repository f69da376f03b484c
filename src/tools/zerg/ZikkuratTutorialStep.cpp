#include "tools/zerg/ZikkuratTutorialStep.h"

#include "tools/story/CursorMarkerTool.h"
#include "tools/zerg/ZikkuratRuzozTool.h"
#include "tools/zerg/ZikkuratTutorial.h"

namespace orvanta {

using Lesson = ZikkuratTutorialStep;

Lesson::ZikkuratTutorialStep(ZikkuratTutorial& owner, int32_t id)
    : GuideStep(Progress, id, owner.IsForced())
    , _owner(owner) {
    EndCondition = {this, &Lesson::CanComplete};
    OnEnter = {this, &Lesson::EnterStep};
    OnUpdate = {this, &Lesson::StepUpdate};
}

void Lesson::Reset() {
    _linesAreRead = false;
    SetAndSaveState(CanComplete() ? StepState::Started : StepState::Waiting);
}

void Lesson::EnterStep() {
    Listen(true);
    Enter();
}

void Lesson::TickEnd() {
    SaveState();
    if (State == StepState::Finished) Exit(/*next=*/true);
}

void Lesson::Exit(bool next) {
    Listen(false);
    CursorMarkerTool::Clear();
    if (next) Next();
}

void Lesson::Next() {
    _owner.ChangeStepHandler(Id + 1);
}

void Lesson::Prev() {
    _owner.ChangeStepHandler(Id - 1);
}

void Lesson::GoOn() {
    if (CanStart()) {
        Tick();
    } else {
        Exit(/*next=*/false);
        Prev();
    }
}

// ---- Lines

void Lesson::PlayDialogs(std::vector<Ref<DialogData>> lines) {
    GuideLines::Play(_owner.Tool(), std::move(lines), /*staysAfterwards=*/true);
}

void Lesson::PlayDialogsAndComplete(std::vector<Ref<DialogData>> lines) {
    lines.back()->OnDialogCompletedEvent = DialogData::Handler::WithoutArguments(this, &Lesson::Complete);
    PlayDialogs(std::move(lines));
}

void Lesson::Complete() {
    if (!_owner.IsCurrent(*this)) return; // The player has undone something while he read.
    _linesAreRead = true;
    Tick();
}

} // namespace orvanta
