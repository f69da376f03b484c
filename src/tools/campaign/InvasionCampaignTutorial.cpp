#include "tools/campaign/InvasionCampaignTutorial.h"

#include "tools/campaign/InvasionCampaignTutorialStep.h"

namespace orvanta {

using Tutorial = InvasionCampaignTutorial;

Tutorial::InvasionCampaignTutorial(InvasionCampaignTutorialTool& tool, bool force) : _tool(tool), _force(force) {}

Tutorial::~InvasionCampaignTutorial() = default;

bool Tutorial::IsTutorialCompleted() {
    return InvasionCampaignTutorialStep::Progress.Tour() == GuideState::Finished;
}

bool Tutorial::IsStepAvailable(const InvasionCampaignTutorialStep& step) const {
    return _force || step.CanStart();
}

void Tutorial::Start() {
    _steps = {
        New<InvasionCampaignTutorialStep_EntranceDialog>(_tool), New<InvasionCampaignTutorialStep_PointToLose>(_tool),
        New<InvasionCampaignTutorialStep_FightDialog>(_tool), New<InvasionCampaignTutorialStep_PointToHelpFight>(_tool),
        New<InvasionCampaignTutorialStep_EndCampaignDialog>(_tool)};
    const auto first = std::ranges::find_if(_steps, [this](const auto& step) { return IsStepAvailable(*step); });
    _currentStepIndex = first - _steps.begin();
    _state = GuideState::Started;
    PlayCurrentStep();
}

void Tutorial::PlayCurrentStep() {
    if (_currentStepIndex == _steps.size()) {
        _state = GuideState::Finished;
        return Complete();
    }
    const Ref<InvasionCampaignTutorialStep> step = _steps[_currentStepIndex];
    if (!IsStepAvailable(*step)) return Complete(); // The next opening offers the tour again.
    step->Start({this, &Tutorial::PlayNextStep});
}

void Tutorial::PlayNextStep() {
    if (_steps.empty()) return; // Its window has closed, and only the last talk ends now.
    ++_currentStepIndex;
    PlayCurrentStep();
}

void Tutorial::ClearSteps() {
    _steps.clear();
}

void Tutorial::Complete() {
    InvasionCampaignTutorialStep::Progress.SaveTour(_state);
    OnComplete();
}

} // namespace orvanta
