/*
 * Updates a zerg's view model before the base class shows it, so the card does not draw old static
 * data.
 */
#include "ui/deploy/UIChooseZergUnitWidget.h"

#include "engine/scene/Fields.h"
#include "ui/mvvm/ViewModelHolder.h"

namespace orvanta {

static const Registered<UIChooseZergUnitWidget> registered;

void UIChooseZergUnitWidget::Refresh(const Ref<IScrollItemData>& data) {
    // Data of another type skips this step and goes to the base class as it is.
    if (const auto zerg = As<EvolutionWidgetViewModel>(data)) zerg->UpdateStaticData();
    UIViewModelScrollItem::Refresh(data);
}

} // namespace orvanta
