/*
 * Draws the page of shields on the parent's form and buys the one that is clicked. SetupTool
 * attaches the form, subscribes to its clicks and draws the catalogue; a click becomes a
 * BuyShieldAction behind a prompt, and the callback after it closes the page from the topmost
 * parent. While the tool listens, a resource change redraws the page.
 */
#include "tools/shop/ShopShieldTool.h"

#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/tasks/Cancellation.h"
#include "model/world/ShopCategory.h"
#include "sync/commands/ShopActions.h"
#include "tools/chain/ToolBase.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/forms/UIFormProxy.h"
#include "ui/shop/ShopItemDetails.h"
#include "ui/shop/UIFormShop.h"
#include "views/map/MapView.h"

namespace orvanta {

Ref<ShopShieldTool> ShopShieldTool::Create(MapView* view, const ShopCatalogue& shopItems,
                                           const Ref<UIFormProxy>& proxy) {
    return FactorySlot<ShopShieldTool>().Create(view, shopItems, proxy);
}

ShopShieldTool::ShopShieldTool(MapView* view, const ShopCatalogue& shopItems, Ref<UIFormProxy> proxy)
    : ToolBase(view)
    , _proxy(std::move(proxy)) {
    ShopItems = shopItems;
}

ShopShieldTool::~ShopShieldTool() = default;

void ShopShieldTool::Listen(bool listen) {
    const Wiring wire(this, listen);
    if (View()) wire(View()->ResourcesChanged, &ShopShieldTool::ResourcesChangedHandlerInternal);
}

Task<> ShopShieldTool::SetupTool(CancellationToken cancellationToken) {
    // Keeps the tool alive across the co_await and inside the form's lambda.
    const Ref self(this);
    co_await ToolBase::SetupTool(cancellationToken);
    // The tool may have been destroyed during the wait, and must not attach the form then.
    if (IsDestroying()) co_return;
    AddFormProxy(_proxy);
    SetupUIForm<UIFormShop>([self](UIFormShop& form) {
        self->Subscribe(form.ItemClickEvent, &ShopShieldTool::ItemClickHandler);
        form.Refresh(ShopCategory::Shield, self->ShopItems);
    });
}

void ShopShieldTool::ItemClickHandler(const UIEventArgs& args) {
    ShopItemDetails* item = nullptr;
    if (!UIEventArgsWithObj::GetParamT(args, item)) return;
    ExecuteBuyShieldWithPrompt(New<BuyShieldAction>(item->ItemCode),
                               {.Done = {this, &ShopShieldTool::AfterBuyCallback}});
}

void ShopShieldTool::AfterBuyCallback(const Value&) {
    GetFirstParentOrYourSelf()->RemoveChildTool(false);
}

void ShopShieldTool::ResourcesChangedHandlerInternal() {
    SetupUIForm<UIFormShop>([self = Ref(this)](UIFormShop& form) {
        // The catalogue is not rebuilt here: ShopTool::FullyRefreshFormShop hands over a new one
        // before it raises ResourcesChanged.
        form.Refresh(ShopCategory::Shield, self->ShopItems);
        form.UpdateResources();
    });
}

} // namespace orvanta
