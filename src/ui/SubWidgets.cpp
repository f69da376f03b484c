/*
 * Hides the widgets a row has used and sorts them back into the pool for GetWidget.
 */
#include "ui/SubWidgets.h"

namespace orvanta {

void SubWidgetsPool::ReturnAll() {
    for (const Handle<UIScrollItem>& widget : std::exchange(_visibleWidgets, {})) {
        if (!widget) continue;
        widget->GetSceneObject().SetActive(false);
        // The key is the object's real class, not UIScrollItem, so it matches GetWidget's
        // typeid(T).
        const UIScrollItem& item = *widget;
        _pool[typeid(item)].push_back(widget);
    }
}

} // namespace orvanta
