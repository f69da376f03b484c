/*
 * Plays nine steps in order, each of which calls back when it is done. Start builds them and looks
 * for the first that can start; from there each completion moves the index on through
 * PlayNextStep, until the index equals the number of steps and TryCompleteTutor closes the tour.
 * The tool starts the tour when it is initialized and stops it before its own teardown.
 */
#include "tools/zerg/ZergBaseTutorial.h"

#include "tools/story/DialogsTool.h"
#include "tools/zerg/ZergBaseTutorialStep.h"
#include "tools/zerg/ZergBaseTutorialTool.h"
#include "views/map/MapView.h"
#include "visuals/camera/TargetWatcher.h"

namespace orvanta {

using Lesson = ZergBaseTutorialStep;
using Tool = ZergBaseTutorialTool;
using Tutorial = ZergBaseTutorial;

ZergBaseTutorial::ZergBaseTutorial(Tool& tool, RuzozBaseHelper& ruzozBaseHelper, TargetWatcher& targetWatcher)
    : _tool(tool)
    , _ruzozBaseHelper(ruzozBaseHelper)
    , _targetWatcher(targetWatcher) {}

ZergBaseTutorial::~ZergBaseTutorial() = default;

bool ZergBaseTutorial::IsTutorialCompleted() {
    return Lesson::Progress.Tour() == GuideState::Finished;
}

void ZergBaseTutorial::Start() {
    if (!_force && IsTutorialCompleted()) return;
    if (!_force && _tool.View()->Mode == BuilderMode::ruzoz_base) // Who is here needs not be shown the way.
        Lesson::Progress.SaveStep(1, Lesson::StepState::Finished);
    InitSteps();
    const auto first = std::ranges::find_if(_steps, [](const Ref<Lesson>& step) { return step->CanStart(); });
    // If no step can start, the search ends at the end of the list and the index becomes 9, which
    // leads straight to TryCompleteTutor.
    _currentStepIndex = first - _steps.begin();
    PlayCurrentStep();
}

void ZergBaseTutorial::InitSteps() {
    _steps = {New<ZergBaseTutorialStep1>(*this), New<ZergBaseTutorialStep2>(*this), New<ZergBaseTutorialStep3>(*this),
              New<ZergBaseTutorialStep4>(*this), New<ZergBaseTutorialStep5>(*this), New<ZergBaseTutorialStep6>(*this),
              New<ZergBaseTutorialStep7>(*this), New<ZergBaseTutorialStep8>(*this), New<ZergBaseTutorialStep9>(*this)};
}

void ZergBaseTutorial::PlayCurrentStep() {
    _flight.Cancel();
    if (_currentStepIndex == _steps.size()) return TryCompleteTutor();
    // This reference keeps the step alive during Start, which may complete at once and lead on to
    // the next steps.
    const Ref<Lesson> step = _steps[_currentStepIndex];
    // After step 1 on the home base, step 2 can't start there, so the tour rests until Start is
    // called again.
    if (step->CanStart()) step->Start({this, &Tutorial::PlayNextStep});
}

void ZergBaseTutorial::PlayNextStep() {
    if (_steps.empty()) return; // It has been stopped, and only its last talk ends now.
    ++_currentStepIndex;
    PlayCurrentStep();
}

void ZergBaseTutorial::TryCompleteTutor() {
    // The index also gets here when nothing could start, so only a finished last step marks the
    // tour as finished.
    if (_steps.back()->GetState(_steps.back()->Id) == Lesson::StepState::Finished)
        Lesson::Progress.SaveTour(GuideState::Finished);
    _targetWatcher.Stop();
    if (const Ref<DialogsTool> dialogs = As<DialogsTool>(_tool.ChildDialog())) dialogs->Destroy(/*stopAllJobs=*/false);
}

void ZergBaseTutorial::Stop() {
    // With the list empty, a late completion is ignored in PlayNextStep.
    _steps.clear();
    // The watcher comes from outside and is stopped only while this tour flies it, which has to be
    // asked before the flight is cancelled.
    if (_flight.IsRunning()) _targetWatcher.Stop();
    _flight.Cancel();
}

// ---- The tool

ZergBaseTutorialTool::ZergBaseTutorialTool(MapView* view, RuzozBaseHelper& ruzozBaseHelper,
                                           TargetWatcher& targetWatcher)
    : ToolBase(view)
    , Tutorial(*this, ruzozBaseHelper, targetWatcher) {}

ZergBaseTutorialTool::~ZergBaseTutorialTool() = default;

void ZergBaseTutorialTool::Destroy(bool stopAllJobs) {
    Tutorial.Stop();
    ToolBase::Destroy(stopAllJobs);
}

} // namespace orvanta
