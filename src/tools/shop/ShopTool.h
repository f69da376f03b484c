#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class ShopTool : public ToolBase { // It shows the shop.
public:
    static Ref<ShopTool> Create(MapView* view, bool mainCategories);
    void OpenCategory(ShopCategory category, int32_t scrollToRecomendedObjClassId = -1,
                      ResourceType scrollToResource = {}, const ShopItemPredicate& scrollToItemPredicate = {});
};

} // namespace orvanta
