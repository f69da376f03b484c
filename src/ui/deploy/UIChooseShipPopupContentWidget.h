/*
 * Declares the bubble of ship skins, which is filled anew by each Refresh and keeps its cards
 * between calls.
 */
#pragma once

#include "core/collections/IScrollItemData.h"
#include "ui/widgets/UIUniversalPopupWidget.h"

namespace orvanta {

class GridLayoutGroup;
class UIScrollItem;
class ZoText;

class UIChooseShipPopupContentWidget : public UIUniversalPopupContent { // This bubble offers the skins of the ship.
public:
    // The grid's constraint count never goes above this, however many skins there are.
    static constexpr int32_t MaxHorizontalCount = 8;
    Handle<ZoText> title;
    Handle<UIScrollItem> itemTemplate;
    Handle<GridLayoutGroup> gridLayoutGroup;
    void Refresh(const ScrollItems& skins);

private:
    // Handed to RefreshScrollItemRow on each refresh together with the template.
    std::vector<Handle<UIScrollItem>> _items;
    BOOST_DESCRIBE_CLASS(UIChooseShipPopupContentWidget, (UIUniversalPopupContent),
                         (title, itemTemplate, gridLayoutGroup), (), ())
};

} // namespace orvanta
