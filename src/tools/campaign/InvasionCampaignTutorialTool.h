#pragma once

#include "tools/chain/ToolBase.h"
#include "tools/story/Guide.h"

namespace orvanta {

class InvasionCampaignTutorialTool;
class UIFormInvasionCampaignEventTutorial;

// The tour of the invasion's window: talks, and two things to point at. The world keeps how far the player has come, so
// that a tour which was broken off goes on at its next step.
class InvasionCampaignTutorial {
public:
    InvasionCampaignTutorial(InvasionCampaignTutorialTool& tool, bool force) : _tool(tool), _force(force) {}
    static bool IsTutorialCompleted();
    bool IsActive() const { return _state == GuideState::Started; }
    void Start();
    Callback<void()> OnComplete;

private:
    void PlayCurrentStep();
    bool CanStart(int32_t step) const;
    void FinishStep(int32_t step);
    void End();
    void Talk(int32_t step);
    void Point(int32_t step);

    InvasionCampaignTutorialTool& _tool;
    const bool _force; // All steps are played, whatever was saved.
    GuideState _state = GuideState::NotStarted;
    int32_t _step = 0; // They count from 1.
};

class InvasionCampaignTutorialTool : public ToolBase { // It lies over the invasion's window while the tour runs.
public:
    InvasionCampaignTutorialTool(MapView* view, bool force);
    ~InvasionCampaignTutorialTool() override;
    InvasionCampaignTutorial Tutorial;

    Event<> OnLoseLayoutClick, OnHelpLayoutClick;
    SceneObject* GetLoseTarget();
    SceneObject* GetHelpLayout() const;
    void ShowHelpLayout(bool shown);

protected:
    void AddAllForms() override;

private:
    void SetupForm(UIFormInvasionCampaignEventTutorial& form);
    void OnLoseLayoutClickHandler() { OnLoseLayoutClick(); }
    void OnHelpLayoutClickHandler() { OnHelpLayoutClick(); }
    void End() { Destroy(/*stopAllJobs=*/false); }
};

} // namespace orvanta
