/*
 * Declares the shield page, a child of ShopTool that borrows the shop form through a proxy and
 * redraws it when resources change.
 */
#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "tools/chain/ToolBase.h"
#include "ui/shop/ShopItemDetails.h"

namespace orvanta {

class MapView;
class UIEventArgs;
class UIFormProxy;

// Runs the shop's page of shields. The form is its parent's.
class ShopShieldTool : public ToolBase {
public:
    static Ref<ShopShieldTool> Create(MapView* view, const ShopCatalogue& shopItems, const Ref<UIFormProxy>& proxy);
    ShopShieldTool(MapView* view, const ShopCatalogue& shopItems, Ref<UIFormProxy> proxy);
    ~ShopShieldTool() override;

    Task<> SetupTool(CancellationToken cancellationToken) override;

protected:
    // Does nothing on purpose: the parent goes on using the form after this page has been removed.
    void RemoveAllForms() override {}

private:
    void Listen(bool listen) override;
    void ItemClickHandler(const UIEventArgs& args);
    void AfterBuyCallback(const Value&);
    void ResourcesChangedHandlerInternal();

    const Ref<UIFormProxy> _proxy;
};

} // namespace orvanta
