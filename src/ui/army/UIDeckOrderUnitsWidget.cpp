/*
 * Fills one row of a deck by handing its units to RefreshScrollItemRow, or an empty list when the
 * value is not of its own Data type.
 */
#include "ui/army/UIDeckOrderUnitsWidget.h"

#include "core/collections/IScrollItemData.h"
#include "engine/scene/Fields.h"
#include "ui/scroll/ScrollItemRow.h"

namespace orvanta {

static const Registered<UIDeckOrderUnitsWidget> registered;

void UIDeckOrderUnitsWidget::Refresh(const Ref<IScrollItemData>& value) {
    UIScrollItem::Refresh(value);
    const Ref<Data> data = As<Data>(value);
    RefreshScrollItemRow(_items, *itemTemplate, GetTransform(), data ? data->Units : ScrollItems());
}

} // namespace orvanta
