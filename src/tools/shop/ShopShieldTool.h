#pragma once

#include "tools/chain/ToolBase.h"
#include "ui/shop/ShopItemDetails.h"

namespace orvanta {

class ShopShieldTool : public ToolBase { // It sells shields.
public:
    static Ref<ShopShieldTool> Create(MapView* view, const ShopCatalogue& shopItems, const Ref<UIFormProxy>& proxy);
};

} // namespace orvanta
