/*
 * Shows the inventory deck in a modal form and passes the clicked item to the shared steps of
 * InventoryToolBase. While a child tool is open, clicks and lock checks are held back, so the
 * selected item does not change under it.
 */
#include "tools/inventory/InventoryTool.h"

#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "ui/inventory/UIFormInventory.h"

namespace orvanta {

using Tool = InventoryTool;

Ref<Tool> InventoryTool::Create(MapView* view) {
    return FactorySlot<Tool>().Create(view);
}

InventoryTool::InventoryTool(MapView* view) : InventoryToolBase(view) {}

InventoryTool::~InventoryTool() = default;

void InventoryTool::Listen(bool listen) {
    const Wiring wire(this, listen);
    wire(UIInventoryItemWidget::OnInventoryItemNeedValidateLockedEvent, &Tool::ValidateLockedUnlessBusy);
}

void InventoryTool::ValidateLockedUnlessBusy(const InventoryHelper::InventoryItem& item,
                                             const InventoryLockAnswer& answer) {
    // With a child open the widget gets no answer from here.
    if (!ChildTool()) ValidateLocked(item, answer);
}

void InventoryTool::ShowWindow() {
    ShowFormModal<UIFormInventory>([this](UIFormInventory& form) {
        form.IgnoreShowHideByOutOffScreen = true;
        Subscribe(form.OnItemClickedEvent, &Tool::OnItemClicked);
        Subscribe(form.OnCloseClickedEvent, &Tool::Close);
        form.Refresh(InventoryHelper::GetInventoryDeckData());
    });
}

void InventoryTool::CloseWindow() {
    CloseAtOnce(GetFormProxy<UIFormInventory>());
}

void InventoryTool::OnItemClicked(UIInventoryItemWidget* widget) {
    // A widget without data has no item to select.
    if (ChildTool() || !widget->Data()) return;
    // Stored first, because UseSelectedItem takes no argument and works on this field.
    _selectedDataItem = widget->Data()->Item;
    UseSelectedItem();
}

void InventoryTool::RedrawDeck() {
    // A redraw may be asked for while the tool is closing or has no form, and then it does
    // nothing.
    if (IsDestroying()) return;
    if (auto* form = GetForm<UIFormInventory>()) form->UpdateDeck(/*controlZeroAnchoredPosition=*/false);
}

} // namespace orvanta
