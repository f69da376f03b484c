/*
 * Declares the laboratory form, with one sheet for units and one for perks. The owner sets
 * CurrentLaboratoryConfig, calls ToggleOrders to fill the items, and listens to the actions for
 * clicks and sheet changes. Items are made from the OrderItem template and kept in a private list,
 * which later refreshes and GetUpgradingItem both use.
 */
#pragma once

#include "features/upgrade/UnitUpgradingInfo.h"
#include "ui/forms/UIActions.h"
#include "ui/widgets/SheetButtons.h"
#include "ui/widgets/UIFormWithInfoPopup.h"

namespace orvanta {

class SceneObject;
class UILaboratoryOrderItem;
class UnitDetails;
class ZO_Btn;
class ZoFontStyle;

class UIFormLaboratoryResearch : public UIFormWithInfoPopup { // It lists all units and perks with their next levels.
public:
    // None is the value before a sheet has been chosen, which makes the first real choice count as
    // a change.
    enum class SheetType : int32_t { Units = 0, Perks = 1, None = 2 };
    struct UpgradingUnitData {
        int32_t ClassId = 0, Code = 0;
        // The type is qualified with its namespace because the member has the same name and would
        // otherwise hide it.
        orvanta::UnitUpgradingInfo UnitUpgradingInfo;
    };

    UIAction<> OnCloseClickedEvent, CurrentSheetChangedEvent;
    UIAction<UILaboratoryOrderItem*> OnItemClickedEvent;
    // LockOf compares this config's level with the level that research needs, so update it before
    // ToggleOrders or the lock texts will follow the old laboratory.
    Ref<Dictionary> CurrentLaboratoryConfig;
    // ToggleOrders replaces this value. Assigning it directly leaves the items showing the earlier
    // upgrade.
    std::optional<UpgradingUnitData> UpgradingUnit;

    Handle<ZO_Btn> UnitsButton, PerksButton;
    Handle<UILaboratoryOrderItem> OrderItem;
    Handle<SceneObject> UnitsItems, PerksItems, UnitsSheet, PerksSheet;
    Handle<ZoFontStyle> CostAvailableStyle, CostUnavailableStyle;
    int32_t SheetsActiveButtonsYOffset = 0;

    static bool HasUnlockedArmyItems(); // The laboratory is good enough for the next level of something.

    void OnEnable() override;
    SheetType CurrentSheet() const { return _currentSheet; }
    void SetCurrentSheet(SheetType sheet);
    void ToggleOrders(std::optional<UpgradingUnitData> upgradingUnitData);
    // The result is null when no upgrade runs or no item has its class. The pointer is borrowed
    // from the form's list.
    UILaboratoryOrderItem* GetUpgradingItem() const;

    void CloseDialog() { InvokeUIAction(OnCloseClickedEvent); }
    void LaboratoryOrderItemClicked(const Value& sender);
    void UnitsClickHandler() { SetCurrentSheet(SheetType::Units); }
    void PerksClickHandler() { SetCurrentSheet(SheetType::Perks); }

private:
    // It is built anew in each ToggleOrders call and handed down by reference, so it isn't kept
    // between refreshes.
    struct Offer { // The player's buildings make these classes.
        std::vector<std::string> Units, Perks;
    };

    void CreateItems();
    void RefreshItem(UILaboratoryOrderItem& item, const Offer& offer);
    void ShowCost(UILaboratoryOrderItem& item, const Dictionary* config);
    std::optional<std::string> LockOf(const UnitDetails& unit, const Dictionary& next, const Offer& offer) const;

    SheetType _currentSheet = SheetType::None;
    SheetButtons _sheetButtons;
    // An empty list is the sign that the items have still to be created.
    std::vector<Handle<UILaboratoryOrderItem>> _items;
    BOOST_DESCRIBE_CLASS(UIFormLaboratoryResearch, (UIFormWithInfoPopup),
                         (UnitsButton, PerksButton, OrderItem, UnitsItems, PerksItems, UnitsSheet, PerksSheet,
                          CostAvailableStyle, CostUnavailableStyle, SheetsActiveButtonsYOffset, CloseDialog,
                          LaboratoryOrderItemClicked, UnitsClickHandler, PerksClickHandler),
                         (), ())
};

} // namespace orvanta
