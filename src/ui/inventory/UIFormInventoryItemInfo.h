/*
 * Declares the form for a single item, with its texts, a card, and buttons to use, sell or close.
 * Refresh stores the item as Data, and the use and sell clicks send that same object, so Refresh
 * has to come before them.
 */
#pragma once

#include "core/collections/EnumUtils.h"
#include "features/inventory/InventoryHelper.h"
#include "ui/forms/UIActions.h"
#include "ui/forms/UIForm.h"
#include "ui/inventory/UIInventoryItemWidget.h"

namespace orvanta {

class SceneObject;
class UIInventoryItemWidget;
class ZO_Btn;
class ZoText;
struct InventoryItemData;

class UIFormInventoryItemInfo : public UIForm { // It shows one item in full, to be used or sold.
public:
    struct RarityColor {
        RarityType Type{};
        orvanta::Color Color;
        BOOST_DESCRIBE_CLASS(RarityColor, (), (Type, Color), (), ())
    };

    ~UIFormInventoryItemInfo() override;

    // This event belongs to the form and is separate from the one the cards raise, so whoever
    // answers lock questions has to listen to both.
    inline static InventoryLockEvent OnInventoryItemNeedValidateLockedEvent;
    UIAction<> UseClicked, SellClicked, CloseClicked; // The first two carry an InventoryItemData.

    Handle<ZO_Btn> UseButton, SellButton;
    Handle<ZoText> Title, Rarity, Description;
    Handle<SceneObject> FullLayout;
    Handle<UIInventoryItemWidget> Widget;
    // Refresh takes the first entry that matches the item's rarity.
    std::vector<RarityColor> RarityColors;
    Ref<InventoryItemData> Data;

    void Refresh(const InventoryHelper::InventoryItem& item);
    void OnUseClick();
    void OnSellClick();
    void OnCloseClick() { InvokeUIAction(CloseClicked); }

    BOOST_DESCRIBE_CLASS(UIFormInventoryItemInfo, (UIForm),
                         (UseButton, SellButton, Title, Rarity, Description, FullLayout, Widget, RarityColors,
                          OnUseClick, OnSellClick, OnCloseClick),
                         (), ())
};

} // namespace orvanta
