/*
 * Declares a form that keeps the inventory data it was given, so that its deck can be drawn again
 * through UpdateDeck without new data.
 */
#pragma once

#include "features/inventory/InventoryHelper.h"
#include "ui/forms/UIActions.h"
#include "ui/forms/UIForm.h"

namespace orvanta {

class UIDeck;
class UIInventoryItemWidget;

class UIFormInventory : public UIForm { // It has all items in one deck.
public:
    ~UIFormInventory() override;
    void OnCreate() override;
    void OnRemoved() override;

    Handle<UIDeck> Deck;
    UIAction<UIInventoryItemWidget*> OnItemClickedEvent;
    UIAction<> OnCloseClickedEvent;

    void Refresh(Ref<InventoryHelper::InventoryData> data);
    void UpdateDeck(bool controlZeroAnchoredPosition);
    void CloseClicked() { InvokeUIAction(OnCloseClickedEvent); }

private:
    // Turns the static event of the cards into an action of this form. The card is passed as a
    // plain pointer, which gives the receiver no ownership.
    void ItemClicked(UIInventoryItemWidget& widget) { InvokeUIAction(OnItemClickedEvent, &widget); }

    Ref<InventoryHelper::InventoryData> _data;

    BOOST_DESCRIBE_CLASS(UIFormInventory, (UIForm), (Deck, CloseClicked), (), ())
};

} // namespace orvanta
