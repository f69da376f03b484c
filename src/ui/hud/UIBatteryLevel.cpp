/*
 * Shows or hides the low-charge indicator as battery events arrive, from its creation to its
 * removal.
 */
#include "ui/hud/UIBatteryLevel.h"

#include "app/managers/BatteryLevel.h"
#include "config/GlobalConstants.h"
#include "config/texts/DialogStrings.h"
#include "engine/scene/Fields.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIBatteryLevel> registered;

UIBatteryLevel::~UIBatteryLevel() = default;

void UIBatteryLevel::OnCreate() {
    _lowCharge = false;
    // Matches the widget to _lowCharge by hand, because SetLowCharge(false) would see no change
    // and do nothing.
    SetVisible(false);
    BatteryLevel::OnChangeBatteryLevel.Add(this, &UIBatteryLevel::ChangeBatteryLevelHandler);
}

void UIBatteryLevel::OnEnable() {
    label->SetText(GlobalConstants::DialogStrings::LowCharge);
    BatteryLevel::CheckBattery();
}

void UIBatteryLevel::OnRemoved() {
    BatteryLevel::OnChangeBatteryLevel.Remove(this, &UIBatteryLevel::ChangeBatteryLevelHandler);
}

void UIBatteryLevel::SetLowCharge(bool value) {
    // Touches the widget only when the state flips, so repeated reports of a low battery cost
    // nothing.
    if (std::exchange(_lowCharge, value) != value) SetVisible(value);
}

void UIBatteryLevel::SetVisible(bool value) {
    // The object stays active and is merely transparent and unusable.
    alphaGroup->SetAlpha(value ? 1 : 0);
    alphaGroup->SetUsable(value);
}

} // namespace orvanta
