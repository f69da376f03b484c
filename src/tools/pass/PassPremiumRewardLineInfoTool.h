#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class ApplyChangesSignal;
class OrvantaPassActivateViewModel;
class OrvantaPassActivateWidgetModel;
struct OrvantaPassInfoModel;

// Compares the lines of the pass and activates the golden one.
class PassPremiumRewardLineInfoTool : public ToolBase {
public:
    // The callback hears true once a line was activated, and false when the window closes without.
    static Ref<PassPremiumRewardLineInfoTool> Create(MapView* view, Callback<void(bool)> onPurchased);
    PassPremiumRewardLineInfoTool(MapView* view, Callback<void(bool)> onPurchased);
    ~PassPremiumRewardLineInfoTool() override;

protected:
    void AddAllForms() override;
    void RemoveAllForms() override;

private:
    void Listen(bool listen) override;
    void RefreshViewModel();
    OrvantaPassInfoModel GetOrvantaPassActivateModel();
    void PassActionButtonClicked(const Ref<OrvantaPassActivateWidgetModel>& model);
    void LeadToTokens(); // The shop sells them for deduvas.
    void OnApplyChangesSignal(const ApplyChangesSignal& signal);
    void CloseEventHandler() { Close(/*isPurchased=*/false); }
    void Close(bool isPurchased);

    Callback<void(bool)> _onPurchased;
    Ref<OrvantaPassActivateViewModel> _passActivateViewModel;
};

} // namespace orvanta
