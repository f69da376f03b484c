/*
 * Sets the pivot of a reward list by its length before the base class refreshes it, and registers
 * the view model, holder and widget.
 */
#include "ui/results/UIDeckResourcesModernWidget.h"

#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"
#include "ui/mvvm/ViewModelService.h"

namespace orvanta {

static const BindableViewModel<UIDeckResourcesModernViewModel> members;
static const Registered<UIDeckResourcesModernHolder> holder;
static const Registered<UIDeckResourcesModernWidget> registered;

void UIDeckResourcesModernWidget::Refresh(const Ref<IScrollItemData>& value) {
    // With the default of 12, twelve rewards are centred at 0.5 and thirteen start at 0.
    if (const auto rewards = As<UIDeckResourcesModernViewModel>(value))
        GetComponent<RectTransform>()->SetPivot({rewards->Items.Count() > centerContentItemsCount ? 0 : 0.5f, 0.5f});
    UIViewModelScrollItem::Refresh(value);
}

} // namespace orvanta
