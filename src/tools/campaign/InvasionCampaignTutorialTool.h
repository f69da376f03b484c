#pragma once

#include "tools/campaign/InvasionCampaignTutorial.h"
#include "tools/chain/ToolBase.h"

namespace orvanta {

class UIFormInvasionCampaignEventTutorial;

class InvasionCampaignTutorialTool : public ToolBase { // lies over the invasion's window while the tour runs
public:
    InvasionCampaignTutorialTool(MapView* view, bool force);
    ~InvasionCampaignTutorialTool() override;
    void Destroy(bool stopAllJobs) override;
    InvasionCampaignTutorial Tutorial;

    Event<> OnLoseLayoutClick, OnHelpLayoutClick;
    SceneObject* GetLoseTarget();
    void FrameLosses(); // A tap on the window's losses counts as one on the tour's.
    void HideLossesFrame();
    SceneObject* GetHelpLayout() const;
    void SetHelpLayoutActive(bool shown);

protected:
    void AddAllForms() override;

private:
    void SetupForm(UIFormInvasionCampaignEventTutorial& form);
    void OnLoseLayoutClickHandler() { OnLoseLayoutClick(); }
    void OnHelpLayoutClickHandler() { OnHelpLayoutClick(); }
    void End() { Destroy(/*stopAllJobs=*/false); }
};

} // namespace orvanta
