/*
 * Holds a promotion form made beforehand and opens it as a modal window when its turn comes.
 */
#pragma once

#include "tools/chain/INotification.h"
#include "tools/chain/ToolBase.h"
#include "ui/forms/UIFormProxy.h"

namespace orvanta {

class PromoFormNotification : public INotification { // a promotion that waits its turn, ready to be shown
public:
    PromoFormNotification(Ref<ToolBase> mainPopupTool, Ref<UIFormProxy> proxy)
        : _mainPopupTool(std::move(mainPopupTool))
        , _proxy(std::move(proxy)) {}

    // Show uses the proxy without a check, so this has to be asked first.
    bool CanShow() override { return _proxy != nullptr; }
    Task<> Show(Ref<ToolBase>, CancellationToken token) override {
        _proxy->ShowModal();
        // The turn lasts until the popup tool is destroyed.
        return _mainPopupTool->WaitDestroy(std::move(token));
    }

private:
    Ref<ToolBase> _mainPopupTool;
    Ref<UIFormProxy> _proxy;
};

} // namespace orvanta
