#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class UIFormSelectReward;

class StarBonusRewardTool : public ToolBase { // lets the player choose the resource of his star bonus
public:
    explicit StarBonusRewardTool(MapView* view) : ToolBase(view) {}

protected:
    void AddAllForms() override;

private:
    void SetupFormSelectReward(UIFormSelectReward& form);
    void GetRewardItemClickedEventHandler(const UIEventArgs& args);
    void CloseEventHandler() { Destroy(/*stopAllJobs=*/false); }
};

} // namespace orvanta
