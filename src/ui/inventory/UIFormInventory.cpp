/*
 * Shows the whole inventory in one deck and passes on the clicks on its cards. The form listens to
 * the cards' static event from OnCreate to OnRemoved, so it needs no link to single cards.
 */
#include "ui/inventory/UIFormInventory.h"

#include "engine/scene/Fields.h"
#include "ui/inventory/UIInventoryItemWidget.h"
#include "ui/scroll/UIDeck.h"

namespace orvanta {

static const Registered<UIFormInventory> form;

UIFormInventory::~UIFormInventory() = default;

void UIFormInventory::OnCreate() {
    UIForm::OnCreate();
    UIInventoryItemWidget::OnClickedEvent.Add(this, &UIFormInventory::ItemClicked);
}

void UIFormInventory::OnRemoved() {
    UIInventoryItemWidget::OnClickedEvent.Remove(this, &UIFormInventory::ItemClicked);
    UIForm::OnRemoved();
}

void UIFormInventory::Refresh(Ref<InventoryHelper::InventoryData> data) {
    _data = std::move(data);
    UpdateDeck(/*controlZeroAnchoredPosition=*/true);
}

void UIFormInventory::UpdateDeck(bool controlZeroAnchoredPosition) {
    // Missing data and an inventory without entries are treated alike: the deck is emptied, so no
    // old cards stay behind.
    if (!_data || _data->Data.Count() == 0) return Deck->Clear();
    Deck->Refresh(_data, /*stopMoving=*/true, controlZeroAnchoredPosition);
}

} // namespace orvanta
