#pragma once

#include "tools/story/Guide.h"

namespace orvanta {

class InvasionCampaignTutorialStep;
class InvasionCampaignTutorialTool;

// The tour of the invasion's window: talks, and two things to point at. The world keeps how far the player has come, so
// that a tour which was broken off goes on at its next step.
class InvasionCampaignTutorial {
public:
    InvasionCampaignTutorial(InvasionCampaignTutorialTool& tool, bool force); // `force`: plays all steps
    ~InvasionCampaignTutorial();
    static bool IsTutorialCompleted();
    bool IsActive() const { return _state == GuideState::Started; }
    void Start();
    void ClearSteps(); // Their talks and arrows lead nowhere from now on.
    Callback<void()> OnComplete;

private:
    void PlayCurrentStep();
    void PlayNextStep();
    bool IsStepAvailable(const InvasionCampaignTutorialStep& step) const;
    void Complete();

    InvasionCampaignTutorialTool& _tool;
    const bool _force;
    GuideState _state = GuideState::NotStarted;
    size_t _currentStepIndex = 0;
    std::vector<Ref<InvasionCampaignTutorialStep>> _steps;
};

} // namespace orvanta
