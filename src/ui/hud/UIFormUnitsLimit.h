#pragma once

#include "ui/forms/UIForm.h"

namespace orvanta {

class ZoText;

class UIFormUnitsLimit : public UIForm { // It tells how large the army is, and opens its management.
public:
    UIAction<> ArmyManagementEvent, ShipInfoEvent, ArmyInfoEvent;
    int32_t UnitsBuilt = 0, UnitsLimit = 0, MaxEnergy = 0;
    Handle<ZoText> UnitsLimitCounter;
    void UpdateWidgets();
    void ArmyManagementClicked() { InvokeUIAction(ArmyManagementEvent); }
    BOOST_DESCRIBE_CLASS(UIFormUnitsLimit, (UIForm), (UnitsLimitCounter, ArmyManagementClicked), (), ())
};

} // namespace orvanta
