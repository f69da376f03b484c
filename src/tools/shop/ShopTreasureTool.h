#pragma once

#include "tools/chain/ToolBase.h"
#include "ui/shop/UIFormShop.h"

namespace orvanta {

class ShopTreasureTool : public ToolBase { // It shows the shop's supplies.
public:
    struct ToolSetupData {
        ShopCatalogue ShopItems;
        Ref<UIFormProxy> Proxy;
        ResourceType ScrollToResourceType{};
        ResourcesButtons ClickedResourceButton = ResourcesButtons::None;
        ShopItemPredicate ScrollToItemPredicate;
    };
    static Ref<ShopTreasureTool> Create(MapView* view, const ToolSetupData& setupData);
};

} // namespace orvanta
