#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class MainBuilderTool;
class PopupParameters;
class UIFormPopup;

// Shows a hint in a popup. The button of some hints leads to what they speak of: the ship, the army or the shop.
class PopupInfoTool : public ToolBase {
public:
    PopupInfoTool(MapView* view, Ref<PopupParameters> popupParameters);
    ~PopupInfoTool() override;
    bool IsBuyResourceButton() const;

protected:
    void AddAllForms() override;

private:
    void SetupFormPopup(UIFormPopup& form);
    void OnPopupFormClosed() { Destroy(false); }
    void OnPopupApplyClicked();
    void ShowShip(MainBuilderTool& root);

    Ref<PopupParameters> _popupParameters;
};

} // namespace orvanta
