#pragma once

#include "tools/inventory/InventoryToolBase.h"

namespace orvanta {

// Runs the older inventory, which has one deck of items: a tap on an item uses it.
class InventoryTool : public InventoryToolBase {
public:
    static Ref<InventoryTool> Create(MapView* view);
    explicit InventoryTool(MapView* view);
    ~InventoryTool() override;

    void OnChildRemoved() override { RedrawDeck(); }

protected:
    void ShowWindow() override;
    void CloseWindow() override;
    void OnUsed() override { RedrawDeck(); }

private:
    void Listen(bool listen) override;
    void ValidateLockedUnlessBusy(const InventoryHelper::InventoryItem& item, const InventoryLockAnswer& answer);
    void OnItemClicked(UIInventoryItemWidget* widget);
    void RedrawDeck();
};

} // namespace orvanta
