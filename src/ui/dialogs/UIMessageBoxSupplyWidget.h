#pragma once

#include "ui/forms/UIBase.h"

namespace orvanta {

class ShopItemDetails;
class UISupplyItemWidget;
class ZoText;

class UIMessageBoxSupplyWidget : public UIBase { // offers of what is missing, inside a message box
public:
    ~UIMessageBoxSupplyWidget() override;

    UIAction<> OnItemClickEvent; // with the item
    Handle<ZoText> Title;
    std::vector<Handle<UISupplyItemWidget>> Items;

    void Refresh(const std::vector<Ref<ShopItemDetails>>& items);
    void ItemClick(const Value& item);
    BOOST_DESCRIBE_CLASS(UIMessageBoxSupplyWidget, (UIBase), (Title, Items, ItemClick), (), ())
};

} // namespace orvanta
