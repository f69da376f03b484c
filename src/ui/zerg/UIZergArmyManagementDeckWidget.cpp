/*
 * Splits one record of the army's management into the sections for units, larvae and ruzoz, and
 * gives each to its own widget. A widget whose section is missing is hidden and not refreshed.
 */
#include "ui/zerg/UIZergArmyManagementDeckWidget.h"

#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"
#include "ui/army/UIArmyManagementDeckWidget.h"
#include "ui/army/UIUnitsManagementWIdget.h"
#include "ui/forms/Shown.h"

namespace orvanta {

static const Registered<UIZergArmyManagementDeckWidget> registered;

UIZergArmyManagementDeckWidget::~UIZergArmyManagementDeckWidget() = default;

void UIZergArmyManagementDeckWidget::Refresh(const Ref<IScrollItemData>& record) {
    using enum ArmyManagementData::DataType;
    UIScrollItem::Refresh(record);
    const auto data = As<ArmyManagementData>(record);
    // Generic, because the sections differ in type; it needs only a test for null and a matching
    // Refresh.
    const auto show = [](const auto& widget, const auto& section) {
        SetShown(widget, bool(section));
        if (section) widget->Refresh(section);
    };
    // Kept in a variable because the separator needs it as well as the widget. If the record is of
    // another type, data is null and all three widgets are hidden.
    const auto stock = data ? data->Find<ArmyOrEnergyData>(larva) : nullptr;
    show(UnitsManagementWidget, data ? data->Find<ArmyOrEnergyData>(zergsarmy) : nullptr);
    show(RuzozManagementWidget, data ? data->Find<ArmyManagementRuzoz>(ruzoz) : nullptr);
    show(LarvaManagementWidget, stock);
    // Needs a larva section that is activated and not yet full.
    SetShown(ArrowSeparator, stock && stock->ShipActivated && !stock->Full());
}

} // namespace orvanta
