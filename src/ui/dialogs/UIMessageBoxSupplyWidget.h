#pragma once

#include "ui/forms/UIBase.h"

namespace orvanta {

class ShopItemDetails;

class UIMessageBoxSupplyWidget : public UIBase { // offers of what is missing, inside a message box
public:
    UIAction<> OnItemClickEvent;
    void Refresh(const std::vector<Ref<ShopItemDetails>>& items); // A click carries its item.
};

} // namespace orvanta
