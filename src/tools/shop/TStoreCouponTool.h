#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class UIFormMessageInputYesNo;

class TStoreCouponTool : public ToolBase { // The player types a coupon, and the server says what it gives.
public:
    static constexpr int32_t MAX_CLIPBOARD_SIMBOLS = 50;
    explicit TStoreCouponTool(MapView* view) : ToolBase(view) {}

protected:
    void AddAllForms() override;

private:
    void SetupCouponForm(UIFormMessageInputYesNo& form);
    void OkHandler(const UIEventArgs& args);
    void CloseHandler() { Destroy(false); }
    void ClipboardHandler() { OnClipboard().Forget(); }
    Task<> OnClipboard();
    Task<> Redeem(std::string coupon);

    bool _awaitsAnswer = false;
};

} // namespace orvanta
