/*
 * Registers the table widgets and their view model holders through static objects, and passes a
 * scroll item's table on to the holder on the same object.
 */
#include "ui/infolines/UIConfigTableWidgets.h"

#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<UIConfigTableByRowsWidgetViewModelHolder> tableHolder;
static const Registered<UIConfigTableRowWidgetViewModelHolder> rowHolder;
static const Registered<UIConfigTableRowItemWidgetViewModelHolder> cellHolder;
static const Registered<UIConfigTableByRowsWidget> table;
static const Registered<UIConfigTableRowWidget> row;
static const Registered<UIConfigTableRowItemWidget> cell;

void UIConfigTableByRowsWidget::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    const Ref shown = As<ConfigsTablesDataHelper::ConfigTableViewModel>(data);
    auto* holder = GetComponent<UIConfigTableByRowsWidgetViewModelHolder>();
    // Data of another type, or an object without a holder, leaves the earlier view model in place.
    if (shown && holder) holder->SetViewModel(shown);
}

} // namespace orvanta
