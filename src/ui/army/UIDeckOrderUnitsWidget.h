#pragma once

#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class UIDeckOrderUnitsWidget : public UIScrollItem { // This row holds the units that can be ordered.
public:
    struct Data : RefCounted, IScrollItemData {
        ScrollItems Units;
        std::string Name() const override { return {}; }
    };
    Handle<UIScrollItem> itemTemplate;
    void Refresh(const Ref<IScrollItemData>& value) override;

private:
    std::vector<Handle<UIScrollItem>> _items;
    BOOST_DESCRIBE_CLASS(UIDeckOrderUnitsWidget, (UIScrollItem), (itemTemplate), (), ())
};

} // namespace orvanta
