/*
 * Joins a waiting reward and the activation by tokens in one window, and reports its end through a
 * callback once the form has finished hiding.
 */
#pragma once

#include "engine/base/tasks/Task.h"
#include "model/world/PassRewardData.h"
#include "tools/chain/ToolBase.h"

namespace orvanta {

class ApplyChangesSignal;
class OrvantaPassData;
class UIFormBuyGoldPass;
class UIFormProxy;
class UIPassBaseItem;

// Before a claim it shows what the premium lines would have given so far. Its main button claims the reward.
class BuyPremiumPassInfoTool : public ToolBase {
public:
    static Ref<BuyPremiumPassInfoTool> Create(MapView* view, Ref<PassRewardData> itemToClaim, Callback<void()> hidden);
    BuyPremiumPassInfoTool(MapView* view, Ref<PassRewardData> itemToClaim, Callback<void()> hidden);
    ~BuyPremiumPassInfoTool() override;

    // Needs no tool, so the list can be had without opening the window.
    static ScrollItems GetPremiumPassPossibleRewards(const OrvantaPassData& data);

protected:
    void AddAllForms() override;
    void RemoveAllForms() override;

private:
    void Listen(bool listen) override;
    void SetupFormPremiumRewardLine(UIFormBuyGoldPass& form);
    void OnOkClickedEventHandler(UIPassBaseItem* item);
    Task<> ClaimReward(Handle<UIPassBaseItem> item);
    void GoldActivateWithTokenEventHandler();
    void OnApplyChangesSignal(const ApplyChangesSignal& signal);
    void CloseEventHandler() { CloseForm(); }
    void CloseForm();
    void OnHideFormBuyGoldPassCompleted(UIFormProxy&);

    const Ref<PassRewardData> _itemToClaim;
    // Emptied at its first use, so the caller hears of the end at most once.
    Callback<void()> _formBuyGoldPassHiddenCallback;
    // The first is true during the limit check, the second from a successful claim to the end of
    // its animation. The third stays true once set.
    bool _claims = false, _claimAnimating = false, _activatedWithToken = false;
};

} // namespace orvanta
