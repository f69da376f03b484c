#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class UIFormSelectReward;
class UpgradeFinishedSignal;

class StarBonusRewardTool : public ToolBase { // lets the player choose the resource of his star bonus
public:
    explicit StarBonusRewardTool(MapView* view) : ToolBase(view) {}

protected:
    void AddAllForms() override;

private:
    void Listen(bool listen) override;
    void OnUpgradeFinished(const UpgradeFinishedSignal& signal);
    void SetupFormSelectReward(UIFormSelectReward& form);
    void ShowRewards(UIFormSelectReward& form) const;
    void GetRewardItemClickedEventHandler(const UIEventArgs& args);
    void CloseEventHandler() { Destroy(/*stopAllJobs=*/false); }
};

} // namespace orvanta
