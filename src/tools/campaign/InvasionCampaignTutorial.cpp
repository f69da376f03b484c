/*
 * Plays the tour's steps one after another. Start picks the first step that may run, each step
 * calls PlayNextStep when it completes, and Complete saves the state and tells the owner. The
 * index and the step list belong together, so clearing the list also ends the chain.
 */
#include "tools/campaign/InvasionCampaignTutorial.h"

#include "tools/campaign/InvasionCampaignTutorialStep.h"
#include "tools/campaign/InvasionCampaignTutorialTool.h"

namespace orvanta {

using Tutorial = InvasionCampaignTutorial;

InvasionCampaignTutorial::InvasionCampaignTutorial(InvasionCampaignTutorialTool& tool, bool force)
    : _tool(tool)
    , _force(force) {}

InvasionCampaignTutorial::~InvasionCampaignTutorial() = default;

bool InvasionCampaignTutorial::IsTutorialCompleted() {
    return InvasionCampaignTutorialStep::Progress.Tour() == GuideState::Finished;
}

bool InvasionCampaignTutorial::IsStepAvailable(const InvasionCampaignTutorialStep& step) const {
    return _force || step.CanStart();
}

void InvasionCampaignTutorial::Start() {
    _steps = {
        New<InvasionCampaignTutorialStep_EntranceDialog>(_tool), New<InvasionCampaignTutorialStep_PointToLose>(_tool),
        New<InvasionCampaignTutorialStep_FightDialog>(_tool), New<InvasionCampaignTutorialStep_PointToHelpFight>(_tool),
        New<InvasionCampaignTutorialStep_EndCampaignDialog>(_tool)};
    // If the first two steps can't start, the index becomes 2, the fight dialog. With force it is
    // 0, and if no step can start it is 5, which finishes the tour at once.
    const auto first = std::ranges::find_if(_steps, [this](const auto& step) { return IsStepAvailable(*step); });
    _currentStepIndex = first - _steps.begin();
    _state = GuideState::Started;
    const Ref<DialogData> reminder = _force || first == _steps.end() ? nullptr : (*first)->Reminder();
    if (!reminder) return PlayCurrentStep();
    // The step itself waits until the reminder has been heard. The callback is tied to that step,
    // not to the tutorial.
    reminder->OnDialogCompletedEvent = Owned(first->get(), [this](DialogData&) { PlayCurrentStep(); });
    GuideLines::Play(_tool, {reminder}, /*staysAfterwards=*/false);
}

void InvasionCampaignTutorial::PlayCurrentStep() {
    if (_currentStepIndex == _steps.size()) {
        _state = GuideState::Finished;
        return Complete();
    }
    // Holds the step while it starts, even if ClearSteps empties the list meanwhile.
    const Ref<InvasionCampaignTutorialStep> step = _steps[_currentStepIndex];
    // The state is still Started here, and that is what gets saved.
    if (!IsStepAvailable(*step)) return Complete(); // The next opening offers the tour again.
    step->Start({this, &Tutorial::PlayNextStep});
}

void InvasionCampaignTutorial::PlayNextStep() {
    if (_steps.empty()) return; // Its window has closed, and only the last talk ends now.
    ++_currentStepIndex;
    PlayCurrentStep();
}

void InvasionCampaignTutorial::ClearSteps() {
    _steps.clear();
}

void InvasionCampaignTutorial::Complete() {
    // Saved before the callback, so that whatever OnComplete does finds the new state.
    InvasionCampaignTutorialStep::Progress.SaveTour(_state);
    OnComplete();
}

} // namespace orvanta
