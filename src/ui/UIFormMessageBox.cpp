/*
 * Chooses the font style of a price by whether it can be paid, and puts that price on the yes
 * button.
 */
#include "ui/UIFormMessageBox.h"

#include "engine/scene/Fields.h"
#include "features/CostValueType.h"
#include "ui/UIIconValueCostCounter.h"

namespace orvanta {

static const Registered<UIFormMessageBox> registered;

UIFormMessageBox::~UIFormMessageBox() = default;

// The style for too few resources needs both the flag and a cost that is not covered; with the
// flag off even an unpayable cost gets the normal style.
const Handle<ZoFontStyle>& UIFormMessageBox::GetStyle(const Cost& cost, bool checkEnoughResourcesFontStyle) const {
    return checkEnoughResourcesFontStyle && !cost.Enough() ? NotEnoughResourcesButtonStyle : EnoughResourcesButtonStyle;
}

// A null cost leaves the counter as it was; it neither clears nor hides it.
void UIFormMessageBox::SetupYesButtonCost(const Ref<Cost>& cost, bool iconFromRight, TextAnchor counterAlignment,
                                          bool checkEnoughResourcesFontStyle) {
    if (cost)
        YesButtonCounter->SetupCost(cost, GetStyle(*cost, checkEnoughResourcesFontStyle), iconFromRight,
                                    counterAlignment);
}

} // namespace orvanta
