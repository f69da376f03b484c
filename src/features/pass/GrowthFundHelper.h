#pragma once

#include "features/pass/GrowthFundData.h"

namespace orvanta {

class ActionBase;
class Dictionary;
class ToolBase;
class UIEventArgs;
class UIGrowthFundDeckWidget;

// The growth fund pays at a series of the player's levels, strictly one after the other, once it is active. This drives
// its sheet in the window of quests.
class GrowthFundHelper {
public:
    static int32_t ReceivedRewardsCount();
    static bool IsFundActive();
    static Ref<GrowthFundData> GetGrowthFundData(); // none without a configuration
    static std::vector<GrowthFundReward> FetchRewards(const Dictionary& step);
    static std::string_view GetIconId(GrowthFundRewardType rewardType);
    static std::string GetGrowthFundCostString();
    static void ExecuteClaimItemAction(ToolBase& tool, Callback<void(bool success, Ref<ActionBase> action)> done);

    GrowthFundHelper(ToolBase& parentTool, Ref<GrowthFundData> data, UIGrowthFundDeckWidget& widget);
    ~GrowthFundHelper();
    void Refresh(bool smooth);
    int32_t GetSpiceCountBy(const std::function<bool(const GrowthFundItemData&)>& predicate) const;
    void ClaimItem(const UIEventArgs& args);
    void ExecuteClaimItemAction(const UIEventArgs& args);
    void PointToActivateButton();
    void OnFormClick(const UIEventArgs& args);
    void OnActivateClick(const UIEventArgs& args);

private:
    void AfterClaim(GrowthFundItemData& item, bool success);

    ToolBase& _parentTool; // of the base; it outlives the window, which owns this one
    const Ref<GrowthFundData> _data;
    const Handle<UIGrowthFundDeckWidget> _widget;
    const CancellationSource _life;
};

} // namespace orvanta
